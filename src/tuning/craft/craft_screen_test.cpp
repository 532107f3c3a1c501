/*
 * Plays the crafting screen as a player would: the tests tap buttons by name, let time pass, and
 * then compare what the screen shows with what the servers hold. `Crafting` opens the scene and
 * runs one making from the question to the closed reward. Requests can be refused, delayed or cut
 * off at the servers, and `heard` tells whether one was sent at all. Recipes are edited before the
 * scene opens, so that the rows are built from the edited parts. Fixtures that clear
 * `startsByItself` let a test change the player's records first and then call `start()`.
 */
#include "app/game_global.h"
#include "app/holdings.h"
#include "app/scene_flow.h"
#include "collection/cards/skill_editions.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "net/messages/crafting.h"
#include "net/messages/lobby_events.h"
#include "net/messages/missions.h"
#include "net/messages/packet_ids.h"
#include "rules/item_locks.h"
#include "servers/guild_raid.h"
#include "servers/trade.h"
#include "testing/random_player.h"
#include "tuning/craft/complete_items.h"
#include "ui/direct_move_manager.h"
#include "ui/ui_grid_reuse.h"

using enum Define::ITEM_TYPE::Type;

namespace {

struct Crafting : RandomPlayer {
  void openCrafting(const char* tab = "Tap_btn_always") {
    for (const char* guide : {"CompleteNormal", "CompleteContinue", "CompleteTransform"})
      Saved<std::string>(guide).set(guide);
    go(SceneFlow::SCENE::SCENE_COMPLETE);
    tap(tab);
  }
  // Takes one making from the question to the closed reward: the tap on `Reward_effect_Input` cuts
  // the animation short, so 0.2 seconds later the alert must be there. The last wait leaves a
  // chain time to advance its row and to let go of the input, which it holds for half a second.
  void make(const char* step) {
    tap({"btn_on", step});
    tap("btn_ok");
    tap("Reward_effect_Input");
    pass(0.2);
    EXPECT_TRUE(sees("COMPLETE_POPUP_REWARD_ALERT")) << "without the sparks";
    tap("btn_ok");
    pass(1.5);
  }
  int64_t atServer(int32_t type, int32_t id = 0) { return servers::amountOf(player(), type, id); }
};

TEST_F(Crafting, ARecipeCountsItsPartsUsesThemUpAndPays) {
  openCrafting("Tap_btn_event");
  pass(0.5);
  picture("craft_event");
  tap("Tap_btn_always");
  pass(0.5);
  picture("craft_always");
  const int64_t brass = atServer(ITEM_TYPE_CRAFT, 1), gold = atServer(ITEM_TYPE_GOLD);
  const size_t mails = mailbox()._lstMail.size();
  EXPECT_TRUE(shows("40/5"));
  tap({"btn_on", "Old Compass"});
  picture("craft_question");
  tap("btn_ok");
  pass(1.4);
  picture("craft_making");
  waitUntil([this] { return canTap("btn_ok"); });
  pass(0.5);
  picture("craft_reward");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows("35/5"));
  EXPECT_TRUE(shows("1/5"));
  EXPECT_EQ(atServer(ITEM_TYPE_CRAFT, 1), brass - 5);
  EXPECT_EQ(atServer(ITEM_TYPE_GOLD), gold - 5000);
  // The client has not subtracted anything itself: the reply names what is left, and the inventory
  // takes over that number.
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM_TYPE_CRAFT, 1), brass - 5);
  EXPECT_EQ(mailbox()._lstMail.size(), mails + 1);

  tap({"btn_on", "Old Compass"});
  tap("btn_ok");
  // The back key during the animation must skip it and leave the scene open; that is why the
  // alert's button can still be tapped afterwards.
  waitUntil([this] { return canTap("Reward_effect_Input"); });
  back();
  waitUntil([this] { return canTap("btn_ok"); });
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows("2/5"));
}

