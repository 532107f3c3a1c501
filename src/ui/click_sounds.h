#pragma once

#include "engine/component.h"

// While it stands somewhere, every button can be heard.
struct ClickSounds : engine::Component {
  void created() override;
};

// On a button that begins something, a match or a purchase: it sounds fuller.
struct StartSound : engine::Component {};
