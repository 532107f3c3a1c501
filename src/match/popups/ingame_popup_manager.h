// Opens the popups of a match. One is current at a time: some refuse to be replaced, some give way.
//
//   if (auto* popup = ingame_popup_manager::of(main).Show<popup_loan>(INGAME_POPUP_TYPE::LOAN))
//     popup->Show(amount, level);
//
// A popup is made when it is first asked for and kept, hidden, for the rest of the match. Stands on the match
// controller's object.
#pragma once

#include <map>

#include "engine/event.h"
#include "match/popups/ingame_popup_types.h"
#include "match/popups/match_popup.h"

class ingame_popup_manager : public engine::Component {
 public:
  static ingame_popup_manager& of(const ingame_main& main);
  const ingame_main& main() const { return *main_; }

  // The popup, to be filled and shown; none when it is refused.
  engine::Ref<popup_base> Show(int32_t popupType);
  template <class T>
  T* Show(int32_t popupType) {
    return dynamic_cast<T*>(Show(popupType).get());
  }
  // Makes a popup that was built elsewhere the current one. False when it is refused.
  bool Admit(int32_t popupType, popup_base& popup);
  // Makes a mini battle, a draw or a discard anew for one use. Its class calls ResetCurPopup when it is over.
  engine::Ref<engine::Object> ShowFresh(int32_t popupType);
  engine::Event<int32_t> opening;  // a popup comes: what floats over the board goes away
  // Brings the player's own panel in front of the darkened board, to the place if there is one, or back. With
  // a plate where the Vey is paid with, and not the cash.
  enum class Lift { back, up, upWithVey };
  engine::Event<Lift, engine::Ref<engine::Object>> liftHud;

  int32_t CurPopupType() const { return current_.type; }
  engine::Ref<popup_base> CurPopupObject() const { return current_.popup; }
  bool IsPopupOpen() const { return current_.popup || current_.fresh; }
  bool IsWaitingDecision() const;                              // others wait until the current one is decided
  engine::Routine decided() const;                             // waits until nothing is being decided
  engine::Ref<popup_base> GetPopup(int32_t type);              // makes it when it is missing
  engine::Ref<popup_base> GetActivePopup(int32_t type) const;  // none unless it is shown

  void ResetCurPopup();
  // After these two the one below is current again, if it is still open. They leave a current one alone that
  // stands above the closed one.
  void ResetCurPopup(const popup_base& closed);
  void ResetCurPopup(int32_t closedType);
  void CloseCurPopupForBattleResult();

  engine::Ref<engine::Object> panel() const;  // where they hang
  // A template in front of everything else on the popups' panel.
  engine::Ref<engine::Object> AddToPanel(const std::string& templatePath) const;

  // --- the board behind them
  void ActiveBaseUI(bool bActive);               // false: darkened
  void brightenAfter(const popup_base& closed);  // unless another popup needs the dark, too
  bool SeeThroughBackdrop(bool on);              // returns whether it could be seen through before
  bool coversBoard() const;                      // a popup is open, or the board is still dark

 private:
  engine::Ref<popup_base> AddPopup(int32_t type);
  bool makeRoomFor(int32_t popupType);  // false: it is refused

  struct Open {
    int32_t type = INGAME_POPUP_TYPE::NONE;
    engine::Ref<popup_base> popup = {};
    engine::Ref<engine::Object> fresh = {};  // in place of `popup`, one of ShowFresh
  };
  void makeCurrent(Open next);
  void uncover();

  engine::Ref<const ingame_main> main_;
  Open current_;
  std::vector<Open> covered_;  // below the current one: the question whether to leave opens above anything
  std::map<int32_t, engine::Ref<popup_base>> popupObjMap_;
};
