#include "rules/level_locks.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_skillcard.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"

using LIMIT = Define::CONTENT_LEVEL_LIMIT;

namespace {

const auto& deck() { return global().EquipInfo.skillList.skillList; }
bool isFilled(const USER_ITEM_SKILL& slot) { return slot.seq >= 1; }

int32_t deckLevel() {
  int32_t sum = 0;
  for (const USER_ITEM_SKILL& slot : deck())
    if (const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(slot.iteminfo_skill_ID);
        card && isFilled(slot))
      sum += card->level;
  return sum;
}

}  // namespace

int32_t contentLevel(int32_t content) {
  const ContentLevelLimitInfo* limit = tables()._contentLevelLimitInfoMap.find(content);
  return limit ? limit->limitLevel : 0;
}

bool isBelowContentLevel(int32_t content) {
  return contentLevel(content) > 0 && global().GetMyLevel() < contentLevel(content);
}

Refusal whyLevelIsTooLow(int32_t content) {
  if (!isBelowContentLevel(content)) return {};
  const ContentLevelLimitInfo& limit = *tables()._contentLevelLimitInfoMap.find(content);
  return Refusal::toast(limit.stringIndex.str(), limit.limitLevel);
}

Refusal whySceneIsLocked(SceneKind scene) {
  switch (scene) {
    case SCENE::SCENE_CHANNEL:
      return util::IsValidEquipSkillCard() ? Refusal() : Refusal::toast("skillcard_equip_nine");
    case SCENE::SCENE_GUILD_CREATE:
    case SCENE::SCENE_GUILD_AGIT:
      return whyLevelIsTooLow(LIMIT::LL_GUILD);
    case SCENE::SCENE_COMPLETE:
      return whyLevelIsTooLow(LIMIT::LL_CRAFT);
    case SCENE::SCENE_GOODS:
      return whyLevelIsTooLow(LIMIT::LL_GOODS);
    default:
      return {};
  }
}

SceneKind sceneOrLobby(SceneKind scene) { return whySceneIsLocked(scene) ? SCENE::SCENE_LOBBY : scene; }

Refusal whyNotTranscend(int32_t level, int32_t grade) {
  if (grade < tables()._charTranscendInfo->enableMinGrade) return Refusal::toast("char_trsd_err_lack_grade");
  if (level < tables().GetCharacterMaxLevel(grade)) return Refusal::toast("char_trsd_err_lack_level");
  return {};
}

namespace util {

bool IsValidEquipSkillCard() {
  return global().GetMyLevel() <= LoadSo<GlobalSo>().CHECK_LEVEL_SKILL_ALL_EQUIP ||
         std::ranges::all_of(deck(), isFilled);
}

bool IsRookie() {
  const auto limit = [](UIDefine::TYPE type) { return tables().GetUiDefineValue(type); };
  if (limit(UIDefine::NEWBIE_LEVEL_LIMIT) <= 0 || deckLevel() >= limit(UIDefine::NEWBIE_SKILL_LEVEL_LIMIT))
    return false;
  if (global().GetMyLevel() < limit(UIDefine::NEWBIE_LEVEL_LIMIT)) return true;
  const auto wins = double(global().gameRecordInfo.totalWin);
  const double matches = wins + double(global().gameRecordInfo.totalLose);
  return matches == 0 || std::trunc(wins * 100 / matches) < limit(UIDefine::NEWBIE_WIN_RATE_LIMIT);
}

bool mayJoinWar() {
  return global().GetMyLevel() >= lowestWarLevel &&
         global().gameRecordInfo.ladderType != Define::LADDER_TYPE_NEWBIE;
}

bool IsEnableWar() {
  if (!mayJoinWar()) return false;
  const InterleagueManager& war = InterleagueManager::instance();
  const bool takesPart =
      war.isArena() ? war._isGiveUp != 1 : war._myNationGroup != war_group::eof && war._isEnableWar == 0;
  return takesPart && war.GetWarCurrentState() == war_state::start;
}

}  // namespace util
