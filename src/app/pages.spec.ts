import { addressOf } from '../navigation/address';
import { PAGES } from './pages';

describe('the table of pages', () => {
  const names = Object.keys(PAGES);

  it('has all 177 pages once, each at an address of its own', () => {
    expect(names.length).toBe(177);
    expect(new Set(names.map(addressOf)).size).toBe(177);
  });

  it.each([
    ['CrmLeadViewPage', 'crm-lead-view'],
    ['Tab1Page', 'tab1'],
    ['MyaccountPage', 'myaccount'],
    ['AttachmentPageOpportunity', 'attachment-page-opportunity'],
    ['OrvaneCommunitySelectPage', 'community-select'],
    ['OrvaneCommunityPage', 'community'],
    ['ApprovalAttachmentPage', 'approval-attachment-page'],
    ['AttachmentPage', 'attachment-page'],
    ['MyEventsPage', 'myevents'],
    ['MyEventsViewPage', 'myevents-view'],
  ])('%s is at %s', (name, address) => {
    expect(names).toContain(name);
    expect(addressOf(name)).toBe(address);
  });
});
