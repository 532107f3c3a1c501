#include "match/cards/card_director.h"
#include "match/cards/card_reasons.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/pieces/dice_control.h"
#include "match/script/test_script.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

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
  void state(const std::string& fields) {
    play(
        "SKILL_STATE playerID=1 useRestrictionTransform=1,1,1,1 reinforceRestrictionTransform=1,1,1,1 "
        "useRestrictionTransformIgnoreSpecialState=1,1,1,1 " +
        fields);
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
  EXPECT_THAT(textOf(card(2), "txt_tip"), HasSubstr("nothing to work on"));
  picture("says_why");
  touch(2);

  std::vector<int32_t> asked;
  const auto listening = hand().useAsked.listen([&](const auto& used) { asked.push_back(used->SkillID()); });
  touch(0);
  tap("btn_use");
  EXPECT_THAT(asked, ElementsAre(4));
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

TEST_F(HandOfCards, AFourthCardAsksForADiscard) {
  sitDown();
  send("TAKE_SKILLCARD playerID=1 skillID=15 enchatAbilityID=1");
  pass(2.2);
  picture("drawn");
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

}  // namespace
