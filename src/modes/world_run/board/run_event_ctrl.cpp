/*
 * Passes the events of a step's clip on to whoever listens. Play starts a clip, the clip calls the
 * DL_ methods by name while it runs, and these raise the matching On events; RunController listens
 * to one of them to follow the steps. The caller awaits Play to know when the step is over.
 */
#include "modes/world_run/board/run_event_ctrl.h"

#include "modes/world_run/board/character_run_ctrl.h"
#include "modes/world_run/board/run_controller.h"
#include "ui/awaited_motions.h"

namespace {

// The clips find the methods by these strings, so a renamed one must change in the clips too.
const engine::ComponentClass<RunEventCtrl> registered{
    "RunEventCtrl",
    {{"DL_CharacterAnimation", &RunEventCtrl::DL_CharacterAnimation},
     {"DL_CurrentRegionAnimation", &RunEventCtrl::DL_CurrentRegionAnimation},
     {"DL_NextRegionAnimation", &RunEventCtrl::DL_NextRegionAnimation},
     {"DL_MoveCharacterPositionToNextRegion", &RunEventCtrl::DL_MoveCharacterPositionToNextRegion},
     {"DL_AttachCharacterToCurrentRegion", &RunEventCtrl::DL_AttachCharacterToCurrentRegion},
     {"DL_AttachCharacterToNextRegion", &RunEventCtrl::DL_AttachCharacterToNextRegion},
     {"DL_DetachCharacterFromCurrentRegion", &RunEventCtrl::DL_DetachCharacterFromCurrentRegion},
     {"DL_DetachCharacterFromNextRegion", &RunEventCtrl::DL_DetachCharacterFromNextRegion}}};

}  // namespace

void RunEventCtrl::Initialize(RunController& runCtrl) { runCtrl_ = runCtrl; }

engine::Pending RunEventCtrl::Play(std::string_view clip) const {
  const auto player = object().get<engine::ClipPlayer>();
  if (!player) return {};
  player->stop();  // the same clip may have to play again
  return util::WaitAnimation(player, clip);
}

// Null before Initialize or without a character, so listeners must expect that.
RunEventCtrl::Character RunEventCtrl::character() const {
  return runCtrl_ && runCtrl_->_characterRunCtrl ? runCtrl_->_characterRunCtrl->ingameCharacter() : nullptr;
}

void RunEventCtrl::DL_CurrentRegionAnimation(std::string name) {
  OnCurrentRegionAnimation(name, character());
}
void RunEventCtrl::DL_NextRegionAnimation(std::string name) { OnNextRegionAnimation(name, character()); }
