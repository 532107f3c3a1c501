// A theme's trait: small ways in which its board behaves otherwise.
#pragma once

struct BoardHabits {
  bool colorsByOrder = false;        // pieces have the colour of their place in the order of turns
  bool lightsChoices = false;        // a block that may be chosen gets a light
  bool placesAsChosen = false;       // putting a piece somewhere ends its player's choice of a block
  bool resortsHideTreasure = false;  // a treasure for each grade
  const char* dropSound = "FX_Ingame_GiftStart";

  // When the map gives a block away:
  bool marksGift = true;       // the block is marked first
  bool fliesGift = false;      // a light flies there from the piece
  bool isGiftAwaited = false;  // and a charm's effect waits until the light has landed
  bool brightensGift = false;  // a darkened block becomes bright again
  bool givesByCoin = false;    // the map also gives blocks away for coins
};
