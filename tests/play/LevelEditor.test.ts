import { expect, it } from 'vitest';
import { EditorPage } from './EditorPage.ts';

it("gets a designer through his hour: a new level from the first press to the game's own field", async () => {
  const editor = await EditorPage.open();
  const { page } = editor;
  try {
    await editor.clickAction('new-level');
    await editor.waitForToast('Created level-59.json');

    // Paint a pond and a border, lay a bed and plant on it. After a number was typed, the keys are the tools' again.
    await page.keyboard.press('W');
    await editor.drag([200, 200]);
    await page.keyboard.press('0');
    await editor.drag([60, 60], [1140, 60], [1140, 1740]);
    await page.locator('#goal-0-count').fill('2');
    await page.keyboard.press('Enter');
    await page.keyboard.press('6');
    await editor.drag([400, 500]);
    await page.keyboard.press('4');
    for (const x of [320, 400, 480]) await editor.drag([x, 500]);
    // A hand that trembles in a click moves nothing.
    await editor.drag([480, 500], [484, 500]);
    await editor.drag([480, 500], [700, 700]);
    await page.keyboard.press('Control+z');
    await editor.waitForToast('Undid last edit.');
    await editor.drag([200, 200]);
    await editor.waitForToast('Crops cannot be placed on water.');

    // Fields of the panels. Whoever changes one may click the next button at once.
    await page.locator('#level-name').fill('Three <b>carrots</b>');
    await editor.clickAction('save');
    await editor.waitForToast('Saved level-59.json');
    const saved = editor.readLevel('level-59');
    expect(saved).toMatchObject({
      name: 'Three <b>carrots</b>',
      waterCells: [{}],
      boundaryStrokes: [{}],
      groundRegions: [{ x: 300, y: 460 }],
      goal: [{ count: 2 }],
    });
    // A new level has three carrots of its own.
    expect(saved.cropPlacements.slice(3).map(({ x, y, awakeningTier }) => [x, y, awakeningTier])).toEqual([
      [320, 500, 0],
      [400, 500, 0],
      [480, 500, 0],
    ]);

    // Another name, another place, another copy, and away with one.
    await page.locator('#level-id').fill('level-60');
    await page.keyboard.press('Enter');
    await page.locator('#level-id').fill('level-59');
    await page.keyboard.press('Enter');
    await editor.clickAction('move-level-up', 'level-59');
    await editor.clickAction('apply-level-order');
    await editor.waitForToast('Reordered levels.');
    expect(editor.readLevel('level-58').name).toBe('Three <b>carrots</b>');
    await editor.clickAction('request-delete-level', 'level-59');
    await page.keyboard.press('Escape');
    await editor.clickAction('request-delete-level', 'level-59');
    await editor.clickAction('confirm-level-action');
    await editor.waitForToast('Deleted level-59.json');
    expect(() => editor.readLevel('level-59')).toThrow();

    // Add a goal with a double click: only one comes, and none goes.
    await page.locator('[data-action="add-goal"]').dblclick();
    expect(await page.locator('.goal').count()).toBe(2);

    // He plays without saving. The browser asks nothing, and when he comes back, all is as he left it.
    const questions: string[] = [];
    page.on('dialog', (dialog) => {
      questions.push(dialog.type());
      void dialog.accept();
    });
    await page.locator('[data-editor-play-link]').click();
    await editor.clickAction('play-saved');
    await page.waitForFunction(() => window.burrowlark?.run?.phase === 'playing');
    expect(await page.evaluate(() => window.burrowlark?.run?.crops.length)).toBe(6);
    await page.goBack();
    await page.waitForSelector('.canvas-pane canvas');
    expect(await page.locator('.goal').count()).toBe(2);
    await page.keyboard.press('Control+z');
    await editor.waitForToast('Undid last edit.');
    expect(await page.locator('.goal').count()).toBe(1);
    expect(questions).toEqual([]);

    // Who closes the page or loads it anew would lose edits, so there the browser asks.
    await page.locator('#level-name').fill('Carrots');
    await page.keyboard.press('Enter');
    await page.reload();
    expect(questions).toEqual(['beforeunload']);
    expect(await page.locator('#level-name').inputValue()).toBe('Three <b>carrots</b>');
    expect(editor.errors).toEqual([]);
  } finally {
    await editor.close();
  }
});
