import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { outOfReach } from '@/platform/outOfReach';

import { HIDDEN } from './hidden';
import { useLayoutChange } from './useLayoutChange';

interface CollapsibleProps {
  expanded: boolean;
  onToggle?: (expanded: boolean) => void;
  /** Folded content keeps its state; false makes it new each time. */
  keepMounted?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
}

/** Shows its content or folds it away. */
export function Collapsible({
  expanded,
  onToggle,
  keepMounted = true,
  style,
  testID,
  children,
}: CollapsibleProps) {
  const reported = useRef(expanded);
  const report = useEffectEvent(() => onToggle?.(expanded));

  useLayoutChange(expanded);

  useEffect(() => {
    if (reported.current === expanded) return;
    reported.current = expanded;
    report();
  }, [expanded]);

  if (expanded) {
    return (
      <View style={style} testID={testID}>
        {children}
      </View>
    );
  }
  return (
    <View {...HIDDEN} style={[style, styles.folded, outOfReach]} testID={testID}>
      {keepMounted && children}
    </View>
  );
}

const styles = StyleSheet.create({
  folded: {
    height: 0,
    minHeight: 0,
    overflow: 'hidden',
    paddingTop: 0,
    paddingBottom: 0,
    borderTopWidth: 0,
    borderBottomWidth: 0,
  },
});
