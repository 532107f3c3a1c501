// One-line news that slide over the top of the screen, one after another.
#include "app/game_global.h"
#include "core/mlog.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/text_parts.h"
#include "items/icons/alltype_icon.h"
#include "society/chat/megaphone_parts.h"
#include "society/chat/megaphones.h"
#include "society/chat/news_strip.h"
#include "society/chat/news_toast.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/root.h"

namespace {

using Label = Bound<widget::Label>;

class NewsToast : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    anchor_->place();  // only now is the popup on the layer that it is placed in
  }
  struct News {
    std::string message;
    bool isExtra = false;
  };
  void QueueMsg(News news) {
    constexpr size_t longestQueue = 20;  // what comes after that would be shown too late
    if (queueMsg_.size() >= longestQueue) return;
    queueMsg_.push_back(std::move(news));
    if (showing_.done()) showing_ = start(play());
  }

 protected:
  virtual void fill(const News& news) = 0;  // throws for one that is malformed
  virtual std::string clip(const News& news) const = 0;

 private:
  engine::Routine play() {
    for (; !queueMsg_.empty(); queueMsg_.pop_front()) {
      while (!newsStrip().isFreeFor(*this)) co_await engine::nextFrame();
      newsStrip().take(*this);
      const News& news = queueMsg_.front();
      if (engine::guarded("announcement", [&] { fill(news); }))
        co_await util::WaitAnimation(goAniPivot_, clip(news) + (global().isInMatch() ? "_ingame" : ""));
    }
    newsStrip().leave(*this);
    Close();
  }

  std::deque<News> queueMsg_;
  engine::RoutineHandle showing_;
  items::Part goAniPivot_{this, "AnchorTop/pivot"};
  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
};

class POPUP_common_popup_toast_rizoduv_bid final : public NewsToast {
  void fill(const News& news) override {
    const MegaphoneParts parts = engine::filledParts(news.message, partDelimiter);
    const REWARD_ITEM_INFO reward = rewardIn(parts);
    const std::string count = strings().GetItemCountString(reward, false);
    const std::string price = StringManager::GetStringFromMoney(numberIn<int64_t>(parts.at(3)));
    lblMessageUserName_->setText(strings().GetSpecialString2(parts.at(4), {parts.at(6)}));
    lblReward_->setText(news.isExtra ? strings().GetSpecialString2(parts.at(5), {count})
                                     : strings().GetSpecialString2(parts.at(5), {count, price}));
    ITEM_alltype_icon::at(*item_).Initialize(reward);
    items::setTouchable(*item_, false);
  }
  std::string clip(const News& news) const override {
    return news.isExtra ? "common_popup_toast_rizoduv_bid_sub" : "common_popup_toast_rizoduv_bid";
  }

  Label lblMessageUserName_{this, "AnchorTop/pivot/bg/lb_bid"},
      lblReward_{this, "AnchorTop/pivot/bg/lb_info"};
  items::Part item_{this, "AnchorTop/pivot/icon/item"};
};

class POPUP_common_popup_toast_lottery final : public NewsToast {
  void fill(const News& news) override {
    const MegaphoneParts parts = engine::filledParts(news.message, partDelimiter);
    const REWARD_ITEM_INFO reward = rewardIn(parts);
    lblMessageUserName_->setText(strings().GetSpecialString2(parts.at(3), {parts.at(5)}));
    lblReward_->setText(
        strings().GetSpecialString2(parts.at(4), {strings().GetItemCountString(reward, false)}));
    ITEM_alltype_icon::at(*item_).Initialize(reward);
    items::setTouchable(*item_, false);
  }
  std::string clip(const News&) const override { return "common_popup_toast_lottery"; }

  Label lblMessageUserName_{this, "AnchorTop/pivot/bg/lb_item"},
      lblReward_{this, "AnchorTop/pivot/bg/lb_name"};
  items::Part item_{this, "AnchorTop/pivot/icon/item"};
};

class POPUP_common_popup_toast_tenten final : public NewsToast {
  void fill(const News& news) override {
    lblMessageUser_->setText(news.message);
    const auto& rewards = tables()._lstCustomEventReward;
    mlReward_->setText(rewards.empty() ? ""
                                       : text::of("toast_tenten_reward",
                                                  text::of(rewards[rewards.size() - 1].nameStr.str())));
  }
  std::string clip(const News&) const override { return "common_popup_toast_tenten"; }

  Label lblMessageUser_{this, "AnchorTop/pivot/bg/label_username"},
      mlReward_{this, "AnchorTop/pivot/bg/label_12"};
};

class POPUP_common_popup_toast_shutdown final : public PopupWith<std::string> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    anchor_->place();
    count_->setText(text::of(arg()));
    newsStrip().take(*this);  // at once: nothing else is as urgent
    start(life());
  }

 private:
  engine::Routine life() {
    co_await engine::seconds(3);
    Close();
  }
  Label count_{this, "AnchorTop/pivot/bg/lb_count"};
  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
};

const Popup<POPUP_common_popup_toast_rizoduv_bid> bid{"POPUP_common_popup_toast_rizoduv_bid"};
const Popup<POPUP_common_popup_toast_lottery> lottery{"POPUP_common_popup_toast_lottery"};
const Popup<POPUP_common_popup_toast_tenten> tenten{"POPUP_common_popup_toast_tenten"};
const Popup<POPUP_common_popup_toast_shutdown> shutdown{"POPUP_common_popup_toast_shutdown"};

}  // namespace

void announceAuctionWin(std::string message, bool isExtra) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_rizoduv_bid>(PopupType::TOAST_RIZODUV_WINNER))
    toast->QueueMsg({std::move(message), isExtra});
}
void announceLotteryWin(std::string message) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_lottery>(PopupType::TOAST_LOTTERY,
                                                                     "AlwaysOnTop/Panel/national_war_point"))
    toast->QueueMsg({std::move(message)});
}
void announceTenWins(std::string line) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_tenten>(PopupType::TOAST_TENTEN))
    toast->QueueMsg({std::move(line)});
}
