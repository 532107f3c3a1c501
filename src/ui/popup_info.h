// What is asked of a popup: which one, its texts, what its buttons do.
#pragma once

#include <any>
#include <functional>
#include <string>

class Context;

struct PopupInfo {
  // Why a popup closes.
  struct EVENT_TYPE {
    enum Type : int32_t { NONE, OK, CANCEL };
  };

  // PopupType::NONE and OK. With ui/popup_types.h in here a new type would rebuild whoever opens a popup.
  static constexpr int32_t noPopup = 0, plainDialog = 2;

  int32_t popupType = plainDialog;
  std::string taskName = {};  // title
  std::string message = {}, message2 = {};
  std::string okBtnName = "b1017", cancelBtnName = "b1018";  // string keys, or finished texts
  std::any arg = {};                                         // what this kind of popup wants to know

  std::function<void()> okAction = {}, cancelAction = {};
  std::function<void(Context&)> okActionContext = {};                  // of popups that hand results back
  std::function<void()> endAniOkAction = {}, endAniCancelAction = {};  // once it is gone
  std::function<void(bool sawOdds)> okActionGameLog = {}, cancelActionGameLog = {};
  int32_t gameLogEnter = -1;  // what some popups report of where they were opened; -1: nothing

  bool isLock = true;       // nothing behind it can be touched,
  bool isLockBlack = true;  // and all of that is dimmed
  bool alwaysOnTop = false;
  bool isImmediately = false;  // closes without its clip
  bool use_two_label = false;
  std::string scriptName = {};            // of its class; empty: "POPUP_" and the template's name
  std::string ingameAlwaysTopPivot = {};  // in the match: what it hangs under; empty: "AlwaysOnTop/Panel"

  bool _isClosing = false;  // its layer is free for the next one

  // Its actions do nothing once whoever asked is gone. A popup checks `isWanted` for those in its `arg`.
  void actsWhile(std::function<bool()> askerIsThere);
  bool isWanted() const { return !_askerIsThere || _askerIsThere(); }
  std::function<bool()> _askerIsThere = {};
};
