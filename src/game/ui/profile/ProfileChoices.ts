import { Container } from 'pixi.js';
import { ScrollArea } from '../widgets/ScrollArea.ts';
import type { HomeProfileState } from './HomeProfileState.ts';
import { PROFILE_AVATARS, PROFILE_FRAMES, profileAvatarTexture } from './ProfileCatalog.ts';
import { ProfileChoiceTile } from './ProfileChoiceTile.ts';

// Sizes are in layout units.
const AVATAR_CHOICE_VIEWPORT = { width: 925, height: 478 };
const PROFILE_CHOICE_TILE_SIZE = 183;
const PROFILE_CHOICE_TILE_GAP = 25;
const PROFILE_CHOICE_COLUMNS = 4;
const PITCH = PROFILE_CHOICE_TILE_SIZE + PROFILE_CHOICE_TILE_GAP;
/** Space around the tiles, for the outline of the chosen one. */
const MARGIN = {
  x: (AVATAR_CHOICE_VIEWPORT.width - PROFILE_CHOICE_COLUMNS * PITCH + PROFILE_CHOICE_TILE_GAP) / 2,
  y: 10,
};
/** Length of a drag, in design pixels, beyond which it chooses nothing. */
const TAP_DRAG_TOLERANCE = 4;

export type ProfileTab = 'avatar' | 'frame';

/** The scrollable tiles of the portraits and frames from which the player chooses. */
export class ProfileChoices extends ScrollArea {
  private readonly tiles: Readonly<Record<ProfileTab, ReadonlyMap<string, ProfileChoiceTile>>>;
  private readonly groups = {
    avatar: new Container({ label: 'edit-profile-avatar-choices' }),
    frame: new Container({ label: 'edit-profile-frame-choices' }),
  };

  constructor(onAvatarPressed: (id: string) => void) {
    super({ tapTolerance: TAP_DRAG_TOLERANCE });
    this.tiles = {
      avatar: this.createTiles('avatar', PROFILE_AVATARS, onAvatarPressed),
      // Frames are locked, so a tap does nothing.
      frame: this.createTiles('frame', PROFILE_FRAMES, () => {}),
    };
    this.content.addChild(this.groups.avatar, this.groups.frame);
    this.showTab('avatar');
  }

  showTab(tab: ProfileTab): void {
    for (const [name, group] of Object.entries(this.groups)) group.visible = name === tab;
    const rows = Math.ceil(this.tiles[tab].size / PROFILE_CHOICE_COLUMNS);
    const contentHeight = 2 * MARGIN.y + rows * PITCH - PROFILE_CHOICE_TILE_GAP;
    this.layOut({ ...AVATAR_CHOICE_VIEWPORT, contentHeight });
    this.scrollToTop();
  }

  /** Marks the chosen portrait and frame. Each frame is shown with the chosen portrait. */
  setChosen({ avatarId, frameId }: Readonly<Pick<HomeProfileState, 'avatarId' | 'frameId'>>): void {
    for (const [id, tile] of this.tiles.avatar) tile.setSelected(id === avatarId);
    for (const { id, tint } of PROFILE_FRAMES) {
      const tile = this.tiles.frame.get(id);
      tile?.setPortraitTexture(profileAvatarTexture(avatarId));
      tile?.setAppearance(0xffffff, tint);
      tile?.setSelected(id === frameId);
    }
  }

  private createTiles(
    tab: ProfileTab,
    choices: readonly { id: string }[],
    onPressed: (id: string) => void,
  ): Map<string, ProfileChoiceTile> {
    const tiles = new Map<string, ProfileChoiceTile>();
    for (const [index, { id }] of choices.entries()) {
      const tile = new ProfileChoiceTile({
        label: `edit-profile-${tab}-${id}`,
        portraitTexture: profileAvatarTexture(id),
        onPressed: () => onPressed(id),
      });
      const row = Math.floor(index / PROFILE_CHOICE_COLUMNS);
      tile.position.set(MARGIN.x + (index % PROFILE_CHOICE_COLUMNS) * PITCH, MARGIN.y + row * PITCH);
      this.groups[tab].addChild(tile);
      tiles.set(id, tile);
    }
    return tiles;
  }
}
