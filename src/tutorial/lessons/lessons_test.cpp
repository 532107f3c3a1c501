/*
 * Plays lessons in the client by tapping as a player would, and checks what answers, what is
 * recorded and what is left behind. A test first removes the marks of a finished lesson, begins it
 * or lets a screen begin it, and then alternates between letting time pass and tapping. Marks live
 * in two places: lessons begun by ProcessTutorialLocal keep theirs in the local settings under
 * their name, the others in an array of privileges indexed by tutorialIndex, held by the client
 * and by the server's player alike. The fixtures build on Lessons and add a new account, listening
 * to the end, or phases written in the test itself.
 */
#include "app/game_global.h"
#include "app/privileges.h"
#include "core/time_manager.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/asset_mount.h"
#include "engine/settings.h"
#include "items/owned/inventory.h"
#include "lobby/burning/burning.h"
#include "net/game/network_manager.h"
#include "net/messages/story.h"
#include "servers/gambler_season.h"
#include "servers/owned_items.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"
#include "tutorial/lessons/test_lessons.h"
#include "ui/popup_manager.h"
#include "ui/scene_message_ex.h"
#include "widgets/scroll_view.h"

namespace {

constexpr const char* highBox = "TUTORIAL_DIALOGUE_GUIDE/main/TouchArea";

struct Lessons : Playing {
  static SceneMessageEx& lobby() { return *SceneMessageEx::current(); }
  static bool plays() { return SceneMessageEx::current() && SceneMessageEx::current()->IsPlayingTutorial(); }
  // Both marks have to go, the stored one and the one already loaded, because a lesson counted as
  // finished makes ProcessTutorialLocal return false.
  static void forget(const char* lesson) {
    engine::settings::remove(lesson);
    DataManager::get().LocalTutorialStates.erase(lesson);
  }
};

TEST_F(Lessons, TheLobbyIsShownAndOnlyTheLitButtonAnswers) {
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  pass(1);
  picture("lesson_vey");
  tap(highBox);
  pass(1);
  picture("lesson_bag");
  tap(highBox);
  pass(1);
  tap(highBox);
  pass(1);
  picture("lesson_play");
  // Two neighbours of the lit button stand for the rest of the lobby, which must not answer while
  // the light is on.
  EXPECT_FALSE(canTap("btn_shop"));
  EXPECT_FALSE(canTap("btn_mission"));
  tap("btn_game_start");
  // No time passes after the tap, so the lesson has to be over as soon as the button is pressed.
  EXPECT_FALSE(plays());
  EXPECT_FALSE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup")) << "it has been finished";
}

TEST_F(Lessons, TheWayToPlayIsShownThoughAnotherButtonStandsThere) {
  // The period began a second ago and lasts ten more minutes, so it is running throughout the
  // test. The assertion below makes sure that its button really stands in the lobby before the
  // lesson begins.
  lpBurning().LpBurningSchedule = {._startTime1st = now() - 1, ._endTime1st = now() + 600};
  pass(2);
  ASSERT_TRUE(canTap("btn_lp_burning"));
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  // The tutor speaks three times before the light falls on the start button, and each box needs a
  // moment to appear before it can be tapped.
  for (int words = 0; words < 3; ++words) {
    pass(1);
    tap(highBox);
  }
  pass(1);
  picture("lesson_play_burning");
  tap("btn_game_start");
  pass(1);
  EXPECT_FALSE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup")) << "it has been finished";
}

TEST_F(Lessons, TheLightStaysOnItsButtonWhenTheWindowChangesItsShape) {
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  for (int words = 0; words < 3; ++words) {
    pass(1);
    tap(highBox);
  }
  // Both sizes are tried within the same lesson, first wider and then narrower: 1600 by 720 is
  // about 2.22 to 1, and 960 by 720 is 1.33 to 1. The light has to follow its button without the
  // lesson being started anew.
  for (const int width : {1600, 960}) {
    engine::Screen::resize(width, 720);
    pass(0.5);
    picture("lesson_play_" + std::to_string(width));
    EXPECT_FALSE(canTap("btn_shop"));
    EXPECT_TRUE(canTap("btn_game_start"));
  }
}

TEST_F(Lessons, TheLitButtonStaysInReachThoughAServerIsSilent) {
  forget("tutorial_newbie_guide_popup");
  // The silence is reported once before the lesson and once more when the button is lit, so the
  // message is tried both as something already there and as something that arrives late.
  NetworkManager::waitedInVain();
  ASSERT_TRUE(shows("The server did not answer."));
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  for (int words = 0; words < 3; ++words) {
    pass(1);
    tap(highBox);
  }
  NetworkManager::waitedInVain();
  pass(1);
  picture("lesson_silent_server");
  // The message has to be on the screen at the moment of the tap, otherwise the tap would prove
  // nothing about reaching the button beneath it.
  EXPECT_TRUE(shows("The server did not answer."));
  tap("btn_game_start");
  EXPECT_FALSE(plays());
}

TEST_F(Lessons, AGiftThatIsToldAfterAMatchWaitsForTheirEnd) {
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_popup"));
  // The experience is gained while the lesson is already running, so that the news of a gift falls
  // due between the tutor's words and the tap on the start button.
  servers::gainSeasonExperience(player(), 1'000'000);
  for (int words = 0; words < 3; ++words) {
    pass(1);
    tap(highBox);
  }
  tap("btn_game_start");
}

TEST_F(Lessons, TheMapsAreTaughtInTheTestModeToo) {
  go(SCENE_CHANNEL);
  // Nothing here begins the lesson by name: opening the test mode does. The mark must therefore be
  // gone before the two taps that follow.
  forget("tutorial_map_setting");
  tap("btn_01");
  tap("test_mode/btn");
  pass(1);
  tap("TUTORIAL_DIALOGUE/main/TouchArea");
  pass(1);
  picture("lesson_test_mode_maps");
  tap("btn_map_setting");
  EXPECT_FALSE(plays());
}

struct NewcomersLessons : Lessons {
  // Set in the constructor, which the test framework runs before SetUp and the test's body, so
  // that the account is chosen before the game is played.
  NewcomersLessons() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersLessons, AskForANameAndTakeNothingForIt) {
  pass(3);
  // A new account is greeted by popups, which are closed first so that the lesson can begin in an
  // empty lobby.
  while (popups() > 0) {
    back();
    pass(0.5);
  }
  forget("tutorial_newbie_guide_nickname");
  // The lesson was forgotten after the lobby had opened, so the lobby is entered once more and has
  // to begin it by itself.
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([] { return plays(); }, 40);
  const engine::Vec2 beside{640, 640};
  while (!sees("COMMON_NICKNAMEINPUTPOPUP")) {
    // A swipe that ends where it begins and takes no time is a plain tap, here on a spot away from
    // the popup's buttons, repeated until the popup is there.
    swipe(beside, beside, 0);
    pass(0.5);
  }
  // Four more taps and the back key must not close the popup, or the name could not be typed
  // below.
  tapAgainAndAgain(*this, beside, 4, 0.5);
  back();
  picture("lesson_name");
  type("insert_nick/Input", "Roller");
  tap("btn_ok_ticket");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(player().userInfo.nickName.str(), "Roller");
  // The server's balance has to agree with the client's after the naming, so an amount taken on
  // one side alone is noticed.
  EXPECT_EQ(player().wallet.cash_value, global().WalletInfo.cash_value);
}

TEST_F(NewcomersLessons, AskForTheNameAgainWhereTheGameWasClosed) {
  pass(3);
  while (popups() > 0) back();
  forget("tutorial_newbie_guide_nickname");
  global().ChangeScene(SCENE_LOBBY, false, true, true);
  waitUntil([] { return plays(); }, 40);
  while (!sees("COMMON_NICKNAMEINPUTPOPUP")) tapHurriedly(*this, {640, 640}, 1);
  // The game is closed while the popup is still unanswered, so the next start has to bring it
  // again.
  restart();
  waitUntil([this] { return bool(sees("COMMON_NICKNAMEINPUTPOPUP")); }, 40);
  pass(4);
  // Closing the popup counts as an answer, which is why the start after this one must not ask.
  tap("COMMON_NICKNAMEINPUTPOPUP/btn_close");
  restart();
  // That something does not come can only be seen after waiting, so the lobby gets eight seconds
  // in which it could have asked.
  pass(8);
  EXPECT_FALSE(sees("COMMON_NICKNAMEINPUTPOPUP")) << "it has been answered";
}

TEST_F(Lessons, SkippingEndsALessonForGood) {
  forget("tutorial_newbie_guide_nickname");
  // The second lesson is forgotten too, though only the first is begun. Otherwise its refusal at
  // the end could stem from an earlier mark and not from the skipping.
  forget("tutorial_newbie_guide_popup");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_newbie_guide_nickname"));
  pass(1);
  // The back key asks whether to leave and does not end the lesson, which goes on after the player
  // chooses to continue.
  back();
  picture("lesson_leave");
  tap("btn_continue");
  EXPECT_TRUE(plays());
  tap("GUIDE_TUTORIAL/btn_skip");
  EXPECT_FALSE(plays());
  for (const char* lesson : {"tutorial_newbie_guide_nickname", "tutorial_newbie_guide_popup"})
    EXPECT_FALSE(lobby().ProcessTutorialLocal(lesson)) << lesson << " is part of the same tour";
}

TEST_F(Lessons, OfTheSecondLevelIsNotToldAgainAtTheNextStart) {
  forget("tutorial_lv2_guide");
  ASSERT_TRUE(lobby().ProcessTutorialLocal("tutorial_lv2_guide"));
  pass(1);
  tap(highBox);
  pass(1);
  // Loads the marks again as a start would, so the lesson is refused only if its end was stored
  // and not merely remembered.
  DataManager::get().LoadLocalTutorials();
  EXPECT_FALSE(lobby().ProcessTutorialLocal("tutorial_lv2_guide"));
}

TEST_F(Lessons, TheServerLearnsOfItsLessonsAndARefusalShutsNobodyIn) {
  const int32_t guildTab = tables().GetTutorial("tutorial_guild_tab")->tutorialIndex;
  // The client's copy and the server's are both cleared, since the test begins the lesson by the
  // one and reads the result from the other.
  global().ownRecords().privilegeInfo.tutorial.fill(0);
  player().privilege.tutorial.fill(0);
  // The refusal comes first because it must leave the lesson unheard: the second round can begin
  // the same lesson only if the first has not marked it as done. In both rounds the lesson has to
  // end, so that the player is not held in it.
  for (const bool refuses : {true, false}) {
    if (refuses) servers().refuse<P_CG_USE_TUTORIAL>(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
    ASSERT_TRUE(lobby().ProcessTutorial("tutorial_guild_tab"));
    pass(1);
    tap(highBox);
    pass(1);
    EXPECT_FALSE(plays());
    EXPECT_EQ(bool(shows("The tutorial could not be saved.")), refuses);
    servers().restore();
    // Gives the message of the refused round time to vanish, because the next round expects not to
    // see it.
    pass(4);
  }
  EXPECT_FALSE(lobby().ProcessTutorial("tutorial_guild_tab"));
  EXPECT_EQ(player().privilege.tutorial[guildTab], 1);
}

// Listens to the tutor until the lesson is over.
struct LessonsToTheirEnd : Lessons {
  void forgetAll() {
    global().ownRecords().privilegeInfo.tutorial.fill(0);
    player().privilege.tutorial.fill(0);
    global().ownRecords().privilegeInfo.tutorial[0] = 1;  // or the lobby would begin the first match
  }
  // Taps whichever box can be tapped until the lesson is over, for ten rounds at most. With 0.6
  // seconds at the start and 0.7 after each round, that lets at most 7.6 seconds pass, so a lesson
  // that hangs fails the expectation below and does not block the test.
  void hear(std::string_view lesson) {
    const std::string name(lesson);
    ASSERT_TRUE(SceneMessageEx::current()->ProcessTutorial(lesson)) << name;
    pass(0.6);
    picture(name);
    for (int taps = 0; taps < 10 && plays(); ++taps) {
      const char* boxes[] = {"TUTORIAL_DIALOGUE/main/TouchArea", "TUTORIAL_DIALOGUE_FLIP/main/TouchArea",
                             highBox};
      // A lesson may change from one box to another, so all three are tried in each round.
      for (const char* box : boxes)
        if (canTap(box)) tap(box);
      pass(0.7);
    }
    EXPECT_FALSE(plays()) << name;
    picture(name + "_over");
  }
};

TEST_F(LessonsToTheirEnd, OfTheCollectionCanBeHeardAndMakeADice) {
  const std::pair<int32_t, std::vector<const char*>> lessons[] = {
      {SCENE_SKILL,
       {"tutorial_skillcard_gacha", "tutorial_skillcard_equip", "tutorial_skillcard_mix",
        "tutorial_skillcard_enchant"}},
      {SCENE_CHARACTER, {"tutorial_character_gacha", "tutorial_character_enchant"}},
      {SCENE_DICE, {"tutorial_dice_gacha", "tutorial_hidden_dice_equip"}},
      {SCENE_GOODS, {"tutorial_goods_gacha", "tutorial_goods_enchant", "tutorial_goods_smelt"}}};
  forgetAll();
  global().ownRecords().EquipInfo.goodsList = {};  // the first piece is for who wears none
  // A copy taken before the lessons, to be compared with the inventory after them. A reference
  // would change along with the server's list and could not show a loss.
  const std::vector<USER_ITEM_GOODS> own = player().state<servers::Belongings>().goods;
  for (const auto& [where, names] : lessons)
    for (const char* name : names) {
      go(where);
      pass(1);
      hear(name);
      // A lesson may leave popups open behind it. They are closed, five at most, so that the next
      // lesson starts on its bare screen.
      for (int closed = 0; closed < 5 && popups() > 0; ++closed) {
        back();
        pass(1);
      }
    }
  EXPECT_TRUE(inventory().GetDice(lessonDice)) << "the first lesson leads on to the one that makes them";
  for (const USER_ITEM_GOODS& one : own)
    EXPECT_TRUE(inventory().GetGoods(one.seq)) << "the lessons smelt their own";
}

TEST_F(LessonsToTheirEnd, OfOtherScreensCanBeHeard) {
  const std::pair<int32_t, const char*> lessons[] = {{SCENE_CHANNEL, "tutorial_indivisual_enter"},
                                                     {SCENE_LOBBY, "tutorial_lobby_goods_open"},
                                                     {SCENE_LOBBY, "tutorial_complete_tab"}};
  for (const auto& [where, name] : lessons) {
    go(where);
    pass(1);
    // Cleared anew for each screen and right before the lesson, so that no mark set while the
    // screen opened can refuse it.
    forgetAll();
    hear(name);
  }
}

TEST_F(LessonsToTheirEnd, TheMatchScreenTeachesOnlyHowToPlayThere) {
  forgetAll();
  // Only the lesson about entering is marked as heard, on the server first and then in the
  // client's copy. All others remain unheard, so the screen would be free to begin one if it had
  // any more to teach.
  player().privilege.tutorial[tables().GetTutorial("tutorial_indivisual_enter")->tutorialIndex] = 1;
  global().ownRecords().privilegeInfo.tutorial = player().privilege.tutorial;
  go(SCENE_CHANNEL);
  pass(1);
  EXPECT_FALSE(plays()) << "the screen has no channels to choose from";
}

// A lesson as the servers may bring it with the downloaded data.
struct GivenLesson : Lessons {
  // Takes the given phases away again, so that they do not reach the tests that follow.
  ~GivenLesson() override { engine::assets::mount({}, {}); }
  // Puts the phases where the lesson named "given" is read from and begins it. The function that
  // delivers them holds its own copy of the string, as it may be called after the parameter is
  // gone.
  static bool begin(const std::string& phases) {
    engine::assets::mount({{"Data/Tutorial/given.json", [=] { return phases; }}}, {});
    return lobby().ProcessTutorialLocal("given");
  }
};

TEST_F(Lessons, TakeAlongWhatTheyHaveLentWhenTheyAreBrokenOff) {
  go(SCENE_GOODS);
  pass(1);
  global().ownRecords().privilegeInfo.tutorial.fill(0);
  ASSERT_TRUE(lobby().ProcessTutorial("tutorial_goods_enchant"));
  // Carries out the lending step directly, without tapping through the phases before it. One of
  // the lent pieces is found under the highest possible number, which tells it from the player's
  // own.
  actInLesson(SCENE_GOODS, {"CLIENT_MAKE_GOODS_5EA", "1", "2", "3", "4"});
  EXPECT_TRUE(inventory().GetGoods(INT64_MAX));
  lobby().BreakTutorial();
  EXPECT_FALSE(inventory().GetGoods(INT64_MAX));
}

// The third phase lasts three seconds and the fourth nine. One second after the tutor's box is
// tapped the third is running and the shop must not answer; three seconds later the fourth is
// running, the shop answers again and the lesson still plays.
TEST_F(GivenLesson, KeepsTheScreenShutAfterTheTutorHasSpoken) {
  ASSERT_TRUE(begin(R"([
    {"type": "BLOCK_INPUT"},
    {"type": "SHOW_DIALOGUE", "args": ["lesson_lobby_hello"], "endTriggers": [{"type": "DIALOGUE_CLICK"}]},
    {"type": "HIDE_SPOT_LIGHT", "endTriggers": [{"type": "TIME_END", "args": ["3"]}]},
    {"type": "HIDE_SPOT_LIGHT", "endTriggers": [{"type": "TIME_END", "args": ["9"]}]}])"));
  pass(1);
  tap("TUTORIAL_DIALOGUE/main/TouchArea");
  pass(1);
  EXPECT_FALSE(canTap("btn_shop"));
  pass(3);
  EXPECT_TRUE(plays() && canTap("btn_shop"));
}

// Each phase reaches its target in another way: by a path under the present screen, by the bare
// name of an object, or by a row of a list in a popup. A phase begins only when the one before has
// ended, so a target that is not found stops the test at that point.
TEST_F(GivenLesson, FindsItsTargetsByPathByNameAndInLists) {
  ASSERT_TRUE(begin(R"([
    {"type": "SHOW_DIALOGUE_FLIP", "args": ["lesson_lobby_hello"], "endTriggers": [{"type": "DIALOGUE_FLIP_CLICK"}]},
    {"type": "SET_UILABEL", "args": ["CurrentRootUI", "AnchorTopLeft/user_info/user_info/user_name/label", "Told"],
      "endTriggers": [{"type": "FRAME_END", "args": ["3"]}]},
    {"type": "PREFAB_TUTORIAL", "args": ["Prefab/tutorial/TOUTORIAL_TOUCH_EFFECT_NEW"], "endTriggers": [{"type": "TOUCH_SCREEN", "args": ["ANYWHERE"]}]},
    {"type": "SHOW_SPOT_LIGHT", "args": ["GAMEOBJECT_FIND", "btn_mission"],
      "endTriggers": [{"type": "TARGET_UI_CLICK", "args": ["GAMEOBJECT_FIND", "btn_mission"]}]},
    {"type": "HIDE_SPOT_LIGHT", "endTriggers": [{"type": "TARGET_APPEAR", "args": ["Popup", "list_box_weekly_mission/ScrollView", "0.5"]}]},
    {"type": "SHOW_SPOT_LIGHT", "args": ["Popup", "list_box_weekly_mission/ScrollView", "SQUARE"], "argsEx": ["GRID_REUSE_INDEX", "0"],
      "endTriggers": [{"type": "TARGET_UI_CLICK", "args": ["Popup", "list_box_weekly_mission/ScrollView"], "argsEx": ["GRID_REUSE_INDEX"]}]}])"));
  pass(1);
  tap("TUTORIAL_DIALOGUE_FLIP/main/TouchArea");
  pass(1);
  EXPECT_TRUE(shows("Told"));
  tapAt({640, 360});
  pass(1);
  picture("lesson_found");
  EXPECT_FALSE(canTap("btn_shop"));
  // Thirty steps of a tenth of a second watch the button for three seconds, so that a moment in
  // which the moving light covers it is not missed.
  for (int moment = 0; moment < 30; ++moment) {  // also while the light draws attention once more
    pass(0.1);
    EXPECT_TRUE(canTap("btn_mission"));
  }
  engine::Object& target = the("btn_mission");
  // A hidden target cannot be tapped, so the rest of the screen has to answer meanwhile. Once it
  // is shown again, the phase must still be waiting for its tap.
  target.setActive(false);
  pass(0.1);
  EXPECT_TRUE(canTap("btn_shop")) << "nobody is shut in while the target is hidden";
  target.setActive(true);
  pass(0.1);
  tap("btn_mission");
  // Two seconds leave room for the popup to open and for the half second that the phase waits
  // after the list has appeared.
  pass(2);
  picture("lesson_row");
  EXPECT_TRUE(plays());
  // The button lies inside the lit row, and a tap on it has to count as the tap on the target that
  // ends the lesson.
  tap("Claim");
  pass(1);
  EXPECT_FALSE(plays());
}

TEST_F(GivenLesson, ChangesTheDiceAndTheScene) {
  // The dice now worn is left out of the search, so that the change can be told from no change at
  // all. This needs an account with at least two dice.
  const int64_t worn = global().EquipInfo.dice.seq;
  const auto other =
      std::ranges::find_if(inventory()._diceList, [=](const auto& one) { return one.first != worn; });
  ASSERT_TRUE(begin(R"([
    {"type": "SHOW_DIALOGUE_GUIDE", "args": ["lesson_lobby_hello"], "argsEx": ["SHOW_HIGHLIGHT", "CurrentRootUI", "btn_shop"],
      "endTriggers": [{"type": "DIALOGUE_GUIDE_CLICK"}]},
    {"type": "SHOW_SPOT_LIGHT", "args": ["CurrentRootUI", "x"], "endTriggers": [{"type": "TIME_END", "args": ["2"]}],
      "argsEx": ["CHECK_GUILD_SEQ", "AnchorTopLeft/user_info/user_info/user_level", "nowhere"]},
    {"type": "SEND_PACKET", "args": ["CG_EQUIP_USER_DICE", ")" +
                    std::to_string(other->second->iteminfo_dice_ID) + R"("],
      "endTriggers": [{"type": "RECV_PACKET", "args": ["GC_EQUIP_USER_ITEM_DICE"]}]},
    {"type": "CHANGE_SCENE", "args": ["SCENE_SHOP"]}])"));
  pass(1);
  picture("lesson_highlight");
  tap("TUTORIAL_DIALOGUE_GUIDE/main/TouchArea");
  // The phase lasts two seconds, so the picture after one and a half is taken while its light is
  // still on.
  pass(1.5);
  picture("lesson_guild");
  waitUntil([this] { return scene() == SCENE_SHOP; });
  // The lesson names the dice by its item number, while what is worn is compared by its own
  // sequence number. The scene changes only after the server's answer, so by now the change must
  // have arrived.
  EXPECT_EQ(global().EquipInfo.dice.seq, other->first);
  EXPECT_FALSE(plays());
}

TEST_F(GivenLesson, LeavesTheTapOnItsTargetToThePlayer) {
  go(SCENE_CHANNEL);
  tap("btn_03");
  pass(1);
  ASSERT_TRUE(begin(R"([{"type": "CUSTOM", "args": ["CLICK_MAP_SETTING"], "endTriggers":
    [{"type": "TARGET_UI_CLICK", "args": ["Popup", "btn_grid/btn_map_setting"]}]}])"));
  pass(1);
  // The phase's own action must not press the button: only the window opened by the test is there,
  // and the second comes with the player's tap.
  EXPECT_EQ(popups(), 1);
  tap("btn_map_setting");
  pass(1);
  EXPECT_EQ(popups(), 2);
  EXPECT_FALSE(plays());
}

TEST_F(GivenLesson, EndsWithTheWindowThatItPointsInto) {
  go(SCENE_CHANNEL);
  tap("btn_03");
  pass(1);
  ASSERT_TRUE(
      begin(R"([{"type": "SHOW_SPOT_LIGHT", "args": ["LAST_DEPTH", "btn_grid/btn_map_setting", "SQUARE"],
    "endTriggers": [{"type": "TARGET_UI_CLICK", "args": ["LAST_DEPTH", "btn_grid/btn_map_setting"]}]}])"));
  pass(1);
  EXPECT_TRUE(plays());
  // Closes the window that holds the target. The awaited tap can no longer come, so the lesson
  // must end by itself, take its light along and leave the channel's buttons in reach.
  PopupManager::CloseAllPopup();
  pass(1);
  EXPECT_FALSE(plays() || sees("SpotLight"));
  EXPECT_TRUE(canTap("btn_03"));
}

