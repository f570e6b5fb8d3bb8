import { UserAreaPopout } from "@/features/account/UserAreaPopout";
import { OwnProfileCard } from "@/features/profiles/OwnProfileCard";

/** The user area's popout with the user's own profile. */
export function OwnUserPopout() {
  return <UserAreaPopout profile={<OwnProfileCard />} />;
}
