/*
 * Runs the popup as a small state machine. Show stores the result and picks the first state,
 * SetState starts the routine that plays a state, and each tap goes through OnClick_Back to the
 * next one. The routines hold input while they play, so a stage is seen to its end before a tap
 * counts. The best score is written only on the way out, because the stages before that compare
 * the new score with the old best.
 */
#include "modes/minigames/shared/reward_popup.h"

#include "app/content_records.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/presentation.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

namespace {
const TemplateClass<GUIminigameReward> registered{"GUIminigameReward", "MINIGAME_REWARD_POPUP"};
constexpr const char* opening = "lobby_minigame_box_open";
}  // namespace

// The same popup can be shown again, so whatever an earlier game left visible is hidden before the
// first state starts.
void GUIminigameReward::Show(Result result, std::function<void()> leave) {
  object().setActive(true);
  result_ = std::move(result);
  leave_ = std::move(leave);
  state_ = STATE::NONE;
  // Has to be set before scoreReward(), which looks up its row by this day.
  dayWeek_ = TimeManager::NowDayOfWeek();
  prizeForScore_ = scoreReward();
  items::onTap(*tapArea_, *this, [this] { OnClick_Back(); });
  items::hide(goScoreReward_, goCloud_, goNewRecord_, grid1_, emptyBox_, fullBox_);
  for (const auto& line : cgDescReward_) line->setActive(false);
  if (prizeForScore_) return SetState(STATE::SCORE_REWARD);
  SetState(result_.rewards.empty() ? STATE::EMPTY : STATE::CLOSE);
}

// Each day of the week has prizes of its own.
std::optional<GUIminigameReward::ScoreReward> GUIminigameReward::scoreReward() const {
  // The two tables have different rows, so both are reduced to a score and an item. The item
  // points into the table's row and isn't copied.
  if (result_.type == Define::MINIGAME_TYPE::penalty_kick) {
    if (const auto* row = tables().GetMinigamePenaltyReward(dayWeek_, result_.score))
      return ScoreReward{row->score, &row->rewardItemInfo};
  } else if (const auto* row = tables().GetMinigameFinalReward(dayWeek_, result_.score)) {
    return ScoreReward{row->limitFinalStep, &row->rewardItem};
  }
  return std::nullopt;
}

// The state is stored before its routine starts. OUT has no routine: it stores the score, hides
// the popup and leaves.
void GUIminigameReward::SetState(STATE state) {
  state_ = state;
  if (state == STATE::SCORE_REWARD) start(CoScoreReward());
  if (state == STATE::EMPTY || state == STATE::CLOSE) start(CoBox(state == STATE::EMPTY));
  if (state == STATE::OPEN) start(CoOpenDirection());
  if (state != STATE::OUT) return;
  // An equal score leaves the stored best alone. Storing it any earlier would make showScore()
  // miss the new record.
  if (miniGames().MinigameScore(result_.type) < result_.score)
    miniGames().SetMinigameScore(result_.type, result_.score);
  object().setActive(false);
  // Emptied before it is called, so it runs once for each Show, and the callback may itself call
  // Show with a new one.
  if (const auto leave = std::exchange(leave_, {})) leave();
}

// With a prize for the score and some rewards, the taps lead through SCORE_REWARD, CLOSE, OPEN and
// OUT; with neither, from EMPTY straight to OUT. In NONE and OUT a tap does nothing.
void GUIminigameReward::OnClick_Back() {
  const STATE box = result_.rewards.empty() ? STATE::EMPTY : STATE::CLOSE;
  if (state_ == STATE::SCORE_REWARD) return SetState(box);
  if (state_ == STATE::CLOSE) return SetState(STATE::OPEN);
  if (state_ == STATE::EMPTY || state_ == STATE::OPEN) SetState(STATE::OUT);
}

void GUIminigameReward::showScore() {
  goNewRecord_->setActive(miniGames().MinigameScore(result_.type) < result_.score);
  lblScore_->setText(std::to_string(result_.score));
}

engine::Routine GUIminigameReward::CoScoreReward() {
  const InputHold hold;
  showScore();
  co_await engine::seconds(0.5);
  // Read without a check: SCORE_REWARD is entered only when Show has found a prize.
  const REWARD_ITEM_INFO& item = *prizeForScore_->item;
  threshold_->setText(text::of("Minigame_Out22", prizeForScore_->score));
  prize_->setText(strings().GetItemCountString(item, false));
  prizePicture_->setPath(
      StringManager::GetTextureNameFromItemType(item.reward_ItemType, item.reward_iteminfoID));
  goScoreReward_->setActive(true);
  co_await playHeld(goScoreReward_.get(), "anim_minigame_reward_item_bonus");
  co_await engine::seconds(1);
}

engine::Routine GUIminigameReward::CoBox(bool isEmpty) {
  const InputHold hold;  // from the start: a tap meanwhile would skip the box
  (isEmpty ? emptyBox_ : fullBox_)->setActive(true);
  if (const auto lid = fullBox_->get<engine::ClipPlayer>())
    lid->sample(opening, 0);  // closed again after a game
  // Still active only when the score's prize came first; it has to be gone before the score and
  // the box's text are shown.
  if (goScoreReward_->active()) {
    co_await playHeld(goScoreReward_.get(), "anim_minigame_reward_item_bonus_out");
    goScoreReward_->setActive(false);
  }
  showScore();
  co_await engine::seconds(2);
  if (!isEmpty) goCloud_->setActive(true);
  cgDescReward_[isEmpty ? 0 : 1]->setActive(true);
}

engine::Routine GUIminigameReward::CoOpenDirection() {
  const InputHold hold;
  goCloud_->setActive(false);
  for (const auto& line : cgDescReward_) line->setActive(false);
  co_await playHeld(fullBox_.get(), opening);
  // Rewards beyond the slots aren't shown: twelve rewards fill the ten slots.
  const size_t count = std::min(result_.rewards.size(), slots_.size());
  grid1_->setActive(count > 0);
  for (size_t i = 0; i < slots_.size(); ++i) {
    items_[i]->setActive(false);
    slots_[i]->setActive(i < count);
    if (i >= count) continue;
    const REWARD_ITEM_INFO& item = result_.rewards[i];
    pictures_[i]->setPath(
        StringManager::GetTextureNameFromItemType(item.reward_ItemType, item.reward_iteminfoID));
    amounts_[i]->setText(
        strings().GetCountStringFromItemType(item.reward_ItemType, item.reward_iteminfo_value));
  }
  // The slots in use are laid out while their contents are still hidden, so the rewards then
  // appear one by one in places that no longer move.
  grid_->reposition();
  for (size_t i = 0; i < count; ++i) {
    co_await engine::seconds(0.1);
    items_[i]->setActive(true);
  }
}
