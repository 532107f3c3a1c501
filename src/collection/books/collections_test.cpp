/*
 * Checks the collections at two levels. CollectionRules builds small tables and asks CollectInfo
 * and Collections directly which item meets a goal and which collection calls the player.
 * CollectionScreen and CollectionCutOff play through the real screen against the test servers:
 * they claim, repeat, refuse and lose requests, and count the mails to see that a reward is paid
 * once. The screen tests call start() themselves, so that each can prepare what it needs, and
 * enter() then opens the scene.
 */
#include "collection/books/collections.h"

#include "core/saved.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_tables.h"
#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/packet_ids.h"
#include "servers/mailbox.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "testing/whole_start.h"
#include "ui/direct_move_manager.h"
#include "widgets/measure.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// The clock stands at the first of June 2026, and the dates of the collections below are chosen
// around it. Two transcend abilities of different types and one piece of equipment with three
// levels are enough for the goals.
struct CollectionRules : TablesTest {
  CollectionRules() {
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-06-01"));
    tables.put("Item_SkillCard_1", "id | equip_group | season", {"5 | 5 | 1"});
    tables.put("skcd_trsd_ability", "id | type", {"31 | 3", "32 | 4"});
    tables.put("Item_Goods", "itemInfoID | type | levelIndex | rate[0] | rate[1] | rate[2]",
               {"7 | 7 | 1 | 1 | 1 | 1"});
    tables.put("GoodsLevel_1", "limitExp", {"0", "100", "200"});
  }

  // The goal points at the parameter, which lives until the return, and only plain values leave
  // the function. The pair holds whether the goal is met and the serial number that was found, or
  // -1.
  static std::pair<bool, int64_t> met(COLLECT_ITEM_INFO row) {
    CollectInfo goal{._info = &row};
    goal.UpdatePartsData();
    return {goal._isCollect, goal._collectCondition};
  }
  // A second or third condition of 0 isn't asked for. With either set, one of the two is enough.
  static COLLECT_ITEM_INFO goal(int32_t type, int32_t id, int32_t level, int32_t second, int32_t third,
                                bool either = false) {
    COLLECT_ITEM_INFO row;
    row.collectType = type;
    row.itemId = id;
    row.goodsLevel = level;
    row.condition2 = second;
    row.condition3 = third;
    row.conditionStatus = either;
    return row;
  }
};

TEST_F(CollectionRules, TheClaimNamesTheCardThatMeetsTheLastCondition) {
  constexpr int32_t card = ITEM_TYPE_SKILLCARD;
  EXPECT_EQ(met(goal(card, 5, 0, 0, 0)), std::pair(false, int64_t{-1}));
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 5});
  inventory().AddSkillCard({.seq = 2, .iteminfo_skill_ID = 5, .enchantAbilityID = 9});
  inventory().AddSkillCard({.seq = 3, .iteminfo_skill_ID = 5, .transcendAbilityID1 = 31});

  // All three cards fit, and the first in the inventory is named.
  EXPECT_EQ(met(goal(card, 5, 0, 0, 0)), std::pair(true, int64_t{1}));
  EXPECT_EQ(met(goal(card, 5, 0, 9, 0)), std::pair(true, int64_t{2}));
  // Ability 31 has type 3 in the table, and the condition compares the type, not the ability's id.
  EXPECT_EQ(met(goal(card, 5, 0, 0, 3)), std::pair(true, int64_t{3}));
  // No card has enchantment 8, so all three stay in the search. Card 3 then meets the third
  // condition, and its serial number is the one reported.
  EXPECT_EQ(met(goal(card, 5, 0, 8, 3, true)), std::pair(true, int64_t{3})) << "either will do";
  EXPECT_FALSE(met(goal(card, 5, 0, 8, 3)).first);
  // Enchantment 9 leaves only card 2, and the third condition is tried on that card alone. Card 3
  // would meet it but is already out of the search.
  EXPECT_FALSE(met(goal(card, 5, 0, 9, 3)).first) << "no single card has both";
  // Without an item id, or with a type that is neither card nor equipment, nothing is searched and
  // condition 1 stays false.
  EXPECT_FALSE(met(goal(card, 0, 0, 0, 0)).first);
  EXPECT_FALSE(met(goal(ITEM_TYPE_DICE, 5, 0, 0, 0)).first);
}

