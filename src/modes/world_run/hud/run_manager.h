// The screen over the world run's board. Template "RUN_UI_INGAME".
#pragma once

#include "modes/world_run/hud/run_part.h"
#include "ui/ui_root_ex.h"

class UIRunManager : public UIRootEx {
 public:
  void Initialize() override;
  void PlayAni(const std::string& clip);  // of the mission's title
  void SetMoveTitleComboCount(int32_t count);

 private:
  engine::Routine BeginStage(int32_t missionID);
  engine::Routine ShowToastMission(int32_t missionID);
  engine::Routine collect(engine::SpritePtr item);

  items::Part popupsGo_{this, "Popups"}, centerGo_{this, "Center"}, effectGo_{this, "Effect"};
  Bound<widget::Label> text_nuber_nomalLabel_{this, "AnchorTopLeft/eff_move_title/text_nuber_nomal"};
};
