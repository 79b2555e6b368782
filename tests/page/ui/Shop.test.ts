/*
 * Taps and drags through the shop page, the shop modal and the booster dialog before a level, with
 * `TestShop` in place of a real shop. All tests share one stage; each puts its view on it and into
 * `open`, where the helpers read and tap, and where `afterEach` checks the buttons and then
 * destroys the view. A purchase stays pending until the test calls `answer`, so taps can be tried
 * before, during and after it. `openShopPage` returns the function with which a test lets time
 * pass.
 */
import { Container } from 'pixi.js';
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { loadPictures } from '../../../src/game/engine/pictures/Pictures.ts';
import type { BoosterStock, ChoosableBoosterId } from '../../../src/game/systems/OuterBoosterChoice.ts';
import type { ShopOffer } from '../../../src/game/systems/shop/ShopOffers.ts';
import { BUNDLE_OFFERS, COIN_PACK_OFFERS } from '../../../src/game/systems/shop/ShopOffers.ts';
import { loadLayouts } from '../../../src/game/ui/layout/Layouts.ts';
import { PreLevelBoosterDialog } from '../../../src/game/ui/preLevel/PreLevelBoosterDialog.ts';
import type { ShopAssortment, ShopCounter } from '../../../src/game/ui/shop/ShopCounter.ts';
import { ShopModalOverlay } from '../../../src/game/ui/shop/ShopModalOverlay.ts';
import { ShopPage } from '../../../src/game/ui/shop/ShopPage.ts';
import { FULL_ENERGY } from '../../SampleHome.ts';
import type { TestStage } from './TestStage.ts';
import { coverScreen, createTestStage, findNode, findTightButtons, shownTexts } from './TestStage.ts';

let stage: TestStage;
/**
 * The view under test. Each test has to set it, as `words`, `tapWords` and `afterEach` all rely on
 * it.
 */
let open: Container;

const words = () => shownTexts(open).map(({ text }) => text);
/**
 * Taps the first visible text that matches exactly, so it suits only words that stand in one
 * place, such as '$9.99'.
 */
const tapWords = (text: string) => {
  const node = shownTexts(open).find((candidate) => candidate.text === text);
  if (!node) throw new Error(`Nothing reads "${text}".`);
  stage.tap(node);
};

beforeAll(async () => {
  stage = await createTestStage();
  await Promise.all([loadPictures(), loadLayouts()]);
});
afterEach(() => {
  stage.app.render();
  expect(findTightButtons(open)).toEqual([]);
  open.destroy({ children: true });
});

const NOTHING: ShopAssortment = { bundleOffers: [], coinPackOffers: [] };

/** Sells everything, and bundles only once. */
class TestShop implements ShopCounter {
  /**
   * True from `buy` until `answer`.
   */
  isBusy = false;
  /**
   * Filled by `answer` and not by `buy`, so a bundle is not yet sold out while its purchase is
   * pending.
   */
  readonly bought: string[] = [];
  /** Completes the pending purchase. */
  answer = (): void => {};

  listOffers(): ShopAssortment {
    return { bundleOffers: BUNDLE_OFFERS, coinPackOffers: COIN_PACK_OFFERS };
  }

  getPriceLabel({ id }: ShopOffer): string {
    // Only one offer has the price '$9.99', so that tests can find it by this text.
    return id === 'small_bundle' ? '$9.99' : '$1.99';
  }

  isSoldOut({ id, kind }: ShopOffer): boolean {
    return kind === 'bundle' && this.bought.includes(id);
  }

  buy({ id }: ShopOffer): Promise<boolean> {
    this.isBusy = true;
    return new Promise((resolve) => {
      // Both fields change before the promise resolves, so whoever waits for it already finds the
      // shop free and the bundle sold out. A new `buy` replaces this function; the purchase before
      // it has to be answered first.
      this.answer = () => {
        this.isBusy = false;
        this.bought.push(id);
        resolve(true);
      };
    });
  }
}

const BALANCE = { totalCurrency: 120, energy: FULL_ENERGY };

/** Returns a function that lets time pass on the page. */
function openShopPage(shop: ShopCounter): (seconds: number) => void {
  const page = new ShopPage({ ...BALANCE, onOpenEnergyPopup: () => {}, shop });
  open = stage.app.stage.addChild(page);
  page.open();
  const pass = (seconds: number) => {
    // Moves the clock of the stage and the page together, in steps of 0.05 seconds.
    for (let t = 0; t < seconds; t += 0.05) {
      stage.clock.update(0.05);
      page.tick(Date.now(), 0.05);
    }
  };
  // Gives the page a second to settle before the test touches it.
  pass(1);
  return pass;
}

