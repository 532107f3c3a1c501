#include "ui/while_allowed.h"

#include "engine/cause.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"

using engine::Object;
using engine::Ref;

namespace {

engine::Routine closeOnceRefused(Ref<POPUP_Base> popup, std::function<Refusal()> whyNot) {
  engine::setCause(engine::Cause::program);
  Refusal refusal;
  const auto isOver = [&] {
    if (!popup || !popup->isOpen()) return true;
    refusal = whyNot();
    return bool(refusal);
  };
  co_await engine::until(isOver);
  if (!refusal) co_return;
  popup->Close();
  refused(refusal);
}

}  // namespace

Ref<Object> showWhileAllowed(std::function<Refusal()> whyNot, PopupInfo popup) {
  if (refused(whyNot())) return {};
  const Ref<Object> shown = PopupManager::ShowPopupEx(std::move(popup));
  if (shown) engine::startFree(closeOnceRefused(shown->get<POPUP_Base>(), std::move(whyNot)));
  return shown;
}

engine::Task<bool> askWhileAllowed(std::function<Refusal()> whyNot, std::function<std::string()> question) {
  // The popup may outlive the waiting routine, whose locals these functions may use, by a frame.
  const auto isWaiting = std::make_shared<bool>(true), isOutdated = std::make_shared<bool>(false);
  const engine::Subscription end([isWaiting] { *isWaiting = false; });
  for (;;) {
    const std::string text = question();
    const auto whyOver = [=] {
      if (!*isWaiting) return Refusal::silent();
      Refusal refusal = whyNot();
      *isOutdated = !refusal && question() != text;
      return *isOutdated ? Refusal::toast("question_changed") : refusal;
    };
    const bool agreed =
        co_await ask({.popupType = PopupType::OKCANCEL, .message = text},
                     [=](PopupInfo info) { return showWhileAllowed(whyOver, std::move(info)); });
    if (!*isOutdated) co_return agreed;
  }
}
