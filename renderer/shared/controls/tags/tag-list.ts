export function withTags(tags: readonly string[], typed: string, mayHoldCommas = false): string[] {
  const added = (mayHoldCommas ? [typed] : typed.split(',')).map((tag) => tag.trim());
  return [...new Set([...tags, ...added.filter((tag) => tag !== '')])];
}
