import { asciiDigits } from '@/format/typed';

import { isWord, numberValue } from './orderWords';
import { parseItem, type ParsedOrderItem } from './parseItem';

const AND_A_HALF = /(^|\s)(\S+)\s+(?:and\s+a\s+half|aur\s+aadha|और\s+आधा|आणि\s+अर्धा)(?=\s|$)/gi;
/** "Give me" in Hindi; its "do" is not the number two. */
const GIVE_ME = /(^|\s)(?:de\s+do|dedo|de\s+dijiye|दे\s+दो|दे\s+दीजिए|दे\s+दीजिये|दे)(?=\s|$)/gi;
const GLUED_UNIT =
  /(\d)(mg|mcg|ml|gm?|iu|x|strips?|tabs?|tablets?|caps?|capsules?|bottles?|goli|tubes?|pcs?)(?=\s|$|[,.;])/gi;
const GLUED_TIMES = /(^|\s)[x×](?=\d)/gi;
const BETWEEN_ITEMS = /[\n&+,;،।॥]/;

/** The medicines of a spoken order in English, Hindi or Marathi, in Latin letters or Devanagari. */
export function parseOrder(text: string | null | undefined): ParsedOrderItem[] {
  const order = asciiDigits((text ?? '').normalize('NFC'))
    .replace(AND_A_HALF, (said, start: string, word: string) => {
      const number = numberValue(word);
      return number === null ? said : `${start}${number + 0.5}`;
    })
    .replace(GIVE_ME, '$1')
    .replace(GLUED_UNIT, '$1 $2')
    .replace(GLUED_TIMES, '$1x ');

  const items = order.split(BETWEEN_ITEMS).flatMap(splitAtJoiningWords).map(parseItem);
  return withNames(items.filter(({ term, quantity, unit }) => term || quantity !== null || unit));
}

function splitAtJoiningWords(part: string): string[][] {
  const items: string[][] = [[]];
  for (const word of part.split(/\s+/).filter(Boolean)) {
    if (isWord('joining', word)) items.push([]);
    else items.at(-1)?.push(word);
  }
  return items;
}

/** An amount that was said for itself belongs to the medicine before it, or else to the one after it. */
function withNames(items: ParsedOrderItem[]): ParsedOrderItem[] {
  const named: ParsedOrderItem[] = [];
  const coming = [...items];
  for (let item = coming.shift(); item; item = coming.shift()) {
    const last = named.at(-1);
    const [next] = coming;
    const { text, quantity, unit } = item;
    if (!item.term && last?.quantity === null) {
      named.splice(-1, 1, { ...last, text: `${last.text} ${text}`, quantity, unit: unit ?? last.unit });
    } else if (!item.term && next?.term && next.quantity === null) {
      coming.splice(0, 1, { ...next, text: `${text} ${next.text}`, quantity, unit: next.unit ?? unit });
    } else {
      named.push(item);
    }
  }
  return named;
}
