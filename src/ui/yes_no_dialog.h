// The question with "yes" and "no". With one of its argument classes in the request's `arg` it asks about a
// purchase or an upgrade, and can show the odds.
#pragma once

#include "data/records/item_base.h"
#include "ui/popup_base.h"
#include "widgets/button.h"
#include "widgets/label.h"

struct GACHA_MALL_INFO;

class POPUP_common_popup_resize_yes_no : public POPUP_Base {
 public:
  struct GACHA_INFO {
    int32_t _mallIndex = -1, _gachaId = -1;
    int64_t _count = 1;
    std::array<int32_t, 5> _probOpenID{};  // the page of the odds, in each language
    int32_t _transformValuationProb = -1;
    bool _isVip = false;
    std::function<void()> _btn_x10 = {};
  };
  struct DICE_DUST {
    std::string message;
    REWARD_ITEM_INFO rewardItemInfo = {};
  };
  struct MEMBERSHIP_BENEFITS {
    std::function<void(bool usesPoints)> useMembershipOk = {};
    int32_t benefitsType = 0;  // Define::MEMBERSHIP_BENEFITS_TYPE
    int32_t skillProbId = 0, ownAbilityId = 0;
    std::string inPoints = {};  // the question while points are to pay: it names no other price
  };
  struct MIX_MILEAGE {
    int32_t skillMixProbId = 0;
  };
  struct SKILL_ENCHANT {
    int32_t enchantProbId = 0, ownAbilityId = 0;
  };
  struct POWDER_MALL {};
  struct LUXURY_GACHA {
    std::vector<std::pair<int32_t, int32_t>> probList;
  };
  struct DECO_MONTHLY {};
  struct LANDMARK_GACHA {};

  void OnInitialized() override;
  void OnButton_btn_yes();
  void OnButton_btn_no();
  void OnButton_btn_ProbOpen();
  void SetYesLabel(std::string_view stringKey);
  std::any odds() const;  // the argument of their popup; none when there is nothing to show

 private:
  template <class T>
  const T* given() const {
    return std::any_cast<T>(&_PopupInfo.arg);
  }
  void showArgument();
  void showDefaultTexts();
  void showDiceDust(const DICE_DUST& dust);
  void showMembership(const MEMBERSHIP_BENEFITS& benefits);
  void showTickets(const GACHA_INFO& draw);
  void showMonthlyFee();
  bool hasOdds() const;
  int32_t oddsPageOf(const GACHA_INFO& draw) const;  // 0: a popup shows the odds; less: nothing does
  std::any oddsOf(const GACHA_INFO& draw) const;
  static void openOddsPage(int32_t page);

  bool isShowProb_ = false;  // the player has looked at the odds

  Bound<widget::Label> lblMessage_{this, "Anchor/set_nick/label"};
  Bound<engine::Object> go_two_message_root_{this, "Anchor/text_2"};
  BoundList<widget::Label> lblTwoMessage_{this, "Anchor/text_2/label_0{0..1}"};
  Bound<widget::Button> btnYes_{this, "Anchor/btn_ok"}, btnNo_{this, "Anchor/btn_cancel"};
  Bound<widget::Label> lblYes_{this, "Anchor/btn_ok/label"}, lblNo_{this, "Anchor/btn_cancel/label"};
  Bound<widget::Button> goBtnProbability_{this, "Anchor/btn_probability"};

  Bound<engine::Object> diceDustGo_{this, "Anchor/text_3"};
  Bound<widget::Label> diceDustMessage_{this, "Anchor/text_3/lb_question"};
  Bound<widget::Label> diceDustNameCount_{this, "Anchor/text_3/lb_dust"};

  Bound<engine::Object> membershipRoot_{this, "Anchor/Membersip"};
  Bound<widget::Label> membershipDesc_{this, "Anchor/Membersip/label"};
  Bound<engine::Object> classPointPivot_{this, "Anchor/Membersip/MEMBERSHIP_CLASSPOINT_PIVOT"};

  Bound<engine::Object> tickets_{this, "Anchor/gachamall"};
  Bound<widget::Label> ticketMessage_{this, "Anchor/gachamall/text_group/text"};
  Bound<widget::Label> ticketAmount_{this, "Anchor/gachamall/text_group/text_amount"};
  Bound<widget::Texture> ticketIcon_{this, "Anchor/gachamall/text_group/text_amount/ticket_icon"};
  Bound<widget::Button> ticketCancel_{this, "Anchor/gachamall/btn_group/btn_cancel"};
  Bound<widget::Button> ticketOne_{this, "Anchor/gachamall/btn_group/btn_x1"};
  Bound<widget::Button> ticketTen_{this, "Anchor/gachamall/btn_group/btn_x10"};

  Bound<engine::Object> monthly_{this, "Anchor/deco_monthly"};
  Bound<widget::Button> monthlyBuy_{this, "Anchor/deco_monthly/btn_buy"};
  Bound<widget::Button> monthlyCancel_{this, "Anchor/deco_monthly/btn_cancel"};
  Bound<widget::Label> lblMonthlyBuy_{this, "Anchor/deco_monthly/btn_buy/label"};
  Bound<widget::Label> lblMonthlyCancel_{this, "Anchor/deco_monthly/btn_cancel/label"};
};
