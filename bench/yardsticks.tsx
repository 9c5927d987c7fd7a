/*
 * Shows one plain control or one piece of the app by itself, for measuring scripts to time. The
 * address picks the component from PAGES, and the providers around it are the same for each.
 * Scripts reach the page through window.tools: fillShelf puts products on the shared shelf, and
 * each press of Add in BareBill moves one of them into the shown bill of counter, from which the
 * rows are drawn.
 */
import { registerRootComponent } from 'expo';
import Papa from 'papaparse';
import { useState, type ComponentType } from 'react';
import { Button, FlatList, TextInput } from 'react-native';
import { PaperProvider } from 'react-native-paper';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { ListRow } from '@/components/lists/ListRow';
import { useStore } from '@/data/useStore';
import { parseCsv } from '@/devices/imports/parseCsv';
import { newLine } from '@/features/billing/bill/addToBill';
import { clearAllBillDrafts, saveBillDraft } from '@/features/billing/bill/billDrafts';
import { createOpenBills, newBill } from '@/features/billing/bill/openBills';
import { createCounter } from '@/features/billing/counter/createCounter';
import { CounterContext } from '@/features/billing/counter/useCounter';
import { BillRow } from '@/features/billing/lines/BillRow';
import type { Product } from '@/features/catalog/products/product';
import { createSession } from '@/session/createSession';
import { lightTheme } from '@/theme/theme';

const MEDICINES = Array.from({ length: 2000 }, (_, index) => `Medicine ${index}`);
/**
 * Made once, outside the components, so a list gets the same function at each render.
 */
const medicineRow = ({ item }: { item: string }) => <ListRow title={item} description="Strip of 10" />;

const nothing = () => {};
const billRow = ({ item, index }: { item: string; index: number }) => (
  <BillRow lineKey={item} index={index} />
);

function BareInput() {
  const [text, setText] = useState('1');
  return <TextInput testID="input" value={text} onChangeText={setText} />;
}

function BareList() {
  return <FlatList testID="list" data={MEDICINES} renderItem={medicineRow} />;
}

/** The list appears at a press. */
function LaterList() {
  // The rows aren't mounted until the first press, so that press carries their cost; a second one
  // takes them away.
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      <Button title="Show" onPress={() => setIsShown(!isShown)} testID="show" />
      {isShown && <BareList />}
    </>
  );
}

/** Shows the rows in a list of the app's own. */
function AppList() {
  return <ScreenContainer testID="list" list={{ data: MEDICINES, renderItem: medicineRow }} />;
}

/** What `BareBill` puts on the bill, one by one. */
let shelf: Product[] = [];

/**
 * The bills come after the spread, so these bare open bills take the place of any that
 * createCounter makes.
 */
const counter = {
  ...createCounter({
    api: createSession({ clearAllBillDrafts }).api,
    branchId: '',
    toast: () => nothing,
  }),
  /** Their prices are never asked for. */
  bills: createOpenBills(),
};

/** The lines of a bill and nothing else. */
function BareBill() {
  const lineKeys = useStore(counter.bills, ({ shown }) => shown.lines.map(({ key }) => key));
  // splice shortens the shelf itself, so the change has to run once a press. On an empty shelf it
  // gives no product and the lines stay as they are.
  const addNext = () =>
    counter.bills.changeShown(({ lines }) => ({
      lines: [...lines, ...shelf.splice(0, 1).map((product) => newLine(product))],
    }));
  return (
    <CounterContext value={counter}>
      <Button title="Add" onPress={addNext} testID="add" />
      <FlatList data={lineKeys} renderItem={billRow} />
    </CounterContext>
  );
}

/** What the measuring scripts call in this page. */
const tools = {
  /** Leaves open bills at this browser's counter, each with its products; the first one is on screen. */
  keepBills(userId: string, branchId: string, bills: Product[][]): Promise<void> {
    // Bills are numbered from 1 in the order given: of three, number 1 is shown and 2 and 3 are
    // held. With none, a new bill 1 is shown.
    const [shown = newBill(1), ...held] = bills.map((products, index) => ({
      ...newBill(index + 1),
      lines: products.map((product) => newLine(product)),
    }));
    return saveBillDraft(userId, branchId, { shown, held });
  },
  fillShelf(products: Product[]): void {
    shelf = products;
  },
  parseCsv,
  papaparse: (text: string) => Papa.parse<string[]>(text, { skipEmptyLines: true }).data,
};

declare global {
  interface Window {
    tools: typeof tools;
  }
}
window.tools = tools;

const PAGES: Partial<Record<string, ComponentType>> = { BareInput, BareList, LaterList, AppList, BareBill };

/** The address names the yardstick behind its "?". */
function Yardstick() {
  // slice drops the "?", so ?BareInput gives BareInput. An unknown name finds nothing, and the
  // providers are drawn with no component inside.
  const Page = PAGES[window.location.search.slice(1)];
  return (
    <SafeAreaProvider>
      <PaperProvider theme={lightTheme}>{Page && <Page />}</PaperProvider>
    </SafeAreaProvider>
  );
}

registerRootComponent(Yardstick);
