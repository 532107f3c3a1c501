// Masteries of goods, skill cards, characters and dice: which are open, their missions, rewards and
// abilities.
#pragma once

#include "data/tables/table.h"

struct MASTERY_ABILITY_INFO;
struct MASTERY_ABILITY_PROB;
struct MASTERY_CHARACTER_MISSION;
struct MASTERY_CHARACTER_REWARD;
struct MASTERY_CHARACTER_TRANSCEND;
struct MASTERY_DICE_HOLE;
struct MASTERY_DICE_MISSION;
struct MASTERY_DICE_REWARD;
struct MASTERY_GOODS_MISSION;
struct MASTERY_GOODS_REWARD;
struct MASTERY_GOODS_TRANSCEND;
struct MASTERY_INFO;
struct MASTERY_MASTER_FRAGMENT;
struct MASTERY_PROB;
struct MASTERY_SKILLCARD_MISSION;
struct MASTERY_SKILLCARD_TRANSCEND;

class MasteryTables {
 public:
  // `masteryType` is a Define::MASTERY_TYPE; ALL stands for every type.
  std::vector<const MASTERY_INFO*> GetOpenMasteryTable(int32_t masteryType) const;
  const MASTERY_INFO* GetMasteryInfo(int32_t masteryId) const;
  // The mastery of this item or kind of item; an evolved character has that of its first form.
  const MASTERY_INFO* GetMasteryInfoByType(int32_t masteryType, int32_t type) const;
  const MASTERY_PROB* GetMasteryProb(int32_t probId) const;
  const MASTERY_ABILITY_INFO* GetMasteryAbilityInfo(int32_t abilityId) const;

  // How many rewards mastering gives.
  int32_t GetMasteryGoodsTranscend(int32_t index) const;  // -1 for none, the others 0
  int32_t GetMasteryCharacterRewardCount(int32_t characterGrade) const;
  int32_t GetMasteryCharacterTranscendCount(int32_t transcend) const;
  int32_t GetMasteryDiceRewardCount(int32_t diceEnchant) const;
  int32_t GetMasteryDiceHoleCount(int32_t holeCount) const;

  data::TableMap<MASTERY_INFO> _dicMasteryInfo;
  data::TableList<MASTERY_GOODS_REWARD> _masteryGoodsRewardList;
  data::TableMap<MASTERY_GOODS_MISSION> _dicMasteryMission;
  data::TableMap<MASTERY_PROB> _dicMasteryProb;
  data::TableList<MASTERY_GOODS_TRANSCEND> _masteryGoodsTranscendList;
  data::TableMap<MASTERY_MASTER_FRAGMENT> _dicMasteryMasterFragment;
  data::TableMap<MASTERY_ABILITY_INFO> _dicMasteryAbilityInfo;
  data::TableList<MASTERY_SKILLCARD_TRANSCEND> _masterySkillCardTranscendList;
  data::TableMap<MASTERY_SKILLCARD_MISSION> _dicMasterySkillCardMission;
  data::TableMap<MASTERY_CHARACTER_MISSION> _dicMasteryCharacterMission;
  data::TableMap<MASTERY_CHARACTER_REWARD> _dicMasteryCharacterReward;
  data::TableMap<MASTERY_CHARACTER_TRANSCEND> _dicMasteryCharacterTranscend;
  data::TableMap<MASTERY_DICE_MISSION> _dicMasteryDiceMission;
  data::TableMap<MASTERY_DICE_REWARD> _dicMasteryDiceReward;
  data::TableMap<MASTERY_DICE_HOLE> _dicMasteryDiceHole;
  data::TableList<MASTERY_ABILITY_PROB> _masteryAbilityProbs;

 protected:
  MasteryTables();
  ~MasteryTables();
};
