// Presents for gift points: the player pays, chooses one of the closed boxes, and sees what was in it and
// what might have been in the others.
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/player_status.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "items/mall_price.h"
#include "items/wallet_checks.h"
#include "net/messages/shop.h"
#include "rules/alert_marks.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/touch_blocker.h"

namespace {

using Type = Define::ITEM_TYPE;

std::string nameOf(const GIFT_POINT_REWARD_INFO& prize) {
  const REWARD_ITEM_INFO& reward = prize.rewardItemInfo;
  return text::of(prize.nameIndex.view(), amountText(reward.reward_ItemType, reward.reward_iteminfo_value));
}

std::string pictureOf(const GIFT_POINT_REWARD_INFO& prize) {
  if (!prize.displayResource.view().empty())
    return StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::MONEY, prize.displayResource.view());
  const REWARD_ITEM_INFO& reward = prize.rewardItemInfo;
  return StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID);
}

// As the server counts. The number of draws that are left, on the label, follows the device's last draw.
Refusal whyNoMorePresents() {
  const USER_CHARGE_INFO& used = holdings().userChargeInfo;
  const bool isReached =
      now() < used.limitchargetime_gift && used.usecount_gift >= tables().GetGiftPointMallLimitCount();
  return isReached ? Refusal::toast("GP_REWARD_BUY_LIMIT") : Refusal();
}

// Whether the player can pay. If not, tells the player what is lacking.
bool checkPayment() {
  return util::CheckWallet(Type::ITEM_TYPE_SOCIAL, tables().GetGiftPointMallSellValue());
}

constexpr float dim = 0.7F;  // what lies behind a panel

// A panel above the popup, with the back key for itself.
class Panel : public engine::Component {
 public:
  void Show() {
    stop("CoClose");
    object().setActive(true);
    util::WaitAnimation(object(), "common_popup_in");
    backKey_ = BackButtonController::Keep(*this, [this] { Close(); });
  }
  virtual void Close() {
    BackButtonController::Remove(std::exchange(backKey_, {}));
    restart(CoClose(), "CoClose");
  }

 private:
  engine::Routine CoClose() {
    co_await util::WaitAnimation(object(), "common_popup_out");
    object().setActive(false);
  }
  BackButtonController::Item backKey_;
};

// --- the boxes

class GUIPopupGiftPointRewardDraw : public Panel {
 public:
  void Initialize() {
    items::setAlpha(util::AddLockBack(object()), dim);
    goClose_->clicked.set(
        [this] {
          PopupManager::ShowToastID("s1793");
          Close();
        },
        this);
    const auto bind = [this](const Boxes& boxes) {
      for (size_t i = 0; i < boxes.box.size(); ++i)
        items::onTap(*boxes.box[i], *this, [this, i] { SendBuyGiftMall(i); });
    };
    bind(itemSlot2_);
    bind(itemSlot3_);
    object().setActive(false);
  }

  void open() {
    Show();
    isChosen_ = false;
    goClose_->object().setActive(false);
    const auto* vip = tables().GetGiftPointMallVipInfo(util::vipGradeOrFirst());
    const bool isTwo = vip && vip->slotNum == 2;
    goSlot2_->setActive(isTwo);
    goSlot3_->setActive(!isTwo);
    boxes_ = isTwo ? &itemSlot2_ : &itemSlot3_;
    for (size_t i = 0; i < boxes_->box.size(); ++i) {
      boxes_->prize[i]->object().setActive(false);
      boxes_->glow[i]->setActive(false);
      boxes_->closed[i]->setActive(true);
      boxes_->closed[i]->setScale({1, 1, 1});
      boxes_->vip[i]->setPath(StringManager::GetTextureNameVIP());
      items::setTouchable(*boxes_->box[i], true);
    }
  }

  void ReceivedTakeReward(int32_t productID) {
    if (boxes_) restart(CoReceivedTakeReward(productID), "CoReceivedTakeReward");
  }

  void Close() override {
    if (isChosen_ && !goClose_->object().active()) return;  // until the box is open
    Panel::Close();
  }

 private:
  struct Boxes {
    Boxes(engine::Component* owner, const std::string& root)
        : box{owner, root},
          closed{owner, root + "/textureBox"},
          glow{owner, root + "/eff_gift_select"},
          prize{owner, root + "/textureUnBox"},
          vip{owner, root + "/textureBox/vip_texture"},
          name{owner, root + "/textureUnBox/gift_label/lblRewardItem"} {}
    BoundList<engine::Object> box, closed, glow;
    BoundList<widget::Texture> prize, vip;
    BoundList<widget::Label> name;
  };

  void SendBuyGiftMall(size_t index) {
    if (isChosen_) return;
    if (refused(whyNoMorePresents()) || !checkPayment()) return Close();
    chosen_ = index;
    isChosen_ = true;
    start(buy());
  }

  engine::Routine buy() {
    const auto sent = net::send(P_CG_BUY_GIFT_MALL());
    if (!co_await reply<P_GC_BUY_GIFT_MALL>(sent)) isChosen_ = false;
  }

  engine::Pending openBox(size_t index, const GIFT_POINT_REWARD_INFO& prize, const char* clip) {
    boxes_->name[index]->setText(nameOf(prize));
    boxes_->prize[index]->setPath(pictureOf(prize));
    boxes_->closed[index]->setActive(true);
    boxes_->prize[index]->object().setActive(false);
    return util::WaitAnimation(*boxes_->box[index], clip);
  }

