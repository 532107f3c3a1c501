#include "core/saved.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "net/messages/packet_ids.h"
#include "net/messages/research.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/research.h"
#include "testing/random_player.h"
#include "testing/whole_start.h"
#include "text/format.h"
#include "text/text_of.h"
#include "tuning/research/chapters.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using CODE = PACKET_ERROR_CODE;
constexpr int32_t fox = 1, rabbit = 2, guildGarden = 40001;

struct Research : Playing {
  Research() { startsByItself = false; }
  void begin() {
    start();
    for (const char* kind : {"Character", "Dice", "Goods", "SkillCard", "Guild"})
      Saved<std::string>(std::string("Research") + kind).set("seen");
    go(SCENE_RESEARCH);
  }
  size_t uses() { return servers().heard<P_CG_USE_CAPSULE>().size(); }
  int32_t sum(int32_t chapter) {
    int32_t all = 0;
    for (int32_t i = 1; i <= 7; ++i) all += servers::noteOf(player(), chapter, i)->m_gauge;
    return all;
  }
  void fill(int32_t chapter, int32_t lacking = 0, bool isClaimed = false) {
    for (int32_t i = 1; i <= 7; ++i) {
      USER_RESEARCH_NOTE_INFO& note = *servers::noteOf(player(), chapter, i);
      note.m_gauge =
          tables().GetResearchNoteListByChapterId(chapter, i)->m_max_gauge - (i == 7 ? lacking : 0);
      note.m_got_reward = isClaimed;
    }
  }
  void letItLand() {
    waitUntil([this] { return !sees("RewardSkip"); });
  }
};

TEST_F(Research, ACapsuleFillsANoteAndTheNextIsNotAskedFor) {
  begin();
  picture("research");
  tap("Fox");
  picture("research_fox");
  const int32_t before = sum(fox);
  tap("btn_chapter_capsule");
  picture("research_question");
  tap("btn_probability");
  back();
  tap("btn_cancel");
  EXPECT_EQ(uses(), 0u);
  tap("btn_chapter_capsule");
  tap("btn_use");
  pass(0.4);
  picture("research_draw");
  EXPECT_EQ(textOf("btn_chapter_capsule/price"), "11");
  letItLand();
  picture("research_drawn");
  EXPECT_EQ(sum(fox), before + 1);

  servers().delay<P_CG_USE_CAPSULE>(0.3);  // so that the finger is lifted before the reply comes
  tap("btn_common_capsule");
  tap("RewardSkip");
  EXPECT_EQ(sum(fox), before + 2);
  EXPECT_EQ(textOf("btn_common_capsule/price"), "39");
  tap("btn_chapter_capsule");
  waitUntil([this] { return sees("RewardSkip"); });
  back();
  EXPECT_FALSE(sees("RewardSkip"));
  EXPECT_EQ(scene(), SCENE_RESEARCH);

  tap("Dice");
  tap("btn_common_capsule");
  EXPECT_TRUE(shows("Use a capsule?")) << "each tab asks once";
}

TEST_F(Research, TheBackKeyClosesAPopupBeforeTheDrawBelowItIsSkipped) {
  begin();
  tap("Fox");
  tap("btn_chapter_capsule");
  tap("btn_use");
  waitUntil([this] { return sees("RewardSkip"); });
  PopupManager::ShowPopupEx({.popupType = PopupType::OK, .message = "Hello"});
  pass(0.2);
  back();
  EXPECT_EQ(popups(), 0);
  EXPECT_TRUE(sees("RewardSkip"));
  back();
  EXPECT_FALSE(sees("RewardSkip"));
  EXPECT_EQ(scene(), SCENE_RESEARCH);
}

