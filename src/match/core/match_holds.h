// What keeps the clock of a turn, the roll button, the money or a popup waiting. Reached by `main.notes<MatchHolds>()`.
#pragma once

struct MatchHolds {
  bool _bUsePlayerTurnLimiTime = true;   // false: a turn may last for ever
  bool IsPausedByImprintCenter = false;  // the clock stands while that alert is seen
  bool _isWaitChangedCharacter = false;  // no money flies while characters are swapped
  bool _isFinishCrystalAnimation =
      true;                     // false: offers and buffs wait until the ice city's crystal has burst
  bool isMapPanelOpen = false;  // the roll button stays locked
};
