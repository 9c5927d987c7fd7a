/*
 * Adds a document to the library or edits one, for users who may manage documents. The route's id
 * decides which: with an id the document is loaded first, without one the form starts from null.
 * The form mounts once that load is done and keeps what is typed in a draft, which knows the
 * starting document, the changed fields and the state of saving. Submitting creates or saves,
 * lifts the guard against leaving and then leaves the form; a failed save keeps the user and the
 * typed text where they are.
 */
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { FormGrid } from '@/components/layout/FormGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  canManageDocuments,
  createDocument,
  EVERY_BRANCH,
  fetchDocument,
  fieldsOf,
  inputOf,
  isComplete,
  MAX_CONTENT,
  MAX_SOURCE,
  MAX_TITLE,
  saveDocument,
  type Document,
} from './document';
import { charactersText, formatOptions, kindOptions } from './documentTexts';
import { NoAccess } from './NoAccess';

/**
 * The text inputs in the order they stand on the form. Each input passes its own name to field,
 * followed by the name of the next one if there is one, so a change of order must be made in both
 * places.
 */
const TEXT_FIELDS = ['title', 'sourceName', 'content'] as const;
/**
 * Keeps the text box usable when empty and stops a long document from stretching the page without
 * end.
 */
const TEXT_HEIGHT = { minHeight: 200, maxHeight: 360 };

/**
 * The check comes before LoadedForm mounts, so a user without the right neither loads a document
 * nor starts a draft.
 */
export function DocumentFormScreen(screen: ScreenProps<'DocumentForm'>) {
  return canManageDocuments(useAuth()) ? <LoadedForm {...screen} /> : <NoAccess testID="document-form" />;
}

function LoadedForm({ navigation, route }: ScreenProps<'DocumentForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  // The result is wrapped in an object so that a new document, { document: null }, still counts as
  // loaded. A bare null would look like a load that has not finished, and the form would not
  // appear.
  const page = useScreenData(async () => ({ document: id ? await fetchDocument(api, id) : null }), [id]);
  useHeaderTitle(navigation, id ? page.data?.document?.title : t('documents.form.add'));

  // Holds the form back until the data is there, so that the draft starts from the loaded document
  // and not from an empty one.
  if (!page.data) return <DataScreen testID="document-form" query={page} skeleton="form" maxWidth="form" />;
  return <DocumentForm query={page} document={page.data.document} navigation={navigation} route={route} />;
}

interface DocumentFormProps extends Pick<ScreenProps<'DocumentForm'>, 'navigation' | 'route'> {
  /**
   * Lets the form show the state of the load and repeat it; the form does not write the loaded
   * data.
   */
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  document: Document | null;
}

