// The small things at the edges of the world run's screen.
#pragma once

#include "modes/world_run/hud/run_part.h"

// The way out, after a question.
class UIRunExit : public RunPart {
 public:
  void Initialize(RunController& run) override;
  static void Show();

 private:
  items::Part btn_back_{this, "btn_back"};
};

// The floor, what it asks for, and how much of that is done.
class UIRunInfo : public RunPart {
 public:
  void Initialize(RunController& run) override;
  void Refresh();
  engine::Ref<engine::Object> counter() const { return txt_numLabel_->object(); }

 private:
  Bound<widget::Label> lb_missionLabel_{this, "tornament_time/lb_mission"},
      txt_numLabel_{this, "tornament_time/txt_num"}, lb_stageLabel_{this, "lb_stage"};
};

// What is special about this floor's map, if anything.
class UIRunLucky : public RunPart {
 public:
  void Initialize(RunController& run) override;
  void Show();

 private:
  Bound<widget::Sprite> buff_iconSprite_{this, "icon/buff_icon"};
  Bound<widget::Label> desc_buffLabel_{this, "info/desc_buff"};
  items::Part touch_{this, "touch"}, info_{this, "info"};
};

// Where moves are counted: a hint that stays while the player may act.
class UIRunHelp : public RunPart {
 public:
  void Initialize(RunController& run) override;
  void StartPlay() { isStartPlay_ = true; }
  void FadeIn() const { fade(true); }
  void FadeOut() const { fade(false); }
  void ResetPanel() const;

 private:
  static bool isAboutMoves();
  void fade(bool in) const;
  bool isStartPlay_ = false;
};

// What was picked up flies to the counter. Template "run_get_mission_ui".
class UIRunGetMissionItem : public engine::Component {
 public:
  engine::Routine Initialize(engine::SpritePtr sprite, engine::Ref<engine::Object> target,
                             std::function<void()> arrived);
  engine::Routine MoveToTargetTransform();  // an event of its clip

 private:
  Bound<widget::Texture> renderer_{this, "item"};
  engine::Ref<engine::Object> targetTransform_;
  std::function<void()> action_;
};
