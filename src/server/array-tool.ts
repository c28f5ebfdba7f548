type Pair = readonly [id: number, name: string];

/** As the server's values compare: a number equals the text that spells it. */
export function looselyEqual(a: unknown, b: unknown): boolean {
  return a == b; // eslint-disable-line eqeqeq -- the looseness is the point
}

/** Finds, removes, sorts and reshapes records and ids. */
export class ArrayTool {
  static getItem<T>(list: readonly T[], value: unknown): T | undefined {
    return list.find((item) => item === value);
  }

  static getItemByAtt<T>(list: readonly T[], value: unknown, key: keyof T): T | undefined {
    return list.find((item) => item[key] === value);
  }

  static getItemByAttId0<T extends Pair>(list: readonly T[], value: unknown): T | undefined {
    return list[this.getItemIndexByAttId0(list, value)];
  }

  static getItemIndexByAttId0(list: readonly Pair[], value: unknown): number {
    return list.findIndex(([id]) => looselyEqual(id, value));
  }

  static getItemByObjectAndAtt<T, K extends keyof T>(
    list: readonly T[],
    value: unknown,
    innerKey: K,
    key: keyof T[K],
  ): T | undefined {
    return list.find((item) => item[innerKey][key] === value);
  }

  static removeItem<T>(list: readonly T[], value: unknown, key?: keyof T): T[] {
    return list.filter((item) => !looselyEqual(key === undefined ? item : item[key], value));
  }

  /** The command that sets a to-many relation to exactly these ids. */
  static prepareArrayIds4Remplace(value: unknown): [[6, false, unknown[]]] {
    return [[6, false, Array.isArray(value) ? value : []]];
  }

  /** Turns [id, name] pairs into ids. */
  static getArrayItemsOnlyFirstPosition(list: readonly unknown[]): unknown[] {
    return list.map((item) => (Array.isArray(item) ? (item[0] as unknown) : item));
  }

  static getArrayItemsOnlyFirstPositionForPELQUINTAX(list: readonly unknown[]): unknown[] {
    return list.map((item) => (Array.isArray(item) && item.length === 2 ? (item[0] as unknown) : item));
  }

  static removeDuplicates<T>(list: readonly T[], key: keyof T): T[] {
    const seen = new Set<unknown>();
    return list.filter((item) => !seen.has(item[key]) && seen.add(item[key]));
  }

  /** Sorts the list itself. */
  static sortItemByObjectAndAtt<T>(list: T[], key: keyof T): T[] {
    return list.sort((a, b) => (a[key] < b[key] ? -1 : a[key] > b[key] ? 1 : 0));
  }

  /** The values that are set. */
  static getListofAtt<T, K extends keyof T>(list: readonly T[], key: K): T[K][] {
    return list.map((item) => item[key]).filter(Boolean);
  }

  /** Turns the record's own to-one pairs into ids. */
  static changeServerIdToLocalId<T extends object | null | undefined>(record: T): T {
    const fields = (record ?? {}) as Record<string, unknown>;
    for (const [key, value] of Object.entries(fields)) {
      if (key.endsWith('_id') && Array.isArray(value)) fields[key] = value[0];
    }
    return record;
  }
}
