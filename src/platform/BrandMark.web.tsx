import type { BrandMarkProps } from './BrandMark';

/** The app's mark, copied from `public/index.html`, which shows it before the app runs. */
export function BrandMark(_props: BrandMarkProps) {
  return (
    <svg width={288} height={288}>
      <use href="#mark" />
    </svg>
  );
}
