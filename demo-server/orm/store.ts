/**
 * Holds the records of each model by id, the counters that number them and the names of known
 * records. Each put notes how to restore the row it replaces, and transaction plays these notes
 * backwards when its work throws.
 */
export type Row = Record<string, unknown>;

/** The tables. Rows are replaced, never changed in place, so that a failed request can be undone as a whole. */
export class Store {
  private readonly tables = new Map<string, Map<number, Row>>();
  private readonly last = new Map<string, number>();
  private undo: (() => void)[] = [];
  /** names of records that programs know: 'sales_team.group_sale_manager' */
  readonly refs = new Map<string, { model: string; id: number }>();

  copy(): Store {
    const copy = new Store();
    for (const [model, table] of this.tables) copy.tables.set(model, new Map(table));
    for (const [counter, value] of this.last) copy.last.set(counter, value);
    for (const [name, record] of this.refs) copy.refs.set(name, record);
    return copy;
  }

  table(model: string): Map<number, Row> {
    const table = this.tables.get(model) ?? new Map<number, Row>();
    this.tables.set(model, table);
    return table;
  }

  /**
   * Counting starts at 1. Undo leaves counters alone, so an id taken by a failed request is not
   * given out again.
   */
  next(counter: string): number {
    const value = (this.last.get(counter) ?? 0) + 1;
    this.last.set(counter, value);
    return value;
  }

  put(model: string, id: number, row: Row | undefined) {
    const table = this.table(model);
    const before = table.get(id);
    this.undo.push(() => void (before ? table.set(id, before) : table.delete(id)));
    if (row) table.set(id, row);
    else table.delete(id);
  }

  /**
   * The work must be synchronous and must not open another transaction, as both would empty the
   * undo list too early.
   */
  transaction<T>(run: () => T): T {
    this.undo = [];
    try {
      return run();
    } catch (error) {
      for (const step of this.undo.reverse()) step();
      throw error;
    } finally {
      this.undo = [];
    }
  }
}
