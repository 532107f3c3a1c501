// Events that strengthen characters, dice, goods and skill cards for a time, and what drops during one.
#pragma once

#include "data/tables/table.h"

struct CHARACTER_SKILL_INFO;
struct DROP_ITEM_INFO;
struct EVENT_CHARACTER_STAT_BUFF_INFO;
struct EVENT_CHAR_OPENABILITY;
struct EVENT_DICE_STAT_BUFF_INFO;
struct EVENT_DROP_ITEM_PROB_INFO;
struct EVENT_GOODS_STAT_BUFF_INFO;
struct EVENT_SKILL_ENCHANT_STAT_BUFF_INFO;
struct EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO;
struct USER_ITEM_DICE;

class EventBuffTables {
 public:
  // Times are the server's; during a match, those of its start.
  const EVENT_CHARACTER_STAT_BUFF_INFO* GetCharacterEventStat(int32_t item_id, int32_t grade,
                                                              int64_t current_time) const;
  int32_t GetCharacterEventStatBuff(int32_t item_id, int32_t grade, int64_t current_time) const;
  const EVENT_CHARACTER_STAT_BUFF_INFO* GetCharSpecialAbilityData(int32_t charID, int32_t grade,
                                                                  int64_t currentTime) const {
    return GetCharacterEventStat(charID, grade, currentTime);
  }
  // When the event of the character's skill begins, whether it is over or not; 0 for none.
  int64_t GetEventBuffCharacterStartTime(const CHARACTER_SKILL_INFO* characterSkillInfo) const;
  int64_t GetEventBuffCharacterStartTime(int32_t skillId) const;

  const EVENT_DICE_STAT_BUFF_INFO* GetDiceEventStat(int32_t item_id, int32_t grade,
                                                    int64_t current_time) const;
  // What the event adds to an ability (Define::ABILITY_TYPE) of a dice. An owned one has a bonus for each
  // open hole as well.
  int32_t GetDiceEventStatBuff(int32_t eAbilityType, int32_t item_id, int32_t grade,
                               int64_t current_time) const;
  int32_t GetDiceEventStatBuff(int32_t eAbilityType, const USER_ITEM_DICE& userItemDice,
                               int64_t current_time) const;

  // None for goods with fewer stars than the buff asks for.
  const EVENT_GOODS_STAT_BUFF_INFO* GetGoodsEventStatBuff(int32_t item_id, int32_t star,
                                                          int64_t current_time) const;

  // What an item drops in such a match (Define::PLAY_TYPE): nothing where it has no tier.
  struct Drop {
    int32_t itemType = -1;
    int32_t itemInfoID = -1;
    const DROP_ITEM_INFO* drop = nullptr;
  };
  Drop GetEventDropItem(int32_t itemID, int32_t playType) const;

  data::TableList<EVENT_DROP_ITEM_PROB_INFO> _eventDropItemProbInfoList;
  data::TableList<EVENT_CHARACTER_STAT_BUFF_INFO> _lstCharacterStatBuffInfoMap;
  data::TableFamily<EVENT_CHAR_OPENABILITY> _lstCharEventOpenAbilityMap;  // by openAbilityId
  // By dice and grade.
  data::TableMap<EVENT_DICE_STAT_BUFF_INFO, std::pair<int32_t, int32_t>> _mapDiceStatBuffInfoMap;
  data::TableMap<EVENT_GOODS_STAT_BUFF_INFO> _mapGoodsStatBuffInfoMap;                     // by goods
  data::TableMap<EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO> _mapSkillTranscendStatBuffInfoMap;  // by type
  data::TableMap<EVENT_SKILL_ENCHANT_STAT_BUFF_INFO> _mapSkillEnchantStatBuffInfoMap;      // by card

 protected:
  EventBuffTables();
  ~EventBuffTables();
};
