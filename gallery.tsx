/*
 * Starts the design system screen as an app of its own, inside the same frame as the real one. An
 * in-memory token store, a fake server and a fake hub stand in for the network, so no backend is
 * needed. The header holds a button that changes the language.
 */
import 'expo';

import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { AppFrame } from '@/app/AppFrame';
import { APP_NAME } from '@/app/windowTitle';
import { AppButton } from '@/components/buttons/AppButton';
import { DesignSystemScreen } from '@/gallery/DesignSystemScreen';
import { LANGUAGES } from '@/i18n/languages';
import { useLanguage } from '@/i18n/useLanguage';
import { startApp } from '@/platform/startApp';
import { fakeHub } from '@/testing/fakeHub';
import { fakeServer } from '@/testing/fakeServer';
import { memoryTokenStore } from '@/testing/memoryTokenStore';

const Stack = createNativeStackNavigator();

/** A cashier is signed in, at a pharmacy that exists only here. */
const services = {
  tokenStore: memoryTokenStore('refresh'),
  fetchImpl: fakeServer().fetchImpl,
  hubFactory: fakeHub().hubFactory,
};

/** The gallery of the kit on its own; `npm run gallery` opens it. */
function Gallery() {
  return (
    <AppFrame sessionProps={services}>
      <GalleryNavigator />
    </AppFrame>
  );
}

/**
 * A component of its own so that useLanguage runs beneath AppFrame rather than beside it.
 */
function GalleryNavigator() {
  const { language, setLanguage, t } = useLanguage();
  // The first language that isn't the current one. With no other language this is undefined, and
  // the header shows no button.
  const other = LANGUAGES.find(({ code }) => code !== language);
  return (
    <Stack.Navigator>
      <Stack.Screen
        name="DesignSystem"
        component={DesignSystemScreen}
        options={{
          title: t('navigation.screens.DesignSystem'),
          headerRight: () =>
            other && (
              <AppButton
                variant="text"
                size="sm"
                title={other.label}
                onPress={() => setLanguage(other.code)}
              />
            ),
        }}
      />
    </Stack.Navigator>
  );
}

startApp(APP_NAME, () => Gallery, {});