TEST_F(Crafting, AGroupKeepsItsNameWhenItsRecipesAreSorted) {
  // With the value 1, cleared recipes sink to the end of the list. The group takes its title from
  // the first recipe of the unsorted list, so the entry must still read Old Compass.
  edit(tables()._lstUiDefine[UIDefine::TYPE::COMPLETE_LIST_SORT]).value = "1";
  completeItems().GetCompleteInfo("-1223")->_isClear = true;
  openCrafting();
  pass(0.5);
  picture("craft_sorted");
  EXPECT_TRUE(sees({"btn", "Old Compass"}));
}

TEST_F(Crafting, WhatIsMissingIsToldAndNothingIsSent) {
  openCrafting();
  scrollTo("complete_item_list", {"btn_off", "Spyglass"});
  tap({"btn_off", "Spyglass"});
  picture("craft_missing");
  EXPECT_TRUE(shows("You don't have all the parts yet."));
  EXPECT_TRUE(servers().heard<P_CG_USE_MISSION_COMPLETE_ITEM>().empty());
}

TEST_F(Crafting, APetsLanguageAmongThePartsExplainsItself) {
  const auto recipe = completeItems().GetCompleteInfo("-1223");
  edit(*recipe->_complete_item_info).partsInfo[0] = {ITEM_TYPE_PET_LANGUAGE, 1, 1};
  openCrafting();
  pass(0.5);
  tap({"btn_view", "Come here!"});
  pass(0.5);
  picture("craft_language");
  EXPECT_EQ(textOf("PET_LANG_INFO_EQUIP/info/Item_info/name"), "Come here!");
}

TEST_F(Crafting, ARefusalLeavesTheRecipeAsItWas) {
  // Parts are taken away on a successful reply, so after a refusal the row still counts 40 of them
  // and can be tapped again.
  servers().refuse<P_CG_USE_MISSION_COMPLETE_ITEM>(PACKET_ERROR_CODE::ERROR_USE_MISSION_COMPLETE_ITEM);
  openCrafting();
  tap({"btn_on", "Old Compass"});
  tap("btn_ok");
  pass(0.3);
  EXPECT_TRUE(shows("It could not be made."));
  EXPECT_TRUE(shows("40/5"));
  EXPECT_TRUE(canTap({"btn_on", "Old Compass"}));

  // Chains use another request, which needs its own refusal. The four seconds let the first toast
  // go, so that the second check does not find the old text.
  servers().refuse<P_CG_USE_MAKE_ITEM>(PACKET_ERROR_CODE::ERROR_USE_MAKE_ITEM);
  pass(4);
  tap("Tap_btn_continue");
  tap({"btn_on", "Brass Key"});
  tap("btn_ok");
  pass(0.3);
  picture("craft_refused");
  EXPECT_TRUE(shows("It could not be made."));
  EXPECT_TRUE(shows("0 / 3"));
}

TEST_F(Crafting, AChainIsMadeStepByStepAndEndsWithABonus) {
  openCrafting("Tap_btn_continue");
  pass(0.5);
  picture("craft_chains");
  tap({"btn_R", "Brass Key"});
  pass(0.3);
  picture("craft_later_step");
  tap({"btn_off", "Pocket Watch"});
  EXPECT_TRUE(shows("Make the step before this one first."));
  tap({"btn_L", "Pocket Watch"});
  make("Brass Key");
  EXPECT_TRUE(shows("1 / 3"));
  make("Pocket Watch");
  // The last step opens two alerts, its own reward and then the chain's bonus, hence the extra
  // tap. The counter then starts again at 0 / 3, and the bonus took no fourth request.
  make("Gold Bell");
  picture("craft_bonus");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(shows("0 / 3"));
  EXPECT_EQ(servers().heard<P_CG_USE_MAKE_ITEM>().size(), 3u);
}

