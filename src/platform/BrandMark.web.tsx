import type { BrandMarkProps } from './BrandMark';

/** Draws nothing in a browser: `public/index.html` shows the mark before the app runs. */
export function BrandMark(_props: BrandMarkProps) {
  return (
    <svg width={288} height={288}>
      <use href="#mark" />
    </svg>
  );
}
