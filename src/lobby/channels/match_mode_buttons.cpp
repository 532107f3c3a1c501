#include "lobby/channels/match_mode_buttons.h"

#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/match_entry.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/loadouts/arena_preset.h"
#include "lobby/arena_loadout.h"
#include "lobby/channels/hardcore_invite.h"
#include "lobby/match_setting/match_choice.h"
#include "lobby/match_setting/stakes.h"
#include "missions/tenten/tenten.h"
#include "net/messages/hardcore.h"
#include "net/messages/lobby_events.h"
#include "platform/front/analytics.h"
#include "rules/event_times.h"
#include "rules/hardcore_rules.h"
#include "rules/level_locks.h"
#include "rules/match_settings.h"
#include "rules/war_names.h"
#include "society/rankings/ranking_args.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"
#include "ui/wait_lock.h"

namespace {

using Set = GUIChannelMatchButton_Mode;

const InterleagueManager& war() { return InterleagueManager::instance(); }
const USER_LP_BURNING_INFO& burning() { return lpBurning().UserLpBurningInfo; }
std::string timeUntil(int64_t end) { return util::GetRemainTime(end - now(), "SKILL_EVENT_TIME"); }

void showTenTen(const engine::Object& button) {
  if (const auto icon = button.find("ico_tenten")) icon->setActive(util::IsTenTenEventTime());
}

SELECT_PLAY_TYPE::Type rankedPlay() {
  return util::IsEnableWar() ? util::warPlayType() : SELECT_PLAY_TYPE::MATCH;
}

// While a war is on, its matches stand in place of the ranked ones, with other things to win and to lose.
bool hasKindChanged() {
  const int32_t last = matchEntry().agreed.playType;
  const SELECT_PLAY_TYPE::Type kind = util::selectionOf(last);
  return last != 0 && (isRanked(kind) ? SELECT_PLAY_TYPE::MATCH : kind) != rankedPlay();
}

std::string rankedStake() { return stakeOf(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2); }

std::string_view warComesKey() {
  switch (war()._warMode) {
    case war_mode::SINGLE:
    case war_mode::SINGLE_RESTRICT:
      return "war_matching_wait";
    case war_mode::FACTION_BATTLE:
      return "war_fb_matching_wait";
    case war_mode::MATCHUP_ARENA:
      return "matchup_arena_ready_button";
    default:
      return {};
  }
}

}  // namespace

// --- a set

void Set::InitComponent() {
  for (engine::Object* button : {&*btnGenius_, &*btnNationalWar_, &*btnLp_}) {
    showTenTen(*button);
    items::onTap(*button, *this, [this] { OnButton_Btn_Confirm(); });
  }
  for (engine::Object* guide : {&*goLadderRankInfo_, &*goLadderRankInfoLpBurning_})
    items::onTap(*guide, *this, [this] { OnButton_btn_ladder_rank_guide(); });
  items::onTap(*goLpBurningBtn_, *this, [this] { OnButton_btn_lp_burning(); });
  items::onTap(*giveUp_, *this, [this] { OnButton_btn_lp_burning_off(); });
}

void Set::open(PopupInfo popup) const {
  if (const auto screen = object().inParents<UIRootEx>()) screen->open(std::move(popup));
}

Set::Situation Set::situation() {
  return {util::IsEnableWar(), now() < burning()._activeEndTime, war().GetWarCurrentState(),
          util::LpBurningState(), global().IsAutoMatch()};
}

void Set::SetInfo() {
  showButtons();
  if (activeAndEnabled()) restart(tick(), "tick");
}

void Set::UpdateNationalWarEffect() {
  SetInfo();
  if (!shown_.isWar && shown_.warState == war_state::ready) time_->setActive(true);
}

void Set::showButtons() {
  shown_ = situation();
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const bool isBeingPlaced = record.isBeingPlaced();
  goLadderRankInfo_->setActive(isBeingPlaced);
  goLadderRankInfoLpBurning_->setActive(isBeingPlaced);
  if (isBeingPlaced)
    ladderDesc_->SetText(
        text::of("rank_batch_play", record.ladderPlayCount, record.placementMatches, rankedStake()));
  else
    ladderDesc_->SetTextKeyArg("s3202", {rankedStake()});
  time_->setActive(false);
  autoMatchingObj_->setActive(shown_.isSeries);

  btnNationalWar_->setActive(shown_.isWar);
  btnLp_->setActive(!shown_.isWar && shown_.isBurning);
  giveUp_->setActive(shown_.burningTime == LpBurning::burning);
  btnGenius_->setActive(!shown_.isWar && !shown_.isBurning);
  if (shown_.isWar)
    showWarButton();
  else if (!shown_.isBurning)
    showLadderButton();
}

