import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Sound } from '../../../content/sounds/Sound.ts';
import { encodeWav } from '../../../content/sounds/Wav.ts';
import { AudioManager } from '../../../src/game/engine/sound/AudioManager.ts';

/** A real audio context that stays suspended until a touch permits sound, as on a phone. */
class PhoneAudioContext extends AudioContext {
  static current: PhoneAudioContext;
  hasConsent = false;
  readonly playing = new Set<AudioBufferSourceNode>();
  loadedSounds = 0;

  constructor() {
    super();
    PhoneAudioContext.current = this;
    void this.suspend();
  }

  override async resume(): Promise<void> {
    if (this.hasConsent) await super.resume();
  }

  override async decodeAudioData(file: ArrayBuffer): Promise<AudioBuffer> {
    const sound = await super.decodeAudioData(file);
    this.loadedSounds++;
    return sound;
  }

  override createBufferSource(): AudioBufferSourceNode {
    const source = super.createBufferSource();
    this.playing.add(source);
    source.addEventListener('ended', () => this.playing.delete(source));
    return source;
  }
}

const silence = encodeWav(Sound.silence(0.1, 44_100)) as Uint8Array<ArrayBuffer>;
const loops = (): number => [...PhoneAudioContext.current.playing].filter(({ loop }) => loop).length;
const touch = (type: string): boolean => window.dispatchEvent(new Event(type));

beforeEach(() => {
  localStorage.clear();
  vi.stubGlobal('AudioContext', PhoneAudioContext);
  vi.spyOn(navigator, 'userActivation', 'get').mockReturnValue({ hasBeenActive: true, isActive: true });
  vi.stubGlobal('fetch', async () => new Response(silence));
});
afterEach(() => vi.unstubAllGlobals());

// This test must run first, because the sounds of the other tests continue to load after them.
it('loads one sound after the other, first what is heard first, and does without a missing one', async () => {
  const asked: string[] = [];
  let underWay = 0;
  vi.stubGlobal('fetch', async (url: string) => {
    if (underWay++ > 0) throw new Error('Two sounds at once.');
    asked.push(url.replace(/^.*\/|\.wav$/g, ''));
    await new Promise((resolve) => setTimeout(resolve));
    underWay--;
    return url.includes('pop') ? new Response('Not here.', { status: 404 }) : new Response(silence);
  });
  const audio = new AudioManager();
  audio.setLoop('music', true);
  audio.initialize();
  await expect.poll(() => asked).toContain('music');
  const first = ['button-click', 'pop', 'tree-cut-1', 'fly-1', 'crop-enter-bag-1', 'bag-1', 'music'];
  expect([...new Set(asked)].slice(0, first.length)).toEqual(first);
});

it('keeps asking until a touch wakes the sound, and plays nothing late', async () => {
  const audio = new AudioManager();
  audio.setLoop('music', true);
  audio.initialize();
  const context = PhoneAudioContext.current;
  // More than those that load before the sound that is played here.
  await expect.poll(() => context.loadedSounds).toBeGreaterThan(5);
  touch('pointerdown');
  audio.play('pop');
  await expect.poll(() => context.state).toBe('suspended');
  expect(context.playing.size).toBe(0);

  context.hasConsent = true;
  touch('touchend');
  await expect.poll(loops).toBe(1);
  audio.play('pop');
  expect(context.playing.size).toBe(2);
});

it('brings a loop back when its switch goes on again', async () => {
  const audio = new AudioManager();
  audio.initialize();
  PhoneAudioContext.current.hasConsent = true;
  touch('keydown');
  audio.setMusicEnabled(false);
  for (let frame = 0; frame < 3; frame++) audio.setLoop('music-menu', true, { playbackRate: 0.9 });
  audio.setLoop('rain', true, { volumeMultiplier: 0.2 });
  await expect.poll(loops).toBe(1);
  audio.setMusicEnabled(true);
  for (let frame = 0; frame < 3; frame++) audio.setLoop('music-menu', true, { playbackRate: 0.9 });
  expect(loops()).toBe(2);
  audio.setLoop('rain', false);
  await expect.poll(loops).toBe(1);
  expect(new AudioManager().isMusicEnabled()).toBe(true);
});

it('stays silent without a word where there is no sound to be had', () => {
  vi.stubGlobal('AudioContext', undefined);
  const audio = new AudioManager();
  audio.initialize();
  audio.setLoop('music', true);
  audio.play('pop');
  audio.setSfxEnabled(false);
  expect(new AudioManager().isSfxEnabled()).toBe(false);
});