// Half a reply is none: nothing stays locked, and nothing is paid twice.
TEST_F(Crafting, ALostConnectionLeavesNothingHalfMade) {
  const int64_t brass = atServer(ITEM_TYPE_CRAFT, 1);
  // The reply does not come: the request is delayed without end, and then the line is cut. After
  // `restore` and a restart the recipe must count 40 again, and one making must cost five parts,
  // not ten.
  servers().delay<P_CG_USE_MISSION_COMPLETE_ITEM>(servers::Servers::forever);
  openCrafting();
  tap({"btn_on", "Old Compass"});
  tap("btn_ok");
  servers().cut();
  servers().restore();
  waitFor("connection was lost");
  tap("OK");
  pass(1);
  restart();
  openCrafting();
  waitFor("40/5");
  make("Old Compass");
  EXPECT_TRUE(shows("35/5"));
  EXPECT_TRUE(shows("1/5"));
  EXPECT_EQ(atServer(ITEM_TYPE_CRAFT, 1), brass - 5);
}

TEST_F(Crafting, CardsStayInTheirDecks) {
  openCrafting();
  tap("Skill Card Ticket");
  pass(0.5);
  picture("craft_cards");
  // Each match writes the same deck slot, so the last copy of card 1 ends up in the deck. Held
  // back there, it leaves too few free copies, and the tap is refused before a request goes out.
  for (const auto& card : inventory()._skillCardList)
    if (card->iteminfo_skill_ID() == 1) holdings().SkillDeckInfo.seq_list[2][0] = card->seq();
  tap({"btn_on", "Skill Card Ticket"});
  EXPECT_TRUE(shows("Some of these cards are in your decks.\nTake them out first."));
  EXPECT_TRUE(servers().heard<P_CG_USE_MISSION_COMPLETE_ITEM>().empty());
}

TEST_F(Crafting, WhatARaidTeamWearsIsKeptAndThePlayerToldWhy) {
  // The raid team is entered in the servers' record, and the client learns of it by the restart.
  // The piece is then looked up by the client's own raid check.
  player().state<servers::RaidRecord>().teams[0] = servers::wornTeam(player());
  restart();
  pass(1);
  const auto worn = std::ranges::find_if(inventory()._lstGoods, [](const auto& piece) {
    return ExtensionDefine::IsRaidBan(piece->_userItemGoods);
  });
  ASSERT_NE(worn, inventory()._lstGoods.end());
  const auto recipe = completeItems().GetCompleteInfo("-1223");
  edit(*recipe->_complete_item_info).partsInfo[0] = {ITEM_TYPE_GOODS, (*worn)->_id(), 1, (*worn)->_grade(),
                                                     (*worn)->_level()};
  openCrafting();
  tap({"btn_on", "Old Compass"});
  picture("craft_raid_team");
  EXPECT_TRUE(shows("assigned to a guild raid team"));
  EXPECT_TRUE(servers().heard<P_CG_USE_MISSION_COMPLETE_ITEM>().empty());
}

TEST_F(Crafting, WhatIsWornIsOnlyShown) {
  // Worn pieces are sorted last when parts are picked, but they are not left out. A recipe that
  // asks for just this one therefore has to end in the warning, not in a request.
  const auto worn = inventory().GetGoods(global().EquipInfo.goodsList.goodsList[0].seq);
  const auto recipe = completeItems().GetCompleteInfo("-1223");
  edit(*recipe->_complete_item_info).partsInfo[0] = {ITEM_TYPE_GOODS, worn->_id(), 1, worn->_grade(),
                                                     worn->_level()};
  openCrafting();
  tap({"btn_on", "Old Compass"});
  picture("craft_worn_part");
  EXPECT_TRUE(shows("You are using one of the parts"));
  EXPECT_TRUE(servers().heard<P_CG_USE_MISSION_COMPLETE_ITEM>().empty());

  // The album does not use its parts up. The number of the worn character is kept to show that it
  // is still owned after the reward.
  const int64_t fox = global().EquipInfo.character.seq;
  tap("Park Album");
  pass(3);
  tap({"btn_on", "Park Album"});
  picture("craft_album");
  EXPECT_TRUE(shows("You keep what it asks for"));
  tap("btn_ok");
  tap("Reward_effect_Input");
  pass(0.2);
  picture("craft_album_reward");
  EXPECT_TRUE(sees("COMPLETE_POPUP_REWARD_ALERT"));
  EXPECT_TRUE(inventory().GetCharacter(fox, false));
}

