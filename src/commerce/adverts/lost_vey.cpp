// After a lost match a share of the Vey can be won back for diamonds. The emergency support gives it back for
// free, for diamonds or for an advert.
#include "commerce/adverts/lost_vey.h"

#include "app/game_global.h"
#include "app/lobby_state.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shop/account_requests.h"
#include "core/time_manager.h"
#include "data/records/last_match.h"
#include "data/records/rows_ads.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/item_parts.h"
#include "items/owned/mailbox.h"
#include "net/messages/login.h"
#include "net/messages/shop.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "session/keep_alive.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/grid.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using items::Part;
using Label = Bound<widget::Label>;

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }

struct EmergencySupport {
  bool emergencyFree = false;
};

const net::OnMessage told{[](const P_GC_USE_EMERGENCY_CHARGE& notice) {
  gameState<EmergencySupport>().emergencyFree = notice.isFree;
}};
const net::OnMessage bought{[](const P_GC_VEY_RECOVERY_BY_CASH& reply) {
  global().ownRecords().gameRecordInfo = reply.gameRecordInfo;
}};
const net::OnMessage declined{[](const P_GC_VEY_RECOVERY_BY_CASH_CANCEL& reply) {
  global().ownRecords().gameRecordInfo = reply.gameRecordInfo;
}};

// --- for diamonds, a few times a day

// Its argument tells whether the player has asked for it. Only the lobby opens it, with false.
class POPUP_common_popup_vey_recovery : public PopupWith<bool> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { OnButton_btn_close(); }, "btns/btn_close");
    for (const Part* button : {&goBtnClose_, &goBtnCloseNoChannel_})
      items::onTap(**button, *this, [this] { OnButton_btn_close(); });
    items::onTap(*goBtnItem_, *this, [this] { start(OnButton_btn_use_item(), "use"); });
    on<P_GC_SERVER_TIME>(*this, [this](const P_GC_SERVER_TIME&) { RefreshTime(); });
    Refresh();
    RefreshTime();
  }

 private:
  static const CHANNEL_GRADE_INFO* channel() { return tables().GetChannelGradeInfo(record().lastGameType); }
  static bool isPossibleChannel() { return channel() && channel()->veyRecovery > 0; }
  // Without a try left today the offer stands until there is one.
  static bool mustWait() { return isPossibleChannel() && GetVeyRecoveryCount() < 1; }
  static double share() { return channel() ? channel()->veyRecovery / 100.0 : 0; }

  static int64_t GetRecoveryPrice() {
    const CHANNEL_GRADE_INFO* row = channel();
    return row && row->veyRecoveryPerCash > 0
               ? int64_t(share() * double(util::GetRecoverableVey()) / double(row->veyRecoveryPerCash))
               : 0;
  }

  static int64_t GetVeyRecoveryPossibleMin() {
    const int64_t elapsed = std::max<int64_t>(1, now() - remembered::veyRecoveryOfferedAt.get());
    const int64_t whole = tables().GetUiDefineValue(UIDefine::VEY_RECOVERY_TIME) * TimeManager::MIN_SEC;
    return std::max<int64_t>(1, (whole - elapsed) / TimeManager::MIN_SEC);
  }

  void Refresh() {
    const bool isDisconnect = record().lastType == endedWithoutThePlayer;
    if (!arg() && !mustWait() && remembered::veyRecoveryOfferedAt == 0)
      remembered::veyRecoveryOfferedAt.set(now());
    goBtnCloseIco_->setActive(!isDisconnect);
    goBtnClose_->setActive(isDisconnect);
    goBtnCloseNoChannel_->setActive(!isPossibleChannel());
    goBtnItem_->setActive(isPossibleChannel() && !mustWait());
    goBtnItemWait_->setActive(mustWait());
    lblClose_->setText(text::of(mustWait() ? "free_vey_later" : "vey_give_up"));
    gridBtns_->reposition();
    lblLoseMsg_->setText(text::of("s2982", record().lastGainEXP));
    goDisconnect_->setActive(!arg());
    goLose_->setActive(arg());
    lblMinusVey_->setText("-" + text::bitmapMoney(util::GetRecoverableVey()));
    lblRemainedRecoveryCount_->setText(text::of("Vey_Protect_03", GetVeyRecoveryCount()));
    lblVeyRecoverRatio_->setText(text::of(mustWait() ? "vey_recovery_stands" : "Vey_Protect_02",
                                          channel() ? channel()->veyRecovery : 0,
                                          GetVeyRecoveryPossibleMin()));
    if (goBtnItem_->active())
      lblVeyRecoveryPrice_->setText(StringManager::GetStringThousandMarking(GetRecoveryPrice()));
  }

  void RefreshTime() { restart(CoTime(), "time"); }
  engine::Routine CoTime() {
    if (!isPossibleChannel()) co_return;
    // The window that is open now; once it has passed, the server tells the next.
    const int64_t end = now() + GetVeyRecoveryRemainTime();
    for (; now() <= end; co_await engine::seconds(1)) {
      Refresh();
      lblRemainTime_->setText(Countdown::clock(end - now()));
    }
    NetworkProcess::Send_CG_SERVER_TIME();
  }

  engine::Routine OnButton_btn_use_item() {
    if (!util::CheckWallet(ITEM_TYPE_CASH, GetRecoveryPrice())) {
      // If the player goes to the shop for diamonds, this offer opens again when they come back.
      util::SetLackPropertyPreviousSequence({.popupType = PopupType::VEY_RECOVERY});
      co_return;
    }
    if (!channel()) co_return PopupManager::ShowToastID("s1941");
    const auto wonBack = int64_t(share() * double(record().recovery_able_vey));
    if (!co_await reply<P_GC_USE_VEY_RECOVERY>(NetworkProcess::Send_CG_USE_VEY_RECOVERY())) co_return;
    PopupManager::ShowToastID("vey_shield_toast", {StringManager::GetStringFromMoney(wonBack)});
    leave();
  }

  void OnButton_btn_close() {
    if (!mustWait()) NetworkProcess::Send_CG_CLEAR_LAST_GAME_RECORD();
    leave();
  }

  void leave() {
    remembered::veyRecoveryAnswered.set(remembered::veyRecoveryOfferedAt);
    forgetLastMatch();
    gameState<LackProperty>() = {};
    Close();
  }

  Part goBtnCloseIco_{this, "btns/btn_close"}, goBtnClose_{this, "btns/grid/btn_close"},
      goBtnItem_{this, "btns/grid/btn_use"}, goBtnItemWait_{this, "btns/grid/btn_use_wait"},
      goBtnCloseNoChannel_{this, "btns/grid/btn_ok_nochannel"},
      goDisconnect_{this, "lose_disconect/disconnect"}, goLose_{this, "lose_disconect/lose"};
  Bound<widget::Grid> gridBtns_{this, "btns/grid"};
  Label lblMinusVey_{this, "common/lose/minus_vey/label"},
      lblRemainedRecoveryCount_{this, "common/background/label_recovery_count"},
      lblRemainTime_{this, "btns/grid/btn_use_wait/label/time"},
      lblVeyRecoveryPrice_{this, "btns/grid/btn_use/upgrade/lblPrice"},
      lblVeyRecoverRatio_{this, "common/lose/lbl_shield_return_vey"},
      lblLoseMsg_{this, "lose_disconect/lose/lose_label"}, lblClose_{this, "btns/grid/btn_close/label"};
};
const Popup<POPUP_common_popup_vey_recovery> recovery{"POPUP_common_popup_vey_recovery"};

