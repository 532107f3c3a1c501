#include "lobby/match_setting/match_choice.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "data/records/define.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "rules/play_type_helper.h"

namespace {

using Play = Define::PLAY_TYPE;
using Select = SELECT_PLAY_TYPE;

int32_t guildMap() {
  constexpr int32_t guildOrder = 100;
  const MAP_DISPLAY_INFO* row = tables()._mapDisplayInfoMap.find(guildOrder);
  return row ? row->mapID[0] : firstMap;
}

int32_t storedOr(int32_t stored, int32_t usual) {
  return PlayTypeHelper::GetPlayTypeCategory(stored) ? stored : usual;
}

void chooseRankedMaps(MatchChoice& choice) {
  const std::vector<int32_t> usual = defaultMaps();
  choice.mapId = usual.empty() ? firstMap : std::ranges::max(usual);
  choice._listSelectMap = rankedMaps();
}

// A match that is played again keeps its map, and among friends its mode.
void repeatLastMatch(MatchChoice& choice, const GameSettingArg& arg) {
  if (!choice.canChange || !tables().GetMapBaseInfo(arg._inviteMapId)) return;
  if (util::selectionOf(arg._invitePlayType) != choice.selection) return;  // another kind takes its place
  choice.mapId = arg._inviteMapId;
  const PlayTypeCategory* last = PlayTypeHelper::GetPlayTypeCategory(arg._invitePlayType);
  if (choice.selection == Select::FREE && last && last->isStandAlone) choice._playType = arg._invitePlayType;
}

}  // namespace

int32_t mapChoiceLevel() { return tables().GetUiDefineValue(UIDefine::MAP_SELECT_LEVEL_LIMIT); }

bool IsOriginalMapUser() { return global().GetMyLevel() <= mapChoiceLevel(); }

bool hasDecksByMap() { return global().GetMyLevel() >= mapChoiceLevel(); }

std::vector<int32_t> defaultMaps() { return tables().GetDefaultMapList(global().GetMyLevel()); }

std::vector<int32_t> rankedMaps() {
  const std::vector<int32_t> usual = defaultMaps();
  if (IsOriginalMapUser()) return usual;
  std::vector<int32_t> maps = tables().GetMapList();
  for (const int32_t excluded : util::GetSaveMapList())
    if (!std::ranges::count(usual, excluded)) std::erase(maps, excluded);
  return maps;
}

int32_t knownMap(int32_t stored) { return tables().GetMapBaseInfo(stored) ? stored : firstMap; }

int32_t guildSoloType(int32_t mapId) {
  const MAP_LOGIC_INFO* map = tables().GetMapLogicInfo(mapId);
  return map && map->map1vs1 > 0 ? Play::PLAY_TYPE_GRADE_INDIVIDUAL_2_GUILD_MINOR
                                 : Play::PLAY_TYPE_GRADE_INDIVIDUAL_3_GUILD_MINOR;
}

bool isFactionMatch(PlayKind playType) {
  return PlayTypeHelper::IsPlayNationalWar(playType) || PlayTypeHelper::IsPlayTypeMatchUpArena(playType);
}

void keepAskedTeam(Select::Type selection) {
  if (selection == Select::MATCH_TEAM) {
    chosen::matchMode.set(Play::PLAY_TYPE_GRADE_TEAM_4);
    chosen::withFriend.set(true);
  }
  if (selection == Select::GUILD_TEAM) chosen::guildMode.set(Play::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR);
}

MatchChoice MatchChoice::load(const GameSettingArg& arg) {
  MatchChoice choice{.selection = arg._selectPlayType,
                     ._listSelectMap = tables().GetMapList(),
                     ._isHost = arg._isHost,
                     ._isGuest = arg._isGuest};
  const auto play = [&](int32_t type, int32_t map) {
    choice._playType = type;
    choice.mapId = map;
  };
  const auto fix = [&](int32_t type, int32_t map) {
    play(type, map);
    choice.canChange = false;
  };
  const int32_t warMap = InterleagueManager::instance()._warMapId;
  switch (choice.selection) {
    case Select::TEST:
      play(Play::PLAY_TYPE_AI_2, knownMap(chosen::testMap));
      break;
    case Select::FREE:
      play(storedOr(chosen::freeMode, Play::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2), knownMap(chosen::freeMap));
      break;
    case Select::MATCH_TEAM:
      choice._playType = Play::PLAY_TYPE_GRADE_TEAM_4;
      choice._isHost = true;
      chooseRankedMaps(choice);
      break;
    case Select::MATCH:
      choice._playType = storedOr(chosen::matchMode, Play::PLAY_TYPE_GRADE_INDIVIDUAL_2);
      choice._isHost = chosen::withFriend;
      chooseRankedMaps(choice);
      break;
    case Select::GUILD:
      play(storedOr(chosen::guildMode, guildSoloType(guildMap())), guildMap());
      break;
    case Select::GUILD_TEAM:
      fix(Play::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR, guildMap());
      choice._isHost = true;
      break;
    case Select::INVITE:
    case Select::INVITE_GUILD:
      fix(arg._invitePlayType, arg._inviteMapId);
      break;
    case Select::NATIONAL_WAR:
      fix(Play::PLAY_TYPE_NATIONAL_WAR_INDIVIDUAL, warMap);
      break;
    case Select::NATIONAL_WAR_TEAM:
      fix(Play::PLAY_TYPE_NATIONAL_WAR_TEAM, warMap);
      break;
    case Select::MATCHUP_ARENA:
      fix(Play::PLAY_TYPE_MATCHUP_ARENA_INDIVIDUAL, warMap);
      break;
    case Select::NATIONAL_WAR_RESTRICT:
      fix(Play::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL, warMap);
      break;
  }
  repeatLastMatch(choice, arg);
  return choice;
}

bool MatchChoice::IsAlone() const {
  const PlayTypeCategory* category = PlayTypeHelper::GetPlayTypeCategory(_playType);
  if (!category) return false;
  const bool choosesPartner = category->isTeam && !category->isNationalWar;
  return choosesPartner ? !_isHost && !_isGuest : !category->isStandAlone;
}
