#include "app/game_global.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/local/match_lesson.h"
#include "match/popups/ingame_popup_manager.h"
#include "ui/match_back_key.h"

namespace {

engine::Ref<const ingame_main> match() { return ingame_main::current(); }

bool isHeld() {
  const auto main = match();
  return !main || !main->_isLoadEnd || global().isTeamTagObserver || global().IsLockPacket() ||
         ingame_popup_manager::of(*main).CurPopupType() == INGAME_POPUP_TYPE::MINI_BATTLE;
}

void closeChoices() { match()->OnIngamePopupClose(Define::INAGEM_POPUP_CLOSE_TYPE::CLOSE); }

void serveTutorial() {
  if (const auto lesson = MatchLesson::running()) lesson->OnBackKey();
}

const engine::Fill holds{matchBackKey.isHeld, isHeld}, closes{matchBackKey.closeChoices, closeChoices},
    lesson{matchBackKey.serveTutorial, serveTutorial};

}  // namespace
