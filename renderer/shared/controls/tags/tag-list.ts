/** Tags travel as one text joined by commas, so a comma always ends a tag. */
export function withTags(tags: readonly string[], typed: string): string[] {
  const added = typed.split(',').map((tag) => tag.trim());
  return [...new Set([...tags, ...added.filter((tag) => tag !== '')])];
}
