#include "rules/skill_card_rules.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"

namespace util {

namespace {

bool isInMatch() { return GameGlobal::Instance().currentScene == GameGlobal::SCENE::SCENE_GAME; }

}  // namespace

int64_t GetHologramLimitTime() {
  return isInMatch() ? GameGlobal::Instance().RoomInfo.roomStartTime : TimeManager::GetCurrntUTCTime();
}

bool IsCheckSkillCardTimeLimit() {
  const GameGlobal& game = GameGlobal::Instance();
  const int32_t type = isInMatch() ? game.RoomInfo.playType : game.currentGradeType;
  return !PlayTypeHelper::IsPlayTypeFree(type) || PlayTypeHelper::IsPlayTypeFriendlyMatch(type);
}

std::vector<SKILL_SCRIPT> GetSkillScript(const ITEM_SKILLCARD& card, int64_t time, bool useTransform) {
  const DataManager& tables = DataManager::get();
  const bool hologram = tables.GetSkillHologram(card.id, time);
  if (const SKILL_TRANSFORM* transform = useTransform ? tables.GetSkillTransform(card.id) : nullptr) {
    if (hologram) return transform->scriptListHologram;
    if (transform->onlyUseHologramTime < 1) return transform->scriptListTransform;
  } else if (hologram) {
    return card.scriptListWhenHologram;
  }
  if (card.illusionTime < 1 || time < card.illusionTime) return card.scriptListWhenUseSkill;
  return parseScripts("select(bank),receive(0,30)");
}

const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestriction(const ITEM_SKILLCARD& card, int64_t time,
                                                                 bool useTransform) {
  const DataManager& tables = DataManager::get();
  const bool hologram = tables.GetSkillHologram(card.id, time);
  if (const SKILL_TRANSFORM* transform = useTransform ? tables.GetSkillTransform(card.id) : nullptr) {
    if (hologram) return transform->useRestrictionListHologram;
    if (transform->onlyUseHologramTime < 1) return transform->useRestrictionListTransform;
    return card.useRestrictionList;
  }
  return hologram ? card.useRestrictionListWhenHologram : card.useRestrictionList;
}

const std::vector<SKILL_USE_RESTRICTION>& GetSkillUseRestrictionOrigin(const ITEM_SKILLCARD& card) {
  return card.useRestrictionList;
}

std::string ConvertCharGrade(int32_t grade) {
  static constexpr const char* labels[] = {"2", "3", "4", "5", "5G", "5P", "5D", "6", "6G", "6P", "6D"};
  return grade >= 0 && grade < std::ssize(labels) ? labels[grade] : std::to_string(grade);
}

std::string ConvertSkillMixGrade(int32_t grade) {
  return grade == 7 ? "6P" : grade == 8 ? "BLACK" : grade == 9 ? "INFI" : std::to_string(grade);
}

std::string ConvertSkillGrade(int32_t grade, int32_t edition) {
  if (edition >= 0)
    return StringManager::Instance().GetString("rate_edition_name_" + std::to_string(edition));
  return grade == 7 ? "PLUS" : grade == 8 ? "BLACK" : grade == 9 ? "INFINITY" : std::to_string(grade);
}

}  // namespace util
