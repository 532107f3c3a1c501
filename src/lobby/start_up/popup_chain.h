// What the lobby tells the player as a visit begins, one popup at a time. A feature adds its step at its
// place in the order, and the step is asked once no popup is open:
//
//   engine::Task<bool> RankGradePopupAsync(LobbySceneMessage&) {
//     if (!std::exchange(ranking().hasNewGrade, false)) co_return false;
//     co_return offer({.popupType = PopupType::RANKING_GRADE_UP});
//   }
//   const StartUpStep grade{StartUpOrder::RANK_GRADE_POPUP, RankGradePopupAsync};
//
// A step answers true when it needs the player, which ends an auto match. It is cancelled with the visit, and
// must not wait for anything that may never come.
#pragma once

#include "core/game_state.h"
#include "data/tables/ui_define.h"
#include "engine/routine.h"

class LobbySceneMessage;
struct PopupInfo;

using StartUpOrder = UIDefine::UILobbyPopupOrderTypes;

struct StartUpStep {
  using Run = engine::Task<bool> (*)(LobbySceneMessage&);
  StartUpStep(StartUpOrder::Type place, Run step);
};

constexpr int32_t levelForNews = 5;  // players below it are not led to new offers and missions

// What one step leaves for a later one.
struct StartUpNotes {
  bool isLoadFriend = false;  // the web services have answered, and the friends are being loaded
  bool _isVeyRecoveryPrevPopupShowed = false, _isShowLevelUp = false, _isAlertPopup = false;
  struct {
    bool isUnEquip = false;
    int32_t itemId = -1;
  } _trialInfo;
};
inline StartUpNotes& startUpNotes() { return gameState<StartUpNotes>(); }

// Opens a popup that the player did not ask for. They are not told when this build lacks it.
bool offer(PopupInfo popup);

// The lobby, if it is shown, goes on with a shortcut that has led here, or with the steps.
void checkLobbyPopups();

// Runs all steps; after them an auto match goes on to the channels.
engine::Routine ShowPopupAsync(LobbySceneMessage& lobby);
