interface ClientHints {
  brands?: { brand: string }[];
  platform?: string;
}

const { brands = [], platform }: ClientHints =
  (navigator as Navigator & { userAgentData?: ClientHints }).userAgentData ?? {};

/** Browsers list an invented brand among the real ones, to keep sites from relying on the list. */
const browser = brands.find(({ brand }) => !/not.*brand|chromium/i.test(brand));

export const device: { brand?: string; model?: string } = {
  brand: browser?.brand ?? 'Browser',
  model: platform,
};
