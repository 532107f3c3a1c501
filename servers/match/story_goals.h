// The goals of a story's stage, and the items with which everybody plays it.
#pragma once

#include "data/records/rows_story.h"
#include "data/records/user_equip.h"

struct PACKET_GAME_BASE;

namespace servers {

class CardRules;
class Player;

class StoryGoals {
 public:
  StoryGoals(const STORYMODE_INFO& stage, int64_t playerId);

  // Counts what the message tells; true when a goal's count has changed.
  bool count(const CardRules& match, const PACKET_GAME_BASE& told);
  bool areReached(bool isOver) const;  // some can be reached only with the match's end
  const std::array<STORYMODE_QUEST_ITEM_INFO, 3>& progress() const { return progress_; }

  int32_t presetOf(size_t slot) const { return presets_.at(slot); }  // of STORYMODE_EQUIP_INFO
  void dress(size_t slot, USER_EQUIP_INFO& equip) const;
  int64_t startMoney() const { return startMoney_; }  // 0: the usual
  void reward(Player& player) const;                  // for the first win only

 private:
  void add(int32_t goal, int64_t amount);

  int32_t id_, mainPhase_, subPhase_;
  int64_t playerId_, startMoney_;
  std::array<int32_t, 4> presets_;
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> goals_;
  std::array<STORYMODE_QUEST_ITEM_INFO, 3> progress_;
  REWARD_ITEM_INFO reward_;
  int32_t firstCycle_ = 0;
};

}  // namespace servers
