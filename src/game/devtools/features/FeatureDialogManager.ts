/*
 * Creates, swaps and removes the feature dialogs on a given layer, keeping at most one alive.
 * Console modes, the menu's choices and the close buttons all end in `show`, the one place that
 * changes `shown`. `createDialog` connects each kind with the backend services and callbacks it
 * needs, and throws if the build lacks them.
 */
import type { Container } from 'pixi.js';
import type { AppServices } from '../../services/AppServices.ts';
import type { BackendEventOptions } from './BackendEventFeatureDialog.ts';
import { BackendEventFeatureDialog } from './BackendEventFeatureDialog.ts';
import { EventBusFeatureDialog } from './EventBusFeatureDialog.ts';
import type { FeatureDialog } from './FeatureDialog.ts';
import type { FeaturePanelKind } from './FeatureMenuDialog.ts';
import { FeatureMenuDialog } from './FeatureMenuDialog.ts';
import { GhostSegmentsFeatureDialog } from './GhostSegmentsFeatureDialog.ts';

export type FeatureDialogKind = 'menu' | FeaturePanelKind;
export type FeatureDialogMode = 'open' | 'close' | 'toggle';

export interface FeatureDialogNeeds extends Pick<BackendEventOptions, 'getSaveData' | 'onEventStarted'> {
  layer: Container;
  services: AppServices['backend'];
  onClaimEventReward: BackendEventOptions['onClaimReward'];
}

/** Shows one feature dialog at a time. */
export class FeatureDialogManager {
  private shown: { kind: FeatureDialogKind; dialog: FeatureDialog } | null = null;

  constructor(private readonly needs: FeatureDialogNeeds) {}

  get isOpen(): boolean {
    return this.shown !== null;
  }

  show(kind: FeatureDialogKind, mode: FeatureDialogMode): void {
    const isShown = this.shown?.kind === kind;
    if (mode === 'close' && !isShown) return;
    // Opening a kind that is already shown rebuilds it, while toggling it yields null and so
    // closes it. Toggling 'ghost' while 'race' is shown replaces the race. Creation comes before
    // the old dialog is destroyed, so if it throws, the old one stays up and `shown` remains true
    // to the screen.
    const dialog = mode === 'open' || !isShown ? this.createDialog(kind) : null;
    this.shown?.dialog.destroy({ children: true });
    this.shown = dialog && { kind, dialog: this.needs.layer.addChild(dialog) };
  }

  /** Also ends the player's connection to the event bus, which outlives its dialog. */
  destroy(): void {
    if (this.shown) this.show(this.shown.kind, 'close');
    this.needs.services?.eventBusSocket?.disconnect();
  }

  private createDialog(kind: FeatureDialogKind): FeatureDialog {
    const { services, getSaveData, onEventStarted, onClaimEventReward } = this.needs;
    if (!services) throw new Error('This build names no backend. "npm start" brings one.');
    // Closes by kind, so a late call from a replaced dialog does nothing once another kind is
    // shown.
    const onClose = () => this.show(kind, 'close');
    const { events, ghostFeatures, eventBus, eventBusSocket, getPlayerId } = services;
    switch (kind) {
      case 'menu':
        // Picking an entry replaces the menu, since only one dialog can be shown.
        return new FeatureMenuDialog({ onClose, onPick: (picked) => this.show(picked, 'open') });
      case 'ghost':
        return new GhostSegmentsFeatureDialog({ onClose, getSaveData, queue: ghostFeatures });
      case 'event-bus':
        if (!eventBus || !eventBusSocket) throw new Error('This build names no event bus. "npm start" brings one.');
        return new EventBusFeatureDialog({ onClose, getPlayerId, client: eventBus, socket: eventBusSocket });
      // Only 'race' and 'challenge' get here, and they share one class. A new kind needs its own
      // case above unless it is a backend event too.
      default: {
        const callbacks = { onClose, onEventStarted, onClaimReward: onClaimEventReward };
        return new BackendEventFeatureDialog({ kind, events, getSaveData, ...callbacks });
      }
    }
  }
}