/** A new document, or changes to one of the library. */
function DocumentForm({ query, document, navigation, route }: DocumentFormProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Here base is the document that changes are measured against, null for a new one, and fields
  // are the values on screen. An entry in changes is undefined while that field is unchanged.
  const { base, fields, changes, isChanged, change, save } = useDraft(document, fieldsOf, {
    reload: query.reload,
    maybeSaved: t('documents.form.maybeSaved'),
    // Names what is being created by its trimmed title: typing " Cold chain " gives "document Cold
    // chain". An existing document gives an empty string.
    about: (typed) => (document ? '' : `document ${typed.title.trim()}`),
  });
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const { faultOf, field } = useFieldFaults(save.error, TEXT_FIELDS);
  const { title, kind, branchId, sourceName, format, content } = fields;
  // Text and format count as one: changing either sends both. Changing the title alone leaves both
  // out of the request, and the message afterwards then speaks of saved details, not of saved
  // text.
  const isNewText = changes.content !== undefined || changes.format !== undefined;

  const submit = async () => {
    const input = inputOf(fields);
    const text = { format, content };
    // A new document always sends its text, along with the key that the save hands over; changes
    // to an existing one go out without that key. The result is true for saved changes and the new
    // document for a created one.
    const saved = await save.run<Document | true>((key) =>
      base
        ? saveDocument(api, base, isNewText ? { ...input, ...text } : input)
        : createDocument(api, { ...input, ...text }, key),
    );
    // Nothing came back, so the form stays open with what was typed. The error is shown above the
    // cards and at the fields it concerns.
    if (!saved) return;
    // Must come before leaveForm: the draft still differs from its base, and the guard would
    // otherwise hold the user back after a successful save.
    allowLeave();
    if (saved === true) {
      show(t(isNewText ? 'documents.form.savedText' : 'documents.form.saved'));
      leaveForm({ navigation, route });
    } else {
      show(t('documents.form.added'), { tone: 'success' });
      // A new document opens on its own page, found by the id the server gave it.
      leaveForm({ navigation, route }, 'DocumentDetail', { id: saved.id });
    }
  };

  // Saving needs complete fields, and for an existing document also a change. The note on a new
  // revision follows the content alone, so switching just the format does not bring it up.
  return (
    <DataScreen
      testID="document-form"
      query={query}
      maxWidth="form"
      footer={
        <StickyActionBar>
          <AppButton
            large
            icon={base ? 'content-save-outline' : 'file-plus-outline'}
            title={t(base ? 'documents.form.save' : 'documents.form.add')}
            loading={save.busy}
            disabled={!isComplete(fields) || (base !== null && !isChanged)}
            onPress={() => void submit()}
            testID="document-save"
          />
        </StickyActionBar>
      }
    >
      {() => (
        <>
          <InfoNote
            tone="warning"
            title={t('documents.form.whatToAdd')}
            testID="document-notice"
            textTestID="document-notice-text"
          >
            {t('documents.notice')}
          </InfoNote>
          <FormError message={formMessage(save.error)} testID="document-form-error" />
          <AppCard title={t('documents.form.document')} icon="file-document-outline">
            <AppTextInput
              {...field('title', 'sourceName')}
              label={t('documents.form.title')}
              value={title}
              onChangeText={(typed) => change({ title: typed })}
              maxLength={MAX_TITLE}
              testID="document-title"
            />
            <ChoiceChips
              label={t('documents.form.kind')}
              value={kind}
              options={kindOptions()}
              onChange={(chosen) => change({ kind: chosen })}
              error={faultOf('kind')}
              testID="document-kind"
            />
            <FormGrid>
              <BranchField
                document={base}
                value={branchId}
                onChange={(chosen) => change({ branchId: chosen })}
                error={faultOf('branchId')}
              />
              <AppTextInput
                {...field('sourceName', 'content')}
                label={t('documents.form.from')}
                helper={t('documents.form.fromHelper')}
                value={sourceName}
                onChangeText={(typed) => change({ sourceName: typed })}
                maxLength={MAX_SOURCE}
                testID="document-source"
              />
            </FormGrid>
          </AppCard>
          <AppCard
            title={t('documents.form.text')}
            subtitle={t('documents.form.textSubtitle')}
            icon="text-box-outline"
          >
            <SegmentedField
              label={t('documents.form.format')}
              value={format}
              options={formatOptions()}
              onChange={(chosen) => change({ format: chosen })}
              testID="document-format"
            />
            <AppTextInput
              {...field('content')}
              multiline
              numberOfLines={12}
              textAlignVertical="top"
              textStyle={TEXT_HEIGHT}
              label={t('documents.form.text')}
              helper={t(`documents.form.textHelper${format === 'Markdown' ? 'Markdown' : ''}`, {
                characters: charactersText(content.length),
                max: formatQuantity(MAX_CONTENT),
              })}
              value={content}
              onChangeText={(typed) => change({ content: typed })}
              maxLength={MAX_CONTENT}
              testID="document-content"
            />
            {base && changes.content !== undefined && (
              <InfoNote compact>{t('documents.form.newRevision')}</InfoNote>
            )}
          </AppCard>
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}

interface BranchFieldProps {
  document: Document | null;
  /**
   * Either a branch's id or EVERY_BRANCH, which is an ordinary choice in the list.
   */
  value: string;
  onChange: (branchId: string) => void;
  error?: string;
}

/** Where the document applies. A branch in which the user has nothing to do stays on offer for its own document. */
function BranchField({ document, value, onChange, error }: BranchFieldProps) {
  const t = useT();
  const { branches } = useAuth();
  // Tells whether the current value is among the usual options. If the user has branches A and B
  // and the document belongs to C, this is false and C is added as a last option, under the
  // document's branch name or a general label if that is missing. Without it the field would hold
  // a value that no option matches.
  const isListed = value === EVERY_BRANCH || branches.some((branch) => branch.branchId === value);
  return (
    <SelectField
      label={t('documents.form.appliesTo')}
      value={value}
      options={[
        { value: EVERY_BRANCH, label: t('documents.form.everyBranch') },
        ...branches.map((branch) => ({ value: branch.branchId, label: branch.name })),
        ...(isListed ? [] : [{ value, label: document?.branchName || t('documents.scope.oneBranch') }]),
      ]}
      onChange={onChange}
      error={error}
      testID="document-branch"
    />
  );
}
