import type { Application } from 'pixi.js';
import { loadOnce } from '../core/LoadOnce.ts';
import { createLogger } from '../core/Logger.ts';
import { createSafeLocalStorage } from '../core/SafeStorage.ts';
import { TUNING_KEYS } from '../devtools/tuners/TuningKeys.ts';
import { appServices } from '../services/AppServices.ts';
import type { DeveloperFlow } from './DeveloperFlow.ts';
import type { GameContext } from './GameContext.ts';

interface DeveloperTool {
  /** Where this is found in the page's address, the tool opens with the game. */
  address: RegExp;
  /** Opens it during a run, in the builds of developers. */
  key?: string;
  open: (tools: DeveloperFlow) => void;
}

const TOOLS: readonly DeveloperTool[] = [
  { address: /[?&]perf(_audit)?=/, open: (tools) => tools.openProfiler() },
  { address: /[?&](hud|gameplay_hud|ui)_tune=1(&|$)/, key: 'u', open: (tools) => tools.toggleHudTuner() },
  { address: /[?&]heart_tune=1(&|$)/, open: (tools) => tools.openHeartTuner() },
];

/** Fetches the developers' tools as soon as one is asked for. They are a script of their own, which no player loads. */
export function offerDeveloperTools(game: GameContext, application: Application): void {
  const load = loadOnce(async () => {
    const { DeveloperFlow } = await import('./DeveloperFlow.ts');
    return new DeveloperFlow(game, application);
  });
  const open = (tool?: DeveloperTool): void => {
    load()
      .then(tool?.open)
      .catch((error: unknown) => createLogger('DeveloperTools').error('The tools did not open.', error));
  };

  for (const tool of TOOLS) if (tool.address.test(window.location.search)) open(tool);
  const { devConsoleEnabled } = appServices.runtime.debug;
  if (devConsoleEnabled || isTuned()) open();
  if (!import.meta.env.DEV && !devConsoleEnabled) return;
  window.addEventListener('keydown', ({ key, repeat }) => {
    if (repeat || !game.stage.run) return;
    for (const tool of TOOLS) if (tool.key === key.toLowerCase()) open(tool);
  });
}

/** What was moved about on an earlier visit is put there by the tools. After a reset nothing is left to be moved. */
function isTuned(): boolean {
  const storage = createSafeLocalStorage();
  return Object.values(TUNING_KEYS).some((key) => ![null, '{}'].includes(storage.get(key)));
}