void Set::showLadderButton() {
  const bool canBurn = shown_.burningTime == LpBurning::burning;
  goLpBurningBtn_->setActive(canBurn);
  tickets_->setText(std::to_string(burning()._remainCount));
  const bool warComes = shown_.warState == war_state::ready;
  time_->setActive((warComes && util::mayJoinWar()) || shown_.burningTime != LpBurning::off);
  if (canBurn && !warComes) ladderDesc_->SetTextKey("LP_burn_start");
}

void Set::showWarButton() {
  warTitle_->setText(text::of(warNameKey(util::warPlayType())));
  std::string_view terms = "channel_war_desc";
  if (war().isBattle()) {
    warPicture_->setName("btn_national_war_channel");
    terms = "war_fb_versus_button";
  } else if (war().isArena()) {
    warPicture_->setName("btn_matchup_channel");
    terms = "matchup_button";
  }
  warDesc_->SetTextKeyArg(terms, {rankedStake()});
}

engine::Routine Set::tick() {
  for (;;) {
    if (situation() != shown_) showButtons();
    showTimes();
    co_await engine::seconds(1);
  }
}

void Set::showTimes() {
  showNationalWarTime();
  if (!shown_.isWar) showLpBurningTime();
}

void Set::showLpBurningTime() {
  if (shown_.isBurning) {
    burningTimer_->setText(text::of("LP_burn_time_count", timeUntil(burning()._activeEndTime)));
  } else if (const auto end = lpBurning().end()) {
    ladderTimer_->setText(text::of("LP_burn_time_count", timeUntil(*end)));
  } else if (shown_.burningTime == LpBurning::withinTheHour) {
    ladderTimer_->setText(text::of("LP_burn_prestart", timeUntil(lpBurning().nextStart())));
  }
}

void Set::showNationalWarTime() {
  if (shown_.warState == war_state::na || shown_.warState == war_state::final) return;
  if (shown_.isWar) {
    warTimer_->setText(timeUntil(war().GetWarScheduleTime(war_state::wait)));
  } else if (shown_.warState == war_state::ready) {
    const std::string_view key = warComesKey();
    ladderTimer_->setText(
        key.empty() ? "" : text::of(key) + " " + timeUntil(war().GetWarScheduleTime(war_state::start)));
  }
}

void Set::OnButton_Btn_Confirm(const GameSettingArg& again) {
  if (!util::CheckMatchUpArenaPreset()) return open(missingArenaLoadout());
  unlessOwnMatchIsNear(*this, [this, again] { ExecuteConfirm(again); });
}

void Set::ExecuteConfirm(GameSettingArg setting) {
  if (!util::IsEnableWar() && global().GetMyLevel() == 1)
    RUVPluginHelper::SendEvent(InAppLog::Guide_Vs_Mode_Start);
  setting._selectPlayType = rankedPlay();
  setting._isHost = true;
  open({.popupType = PopupType::POPUP_GAME_SETTING, .arg = setting});
}

void Set::ProcessAutoMatch() {
  if (!global().IsAutoMatch()) return;
  if (hasKindChanged()) {
    global().SetAutoMatch(false);
    return open({.message = text::of("automatch_kind_over")});
  }
  unlessOwnMatchIsNear(*this, [this] { goOnWithAutoMatch(); }, [] { global().SetAutoMatch(false); });
}

void Set::goOnWithAutoMatch() {
  open({.popupType = PopupType::POPUP_GAME_SETTING,
        .arg = GameSettingArg{._selectPlayType = rankedPlay(), ._isHost = true, ._isAutoMatch = true}});
}

void Set::OnButton_btn_lp_burning() {
  if (burning()._remainCount < 1) return PopupManager::ShowToastID("LP_burn_ticket_0");
  const SCHEDULE_LP_BURNNING& terms = lpBurning().LpBurningSchedule;
  askToToggleBurning("LP_burn_POPUP_title", text::of("LP_burn_POPUP_1", terms._winLpRate, terms._loseLpRate));
}

void Set::OnButton_btn_lp_burning_off() {
  askToToggleBurning("LP_burn_POPUP_cancel_title", text::of("LP_burn_POPUP_cancel_1"));
}

