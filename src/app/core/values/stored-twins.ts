/**
 * Finds the stored row of each row that was sent, when a lost answer hasn't told which new ones were stored, and under which
 * keys. No stored row belongs to two. The rules are tried one after the other, so begin with the surest, such as an equal key.
 */
export function storedTwins<Sent, Stored>(
  sent: readonly Sent[],
  stored: readonly Stored[],
  ...rules: ((sent: Sent, stored: Stored) => boolean)[]
): Map<Sent, Stored> {
  const [twins, free] = [new Map<Sent, Stored>(), new Set(stored)];
  for (const fits of rules)
    for (const one of sent) {
      const twin = twins.has(one) ? undefined : [...free].find((other) => fits(one, other));
      if (twin && free.delete(twin)) twins.set(one, twin);
    }
  return twins;
}
