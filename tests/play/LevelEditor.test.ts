import { expect, it } from 'vitest';
import { EditorPage } from './EditorPage.ts';

it("gets a designer through an hour: a new level from the first press to the game's own field", async () => {
  const editor = await EditorPage.open();
  const { page } = editor;
  try {
    const lastNumber = await page.locator('.level-row').count();
    const [last, fresh, free] = [0, 1, 2].map((step) => `level-${lastNumber + step}`) as [string, string, string];
    await editor.clickAction('new-level');
    await editor.waitForToast(`Created ${fresh}.json`);

    // Paint a pond and a border, lay a bed and plant crops on it. After a number was typed, keys select tools again.
    await page.keyboard.press('W');
    await editor.drag([200, 200]);
    await page.keyboard.press('0');
    await editor.drag([60, 60], [1140, 60], [1140, 1740]);
    // An empty field keeps its value, and Escape brings it back.
    for (const [text, key] of [
      ['2', 'Enter'],
      ['', 'Enter'],
      ['7', 'Escape'],
    ] as const) {
      await page.locator('#goal-0-count').fill(text);
      await page.keyboard.press(key);
    }
    await page.keyboard.press('6');
    await editor.drag([400, 500]);
    await page.keyboard.press('4');
    for (const x of [320, 400, 480]) await editor.drag([x, 500]);
    // A slight movement during a click moves nothing.
    await editor.drag([480, 500], [484, 500]);
    await editor.drag([480, 500], [700, 700]);
    await page.keyboard.press('Control+z');
    await editor.waitForToast('Undid last edit.');
    await editor.drag([200, 200]);
    await editor.waitForToast('Crops cannot be placed on water.');

    // A change in a field of a panel counts, even if the next click follows at once.
    await page.locator('#level-name').fill('Three <b>carrots</b>');
    await editor.clickAction('save');
    await editor.waitForToast(`Saved ${fresh}.json`);
    const saved = editor.readLevel(fresh);
    expect(saved).toMatchObject({
      name: 'Three <b>carrots</b>',
      waterCells: [{}],
      boundaryStrokes: [{}],
      groundRegions: [{ x: 300, y: 460 }],
      goal: [{ count: 2 }],
    });
    // A new level already has three carrots.
    expect(saved.cropPlacements.slice(3).map(({ x, y, awakeningTier }) => [x, y, awakeningTier])).toEqual([
      [320, 500, 0],
      [400, 500, 0],
      [480, 500, 0],
    ]);

    // Rename the level and back, move it up in the list, and delete the one that has taken its place.
    await page.locator('#level-id').fill(free);
    await page.keyboard.press('Enter');
    await page.locator('#level-id').fill(fresh);
    await page.keyboard.press('Enter');
    await editor.clickAction('move-level-up', fresh);
    await editor.clickAction('apply-level-order');
    await editor.waitForToast('Reordered levels.');
    expect(editor.readLevel(last).name).toBe('Three <b>carrots</b>');
    await editor.clickAction('request-delete-level', fresh);
    await page.keyboard.press('Escape');
    await editor.clickAction('request-delete-level', fresh);
    await editor.clickAction('confirm-level-action');
    await editor.waitForToast(`Deleted ${fresh}.json`);
    expect(() => editor.readLevel(fresh)).toThrow();

    // The list of goals grows upwards, so another button comes to lie under the pointer. A double click adds only one
    // goal, and a slower second click adds another.
    const addGoal = page.locator('[data-action="add-goal"]');
    await addGoal.dblclick();
    expect(await page.locator('.goal').count()).toBe(2);
    await page.keyboard.press('Control+z');
    const { x, y } = (await addGoal.boundingBox()) ?? { x: 0, y: 0 };
    for (const count of [2, 3]) {
      await page.mouse.click(x + 10, y + 10);
      expect(await page.locator('.goal').count()).toBe(count);
    }
    await page.keyboard.press('Control+z');

    // Play without saving. The browser asks nothing, and the editor is unchanged after the return.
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

    // Closing or reloading the page would lose edits, so the browser asks first.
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
