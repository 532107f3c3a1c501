// The way into the world run: the season, what the player has left for today, its rewards and its ranking.
#include "app/claimed_in_time.h"
#include "app/game_global.h"
#include "app/rank_requests.h"
#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "lobby/lobby_feeds.h"
#include "modes/world_run/hud/reward_cells.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "net/game/network_manager.h"
#include "net/game/wire.h"
#include "rules/worn_decorations.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/empty_mark.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/told_once.h"
#include "ui/wait_lock.h"
#include "widgets/grid.h"

namespace {

using EState = WorldRunManager::EState;
using items::Part;
using Label = Bound<widget::Label>;

std::string timeText(int64_t seconds) { return strings().TimeToStr(seconds, false); }

// --- the ranking

class lobby_popup_run_rank : public ListRow<UserInfo> {
 public:
  // The line marks the player's own row, so it is switched off for rows of the list.
  void Show(const UserInfo& user) override {
    ITEM_UserPic::at(*picture_).Refresh(user);
    show(user.nickname, util::guildNameOf(user), user.score, user._userkey64);
    line_->setActive(false);
  }

  // Fills the same row from the player's own data. A clear stage below zero is shown as floor 0.
  void Initialize_Owner() {
    const USER_INFO& own = global().OwnerInfo;
    ITEM_UserPic::at(*picture_).Refresh(own.accountSeq, own.mcc,
                                        ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
    show(own.nickName.str(), own.guildName.str(), std::max(worldRun().userWorldRunInfo.GetClearStage(), 0),
         global().account_Seq);
    line_->setActive(true);
  }

 private:
  // The rank is looked up by account and not taken from the row's position, so the player's own
  // row and the list read it from the same place.
  void show(const std::string& name, const std::string& guild, int64_t score, int64_t accountSeq) {
    lb_name_->setText(name);
    lb_guild_->setText(guild);
    lb_score_->setText(text::of("worldrun_floor_number", score));
    run::showRank(*ico_rank_, *lb_rank_, worldRun().userWorldRunRankInfo.GetRank(accountSeq));
  }

  Label lb_name_{this, "league_bset/lb_name"}, lb_guild_{this, "league_bset/lb_guild"},
      lb_score_{this, "league_bset/lb_score"}, lb_rank_{this, "grade_best/lb_rank"};
  Bound<widget::Texture> ico_rank_{this, "grade_best/ico_rank"};
  Part picture_{this, "PI_IMG"}, line_{this, "bg/line"};
};
const TemplateClass<lobby_popup_run_rank> rankRow{"lobby_popup_run_rank", "LOBBY_POPUP_RUN_RANK"};

// --- the popup

class POPUP_lobby_popup_run : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { OnButton_btn_close(); });
    items::onTap(*btn_reward_view_, *this, [this] { open({.popupType = PopupType::RUN_POPUP_REWARD_INFO}); });
    items::onTap(*btn_guide_, *this, [this] { open({.popupType = PopupType::LOBBY_POPUP_RUN_GUIDE}); });
    items::onTap(*btn_start_, *this, [this] { start(OnButton_btn_start()); });
    followPower();

