/*
 * Runs leaveForm against a real native stack, because its result depends on how the navigator
 * treats an action aimed at one route rather than at the top one. Each test opens a form over the
 * tabs, changes the stack as a user might while a save is running, then calls leaveForm and
 * compares the names of the open routes from bottom to top.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
  type NavigationAction,
} from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react-native';

import { leaveForm } from './leaveForm';

/** The section tabs with a form above them, whose save is still on its way. */
function openForm() {
  const Stack = createNativeStackNavigator();
  const ref = createNavigationContainerRef();
  let form = {} as Parameters<typeof leaveForm>[0];
  render(
    <NavigationContainer ref={ref}>
      <Stack.Navigator>
        <Stack.Screen name="Sections">{() => null}</Stack.Screen>
        <Stack.Screen name="ProductForm">
          {(props) => {
            form = props;
            return null;
          }}
        </Stack.Screen>
        <Stack.Screen name="Notifications">{() => null}</Stack.Screen>
        <Stack.Screen name="ChangePassword">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const go = (action: NavigationAction) => act(() => ref.dispatch(action));
  go(StackActions.push('ProductForm'));
  // Read only after the push has drawn the form; before that, it would still be the empty object.
  return { form, go, open: () => ref.getRootState()?.routes.map(({ name }) => name) };
}

it('puts the next screen in place of the form, also under what was opened above it', () => {
  const { form, go, open } = openForm();
  go(StackActions.push('Notifications'));
  act(() => leaveForm(form, 'ChangePassword'));
  expect(open()).toEqual(['Sections', 'ChangePassword', 'Notifications']);
});

it('closes the form alone', () => {
  const { form, go, open } = openForm();
  go(StackActions.push('Notifications'));
  act(() => leaveForm(form));
  expect(open()).toEqual(['Sections', 'Notifications']);
});

it('changes nothing when the form was left before its save ended', () => {
  const { form, go, open } = openForm();
  go(StackActions.pop());
  act(() => leaveForm(form));
  // Both ways of leaving are tried, since leaveForm must return before it builds either action
  // once the form's key is no longer in the stack.
  act(() => leaveForm(form, 'ChangePassword'));
  expect(open()).toEqual(['Sections']);
});
