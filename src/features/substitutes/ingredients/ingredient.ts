/** An active substance of medicines, under the names that labels use for it. */
export interface Ingredient {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  aliases: string[];
  /** Only those in use can be added to new compositions. */
  isActive: boolean;
}

/** The names in a text, one a line or separated by commas; each once, as it was written first. */
export function parseAliases(text: string | null | undefined): string[] {
  const names = new Map<string, string>();
  for (const name of (text ?? '').split(/[,\r\n]/).map((part) => part.trim())) {
    if (name && !names.has(name.toLowerCase())) names.set(name.toLowerCase(), name);
  }
  return [...names.values()];
}
