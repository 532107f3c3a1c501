// What the friend service knows of the players: their pictures, ranks and countries.
#pragma once

class ingame_main;

struct Profiles {
  bool areAsked = false, areAwaited = false;
};

void askForProfiles(ingame_main& main);  // once in a match, also when it is shown anew before they come
