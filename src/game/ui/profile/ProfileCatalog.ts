import { Cache, Texture } from 'pixi.js';
import { getPicture } from '../../engine/pictures/Pictures.ts';
import { loadUiSeparateTexture } from '../widgets/UiTextures.ts';

// Choices for the player's profile. The first of each list replaces unknown ids.

/** `textureSrc` is the path of the portrait in the game's pictures, not that of a file. */
const avatar = <Number extends number>(number: Number) =>
  ({
    id: `avatar-icon-${number}`,
    label: `Avatar ${number}`,
    textureAlias: `profile-avatar-icon-${number}`,
    textureSrc: `/assets/ui/profile/avatar-icon-${number}.png`,
  }) as const;

const DEFAULT_AVATAR = avatar(1);
export const PROFILE_AVATARS = [
  DEFAULT_AVATAR,
  avatar(2),
  avatar(3),
  avatar(4),
  avatar(5),
  avatar(6),
  avatar(7),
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

/** Puts the portraits into the renderer's texture cache under their aliases, for code that does not know the catalog. */
export async function loadProfileAvatarTextures(): Promise<void> {
  const load = async ({ id, textureAlias, textureSrc }: (typeof PROFILE_AVATARS)[number]): Promise<void> => {
    const texture: unknown = await loadUiSeparateTexture(textureSrc);
    if (!(texture instanceof Texture)) throw new Error(`Profile avatar "${id}" did not load as a texture.`);
    Cache.set(textureAlias, texture);
  };
  await Promise.all(PROFILE_AVATARS.map(load));
}

export const profileAvatarTexture = (avatarId: string): Texture => getPicture(`profile/${normalizeAvatarId(avatarId)}`);

export function normalizeAvatarId(id: string) {
  return (PROFILE_AVATARS.find((avatar) => avatar.id === id) ?? DEFAULT_AVATAR).id;
}

export function normalizeFrameId(id: string): string {
  return findFrame(id).id;
}

export function frameTint(frameId: string): number {
  return findFrame(frameId).tint;
}

function findFrame(id: string) {
  return PROFILE_FRAMES.find((frame) => frame.id === id) ?? DEFAULT_FRAME;
}
