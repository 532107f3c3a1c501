#include "session/scene_catalogue.h"

#include "app/game_global.h"
#include "app/scene_flow.h"
#include "app/story_flow.h"
#include "app/tournament_state.h"
#include "core/sound_manager.h"
#include "session/keep_alive.h"
#include "ui/direct_move_manager.h"

namespace {

using enum SceneFlow::SCENE::Type;

// What a scene does at its beginning besides showing its screen: ask for the time before that, or after it,
// and call `Entry`.
constexpr unsigned timeFirst = 1, timeAfter = 2, entry = 4;
// These scenes show how the player's last match went, and forget it, so that it is shown only once.
constexpr unsigned forgetsResult = 8, forgetsLeagueResult = 16;
constexpr unsigned afterStory = 32;  // the player may come from a match of the story
// The scene plays tutorials: those that the server keeps track of, or those of this device.
constexpr unsigned tutorials = 64, localTutorials = 128;

struct Row {
  SceneKind scene;
  std::string_view className, templatePath;
  unsigned steps = 0;
};

constexpr Row catalogue[] = {
    {SCENE_CHARACTER, "GUIcharacter", "Prefab/CHARACTER_UI_ROOT", tutorials},
    {SCENE_DICE, "GUIdice", "Prefab/DICE_UI_ROOT_NEW", tutorials},
    {SCENE_SKILL, "GUIskill", "Prefab/SKILL_UI_ROOT", tutorials},
    {SCENE_CHANNEL, "GUIchannel", "Prefab/CHANNEL_UI_ROOT_new"},
    {SCENE_GUILD_CREATE, "GUIguild_create", "Prefab/GUILD_CREATE_UI_ROOT"},
    {SCENE_ROOM, "GUIroom", "Prefab/ROOM_UI_ROOT"},
    {SCENE_SHOP, "GUIshop", "Prefab/SHOP_UI_ROOT"},
    {SCENE_COMPLETE, "GUIcomplete", "Prefab/COMPLETE_UI_ROOT", tutorials},
    {SCENE_GOODS, "GUIgoods", "Prefab/GOODS_UI_ROOT", tutorials},
    {SCENE_COLLECT, "GUIcollect", "Prefab/COLLECT_UI_ROOT"},
    {SCENE_TOURNAMENT_LOBBY, "GUItournamentLobby", "Prefab/GUI/Tournament/TOURNAMENT_LOBBY_RECEIPT",
     timeAfter},
    {SCENE_TOURNAMENT_MATCH, "GUItournamentMatch", "Prefab/GUI/Tournament/TOURNAMENT_CHRACTER_MATCH",
     timeAfter | forgetsResult},
    {SCENE_TOURNAMENT_ROOM, "GUItournamentRoom", "Prefab/GUI/Tournament/TOURNAMENT_ROOM_UI", timeFirst},
    {SCENE_TOURNAMENT_REWARD, "GUItournamentReward", "Prefab/GUI/Tournament/TOURNAMENT_REWARD_UI_ROOT",
     timeAfter},
    {SCENE_MINIGAME, "GUIminigameNew", "Prefab/MINIGAME_UI_ROOT_NEW", entry | tutorials},
    {SCENE_GUILD_AGIT, "GUIAgit", "Prefab/GUILD_AGIT_UI_ROOT"},
    {SCENE_MYCARD_PACK, "GUImycardPack", "Prefab/SKILL_MYPACK_UI_ROOT"},
    {SCENE_STORYMODE, "GUIstorymode", "Prefab/STORY_SUB_UI_ROOT", afterStory | entry},
    {SCENE_STORYMODE_SUB, "GUIstorymode", "Prefab/STORY_SUB_UI_ROOT", afterStory | entry},
    {SCENE_LEAGUE_TOURNAMENT_LOBBY, "GUILeagueTournamentLobby",
     "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_LOBBY_RECEIPT", timeAfter},
    {SCENE_LEAGUE_TOURNAMENT_MATCH, "GUILeagueTournamentMatch",
     "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_CHRACTER_MATCH", timeAfter | forgetsLeagueResult},
    {SCENE_LEAGUE_TOURNAMENT_ROOM, "GUILeagueTournamentRoom", "Prefab/GUI/Tournament/TOURNAMENT_ROOM_UI",
     timeFirst},
    {SCENE_LEAGUE_TOURNAMENT_REWARD, "GUILeagueTournamentReward",
     "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_REWARD_UI_ROOT", timeAfter},
    {SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, "GUILeagueTournamentFinalMatch",
     "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_FINAL_MATCH", timeAfter | forgetsLeagueResult},
    {SCENE_NATIONAL_WAR_READY, "GUInationalWarReady", "Prefab/GUI/NationalWar/NATIONAL_WAR_MATCH",
     timeFirst | entry},
    {SCENE_NATIONAL_WAR, "GUInationalWar", "Prefab/GUI/NationalWar/NATIONAL_WAR_UI_ROOT", timeFirst | entry},
    {SCENE_MINIGAME_TAPTAP, "GUIminigameTapTap", "Prefab/MINIGAME_TAPTAP_UI_ROOT", entry | tutorials},
    {SCENE_MINIGAME_PENALTY, "GUIminigamePenalty", "Prefab/MINIGAME_PENALTY_UI_ROOT",
     tutorials | localTutorials},
    {SCENE_EXPEDITION, "GUIExpedition", "Prefab/EXPEDITION_UI_ROOT", entry | localTutorials},
    {SCENE_RESEARCH, "GUIresearch", "Prefab/GUI/Research/RESEARCH_UI_ROOT", tutorials},
    {SCENE_CHALLENGE, "GUIchallenge", "Prefab/CHALLENGE_MODE_UI"},
    {SCENE_DUELIST_PASS, "GUIDuelistPass", "Prefab/DUELIST_PASS_UI_ROOT", tutorials},
    {SCENE_RUN, "UIRunManager", "Prefab/Run/UI/RUN_UI_INGAME"},
    {SCENE_FINAL_TOURNAMENT_READY, "GUIFinalTournamentReady",
     "Prefab/GUI/Tournament/FINAL_TOURNAMENT_LOBBY_RECEIPT", tutorials},
    {SCENE_FINAL_TOURNAMENT_ROOM, "GUIFinalTournamentRoom", "Prefab/GUI/Tournament/FINAL_TOURNAMENT_ROOM_UI",
     timeFirst},
    {SCENE_FINAL_TOURNAMENT_MATCH, "GUIFinalTournamentMatch", "Prefab/GUI/Tournament/FINAL_TOURNAMENT_MATCH",
     timeAfter},
    {SCENE_FINAL_TOURNAMENT_RESULT, "GUIFinalTournamentResult",
     "Prefab/GUI/Tournament/FINAL_TOURNAMENT_MATCH", timeAfter},
    {SCENE_MASTERY, "GUIMastery", "Prefab/GUI/Mastery/MASTERY_UI_ROOT"},
    {SCENE_TEAM_TAG_READY, "GUITeamTagReady", "Prefab/GUI/TeamTag/TEAM_TAG_READY", timeAfter},
    {SCENE_TEAM_TAG_MATCH_OBSERVE, "GUITeamTagMatchObserve", "Prefab/GUI/TeamTag/TEAM_TAG_MATCH_OBSERVE",
     timeAfter},
    {SCENE_TEAM_TAG_MATCH, "GUITeamTagMatch", "Prefab/GUI/TeamTag/TEAM_TAG_MATCH", timeAfter},
    {SCENE_TEAM_TAG_RESULT, "GUITeamTagResult", "Prefab/GUI/TeamTag/TEAM_TAG_RESULT", timeAfter},
    {SCENE_BOX_GACHA_PRODUCTION, "GUIBoxGachaProduction", "Prefab/BOX_GACHA_UI_ROOT"},
    {SCENE_PET, "GUIPet", "Prefab/GUI/Pet/PET_UI_ROOT", tutorials},
    {SCENE_MATCHUP_ARENA, "GUIMatchUpArenaLobby", "Prefab/GUI/MatchUpArena/MATCH_UP_ARENA_ROOM_UI",
     timeAfter | entry},
    {SCENE_MAP_TUNING, "GUIMapTuning", "Prefab/GUI/MapTuning/MAPTUNING_UI_ROOT", timeAfter | entry},
};

const Row& rowOf(SceneKind scene) {
  const auto found = std::ranges::find(catalogue, scene, &Row::scene);
  if (found == std::end(catalogue))
    throw std::logic_error("the catalogue has no scene " + std::to_string(scene));
  return *found;
}

}  // namespace

