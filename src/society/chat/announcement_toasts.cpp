// Short news that slide over the top of the screen, one after another.
#include "app/game_global.h"
#include "core/from_players.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "society/chat/megaphones.h"
#include "society/chat/news_strip.h"
#include "society/chat/news_toast.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/toast_rows.h"

namespace {

using Label = Bound<widget::Label>;

// Shows one piece of news after another, as long as there are any.
template <class News>
class NewsToast : public POPUP_Base {
 public:
  void QueueMsg(News news) {
    if (queueMsg_.add(std::move(news)) && showing_.done()) showing_ = start(play());
  }

 protected:
  virtual void fill(const News& news) = 0;
  virtual std::string clip(const News& news) const = 0;

 private:
  engine::Routine play() {
    for (; !queueMsg_.empty(); queueMsg_.pop()) {
      co_await takeNewsStrip(*this);
      if (!newsStrip().isDue()) continue;
      goAniPivot_->setActive(true);
      placeAmongToasts(*anchor_, *plate_);
      const News& news = queueMsg_.front();
      if (engine::guarded("announcement", [&] { fill(news); }))
        co_await util::WaitAnimation(goAniPivot_, clip(news) + (global().isInMatch() ? "_ingame" : ""));
    }
    newsStrip().leave(*this);
    Close();
  }

  NewsQueue<News> queueMsg_;
  engine::RoutineHandle showing_;
  items::Part goAniPivot_{this, "AnchorTop/pivot"};
  Bound<widget::Anchor> anchor_{this, "AnchorTop"};
  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
};

class PrizeToast : public NewsToast<PrizeNews> {
 protected:
  PrizeToast(std::string_view winnerLabel, std::string_view prizeLabel)
      : winner_(this, winnerLabel), prize_(this, prizeLabel) {}

 private:
  void fill(const PrizeNews& news) override {
    winner_->setText(news.winnerLine);
    prize_->setText(news.prizeLine);
    ITEM_alltype_icon::at(*item_).Initialize(news.prize);
    items::setTouchable(*item_, false);
  }

  Label winner_, prize_;
  items::Part item_{this, "AnchorTop/pivot/icon/item"};
};

class POPUP_common_popup_toast_rizoduv_bid final : public PrizeToast {
 public:
  POPUP_common_popup_toast_rizoduv_bid()
      : PrizeToast("AnchorTop/pivot/bg/lb_bid", "AnchorTop/pivot/bg/lb_info") {}

 private:
  std::string clip(const PrizeNews& news) const override {
    return news.isExtra ? "common_popup_toast_rizoduv_bid_sub" : "common_popup_toast_rizoduv_bid";
  }
};

class POPUP_common_popup_toast_lottery final : public PrizeToast {
 public:
  POPUP_common_popup_toast_lottery()
      : PrizeToast("AnchorTop/pivot/bg/lb_item", "AnchorTop/pivot/bg/lb_name") {}

 private:
  std::string clip(const PrizeNews&) const override { return "common_popup_toast_lottery"; }
};

class POPUP_common_popup_toast_tenten final : public NewsToast<std::string> {
  void fill(const std::string& line) override {
    lblMessageUser_->setText(line);
    const auto& rewards = tables()._lstCustomEventReward;
    mlReward_->setText(rewards.empty() ? ""
                                       : text::of("toast_tenten_reward",
                                                  text::of(rewards[rewards.size() - 1].nameStr.str())));
  }
  std::string clip(const std::string&) const override { return "common_popup_toast_tenten"; }

  Label lblMessageUser_{this, "AnchorTop/pivot/bg/label_username"},
      mlReward_{this, "AnchorTop/pivot/bg/label_12"};
};

class POPUP_common_popup_toast_shutdown final : public PopupWith<std::string> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    placeAmongToasts(*anchor_, *plate_);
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
  Bound<widget::Widget> plate_{this, "AnchorTop/pivot/bg"};
};

const Popup<POPUP_common_popup_toast_rizoduv_bid> bid{"POPUP_common_popup_toast_rizoduv_bid"};
const Popup<POPUP_common_popup_toast_lottery> lottery{"POPUP_common_popup_toast_lottery"};
const Popup<POPUP_common_popup_toast_tenten> tenten{"POPUP_common_popup_toast_tenten"};
const Popup<POPUP_common_popup_toast_shutdown> shutdown{"POPUP_common_popup_toast_shutdown"};

}  // namespace

void announceAuctionWin(PrizeNews news) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_rizoduv_bid>(PopupType::TOAST_RIZODUV_WINNER))
    toast->QueueMsg(std::move(news));
}
void announceLotteryWin(PrizeNews news) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_lottery>(PopupType::TOAST_LOTTERY,
                                                                     "AlwaysOnTop/Panel/national_war_point"))
    toast->QueueMsg(std::move(news));
}
void announceTenWins(std::string line) {
  if (const auto toast = newsToast<POPUP_common_popup_toast_tenten>(PopupType::TOAST_TENTEN))
    toast->QueueMsg(std::move(line));
}
