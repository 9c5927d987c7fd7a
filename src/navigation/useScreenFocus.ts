import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent } from 'react';

/** Calls back each time the screen comes into focus, the first time included, without drawing it again. */
export function useScreenFocus(onFocus: () => void): void {
  const navigation = use(NavigationContext);
  const enter = useEffectEvent(onFocus);

  useEffect(() => {
    // The navigator also reports the focus that a screen already has when it opens.
    let isFocused = navigation?.isFocused() ?? true;
    if (isFocused) enter();
    const stops = [
      navigation?.addListener('focus', () => {
        if (!isFocused) enter();
        isFocused = true;
      }),
      navigation?.addListener('blur', () => {
        isFocused = false;
      }),
    ];
    return () => stops.forEach((stop) => stop?.());
  }, [navigation]);
}
