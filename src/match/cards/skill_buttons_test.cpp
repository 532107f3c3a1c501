#include "match/cards/skill_buttons.h"

#include "app/tournament_state.h"
#include "data/records/rows_tournament.h"
#include "match/cards/test_hand.h"
#include "text/format.h"
#include "widgets/button.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using SkillButtons = HandOfCards;

TEST_F(SkillButtons, TheCharactersSkillOpensOrSaysWhyNot) {
  sitDown("room seats=2\nmap ingameSkillHud=1", "character.iteminfo_char_ID=4 character.grade=6");
  myTurn();
  EXPECT_TRUE(shown("hiddencard_alert"));
  play("SHARED_STATUS playerID=1 status=STORYMODE_PAUSE_ON");
  EXPECT_FALSE(shown("hiddencard_alert")) << "its button is away";
  play("SHARED_STATUS playerID=1 status=STORYMODE_PAUSE_OFF");
  EXPECT_TRUE(shown("hiddencard_alert"));
  picture("character_ready");
  tap("btn_character_skill");
  pass(0.4);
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
    tap("btn_character_skill");
    pass(0.3);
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
  tap("btn_character_skill");
  pass(0.3);
  EXPECT_EQ(hand().VisibleSkillCard(), hand()._uiMsgCharSkill->UIMsgSkillCard);
}

TEST_F(SkillButtons, TheCharactersSkillIsAimedUsedAndGivenBack) {
  sitDown("room seats=4", "character.iteminfo_char_ID=4 character.grade=6");
  const auto button = hand()._uiMsgCharSkill;
  const int32_t skillId = button->UIMsgSkillCard->SkillID();
  rowOf(skillId).scriptListWhenUseSkill = parseScripts("select(enemy,char,pick),move(2)");
  myTurn();
  const auto pressUse = [&] {
    tap("btn_character_skill");
    pass(0.4);
    tap("btn_use");
    pass(1.5);
  };
  pressUse();
  tap("btn_SkillCancel");
  pass(0.5);
  EXPECT_FALSE(button->IsShow() || isRollLocked() || shown("skillcard_pivot"));

  rowOf(skillId).scriptListWhenUseSkill = parseScripts("select(bank),receive(0,30)");
  requests();
  pressUse();
  EXPECT_THAT(requests(), Contains(HasSubstr("isCharSkill=1")));
  play(text::format("USE_SKILLCARD playerID=1 skillIndex=-1 skillId={0} isCharSkill=true", skillId));
  play("PAUSE_TURN playerID=1 bIs=false");
  state("useRestriction=0,0,0,0");
  pass(0.5);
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
  tap("btn_character_skill");
  pass(0.4);
  EXPECT_TRUE(shown("btn_use"));
}

TEST_F(SkillButtons, ALeagueWithoutCharactersHasNoButtonForTheirSkills) {
  league().info.emplace().limitMode = LEAGUE_TOURNAMENT_LIMIT_MODE::LG_CHARACTER;
  sitDown(
      text::format("room playType={0}", int32_t{Define::PLAY_TYPE::PLAY_TYPE_LEAGUE_TOURNAMENT_INDIVIDUAL}),
      "character.iteminfo_char_ID=4 character.grade=6");
  myTurn();
  ASSERT_TRUE(hand()._uiMsgCharSkill);
  EXPECT_FALSE(shown("btn_character_skill") || shown("hiddencard_alert"));
}

TEST_F(SkillButtons, ALentCardHasAButtonOfItsOwn) {
  sitDown(text::format("room playType={0}\nmap mapAbilityID=100",
                       int32_t{Define::PLAY_TYPE::PLAY_TYPE_GUILD_RAID_INDIVIDUAL}),
          "character.iteminfo_char_ID=4 character.grade=6");
  global().Users.front()->_inGameSupportSkill.skill.iteminfo_skill_ID = 1;
  handOf(main(), 1) = {};
  dealOpeningHands(main());
  play("anew");
  myTurn("0,0,0,0 useGameMapItemRestrictionList=1,0,0,1");
  const auto press = [&] {
    tap("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/on/btn_character_skill");
    pass(0.4);
  };
  press();
  EXPECT_TRUE(shown("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/skillcard_pivot") && shown("btn_use"));
  picture("lent");
  tap("btn_use");
  pass(1.5);
  EXPECT_THAT(requests(), Contains(HasSubstr("isSupportSkill=1")));
  play(
      "USE_SKILLCARD playerID=1 skillIndex=-1 skillId=1 isSupportSkill=true\nPAUSE_TURN playerID=1 "
      "bIs=false");
  EXPECT_FALSE(isRollLocked());
  press();
  EXPECT_FALSE(hand().VisibleSkillCard());
  EXPECT_TRUE(shown("INGAME_BTN_TREASURE_ASSISTANCE", "ani_main/alert"));
}

}  // namespace
