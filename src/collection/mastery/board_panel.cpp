/*
 * Drives one tab of the mastery screen: it fills the panel from the chosen row and the player's
 * board, and plays a run from the tap to the toast. Initialize wires the taps and selects the
 * first row, and UpdateContent redraws from there. A run goes from OnMasteryClick over the
 * question popup to Send_CG_MASTERY_RUN. The reply comes back through Recieve_GC_MASTERY_RUN,
 * which starts the wandering light, and OnEffectSkip ends it. In between, currentSlotIndex_ holds
 * the pending node and keeps UpdateContent from giving the result away early.
 */
#include "collection/mastery/board_panel.h"

#include "collection/mastery/mastery_requests.h"
#include "collection/mastery/popup_args.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "net/messages/mastery.h"
#include "rules/event_times.h"
#include "rules/play_rules.h"
#include "session/global_popups.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/template_class.h"
#include "ui/ui_root_ex.h"
#include "ui/wait_lock.h"

using Panel = GUIMasteryChildPanel;
using engine::Routine;

namespace {

const TemplateClass<Panel> registered{"GUIMasteryChildPanel", "MASTERY_UI_CHAPTER"};
const engine::ComponentClass<MasteryProductionData> pace{"MasteryProductionData"};

constexpr int32_t nodeCount = USER_MASTERY_INFO::nodeCount;

}  // namespace

// The kind is kept by address, so it must outlive the panel's use up to Release; kinds() hands out
// entries of a static table. The tap handlers read kind_ and current_ when they run, not now, so
// they follow later selections.
void Panel::Initialize(UIRootEx& screen, const mastery::Kind& kind) {
  screen_ = screen;
  kind_ = &kind;
  current_ = nullptr;
  items::onTap(*guide_, *this, [this] { screen_->open({.popupType = kind_->guidePopup}); });
  items::onTap(*toggleProb_, *this, [this] { UpdateSlotProbConfirm(!isSlotProbConfirm_); });
  items::onTap(*runWithFragment_, *this, [this] { OnMasteryClick(Currency::FRAGMENT); });
  items::onTap(*runWithMasterFragment_, *this, [this] { OnMasteryClick(Currency::MASTER_FRAGMENT); });
  items::onTap(*touchBlock_, *this, [this] { OnEffectSkip(); });
  // With no open chapter nothing gets selected and current_ stays null, yet the button can still
  // be tapped.
  items::onTap(*openRewards_, *this, [this] {
    if (!current_) return;
    screen_->open(
        {.popupType = PopupType::MASTERY_POPUP_MILEAGE_REWARD,
         .arg = mastery::RewardSteps{current_->_masteryId, mastery::Rewards(*current_, board()).states()}});
  });
  items::onTap(*changeAbility_, *this, [this] {
    if (!current_) return;
    screen_->open({.popupType = PopupType::MASTERY_POPUP_ABILITY_CHANGE,
                   .arg = mastery::AbilityChange{current_->_masteryId, board().HasAbility()}});
  });

  // Both callbacks are in place before set() hands over the rows, and the first row is selected
  // last, because that redraws the whole panel.
  chapters_.tapped = [this](const mastery::Chapter& chapter) { OnItemSelected(chapter.row); };
  chapters_.decorate = [this](ITEM_goods_mastery_list& row) { row.setSelected(row.item().row == current_); };
  chapters_.set(mastery::chaptersOf(kind.type));
  if (!chapters_.empty()) OnItemSelected(chapters_[0].row);
}

// Clearing kind_ makes isInitialized() false, so the next time the tab is selected the screen runs
// Initialize again.
void Panel::Release() {
  stopAll();
  EffectClear();
  kind_ = nullptr;
  current_ = nullptr;
}

// The consent to pay without being asked lasts until the tab is selected again.
void Panel::OnVisible() { isIgnorePopup_ = false; }

void Panel::disabled() {
  items::hide(fxPercentage_, fxMission_, touchBlock_);
  // A run that is hidden halfway is forgotten. If the index stayed set, UpdateContent would go on
  // returning early once the panel is shown again.
  currentSlotIndex_.reset();
  isMissionClear_ = isMasteryComplete_ = false;
}

