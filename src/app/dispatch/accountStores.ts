/** Every store that holds an account's data. They are emptied when the account changes. */
export const accountStores: readonly { reset(): void }[] = [];
