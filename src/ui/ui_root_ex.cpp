#include "ui/ui_root_ex.h"

#include "app/game_global.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "widgets/listener.h"

using engine::Object;
using engine::Ref;

void UIRootEx::Initialize() { initialized_ = true; }

void UIRootEx::Release() {
  initialized_ = false;
  ++visits_;
  stopAll();
  cancelInvoke();
  visit_.end();
  dropBackKey();
  closeChildren();
}

void UIRootEx::destroyed() {
  visit_.end();
  dropBackKey();
  for (const Ref<Object>& child : children_)
    if (child) child->destroy();
}

void UIRootEx::InitBack(std::function<void()> leave, std::string_view path) {
  if (!leave) leave = [] { global().PrevScene(); };
  if (const auto button = object().find(path))
    widget::Listener::of(*button).click.set([leave](Object&) { leave(); }, this);
  dropBackKey();
  backButtonEvent_ = BackButtonController::Keep(*this, std::move(leave));
}

// --- its popups

Ref<Object> UIRootEx::open(PopupInfo info) {
  info.actsWhile([self = Ref<UIRootEx>(this), visit = visits_] { return self && self->visits_ == visit; });
  return PopupManager::ShowPopupEx(std::move(info));
}

Ref<Object> UIRootEx::openChild(PopupInfo info) {
  const Ref<Object> child = open(std::move(info));
  std::erase(children_, nullptr);
  children_.push_back(child);
  return child;
}

void UIRootEx::closeChildren() {
  for (const Ref<Object>& child : std::exchange(children_, {}))
    if (child) PopupManager::ClosePopupEx(child.get());
}

engine::Task<bool> UIRootEx::confirm(std::string question) {
  return confirm(PopupInfo{.popupType = PopupType::OKCANCEL, .message = std::move(question)});
}

engine::Task<bool> UIRootEx::confirm(PopupInfo question) {
  return ask(std::move(question), [this](PopupInfo info) { return openChild(std::move(info)); });
}
