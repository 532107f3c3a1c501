// What the buffs of the players' pieces look like when they come and what they leave on the board until they
// go. Stands on the match controller's object, after the stage.
#pragma once

#include <map>

#include "engine/component.h"

class BoardBlock;
class MatchStage;
class Player;
struct BUFF_INFO;
struct P_GC_REMOVE_BUFF_FROM_CHAR;

inline constexpr const char* curseOfTheDead = "eff_skill_already_dead_1";  // until the piece rises

class CharacterBuffEffects : public engine::Component {
 public:
  void showState(const Player& player) const;  // what stays on the piece while its buff lasts

  void created() override;
  void update() override;

 private:
  void showOnBoard(const Player& player) const;
  void afterRemoval(const P_GC_REMOVE_BUFF_FROM_CHAR& p) const;
  engine::Routine shoot(int64_t from, int64_t to);
  engine::Routine change(const Player& player, int32_t causeType);
  engine::Routine begin(const Player& player, BUFF_INFO buff, int32_t causeType);
  engine::Routine beginInItsOwnWay(const Player& player, BUFF_INFO buff, int32_t causeType);
  engine::Routine curse(int64_t playerID, int32_t causeType);
  void end(const Player& player, int32_t buffType);

  void face(const Player& player, const BoardBlock* block) const;
  void onBlocks(std::string_view effect, const std::function<bool(const BoardBlock&)>& test) const;
  void clearBlocks(std::initializer_list<std::string_view> effects);

  engine::Ref<MatchStage> stage_;
  std::map<int64_t, int32_t> shown_;  // types of buffs by player
};