CataloguedScene::CataloguedScene(SceneKind scene)
    : SceneMessageEx({scene, rowOf(scene).className, rowOf(scene).templatePath}),
      steps_(rowOf(scene).steps) {}

void CataloguedScene::Initialize() {
  if (steps_ & timeFirst) NetworkProcess::Send_CG_SERVER_TIME();
  if (steps_ & afterStory) storyFlow.Clear();
  SoundManager::PlayLobbyBGM();  // a screen with music of its own begins it afterwards
  SceneMessageEx::Initialize();
  if (steps_ & timeAfter) NetworkProcess::Send_CG_SERVER_TIME();
  constexpr auto none = Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;
  if (steps_ & forgetsResult) cup()._tournamentResult = none;
  if (steps_ & forgetsLeagueResult) league()._tournamentResult = none;
  if (steps_ & entry) Entry();
}

bool CataloguedScene::ProcessTutorial(std::string_view tutorialName) {
  return (steps_ & tutorials) != 0 && startTutorial(tutorialName);
}

bool CataloguedScene::ProcessTutorialLocal(std::string_view tutorialName) {
  return (steps_ & localTutorials) != 0 && startLocalTutorial(tutorialName);
}

void CataloguedScene::Entry() {
  if (DirectMoveManager& moves = DirectMoveManager::Instance(); moves.HasWork()) return moves.DoWork();
  if (EntryOffer::make) EntryOffer::make();
}
