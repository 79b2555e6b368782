/*
 * Holds the optional displays of a home screen and creates each one when its `add` method is
 * called. A subclass has to add `chromeLayer` to itself, because this class only fills it. The
 * balance is remembered apart from its counter, so `setCurrency` works before and after
 * `addCurrencyHud`. `updateRain` and `layoutHeartHud` do nothing until their display exists.
 */
import { Container } from 'pixi.js';
import { formatWholeNumber } from '../../core/NumberTexts.ts';
import { HomeHeartWidget } from './HomeHeartWidget.ts';
import { HomeRefillPlusButton } from './HomeRefillPlusButton.ts';
import { MenuRain } from './MenuRain.ts';
import type { CurrencyHud } from './PlainTopRow.ts';
import { createCurrencyHud, createTopRightSettingsButton, layOutHeartHud } from './PlainTopRow.ts';

export interface PlainHomeDisplaysOptions {
  totalCurrency: number;
  onOpenSettings: () => void;
  onOpenEnergyPopup: () => void;
}

/**
 * Base class of the home screen, with the displays that can be added to it: a plain row of counters and a settings
 * button, and rain. The game itself shows `HomeTopPanel` and fair weather instead.
 */
export abstract class PlainHomeDisplays extends Container {
  protected readonly chromeLayer = new Container({ label: 'main-menu-chrome' });
  private currentCurrency: number;
  private currencyHud: CurrencyHud | null = null;
  private heartHud: readonly [HomeHeartWidget, HomeRefillPlusButton] | null = null;
  private menuWeatherLayer: MenuRain | null = null;

  constructor(
    label: string,
    private readonly displayOptions: PlainHomeDisplaysOptions,
  ) {
    super({ label });
    this.currentCurrency = displayOptions.totalCurrency;
  }

  setCurrency(amount: number): void {
    this.currentCurrency = amount;
    if (this.currencyHud) this.currencyHud.currencyLabel.text = formatWholeNumber(amount);
  }

  addCurrencyHud(): void {
    // A second call reuses the counter; adding it again just brings it to the front of the layer.
    this.currencyHud ??= createCurrencyHud(this.currentCurrency);
    this.chromeLayer.addChild(this.currencyHud.view);
  }

  addTopRightSettingsButton(): void {
    // The button is not kept in a field, so each call builds a new one.
    this.chromeLayer.addChild(createTopRightSettingsButton(this.displayOptions.onOpenSettings));
  }

  addHeartHud(): void {
    const { onOpenEnergyPopup: onPressed } = this.displayOptions;
    this.heartHud ??= [new HomeHeartWidget(), new HomeRefillPlusButton({ onPressed })];
    this.chromeLayer.addChild(...this.heartHud);
    // The widgets have no position of their own yet, so they are placed as soon as they are added.
    this.layoutHeartHud();
  }

  layoutHeartHud(): void {
    if (this.heartHud) layOutHeartHud(...this.heartHud);
  }

  addRainOverlay(): void {
    this.menuWeatherLayer ??= new MenuRain();
    // Rain goes directly below the chrome and above whatever was added before it. `chromeLayer`
    // must already be a child, or `getChildIndex` throws.
    this.addChildAt(this.menuWeatherLayer, this.getChildIndex(this.chromeLayer));
  }

  updateRain(dt: number): void {
    this.menuWeatherLayer?.update(dt);
  }
}
