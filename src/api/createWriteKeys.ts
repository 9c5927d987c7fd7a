import { newId } from '../platform/newId';

interface Write {
  method: string;
  path: string;
  /** What else tells it from other writes: the body, and in whose name and for which branch it is sent. */
  said: string;
  /** The write's own key, where it brings one. */
  key?: string;
}

/** Up to the first id, which follows a plural: "/suppliers/7" is what "/suppliers/7/activate" is about. */
const RECORD = /^.*?s\/[^/]*[^s/](?=\/|$)/;

/**
 * Gives each write an idempotency key, which it keeps until it is answered. So a browser's own repetition and the
 * person's next press are the same write to the server, which does it once.
 */
export function createWriteKeys() {
  const unanswered = new Map<string, { key: string; about: string }>();

  return {
    begin({ method, path, said, key: ownKey }: Write): string {
      const sentence = `${method} ${path} ${said}`;
      // What has no id yet is one of many, but what is put in place is there once.
      const about = RECORD.exec(path)?.[0] ?? (method === 'POST' ? sentence : path);
      const key = ownKey ?? unanswered.get(sentence)?.key ?? newId();
      // After another write about the same record, the same words are meant anew: closed, opened, closed.
      for (const [other, write] of unanswered) if (write.about === about) unanswered.delete(other);
      unanswered.set(sentence, { key, about });
      return key;
    },

    answered(key: string): void {
      for (const [sentence, write] of unanswered) if (write.key === key) unanswered.delete(sentence);
    },
  };
}