  engine::Routine CoReceivedTakeReward(int32_t productID) {
    const int32_t grade = util::vipGradeOrFirst();
    const auto* prize = tables().GetGiftPointRewardInfo(grade, productID);
    if (!prize) {
      MLog::LogError("rewardInfo is NULL!!");
      goClose_->object().setActive(true);
      co_return;
    }
    const auto [first, second] = tables().GetGiftPointFakeRewardProductID(grade, productID);
    const int32_t others[] = {first, second};  // for the boxes that were not chosen
    size_t next = 0;
    for (const auto& box : boxes_->box) items::setTouchable(*box, false);
    const engine::Pending opened = openBox(chosen_, *prize, "common_popup_gift_select");
    for (size_t i = 0; i < boxes_->box.size() && next < std::size(others); ++i) {
      if (i == chosen_) continue;
      const auto* other = tables().GetGiftPointRewardInfo(grade, others[next]);
      if (other) openBox(i, *other, "common_popup_gift_non_select");
      ++next;
    }
    co_await opened;
    goClose_->object().setActive(true);
  }

  Boxes itemSlot2_{this, "item2/gift{1..2}"}, itemSlot3_{this, "item3/gift{1..3}"};
  items::Part goSlot2_{this, "item2"}, goSlot3_{this, "item3"};
  Bound<widget::Button> goClose_{this, "btn_ok"};
  const Boxes* boxes_ = nullptr;
  size_t chosen_ = 0;
  bool isChosen_ = false;
};
const engine::ComponentClass<GUIPopupGiftPointRewardDraw> draw{"GUIPopupGiftPointRewardDraw"};

// --- the best prizes

class GUIPopupGiftPointRewardViewItem : public ListRow<GIFT_POINT_REWARD_INFO> {
 public:
  void Show(const GIFT_POINT_REWARD_INFO& prize) override {
    texIcon_->setPath(pictureOf(prize));
    lblName_->setText(nameOf(prize));
  }

 private:
  Bound<widget::Texture> texIcon_{this, "textureItem"};
  Bound<widget::Label> lblName_{this, "gift_label/lblRewardItem"};
};
const TemplateClass<GUIPopupGiftPointRewardViewItem> row{"GUIPopupGiftPointRewardViewItem",
                                                         "ITEM_COMMON_POPUP_GIFT_POINT_REWARD_LIST"};

class GUIPopupGiftPointRewardView : public Panel {
 public:
  void Initialize() {
    engine::Object& beside = util::AddLockBack(object());
    items::setAlpha(beside, dim);
    items::onTap(beside, *this, [this] { Close(); });
    close_->clicked.set([this] { Close(); }, this);
    object().setActive(false);
  }
  void open() {
    Show();
    texVip_->setPath(StringManager::GetTextureNameVIP());
    std::vector<GIFT_POINT_REWARD_INFO> best;
    for (const auto* prize : tables().GetGiftPointRewardList(util::vipGradeOrFirst()))
      if (prize->showBestItem == 1) best.push_back(*prize);
    prizes_.set(std::move(best));
  }

 private:
  Bound<widget::Texture> texVip_{this, "tit_bg/texVip"};
  Bound<widget::Button> close_{this, "btn_close"};
  Rows<GUIPopupGiftPointRewardViewItem> prizes_{this, "GiftList",
                                                "Prefab/GUI/Lobby/ITEM_COMMON_POPUP_GIFT_POINT_REWARD_LIST"};
};
const engine::ComponentClass<GUIPopupGiftPointRewardView> view{"GUIPopupGiftPointRewardView"};

// --- the popup

class POPUP_common_popup_gift_point_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    auto& boxes = guiDraw_->getOrAdd<GUIPopupGiftPointRewardDraw>();
    auto& best = guiView_->getOrAdd<GUIPopupGiftPointRewardView>();
    best.Initialize();
    boxes.Initialize();
    showPrizes_->clicked.set([&best] { best.open(); }, &best);
    draw_->clicked.set(
        [&boxes] {
          if (!refused(whyNoMorePresents()) && checkPayment()) boxes.open();
        },
        &boxes);
    on<P_GC_BUY_GIFT_MALL>(*this, [this, &boxes](const P_GC_BUY_GIFT_MALL& reply) {
      SetInfo();
      boxes.ReceivedTakeReward(reply.productID);
    });
    listen(engine::changesOf(util::GetRemainedGpRewardDrawCount), [this] { SetInfo(); });  // a new day
    SetInfo();
  }

 private:
  void SetInfo() {
    const int64_t points = global().WalletInfo.social_value, price = tables().GetGiftPointMallSellValue();
    lblPrice_->setText(text::format("{0:N0}", price));
    lblPrice_->setColor(util::priceColor(points >= price));
    lblCurGp_->setText(text::format("{0:N0}", points));
    lblRemainedDrawCount_->setText(std::to_string(util::GetRemainedGpRewardDrawCount()));
  }

  items::Part guiDraw_{this, "popup_draw"}, guiView_{this, "popup_gift_item"};
  Bound<widget::Label> lblCurGp_{this, "GiftPointInfo/lblGiftPoint"},
      lblRemainedDrawCount_{this, "GiftPointInfo/lblTodayCountValue"},
      lblPrice_{this, "btn_gacha/price/label"};
  Bound<widget::Button> showPrizes_{this, "btn_view"}, draw_{this, "btn_gacha"};
};
const Popup<POPUP_common_popup_gift_point_reward> registered{"POPUP_common_popup_gift_point_reward"};

}  // namespace
