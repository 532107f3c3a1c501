// What the web services have told of the lobby's offers, guides and rankers.
#pragma once

#include "core/game_state.h"
#include "data/records/banners.h"

struct WebDataManager {
  static WebDataManager& instance() { return gameState<WebDataManager>(); }

  std::vector<USER_GUIDE_POPUP> _lstUserGuidePopup;
  int32_t EscalationMallInfoCount = 0;
};
