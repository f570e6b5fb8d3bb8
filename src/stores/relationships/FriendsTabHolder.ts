/** Makes the friends page open on its "Pending" tab once, after a notification about a friend request. */
export const FriendsTabHolder = {
  opensOnPending: false,

  reset(): void {
    this.opensOnPending = false;
  },
};
