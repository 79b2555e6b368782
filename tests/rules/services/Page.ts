import { vi } from 'vitest';

// The oldest supported phones lack these functions.
for (const name of ['any', 'timeout']) Reflect.deleteProperty(AbortSignal, name);

/** The parts of a page that the services use. Its storage is kept between the visits of a test. */
export class Page {
  readonly stored = new Map<string, string>();
  readonly document = Object.assign(new EventTarget(), { visibilityState: 'visible' });

  open(settings: Readonly<Record<string, string>> = {}): void {
    const { stored } = this;
    const localStorage = {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, text: string) => stored.set(key, text),
      removeItem: (key: string) => stored.delete(key),
    };
    vi.stubGlobal('document', this.document);
    vi.stubGlobal('window', Object.assign(new EventTarget(), { localStorage, innerWidth: 390, innerHeight: 844 }));
    for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value);
  }

  show(isVisible: boolean): void {
    this.document.visibilityState = isVisible ? 'visible' : 'hidden';
    this.document.dispatchEvent(new Event('visibilitychange'));
  }
}
