// The frame of every popup of a match: it opens over the darkened board, counts down, and closes with one
// answer: yes, or no, which is also what the back key and the end of the time mean.
//
//   struct popup_loan : popup_base {
//     void Show(int64_t amount);                                        // fills it, then popup_base::Show()
//     void OnClosed(bool bOk) override { main().OnUseLoan(bOk, -1); }
//   };
//   const MatchPopup<popup_loan> registered{"popup_loan", "INGAME_POPUP_LOAN"};
//
// Buttons of its template call "Ok" and "Cancel".
#pragma once

#include "ui/back_button.h"
#include "ui/bound.h"
#include "ui/template_class.h"

class ingame_main;
class ingame_popup_manager;

class popup_base : public engine::Component {
 public:
  virtual void Init(ingame_popup_manager& popups);  // once
  void Show();
  bool IsShow() const { return isShow_; }  // until it begins to close
  bool darkens() const { return isShow_ && darkensBoard_; }

  void Ok() { answer(true); }
  void Cancel() { answer(false); }
  void SimpleCancel();  // goes away without an answer

  std::function<void(bool bOk)> _callBackFunc;  // hears the answer of a popup that sends none itself

  void ShowMap();  // lets the board be seen through it while the screen is touched

  void update() override;
  void destroyed() override;

 protected:
  const ingame_main& main() const;
  ingame_popup_manager& popups() const { return *popups_; }

  virtual void OnShow() {}  // fills in what needs no arguments
  // A button, the back key or the end of the time has answered. The popup stays open until CloseWith is called.
  virtual void OnAnswer(bool bOk) { CloseWith(bOk); }
  void CloseWith(bool bOk);
  virtual void OnBackKey() { Cancel(); }
  virtual engine::Pending OnClosing() { return {}; }  // before it leaves, with an answer or without
  // It has been answered and is gone from the screen. SimpleCancel does not lead here.
  virtual void OnClosed(bool bOk) {
    if (_callBackFunc) _callBackFunc(bOk);
  }
  std::string nameOfBlock(int32_t blockID) const;
  static bool NeedsToolTip();  // new players have it explained
  bool darkensBoard_ = true;   // false where something behind it has done so
  bool takesBackKey_ = true;
  int32_t limitTime_ = 10;  // seconds; as the map says unless a popup sets its own

 private:
  void nameAsked();
  void answer(bool bOk);
  void beginToClose();
  engine::Routine Close(std::optional<bool> answer);
  engine::Routine CheckTime();
  engine::Routine HideShowMapDesc();
  void HideMap();

  ingame_popup_manager* popups_ = nullptr;
  std::string title_;  // as the template has it, without the name of who is asked
  bool isShow_ = false, isShowMap_ = false;
  bool isBoardBright_ = false;  // this popup lets the board be seen all the time
  BackButtonController::Item backButtonEvent_;
};

template <class T>
struct MatchPopup : TemplateClass<T, popup_base> {
  using TemplateClass<T, popup_base>::TemplateClass;
};
