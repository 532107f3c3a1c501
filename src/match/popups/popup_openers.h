// Opens the popups of a match once the board is ready for them, and fills them. Nobody waits here for the
// answer: the popup sends it itself. One that is refused is not shown and sends nothing. Stands on the match
// controller's object.
#pragma once

#include "match/popups/ingame_popup_manager.h"

struct Payment;

class PopupOpeners : public engine::Component {
 public:
  static PopupOpeners& of(const ingame_main& main);

  // Any popup, by the arguments of its own Show.
  template <class T, class... Arguments>
  engine::Routine ShowIngamePopup(int32_t popupType, Arguments... arguments) {
    co_await crystalsSeen();
    if (T* popup = popups().Show<T>(popupType)) popup->Show(arguments...);
  }

  // --- money
  engine::Routine ShowBettingPopup(int64_t playerID, int32_t blockID);
  engine::Routine ShowStackBettingPopup(int32_t blockID, bool enableStackBetting2);
  engine::Routine ShowSweetyBettingPopup(int64_t playerID, int32_t blockID, int32_t chocoSugar,
                                         int32_t candySugar);
  engine::Routine ShowCampBettingPopup(int64_t playerID, int32_t blockID, int32_t cook_id);
  // Waits until other decisions have been made.
  engine::Routine ShowLoanPopup(int64_t playerID, int64_t amount, bool isTeamChange, Payment last);

  // --- coming and going
  // Whenever others keep the match waiting until its first turn.
  engine::Routine ShowWaitingOtherPlayerPopup();
  void ShowExitPopup();                   // unless the match is over already
  void ShowQuickStartPopup(bool isExit);  // or says why there is no quick match
  void OnQuickStartBtnClick() { ShowQuickStartPopup(true); }
  void ShowResultStory(bool isWin);

 private:
  ingame_popup_manager& popups() const { return ingame_popup_manager::of(*main_); }
  engine::Routine waitForOthers(std::function<bool()> isOver);
  engine::Routine crystalsSeen();  // waits for the crystals that are shown at the start of a turn

  engine::Ref<const ingame_main> main_;
};
