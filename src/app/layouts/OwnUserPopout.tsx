import { UserAreaPopout } from "@/features/account/UserAreaPopout";
import { OwnProfileCard } from "@/features/profiles/OwnProfileCard";

/** The user area's popout with the own profile in it. */
export function OwnUserPopout() {
  return <UserAreaPopout profile={<OwnProfileCard />} />;
}
