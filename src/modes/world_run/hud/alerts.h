// What the world run announces.
#pragma once

#include "modes/world_run/hud/run_part.h"

// The floor's mission; it disappears by itself. Template "RUN_INGAME_ALERT_MISSION".
class UIRunAlertMission : public engine::Component {
 public:
  engine::Routine Show(int32_t missionID);

 private:
  Bound<widget::Label> text_title_{this, "text_title"}, text_sub_{this, "text_sub"};
  items::Part key_{this, "icon/key"}, point_{this, "icon/point"}, number_{this, "icon/number"},
      start_{this, "icon/start"}, move_{this, "icon/move"}, eradicatedDevil_{this, "icon/eradicatedDevil"};
};
