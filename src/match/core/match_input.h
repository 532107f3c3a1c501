// What the player at this device decides during a match. Each decision becomes one request to the server, and
// all that follows from it comes back as messages. Views hand it in, so all of this works on a const match.
#pragma once

#include <cstdint>

#include "engine/event.h"
#include "engine/routine.h"

class ingame_main;

class MatchInput {
 public:
  explicit MatchInput(ingame_main& main) : main_(main) {}

  void OnDiceButton(float gaugeValue, bool isForce) const;
  void OnUseBuyout(bool need, int32_t blockID) const;
  void OnUseBetting(int32_t bettingType, int32_t blockID) const;  // 0: no bet; 1, 2: a small, a high one
  void OnPrisonBreak(bool byMoney) const;
  void OnUseLoan(bool use, int32_t subCharIndex) const;  // -1: without a change of characters
  void OnCrossBlock(bool enable) const;  // the notice of a lucky or unlucky block has been read
  // A card of the hand by its place there; -1: the skill of the character or of a helper.
  void OnUseSkillCard(int32_t skillIndex, int32_t skillID, int32_t targetBlockID, int64_t targetPlayerID,
                      bool isCharSkill, bool isSupportSkill) const;
  void PausedTurnBySkill() const;  // the time of the turn stands still while a card is seen
  void OnRemoveSkillCard(int32_t skillIdx) const;
  void OnMiniBattleSelect(int32_t select) const;
  void OnSelectDrawCardIdx(int32_t select) const;
  void OnAutoPlay(bool on) const;  // the server plays for the player; ends when the server says so
  void OnBlockEmoticon(int64_t playerID, bool isBlocked) const;  // stays on this device
  // Whether such a match begins in auto play for a player who has chosen that.
  static bool IsAutoMatchGame(int32_t playType);
  // Leaves as one who has lost, whatever the others still play for.
  void GiveUp(bool useRankShield, bool useMembershipPoint = false) const;
  void OnExit(bool useRankShield, bool useMembershipPoint = false) const;

  // Tell that a decision has been made, so that what was shown for it is put away.
  engine::Event<> askedToThrow;
  struct CardUse {
    bool isCharSkill, isSupportSkill;
  };
  engine::Event<CardUse> askedToUseCard;

 private:
  ingame_main& main_;
};
