import { useState } from 'react';

import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { printA4 } from '@/devices/printing/devicePrinter';
import { t } from '@/i18n/translate';
import { openShareSheet } from '@/platform/shareSheet';
import { useAuth } from '@/session/useAuth';

type Way = 'print' | 'share';

/** Android hands a text to another app only up to some 250,000 signs, and less when the phone is busy. */
const LONG_TEXT = 200_000;

/**
 * Prints a report as an A4 page, or shares it as a CSV file. One at a time; `error` says what went wrong with
 * the latest, as long as the page shows the same (`about`). The titles name files and print jobs, and stay English.
 */
export function useReportFile(about: string) {
  const { api } = useAuth();
  const { run, busy, error } = useAction();
  const [{ way, sentAbout }, setSent] = useState({ way: 'print' as Way, sentAbout: about });

  const send = (next: Way, path: string, title: string) =>
    run(async () => {
      setSent({ way: next, sentAbout: about });
      const text = await api.get<string>(path, { raw: true });
      await (next === 'print' ? printA4(text, title) : shareFile(text, title));
    });

  return {
    print: (path: string, title: string) => send('print', path, title),
    share: (path: string, title: string) => send('share', path, title),
    printing: busy && way === 'print',
    sharing: busy && way === 'share',
    error: sentAbout === about ? error : null,
  };
}

async function shareFile(text: string, title: string): Promise<void> {
  const { failure } = await outcomeOf(() => openShareSheet(text, title));
  if (!failure) return;
  throw text.length > LONG_TEXT ? new Error(t('reports.files.tooLong')) : failure;
}
