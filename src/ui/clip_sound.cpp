// Lets the clips of its object be heard: <event time="0.2" method="PlaySound" argument="FX_Btn_Roll"/>
#include "core/sound_manager.h"

namespace {

struct ClipSound : engine::Component {
  void PlaySound(std::string name) { SoundManager::PlayEffect(name); }
};
const engine::ComponentClass<ClipSound> registered{"ClipSound", {{"PlaySound", &ClipSound::PlaySound}}};

}  // namespace
