// The base of every screen, and by POPUP_Base of every popup. It stands on the root of its template.
//
// A screen is kept while the player is elsewhere. A visit lasts from `Initialize` to `Release`, and what it
// began ends with it: routines, subscriptions, its back key, the popups that it owns and their actions.
#pragma once

#include "engine/event.h"
#include "ui/back_button.h"
#include "ui/bound.h"
#include "ui/popup_info.h"

class UIRootEx : public engine::Component {
 public:
  bool _isInitialized() const { return initialized_; }

  // Runs at the start of each visit, so it `set`s its handlers and never `add`s them. Derived classes call
  // the base first.
  virtual void Initialize();
  virtual void Release();

  // Asked before the back-key stack while this is the screen shown and no popup lies above it; true when it
  // served the key.
  virtual bool OnBackKey() { return false; }

  // --- for this visit
  // Hears an Event or a Stream with a method of its own or any function; a routine is started.
  template <class Source, class Listener>
  void listen(Source&& source, Listener listener) {
    visit_ += source.listen(std::move(listener));
  }
  template <class Source, class T, class Result, class... Parameters>
  void listen(Source&& source, Result (T::*method)(Parameters...));

  // A popup whose actions come to nothing after this visit.
  engine::Ref<engine::Object> open(PopupInfo info);
  // The same, and it is closed with this screen or popup.
  engine::Ref<engine::Object> openChild(PopupInfo info);
  // if (!co_await confirm(text::of("SELL_ASK", name))) co_return;
  engine::Task<bool> confirm(std::string question);
  engine::Task<bool> confirm(PopupInfo question);  // any dialog with a "yes"

  void created() override {
    if (!initialized_) Initialize();
  }
  void destroyed() override;

 protected:
  // The button at `path` and the back key both do `leave`; by default they lead to the scene before.
  void InitBack(std::function<void()> leave = {},
                std::string_view path = "AnchorTopLeft/title_title/btn_back");
  void closeChildren();
  void dropBackKey() { BackButtonController::Remove(std::exchange(backButtonEvent_, {})); }

  BackButtonController::Item backButtonEvent_;  // leaves the back-key stack with the screen

 private:
  bool initialized_ = false;
  int visits_ = 0;  // that have ended
  engine::Subscriptions visit_;
  std::vector<engine::Ref<engine::Object>> children_;
};

template <class Source, class T, class Result, class... Parameters>
void UIRootEx::listen(Source&& source, Result (T::*method)(Parameters...)) {
  listen(source, [self = static_cast<T*>(this), method](const std::decay_t<Parameters>&... values) {
    if constexpr (std::is_same_v<Result, engine::Routine>)
      self->start((self->*method)(values...));
    else
      (self->*method)(values...);
  });
}
