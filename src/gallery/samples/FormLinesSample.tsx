/*
 * Runs an order form with several lines, from typing to a refused save and a second try. The line
 * store made by useFormLines is shared by the cards, the add button and the total. Saving first
 * checks the lines here, then sends them through an action whose busy and error states drive the
 * button and the message at the top.
 */
import { useState } from 'react';

import { ApiError } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { FormLines, type LineTools } from '@/components/forms/FormLines';
import {
  useFormLines,
  type FormLine,
  type FormLines as Lines,
  type LineProblems,
} from '@/components/forms/useFormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { useAction } from '@/data/useAction';
import { useStore } from '@/data/useStore';
import { parseDecimal } from '@/format/typed';
import { newId } from '@/platform/newId';

/**
 * Quantity and rate stay as typed text, so half-typed or invalid input can be kept and shown; they
 * are turned into numbers when checked or added up.
 */
interface OrderLine extends FormLine {
  name: string;
  quantity: string;
  rate: string;
}

const NAMES = ['Paracetamol 500 mg', 'Amoxicillin 250 mg', 'Cough syrup 100 ml'];

/**
 * A fresh key per line keeps two lines with the same product apart, as happens when "Add product"
 * is pressed twice.
 */
const orderLine = (name: string): OrderLine => ({ key: newId(), name, quantity: '', rate: '' });

/**
 * The index in the error key counts from 0, so "Lines[0].Quantity" is about the quantity of the
 * first line.
 */
const REFUSED = new ApiError({
  status: 400,
  code: 'validation_failed',
  errors: { 'Lines[0].Quantity': ['Only 40 strips can be ordered.'] },
});

/**
 * Quantity is required and must be above zero: a null result counts as 0, and NaN fails the "> 0"
 * test, so both are reported. For the rate just NaN is a problem, so null passes, and so do zero
 * and negative rates. A line without problems gives an empty object.
 */
function problemsOf({ quantity, rate }: OrderLine): LineProblems {
  return {
    ...(!((parseDecimal(quantity) ?? 0) > 0) && { quantity: 'Enter packs to order.' }),
    ...(Number.isNaN(parseDecimal(rate)) && { rate: 'Enter a rate, or leave blank.' }),
  };
}

/** The lines of an order. The first try to save is refused for its first line, to show where that stands. */
export function FormLinesSample() {
  const { show } = useSnackbar();
  const save = useAction();
  const lines = useFormLines(() => NAMES.map(orderLine));
  const [wasRefused, setWasRefused] = useState(false);

  // Stops before the action starts when a line has a problem, and shows that problem instead.
  const order = () => {
    if (!lines.check(problemsOf)) return lines.showProblem();
    void save.run(async () => {
      setWasRefused(true);
      // Reads wasRefused as it was when this handler was rendered, so setting it just above does
      // not change this run. The first send rejects, and a later press, after a new render,
      // resolves.
      await lines.send(() => (wasRefused ? Promise.resolve() : Promise.reject(REFUSED)));
      show('Order saved', { tone: 'success' });
    });
  };

  return (
    <>
      <SectionHeader title="Lines of a form" subtitle="useFormLines, FormLines and AddRowButton" />
      <FormError message={formMessage(save.error)} />
      <FormLines lines={lines} removedText={({ name }) => `${name} removed`}>
        {(tools) => <OrderLineCard {...tools} />}
      </FormLines>
      <AddRowButton
        title="Add product"
        onPress={() => lines.add(orderLine('Vitamin C 500 mg'))}
        testID="design-add-line"
      />
      <OrderTotal lines={lines} />
      <AppButton title="Save order" loading={save.busy} onPress={order} testID="design-save-lines" />
    </>
  );
}

/**
 * One line as a card. Folded, it hides the inputs and shows the quantity, such as "5 packs", or
 * the line's position if no quantity was typed. The remove button is left out for a sole line, so
 * the card offers no way to empty the order.
 */
function OrderLineCard({ line, position, isOnly, isFolded, field, remove, fold }: LineTools<OrderLine>) {
  const { name, quantity } = line;
  return (
    <AppCard
      title={name}
      subtitle={isFolded && quantity ? `${quantity} packs` : `Line ${position}`}
      right={
        <>
          {isFolded && <AppButton variant="text" size="sm" title="Edit" onPress={() => fold(false)} />}
          {!isOnly && (
            <AppIconButton icon="trash-can-outline" accessibilityLabel={`Remove ${name}`} onPress={remove} />
          )}
        </>
      }
    >
      {!isFolded && (
        <>
          <FormGrid>
            <NumberStepper decimal label="Packs" {...field('quantity')} />
            <AppTextInput
              label="Rate per pack"
              prefix="₹"
              keyboardType="decimal-pad"
              {...field('rate')}
              testID={`design-rate-${position}`}
            />
          </FormGrid>
          <AppButton variant="text" title="Done" onPress={() => fold(true)} />
        </>
      )}
    </AppCard>
  );
}

function OrderTotal({ lines }: { lines: Lines<OrderLine> }) {
  // Text that is blank or not a number adds 0 instead of turning the whole sum into NaN. Lines of
  // 2 at 10.5 and 3 at "" give 21 + 0 = 21.
  const total = useStore(lines, (state) =>
    state.lines.reduce((sum, { quantity, rate }) => sum + (Number(quantity) * Number(rate) || 0), 0),
  );
  return <AmountRow strong label="Before GST" amount={total} />;
}
