// The button at the right edge that opens the goals of a stage of the story.
#include "core/game_state.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/quests/match_quests.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/panel.h"

namespace {

class StoryQuestHud : public engine::Component {
 public:
  void created() override;

 private:
  const StoryQuests& quests() const { return stage_->main().notes<StoryQuests>(); }
  void showAsItIs();
  void introduce();
  void showChange(StoryQuestsChanged change);
  void fill() const;
  void showPanel(bool isShow, bool isHideAfterShow);
  engine::Routine hideOnceRead();

  engine::Ref<MatchStage> stage_;
  engine::Ref<engine::Object> uiHudStorymodeQuest_;
  engine::RoutineHandle hiding_;
};
const MatchView<StoryQuestHud> view{ViewOrder::storyQuests};

// This goal counts down how many cards are left.
constexpr int32_t useFewSkills = STORYMODE_QUEST_TYPE::SKILL_USE_N_TIMES_LESS;

void StoryQuestHud::created() {
  stage_ = object().get<MatchStage>();
  stage_->main().showState.listen(*this, &StoryQuestHud::showAsItIs);
  stage_->main().loaded.listen(*this, &StoryQuestHud::introduce);
  stage_->main().at<StoryQuestsChanged>(*this, &StoryQuestHud::showChange);
}

void StoryQuestHud::showAsItIs() {
  const auto opener = stage_->_uiRoot ? stage_->_uiRoot->findDeep("btn_story_mode_quest") : nullptr;
  uiHudStorymodeQuest_ = opener ? util::Find(*opener, "quest") : nullptr;
  if (!uiHudStorymodeQuest_) return;
  opener->setActive(gameState<StoryMatch>().hasGoals());
  if (const auto button = opener->get<widget::Button>())
    button->clicked.set([this] { showPanel(!uiHudStorymodeQuest_->active(), false); }, this);
  fill();
}

void StoryQuestHud::introduce() {
  if (uiHudStorymodeQuest_ && gameState<StoryMatch>().hasGoals() && quests().stage) showPanel(true, true);
}

void StoryQuestHud::showChange(StoryQuestsChanged change) {
  if (!uiHudStorymodeQuest_) return;
  fill();
  const bool isOpenAnyway = uiHudStorymodeQuest_->active() && hiding_.done();
  if (change.showBubble) showPanel(true, !isOpenAnyway);
}

void StoryQuestHud::fill() const {
  const auto& stage = quests().stage;
  const auto& progress = quests().progress;
  if (!stage) return;
  writePart(uiHudStorymodeQuest_, "txt_name", text::of(stage->title.str()));
  size_t shownLines = 0;
  for (size_t i = 0; i < stage->questItemInfo.size(); ++i) {
    const STORYMODE_QUEST_ITEM_INFO& goal = stage->questItemInfo[i];
    const auto line = util::Find(*uiHudStorymodeQuest_, "main/txt_0" + std::to_string(i + 1));
    if (!line) continue;
    line->setActive(goal.id > 0);
    if (goal.id <= 0) continue;
    ++shownLines;
    const bool isCounted = i < progress.size();
    const int64_t count = isCounted ? progress[i].value : 0;
    const bool isCleared = isCounted && isReachedBeforeEnd(goal, count);
    showPart(line, "clear", isCleared);
    showPart(line, "normal", !isCleared);
    if (const auto label = util::GetComponent<widget::Label>(*line, "txt")) {
      label->setText(
          GetQuestString(goal.id, goal.value, goal.id == useFewSkills ? goal.value - count : count));
      label->setColor(engine::Color::hex(isCleared ? reachedGoalColor : 0xFFFFFFFF));
    }
  }
  for (size_t lines = 1; lines <= stage->questItemInfo.size(); ++lines)
    showPart(uiHudStorymodeQuest_, "black_0" + std::to_string(lines), lines == shownLines);
}

void StoryQuestHud::showPanel(bool isShow, bool isHideAfterShow) {
  if (!hiding_.done()) hiding_.end();
  uiHudStorymodeQuest_->setActive(isShow);
  if (!isShow) return;
  util::WaitAnimation(uiHudStorymodeQuest_, "pop_in");
  if (isHideAfterShow) hiding_ = start(hideOnceRead());
}

// Thrown dice hide the panel, and a turn's banner lies over it.
engine::Routine StoryQuestHud::hideOnceRead() {
  const auto banner = stage_->_uiRoot->findDeep("INGAME_UI_EFFECT_MYTURN");
  const auto panel = uiHudStorymodeQuest_->get<widget::Panel>();
  for (float left = 3; left > 0;) {
    co_await engine::nextFrame();
    const bool isSeen = panel->alpha() > 0 && !(banner && banner->active());
    if (isSeen) left -= engine::World::current().time.frame;
  }
  uiHudStorymodeQuest_->setActive(false);
}

}  // namespace
