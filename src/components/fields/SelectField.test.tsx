/*
 * Exercises `SelectField` through what a user can see and press: opening the list, searching,
 * choosing and creating an option. `FormField` holds the chosen value as a screen would, and
 * `open` renders it, presses it and waits for the list, so most tests begin with the list in
 * sight. Rows are found by role or by test ID.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState, type ComponentProps } from 'react';

import { renderInApp } from '@/testing/renderInApp';

import { SelectField } from './SelectField';

const FORMS = ['Tablet', 'Capsule', 'Syrup', 'Drops', 'Cream', 'Ointment', 'Injection', 'Inhaler', 'Powder'];

type FieldProps = Partial<ComponentProps<typeof SelectField<string>>>;

function FormField({
  count = FORMS.length,
  start,
  ...props
}: FieldProps & { count?: number; start?: string }) {
  // The field shows the `value` it is given, so without this state a choice would never appear on
  // the button. `props` are spread last and can replace any default.
  const [form, setForm] = useState(start);
  return (
    <SelectField
      label="Dosage form"
      value={form}
      options={FORMS.slice(0, count).map((name) => ({ value: name.toLowerCase(), label: name }))}
      onChange={setForm}
      testID="form"
      {...props}
    />
  );
}

async function open(field = <FormField />) {
  await renderInApp(field);
  fireEvent.press(screen.getByTestId('form'));
  // The list may appear later than the press, so this waits for its close button before a test
  // looks at the rows.
  await screen.findByLabelText('Close');
}

/**
 * Strips the prefix of the options' test IDs. The row for creating has another prefix and stays
 * whole, as "form-create".
 */
const listed = () => screen.getAllByRole('radio').map((row) => row.props.testID.replace('form-option-', ''));

test('the field says what is chosen, and choosing closes the list', async () => {
  await open(<FormField count={3} />);
  // Three options are few enough to go without a search box; the nine of the next test bring one.
  expect(screen.queryByTestId('form-search')).toBeNull();
  fireEvent.press(screen.getByRole('radio', { name: 'Syrup', checked: false }));
  await waitFor(() => expect(screen.queryByLabelText('Close')).not.toBeOnTheScreen());
  expect(screen.getByRole('button', { name: 'Dosage form: Syrup', expanded: false })).toBeOnTheScreen();
});

test('a long list begins with the chosen option until somebody searches it', async () => {
  await open(<FormField start="cream" />);
  // "cream" is fifth in `FORMS` but comes first here, with the others following in their own
  // order.
  expect(listed().slice(0, 3)).toEqual(['cream', 'tablet', 'capsule']);
  // The spaces and capitals show that the search trims the text and ignores case.
  fireEvent.changeText(screen.getByPlaceholderText('Search dosage form'), ' INJ ');
  expect(listed()).toEqual(['injection']);
  fireEvent.changeText(screen.getByPlaceholderText('Search dosage form'), 'plaster');
  expect(screen.getByText('No matches')).toBeOnTheScreen();
});

test('what is not in the list can be made from what was typed', async () => {
  const create = jest.fn();
  await open(<FormField count={2} onCreate={{ label: (name) => `Add "${name}"`, onPress: create }} />);
  const search = screen.getByPlaceholderText('Search dosage form');
  // Apart from case and the space this is an existing label, so no row for creating is offered.
  fireEvent.changeText(search, ' TABLET');
  expect(screen.queryByTestId('form-create')).toBeNull();
  // Only part of a label: "Tablet" matches, and creating is offered after it. The callback gets
  // "Tab", trimmed but with its capital kept.
  fireEvent.changeText(search, ' Tab ');
  expect(listed()).toEqual(['tablet', 'form-create']);
  fireEvent.press(screen.getByRole('radio', { name: 'Add "Tab"' }));
  expect(create).toHaveBeenCalledWith('Tab');
});

test('where there is nothing to choose from, the first one can be made at once', async () => {
  const onPress = jest.fn();
  const onCreate = { label: (name: string) => `Add "${name}"`, firstLabel: 'Add form', onPress };
  await open(<FormField count={0} onCreate={onCreate} />);
  fireEvent.press(screen.getByRole('radio', { name: 'Add form' }));
  // Nothing was typed, so the name passed on is empty.
  expect(onPress).toHaveBeenCalledWith('');
});

test('a screen may open a picker of its own, and name what was picked there', async () => {
  const openOwn = jest.fn();
  // "gel" is not among the options, so the button's name can only come from `valueLabel`.
  await renderInApp(<FormField start="gel" valueLabel="Gel" onOpen={openOwn} />);
  fireEvent.press(screen.getByRole('button', { name: 'Dosage form: Gel' }));
  expect(openOwn).toHaveBeenCalled();
  expect(screen.queryByLabelText('Close')).toBeNull();
});

test('an empty list says so; a locked field does not open', async () => {
  await open(<FormField count={0} emptyText="No forms yet" />);
  expect(screen.getByText('No forms yet')).toBeOnTheScreen();
  // The first field has to go, or its open list would still be there for the last check.
  screen.unmount();
  await renderInApp(<FormField disabled />);
  fireEvent.press(screen.getByRole('button', { name: 'Dosage form: not chosen', disabled: true }));
  expect(screen.queryByLabelText('Close')).toBeNull();
});
