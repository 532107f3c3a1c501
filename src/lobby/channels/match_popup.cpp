// Shown while the game server looks for opponents; leads into the match that it finds.
#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/war_records.h"
#include "core/language.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/sound_manager.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_tip.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/device.h"
#include "engine/flag_text.h"
#include "items/icons/item_parts.h"
#include "items/item_info.h"
#include "lobby/match_setting/match_choice.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "net/messages/matching.h"
#include "net/messages/national_war.h"
#include "rules/ladder_grades.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "rules/war_names.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/chat_window.h"
#include "ui/kit.h"
#include "ui/pavlek_localize.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/progress_bar.h"

namespace {

using engine::Routine;
using Kind = PlayTypeHelper;

const NEWBIE_MATCH_WAITING_REWARD& waitReward() { return *tables()._newbieMatchWaitReward; }

std::string_view titleKey(int32_t playType) {
  if (Kind::IsGuildMatch(playType)) return "b1263";
  if (Kind::IsPlayTypeFree(playType)) return "s2306";
  return isFactionMatch(playType) ? warNameKey(util::selectionOf(playType)) : "s1762";
}

class POPUP_common_match_popup : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void showKind();
  void showGauge();
  void fillBackGauge(int64_t points);
  void SetWaitForMatch();
  void SetActiveBtnCancel(bool shown);
  void SetWaitMatchTime(int32_t seconds) { lblServerMatchTime_->setText(Countdown::clock(seconds)); }
  void OnButton_btn_cancel();
  void OnButton_btn_newbie_wait_reward_info();
  void StartGame();
  bool isFound() const { return matchingSuccess_ || matchEntry().isInGameReady(); }

  Routine CoMatchTime();
  Routine CoUpdateTip();
  Routine CoWaitForReady();
  Routine CoWaitForStart();
  Routine CoMatchWaitRewardTime(int64_t points);
  Routine CoCancel();

  bool matchingSuccess_ = false;
  Bound<engine::Object> goBtnCancel_{this, "btn_cancel"};
  BoundList<engine::Object> flips_{this, Language::current().matchWords};
  Bound<engine::Object> goFlipNone_{this, "flip/none"}, goMatch2Sec_{this, "eff_end_match_2sec"};
  Bound<engine::Object> goOptionTeam_{this, "title/option/info_team"};
  Bound<engine::Object> goOptionSolo_{this, "title/option/info_solo"};
  Bound<widget::Label> lblTip_{this, "tip/Label"}, lblTitle_{this, "title/Label"};
  Bound<widget::Label> lblServerMatchTime_{this, "match_time/Estimatedtime/time"};
  Bound<widget::Label> lblElapsedMatchTime_{this, "match_time/Matchingtime/time"};
  Bound<widget::Label> lblMatchInfo_{this, "match_time/match_info"};
  Bound<engine::Object> goGauge_{this, "gage"}, goGaugeInfo_{this, "gage/tooltip_bg"};
  Bound<engine::Object> aboutGauge_{this, "gage/btn_info"}, reward_{this, "gage/box_bg"};
  Bound<widget::ProgressBar> slGaugeBack_{this, "gage/gage_back"}, slGaugeFront_{this, "gage/gage_front"};
  Bound<PavlekLocalize> mlGaugeValue_{this, "gage/lb_percent"};
  Bound<engine::Object> autoMatchIconObj_{this, "auto_matching"};
  Bound<engine::Object> lblUserGhostNotice_{this, "text_notice_matching"};
};
const Popup<POPUP_common_match_popup> registered{"POPUP_common_match_popup"};

void POPUP_common_match_popup::OnInitialized() {
  POPUP_Base::OnInitialized();
  matchMaking()._BeginnerMatchGuideState = MatchMaking::BEGINNER_MATCH_GUIDE_STATE::NONE;
  ChatWindow::hide();
  showKind();
  showGauge();
  SetWaitMatchTime(TimeManager::MIN_SEC);
  autoMatchIconObj_->setActive(global().IsAutoMatch());
  SoundManager::Play(
      {.soundName = std::string(Language::current().matchMusic), .isBGM = true, .isFadeOut = true});
  listen(PopupManager::Instance().OnPopupTypesRemove, [](PopupType::Type closed) {
    if (closed == PopupType::COMMON_MATCH) SoundManager::PlayLobbyBGM();
  });

  InitBack(&POPUP_common_match_popup::OnButton_btn_cancel, "btn_cancel");
  Set_CbClickBackBoard([] {});  // a stray tap doesn't end the search
  listen(matchMaking().cancelAsked, &POPUP_common_match_popup::OnButton_btn_cancel);
  on<P_GC_AUTO_MATCH>(*this, [this](const P_GC_AUTO_MATCH&) { SetWaitForMatch(); });
  on<P_GC_NTF_WAR_STATE>(*this, [this](const P_GC_NTF_WAR_STATE& notice) {
    if (notice.state == war_state::start || !isFactionMatch(global().currentGradeType) || isFound()) return;
    OnButton_btn_cancel();  // nobody is left to meet
    PopupManager::ShowToastID("war_matches_over");
  });
  on<P_GC_WAIT_MATCH_TIME>(
      *this, [this](const P_GC_WAIT_MATCH_TIME& told) { SetWaitMatchTime(told.waitMatchTiemSec); });
  // The match may have been found while the waiting room counted down.
  if (matchEntry().stage == MatchEntry::Stage::formed) SetWaitForMatch();

  start(CoWaitForReady());
  start(CoUpdateTip());
  start(CoMatchTime(), "CoMatchTime");
  start(CoWaitForStart());
}