    EmptyMark::of(*lb_none_ranking_).isKnown = [] { return worldRun().userWorldRunRankInfo.isKnown; };
    const auto phase = [] { return worldRun().userWorldRunScheduleInfo.GetStateAndRemainTime(); };
    // Has to come before showSeason, which reads the currentScheduleState_ that is set here.
    showPhase(phase());
    // The watched value includes the remaining time, so showPhase runs again as the time counts
    // down and not just when the phase changes.
    listen(engine::whenChanged(phase), &POPUP_lobby_popup_run::showPhase);
    showSeason();
    listen(ownRun().OnRefresh, &POPUP_lobby_popup_run::showSeason);
    listen(worldRun().userWorldRunRankInfo.told, &POPUP_lobby_popup_run::showSeason);
  }

 private:
  // Shows the time until the next power, while there is none.
  void followPower() {
    // The time is 0 while there is power, so the label is then rewritten only when the power
    // changes. Power 2 gives (2, 0); with power 0 and 90 seconds left the value is (0, 90), then
    // (0, 89) and so on.
    listen(engine::whenChanged([] {
             const int32_t power = ownRun().powerCount;
             return std::pair(power, power < 1 ? worldRun().GetPowerChargeRemainTime() : 0);
           }),
           [this](const std::pair<int32_t, int64_t>& now) {
             const auto& [power, left] = now;
             life_->setFontSize(power < 1 ? 22 : 27);
             // The remaining time is kept from going below zero, as the next power may be told a
             // little after it is due.
             life_->setText(power < 1 ? timeText(std::max<int64_t>(left, 0))
                                      : text::of("worldrun_have_power", power, run::mostPower()));
           });
  }

  // The season may be told late. A phase that ends closes the popup.
  void showPhase(const std::pair<EState, int64_t>& running) {
    // Holds text ids: the running time, the toast when the phase ends, and the line shown in place
    // of the start button. Game has no such line because label_end_ is hidden during it.
    struct Phase {
      const char *time, *ended, *wait;
    };
    static const std::map<EState, Phase> phases{
        {EState::Game, {"worldrun_game_endtime", "worldrun_game_end", nullptr}},
        {EState::Cool, {"worldrun_game_cooltime", "worldrun_game_cooltime_end", "worldrun_outgame_wait"}},
        {EState::Reward, {"worldrun_reward_endtime", "worldrun_reward_end", "worldrun_outgame_end"}},
    };
    // A popup that is already closed must not show the toast or close again.
    if (!isOpen()) return;
    const auto& [state, left] = running;
    const auto before = phases.find(currentScheduleState_), phase = phases.find(state);
    // A change from Game to Cool shows the end of Game and closes the popup. currentScheduleState_
    // begins as End, which is not in the map, so the first phase to be told is not mistaken for a
    // change and is simply shown.
    if (before != phases.end() && before != phase) {
      PopupManager::ShowToastID(before->second.ended);
      return OnButton_btn_close();
    }
    currentScheduleState_ = state;
    btn_start_->setActive(state == EState::Game);
    label_end_->object().setActive(state != EState::Game);
    lb_time_->object().setActive(phase != phases.end());
    const bool isBetween = USER_WORLD_RUN_SCHEDULE_INFO_RX::IsKnown();  // the phases may leave a gap
    // Tells a gap between two phases from a schedule that has not been received yet, which shows
    // as loading.
    if (phase == phases.end())
      return label_end_->setText(text::of(isBetween ? "worldrun_outgame_wait" : "loading"));
    lb_time_->setText(text::of(phase->second.time, timeText(left)));
    if (phase->second.wait) label_end_->setText(text::of(phase->second.wait));
    // True only when a phase is first shown, so the ranking is not requested again with each tick
    // of the time.
    if (before != phase) askForRanking();
  }

  // --- what the season pays so far

  void showSeason() {
    card_->setText(text::of("worldrun_have_card", std::ssize(ownRun().cardRunDatas)));
    // In the Reward phase the ranking is shown even to a player who has cleared nothing; the
    // reward and stage boxes still depend on a cleared stage.
    const bool hasCleared = ownRun().GetClearStage() > 0, isPaid = currentScheduleState_ == EState::Reward;
    nothingCleared_->setActive(!hasCleared);
    reward_info_->setActive(hasCleared);
    stage_info_->setActive(hasCleared);
    const bool showsRanking = hasCleared || isPaid;
    guide_->setActive(!showsRanking);
    ranking_->setActive(showsRanking);
    tab_->setActive(showsRanking);
    if (hasCleared) Refresh_Reward();
    if (showsRanking) Refresh_Rank();
  }

  // Its service may hang, and nobody needs it to run.
  static void askForRanking() {
    // The answer is stored in worldRun and the handler captures nothing of the popup, so it may
    // arrive after the popup has closed. A failed request leaves the earlier ranking in place.
    web::send(PacketSendGetWorldRunRankListPacket{.season = USER_WORLD_RUN_SCHEDULE_INFO_RX::info().season},
              web::unlocked, [](const auto& ranking) {
                if (ranking) worldRun().userWorldRunRankInfo.Initialize(ranking->seasonRankInfo);
              });
  }

  // A rank below 1 means that the player has none: the condition for a rank then takes the place
  // of the rank rewards. Stage rewards are filled independently of that, and only if the table has
  // a row for the cleared stage.
  void Refresh_Reward() {
    if (const auto* row = tables().FindStageRewardRunInfo(ownRun().GetClearStage()))
      run::showRewards(*stageRewards_, row->rewardItemInfos);

    const int32_t rank = worldRun().userWorldRunRankInfo.MyRank();
    rankRewards_->object().setActive(rank > 0);
    reward_empty_->object().setActive(rank < 1);
    label_title_->setActive(true);
    if (rank < 1)
      reward_empty_->setText(run::rankCondition());
    else if (const auto* row = tables().FindRankRewardRunInfo(rank))
      run::showRewards(*rankRewards_, row->rewardItemInfos);
  }

  void Refresh_Rank() {
    // The own row stands outside the list, so it is filled even when the list is empty.
    my_->getOrAdd<lobby_popup_run_rank>().Initialize_Owner();
    const std::vector<UserInfo>& users = worldRun().userWorldRunRankInfo.info.lstUserInfo;
    rows_.update(users);
    lb_none_ranking_->setActive(users.empty());
  }

  // --- the start

  // Neither cards nor power, and all adverts for power have been watched.
  static bool cannotRun() {
    // One card or one power is enough to run. With neither, a remaining advert view still gives
    // false, since it can bring power; without a table row for the advert the answer is true.
    if (!ownRun().cardRunDatas.empty() || ownRun().powerCount >= 1) return false;
    constexpr int32_t advert = ADVERTISING_TYPE::AD_WORLD_RUN_POWER;
    const ADS_INFO* row = tables().GetAdsInfo(advert);
    if (!row) return true;
    return viewsOf(row).left() < 1 && row->IsOpen(now());
  }

  engine::Routine OnButton_btn_start() {
    // Only a warning: the player may confirm and start all the same.
    if (cannotRun() && !co_await confirm(text::of("worldrun_enter_daily_play_end"))) co_return;
    // Taken after the question, which needs the player's input, and held until the routine ends.
    const WaitLock lock;
    const auto started = co_await reply<P_GC_WORLD_RUN_START>(NetworkProcess::Send_P_CG_WORLD_RUN_START());
    if (!started) co_return;
    // The run's data is stored before the scene changes, so that it is in place when the run's
    // scene starts. Without an answer the method has already returned and the popup stays open.
    worldRun().userWorldRunInfo.Initialize(started->worldRunData);
    global().ChangeScene(GameGlobal::SCENE::SCENE_RUN);
    PopupManager::ClosePopupExImmediately(&object());
  }

  void OnButton_btn_close() { Close(); }

  EState currentScheduleState_ = EState::End;
  Label life_{this, "life/count"}, card_{this, "card/count"}, lb_time_{this, "lb_time"},
      label_end_{this, "label_end"}, reward_empty_{this, "info/reward_info/reward_empty"};
  Part btn_start_{this, "btn_start"}, btn_guide_{this, "grade_info/btn_guide"},
      btn_reward_view_{this, "info/reward_info/btn_reward_view"}, nothingCleared_{this, "info/label_empty"},
      reward_info_{this, "info/reward_info"}, stage_info_{this, "info/stage_info"},
      label_title_{this, "info/reward_info/label_title"}, guide_{this, "guide"}, ranking_{this, "ranking"},
      tab_{this, "tab"}, my_{this, "ranking/list/LOBBY_POPUP_RUN_RANK_MY"},
      lb_none_ranking_{this, "ranking/lb_none_ranking"};
  Bound<widget::Grid> stageRewards_{this, "info/stage_info/reward"},
      rankRewards_{this, "info/reward_info/reward"};
  Rows<lobby_popup_run_rank> rows_{this, "ranking/Scroll View", "Prefab/Run/UI/LOBBY_POPUP_RUN_RANK"};
};
const Popup<POPUP_lobby_popup_run> entry{"POPUP_lobby_popup_run"};

