import type { Texture } from 'pixi.js';
import { getPicture } from '../../engine/Pictures.ts';

// Choices for the player's profile. The first of each list replaces unknown ids. Nothing uses the labels yet.

const DEFAULT_AVATAR = { id: 'avatar-icon-1', label: 'Avatar 1' } as const;
export const PROFILE_AVATARS = [
  DEFAULT_AVATAR,
  { id: 'avatar-icon-2', label: 'Avatar 2' },
  { id: 'avatar-icon-3', label: 'Avatar 3' },
  { id: 'avatar-icon-4', label: 'Avatar 4' },
  { id: 'avatar-icon-5', label: 'Avatar 5' },
  { id: 'avatar-icon-6', label: 'Avatar 6' },
  { id: 'avatar-icon-7', label: 'Avatar 7' },
] as const;

/** All frames use the same picture with different tints. */
const DEFAULT_FRAME = { id: 'classic', label: 'Classic', tint: 0xffffff };
export const PROFILE_FRAMES = [
  DEFAULT_FRAME,
  { id: 'emerald', label: 'Emerald', tint: 0x2ed46f },
  { id: 'gnome', label: 'Gnome', tint: 0xd41414 },
  { id: 'sun', label: 'Sun', tint: 0xffd642 },
  { id: 'violet', label: 'Violet', tint: 0xd974f4 },
  { id: 'bronze', label: 'Bronze', tint: 0xb07b00 },
] as const;

export const profileAvatarTexture = (avatarId: string): Texture => getPicture(`profile/${normalizeAvatarId(avatarId)}`);

export function normalizeAvatarId(id: string) {
  return (PROFILE_AVATARS.find((avatar) => avatar.id === id) ?? DEFAULT_AVATAR).id;
}

export function frameTint(frameId: string): number {
  return findFrame(frameId).tint;
}

function findFrame(id: string) {
  return PROFILE_FRAMES.find((frame) => frame.id === id) ?? DEFAULT_FRAME;
}