TEST_F(Crafting, AChainGoesWhenItWasMadeAsOftenAsItMayBe) {
  openCrafting("Tap_btn_continue");
  pass(0.5);
  // Two rounds of three steps use up what the chain allows; the tap after each round closes the
  // bonus. Then the chain stops running and leaves the list, while the Brass Key chain stays.
  for (int round = 0; round < 2; ++round) {
    make("Dice Dust");
    make("Skill Card Ticket");
    make("Equipment Ticket");
    tap("btn_ok");
    pass(1);
  }
  EXPECT_FALSE(shows("Dice Dust"));
  EXPECT_TRUE(shows("Brass Key"));
}

TEST_F(Crafting, AShortcutLeadsToTheChains) {
  openCrafting();
  go(SceneFlow::SCENE::SCENE_LOBBY);
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::COMPLETE_CONTINUE);
  waitFor("Brass Key");
}

// The events are over some day; what is always there stays.
TEST_F(Crafting, AnEventThatEndsMakesRoom) {
  openCrafting("Tap_btn_event");
  const int64_t later = TimeManager::ToUTCTime("2040-01-02");
  // Servers and client keep separate clocks, and both must move. The event tab is then empty, so
  // the screen goes over to the tab of lasting recipes by itself, and a tap on the old tab gets a
  // message.
  servers().clock.set(later);
  TimeManager::SetUTCStandard(later);
  pass(1);
  waitFor("Old Compass");
  tap("Tap_btn_event");
  EXPECT_TRUE(shows("There is nothing to craft right now."));
}

TEST_F(Crafting, TheRandomPlayerFindsNoFlaw) {
  openCrafting();
  playAtRandom(1, 150);
}

struct FirstVisit : Playing {
  FirstVisit() { startsByItself = false; }
};

TEST_F(FirstVisit, CraftingExplainsItself) {
  const int32_t lesson = tables().GetTutorial("tutorial_complete_scene")->tutorialIndex;
  // 0 marks the lesson as not yet seen. It has to be set before `start()`, and a value other than
  // 0 at the end shows that the servers were told.
  player().privilege.tutorial.at(lesson) = 0;
  start();
  go(SceneFlow::SCENE::SCENE_COMPLETE);
  pass(1);
  picture("craft_lesson");
  EXPECT_TRUE(shows("Here you make new things"));
  tapAt({640, 60});
  pass(1);
  tapAt({640, 60});
  pass(1);
  picture("craft_lesson_over");
  EXPECT_NE(player().privilege.tutorial.at(lesson), 0);
  EXPECT_TRUE(canTap("Tap_btn_always"));
}

struct Hoarding : Crafting {
  Hoarding() {
    account = servers::AccountKind::hoarder;
    language = "kr";
  }
};

TEST_F(Hoarding, HasRoomForAllOfIt) {
  openCrafting();
  pass(0.5);
  picture("craft_kr");
  make("오래된 나침반");
  tap("btn_book");
  pass(0.5);
  picture("craft_materials_kr");
  back();
  tap("Tap_btn_continue");
  pass(0.5);
  picture("craft_chains_kr");
  tap("Tap_btn_transform");
  pass(0.5);
  picture("craft_transform_kr");
}

struct Transforming : Crafting {
  Transforming() { startsByItself = false; }
  const TRANSFORM_SKILL_SCHEDULE_INFO& schedule() { return *tables()._listSkillTransformSchedule.begin(); }
};

