#include "app/tournament_state.h"
#include "data/records/rows_map.h"
#include "data/records/rows_tournament.h"
#include "data/records/skill_type.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "match/cards/card_director.h"
#include "match/cards/card_reasons.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/pieces/dice_control.h"
#include "match/popups/block_info.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/script/test_script.h"
#include "net/messages/match_cards.h"
#include "text/format.h"
#include "widgets/button.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct HandOfCards : ScriptedMatch {
  // Seat 1 holds 4, 9 and 24, and has 15 in the deck.
  void sitDown(std::string_view room = "room seats=4", std::string_view more = "") {
    begin(std::string(room) +
          "\nseat 1 _skillCount=3 skillList.skillList[0].iteminfo_skill_ID=4 "
          "skillList.skillList[1].iteminfo_skill_ID=9 skillList.skillList[2].iteminfo_skill_ID=24 "
          "skillList.skillList[3].iteminfo_skill_ID=15 skillList.skillList[3].enchantAbilityID=1 " +
          std::string(more));
  }
  void myTurn(std::string_view restrictions = "0,0,0,0", int cycle = 25) {
    play("GIVE_TURN toId=1 diceNum=2 remainedCycle=" + std::to_string(cycle) +
         "\nPAUSE_TURN playerID=1 bIs=false");
    state("useRestriction=" + std::string(restrictions));
    pass(1.2);
  }
  void state(const std::string& fields, const std::string& transforms = "1,1,1,1") {
    play(
        "SKILL_STATE playerID=1 reinforceRestrictionTransform=1,1,1,1 "
        "useRestrictionTransformIgnoreSpecialState=1,1,1,1 useRestrictionTransform=" +
        transforms + ' ' + fields);
  }

  SkillCardHud& hand() const { return *SkillCardHud::of(main()); }
  UIMessageSkillCard& card(size_t place) const { return *hand().cards().at(place); }
  std::vector<int32_t> seen() const {
    std::vector<int32_t> ids;
    for (const auto& one : hand().cards())
      if (one->object().activeInHierarchy()) ids.push_back(one->SkillID());
    return ids;
  }
  std::vector<int32_t> held() const {
    std::vector<int32_t> ids;
    for (const auto& one : handOf(main(), 1).cards) ids.push_back(one->skillId);
    return ids;
  }
  void touch(size_t place) {
    card(place).object().setName("touched");
    tap("touched", "main/img_SkillCard/txt_name");
    card(place).object().setName("card");
    pass(0.3);
  }
  std::string textOf(const UIMessageSkillCard& card, std::string_view part) const {
    const auto label = card.object().findDeep(part);
    return label->activeInHierarchy() ? label->get<widget::Label>()->text() : "";
  }
  static ITEM_SKILLCARD& rowOf(int32_t id) { return const_cast<ITEM_SKILLCARD&>(*HeldCard{id}.row()); }
  bool isRollLocked() const { return stage()._diceControl->IsRollBtnLock; }
};

TEST_F(HandOfCards, ACardOpensClosesAndAsksToBeUsed) {
  sitDown();
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
  picture("resting");
  myTurn("0,0,200,0");
  picture("my_turn");

  touch(1);
  EXPECT_EQ(hand().VisibleSkillCard().get(), &card(1));
  EXPECT_TRUE(isRollLocked());
  EXPECT_THAT(requests(), Contains(HasSubstr("INGAME_STATUS_ALERT_SKILL_TRY")));
  picture("open");
  tap("Roll_btn_point");
  EXPECT_FALSE(hand().VisibleSkillCard());
  EXPECT_FALSE(isRollLocked());
  pass(0.3);

  touch(2);
  EXPECT_FALSE(shown("btn_use"));
  EXPECT_THAT(textOf(card(2), "txt_tip"), HasSubstr("Nothing would change"));
  picture("says_why");
  touch(2);

  std::vector<int32_t> asked;
  const auto listening = hand().useAsked.listen([&](const auto& used) { asked.push_back(used->SkillID()); });
  touch(0);
  tap("btn_use");
  EXPECT_THAT(asked, ElementsAre(4));
}

TEST_F(HandOfCards, ABlocksCardGivesWayToAnOpenedOneAndToTheDice) {
  const auto isBlockShown = [&] { return main().object().get<BlockInfo>()->IsShowBlockInfoPopup(); };
  sitDown("room seats=2\nmap ingameSkillHud=1");
  myTurn();
  tapBlock(4), pass(0.5);
  ASSERT_TRUE(isBlockShown());
  touch(1);
  EXPECT_FALSE(isBlockShown());
  picture("open_over_the_board");
  touch(1);
  tapBlock(4), pass(0.5);
  ASSERT_TRUE(isBlockShown());
  tap("Roll_btn_point"), pass(0.5);
  EXPECT_FALSE(isBlockShown());
}

