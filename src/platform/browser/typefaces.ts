import hindiRegular from '@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari-400-normal.woff2';
import hindiMedium from '@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari-500-normal.woff2';
import hindiBold from '@fontsource/noto-sans-devanagari/files/noto-sans-devanagari-devanagari-700-normal.woff2';
import latinRegular from '@fontsource/roboto/files/roboto-latin-400-normal.woff2';
import latinMedium from '@fontsource/roboto/files/roboto-latin-500-normal.woff2';
import latinBold from '@fontsource/roboto/files/roboto-latin-700-normal.woff2';
import rareRegular from '@fontsource/roboto/files/roboto-latin-ext-400-normal.woff2';
import rareMedium from '@fontsource/roboto/files/roboto-latin-ext-500-normal.woff2';
import rareBold from '@fontsource/roboto/files/roboto-latin-ext-700-normal.woff2';

const LATIN = 'U+0000-00FF, U+0131, U+0152-0153, U+2000-206F, U+20AC, U+2122, U+2191, U+2193, U+2212';
/** The rupee sign comes with the rarer letters. */
const RARE_LATIN = 'U+0100-0130, U+0132-0151, U+0154-02BA, U+1E00-1E9F, U+20B9';
const DEVANAGARI = 'U+0900-097F, U+1CD0-1CF9, U+200C-200D, U+25CC, U+A830-A839, U+A8E0-A8FF';

/** A browser fetches a file when a page has one of its letters, and draws them in a face of its own until then. */
const face = (family: string, weight: number, file: string, letters: string) => `@font-face {
  font-family: "${family}";
  font-weight: ${weight};
  font-display: swap;
  src: url("${file}") format("woff2");
  unicode-range: ${letters};
}`;

/** The fonts that Android has by itself and a browser has to load. */
export const TYPEFACES = [
  face('Roboto', 400, latinRegular, LATIN),
  face('Roboto', 500, latinMedium, LATIN),
  face('Roboto', 700, latinBold, LATIN),
  face('Roboto', 400, rareRegular, RARE_LATIN),
  face('Roboto', 500, rareMedium, RARE_LATIN),
  face('Roboto', 700, rareBold, RARE_LATIN),
  face('Noto Sans Devanagari', 400, hindiRegular, DEVANAGARI),
  face('Noto Sans Devanagari', 500, hindiMedium, DEVANAGARI),
  face('Noto Sans Devanagari', 700, hindiBold, DEVANAGARI),
].join('\n');
