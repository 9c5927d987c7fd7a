/** The order in which an avatar picks its tone from a name. */
export const TONE_ORDER = ['green', 'teal', 'blue', 'indigo', 'rose', 'plum', 'slate'] as const;

export type ToneName = (typeof TONE_ORDER)[number];

interface Tone {
  container: string;
  onContainer: string;
}

/** Colours that tell areas and people apart; they carry no meaning of their own. */
export const tones: Record<'light' | 'dark', Record<ToneName, Tone>> = {
  light: {
    green: { container: '#D7F2E7', onContainer: '#04342C' },
    teal: { container: '#D5F0F0', onContainer: '#0B4545' },
    blue: { container: '#E3EEFA', onContainer: '#0C3A66' },
    indigo: { container: '#E6E8F8', onContainer: '#262F78' },
    rose: { container: '#FAE4EC', onContainer: '#6A0F35' },
    plum: { container: '#F1E6F7', onContainer: '#4A1D5C' },
    slate: { container: '#DCE6EC', onContainer: '#1C2A33' },
  },
  dark: {
    green: { container: '#085041', onContainer: '#C6F0DF' },
    teal: { container: '#0E4040', onContainer: '#BFEDED' },
    blue: { container: '#0E3556', onContainer: '#D2E6FA' },
    indigo: { container: '#262B54', onContainer: '#D6DAF7' },
    rose: { container: '#521630', onContainer: '#FCD3E0' },
    plum: { container: '#3F2650', onContainer: '#EBD5F5' },
    slate: { container: '#394954', onContainer: '#DCE6EC' },
  },
};
