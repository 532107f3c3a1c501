#include "ui/popup_info.h"

#include "ui/popup_types.h"

static_assert(PopupInfo::noPopup == PopupType::NONE && PopupInfo::plainDialog == PopupType::OK);

void PopupInfo::actsWhile(std::function<bool()> askerIsThere) {
  _askerIsThere = askerIsThere;
  const auto guard = [&](auto&... actions) {
    const auto one = [&](auto& action) {
      if (!action) return;
      action = [askerIsThere, act = std::move(action)](auto&&... values) {
        if (askerIsThere()) act(values...);
      };
    };
    (one(actions), ...);
  };
  guard(okAction, cancelAction, endAniOkAction, endAniCancelAction, okActionGameLog, cancelActionGameLog);
}
