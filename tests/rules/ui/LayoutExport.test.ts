import { afterEach, describe, expect, it, vi } from 'vitest';
import { normalizeLayoutExport } from '../../../src/game/ui/layout/LayoutExport.ts';
import { fetchLayoutExport, layoutExportUrl } from '../../../src/game/ui/layout/LayoutExportLoader.ts';

afterEach(() => vi.unstubAllGlobals());

describe('fetching an export', () => {
  it('makes a URL only from a plain name', () => {
    for (const name of ['pause-dialog', 'pause-dialog.json', ' pause-dialog.JSON ']) {
      expect(layoutExportUrl(name)).toBe('/generated-ui/pause-dialog.json');
    }
    for (const name of ['', '../secrets', 'a.b', 'two words']) {
      expect(() => layoutExportUrl(name)).toThrow(
        `Panelith export name "${name}" must use only letters, numbers, underscores, or dashes.`,
      );
    }
  });

  it.each([
    ['a failed status', new Response('', { status: 404 }), 'Could not load Panelith export "quit" (404)'],
    ['a page by its type', new Response('{}', { headers: { 'content-type': 'text/html' } }), 'resolved to HTML'],
    ['a page by its body', new Response('\n\n<!DOCTYPE HTML><html>'), 'resolved to HTML'],
    ['broken JSON', new Response('{"name": '), 'Panelith export "quit" is not valid JSON: '],
  ])('tells %s apart', async (_, response, message) => {
    vi.stubGlobal('fetch', async () => response);
    await expect(fetchLayoutExport('quit')).rejects.toThrow(message);
  });
});

it('converts the older form, whose names carry the roles', () => {
  const layout = normalizeLayoutExport({
    name: 'Quit  @dialog @modal box',
    width: 1080,
    height: 2400,
    assets: [{ id: 'bg', src: 'bg.png' }],
    nodes: [
      {
        id: '1',
        name: 'ok @button @align( top-left )',
        type: 'container',
        width: 40,
        height: 20,
        children: [{ id: '2', name: 'caption', type: 'text', text: { text: 'OK', wrap: true, color: '#ff8000' } }],
      },
      { id: '3', name: 'dim', type: 'rectangle', alpha: 0.4 },
      { id: '4', name: 'panel', type: 'nineSlice' },
      { id: '5', name: 'knob', type: 'slider' },
    ],
  });

  expect(layout).toMatchObject({ name: 'Quit box', kind: 'dialog', modal: true, scaleMode: 'fit' });
  expect(layout.designSize).toEqual({ width: 1080, height: 2400 });
  const [ok, dim, panel, knob] = layout.children;
  expect(ok).toMatchObject({
    name: 'ok',
    type: 'button',
    align: 'top-left',
    hitArea: { x: 0, y: 0, width: 40, height: 20 },
  });
  expect(ok?.children?.[0]).toMatchObject({ text: 'OK', style: { wordWrap: true, fill: { r: 255, g: 128, b: 0 } } });
  expect(dim).toMatchObject({ type: 'overlay', overlay: { color: { r: 0, g: 0, b: 0 }, opacity: 0.4 } });
  expect(panel).toMatchObject({ assetId: 'missing_4', slice: { left: 16, top: 16, right: 16, bottom: 16 } });
  expect(knob?.type).toBe('container');
});
