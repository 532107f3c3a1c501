// For tests that open the popups of a match by script.
#pragma once

#include "data/records/kinds.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"

struct ScriptedPopups : ScriptedMatch {
  void beginIn(PlayKind playType, const std::string& more = "") {
    begin("room playType=" + std::to_string(playType) + " " + more);
    requests();
  }
  ingame_popup_manager& popups() const { return ingame_popup_manager::of(main()); }
  std::string labelOf(std::string_view name, std::string_view path = "") const {
    const auto place = shown(name, path);
    return place ? place->inChildren<widget::Label>()->text() : "hidden";
  }
  static constexpr int32_t ranked = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_PRO;
};
