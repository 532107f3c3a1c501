// The ranking of the team tag match, and what its points bring.
#include "app/game_global.h"
#include "app/rank_requests.h"
#include "data/tables/data_manager.h"
#include "society/rankings/ranking_rows.h"
#include "tournament/team_tag/team_tag_state.h"
#include "ui/empty_mark.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Label = Bound<widget::Label>;

const TEAM_TAG_USER_INFO& own() { return global()._teamTagUserInfo; }

std::vector<TEAM_TAG_REWARD_INFO> rewardsFromTheTop() {
  std::vector<TEAM_TAG_REWARD_INFO> rows;
  for (const TEAM_TAG_REWARD_INFO& row : tables()._dicTeamTagRewardInfos) rows.push_back(row);
  std::ranges::sort(rows, std::greater(), &TEAM_TAG_REWARD_INFO::_point);
  return rows;
}

// --- the ranking

struct Ranking {
  std::optional<std::vector<UserInfo>> users;  // none until they have come
  engine::Event<> told;
};

void askForRanking() {
  constexpr int32_t season = 1;
  web::send(PacketSendGetTeamTagRankList{.season = season}, web::unlocked, [](const auto& reply) {
    if (!reply) return;
    auto& users = gameState<Ranking>().users.emplace(reply->rankInfo.lstUserInfo);
    std::erase_if(users, [](const UserInfo& user) { return user.rankpoint < 0; });
    std::ranges::stable_sort(users, {}, &UserInfo::rank);
    gameState<Ranking>().told();
  });
}

class POPUP_team_tag_popup_ranking : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*allRewards_, *this,
                 [this] { openChild({.popupType = PopupType::TEAM_TAG_RANKING_REWARD}); });
    lblMyPoint_->setText(std::to_string(own()._score));
    lblRecord_->setText(teamTag::recordText());
    lblRecordRate_->setText(teamTag::winRateText());
    if (const auto rows = rewardsFromTheTop(); !rows.empty()) best_.show(rows.front()._rewardInfos);
    EmptyMark::of(*noUsers_).isKnown = [] { return gameState<Ranking>().users.has_value(); };
    users_.set(gameState<Ranking>().users.value_or(std::vector<UserInfo>()));
    listen(gameState<Ranking>().told, [this] { users_.update(*gameState<Ranking>().users); });
    askForRanking();
  }

 private:
  items::Part allRewards_{this, "info/reward_info/btn_reward_view"}, noUsers_{this, "ranking/error_network"};
  Label lblMyPoint_{this, "info/grade_info/grade/placement/count"},
      lblRecord_{this, "info/grade_info/label_Record"},
      lblRecordRate_{this, "info/grade_info/label_RecordRate"};
  PrizeRow best_{this, "info/reward_info/reward/reward_0{1..5}", "item", "lb_num", "info/reward_info/reward"};
  Rows<ITEM_team_tag_popup_ranking_list> users_{
      this, "ranking/list/Scroll View", "Prefab/TEAM_TAG_POPUP_RANKING_LIST", "ranking/error_network"};
};
const Popup<POPUP_team_tag_popup_ranking> ranking{"POPUP_team_tag_popup_ranking"};

// --- what the points bring

class POPUP_team_tag_popup_ranking_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    const std::vector<TEAM_TAG_REWARD_INFO> rows = rewardsFromTheTop();
    const auto reached =
        std::ranges::find_if(rows, [](const auto& row) { return row._point <= own()._score; });
    TeamTagBracket mine{.info = {}, .isMy = true};
    if (reached != rows.end()) mine.info = *reached;
    items::placed<ITEM_team_tag_popup_ranking_reward_list>(*goMyReward_,
                                                           "Prefab/TEAM_TAG_POPUP_RANKING_REWARD_LIST")
        .Show(mine);
    std::vector<TeamTagBracket> shown;
    for (const TEAM_TAG_REWARD_INFO& row : rows) shown.push_back({.info = row});
    rows_.set(std::move(shown));
  }

 private:
  items::Part goMyReward_{this, "myReward"};
  Rows<ITEM_team_tag_popup_ranking_reward_list> rows_{this, "reward/Scroll View",
                                                      "Prefab/TEAM_TAG_POPUP_RANKING_REWARD_LIST"};
};
const Popup<POPUP_team_tag_popup_ranking_reward> rankingReward{"POPUP_team_tag_popup_ranking_reward"};

}  // namespace