TEST_F(Transforming, StonesFillTheGaugeAndTheCardTurns) {
  auto& cards = player().state<servers::Belongings>().skillCards;
  // Other copies are removed first, so that the card added here is the single one that can turn.
  // `cards` refers to the servers' list, and the last check reads the changed card through it.
  std::erase_if(cards, [&](const auto& card) { return card.iteminfo_skill_ID == schedule()._itemID; });
  cards.push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = schedule()._itemID});
  servers::grant(player(), ITEM_TYPE_TRANSFROM_MATERIAL, 200, 1);
  start();
  openCrafting("Tap_btn_transform");
  pass(0.5);
  picture("transform");
  tap("Btn_complete_off");
  EXPECT_TRUE(shows("Fill the gauge first."));
  servers().refuse<P_CG_VALUATION_TRANSFORM_SKILL>(PACKET_ERROR_CODE::ERROR_TRANSFORM_SKILL);
  tap("Btn_valuation_on");
  tap("btn_ok");
  waitFor("could not be transformed");
  servers().restore();
  // The bound of ten makes a gauge that does not fill fail the test instead of hanging it.
  for (int i = 0; i < 10 && !canTap("Btn_complete_on"); ++i) {
    tap("Btn_valuation_on");
    if (i == 0) picture("transform_question");
    tap("btn_ok");
    pass(1.2);
    if (i == 0) picture("transform_gauge");
    pass(1.5);
  }
  EXPECT_EQ(the("valuation_info/gauge").get<widget::ProgressBar>()->value(), 1);
  picture("transform_full");
  tap("Btn_complete_on");
  tap("btn_ok");
  waitUntil([this] { return canTap("btn_ok"); });
  picture("transform_done");
  tap("btn_ok");
  pass(0.5);
  EXPECT_TRUE(sees("Btn_complete_finish"));
  EXPECT_EQ(cards.back().iteminfo_skill_ID, schedule()._rewardItemID);
}

TEST_F(Transforming, StonesForAnEventAreKeptWhenItEndsBehindTheQuestion) {
  player().state<servers::Belongings>().skillCards.push_back(
      {.seq = player().nextSeq(), .iteminfo_skill_ID = schedule()._itemID});
  servers::grant(player(), ITEM_TYPE_TRANSFROM_MATERIAL, 200, 1);
  const int64_t end = *schedule()._eventTime;
  // The scene opens shortly before the end, and the clocks jump to the end itself while the
  // question is open. The confirmation must look at the time again; the count of 200 stones shows
  // that none was spent.
  servers().clock.set(end - 600);
  start();
  openCrafting("Tap_btn_transform");
  pass(0.5);
  tap("Btn_valuation_on");
  waitFor("during the event");
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  tap("btn_ok");
  waitFor("The event is over.");
  EXPECT_EQ(servers::amountOf(player(), ITEM_TYPE_TRANSFROM_MATERIAL, 1), 200);
}

TEST_F(Transforming, OfSeveralCopiesThePlayerChooses) {
  auto& cards = player().state<servers::Belongings>().skillCards;
  for (const bool isLocked : {false, false, true})
    cards.push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = schedule()._itemID, .locked = isLocked});
  servers::grant(player(), ITEM_TYPE_TRANSFROM_MATERIAL, 200, 1);
  start();
  openCrafting("Tap_btn_transform");
  pass(0.5);
  for (int i = 0; i < 10 && !canTap("Btn_complete_on"); ++i) {
    tap("Btn_valuation_on");
    tap("btn_ok");
    pass(2.7);
  }
  tap("Btn_complete_on");
  pass(0.5);
  picture("transform_choice");
  std::vector<int64_t> copies;
  for (const auto& card : spareCopies(schedule()._itemID)) copies.push_back(card->seq());
  EXPECT_EQ(std::ranges::count(copies, cards.back().seq), 0) << "the locked one";
  // Index 1 is the second row, and the popup lists the copies in the order of `spareCopies`, so
  // `copies.at(1)` must be the card that turned.
  tap(the("COMPLETE_POPUP_SELECT_SKILLCARD").inChildren<UIGridReuse>()->GetRowObjectByIndex(1));
  tap("btn_ok");
  tap("COMMON_POPUP_RESIZE_YES_NO/btn_ok");
  waitFor("Grand Market x1");
  tap("btn_ok");
  EXPECT_EQ(servers::findOwned(cards, copies.at(1))->iteminfo_skill_ID, schedule()._rewardItemID);
}

}  // namespace
