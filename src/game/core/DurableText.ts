/** A text with its version number, which grows with each write. */
export interface NumberedText {
  readonly text: string;
  readonly number: number;
}

const DATABASE_NAME = 'burrowlark';
const STORE_NAME = 'texts';

/**
 * One text in IndexedDB, which writes to the disk at once; browsers may write local storage up to a minute late. No
 * method rejects.
 */
export class DurableText {
  constructor(private readonly key: string) {}

  /** Returns null if there is no text or it cannot be read. */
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
   * Resolves to true once this text, or a newer one from another page of the game, is on the disk; to false if that
   * fails or IndexedDB is unavailable.
   */
  async write(next: NumberedText): Promise<boolean> {
    const database = await openDatabase();
    if (!database) return false;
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

  async clear(): Promise<void> {
    const database = await openDatabase();
    if (!database) return;
    try {
      const transaction = database.transaction(STORE_NAME, 'readwrite');
      transaction.objectStore(STORE_NAME).delete(this.key);
      await endOf(transaction);
    } catch {
      // The text stays.
    } finally {
      database.close();
    }
  }
}

/**
 * Opens the database anew for each use, because phones close the connection of an app in the background. Returns null
 * if IndexedDB is unavailable.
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