TEST_F(Research, AClaimedAbilityShowsOnItsItem) {
  const int32_t worn = player().equip.character.iteminfo_char_ID;
  int32_t chapter = 0;
  for (const RESEARCH_NOTE* note : tables().GetResearchNoteListChapterIdx(Define::NOTE_TYPE::CHARACTER, 1))
    if (std::ranges::count(*note->m_apply_ids, worn) > 0) chapter = note->m_chapter_id;
  ASSERT_GT(chapter, 0);
  fill(chapter);
  servers::noteOf(player(), chapter, 1)->m_gauge = 2;
  begin();
  tap(research::nameOf(chapter));
  tap("btn_chapter_capsule");
  tap("btn_use");
  letItLand();
  pass(1.5);
  picture("research_full");
  tap("btn_chapter_capsule/disable");
  waitFor("All notes");
  tap("slot_1/ITEM_ALLTYPE_ICON");
  picture("research_ability_claim");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(sees("slot_1/ico_stamp"));
  tap("slot_2/ITEM_ALLTYPE_ICON");
  picture("research_gold_claim");
  tap("btn_ok");
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 20000);
  const std::string ability = research::abilityText(*tables().GetResearchNoteListByChapterId(chapter, 1));
  tap("slot_1/ITEM_ALLTYPE_ICON");
  picture("research_note_info");
  EXPECT_EQ(textOf("info/lb_info"), ability);
  back();

  Saved<std::string>("CharacterEquip").set("seen");
  go(SCENE_CHARACTER);
  tap("Stats");
  picture("research_on_the_character");
  EXPECT_TRUE(shows(ability));
  const auto& cards = inventory()._skillCardList;
  const auto first = std::ranges::find(cards, 1, [](const auto& one) { return one->iteminfo_skill_ID(); });
  ASSERT_NE(first, cards.end());
  EXPECT_EQ((*first)->GetResearchNoteAbilityList().size(), 1u) << "the sample account has learned it";
}

TEST_F(Research, AnAbilityForEveryGradeThereMayEverBeIsListed) {
  for (const RESEARCH_NOTE& note : tables().GetResearchNoteList(Define::NOTE_TYPE::DICE))
    edit(note).m_apply_max = std::numeric_limits<int32_t>::max();
  begin();
  open({.popupType = PopupType::RESEARCH_ITEM_ABILITY});
  tap("btn_dice");
  pass(0.5);
  EXPECT_TRUE(sees("info_list"));
}

TEST_F(Research, TheLastNoteOfAChapterOpensItsReward) {
  fill(fox, 0, true);
  servers::noteOf(player(), fox, 7)->m_got_reward = false;
  begin();
  tap("Fox");
  tap("reward/ITEM_ALLTYPE_ICON");
  picture("research_chapter_info");
  EXPECT_TRUE(shows("6/7"));
  back();
  tap("slot_7/ITEM_ALLTYPE_ICON");
  tap("btn_ok");
  pass(0.3);
  EXPECT_EQ(textOf("reward/hint"), text::of("research_reward_ready"));
  tap("reward/ITEM_ALLTYPE_ICON");
  picture("research_chapter_claim");
  tap("btn_ok");
  pass(0.5);
  picture("research_complete");
  EXPECT_TRUE(sees("reward/ico_stamp"));
  EXPECT_TRUE(servers::noteOf(player(), fox, 0)->m_got_reward);
}

struct NewcomersResearch : Research {
  NewcomersResearch() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersResearch, ALockedChapterSaysHowItOpens) {
  begin();
  picture("research_locked");
  EXPECT_TRUE(sees("chapter_lock"));
  tap("btn_common_capsule/disable");
  waitFor("opens once you own");
  tap("btn_capsule");
  picture("research_empty_bag");
  back();
  EXPECT_EQ(uses(), 0u);
}

TEST_F(NewcomersResearch, AChapterOpensOnceItsItemIsOwned) {
  begin();
  const int32_t character = tables().GetResearchNoteListByChapterId(rabbit, 0)->m_listUnlockId[0];
  player().state<servers::Belongings>().characters.push_back({player().nextSeq(), character});
  pass(5);
  tap("Rabbit");
  picture("research_opened");
  EXPECT_FALSE(sees("chapter_lock"));
  EXPECT_TRUE(canTap("btn_common_capsule"));
}

TEST_F(Research, AHeldButtonGoesOnUsingCapsules) {
  begin();
  tap("Rabbit");
  tap("btn_common_capsule");
  tap("btn_use");
  letItLand();
  hold("btn_common_capsule", 2.2);
  letItLand();
  EXPECT_GE(uses(), 4u);
  EXPECT_LE(uses(), 7u);
  const size_t before = uses();
  pass(2);
  EXPECT_EQ(uses(), before);
}

TEST_F(Research, WithoutCapsulesOneIsBoughtEachTime) {
  servers::capsulesOf(player(), rabbit) = 0;
  begin();
  const int64_t cash = player().wallet.cash_value;
  tap("Rabbit");
  tap("btn_chapter_capsule");
  picture("research_buy");
  tap("btn_use");
  letItLand();
  EXPECT_EQ(player().wallet.cash_value, cash - 20);
  hold("btn_chapter_capsule", 1.2);
  EXPECT_TRUE(shows("Buy one"));
  EXPECT_EQ(uses(), 1u);
}

