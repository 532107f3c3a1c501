// The odd ranking: a group of players, of whom those on odd ranks are paid best.
#include "app/application.h"
#include "app/remembered.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "net/messages/mini_games.h"
#include "society/rankings/odd_rewards.h"
#include "society/rankings/odd_season.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_model.h"
#include "society/rankings/ranking_rows.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
constexpr TimeWindow::Bounds bounds = TimeWindow::withoutEnd;

// --- the ranking

class ITEM_lobby_popup_oddranking_list : public ListRow<UserInfo> {
 public:
  void Show(const UserInfo& user) override {
    const int32_t rank = index() + 1;
    player_.show(user);
    lblPoint_->setText(std::to_string(user.score));
    lblPoint_->object().setActive(user.score > 0);
    goNoScore_->setActive(user.score < 1);
    lblRank_->setText(std::to_string(rank));
    goOddRank_->setActive(rank % 2 == 1);
    txtItemReward_->setPath(oddRanking::iconOf(oddRanking::rewardOf(rank)));
    items::onTap(*rewardView_, *this, [rank] {
      PopupManager::ShowPopupEx({.popupType = PopupType::ODDRANKING_LIST_REWARD_INFO,
                                 .arg = OddRankingRewardArg{rank, oddRanking::rewardOf(rank)}});
    });
  }

 private:
  RankedPlayer player_{this, "my_ranking_frame"};
  Label lblPoint_{this, "lb_score"}, lblRank_{this, "grade/rank/lb_rank"};
  Part goNoScore_{this, "lb_noscore"}, goOddRank_{this, "odd_ranking"}, rewardView_{this, "reward/bg_box"};
  Bound<widget::Texture> txtItemReward_{this, "reward/img"};
};
const TemplateClass<ITEM_lobby_popup_oddranking_list> row{"ITEM_lobby_popup_oddranking_list",
                                                          "LOBBY_POPUP_ODDRANKING_LIST"};

class POPUP_lobby_popup_oddranking : public PopupWith<OddRankingArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(&POPUP_lobby_popup_oddranking::OnButton_btn_close);
    std::vector<UserInfo> all = arg().users;
    if (const auto place = ownPlaceIn(all))
      myIndex_ = static_cast<int32_t>(*place);
    else
      all.clear();  // the list of a group that the player is not in
    goWaiting_->setActive(all.empty());
    goRankingList_->setActive(!all.empty());
    list_.set(std::move(all));
    if (myIndex_ >= 0) list_.scrollTo(myIndex_);

    remembered::openedOddRanking.set(std::to_string(oddSeason().OddRankingSchedule.runStartTime));
    items::onTap(*reward_, *this, [this] {
      openChild({.popupType = PopupType::ODDRANKING_REWARD_INFO, .arg = OddRankingRewardsArg{myIndex_}});
    });
    items::onTap(*info_, *this, [this] { openChild({.popupType = PopupType::ODDRANKING_INFO}); });
    start(CoRemainTime());
  }

 private:
  engine::Routine CoRemainTime() {
    int64_t end = oddSeason().rewards().end;
    for (;; co_await engine::seconds(1)) {
      const TimeWindow points = oddSeason().points(), reward = oddSeason().rewards();
      if (points.isOpen(bounds)) {
        lblEventDesc_->setText(text::of("s1166"));
        end = points.end;
      } else if (reward.isOpen(bounds)) {
        lblEventDesc_->setText(text::of("end_time_get_reward"));
        end = reward.end;
      }
      const int64_t left = end - now();
      if (left < 0) break;
      time_->setText(items::timeLeftText(left));
    }
    co_await engine::nextFrame();
    PopupManager::ShowToastID("not_oddrank_time");
    OnButton_btn_close();
  }

  void OnButton_btn_close() {
    if (IsGuideTutorialInProcess()) return;
    Cancel();
  }

  Rows<ITEM_lobby_popup_oddranking_list> list_{this, "ranking/rank_list/Scroll View",
                                               "Prefab/LOBBY_POPUP_ODDRANKING_LIST"};
  Part goRankingList_{this, "ranking/rank_list"}, goWaiting_{this, "ranking/waiting"},
      reward_{this, "btn_reward"}, info_{this, "btn_info"};
  Label lblEventDesc_{this, "label_desc"}, time_{this, "label_desc_time"};
  int32_t myIndex_ = -1;
};
const Popup<POPUP_lobby_popup_oddranking> ranking{"POPUP_lobby_popup_oddranking"};

struct POPUP_lobby_popup_oddranking_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_oddranking_guide> guide{"POPUP_lobby_popup_oddranking_guide"};

// --- what it pays

struct OddReward {
  const ODD_RANK_REWARD* rewardData = nullptr;  // none: the player's own row, without a rank
  int32_t myRank = 0;
  bool isListData = true;  // false: the player's own row above the list
};

class ITEM_lobby_popup_oddranking_reward : public ListRow<OddReward> {
 public:
  void Show(const OddReward& reward) override { Initialize(reward); }

