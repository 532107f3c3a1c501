#pragma once

#include "engine/component.h"

// While it stands somewhere, every button can be heard.
struct ClickSounds : engine::Component {
  void created() override;
};
