/** A value that changes with the seconds since the sound's start. */
export type Course = (t: number) => number;
/** A constant or changing value. */
export type Curve = number | Course;

export interface Room {
  /** Seconds until the reverberation has faded. */
  seconds: number;
  /** Loudness of the reverberation, from 0 to 1. */
  wet: number;
  /** Frequency above which the reverberation is damped, in Hz. */
  damping?: number;
}

/** Interval at which filters update a changing cutoff, in samples. */
const FILTER_STEP = 16;
/** Samples on both sides of a loop's seam that must be near silence: phones smooth them when they resample. */
const SEAM = 4;
/** Delays of the reverberation in seconds. They have no common period, which would be heard as a tone. */
const ROOM_ECHOES = [0.0297, 0.0371, 0.0411, 0.0437];
const ROOM_DIFFUSERS = [0.005, 0.0017];

/** A sound that is edited in place: editing methods return it for chaining. */
export class Sound {
  constructor(
    readonly samples: Float32Array,
    readonly rate: number,
  ) {}

  static silence(seconds: number, rate: number): Sound {
    return new Sound(new Float32Array(Math.round(seconds * rate)), rate);
  }

  copy(): Sound {
    return new Sound(this.samples.slice(), this.rate);
  }

  get seconds(): number {
    return this.samples.length / this.rate;
  }

  /** Multiplies the sound by a loudness, which may change over time. */
  shape(loudness: Curve): this {
    const { samples, rate } = this;
    for (let i = 0; i < samples.length; i++) samples[i] = (samples[i] ?? 0) * valueAt(loudness, i / rate);
    return this;
  }

  /** Fades out the last fifth: a sound that is cut off clicks. */
  fadeOut(): this {
    const { seconds } = this;
    return this.shape((t) => Math.min(1, (5 * (seconds - t)) / seconds));
  }

  /** Mixes in another sound from `at` seconds on; anything beyond the end is cut off. */
  plus(other: Sound, at = 0): this {
    const start = Math.round(at * this.rate);
    const end = Math.min(this.samples.length, start + other.samples.length);
    for (let i = Math.max(0, start); i < end; i++)
      this.samples[i] = (this.samples[i] ?? 0) + (other.samples[i - start] ?? 0);
    return this;
  }

  /** Works like `plus`, but anything beyond the end continues at the start, which keeps loops seamless. */
  plusAround(other: Sound, at: number): this {
    const { samples, rate } = this;
    const start = Math.round(at * rate) + samples.length;
    for (let i = 0; i < other.samples.length; i++) {
      const index = (start + i) % samples.length;
      samples[index] = (samples[index] ?? 0) + (other.samples[i] ?? 0);
    }
    return this;
  }

  lowpass(cutoff: Curve): this {
    return this.filter(cutoff, 0.7, (_input, _band, low) => low);
  }

  highpass(cutoff: Curve, resonance = 0.7): this {
    return this.filter(cutoff, resonance, (input, band, low) => input - band - low);
  }

  /** Keeps the frequencies around `center`; a higher resonance keeps fewer of them. */
  bandpass(center: Curve, resonance: number): this {
    return this.filter(center, resonance, (_input, band) => band);
  }

  /** Amplifies the frequencies above `pitch`; a gain of 1 doubles them. */
  brighten(pitch: number, gain: number): this {
    return this.plus(this.copy().highpass(pitch).shape(gain));
  }

  /** Soft-clips peaks above `level`, so that the sound as a whole can be louder. */
  press(level: number): this {
    const { samples } = this;
    for (let i = 0; i < samples.length; i++) samples[i] = level * Math.tanh((samples[i] ?? 0) / level);
    return this;
  }

  /** Adds the reverberation of a small room. */
  room({ seconds, wet, damping = 3500 }: Room): this {
    const { samples, rate } = this;
    const echoes = Sound.silence(this.seconds, rate);
    for (const length of ROOM_ECHOES) {
      const delay = Math.round(length * rate);
      const feedback = 0.001 ** (length / seconds);
      const smoothing = 1 - Math.exp((-2 * Math.PI * damping) / rate);
      const line = new Float32Array(delay);
      let damped = 0;
      for (let i = 0; i < samples.length; i++) {
        const heard = line[i % delay] ?? 0;
        damped += smoothing * (heard - damped);
        line[i % delay] = (samples[i] ?? 0) + damped * feedback;
        echoes.samples[i] = (echoes.samples[i] ?? 0) + heard / ROOM_ECHOES.length;
      }
    }
    for (const length of ROOM_DIFFUSERS) echoes.diffuse(Math.round(length * rate));
    return this.plus(echoes.shape(wet));
  }

