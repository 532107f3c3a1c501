// How far a map has come through its phases, as the server's popups have told it: main.notes<MapPhase>().
#pragma once

#include <string>

#include "match/core/ingame_main.h"
#include "net/messages/match_talk.h"

struct MAP_ABILITY_INFO;

struct MapPhase {
  enum FORCE : int32_t { FORCE_NONE, MIDAS, REBEL };

  int32_t currentMapPhase = 0;  // stays 0 where the server does not number it; see `backgroundIdle`
  bool IsNextMapPhase() const { return currentMapPhase == 1; }  // after its first change, until a second
  FORCE _eForce = FORCE_NONE;                                   // who rules the city of the future
  bool _isPaperCurtainCall = false;
  std::string backgroundIdle;  // the clip that the background has come to; empty: its first one
};

// The clips of two backgrounds in the last rounds. Who comes back into the match then sees them at once.
constexpr const char *lateMasquerade = "ingame_map_B_idle", *lateMagicGirls = "ingame_Magic_girl_B_idle";

// --- moments of a map's ability that the server has fired, in their order
struct MapAbilityMoment {
  const MAP_ABILITY_INFO& row;
  P_GC_SHOW_POPUP p;
  int32_t buffType;  // MAP_ABILITY_BUFF
};
struct MapAbilityFires : MapAbilityMoment {};  // its toast is about to be shown
struct PhaseChanges : MapAbilityMoment {};     // only where the background changes: it does so next
struct PhaseChanged : MapAbilityMoment {};
struct MapAbilityTold : MapAbilityMoment {};  // the toast is over; the queue waits for what follows

struct MAP_ABILITY_BUFF {
  enum Type : int32_t {
    MABT_NAVY_SUPPORT = 4,
    MABT_PIRATE_COUNTER = 5,
    MABT_MYSTERY_SUPPORT = 7,
    MABT_MOVE_RANDOM = 10,
    MABT_ROULETTE_BUFF = 12,
    MABT_REGION_BUFF = 13,
    MABT_MOVE_OWN = 14,
    MABT_TELEPORT_BLOCK_BUFF = 15,
    MABT_START_BLOCK_BUFF = 16,
    MABT_STACK_BUFF = 17,
    MABT_CANDY_TIME = 34
  };
};

// The server's popups of one kind, a P_GC_SHOW_POPUP::EPopup. The queue waits for `show`.
template <class Owner>
void onServerPopup(const ingame_main& main, int32_t kind, Owner& owner,
                   engine::Routine (Owner::*show)(P_GC_SHOW_POPUP)) {
  main.after<P_GC_SHOW_POPUP>(owner, [kind, &owner, show](const P_GC_SHOW_POPUP& p) -> engine::Pending {
    return p.popupType == kind ? owner.start((owner.*show)(p)) : engine::Pending();
  });
}
