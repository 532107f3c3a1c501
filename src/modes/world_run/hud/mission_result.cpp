// A floor is cleared: how high the player is now, and on which rank. A touch leads on.
#include "modes/world_run/hud/reward_cells.h"
#include "modes/world_run/hud/run_part.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

namespace {

using engine::Ref;
using engine::Routine;
using Label = Bound<widget::Label>;

class UIRunMissionClearResult : public RunPart {
 public:
  void Initialize(RunController& run) override {
    runCtrl_ = run;
    object().setPosition({});
    object().setActive(false);
    // The flag falls before the routine starts, so a second tap finds it false and cannot ask for
    // another NextStage.
    items::onTap(*black_, *this, [this] {
      if (!canGoOn_) return;
      canGoOn_ = false;
      runCtrl_->start(runCtrl_->NextStage(), "NextStage");
    });
    run.events.missionCleared.listen(*this, &UIRunMissionClearResult::Show);
    // The tap itself hides nothing: the result stays in view until the next stage has been set up.
    run.events.stageSetUp.listen(*this, [this] { object().setActive(false); });
  }

  void PlayArrow() {  // an event of the clip
    const int32_t before = worldRun().preRank, now = worldRun().userWorldRunRankInfo.MyRank();
    constexpr int32_t none = INT32_MAX;
    // A smaller rank is better, but 0 means none and must compare as the worst. From 0 to 12 gives
    // 12 < INT32_MAX, so up shows; from 5 to 8 shows down; an equal rank shows neither.
    const auto place = [](int32_t rank) { return rank == 0 ? none : rank; };
    rankingArrow_->setActive(true);
    up_->setActive(place(now) < place(before));
    down_->setActive(place(now) > place(before));
  }

 private:
  void Show() {
    object().setActive(true);
    lb_stageLabel_->setText(text::format("{0}F", worldRun().userWorldRunInfo.stage.get()));
    const int32_t rank = worldRun().userWorldRunRankInfo.MyRank();
    // Ranks are whole numbers, so exactly one of the two labels is on: the rank itself, or what is
    // needed to get one.
    lb_rankingLabel_->object().setActive(rank > 0);
    lb_ranking_2Label_->object().setActive(rank < 1);
    if (rank > 0)
      lb_rankingLabel_->setText(text::of("r_RankStringIndex3", rank));
    else
      lb_ranking_2Label_->setText(run::rankCondition());
    // PlayArrow turns these on later in the clip. Without this the arrows of the floor before
    // would show from the start.
    for (const items::Part* arrow : {&rankingArrow_, &up_, &down_}) (*arrow)->setActive(false);
    canGoOn_ = false;
    start(waitForTouch(), "clear");
  }

  // Touches before the clip has ended are ignored, because the tap handler asks for this flag.
  Routine waitForTouch() {
    co_await util::WaitAnimation(Ref<engine::Object>(object()), "ani_run_clere");
    canGoOn_ = true;
  }

  Ref<RunController> runCtrl_;
  bool canGoOn_ = false;
  Label lb_stageLabel_{this, "stage/lb_stage"}, lb_ranking_2Label_{this, "ranking/lb_ranking_2"},
      lb_rankingLabel_{this, "ranking/lb_ranking"};
  items::Part black_{this, "UI/black"}, up_{this, "stage/up"}, down_{this, "stage/down"},
      rankingArrow_{this, "ranking/up"};
};
const engine::ComponentClass<UIRunMissionClearResult> result{
    "UIRunMissionClearResult", {{"PlayArrow", &UIRunMissionClearResult::PlayArrow}}};

}  // namespace
