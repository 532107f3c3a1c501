// What the lobby has to say about the last matches: one that ended without the player, and three defeats.
#include "app/account_saved.h"
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "app/server_times.h"
#include "app/user_charges.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "items/owned/mailbox.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "rules/play_type_helper.h"
#include "session/keep_alive.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "widgets/grid.h"
#include "widgets/texture.h"

using engine::Object;
using widget::Button;
using widget::Label;

namespace {

const USER_GAME_RECORD& record() { return global().gameRecordInfo; }

// The percentage of the last match's loss that a shield gives back; 0 for players who get no shields, and where
// nothing was lost.
int32_t shieldShare() {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(record().lastGameType);
  const VIP_INFO* vip = global().curUserVipInfo;
  const bool canHelp = channel && vip && vip->veyShieldCount > 0 && record().lastVeyValue > 0;
  return canHelp ? channel->veyShield : 0;
}

const net::OnMessage shielded{[](const P_GC_USE_VEY_SHIELD& reply) {
  AccountSaved<int64_t>("{account}_VEY_SHIELD_USE_TIME").set(now());
  NetworkProcess::ReceiveUserChargeInfo(reply.chargeInfo);
  NetworkProcess::Send_CG_SERVER_TIME();
}};

class POPUP_common_popup_disconnect_result : public POPUP_Base {
  using Self = POPUP_common_popup_disconnect_result;

 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&Self::OnButton_btn_close, "win_lose/win/btn_ok");
    for (const auto* button : {&btnClose_, &btnCloseNoChannel_, &btnCloseNoItem_})
      (*button)->clicked.set(*this, &Self::OnButton_btn_close);
    btnItem_->clicked.set([this] { start(OnButton_btn_use_item()); });
    on<P_GC_SERVER_TIME>(*this, [this](const P_GC_SERVER_TIME&) { RefreshTime(); });
    Refresh();
    RefreshTime();
  }

 private:
  static bool isLost() { return record().lastWin < 1; }

  void Refresh() {
    const std::string vey = StringManager::GetStringFromMoney(record().lastVeyValue);
    lblPlusVey_->setText(vey);
    lblMinusVey_->setText((record().lastVeyValue > 0 ? "-" : "") + vey);
    goWin_->setActive(!isLost());
    goLose_->setActive(isLost());
    const int64_t exp = record().lastGainEXP;
    lblLoseMsg_->setText(text::of("s2982", exp));
    lblWinMsg_->setText(
        PlayTypeHelper::IsGuildMatch(record().lastGameType)
            ? text::of("s2478", StringManager::GetStringFromMoney(record().lastGainGuildPoint), exp)
            : text::of("s2369", exp));
    SetLoseInfo();
  }

  void SetLoseInfo() {
    const bool applies = shieldShare() > 0, canUse = applies && GetVeyShieldCount() >= 1;
    goUseItem_->setActive(canUse);
    goNouseItem_->setActive(!canUse);
    btnCloseNoItem_->object().setActive(applies);
    btnCloseNoChannel_->object().setActive(!applies);
    const VIP_INFO* vip = global().curUserVipInfo;
    lblShieldCount_->setText(text::format("({0} / {1})", GetVeyShieldCount(), vip ? vip->veyShieldCount : 0));
  }

  void RefreshTime() {
    goTimeFullCharge_->setActive(false);
    goTimeRemain_->setActive(false);
    if (shieldShare() > 0) restart(CoTime(), "CoTime");
  }

  // Counts down to the next shield, then asks the server, whose answer starts this anew.
  engine::Routine CoTime() {
    while (gameState<ServerTimes>().ResetTime_VeyShield >= now()) {
      SetLoseInfo();
      goTimeRemain_->setActive(isLost());
      lblRemainTime_->setText(strings().TimeToStrHMS(GetVeyShieldRemainTime()));
      hasAskedTime_ = false;
      co_await engine::seconds(1);
    }
    if (!std::exchange(hasAskedTime_, true)) NetworkProcess::Send_CG_SERVER_TIME();
  }

  engine::Routine OnButton_btn_use_item() {
    if (shieldShare() <= 0) co_return PopupManager::ShowToastID("s1941");
    const auto saved = static_cast<int64_t>(shieldShare() / 100.0 * double(record().lastVeyValue));
    const InputHold hold;
    if (!co_await reply<P_GC_USE_VEY_SHIELD>(net::send(P_CG_USE_VEY_SHIELD()))) co_return;
    PopupManager::ShowToastID("vey_shield_toast", {StringManager::GetStringFromMoney(saved)});
    forgetAndClose();
  }

  void OnButton_btn_close() {
    NetworkProcess::Send_CG_CLEAR_LAST_GAME_RECORD();
    forgetAndClose();
  }

  void forgetAndClose() {
    stop("CoTime");
    forgetLastMatch();
    Close();
  }

  bool hasAskedTime_ = false;
  Bound<Object> goTimeRemain_{this, "time/item_time"}, goTimeFullCharge_{this, "time/max"};
  Bound<Label> lblRemainTime_{this, "time/item_time/time"};
  Bound<Object> goWin_{this, "win_lose/win"}, goLose_{this, "win_lose/lose"};
  Bound<Label> lblPlusVey_{this, "win_lose/win/plus_vey/label"}, lblWinMsg_{this, "win_lose/win/Label"};
  Bound<Label> lblMinusVey_{this, "win_lose/lose/plus_vey/label"}, lblLoseMsg_{this, "win_lose/lose/Label"};
  Bound<Object> goUseItem_{this, "win_lose/lose/use_item"}, goNouseItem_{this, "win_lose/lose/nouse_item"};
  Bound<Button> btnItem_{this, "win_lose/lose/use_item/btn_item"};
  Bound<Label> lblShieldCount_{this, "win_lose/lose/use_item/btn_item/Label_count"};
  Bound<Button> btnClose_{this, "win_lose/lose/use_item/btn_close"};
  Bound<Button> btnCloseNoItem_{this, "win_lose/lose/nouse_item/btn_ok_noitem"};
  Bound<Button> btnCloseNoChannel_{this, "win_lose/lose/nouse_item/btn_ok_nochannel"};
};
const Popup<POPUP_common_popup_disconnect_result> lastMatch{"POPUP_common_popup_disconnect_result"};

// The consolation itself comes by mail.
class POPUP_common_popup_continuos_lose : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack(&POPUP_common_popup_continuos_lose::OnButton_btn_close, "btn_reward");
    const auto* row = tables().GetContinuousLoseReward(lobbyState().continuousLoseCountForReward);
    for (size_t i = 0; i < items_.size(); ++i) {
      const bool isGiven = row && row->rewardInfo[i].reward_ItemType > 0;
      items_[i]->setActive(isGiven);
      if (!isGiven) continue;
      const REWARD_ITEM_INFO& reward = row->rewardInfo[i];
      counts_[i]->setText(strings().GetItemCountString(reward, true));
      pictures_[i]->setPath(
          StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID));
    }
    grid_->reposition();
  }

 private:
  void OnButton_btn_close() {
    lobbyState().continuousLoseCountForReward = 0;
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    Close();
  }

  Bound<widget::Grid> grid_{this, "item"};
  BoundList<Object> items_{this, "item/item{1..3}"};
  BoundList<Label> counts_{this, "item/item{1..3}/text/Label"};
  BoundList<widget::Texture> pictures_{this, "item/item{1..3}/item_01"};
};
const Popup<POPUP_common_popup_continuos_lose> losingStreak{"POPUP_common_popup_continuos_lose"};

}  // namespace
