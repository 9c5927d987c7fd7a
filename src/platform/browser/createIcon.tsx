import { lazy, Suspense, type ComponentProps } from 'react';

const LibraryIcon = lazy(async () => ({ default: (await import('./LibraryIcon')).LibraryIcon }));

type IconProps = ComponentProps<typeof LibraryIcon>;

/** Draws an icon by its name: at once where its outline is known, else with the library's large font. */
export function createIcon(outlines: Partial<Record<string, string>>) {
  return function Icon(props: IconProps) {
    const { name, size, color, testID } = props;
    const outline = outlines[name];
    if (!outline) {
      return (
        <Suspense fallback={null}>
          <LibraryIcon {...props} />
        </Suspense>
      );
    }
    return (
      <svg
        aria-hidden
        viewBox="0 0 24 24"
        width={size}
        height={size}
        fill={String(color)}
        data-testid={testID}
      >
        <path d={outline} />
      </svg>
    );
  };
}
