import { db } from './database';
import { passing } from './passing';

/** How many characters of pictures the phone keeps. */
const ROOM = 30_000_000;

export interface StoredPicture {
  /** Whose it is, and its address. */
  readonly id: string;
  /** The picture itself, as a data address. */
  readonly data: string;
  /** When it was asked of the server. */
  readonly time: number;
}

export async function storedPicture(id: string): Promise<StoredPicture | undefined> {
  return (await passing(db, 'pictures', 'readonly', (store) => store.get(id))) as StoredPicture | undefined;
}

export async function storePicture(picture: StoredPicture): Promise<void> {
  await passing(db, 'pictures', 'readwrite', (store) => store.put({ ...picture, size: picture.data.length }));
}

/** Drops those that were fetched longest ago until the rest fits. The index knows the sizes: no picture is read. */
export async function trimPictures(room = ROOM): Promise<void> {
  await passing(db, 'pictures', 'readwrite', async (store) => {
    let free = room;
    let newest = await store.index('age').openKeyCursor(null, 'prev');
    for (; newest; newest = await newest.continue()) {
      const [, size] = newest.key as [time: number, size: number];
      free -= size;
      if (free < 0) await store.delete(newest.primaryKey);
    }
  });
}
