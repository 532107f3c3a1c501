// The gambler season: the player's level with what it brings, and the season's three rankings.
#include "app/gambler_season.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/rank_requests.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/icons/alltype_icon.h"
#include "items/player_display.h"
#include "lobby/lobby_feeds.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "rules/worn_decorations.h"
#include "society/rankings/ranking_rows.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Kind = Define::GAMBLE_RANK_TYPE;

constexpr int32_t kinds = 3, unknownHour = -1;

const USER_GAMBLER_INFO& gambler() { return holdings().GamblerInfo; }
GamblerSeasonInfo& season() { return gameState<GamblerSeasonInfo>(); }
std::string levelText(int32_t level) { return "Lv " + std::to_string(level); }

const net::OnMessage levelRose{[](const P_GC_USER_GAMBLER_LEVEL_UP& told) {
  lobbyFeeds().gamblerLevelUp = told.level;
  holdings().GamblerInfo = told.userGamblerInfo;
}};

const net::OnMessage standing{[](const P_GC_USER_GAMBLER_INFO& told) {
  if (global().IsOwner(told.accountSeq)) holdings().GamblerInfo = told.userGamblerInfo;
  for (const auto& seat : global().Users)
    if (seat && seat->_userInfo->accountSeq == told.accountSeq) {
      seat->_gamblerInfo = told.userGamblerInfo;
      break;
    }
}};

// --- a player in one of the rankings

struct SeasonEntry {
  UserInfo user;
  int32_t kind = Kind::EXP;
};

class ITEM_lobby_popup_season_achievement : public ListRow<SeasonEntry> {
 public:
  void Show(const SeasonEntry& entry) override {
    player_.show(entry.user);
    goVey_->setActive(entry.kind == Kind::VEY);
    lblWinStreak_->object().setActive(entry.kind == Kind::CONTINOUS_WIN_MAX_COUNT);
    lblLevel_->object().setActive(entry.kind == Kind::EXP);
    const int64_t score = entry.user.score;
    lblVey_->setText(StringManager::GetStringFromMoney(score));
    lblWinStreak_->setText(text::of("WinningStreak_Win", score));
    lblLevel_->setText(levelText(tables().ExpToUserGamblerLevel(score)));
    util::SetRank(*goRank_, index() + 1);
  }

 private:
  RankedPlayer player_{this};
  Part goVey_{this, "vey"}, goRank_{this, "grade"};
  Label lblVey_{this, "vey/lb_vey"}, lblWinStreak_{this, "lb_score"}, lblLevel_{this, "lb_lv"};
};
const TemplateClass<ITEM_lobby_popup_season_achievement> row{"ITEM_lobby_popup_season_achievement",
                                                             "LOBBY_POPUP_SEASON_ACHIEVEMENT_LIST"};

// --- the rankings

class POPUP_lobby_popup_season_achievement : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  using List = Rows<ITEM_lobby_popup_season_achievement>;

  engine::Routine Show();
  static engine::Task<int32_t> RequestSeasonInfo(int32_t kind);
  void SetTab(int32_t kind);
  void SetMyInfo(int32_t kind);
  void SetRankList(int32_t kind);
  void OnButton_btn_myrank_view();

  Tabs<int32_t> tabs_{this,
                      {{Kind::EXP, "tab/level", "ranking/list_level"},
                       {Kind::CONTINOUS_WIN_MAX_COUNT, "tab/best", "ranking/list_best"},
                       {Kind::VEY, "tab/vey", "ranking/list_vey"}}};
  static constexpr const char* rowTemplate = "Prefab/LOBBY_POPUP_SEASON_ACHIEVEMENT_LIST";
  List levels_{this, "ranking/list_level/Scroll View", rowTemplate},
      streaks_{this, "ranking/list_best/Scroll View", rowTemplate},
      vey_{this, "ranking/list_vey/Scroll View", rowTemplate};
  List* const lists_[kinds] = {&levels_, &streaks_, &vey_};
  std::array<bool, kinds> isFilled_{};

  Part goNoneRank_{this, "ranking/rank_list_my/none_rank"},
      goRank_{this, "ranking/rank_list_my/grade/grade_best"},
      itemUserPic_{this, "ranking/rank_list_my/PI_IMG"}, goGamblerLevel_{this, "ranking/rank_list_my/level"},
      goVey_{this, "ranking/rank_list_my/vey"}, goWinStreak_{this, "ranking/rank_list_my/best"},
      goEmpty_{this, "ranking/error_network"}, myRank_{this, "ranking/rank_list_my/btn_myrank_view"},
      info_{this, "btn_info"};
  Label lblNickName_{this, "ranking/rank_list_my/lb_name"},
      lblGuildName_{this, "ranking/rank_list_my/lb_guild"},
      lblGamblerLevel_{this, "ranking/rank_list_my/level/lb_level"},
      lblVey_{this, "ranking/rank_list_my/vey/lb_score"},
      lblWinStreak_{this, "ranking/rank_list_my/best/lb_level"};
};
const Popup<POPUP_lobby_popup_season_achievement> rankings{"POPUP_lobby_popup_season_achievement"};

