/*
 * Decides which pages exist at all: sign-in and sign-up without a session, one password page while
 * a change is forced, and otherwise the sections with the pages above them. A change in the
 * session swaps the group, and the navigator drops routes that are no longer in it, so no page
 * needs to navigate away by itself. Shared options set header and transition, and the layouts
 * around the pages set boundary, rail and header room. While the keyboard leaves little room, the
 * header is hidden and the page is padded in its place; the two belong together.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import {
  createNativeStackNavigator,
  type NativeStackHeaderProps,
  type NativeStackNavigationOptions,
} from '@react-navigation/native-stack';
import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppHeader } from '@/components/layout/AppHeader';
import { useKeyboardTight } from '@/components/layout/useKeyboard';
import { RailContext, useSafeInsets } from '@/components/layout/useResponsive';
import { useReducedMotion } from '@/components/motion/useMotion';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { laterScreens } from '@/navigation/laterScreens';
import type { RouteName, Routes, ScreenProps } from '@/navigation/routes';
import { useHeaderHeight } from '@/navigation/useBarHeights';
import { useTitleSize } from '@/navigation/useHeaderTitle';
import { HAS_NATIVE_HEADER } from '@/platform/hasNative';
import { ChangePasswordScreen } from '@/session/password/ChangePasswordScreen';
import { LoginScreen } from '@/session/signIn/LoginScreen';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { STACK_SCREENS } from './routes';
import { ScreenBoundary } from './ScreenBoundary';
import { SectionsNavigator } from './SectionsNavigator';

const Stack = createNativeStackNavigator<Routes>();

/**
 * The import stands inside a function, so the file is asked for when it is needed and not at the
 * start.
 */
const SignupScreen = laterScreens(() => import('@/session/signUp/SignupScreen'))('SignupScreen');

/** The app's one stack; it holds only the routes that the session allows. */
export function SessionStack() {
  const t = useT();
  // The status is looked at first, so `mustChangePassword` matters just for somebody who is signed
  // in.
  const { status, mustChangePassword } = useAuth();
  const baseOptions = useBaseOptions();
  const { fontFamily } = useAppTheme().fonts.titleLarge;
  const titleSize = useTitleSize();
  // Only an open screen's title is looked up.
  const titled = (route: RouteName, defaultValue: string) => () => {
    // The default is an English title for a route without a text of its own. The cast is needed
    // because the key is put together while the app runs.
    const title = t(`navigation.screens.${route}` as TextKey, { defaultValue });
    return { title, headerTitleStyle: { fontFamily, fontSize: titleSize(title) } };
  };

  return (
    <Stack.Navigator screenOptions={baseOptions}>
      {status !== 'signedIn' ? (
        <Stack.Group screenLayout={withoutRail}>
          <Stack.Screen name="Login" getComponent={() => LoginScreen} options={{ headerShown: false }} />
          <Stack.Screen
            name="Signup"
            component={SignupScreen as ComponentType}
            options={titled('Signup', 'Create account')}
          />
        </Stack.Group>
      ) : mustChangePassword ? (
        <Stack.Group screenLayout={withoutRail}>
          <Stack.Screen
            name="ForcedPasswordChange"
            getComponent={() => ForcedPasswordChange}
            options={titled('ForcedPasswordChange', 'New password')}
          />
        </Stack.Group>
      ) : (
        <Stack.Group screenLayout={guarded}>
          <Stack.Screen name="Sections" component={SectionsNavigator} options={{ headerShown: false }} />
          <Stack.Screen
            name="ChangePassword"
            getComponent={() => ChosenPasswordChange}
            options={titled('ChangePassword', 'Change password')}
          />
          {STACK_SCREENS.map((screen) => (
            <Stack.Screen
              key={screen.name}
              name={screen.name}
              getComponent={() => screen.component as ComponentType}
              getId={recordOf}
              options={titled(screen.name, screen.title)}
            />
          ))}
        </Stack.Group>
      )}
    </Stack.Navigator>
  );
}

/**
 * Which record a page is about. Opening another one while a page is on screen begins a fresh page: nothing that was
 * typed for the first reaches the second.
 */
function recordOf({ params = {} }: { params?: object }): string | undefined {
  // Keeps 'id' and names that end in a capitalised 'Id': { id: 7, tab: 'stock', productId: 'p2' }
  // gives '7 p2', and a name such as 'paid' is left out.
  const ids = Object.entries(params).filter(([name]) => name === 'id' || name.endsWith('Id'));
  // A page without ids gives an empty text, turned into undefined so that the navigator sees no id
  // at all.
  return ids.map(([, id]) => String(id)).join(' ') || undefined;
}

