/*
 * Checks how the week's text is worded, shown and read aloud. One sample answer serves all the
 * tests, which spread it and change only the fields they are about. The first test calls the text
 * functions directly; the others render the card with a fake server and press its controls.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { NativeModules } from 'react-native';

import { cashierWith, fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { BusinessNarrative } from './narrative';
import { NarrativeCard, spokenNarrative } from './NarrativeCard';
import { fallbackNote, figureValue, narrativeLabel, periodText } from './narrativeTexts';

/**
 * Both figures have the key `sales`, so a table row can't be told apart by that key alone. The
 * empty second paragraph must not leave a trace in the spoken text.
 */
const WEEK: BusinessNarrative = {
  source: 'Summary',
  asOf: '2026-03-10',
  headline: 'Net sales rose 4%',
  paragraphs: ['A good week.', ''],
  fallbackReason: 'NotRequested',
  figures: [
    { key: 'sales', label: 'Net sales', value: 1200, unit: 'Rupees' },
    { key: 'sales', label: 'Net sales before', value: 1100, unit: 'Rupees' },
  ],
  facts: { period: { from: '2026-03-03', to: '2026-03-09' } },
};

it('words figures by their unit, and says who wrote the text and why it was not an AI', () => {
  // "Miles" stands for a unit that the app doesn't know: the bare number is shown.
  const value = (unit: string) => figureValue({ key: '', label: '', value: 1, unit });
  expect(['Rupees', 'Percent', 'Days', 'Packs', 'Miles'].map(value)).toEqual([
    '₹1.00',
    '1%',
    '1 day',
    '1 packs',
    '1',
  ]);
  expect(narrativeLabel({ ...WEEK, source: 'Ai' })).toContain('AI-written');
  expect(fallbackNote(WEEK)).toBeNull();
  // The source decides first: a text by an AI gets no note, even with a reason beside it.
  expect(fallbackNote({ ...WEEK, source: 'Ai', fallbackReason: 'Timeout' })).toBeNull();
  expect(fallbackNote({ ...WEEK, fallbackReason: 'NotConfigured' })).toContain("isn't set up");
  expect(fallbackNote({ ...WEEK, fallbackReason: 'Timeout' })).toContain("wasn't available");
  expect(periodText({})).toBe('');
  expect(spokenNarrative(WEEK)).toBe('Net sales rose 4%. A good week.');
});

it('begins in English, asks again for Hindi, and opens the numbers', async () => {
  // The Hindi answer has null lists. The card's `= []` defaults only replace undefined, so this
  // also checks that the nulls are removed on the way in.
  const server = fakeServer(
    {
      'GET /api/v1/narratives/business': ({ path }) =>
        path.includes('language=hi')
          ? { ...WEEK, headline: 'नेट बिक्री 4% बढ़ी', paragraphs: null, figures: null }
          : WEEK,
    },
    cashierWith('ai.forecast', 'reports.view'),
  );
  // The app speaks Hindi here, yet the card has to ask for the English text first.
  await renderInApp(<NarrativeCard pulls={0} testID="week" />, { server, language: 'hi' });
  expect(await screen.findByText('Net sales rose 4%')).toBeOnTheScreen();
  fireEvent.press(screen.getByTestId('week-figures'));
  expect(screen.getByText('Net sales before')).toBeOnTheScreen();
  fireEvent.press(screen.getByText('हिन्दी'));
  expect(await screen.findByText('नेट बिक्री 4% बढ़ी')).toBeOnTheScreen();
});

it('says what to do on a phone that has no voice for the language', async () => {
  // The card tells a missing voice from other failures by `code`, not by the message.
  const speak = () => Promise.reject(Object.assign(new Error('No hi_IN'), { code: 'language_missing' }));
  Object.assign(NativeModules, { ZorvSpeak: { speak, stop: async () => {} } });
  const server = fakeServer(
    { 'GET /api/v1/narratives/business': () => WEEK },
    cashierWith('ai.forecast', 'reports.view'),
  );
  await renderInApp(<NarrativeCard pulls={0} testID="week" />, { server });
  fireEvent.press(await screen.findByText('Listen'));
  expect(await screen.findByText(/^This device has no voice for this language/)).toBeOnTheScreen();
});