TEST_F(HandOfCards, TwoPlayersLeaveItACorner) {
  sitDown("room seats=2\nmap ingameSkillHud=1");
  const engine::Vec3 resting = card(0).object().worldPosition();
  myTurn();
  state("useRestriction=0,0,200,0 useProbability=49,50,0");
  EXPECT_EQ(card(0).object().worldPosition().x, resting.x);
  EXPECT_FALSE(card(0).object().findDeep("EFFECT_CARD_ACTIVE_BEST")->active());
  EXPECT_TRUE(card(1).object().findDeep("EFFECT_CARD_ACTIVE_BEST")->active());
  picture("corner");
}

struct HandOnTheScreen : HandOfCards, testing::WithParamInterface<std::tuple<int, int, const char*>> {
  ~HandOnTheScreen() override { engine::Screen::resize(1280, 720); }
  static engine::Vec2 onScreen(const engine::Object& of, engine::Vec3 point) {
    return engine::Vec2(engine::Camera::ofLayer(of.layer())->worldToScreen(point));
  }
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
INSTANTIATE_TEST_SUITE_P(SeatsAndHeight, HandOnTheScreen,
                         testing::Values(std::tuple(4, 576, "kr"), std::tuple(4, 720, "en"),
                                         std::tuple(2, 576, "en"), std::tuple(2, 720, "kr")));

TEST_P(HandOnTheScreen, HidesNoBlockAndNoButton) {
  const auto [seats, height, language] = GetParam();
  const std::string name = text::format("_{0}_{1}", seats, height);
  engine::Screen::resize(1280, height);
  engine::settings::setText("LOCAL_LANGUAGE", language), loadLanguage();
  StringManager::Instance().LoadData(language, true);
  sitDown(text::format(
              "room seats={0}\nmap ingameSkillHud=1\nseat 2 _currentBlockId=12\nblock 1 owner=1 grade=3\n"
              "block 11 owner=2 grade=3\nblock 23 owner=2 grade=4",
              seats),
          "character.iteminfo_char_ID=4 character.grade=6");
  expectAllInSight(), picture("rests" + name);
  myTurn("0,0,200,0");
  expectAllInSight(), picture("ready" + name);
  touch(2), picture("open" + name), touch(2);
  tap("btn_character_skill"), pass(0.5), picture("character" + name);
  play("TAKE_SKILLCARD playerID=1 skillID=15 enchatAbilityID=1"), pass(0.4);
  tap("skillcard_location_02"), picture("discard" + name);
}

TEST_F(HandOfCards, HiddenByTheServerItStaysAwayUntilThatShowsIt) {
  sitDown();
  play("EFFECT_SCRIPT playerID=1 _effectType=23 addValues=0,0,0,0");
  myTurn();
  EXPECT_THAT(seen(), IsEmpty());
  play("EFFECT_SCRIPT playerID=1 _effectType=23 addValues=1,0,0,0\nwait 0.3");
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
}

TEST_F(HandOfCards, ABeginnerIsGuidedThroughTheDiscard) {
  auto& limit = const_cast<ContentLevelLimitInfo&>(
      *tables().GetContentLevelLimitInfo(Define::CONTENT_LEVEL_LIMIT::LL_INGAME_TOOL_TIP));
  limit.tutorial = true, limit.limitLevel = 99;
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=15"), pass(0.4);
  EXPECT_TRUE(shown("guide_tutorial", "01"));
  picture("guide_pick");
  tap("skillcard_location_02");
  EXPECT_TRUE(shown("guide_tutorial", "02") && !shown("guide_tutorial", "01"));
  picture("guide_confirm");
  requests();
  engine::Input::get().press(engine::Key::escape), pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=1"));
}

TEST_F(HandOfCards, AFourthCardAsksForADiscard) {
  sitDown();
  send("TAKE_SKILLCARD playerID=1 skillID=15 enchatAbilityID=1");
  pass(2.2);
  picture("drawn_card");
  settle();
  EXPECT_THAT(seen(), IsEmpty());
  tap("skillcard_location_02");
  picture("discard");
  tap("btn_ok", "drop");
  pass(1);
  EXPECT_THAT(requests(), Contains("CG_REMOVE_SKILLCARD skillIdx=1"));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=1");
  EXPECT_THAT(seen(), ElementsAre(4, 24, 15));
  EXPECT_EQ(player(1).SkillCount(), 3);
}

TEST_F(HandOfCards, WithoutAPickTheLastCardGoesAndOnlyOnce) {
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=15");
  pass(0.3);
  tap("skillcard_location_01");
  EXPECT_TRUE(shown("img_x"));
  tap("skillcard_location_01");
  EXPECT_FALSE(shown("img_x"));
  requests();
  pass(12);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=3"));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=3");

