/*
 * Lets a screen reader step through the bars like a slider, while the chart stays a plain picture
 * when no reader is on or there are more bars than the theme allows. The current bar is worked out
 * on each render from the step state and the data, and an action moves that state and reports the
 * new bar's key. The reader's state is kept at module level as well as in the hook.
 */
import { useEffect, useState } from 'react';
import type { AccessibilityActionEvent } from 'react-native';

import { isScreenReaderEnabled, onScreenReaderChange } from '@/platform/accessibility';
import { useAppTheme } from '@/theme/useAppTheme';

import { barTitle, type BarDatum } from './bar';
import { toFigure } from '../drawing/figures';
import type { FormatValue } from '../drawing/valueFormats';

const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

/** Lets a screen reader step from bar to bar; a long chart is only a picture to it. */
export function useBarSteps(data: readonly BarDatum[], exact: FormatValue, onSelect?: (key: string) => void) {
  const { maxDailyBars } = useAppTheme().app.chart;
  // The hook comes first in the condition, since after the length check it would be skipped for
  // long charts and break React's order of hooks.
  const isAdjustable = useScreenReader() && data.length <= maxDailyBars;
  const [stepped, setStepped] = useState<number>();

  if (!isAdjustable) return { steppedKey: undefined, stepProps: { role: 'img' } as const };

  const last = data.length - 1;
  const highlighted = data.findIndex(({ highlight }) => highlight);
  // Clamped because the data can shrink under a kept step: step 6 with 5 bars left gives bar 4.
  // Without data this is -1 and there is no bar.
  const current = Math.min(last, stepped ?? (highlighted === -1 ? last : highlighted));
  const bar = data[current];

  const step = ({ nativeEvent }: AccessibilityActionEvent) => {
    const next = current + (nativeEvent.actionName === 'increment' ? 1 : -1);
    const index = Math.max(0, Math.min(last, next));
    setStepped(index);
    const chosen = data[index];
    if (chosen) onSelect?.(chosen.key);
  };

  return {
    steppedKey: stepped === undefined ? undefined : bar?.key,
    stepProps: {
      role: 'slider',
      'aria-valuetext': bar && spokenBar(bar, exact),
      accessibilityActions: ACTIONS,
      onAccessibilityAction: step,
    } as const,
  };
}

function spokenBar(bar: BarDatum, exact: FormatValue): string {
  return bar.a11y ?? [barTitle(bar), exact(toFigure(bar.value)), bar.caption].filter(Boolean).join(', ');
}

/** The last known state, so that a chart that opens later is right from its first drawing. */
const screenReaderState = { enabled: false };

/** Whether a screen reader is on. */
function useScreenReader(): boolean {
  const [isEnabled, setIsEnabled] = useState(() => screenReaderState.enabled);

  useEffect(() => {
    // After unmounting, a late answer still updates the shared state, but no longer the
    // component's.
    let isShown = true;
    const store = (enabled: boolean) => {
      screenReaderState.enabled = enabled;
      if (isShown) setIsEnabled(enabled);
    };
    isScreenReaderEnabled().then(store, () => undefined);
    const unsubscribe = onScreenReaderChange(store);
    return () => {
      isShown = false;
      unsubscribe();
    };
  }, []);

  return isEnabled;
}
