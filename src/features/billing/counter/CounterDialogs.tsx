import { useState, type ReactNode } from 'react';

import { useResponsive } from '@/components/layout/useResponsive';
import { useStore } from '@/data/useStore';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import { CustomerPicker } from '@/features/customers/picker/CustomerPicker';
import { useAuth } from '@/session/useAuth';

import { useCounter } from './useCounter';
import { useDialogs } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import type { AddedLine } from '../lineReview/orderedQuantity';
import { PrescriptionReadSheet } from '../prescription/PrescriptionReadSheet';
import { VoiceOrderSheet } from '../voiceOrder/VoiceOrderSheet';

/**
 * What opens over the counter to fill in the bill. Each answer goes to the bill that was on screen when it was
 * asked for, however late it comes.
 */
export function CounterDialogs() {
  const counter = useCounter();
  const billKey = useStore(counter.bills, ({ shown }) => shown.key);
  const { openers, ...dialogs } = useDialogs();
  const opened = useStore(dialogs.opened, (name) => name);
  const { canAdd, canSpeak, canReadPrescriptions } = useSellingRights();
  const { sizeClass } = useResponsive();
  const canConfirmScheduled = useAuth().can('sales.prescription.dispense');

  /** A late answer doesn't close what was opened after its own dialog. */
  const close = () => {
    if (dialogs.opened.get() === opened) dialogs.close();
  };
  const addLines = (lines: AddedLine[]) => {
    close();
    counter.addLines(billKey, lines);
  };

  return (
    <>
      <ProductPicker
        visible={opened === 'search' || opened === 'scan'}
        // A tablet has the products beside the bill.
        prepared={canAdd && sizeClass !== 'expanded'}
        scanFirst={opened === 'scan'}
        onPick={(product, packId) => {
          close();
          counter.addProduct(billKey, product, packId);
        }}
        onScanAdd={(items, skipped) => {
          close();
          counter.addScanned(billKey, items, skipped);
        }}
        onDismiss={close}
        returnFocusRef={openers.search}
      />
      <OnceOpened visible={opened === 'customer'}>
        {(visible) => (
          <CustomerPicker
            visible={visible}
            onPick={(customer) => {
              close();
              counter.setCustomer(billKey, customer);
            }}
            onDismiss={close}
            returnFocusRef={openers.customer}
          />
        )}
      </OnceOpened>
      {canSpeak && (
        <OnceOpened visible={opened === 'voice'}>
          {(visible) => (
            <VoiceOrderSheet
              visible={visible}
              canConfirmScheduled={canConfirmScheduled}
              onAdd={addLines}
              onDismiss={close}
              returnFocusRef={openers.voice}
            />
          )}
        </OnceOpened>
      )}
      {canReadPrescriptions && (
        <OnceOpened visible={opened === 'prescription'}>
          {(visible) => (
            <PrescriptionReadSheet
              visible={visible}
              canConfirmScheduled={canConfirmScheduled}
              onPrefill={(details) => counter.prefillPrescription(billKey, details)}
              onAdd={addLines}
              onDismiss={close}
              returnFocusRef={openers.prescription}
            />
          )}
        </OnceOpened>
      )}
    </>
  );
}

interface OnceOpenedProps {
  visible: boolean;
  children: (visible: boolean) => ReactNode;
}

/** Loads and draws a seldom needed dialog when it first opens. From then on it stays, to leave as it came. */
function OnceOpened({ visible, children }: OnceOpenedProps) {
  const [wasOpened, setWasOpened] = useState(visible);
  if (visible && !wasOpened) setWasOpened(true);
  return wasOpened && children(visible);
}
