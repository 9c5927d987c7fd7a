import { useAppTheme } from '@/theme/useAppTheme';

import { useSurface, type Surface } from '../layout/useSurface';

/** A search field stands out from a page, and sinks into what lies on one. */
export function useSearchBackground(container: Surface | undefined): string {
  const { colors, dark } = useAppTheme();
  const surface = useSurface();
  if ((container ?? surface ?? 'page') === 'page') return colors.surface;
  return dark ? colors.surfaceContainerHigh : colors.surfaceContainer;
}