// Needs a selected row: current_ is dereferenced unchecked, so callers test it first.
const USER_MASTERY_INFO& Panel::board() const { return masteries().GetMastery(current_->_masteryId); }

// The screen asks this before it passes on a reply, since the player may have chosen another board
// or tab while waiting.
bool Panel::shows(int32_t masteryId) const {
  return object().active() && current_ && current_->_masteryId == masteryId;
}

// --- what is shown

void Panel::OnItemSelected(const MASTERY_INFO* row) {
  if (!row) return;
  current_ = row;
  // The last node in the list is the one in the middle, which carries the picture.
  nodeList_[nodeCount - 1]->setPicture(mastery::pictureOf(*row));
  fragmentPicture_->setPath(
      StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_FRAGMENT, row->_masteryId));
  // This routine may be waiting to light a node of the former board. It has to stop before the
  // effects are cleared, or that light would appear on the new board.
  stop("UpdateSelectFx");
  EffectClear();
  UpdateSlotProbConfirm(false);
  UpdateContent();
}

// Redraws everything that depends on the board. The order matters at the end: UpdateRewardProgress
// sets currentRewardIndex_, which UpdateAbilityText reads.
void Panel::UpdateContent() {
  // The board changes only when the light of a run has stopped at its node.
  if (!current_ || currentSlotIndex_) return;
  masteries().AllUpdateBuffTime();
  UpdateNodes();
  UpdateText();
  UpdateRewardProgress();
  UpdateAbilityText();
  chapters_.refresh();
}

void Panel::UpdateNodes() {
  const USER_MASTERY_INFO& held = board();
  const MASTERY_PROB* values = tables().GetMasteryProb(current_->_probId);
  for (size_t i = 0; i < nodeList_.size(); ++i) {
    nodeList_[i]->setOn(held.slot[i] > 0);
    // There are 25 nodes but 24 beams, as the node in the middle has none.
    if (i < beams_.size()) beams_[i]->setActive(held.slot[i] > 0);
    // Values are stored in hundredths: 1250 is shown as 12.5, followed by the unit of the kind.
    // Without a table row the former labels stay.
    if (values) nodeList_[i]->SetProb(static_cast<float>(values->_slot[i]) / 100, kind_->unit);
  }
  litNodes_->setText(text::format("{0}/{1}", held.EnableNodeCount(), nodeCount));
  complete_->setActive(held.EnableNodeCount() == nodeCount);
}

void Panel::UpdateSlotProbConfirm(bool isEnable) {
  isSlotProbConfirm_ = isEnable;
  lblSlotProbConfirm_->setText(text::of(isEnable ? "Mastery_reward_2" : "Mastery_reward_1"));
  for (const auto& node : nodeList_) node->setVisibleProb(isEnable);
}

void Panel::UpdateText() {
  const USER_MASTERY_INFO& held = board();
  const int64_t fragments = mastery::fragmentsFor(Currency::FRAGMENT, current_->_masteryId);
  lblMasteryPrice_->setText(std::to_string(fragments));
  noFragments_->setActive(fragments < 1);
  lblMasteryMasterPrice_->setText(std::to_string(mastery::fragmentsFor(Currency::MASTER_FRAGMENT, 0)));
  lblMasteryBuff_->setText(text::of(kind_->permanentBuff, held.MasteryIncrease()));

  // If the board's mission isn't in the table, row 1 stands in with isCurrent false. The progress
  // then reads 0 and the text for a first mission is used.
  const auto [mission, isCurrent, highestBuff] = mastery::missionOf(kind_->type, held);
  const char* reward = isCurrent ? kind_->missionReward : kind_->firstMissionReward;
  if (mission && held.missionValue >= mission->_apply_max) reward = "mastery_bonus_stays";
  lblMissionDesc_->setText(mission ? text::of(mission->_mission_desc.view()) : "");
  lblMissionProgress_->setText(
      mission ? text::format("{0}/{1}", isCurrent ? held.missionCount : 0, mission->_condition) : "");
  lbl_mission_reward_->setText(mission ? text::of(reward, mission->_abilityValue, mission->_day) : "");
  // The shown buff is kept between 0 and the mission's limit: a value of 12 with a limit of 10
  // gives 10, and no mission at all gives 0.
  const int32_t buff = std::max(std::min(held.missionValue, mission ? mission->_apply_max : 0), 0);
  lblPeriodBuff_->setText(text::of(kind_->periodBuff, buff));
  lblMaxPeriodBuff_->setText(text::of(kind_->maxPeriodBuff, highestBuff));

  const bool hasBuff = held.limitTime > now();
  buffTime_->setActive(hasBuff);
  // The callback redraws the panel when the buff runs out. It stays empty for a limit that has
  // already passed, so that such a limit can't lead from here back into UpdateContent again and
  // again.
  std::function<void()> expire;
  if (hasBuff) expire = [this] { UpdateContent(); };
  lblMissionBuffTime_.until(
      held.limitTime, [](int64_t left) { return util::GetRemainTime(left, "SKILL_EVENT_TIME"); }, expire);
}

