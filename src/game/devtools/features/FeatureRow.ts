import type { Container } from 'pixi.js';
import type { BoxLook } from './FeaturePanelStyle.ts';
import { createFeatureBox, createFeatureDialogText, FEATURE_CONTENT_WIDTH } from './FeaturePanelStyle.ts';

const HEIGHT = 38;
const STEP = 45;

export interface FeatureRowSpec {
  index: number;
  look: BoxLook;
  title: string;
  titleX?: number;
  /** Text below the title. */
  note?: string;
  /** Text at the right end. */
  value?: string;
}

export function createFeatureRow(spec: FeatureRowSpec): Container {
  const { index, look, title, titleX = 12, note = '', value = '' } = spec;
  const row = createFeatureBox({ width: FEATURE_CONTENT_WIDTH, height: HEIGHT }, look);
  const valueText = createFeatureDialogText(value, { x: FEATURE_CONTENT_WIDTH - 16, y: 5, size: 12 });
  valueText.anchor.x = 1;
  row.y = index * STEP;
  row.addChild(
    createFeatureDialogText(title, { x: titleX, y: 5, size: 12, fill: 0xffffff }),
    createFeatureDialogText(note, { x: titleX, y: 21, size: 10 }),
    valueText,
  );
  return row;
}