struct POPUP_lobby_popup_run_guide : POPUP_GuideBase {};
const Popup<POPUP_lobby_popup_run_guide> guide{"POPUP_lobby_popup_run_guide"};

// --- the lobby's button

void openEntry() {
  if (global().isIn(GameGlobal::SCENE::SCENE_LOBBY))  // a call to a match may have led away meanwhile
    PopupManager::ShowPopupEx({.popupType = PopupType::LOBBY_POPUP_RUN});
}

// Asked both by the timed claim and by enter, so the two agree on when a season is to be paid.
bool isRewardDue() {
  return worldRun().isUnpaid() && worldRun().userWorldRunScheduleInfo.eCurrentState() == EState::Reward;
}

// Nothing is shown without a ranked reward unless the stage is above 1: rank 0 with stage 1 gives
// no popup, rank 0 with stage 2 does, and so does stage 1 with a rank that has a table row.
const ToldOnce paid{[](const P_GC_WORLD_RUN_REWARD& told) -> std::optional<PopupInfo> {
  const bool isRanked = told.rank > 0 && tables().FindRankRewardRunInfo(told.rank);
  if (!isRanked && told.info.stage <= 1) return {};
  return PopupInfo{.popupType = PopupType::RUN_POPUP_REWARD_RESULT, .arg = told};
}};
const TimedRecord reward = claimedInTime<isRewardDue, [] { NetworkProcess::Send_P_CG_WORLD_RUN_REWARD(); }>();

// A season that has ended is paid first.
engine::Routine enter() {
  if (isRewardDue()) {
    engine::setCause(engine::Cause::program);  // nobody has asked for it, so it may hang
    co_await reply<P_GC_WORLD_RUN_REWARD>(NetworkProcess::Send_P_CG_WORLD_RUN_REWARD());
    // A lost connection ends the entry here. If the claim fails for another reason, the entry
    // still opens.
    if (!net::isConnected()) co_return;
    // Waits for the player to close the reward result, so that the entry does not open over it. If
    // no result is on show, the wait has nothing to hold it up.
    co_await engine::until([] { return !PopupManager::GetPopupRoot(PopupType::RUN_POPUP_REWARD_RESULT); });
  }
  openEntry();
}

// The routine is started free because no component stands behind this button to own it; openEntry
// therefore checks the scene itself.
const LobbyButton button{LobbyPlace::menu,
                         "Btn/btn_worldrun",
                         {.open = [] { engine::startFree(enter(), "world run"); },
                          .isMarked = marked(Mark::worldRun),
                          .isShown = [] { return worldRun().userWorldRunScheduleInfo.CanShowWorldRun(); }}};

}  // namespace
