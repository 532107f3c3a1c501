/*
 * Checks the client's side of crafting requests against servers whose answers the tests replace:
 * which items are picked for a recipe, how pages of records are joined, and what a reply changes
 * in the inventory and the wallet. The tests on picking build a recipe from a local row and
 * refresh its parts after the inventory has been filled.
 */
#include "tuning/craft/crafting_requests.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "net/messages/crafting.h"
#include "net/messages/missions.h"
#include "net/messages/skill_cards.h"
#include "rules/alert_marks.h"
#include "testing/log_watch.h"
#include "testing/playing.h"
#include "tuning/craft/complete_items.h"

using enum Define::ITEM_TYPE::Type;

namespace {

struct CraftingRequests : Playing {};

TEST_F(CraftingRequests, HandsInWhatIsFreeAndNoMoreThanARequestTakes) {
  // The player's own characters and cards are removed first, as they could be picked instead.
  Inventory& owned = inventory();
  while (!owned._characterList.empty()) owned.RemoveCharacter(owned._characterList.begin()->first);
  while (!owned._skillCardList.empty()) owned.RemoveSkillCard(owned._skillCardList.back()->seq());
  // Of three equal characters the first is locked and the second is made the worn one below, so
  // the third is the one to give.
  owned.AddCharacter({.seq = 1, .iteminfo_char_ID = 3, .grade = 2, .locked = true}, false);
  owned.AddCharacter({.seq = 2, .iteminfo_char_ID = 3, .grade = 2}, false);
  owned.AddCharacter({.seq = 3, .iteminfo_char_ID = 3, .grade = 2}, false);
  global().ownRecords().EquipInfo.character.seq = 2;
  // Forty cards are owned and wanted, but a request has room for 30 per part: the recipe counts as
  // complete, and ten cards are not handed in.
  for (int64_t seq = 10; seq < 50; ++seq) owned.AddSkillCard({.seq = seq, .iteminfo_skill_ID = 1});
  COMPLETE_ITEM_INFO row;
  row.partsInfo[0] = {ITEM_TYPE_CHARACTER, 3, 1, 2, 1};
  row.partsInfo[1] = {ITEM_TYPE_SKILLCARD, 1, 40};
  row.partsInfo[2] = {ITEM_TYPE_GOLD, 0, 500};
  CompleteInfo recipe(row);
  recipe.UpdatePartsData();
  EXPECT_TRUE(recipe.IsComplete());
  const HandedIn parts = partsToHandIn(recipe);
  ASSERT_EQ(parts[0].size(), 1u);
  EXPECT_EQ(parts[0][0].seq, 3);
  EXPECT_EQ(parts[1].size(), 30u);
  ASSERT_EQ(parts[2].size(), 1u);
  EXPECT_EQ(parts[2][0].itemValue, 500);
}

TEST_F(CraftingRequests, HandsInTheLeastDevelopedCopies) {
  Inventory& owned = inventory();
  while (!owned._skillCardList.empty()) owned.RemoveSkillCard(owned._skillCardList.back()->seq());
  // In no deck: those cards are kept.
  for (USER_ITEM_SKILL copy : {USER_ITEM_SKILL{.seq = 901, .nameTagID = 1},
                               {.seq = 902, .imprintID = 1, .imprintLevel = 1},
                               {.seq = 903, .transcendExp = 5},
                               {.seq = 904, .enchantAbilityID = 2},
                               {.seq = 905, .enchant_exp = 3},
                               {.seq = 906, .nameTagID = -1, .imprintID = -1}}) {
    copy.iteminfo_skill_ID = 1;
    owned.AddSkillCard(copy);
  }
  COMPLETE_ITEM_INFO row;
  CompleteInfo recipe(row);
  // The recipe keeps referring to `row`, so each call can change the wanted count and refresh the
  // same recipe.
  const auto given = [&](int32_t count) {
    row.partsInfo[0] = {ITEM_TYPE_SKILLCARD, 1, count};
    recipe.UpdatePartsData();
    return partsToHandIn(recipe);
  };
  // The two least developed are 906, whose -1 ids count as none, and 905 with `enchant_exp` alone;
  // the third, 904, has an ability and so counts as improved.
  EXPECT_FALSE(hasImproved(given(2))) << "ink in its gauge is no ability yet";
  EXPECT_TRUE(hasImproved(given(3)));
  std::vector<int64_t> order;
  const HandedIn all = given(6);
  for (const USE_MAKE_ITEM_PARTS& part : all[0]) order.push_back(part.seq);
  EXPECT_EQ(order, (std::vector<int64_t>{906, 905, 904, 903, 902, 901}));
}

TEST_F(CraftingRequests, TheServersRecordsComeInPages) {
  // Requests sent before this point are already counted, so the test looks for one more.
  const int32_t asked = int32_t(servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size());
  completeItems().completeRecords = {};
  P_GC_USER_MISSION_COMPLETE_ITEM_LIST page;
  page.maxCount = 21;
  for (size_t i = 0; i < page.itemlList.size(); ++i) page.itemlList[i].seq = int64_t(i) + 1;
  servers().replace([](servers::Player& player, const P_CG_USER_MISSION_COMPLETE_ITEM_LIST& request) {
    P_GC_USER_MISSION_COMPLETE_ITEM_LIST last;
    last.maxCount = 21;
    last.itemlList[0].seq = request.lastSeq + 1;
    player.send(last);
  });
  int32_t marksAsked = 0;
  const auto marks = marksChanged().listen([&] { ++marksAsked; });
  player().send(page);
  pass(1);
  EXPECT_EQ(marksAsked, 1) << "what was made as often as it may be lights no dot in the lobby";
  EXPECT_EQ(completeItems().completeRecords.count(), 21);
  EXPECT_EQ(completeItems().completeRecords.lastSeq, 21);
  EXPECT_EQ(int32_t(servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size()), asked + 1);

  // A question that was repeated brings its page twice, and the others must not seem to have come.
  completeItems().completeRecords = {};
  page.maxCount = 41;
  servers().replace([](servers::Player& player, const P_CG_USER_MISSION_COMPLETE_ITEM_LIST& request) {
    P_GC_USER_MISSION_COMPLETE_ITEM_LIST next;
    next.maxCount = 41;
    // After `lastSeq` 20 this fills 21 to 40, and after 40 just the first place, with 41; the
    // others keep `seq` 0.
    for (size_t i = 0; i < next.itemlList.size(); ++i)
      if (request.lastSeq + int64_t(i) < 41) next.itemlList[i].seq = request.lastSeq + int64_t(i) + 1;
    player.send(next);
  });
  player().send(page);
  // The second copy leaves the count at 20 and must not ask on. Were it counted twice, 40 of 41
  // would seem to have come, and the next page would end after one record.
  player().send(page);
  pass(1);
  EXPECT_EQ(completeItems().completeRecords.count(), 41);

  completeItems().completeRecords = {};
  P_GC_USER_MISSION_COMPLETE_ITEM_LIST empty;
  empty.maxCount = 21;
  const size_t before = servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size();
  player().send(empty);
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size(), before) << "it would have no end";
}

