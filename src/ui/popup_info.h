// What is asked of a popup: which one, its texts, what its buttons do.
#pragma once

#include <any>
#include <functional>
#include <string>

#include "app/popup_type.h"

struct PopupInfo {
  // Why a popup closes.
  struct EVENT_TYPE {
    enum Type : int32_t { NONE, OK, CANCEL };
  };

  static constexpr PopupType::Type noPopup{0}, plainDialog{2};  // NONE and OK

  PopupType::Type popupType = plainDialog;
  std::string taskName = {};  // title
  std::string message = {}, message2 = {};
  std::string okBtnName = "b1017", cancelBtnName = "b1018";  // string keys, or finished texts
  std::any arg = {};                                         // what this kind of popup wants to know

  std::function<void()> okAction = {}, cancelAction = {};
  // Called when the closing clip is over; never when the popup closes without one.
  std::function<void()> endAniOkAction = {}, endAniCancelAction = {};
  std::function<void(bool sawOdds)> okActionGameLog = {}, cancelActionGameLog = {};
  int32_t gameLogEnter = -1;  // what some popups report of where they were opened; -1: nothing

  bool isLock = true;       // nothing behind the popup can be touched
  bool isLockBlack = true;  // with `isLock`: what is behind the popup is also dimmed
  bool alwaysOnTop = false;
  // Closes without its clip, and so without the two actions after it. A question's "no" (OKCANCEL) keeps them.
  bool isImmediately = false;
  bool use_two_label = false;
  std::string scriptName = {};            // of its class; empty: "POPUP_" and the template's name
  std::string ingameAlwaysTopPivot = {};  // in the match: what it hangs under; empty: "AlwaysOnTop/Panel"

  bool _isClosing = false;  // the popup's layer is free for the next one

  // The request's actions do nothing when `askerIsThere` is false. Popups check `isWanted` before they call
  // functions in their `arg`.
  void actsWhile(std::function<bool()> askerIsThere);
  bool isWanted() const { return !_askerIsThere || _askerIsThere(); }
  std::function<bool()> _askerIsThere = {};
};
