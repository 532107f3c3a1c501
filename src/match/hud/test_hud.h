// For tests of what stands around the board.
#pragma once

#include "data/records/kinds.h"
#include "engine/random.h"
#include "match/core/ingame_main.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/local/local_match.h"
#include "match/script/test_script.h"

// The players' panels in a scripted match.
struct Panels : ScriptedMatch {
  UIIngameHud& hud(int64_t id) const { return *stage().GetHUD(id)->get<UIIngameHud>(); }
  bool has(int64_t id, std::string_view path) const {
    return hud(id).object().find(path)->activeInHierarchy();
  }
  std::string says(int64_t id, std::string_view path) const {
    return hud(id).object().find(path)->get<widget::Label>()->text();
  }
  std::string labelOf(std::string_view name, std::string_view path = "") const {
    const auto place = shown(name, path);
    return place ? place->get<widget::Label>()->text() : "hidden";
  }
  static std::string room(PlayKind playType) { return "room playType=" + std::to_string(playType) + "\n"; }
};

// A match that the rules on this device play.
struct MatchHudTest : testing::Test {
  MatchHudTest() {
    engine::random::seed(1);
    beginLocalMatch();
    pass(4);
    main = world.findComponent<ingame_main>();
  }
  void pass(double seconds) {
    for (double t = 0; t < seconds; t += 0.05) world.frame(0.05);
  }
  std::string shown(int64_t player, std::string_view path) const {
    const auto found = main->object().get<MatchHud>()->Of(player)->object().find(path);
    return found ? found->get<widget::Label>()->text() : "missing";
  }

  engine::World world;
  engine::Ref<ingame_main> main;
};
