import { createContext } from 'react';

import type { AppTheme } from '@/theme/theme';

/** The page's theme inside a card that recolours its content; what opens from such a card returns to it. */
export const BaseThemeContext = createContext<AppTheme | null>(null);
