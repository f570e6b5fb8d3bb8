/** Pages that open only when signed in. They stand in the signed-in chunk, so that the sign-in form needn't know their files. */
export const pages = {
  discovery: () => import("@/features/discovery/DiscoveryPage"),
  mentions: () => import("@/features/inbox/RecentMentionsPage"),
  notifications: () => import("@/features/inbox/NotificationsPage"),
  premiumCallback: () => import("@/features/premium/PremiumCallbackPage"),
  saved: () => import("@/features/inbox/SavedMessagesPage"),
  you: () => import("@/features/profiles/YouPage"),
};
