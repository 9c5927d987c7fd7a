import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

/**
 * Calls back each time the screen comes into focus, also the first time, and when the user comes back to the
 * app. It draws nothing anew; a screen to which the user returns is in sight first.
 */
export function useEachFocus(onFocus: () => void): void {
  const navigation = use(NavigationContext);
  const enter = useEffectEvent(onFocus);

  useEffect(() => {
    // The navigator also reports the focus that a screen already has when it opens.
    let isFocused = navigation?.isFocused() ?? true;
    if (isFocused) enter();
    const leave = () => {
      isFocused = false;
    };
    const awake = AppState.addEventListener('change', (state) => {
      if (state === 'active' && isFocused) enter();
    });
    const stops = [
      () => awake.remove(),
      navigation?.addListener('focus', () => {
        if (isFocused) return;
        isFocused = true;
        requestAnimationFrame(() => setTimeout(() => isFocused && enter()));
      }),
      navigation?.addListener('blur', leave),
      leave,
    ];
    return () => stops.forEach((stop) => stop?.());
  }, [navigation]);
}
