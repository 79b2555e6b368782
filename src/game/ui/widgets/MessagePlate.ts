import type { Text } from 'pixi.js';
import { Graphics } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';

/** The dark plate behind a short message, on which it can be read over anything. Both have their middle in one place. */
export class MessagePlate extends Graphics {
  /** Draws it anew around the message, with so much room to its sides, and tells how large it is. */
  fitAround(message: Text, room: Readonly<Size>): Size {
    const width = Math.ceil(message.width) + 2 * room.width;
    const height = Math.ceil(message.height) + 2 * room.height;
    this.clear()
      .roundRect(-width / 2, -height / 2, width, height, 14)
      .fill({ color: 0x4a2a28, alpha: 0.95 })
      .stroke({ color: 0xf6c285, width: 2 });
    return { width, height };
  }
}
