#include "match/core/match_themes.h"

#include "data/records/effect_types.h"
#include "data/records/match_player.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"

namespace {

using Theme = MAP_ABILITY_TYPE;

enum Condition : int32_t { MACT_START_GAME = 32, MACT_CIRCUS_LEVEL = 74, MACT_CIRCUS_TOLL_VALUE = 75 };

bool is(const ingame_main& main, int32_t theme, int32_t twin = -1) {
  const int32_t own = main.MapLogicInfo().mapAbilityID;
  return own == theme || own == twin;
}

std::vector<const MAP_ABILITY_INFO*> rowsOf(const ingame_main& main, Condition condition) {
  std::vector<const MAP_ABILITY_INFO*> rows;
  for (const auto& row : DataManager::get().GetMapAbilityInfoList(main.MapLogicInfo().mapAbilityID))
    if (row.conditionType == condition) rows.push_back(&row);
  return rows;
}

// Of the row's first command; 0 where it has no such number.
double argument(const MAP_ABILITY_INFO& row, size_t index) {
  if (row.scriptList.empty() || index >= row.scriptList[0].args.size()) return 0;
  return data::real(row.scriptList[0].args[index]).value_or(0);
}
int32_t wholeArgument(const MAP_ABILITY_INFO& row, size_t index) {
  return static_cast<int32_t>(std::clamp<double>(argument(row, index), INT32_MIN, INT32_MAX));
}

}  // namespace

bool IsMasquerade(const ingame_main& main) {
  return is(main, Theme::MAT_MASQUERADE, Theme::MAT_MASQUERADE_EX);
}
bool IsFairyTale(const ingame_main& main) { return is(main, Theme::MAT_FAIRY_TALE); }
bool IsPhantom(const ingame_main& main) { return is(main, Theme::MAT_PHANTOM, Theme::MAT_PHANTOM_EX); }
bool IsWedding(const ingame_main& main) { return is(main, Theme::MAT_WEDDING, Theme::MAT_WEDDING_EX); }
bool IsToy(const ingame_main& main) { return is(main, Theme::MAT_TOY, Theme::MAT_TOY_EX); }
bool IsWestern(const ingame_main& main) { return is(main, Theme::MAT_WESTERN, Theme::MAT_WESTERN_EX); }
bool IsStarWars(const ingame_main& main) { return is(main, Theme::MAT_STARWARS, Theme::MAT_STARWARS_EX); }
bool IsCamp(const ingame_main& main) { return is(main, Theme::MAT_CAMP, Theme::MAT_CAMP_EX); }
bool IsDive(const ingame_main& main) { return is(main, Theme::MAT_DIVE, Theme::MAT_DIVE_EX); }
bool IsDrX(const ingame_main& main) { return is(main, Theme::MAT_DRX, Theme::MAT_DRX_EX); }
bool IsGuildRaidRedVeyLand(const ingame_main& main) { return is(main, Theme::MAT_GUILD_RAID_RED_VEY_LAND); }

bool IsThemeTollUp(const ingame_main& main, int32_t causeType, const BUFF_INFO& buff) {
  constexpr int32_t byTheMap = 4028, byTheTale = 1030105;
  if (IsFairyTale(main)) return causeType == byTheMap || causeType == byTheTale;
  if (IsWestern(main) && buff.buffType == BUFF_TYPE::BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN) return true;
  const bool raisesTolls =
      IsWedding(main) || IsWestern(main) || IsStarWars(main) || IsCamp(main) || IsDive(main) || IsDrX(main);
  return raisesTolls && (causeType == byTheMap || buff.buffType == BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL);
}

// --- the circus --------------------------------------------------------------------------------------------

BoardBlock::Type GetCircusType(const Player& player) {
  return player.PlayInfo()._orderNum % 2 == 0 ? BoardBlock::BT_CIRCUS : BoardBlock::BT_CIRCUS_ODD;
}

int32_t CircusLevel(const ingame_main& main, int32_t cityCount) {
  for (const MAP_ABILITY_INFO* row : rowsOf(main, MACT_CIRCUS_LEVEL))
    if (wholeArgument(*row, 0) <= cityCount) return wholeArgument(*row, 1);
  return 1;
}

int32_t CircusLevel(const ingame_main& main, BoardBlock::Type circusType) {
  int32_t cities = 0;
  for (const auto& player : main._players)
    if (GetCircusType(*player) == circusType)
      cities += main.GetOwnedBlockCount(player->PlayerID(), ingame_main::OWNED::CITIES, false);
  return CircusLevel(main, cities);
}

int64_t GetCircusToll(const ingame_main& main, BoardBlock::Type circusType) {
  int64_t sum = 0;
  for (const auto& block : main._blocks)
    if (block->BlockType() == BoardBlock::BT_DEAL && !block->IsEmpty() &&
        GetCircusType(main.ExpectPlayer(block->Owner())) == circusType)
      sum += main.GetBlockCurrentToll(block.get());
  const int32_t level = CircusLevel(main, circusType);
  for (const MAP_ABILITY_INFO* row : rowsOf(main, MACT_CIRCUS_TOLL_VALUE))
    if (wholeArgument(*row, 0) == level)
      return static_cast<int64_t>(argument(*row, 1) * static_cast<double>(sum));
  engine::logErrorOnce("the circus has no toll for its level " + std::to_string(level));
  return 0;
}

// --- others ------------------------------------------------------------------------------------------------

USE_MAGIC_CARD_BUFF::USE_MAGIC_CARD_BUFF(const MAP_ABILITY_INFO& row)
    : _turn(wholeArgument(row, 0)), _beforValue(wholeArgument(row, 1)), _afterValue(wholeArgument(row, 2)) {}

std::optional<USE_MAGIC_CARD_BUFF> UseMagicCardBuffInfo(const ingame_main& main, bool isSpecial) {
  constexpr int32_t normalCard = 44, specialCard = 45;
  if (!is(main, Theme::MAT_MAGIC_SCHOOL)) return {};
  for (const MAP_ABILITY_INFO* row : rowsOf(main, MACT_START_GAME))
    if (row->conditionValue1 == (isSpecial ? specialCard : normalCard)) return USE_MAGIC_CARD_BUFF(*row);
  return {};
}

int32_t GetCampAbilityId(const ingame_main& main, int32_t blockId) {
  constexpr int32_t pitchesCamp = 41;
  int32_t ability = -1;
  if (!is(main, Theme::MAT_5TH)) return ability;
  for (const MAP_ABILITY_INFO* row : rowsOf(main, MACT_START_GAME)) {
    if (wholeArgument(*row, 0) != pitchesCamp) continue;
    const auto first = std::ranges::find(main._blocks, wholeArgument(*row, 1), &BoardBlock::CampId);
    if (first != main._blocks.end() && (*first)->Id() == blockId) ability = wholeArgument(*row, 2);
  }
  return ability;
}

std::vector<int32_t> GetMatTowerActiveMats(const ingame_main& main, int32_t towerType) {
  const auto tower = main._matTowerIds.find(towerType);
  return tower == main._matTowerIds.end() ? std::vector<int32_t>()
                                          : main.ExpectBlock(tower->second).ActiveMats();
}

int32_t GetPirateSwordNumber(int32_t blockId) {
  return blockId < 7 ? 3 : blockId < 13 ? 4 : blockId < 19 ? 1 : 2;
}

float GetBossLevelUpScale(int32_t level) {
  constexpr std::array scales{1.1f, 1.2f, 1.3f};
  return level >= 1 && level <= std::ssize(scales) ? scales.at(level - 1) : 1;
}