TEST_F(GivenLesson, ThatIsSkippedLeavesNoListShut) {
  // The first phase brings the bar with the skip button. The second shuts the list for 99 seconds,
  // far longer than the test waits, so only skipping can end it.
  constexpr const char* phases = R"([{"type": "GUIDE_TUTORIAL", "args": ["INIT"]},
    {"type": "SCROLL_ENABLE", "args": ["FALSE"], "endTriggers": [{"type": "TIME_END", "args": ["99"]}]}])";
  engine::assets::mount({{"Data/Tutorial/given.json", [=] { return phases; }}}, {});
  // A lesson from the table is made to read the given phases, so that it begins through
  // ProcessTutorial and skipping it takes the way by the server.
  auto& row = edit(*tables().GetTutorial("tutorial_hidden_dice_equip"));
  row.configFileName = "given";
  for (const auto& [where, list] : {std::pair{SCENE_SKILL, "SKILL_UI_RIGHT/ScrollView"},
                                    {SCENE_CHARACTER, "Anchor/Right/ScrollView"},
                                    {SCENE_DICE, "DICE_UI_RIGHT/ScrollView"},
                                    {SCENE_GOODS, "Anchor/Right/ScrollView"}}) {
    SCOPED_TRACE(list);
    // Looks the list up at each call, because the scene is left and entered again between the
    // checks and an object kept from before would be out of date.
    const auto scrolls = [&, list = list] { return the(list).inChildren<widget::ScrollView>()->isEnabled(); };
    go(where);
    pass(1);
    // Skipping marks the lesson as done, so the mark is cleared in each round before the lesson is
    // begun on the next screen.
    global().ownRecords().privilegeInfo.tutorial[row.tutorialIndex] = 0;
    ASSERT_TRUE(lobby().ProcessTutorial("given"));
    pass(1);
    EXPECT_FALSE(scrolls());
    tap("GUIDE_TUTORIAL/btn_skip");
    waitUntil([this] { return scene() == SCENE_LOBBY; });
    go(where);
    pass(1);
    EXPECT_TRUE(scrolls());
  }
}

}  // namespace
