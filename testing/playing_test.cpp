// The test player notices what it is there to notice.
#include "testing/playing.h"

#include <gtest/gtest-spi.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/map_paper.h"
#include "servers/match/hosted_match.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/label.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/panel.h"
#include "widgets/scroll_view.h"
#include "widgets/sprite.h"
#include "widgets/text_input.h"

namespace {

using engine::Object;
using testing::HasSubstr;

struct TestPlayer : Playing {
  engine::Ref<Object> top;

  Object& box(std::string_view name, engine::Vec2 place, Object* parent = nullptr) {
    if (!top) {
      top = widget::addChild(*GUIManager::Instance()->_goCurrentRootUI, "top");
      top->add<widget::Panel>().setDepth(90);
    }
    Object& made = widget::addChild(parent != nullptr ? *parent : *top, name);
    made.setPosition(engine::Vec3(place));
    made.add<widget::Collider>();
    return made;
  }
  widget::Label& label(std::string_view text, engine::Vec2 place = {}, Object* parent = nullptr) {
    auto& made = box("label", place, parent).add<widget::Label>();
    made.setSize(200, 40);
    made.fitCollider();
    made.setText(text);
    return made;
  }

  std::string failuresOf(const std::function<void()>& action) {
    testing::TestPartResultArray failures;
    try {
      const testing::ScopedFakeTestPartResultReporter catching(&failures);
      action();
    } catch (const testing::AssertionException&) {
    }
    std::string all;
    for (int i = 0; i < failures.size(); ++i) all += failures.GetTestPartResult(i).message();
    return all;
  }
};

TEST_F(TestPlayer, TapsOnlyWhatAFingerWouldReach) {
  int taps = 0;
  auto& button = label("Knock").object().add<widget::Button>();
  button.clicked.set([&] { ++taps; }, &button);
  tap("Knock");
  tap("top/label");
  EXPECT_EQ(taps, 2);

  open({.popupType = PopupType::OK, .message = "In the way"});
  picture("test_player_dialog");
  EXPECT_TRUE(shows("In the way"));
  EXPECT_THAT(failuresOf([&] { tap("Knock"); }), HasSubstr("the touch goes to"));
  back();
  EXPECT_EQ(popups(), 0);

  InputHold hold;
  EXPECT_THAT(failuresOf([&] { tap("Knock"); }), HasSubstr("the input is locked"));
  EXPECT_THAT(failuresOf([&] { TearDown(); }), HasSubstr("an input lock"));
  hold.release();

  EXPECT_THAT(failuresOf([&] { tap("btn_nowhere"); }), HasSubstr("no such thing"));
  button.clicked.clear();
  EXPECT_THAT(failuresOf([&] { tap("Knock"); }), HasSubstr("nobody hears its taps"));
  EXPECT_EQ(taps, 2);
}

TEST_F(TestPlayer, NoticesFlaws) {
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"string key no_such_key", [&] { label("Buy " + strings().GetString("no_such_key")); }},
      {"string key b1017", [&] { label("b1017"); }},
      {"placeholder", [&] { label("{0} left"); }},
      {"shrinks", [&] { label(std::string(200, 'w')); }},
      {"cut off", [&] { label(std::string(200, 'w')).setOverflow(widget::Overflow::clamp); }},
      {"leaves the screen",
       [&] { label(std::string(40, 'w'), {600, 0}).setOverflow(widget::Overflow::resizeFreely); }},
      {"button outside", [&] { label("Far", {900, 0}).object().add<widget::Button>(); }},
      {"wider than its button",
       [&] {
         Object& button = box("button", {});
         button.add<widget::Button>();
         button.add<widget::Sprite>().setSize(100, 40);
         label(std::string(20, 'w'), {}, &button).setOverflow(widget::Overflow::resizeFreely);
       }},
      {"takes no touch",
       [&] {
         Object& deaf = label("Deaf").object();
         auto& listener = widget::Listener::of(deaf);
         listener.click.set([](Object&) {}, &listener);
         deaf.get<widget::Collider>()->destroyNow();
       }},
      {"Nobody has made Sprite/undrawn.png", [] { engine::assets::sprite("Sprite/undrawn"); }},
  };
  for (const auto& [flaw, make] : cases) {
    make();
    EXPECT_THAT(failuresOf([&] { tapAt({1, 1}); }), HasSubstr(flaw));
    if (top) top->destroyNow();
  }
}

TEST_F(TestPlayer, TypesInPlaceOfWhatWasThere) {
  auto& input = label("").object().add<widget::TextInput>();
  type("top/label", "첫 글");
  type("top/label", "second");
  EXPECT_EQ(input.value(), "second");
}

