// One-line news that slide over the top of the screen, one after another.
#include "app/game_global.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "data/records/converted.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "platform/sdk/json.h"
#include "society/chat/megaphones.h"
#include "society/chat/news_strip.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/root.h"

namespace {

using Label = Bound<widget::Label>;

constexpr std::string_view inner = "^^^";

// The fields of a message that others have put together.
class Fields {
 public:
  explicit Fields(std::string_view message) : parts_(text::parts(message, inner)) {}
  std::string text(size_t index) const { return std::string(parts_.at(index)); }
  int64_t number(size_t index) const { return data::integer(parts_.at(index)).value(); }
  REWARD_ITEM_INFO reward() const {  // the first three
    REWARD_ITEM_INFO reward;
    reward.reward_ItemType = static_cast<int32_t>(number(0));
    reward.reward_iteminfoID = static_cast<int32_t>(number(1));
    reward.reward_iteminfo_value = number(2);
    return reward;
  }

 private:
  std::vector<std::string_view> parts_;
};

class NewsToast : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    anchor_->place();  // it has its layer only now
  }
  struct News {
    std::string message;
    bool isExtra = false;
  };
  void QueueMsg(News news) {
    constexpr size_t most = 20;  // more are no news by the time they are shown
    if (queueMsg_.size() >= most) return;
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
    const Fields fields(news.message);
    const StringManager& texts = StringManager::Instance();
    const std::string count = texts.GetItemCountString(fields.reward(), false);
    const std::string price = StringManager::GetStringFromMoney(fields.number(3));
    lblMessageUserName_->setText(texts.GetSpecialString2(fields.text(4), {fields.text(6)}));
    lblReward_->setText(news.isExtra ? texts.GetSpecialString2(fields.text(5), {count})
                                     : texts.GetSpecialString2(fields.text(5), {count, price}));
    ITEM_alltype_icon::at(*item_).Initialize(fields.reward());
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
    const Fields fields(news.message);
    const StringManager& texts = StringManager::Instance();
    lblMessageUserName_->setText(texts.GetSpecialString2(fields.text(3), {fields.text(5)}));
    lblReward_->setText(
        texts.GetSpecialString2(fields.text(4), {texts.GetItemCountString(fields.reward(), false)}));
    ITEM_alltype_icon::at(*item_).Initialize(fields.reward());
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
    const auto& rewards = DataManager::get()._lstCustomEventReward;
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
    newsStrip().take(*this);  // nothing else is as urgent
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

template <class Toast>
struct Shown {
  engine::Ref<Toast> toast;
};

template <class Toast>
void announce(int32_t popupType, NewsToast::News news, const char* ingamePivot = "") {
  engine::Ref<Toast>& toast = gameState<Shown<Toast>>().toast;
  if (!toast || !toast->isOpen()) {
    const auto made = PopupManager::ShowPopupEx(
        {.popupType = popupType, .isLock = false, .alwaysOnTop = true, .ingameAlwaysTopPivot = ingamePivot});
    toast = made ? made->template get<Toast>() : nullptr;
  }
  if (toast) toast->QueueMsg(std::move(news));
}

}  // namespace

void announceAuctionWin(std::string message, bool isExtra) {
  announce<POPUP_common_popup_toast_rizoduv_bid>(PopupType::TOAST_RIZODUV_WINNER,
                                                 {std::move(message), isExtra});
}
void announceLotteryWin(std::string message) {
  announce<POPUP_common_popup_toast_lottery>(PopupType::TOAST_LOTTERY, {std::move(message)},
                                             "AlwaysOnTop/Panel/national_war_point");
}
void announceTenWins(std::string line) {
  announce<POPUP_common_popup_toast_tenten>(PopupType::TOAST_TENTEN, {std::move(line)});
}