  // The server does not wait this time.
  play("TAKE_SKILLCARD playerID=1 skillID=15\nREMOVE_SKILLCARD playerID=1 skillIdx=0");
  pass(12);
  EXPECT_THAT(requests(), IsEmpty());
  EXPECT_THAT(seen(), ElementsAre(9, 24, 15));
  EXPECT_FALSE(shown("img_blackbox"));
}

TEST_F(HandOfCards, AnotherCardWaitsForTheDiscard) {
  sitDown();
  send("TAKE_SKILLCARD playerID=1 skillID=15\nTAKE_SKILLCARD playerID=1 skillID=1");
  pass(8);
  EXPECT_THAT(held(), ElementsAre(4, 9, 24, 15));
  tap("skillcard_location_01"), tap("btn_ok", "drop");
  settle();
  EXPECT_THAT(held(), ElementsAre(4, 9, 24, 15, 1));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0"), pass(0.4);
  requests();
  tap("skillcard_location_02"), picture("one_more"), tap("btn_ok", "drop"), pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_REMOVE_SKILLCARD skillIdx=1")) << "there is still one too many";
  play("REMOVE_SKILLCARD playerID=1 skillIdx=1");
  EXPECT_THAT(seen(), ElementsAre(9, 15, 1));
}

TEST_F(HandOfCards, AChoiceIsAnsweredByItsPlaceAndTheHandComesBack) {
  sitDown();
  play(
      "REMOVE_SKILLCARD playerID=1 skillIdx=0\nSELECT_SKILLCARD_LIST playerID=1 skillID=-1,5,7 "
      "causeType=5160");
  tap("draw_01_check_location_02");
  picture("choice");
  requests();
  tap("btn_ok", "keep");
  pass(1);
  EXPECT_THAT(requests(), ElementsAre("CG_SELECT_SKILLCARD_LIST selectSkillIdx=1"));
  EXPECT_THAT(seen(), IsEmpty());
  play("TAKE_SKILLCARD playerID=1 skillID=7 isSelected=true\nwait 0.3");
  EXPECT_THAT(seen(), ElementsAre(9, 24, 7));

  play("SELECT_SKILLCARD_LIST playerID=1 skillID=1,2,3 causeType=5168");
  pass(8);
  EXPECT_THAT(requests(), ElementsAre("CG_SELECT_SKILLCARD_LIST selectSkillIdx=3"));
  myTurn();
  EXPECT_THAT(seen(), ElementsAre(9, 24, 7));
}

struct Step {
  const char* message;
  int32_t count;
  std::vector<int32_t> hand;
  const char* shows;  // at some moment, to everybody
};
const std::vector<Step> steps{
    {"RETURN_SKILLCARD playerID=1 skillIdx=0,-1,2", 1, {9}, "carddeck"},
    {"RETURN_SKILLCARD playerID=1", 1, {9}, "Skill_bottom"},
    {"TAKE_SKILLCARD playerID=1 skillID=1 useSkillWhenDraw=true", 2, {9, 1}, "INGAME_POPUP_SKILLCARD_BLACK"},
    {"TAKE_SKILLCARD playerID=1 skillID=2 isInfinitySkill=true", 3, {9, 1, 2}, "INFINITY_DRAW_CARD"},
    {"ONLY_DRAW_SKILLCARD playerID=1 addedSkillId=6", 3, {9, 1, 2}, "INGAME_POPUP_SKILLCARD_BLACK"},
    {"CHANGE_SKILLCARD playerID=1 handSkillSlot=2,-1,0 deckSkill[0].skillID=15 deckSkill[2].skillID=30",
     3,
     {30, 1, 15},
     "card_2"},
    {"ADDED_SKILLCARD_TO_DECK playerID=1 skillID=20", 3, {30, 1, 15}, "COMMON_SKILLCARD"},
    {"ADDED_SKILLCARD_LIST_TO_DECK targetPlayerId=1 addedSkillIds=20,21,22", 3, {30, 1, 15}, "carddeck"},
    {"REMOVE_SKILLCARD playerID=1 skillIdx=1", 2, {30, 15}, "Skill_bottom"}};

struct EveryCardMessage : HandOfCards, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Seen, EveryCardMessage,
                         testing::Values("me=1", "me=3", "me=watcher", "me=1 views=0"));