it('scrolls on a drag, sells nothing to a finger that stops it, and names what lies in a bundle', async () => {
  const shop = new TestShop();
  const buy = vi.spyOn(shop, 'buy');
  const pass = openShopPage(shop);
  const card = findNode(open, 'shop-offer-starter_pack');
  const price = findNode(card, 'purchase');
  // Searches the direct children of the stage, since the bubbles lie there and not inside the
  // page.
  const readTooltips = () =>
    stage.app.stage
      .getChildrenByLabel('offer-item-tooltip')
      .flatMap((bubble) => shownTexts(bubble).map(({ text }) => text));
  stage.tap(findNode(card, 'freeze'));
  expect(readTooltips()).toEqual(['Time Freeze']);
  stage.tap(findNode(card, 'speed'));
  expect(readTooltips()).toEqual(['Speed Up']);
  stage.tap(price);
  expect(readTooltips()).toEqual([]);
  expect(buy, 'the tap only closes the tooltip').not.toHaveBeenCalled();

  // Taken before the drag, as the button moves along with the list.
  const { y } = price.getBounds();
  // The drag begins on a price button, and even so it must not buy.
  stage.press(price);
  stage.moveTo({ x: 300, y: y - 60 });
  // The speed of the finger is measured in real time.
  await new Promise((resolve) => setTimeout(resolve, 20));
  // 70 pixels further after a pause of about 20 ms: this gives the finger a speed, so the list
  // rolls on after the release.
  stage.moveTo({ x: 300, y: y - 130 });
  stage.release(price);
  pass(0.1);
  expect(price.getBounds().y).toBeLessThan(y - 100);
  // The list is still rolling, so this tap only stops it. The same tap 0.1 seconds later buys.
  tapWords('$9.99');
  expect(buy).not.toHaveBeenCalled();
  pass(0.1);
  tapWords('$9.99');
  expect(buy).toHaveBeenCalledOnce();
});

it('sells again as soon as a list that was pulled down looks still, also if the player taps meanwhile', async () => {
  const shop = new TestShop();
  const buy = vi.spyOn(shop, 'buy');
  const pass = openShopPage(shop);
  const price = findNode(findNode(open, 'shop-offer-starter_pack'), 'purchase');
  const { x, y } = price.getBounds();
  stage.press(price);
  stage.moveTo({ x, y: y + 60 });
  // The finger rests, so that it does not throw the list.
  await new Promise((resolve) => setTimeout(resolve, 120));
  stage.release(price);
  // These taps come about 0.15 and 0.3 seconds after the release, while the list is still
  // springing back, and neither may buy. The tap after about 0.55 seconds must, which also shows
  // that the earlier ones did not prolong the wait.
  for (const _tap of [1, 2]) {
    pass(0.15);
    stage.tap(price);
  }
  expect(buy).not.toHaveBeenCalled();
  pass(0.25);
  stage.tap(price);
  expect(buy).toHaveBeenCalledOnce();
});

it('ends its list where it ends itself', () => {
  const page = new ShopPage({ ...BALANCE, height: 500, onOpenEnergyPopup: () => {}, shop: new TestShop() });
  open = stage.app.stage.addChild(page);
  page.open();
  expect(findNode(page, 'scroll-area').getBounds().bottom).toBeCloseTo(500);
});

it('sells once to a finger that taps on, and no other card takes the place of what is sold out', async () => {
  const shop = new TestShop();
  const buy = vi.spyOn(shop, 'buy');
  const pass = openShopPage(shop);
  const price = findNode(findNode(open, 'shop-offer-starter_pack'), 'purchase');
  // Keeps the place where the button was at first. Tapping the button itself would follow it if
  // the cards moved, and would miss another card that slid under the finger.
  const finger = open.addChild(new Container({ boundsArea: price.getBounds().rectangle }));
  stage.tap(finger);
  // Comes while the first purchase is still pending, and must not start another.
  stage.tap(finger);
  shop.answer();
  // Lets the code that waits for the purchase run before the next tap.
  await Promise.resolve();
  stage.tap(finger);
  pass(3);
  stage.tap(finger);
  // Five taps would have been five chances to buy again or to buy a neighbour; comparing the ids
  // rules out both.
  expect(buy.mock.calls.map(([{ id }]) => id)).toEqual(['starter_pack']);
  expect(words()).not.toContain('$4.99');
});

