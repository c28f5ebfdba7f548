import type { RecordAction } from '../../ui/record/record-view';

/** Archives a step or a request that is in use, and restores one that is not. */
export const archiveAction = (active: boolean, setActive: (active: boolean) => unknown): RecordAction => ({
  text: active ? 'APPROVAL_ARCHIVE' : 'APPROVAL_UNARCHIVE',
  plain: true,
  handler: () => setActive(!active),
});
