import type { Container } from 'pixi.js';
import type { BoxLook } from './FeaturePanelStyle.ts';
import { createFeatureBox, createFeatureDialogText, FEATURE_CONTENT_WIDTH } from './FeaturePanelStyle.ts';

export interface FeatureRowSpec {
  index: number;
  look: BoxLook;
  height?: number;
  /** Distance from the top of one row to the next. */
  step?: number;
  title: string;
  titleX?: number;
  titleY?: number;
  titleSize?: number;
  /** Text below the title. */
  note?: string;
  /** Text at the right end. */
  value?: string;
  /** Colour of note and value. */
  ink?: number;
}

export function createFeatureRow(spec: FeatureRowSpec): Container {
  const { index, look, height = 38, step = 45, ink } = spec;
  const { title, titleX = 12, titleY = 5, titleSize = 12, note = '', value = '' } = spec;
  const row = createFeatureBox({ width: FEATURE_CONTENT_WIDTH, height }, look);
  const valueText = createFeatureDialogText(value, { x: FEATURE_CONTENT_WIDTH - 16, y: titleY, size: 12, fill: ink });
  valueText.anchor.x = 1;
  row.y = index * step;
  row.addChild(
    createFeatureDialogText(title, { x: titleX, y: titleY, size: titleSize, fill: 0xffffff }),
    createFeatureDialogText(note, { x: titleX, y: 23, size: 10, fill: ink }),
    valueText,
  );
  return row;
}