void Panel::UpdateRewardProgress() {
  const mastery::Rewards rewards(*current_, board());
  currentRewardIndex_ = rewards.next();
  masteryProgressbar_->show(rewards, board().EnableNodeCount());
}

void Panel::UpdateAbilityText() {
  // The index is -1 once all rewards are taken, so the ability stays locked while one is left.
  const bool isLock = currentRewardIndex_ >= 0;
  abilityLockObj_->setActive(isLock);
  abilityText_->object().setActive(!isLock);
  changeAbilityText_->setText(text::of(isLock ? "mastery_abilitylist_locked" : "mastery_change_btn2"));
  if (!isLock) abilityText_->setText(mastery::textOf(board().AbilityId(), *current_).description);
}

void Panel::EffectClear() {
  for (const auto& node : nodeList_) {
    node->VisibleSelectFx(false);
    node->VisibleRandomFx(false);
    node->VisibleSelectableFx(false);
  }
  items::hide(fxPercentage_, fxMission_);
}

void Panel::OnRecive_GC_MASTERY_REWARD(const P_GC_MASTERY_REWARD& reward) {
  // Read before UpdateContent, which moves the index on to the next reward; the popup needs the
  // step that was just paid out.
  const int paid = currentRewardIndex_;
  UpdateContent();
  publish(EVENT_UPDATE_MASTERY_MILEAGE_POPUP{mastery::Rewards(*current_, board()).states(), paid});
  if (reward.info.IsAbilityIdValid())
    ShowPopup_MASTERY_POPUP_ABILITY_CHANGE_RANDOM(
        reward.info, [] { PopupManager::ShowToastID("master_ability_applied"); });
}

// --- a run

void Panel::OnMasteryClick(Currency currencyType) {
  if (!current_) return;
  if (mastery::fragmentsFor(currencyType, current_->_masteryId) < 1) {
    // The next run may cost something else than the player has agreed to: without master fragments, topaz.
    isIgnorePopup_ = false;
    if (currencyType == Currency::FRAGMENT) return PopupManager::ShowToastID("mastery_normalgacha_fail");
  }
  const auto run = [this](Currency chosen) {
    // A tap can take the touch block away before the answer is there, which may free the run
    // buttons. The handle keeps a second request from being sent meanwhile.
    if (!awaitedRun_.running()) awaitedRun_ = start(Send_CG_MASTERY_RUN(chosen));
  };
  if (isIgnorePopup_) return run(currencyType);
  screen_->open({.popupType = PopupType::MASTERY_POPUP_OKCANCEL,
                 .arg = mastery::RunQuestion{current_->_masteryId, currencyType, run}});
}

