// The gambler season: the player's level with what it brings, and the season's three rankings.
#include "app/gambler_season.h"
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/rank_requests.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/player_display.h"
#include "society/rankings/ranking_rows.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "widgets/progress_bar.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using Kind = Define::GAMBLE_RANK_TYPE;

constexpr int32_t kinds = 3;

const DataManager& tables() { return DataManager::get(); }
const USER_GAMBLER_INFO& gambler() { return holdings().GamblerInfo; }
GamblerSeasonInfo& season() { return gameState<GamblerSeasonInfo>(); }
std::string levelText(int32_t level) { return "Lv " + std::to_string(level); }

// --- a player in one of the rankings

struct SeasonEntry {
  UserInfo user;
  int32_t kind = Kind::EXP;
};

class ITEM_lobby_popup_season_achievement : public ListRow<SeasonEntry> {
 public:
  void Show(const SeasonEntry& entry) override {
    player_.show(entry.user);
    _goVey->setActive(entry.kind == Kind::VEY);
    _lblWinStreak->object().setActive(entry.kind == Kind::CONTINOUS_WIN_MAX_COUNT);
    _lblLevel->object().setActive(entry.kind == Kind::EXP);
    const int64_t score = entry.user.score;
    _lblVey->setText(StringManager::GetStringFromMoney(score));
    _lblWinStreak->setText(text::of("WinningStreak_Win", score));
    _lblLevel->setText(levelText(tables().ExpToUserGamblerLevel(score)));
    util::SetRank(*_goRank, index() + 1);
  }

 private:
  RankedPlayer player_{this};
  Part _goVey{this, "vey"}, _goRank{this, "grade"};
  Label _lblVey{this, "vey/lb_vey"}, _lblWinStreak{this, "lb_score"}, _lblLevel{this, "lb_lv"};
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
  static engine::Task<bool> RequestSeasonInfo(int32_t kind);
  void SetTab(int32_t kind);
  void SetMyInfo(int32_t kind);
  void SetRankList(int32_t kind);
  void OnButton_btn_myrank_view();

  Tabs<int32_t> btnTabs{this,
                        {{Kind::EXP, "tab/level", "ranking/list_level"},
                         {Kind::CONTINOUS_WIN_MAX_COUNT, "tab/best", "ranking/list_best"},
                         {Kind::VEY, "tab/vey", "ranking/list_vey"}}};
  static constexpr const char* rowTemplate = "Prefab/LOBBY_POPUP_SEASON_ACHIEVEMENT_LIST";
  List levels_{this, "ranking/list_level/Scroll View", rowTemplate},
      streaks_{this, "ranking/list_best/Scroll View", rowTemplate},
      vey_{this, "ranking/list_vey/Scroll View", rowTemplate};
  List* const lists_[kinds] = {&levels_, &streaks_, &vey_};
  std::array<bool, kinds> isFilled_{};

  Part _goNoneRank{this, "ranking/rank_list_my/none_rank"},
      _goRank{this, "ranking/rank_list_my/grade/grade_best"},
      _itemUserPic{this, "ranking/rank_list_my/PI_IMG"}, _goGamblerLevel{this, "ranking/rank_list_my/level"},
      _goVey{this, "ranking/rank_list_my/vey"}, _goWinStreak{this, "ranking/rank_list_my/best"},
      _goEmpty{this, "ranking/error_network"}, myRank_{this, "ranking/rank_list_my/btn_myrank_view"},
      info_{this, "btn_info"};
  Label _lblNickName{this, "ranking/rank_list_my/lb_name"},
      _lblGuildName{this, "ranking/rank_list_my/lb_guild"},
      _lblGamblerLevel{this, "ranking/rank_list_my/level/lb_level"},
      _lblVey{this, "ranking/rank_list_my/vey/lb_score"},
      _lblWinStreak{this, "ranking/rank_list_my/best/lb_level"};
};
const Popup<POPUP_lobby_popup_season_achievement> rankings{"POPUP_lobby_popup_season_achievement"};

void POPUP_lobby_popup_season_achievement::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  items::onTap(*info_, *this, [this] { open({.popupType = PopupType::SEASON_RANKING_GUIDE}); });
  items::onTap(*myRank_, *this, [this] { OnButton_btn_myrank_view(); });
  items::hide(_goGamblerLevel, _goVey, _goWinStreak, _goEmpty);
  btnTabs.opened = [this](int32_t kind) { SetMyInfo(kind), SetRankList(kind); };

  const GameGlobal& global = GameGlobal::Instance();
  ITEM_UserPic& picture = items::placed<ITEM_UserPic>(*_itemUserPic, "Prefab/ITEM_USER_PIC");
  picture.Initialize();
  picture.Refresh(global.account_Seq, global.OwnerInfo.mcc,
                  global.EquipInfo.decoEquipInfo.ids[Define::DECO_TYPE::PIN_BUTTON - 1]);
  _lblNickName->setUseArial(true);
  _lblNickName->setText(global.OwnerInfo.nickName.str());
  _lblGuildName->setText(global.OwnerInfo.guildName.str());
  start(Show());
}

