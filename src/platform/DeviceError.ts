/** A failure of a device or its system. Callers may choose their own words by its code. */
export class DeviceError extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}
