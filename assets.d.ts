/**
 * Lets TypeScript accept imports of pictures and fonts: a PNG gives React Native's image
 * reference, a WOFF2 file its address.
 */
declare module '*.png' {
  import type { ImageRequireSource } from 'react-native';

  const source: ImageRequireSource;
  // eslint-disable-next-line import/no-default-export
  export default source;
}

declare module '*.woff2' {
  const address: string;
  // eslint-disable-next-line import/no-default-export
  export default address;
}
