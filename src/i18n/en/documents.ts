/**
 * Exports an empty object, so it contributes no English document texts.
 */
export const documents = {};