TEST_P(EveryCardMessage, ChangesTheHandAndLeavesTheTableClear) {
  sitDown(std::string("room seats=4 ") + GetParam());
  const bool isMine = main().IsLocalPlayer(1), isSeen = SkillCardHud::of(main()).alive();
  for (int number = 0; const Step& step : steps) {
    SCOPED_TRACE(step.message);
    send(step.message);
    if (isSeen) {
      EXPECT_TRUE(passUntil([&] { return shown(step.shows).alive(); }, 5));
      pass(1);
      picture(std::string(GetParam()).substr(3) + "_" + std::to_string(number++));
    }
    settle(), pass(0.3);
    EXPECT_EQ(player(1).SkillCount(), step.count);
    EXPECT_EQ(held(), isMine ? step.hand : std::vector<int32_t>());
    if (!isSeen) continue;
    EXPECT_EQ(seen(), held());
    EXPECT_FALSE(shown("carddeck") || shown("skill_shuffle", "skill_shuffle"));
    if (isMine) EXPECT_FALSE(shown("img_skillcard_back"));
  }
  if (isMine) EXPECT_EQ(handOf(main(), 1).cards[1]->enchantAbilityId, 1);  // it is the player's own copy
}

TEST_F(HandOfCards, OthersAreWaitedForWhileTheyDiscard) {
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
  play("SELECT_SKILLCARD_LIST playerID=2 skillID=1,2,3\nREMOVE_SKILLCARD playerID=2 skillIdx=3");
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP_WAIT") || shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
}

TEST_F(HandOfCards, WhatFitsNothingIsOneLineInTheLog) {
  sitDown();
  for (const char* message :
       {"REMOVE_SKILLCARD playerID=1 skillIdx=3", "RETURN_SKILLCARD playerID=1 skillIdx=0,7,-1",
        "TAKE_SKILLCARD playerID=77 skillID=1", "ADDED_SKILLCARD_LIST_TO_DECK targetPlayerId=77",
        "SELECT_SKILLCARD_LIST playerID=1 skillID=-1,-1,-1",
        "CHANGE_SKILLCARD playerID=1 handSkillSlot=5,-1,-1 deckSkill[0].skillID=15"}) {
    play(message);
    EXPECT_EQ(errors().size(), 1u) << message;
    EXPECT_THAT(seen(), ElementsAre(4, 9, 24)) << message;
    EXPECT_EQ(player(1).SkillCount(), 3);
  }
  // One new card for two places: the second place keeps its card.
  play("CHANGE_SKILLCARD playerID=1 handSkillSlot=0,1,-1 deckSkill[0].skillID=15");
  EXPECT_EQ(errors().size(), 1u);
  EXPECT_THAT(seen(), ElementsAre(15, 9, 24));
}

TEST_F(HandOfCards, BlocksCanBeReadAgainWhenAPopupHasClosedDuringAnExchange) {
  sitDown();
  auto& popups = ingame_popup_manager::of(main());
  const auto exit = popups.Show(INGAME_POPUP_TYPE::EXIT);
  send("CHANGE_SKILLCARD playerID=1 handSkillSlot=2,-1,-1 deckSkill[0].skillID=15"), pass(0.5);
  exit->Cancel(), settle();
  EXPECT_TRUE(popups._bEnablePopupBlockInfo);
}

TEST_F(HandOfCards, ShownAnewItIsTheSameHand) {
  sitDown();
  myTurn("0,200,0,0");
  play("RETURN_SKILLCARD playerID=1 skillIdx=0,-1,-1\nanew");
  EXPECT_THAT(seen(), ElementsAre(9, 24));
  EXPECT_FALSE(card(0).ProcessSkillCardActive());
  EXPECT_TRUE(card(1).ProcessSkillCardActive());
  play("TAKE_SKILLCARD playerID=1 skillID=1\nTAKE_SKILLCARD playerID=1 skillID=2\nanew");
  EXPECT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
}

TEST_F(HandOfCards, NothingIsDiscardedAfterTheMatch) {
  sitDown();
  play("TAKE_SKILLCARD playerID=1 skillID=1\nwait 1");
  ASSERT_TRUE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  requests();
  send("GAME_END roomInitPlaySuccess=1 playResultInfoList[0]._playerId=1 playResultInfoList[0]._isWin=1");
  pass(13);
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP"));
  EXPECT_THAT(requests(), IsEmpty());
}

TEST_F(HandOfCards, WhileTheServerPlaysTheHandIsAwayAndNothingIsAsked) {
  sitDown();
  myTurn();
  touch(0);
  main().OnAutoPlay(true);
  play("TAKE_SKILLCARD playerID=1 skillID=15");
  EXPECT_THAT(seen(), IsEmpty());
  EXPECT_FALSE(shown("INGAME_POPUP_SKILLCARD_DUMP") || shown("Empty_Click"));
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
  play("TAKE_SKILLCARD playerID=1 skillID=4\nTAKE_SKILLCARD playerID=1 skillID=9");
  main().IsAutoPlay = false;
  pass(1);
  EXPECT_THAT(seen(), IsEmpty());
  play("REMOVE_SKILLCARD playerID=1 skillIdx=3");
  EXPECT_THAT(seen(), ElementsAre(1, 15, 4));
}

