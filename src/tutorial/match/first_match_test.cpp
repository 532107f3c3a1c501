/*
 * Plays the guided first match against the test servers and checks what a player sees, can tap and
 * is left with afterwards. FirstMatch holds the shared moves: begin waits until the match is up
 * and the tutor can be tapped, until taps through the talk to the next task, and the expect
 * methods measure the screen on the way. Tests call begin before the first until, and after a
 * restart they wait for COMMON_RECONNECTED before they look at the lesson again. The two derived
 * fixtures change only the language, or whether the player counts as taught.
 */
#include "app/game_global.h"
#include "app/privileges.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "engine/input.h"
#include "items/owned/inventory.h"
#include "match/board/match_stage.h"
#include "match/core/ingame_main.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/story.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "testing/sight.h"
#include "tutorial/match/direction_tutorial.h"
#include "tutorial/shared/spot_light.h"
#include "ui/popup_types.h"
#include "widgets/label.h"
#include "widgets/measure.h"

namespace {

// The account and isTaught are set in the constructor, so a derived fixture can still overrule
// them in its own constructor, which runs afterwards.
struct FirstMatch : Playing {
  FirstMatch() {
    account = servers::AccountKind::newPlayer;
    isTaught = false;
  }

  // Listens to the tutor until there is something to do.
  bool canDo(const char* what) { return bool(sees(what)) && !sees("description"); }
  // Each round waits for the task or for a tutor who can be tapped, and the task wins if both are
  // there. A task counts only once the description is gone, so the caller can tap it straight
  // away. Forty rounds, or one wait that runs out, end in a picture and a failure.
  void until(const char* what) {
    for (int taps = 0; taps < 40; ++taps) {
      if (!passUntil([&] { return canDo(what) || canTap("btn_touch"); }, 30)) break;
      if (canDo(what)) return pass(1);
      pass(0.5);
      // Checked before every tap, so each text the tutor shows on the way is measured without the
      // tests having to ask for it.
      expectFreeView();
      tap("btn_touch");
    }
    picture(std::string("stuck_before_") + what);
    FAIL() << "the lesson never comes to " << what;
  }
  // What is said hides nothing that it may be about.
  void expectFreeView() {
    if (!sees("description/main/back")) return;
    constexpr float lines = 3;
    const auto said = the("description/main/text_01").get<widget::Label>();
    // Allows three lines at 1.3 times the font size: with a font size of 20 the printed text may
    // be 78 high.
    EXPECT_LE(said->printedSize().y, lines * 1.3f * static_cast<float>(said->fontSize())) << said->text();
    const engine::Object& box = the("description/main/back");
    const engine::Rect own = box.get<widget::Widget>()->rect();
    // The box has its own layer and camera. Its corners go through that camera to the screen,
    // because the middles of blocks and HUDs are compared there too.
    const auto camera = engine::Camera::ofLayer(box.layer());
    const auto corner = [&](float x, float y) {
      return camera->worldToScreen(box.toWorld().point({x, y, 0}));
    };
    const auto low = corner(own.x, own.y), high = corner(own.right(), own.y + own.height);
    // A thing counts as hidden when its middle lies strictly inside the box; a box that only
    // overlaps its edge passes.
    const auto hides = [&](const engine::Object& one) {
      const engine::Vec2 at = sight::middleOf(one);
      return at.x > low.x && at.x < high.x && at.y > low.y && at.y < high.y;
    };
    const ingame_main& match = *world().findComponent<ingame_main>();
    const MatchStage& stage = *match.object().get<MatchStage>();
    for (const auto& block : match._blocks) EXPECT_FALSE(hides(*stage.GetRegion(block->Id()))) << block->Id();
    for (const auto& one : match._players) EXPECT_FALSE(hides(*stage.GetHUD(one->PlayerID())));
  }
  void expectArrowOverItsBlock() {
    const auto block = world().findComponent<MatchStage>()->GetRegion(4);
    // The list is built before the first resize, so its last entry is the width the test started
    // with, and the loop ends on it. The arrow is placed anew from the board's camera, so it has
    // to stay over block 4 at each width.
    for (const int width : {960, 1280, engine::Screen::width()}) {
      engine::Screen::resize(width, 720);
      pass(0.2);
      picture("match_arrow_" + std::to_string(width));
      EXPECT_NEAR(sight::middleOf(the("allow_building")).x, sight::middleOf(*block).x, 5) << width;
    }
  }
  void expectLit(const char* thing) {
    // Remembered because the loop ends at 1600; without setting it back, later steps of the test
    // would run on another screen.
    const int usual = engine::Screen::width();
    for (const int width : {960, 1280, 1600}) {
      engine::Screen::resize(width, 720);
      pass(0.2);
      const engine::Object& object = the(thing);
      // Both the middle of the thing and the hole of the light are taken in UI coordinates, so
      // they can be compared at any width; 12 units of difference are allowed on each axis.
      const engine::Vec2 middle = widget::uiPosition(object.worldPosition(), object);
      const engine::Rect lit = world().findComponent<GUISpotLight>()->hole();
      EXPECT_NEAR(middle.x, lit.x + lit.width / 2, 12) << width;
      EXPECT_NEAR(middle.y, lit.y + lit.height / 2, 12) << width;
    }
    engine::Screen::resize(usual, 720);
    pass(0.2);
  }
  // The button grows under the finger; all of it stays lit, and what is said stands beside it.
  void rollInTheLight(const std::string& name) {
    const engine::Vec2 finger = sight::middleOf(the("btn_roll"));
    // The touch is sent by hand instead of through hold, because the button has to be measured
    // while the finger is still down.
    engine::Input::get().touch(0, finger, engine::TouchPhase::began);
    pass(0.5);
    picture(name);
    const auto sidesOf = [&](const char* thing) {
      const engine::Object& object = the(thing);
      const auto corners = object.get<widget::Widget>()->worldCorners();
      // Corners 0 and 2 lie opposite each other, so their x values are the left and right edges.
      return std::pair(widget::uiPosition(corners[0], object).x, widget::uiPosition(corners[2], object).x);
    };
    const engine::Rect lit = world().findComponent<GUISpotLight>()->hole();
    const auto [left, right] = sidesOf("gauge_room");
    EXPECT_GT(right - left, 200) << "it has grown";
    EXPECT_LT(lit.x, left);
    EXPECT_GT(lit.right(), right);
    EXPECT_LT(sidesOf("touch_roll").second, left);
    // Lifting the finger is also the roll itself: the test that calls this goes on to wait for
    // allow_building without touching the button again.
    engine::Input::get().touch(0, finger, engine::TouchPhase::ended);
    pass(0.1);
  }
  void begin() {
    // Both flags are needed, since the tutorial may be on before the match is. Only then does it
    // make sense to wait for the tutor's button, and the last second lets the opening settle.
    waitUntil([] { return global().isIngameTutorial && global().isInMatch(); });
    passUntil([&] { return bool(canTap("btn_touch")); }, 30);
    pass(1);
  }
  bool isAtHome() { return scene() == SCENE_LOBBY && !global().isIngameTutorial; }
};

// Walks the whole lesson in its fixed order: roll, roll again, take over, play a card, collect the
// reward. Each until both waits for the next task and proves that the one before has been
// accepted.
TEST_F(FirstMatch, TeachesANewcomerToWin) {
  waitFor("The first match", 30);
  picture("match_title");
  begin();
  picture("match_hello");
  until("touch_roll");
  picture("match_roll");
  EXPECT_FALSE(sees("rank_ani")) << "nobody leads yet";
  rollInTheLight("match_roll_held");
  waitUntil([&] { return bool(sees("allow_building")); }, 30);
  expectArrowOverItsBlock();
  until("touch_roll");
  picture("match_toll");
  hold("btn_roll", 0.5);
  until("touch_buy");
  picture("match_take_over");
  expectLit("ingame_button_takeover");
  EXPECT_FALSE(sees("navigation_txt")) << "the window's title may stand there";
  tap("ingame_button_takeover");
  until("touch_card");
  picture("match_card");
  // The lesson hands out takeovers by a message of its own, so a count of 0 here shows that the
  // tap on the button has spent them.
  EXPECT_EQ(world().findComponent<ingame_main>()->_players.at(1)->GetBuyoutCount(), 0) << "it has been used";
  tap("txt_name");
  until("touch_use");
  picture("match_use");
  expectLit("btn_use");
  tap("btn_use");
  pass(1);
  picture("match_card_used");
  EXPECT_FALSE(sees("btn_roll")) << "the card was played instead";
  until("reward/lb_reward");
  pass(1);
  picture("match_done");
  const Player& tutor = *world().findComponent<ingame_main>()->_players.at(0);
  EXPECT_TRUE(tutor.PlayMoney == 0 && tutor.VeyMoney == 0) << "who is bankrupt has nothing";
  tap("touch");
  waitUntil([&] { return scene() == SCENE_LOBBY; });
  // The lobby alone would not tell a finished lesson from one that was left, so the stored
  // tutorial state is checked as well.
  EXPECT_EQ(player().privilege.tutorial[0], 1);
}

TEST_F(FirstMatch, CanBeLeftAndDoesNotComeBackAtOnce) {
  // Read before the match begins, so that the gain of 1000 is measured against what the player
  // brought along.
  const int64_t gold = player().wallet.gold_value;
  begin();
  back();
  pass(1);  // the back key goes on
  EXPECT_TRUE(sees("description"));
  tap("btn_exit");
  pass(0.5);
  picture("match_leave");
  tap("btn_ok");
  waitUntil([&] { return isAtHome(); }, 30);
  // Being home once is not enough: the eight seconds give the lesson time to start again, and the
  // check is then repeated.
  pass(8);
  picture("match_left");
  EXPECT_TRUE(isAtHome());
  EXPECT_EQ(player().wallet.gold_value, gold + 1000) << "as the question has promised";
}

TEST_F(FirstMatch, WaitsBehindTheGuideToAnotherAccount) {
  begin();
  // The same sentence has to stand there after the popup is closed, which shows that no tap on the
  // popup has reached the tutor behind it.
  const std::string said = textOf("text_01");
  tap("btn_account");
  pass(1);
  picture("match_other_account");
  tap("btn_next");
  tap("POPUP_other_account/btn_close");
  pass(1);
  EXPECT_FALSE(sees("POPUP_other_account"));
  EXPECT_EQ(textOf("text_01"), said);
}

TEST_F(FirstMatch, KeepsNobodyWhoseLeavingTheServerRefuses) {
  begin();
  // Set after begin, so only the request that leaves the lesson is refused. The player has to get
  // home all the same.
  servers().refuse<P_CG_USE_TUTORIAL>(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
  tap("btn_exit");
  tap("btn_ok");
  waitUntil([&] { return isAtHome(); }, 30);
  pass(8);
  picture("match_refused");
  EXPECT_TRUE(isAtHome());
}

TEST_F(FirstMatch, KeepsNobodyWhoseLeavingTheServerDoesNotAnswer) {
  begin();
  servers().delay<P_CG_USE_TUTORIAL>(servers::Servers::forever);
  tap("btn_exit");
  tap("btn_ok");
  // Waits up to 60, twice as long as in the other tests of leaving, because no answer comes and
  // the game has to give up waiting by itself.
  waitUntil([&] { return isAtHome(); }, 60);
  pass(8);
  EXPECT_TRUE(isAtHome());
  // An answer that never comes must not cost the player the connection either.
  EXPECT_TRUE(player().isOnline());
}

TEST_F(FirstMatch, GoesOnWhereItWasLeft) {
  // Puts the state into one flat list, two values for each player and then two for each block. The
  // order is the same at every call, so two lists can be compared as a whole.
  const auto standing = [&] {  // where everybody is, what they have, and whose the blocks are
    const ingame_main& match = *world().findComponent<ingame_main>();
    std::vector<int64_t> all;
    for (const auto& one : match._players) {
      all.push_back(one->CurrentBlockId());
      all.push_back(one->PlayMoney);
    }
    for (const auto& block : match._blocks) {
      all.push_back(block->Owner());
      all.push_back(block->Grade());
    }
    return all;
  };
  begin();
  until("touch_roll");
  hold("btn_roll", 0.5);
  // The second touch_roll belongs to the next roll of the lesson; by then the first move is over
  // and the state stands still enough to be compared.
  until("touch_roll");
  const auto left = standing();
  restart();
  waitUntil([&] { return bool(sees("COMMON_RECONNECTED")); }, 60);
  picture("match_resuming");
  until("touch_roll");
  picture("match_resumed");
  // The resumed match has reached this state by shortcuts such as jump and passTurn instead of by
  // messages and animations, so the comparison checks that both ways end alike.
  EXPECT_EQ(standing(), left);
  hold("btn_roll", 0.5);
  until("touch_buy");
  picture("match_resumed_buy");
}

// Some servers keep who leaves apart from who has won.
TEST_F(FirstMatch, GoesOnAtTheNextLoginForWhoHasLeftIt) {
  servers().replace([](servers::Player& to, const P_CG_USE_TUTORIAL& request) {
    P_GC_USE_TUTORIAL reply;
    reply.tutorialIndex = request.tutorialIndex;
    // One assignment fills both the player's record and the reply, so what the game is told agrees
    // with what the next login finds.
    reply.state = to.privilege.tutorial.at(request.tutorialIndex) =
        Define::TUTORIAL_STATE::TUTORIAL_STATE_EXIT;
    to.send(reply);
  });
  begin();
  until("touch_roll");
  hold("btn_roll", 0.5);
  until("touch_roll");
  tap("btn_exit");
  tap("btn_ok");
  pass(1);
  picture("match_left_to_go_on");
  // Here a second window has to be confirmed after the question, unlike in the plain case of
  // leaving, where one btn_ok leads home.
  tap("btn_ok");
  waitUntil([&] { return isAtHome(); }, 30);
  restart();
  waitUntil([&] { return bool(sees("COMMON_RECONNECTED")); }, 60);
}

TEST_F(FirstMatch, DoesNotAskAgainWhatWasAnsweredBeforeItWasLeft) {
  begin();
  // Stands for having played that far: completeMission stores 3 when mission 4 is the next one.
  // The restart then has to run through everything before it.
  lastMissionCompleted.set(3);
  restart();
  waitUntil([&] { return bool(sees("COMMON_RECONNECTED")); }, 60);
  pass(3);
  picture("match_resuming_late");
  waitUntil([&] { return bool(sees("navigation_start/scale/text")); });
  picture("match_resume_banner");
  until("touch_card");
  picture("match_resumed_late");
  // offerBuyout says nothing while a match is being resumed, so the button of a takeover already
  // answered must not be there.
  EXPECT_FALSE(sees("ingame_button_takeover"));
}

TEST_F(FirstMatch, LeavesTheWayOutFreeWhenTheConnectionIsLost) {
  begin();
  servers().cut();
  pass(5);
  picture("match_cut");
  EXPECT_TRUE(canTap("btn_ok")) << "in front of the tutor";
}

TEST_F(FirstMatch, OffersAnotherCharacterInFrontOfTheTutor) {
  begin();
  ingame_popup_manager::of(*world().findComponent<ingame_main>()).Show(INGAME_POPUP_TYPE::TUTORIAL_ADPOPUP);
  // One frame only: the popup is open but must not take taps yet. A second later the same button
  // has to work.
  frame();
  EXPECT_FALSE(canTap("btn_ad_upgrade")) << "by a tap that was meant for the tutor";
  pass(1);
  picture("match_advert");
  EXPECT_TRUE(canTap("btn_ad_upgrade"));
  tap("INGAME_TUTORIAL_AD/btn_ok");
  pass(0.3);
  picture("match_advert_asks");
  tap("CONFIRM_POPUP/btn_ok");
  pass(1);
  EXPECT_FALSE(sees("btn_ad_upgrade"));
}

TEST_F(FirstMatch, LendsAStrongerCharacterForAnAdvert) {
  begin();
  // No table of the samples has such an advert.
  edit(tables()._adsInfoList[0]).type = ADVERTISING_TYPE::AD_TUTORIAL_CHAR;
  // Called after the row has been changed, so that the manager starts from a table with this kind
  // of advert in it.
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_TUTORIAL_CHAR); });
  pass(0.2);
  // A copy, not a reference, because the equipped character is replaced during the test and its
  // old seq is needed at the end.
  const USER_ITEM_CHARACTER plain = global().EquipInfo.character;
  servers().replace([&](servers::Player& to, const P_CG_USE_ADVERTISING& request) {
    P_GC_USE_ADVERTISING reply;
    reply.advertisingType = request.advertisingType;
    // The reply removes the old character and brings one with a new seq in the same message. The
    // checks below look for both halves: 987 is equipped, and the old seq is no longer in the
    // inventory.
    reply.deleteCharacterSeq = plain.seq;
    reply.userItemInfo = plain;
    reply.userItemInfo.seq = 987;
    reply.userItemInfo.iteminfo_char_ID = 51;
    to.send(reply);
  });
  ingame_main& match = *world().findComponent<ingame_main>();
  ingame_popup_manager::of(match).Show(INGAME_POPUP_TYPE::TUTORIAL_ADPOPUP);
  tap("btn_ad_upgrade");
  waitFor("not a real advert");
  tap("btn_ok");
  pass(3);
  picture("match_advert_lent");
  EXPECT_FALSE(sees("btn_ad_upgrade"));
  EXPECT_EQ(global().EquipInfo.character.seq, 987);
  EXPECT_FALSE(inventory().GetCharacter(plain.seq, false));
}

