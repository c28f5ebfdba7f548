const ADDRESSES: Partial<Record<string, string>> = {
  OrvaneCommunitySelectPage: 'community-select',
  OrvaneCommunityPage: 'community',
  ApprovalAttachmentPage: 'approval-attachment-page',
  AttachmentPage: 'attachment-page',
  MyEventsPage: 'myevents',
  MyEventsViewPage: 'myevents-view',
};

/** The address of a page follows from its name: `CrmLeadViewPage` is at "crm-lead-view". */
export function addressOf(name: string): string {
  return (
    ADDRESSES[name] ??
    name
      .replace(/Page$/, '')
      .replace(/(?!^)[A-Z]/g, (letter) => `-${letter}`)
      .toLowerCase()
  );
}
