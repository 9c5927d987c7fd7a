/**
 * Reads null as absent all through an answer, as some servers write out what there is none of. Not for a record that is
 * sent back, nor where null says something of its own.
 */
export function withoutNulls<Answer>(answer: Answer): Answer {
  if (Array.isArray(answer)) return answer.map(withoutNulls) as Answer;
  if (typeof answer !== 'object' || answer === null) return answer;
  const given = Object.entries(answer).filter(([, value]) => value !== null);
  return Object.fromEntries(given.map(([name, value]) => [name, withoutNulls(value)])) as Answer;
}
