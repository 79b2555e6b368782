/*
 * Builds a dialog from the state of the ghost queue and offers buttons that change that state.
 * Each button action goes to the queue first, and refresh then reads queue and save data again and
 * rebuilds text, rows and buttons. The dialog keeps no copy of the segments, so what it shows is
 * as old as the last refresh. Queueing and clearing finish at once, while the upload runs through
 * runFeatureAction and refreshes when its result is there.
 */
import type { GhostFeatureQueue } from '../../services/events/GhostFeatureQueue.ts';
import type { GhostSegment } from '../../services/events/GhostSegments.ts';
import { ghostSegmentEndStage, ghostSegmentStartStage } from '../../services/events/GhostSegments.ts';
import type { SaveData } from '../../systems/SaveData.ts';
import { FeatureDialog } from './FeatureDialog.ts';
import { createFeatureDialogText } from './FeaturePanelStyle.ts';
import { createFeatureRow } from './FeatureRow.ts';

/**
 * Limits only the rows. With 7 segments queued, 5 rows appear while the body still says 7.
 */
const SHOWN_SEGMENTS = 5;
const ROW_LOOK = { fill: 0x2d2945, outline: 0xa98aff };
/**
 * A step of 44 with a height of 36 leaves a gap of 8 between rows; the fifth row starts at 176 and
 * ends at 212.
 */
const ROW_LAYOUT = { height: 36, step: 44, titleX: 14, titleY: 9, ink: 0xded1ff };

interface GhostSegmentsOptions {
  queue: GhostFeatureQueue;
  getSaveData: () => SaveData;
  onClose: () => void;
}

/** Queues how fast a range of levels was played, and uploads it for other players to race against. */
export class GhostSegmentsFeatureDialog extends FeatureDialog {
  constructor(private readonly options: GhostSegmentsOptions) {
    super({ title: 'Ghost Segments', subtitle: 'Saved segment queue placeholder', onClose: options.onClose });
    this.refresh('Queue a segment, then upload it to the backend.');
  }

  /**
   * Must run after every change to the queue, because the disabled state of the upload and clear
   * buttons is worked out here too.
   */
  private refresh(message: string): void {
    const { queue, getSaveData } = this.options;
    const { queuedSegments } = queue.readState();
    const { currentLevelUnlocked: level, profile } = getSaveData();
    const isEmpty = queuedSegments.length === 0;
    this.setBody([
      `Current bucket: ${ghostSegmentStartStage(level)}-${ghostSegmentEndStage(level)}`,
      `Queued segments: ${queuedSegments.length}`,
      `Avatar: ${profile.avatarId}`,
      message,
    ]);
    // The first map hands each segment its position, which describeSegment turns into the row's
    // index. createFeatureRow takes only the spec and ignores the further arguments of map.
    this.setRows(
      isEmpty
        ? [createFeatureDialogText('No ghost segments queued.', { x: 10, y: 24, size: 14 })]
        : queuedSegments.slice(0, SHOWN_SEGMENTS).map(describeSegment).map(createFeatureRow),
    );
    this.setButtons([
      { label: 'Queue 30s', tone: 'primary', action: () => this.queue(30) },
      { label: 'Queue 90s', action: () => this.queue(90) },
      { label: 'Upload queue', disabled: isEmpty, action: () => void this.upload() },
      { label: 'Clear queue', tone: 'danger', disabled: isEmpty, action: () => this.clear() },
    ]);
  }

  private queue(seconds: number): void {
    const { queue, getSaveData } = this.options;
    const { queuedSegments } = queue.queueCurrentSegment(getSaveData(), seconds);
    this.tell(`Queued ${seconds}s segment. Total queued: ${queuedSegments.length}.`);
  }

  private upload(): Promise<void> {
    return this.runFeatureAction(
      'Upload',
      () => this.options.queue.uploadQueuedSegments(),
      ({ accepted, state }) => {
        // Both figures come from the upload's result, so segments that remain queued are still
        // counted.
        const message = `Backend accepted ${accepted}; remaining ${state.queuedSegments.length}.`;
        this.refresh(message);
        return message;
      },
    );
  }

  private clear(): void {
    this.options.queue.clearQueue();
    this.tell('Ghost queue cleared locally.');
  }

  private tell(message: string): void {
    this.refresh(message);
    this.setStatus(message);
  }
}

/**
 * A segment from stage 11 to 20 played in 30 seconds gives the title "11-20" and the value "30s".
 */
function describeSegment({ fromStage, toStage, productiveSeconds }: GhostSegment, index: number) {
  return { index, look: ROW_LOOK, ...ROW_LAYOUT, title: `${fromStage}-${toStage}`, value: `${productiveSeconds}s` };
}
