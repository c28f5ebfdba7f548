import { type Signal, inject } from '@angular/core';
import { syncdateOf } from '../server/types';
import { PagedRows } from '../ui/list/paged-rows';
import { PagsTool } from '../ui/record/pags-tool';
import { type Community, type CommunitySearch, getDataFollow } from '../records/communities/get-data-follow';

/** The communities that a search finds, page by page. */
export function communityRows(searchText: Signal<string>, which: () => CommunitySearch): PagedRows<Community> {
  const follow = inject(getDataFollow);
  return new PagedRows<Community>(async ({ page }) => {
    const name = searchText();
    const reply = await follow.getCommunitys({ ...which(), ...(name && { name }), page });
    const { items, pager } = reply;
    return {
      rows: items,
      total: pager?.total,
      last: !PagsTool.getPageOfPager(page, pager).hasMoreData,
      syncdate: syncdateOf(reply),
    };
  });
}
