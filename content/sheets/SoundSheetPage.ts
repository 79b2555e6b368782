import { SFX_FILES, sfxIdFromUrl } from '../../src/game/engine/sound/SfxCatalog.ts';
import { PHONE_FLOOR, phoneLevels, phoneLoudness, playSound } from '../sounds/PhoneEar.ts';
import { Sound } from '../sounds/Sound.ts';
import { decodeWav } from '../sounds/Wav.ts';

/**
 * Browser page of the sound sheet. It draws spectrograms: brighter is louder, and higher pitches are further up. The
 * white line is the loudness on a phone, which cannot play frequencies below the dashed line.
 */

const HEIGHT = 150;
/** Width in pixels; longer sounds continue on the next line. */
const LINE_WIDTH = 2700;
const [LONG_SECONDS, PIXELS_PER_LONG_SECOND, PIXELS_PER_SHORT_SECOND] = [2, 300, 700];
const [LOWEST, HIGHEST] = [60, 10_000];
const BAND_SHARPNESS = 12;
const QUIETEST_BAND = -72;
const LOUDNESS_RANGE = [-48, -8] as const;

const wanted = location.hash.slice(1);
document.body.style.cssText =
  'display: flex; flex-wrap: wrap; gap: 6px; margin: 6px; background: #222; color: #fff; font: 9px sans-serif';
for (const url of SFX_FILES.filter((file) => file.includes(wanted))) {
  const sound = decodeWav(new Uint8Array(await (await fetch(url)).arrayBuffer()));
  const played = playSound(sound, { id: sfxIdFromUrl(url) });
  const figure = document.createElement('figure');
  figure.style.margin = '0';
  figure.append(`${url.split('/').at(-1)}: ${phoneLoudness(played).toFixed(1)} dB`);
  figure.append(...drawSound(played));
  document.body.append(figure);
}
document.body.title = 'sounds';

function drawSound(sound: Sound): HTMLCanvasElement[] {
  const scale = sound.seconds > LONG_SECONDS ? PIXELS_PER_LONG_SECOND : PIXELS_PER_SHORT_SECOND;
  const lineSamples = Math.round((LINE_WIDTH / scale) * sound.rate);
  const levels = phoneLevels(sound);
  const lines: HTMLCanvasElement[] = [];
  for (let start = 0; start < sound.samples.length; start += lineSamples) {
    const line = new Sound(sound.samples.slice(start, start + lineSamples), sound.rate);
    lines.push(drawLine(line, levels.slice(Math.round((100 * start) / sound.rate)), scale));
  }
  return lines;
}

/** `scale` is in pixels per second. */
function drawLine(sound: Sound, levels: readonly number[], scale: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = Math.ceil(sound.seconds * scale);
  canvas.height = HEIGHT;
  canvas.style.cssText = `display: block; width: ${canvas.width / devicePixelRatio}px`;
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('This browser draws no pictures.');
  const picture = pen.createImageData(canvas.width, HEIGHT);
  for (let y = 0; y < HEIGHT; y++) {
    bandLevels(sound, pitchAt(y), canvas.width).forEach((level, x) => {
      picture.data.set(glow(Math.max(0, 1 - level / QUIETEST_BAND)), 4 * (y * canvas.width + x));
    });
  }
  pen.putImageData(picture, 0, 0);
  pen.strokeStyle = '#fff8';
  pen.setLineDash([4, 4]);
  const floor = (HEIGHT * Math.log(HIGHEST / PHONE_FLOOR)) / Math.log(HIGHEST / LOWEST);
  pen.strokeRect(-1, floor, canvas.width + 2, HEIGHT);
  pen.strokeStyle = '#fff';
  pen.setLineDash([]);
  pen.beginPath();
  const [quiet, loud] = LOUDNESS_RANGE;
  levels.forEach((level, i) => {
    pen.lineTo((i / 100) * scale, (HEIGHT * (loud - level)) / (loud - quiet));
  });
  pen.stroke();
  return canvas;
}

function pitchAt(y: number): number {
  return HIGHEST * (LOWEST / HIGHEST) ** (y / HEIGHT);
}

/** Returns a colour from black (0) over red to light yellow (1). */
function glow(share: number): number[] {
  return [share * 500, share * 400 - 120, share * 400 - 250, 255];
}

/** Returns the level of one frequency at each pixel, in dB. */
function bandLevels(sound: Sound, pitch: number, pixels: number): number[] {
  const { samples } = sound.copy().bandpass(pitch, BAND_SHARPNESS);
  const step = samples.length / pixels;
  return Array.from({ length: pixels }, (_, x) => {
    const part = samples.subarray(x * step, (x + 1) * step);
    return 10 * Math.log10(part.reduce((sum, sample) => sum + sample * sample, 0) / step + 1e-10);
  });
}
