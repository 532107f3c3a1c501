// What the lobby tells the player as a visit begins, one popup at a time. A feature adds its step at its
// place in the order, and the step is asked once no popup is open:
//
//   engine::Task<bool> RankGradePopupAsync(LobbySceneMessage&) {
//     if (!std::exchange(ranking().hasNewGrade, false)) co_return false;
//     co_return offer({.popupType = PopupType::RANKING_GRADE_UP});
//   }
//   const StartUpStep grade{StartUpOrder::RANK_GRADE_POPUP, RankGradePopupAsync};
//
// It answers whether it wants the player's attention, which ends an auto match. It ends with the visit, and
// waits for nothing that may never come.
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

// What one step leaves for a later one.
struct StartUpNotes {
  bool isLoadFriend = false;  // the web services have answered, and the friends are asked for
  bool _isVeyRecoveryPrevPopupShowed = false, _isShowLevelUp = false, _isAlertPopup = false;
  struct {
    bool isUnEquip = false;
    int32_t itemId = -1;
  } _trialInfo;
};
inline StartUpNotes& startUpNotes() { return gameState<StartUpNotes>(); }

// Opens a popup that the player did not ask for, so one that this build lacks is passed over without a word.
bool offer(PopupInfo popup);

// Runs all steps; after them an auto match goes on to the channels.
engine::Routine ShowPopupAsync(LobbySceneMessage& lobby);
