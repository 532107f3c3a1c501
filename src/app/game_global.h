// What the whole program knows: the player, the room and its match, the screen that is shown.
#pragma once

#include "app/input_lock.h"
#include "app/item_holds.h"
#include "app/owner_state.h"
#include "app/room_state.h"
#include "app/scene_flow.h"
#include "app/version_state.h"

class GameGlobal : public OwnerState,
                   public RoomState,
                   public SceneFlow,
                   public InputLock,
                   public ItemHolds,
                   public VersionState {
 public:
  static GameGlobal& Instance();  // made on first use
  static void DoReset();          // the next use makes a new one, and every gameState() anew

  // The application's own events reach the game from now on: sent to the background, brought back.
  static void FollowApplication();
  static void SetFrameRate();  // as the player chose it

  int32_t GetMyLevel() const;

 private:
  GameGlobal() = default;
};

inline GameGlobal& global() { return GameGlobal::Instance(); }
