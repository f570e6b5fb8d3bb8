const ADJECTIVES = ["Amber", "Brisk", "Clever", "Gentle", "Lucky", "Merry", "Nimble", "Quiet", "Steady", "Sunny"];
const NOUNS = ["Badger", "Beacon", "Comet", "Courier", "Falcon", "Heron", "Lantern", "Otter", "Pigeon", "Sparrow"];

const pick = (words: string[]) => words[Math.floor(Math.random() * words.length)];

export const createWebhookName = () => `${pick(ADJECTIVES)} ${pick(NOUNS)}`;
