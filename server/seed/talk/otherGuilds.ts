/**
 * Describes small side communities as plain data: a name, a short label, two colours, and the
 * conversations of each text channel. `channels` maps a channel name to its exchanges, and each
 * exchange is a list of lines in spoken order. In Slow Garden, `general` has four exchanges, the
 * first of them with three lines. Every guild has a `general` channel, and it comes first; object
 * keys keep the order in which they are written, unless a name is a plain whole number, which
 * would move to the front.
 */
interface OtherGuild {
  /**
   * Different for every entry in the list, so a guild can be told apart by it. Spaces are allowed,
   * unlike in the channel names below, which use lower case and hyphens.
   */
  name: string;
  /**
   * Written out by hand and not derived from the name: two capitals, the initials of the first two
   * words. "Left Bank Bikes" therefore has LB and not LBB.
   */
  letters: string;
  /**
   * Exactly two hex colours, which the tuple type enforces. In every entry the lighter one comes
   * first and the darker one second, so keep that order when adding a guild.
   */
  colors: readonly [string, string];
  /** Each text channel with its exchanges. */
  channels: Record<string, string[][]>;
}

/** The other guilds in the rail. The last four are in a folder. */
export const OTHER_GUILDS: OtherGuild[] = [
  {
    name: "Slow Garden",
    letters: "SG",
    colors: ["#d94a7b", "#8f2433"],
    channels: {
      general: [
        ["the peas are up", "already??", "they did not read the packet"],
        ["is this a weed", "everything is a weed if you're tired", "it's mint. so yes"],
        ["first frost on Friday, cover the lemons", "done", "the lemons have a blanket *and* a name"],
        ["compost reached 55 °C", "proud of you", "proud of the heap"],
      ],
      "seed-swap": [
        ["I have far too many runner beans", "I'll trade you marigolds", "deal, bring an envelope"],
        ['found a jar labelled "good ones"', "good what", "we'll know in June"],
      ],
      "what-ate-this": [
        ["round holes, only the young leaves", "flea beetle", "how do you always know"],
        ["the whole lettuce is gone. no stem, nothing", "that's not a slug, that's a neighbour"],
      ],
    },
  },
  {
    name: "Type Nerds",
    letters: "TN",
    colors: ["#c9a23f", "#6f8a2a"],
    channels: {
      general: [
        ["new specimen arrived", "smell it first", "*obviously*"],
        ["ligatures in code: only on weekends", "this is how the last group chat ended"],
        ["how many weights does a family need", "one more than it has"],
      ],
      "in-the-wild": [
        ["saw a bakery sign set in five typefaces", "and?", "and I bought bread out of respect"],
        ["the ferry timetable has an upside-down 8", "since 1994", "it's heritage now"],
      ],
      "kerning-help": [
        ["is `0` or `O` the wider one here", "yes"],
        ['my "Ty" looks like they had an argument', "minus forty and they'll make up"],
      ],
    },
  },
  {
    name: "Old Kitchen",
    letters: "OK",
    colors: ["#d9643a", "#8a6a2a"],
    channels: {
      general: [
        ["oven runs 15 degrees hot", "so it's an honest oven with ambitions"],
        ["sharpened every knife in the house", "how many plasters", "two"],
      ],
      bread: [
        ["the starter doubled in four hours", "what are you feeding it", "compliments"],
        ["today's loaf could stop a door", "croutons", "it's always croutons"],
      ],
      leftovers: [
        ["what do I do with two kilos of plums", "tart", "tart is always the answer"],
        ["nine egg whites, go", "meringue, then a lie-down"],
      ],
    },
  },
  {
    name: "Night Owls",
    letters: "NO",
    colors: ["#b43fd9", "#5a2a8f"],
    channels: {
      general: [
        ["I saw the sunrise from the wrong side again", "how was it", "loud. birds"],
        ["sleep is for the well organised", "good night", "good morning"],
      ],
      "what-are-you-reading": [
        ["chapter 17 and nobody has been honest with anybody yet", "so a family novel"],
        ["started a book with a map in the front", "see you in March"],
      ],
    },
  },
  {
    name: "Harbour Radio",
    letters: "HR",
    colors: ["#4fd1a5", "#1d7a5a"],
    channels: {
      general: [
        ["Sunday's slot is free", "two hours of sea shanties?", "one hour"],
        ["the studio kettle is audible on air", "listeners say it's their favourite presenter"],
      ],
    },
  },
  {
    name: "Clay Club",
    letters: "CC",
    colors: ["#e0844f", "#8a3f1d"],
    channels: {
      general: [
        ["kiln is cool enough to open", "did my jug survive", "it's a vase now"],
        ["new glaze test: meant to be blue", "it's a very confident brown"],
      ],
    },
  },
  {
    name: "Map Room",
    letters: "MR",
    colors: ["#4f6ff0", "#2a2f9e"],
    channels: {
      general: [
        ["the 1911 sheet shows a path through the marsh", "it is not there", "I know. I'm drying my socks"],
        ["next meeting on Monday", "I'll bring chairs"],
      ],
    },
  },
  {
    name: "Left Bank Bikes",
    letters: "LB",
    colors: ["#e05ad1", "#7a2a8f"],
    channels: {
      general: [
        ["repair evening moves to Wednesday", "good, my wheel is a taco"],
        ["forty flat kilometres on Sunday", "you said flat last time", "it averaged flat"],
      ],
    },
  },
];
