// The test player: the real client without a window, logged in at the stand-in servers and played as a person
// would (docs/testing.md).
//
//   TEST_F(Playing, BuysFromThePowderMall) {
//     open(PopupType::POWDER_MALL);
//     tap("slot_0/btn_buy");
//     tap("btn_ok");
//     EXPECT_TRUE(shows("@shop_sold_out"));
//     picture("powder_mall");
//   }
//
// An action waits until it can be done, ends the test when it never can, and gives the game half a second to
// follow. After each one the screen is looked over: string keys, texts that do not fit, buttons outside of it
// and content that nobody has made fail the test, as do a request without an answer and a lock that is
// still held at the end. The servers answer within a frame unless they are strict or told to delay.
#pragma once

#include <gmock/gmock.h>

#include <source_location>

#include "app/scene_flow.h"
#include "app/scene_kind.h"
#include "engine/input.h"
#include "engine/world.h"
#include "servers/servers.h"
#include "testing/log_watch.h"
#include "testing/sight.h"
#include "text/text_of.h"
#include "ui/popup_info.h"

class Playing : public testing::Test {
 public:
  using enum SceneFlow::SCENE::Type;
  using Thing = sight::Thing;
  using Where = std::source_location;

  static constexpr double frameSeconds = 0.05;
  static constexpr double patience = 10;  // seconds of the game's time
  static constexpr const char* connectionLost = "@s1525";

  Playing();
  ~Playing() override;

  // --- the program. A fixture's constructor may choose; a test that has to prepare more calls `start`
  // itself.
  bool startsByItself = true;
  bool logsIn = true;                                           // off: without a network
  servers::AccountKind account = servers::AccountKind::sample;  // or newPlayer, hoarder, noUser
  bool isTaught = true;         // off: lessons begin by themselves, as for a real newcomer
  bool startsAsAWhole = false;  // with the logos and the download; `start` then ends at the first frame
  std::string language = "en";
  void start(Where = Where::current());    // up to the lobby
  void restart(Where = Where::current());  // starts the program anew; only what was stored is left

  // --- the other side; it outlives a restart
  servers::Servers& servers();
  servers::Player& player();  // the account, as the servers have it; also before the login

  // --- doing
  void go(SceneKind scene, Where = Where::current());
  void open(PopupInfo popup, Where = Where::current());
  void open(PopupType::Type popupType, Where = Where::current());
  void tap(const Thing& thing, Where = Where::current());
  void tapAt(engine::Vec2 pixels, Where = Where::current());  // from the bottom left
  void hold(const Thing& thing, double seconds, Where = Where::current());
  // Types a text that replaces what the field holds.
  void type(const Thing& field, std::string_view text, Where = Where::current());
  // The finger rests for `holdSeconds` before it moves, and stops before it is lifted.
  void drag(const Thing& thing, const Thing& onto, double holdSeconds = 0, Where = Where::current());
  void dragBy(const Thing& thing, engine::Vec2 pixels, double holdSeconds = 0, Where = Where::current());
  // Scrolls the list on until the thing can be seen.
  void scrollTo(const Thing& list, const Thing& thing, Where = Where::current());
  void press(engine::Key key, Where = Where::current());
  void back(Where where = Where::current()) { press(engine::Key::escape, where); }

  // --- waiting
  void frame();
  void pass(double seconds);
  template <class Condition>
  void waitUntil(Condition condition, double seconds = patience, Where where = Where::current()) {
    if (!passUntil([&] { return static_cast<bool>(condition()); }, seconds)) giveUp("Waited in vain", where);
    lookOver(where);
  }
  void waitFor(std::string_view text, double seconds = patience, Where = Where::current());

  // --- looking; none of them waits
  testing::AssertionResult shows(std::string_view text) const;  // a part of a label's text
  testing::AssertionResult sees(const Thing& thing) const;
  testing::AssertionResult canTap(const Thing& thing) const;
  // Finds the object. If there are several, this is the one that is drawn last.
  engine::Object& the(const Thing& thing, Where = Where::current());
  std::string textOf(const Thing& thing, Where = Where::current());  // of its first label
  SceneKind scene() const;
  int popups() const;  // how many are open
  void picture(std::string_view name, Where = Where::current());

  // A flaw or missing content whose message contains `part` is what this test is about.
  void allowFlaw(std::string_view part) { allowedFlaws_.emplace_back(part); }
  engine::World& world() { return *world_; }

 protected:
  void SetUp() override;
  void TearDown() override;

  bool passUntil(const std::function<bool()>& condition, double seconds);
  void follow(Where where);  // after an action
  void lookOver(Where where);
  void swipe(engine::Vec2 from, engine::Vec2 to, double holdSeconds);
  [[noreturn]] void giveUp(const std::string& why, Where where);

 private:
  void logIn(Where where);
  void exchange();
  engine::Vec2 reach(const Thing& thing, Where where);
  void touch(engine::Vec2 pixels, engine::TouchPhase phase);
  void report(const std::string& flaw, Where where);

  std::unique_ptr<servers::Servers> servers_;
  std::unique_ptr<engine::World> world_;
  std::vector<std::string> allowedFlaws_;  // flaws that were allowed, or already reported
};
