#include "ui/adjustments.h"

#include "app/game_global.h"
#include "data/settings/global_so.h"

void util::UpdateAnimationSpeed(engine::ClipPlayer* animation) {
  if (animation == nullptr || !global().isInMatch()) return;
  for (const auto& state : animation->states()) state->speed = LoadSo<GlobalSo>().InGameSo.Speed;
}