void POPUP_common_match_popup::showKind() {
  const int32_t type = global().currentGradeType;
  const bool isNewbie = ladder::IsLadderNewbie();
  lblTitle_->setText(text::of(titleKey(type)));
  goOptionTeam_->setActive(Kind::IsPlayTypeTeam(type));
  goOptionSolo_->setActive(!Kind::IsPlayTypeTeam(type));
  lblMatchInfo_->object().setActive(isFactionMatch(type));
  if (Kind::IsPlayTypeMatchUpArena(type))
    lblMatchInfo_->setText(text::of("matching_arena_info"));  // no sides
  goGauge_->setActive(isNewbie);
  lblUserGhostNotice_->setActive(
      !isNewbie && (isFactionMatch(type) || Kind::IsGuildMatch(type) || Kind::IsPlayTypeGrade(type)));
}

// --- a beginner's reward for waiting

void POPUP_common_match_popup::showGauge() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  const int64_t lockedFor = record.guageLimitTime < 1 ? -1 : record.guageLimitTime - now();
  fillBackGauge(lockedFor > 0 ? 0 : record.guageValue);
  slGaugeFront_->setValue(slGaugeBack_->value());
  if (lockedFor > 0)
    mlGaugeValue_->Set({strings().TimeToStrHour(std::max(lockedFor, TimeManager::HOUR_SEC))});
  if (lockedFor < 0) start(CoMatchWaitRewardTime(record.guageValue), "CoMatchWaitRewardTime");

  goGaugeInfo_->setActive(false);
  items::onTap(*aboutGauge_, *this, [this] { goGaugeInfo_->setActive(!goGaugeInfo_->active()); });
  items::onTap(*reward_, *this, [this] { OnButton_btn_newbie_wait_reward_info(); });
}

void POPUP_common_match_popup::fillBackGauge(int64_t points) {
  const int64_t full = std::max(waitReward().maxGauge, 1);
  points = std::clamp<int64_t>(points, 0, full);
  slGaugeBack_->setValue(static_cast<float>(points) / static_cast<float>(full));
  mlGaugeValue_->SetText(text::format("{0}%", points * 100 / full));
}

Routine POPUP_common_match_popup::CoMatchWaitRewardTime(int64_t points) {
  if (waitReward().gaugePerSecond < 1) co_return;
  co_await engine::seconds(1);
  const int64_t begun = now();
  for (;;) {
    fillBackGauge(points + (now() - begun) / waitReward().gaugePerSecond);
    co_await engine::nextFrame();
  }
}

void POPUP_common_match_popup::OnButton_btn_newbie_wait_reward_info() {
  const REWARD_ITEM_INFO& reward = waitReward().rewardItem;
  openChild(
      {.popupType = PopupType::ITEM_GET_INFO,
       .arg = ItemGetInfoArg{.itemType = reward.reward_ItemType, .itemInfoID = reward.reward_iteminfoID}});
}

// --- the wait

Routine POPUP_common_match_popup::CoMatchTime() {
  for (int64_t waited = 1;; ++waited) {
    lblElapsedMatchTime_->setText(Countdown::clock(waited));
    co_await engine::seconds(1);
  }
}

Routine POPUP_common_match_popup::CoUpdateTip() {
  const auto& tips = tables()._matchingTipInfoList;
  int32_t shown = -1;
  while (!tips.empty()) {
    shown = util::GetRandomNum(0, static_cast<int32_t>(tips.size()) - 1, shown);
    lblTip_->setText(text::of(tips[shown].tip_stringIndex.view()));
    co_await engine::seconds(UIDefine::MatchTipRollingTime);
  }
}

Routine POPUP_common_match_popup::CoWaitForReady() {
  engine::Ref<engine::Object> shown = flips_[0], next = flips_[1];
  shown->setActive(true);
  next->setActive(true);
  util::WaitAnimation(shown, "match_popup_text_flip_in_start");
  co_await util::WaitAnimation(*goFlipNone_, "match_popup_none_flip_start");
  for (;; std::swap(shown, next)) {
    util::WaitAnimation(shown, "match_popup_text_flip_out");
    util::WaitAnimation(next, "match_popup_text_flip_in");
    co_await util::WaitAnimation(*goFlipNone_, "match_popup_none_flip");
    co_await engine::nextFrame();  // without the clips nothing above would wait, and the loop would never end
  }
}

// --- its two ends

void POPUP_common_match_popup::OnButton_btn_cancel() {
  restart(CoCancel(), "CoCancel");
  global().SetAutoMatch(false);
}

// The server's notice closes the popup.
Routine POPUP_common_match_popup::CoCancel() {
  co_await engine::endOfFrame();
  if (isFound()) co_return;
  stop("CoMatchTime");
  stop("CoMatchWaitRewardTime");
  NetworkProcess::Send_CG_LEAVE_MATCH();
}

void POPUP_common_match_popup::SetWaitForMatch() {
  matchingSuccess_ = true;
  SetActiveBtnCancel(false);
}

void POPUP_common_match_popup::SetActiveBtnCancel(bool shown) {
  MLog::Log(std::string("SetActiveBtnCancel():") + engine::flagText(shown));
  goBtnCancel_->setActive(shown);
}

Routine POPUP_common_match_popup::CoWaitForStart() {
  const MatchEntrance entrance;
  co_await engine::until([] { return matchEntry().isInGameReady(); });
  closeChildren();
  goMatch2Sec_->setActive(true);
  if (!global().IsAutoMatch() && options::vibrationAtMatch) engine::device::vibrate();
  co_await engine::seconds(2);
  StartGame();
}

void POPUP_common_match_popup::StartGame() {
  SetActiveBtnCancel(false);
  enterStartedMatch();
}

}  // namespace
