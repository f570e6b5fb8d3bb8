/**
 * Supplies the conversation texts for one community, sorted by subject into separate lists, plus
 * single remarks for the running simulation. In the conversation lists each inner array is one
 * exchange, with its lines in the order they are said and no speaker named. Braces hold
 * alternatives separated by bars: the line about the North, South or Harbour side offers 3 × 4 =
 * 12 wordings. The remarks are different: `startSimulation` sends them exactly as written, so
 * braces there would show up in the chat.
 */
export const TIDE_TALK = [
  ["anybody up?", "define up", "vertical, wet, happy", "one out of three"],
  [
    "{North|South|Harbour} side is {flat|clean|messy|surprisingly good} right now",
    "on my way",
    "bring {wax|coffee|a towel|the other fins}",
  ],
  [
    "Buoy {44|51|17}: {0.9|1.2|1.4|1.8|2.1} m at {8|9|11|13|14} s",
    "that's {more|less} than yesterday",
    "wind {offshore|cross-shore|nearly gone} until {eight|nine|ten}",
  ],
  [
    "who took the {green|blue|yellow} wetsuit from the shed",
    "me, it's drying",
    "it's been drying since {Tuesday|Sunday|March}",
  ],
  ["parking is full already", "at *five thirty*?", "there's a {yoga thing|swim race|film crew}"],
  [
    "Saw {two seals|a very confident otter|dolphins past the point} this morning",
    "pictures or it didn't happen",
    "my hands were busy surviving",
  ],
  ["does anyone have a {fin key|spare leash|9 inch single fin}", "shed, second drawer", "legend"],
  [
    "I dinged the {nose|tail|rail} again",
    "bring it over tonight, I have resin left",
    "you're a good person",
    "I'm a person with too much resin",
  ],
  ["Water felt like {9|11|12|14} °C", "so boots?", "boots, gloves, regrets"],
  [
    "best session of the {week|month|year}, no contest",
    "I left ten minutes before it got good, didn't I",
    "you always do",
  ],
  ["lift from the station at {5:15|5:40|6:00}?", "I have {one seat|two seats|a seat if you hold the board}", "deal"],
  ["the new sandbar is working", "shhh", "what sandbar", "exactly"],
  ["tide's too {high|low} until {seven|eight}", "breakfast first then", "say *pancakes* and I'm there", "pancakes"],
  ["reminder that the point has **rocks**", "my shin remembers"],
  ["forecast says 3 stars", "forecast always says 3 stars", "one day it'll be right and we'll be asleep"],
  [
    "lost a {black|white|red} leash near the steps",
    "found it!! leaving it on the fence",
    "this is why I love this place",
  ],
  ["rip is running hard by the pier today", "saw it, took the lift out", "that's not what it's for"],
  [
    "fog so thick I heard the sets before I saw them",
    "spooky",
    "best {three|four|five} waves of my life and no witnesses",
  ],
  ["somebody left a thermos on the wall", "green lid?", "green lid", "then it's mine and it's from {Monday|Friday}"],
  ["river mouth is brown after the rain", "giving it {two|three} days", "my ears thank you"],
  ["the webcam has a spider on it again", "how big is the swell", "about four legs"],
  ["first light is at {5:48|6:05|6:21} now", "stop making it earlier", "I only report the sun"],
  ["paddled out, sat, paddled in", "a classic", "seven out of ten, would sit again"],
  ["jellyfish by the {slipway|second groyne}", "the rude kind?", "the decorative kind"],
  ["swell is arriving early, it's already at the outer buoy", "moving my meeting", "moving my *dentist*"],
  ["took a beginner out today", "and?", "stood up on the second try. I hate them a little"],
];

/**
 * Groups in braces are not tied to each other, so every combination has to make sense: any of the
 * three board lengths must fit any of the three sanding times. A new choice that depends on an
 * earlier one would need an exchange of its own. Asterisks and backticks are message formatting
 * and belong to the text.
 */
export const BOARD_TALK = [
  [
    "Blank arrived. {9'2|9'6|10'0} and only slightly dented.",
    "the dent is character",
    "the dent is {40|60|80} minutes of sanding",
  ],
  ["how many layers on the {deck|bottom}?", "two of 6 oz, one of 4", "three if you land on your knees like Otis"],
  ["resin won't set, it's {8|10|11} °C in here", "heater under the *other* end", "mind the fumes please"],
  ["templates are in the shared folder now", "which one is the fish", "the one called `egg-final-2`"],
  ["fin box came out crooked", "nobody will see it", "I will **feel** it"],
  ["sanded through the weave again", "congratulations, you're a shaper now"],
];

/**
 * None of these lines has alternatives, so each exchange has a single wording. The length varies
 * from two lines to four, and the last line is usually the joke, which makes the order within an
 * exchange matter. Code that reads the list can't assume a fixed number of lines.
 */
export const OFF_TOPIC_TALK = [
  ["the bakery has a new cardamom thing", "how new", "four left"],
  ["does anybody know a plumber who answers the phone", "my cousin", "does he plumb", "he answers the phone"],
  ["finished the jigsaw. one piece missing", "check the dog", "the dog is not talking"],
  ["pub quiz on Thursday, we need somebody who knows football", "I know it exists", "you're in"],
  ["selling a bike, mostly rust", "which part isn't", "the bell"],
  ["I watched that lighthouse film", "and?", "I'm staying on land for a bit"],
  ["there's sand in my keyboard", "there's sand in my *toaster*"],
  ["library books are due and I've read the covers", "renew and pretend"],
];

/**
 * These exchanges tell one journey from the booking to the return, so their order matters too.
 * "The goat" as the answer about the house key only works after the second exchange has introduced
 * the animal, and the last one looks back on the whole trip. Insert new ones where they fit in
 * time.
 */
export const PORTUGAL_TALK = [
  ["ferry is booked, two cabins", "do the boards get a cabin", "the boards get the roof"],
  ["the house has a washing machine and a goat", "which one do we need to feed"],
  ["made it. 14 hours, one wrong turn", "it was a scenic wrong turn"],
  ["left-hander in front of the chapel, nobody on it", "don't post the name", "I can't pronounce the name"],
  ["who has the house key", "the goat"],
  ["home. everything I own is damp", "same time next year?"],
];

/**
 * Exchanges about a camping trip, again without alternatives. They don't refer to each other, so
 * one can be added or removed without touching the rest. Within an exchange the replies do build
 * on the line before, as with "sent" and "sent, with interest in biscuits".
 */
export const TRIP_TALK = [
  ["the campsite opens on the first", "do they still have the one hot shower", "they have one *warm* shower"],
  ["I've patched the big tent", "with what", "optimism and some tape"],
  ["fuel split comes to 18 each", "sent", "sent, with interest in biscuits"],
];

/** What people say by themselves while the platform runs. */
export const REMARKS = [
  "Wind just dropped. The flag on the pier is asleep.",
  "Three people out at the point, plenty of room.",
  "Sets are getting longer, counted six in the last one.",
  "Tide has turned.",
  "Coffee van is here early today ☕",
  "Harbour side is glassy, if anyone wants it easy.",
  "Out of the water, can't feel my feet, very happy.",
  "A seal just stole my spot in the line-up.",
  "Clouds are coming in from the west.",
  "Left some wax on the wall for whoever needs it.",
  "Car park is half empty again.",
  "One more and then I really have to go to work.",
];
