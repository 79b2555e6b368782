import { errorMessage } from '../../src/game/core/ErrorMessages.ts';
import { ALIGNMENTS } from '../../src/game/ui/layout/LayoutAnchoring.ts';
import type { LayoutExport, LayoutKind, LayoutNode, LayoutScaleMode } from '../../src/game/ui/layout/LayoutExport.ts';
import { findLineShare, NODE_TYPES, usesWrappedText } from '../../src/game/ui/layout/LayoutRules.ts';
import { findMissingNodes, nodeKey, withDescendants } from '../../src/game/ui/layout/LayoutTree.ts';
import { EXPORT_FOLDER } from '../pictures/ExportedPictures.ts';
import type { LayoutTable } from './Layout.ts';
import { exportsOf, OWN_LAYOUTS } from './Layouts.ts';

const KINDS: readonly LayoutKind[] = ['dialog', 'hud', 'screen', 'component'];
const SCALE_MODES: readonly LayoutScaleMode[] = ['fit', 'fitWidth', 'fitHeight', 'cover', 'none'];
const PICTURE_TYPES: readonly string[] = ['raster', 'image', 'nineSlice'];
const PLACE = ['x', 'y', 'width', 'height'] as const;

/** Returns a message for each fault that would leave the game with a screen that lacks something or does not open. */
export function findLayoutFaults({ name, kind, scaleMode, align, children, assets }: LayoutExport): string[] {
  const faults: string[] = [];
  const files = exportsOf(name).map((file) => `${EXPORT_FOLDER}/${file}.json`);
  const check = (isRight: boolean, fault: string): void => {
    if (!isRight) faults.push(`${files.join(' or ') || `Layout "${name}"`}: ${fault}.`);
  };
  check(KINDS.includes(kind), `its kind "${kind}" is unknown`);
  check(SCALE_MODES.includes(scaleMode), `its scale mode "${scaleMode}" is unknown`);
  check(!align || align in ALIGNMENTS, `its alignment "${align}" is unknown`);

  const own: LayoutTable = OWN_LAYOUTS;
  for (const missing of findMissingNodes(own[name]?.children ?? [], children)) {
    check(false, `the ${missing.type} "${nodeKey(missing)}" of the game's own layout is missing or renamed`);
  }

  const nodes = withDescendants(children);
  const ids = nodes.flatMap(({ id }) => id ?? []);
  for (const id of new Set(ids.filter((id, index) => ids.indexOf(id) !== index))) check(false, `two nodes are "${id}"`);
  for (const node of nodes) {
    const title = `${node.type} "${node.id ?? node.name ?? node.text ?? node.assetId ?? ''}"`;
    check((NODE_TYPES as readonly string[]).includes(node.type), `${title} is of an unknown type`);
    check(!node.align || node.align in ALIGNMENTS, `${title} has the unknown alignment "${node.align}"`);
    for (const field of PLACE) check(Number.isFinite(node[field]), `${title} has no number as its "${field}"`);
    if (PICTURE_TYPES.includes(node.type)) {
      check(
        assets.some(({ id }) => id === node.assetId),
        `${title} has no picture`,
      );
    }
    if (node.type === 'text') {
      check(Boolean(node.text), `${title} is empty`);
      check(node.width > 0 && node.height > 0, `${title} has no size`);
      const fault = findTextFault(node);
      check(!fault, fault);
    }
  }
  return faults;
}

function findTextFault(node: LayoutNode): string {
  try {
    if (usesWrappedText(node)) findLineShare(node);
    return '';
  } catch (error) {
    return errorMessage(error).replace(/\.$/, '');
  }
}
