#include "collection/cards/test_upgrades.h"
#include "tutorial/lessons/test_lessons.h"

namespace {

using enum SKILL_STATE;
using CardLessons = CardUpgrades;

// The tutorial shows the result without sending a request.
TEST_F(CardLessons, ALessonEnchantsACardThatNobodyOwns) {
  const auto act = [](std::vector<std::string> args) { actInLesson(SCENE_SKILL, std::move(args)); };
  openTab("enchant");
  screen().panel<GUISkillEnchant>().IsTutorial = true;
  act({"CLIENT_ONLY_DISPLAY_DUMMY_CARD", "32"});
  tap(row(0));
  act({"CLIENT_ADD_OTHER_ITEM", "30", "2", "1"});
  act({"CLIENT_INIT_ENCHANT_MATERIAL", "2"});
  tap(material(0));
  pass(1);
  picture("lesson_unowned");
  tap("btn_once_enchant");
  EXPECT_EQ(popups(), 0);
  act({"CLIENT_SHOW_ENCHANT_RESULT", "2"});
  tap("acquire/btn_ok");
  pass(1);
  picture("lesson_unowned_enchanted");
  EXPECT_TRUE(shows(text::of("Skill_Enchant_Button1", 1, 3)));
  act({"CLIENT_ADD_OTHER_ITEM", "31", "1", "1"});
  act({"CLIENT_REFRESH_TICKET"});
  tap("btn_effect");
  EXPECT_EQ(popups(), 0);
  act({"CLIENT_SHOW_CHANGE_ABILITY", "3", "32"});
  tap("acquire/btn_ok");
  pass(1);
  picture("lesson_redrawn");
  EXPECT_TRUE(sees("PI_SKILL/enchant/ability/title"));
  EXPECT_EQ(screen().panel<GUISkillEnchant>().Selected_Card()->enchant_ability_id(), 3);
  EXPECT_EQ(servers().heard<P_CG_ENCHANT_SKILL>().size(), 0u);

  const std::string owned = textOf("btn_effect/price/label");
  act({"CLIENT_ADD_OTHER_ITEM", "31", "1", "1"});
  SceneActs::tellSkipped("tutorial_skillcard_enchant");
  EXPECT_FALSE(screen().panel<GUISkillEnchant>().IsTutorial) << "the buttons send again";
  act({"CLIENT_REFRESH_TICKET"});
  EXPECT_EQ(textOf("btn_effect/price/label"), owned) << "the lesson's ticket went with it";
}

TEST_F(CardLessons, ALessonMayPlayAWholeEnchantWithoutTheServer) {
  const auto act = [this](std::vector<std::string> args) {
    actInLesson(SCENE_SKILL, std::move(args));
    pass(1);
  };
  const int64_t gold = player().wallet.gold_value;
  openCards();
  act({"CLIENT_SKILL_GACHA_1EA", "1"});
  pass(3);
  picture("lesson_draw");
  EXPECT_EQ(popups(), 1);
  for (int closed = 0; closed < 5 && popups() > 0; ++closed) {
    back();
    pass(1);
  }
  screen().SetState(ENCHANT);
  pass(1);
  act({"CLIENT_SKILL_SORT"});
  act({"CLIENT_ONLY_DISPLAY_DUMMY_CARD", "1"});
  tap(row(0));
  act({"CLIENT_ADD_OTHER_ITEM", "30", "1", "5"});
  act({"CLIENT_INIT_ENCHANT_MATERIAL", "1"});
  picture("lesson_enchant");
  const auto ability = [this] {
    return screen().panel<GUISkillEnchant>().Selected_Card()->enchant_ability_id();
  };
  act({"CLIENT_SHOW_ENCHANT_RESULT", "1"});
  waitFor("@skill_new_ability");
  picture("lesson_enchanted");
  EXPECT_EQ(ability(), 1);
  for (int closed = 0; closed < 5 && popups() > 0; ++closed) {
    back();
    pass(1);
  }
  act({"CLIENT_ADD_OTHER_ITEM", "31", "1", "1"});
  act({"CLIENT_REFRESH_TICKET"});
  act({"CLIENT_SHOW_CHANGE_ABILITY", "2", "1"});
  waitFor("@skill_new_ability");
  picture("lesson_changed");
  EXPECT_EQ(ability(), 2);
  EXPECT_EQ(global().WalletInfo.gold_value, gold);
  EXPECT_TRUE(servers().heard<P_CG_ENCHANT_SKILL>().empty());
}

TEST_F(CardLessons, ALessonShowsADrawThatNobodyMade) {
  constexpr int64_t firstDrawn = INT64_MAX - 2, lastDrawn = INT64_MAX - 7;
  openCards();
  const size_t owned = inventory()._skillCardList.size();
  for (int twice = 0; twice < 2; ++twice)
    actInLesson(SCENE_SKILL, {"CLIENT_SKILL_GACHA_6EA", "1", "2", "3", "4", "5", "6"});
  pass(1);
  picture("lesson_drawn_cards");
  EXPECT_EQ(screen()._lstSkillCard().at(0)->seq(), firstDrawn) << "the newest one";
  EXPECT_TRUE(sees(row(0)) && sees(row(1)));
  EXPECT_TRUE(inventory().HasSkillCard(firstDrawn) && inventory().HasSkillCard(lastDrawn));
  EXPECT_EQ(inventory()._skillCardList.size(), owned + 6) << "the second time adds none";
  SceneActs::tellSkipped("tutorial_skillcard_mix");
  EXPECT_FALSE(inventory().HasSkillCard(firstDrawn) || inventory().HasSkillCard(lastDrawn));
  actInLesson(SCENE_SKILL, {"CLIENT_ONLY_DISPLAY_DUMMY_CARD", "1"});
  pass(1);
  picture("lesson_card");
  EXPECT_TRUE(sees(row(0)) && !row(1)) << "only the lesson's card";
}

}  // namespace
