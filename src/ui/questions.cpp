#include "ui/questions.h"

#include "app/application.h"
#include "engine/cause.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

using engine::Object;
using engine::Ref;

bool refused(const Refusal& refusal) {
  switch (refusal.way) {
    case Refusal::Way::allowed:
      return false;
    case Refusal::Way::silent:
      break;
    case Refusal::Way::toast:
      PopupManager::ShowToast(refusal.message);
      break;
    case Refusal::Way::dialog:
      PopupManager::ShowPopupEx({.message = refusal.message});
      break;
    case Refusal::Way::offer:
      PopupManager::ShowPopupEx(
          {.popupType = PopupType::OKCANCEL, .message = refusal.message, .okAction = refusal.remedy});
      break;
  }
  return true;
}

engine::Task<bool> ask(PopupInfo question, std::function<Ref<Object>(PopupInfo)> show) {
  if (!show) show = PopupManager::ShowPopupEx;
  const auto agreed = std::make_shared<bool>(false);
  question.okAction = [agreed, own = std::move(question.okAction)] {
    *agreed = true;
    if (own) own();
  };
  const Ref<Object> shown = show(std::move(question));
  const Ref<POPUP_Base> dialog = shown ? shown->get<POPUP_Base>() : nullptr;
  const auto over = [agreed, dialog] { return *agreed || !dialog || !dialog->isOpen(); };
  const engine::Subscription withdrawn([over, shown] {
    if (!over()) shown->destroy();
  });
  co_await engine::until(over);
  if (*agreed) engine::setCause(engine::Cause::player);  // whoever has asked
  co_return *agreed;
}

engine::Routine closed(Ref<Object> popup) {
  co_await engine::until([&] { return !popup || !popup->active(); });
}

engine::Routine util::CoWaitPopup() {
  // A lesson would cover the next popup, and that its lit button.
  const auto isFree = [] { return GUIManager::openPopups() == 0 && !IsGuideTutorialInProcess(); };
  while (!isFree()) {
    co_await engine::until(isFree);
    co_await engine::nextFrame();  // another popup may open right after the last one
  }
}
