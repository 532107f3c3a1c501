/*
 * Plays short scripts of server messages and touches against a dealt hand, then checks which cards
 * are in sight, where they stand, and what they cover or lie behind. Each test first sits down at
 * a room, since that builds the match and the hand that the later steps read. Messages change the
 * model and the view follows, partly by motions, so some steps let time pass before they look. The
 * places in the scripts count from 0, and several results follow from the order in which cards
 * leave and join the hand.
 */
#include "match/cards/test_hand.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/roll_button.h"
#include "text/format.h"
#include "widgets/measure.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The parameters are the number of seats, the height of the window and the language.
struct HandOnTheScreen : HandOfCards, testing::WithParamInterface<std::tuple<int, int, const char*>> {
  static engine::Vec2 onScreen(const engine::Object& of, engine::Vec3 point) {
    return engine::Vec2(engine::Camera::ofLayer(of.layer())->worldToScreen(point));
  }
  // Only the middle of `what` is tested, so a card may overlap its edge. The opposite corners may
  // come in either order: a product is negative just when the spot lies strictly between them.
  // With a.x=100 and b.x=300, x=200 gives 100 * -100 and is inside, while x=350 gives 250 * 50 and
  // is outside.
  bool covers(const engine::Object& what) const {
    const engine::Vec2 spot = onScreen(what, what.worldPosition());
    return std::ranges::any_of(hand().cards(), [&](const auto& one) {
      const auto face = one->object().findDeep("img_SkillCard");
      const auto corners = face->template get<widget::Sprite>()->worldCorners();
      const engine::Vec2 a = onScreen(*face, corners[0]), b = onScreen(*face, corners[2]);
      return (spot.x - a.x) * (spot.x - b.x) < 0 && (spot.y - a.y) * (spot.y - b.y) < 0;
    });
  }
  void expectAllInSight() const {
    for (const auto& one : main()._blocks) EXPECT_FALSE(covers(*stage().GetRegion(one->Id()))) << one->Id();
    for (const char* button : {"Roll_btn_point", "btn_emoticon"})
      EXPECT_FALSE(covers(*shown(button))) << button;
  }
};
// Each number of seats meets both heights and both languages, without running all eight
// combinations.
INSTANTIATE_TEST_SUITE_P(SeatsAndHeight, HandOnTheScreen,
                         testing::Values(std::tuple(4, 576, "kr"), std::tuple(4, 720, "en"),
                                         std::tuple(2, 576, "en"), std::tuple(2, 720, "kr")));

TEST_F(HandOfCards, TwoPlayersLeaveItACorner) {
  sitDown("room seats=2\nmap ingameSkillHud=1");
  const engine::Vec3 resting = card(0).object().worldPosition();
  myTurn();
  // Only x is compared: coming forward may change the height of the hand, but must not push it
  // sideways.
  EXPECT_EQ(card(0).object().worldPosition().x, resting.x);
  picture("corner");
}

TEST_F(HandOfCards, LiesBehindTheGaugeOfTheDice) {
  engine::Screen::resize(1280, 576);
  sitDown("room seats=2\nmap ingameSkillHud=1");
  myTurn();
  // The key is pressed and then kept down, so that the gauge is still up when the depths are
  // compared.
  engine::Input::get().press(engine::Key::space);
  engine::Input::get().hold(engine::Key::space, true);
  pass(0.2);
  picture("gauge_in_front");
  const int gauge = stage()._diceControl->GetUIMessageRollBTN()->object().get<widget::Panel>()->depth();
  for (const auto& one : hand().cards()) EXPECT_LT(one->object().get<widget::Panel>()->depth(), gauge);
}

TEST_F(HandOfCards, ACardThatIsWorthUsingShines) {
  sitDown();
  myTurn();
  // The first two cards are both free to use and differ in 49 against 50, which pins the limit for
  // shining. The third is restricted and has no chance at all.
  state("useRestriction=0,0,200,0 useProbability=49,50,0");
  for (const size_t place : {0, 1, 2})
    EXPECT_EQ(card(place).object().findDeep("EFFECT_CARD_ACTIVE_BEST")->active(), place == 1) << place;
}