struct KoreanFirstMatch : FirstMatch {
  KoreanFirstMatch() { language = "kr"; }
};

TEST_F(KoreanFirstMatch, TellsWhatItsMissionIsAbout) {
  begin();
  // The helper until would wait for the talk to be gone, but the banner has to be caught as soon
  // as it shows. So this loop taps when it can and otherwise lets 0.3 pass, for 20 rounds at most.
  for (int taps = 0; taps < 20 && !sees("navigation_start/scale/text"); ++taps) {
    if (canTap("btn_touch"))
      tap("btn_touch");
    else
      pass(0.3);
  }
  pass(0.7);
  picture("match_korean_lesson");
  EXPECT_TRUE(shows("첫 도시 얻기"));
  until("touch_roll");
  hold("btn_roll", 0.5);
  picture("match_korean");
}

struct FirstMatchAgain : FirstMatch {
  // The constructor of FirstMatch has set isTaught to false by now; this turns it round before the
  // test starts.
  FirstMatchAgain() { isTaught = true; }
};

TEST_F(FirstMatchAgain, IsPlayedFromTheSettings) {
  open(PopupType::OPTION);
  tap("gameInfoBtn");
  tap("btn_tutorial");
  begin();
  picture("match_replay");
  // In a replay the back key asks whether to go on, whereas for a newcomer it acts like a tap on
  // the tutor. Leaving is confirmed with btn_skip here, not with btn_ok.
  back();
  picture("match_replay_back");
  tap("btn_continue");
  until("touch_roll");
  EXPECT_TRUE(canTap("btn_roll"));
  tap("btn_exit");
  tap("btn_skip");
  waitUntil([&] { return isAtHome(); }, 30);
}

}  // namespace
