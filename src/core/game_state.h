// What a feature knows while the player is logged in. It is the feature's own struct, so that no central
// class lists them all:
//
//   struct PowderMall { USER_POWDER_MALL_INFO userPowderMallInfo; engine::Event<> changed; };
//   inline PowderMall& powderMall() { return gameState<PowderMall>(); }
#pragma once

// Drops all of it, the youngest first. The next use makes it anew.
void dropGameState();

namespace detail {
void atGameStateDrop(void (*drop)());
}

// Made at first use. Ask again after a wait instead of keeping the reference: a restart may lie between.
template <class T>
T& gameState() {
  static T* state = nullptr;
  if (!state) {
    state = new T();
    detail::atGameStateDrop([] {
      delete state;
      state = nullptr;
    });
  }
  return *state;
}