TEST_P(HandOnTheScreen, HidesNoBlockAndNoButton) {
  const auto [seats, height, language] = GetParam();
  const std::string name = text::format("_{0}_{1}", seats, height);
  engine::Screen::resize(1280, height);
  engine::settings::setText("LOCAL_LANGUAGE", language);
  loadLanguage();
  StringManager::Instance().LoadData(language, true);
  sitDown(text::format(
              "room seats={0}\nmap ingameSkillHud=1\nseat 2 _currentBlockId=12\nblock 1 owner=1 grade=3\n"
              "block 11 owner=2 grade=3\nblock 23 owner=2 grade=4",
              seats),
          "character.iteminfo_char_ID=4 character.grade=6");
  expectAllInSight();
  picture("rests" + name);
  myTurn("0,0,200,0");
  expectAllInSight();
  picture("ready" + name);
  // The third card is restricted by the 200 above, yet it opens: OnPress does not ask whether a
  // card can be used.
  touch(2);
  picture("open" + name);
  // A touch on the open card closes it again, so the character's skill is opened with no card in
  // the way.
  touch(2);
  tap("btn_character_skill");
  pass(0.5);
  picture("character" + name);
  // The hand held three cards, so this fourth one forces a discard.
  play("TAKE_SKILLCARD playerID=1 skillID=15 enchatAbilityID=1");
  pass(0.4);
  tap("skillcard_location_02");
  picture("discard" + name);
}

TEST_F(HandOfCards, WhatIsSaidBesideItLeavesItFree) {
  engine::Screen::resize(1280, 960);
  sitDown("room seats=4", "_currentBlockId=2");
  myTurn();
  const auto bubble = stage().GetCharAlert(1)->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE");
  pass(1);
  picture("speaks_beside_the_hand");
  const widget::Bounds said = widget::worldBounds(*bubble->find("bg"));
  for (const auto& one : hand().cards()) {
    const widget::Bounds face = widget::worldBounds(*one->object().findDeep("img_SkillCard"));
    // Two boxes are apart as soon as one axis separates them. A bubble from x 10 to 40 beside a
    // face from 50 to 90 passes, whatever their heights.
    EXPECT_TRUE(said.max.x < face.min.x || said.min.x > face.max.x || said.max.y < face.min.y ||
                said.min.y > face.max.y)
        << one->SkillID();
  }
}

TEST_F(HandOfCards, HiddenByTheServerItStaysAwayUntilThatShowsIt) {
  sitDown();
  // A first value of 0 hides the hand, and 1 below shows it. The turn that begins in between must
  // not bring it back.
  play("EFFECT_SCRIPT playerID=1 _effectType=23 addValues=0,0,0,0");
  myTurn();
  EXPECT_THAT(seen(), IsEmpty());
  play("EFFECT_SCRIPT playerID=1 _effectType=23 addValues=1,0,0,0\nwait 0.3");
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
}

TEST_F(HandOfCards, TheCardsOfOthersAreCountedAndTheirDiscardIsWaitedFor) {
  rowOf(2).type = 999;  // cards of this type are not shown to others
  sitDown("room seats=4\nseat 2 _skillCount=3");
  play("TAKE_SKILLCARD playerID=2 skillID=2");
  EXPECT_EQ(player(2).SkillCount(), 4);
  const auto countOf = [&](int64_t id) {
    const auto label = stage().GetHUD(id)->findDeep("SkillInfo")->find("label");
    return label->activeInHierarchy() ? std::string(label->get<widget::Label>()->text()) : "";
  };
  EXPECT_EQ(countOf(2), "4");
  EXPECT_EQ(countOf(1), "");  // the own hand is in sight, so it needs no count
  play("REMOVE_SKILLCARD playerID=3 skillIdx=0");
  EXPECT_EQ(countOf(3), "0");
  EXPECT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP_WAIT"));
  picture("waiting_for_discard");
  // Place 3 is the fourth card of player 2, the one too many. With it gone, neither the notice nor
  // the player's own choice may be left open.
  play("SELECT_SKILLCARD_LIST playerID=2 skillID=1,2,3\nREMOVE_SKILLCARD playerID=2 skillIdx=3");
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP_WAIT") || shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
}

