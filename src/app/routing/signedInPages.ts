/** Pages for signed-in users. This list is part of the signed-in chunk, so the sign-in form doesn't load it. */
export const pages = {
  discovery: () => import("@/features/discovery/DiscoveryPage"),
  mentions: () => import("@/features/inbox/RecentMentionsPage"),
  notifications: () => import("@/features/inbox/NotificationsPage"),
  premiumCallback: () => import("@/features/premium/PremiumCallbackPage"),
  saved: () => import("@/features/inbox/SavedMessagesPage"),
  you: () => import("@/features/profiles/YouPage"),
};