// A ticket that runs out behind the question has to stay out: to switch it off would then light the next one.
void Set::askToToggleBurning(std::string_view titleKey, std::string question) {
  if (util::LpBurningState() != LpBurning::burning) return;
  const auto burns = [] { return now() < burning()._activeEndTime; };
  open({.popupType = PopupType::TITLE_OKCANCEL,
        .taskName = text::of(titleKey),
        .message = std::move(question),
        .okAction = [burns, before = burns()] {
          if (util::LpBurningState() != LpBurning::burning)
            PopupManager::ShowToastID("end_event_alert_desc");
          else if (burns() == before)
            NetworkProcess::Send_CG_LP_BURNNING_TOGGLE();
        }});
}

void Set::OnButton_btn_ladder_rank_guide() { open({.popupType = ladderGuide(), .arg = LadderGuideArg{}}); }

// --- the set with the hardcore mode

void GUIChannelMatchButton_Hardcore::InitComponent() {
  Set::InitComponent();
  showTenTen(*btnHardcore_);
  items::onTap(*btnHardcore_, *this, [this] { OnButton_btn_hardcore(); });
  items::onTap(*guide_, *this, [this] { open({.popupType = PopupType::HARDCORE_MODE_GUIDE}); });
}

void GUIChannelMatchButton_Hardcore::SetInfo() {
  Set::SetInfo();
  mlPlayLP_->Set({StringManager::GetStringFromMoney(tables().HardcoreConfig->enterLimitLP)});
  ActiveHardcoreMode();
}

void GUIChannelMatchButton_Hardcore::ActiveHardcoreMode() {
  goHardcoreActiveEffect_->setActive(hardcore().UserHardcoreInfo.actived);
}

void GUIChannelMatchButton_Hardcore::showTimes() {
  Set::showTimes();
  if (!isLadderRoundRunning()) return lblPlayTimer_->setText("-");
  const HARDCORE_CONFIG& config = *tables().HardcoreConfig;
  const auto [start, end] = config.GetPlayTime(now());
  const bool isPlayDay = config.IsPlayDayOfWeek(TimeManager::NowDayOfWeek());
  const bool isOpen = util::CanPlayHardcoreTime() == 0;
  const int64_t opens = isPlayDay && now() < start ? start : config.FindNextPlayStartTime(now());
  const int64_t left = (isOpen ? end : opens) - now();
  lblPlayTimer_->setText(text::of(isOpen ? "Jackpot_time" : "hardecore_open_time",
                                  util::GetRemainTime(left, "SKILL_EVENT_TIME")));
}

void GUIChannelMatchButton_Hardcore::OnButton_btn_hardcore() { restart(enter(), "enter"); }

// Asks first: who has joined must not be invited to pay once more.
engine::Routine GUIChannelMatchButton_Hardcore::enter() {
  {
    const WaitLock lock;
    reply<P_GC_USER_HARDCORE_INFO> record(NetworkProcess::Send_CG_USER_HARDCORE_INFO());
    reply<P_GC_USER_HARDCORE_EQUIP_INFO> loadout(net::send(P_CG_USER_HARDCORE_EQUIP_INFO()));
    const bool isKnown = (co_await record).has_value();
    if (!(co_await loadout).has_value() || !isKnown) co_return;
  }
  if (refused(whyNotPlayHardcore())) co_return;
  if (hardcore().UserHardcoreInfo.actived)
    unlessOwnMatchIsNear(*this, [this] { open({.popupType = PopupType::HARDCORE_SETTING}); });
  else
    publish(EVENT_INVITE_HARDCORE_MODE{.IsUseTicket = hardcoreTickets() > 0});
}

// --- both

void GUIChannelMatchButton::Initialize() {
  guiNormal_ = normal_->getOrAdd<GUIChannelMatchButton_Normal>();
  guiHardcore_ = hardcore_->getOrAdd<GUIChannelMatchButton_Hardcore>();
  guiNormal_->InitComponent();
  guiHardcore_->InitComponent();
  items::onTap(*lockedHardcore_, *this, [] { refused(whyHardcoreIsLocked()); });
}

void GUIChannelMatchButton::SetInfo() {
  normal_->setActive(!util::CanHardcore());
  hardcore_->setActive(util::CanHardcore());
  shown().SetInfo();
}

Set& GUIChannelMatchButton::shown() const {
  if (hardcore_->active()) return *guiHardcore_;
  return *guiNormal_;
}