TEST_F(TestPlayer, ScrollsToARowAndTellsItsButtonFromTheOthers) {
  Object& list = box("list", {});
  list.get<widget::Collider>()->destroyNow();
  auto& panel = list.add<widget::Panel>();
  panel.setDepth(91);
  panel.setClipping(widget::Clipping::soft);
  panel.setClipRegion({}, {600, 200});
  list.add<widget::ScrollView>();
  int chosen = -1;
  for (int i = 0; i < 12; ++i) {
    Object& row = widget::addChild(list, "row");
    row.setPosition({0, 80.f - 40 * i});
    label("Row " + std::to_string(i), {}, &row);
    auto& button = label("Take", {200, 0}, &row).object().add<widget::Button>();
    button.clicked.set([&chosen, i] { chosen = i; }, &button);
  }
  frame();
  EXPECT_FALSE(canTap({"Take", "Row 9"}));
  scrollTo("list", "Row 9");
  tap({"Take", "Row 9"});
  EXPECT_EQ(chosen, 9);
  EXPECT_THAT(failuresOf([&] { scrollTo("list", "Row 12"); }), HasSubstr("ends without"));
}

TEST_F(TestPlayer, FindsAMarkOnlyBesideItsOwnText) {
  label("Cell 0");  // outside of the grid as well
  Object& grid = box("grid", {});
  for (const char* line : {"line_0", "line_1"}) widget::addChild(grid, line);
  for (int i = 0; i < 4; ++i) {
    Object& cell = widget::addChild(grid.child(i / 2), "cell_" + std::to_string(i % 2));
    label("Cell " + std::to_string(i), {}, &cell);
    if (i == 2) box("mark", {}, &cell);
  }
  for (int i = 0; i < 4; ++i) EXPECT_EQ(bool(sees({"mark", "Cell " + std::to_string(i)})), i == 2) << i;
}

TEST_F(TestPlayer, FindsTextsByTheirKeys) {
  for (const char* language : {"en", "kr"}) {
    StringManager::Instance().LoadData(language, true);
    label(text::of("shop_sold_out"));
    label(text::of("shop_needs_points", 500));
    label(text::of("ALERT_JAILBREAK_IN", 2));
    label(text::of("hiddenchat_reward", "Gold"));
    EXPECT_TRUE(sees("@shop_sold_out") && shows("@shop_needs_points") &&
                shows(text::of("shop_needs_points", 500)));
    EXPECT_TRUE(sees("@ALERT_JAILBREAK_IN") && sees("@hiddenchat_reward"))
        << "words that follow a value: turn(s), 을(를)";
    EXPECT_FALSE(shows("@shop_watch") || shows(text::of("shop_needs_points", 50)));
    top->destroyNow();
  }
  EXPECT_THROW((void)shows("@no_such_key"), std::invalid_argument);
}

TEST_F(TestPlayer, RestartsWithNothingButWhatWasStored) {
  engine::settings::setInt("kept", 3);
  global().ownRecords().gameDBNo = -77;
  TimeManager::AddTestAddTime(1'000'000);
  const int64_t later = now();
  restart();
  EXPECT_EQ(engine::settings::getInt("kept"), 3);
  EXPECT_NE(global().gameDBNo, -77);
  EXPECT_LT(now(), later);
  EXPECT_EQ(scene(), SCENE_LOBBY);
}

TEST_F(Playing, IsLoggedInAtTheStandIns) {
  EXPECT_EQ(scene(), SCENE_LOBBY);
  EXPECT_EQ(global().OwnerInfo.accountSeq, player().id);
  const size_t before = servers().heard<P_CG_PONG>().size();
  pass(30);
  EXPECT_NEAR(now(), servers().clock.now(), 1);
  EXPECT_EQ(servers().heard<P_CG_PONG>().size(), before + 3);
}

struct PlayingANewPlayer : Playing {
  PlayingANewPlayer() { account = servers::AccountKind::newPlayer; }
};

TEST_F(PlayingANewPlayer, BeginsAtTheFirstLevel) { EXPECT_EQ(global().GetMyLevel(), 1); }

struct PlayingFromTheLogos : Playing {
  PlayingFromTheLogos() { startsAsAWhole = true; }
};

// Somebody else's match may begin at any moment, and needs its map.
TEST_F(PlayingFromTheLogos, HasServersThatWaitWhileTheGameHasNoTables) {
  std::optional<bool> hasBegun;
  servers().clock.after(1, [&] {
    hasBegun = servers::HostedMatch::open(servers(), Define::PLAY_TYPE::PLAY_TYPE_TOURNAMENT_INDIVIDUAL, 1,
                                          {&servers().person(1), &servers().person(2)});
  });
  tap("@update_download");
  waitUntil([&] { return hasBegun.has_value(); }, 20);
  EXPECT_TRUE(*hasBegun);
}

TEST_F(TestPlayer, NoticesARequestWithoutAnAnswer) {
  net::send(P_CG_SELECT_PAPER());
  pass(1);
  EXPECT_THAT(takeErrors(), testing::Contains(HasSubstr("no answer to P_CG_SELECT_PAPER")));
}

}  // namespace
