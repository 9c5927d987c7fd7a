import { useState, type ReactElement } from 'react';

import { InfoNote } from '@/components/feedback/InfoNote';
import { AddRowButton } from '@/components/forms/AddRowButton';
import { FormLines, type LineTools } from '@/components/forms/FormLines';
import type { FormLine, FormLines as Lines } from '@/components/forms/useFormLines';
import { ProductPicker } from '@/features/catalog/picker/ProductPicker';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

interface ProductLine extends FormLine {
  product: Product | null;
}

interface StockLinesProps<Line extends ProductLine> {
  lines: Lines<Line>;
  emptyLine: () => Line;
  /** What no longer holds once a line is about another product. */
  forget: Partial<Line>;
  /** What the branch has of a product, for its line; answers also when nothing can be loaded. */
  load: (productId: string) => Promise<Partial<Line>>;
  children: (tools: LineTools<Line>, chooseProduct: () => void) => ReactElement;
  addTestID: string;
}

/** The lines of a form that moves or corrects stock, each about one product. */
export function StockLines<Line extends ProductLine>({
  lines,
  emptyLine,
  forget,
  load,
  children,
  addTestID,
}: StockLinesProps<Line>) {
  const t = useT();
  const [pickingFor, setPickingFor] = useState<string | null>(null);

  const pick = async (key: string, product: Product) => {
    setPickingFor(null);
    lines.change(key, { ...forget, product });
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
        {(tools) => children(tools, () => setPickingFor(tools.line.key))}
      </FormLines>
      <AddRowButton
        title={t('stock.form.addLine')}
        onPress={() => lines.add(emptyLine())}
        testID={addTestID}
      />
      <ProductPicker
        visible={pickingFor !== null}
        onPick={(product) => void (pickingFor && pick(pickingFor, product))}
        onDismiss={() => setPickingFor(null)}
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

/** Says that the form needs places which the branch doesn't have yet, with the way there for who may add them. */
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