TEST_F(HandOfCards, ACancelBringsTheCardBackAndFreesTheRoll) {
  sitDown();
  myTurn();
  int cancels = 0;
  const auto use = hand().useAsked.listen([&](const SkillCardHud::Card& used) {
    hand().busy = SkillCardHud::EType::Skill;
    hand().start(hand().PlayUse(used));
    hand().SetActiveHudMySkillCancel(true);
  });
  const auto cancel = hand().cancelled.listen([&](const auto&) { ++cancels; });
  const std::vector<std::function<void()>> ways{[&] { tap("btn_SkillCancel"); },
                                                [&] { engine::Input::get().press(engine::Key::escape); }};
  for (const auto& wayBack : ways) {
    touch(0), tap("btn_use"), pass(1);
    picture("aiming");
    touch(2);
    EXPECT_EQ(hand().VisibleSkillCard().get(), &card(0));  // no other opens meanwhile
    wayBack(), pass(0.5);
    EXPECT_FALSE(hand().busy || hand().VisibleSkillCard() || isRollLocked() || shown("btn_SkillCancel"));
    EXPECT_EQ(card(0).object().find("main")->scale().x, 1);
    EXPECT_FLOAT_EQ(card(0).object().worldPosition().x, card(0).Location->worldPosition().x);
  }
  EXPECT_EQ(cancels, 2);
}

TEST_F(HandOfCards, ItsCountersAndDescriptionsFollowTheMatch) {
  sitDown();
  for (const int rounds : {25, 24}) {
    play("GIVE_TURN toId=1 diceNum=2 remainedCycle=" + std::to_string(rounds)), frame();
    EXPECT_EQ(shown("eff_turn_enhance").alive(), rounds < 25) << "it flashes as it grows";
  }
  myTurn("0,0,0,0", 24);
  EXPECT_EQ(textOf(card(1), "lb_count"), "2");
  myTurn("0,0,0,0", 19);
  EXPECT_EQ(textOf(card(1), "lb_count"), "3");
  EXPECT_THAT(textOf(card(1), "txt_desc"), HasSubstr("30%"));
  state("useRestriction=0,200,137,0 useRestrictSkillCardRemainTurnByImprint=0,0,3,0", "1,0,1,1");
  EXPECT_EQ(textOf(card(1), "lb_count"), "5");
  EXPECT_THAT(textOf(card(1), "txt_desc"), HasSubstr("40%"));
  EXPECT_TRUE(shown("EFFECT_CARD_ACTIVE_TRANSFORM"));
  EXPECT_TRUE(shown("imprint_lock"));
  hand().UpdateSkillCard(904, 3, false, false);
  EXPECT_EQ(textOf(card(0), "lb_count"), "3");
  picture("states");

  touch(0);
  play("GIVE_TURN playerID=1 toId=2 diceNum=2 remainedCycle=19\nPAUSE_TURN playerID=2 bIs=false");
  EXPECT_EQ(textOf(card(0), "txt_tip"), "Wait for your turn to use it.");

  card(1).OnPress(false), pass(0.3);
  play("GIVE_TURN playerID=2 toId=3 diceNum=2 remainedCycle=18\nPAUSE_TURN playerID=3 bIs=false");
  EXPECT_EQ(textOf(card(1), "lb_count"), "") << "it covers an open card";
  card(1).OnPress(false), pass(0.3);
  EXPECT_NE(textOf(card(1), "lb_count"), "");
}

TEST_F(HandOfCards, AReasonQuotesItsNumber) {
  sitDown("room views=0");
  global().RoomInfo.roomGameStart = 1'000'000;
  rowOf(11).useRestrictionList = parseRestrictions("(23,5)(37,6)(38,30)(78,7)(130,4,2)");
  const HeldCard sideways{.skillId = 11, .useRestrictSkillCardRemainTurnByImprint = 3};
  for (const auto& [restriction, quoted] :
       std::map<int32_t, std::string>{{46, "within 4"},
                                      {23, "least 5"},
                                      {37, "last 6"},
                                      {38, "300K"},
                                      {78, "owns 7"},
                                      {130, "2 of your cities with a toll of ×4"},
                                      {157, ": 3"}})
    EXPECT_THAT(reasonText(sideways, nullptr, restriction).value_or(""), HasSubstr(quoted));
  EXPECT_FALSE(reasonText(sideways, nullptr, 39));  // its row says nothing of that
  EXPECT_FALSE(reasonText(HeldCard{4}, nullptr, 16));
  EXPECT_FALSE(reasonText(sideways, nullptr, 9999));
}

