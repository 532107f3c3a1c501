#include "commerce/jackpot/jackpot_news.h"

#include "core/from_players.h"
#include "data/records/jackpot_data.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "society/chat/news_strip.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/toast_rows.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

class POPUP_common_popup_prizewinner_jackpot : public PopupWith<JACKPOT_HISTORY_SEASON> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack({}, "btn_ok");
    const UserInfo& winner = arg().userInfo;
    lblPrize_->setText(StringManager::GetStringFromMoney(arg().jackpotValue));
    ITEM_UserPic::at(*itemUserPic_).Refresh(winner);
    lblNickName_->setText(winner.nickname);
    mlRewardDesc_->setText(text::of("jackpot_winner_gift", winner.nickname));
    const JACKPOT_OTHER_REWARD_INFO& gift = *tables().JackpotOtherRewardInfo;
    txRewardIcon_->setPath(
        StringManager::GetTextureNameFromItemType(gift.reward_ItemType, gift.reward_iteminfoID));
    lblRewardCount_->setText(strings().GetItemCountString(gift, false));
  }

 private:
  Label lblPrize_{this, "prize/label"}, lblNickName_{this, "winner/nickname"},
      mlRewardDesc_{this, "gift/desc"}, lblRewardCount_{this, "gift/count"};
  Part itemUserPic_{this, "winner/PI_ICON"};
  Bound<widget::Texture> txRewardIcon_{this, "gift/icon"};
};

class POPUP_common_popup_toast_jackpot : public POPUP_Base {
 public:
  // Whoever is on the screen now is shown anew, and after them all others in their order.
  void Enqueue(JackpotWin win) {
    if (!megaphoneDatas_.add(std::move(win))) return;
    showing_.end();
    showing_ = start(ShowMegaphoneAsync());
  }

 private:
  engine::Routine ShowMegaphoneAsync() {
    for (; !megaphoneDatas_.empty(); co_await engine::seconds(0.5)) {
      co_await takeNewsStrip(*this);
      toast_->setActive(true);
      placeAmongToasts(*anchor_, *plate_);
      const auto& [nickName, rank, prize] = megaphoneDatas_.front();
      mlUpper_->setText(text::of("jackpot_toast_prize", StringManager::GetStringFromMoney(prize)));
      mlBelow_->setText(text::of("jackpot_toast_winner", nickName, rank));
      util::SetJackpotRankIcon(txRankIcon_, rank);
      co_await util::WaitAnimation(toast_, "common_popup_toast_rizoduv_bid");
      megaphoneDatas_.pop();
    }
    newsStrip().leave(*this);
    Close();
  }

  NewsQueue<JackpotWin> megaphoneDatas_;
  Label mlUpper_{this, "AnchorTop/pivot/upper"}, mlBelow_{this, "AnchorTop/pivot/below"};
  Bound<widget::Texture> txRankIcon_{this, "AnchorTop/pivot/rank"};
  Part toast_{this, "AnchorTop/pivot"};
  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
  engine::RoutineHandle showing_;
};

const Popup<POPUP_common_popup_prizewinner_jackpot> notice{"POPUP_common_popup_prizewinner_jackpot"};
const Popup<POPUP_common_popup_toast_jackpot> toast{"POPUP_common_popup_toast_jackpot"};

}  // namespace

void announceJackpotWin(JackpotWin win) {
  using Toast = POPUP_common_popup_toast_jackpot;
  GUIManager* gui = GUIManager::Instance();
  Toast* open = gui ? gui->GetPopupRoot<Toast>() : nullptr;
  if (!open || !open->isOpen()) {
    const auto shown = PopupManager::ShowPopupEx(
        {.popupType = PopupType::JACKPOT_WINNER_MEGAPHONE, .isLock = false, .alwaysOnTop = true});
    open = shown ? shown->get<Toast>().get() : nullptr;
  }
  if (open) open->Enqueue(std::move(win));
}
