// The skill cards in a player's hand. Here they are only counted; what is done with them is told to those who
// show it.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/event.h"

class Player;

// How a card looks at the moment.
struct UIMessageSkillCardParameter {
  // Live values for its description; copies of a parameter share them.
  struct DynamicInfo {
    int64_t targetPlayerId = -1;
    std::string targetPlayerNickName;
    int32_t targetValue = -1;
    int64_t chargeShotValue = 0;
  };
  bool isRedraw = false;
  int32_t reinforceLevel = 1;
  int32_t useRestrictionTransform = 1;
  int32_t reinforceRestrictionTransform = 1;
  int64_t triggerPlayerId = -1;
  std::shared_ptr<DynamicInfo> dynamicInfo = std::make_shared<DynamicInfo>();
};

// A card that came into the hand.
struct TakenSkillCard {
  int32_t skillId = -1;
  int32_t enchantAbilityId = -1;
  bool useSkillWhenDraw = false;
  UIMessageSkillCardParameter parameter;
};

class PlayerHand {
 public:
  int32_t SkillCount() const { return skillCount_; }
  void SetSkillCount(int32_t count) { skillCount_ = count; }

  engine::Pending OnlyDrawSkillCard(int32_t skillId, bool isSelected);
  engine::Pending TakeSkillCard(const TakenSkillCard& card, bool isInfinitySkill, bool isSelected);
  engine::Pending AddedSkillCard();
  engine::Pending RemoveSkillCard(int32_t place);  // in the hand
  engine::Pending ReturnSkillCard(const std::vector<int32_t>& places);
  engine::Pending ChangeSkillCard(const std::vector<int32_t>& places);
  engine::Pending SelectSkillCard(const std::vector<TakenSkillCard>& offered, int32_t causeType);

  engine::Event<const Player&, int32_t, bool> msgOnlyDrawSkillCard;  // skillId, isSelected
  engine::Event<const Player&, TakenSkillCard> msgTakeSkillCard;
  engine::Event<const Player&, TakenSkillCard> msgTakeSkillCardByInfinity;
  engine::Event<const Player&, TakenSkillCard> msgApplySelectSkillCard;  // the player had chosen it
  engine::Event<const Player&> msgAddedSkillCard;
  engine::Event<const Player&, int32_t> msgRemoveSkillCard;  // these: places in the hand
  engine::Event<const Player&, std::vector<int32_t>> msgReturnSkillCard;
  engine::Event<const Player&, std::vector<int32_t>> msgChangeSkillCard;
  engine::Event<const Player&, std::vector<TakenSkillCard>, int32_t> msgSelectSkillCard;  // causeType

 protected:
  explicit PlayerHand(Player& player) : player_(player) {}
  int32_t skillCount_ = 0;

 private:
  Player& player_;
};
