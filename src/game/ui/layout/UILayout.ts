import { Container, NineSliceSprite, Sprite, Text } from 'pixi.js';
import { DESIGN_WIDTH, GAME_FONT_FAMILY } from '../../core/GameConstants.ts';
import type { PictureName } from '../../engine/PictureNames.ts';
import { getPicture } from '../../engine/Pictures.ts';
import { safeArea } from '../../engine/SafeAreaTracker.ts';
import type { DialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { attachDialogOpenAnimation } from '../widgets/DialogOpenAnimation.ts';
import { UIButton } from '../widgets/UIButton.ts';
import { placeDialog } from './DialogPlace.ts';
import type { LayoutData, LayoutNode } from './LayoutData.ts';

/** Texture pixels per layout unit. Layouts are shown at about a third of their size, so 1 is finer than the screen. */
const TEXT_RESOLUTION = 1;

/** The display object that is created for each type of node. */
interface BuiltNodes {
  container: Container;
  button: UIButton;
  raster: Sprite;
  nineSlice: NineSliceSprite;
  text: Text;
}

/** The types of a layout's nodes, by their names. */
export type NodeTable = Readonly<Record<string, LayoutNode['type']>>;

/** A screen, a dialog or a part of one, built from layout data. Code finds the nodes by their names. */
export class UILayout<Nodes extends NodeTable> extends Container {
  private readonly nodes = new Map<string, Container>();
  private readonly openAnimation: DialogOpenAnimation | null;

  constructor(name: string, data: LayoutData) {
    super({ label: name });
    const panel = this.addChild(new Container());
    this.build(data.children, panel);
    this.openAnimation = data.kind === 'dialog' ? attachDialogOpenAnimation(this, { panel }) : null;
    if (data.kind === 'page') panel.scale.set(DESIGN_WIDTH / data.width);
    if (data.kind !== 'dialog') return;
    safeArea.follow(this, (area) => {
      this.openAnimation?.stop();
      const { x, y, scale } = placeDialog(data, area);
      panel.position.set(x, y);
      panel.scale.set(scale);
    });
  }

  get<Name extends keyof Nodes & string>(name: Name): BuiltNodes[Nodes[Name]] {
    const node = this.nodes.get(name);
    if (!node) throw new Error(`Layout "${this.label}" has no node "${name}".`);
    return node as BuiltNodes[Nodes[Name]];
  }

  /** Shows the layout. A dialog pops in, even if it was already visible. */
  show(): void {
    if (this.visible) this.openAnimation?.play();
    this.visible = true;
  }

  hide(): void {
    this.visible = false;
  }

  private build(nodes: readonly LayoutNode[], parent: Container): void {
    for (const node of nodes) {
      const { name, x, y, visible = true } = node;
      const object = parent.addChild(createObject(node));
      object.position.set(x, y);
      object.visible = visible;
      if (name) {
        object.label = name.replace(/^.*\//, '');
        this.nodes.set(name, object);
      }
      if ('children' in node) this.build(node.children, object);
    }
  }
}

function createObject(node: LayoutNode): Container {
  switch (node.type) {
    case 'container':
      return new Container({ scale: node.scale ?? 1 });
    case 'button': {
      const button = new UIButton();
      button.setHitArea(0, 0, node.width, node.height);
      return button;
    }
    case 'text': {
      const { text, anchor, style } = node;
      return new Text({ text, anchor, style: { fontFamily: GAME_FONT_FAMILY, ...style }, resolution: TEXT_RESOLUTION });
    }
    default: {
      // The content builder packs every picture that a layout uses, so the name always exists.
      const texture = getPicture(node.picture as PictureName);
      const picture = node.type === 'raster' ? new Sprite(texture) : new NineSliceSprite({ texture });
      picture.setSize(node.width, node.height);
      return picture;
    }
  }
}
