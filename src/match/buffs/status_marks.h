// Buffs of players that mark cities and other pieces: a final blow, a sleepwalker, a bet on the next move.
// Nobody waits for any of it.
#pragma once

#include <cstdint>

class MatchStage;
class Player;

// A bet on the next move marks cities and pieces, and strikes those that it wins.
struct BetMarks {
  static constexpr const char *onCity = "eff_skill_BetWinnigMove", *strikesCity = "eff_skill_BetWinnigMove2",
                              *onPiece = "eff_skill_BetWinnigMove3",
                              *strikesPiece = "eff_skill_BetWinnigMove4";
};

// The marks that stay during a turn, for the player who has it.
void RefreshFinalBlowEffect(const MatchStage& stage, const Player& player);
void RefreshSleepWalkingEffect(const MatchStage& stage, const Player* player);
void SleepWalkingEffect(const MatchStage& stage);  // on every owned city
// A city has changed hands: it loses its mark, and gets one in step with the others if it is an opponent's.
void AddFinalblowSkillAnimation(const MatchStage& stage, const Player& player, int32_t blockId);
void clearMarks(const MatchStage& stage, int32_t buffType);

// What is hit among the marked cities and pieces is struck.
void EffectFinalBlow(const MatchStage& stage, const Player& player);
void EffectSleepWalking(MatchStage& stage, int32_t arriveBlockID, int32_t checkDist);
void EffectBetWinningMove(const MatchStage& stage, const Player& player, int32_t blockID);
// `isOn` is 1: marks the opponents' cities and the piece in that seat as a bet does. 0: takes the marks off.
void EffectRuinedLifeStealToll(const MatchStage& stage, int64_t playerID, int32_t targetSlotIndex,
                               int32_t isOn);
