/** Commands use the name inside a macro, so it keeps to what a macro's name may hold. */
export const macroNameOf = (typed: string): string => typed.toUpperCase().replace(/[^A-Z0-9_]/g, '');