TEST_F(HandOfCards, SomeCardsNameAnOpponentOrASum) {
  rowOf(4).type = rowOf(9).type = SKILL_TYPE::ST_VETERAN_PREDATOR;
  rowOf(9).scriptListWhenUseSkill = parseScripts("sel(enemy,char,furthest)");
  rowOf(24).scriptListWhenUseSkill = parseScripts("chargeshot(3)");
  sitDown(
      "room seats=4 teams=1\nseat 2 _currentBlockId=1\nseat 3 _currentBlockId=7\nseat 4 _currentBlockId=22\n"
      "block 1 owner=3\nblock 2 owner=3 grade=2");
  myTurn();
  const auto live = [&](size_t place) { return *card(place).card().parameter.dynamicInfo; };
  EXPECT_EQ(std::pair(live(0).targetPlayerId, live(0).targetValue), std::pair(int64_t{4}, 2));
  EXPECT_EQ(std::pair(live(1).targetPlayerId, live(1).targetValue), std::pair(int64_t{3}, 7));
  play("UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS playerID=1 arriveCitys=1,2,-1,1,1");
  EXPECT_EQ(live(2).chargeShotValue,
            main().GetBlockCurrentToll(&block(1)) + main().GetBlockCurrentToll(&block(2)));
}

TEST_F(HandOfCards, TheCharactersSkillOpensOrSaysWhyNot) {
  sitDown("room seats=2\nmap ingameSkillHud=1", "character.iteminfo_char_ID=4 character.grade=6");
  myTurn();
  EXPECT_TRUE(shown("hiddencard_alert"));
  play("SHARED_STATUS playerID=1 status=STORYMODE_PAUSE_ON");
  EXPECT_FALSE(shown("hiddencard_alert")) << "its button is away";
  play("SHARED_STATUS playerID=1 status=STORYMODE_PAUSE_OFF");
  EXPECT_TRUE(shown("hiddencard_alert"));
  picture("character_ready");
  tap("btn_character_skill"), pass(0.4);
  const auto skill = hand()._uiMsgCharSkill->UIMsgSkillCard;
  EXPECT_EQ(hand().VisibleSkillCard(), skill);
  EXPECT_TRUE(shown("btn_use") && isRollLocked() && !shown("hiddencard_alert"));
  EXPECT_EQ(engine::settings::getInt("CHARACTER_HIDDEN_CARD_ALERT", 0), 1);
  picture("character_open");
  touch(2);  // opening another card closes this one
  EXPECT_FALSE(hand()._uiMsgCharSkill->IsShow() || skill->object().activeInHierarchy());
  hand().Empty_Click();

  // A card of the hand has been used already.
  main().CurTurnPhase = ingame_main::TURN_PHASE::BEFORE_DICE_PHASE;
  EXPECT_FALSE(hand().ProcessSkillCardActive());
  EXPECT_TRUE(skill->ProcessSkillCardActive());

  const auto refusal = [&] {
    tap("btn_character_skill"), pass(0.3);
    EXPECT_FALSE(hand().VisibleSkillCard());
    return shown("ani_main", "alert/Label")->get<widget::Label>()->text();
  };
  player(1).PlayInfo()._usedCharSkill = true;
  EXPECT_THAT(refusal(), HasSubstr("already used"));
  picture("character_used");
  player(1).ReactiveCharSkillTurn = 2;
  EXPECT_THAT(refusal(), HasSubstr("with 2 rounds left"));
  picture("character_comes_back");
  player(1).EquipInfo().character.grade = 3;
  EXPECT_THAT(refusal(), HasSubstr("higher grade"));
  player(1).EquipInfo().character.grade = 6;
  play("EFFECT_SCRIPT playerID=1 _effectType=19 addValues=25,1,0,0");  // the skill comes back in this round
  tap("btn_character_skill"), pass(0.3);
  EXPECT_EQ(hand().VisibleSkillCard(), hand()._uiMsgCharSkill->UIMsgSkillCard);
}

TEST_F(HandOfCards, TheCharactersSkillIsAimedUsedAndGivenBack) {
  sitDown("room seats=4", "character.iteminfo_char_ID=4 character.grade=6");
  const auto button = hand()._uiMsgCharSkill;
  const int32_t skillId = button->UIMsgSkillCard->SkillID();
  rowOf(skillId).scriptListWhenUseSkill = parseScripts("select(enemy,char,pick),move(2)");
  myTurn();
  const auto pressUse = [&] { tap("btn_character_skill"), pass(0.4), tap("btn_use"), pass(1.5); };
  pressUse();
  tap("btn_SkillCancel"), pass(0.5);
  EXPECT_FALSE(button->IsShow() || isRollLocked() || shown("skillcard_pivot"));

  rowOf(skillId).scriptListWhenUseSkill = parseScripts("select(bank),receive(0,30)");
  requests();
  pressUse();
  EXPECT_THAT(requests(), Contains(HasSubstr("isCharSkill=1")));
  play(text::format("USE_SKILLCARD playerID=1 skillIndex=-1 skillId={0} isCharSkill=true", skillId));
  play("PAUSE_TURN playerID=1 bIs=false"), state("useRestriction=0,0,0,0"), pass(0.5);
  picture("character_spent");
  EXPECT_EQ(shown("btn_movable_tolls")->get<widget::Button>()->state(), widget::Button::State::normal);
  EXPECT_FALSE(button->IsShow() || hand().busy || isRollLocked() || shown("Empty_Click"));
  EXPECT_THAT(seen(), ElementsAre(4, 9, 24));
  EXPECT_EQ(player(1).SkillCount(), 3);

  player(1).PlayInfo()._usedCharSkill = false;
  const auto change = button->start(button->PlayChangeSkillFx());
  EXPECT_TRUE(passUntil([&] { return shown("eff_active_btn").alive(); }, 2));
  EXPECT_TRUE(passUntil([&] { return change.done(); }, 3));
  myTurn("0,0,0,0", 24);
  tap("btn_character_skill"), pass(0.4);
  EXPECT_TRUE(shown("btn_use"));
}