  void Initialize(const OddReward& reward) {
    const ODD_RANK_REWARD* row = reward.rewardData;
    const bool isOdd = row && row->min % 2 == 1;
    odd_->setActive(isOdd);
    even_->setActive(row && !isOdd);
    rewards_->setActive(row != nullptr);
    empty_->setActive(!row);
    mine_->setActive(reward.isListData && reward.myRank >= 1 && row == &oddRanking::rewardOf(reward.myRank));
    if (!row) return;
    icon_->setPath(oddRanking::iconOf(*row));
    oddRank_->setText(row->min == row->max ? text::of("s2687", row->max)
                                           : text::of("s2688", row->min, row->max));
    evenRank_->setText(text::of("even_rank_reward"));
    slots_.show(row->rewardItem);
  }

 private:
  Part odd_{this, "reward/odd_ranking"}, even_{this, "reward/rank"}, rewards_{this, "reward/reward"},
      empty_{this, "reward/empty"}, mine_{this, "reward/my_ranking_frame"};
  Label oddRank_{this, "reward/odd_ranking/lb_rank"}, evenRank_{this, "reward/rank/lb_rank"};
  Bound<widget::Texture> icon_{this, "reward/odd_ranking/icon"};
  PrizeRow slots_{this, "reward/reward/reward{0..4}", "PI_ITEM", "lb_count", "reward/reward"};
};
const TemplateClass<ITEM_lobby_popup_oddranking_reward> rewardRow{"ITEM_lobby_popup_oddranking_reward",
                                                                  "LOBBY_POPUP_ODDRANKING_REWARD_LIST"};

class POPUP_lobby_popup_oddranking_reward : public PopupWith<OddRankingRewardsArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    const int32_t myRank = arg().myIndex + 1;
    std::vector<OddReward> all;
    for (const ODD_RANK_REWARD& row : tables()._listOddRankingReward) all.push_back({&row, myRank});
    all.push_back({&*tables()._evenRankingReward, myRank});
    list_.set(std::move(all));
    itemMyRank_->getOrAdd<ITEM_lobby_popup_oddranking_reward>().Initialize(
        {myRank >= 1 ? &oddRanking::rewardOf(myRank) : nullptr, myRank, false});
  }

 private:
  Part itemMyRank_{this, "my_rank/LOBBY_POPUP_ODDRANKING_REWARD_LIST"};
  Rows<ITEM_lobby_popup_oddranking_reward> list_{this, "reward/Scroll View",
                                                 "Prefab/LOBBY_POPUP_ODDRANKING_REWARD_LIST"};
};
const Popup<POPUP_lobby_popup_oddranking_reward> rewards{"POPUP_lobby_popup_oddranking_reward"};

class POPUP_lobby_popup_oddranking_reward_info : public PopupWith<OddRankingRewardArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    title_->setText(text::of("odd_rank_reward_title", arg().rank));
    slots_.show(arg().rewardData.rewardItem);
  }

 private:
  Label title_{this, "title_Bg/label"};
  PrizeRow slots_{this, "ScrollView/Grid/reward{0..4}", "item", "Label", "ScrollView/Grid"};
};
const Popup<POPUP_lobby_popup_oddranking_reward_info> detail{"POPUP_lobby_popup_oddranking_reward_info"};

// --- the end of a season

// Runs on the scene, as the popup that starts it is closed by then.
engine::Routine showFinalRanking(std::function<void()> closed) {
  const auto reply = co_await askOddRankList();
  if (reply)
    PopupManager::ShowPopupEx({.popupType = PopupType::ODDRANKING,
                               .arg = OddRankingArg{reply->seasonRankInfo.lstUserInfo},
                               .cancelAction = std::move(closed)});
}

class POPUP_lobby_popup_oddranking_result : public PopupWith<P_GC_ODD_RANK_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack(&POPUP_lobby_popup_oddranking_result::OnButton_btn_close, "btn_ok");
    slots_.show(arg().rewardItem);
    const bool isOdd = arg().rank % 2 == 1;
    odd_->setActive(isOdd);
    even_->setActive(!isOdd);
    rank_->setText(std::to_string(arg().rank));
    text_->setText(text::of("odd_rank_result", arg().rank));
  }

 private:
  void OnButton_btn_close() {
    const auto closed = _PopupInfo.cancelAction;
    Close();
    if (SceneMessageEx* scene = SceneMessageEx::current(); scene && oddSeason().rewards().isOpen(bounds))
      scene->start(showFinalRanking(closed));
  }

  Part odd_{this, "oddrank"}, even_{this, "evenrank"};
  Label rank_{this, "oddrank/rank_season/lb_rank"}, text_{this, "oddrank/txt"};
  PrizeRow slots_{this, "reward/reward{0..4}", "item", "Label", "reward"};
};
const Popup<POPUP_lobby_popup_oddranking_result> result{"POPUP_lobby_popup_oddranking_result"};

}  // namespace