/**
 * The sections hide the stack's header, so they have none to give away. The boundary stands inside
 * the header room, so that its error state and outline are padded like the page.
 */
function guarded({ route, children }: { route: { name: string }; children: ReactNode }) {
  return (
    <HeaderRoom hasHeader={route.name !== 'Sections'}>
      <ScreenBoundary>{children}</ScreenBoundary>
    </HeaderRoom>
  );
}

/** Where the keyboard leaves room for one field, the header gives its own away, but not that of the status bar. */
function HeaderRoom({ hasHeader, children }: { hasHeader: boolean; children: ReactNode }) {
  const { top } = useSafeInsets();
  const headerHeight = useHeaderHeight();
  // The hook stands on the left on purpose: behind `hasHeader` it would be skipped for some pages,
  // and React needs it in each render.
  const isGivenAway = useKeyboardTight() && hasHeader;
  // Context and padding change together. With a status bar of 24 and a header of 80, a tight page
  // starts at 24 and is told 24; otherwise it is told 80 and gets no padding.
  return (
    <HeaderHeightContext value={isGivenAway ? top : headerHeight}>
      <View style={[styles.screen, isGivenAway && { paddingTop: top }]}>{children}</View>
    </HeaderHeightContext>
  );
}

/** Nobody sees the section rail before the session is open. */
function withoutRail({ children }: { children: ReactNode }) {
  // The context lies around the boundary, so that the outline and the error state reckon without
  // the rail too.
  return (
    <RailContext value={false}>
      <ScreenBoundary>{children}</ScreenBoundary>
    </RailContext>
  );
}

/**
 * Gets no `onDone`: it is the sole page in its group, with nothing to go back to. The stack moves
 * on when the session no longer asks for a change.
 */
function ForcedPasswordChange() {
  return <ChangePasswordScreen forced />;
}

/**
 * Opened from another page, so it returns there when it is done.
 */
function ChosenPasswordChange({ navigation }: ScreenProps<'ChangePassword'>) {
  return <ChangePasswordScreen onDone={() => navigation.goBack()} />;
}

/**
 * Stands in where the platform has no native header. On the first page of the stack `back` is
 * undefined, and so no way back is passed.
 */
function pageHeader({ options, navigation, back }: NativeStackHeaderProps) {
  return (
    <AppHeader
      title={options.title ?? ''}
      onBack={back && navigation.goBack}
      right={options.headerRight?.({ canGoBack: Boolean(back) })}
    />
  );
}

function useBaseOptions() {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // The same measure that the header room uses. If the two differed, a page would lie under the
  // status bar or keep an empty strip.
  const isTight = useKeyboardTight();
  // A function of the route, as the transition depends on the page. Options of a single screen win
  // over these, which is how the sections go without a header.
  return ({ route }: { route: { name: string } }): NativeStackNavigationOptions => ({
    headerStyle: { backgroundColor: colors.background },
    headerShadowVisible: false,
    headerTintColor: colors.onSurface,
    headerTitleAlign: 'left',
    headerBackButtonDisplayMode: 'minimal',
    header: HAS_NATIVE_HEADER ? undefined : pageHeader,
    headerShown: !isTight,
    contentStyle: { backgroundColor: colors.background },
    animation: reduced ? 'none' : transitionOf(route.name as RouteName),
    animationTypeForReplace: 'push',
  });
}

/** Forms rise from the bottom. */
const FORM_ROUTES = [
  'ProductForm',
  'SupplierForm',
  'AdjustmentForm',
  'TransferForm',
  'ReceiptForm',
  'OrderForm',
  'PurchaseReturnForm',
  'SalesReturnForm',
  'CustomerForm',
  'BranchForm',
  'PrinterProfileForm',
  'RateRuleForm',
  'UserForm',
  'RoleForm',
  'ChangePassword',
  'IngredientForm',
  'SubstitutionGroupForm',
  'CompositionEditor',
  'DocumentForm',
];

/**
 * Pages that fade in place, unless less motion is asked for.
 */
const FADE_ROUTES = [
  'Invoices',
  'InvoiceDetail',
  'SalesReturnDetail',
  'ProductStock',
  'Login',
  'ForcedPasswordChange',
  'Sections',
];

/** How a page comes in. */
function transitionOf(route: RouteName) {
  // Forms are looked up first, so a route in both lists would rise. 'ProductForm' rises,
  // 'Invoices' fades, and 'Signup', which is in neither list, slides in from the right.
  if (FORM_ROUTES.includes(route)) return 'fade_from_bottom';
  return FADE_ROUTES.includes(route) ? 'fade' : 'slide_from_right';
}

/**
 * Lets the wrapper of the header room fill the page; without it the content would have no height
 * to grow into.
 */
const styles = StyleSheet.create({ screen: { flex: 1 } });
