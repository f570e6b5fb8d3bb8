/** Makes the friends page open on its requests the next time it is shown. */
export const FriendsTabHolder = {
  opensOnPending: false,

  reset(): void {
    this.opensOnPending = false;
  },
};
