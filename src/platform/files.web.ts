/*
 * Lets the user pick a file in the browser and gives it as text, or as Base64 for an allowed
 * workbook. The first bytes decide which it is, not the file's name. A file over 4 MB or one that
 * isn't text ends in a `DeviceError`, and no file gives null.
 */
import { chooseFile } from './chooseFile';
import { DeviceError } from './DeviceError';
import type { FilesModule } from './nativeModules';
import { readAsBase64 } from './readAsBase64';

const MAX_BYTES = 4 * 1024 * 1024;
/** The first bytes of an .xlsx file and of the .xls files of all times. */
const WORKBOOK = /^(?:50 4b 03 04|d0 cf 11 e0|09 0[024] 0[46] 00)$/;

const browserFiles: FilesModule = {
  async pickText({ mimeTypes, allowSheets }) {
    const extensions = allowSheets ? ['.csv', '.xlsx', '.xls'] : ['.csv'];
    const file = await chooseFile([...mimeTypes, ...extensions].join());
    if (!file) return null;
    if (file.size > MAX_BYTES) throw new DeviceError('too_large', `${file.name} is larger than 4 MB`);

    const bytes = new Uint8Array(await file.arrayBuffer());
    if (allowSheets && isWorkbook(bytes)) return { name: file.name, base64: await readAsBase64(file) };
    const text = decode(bytes);
    // UTF-16 is decoded by now, so the zero bytes of its plain letters don't count here.
    if (isWorkbook(bytes) || text.includes('\0')) {
      throw new DeviceError('not_text', `${file.name} is not a text file`);
    }
    return { name: file.name, text };
  },
};

function isWorkbook(bytes: Uint8Array): boolean {
  const beginning = Array.from(bytes.subarray(0, 4), (byte) => byte.toString(16).padStart(2, '0'));
  return WORKBOOK.test(beginning.join(' '));
}

/** Spreadsheet programs save "Unicode text" in UTF-16, and still some CSV files in the character set of Windows. */
function decode(bytes: Uint8Array): string {
  const [first, second] = bytes;
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes);
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes);
  try {
    // Without `fatal`, broken UTF-8 would turn into replacement characters, and Windows-1252 would
    // never get its turn.
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

export function filesModule(): FilesModule {
  return browserFiles;
}
