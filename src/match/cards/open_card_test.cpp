#include "match/cards/test_hand.h"
#include "match/popups/block_info.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using OpenCard = HandOfCards;

TEST_F(OpenCard, ACardOpensClosesAndAsksToBeUsedOrSaysWhyItCannot) {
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

TEST_F(OpenCard, ABlocksCardGivesWayToAnOpenedOneAndToTheDice) {
  const auto isBlockShown = [&] { return main().object().get<BlockInfo>()->IsShowBlockInfoPopup(); };
  sitDown("room seats=2\nmap ingameSkillHud=1");
  myTurn();
  tapBlock(4);
  pass(0.5);
  ASSERT_TRUE(isBlockShown());
  touch(1);
  EXPECT_FALSE(isBlockShown());
  picture("open_over_the_board");
  touch(1);
  tapBlock(4);
  pass(0.5);
  ASSERT_TRUE(isBlockShown());
  tap("Roll_btn_point");
  pass(0.5);
  EXPECT_FALSE(isBlockShown());
}

TEST_F(OpenCard, AFixedWalkShowsWhereItEnds) {
  begin(
      "room seats=2\nseat 1 _skillCount=2 skillList.skillList[0].iteminfo_skill_ID=3 "
      "skillList.skillList[1].iteminfo_skill_ID=4");
  myTurn();
  const auto lit = [this] {
    std::vector<int32_t> ids;
    for (const auto& block : main()._blocks)
      if (!block->IsDark) ids.push_back(block->Id());
    return ids;
  };
  EXPECT_EQ(lit().size(), 11u);
  touch(0);
  picture("a_fixed_walk");
  EXPECT_THAT(lit(), ElementsAre(22));
  touch(1);
  EXPECT_EQ(lit().size(), 11u) << "that card leads nowhere";
  tap("Roll_btn_point");
  EXPECT_EQ(lit().size(), 11u);
}

TEST_F(OpenCard, ACancelBringsTheCardBackAndFreesTheRoll) {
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
    touch(0);
    tap("btn_use");
    pass(1);
    picture("aiming");
    touch(2);
    EXPECT_EQ(hand().VisibleSkillCard().get(), &card(0));  // no other opens meanwhile
    wayBack();
    pass(0.5);
    EXPECT_FALSE(hand().busy || hand().VisibleSkillCard() || isRollLocked() || shown("btn_SkillCancel"));
    EXPECT_EQ(card(0).object().find("main")->scale().x, 1);
    EXPECT_FLOAT_EQ(card(0).object().worldPosition().x, card(0).Location->worldPosition().x);
  }
  EXPECT_EQ(cancels, 2);
}

TEST_F(OpenCard, OthersThanCardsHoldTheRoll) {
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
  hand()._hudMyScrollCancel->setActive(true);
  frame();
  tap("btn_ScrollCancel");
  EXPECT_FALSE(isRollLocked() || hand().busy);

  play("RUN_RESERVED_SKILLCARD playerID=2 causeType=248\nRUN_RESERVED_SKILLCARD playerID=1 causeType=247");
  EXPECT_FALSE(isRollLocked());
  play("RUN_RESERVED_SKILLCARD playerID=1 causeType=248");
  EXPECT_TRUE(isRollLocked());
}

}  // namespace
