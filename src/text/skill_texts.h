// What skill cards do: in a match with the amounts that they would move there.
#pragma once

#include "text/string_tables.h"

struct ITEM_SKILLCARD;
struct SKILLCARD_TRANSCEND_ABILITY_TABLE;
struct SKILL_SCRIPT;

struct SkillCardDesc {
  bool isInGame = false;
  bool useWhenDraw = false;    // describes what drawing the card does, and not what using it does
  int64_t timeLimit = -1;      // decides on illusions and restrictions only; below 1: now
  int64_t termTimeLimit = -1;  // when the owner's card expires; above 0
  int32_t turnEnhance = -1;
  int32_t reinforceLevel = -1;
  int64_t targetPlayerId = -1;  // the player on whom the card was used
  int32_t targetValue = -1;
  std::string targetNickName = {};
  int64_t chargeShotValue = -1;  // the money that it has gathered
};

class SkillTexts : public virtual StringTables {
 public:
  std::string GetSkillCardDesc(const ITEM_SKILLCARD& skillInfo, const SkillCardDesc& values = {}) const;
  // "" for a card that does not transform.
  std::string GetSkillCardTransformDesc(const ITEM_SKILLCARD& skillInfo,
                                        const SkillCardDesc& values = {}) const;
  static std::string GetSkillNameID(int32_t skillType, int32_t skillId = 0);  // a key
  static bool IsReinforce(int32_t skillId, int32_t skillType);
  // The number of turns up to which the scripts let a card grow; -1 when they don't.
  static int32_t GetMaxStealCityCount(const std::vector<SKILL_SCRIPT>& useScriptList);

  std::string GetSkillCardTranscendAbilityName(int32_t transcendID) const;
  std::string GetSkillCardTranscendAbilityNameByType(int32_t transcendType) const;
  std::string GetSkillCardTranscendAbilityDesc(int32_t transcendID) const;
  static std::vector<std::string> GetTranscendAbilityValue(const SKILLCARD_TRANSCEND_ABILITY_TABLE& ability);
  std::string GetTranscendActiveCondition(int32_t activeCondition) const;
};
