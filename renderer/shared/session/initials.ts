/** Letters that stand for a name: those in parentheses, else the first of each word, else the first two of the only one. */
export function initialsOf(name: string): string {
  const chosen = /\(([^)]+)\)/.exec(name)?.[1];
  if (chosen) return chosen;
  const words = name
    .replace(/\S+@\S+\.\S+/g, '')
    .replace(/[ -/:-@[-`{-~]/g, ' ')
    .trim()
    .split(/ +/);
  if (words.length === 1) return [...words[0]!].slice(0, 2).join('');
  return words.map((word) => [...word][0]).join('');
}
