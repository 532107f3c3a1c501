#include "ui/near_match.h"

#include "core/game_state.h"
#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_root_ex.h"

namespace {

struct Risk {
  bool isTaken = false;
};

}  // namespace

void unlessOwnMatchIsNear(const engine::Component& asker, std::function<void()> goOn,
                          std::function<void()> giveUp) {
  gameState<Risk>().isTaken = false;
  if (!util::isOwnMatchNear()) return goOn();
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = text::of("Tournament_40"),
                     .okAction =
                         [goOn = std::move(goOn)] {
                           agreeToMissMatch();
                           goOn();
                         },
                     .cancelAction = std::move(giveUp)};
  if (const auto screen = asker.object().inParents<UIRootEx>())
    screen->openChild(std::move(question));
  else
    PopupManager::ShowPopupEx(std::move(question));
}

bool hasMatchComeNear() {
  bool& isTaken = gameState<Risk>().isTaken;
  const bool isNear = util::isOwnMatchNear();
  isTaken = isTaken && isNear;
  return isNear && !isTaken;
}

void agreeToMissMatch(bool agrees) { gameState<Risk>().isTaken = agrees; }
