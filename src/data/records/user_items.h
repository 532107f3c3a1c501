// The items a player owns, one record an item. `seq` is its serial number.
#pragma once

#include "data/records/codec.h"

struct USER_ITEM_CHARACTER {
  int64_t seq = 0;
  int32_t iteminfo_char_ID = 0;
  int32_t grade = 0;
  int64_t exp = 0;
  int64_t limittime = 0;
  bool locked = false;
  int64_t minigame_limittime = 0;
  int32_t hidden_card = 0;
  bool expeditionLock = false;
  int32_t transcendId = 0;
  int32_t transcendCnt = 0;
  void fields(auto&& f) {
    FIELDS(seq, iteminfo_char_ID, grade, exp, limittime, locked, minigame_limittime, hidden_card,
           expeditionLock, transcendId, transcendCnt);
  }
  bool IsHologram() const;  // an event strengthens it now
};

struct USER_ITEM_DICE {
  int64_t seq = 0;
  int32_t iteminfo_dice_ID = 0;
  int32_t grade = 0;
  int64_t enchant_value = 0;
  int64_t limittime = 0;
  int64_t reward_limittime = 0;
  std::array<int64_t, 3> hole{-1, -1, -1};     // -1: locked, 0: open and empty
  std::array<int32_t, 3> dice_id{-1, -1, -1};  // -1: empty
  bool expeditionLock = false;
  void fields(auto&& f) {
    FIELDS(seq, iteminfo_dice_ID, grade, enchant_value, limittime, reward_limittime, hole, dice_id,
           expeditionLock);
  }

  // The grade that is shown and that event buffs go by.
  int32_t ShownGrade() const { return static_cast<int32_t>(enchant_value) + 1; }
  bool IsHologram() const;
};

struct SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO;
struct SKILLCARD_TRANSCEND_CONST_INFO;

struct USER_ITEM_SKILL {
  int64_t seq = 0;
  int32_t iteminfo_skill_ID = 0;
  int32_t grade = 0;
  int64_t limittime = 0;
  bool locked = false;
  int32_t enchantAbilityID = 0;
  int32_t enchantCount = 0;
  int32_t enchant_exp = 0;
  int32_t subEnchantAbilityID = 0;
  int32_t transcendExp = 0;
  int32_t transcendAbilityID1 = 0;
  int32_t transcendAbilityID2 = 0;
  int32_t transcendAbilityIDTemp = 0;
  int32_t transcendEnchantCount = 0;
  int32_t nameTagID = 0;
  bool expeditionLock = false;
  int32_t imprintID = 0;
  int32_t imprintLevel = 0;
  void fields(auto&& f) {
    FIELDS(seq, iteminfo_skill_ID, grade, limittime, locked, enchantAbilityID, enchantCount, enchant_exp,
           subEnchantAbilityID, transcendExp, transcendAbilityID1, transcendAbilityID2,
           transcendAbilityIDTemp, transcendEnchantCount, nameTagID, expeditionLock, imprintID, imprintLevel);
  }

  // How many of the steps the card has reached with its experience.
  int32_t GetTranscendLevel(std::span<const SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> steps) const;
  bool IsTranscend(std::span<const SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> steps) const {
    return GetTranscendLevel(steps) > 0;
  }
  bool IsMaxChangeGold(const SKILLCARD_TRANSCEND_CONST_INFO& constants) const;
  bool IsHologram() const;
};

struct USER_ITEM_GOODS {
  int64_t seq = 0;
  int32_t iteminfo_ID = 0;
  int32_t grade = 0;
  int64_t exp = 0;
  int64_t limittime = 0;
  int64_t trialtime = -1;
  int32_t trial_IteminfoID = 0;
  bool locked = false;
  int32_t transcend_grade = 0;
  int32_t transcend_ability = 0;
  int32_t nameTagID = 0;
  bool expeditionLock = false;
  int32_t imprintID = 0;
  int32_t imprintLevel = 0;
  void fields(auto&& f) {
    FIELDS(seq, iteminfo_ID, grade, exp, limittime, trialtime, trial_IteminfoID, locked, transcend_grade,
           transcend_ability, nameTagID, expeditionLock, imprintID, imprintLevel);
  }
  bool IsHologram() const;
};

struct USER_ITEM_OTHER {
  int64_t seq = 0;
  int32_t itemtype = 0;  // Define::ITEM_TYPE
  int32_t iteminfo_ID = 0;
  int64_t value = 0;
  int64_t limittime = 0;
  void fields(auto&& f) { FIELDS(seq, itemtype, iteminfo_ID, value, limittime); }
};

struct USER_ITEM_LANDMARK {
  int64_t seq = 0;
  int32_t iteminfo_ID = 0;
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(seq, iteminfo_ID, level); }
  int32_t breakthrough_level() const { return iteminfo_ID % 10; }
};

struct USER_HIDDEN_CARD {
  int64_t seq = 0;
  int64_t accoutnSeq = 0;
  int32_t hiddenCardID = 0;
  void fields(auto&& f) { FIELDS(seq, accoutnSeq, hiddenCardID); }
};

struct USER_ITEM_TIMEBOX {
  int64_t seq = 0;
  int32_t iteminfoID = 0;
  int32_t grade = 0;
  int64_t limittime = 0;
};
