// Where each shortcut's code leads, and how it sets out.
#pragma once

#include "data/tables/ui_define.h"
#include "ui/popup_types.h"

struct Route {
  // From another scene, the popups close and the scene changes. These differ in the code's own scene.
  enum class Start {
    showAnew,      // the popups close, and it arrives
    keepPopups,    // it arrives above them
    sceneOnly,     // it is over
    showPopup,     // as showAnew, unless its popup is there already
    staysPending,  // until the next controller looks
    guild,         // to the hall, or without a guild to where one is founded
    guildCreate,
    subStory,
    pet,
    nothing,  // from any scene
  };
  struct Arrival {
    int32_t isThere = PopupType::NONE;  // for showPopup
    int32_t opens = PopupType::NONE;
    const char* own = nullptr;  // names what its feature's Shortcut does
  };

  static const Route* of(int32_t code);  // null for one that leads nowhere

  int32_t code;
  int32_t scene;
  Start start;
  Arrival arrival = {};
};
