#include "lobby/start_up/popup_chain.h"

#include "app/developer_switches.h"
#include "app/game_global.h"
#include "app/late_taps.h"
#include "core/mlog.h"
#include "engine/assets.h"
#include "lobby/lobby_scene_message.h"
#include "rules/match_settings.h"
#include "ui/gui_manager.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/scene_watch.h"
#include "ui/ui_events.h"

namespace {

using enum StartUpOrder::Type;

constexpr int32_t always = -1;

// The places in their order, each with the setting by which an auto match leaves it out.
struct Place {
  StartUpOrder::Type order;
  int32_t leftOutBy;
};
constexpr Place places[] = {
    {ITEM_RECOVERY, always},
    {NOTICE, UIDefine::AUTO_MATCH_LOBBY_NOTICE},
    {DAYILY_STAMP, UIDefine::AUTO_MATCH_LOBBY_DAYILY_STAMP},
    {LEVEL_UP, UIDefine::AUTO_MATCH_LOBBY_LEVEL_UP},
    {COMBACK_USER_EQUIPPED, always},
    {RESULT_NOTIFY_AND_VEY_DEFENSE, always},
    {VEY_RECOVERY, UIDefine::AUTO_MATCH_LOBBY_VEY_RECOVERY},
    {TENTEN_PROMOTION, UIDefine::AUTO_MATCH_LOBBY_TENTEN_PROMOTION},
    {FREE_CHARGE_VEY, UIDefine::AUTO_MATCH_LOBBY_FREE_CHARGE_VEY},
    {EMERGENCY_SUPPORT, UIDefine::AUTO_MATCH_LOBBY_EMERGENCY_SUPPORT},
    {THREE_CONSECUTIVE_LOSSES_REWARD, UIDefine::AUTO_MATCH_LOBBY_THREE_CONSECUTIVE_LOSSES_REWARD},
    {BLACK_MARKET, UIDefine::AUTO_MATCH_LOBBY_BLACK_MARKET},
    {RATING_INDUCTION, UIDefine::AUTO_MATCH_LOBBY_RATING_INDUCTION},
    {POPUP_STORE, UIDefine::AUTO_MATCH_LOBBY_POPUP_STORE},
    {GUIDE_MISSION_POPUP_STORE, UIDefine::AUTO_MATCH_LOBBY_GUIDE_MISSION_POPUP_STORE},
    {STORE, UIDefine::AUTO_MATCH_LOBBY_STORE},
    {BANNER_MALL_POPUP, UIDefine::AUTO_MATCH_LOBBY_BANNER_MALL_POPUP},
    {MISSION_POPUP, UIDefine::AUTO_MATCH_LOBBY_MISSION_POPUP},
    {EMERGENCY_POPUP_STORE, UIDefine::AUTO_MATCH_LOBBY_EMERGENCY_POPUP_STORE},
    {TOURNAMENT_CONFIRMED, UIDefine::AUTO_MATCH_LOBBY_TOURNAMENT_CONFIRMED},
    {TOURNAMENT_ICON_HIGHLIGHTED, always},
    {LEAGUE_TOURNAMENT_ICON_HIGHLIGHTED, always},
    {MAIL_PACKAGE_ALERT, always},
    {LADDER_GROUP_BATCH_END_POPUP, UIDefine::AUTO_MATCH_LOBBY_LADDER_GROUP_BATCH_END_POPUP},
    {RANK_GRADE_POPUP, UIDefine::AUTO_MATCH_LOBBY_RANK_GRADE_POPUP},
    {TRIAL_GOODS_UNEQUIP, always},
    {MISSION_BETTING_RESULTS, UIDefine::AUTO_MATCH_LOBBY_MISSION_BETTING_RESULTS},
    {RECOMMEND_TEAMMATE_TO_FRIEND, UIDefine::AUTO_MATCH_LOBBY_RECOMMEND_TEAMMATE_TO_FRIEND},
    {TOURNAMENT_PRESETS, UIDefine::AUTO_MATCH_LOBBY_TOURNAMENT_PRESETS},
    {SPOT_POPUP, UIDefine::AUTO_MATCH_LOBBY_SPOT_POPUP},
    {TRIAL_GOODS_SMART_STORE_POPUP, UIDefine::AUTO_MATCH_LOBBY_TRIAL_GOODS_SMART_STORE_POPUP},
    {GUIDE_MISSION_LAST, UIDefine::AUTO_MATCH_LOBBY_GUIDE_MISSION_LAST},
    {LOBBY_PET, always},
    {MATCHUP_ARENA_PRESET, UIDefine::AUTO_MATCH_MATCHUP_ARENA_PRESET},
    {JACKPOT_WINNER, UIDefine::AUTO_MATCH_JACKPOT_WINNER},
};

std::map<StartUpOrder::Type, StartUpStep::Run>& steps() {
  static std::map<StartUpOrder::Type, StartUpStep::Run> all;
  return all;
}

bool isLeftOut(const Place& place) {
  return place.leftOutBy == always ? global().IsAutoMatch() : util::IsIgnoreAutoMatchPopup(place.leftOutBy);
}

void UpdateBaseHud() { publish(EVENT_BASE_HUD_UPDATE{global().WalletInfo}); }

engine::Routine runSteps(LobbySceneMessage& lobby) {
  for (const Place& place : places) {
    const auto step = steps().find(place.order);
    if (step == steps().end() || isLeftOut(place)) continue;
    co_await util::WaitPopupAsync();
    if (co_await step->second(lobby) && global().IsAutoMatch()) global().SetAutoMatch(false);
    if (GUIManager::openPopups() > 0)
      co_await letTapsPass();  // one meant for the lobby would decline it unread
  }
}

// A series goes through these alone. Who went elsewhere in between would come back into a match for Vey.
const SceneWatch seriesEnds{[](SceneMessageEx&) {
  using enum GameGlobal::SCENE::Type;
  if (global().IsAutoMatch() && !global().isIn(SCENE_LOBBY, SCENE_CHANNEL, SCENE_GAME))
    global().SetAutoMatch(false);
}};

}  // namespace

StartUpStep::StartUpStep(StartUpOrder::Type place, Run step) {
  if (std::ranges::find(places, place, &Place::order) == std::end(places))
    throw std::logic_error("a start-up step has no place in the order");
  if (!steps().emplace(place, step).second) throw std::logic_error("two start-up steps have one place");
}

bool offer(PopupInfo popup) {
  const char* const path = popupTemplate(popup.popupType).path;
  if (engine::assets::hasTemplate(path)) return PopupManager::ShowPopupEx(std::move(popup)).alive();
  engine::logWarning("there is no template " + std::string(path) + " for an offer");
  return false;
}

engine::Routine ShowPopupAsync(LobbySceneMessage& lobby) {
  UpdateBaseHud();
  if (developerSwitches().SkipLobbyPopup) co_return;
  try {
    co_await runSteps(lobby);
  } catch (const engine::Cancelled&) {
    throw;
  } catch (const std::exception& failure) {
    MLog::LogError(failure.what());
  }
  UpdateBaseHud();

  constexpr int32_t channels = GameGlobal::SCENE::SCENE_CHANNEL;
  if (!global().IsAutoMatch()) {
    if (lobby._guiLobby) lobby._guiLobby->RefreshGameStartGuide();
  } else if (util::ProcessIsUserLevelLocked(channels)) {
    global().SetAutoMatch(false);
  } else {
    global().ChangeScene(channels);
  }
}
