/*
 * Shows search, text, number, date and expiry inputs, tied to separate pieces of state. Values are
 * kept as the text the fields report, and the quantity is turned into a number just to choose its
 * error. The GSTIN field is the exception: its value is a constant of 14 characters, to stand with
 * its error.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AppSearch } from '@/devices/search/AppSearch';

/**
 * Sets both the stepper's maximum and the limit for the error. The helper and error texts spell
 * out 10 themselves, so change them together with this.
 */
const IN_STOCK = 10;

export function InputsSample() {
  const { show } = useSnackbar();
  const [search, setSearch] = useState('');
  const [customer, setCustomer] = useState('');
  // Text, not a number. "11" gives 11 > 10 and shows the error; "10", an empty field (0) and text
  // that is not a number (NaN) show none.
  const [quantity, setQuantity] = useState('2');
  const [receivedOn, setReceivedOn] = useState('');
  const [expiry, setExpiry] = useState('');
  return (
    <AppCard title="Inputs">
      <AppSearch
        value={search}
        onChangeText={setSearch}
        placeholder="Medicine or barcode"
        onScanPress={() => show('Scanner opens here')}
      />
      <AppTextInput
        label="Customer name"
        value={customer}
        onChangeText={setCustomer}
        helper="Optional for retail sales"
      />
      <AppTextInput label="GSTIN" value="27ABCDE1234F1Z" error="GSTIN must be 15 characters" />
      <NumberStepper
        label="Quantity"
        value={quantity}
        onChangeText={setQuantity}
        max={IN_STOCK}
        unit="strips"
        helper="Up to 10 in stock"
        error={Number(quantity) > IN_STOCK ? 'Enter up to 10.' : null}
      />
      <DateField
        label="Received on"
        value={receivedOn}
        onChangeText={setReceivedOn}
        helper="As yyyy-mm-dd"
        optional
      />
      <ExpiryField
        label="Expiry (MM/YYYY)"
        value={expiry}
        onChangeText={setExpiry}
        helper="Digits alone are fine: 0628"
      />
    </AppCard>
  );
}
