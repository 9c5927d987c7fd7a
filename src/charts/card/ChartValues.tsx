/*
 * Shows a button that opens and closes the table of a chart's figures. Whether it is open belongs
 * to the parent: a press only asks for the change through the callback, and the new value comes
 * back as a prop to both the button and the table.
 */
import { StyleSheet, View } from 'react-native';

import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { useBillingPath } from '@/components/motion/useBillingPath';
import { useReducedMotion } from '@/components/motion/useMotion';
import { useT } from '@/i18n/useLanguage';
import { animateLayout } from '@/theme/motion';
import { spacing } from '@/theme/tokens';

import { ChartDataTable, type ChartTableRow } from '../ChartDataTable';

interface ChartValuesProps {
  rows: readonly ChartTableRow[];
  isOpen: boolean;
  onToggle: () => void;
  testID?: string;
}

/** Opens the figures of a chart as a table. */
export function ChartValues({ rows, isOpen, onToggle, testID }: ChartValuesProps) {
  const t = useT();
  const isBilling = useBillingPath();
  const reduced = useReducedMotion();

  // The layout animation is requested before the parent is told, so that it is in place when the
  // table's change of visibility alters the layout.
  const toggle = () => {
    animateLayout(isBilling ? 'fast' : 'normal', { reduced });
    onToggle();
  };

  return (
    <View style={styles.values}>
      <DisclosureButton
        title={t(isOpen ? 'common.actions.hideValues' : 'common.actions.showValues')}
        expanded={isOpen}
        onPress={toggle}
        size="sm"
        style={styles.button}
        testID={testID && `${testID}-values`}
      />
      <ChartDataTable rows={rows} visible={isOpen} testID={testID && `${testID}-table`} />
    </View>
  );
}

const styles = StyleSheet.create({
  values: { gap: spacing.sm },
  /** Its text stands in line with the card's. */
  button: { marginLeft: -spacing.md },
});
