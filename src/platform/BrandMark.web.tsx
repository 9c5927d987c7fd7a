import type { BrandMarkProps } from './BrandMark';

/** `public/index.html` has the mark, and shows it before the app runs. */
export function BrandMark(_props: BrandMarkProps) {
  return (
    <svg width={288} height={288}>
      <use href="#mark" />
    </svg>
  );
}