TEST_F(HandOfCards, ALeagueWithoutCharactersHasNoButtonForTheirSkills) {
  league().info.emplace().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_CHARACTER;
  sitDown(
      text::format("room playType={0}", int32_t{Define::PLAY_TYPE::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL}),
      "character.iteminfo_char_ID=4 character.grade=6");
  myTurn();
  ASSERT_TRUE(hand()._uiMsgCharSkill);
  EXPECT_FALSE(shown("btn_character_skill") || shown("hiddencard_alert"));
}

TEST_F(HandOfCards, ALentCardHasAButtonOfItsOwn) {
  sitDown(text::format("room playType={0}\nmap mapAbilityID=100",
                       int32_t{Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL}),
          "character.iteminfo_char_ID=4 character.grade=6");
  player(1).SupportSkill().skill.iteminfo_skill_ID = 1;
  handOf(main(), 1) = {};
  dealOpeningHands(main());
  play("anew");
  myTurn("0,0,0,0 useGameMapItemRestrictionList=1,0,0,1");
  const auto press = [&] {
    tap("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/on/btn_character_skill"), pass(0.4);
  };
  press();
  EXPECT_TRUE(shown("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/skillcard_pivot") && shown("btn_use"));
  picture("lent");
  tap("btn_use"), pass(1.5);
  EXPECT_THAT(requests(), Contains(HasSubstr("isSupportSkill=1")));
  play(
      "USE_SKILLCARD playerID=1 skillIndex=-1 skillId=1 isSupportSkill=true\nPAUSE_TURN playerID=1 "
      "bIs=false");
  EXPECT_FALSE(isRollLocked());
  press();
  EXPECT_FALSE(hand().VisibleSkillCard());
  EXPECT_TRUE(shown("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/alert"));
}

TEST_F(HandOfCards, TheTableShowsACardInPassing) {
  sitDown("room seats=4", "decoEquipInfo.ids=0,0,0,0,0,0,7");
  CardTable& table = *main().object().get<CardTable>();
  EXPECT_EQ(card(0).object().findDeep("img_skillcard_back")->get<widget::Sprite>()->name(),
            "ingame_frame_bg_SkillCardDeck_002");
  const auto small = table.start(table.ShowSmallSkillCard(SkillCard::Create(24), "decrease_goods_count"));
  pass(1);
  EXPECT_TRUE(shown("INGAME_POPUP_GOODS_INVALIDATE"));
  picture("small_card");
  pass(2.1);
  EXPECT_TRUE(small.done() && !shown("INGAME_POPUP_GOODS_INVALIDATE"));
}

TEST_F(HandOfCards, OnlyOwnDrawsOfAnEventOrOfTheMapAreAnnounced) {
  const_cast<DataManager&>(tables())._mapAbilityInfoMap.afterReading([](auto& rows) {
    rows.emplace_back().conditionType = 22;
    rows.back().scriptList = parseScripts("draw(x,6,7)");
  });
  begin("room seats=4\nmap skillRandomDrawID=1");
  for (const auto [playerID, skillID, isAnnounced] :
       {std::tuple(1, 15, true), {1, 7, true}, {1, 5, false}, {2, 15, false}}) {
    send(text::format("TAKE_SKILLCARD playerID={0} skillID={1}", playerID, skillID));
    pass(1.6);
    EXPECT_EQ(shown("INGAME_POPUP_SKILLCARD_DRAW_TOAST").alive(), isAnnounced) << playerID << ' ' << skillID;
    if (playerID == 1 && skillID == 15) picture("event_draw");
    settle();
  }
  EXPECT_TRUE(card(0).object().findDeep("event_frame")->active());
  EXPECT_FALSE(card(1).object().findDeep("event_frame")->active());
  touch(0), picture("event_frame");
}

