#include <SDL.h>

#include "engine/audio.h"

namespace engine {

void vibrate() {
  static SDL_Haptic* const motor = [] {
    if (SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0 || SDL_NumHaptics() < 1) return (SDL_Haptic*)nullptr;
    SDL_Haptic* first = SDL_HapticOpen(0);
    if (first == nullptr || SDL_HapticRumbleInit(first) == 0) return first;
    SDL_HapticClose(first);
    return (SDL_Haptic*)nullptr;
  }();
  if (motor != nullptr) SDL_HapticRumblePlay(motor, 1, 400);
}

}  // namespace engine
