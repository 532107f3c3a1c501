// How a round or a season of the ladder, or one of the hardcore mode, has ended for the player, and a new grade.
#include "app/content_records.h"
#include "app/game_global.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_rank.h"
#include "data/tables/data_manager.h"
#include "items/icons/reward_slots.h"
#include "items/player_display.h"
#include "net/messages/hardcore.h"
#include "rules/ladder_grades.h"
#include "society/rankings/grade_emblem.h"
#include "society/rankings/ranking_args.h"
#include "society/rankings/ranking_rows.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

std::string thousands(int64_t number) { return StringManager::GetStringThousandMarking(number); }

int32_t subGradeOf(const LadderResultArg& result) {
  const bool isNormal = result.ladderType == Define::LADDER_TYPE_NORMAL;
  return isNormal ? ladder::subGradeAt(result.grade, result.season, result.ladderPoint) : 0;
}

// The normal ladder ends in a grade, the beginners' one in a rank or a share of all.
std::string placeText(const LadderResultArg& result) {
  if (result.ladderType == Define::LADDER_TYPE_NORMAL) return gradeText(result.grade, subGradeOf(result));
  if (result.rank < 1) return "-";
  if (result.rank <= ladder::lastNumberedRank(Define::LADDER_TYPE_NEWBIE))
    return text::of("s2687", result.rank);
  return ladder::shareText(result.rank, result.totalCount, result.ladderPoint);
}

void showPlace(const LadderResultArg& result, const Label& label, const Bound<widget::Texture>& icon) {
  const bool hasMedal = result.ladderType != Define::LADDER_TYPE_NORMAL && util::hasMedal(result.rank);
  label->object().setActive(!hasMedal);
  icon->object().setActive(hasMedal);
  label->setText(placeText(result));
  if (hasMedal) util::SetRankIco(icon, result.rank);
}

void leave(POPUP_Base& popup, bool leadsToRanking) {
  if (!leadsToRanking) return popup.Close();
  PopupManager::CloseAndShowPopupEx(&popup.object(), {.popupType = PopupType::RANK});
}

// --- a round

class POPUP_lobby_popup_last_ranking : public PopupWith<LadderResultArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { leave(*this, arg().isShowRankingPopup); }, "btn_ok");
    if (arg().rankingType == LadderResultArg::BEST_DAMAGE)
      BestDamageRewards();
    else
      GeniusLadderRewards();
    mail_->setActive(rewards_.show(arg().rewardItem));
  }

 private:
  void GeniusLadderRewards() {
    title_->setText(text::of("ranking_round_end", arg().round));
    showPlace(arg(), rank_, rankIcon_);
    grade_.show(arg().grade, subGradeOf(arg()));
    vey_->setActive(false);
    lblLp_->setText(thousands(arg().ladderPoint));
  }

  void BestDamageRewards() {
    title_->setText(text::of("raid_dmrank_reward"));
    cup_->setActive(true);
    grade_.setActive(false);
    rankIcon_->object().setActive(false);
    lp_->setActive(false);
    const int64_t from = tables().GetDamageLadderSearchRangeByScore(arg().season, arg().ladderPoint);
    rank_->setText(arg().rank >= 1 ? std::to_string(arg().rank) : leastDamageText(from));
    lblLp_->setText(StringManager::GetStringFromMoney(arg().ladderPoint));
  }

  Label title_{this, "title/Label"}, rank_{this, "ranking/rank_season/lb_rank"},
      lblLp_{this, "ranking/my_lp/lb_lp"};
  Bound<widget::Texture> rankIcon_{this, "ranking/rank_season/ico_rank"};
  GradeEmblem grade_{this, "ranking/rank_season/grade"};
  Part cup_{this, "ranking/rank_season/cup"}, lp_{this, "ranking/my_lp/ico_lp"},
      vey_{this, "ranking/my_lp/ico_vey"}, mail_{this, "mail"};
  PrizeRow rewards_{this, "reward/reward{0..4}", "item", "Label", "reward"};
};
const Popup<POPUP_lobby_popup_last_ranking> roundEnd{"POPUP_lobby_popup_last_ranking"};

// --- a season

class POPUP_lobby_popup_ranking_end : public PopupWith<LadderResultArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { OnButton_btn_close(); }, "btn_ok");
    title_->setText(isNormal() ? text::of("ranking_season_end", arg().season)
                               : text::of("rank_newbie_seasonTitle"));
    mail_->setActive(rewards_.show(arg().rewardItem));
    score_->setText(thousands(arg().ladderPoint));
    showPlace(arg(), rank_, rankIcon_);
    grade_.show(arg().grade, subGradeOf(arg()));
  }

 private:
  bool isNormal() { return arg().ladderType == Define::LADDER_TYPE_NORMAL; }

  void OnButton_btn_close() {
    if (!isNormal())
      PopupManager::CloseAndShowPopupEx(&object(), {.popupType = PopupType::RANKING_NEWBIE_INVITE,
                                                    .arg = NewbieInviteArg{arg().isShowRankingPopup}});
    else
      leave(*this, arg().isShowRankingPopup);
  }

  Label title_{this, "title/lb_title"}, rank_{this, "rank/lb_rank"}, score_{this, "lp/lb_score"};
  Bound<widget::Texture> rankIcon_{this, "rank/ico_rank"};
  GradeEmblem grade_{this, "ranking_grade"};
  Part mail_{this, "mail"};
  PrizeRow rewards_{this, "reward/grid/reward{0..4}", "PI_ITEM", "lb_count", "reward/grid"};
};
const Popup<POPUP_lobby_popup_ranking_end> seasonEnd{"POPUP_lobby_popup_ranking_end"};