TEST_F(HandOfCards, ShownAnewItIsTheSameHand) {
  sitDown();
  myTurn("0,200,0,0");
  // The hand 4, 9, 24 has the restrictions 0, 200, 0. Returning place 0 leaves 9 with 200 and 24
  // with 0, so after the rebuild the first card must rest and the second be usable.
  play("RETURN_SKILLCARD playerID=1 skillIdx=0,-1,-1\nanew");
  EXPECT_THAT(seen(), ElementsAre(9, 24));
  EXPECT_FALSE(card(0).ProcessSkillCardActive());
  EXPECT_TRUE(card(1).ProcessSkillCardActive());
  // Two cards and two more make four, so the rebuilt view has to open the choice again.
  play("TAKE_SKILLCARD playerID=1 skillID=1\nTAKE_SKILLCARD playerID=1 skillID=2\nanew");
  EXPECT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
}

TEST_F(HandOfCards, WhileTheServerPlaysTheHandIsAwayAndNothingIsAsked) {
  sitDown();
  myTurn();
  touch(0);
  main().OnAutoPlay(true);
  play("TAKE_SKILLCARD playerID=1 skillID=15");
  EXPECT_THAT(seen(), IsEmpty());
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP") || shown("Empty_Click"));
  // The hand is 4, 9, 24, 15 here. Removing place 0 leaves 9, 24, 15, changing place 0 makes it 1,
  // 24, 15, and returning place 1 leaves 1, 15.
  play(
      "REMOVE_SKILLCARD playerID=1 skillIdx=0\n"
      "CHANGE_SKILLCARD playerID=1 handSkillSlot=0,-1,-1 deckSkill[0].skillID=1\n"
      "RETURN_SKILLCARD playerID=1 skillIdx=1,-1,-1");
  EXPECT_THAT(seen(), IsEmpty());
  main().IsAutoPlay = false;
  pass(1);
  EXPECT_THAT(seen(), ElementsAre(1, 15));

  // The server has yet to discard when the player is back.
  main().OnAutoPlay(true);
  // Now 1, 15, 4, 9 are held, one too many. The hand stays away until place 3, the 9, is
  // discarded.
  play("TAKE_SKILLCARD playerID=1 skillID=4\nTAKE_SKILLCARD playerID=1 skillID=9");
  main().IsAutoPlay = false;
  pass(1);
  EXPECT_THAT(seen(), IsEmpty());
  play("REMOVE_SKILLCARD playerID=1 skillIdx=3");
  EXPECT_THAT(seen(), ElementsAre(1, 15, 4));
}

TEST_F(HandOfCards, StandsAtItsPlacesAlsoInAWindowOfAnotherShape) {
  sitDown("room seats=2");
  myTurn();
  const auto isAt = [](const UIMessageSkillCard& card, const engine::Ref<engine::Object>& place) {
    return (card.object().worldPosition() - place->worldPosition()).length() < 0.001;
  };
  // One window is wider and one narrower in shape: 1600 to 720 is about 2.22, 960 to 720 about
  // 1.33. The short wait gives the hand a frame to place its cards anew.
  for (const int width : {1600, 960}) {
    engine::Screen::resize(width, 720);
    pass(0.1);
    for (const auto& one : hand().cards()) EXPECT_TRUE(isAt(*one, one->Location)) << width;
  }
  touch(1);
  engine::Screen::resize(1600, 720);
  pass(0.1);
  picture("open_card_in_a_wider_window");
  EXPECT_TRUE(isAt(card(1), card(1).LocationLarge));
  EXPECT_TRUE(isAt(card(0), card(0).Location));
}

}  // namespace
