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

  items::Part _popupsGo{this, "Popups"}, _centerGo{this, "Center"}, _effectGo{this, "Effect"};
  Bound<widget::Label> _text_nuber_nomalLabel{this, "AnchorTopLeft/eff_move_title/text_nuber_nomal"};
};
