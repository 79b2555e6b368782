/** Texts kept on the device. Nothing here throws: private windows, full disks and missing windows are everyday. */
export interface SafeStorage {
  get(key: string): string | null;
  /** False when the text could not be kept. */
  set(key: string, text: string): boolean;
  /** Nothing in the game uses it yet. */
  remove(key: string): void;
}

export function createSafeLocalStorage(): SafeStorage {
  return createSafeStorage('localStorage');
}

/** Each tab has its own, which ends with the tab. */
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
        // What cannot be reached cannot be read back either.
      }
    },
  };
}

/** A switch is on until the player turns it off. */
export function readStorageFlag(key: string): boolean {
  return createSafeLocalStorage().get(key) !== 'false';
}

export function writeStorageFlag(key: string, isOn: boolean): void {
  createSafeLocalStorage().set(key, String(isOn));
}
