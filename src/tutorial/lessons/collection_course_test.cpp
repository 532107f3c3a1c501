// The lessons about the collection, as a newcomer comes across them.
#include "data/tables/data_manager.h"
#include "engine/input.h"
#include "items/owned/mailbox.h"
#include "servers/mailbox.h"
#include "servers/owned_items.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"
#include "ui/scene_message_ex.h"

namespace {

// Prepares a new account but holds back the start, because beginAt has to write the account's
// progress and experience before the game runs.
struct CollectionCourse : Playing {
  CollectionCourse() {
    account = servers::AccountKind::newPlayer;
    startsByItself = false;
  }
  static std::string_view lesson() { return SceneMessageEx::current()->GetPlayingTutorialName(); }

  // Sets the tutorial entries from first to last, both included, to 0. beginAt(5, 3, 3) resets
  // entry 3 alone and leaves the others as the new account has them.
  void beginAt(int32_t level, int first = 1, int last = 11) {
    for (int index = first; index <= last; ++index) player().privilege.tutorial[index] = 0;
    player().userInfo.exp = tables().UserLevelToExp(level);
    start();
    settle();
  }
  // Closes what has opened, and taps on through the screen's own guide.
  void settle() {
    // An untouched screen needs four quiet passes of 0.25 s. After back() the increment still
    // runs, so quiet goes on from 0.25 and three more are enough. Something that back() can't
    // close would keep the loop running.
    for (double quiet = 0; quiet < 1; quiet += 0.25) {
      pass(0.25);
      if (popups() == 0 && !shows("@guide_tap_to_go_on")) continue;
      back();
      quiet = 0;
    }
  }
  // Goes by way of the lobby, so the scene is entered anew even if the player is in it already.
  // Without a tab, whatever the scene opens is left for the caller; with one, it is settled first
  // so that the tab can be tapped.
  void visit(SceneKind where, const char* tab = nullptr) {
    go(SCENE_LOBBY);
    settle();
    go(where);
    pass(0.5);
    if (!tab) return;
    settle();
    tap(tab);
  }
  // The member pointer lets one helper serve items of different types. The ids keep the
  // container's order, on which the ElementsAre checks rely.
  std::vector<int32_t> owned(const auto& items, auto id) {
    std::vector<int32_t> ids;
    for (const auto& item : items) ids.push_back(item.*id);
    return ids;
  }
};

struct WholeCourse : CollectionCourse, testing::WithParamInterface<const char*> {
  WholeCourse() { language = GetParam(); }
};

TEST_P(WholeCourse, BringsOneLessonAfterAnotherAndEachPresentOnce) {
  // A row with two lessons expects them one after the other in a single visit. Rows that repeat a
  // scene need a new visit for the next lesson.
  const struct {
    int32_t level;
    SceneKind where;
    const char* tab;
    std::vector<std::string_view> lessons;
  } course[] = {{1, SCENE_CHARACTER, nullptr, {"tutorial_character_gacha"}},
                {2, SCENE_SKILL, nullptr, {"tutorial_skillcard_gacha"}},
                {2, SCENE_SKILL, nullptr, {"tutorial_skillcard_equip"}},
                {3, SCENE_DICE, nullptr, {"tutorial_dice_gacha", "tutorial_dice_buy"}},
                {4, SCENE_GOODS, nullptr, {"tutorial_goods_gacha"}},
                {4, SCENE_GOODS, nullptr, {"tutorial_goods_enchant"}},
                {5, SCENE_GOODS, nullptr, {"tutorial_goods_smelt"}},
                {5, SCENE_CHARACTER, nullptr, {"tutorial_character_enchant"}},
                {5, SCENE_SKILL, "btn_tab_mix", {"tutorial_skillcard_mix"}},
                {6, SCENE_SKILL, "btn_tab_enchant", {"tutorial_skillcard_enchant"}}};
  beginAt(1);
  for (int32_t level = 1; const auto& [from, where, tab, lessons] : course) {
    // std::exchange stores the row's level and returns the one before, so the game restarts only
    // when the level rises: the two rows of level 2 share one restart, and the first row needs
    // none after beginAt(1).
    if (std::exchange(level, from) != from) {
      player().userInfo.exp = tables().UserLevelToExp(from);
      restart();
      settle();
    }
    visit(where, tab);
    for (const std::string_view name : lessons) {
      SCOPED_TRACE(name);
      waitUntil([&] { return lesson() == name; });
      EXPECT_EQ(popups(), 0);
      // At a height of 720 these widths give 4:3, 20:9 and 16:9; the last one stays for the tap
      // below.
      for (const int width : {960, 1600, 1280}) {
        engine::Screen::resize(width, 720);
        pass(0.3);
        waitUntil([] { return true; });  // does it fit?
        picture(std::string(name) + "_" + std::to_string(width));
      }
      tap(canTap("TUTORIAL_DIALOGUE/main/TouchArea") ? "TUTORIAL_DIALOGUE/main/TouchArea"
                                                     : "TUTORIAL_DIALOGUE_GUIDE/main/TouchArea");
    }
    settle();
  }
  // Completion has to outlast the session: after a restart, none of the four scenes may bring a
  // lesson back.
  restart();
  settle();
  for (const int32_t where : {SCENE_CHARACTER, SCENE_SKILL, SCENE_DICE, SCENE_GOODS}) {
    visit(where);
    EXPECT_EQ(lesson(), "") << where;
  }
  const auto& all = player().state<servers::Belongings>();
  using testing::ElementsAre;
  // The lists are exact, so a present that is missing or given twice fails here.
  EXPECT_THAT(owned(all.characters, &USER_ITEM_CHARACTER::iteminfo_char_ID), ElementsAre(1, 3, 4));
  EXPECT_THAT(owned(all.skillCards, &USER_ITEM_SKILL::iteminfo_skill_ID),
              ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 12, 14, 15));
  EXPECT_THAT(owned(all.dice, &USER_ITEM_DICE::iteminfo_dice_ID), ElementsAre(1, 500));
  EXPECT_THAT(owned(all.goods, &USER_ITEM_GOODS::iteminfo_ID), ElementsAre(1, 2));
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(In, WholeCourse, testing::Values("en", "kr"));

TEST_F(CollectionCourse, AllRecipesCanBeMixedOnceTheirLessonIsOver) {
  constexpr int mixing = 3;
  beginAt(5, mixing, mixing);
  visit(SCENE_SKILL, "btn_tab_mix");
  // The recipe must be hidden while the lesson stands, or the check at the end would prove
  // nothing.
  EXPECT_FALSE(shows("@mix_great"));
  tap("TUTORIAL_DIALOGUE/main/TouchArea");
  settle();
  EXPECT_TRUE(shows("@mix_great"));
}

TEST_F(CollectionCourse, TheCardToEnchantComesWithItsInks) {
  constexpr int enchanting = 4;
  beginAt(6, enchanting, enchanting);
  visit(SCENE_SKILL, "btn_tab_enchant");
  tap("TUTORIAL_DIALOGUE/main/TouchArea");
  go(SCENE_LOBBY);
  settle();
  tap("btn_message");
  waitFor("@mail_lesson");
  picture("mailed_inks");
  tap("btn_reward");
  settle();
  visit(SCENE_SKILL, "btn_tab_enchant");
  // A visit with a tab doesn't settle after tapping it, so what the tab opens is closed here
  // before the card is tapped.
  settle();
  tap("@card_hammer");
  tap("btn_auto");
  picture("inks_chosen");
  tap("btn_once_enchant");
  tap("btn_ok");
  pass(4);
  picture("enchanted_card");
  EXPECT_EQ(player().state<servers::Belongings>().skillCards.back().enchantCount, 1);
}

// Skipping must cost the player nothing: the present comes by mail, the skipped lesson doesn't
// play again, and the next one still waits in its own scene.
TEST_F(CollectionCourse, WhoLeavesALessonFindsItsPresentInTheMail) {
  beginAt(4);
  visit(SCENE_GOODS);
  waitUntil([] { return lesson() == "tutorial_goods_gacha"; });
  tap("GUIDE_TUTORIAL/btn_skip");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  settle();
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().iteminfo_ID, 1);
  tap("btn_message");
  waitFor("@mail_lesson");
  picture("mailed_present");
  visit(SCENE_GOODS);
  EXPECT_EQ(lesson(), "");
  EXPECT_TRUE(shows("@guide_tap_to_go_on")) << "the screen's own guide has waited";
  visit(SCENE_SKILL);
  EXPECT_EQ(lesson(), "tutorial_skillcard_gacha") << "the next one";
}

}  // namespace
