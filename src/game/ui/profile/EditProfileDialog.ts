/*
 * Lets the player change the name and portrait in a working copy, and hands that copy out only
 * when the green button is pressed. Typing and taps on portraits both go through refreshDraft,
 * which merges the change into draft and redraws the preview and the chosen tiles. The name stays
 * as typed until commitUsername cleans it, which happens when the field loses focus, before saving
 * and on closing.
 */
import { FeatureUnlockToast } from '../feedback/FeatureUnlockToast.ts';
import { BackdropDialog } from '../layout/BackdropDialog.ts';
import { replaceSpriteTextureKeepingSize } from '../layout/SpriteFit.ts';
import { MotionClock } from '../motion/MotionClock.ts';
import { onBackdropPress, onPress } from '../widgets/ButtonPress.ts';
import { onClosePress } from '../widgets/CloseButton.ts';
import type { EditedProfile } from './HomeProfileState.ts';
import { KeyboardLift } from './KeyboardLift.ts';
import { frameTint, normalizeAvatarId, normalizeFrameId, profileAvatarTexture } from './ProfileCatalog.ts';
import type { ProfileTab } from './ProfileChoices.ts';
import { ProfileChoices } from './ProfileChoices.ts';
import { normalizeUsername, UsernameInput } from './UsernameInput.ts';

const FRAME_TAB_LOCKED = true;

export interface EditProfileDialogOptions {
  profile: Readonly<EditedProfile>;
  onSave: (profile: EditedProfile) => void;
  onClose: () => void;
}

/** Replaces the profile dialog, and lets the player choose a name and a portrait. Frames are locked. */
export class EditProfileDialog extends BackdropDialog<'account-edit'> {
  activeTab: ProfileTab = 'avatar';
  private readonly username: UsernameInput;
  private readonly lift: KeyboardLift;
  private readonly choices = new ProfileChoices((avatarId) => this.refreshDraft({ avatarId }));
  /**
   * While the player types, the username in here is the raw text. The portrait and frame ids have
   * already been replaced if they were unknown.
   */
  private draft: EditedProfile;

  constructor({ profile, onSave, onClose }: EditProfileDialogOptions) {
    super('account-edit', { isFollowing: true });
    const { screen } = this;
    this.draft = readDraft(profile);
    this.username = new UsernameInput({
      onInput: (username) => this.refreshDraft({ username }),
      // Enter and Escape both just take the focus away; changeFocus then cleans the name and
      // lowers the dialog.
      onSubmit: () => this.username.blur(),
      onCancel: () => this.username.blur(),
      onFocusChanged: (isFocused) => this.changeFocus(isFocused),
    });
    const lowestNeeded = screen.get('green-button');
    this.lift = new KeyboardLift({ dialog: screen, field: this.username, lowestNeeded });
    screen.get('player-name').addChild(this.username);
    screen.get('edit-button').addChild(this.username.hitContainer);
    screen.get('choices').addChild(this.choices);
    // Writes to the field, the preview and the tiles, so all of them must exist by now.
    this.setProfile(this.draft);

    onPress(screen.get('tab-avatar'), () => this.selectTab('avatar'));
    const frameTab = screen.get('tab-frame-locked');
    const toast = this.addChild(new FeatureUnlockToast());
    onPress(frameTab, () => {
      if (!this.selectTab('frame')) toast.showBelow(frameTab, 'Frames coming soon');
    });
    onPress(screen.get('green-button'), () => {
      // The field may still have the focus, in which case draft holds the text exactly as typed.
      this.commitUsername();
      onSave(this.draft);
    });
    onClosePress(screen.get('close-button'), onClose, { peakScale: 1.04 });
    onBackdropPress(this.backdrop, onClose);
    MotionClock.follow(this, (dt) => this.choices.update(dt));
  }

  override close(): void {
    this.commitUsername();
    this.username.blur();
    super.close();
  }

  /** Drops all unsaved changes. */
  setProfile(profile: Readonly<EditedProfile>): void {
    this.username.syncValue(profile.username);
    this.refreshDraft(readDraft(profile));
  }

  /** Returns false if the tab is locked. */
  private selectTab(tab: ProfileTab): boolean {
    if (tab === 'frame' && FRAME_TAB_LOCKED) return false;
    this.activeTab = tab;
    this.choices.showTab(tab);
    return true;
  }

  private refreshDraft(change: Partial<EditedProfile>): void {
    // Builds a new object instead of changing the old one, so a profile already given to onSave is
    // not altered by later edits.
    this.draft = { ...this.draft, ...change };
    const { screen, draft } = this;
    replaceSpriteTextureKeepingSize(screen.get('avatar-icon'), profileAvatarTexture(draft.avatarId));
    screen.get('avatar-frame').tint = frameTint(draft.frameId);
    this.choices.setChosen(draft);
  }

  private changeFocus(isFocused: boolean): void {
    if (!isFocused) this.commitUsername();
    this.lift.setTyping(isFocused);
  }

  private commitUsername(): void {
    // "  Ann " becomes "Ann", and a field with nothing but blanks gets the default name. The
    // result is written back so that the field shows what will be saved.
    const username = normalizeUsername(this.username.value);
    this.username.syncValue(username);
    this.refreshDraft({ username });
  }
}

/** Replaces unknown portraits and frames. */
function readDraft({ username, title, avatarId, frameId }: Readonly<EditedProfile>): EditedProfile {
  // The title cannot be edited here, but it is carried along so that the saved profile keeps it.
  return { username, title, avatarId: normalizeAvatarId(avatarId), frameId: normalizeFrameId(frameId) };
}
