import { Skin, Spine } from '@esotericsoftware/spine-pixi-v8';
import { Application, Assets, Graphics, Text } from 'pixi.js';

/** Browser page of the skeleton sheet: one row per animation and skin, one column per frame. */

const GROUND = 0x94a862;
const PADDING = 8;
const CAPTION = 14;
/** Tool skins that are combined with the main skin, by animation. */
const WORN = { working: 'axe', 'working-2': 'pickaxe' } as const satisfies Record<string, string>;
/** Skeletons whose skins all move alike: only their first animation is drawn with every skin. */
const ALIKE = ['items/all-items', 'tree-crop/tree-crop'];
/** Maximum pixels of a whole sheet, and maximum pixels per unit. */
const LARGEST_SHEET = 12e6;
const LARGEST_SCALE = 1.5;

const query = new URLSearchParams(location.search);
const file = query.get('file') ?? '';
const wanted = query.get('animation') ?? '';
const frames = Number(query.get('frames'));

const skeleton = `/assets/spine/${file}.skel`;
const atlas = `/assets/spine/${query.get('atlas')}.atlas`;
await Assets.load([skeleton, atlas]);

interface Row {
  label: string;
  cells: Spine[];
}

const { data } = new Spine({ skeleton, atlas, autoUpdate: false }).skeleton;
const tools: readonly string[] = Object.values(WORN);
const named = data.skins.map(({ name }) => name).filter((name) => name !== 'default' && !tools.includes(name));
const skins = named.length > 0 ? named : [''];

const rows: Row[] = data.animations
  .filter(({ name }) => !wanted || name === wanted)
  .flatMap(({ name, duration }, index) =>
    (index > 0 && ALIKE.includes(file) ? skins.slice(0, 1) : skins).map((skin) => ({
      label: `${name} ${duration.toFixed(2)} s ${skin}`,
      cells: Array.from({ length: frames }, (_, frame) => pose(name, skin, (duration * frame) / (frames - 1))),
    })),
  )
  .filter(({ cells }) => skins.length === 1 || new Set(cells.map(outline)).size > 1);

/** Returns the bounds of a pose as a key. A skin whose bounds never change in an animation gets no row. */
function outline({ skeleton }: Spine): string {
  const { x, y, width, height } = skeleton.getBoundsRect();
  return [x, y, width, height].map((value) => value.toFixed(1)).join();
}

function pose(animation: string, skin: string, seconds: number): Spine {
  const spine = new Spine({ skeleton, atlas, autoUpdate: false });
  const worn = new Skin('worn');
  const tool = Object.entries(WORN).find(([name]) => name === animation)?.[1];
  for (const name of [skin, tool]) {
    const part = name ? data.findSkin(name) : null;
    if (part) worn.addSkin(part);
  }
  spine.skeleton.setSkin(worn);
  spine.skeleton.setupPose();
  spine.state.setAnimation(0, animation, false);
  spine.update(seconds);
  return spine;
}

const spines = rows.flatMap(({ cells }) => cells);
const bounds = spines.map(({ skeleton }) => skeleton.getBoundsRect());
const left = Math.min(...bounds.map(({ x }) => x));
const top = Math.min(...bounds.map(({ y }) => y));
const width = Math.max(...bounds.map((box) => box.x + box.width)) - left;
const height = Math.max(...bounds.map((box) => box.y + box.height)) - top;
const scale = Math.min(LARGEST_SCALE, Math.sqrt(LARGEST_SHEET / (width * height * frames * rows.length)));
const [cellWidth, cellHeight] = [width * scale + PADDING, height * scale + PADDING + CAPTION];
console.log(`${file}: ${width.toFixed(1)} x ${height.toFixed(1)} from ${left.toFixed(1)}, ${top.toFixed(1)}`);

const app = new Application();
await app.init({
  width: Math.ceil(cellWidth * frames),
  height: Math.ceil(cellHeight),
  background: GROUND,
  antialias: true,
  preserveDrawingBuffer: true,
});
app.stop();
const sheet = document.createElement('canvas');
sheet.width = app.canvas.width;
sheet.height = app.canvas.height * rows.length;
const context = sheet.getContext('2d');
for (const [row, { label, cells }] of rows.entries()) {
  app.stage.removeChildren();
  app.stage.addChild(new Graphics().rect(0, 0, cellWidth * frames, 1).fill({ color: 0, alpha: 0.2 }));
  app.stage.addChild(new Text({ text: label, x: 3, style: { fontSize: 11, fill: 0x24300f } }));
  for (const [column, spine] of cells.entries()) {
    spine.scale.set(scale);
    spine.position.set(column * cellWidth + PADDING / 2 - left * scale, CAPTION + PADDING / 2 - top * scale);
    app.stage.addChild(spine);
  }
  app.render();
  context?.drawImage(app.canvas, 0, row * app.canvas.height);
}
document.body.dataset.sheet = sheet.toDataURL('image/png');
