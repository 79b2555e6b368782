import type { Text } from 'pixi.js';
import { Graphics } from 'pixi.js';
import type { Size } from '../../core/Geometry.ts';

/** A dark plate that keeps a short message readable on any background. Its origin is its centre. */
export class MessagePlate extends Graphics {
  /** Redraws the plate around the message and returns its size. `room` is the padding on each side. */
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
