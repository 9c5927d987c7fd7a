import type { Language } from '@/i18n/languages';

/** How often a customer comes, and when they last did, both in days. */
export const VISITS: Record<Language, (gap: number, sinceLast: number) => string> = {
  en: (gap, sinceLast) => {
    const last = sinceLast === 1 ? 'last came yesterday' : `last came ${sinceLast} days ago`;
    return `Usually comes every ${gap === 1 ? 'day' : `${gap} days`}; ${sinceLast === 0 ? 'came today' : last}.`;
  },
  hi: (gap, sinceLast) => {
    const last = sinceLast === 1 ? 'पिछली बार कल आए थे' : `पिछली बार ${sinceLast} दिन पहले आए थे`;
    return `आम तौर पर ${gap === 1 ? 'रोज़' : `हर ${gap} दिन में`} आते हैं; ${sinceLast === 0 ? 'आज आए थे' : last}।`;
  },
};
