// A character, owned or only shown: the server's record with all that the tables say about it. Grades count
// from 0 (Define::CHARACTER_GRADE_TYPE), levels from 1.
#pragma once

#include <memory>

#include "data/records/equip_flag.h"
#include "data/records/mastery_records.h"
#include "data/records/rows_character.h"
#include "data/records/stars_of_grade.h"
#include "data/records/user_items.h"
#include "data/tables/table.h"
#include "items/owned/storage.h"

struct EVENT_CHARACTER_STAT_BUFF_INFO;
struct MASTERY_INFO;

// Those above it add a metal to the six stars.
constexpr int32_t firstSixStarGrade = 7;

class Character : public Storage<Character> {
 public:
  // Never none. An id that no table knows is logged, unless it is -1, and leaves `characterInfo` null.
  static std::shared_ptr<Character> Create(const USER_ITEM_CHARACTER& characterData, bool isNew = false);

  int64_t seq() const { return userItemCharacter.seq; }
  int32_t iteminfo_char_ID() const { return userItemCharacter.iteminfo_char_ID; }
  int32_t grade() const { return userItemCharacter.grade; }
  int64_t _exp() const { return userItemCharacter.exp; }
  int32_t _star() const { return starsOfGrade(grade()); }
  int32_t _level() const { return ExpToLevel(iteminfo_char_ID(), grade(), _exp()); }
  int64_t enchant_value() const { return _level(); }
  bool isLock() const { return userItemCharacter.locked; }
  void setLock(bool locked) { userItemCharacter.locked = locked; }  // changes only the client's record
  bool _isPlus() const { return characterInfo && characterInfo->plus_flag != 0; }
  bool _isTranscended() const { return userItemCharacter.transcendId > 0; }

  // --- prices; 0 without a level entry
  const CHARACTER_LEVEL* _levelInfo() const;
  int32_t _sellType() const { return levelOrNothing().sell_ItemType; }
  int64_t _sellPrice() const { return levelOrNothing().sell_ItemValue; }
  int64_t _enchantExp() const { return levelOrNothing().enchantexp; }  // what it gives as a material
  int64_t _enchantPrice() const;
  static int32_t _enchantPriceType();
  int64_t _evolvePrice() const;
  int32_t _evolvePriceType() const;

  bool isPlayable() const { return characterInfo && characterInfo->equip_flag == EquipFlag::playable; }
  bool isEvolutionStone() const { return characterInfo && characterInfo->equip_flag == EquipFlag::material; }

  // --- its skill; -1 for none
  int32_t _skillID() const { return GetCharacterSkillID(iteminfo_char_ID(), grade()); }
  int32_t _skillEquipGroup() const;
  bool _hasSkill() const { return userItemCharacter.hidden_card >= 1 || _skillID() > 0; }
  bool _canUseSkill() const { return CanUseSkill(iteminfo_char_ID(), grade()); }
  static int32_t GetCharacterSkillID(int32_t id, int32_t grade = -1);
  static bool CanUseSkill(int32_t id, int32_t grade);

  const USER_MASTERY_INFO* OwnerUserMasteryInfo() const;  // first drops the buffs whose time is over
  const MASTERY_INFO* MasteryInfo() const;

  // --- grades and levels
  static bool IsHighGrade(int32_t grade) { return grade >= 4 && grade <= 10; }
  static bool Is6Star(int32_t grade) { return grade >= firstSixStarGrade; }
  static bool IsGoldGrade(int32_t grade) { return grade == 4 || grade == 8; }
  static bool IsPlatinumGrade(int32_t grade) { return grade == 5 || grade == 9; }
  static bool IsDiamondGrade(int32_t grade) { return grade == 6 || grade == 10; }
  static int32_t MaxGrade();
  static int32_t MaxLevel(int32_t grade);
  static int32_t ExpToLevel(int32_t itemInfoID, int32_t grade, int64_t exp);  // 0 when it fits no level
  static int64_t LevelToExpMin(int32_t itemInfoID, int32_t grade, int32_t level);
  static int64_t LevelToExpMax(int32_t itemInfoID, int32_t grade, int32_t level);
  static int64_t MaxExp(int32_t itemInfoID, int32_t grade);

  // --- abilities, with what an event and the player's title add. Of a title's entries the first that fits
  // counts when asked by index, the last when asked by type.
  static constexpr std::array<int32_t, 11> _arrCharacterAbility{0, 1, 7, 2, 4, 3, 5, 38, 39, 40, 41};
  int32_t GetAbility(int32_t index) const { return GetAbility(index, iteminfo_char_ID(), grade(), _exp()); }
  static int32_t GetAbility(int32_t index, int32_t charID, int32_t grade, int64_t exp,
                            bool ignoreCharacterTitleBuff = false);
  static int32_t GetAbilityByType(int32_t type, int32_t charID, int32_t grade, int64_t exp,
                                  bool ignoreCharacterTitleBuff = false);

  // --- the lines of a stat panel, seven at most
  struct Stat {
    const CHARACTER_STATS* row;
    int32_t value;  // with the event's and the mastery's part
    const EVENT_CHARACTER_STAT_BUFF_INFO* event;
    int32_t mastery;
  };
  using StatRows = std::vector<const CHARACTER_STATS*>;
  static bool GetStatInfo(int32_t charId, int32_t grade, int32_t level, StatRows& results);
  static std::vector<Stat> stats(const StatRows& list, int32_t grade, int32_t level,
                                 const EVENT_CHARACTER_STAT_BUFF_INFO* event,
                                 const USER_MASTERY_EQUIP_INFO* mastery = nullptr);
  std::vector<Stat> stats(const StatRows& list, const USER_MASTERY_INFO* mastery = nullptr) const;

  static const data::TableList<CHARACTER_INVENTORY_INFO>& storageSteps();
  static int32_t storageSize();

  const ITEM_CHARACTER* characterInfo = nullptr;
  int64_t limittime = -1;
  bool isNew = false;
  USER_ITEM_CHARACTER userItemCharacter;

 private:
  CHARACTER_LEVEL levelOrNothing() const;
};