// Sends the request and waits. A successful reply is shown by Recieve_GC_MASTERY_RUN, which the
// screen calls, so just a failure is dealt with here.
Routine Panel::Send_CG_MASTERY_RUN(Currency currencyType) {
  isIgnorePopup_ = true;
  UpdateSlotProbConfirm(false);
  for (const auto& node : nodeList_) node->VisibleSelectFx(false);
  // Checked before the touch block goes up, so giving up here leaves nothing to take down.
  if (!mastery::CheckCurrency(currencyType, current_->_masteryId)) co_return;
  touchBlock_->setActive(true);
  const WaitLock sign;
  const auto sent = NetworkProcess::Send_CG_MASTERY_RUN(current_->_masteryId, kind_->type, currencyType);
  if (!co_await reply<P_GC_MASTERY_RUN>(sent)) OnEffectSkip();
}

void Panel::Recieve_GC_MASTERY_RUN(const P_GC_MASTERY_RUN& run, const EVENT_MASTERY_INFO& outcome) {
  currentSlotIndex_ = run.slotIndex;
  // The flags are gathered with |= and stay set until OnEffectSkip uses them up, so a second reply
  // can't erase what the first one has to announce.
  isMissionClear_ |= outcome.IsClear;
  isMasteryComplete_ |= outcome.IsMasteryComplete;
  touchBlock_->setActive(true);  // a tap may have hidden it while the reply was awaited
  restart(UpdateRandomFx(), "UpdateRandomFx");
}

// Lights random nodes until Time is over, then ends the run like a tap would.
Routine Panel::UpdateRandomFx() {
  constexpr float shortestPause = 0.1f;
  const MasteryProductionData& pace = *pace_;
  float progress = 0, pause = 0, paused = 0;
  int32_t last = -1;
  while (progress <= pace.Time) {
    if (paused > pause) {
      last = util::GetRandomNum(0, nodeCount - 1, last);
      nodeList_[last]->VisibleRandomFx(true);
      // The pause grows with the fourth power of the seconds passed, so the light slows down late.
      // With a Delay of 0.3 it is 0.1 at the start, about 0.11 after half a second and 0.3 from
      // one second on, whatever Time is.
      pause = std::lerp(shortestPause, pace.Delay, std::pow(std::min(progress, 1.f), 4.f));
      paused = 0;
    }
    const float frame = engine::World::current().time.frame;
    progress += frame;
    paused += frame * pace.DelaySpeed;
    co_await engine::nextFrame();
  }
  OnEffectSkip();
}

// Also runs when no node is pending, after a refusal or a tap before the reply. Then it refreshes
// the content and lifts the touch block without lighting a node.
void Panel::OnEffectSkip() {
  for (const auto& node : nodeList_) node->VisibleRandomFx(false);
  // Emptied before the event goes out: the screen answers it with UpdateContent, which would
  // return early while a node is pending.
  const std::optional<int32_t> landed = std::exchange(currentSlotIndex_, std::nullopt);
  publish(EVENT_MASTERY_UPDATE_CONTENT{});
  if (landed && *landed >= 0 && *landed < nodeCount) restart(UpdateSelectFx(*landed), "UpdateSelectFx");
  if (std::exchange(isMasteryComplete_, false)) mastery::replay(*fxPercentage_);
  // Started on the screen, so that it goes on when the tab changes.
  if (std::exchange(isMissionClear_, false)) screen_->start(UpdateMissionFx());
  touchBlock_->setActive(false);
  // UpdateRandomFx may itself be the caller, so it is stopped after all else is done.
  stop("UpdateRandomFx");
}

Routine Panel::UpdateSelectFx(int32_t slotIndex) {
  nodeList_[slotIndex]->VisibleSelectFx(true);
  co_await engine::seconds(0.2);
  nodeList_[slotIndex]->VisibleSelectableFx(true);
}

Routine Panel::UpdateMissionFx() {
  co_await engine::seconds(0.3);
  // The tab may have changed during the wait. The effect is then left out, but the toast still
  // comes.
  if (object().active()) mastery::replay(*fxMission_);
  co_await engine::seconds(0.5);
  announceMission();
}

void Panel::announceMission() {
  PopupManager::ShowToastTitle(text::of("mastery_m_clear"), text::of("mastery_m_desc"),
                               Toasts::TOAST::TITLE_COMMON);
}