TEST_F(Research, ARefusalLeavesTheButtonsUsable) {
  begin();
  tap("Rabbit");
  tap("btn_chapter_capsule");
  tap("btn_use");
  letItLand();
  servers().refuse<P_CG_USE_CAPSULE>(CODE::ERROR_CAPSULE);
  tap("btn_chapter_capsule");
  waitFor("You keep your capsules");
  servers().restore();
  pass(1);
  const int32_t before = sum(rabbit);
  tap("btn_chapter_capsule");
  letItLand();
  EXPECT_EQ(sum(rabbit), before + 1);

  fill(fox);
  tap("Fox");
  tap("btn_chapter_capsule");  // the chapter is full at the server
  waitFor("You keep your capsules");
  EXPECT_TRUE(canTap("btn_chapter_capsule"));
}

TEST_F(Research, ARefusedRewardCanBeClaimedLater) {
  fill(fox);
  begin();
  tap("Fox");
  servers().refuse<P_CG_GET_REWARD_RESEARCH>(CODE::ERROR_RESEARCH_NOTE_REWARD);
  tap("slot_2/ITEM_ALLTYPE_ICON");
  tap("btn_ok");
  waitFor("could not be claimed");
  EXPECT_FALSE(sees("slot_2/ico_stamp"));
  servers().restore();
  tap("slot_2/ITEM_ALLTYPE_ICON");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(sees("slot_2/ico_stamp"));
}

TEST_F(Research, CapsulesAreSoldFromTheBag) {
  begin();
  tap("btn_capsule");
  tap("Common Capsule");
  picture("research_bag");
  EXPECT_FALSE(canTap("btn_sell"));
  tap("select/btn_info");
  picture("research_capsule_info");
  back();
  tap("Rabbit Capsule");
  tap("btn_sell");
  picture("research_sell_question");
  tap("btn_ok");
  tap("btn_plus");
  tap("btn_plus");
  picture("research_sell");
  EXPECT_EQ(textOf("GainGold/lblValue"), "1,500");
  tap("RESEARCH_CAPSULE_SELL_POPUP/btn_sell");
  picture("research_sold");
  tap("btn_ok");
  EXPECT_EQ(servers::capsulesOf(player(), rabbit), 9);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 1500);
  EXPECT_EQ(textOf("Capsule_Sell/count/lblMax"), "9");
  for (int i = 0; i < 9; ++i) tap("btn_plus");
  tap("RESEARCH_CAPSULE_SELL_POPUP/btn_sell");
  tap("btn_ok");
  pass(0.5);
  EXPECT_EQ(popups(), 1) << "nothing is left to sell";
  EXPECT_FALSE(shows("Rabbit Capsule"));
}

TEST_F(Research, EditionsUnfoldTheirChapters) {
  const std::string ofTheFirst = "Fireworks", ofTheSecond = "Pirate Raid";
  begin();
  tap("Skill cards");
  picture("research_cards");
  EXPECT_TRUE(shows(ofTheSecond) && !shows(ofTheFirst));
  scrollTo("groups", "1st Edition ");
  tap("1st Edition ");
  pass(0.4);
  picture("research_unfolded");
  tap("2nd Edition ");
  pass(0.4);
  picture("research_folded");
  EXPECT_TRUE(shows(ofTheFirst) && !shows(ofTheSecond));
  tap("btn_ability_new");
  picture("research_abilities");
  tap("Dice");
  picture("research_abilities_dice");
  tap("Skill cards");
  pass(0.4);
  picture("research_abilities_cards");
}

TEST_F(Research, AChapterOfNoEditionHasAPlainRow) {
  begin();
  tap("Equipment");
  tap("24th Edition");
  pass(0.4);
  picture("research_no_edition");
  const std::string name = research::nameOf(20001);
  EXPECT_FALSE(sees({"bg_select", name}));
  tap(name);
  EXPECT_TRUE(sees({"bg_select", name}));
}

TEST_F(Research, TheGuildsTabSaysWhyItIsClosed) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekEndTime + 600);
  begin();
  tap("Guild");
  waitFor("Guild matches are not running");
  EXPECT_TRUE(sees("btn_tab_character/on"));
}

