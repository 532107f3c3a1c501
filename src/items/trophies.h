// A player's successes in tournaments. The template needs the children "tournament" and "league_tournament".
#pragma once

#include "items/icons/item_parts.h"

struct USER_INFO;

class GUITournamentRankInfo : public engine::Component {
 public:
  void Initialize(bool isPopup) { isPopup_ = isPopup; }
  // League tournaments count as 0 outside a popup: the friend service, which tells them, is asked only there.
  void Show(const USER_INFO& info);

 private:
  struct Trophies {
    Trophies(engine::Component* owner, const std::string& root, const std::string& on, const std::string& off)
        : counts{owner, root + "/Label"}, on{owner, root + on}, off{owner, root + off} {}
    void Set(size_t index, int32_t winCount) const;
    BoundList<widget::Label> counts;
    BoundList<engine::Object> on, off;
  };
  Trophies first_{this, "tournament/icon_trophy1", "/icon_trophy1_on", "/icon_trophy1_off"},
      second_{this, "tournament/icon_trophy2", "/icon_trophy2_on", "/icon_trophy2_off"},
      fourth_{this, "tournament/icon_trophy4", "/icon_trophy4_on", "/icon_trophy4_off"},
      eighth_{this, "tournament/icon_trophy8", "/icon_trophy8_on", "/icon_trophy8_off"},
      league_{this, "league_tournament/icon_trophy_{winner,runner_up}", "/icon_on", "/icon_off"};
  bool isPopup_ = false;
};
