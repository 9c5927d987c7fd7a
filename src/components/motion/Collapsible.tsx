import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useLayoutChange } from './useMovingValue';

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

  return (
    <View style={[style, !expanded && styles.folded]} testID={testID}>
      {(expanded || keepMounted) && children}
    </View>
  );
}

/** Without even the gap that its neighbours keep. */
const styles = StyleSheet.create({ folded: { display: 'none' } });
