/*
 * Runs one slot of the play box row as a small state machine: empty, filling, full, not yet full,
 * or the jackpot. Initialize picks the state, enter sets up what it shows, and update then
 * refreshes the time, the keys or the rising gauge on each frame. The jackpot skips update and
 * moves its gauge in a routine. A rise compares the box with its earlier copy and writes the new
 * gauge into the shared list of earlier boxes when done.
 */
#include "items/play_box_slot.h"

#include "app/game_global.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/rows_event.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/world.h"
#include "net/messages/jackpot.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/show_only.h"
#include "widgets/grid.h"
#include "widgets/make.h"
#include "widgets/progress_bar.h"

namespace {

const TemplateClass<ITEM_PlayBox> registered{"ITEM_PlayBox", "ITEM_PLAYBOX"};

constexpr float durationTime = 3, jackpotSpeed = 0.6f;
constexpr int32_t jackpotIcon = 4;

double jackpotPart(int32_t points) {
  // A maximum of zero counts as 1 to avoid dividing by it. The result can exceed 1, which callers
  // read as full or clamp.
  return double(points) / std::max(tables().JackpotAmountInfo->_maxGauge, 1);
}

}  // namespace

std::string items::playBoxName(const ITEM_PLAYBOX_INFO& box) {
  const ITEM_RANDOM_BOX* row = tables()._itemRandomBoxtMap.find(box.reward);
  return row ? text::of(row->nameStringIndex) : "";
}

ITEM_PlayBox& ITEM_PlayBox::addTo(engine::Object& grid) {
  auto& slot = widget::addTemplate(grid, "Prefab/GUI/TimeBox/ITEM_PLAYBOX")->getOrAdd<ITEM_PlayBox>();
  items::onTap(*slot.item_, slot, [&slot] { slot.OnClick_Box(); });
  items::onTap(*slot.emptyButton_, slot, OnButton_btn_empty);
  return slot;
}

void ITEM_PlayBox::fill(engine::Object& grid, std::span<const OwnedPlayBoxes::Slot> slots) {
  while (grid.childCount() > 0) grid.child(0).destroyNow();
  for (const OwnedPlayBoxes::Slot& slot : slots) addTo(grid).Initialize(slot);
  if (const auto layout = grid.get<widget::Grid>()) layout->reposition();
}

void ITEM_PlayBox::Initialize(OwnedPlayBoxes::Slot slot) {
  slot_ = std::move(slot);
  if (!slot_.current) return enter(EState::Empty);
  // A gauge that differs from the earlier copy is shown rising first; riseGauge then chooses
  // between the two resting states by the same test as below.
  if (slot_.previous && slot_.previous->userItemPlayBox.gauge != box().userItemPlayBox.gauge)
    return enter(EState::Gauging);
  enter(OwnedPlayBoxes::isFull(box()) ? EState::Openable : EState::NotOpenable);
}

void ITEM_PlayBox::enter(EState state) {
  state_ = state;
  auto& clips = object().getOrAdd<engine::ClipPlayer>();
  SetBoxUI(state == EState::Empty);
  // Starts from a clean slot, as the state before may have left the warning, the effect or the
  // countdown visible.
  items::hide(keyWarning_, fullEffect_, count_);
  if (state == EState::Empty) return clips.stop();

  count_->setActive(box().playBoxInfo.box_type == PLAYBOX_TYPE::EVENT);
  UpdateRemainTime();
  name_->setText(items::playBoxName(box().playBoxInfo));
  // Box types count from 1 and icons from 0, so type 1 takes the first icon; the jackpot's is the
  // fifth.
  showIcon(box().playBoxInfo.box_type - 1);
  const bool isRising = state == EState::Gauging;
  // A rising gauge starts from the old value, or the bar would jump to its end before moving.
  showGauge(partOf((isRising ? *slot_.previous : box()).userItemPlayBox.gauge), false, isRising);
  accumulateTime_ = 0;
  if (state == EState::Openable) {
    if (playBoxLesson == PlayBoxLesson::noneFull) playBoxLesson.set(PlayBoxLesson::oneFull);
    // Forgets the lack shown last, so that showKeys draws it again even if the number is the same.
    shownLack_.reset();
    showKeys();
  } else if (!isRising &&
             (!slot_.previous || slot_.previous->userItemPlayBox.seq != box().userItemPlayBox.seq)) {
    // Played only for a box that was not in this slot before, judged by its seq, and not when the
    // same box is merely shown again.
    clips.play("ITEM_PLAYBOX_NEW");
  }
}

void ITEM_PlayBox::update() {
  if (state_ == EState::Empty || state_ == EState::Jackpot) return;
  // While this box is being opened its slot already looks empty, though slot_ still holds it.
  if (playBoxes().OPEN_BOX_INFO && playBoxes().openingSeq == box().userItemPlayBox.seq)
    return enter(EState::Empty);
  if (playBoxes()._playBoxKeyDic.empty()) return;
  UpdateRemainTime();
  // Asked on every frame because the number of keys may change while the slot is visible.
  if (state_ == EState::Openable) showKeys();
  if (state_ == EState::Gauging) riseGauge();
}

void ITEM_PlayBox::SetBoxUI(bool isEmpty) {
  for (const Part& part : boxParts_) part->setActive(!isEmpty);
  empty_->setActive(isEmpty);
}

void ITEM_PlayBox::showIcon(int32_t index) { showOnly(icons_, index); }

double ITEM_PlayBox::partOf(double gauge) const {
  // A gauge of 30 out of 120 gives 0.25, and 150 out of 120 is held at 1. An open_gauge of 0
  // counts as 1.
  return std::clamp(gauge / std::max(box().playBoxInfo.open_gauge, 1), 0.0, 1.0);
}

