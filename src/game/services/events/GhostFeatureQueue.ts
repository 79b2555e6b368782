import type { Logger } from '../../core/Logger.ts';
import { StoredRecord } from '../../core/StoredRecord.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import type { GhostSegmentClient } from './GhostSegmentClient.ts';
import type { GhostFeatureQueueState, GhostSegment } from './GhostSegments.ts';
import { buildGhostSegment, createEmptyGhostQueue, parseGhostFeatureState } from './GhostSegments.ts';

/** Enough for weeks of play without a network. Above the limit, the oldest segments are dropped. */
const MAX_QUEUED_SEGMENTS = 500;

/** Stores ghost segments on the device until the backend has accepted them. */
export class GhostFeatureQueue {
  private readonly stored: StoredRecord<GhostFeatureQueueState>;
  private lastUpload: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly client: GhostSegmentClient,
    logger: Logger,
  ) {
    this.stored = new StoredRecord({ key: 'burrowlark:ghost-feature-queue:v1', parse: parseGhostFeatureState, logger });
  }

  readState(): GhostFeatureQueueState {
    return this.stored.read() ?? createEmptyGhostQueue();
  }

  queueCurrentSegment(save: SaveData, productiveSeconds: number): GhostFeatureQueueState {
    return this.write([...this.readState().queuedSegments, buildGhostSegment(save, productiveSeconds)]);
  }

  clearQueue(): GhostFeatureQueueState {
    return this.write([]);
  }

  /** Uploads run one after another, so that no segment is sent twice. Rejects if the queue is empty. */
  async uploadQueuedSegments(): Promise<{ accepted: number; state: GhostFeatureQueueState }> {
    if (this.readState().queuedSegments.length === 0) throw new Error('No ghost segments are queued.');
    const upload = this.lastUpload.then(() => this.upload());
    this.lastUpload = upload.catch(() => {});
    return upload;
  }

  private async upload(): Promise<{ accepted: number; state: GhostFeatureQueueState }> {
    const { queuedSegments } = this.readState();
    // An earlier upload may have sent them all.
    if (queuedSegments.length === 0) return { accepted: 0, state: this.readState() };
    const accepted = await this.client.reportSegments(queuedSegments);
    if (accepted > queuedSegments.length) {
      throw new Error('Ghost segment response accepted more segments than were queued.');
    }
    // The queue may have changed during the upload, so only accepted segments are removed from it.
    const rest = withoutSegments(this.readState().queuedSegments, queuedSegments.slice(0, accepted));
    return { accepted, state: this.write(rest) };
  }

  private write(segments: readonly GhostSegment[]): GhostFeatureQueueState {
    const state = { ...createEmptyGhostQueue(), queuedSegments: segments.slice(-MAX_QUEUED_SEGMENTS) };
    this.stored.write(state);
    return state;
  }
}

/** Segments have no ids, so each accepted one removes one equal segment from the queue. */
function withoutSegments(queued: readonly GhostSegment[], taken: readonly GhostSegment[]): GhostSegment[] {
  const texts = taken.map((segment) => JSON.stringify(segment));
  return queued.filter((segment) => {
    const index = texts.indexOf(JSON.stringify(segment));
    if (index >= 0) texts.splice(index, 1);
    return index < 0;
  });
}