TEST_F(Research, AGuildsChapterTellsOfTheGuildsRewardAndBeginsAnew) {
  servers().clock.set(servers::guildWeek(servers()).thisWeekStartTime + 3600);
  fill(guildGarden, 0, true);
  begin();
  tap("Guild");
  picture("research_guild");
  tap("Guild Garden");
  tap("reward/ITEM_ALLTYPE_ICON");
  picture("research_guild_claim");
  tap("btn_ok");
  waitFor("Your guild has its reward");
  picture("research_guild_anew");
  EXPECT_EQ(servers::guilds(servers()).of(player())->member(player().id)->weekPoint,
            Define::ONE_HUNDRED_MILLION);
  EXPECT_EQ(sum(guildGarden), 0);
  EXPECT_TRUE(canTap("btn_guild_capsule"));
  tap("chapter_list/btn_guide");
  picture("research_guild_guide");
}

TEST_F(Research, AShortcutLeadsToItsTab) {
  start();
  Saved<std::string>("ResearchGoods").set("seen");
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::RESEARCH_GOODS);
  waitUntil([this] { return scene() == SCENE_RESEARCH; });
  waitUntil([this] { return sees("btn_tab_goods/on"); });
}

struct HoarderResearch : Research {
  HoarderResearch() { account = servers::AccountKind::hoarder; }
};

TEST_F(HoarderResearch, HasRoomForAllOfIt) {
  begin();
  for (const char* tab : {"btn_tab_skill", "btn_tab_goods", "btn_tab_dice"}) tap(tab);
  tap("btn_capsule");
  back();
  tap("btn_ability_new");
}

TEST_F(Research, TheFirstVisitIsExplained) {
  const int32_t lesson = tables().GetTutorial("tutorial_research")->tutorialIndex;
  player().privilege.tutorial[lesson] = 0;
  begin();
  pass(1);
  picture("research_lesson");
  EXPECT_TRUE(shows("Research makes what you own stronger"));
  tap("TouchArea");
  pass(1);
  EXPECT_EQ(player().privilege.tutorial[lesson], 1);
  tap("Rabbit");
}

TEST_F(Research, WhatWasLearnedIsKnownInAMatch) {
  begin();
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 40);
  pass(6);
  tap({"bg_moneyinfo", player().userInfo.nickName.str()});
  tap("character/backgound");
  pass(0.5);
  picture("research_in_a_match");
  EXPECT_TRUE(sees("head/research"));
}

struct ResearchCutOff : Research {
  ResearchCutOff() { startsByItself = startsAsAWhole = true; }
};

TEST_F(ResearchCutOff, ACapsuleWhoseAnswerIsLostHasFilledItsNote) {
  downloadAndPlay(*this);
  const auto comeToTheLab = [this] {
    reachTheLobby(*this);
    Saved<std::string>("ResearchCharacter").set("seen");
    go(SCENE_RESEARCH);
    tap("Rabbit");
  };
  servers().replace([this](servers::Player& who, const P_CG_USE_CAPSULE&) {
    ++servers::noteOf(who, rabbit, 1)->m_gauge;
    --servers::capsulesOf(who, rabbit);
    servers().cut();
  });
  comeToTheLab();
  const int32_t before = servers::noteOf(player(), rabbit, 1)->m_gauge;
  tap("btn_chapter_capsule");
  tap("btn_use");
  waitFor("The connection was lost", 20);
  tap("OK");
  servers().restore();
  comeToTheLab();
  EXPECT_EQ(textOf("slot_1/count"), text::format("{0}/3", before + 1));
  EXPECT_EQ(textOf("btn_chapter_capsule/price"), "11");
  EXPECT_EQ(uses(), 1u);
}

struct KoreanResearch : Research {
  KoreanResearch() { language = "kr"; }
};

TEST_F(KoreanResearch, FitsItsScreens) {
  begin();
  picture("research_kr");
  for (const char* tab : {"btn_tab_dice", "btn_tab_goods", "btn_tab_skill", "btn_tab_character"}) {
    tap(tab);
    tap("btn_tooltip");
    picture(std::string("research_kr_") + tab);
  }
  tap("chapter_list/btn_guide");
  picture("research_kr_guide");
  back();
  tap("btn_capsule");
  picture("research_kr_bag");
  back();
  tap("btn_ability_new");
  picture("research_kr_abilities");
  back();
  tap("btn_common_capsule");
  picture("research_kr_use");
}

using ResearchAtRandom = RandomPlayer;

TEST_F(ResearchAtRandom, NothingBreaks) {
  go(SCENE_RESEARCH);
  playAtRandom(1, 150);
}

}  // namespace
