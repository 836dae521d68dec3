import { allContracts, contracts } from '../../../area';

export type Agreed = ReturnType<typeof agreedIn>;

function agreedIn(contract: (typeof allContracts)[number], index: number) {
  const hasTickets = contracts.includes(contract);
  // Carla's second contract counts tickets instead of hours, and her third has no bank.
  const inHours = index % 9 !== 1;
  const baseline = hasTickets ? (inHours ? 170 : 28) : [40, 80, 120, 1200.5][index % (inHours ? 4 : 3)];
  const bankMonths = index === 2 ? 0 : 6;
  return {
    ...contract,
    index,
    hasTickets,
    inHours,
    baseline,
    /** Number of months for which unused hours stay in the bank. */
    bankMonths,
    bankLimit: baseline * bankMonths,
    /** Id of the contract's first supplement, to which the closures belong. Each contract has two. */
    supplement: 1000001 + 2 * index,
  };
}

/** All contracts, with what was agreed about their months. */
export const agreements = allContracts.map(agreedIn);

/** Finds what was agreed for a contract, by its id or reference, with or without leading zeros. */
export const agreementOf = (contract: unknown): Agreed | undefined =>
  agreements.find(({ id }) => id === Number(contract));
