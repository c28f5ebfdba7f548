interface Pager {
  readonly page_count?: number | null;
}

/** Neighbours and positions in the list of ids that a record was opened from, and the page that an endless list asks for next. */
export const PagsTool = {
  getListofPages(records: readonly { id?: number | false | null }[]): number[] {
    return records.flatMap(({ id }) => id || []);
  },

  getNextId(ids: readonly number[], id: number): number | undefined {
    return ids[ids.indexOf(id) + 1];
  },

  getNextIndex(ids: readonly number[], id: number): number | undefined {
    const index = ids.indexOf(id) + 1;
    return index < ids.length ? index : undefined;
  },

  getBeforeIndex(ids: readonly number[], id: number): number | undefined {
    const index = ids.indexOf(id) - 1;
    return index >= 0 ? index : undefined;
  },

  getBeforeId(ids: readonly number[], id: number): number | undefined {
    return ids[ids.indexOf(id) - 1];
  },

  /** Counts from 1; 0 when the record is not in the list. */
  getPositionList(ids: readonly number[], id: number): number {
    return ids.indexOf(id) + 1;
  },

  getPageOfPager(page: number, pager?: Pager | null): { page: number; hasMoreData: boolean } {
    if (page === 0) return { page: 1, hasMoreData: true };
    const hasMoreData = page < (pager?.page_count ?? 0);
    return { page: hasMoreData ? page + 1 : page, hasMoreData };
  },
};