void ITEM_PlayBox::showGauge(double part, bool isFull, bool isRising) {
  gauge_->setActive(!isFull);
  fullGauge_->setActive(isFull);
  fullEffect_->setActive(isFull);
  risingEffect_->setActive(isRising);
  bar_->setValue(float(part));
}

void ITEM_PlayBox::showKeys() {
  const int32_t lack = playBoxes().GetNeedKeyCount(box());
  // Labels and effects are touched only when the lack changes. With keys lacking, the bar is drawn
  // at its end but without the look of a full gauge.
  if (std::exchange(shownLack_, lack) != lack) {
    keyWarning_->setActive(lack > 0);
    if (lack > 0) lacking_->setText(text::of("playbox_key_lack_ui", lack));
    showGauge(1, lack <= 0, false);
  }
  auto& clips = object().getOrAdd<engine::ClipPlayer>();
  // This runs on each frame, so the clip starts again once it has ended, but is never cut short.
  if (lack <= 0 && !clips.playing()) clips.play("ITEM_PLAYBOX_FULL");
}

void ITEM_PlayBox::UpdateRemainTime() {
  // The countdown is visible for event boxes only, so others cost nothing here.
  if (!count_->active()) return;
  const int64_t now = ::now();
  // An expired box shows zero rather than a negative time.
  const int64_t left = std::max(box().userItemPlayBox.expire_date, now) - now;
  if (std::exchange(shownRemain_, left) != left)
    remain_->setText(text::of("HOTDEAL_TIME", strings().TimeToStr(left, true)));
}

void ITEM_PlayBox::riseGauge() {
  const double from = partOf(slot_.previous->userItemPlayBox.gauge);
  const double to = partOf(box().userItemPlayBox.gauge);
  // Counts from 0 to 1 over durationTime: after 1.5 of 3 seconds a rise from 0.2 to 0.6 stands at
  // 0.4. A gauge that did not grow goes straight to its end.
  accumulateTime_ += engine::World::current().time.frame / durationTime;
  const bool isThere = accumulateTime_ >= 1 || from >= to;
  bar_->setValue(float(isThere ? to : std::lerp(from, to, double(accumulateTime_))));
  if (!isThere) return;
  // Notes the new value, so that the gauge rises only once.
  for (PlayBox& before : playBoxes()._prePlayBoxList)
    if (before.userItemPlayBox.seq == slot_.previous->userItemPlayBox.seq)
      before.userItemPlayBox.gauge = box().userItemPlayBox.gauge;
  enter(OwnedPlayBoxes::isFull(box()) ? EState::Openable : EState::NotOpenable);
}

void ITEM_PlayBox::Initialize(int32_t preJackpotPoint, int32_t curJackpotPoint) {
  state_ = EState::Jackpot;
  SetBoxUI(false);
  items::hide(keyWarning_, count_);
  name_->setText(text::of("Jackpot_title"));
  showIcon(jackpotIcon);
  // The old points are drawn first, because moveJackpot starts from wherever the bar stands.
  showJackpot(preJackpotPoint, preJackpotPoint != curJackpotPoint);
  if (preJackpotPoint != curJackpotPoint) moving_ = start(moveJackpot(curJackpotPoint));
  on<P_GC_JACKPOT_BUY>(*this, [this](const P_GC_JACKPOT_BUY& bought) {
    // The running movement must end before the new points are drawn, or it would go on pulling the
    // bar to its old target.
    moving_.end();
    showJackpot(bought._info._jackpotPoint);
  });
}

void ITEM_PlayBox::showJackpot(int32_t points, bool isRising) {
  showGauge(jackpotPart(points), jackpotPart(points) >= 1, isRising);
}

engine::Routine ITEM_PlayBox::moveJackpot(int32_t points) {
  const float target = std::clamp(float(jackpotPart(points)), 0.f, 1.f);
  float shown = bar_->value();
  while (std::abs(target - shown) > 1e-6f) {
    co_await engine::nextFrame();
    const float step = jackpotSpeed * engine::World::current().time.frame;
    // The step is limited in both directions, so the bar cannot overshoot. At 0.6 a second, the
    // way from 0.2 to 0.8 takes one second.
    shown += std::clamp(target - shown, -step, step);
    bar_->setValue(shown);
  }
  // Sets the exact value, ends the rising effect and shows the full gauge if it was reached.
  showJackpot(points);
}

void ITEM_PlayBox::OnClick_Box() {
  // Ignores taps while the window around the slot is not open; a slot without such a window reacts
  // at any time.
  if (const auto* host = items::hostOf<POPUP_Base>(*this); host && !host->isOpen()) return;
  if (state_ == EState::Jackpot)
    PopupManager::ShowPopupEx({.popupType = PopupType::JACKPOT, .alwaysOnTop = true});
  else if (state_ != EState::Empty)
    PopupManager::ShowPopupEx({.popupType = PopupType::PLAYBOX_GETINFO, .arg = box()});
}

void ITEM_PlayBox::OnButton_btn_empty() {
  const USER_GAME_RECORD& record = global().gameRecordInfo;
  // Outside the normal ladder a tap on an empty slot is only logged, and the player gets no hint.
  if (record.ladderType != Define::LADDER_TYPE_NORMAL) return MLog::Log("cannont active empty");
  PopupManager::ShowToastID(record.isBeingPlaced() ? "non_playbox_alert_desc" : "play_game_after_get_box");
}

engine::Routine items::watchEventBox(std::function<void()> over) {
  // Ends without calling `over` if no event box is live at the start.
  if (!playBoxes().liveEventBox()) co_return;
  while (playBoxes().liveEventBox()) co_await engine::seconds(0.33f);
  // Called only if the box is still there when it stops being live; one that has gone altogether
  // ends the watch silently.
  if (playBoxes().eventBox()) over();
}
