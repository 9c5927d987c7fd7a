/*
 * Shows one customer's balance in a list row, with a chip for its urgency, a bar for the overdue
 * share and buttons to call or remind. The row dials by itself, while opening the customer and
 * sending the reminder are left to the caller. One list of actions feeds both the buttons and the
 * screen reader's actions, so the two stay in step.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { shortDate } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { mayRemind, type Receivable } from './receivable';
import { callNumber } from '../callNumber';

interface ReceivableRowProps {
  receivable: Receivable;
  onOpen: (customerId: string) => void;
  onRemind: (receivable: Receivable) => void;
}

/**
 * memo compares the props by reference, so a row is skipped only if its receivable and both
 * callbacks are the same as before.
 */
export const ReceivableRow = memo(function ReceivableRow({
  receivable,
  onOpen,
  onRemind,
}: ReceivableRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  const { customerId, customerName: name, mobile, balance } = receivable;
  // Number turns null into 0 and undefined into NaN; both fail the test for more than 0, so no bar
  // is drawn.
  const overdue = Number(receivable.overdue);
  const call = {
    name: 'call',
    label: t('customers.receivables.callA11y', { name }),
    icon: 'phone-outline',
    isOffered: Boolean(mobile),
    // The fallback only satisfies the type, since the action is filtered out when there is no
    // mobile number.
    act: () => callNumber(mobile ?? ''),
  };
  const remind = {
    name: 'remind',
    label: t('customers.receivables.remindA11y', { name }),
    icon: mobile ? 'whatsapp' : 'message-text-outline',
    isOffered: mayRemind(receivable),
    act: () => onRemind(receivable),
  };
  const actions = [call, remind].filter(({ isOffered }) => isOffered);
  // A negative balance is an advance. It is shown without its sign, so -200 reads as 200 in the
  // success tone, and the chip tells the difference. The element is made once and placed at the
  // row's end if there is room, otherwise beside the chip.
  const amount = (
    <MoneyText
      size="title"
      amount={Math.abs(balance)}
      tone={balance < 0 ? 'success' : undefined}
      style={styles.atEnd}
    />
  );

  // The bar needs a balance above 0, which also keeps the division from having 0 below the line.
  // With 300 overdue of 1200 the value is 0.25.
  return (
    <RowWithButtons
      buttons={
        <View style={isRoomy && styles.besideEachOther}>
          {actions.map(({ name: key, icon, label, act }) => (
            <AppIconButton key={key} icon={icon} accessibilityLabel={label} onPress={act} />
          ))}
        </View>
      }
    >
      <ListRow
        leading={{ avatar: name }}
        title={name}
        trailing={isRoomy && amount}
        below={
          <View style={styles.dues}>
            <View style={styles.line}>
              <DueChip receivable={receivable} />
              {!isRoomy && amount}
            </View>
            {balance > 0 && overdue > 0 && (
              <ProgressBar
                height={4}
                tone="error"
                animate={false}
                value={overdue / balance}
                accessibilityLabel={t('customers.receivables.shareOverdue')}
              />
            )}
          </View>
        }
        onPress={() => onOpen(customerId)}
        accessibilityActions={actions.map(({ name: action, label }) => ({ name: action, label }))}
        onAccessibilityAction={({ nativeEvent }) =>
          actions.find(({ name: action }) => action === nativeEvent.actionName)?.act()
        }
        testID={`receivable-${customerId}`}
      />
    </RowWithButtons>
  );
});

/** How urgent it is. */
function DueChip({ receivable }: { receivable: Receivable }) {
  const t = useT();
  // The order matters: an advance wins over anything overdue, and overdue over what falls due
  // within the week. If none applies, no chip is drawn.
  const { balance, overdue, dueWithin7Days, oldestUnpaidDueDate } = receivable;
  if (balance < 0) return <StatusChip size="sm" tone="success" label={t('customers.receivables.advance')} />;
  if (Number(overdue) > 0) {
    const label = oldestUnpaidDueDate
      ? t('customers.receivables.overdueSince', { date: shortDate(oldestUnpaidDueDate) })
      : t('customers.receivables.overdue');
    return <StatusChip size="sm" variant="solid" tone="error" label={label} />;
  }
  return (
    Number(dueWithin7Days) > 0 && (
      <StatusChip size="sm" tone="warning" label={t('customers.receivables.dueThisWeek')} />
    )
  );
}

const styles = StyleSheet.create({
  besideEachOther: { flexDirection: 'row' },
  dues: { width: '100%', gap: spacing.xs },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
  atEnd: { marginLeft: 'auto' },
});
