#include "tuning/craft/complete_items.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "items/owned/material_lists.h"
#include "net/messages/crafting.h"
#include "net/messages/missions.h"
#include "net/messages/skill_cards.h"
#include "rules/alert_marks.h"
#include "testing/playing.h"
#include "tuning/craft/crafting_requests.h"

using enum Define::ITEM_TYPE::Type;

namespace {

struct CraftingData : Playing {
  static std::vector<USE_MAKE_ITEM_PARTS> listed(auto list, int32_t type, int32_t id, int32_t grade,
                                                 int32_t level) {
    std::vector<USE_MAKE_ITEM_PARTS> items;
    list(type, id, grade, level, items);
    return items;
  }
  static void loseAllItems() {
    Inventory& owned = inventory();
    while (!owned._characterList.empty()) owned.RemoveCharacter(owned._characterList.begin()->first);
    while (!owned._skillCardList.empty()) owned.RemoveSkillCard(owned._skillCardList.back()->seq());
    while (!owned._otherItemList.empty()) owned.RemoveOtherItem(owned._otherItemList.begin()->first);
  }
  static CompleteItemManager::Chain chain() { return completeItems().endlessChains().at(0); }
};

TEST_F(CraftingData, EachListOfMaterialsTakesInMore) {
  loseAllItems();
  global().EquipInfo.character.seq = 1;
  inventory().AddCharacter({.seq = 1, .iteminfo_char_ID = 1, .grade = 2}, false);
  inventory().AddCharacter({.seq = 2, .iteminfo_char_ID = 1, .grade = 2, .locked = true}, false);
  inventory().AddCharacter({.seq = 3, .iteminfo_char_ID = 1, .grade = 2}, false);
  inventory().AddCharacter({.seq = 4, .iteminfo_char_ID = 1, .grade = 3}, false);
  inventory().AddOrUpdateOtherItem({.seq = 9, .itemtype = ITEM_TYPE_CRAFT, .iteminfo_ID = 1, .value = 30});

  using namespace materials;
  EXPECT_EQ(listed(GetCurrentItemList, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 1u);
  EXPECT_EQ(listed(GetCurrentItemListIncludeEquip, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 3u);
  EXPECT_EQ(listed(GetCurrentCollectItemList, ITEM_TYPE_CHARACTER, 1, 2, 1).size(), 4u);
  EXPECT_TRUE(listed(GetCurrentItemList, -1, 1, 2, 1).empty());

  List twice;
  GetCurrentItemList(ITEM_TYPE_CRAFT, 1, 0, 0, twice), GetCurrentItemList(ITEM_TYPE_CRAFT, 1, 0, 0, twice);
  ASSERT_EQ(twice.size(), 1u);
  EXPECT_EQ(twice[0].itemValue, 31);
}

TEST_F(CraftingData, HandsInWhatIsFreeAndNoMoreThanARequestTakes) {
  loseAllItems();
  inventory().AddCharacter({.seq = 1, .iteminfo_char_ID = 3, .grade = 2, .locked = true}, false);
  inventory().AddCharacter({.seq = 2, .iteminfo_char_ID = 3, .grade = 2}, false);
  inventory().AddCharacter({.seq = 3, .iteminfo_char_ID = 3, .grade = 2}, false);
  global().EquipInfo.character.seq = 2;
  for (int64_t seq = 10; seq < 50; ++seq) inventory().AddSkillCard({.seq = seq, .iteminfo_skill_ID = 1});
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

TEST_F(CraftingData, WhatWasMadeCountsInEveryGroupThatHasTheRecipe) {
  const auto& first = completeItems().groups().at(0);
  const COMPLETE_ITEM_INFO& row = *first._listCompleteInfo.at(0)->_complete_item_info;
  auto& other = const_cast<CompleteGroup&>(completeItems().groups().back());
  const auto twin = other._listCompleteInfo.emplace_back(std::make_shared<CompleteInfo>(row));
  ASSERT_NE(&first, &other);
  completeItems().SuccessCompleteData(row.index);
  EXPECT_EQ(twin->_success_count, 1);
  EXPECT_EQ(first._listCompleteInfo[0]->_success_count, 1);
}

TEST_F(CraftingData, TheStepsOfAChainFollowTheServer) {
  USER_MAKE_ITEM_INFO record;
  record.mission_index = chain()->_makeItemInfo->index;
  struct {
    int32_t made, next;
  } cases[] = {{0, 1}, {1, 2}, {2, 3}, {3, 0}, {7, 0}};
  for (const auto& [made, next] : cases) {
    record.order_index = made;
    completeItems().SetMakeItemFromServer(record);
    EXPECT_EQ(chain()->_nextOrderIndex, next) << made;
  }
  auto& steps = chain()->_makeItemDetailList;
  steps.erase(steps.begin() + 1, steps.end());
  const_cast<MAKE_ITEM_DETAIL_INFO&>(*steps[0]._makeItemDetailInfo).index = record.order_index = 0;
  completeItems().SetMakeItemFromServer(record);
  EXPECT_EQ(chain()->_nextOrderIndex, 0) << "a table may count from 0, and none is made yet";

  const auto limited = completeItems().limitedChains().at(0);
  record.mission_index = limited->_makeItemInfo->index;
  record.success_value = limited->_makeItemInfo->limitCount;
  completeItems().SetMakeItemFromServer(record);
  EXPECT_TRUE(completeItems().limitedChains().empty());
}

TEST_F(CraftingData, RecipesAreOverOnceTheirLimitIsReached) {
  CompleteItemManager& items = completeItems();
  const auto recipe = items.groups().front()._listCompleteInfo.front();
  USER_MISSION_COMPLETE_ITEM_INFO record;
  record.mission_index = recipe->_complete_item_info->index;
  record.success_value = recipe->_complete_item_info->limitCount - 1;
  items.SetCompleteItemFromServer(record);
  EXPECT_FALSE(recipe->_isClear);
  items.SuccessCompleteData(recipe->_complete_item_info->index);
  EXPECT_TRUE(recipe->_isClear);
  EXPECT_FALSE(recipe->canBeClaimed());
}

TEST_F(CraftingData, TheServersRecordsComeInPages) {
  const int32_t asked = int32_t(servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size());
  completeItems().completeRecords = {};
  P_GC_USER_MISSION_COMPLETE_ITEM_LIST page;
  page.maxCount = 21;
  for (size_t i = 0; i < page.itemlList.size(); ++i) page.itemlList[i].seq = int64_t(i) + 1;
  servers().replace([](servers::Player& player, const P_CG_USER_MISSION_COMPLETE_ITEM_LIST& request) {
    P_GC_USER_MISSION_COMPLETE_ITEM_LIST last;
    last.maxCount = 21, last.itemlList[0].seq = request.lastSeq + 1;
    player.send(last);
  });
  int32_t marksAsked = 0;
  const auto marks = marksChanged().listen([&] { ++marksAsked; });
  player().send(page), pass(1);
  EXPECT_EQ(marksAsked, 1) << "what was made as often as it may be lights no dot in the lobby";
  EXPECT_EQ(completeItems().completeRecords.count, 21);
  EXPECT_EQ(completeItems().completeRecords.lastSeq, 21);
  EXPECT_EQ(int32_t(servers().heard<P_CG_USER_MISSION_COMPLETE_ITEM_LIST>().size()), asked + 1);

  expectError("an empty page of crafting records");  // it would be asked for without an end
  completeItems().completeRecords = {};
  P_GC_USER_MISSION_COMPLETE_ITEM_LIST empty;
  empty.maxCount = 21;
  player().send(empty), pass(1);
}

TEST_F(CraftingData, APacksCardReachesTheInventory) {
  servers().replace([](servers::Player& player, const P_CG_USE_MY_CARD_PACK& request) {
    P_GC_USE_MY_CARD_PACK reply;
    reply.skillcard = {.seq = 90000, .iteminfo_skill_ID = request.skillcardIDs[1]};
    player.send(reply);
  });
  NetworkProcess::Send_CG_USE_MY_CARD_PACK(1, {4, 5}), pass(1);
  EXPECT_TRUE(inventory().HasSkillCard(90000));
}

TEST_F(CraftingData, ARecipeWithTooLongANameIsNotSent) {
  servers().replace([](servers::Player& player, const P_CG_USE_MAKE_ITEM&) {
    P_GC_USE_MAKE_ITEM reply;
    reply.userWalletInfo.gold_value = 123;
    player.send(reply);
  });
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
