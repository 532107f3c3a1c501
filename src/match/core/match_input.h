// What the player at this device decides during a match. Each decision becomes one request to the server, and
// all that follows from it comes back as messages.
#pragma once

#include <cstdint>

class ingame_main;

class MatchInput {
 public:
  void OnDiceButton(float guageValue, bool isForce);
  void OnUseBuyout(bool need, int32_t blockID);
  void OnUseBetting(int32_t bettingType, int32_t blockID);  // 0: no bet; 1, 2: a small, a high one
  void OnPrisonBreak(bool byMoney);
  void OnUseLoan(bool use, int32_t subCharIndex);  // -1: without a change of characters
  void OnCrossBlock(bool enable);                  // the notice of a lucky or unlucky block has been read
  void OnExit(bool useRankShield, bool useMembershipPoint = false);

 private:
  ingame_main& main();
};
