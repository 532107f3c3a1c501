#include "ui/click_sounds.h"

#include "core/sound_manager.h"
#include "widgets/button.h"
#include "widgets/events.h"

namespace {
const engine::ComponentClass<ClickSounds> registered{"ClickSounds"};
const engine::ComponentClass<StartSound> startRegistered{"StartSound"};
}  // namespace

void ClickSounds::created() {
  const auto play = [](engine::Object& clicked) {
    if (clicked.get<widget::Button>())
      SoundManager::PlayEffect(clicked.get<StartSound>() ? "FX_Btn_Start" : "FX_Btn_Click");
  };
  widget::Events::get().clicked.add(play, this);
}
