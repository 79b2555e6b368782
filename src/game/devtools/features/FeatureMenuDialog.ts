/*
 * Presents a fixed menu whose buttons report the chosen dialog kind through `onPick`; it opens
 * nothing itself and holds no state.
 */
import { FeatureDialog } from './FeatureDialog.ts';

/**
 * The kinds that can be picked here. The menu's own kind is left out, so it cannot offer itself.
 */
export type FeaturePanelKind = 'race' | 'challenge' | 'ghost' | 'event-bus';

interface FeatureMenuOptions {
  onClose: () => void;
  onPick: (kind: FeaturePanelKind) => void;
}

/** Lets a developer choose a feature dialog. */
export class FeatureMenuDialog extends FeatureDialog {
  constructor({ onClose, onPick }: FeatureMenuOptions) {
    super({ title: 'Events', subtitle: 'Backend-backed live race and challenge events', onClose });
    this.setStatus('Pick a live event.');
    this.setBody([
      'Race and Challenge start real backend event attempts.',
      'Progress reports use your current stage and server-authored opponents.',
      'Results and rewards are loaded from the backend event service.',
    ]);
    // Set once, because no button depends on anything that changes while the menu is open.
    this.setButtons([
      { label: 'Race', tone: 'primary', action: () => onPick('race') },
      { label: 'Challenge', tone: 'primary', action: () => onPick('challenge') },
      { label: 'Ghost', action: () => onPick('ghost') },
      { label: 'Event Bus', action: () => onPick('event-bus') },
    ]);
  }
}
