/** Alma's past conversations, by friend. */
export const FRIEND_TALK = {
  wren: [
    ["can I borrow your long lens", "if you bring it back with the cap", "no promises about the cap"],
    ["got a good one of you on Sunday", "standing or falling", "both, it's a series"],
  ],
  otis: [
    ["did you take my good pen", "define take", "..."],
    ["I'm ten minutes late", "so twenty", "so twenty"],
    ["steps or slipway tomorrow?", "steps"],
  ],
  pell: [
    ["single fin or two plus one?", "single. keep it simple", "brave"],
    ["what colour for the rails", "surprise me", "you'll regret that"],
  ],
  tomas: [
    ["is 13 seconds a lot", "it's the difference between a wave and a rumour"],
    ["which tide table do you use", "the harbour's, plus twenty minutes"],
  ],
  juno: [
    ["you around?", "always", "coffee?", "always"],
    ["home safe?", "yes, thanks for driving", "any time"],
    ["what was that song in the car", "no idea, but it goes *da da daaa*", "helpful"],
    ["my leash is in your boot", "so is everything else you own"],
  ],
  mira: [
    ["sketched the point from the wall today", "show me!", "when it stops looking like soup"],
    ["are you free on Saturday", "after the clean-up, yes"],
  ],
};
