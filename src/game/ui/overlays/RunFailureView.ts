import type { Container, Text } from 'pixi.js';
import type { RunResult } from '../../screens/run/RunResult.ts';
import { PLAY_ON_COIN_PRICE } from '../../systems/RunEconomy.ts';
import type { ScreenNodes } from '../layout/ScreenNodes.ts';
import { onPress } from '../widgets/ButtonPress.ts';
import { breathe, standOnFeet, sway } from './IdleMotion.ts';
import { LossRows } from './LossRows.ts';
import type { FailureBlock, FailureStep } from './RunFailureRules.ts';
import { failureBlockSet, failureReasonTexts } from './RunFailureRules.ts';

/** The layouts it is put together from: the first is the dialog, the others only lend their pieces. */
export interface RunFailureLayouts {
  knockedOut: ScreenNodes;
  timeIsUp: ScreenNodes;
  streak: ScreenNodes;
  losses: ScreenNodes;
}

const BLOCKS: Readonly<Record<FailureBlock, readonly [layout: keyof RunFailureLayouts, ...nodes: string[]]>> = {
  dusk: ['knockedOut', 'knocked-out-art', 'knocked-out-title'],
  sunset: ['timeIsUp', 'knocked-out-art', 'knocked-out-title'],
  fall: ['knockedOut', 'char-knocked', 'knocked-out-info'],
  delay: ['timeIsUp', 'Group 1 7', 'bubble - Smart Object Group 1', '+30s', 'knocked-out-info'],
  streak: ['streak', 'streak-chest', 'Chest progress', 'knocked-out-info'],
  losses: ['losses', 'info-rows', 'knocked-out-info'],
};

const DIZZY = { angle: 0.045, periodMs: 2300 };
const FRANTIC = { angle: 0.02, periodMs: 420 };

export interface RunFailureViewOptions extends RunFailureLayouts {
  onPlayOn: () => void;
  onClose: () => void;
}

/** The dialog of a failed run while it can still be saved. */
export class RunFailureView {
  readonly screen;
  private readonly blocks = new Map<string, readonly Container[]>();
  private readonly title: Text;
  private readonly info: Text;
  private readonly playOnText: Text;
  private readonly status: Text;
  private readonly dizzyWorker: Container;
  private readonly lateWorker: Container;
  private readonly losses: LossRows;

  constructor({ onPlayOn, onClose, ...layouts }: RunFailureViewOptions) {
    const { knockedOut, ...lenders } = layouts;
    this.screen = knockedOut.screen;
    this.title = knockedOut.getText('knocked-out-title');
    this.info = knockedOut.getText('knocked-out-info');
    this.playOnText = knockedOut.getText('play-on');
    this.dizzyWorker = standOnFeet(knockedOut.get('char-knocked'));
    this.lateWorker = standOnFeet(layouts.timeIsUp.get('Group 1 7'));
    this.status = knockedOut.getText('status');
    this.losses = new LossRows(layouts.losses);
    knockedOut.getText('coin-amount').text = String(PLAY_ON_COIN_PRICE);
    onPress(knockedOut.get('btn-primary'), onPlayOn);
    onPress(knockedOut.get('close-icon'), onClose, 1.05);

    const layer = knockedOut.get('dialog-back').parent;
    for (const [block, [layout, ...names]] of Object.entries(BLOCKS)) {
      const nodes = names.map((name) => layouts[layout].get(name));
      this.blocks.set(block, nodes);
      // Each keeps its z-index: the layouts agree on the order of their pieces.
      layer?.addChild(...nodes);
    }
    for (const { screen } of Object.values(lenders)) screen.destroy({ children: true });
  }

  show(step: FailureStep, result: Readonly<RunResult>): void {
    const { title, info } = failureReasonTexts(result.reason);
    this.title.text = title;
    this.info.text = info;
    this.losses.show(result);
    this.status.visible = false;
    const shown: readonly string[] = failureBlockSet(step, result.reason);
    for (const [block, nodes] of this.blocks) {
      for (const node of nodes) node.visible = shown.includes(block);
    }
    this.screen.show();
  }

  sayNotEnoughCoins(): void {
    this.status.visible = true;
  }

  animate(elapsedMs: number): void {
    breathe(this.playOnText, elapsedMs);
    sway(this.dizzyWorker, elapsedMs, DIZZY);
    sway(this.lateWorker, elapsedMs, FRANTIC);
  }
}
