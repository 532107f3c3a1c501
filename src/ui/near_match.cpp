#include "ui/near_match.h"

#include "rules/tournament_rules.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/ui_root_ex.h"

void unlessOwnMatchIsNear(const engine::Component& asker, std::function<void()> goOn,
                          std::function<void()> giveUp) {
  if (!util::isOwnMatchNear()) return goOn();
  PopupInfo question{.popupType = PopupType::OKCANCEL,
                     .message = text::of("Tournament_40"),
                     .okAction = std::move(goOn),
                     .cancelAction = std::move(giveUp)};
  if (const auto screen = asker.object().inParents<UIRootEx>())
    screen->openChild(std::move(question));
  else
    PopupManager::ShowPopupEx(std::move(question));
}
