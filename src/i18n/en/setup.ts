/**
 * Labels and placeholders for an address form, in the `later` group; optional fields say so in the
 * label itself.
 */
export const setup = {
  address: {
    address: 'Address',
    line1: 'Address line 1',
    line2: 'Address line 2 (optional)',
    city: 'City / town',
    district: 'District (optional)',
    state: 'State',
    pin: 'PIN code',
    stateLocked: "A branch's state can't change.",
    notSet: 'not set',
    noAddress: 'No address yet',
    noneYet: 'none yet',
  },
};
