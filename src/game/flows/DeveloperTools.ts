import type { Application } from 'pixi.js';
import { loadOnce } from '../core/LoadOnce.ts';
import { createLogger } from '../core/Logger.ts';
import { appServices } from '../services/AppServices.ts';
import type { ConsoleNeeds } from './ConsoleOperations.ts';
import type { DeveloperFlow } from './DeveloperFlow.ts';

interface DeveloperTool {
  /** The tool opens with the game if the page's address matches. */
  address: RegExp;
  /** Key that opens the tool during a run, in developer builds. */
  key?: string;
  open: (tools: DeveloperFlow) => void | Promise<void>;
}

const TOOLS: readonly DeveloperTool[] = [
  { address: /[?&]perf(_audit)?=/, open: (tools) => tools.startPerformanceInstrumentationFromSearch() },
  { address: /[?&](hud|gameplay_hud|ui)_tune=1(&|$)/, key: 'u', open: (tools) => tools.toggleHudTuner() },
  { address: /[?&]heart_tune=1(&|$)/, open: (tools) => tools.openHeartTuner() },
  { address: /[?&]panelith_ui=/, open: (tools) => tools.mountPanelithUiPreviewFromSearch() },
];

/**
 * Loads the developer tools when one of them is needed. They are a separate script that players never load. Returns a
 * function that closes them all.
 */
export function offerDeveloperTools(game: ConsoleNeeds, application: Application): () => void {
  const closing = new AbortController();
  const { signal } = closing;
  const load = loadOnce(async () => {
    const { DeveloperFlow } = await import('./DeveloperFlow.ts');
    if (signal.aborted) throw new Error('The game has ended.');
    const tools = new DeveloperFlow(game, application);
    signal.addEventListener('abort', () => tools.destroy());
    return tools;
  });
  const open = (tool?: DeveloperTool): void => {
    load()
      .then(tool?.open)
      .catch((error: unknown) => createLogger('DeveloperTools').error('The tools did not open.', error));
  };

  for (const tool of TOOLS) if (tool.address.test(window.location.search)) open(tool);
  if (appServices.runtime.debug.devConsoleEnabled) open();
  const openByKey = ({ key, repeat }: KeyboardEvent): void => {
    if (repeat || !game.stage.run) return;
    for (const tool of TOOLS) if (tool.key === key.toLowerCase()) open(tool);
  };
  if (import.meta.env.DEV) window.addEventListener('keydown', openByKey, { signal });
  return () => closing.abort();
}
