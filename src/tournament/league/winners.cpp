// Who has won the league tournament, by grade: a winner for each group.
#include "app/friend_requests.h"
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "data/records/names.h"
#include "items/icons/user_widgets.h"
#include "net/messages/errors.h"
#include "net/messages/league_tournament.h"
#include "rules/ladder_grades.h"
#include "tournament/league/league_requests.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/way_back.h"
#include "ui/kit.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Phase = Define::TOURNAMENT_STATE;
using GRADE = Define::RANK_LADDER_GROUP_GRADE;

struct GroupWinner {
  int32_t group = 0;
  UserInfo user;
};

struct LEAGUE_TOURNAMENT_REWARD_LIST : ListRow<GroupWinner> {
  Bound<engine::Object> picturePlace{this, "PI_IMG"};
  Bound<widget::Label> name{this, "lb_name"}, guild{this, "lb_guild"}, group{this, "lb_group"};

  void Show(const GroupWinner& winner) override {
    ITEM_UserPic::at(*picturePlace).Refresh(winner.user);
    name->setText(winner.user.nickname);
    guild->setText(data::withoutNull(winner.user.guildname));
    group->setText(text::of("league_tournament_group_winner", winner.group));
  }
};
const TemplateClass<LEAGUE_TOURNAMENT_REWARD_LIST> row{"LEAGUE_TOURNAMENT_REWARD_LIST",
                                                       "LEAGUE_TOURNAMENT_REWARD_LIST"};
const TemplateUseOf<LEAGUE_TOURNAMENT_REWARD_LIST> rowOfTheBest{"LEAGUE_TOURNAMENT_REWARD_CHALLENGER_LIST"};

class GUILeagueTournamentReward : public UIRootEx {
 public:
  void Initialize() override;

 private:
  using List = Rows<LEAGUE_TOURNAMENT_REWARD_LIST>;
  engine::Routine takeWinners(P_GC_LEAGUE_TOURNAMENT_WINNER told);
  void SetInfo(int32_t grade, std::vector<GroupWinner> winners);

  BoundList<engine::Object> btnRankTab_{this, "Anchor/tab/grade_{1..8}"};
  Bound<engine::Object> goRewardNormal_{this, "Anchor/reward_normal"},
      goRewardGenius_{this, "Anchor/reward_genius"};
  Bound<widget::Label> title_{this, "AnchorTopLeft/title_title/label"};
  List gridNormal_{this, "Anchor/reward_normal/ScrollView",
                   "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_REWARD_LIST"};
  List gridGenius_{this, "Anchor/reward_genius/ScrollView",
                   "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_REWARD_CHALLENGER_LIST"};
};
const TemplateClass<GUILeagueTournamentReward> screen{"GUILeagueTournamentReward",
                                                      "LEAGUE_TOURNAMENT_REWARD_UI_ROOT"};

void GUILeagueTournamentReward::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  title_->setText(leagueTitle());
  for (size_t i = 0; i < btnRankTab_.size(); ++i)
    TabButton().Init(
        btnRankTab_[i].get(),
        [grade = static_cast<int32_t>(i) + 1] { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_WINNER(grade); },
        this);
  on<P_GC_LEAGUE_TOURNAMENT_WINNER>(*this, &GUILeagueTournamentReward::takeWinners);
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_WINNER(ladder::hasLeagueGrade()
                                                       ? global().gameRecordInfo.ladder_grade
                                                       : int32_t(GRADE::RANK_LADDER_GROUP_GENIUS));
}

// The game server tells only the winners' account numbers. Their names come from the friend service.
engine::Routine GUILeagueTournamentReward::takeWinners(P_GC_LEAGUE_TOURNAMENT_WINNER told) {
  const std::string keys = WebNetworkMgr::userKeys(told.accountSeq, std::identity());
  std::vector<GroupWinner> winners;
  if (!keys.empty()) {
    const auto users = co_await WebNetworkMgr::SendGetUsersInfo({}, keys, web::locked);
    if (!users) co_return;
    for (size_t i = 0; i < told.accountSeq.size(); ++i) {
      const auto user = std::ranges::find(users->lstUserInfo, told.accountSeq[i], &UserInfo::_userkey64);
      if (user != users->lstUserInfo.end()) winners.push_back({static_cast<int32_t>(i) + 1, *user});
    }
  }
  SetInfo(told.rankLadderGrade, std::move(winners));
}

void GUILeagueTournamentReward::SetInfo(int32_t grade, std::vector<GroupWinner> winners) {
  for (size_t i = 0; i < btnRankTab_.size(); ++i)
    TabButton(btnRankTab_[i].get()).SetOn(static_cast<int32_t>(i) + 1 == grade);
  const bool isBest = grade == GRADE::RANK_LADDER_GROUP_GENIUS;
  goRewardGenius_->setActive(isBest);
  goRewardNormal_->setActive(!isBest);
  (isBest ? gridGenius_ : gridNormal_).set(std::move(winners));
}

class LeagueTournamentRewardSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_ERROR>(*this, [](const P_GC_ERROR& error) {
      if (error.errorCode != PACKET_ERROR_CODE::ERROR_LEAGUE_TOURNAMENT_WINNER) return;
      PopupManager::CloseAllPopup();
      global().ChangeScene(SCENE::SCENE_LOBBY);
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<LeagueTournamentRewardSceneMessage> scene{
    SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD,
    "GUILeagueTournamentReward",
    "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_REWARD_UI_ROOT",
    {.asksTime = true,
     .backTo = backDuring(league, SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD, Phase::TST_RESULTING,
                          Phase::TST_RESULTING)}};

}  // namespace