void POPUP_lobby_popup_season_achievement::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  items::onTap(*info_, *this, [this] { open({.popupType = PopupType::SEASON_RANKING_GUIDE}); });
  items::onTap(*myRank_, *this, [this] { OnButton_btn_myrank_view(); });
  items::hide(goGamblerLevel_, goVey_, goWinStreak_, goEmpty_);
  tabs_.opened = [this](int32_t kind) {
    SetMyInfo(kind);
    SetRankList(kind);
  };

  ITEM_UserPic::at(*itemUserPic_)
      .Refresh(global().account_Seq, global().OwnerInfo.mcc, ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
  lblNickName_->setUseArial(true);
  lblNickName_->setText(global().OwnerInfo.nickName.str());
  lblGuildName_->setText(global().OwnerInfo.guildName.str());
  start(Show());
}

// The service counts anew every hour, so all that is of one hour is asked for only once.
engine::Routine POPUP_lobby_popup_season_achievement::Show() {
  const int32_t hour = TimeManager::ToCalendarTime(now()).hour;
  if (season().seasonInfoRefreshHour != hour || now() - season().seasonInfoAskedAt >= TimeManager::HOUR_SEC) {
    season().seasonInfoAskedAt = now();
    int32_t counted = hour;
    for (int32_t kind = 1; kind <= kinds; ++kind) {
      const int32_t countedAt = co_await RequestSeasonInfo(kind);
      counted = kind == 1 || countedAt == counted ? countedAt : unknownHour;
    }
    season().seasonInfoRefreshHour = counted;
  }
  tabs_.open(std::clamp(tables().GetUiDefineValue(UIDefine::SHOW_SEASON_POPUP_TAB), 1, kinds));
}

// Answers the hour in which it was counted.
engine::Task<int32_t> POPUP_lobby_popup_season_achievement::RequestSeasonInfo(int32_t kind) {
  const auto reply = co_await web::send(
      PacketSendGetGamblerRankListPacket{.rankType = kind, .userKey = global().account_Seq}, web::locked);
  if (!reply) co_return unknownHour;
  const SeasonRankInfo& told = reply->seasonRankInfo;
  const WeekMyInfo& own = told.myInfo[kind - 1];
  season().myInfo[kind - 1].reset();
  if (own.rankParsed) season().myInfo[kind - 1] = {own.rank, own.rankpoint};
  season().listSeasonInfo[kind - 1] = told.lstUserInfo;
  co_return told.updateHour;
}

void POPUP_lobby_popup_season_achievement::SetMyInfo(int32_t kind) {
  goGamblerLevel_->setActive(kind == Kind::EXP);
  goVey_->setActive(kind == Kind::VEY);
  goWinStreak_->setActive(kind == Kind::CONTINOUS_WIN_MAX_COUNT);
  lblGamblerLevel_->setText(levelText(tables().ExpToUserGamblerLevel(gambler().gamblerExp)));
  lblWinStreak_->setText(text::of("WinningStreak_Win", gambler().gamblerContinuosWinMaxCount));
  lblVey_->setText(StringManager::GetStringFromMoney(gambler().gamblerAccumulateVey));
  const auto& own = season().myInfo[kind - 1];
  goNoneRank_->setActive(!own);
  goRank_->setActive(own.has_value());
  util::SetRank(*goRank_, own ? own->rank : -1);
}

void POPUP_lobby_popup_season_achievement::SetRankList(int32_t kind) {
  const auto& users = season().listSeasonInfo[kind - 1];
  goEmpty_->setActive(!users || users->empty());
  if (std::exchange(isFilled_[kind - 1], true)) return;
  std::vector<SeasonEntry> all;
  if (users)
    for (const UserInfo& user : *users) all.push_back({user, kind});
  lists_[kind - 1]->set(std::move(all));
}