// A beginner's season is over, and the normal ladder is open.
class POPUP_lobby_popup_ranking_invite : public PopupWith<NewbieInviteArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { leave(*this, arg().isShowRankingPopup); }, "btn_ok");
    mlInviteName_->setText(text::of("ranking_invite", global().OwnerInfo.nickName.str()));
  }

 private:
  Label mlInviteName_{this, "background/lb_info_1"};
};
const Popup<POPUP_lobby_popup_ranking_invite> invite{"POPUP_lobby_popup_ranking_invite"};

// --- a new grade

class POPUP_lobby_popup_ranking_grade : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    backButtonEvent_ =
        BackButtonController::AddComponentEvent(*this, &POPUP_lobby_popup_ranking_grade::leave);
    const int32_t grade = global().gameRecordInfo.ladder_grade;
    const int32_t subGrade = ladder::CurrentLadderSubGrade();
    const std::string name = strings().GetLadderGradeString(grade);
    ladderGrade_.show(grade, subGrade);
    label_->setText(subGrade > 0 ? text::of("rank_up_reward_1", name, subGrade)
                                 : text::of("rank_up_reward", name));
    // The clips count the grades from the lowest up, from 1. The placement has the clip 0.
    const int32_t clip = Define::RANK_LADDER_GROUP_GRADE::RANK_LADDER_GROUP_BATCH - grade;
    start(play("lobby_popup_Ranking_grade_0" + std::to_string(std::clamp(clip, 0, 8))));
  }

 private:
  void leave() { Close(); }
  engine::Routine play(std::string clip) {
    co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), clip);
    Close();
  }

  GradeEmblem ladderGrade_{this, "ranking_grade"};
  Label label_{this, "label_grade"};
};
const Popup<POPUP_lobby_popup_ranking_grade> newGrade{"POPUP_lobby_popup_ranking_grade"};

class POPUP_lobby_popup_geniusrank_immediately_upgrade : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); }, "Anchor/btn_ok");
    lblMessage_->setText(_PopupInfo.message);
    lblOk_->setText(text::of(_PopupInfo.okBtnName));
  }

 private:
  Label lblMessage_{this, "Anchor/set_nick/label"}, lblOk_{this, "Anchor/btn_ok/label"};
};
const Popup<POPUP_lobby_popup_geniusrank_immediately_upgrade> notice{
    "POPUP_lobby_popup_geniusrank_immediately_upgrade"};

// --- a season of the hardcore mode

class POPUP_hardcore_ranking_popup_reward_result : public PopupWith<P_GC_HARDCORE_REWARD> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { OnButton_btn_close(); }, "btn_ok");
    const int64_t rank = arg().rank;
    medal_->setActive(util::hasMedal(rank));
    if (medal_->active()) util::SetHardcoreRankIco(picture_, rank);
    rank_->setText(rankText());
    score_->setText(text::format("{0:N0}", arg().score));
    const auto won = prizes();
    mail_->setActive(rewards_.show(won));
    for (size_t i = 0; i < won.size(); ++i)
      names_[i]->setText(strings().GetItemTypeOriginalName(won[i].reward_ItemType, won[i].reward_iteminfoID));
  }

 private:
  std::array<REWARD_ITEM_INFO, 5> prizes() {
    std::array<REWARD_ITEM_INFO, 5> all;
    for (size_t i = 0; i < all.size(); ++i) {
      const USER_MAIL_INFO& mail = arg().userMailInfo[i];
      if (mail.itemType > 0) all[i] = items::rewardOf(mail);
    }
    return all;
  }

  // The last bracket has no end: everybody in it sees its first rank.
  std::string rankText() {
    const int32_t last = ladder::hardcoreRankLimit(arg().season, 0);
    if (last < 1 || arg().rank < last) return text::of("s2687", arg().rank);
    return text::of("s1853", text::of("s2687", last));
  }

  // The popups of the lobby's start wait for it.
  void OnButton_btn_close() {
    hardcore().IsWaitHardcoreReward = false;
    Close();
  }

  Part medal_{this, "rank/bg"}, mail_{this, "mail"};
  Bound<widget::Texture> picture_{this, "rank/bg/img"};
  Label rank_{this, "rank/num"}, score_{this, "point/label"};
  PrizeRow rewards_{this, "Grid/reward{1..5}", "ico", "item_count/label", "Grid"};
  BoundList<widget::Label> names_{this, "Grid/reward{1..5}/title/Label"};
};
const Popup<POPUP_hardcore_ranking_popup_reward_result> hardcoreEnd{
    "POPUP_hardcore_ranking_popup_reward_result"};

}  // namespace