TEST_F(CollectionRules, EquipmentHasToReachItsLevelAndGrade) {
  constexpr int32_t goods = ITEM_TYPE_GOODS;
  inventory().AddOrUpdateGoods({.seq = 1, .iteminfo_ID = 7, .exp = 0}, false);
  EXPECT_TRUE(met(goal(goods, 7, 1, 0, 0)).first);
  // With no experience the piece is at level 1, so a goal of level 2 isn't met by it.
  EXPECT_FALSE(met(goal(goods, 7, 2, 0, 0)).first);
  inventory().AddOrUpdateGoods(
      {.seq = 2, .iteminfo_ID = 7, .exp = 100, .transcend_grade = 2, .transcend_ability = 5}, false);
  // The second piece has 100 experience and reaches level 2. The first fits the item but is
  // dropped for its level, so the claim names serial number 2.
  EXPECT_EQ(met(goal(goods, 7, 2, 0, 0)), std::pair(true, int64_t{2}));
  EXPECT_EQ(met(goal(goods, 7, 1, 2, 5)), std::pair(true, int64_t{2}));
  // Grade 2 is met here, so the ability has to be exactly 4, and the piece has 5.
  EXPECT_FALSE(met(goal(goods, 7, 1, 2, 4)).first) << "another ability";
  // Nobody has grade 3, so condition 2 fails and an ability of 5 counts as more than the wanted 4.
  // Either condition is enough, and the goal is met.
  EXPECT_TRUE(met(goal(goods, 7, 1, 3, 4, true)).first) << "a better one, when none has the grade";
}

TEST_F(CollectionRules, OnlyARunningCollectionCallsThePlayer) {
  // The rows go in before the test first asks for collections(), because the constructor is where
  // they are read. On the first of June collection 1 is over and left out, 2 is listed but hasn't
  // begun, and 3 is running.
  tables.put("collectItems", "index | startTime | startEnd | collectType | itemId",
             {"1 | 2026-01-01 | 2026-05-01 | 9 | 5", "2 | 2026-07-01 | 2026-08-01 | 9 | 5",
              "3 | 2026-05-01 | 2026-07-01 | 9 | 5"});
  EXPECT_EQ(collections()._collectItemInfoList.size(), 2u) << "one is over";
  EXPECT_FALSE(collections().IsExistCollection());
  inventory().AddSkillCard({.seq = 1, .iteminfo_skill_ID = 5});
  // Nothing was refreshed after the card was added. The answer is still true, because
  // IsExistCollection looks through the inventory itself.
  EXPECT_TRUE(collections().IsExistCollection());
  collections().SuccessCollectData(3);
  EXPECT_FALSE(collections().IsExistCollection());
}

struct CollectionScreen : Playing {
  CollectionScreen() { startsByItself = false; }
  void enter() {
    // Both guides are noted as seen before the scene opens, so that they don't stand in front of
    // what the tests tap.
    for (const char* guide : {"CollectGoods", "CollectSkillCard"}) Saved<std::string>(guide).set(guide);
    go(SCENE_COLLECT);
  }
};

TEST_F(CollectionScreen, PaysOnceForWhatThePlayerOwns) {
  start();
  enter();
  picture("collections");
  // Counts on the server's side at each call, so the later checks see what was really paid and not
  // what the screen shows.
  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  ASSERT_TRUE(canTap("btn_reward/btn_on"));
  // The late answer leaves a moment in which the request is under way and the button can be
  // checked.
  servers().delay<P_CG_USE_COLLECT_ITEM>(1);
  const int64_t owned = player().state<servers::Belongings>().goods.size();
  tap("btn_reward/btn_on");
  EXPECT_FALSE(canTap("btn_reward/btn_on")) << "while the server thinks about it";
  waitFor("Gold Bell x1");
  picture("collection_reward");
  servers().restore();
  EXPECT_EQ(mails(), before + 1);
  EXPECT_EQ(std::ssize(player().state<servers::Belongings>().goods), owned) << "nothing is used up";
  tap("btn_ok");
  EXPECT_TRUE(shows("@collect_done"));
  tap("COLLECT_LIST_ITEM/complete");
  picture("collection_done");

  // Sends the same claim again past the button, which no longer offers it. The server has to
  // refuse by itself, and the number of mails stays as it was.
  const auto claimed = servers().heard<P_CG_USE_COLLECT_ITEM>();
  ASSERT_EQ(claimed.size(), 1u);
  NetworkProcess::Send_CG_USE_COLLECT_ITEM(claimed[0].id, claimed[0].itemSeq);
  pass(1);
  EXPECT_TRUE(shows("@ERROR_USE_COLLECT_ITEM"));
  EXPECT_EQ(mails(), before + 1);

  // A restart drops what the game kept in memory, so the flag can only come back from the server's
  // list of taken rewards.
  restart();
  enter();
  EXPECT_TRUE(collections().GetCollectInfo(claimed[0].id)->_isGetReward) << "the server remembers it";
}

TEST_F(CollectionScreen, ARefusalLeavesTheRewardToBeTaken) {
  start();
  enter();
  servers().refuse<P_CG_USE_COLLECT_ITEM>(PACKET_ERROR_CODE::ERROR_USE_COLLECT_ITEM);
  tap("btn_reward/btn_on");
  waitFor("@ERROR_USE_COLLECT_ITEM");
  // Time passes between the refusal and the second try, and the button has to work again after it.
  pass(3);
  servers().restore();
  tap("btn_reward/btn_on");
  tap("btn_ok");
  EXPECT_TRUE(shows("@collect_done"));
}

