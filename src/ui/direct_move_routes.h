// Where each shortcut's code leads, and how it sets out.
#pragma once

#include "app/scene_kind.h"
#include "data/tables/ui_define.h"
#include "ui/popup_types.h"

struct Route {
  // What happens when the player is in the code's scene already. From any other scene, the popups close and
  // the scene changes.
  enum class Start {
    showAnew,      // the popups close, and the feature's `arrive` runs
    keepPopups,    // `arrive` runs, and open popups stay
    sceneOnly,     // nothing more to do
    showPopup,     // as showAnew, unless the route's popup is open already
    staysPending,  // the move stays pending until the next scene's controller takes it
    guild,         // to the hall, or without a guild to where one is founded
    guildCreate,
    subStory,
    pet,
    nothing,  // does nothing, whatever the scene
  };
  struct Arrival {
    PopupType::Type isThere = PopupType::NONE;  // for showPopup
    PopupType::Type opens = PopupType::NONE;
    const char* own = nullptr;  // names what its feature's Shortcut does
  };

  static const Route* of(int32_t code);  // null for one that leads nowhere

  int32_t code;
  SceneKind scene;
  Start start;
  Arrival arrival = {};
};
