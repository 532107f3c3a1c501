// The ways out of a match before the player is done with it.
#pragma once

#include "match/popups/match_popup.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/texture.h"
#include "widgets/toggle.h"

// Asks whether the player really wants to leave the running match.
class popup_exit : public popup_base {
 private:
  void Init(ingame_popup_manager& popups) override;
  void OnShow() override;
  void OnAnswer(bool bOk) override;
  void OnClosed(bool bOk) override;

  Bound<widget::Label> question_{this, "text_question"};
  Bound<widget::Button> shield_{this, "btn_lp"};
};

// `main.notes<QuitQuestion>()`: whether to end the program while others play on.
struct QuitQuestion {
  engine::Ref<engine::Object> shown;
};

// A question of a running match that its result asks as well.
class AskAlsoAtResult : public popup_base {
 protected:
  void OnShow() override;

 private:
  Bound<engine::Object> cover_{this, "cover"};
};

// Sells the league points back that leaving or losing costs.
class popup_rank_shield : public AskAlsoAtResult {
 public:
  struct Price {
    int32_t itemType = 0;
    int64_t value = 0;
  };
  static Price PriceOf(int64_t lostPoints);
  // A balloon beside the button that opens this popup, for members who may pay with points, also while they
  // have too few.
  static void ShowMembershipBalloon(const engine::Object& popup);

 private:
  void Init(ingame_popup_manager& popups) override;
  void OnShow() override;
  void OnAnswer(bool bOk) override;
  engine::Routine buyAtResult();
  void showPrice();

  Price price_;
  bool inProgress_ = false;
  bool useMembership_ = false;  // with its points instead
  Bound<widget::Label> now_{this, "rank_eff/now_rank/Label"}, then_{this, "rank_eff/change_rank/Label"};
  Bound<widget::Texture> priceIcon_{this, "shield_button_buy/phase/ico"};
  Bound<widget::Label> priceText_{this, "shield_button_buy/phase/Label"};
  BoundList<engine::Object> descriptions_{this, "des_{01..02}"};
  Bound<engine::Object> membership_{this, "Info_Membership"};
  Bound<widget::Toggle> byMembership_{this, "Info_Membership/check"};
  Bound<widget::Label> points_{this, "Info_Membership/label"};
};

// Goes on with another match of the same kind, from a running one or from its result.
class popup_quick_start : public AskAlsoAtResult {
 public:
  bool isExit = false;  // the match is still running

 private:
  void OnShow() override;
  void OnClosed(bool bOk) override;

  Bound<widget::Label> question_{this, "text_question"};
};
