import { useState } from 'react';
import { ThemeProvider } from 'react-native-paper';

import { BillingPathContext } from '@/components/motion/BillingPath';
import { MotionProvider } from '@/components/motion/MotionProvider';
import { useLanguage } from '@/i18n/useLanguage';
import { darkTheme, lightTheme } from '@/theme/theme';
import { useAppTheme } from '@/theme/useAppTheme';

import { StyleGuide } from './StyleGuide';

/** The developers' gallery of the kit: light or dark, still or moving, at the counter or not. */
export function DesignSystemScreen() {
  const appTheme = useAppTheme();
  const { language } = useLanguage();
  const [dark, setDark] = useState(appTheme.dark);
  const [reduced, setReduced] = useState(false);
  const [billing, setBilling] = useState(false);
  return (
    <ThemeProvider theme={dark ? darkTheme : lightTheme}>
      <MotionProvider override={reduced}>
        <BillingPathContext value={billing}>
          {/* Samples without texts of the catalog, such as dates, don't notice another language. */}
          <StyleGuide key={language} preview={{ dark, setDark, reduced, setReduced, billing, setBilling }} />
        </BillingPathContext>
      </MotionProvider>
    </ThemeProvider>
  );
}