void POPUP_lobby_popup_season_achievement::OnButton_btn_myrank_view() {
  if (tabs_.current() < 1) return;  // still loading
  List& list = *lists_[tabs_.current() - 1];
  const auto place =
      list.find([](const SeasonEntry& entry) { return global().IsOwner(entry.user.userkey()); });
  if (!place) return PopupManager::ShowToastID("gambler_Ranking_List_error_01");
  list.scrollTo(*place, UIGridReuse::CENTER, true);
}

// --- the level

class POPUP_lobby_popup_season_level : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { start(Show(false), "Show"); }, "AnchorTopLeft/season_lv/btn_close");
    items::onTap(*achievement_, *this, [this] { open({.popupType = PopupType::SEASON_ACHIEVEMENT}); });
    items::onTap(*guide_, *this, [this] { open({.popupType = PopupType::SEASON_LEVEL_GUIDE}); });
    SetInfo();
    start(Show(true), "Show");
  }

 private:
  void SetInfo();
  std::string buffs(const GAMBLER_INFO& level) const;

  engine::Routine Show(bool isShow) {
    co_await playHeld(*panel_, isShow ? "season_level_open" : "season_level_close");
    if (!isShow) Close();
  }

  Part panel_{this, "AnchorTopLeft/season_lv"},
      icon_{this, "AnchorTopLeft/season_lv/tooltip/contents/item/PI_ICON"},
      achievement_{this, "AnchorTopLeft/season_lv/tooltip/contents/btn_achievement"},
      guide_{this, "AnchorTopLeft/season_lv/title/table/btn_info"};
  Label uiLabelSeasonName_{this, "AnchorTopLeft/season_lv/title/table/lb_season"},
      uiLabelGamblerLevel_{this, "AnchorTopLeft/season_lv/title/table/lb_lv"},
      uiLabelCurrentBuffDesc_{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_buff"},
      uiLabelNextLevel_{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_next_lv"},
      uiLabelNextLevelUpReward_{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_reward"},
      uiExpLabel_{this, "AnchorTopLeft/season_lv/title/exp_gauge/label"};
  Bound<widget::ProgressBar> uiProgressBarExp_{this, "AnchorTopLeft/season_lv/title/exp_gauge"};
};
const Popup<POPUP_lobby_popup_season_level> level{"POPUP_lobby_popup_season_level"};

std::string POPUP_lobby_popup_season_level::buffs(const GAMBLER_INFO& level) const {
  std::string lines;
  for (const auto& buff : level.sysDataInfo) {
    if (buff.sysType <= 0) continue;
    if (!lines.empty()) lines += '\n';
    lines += text::of("SYS_BUFF_TYPE_" + std::to_string(buff.sysType), buff.sysValue);
  }
  return lines.empty() ? "-" : lines;
}

void POPUP_lobby_popup_season_level::SetInfo() {
  const int64_t exp = gambler().gamblerExp;
  const int32_t reached = tables().ExpToUserGamblerLevel(exp);
  const GAMBLER_INFO* present = tables().GetUserGamblerInfo(reached);
  uiLabelSeasonName_->setText(text::of("GAMBLER_SEASON"));
  uiLabelGamblerLevel_->setText(levelText(reached));
  uiLabelCurrentBuffDesc_->setText(present ? buffs(*present) : "-");

  const GAMBLER_INFO* paid = tables().GetNextUserGamblerInfo(exp);
  uiLabelNextLevel_->setText(
      paid ? text::of("gambler_LV_rewardInfo", tables().ExpToUserGamblerLevel(paid->limitExp)) : "-");
  uiLabelNextLevelUpReward_->setText(paid ? strings().GetItemCountString(paid->rewardItemInfo, false) : "-");
  icon_->setActive(paid != nullptr);
  if (paid) ITEM_alltype_icon::at(*icon_).Initialize(paid->rewardItemInfo);

  const GAMBLER_INFO* next = tables().GetUserGamblerInfo(reached + 1);
  const bool isGrowing = present && next && next->limitExp > present->limitExp;
  if (!isGrowing) {
    uiProgressBarExp_->setValue(1);
    return uiExpLabel_->setText("100");
  }
  const int64_t gained = exp - present->limitExp, needed = next->limitExp - present->limitExp;
  uiProgressBarExp_->setValue(float(double(gained) / double(needed)));
  uiExpLabel_->setText(text::format("{0}%", (gained * 100 + needed - 1) / needed));
}

struct POPUP_lobby_popup_season_achievement_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_season_achievement_guide> rankingGuide{
    "POPUP_lobby_popup_season_achievement_guide"};
struct POPUP_lobby_popup_season_level_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_season_level_guide> levelGuide{"POPUP_lobby_popup_season_level_guide"};

}  // namespace
