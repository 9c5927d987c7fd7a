import type { ReactElement } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { FormLines, type LineTools } from '@/components/forms/FormLines';
import type { FormLine, FormLines as Lines } from '@/components/forms/useFormLines';
import { useLinePicking } from '@/components/forms/useLinePicking';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

interface ProductLine extends FormLine {
  product: Product | null;
}

/** A text that tells one correction or transfer from another for `useSavedOnce`, by its products. */
export function productsIn({ lines }: { lines: readonly ProductLine[] }): string {
  return lines.map(({ product }) => product?.id).join(' ');
}

interface StockLinesProps<Line extends ProductLine> {
  lines: Lines<Line>;
  emptyLine: () => Line;
  /** The fields to replace once a line is about another product: what they held no longer holds. */
  forget: Partial<Line>;
  /** What the branch has of a product, for its line; answers also when nothing can be loaded. */
  load: (productId: string) => Promise<Partial<Line>>;
  /** The field that is typed first of a line that has its product. */
  typedFirst: string;
  /** `goOn` is for the keyboard's own key in the last field. */
  children: (tools: LineTools<Line>, chooseProduct: () => void, goOn: () => void) => ReactElement;
  addTestID: string;
}

/** The lines of a form that moves or corrects stock, each about one product. */
export function StockLines<Line extends ProductLine>({
  lines,
  emptyLine,
  forget,
  load,
  typedFirst,
  children,
  addTestID,
}: StockLinesProps<Line>) {
  const t = useT();
  const { pickingFor, pickFor, finish, dismiss, goOnAfter } = useLinePicking(lines, {
    emptyLine,
    isPicked: ({ product }) => product !== null,
    typedFirst,
  });

  const pick = async (key: string, product: Product) => {
    lines.change(key, { ...forget, product });
    finish();
    const found = await load(product.id);
    // By now the line may be about another product.
    const isStill = (line: Line) => line.key === key && line.product?.id === product.id;
    lines.update((all) => all.map((line) => (isStill(line) ? { ...line, ...found } : line)));
  };

  return (
    <>
      <FormLines
        lines={lines}
        removedText={(_line, position) => t('stock.form.lineRemoved', { n: position })}
      >
        {(tools) =>
          children(
            tools,
            () => pickFor(tools.line.key),
            () => goOnAfter(tools.line.key),
          )
        }
      </FormLines>
      <AddRowButton
        title={t('stock.form.addLine')}
        onPress={() => lines.add(emptyLine())}
        testID={addTestID}
      />
      <ProductPicker
        visible={pickingFor !== null}
        onPick={(product) => void (pickingFor && pick(pickingFor, product))}
        onDismiss={dismiss}
      />
    </>
  );
}

interface LocationsMissingProps {
  title: string;
  body: string;
  onOpenLocations: () => void;
  testID?: string;
}

/** Says that the branch lacks the places that the form needs. Users who may add some get the way there. */
export function LocationsMissing({ title, body, onOpenLocations, testID }: LocationsMissingProps) {
  const t = useT();
  const { can } = useAuth();
  const open = { label: t('stock.form.openLocations'), onPress: onOpenLocations };
  return (
    <InfoNote
      tone="warning"
      title={title}
      action={can('inventory.locations.manage') ? open : undefined}
      testID={testID}
    >
      {body}
    </InfoNote>
  );
}