TEST_F(HandOfCards, ACardShowsWhatItsOwnersCopyHas) {
  rowOf(4).water_mark_pivot = 3, rowOf(4).water_mark_display = "/icon_group/icon_star/common_icon_star_gold";
  sitDown("room seats=4",
          "_imprintControlLevelSkill=2 skillList.skillList[0].transcendExp=99999999 "
          "skillList.skillList[0].nameTagID=1 "
          "skillList.skillList[0].transcendAbilityID1=1 skillList.skillList[0].imprintID=1 "
          "skillList.skillList[0].imprintLevel=3");
  myTurn();
  touch(0);
  picture("precious");
  EXPECT_EQ(textOf(card(0), "lb_step"), "Max");
  EXPECT_FALSE(card(0).object().findDeep("star")->active());
  EXPECT_TRUE(shown("water_mark", "pivot_03/img"));
  const auto tooltip = shown("SKILLCARD_POPUP_DESC_TOOLTIP")->get<POPUP_skillcard_popup_desc_tooltip>();
  EXPECT_EQ(std::any_cast<POPUP_skillcard_popup_desc_tooltip::ARG>(tooltip->_PopupInfo.arg).imprintLevel,
            1005);
  EXPECT_TRUE(passUntil([&] { return textOf(card(0), "txt_name") == "Ada"; }, 10));

  // The same object serves the next card.
  play("REMOVE_SKILLCARD playerID=1 skillIdx=0\nTAKE_SKILLCARD playerID=1 skillID=1");
  EXPECT_FALSE(shown("SKILLCARD_POPUP_DESC_TOOLTIP") || shown("water_mark") || isRollLocked());
  EXPECT_FALSE(passUntil([&] { return textOf(card(2), "txt_name") != "Early Gift"; }, 6));
  play("REMOVE_SKILLCARD playerID=1 skillIdx=2\nTAKE_SKILLCARD playerID=1 skillID=4 isRedraw=true");
  EXPECT_EQ(card(2).ImprintControlLog(), "origin:-1 control:2");
}

TEST_F(HandOfCards, ACardThatCostsTheFineControlOfTheDiceAsksFirst) {
  rowOf(4).type = 908;
  sitDown();
  myTurn();
  player(1).MicroCtrlValue = 3;
  int uses = 0;
  const auto listening = hand().useAsked.listen([&](const auto&) { ++uses; });
  touch(0);
  for (const auto& [answer, left] : {std::pair("btn_cancel", 3), std::pair("btn_ok", 0)}) {
    EXPECT_EQ(uses, 0);
    tap("btn_use"), pass(0.5);
    tap("INGAME_POPUP_DICE_USE", answer), pass(0.5);
    EXPECT_EQ(player(1).MicroCtrlValue, left);
  }
  EXPECT_EQ(uses, 1);
}

TEST_F(HandOfCards, OthersThanCardsHoldTheRoll) {
  sitDown();
  myTurn();
  hand().HudVisible(false);
  hand().busy = SkillCardHud::EType::IceBlock;
  touch(0);
  EXPECT_TRUE(isRollLocked() && !hand().VisibleSkillCard());
  hand().HudVisible(true);
  EXPECT_FALSE(isRollLocked() || hand().busy || shown("Empty_Click"));

  hand().busy = SkillCardHud::EType::QuestScroll;
  hand().RollButtonLock(true);
  hand()._hudMyScrollCancel->setActive(true), frame();
  tap("btn_ScrollCancel");
  EXPECT_FALSE(isRollLocked() || hand().busy);

  play("RUN_RESERVED_SKILLCARD playerID=2 causeType=248\nRUN_RESERVED_SKILLCARD playerID=1 causeType=247");
  EXPECT_FALSE(isRollLocked());
  play("RUN_RESERVED_SKILLCARD playerID=1 causeType=248");
  EXPECT_TRUE(isRollLocked());
}

TEST_F(HandOfCards, TranscendenceComesToACardAndGoes) {
  sitDown();
  const auto bonus = [&] { return player(2).GetSkillTranscendAbilityValue(9, 6)[0]; };
  play(
      "APPLY_SKILLCARD_TRANSCEND_ABILITY _targetPlayerId=2 _skillId=9 _transcendId=1\n"
      "APPLY_SKILLCARD_TRANSCEND_ABILITY _targetPlayerId=77 _skillId=9 _transcendId=1");
  EXPECT_EQ(bonus(), 5);
  send("ACTIVE_SKILLCARD_TRANSCEND_ABILITY playerID=2 _skillId=9,0,0 _transcendId=1,0,0");
  pass(0.5);
  EXPECT_TRUE(shown("INGAME_ALERT_SKILLCARD_TRANSCEND") && !main().isIdle());
  play("REMOVE_SKILLCARD_TRANSCEND_ABILITY playerID=2 _skillId=9 _transcendAbilityType=6");
  EXPECT_EQ(bonus(), 0);
}

}  // namespace