it('keeps its buttons clear of what covers the screen, and its counters when it shows more offers', () => {
  const shop = new TestShop();
  const modal = new ShopModalOverlay({
    getBalance: () => BALANCE,
    shops: { limited: Object.assign(new TestShop(), { listOffers: () => NOTHING }), full: shop },
    onOpenEnergyPopup: () => {},
    onClose: () => {},
  });
  open = stage.app.stage.addChild(modal);
  modal.setMode('limited');
  coverScreen({ top: 59, bottom: 34 });
  // The button keeps 14 pixels below the notch: its top lies at 59 + 14 = 73. The lower button
  // ends 16 above the system bar, at 844 - 34 - 16 = 794.
  expect(findNode(modal, 'close-button').getBounds().top).toBeCloseTo(59 + 14);
  expect(findNode(modal, 'more-offers').getBounds().bottom).toBeCloseTo(844 - 34 - 16);
  // Uncovers the screen again for the rest of this test and for the tests that follow.
  coverScreen({ top: 0, bottom: 0 });

  // Coins may still fly to them.
  const { counters } = modal;
  expect(words()).not.toContain('$9.99');
  stage.tap(findNode(modal, 'more-offers'));
  expect(words()).toContain('$9.99');
  // Compares identity and not content: the switch to the full shop must keep the same object, or
  // coins on their way would lose their target.
  expect(modal.counters).toBe(counters);

  // Empties both lists directly. The `setMode` below brings '$9.99' back, as the offers then come
  // from the shop again.
  modal.setOffers({ limited: NOTHING, full: NOTHING });
  expect(words()).not.toContain('$9.99');
  modal.setMode('full');
  expect(words()).toContain('$9.99');
});

it('lets the player choose boosters for a level, once they have learned how', () => {
  const told = vi.fn();
  // Takes `readonly` off the fields, because the test changes the stocks in place and expects the
  // open dialog to follow.
  const stocks: Record<ChoosableBoosterId, { -readonly [Key in keyof BoosterStock]: BoosterStock[Key] }> = {
    backpack: { isUnlocked: true, count: 0, infiniteMs: 0 },
    time: { isUnlocked: false, count: 3, infiniteMs: 0 },
  };
  const dialog = new PreLevelBoosterDialog({
    levelNumber: 7,
    winStreak: null,
    stocks,
    isEnergyInfinite: () => stocks.time.infiniteMs > 0,
    onLessonDone: (lesson) => told('learned', lesson),
    onBuyBooster: (id) => told('more', id),
    onPlay: (choice) => told(choice),
    onClose: () => {},
  });
  open = stage.app.stage.addChild(dialog);
  // Taps both slots and then the play button, and returns what this round alone has reported. The
  // update comes first, so that the dialog takes in changed stocks. `flat` joins the arguments of
  // all calls into one list.
  const tapAll = () => {
    dialog.update(0.02);
    told.mockClear();
    for (const label of ['backpack-slot', 'time-slot', 'green-button']) stage.tap(findNode(dialog, label));
    return told.mock.calls.flat();
  };
  // A lesson that the player cannot follow would lock the dialog.
  dialog.teach(['backpack']);
  // The backpack is used up, so its tap asks for more and completes no lesson. The time booster is
  // locked and its tap reports nothing, although there are 3 in stock.
  expect(tapAll()).toEqual(['more', 'backpack', { backpackActive: false, timeActive: false }]);
  expect(words()).toContain('Unlocks at level 8');
  stocks.backpack.count = 1;
  // With one backpack in stock the waiting lesson can be followed: the tap completes it and
  // selects the backpack.
  expect(tapAll()).toEqual(['learned', 'backpack', { backpackActive: true, timeActive: false }]);
  Object.assign(stocks.time, { isUnlocked: true, count: 0, infiniteMs: 61_000 });
  expect(words()).toContain('x1');
  // The backpack was still selected from the round before, so this tap deselects it. The time
  // booster has a count of 0 but can be chosen while its infinite time runs: 61,000 ms, shown as
  // '01:01'.
  expect(tapAll()).toEqual([{ backpackActive: false, timeActive: true }]);
  expect(words()).toContain('01:01');
  expect(words(), 'a start that costs no heart').not.toContain('x1');
  stocks.time.infiniteMs = 0;
  // With the infinite time gone, the count of 0 applies again: the time booster loses its
  // selection and its tap asks for more, while the backpack is selected once more.
  expect(tapAll()).toEqual(['more', 'time', { backpackActive: true, timeActive: false }]);
});

it('waits with the next lesson of that dialog until the info about the streak is closed', () => {
  const stock: BoosterStock = { isUnlocked: true, count: 1, infiniteMs: 0 };
  const ignore = () => {};
  const dialog = new PreLevelBoosterDialog({
    levelNumber: 9,
    winStreak: 1,
    stocks: { backpack: stock, time: stock },
    isEnergyInfinite: () => false,
    onLessonDone: ignore,
    onBuyBooster: ignore,
    onPlay: ignore,
    onClose: ignore,
  });
  open = stage.app.stage.addChild(dialog);
  dialog.teach(['streak', 'backpack']);
  dialog.update(0.02);
  stage.tap(findNode(dialog, 'info-button'));
  // This update would start the backpack lesson if the open info did not hold it back.
  dialog.update(0.02);
  const isTeaching = () => words().some((text) => text.startsWith('Tap Backpack'));
  expect(isTeaching()).toBe(false);
  // Searches inside 'streak-info' only, so that no other close icon of the dialog can be found
  // instead.
  stage.tap(findNode(findNode(dialog, 'streak-info'), 'close-icon'));
  dialog.update(0.02);
  expect(isTeaching()).toBe(true);
});
