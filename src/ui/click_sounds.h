#pragma once

#include "engine/component.h"

// While an object has this component, every button makes a sound.
struct ClickSounds : engine::Component {
  void created() override;
};

// On a button that begins a match or a purchase: its sound is fuller.
struct StartSound : engine::Component {};