// --- the emergency support

class POPUP_common_popup_support : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { OnButton_btn_close(); }, "free/Grid/btn_ok");
    items::onTap(*cancel_, *this, [this] { OnButton_btn_close(); });
    items::onTap(*buy_, *this, [this] { start(OnButton_btn_buyVey(), "buy"); });
    btnAd_.onTap([this] { OnClick_Ads(); });
    const bool isFree = gameState<EmergencySupport>().emergencyFree;
    const int64_t vey = record().recovery_able_vey;
    goFree_->setActive(vey > 0 && isFree);
    goPaid_->setActive(vey > 0 && !isFree);
    amount_->setText(text::bitmapMoney(vey));
    const int64_t perCash = setting(GLOBAL_DATA::VEY_RECOVERY_BY_CASH);
    if (!isFree) cash_ = perCash > 0 ? vey / perCash : 0;
    price_->setText(StringManager::GetStringThousandMarking(cash_));
    givesNothingUp_ = !isFree && mustVeyWait();
    if (givesNothingUp_) cancelText_->setText(text::of("b1018"));
    btnAd_->setActive(AdsManager::CanAds(advert));
    btnAd_.refresh();
    grid_->reposition();
  }

 private:
  static constexpr int32_t advert = ADVERTISING_TYPE::AD_RECOVERY_VEY;

  void OnClick_Ads() {
    AdsManager::watch(*this, advert, [this](const auto&) {
      global().ownRecords().gameRecordInfo.recovery_able_vey = 0;  // paid, so the lobby offers it no more
      NetworkProcess::Send_CG_USER_MAIL_LIST();
      PopupManager::ShowToastID("vey_AD_reward_alert_desc");
      Close();
    });
  }

  void OnButton_btn_close() {
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    if (givesNothingUp_)  // told of it, the server would give up both offers
      lobbyState().isSupportDeclined = true;
    else
      net::send(P_CG_VEY_RECOVERY_BY_CASH_CANCEL());
    Close();
  }

  engine::Routine OnButton_btn_buyVey() {
    if (!util::CheckWallet(ITEM_TYPE_CASH_P, cash_)) co_return;
    const std::string vey = StringManager::GetStringFromMoney(record().recovery_able_vey);
    if (!co_await confirm(text::of("s_veyrecovery_by_cash", cash_, vey))) co_return;
    if (!co_await reply<P_GC_VEY_RECOVERY_BY_CASH>(net::send(P_CG_VEY_RECOVERY_BY_CASH()))) co_return;
    PopupManager::ShowPopupEx({.message = text::of("s_veyrecovery_success")});
    Close();
  }

  int64_t cash_ = 0;
  bool givesNothingUp_ = false;  // by closing it: the other offer stands
  Part goFree_{this, "free"}, goPaid_{this, "buy_vey"}, cancel_{this, "buy_vey/btn_cancel"},
      buy_{this, "buy_vey/btn_buy"};
  AdvertButton btnAd_{this, "free/Grid/btn_ad"};
  Bound<widget::Grid> grid_{this, "free/Grid"};
  Label amount_{this, "icon_frame/Label"}, price_{this, "buy_vey/btn_buy/price/lblPrice"},
      cancelText_{this, "buy_vey/btn_cancel/label"};
};
const Popup<POPUP_common_popup_support> support{"POPUP_common_popup_support"};

}  // namespace
