/** Stores texts on the device. Never throws, even in private windows, on full disks or without a `window`. */
export interface SafeStorage {
  get(key: string): string | null;
  /** Returns false if the text could not be stored. */
  set(key: string, text: string): boolean;
  remove(key: string): void;
}

export function createSafeLocalStorage(): SafeStorage {
  return createSafeStorage('localStorage');
}

export function createSafeSessionStorage(): SafeStorage {
  return createSafeStorage('sessionStorage');
}

function createSafeStorage(kind: 'localStorage' | 'sessionStorage'): SafeStorage {
  return {
    get(key) {
      try {
        return window[kind].getItem(key);
      } catch {
        return null;
      }
    },
    set(key, text) {
      try {
        window[kind].setItem(key, text);
        return true;
      } catch {
        return false;
      }
    },
    remove(key) {
      try {
        window[kind].removeItem(key);
      } catch {
        // Unavailable storage contains nothing to remove.
      }
    },
  };
}

/** Returns true unless the player has turned the setting off. */
export function readStorageFlag(key: string): boolean {
  return createSafeLocalStorage().get(key) !== 'false';
}

export function writeStorageFlag(key: string, isOn: boolean): void {
  createSafeLocalStorage().set(key, String(isOn));
}
