// For tests that play a script (docs/the-match.md) into a match:
//
//   TEST_F(ScriptedMatch, WhoPaysHasLess) {
//     begin("room seats=4 views=0");
//     play("PAY_TAX playerID=2 buildingCount=1 fromBeforeMoney=500 curAmount=100");
//     EXPECT_EQ(player(2).PlayMoney, 400);
//   }
//
// An error in the log fails the test, unless it is taken with `errors()`.
#pragma once

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/resource_manager.h"
#include "engine/draw.h"
#include "engine/input.h"
#include "engine/random.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/script/script_player.h"
#include "start/launch.h"
#include "testing/log_watch.h"
#include "testing/pictures.h"
#include "text/string_manager.h"
#include "widgets/label.h"

struct ScriptedMatch : testing::Test {
  static constexpr double frameLength = 0.05;

  ScriptedMatch() {
    storedLanguage.set("en");
    loadLanguage();
    engine::random::seed(5);
    // A script has neither a relay nor a service that counts who watches.
    allowError("null == _socket");
    allowError("url:/ObserverRoomJoinCount");
  }

  // Each returns when the match has played all of it.
  void begin(std::string_view text = "") {
    script = ScriptPlayer::begin(text);
    settle();
  }
  void play(std::string_view steps) {
    send(steps);
    settle();
  }
  void settle() {
    EXPECT_TRUE(passUntil([this] { return script->isDone(); })) << "the script does not come to its end";
  }
  // For looking at what happens meanwhile: no time passes.
  void send(std::string_view steps) { script->append(steps); }

  void frame() {
    world.frame(frameLength);
    engine::Input::get().endFrame();
  }
  void pass(double seconds) {
    for (; seconds > 1e-6; seconds -= frameLength) frame();
  }
  bool passUntil(const std::function<bool()>& test, double longest = 60) {
    for (; longest > 0 && !test(); longest -= frameLength) frame();
    return test();
  }

  ingame_main& main() const { return *script->match(); }
  MatchStage& stage() const { return *main().object().get<MatchStage>(); }
  Player& player(int64_t id) const { return main().ExpectPlayer(id); }
  BoardBlock& block(int32_t id) const { return main().ExpectBlock(id); }

  // What is shown under this name; `path` goes on from there. None when it is hidden.
  engine::Ref<engine::Object> shown(std::string_view name, std::string_view path = "") const {
    engine::Ref<engine::Object> found;
    for (const auto& root : world.roots())
      root->forEach([&](engine::Object& one) {
        if (found || (one.name() != name && one.name() != std::string(name) + "(Clone)")) return;
        const auto part = path.empty() ? engine::Ref<engine::Object>(one) : one.find(path);
        if (part && part->activeInHierarchy()) found = part;
      });
    return found;
  }
  // Whether a label holds the text, be it shown or hidden.
  bool reads(std::string_view text) const {
    for (const auto& root : world.roots())
      for (const auto& label : root->allInChildren<widget::Label>())
        if (label->text().find(text) != text.npos) return true;
    return false;
  }
  // A finger on it, as the screen would report it.
  void tap(std::string_view name, std::string_view path = "") {
    const auto target = shown(name, path);
    ASSERT_TRUE(target) << name << ' ' << path << " is not shown";
    touch(*target);
  }
  void tapBlock(int32_t id) {
    touch(*stage().GetRegion(id));
    frame();
  }

  // What the client has asked for since this was last called, as scriptLineOf writes it.
  std::vector<std::string> requests() {
    std::vector<std::string> lines;
    while (told_ < script->requests().size()) lines.push_back(scriptLineOf(*script->requests()[told_++]));
    return lines;
  }
  static std::vector<std::string> errors() { return takeErrors(); }
  static void picture(std::string_view name) { pictures::take(name); }

  engine::World world;
  engine::Ref<ScriptPlayer> script;

 private:
  void touch(const engine::Object& target) {
    const engine::Vec2 spot(engine::Camera::ofLayer(target.layer())->worldToScreen(target.worldPosition()));
    for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
      engine::Input::get().touch(0, spot, phase);
      frame();
    }
  }

  size_t told_ = 0;
};
