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
    std::vector<int32_t> _probOpenID = {};  // the page of the odds, in each language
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
  bool showArgument();  // answers whether there are odds to look at
  void showDefaultTexts();
  void showDiceDust(const DICE_DUST& dust);
  void showMembership(const MEMBERSHIP_BENEFITS& benefits);
  bool showTickets(const GACHA_INFO& draw);
  void showMonthlyFee();
  std::any oddsOf(const GACHA_INFO& draw) const;
  void openOddsPage() const;

  int32_t _rateOpenID = 0;   // the web page of the odds
  bool _isShowProb = false;  // the player has looked at them

  Bound<widget::Label> _lblMessage{this, "Anchor/set_nick/label"};
  Bound<engine::Object> _go_two_message_root{this, "Anchor/text_2"};
  BoundList<widget::Label> _lblTwoMessage{this, "Anchor/text_2/label_0{0..1}"};
  Bound<widget::Button> _btnYes{this, "Anchor/btn_ok"}, _btnNo{this, "Anchor/btn_cancel"};
  Bound<widget::Label> _lblYes{this, "Anchor/btn_ok/label"}, _lblNo{this, "Anchor/btn_cancel/label"};
  Bound<widget::Button> _goBtnProbability{this, "Anchor/btn_probability"};

  Bound<engine::Object> _diceDustGo{this, "Anchor/text_3"};
  Bound<widget::Label> _diceDustMessage{this, "Anchor/text_3/lb_question"};
  Bound<widget::Label> _diceDustNameCount{this, "Anchor/text_3/lb_dust"};

  Bound<engine::Object> _membershipRoot{this, "Anchor/Membersip"};
  Bound<widget::Label> _membershipDesc{this, "Anchor/Membersip/label"};
  Bound<engine::Object> _classPointPivot{this, "Anchor/Membersip/MEMBERSHIP_CLASSPOINT_PIVOT"};

  Bound<engine::Object> _tickets{this, "Anchor/gachamall"};
  Bound<widget::Label> _ticketMessage{this, "Anchor/gachamall/text_group/text"};
  Bound<widget::Label> _ticketAmount{this, "Anchor/gachamall/text_group/text_amount"};
  Bound<widget::Texture> _ticketIcon{this, "Anchor/gachamall/text_group/text_amount/ticket_icon"};
  Bound<widget::Button> _ticketCancel{this, "Anchor/gachamall/btn_group/btn_cancel"};
  Bound<widget::Button> _ticketOne{this, "Anchor/gachamall/btn_group/btn_x1"};
  Bound<widget::Button> _ticketTen{this, "Anchor/gachamall/btn_group/btn_x10"};

  Bound<engine::Object> _monthly{this, "Anchor/deco_monthly"};
  Bound<widget::Button> _monthlyBuy{this, "Anchor/deco_monthly/btn_buy"};
  Bound<widget::Button> _monthlyCancel{this, "Anchor/deco_monthly/btn_cancel"};
  Bound<widget::Label> _lblMonthlyBuy{this, "Anchor/deco_monthly/btn_buy/label"};
  Bound<widget::Label> _lblMonthlyCancel{this, "Anchor/deco_monthly/btn_cancel/label"};
};
