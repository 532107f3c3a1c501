#include "match/popups/exit_popup.h"

#include "app/game_global.h"
#include "engine/world.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"

namespace {

const MatchPopup<popup_exit> registered{"popup_exit", "INGAME_POPUP_EXIT"};

// Ranked matches tell what leaving costs.
std::string question(const ingame_main& main) {
  const StringManager& texts = StringManager::Instance();
  const int32_t playType = GameGlobal::Instance().RoomInfo.playType;
  if (main.IsWatcher()) return texts.GetString("Tournament_57");
  if (PlayTypeHelper::IsPlayTypeFree(playType)) return texts.GetString("s1523");
  const bool isTeam = PlayTypeHelper::IsPlayTypeTeam(playType);
  if (PlayTypeHelper::IsGuildMatch(playType)) return texts.Format(isTeam ? "s2981" : "s2980", {main.GainExp});
  const std::string points = text::format("{0:N0}", main.LoseRankpointLadder);
  return texts.Format(isTeam ? "s2984" : "s2983", {main.GainExp, points});
}

// The back key, when there is nothing else to close: who still plays against others is asked whether to end
// the program, everybody else whether to leave the match.
const BackKey backKey{
    BackKeyOrder::exit, [] {
      const auto main = engine::World::current().findComponent<ingame_main>();
      if (!main) return false;
      const Player* player = main->GetPlayer(main->CurrentMyPlayerID);
      const int32_t playType = GameGlobal::Instance().RoomInfo.playType;
      if (main->UseDummyServer || !player || player->Bankruptcy || main->IsWatcher() ||
          PlayTypeHelper::IsPlayTypeAI(playType))
        ingame_popup_manager::of(*main).Show(INGAME_POPUP_TYPE::EXIT);
      else
        PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL,
                                   .message = StringManager::Instance().GetString("INGAME_GOOGLE_EXIT"),
                                   .okAction = [] { engine::World::current().requestQuit(); },
                                   .alwaysOnTop = true});
      return true;
    }};

}  // namespace

void popup_exit::OnShow() {
  if (_shield) _shield->setActive(false);
  _question->setText(question(main()));
}

void popup_exit::OnClosed(bool bOk) {
  if (bOk) main().OnExit(false);
}
