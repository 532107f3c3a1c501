/*
 * Tries the roll button by finger and by key, in two settings. The fixture for touches starts a
 * local match, drives the engine's input frame by frame through pass(), and asks dummy_server
 * whether it still waits for a roll. The tests built on OwnTurn start from a script instead and
 * look at the requests that go out. In both settings input is set first and time passes
 * afterwards, because the button notices a finger or a key when a frame runs.
 */
#include "match/pieces/roll_button.h"

#include <gmock/gmock.h>

#include "app/input_hold.h"
#include "engine/input.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/test_turn.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/label.h"

namespace {

using engine::Input;
using engine::TouchPhase;
using Waiting = dummy_server::Waiting;

struct RollButton : testing::Test {
  RollButton() {
    StringManager::Instance().LoadData("en");
    beginLocalMatch();
    pass(6);
    main = world.findComponent<ingame_main>();
    server = world.findComponent<dummy_server>();
    dice = main->object().get<MatchStage>()->_diceControl;
  }

  // Runs frames of 0.05 seconds until the time is used up; a remainder shorter than that still
  // costs a whole frame. The banner is read after each frame because it may be gone again by the
  // time a test can look.
  void pass(double seconds) {
    for (; seconds > 0; seconds -= 0.05) {
      world.frame(0.05);
      Input::get().endFrame();
      // Looked up here and not taken from the member main, which is still empty when the
      // constructor calls pass().
      const auto match = world.findComponent<ingame_main>();
      const auto stage = match ? match->object().get<MatchStage>() : nullptr;
      const auto banner = stage && stage->_uiRoot ? stage->_uiRoot->find("INGAME_UI_EFFECT_MYTURN") : nullptr;
      if (banner && banner->activeInHierarchy())
        announced = banner->find("main/label")->get<widget::Label>()->text();
    }
  }
  engine::Vec2 middle() const {
    const auto face = dice->GetUIMessageRollBTN()->object().find("double/btn_roll");
    return engine::Vec2(engine::Camera::ofLayer(face->layer())->worldToScreen(face->worldPosition()));
  }
  // Holds a finger on the button for a while; it may slip off before it is lifted.
  void touch(bool slips = false) {
    const engine::Vec2 place = middle();
    Input::get().touch(0, place, TouchPhase::began);
    pass(0.3);
    if (slips) Input::get().touch(0, {10, 300}, TouchPhase::moved);
    pass(0.1);
    Input::get().touch(0, slips ? engine::Vec2{10, 300} : place, TouchPhase::ended);
    pass(0.1);
  }

  engine::World world;
  engine::Ref<ingame_main> main;
  engine::Ref<dummy_server> server;
  engine::Ref<dice_control> dice;
  std::string announced;  // what the banner has said last, while it was shown
};

using TurnBanner = RollButton;

TEST_F(TurnBanner, CallsThoseWhoShareADeviceByNameFromTheFirstTurnOn) {
  EXPECT_EQ(announced, "Player 2: your turn!");
}

TEST_F(RollButton, ThrowsWhenItIsLetGo) {
  ASSERT_TRUE(dice->IsActive());
  // The three tries that must not throw leave the server waiting for the same roll, so they can
  // follow one another in one turn. The plain touch at the end shows that the button was able to
  // throw all along.
  dice->ButtonLock(true);
  touch();
  EXPECT_EQ(server->waiting(), Waiting::roll);

  dice->ButtonLock(false);
  touch(true);
  EXPECT_EQ(server->waiting(), Waiting::roll);

  Input::get().touch(0, middle(), TouchPhase::began);
  pass(0.3);
  Input::get().cancelTouches();
  pass(0.3);
  EXPECT_EQ(server->waiting(), Waiting::roll) << "a phone call isn't the player's word";

  touch();
  EXPECT_NE(server->waiting(), Waiting::roll);
  EXPECT_FALSE(dice->IsActive());
  EXPECT_EQ(main->CurTurnPhase.get(), ingame_main::TURN_PHASE::DICE_PHASE);
}

using RollKey = OwnTurn;

TEST_F(RollKey, HoldsTheButton) {
  beginWith(myTurn);
  engine::Input& input = engine::Input::get();
  input.press(engine::Key::space);
  input.hold(engine::Key::space, true);
  pass(0.75);
  picture("roll_held");
  tap("btn_roll");  // the button is held by its key, and a finger does not take it over
  EXPECT_THAT(requests(), testing::IsEmpty());
  input.hold(engine::Key::space, false);
  pass(0.1);
  // The request goes out on release, with the gauge where 0.75 seconds of holding have brought it.
  EXPECT_THAT(requests(), testing::ElementsAre(testing::ContainsRegex("THROW_DICE.*gaugeValue=5[0-9]")));
}

TEST_F(RollKey, ReachesNoButtonThatAFingerCouldNot) {
  beginWith(myTurn);
  const auto strike = [this] {
    engine::Input& input = engine::Input::get();
    input.press(engine::Key::space);
    input.hold(engine::Key::space, true);
    pass(0.3);
    input.hold(engine::Key::space, false);
    pass(0.3);
    return requests();
  };
  const auto window = PopupManager::ShowPopupEx({.popupType = PopupType::OKCANCEL, .message = "Quit?"});
  pass(0.5);
  EXPECT_THAT(strike(), testing::IsEmpty()) << "a window lies over it";
  PopupManager::ClosePopupEx(window.get());
  pass(1);
  {
    // Ends with the block, so that the last strike finds the input free again. That strike must
    // succeed, or the empty results before it would prove nothing.
    const InputHold hold;
    EXPECT_THAT(strike(), testing::IsEmpty()) << "nothing can be touched";
  }
  pass(0.3);
  EXPECT_THAT(strike(), testing::ElementsAre(testing::HasSubstr("THROW_DICE")));
}

}  // namespace