TEST_F(CollectionScreen, ARewardStandsAboveItsNameOnAHighScreen) {
  start();
  // The size changes before the scene is opened, so the screen is laid out for it from the start.
  engine::Screen::resize(1280, 960);
  enter();
  // The distance from the upper edge of the name to the lower edge of the item. Near 0 means that
  // they touch without overlapping.
  const auto gap = widget::worldBounds(the("item_goods")).min.y - widget::worldBounds(the("lb_name")).max.y;
  EXPECT_NEAR(gap, 0, 0.03);
}

// With an account of the platform, which is signed in again without a question after a lost connection.
struct CollectionCutOff : CollectionScreen {
  CollectionCutOff() { startsAsAWhole = true; }
  void comeToTheCollections() {
    reachTheLobby(*this);
    enter();
  }
};

TEST_F(CollectionCutOff, ARewardWhoseRequestIsLostIsPaidOnce) {
  start();
  downloadAndPlay(*this);
  comeToTheCollections();
  const auto mails = [this] { return player().state<servers::Mailbox>().mails.size(); };
  const size_t before = mails();
  // The connection is cut when the claim arrives and nothing is paid, so the reward must still be
  // open after the player comes back.
  servers().replace([this](servers::Player&, const P_CG_USE_COLLECT_ITEM&) { servers().cut(); });
  tap("btn_reward/btn_on");
  waitFor(connectionLost, 20);
  tap("OK");
  // The usual handler has to be back before the second claim, or that one would cut the connection
  // too.
  servers().restore();
  comeToTheCollections();
  EXPECT_EQ(mails(), before);
  tap("btn_reward/btn_on");
  tap("btn_ok");
  EXPECT_EQ(mails(), before + 1);
}

TEST_F(CollectionScreen, TellsWhichConditionsAreMet) {
  // Gathers the values that were seen. Both true and false must turn up in the end, or the
  // comparisons would also pass on a screen whose marks never change.
  std::set<bool> marks;
  const auto expectMarks = [&](int32_t collection) {
    const CollectInfo& goal = *collections().GetCollectInfo(collection);
    EXPECT_EQ(bool(sees("01_list/on")), goal._isCollectCondition1);
    EXPECT_EQ(bool(sees("02_list/on")), goal._isCollectCondition2);
    marks.insert({goal._isCollectCondition1, goal._isCollectCondition2});
    // The third mark is compared only where the collection has a third condition.
    if (goal._info->condition3 > 0) EXPECT_EQ(bool(sees("03_list/on")), goal._isCollectCondition3);
  };
  start();
  enter();
  tap("@goods_crown");
  picture("collection_either");
  expectMarks(3);
  EXPECT_GT(the("02_list_OR").position().y, the("03_list").position().y) << "between the two";
  EXPECT_FALSE(canTap("btn_reward/btn_on"));
  tap("@goods_golden_egg");
  picture("collection_in_progress");
  expectMarks(4);
  EXPECT_EQ(marks.size(), 2u) << "one condition is met, another isn't";
  tap("Tap_btn_skill");
  tap("@card_volcano");
  picture("collection_card_enchanted");
  back();
  enter();
  EXPECT_TRUE(sees("Tap_btn_goods/on")) << "the next visit begins at the first tab";
}

TEST_F(CollectionScreen, AShortcutToATabWithoutCollectionsTellsSo) {
  start();
  // Takes the equipment collections out after the start, so the shortcut leads to a tab with
  // nothing to list. The screen then has to say so and open the tab of cards.
  std::erase_if(collections()._collectItemInfoList,
                [](const CollectInfo& goal) { return goal._info->collectType == ITEM_TYPE_GOODS; });
  Saved<std::string>("CollectSkillCard").set("seen");
  DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                          UIDefine::DIRECT_MOVE_TYPE::COLLECT_GOODS);
  waitFor("@ITEM_Collector_6");
  EXPECT_TRUE(sees("Tap_btn_skill/on"));
}

TEST_F(CollectionScreen, HasATabForCardsAndLeavesWithoutCollections) {
  start();
  enter();
  tap("Tap_btn_skill");
  picture("collections_cards");
  EXPECT_TRUE(sees("reward/skill"));
  // Server and game move to 2040 together, when no collection is running any more. The screen then
  // has nothing to show, logs the error expected below and returns to the lobby.
  servers().clock.set(TimeManager::ToUTCTime("2040-01-01"));
  TimeManager::SetUTCStandard(servers().clock.now());
  expectError("none collect item");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

}  // namespace