TEST_F(CraftingRequests, APacksCardReachesTheInventory) {
  servers().replace([](servers::Player& player, const P_CG_USE_MY_CARD_PACK& request) {
    P_GC_USE_MY_CARD_PACK reply;
    reply.skillcard = {.seq = 90000, .iteminfo_skill_ID = request.skillcardIDs[1]};
    player.send(reply);
  });
  NetworkProcess::Send_CG_USE_MY_CARD_PACK(1, {4, 5});
  pass(1);
  EXPECT_TRUE(inventory().HasSkillCard(90000));
}

TEST_F(CraftingRequests, ARecipeWithTooLongANameIsNotSent) {
  servers().replace([](servers::Player& player, const P_CG_USE_MAKE_ITEM&) {
    P_GC_USE_MAKE_ITEM reply;
    reply.userWalletInfo.gold_value = 123;
    player.send(reply);
  });
  // 31 items are one more than fit, so place 29 is the last one filled. The name limit is tested
  // on both sides: 33 characters are not sent, which is why the first request heard is the one
  // with 32.
  const std::vector<std::vector<USE_MAKE_ITEM_PARTS>> parts{{},
                                                            std::vector<USE_MAKE_ITEM_PARTS>(31, {7, 1, 2})};
  expectError("too long:33");
  EXPECT_FALSE(NetworkProcess::Send_CG_USE_MAKE_ITEM(std::string(33, 'a'), 0, parts));
  EXPECT_TRUE(NetworkProcess::Send_CG_USE_MAKE_ITEM(std::string(32, 'a'), 0, parts));
  pass(0.5);
  EXPECT_EQ(servers().heard<P_CG_USE_MAKE_ITEM>().at(0).info[1][29].seq, 7);
  EXPECT_EQ(global().WalletInfo.gold_value, 123);
}

}  // namespace
