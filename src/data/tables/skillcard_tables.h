// Skill cards: the catalogue, when they are holograms, mixing, daily cards, and the numbers that their
// descriptions show.
#pragma once

#include "data/tables/table.h"

struct DecreaseGoodsRow;
struct EVENT_GET_SKILL_CARD_INFO;
struct ITEM_SKILLCARD;
struct ITEM_SKILLCARD_MIX;
struct ITEM_SKILLCARD_TICKET;
struct ITEM_SKILLCARD_TIME_LIMIT;
struct ListedIdRow;
struct SKILLCARD_INVENTORY_INFO;
struct SKILLCARD_MIX_MILEAGE_DATA;
struct SKILLCARD_MIX_PROB_INFO;
struct SKILLCARD_SUB;
struct SKILL_REINFORCE_LEVE_INFO;
struct SKILL_SCRIPT;
struct SKILL_TURN_ENHANCE;
struct SkillCardOptionInfo;
struct TODAY_SKILL_CARD_INFO;

class SkillCardTables {
 public:
  const ITEM_SKILLCARD* GetSkillCardByType(int32_t skillCardType) const;  // the first of its type
  std::vector<const ITEM_SKILLCARD*> GetSkillCardListByType(int32_t equipGroup) const;  // by `equip_group`
  const ITEM_SKILLCARD_TIME_LIMIT* GetItemSkillCardTimeLimit(int32_t id) const;
  const TODAY_SKILL_CARD_INFO* GetTodaySkillCardInfo(int32_t daySkillSettingIndex) const;
  const SKILLCARD_SUB* GetSkillCardSub(int32_t id) const;
  const SKILL_REINFORCE_LEVE_INFO* GetSkillReinforceLevelInfo(int32_t skillId, int32_t skillType) const;
  const EVENT_GET_SKILL_CARD_INFO* GetEventSkillCardInfo(int32_t eventID, int32_t skillID) const;

  // A card is a hologram until its hologramTime, a character's card only once its event has begun.
  struct Hologram {
    bool ofCharacter = false;
    bool plain = false;
  };
  Hologram GetSkillHologramTuple(int32_t skillId, int64_t limitTime) const;
  bool GetSkillHologram(int32_t skillId, int64_t limitTime) const;

  // Whether using the card takes the fine control of the dice away, in a match that began then.
  bool IsRemoveDiceMicroCtrl(int32_t skillId, int64_t gameStartTime) const;

  // The turns and percent by which the scripts weaken an opponent's equipment; -1 and -1 when they don't.
  struct GoodsWeakening {
    static constexpr int32_t firstText = 100;  // from this number on, `turns` names a text
    int32_t turns = -1;
    int32_t percent = -1;
  };
  GoodsWeakening GetDecreaseGoodsBuff(int32_t skillType, std::span<const SKILL_SCRIPT> data) const;
  // The first script whose name contains `findBuffName` and that begins with this BUFF_TYPE.
  static const SKILL_SCRIPT* FindBuffSkillScript(std::string_view findBuffName, int32_t findType,
                                                 std::span<const SKILL_SCRIPT> data);

  data::TableMap<ITEM_SKILLCARD> _itemSkillCardMap;
  data::TableMap<ITEM_SKILLCARD_TICKET> _itemSkillcardTicketMap;
  data::TableMap<ITEM_SKILLCARD_MIX> _itemskillcardMixMap;
  // The steps by which the inventory grows.
  data::TableList<SKILLCARD_INVENTORY_INFO> _skillCardInventoryInfoList;
  data::TableList<SKILLCARD_MIX_PROB_INFO> _skillCardMix_ProbInfoList;
  data::TableList<SKILLCARD_MIX_MILEAGE_DATA> _skillcardMixMileageList;
  data::TableMap<ITEM_SKILLCARD_TIME_LIMIT> _itemSkillCardTimeLimitMap;
  data::TableMap<TODAY_SKILL_CARD_INFO> _mapTodaySkillCardInfo;  // by dayIndex
  data::TableMap<SKILLCARD_SUB> _dicSkillCardSub;
  data::TableMap<SKILL_TURN_ENHANCE> _dicSkillTurnEnhance;
  data::TableList<SKILL_REINFORCE_LEVE_INFO> _listSkillReinforceLevelInfo;
  data::TableMap<ListedIdRow> _enableAddSkillDecks;
  data::TableFamily<EVENT_GET_SKILL_CARD_INFO> _eventGetSkillCardInfoMapMap;  // by event
  data::TableMap<SkillCardOptionInfo> _skillCardOptionInfoMap;
  data::TableMap<DecreaseGoodsRow> _dicSkillCardDecreaseGoods;

 protected:
  SkillCardTables();
  ~SkillCardTables();
};
