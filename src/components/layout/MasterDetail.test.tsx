/*
 * Sets a list and the detail of its selected record in windows of different shape and checks which
 * of them are in sight, how wide they are and what they keep. The inputs hold their text in their
 * own state, so a pane that was mounted afresh would show up as lost text. Motion is off unless a
 * test asks for it, which makes a change of record immediate.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ReactNode } from 'react';
import { Text, TextInput } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { setWindow } from '@/testing/setWindow';
import { lightTheme } from '@/theme/theme';

import { listPaneWidth, MasterDetail } from './MasterDetail';
import { useMasterDetail } from './useMasterDetail';
import { useResponsive } from './useResponsive';
import { MotionProvider } from '../motion/MotionProvider';

const LYING = { width: 1280, height: 800 };
const UPRIGHT = { width: 800, height: 1280 };

function Note({ of }: { of: string }) {
  const [note, setNote] = useState('');
  return <TextInput aria-label={`Note on ${of}`} value={note} onChangeText={setNote} />;
}

/**
 * Prints the width and gutter that `useResponsive` gives at this place, which in a pane are those
 * of the pane and not of the window.
 */
function Room({ of }: { of: string }) {
  const { contentWidth, gutter } = useResponsive();
  return <Text>{`${of}: ${contentWidth} between ${gutter}`}</Text>;
}

/**
 * The key on the note ties its state to one record: another selection mounts an empty note and
 * doesn't hand on the text of the one before.
 */
function Suppliers() {
  const { selectedId, select } = useMasterDetail();
  return (
    <MasterDetail
      list={
        <>
          <Room of="list" />
          {['Cipla', 'Sun'].map((name) => (
            <Text key={name} onPress={() => select(name)}>
              {name}
            </Text>
          ))}
          <Note of="the list" />
        </>
      }
      detail={selectedId ? <Note key={selectedId} of={selectedId} /> : null}
    />
  );
}

const Kit = ({ moves = false, children }: { moves?: boolean; children: ReactNode }) => (
  <MotionProvider override={!moves}>
    <PaperProvider theme={lightTheme}>{children}</PaperProvider>
  </MotionProvider>
);

const showSuppliers = ({ moves = false } = {}) =>
  render(
    <Kit moves={moves}>
      <Suppliers />
    </Kit>,
  );

it('shows the selected record beside the list only where both have room', () => {
  setWindow(LYING);
  showSuppliers();
  expect(screen.getByText('Select an item to see it here')).toBeVisible();
  // 368 and two gutters of 16 make 400, the widest a list pane gets.
  expect(screen.getByText('list: 368 between 16')).toBeVisible();

  fireEvent.press(screen.getByText('Cipla'));
  expect(screen.getByLabelText('Note on Cipla')).toBeVisible();

  setWindow(UPRIGHT);
  expect(screen.queryByLabelText('Note on Cipla')).not.toBeVisible();
  expect(screen.getByText('list: 664 between 24')).toBeVisible();
});

it('keeps what was typed when the tablet is turned upright and back', () => {
  setWindow(LYING);
  showSuppliers();
  fireEvent.press(screen.getByText('Cipla'));
  fireEvent.changeText(screen.getByLabelText('Note on Cipla'), 'Pays late');
  fireEvent.changeText(screen.getByLabelText('Note on the list'), 'Ask for offers');

  // Upright, the detail is only hidden with `display: 'none'` and stays mounted. Both notes keep
  // their state because the views around them are the same in either mode.
  setWindow(UPRIGHT);
  expect(screen.getByLabelText('Note on the list')).toHaveProp('value', 'Ask for offers');
  setWindow(LYING);
  expect(screen.getByLabelText('Note on Cipla')).toHaveProp('value', 'Pays late');

  fireEvent.press(screen.getByText('Sun'));
  expect(screen.getByLabelText('Note on Sun')).toHaveProp('value', '');
});

it('keeps a form that is being filled in in sight when the tablet is turned upright, until it is saved', () => {
  function Counts() {
    const [isUnsaved, setIsUnsaved] = useState(false);
    // The record is selected from the start, so the test needs no press in the list.
    const { selectedId, isAlone } = useMasterDetail({ initialId: 'Fridge', isUnsaved });
    return (
      <MasterDetail
        isAlone={isAlone}
        list={<Text>All counts</Text>}
        detail={selectedId ? <Text onPress={() => setIsUnsaved(!isUnsaved)}>{selectedId}</Text> : null}
      />
    );
  }
  setWindow(LYING);
  render(<Counts />, { wrapper: Kit });
  // This press makes the record unsaved; the next one, after the turn, makes it saved again and
  // brings the list back.
  fireEvent.press(screen.getByText('Fridge'));
  setWindow(UPRIGHT);
  // The list is still mounted behind the record that stands alone, but hidden, and the query
  // passes over hidden elements.
  expect(screen.queryByText('All counts')).toBeNull();
  fireEvent.press(screen.getByText('Fridge'));
  expect(screen.getByText('All counts')).toBeVisible();
  expect(screen.queryByText('Fridge')).toBeNull();
});

it('lets the record before fade away under the new one, out of reach', () => {
  // The record before stays mounted until its fade has ended, so the test has to hold time still
  // to find both.
  jest.useFakeTimers();
  setWindow(LYING);
  showSuppliers({ moves: true });
  fireEvent.press(screen.getByText('Cipla'));
  fireEvent.press(screen.getByText('Sun'));
  expect(screen.getByLabelText('Note on Cipla', { includeHiddenElements: true })).toBeOnTheScreen();
  expect(screen.queryByLabelText('Note on Cipla', { includeHiddenElements: false })).toBeNull();

  // Steps past the end of the fade, when `onGone` takes the old layer out. `act` lets React finish
  // that update before the next query.
  act(() => jest.advanceTimersByTime(200));
  expect(screen.queryByLabelText('Note on Cipla', { includeHiddenElements: true })).toBeNull();
  expect(screen.getByLabelText('Note on Sun')).toBeOnTheScreen();
  // Timers are shared by the tests of a file: the ones below would otherwise run on fake time.
  jest.useRealTimers();
});

// The list takes 34% of the width, held between 360 and 400: 1192 gives 405 and is cut to 400,
// 1100 gives 374, and 1000 gives 340 and is raised to 360. From text size 1.3 on it is 400
// whatever the width.
it.each([
  [1192, 1, 400],
  [1100, 1, 374],
  [1000, 1, 360],
  [1000, 1.3, 400],
])('gives the list of a %s wide window at text size %s a width of %s', (width, fontScale, expected) => {
  expect(listPaneWidth(width, fontScale)).toBe(expected);
});
