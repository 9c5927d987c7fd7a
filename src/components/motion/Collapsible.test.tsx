/*
 * Folds and unfolds a `Collapsible` around a text field that holds its own state. Whether the
 * typed text survives shows if the content stayed mounted, and the mock notes what `onToggle`
 * reports.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { TextInput } from 'react-native';

import { Collapsible } from './Collapsible';

function Note() {
  const [note, setNote] = useState('');
  return <TextInput aria-label="Note" value={note} onChangeText={setNote} />;
}

it.each([
  { keepMounted: true, note: 'Fragile' },
  { keepMounted: false, note: '' },
])('holds "$note" after folding and unfolding with keepMounted $keepMounted', ({ keepMounted, note }) => {
  const onToggle = jest.fn();
  const folding = (expanded: boolean) => (
    <Collapsible {...{ expanded, keepMounted, onToggle }}>
      <Note />
    </Collapsible>
  );
  const { rerender } = render(folding(true));
  fireEvent.changeText(screen.getByLabelText('Note'), 'Fragile');
  // The first showing is no change, so it isn't reported.
  expect(onToggle).not.toHaveBeenCalled();

  rerender(folding(false));
  // Kept content is still in the tree under `display: 'none'`, so the query has to leave out
  // hidden elements.
  expect(screen.queryByLabelText('Note', { includeHiddenElements: false })).toBeNull();
  rerender(folding(true));
  expect(screen.getByLabelText('Note')).toHaveProp('value', note);
  expect(onToggle.mock.calls).toEqual([[false], [true]]);
});