  /** Applies a step to a loop as if it had been playing before, so that its end flows into its start. */
  steady(step: (sound: Sound) => void): this {
    const { samples, rate } = this;
    const twice = new Float32Array(samples.length * 2);
    twice.set(samples);
    twice.set(samples, samples.length);
    step(new Sound(twice, rate));
    samples.set(twice.subarray(samples.length));
    return this;
  }

  /** Rotates a loop by up to 20 ms, so that it starts and ends near silence. */
  startAtRest(): this {
    const { samples, rate } = this;
    const unrest = (lead: number): number => {
      let sum = 0;
      for (let i = -SEAM; i < SEAM; i++) sum += Math.abs(samples.at(i - lead) ?? 0);
      return sum;
    };
    let lead = 0;
    for (let i = 1; i < rate / 50; i++) if (unrest(i) < unrest(lead)) lead = i;
    const head = samples.slice(samples.length - lead);
    samples.copyWithin(lead, 0);
    samples.set(head);
    return this;
  }

  /** Scales the loudest sample to this level in dB; 0 is full scale. */
  peakAt(decibel: number): this {
    const peak = this.samples.reduce((loudest, sample) => Math.max(loudest, Math.abs(sample)), 1e-9);
    return this.shape(10 ** (decibel / 20) / peak);
  }

  /** Spreads every impulse over time without changing the spectrum. */
  private diffuse(delay: number): void {
    const { samples } = this;
    const line = new Float32Array(delay);
    for (let i = 0; i < samples.length; i++) {
      const old = line[i % delay] ?? 0;
      const input = (samples[i] ?? 0) + 0.6 * old;
      line[i % delay] = input;
      samples[i] = old - 0.6 * input;
    }
  }

  /** A state variable filter in its trapezoidal form, which stays stable while its cutoff changes. */
  private filter(cutoff: Curve, resonance: number, pick: (input: number, band: number, low: number) => number): this {
    const { samples, rate } = this;
    const width = 1 / resonance;
    let g = 0;
    let first = 0;
    let second = 0;
    for (let i = 0; i < samples.length; i++) {
      if (i % FILTER_STEP === 0) g = Math.tan((Math.PI * Math.min(valueAt(cutoff, i / rate), rate * 0.45)) / rate);
      const input = samples[i] ?? 0;
      const band = (first + g * (input - second)) / (1 + g * (g + width));
      const low = second + g * band;
      first = 2 * band - first;
      second = 2 * low - second;
      samples[i] = pick(input, band * width, low);
    }
    return this;
  }
}

export function valueAt(curve: Curve, t: number): number {
  return typeof curve === 'number' ? curve : curve(t);
}

/** Returns an envelope that rises within `attack` seconds and then falls to a third every `decay` seconds. */
export function ring(decay: number, attack = 0.001): Course {
  return (t) => (t < attack ? t / attack : Math.exp(-(t - attack) / decay));
}

/** Returns an envelope that is loudest at `peak` seconds and silent from `end` on. */
export function swell(peak: number, end: number): Course {
  return (t) => {
    const part = t < peak ? t / peak : (end - t) / (end - peak);
    return Math.sin((Math.PI / 2) * Math.max(0, part)) ** 2;
  };
}

/** Returns a pitch that slides through the given points, at a rate that sounds even to the ear. */
export function glide(...points: readonly (readonly [t: number, pitch: number])[]): Course {
  return (t) => {
    const next = points.findIndex(([at]) => at > t);
    const [toT, to] = points[next] ?? points[points.length - 1] ?? [0, 0];
    const [fromT, from] = points[next - 1] ?? [toT, to];
    return toT === fromT ? to : from * (to / from) ** ((t - fromT) / (toT - fromT));
  };
}