// The service counts anew every hour; what it has told in this one still holds.
engine::Routine POPUP_lobby_popup_season_achievement::Show() {
  const int32_t hour = TimeManager::ToCalendarTime(TimeManager::GetCurrentUTCTime()).hour;
  if (season().seasonInfoRefreshHour != hour) {
    bool isComplete = true;
    for (int32_t kind = 1; kind <= kinds; ++kind) isComplete &= co_await RequestSeasonInfo(kind);
    if (!isComplete) season().seasonInfoRefreshHour = -1;
  }
  btnTabs.open(std::clamp(tables().GetUiDefineValue(UIDefine::SHOW_SEASON_POPUP_TAB), 1, kinds));
}

engine::Task<bool> POPUP_lobby_popup_season_achievement::RequestSeasonInfo(int32_t kind) {
  const auto reply = co_await WebNetworkMgr::SendGetGamblerRankListPacket(
      {}, kind, GameGlobal::Instance().account_Seq, web::locked);
  if (!reply) co_return false;
  const SeasonRankInfo& told = reply->seasonRankInfo;
  const WeekMyInfo& own = told.myInfo[kind - 1];
  season().myInfo[kind - 1].reset();
  if (own.rankParsed) season().myInfo[kind - 1] = {own.rank, own.rankpoint};
  season().listSeasonInfo[kind - 1] = told.lstUserInfo;
  season().seasonInfoRefreshHour = told.updateHour;
  co_return true;
}

void POPUP_lobby_popup_season_achievement::SetMyInfo(int32_t kind) {
  _goGamblerLevel->setActive(kind == Kind::EXP), _goVey->setActive(kind == Kind::VEY);
  _goWinStreak->setActive(kind == Kind::CONTINOUS_WIN_MAX_COUNT);
  _lblGamblerLevel->setText(levelText(tables().ExpToUserGamblerLevel(gambler().gamblerExp)));
  _lblWinStreak->setText(text::of("WinningStreak_Win", gambler().gamblerContinuosWinMaxCount));
  _lblVey->setText(StringManager::GetStringFromMoney(gambler().gamblerAccumulateVey));
  const auto& own = season().myInfo[kind - 1];
  _goNoneRank->setActive(!own), _goRank->setActive(own.has_value());
  util::SetRank(*_goRank, own ? own->rank : -1);
}

void POPUP_lobby_popup_season_achievement::SetRankList(int32_t kind) {
  const auto& users = season().listSeasonInfo[kind - 1];
  _goEmpty->setActive(!users || users->empty());
  if (std::exchange(isFilled_[kind - 1], true)) return;
  std::vector<SeasonEntry> all;
  if (users)
    for (const UserInfo& user : *users) all.push_back({user, kind});
  lists_[kind - 1]->set(std::move(all));
}

void POPUP_lobby_popup_season_achievement::OnButton_btn_myrank_view() {
  if (btnTabs.current() < 1) return;  // still loading
  List& list = *lists_[btnTabs.current() - 1];
  const auto place = list.find(
      [](const SeasonEntry& entry) { return GameGlobal::Instance().IsOwner(entry.user.userkey()); });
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
  Label _uiLabelSeasonName{this, "AnchorTopLeft/season_lv/title/table/lb_season"},
      _uiLabelGamblerLevel{this, "AnchorTopLeft/season_lv/title/table/lb_lv"},
      _uiLabelCurrentBuffDesc{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_buff"},
      _uiLabelNextLevel{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_next_lv"},
      _uiLabelNextLevelUpReward{this, "AnchorTopLeft/season_lv/tooltip/contents/lb_reward"},
      _uiExpLabel{this, "AnchorTopLeft/season_lv/title/exp_gauge/label"};
  Bound<widget::ProgressBar> _uiProgressBarExp{this, "AnchorTopLeft/season_lv/title/exp_gauge"};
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
  const GAMBLER_INFO* now = tables().GetUserGamblerInfo(reached);
  _uiLabelSeasonName->setText(text::of("GAMBLER_SEASON"));
  _uiLabelGamblerLevel->setText(levelText(reached));
  _uiLabelCurrentBuffDesc->setText(now ? buffs(*now) : "-");

  const GAMBLER_INFO* paid = tables().GetNextUserGamblerInfo(exp);
  _uiLabelNextLevel->setText(
      paid ? text::of("gambler_LV_rewardInfo", tables().ExpToUserGamblerLevel(paid->limitExp)) : "-");
  _uiLabelNextLevelUpReward->setText(
      paid ? StringManager::Instance().GetItemCountString(paid->rewardItemInfo, false) : "-");
  icon_->setActive(paid != nullptr);
  if (paid) ITEM_alltype_icon::at(*icon_).Initialize(paid->rewardItemInfo);

  const GAMBLER_INFO* next = tables().GetNextUserGamblerLevelInfo(exp);
  const bool isGrowing = now && next && next->limitExp > now->limitExp;
  if (!isGrowing) return _uiProgressBarExp->setValue(1), _uiExpLabel->setText("100");
  const int64_t gained = exp - now->limitExp, needed = next->limitExp - now->limitExp;
  _uiProgressBarExp->setValue(float(double(gained) / double(needed)));
  _uiExpLabel->setText(text::format("{0}%", (gained * 100 + needed - 1) / needed));
}

struct POPUP_lobby_popup_season_achievement_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_season_achievement_guide> rankingGuide{
    "POPUP_lobby_popup_season_achievement_guide"};
struct POPUP_lobby_popup_season_level_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_season_level_guide> levelGuide{"POPUP_lobby_popup_season_level_guide"};

}  // namespace
