/** A text, and how many times it had been written by then: of two, the one with the higher number is newer. */
export interface NumberedText {
  readonly text: string;
  readonly number: number;
}

const DATABASE_NAME = 'burrowlark';
const STORE_NAME = 'texts';

/**
 * One text in IndexedDB. There it is on the disk as soon as it is written, whereas browsers write local storage to the
 * disk up to a minute late. Nothing here rejects.
 */
export class DurableText {
  constructor(private readonly key: string) {}

  /** Null when there is none, or none can be read. */
  async read(): Promise<NumberedText | null> {
    const database = await openDatabase();
    if (!database) return null;
    try {
      const store = database.transaction(STORE_NAME).objectStore(STORE_NAME);
      return (await resultOf<NumberedText | undefined>(store.get(this.key))) ?? null;
    } catch {
      return null;
    } finally {
      database.close();
    }
  }

  /**
   * Resolves when the text is on the disk, or a newer one that another page of the game has written; to false when that
   * failed. A browser without IndexedDB has nothing to wait for.
   */
  async write(next: NumberedText): Promise<boolean> {
    const database = await openDatabase();
    if (!database) return true;
    try {
      const transaction = database.transaction(STORE_NAME, 'readwrite', { durability: 'strict' });
      const store = transaction.objectStore(STORE_NAME);
      const written = await resultOf<NumberedText | undefined>(store.get(this.key));
      if (!written || written.number <= next.number) store.put(next, this.key);
      await endOf(transaction);
      return true;
    } catch {
      return false;
    } finally {
      database.close();
    }
  }
}

/**
 * Opens the database anew for each use, because phones cut the connection of an app in the background. Null where the
 * browser has none.
 */
async function openDatabase(): Promise<IDBDatabase | null> {
  try {
    const opening = indexedDB.open(DATABASE_NAME, 1);
    opening.onupgradeneeded = () => opening.result.createObjectStore(STORE_NAME);
    return await resultOf(opening);
  } catch {
    return null;
  }
}

function resultOf<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

function endOf(transaction: IDBTransaction): Promise<void> {
  return new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });
}
