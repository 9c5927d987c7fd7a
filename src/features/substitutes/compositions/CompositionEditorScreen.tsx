import { useState } from 'react';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { DangerZone } from '@/components/cards/DangerZone';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { SplitColumns } from '@/components/layout/Columns';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useDraft } from '@/data/useDraft';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { confirmComposition, fetchComposition, removeComposition, type Composition } from './composition';
import {
  changedLines,
  compositionRequest,
  compositionToForm,
  proposalToForm,
  lineFieldErrors,
  sameComposition,
  withIngredient,
  type CompositionErrors,
  type CompositionForm,
  type CompositionFormLine,
} from './compositionForm';
import { IngredientsAndRelease } from './IngredientsAndRelease';
import { ProductCard } from './ProductCard';
import { ProposalCard } from './ProposalCard';
import { canManageSubstitutes } from '../access';
import type { Ingredient } from '../ingredients/ingredient';
import { IngredientPicker } from '../ingredients/IngredientPicker';

/** A pharmacist confirms what a product contains; only then is it compared with others. */
export function CompositionEditorScreen(screen: ScreenProps<'CompositionEditor'>) {
  const t = useT();
  return canManageSubstitutes(useAuth()) ? (
    <LoadedEditor {...screen} />
  ) : (
    <LockedScreen
      title={t('substitutes.composition.lockedTitle')}
      body={t('substitutes.composition.lockedBody')}
      testID="composition-editor"
    />
  );
}

function LoadedEditor({ navigation, route }: ScreenProps<'CompositionEditor'>) {
  const { api } = useAuth();
  const { productId } = route.params;
  const page = useScreenData(async () => {
    const [product, composition] = await Promise.all([
      fetchProduct(api, productId),
      fetchComposition(api, productId),
    ]);
    return { product, composition };
  }, [productId]);
  useHeaderTitle(navigation, page.data?.product.name);

  if (!page.data)
    return <DataScreen testID="composition-editor" query={page} skeleton="form" maxWidth="form" />;
  return <CompositionEditor query={page} {...page.data} navigation={navigation} route={route} />;
}

interface CompositionEditorProps extends ScreenProps<'CompositionEditor'> {
  query: Omit<ScreenQuery<{ composition: Composition | null }>, 'setData'>;
  product: Product;
  /** What is confirmed now. */
  composition: Composition | null;
}

const NO_PROBLEMS: CompositionErrors = { lines: {} };

function CompositionEditor({ query, product, composition, navigation, route }: CompositionEditorProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const draft = useDraft(composition, compositionToForm, query);
  const { base, fields: form, isChanged, change, save: confirming } = draft;
  const { lines } = form;
  const isDirty = isChanged && !sameComposition(form, compositionToForm(base));
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isDirty);
  const [problems, setProblems] = useState(NO_PROBLEMS);
  /** What the server said of the lines, by their keys: others may have gone since. */
  const [refused, setRefused] = useState<ReturnType<typeof lineFieldErrors<string | undefined>>>({});
  const [timesChecked, setTimesChecked] = useState(0);
  const [picking, setPicking] = useState<CompositionFormLine | null>(null);

  const edit = (changes: Partial<CompositionForm>) => {
    setProblems(NO_PROBLEMS);
    change(changes);
  };

  const pick = (picked: Ingredient) => {
    setPicking(null);
    if (picking) {
      edit({ lines: lines.map((line) => (line.key === picking.key ? withIngredient(line, picked) : line)) });
    }
  };

  const leave = (said: string) => {
    show(said, { tone: 'success' });
    allowLeave();
    leaveForm({ navigation, route });
  };

  const confirm = async () => {
    const { body, errors } = compositionRequest(form, base?.version);
    setProblems(errors ?? NO_PROBLEMS);
    setTimesChecked(timesChecked + 1);
    if (!body) return;
    setRefused({});
    const confirmed = await confirming.run(() =>
      confirmComposition(api, product.id, body).catch((error: Error) => {
        setRefused(lineFieldErrors(fieldErrors(error), lines));
        throw error;
      }),
    );
    if (confirmed) leave(t('substitutes.composition.confirmed'));
  };

  const removal = useRecordAction({
    send: (_asked: Composition, { idempotencyKey }) => removeComposition(api, product.id, idempotencyKey),
    latest: async (asked: Composition) => (await query.reload())?.composition ?? asked,
    onDone: () => leave(t('substitutes.composition.removed')),
    outcome: () => composition === null,
    byWhomever: true,
  });

  const isUpToDate = base !== null && !isDirty && base.matchable && !base.sourceTextChanged;
  const isRefusedInLines = Object.keys(refused).length > 0;

  return (
    <DataScreen
      testID="composition-editor"
      query={query}
      maxWidth="splitForm"
      footer={
        <StickyActionBar>
          <AppButton
            large
            icon="check-decagram-outline"
            title={t(base ? 'substitutes.composition.confirmAgain' : 'substitutes.composition.confirm')}
            loading={confirming.busy}
            disabled={isUpToDate}
            onPress={() => void confirm()}
            testID="composition-confirm"
          />
        </StickyActionBar>
      }
    >
      {() => (
        <>
          <FormError
            message={
              problems.form ??
              (isRefusedInLines
                ? t('substitutes.composition.linesNeedAttention')
                : formMessage(confirming.error))
            }
            testID="composition-error"
          />
          <SplitColumns
            shares={[2, 3]}
            left={<ProductCard product={product} composition={composition} navigation={navigation} />}
            right={
              <>
                <ProposalCard
                  product={product}
                  isConfirmed={composition !== null}
                  onUse={(proposal) => {
                    edit(proposalToForm(proposal, form));
                    setRefused({});
                    confirming.setError(null);
                  }}
                />
                <IngredientsAndRelease
                  form={form}
                  onChange={edit}
                  problems={problems}
                  timesChecked={timesChecked}
                  refused={{
                    lines: { ...refused, ...changedLines(confirming.error) },
                    releaseType: fieldErrors(confirming.error).releaseType,
                  }}
                  onPick={setPicking}
                />
                {base && (
                  <DangerZone>
                    <Text variant="bodyMedium">{t('substitutes.composition.removeHint')}</Text>
                    <AppButton
                      variant="destructive"
                      icon="delete-outline"
                      title={t('substitutes.composition.removeButton')}
                      onPress={() => removal.ask(base)}
                      testID="composition-remove"
                    />
                  </DangerZone>
                )}
              </>
            }
          />
          <IngredientPicker
            visible={picking !== null}
            initialSearch={picking?.ingredientName || picking?.proposedName || ''}
            onPick={pick}
            onDismiss={() => setPicking(null)}
          />
          <ConfirmDialog
            {...removal.dialog}
            destructive
            title={t('substitutes.composition.removeTitle')}
            message={t('substitutes.composition.removeMessage', { name: product.name })}
            confirmLabel={t('substitutes.composition.remove')}
            confirmTestID="composition-remove-confirm"
          />
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
