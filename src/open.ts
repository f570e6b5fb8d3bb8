// Everything that more than one room opens: dialogs, popouts, sheets and menus, each loaded when it first opens.
// This is the one file that may point anywhere.
export {};
