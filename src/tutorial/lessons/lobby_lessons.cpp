// The lessons with which the lobby begins, and the phases that only the lobby and the channels know.
#include "app/application.h"
#include "app/game_global.h"
#include "app/late_taps.h"
#include "core/mlog.h"
#include "core/saved.h"
#include "engine/world.h"
#include "items/owned/inventory.h"
#include "lobby/start_up/popup_chain.h"
#include "missions/board/mission_manager.h"
#include "missions/duelist/duelist_guide.h"
#include "tutorial/lessons/scene_acts.h"
#include "tutorial/lessons/tutorial_manager.h"
#include "ui/back_board.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

bool beginLesson(std::string_view lesson) {  // false: it has been heard, or can't be played
  SceneMessageEx* const lobby = SceneMessageEx::current();
  return lobby && lobby->ProcessTutorialLocal(lesson);
}

// A lesson that is skipped or broken off holds nothing up.
engine::Routine untilOver() {
  co_await engine::until([] { return !IsGuideTutorialInProcess() && GUIManager::openPopups() == 0; });
}

// What the player's level has opened, each told once.
bool tellWhatIsOpen() {
  SceneMessageEx* const lobby = SceneMessageEx::current();
  constexpr const char* lessons[] = {"tutorial_lobby_goods_open", "tutorial_guild_tab",
                                     "tutorial_complete_tab"};
  return lobby && std::ranges::any_of(lessons, [&](auto lesson) { return lobby->ProcessTutorial(lesson); });
}

bool hasFirstReward() {
  const auto missions = missionManager().GetMissionList(Define::USER_MISSION_TYPE::MT_GUIDE);
  const auto first = std::ranges::min_element(missions, {}, [](const auto& one) { return one->mission_seq; });
  return first != missions.end() && missionManager().rval(**first);
}

engine::Task<bool> GuideMissionAsync(LobbySceneMessage&) {
  constexpr int32_t newcomer = 1, comeback = 2;
  if (!duelistGuide().IsProgressGuideMission()) co_return tellWhatIsOpen();
  if (global().GetMyLevel() == 2 && beginLesson("tutorial_lv2_guide")) co_await untilOver();
  const int32_t kind = missionManager().MissionDuelistType;
  if (kind == comeback && beginLesson("tutorial_comeback_guide_popup")) co_return true;
  if (kind == newcomer && !hasFirstReward()) {
    const Saved<bool> isNameOpen{"ASKS_FOR_NICKNAME"};  // also if the game ends before the answer
    if (beginLesson("tutorial_newbie_guide_nickname")) {
      isNameOpen.set(true);
      co_await untilOver();
    }
    const bool asksForName = isNameOpen;
    const bool isNameFree =
        inventory().GetOtherItemCount(Define::ITEM_TYPE::ITEM_TYPE_CHANGE_NICKNAME, -1, false) > 0;
    if (asksForName && isNameFree && offer({.popupType = PopupType::NICKNAME_INPUT})) {
      // Taps that were for the tutor's words would close it, and nobody asks again.
      if (POPUP_Base* const question = PopupManager::GetPopupRoot(PopupType::NICKNAME_INPUT))
        letOnlyButtonsAnswer(*question);
      co_await letTapsPass(1);
      co_await untilOver();
    }
    if (asksForName) isNameOpen.set(false);
    if (beginLesson(firstRewardLesson) || asksForName) co_return true;
  }
  co_return tellWhatIsOpen();
}
const StartUpStep guide{StartUpOrder::GUIDE_MISSION_LAST, GuideMissionAsync};

// --- phases

const SceneActs lobby{SCENE::SCENE_LOBBY, [](const TutorialPhase& phase) {
                        if (phase.type != TUTORIAL_PHASE_TYPE::LOBBY_CHECKPOPUPS) return;
                        MLog::Log("TUTORIAL_PHASE_TYPE.LOBBY_CHECKPOPUPS");
                        checkLobbyPopups();
                      }};

const SceneActs channels{
    SCENE::SCENE_CHANNEL, [](const TutorialPhase& phase) {
      if (phase.type != TUTORIAL_PHASE_TYPE::CUSTOM) return;
      if (phase._argList.text(0) != "CLICK_MAP_SETTING") return;
      for (const PopupType::Type type : {PopupType::POPUP_GAME_SETTING, PopupType::POPUP_TEST_SETTING})
        if (POPUP_Base* popup = PopupManager::GetPopupRoot(type)) popup->call("ClickMapSettingButton");
    }};

}  // namespace
