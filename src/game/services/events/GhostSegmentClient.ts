/*
 * Uploads a batch of ghost segments in the player's name and returns the accepted count. Avatar
 * ids are translated into the backend's on the way out.
 */
import { requireObject } from '../../core/FieldChecks.ts';
import type { BackendApiClient } from '../backend/BackendApiClient.ts';
import type { BackendIdentityStore } from '../backend/BackendIdentityStore.ts';
import { toBackendAvatarId } from '../backend/BackendValues.ts';
import type { GhostSegment } from './GhostSegments.ts';

/** Sends ghost segments to the backend. */
export class GhostSegmentClient {
  constructor(private readonly needs: { api: BackendApiClient; identity: BackendIdentityStore }) {}

  /** Returns how many segments the backend accepted, counted from the first. */
  async reportSegments(segments: readonly GhostSegment[]): Promise<number> {
    const { api, identity } = this.needs;
    const body = { segments: segments.map(toBackendGhostSegment) };
    const player = await identity.getOrCreate();
    const path = `/players/${encodeURIComponent(player.playerId)}/ghost-segments`;
    const answer = await api.sendAs(player, { method: 'POST', path, body });
    requireObject(answer, "The backend's answer to ghost segments");
    const { accepted } = answer;
    // The queue removes this many segments from its front, so a fraction or a negative number must
    // not get through. Whether the count exceeds the batch is checked by `GhostFeatureQueue`.
    if (typeof accepted !== 'number' || !Number.isInteger(accepted) || accepted < 0) {
      throw new Error(`The backend accepted "${accepted}" ghost segments.`);
    }
    return accepted;
  }
}

/**
 * Returns a copy, because the queue still compares the original segments by content after the
 * upload.
 */
export function toBackendGhostSegment(segment: GhostSegment): GhostSegment {
  return { ...segment, avatarId: toBackendAvatarId(segment.avatarId) };
}
