import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';

import { TabItem, type TabVariant } from './TabItem';

interface TabItemsProps extends Pick<BottomTabBarProps, 'state' | 'descriptors' | 'navigation'> {
  variant: TabVariant;
}

/** One tab for each section that the user may open. */
export function TabItems({ state, descriptors, navigation, variant }: TabItemsProps) {
  return state.routes.map((route, position) => {
    const isFocused = position === state.index;
    const open = () => {
      const press = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
      if (!isFocused && !press.defaultPrevented) navigation.navigate(route.name, route.params);
    };
    return (
      <TabItem
        key={route.key}
        name={route.name}
        options={descriptors[route.key]?.options ?? {}}
        focused={isFocused}
        variant={variant}
        onPress={open}
        onLongPress={() => navigation.emit({ type: 'tabLongPress', target: route.key })}
      />
    );
  });
}
