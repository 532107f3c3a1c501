/*
 * Plays the login against simulated servers and compares the inventory with what the server's
 * player owns. Tests on OwnedItems may change those belongings or replace an answer before start()
 * fetches the lists; later notices are sent through player(), and pass() or waitFor() gives them
 * time to arrive. Tests on ItemModel need no server: they fill small tables and call the inventory
 * directly.
 */
#include "items/owned/inventory.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "items/owned/account_updates.h"
#include "items/owned/item_lists.h"
#include "net/messages/expedition.h"
#include "net/messages/owned_items.h"
#include "net/messages/pets.h"
#include "net/messages/shop.h"
#include "servers/owned_items.h"
#include "testing/own_and_said.h"
#include "testing/playing.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using testing::ElementsAre;

struct OwnedItems : Playing {
  // Each test calls start() itself, so that it can alter the account or the answers before the
  // lists are asked for.
  OwnedItems() { startsByItself = false; }
  servers::Belongings& listed() { return player().state<servers::Belongings>(); }
};

std::vector<int64_t> seqs(const auto& list, auto seqOf) {
  std::vector<int64_t> all;
  for (const auto& item : list) all.push_back(std::invoke(seqOf, item));
  return all;
}

TEST_F(OwnedItems, HoldsEveryPageInTheServersOrder) {
  account = servers::AccountKind::hoarder;
  start();
  // Characters, dice and counted items are walked as pairs whose key is the seq; the lists of
  // cards and goods hold pointers, which are asked through a member function.
  const auto key = [](const auto& entry) { return entry.first; };
  const Inventory& owned = inventory();
  EXPECT_EQ(owned._skillCardList.size(), 3000u);
  EXPECT_EQ(seqs(owned._skillCardList, &SkillCard::seq), seqs(listed().skillCards, &USER_ITEM_SKILL::seq));
  EXPECT_EQ(seqs(owned._lstGoods, &Goods::_seq), seqs(listed().goods, &USER_ITEM_GOODS::seq));
  EXPECT_EQ(seqs(owned._characterList, key), seqs(listed().characters, &USER_ITEM_CHARACTER::seq));
  EXPECT_EQ(seqs(owned._diceList, key), seqs(listed().dice, &USER_ITEM_DICE::seq));
  EXPECT_EQ(seqs(owned._otherItemList, key),
            seqs(player().state<servers::Keepsakes>().others, &USER_ITEM_OTHER::seq));
  EXPECT_EQ(holdings().InventoryCount.max_goods, player().inventoryCount.max_goods);
  EXPECT_EQ(servers().heard<P_CG_PET_EQUIP_INFO>().size(), 1u);
}

TEST_F(OwnedItems, SkipsUnknownItemsEvenAWholePageOfThem) {
  auto& cards = listed().skillCards;
  const size_t known = cards.size();
  constexpr int moreThanAPage = 45;
  // First come 45 cards that the tables do not know, then 45 with the known id 1. The loading must
  // get past a page on which nothing could be added to reach the known ones.
  for (const int32_t id : {987654, 1})
    for (int i = 0; i < moreThanAPage; ++i)
      cards.push_back({.seq = player().nextSeq(), .iteminfo_skill_ID = id});
  // The last goods and the last character become unknown too, hence the sizes smaller by one
  // below.
  listed().goods.back().iteminfo_ID = listed().characters.back().iteminfo_char_ID = 987654;
  expectError("987654");
  start();
  EXPECT_EQ(inventory()._skillCardList.size(), known + moreThanAPage);
  EXPECT_EQ(inventory()._skillCardList.back()->seq(), cards.back().seq);
  EXPECT_EQ(inventory()._lstGoods.size(), listed().goods.size() - 1);
  EXPECT_EQ(inventory()._characterList.size(), listed().characters.size() - 1);
}

TEST_F(OwnedItems, AreListedWholeAlsoIfTheServerTellsOfTheLastOneBefore) {
  auto& others = player().state<servers::Keepsakes>().others;
  servers().replace([&](servers::Player& player, const P_CG_USER_ITEM_CHARACTER_LIST& request) {
    // The request for the characters serves as the moment for the notice. The last counted item is
    // then held before its list is fetched, and must not pass for a sign that the list is
    // complete. The usual answer still runs afterwards.
    P_GC_UPDATE_OTHER_ITEM found;
    found.otherItemInfo = others.back();
    player.send(found);
    servers::Answer::find(request.type)->run(*player.connection, request);
  });
  start();
  EXPECT_EQ(inventory()._otherItemList.size(), others.size());
}

TEST_F(OwnedItems, AreListedWholeAlsoIfOneIsUsedUpBefore) {
  constexpr size_t page = std::tuple_size_v<decltype(P_GC_USER_ITEM_OTHER_LIST::itemlList)>;
  auto& others = player().state<servers::Keepsakes>().others;
  // One item is left over for the last page: with pages of 20 that could be 41 items. Counting one
  // too many would then lose just that item.
  while (others.size() % page != 1)
    others.push_back({player().nextSeq(), ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID, 12, -1});
  servers().replace([](servers::Player& player, const P_CG_USER_ITEM_CHARACTER_LIST& request) {
    P_GC_UPDATE_OTHER_ITEM usedUp;
    usedUp.otherItemInfo.seq = player.nextSeq();
    player.send(usedUp);
    servers::Answer::find(request.type)->run(*player.connection, request);
  });
  start();
  EXPECT_TRUE(inventory().GetOtherItem(others.back().seq));
}

TEST_F(OwnedItems, ABoughtCharacterIsFoundBehindAPageOfOthersThatCameSinceTheLogin) {
  start();
  auto& characters = listed().characters;
  // Of the 25 copies, 24 are also added to the inventory; the last, when left is 0, is known to
  // the server only and has to be fetched.
  for (int left = 25; left-- > 0;) {
    characters.push_back(characters.front());
    characters.back().seq = player().nextSeq();
    if (left > 0) inventory().AddCharacter(characters.back(), false);
  }
  inventory()._IsPromotionCharacterBuyState = true;
  NetworkProcess::Send_CG_USER_ITEM_CHARACTER_LIST();
  pass(0.5);
  EXPECT_TRUE(inventory().GetCharacter(characters.back().seq, false));
}

TEST_F(OwnedItems, GivesUpAListThatOnlyBeginsAnew) {
  servers().replace([](servers::Player& player, const P_CG_USER_ITEM_GOODS_LIST& request) {
    P_GC_USER_ITEM_GOODS_LIST page;
    page.maxCount = 30;
    // The first request brings 5000, the next asks behind 5000 and gets 5001, and the third gets
    // 5000 again. By then two are held and nothing new comes, so the third request is the last.
    page.itemlList[0] = {.seq = request.lastSeq == 5000 ? 5001 : 5000, .iteminfo_ID = 1};
    player.send(page);
  });
  expectError("the list of goods makes no progress at 2 of 30");
  start();
  EXPECT_EQ(servers().heard<P_CG_USER_ITEM_GOODS_LIST>().size(), 3u);
  // Giving up the goods must not keep the other lists from being loaded.
  EXPECT_EQ(inventory()._skillCardList.size(), listed().skillCards.size());
}

TEST_F(OwnedItems, NoticesKeepTheWalletAndTheCountedItemsCurrent) {
  start();
  WALLET_INFO& wallet = global().ownRecords().WalletInfo;
  const WALLET_INFO before = wallet;
  P_GC_UPDATE_WALLET_INFO paid;
  paid.walletInfo = before;
  paid.walletInfo.gold_value = 76'543;
  // The notice differs in two values: the gold is to be taken over, the mileage must stay as it
  // was.
  paid.walletInfo.skillmix_mileage_value += 5;
  P_GC_UPDATE_OTHER_ITEM found;
  found.otherItemInfo = {player().nextSeq(), ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID, 12, -1};
  player().send(found);
  player().send(paid);
  // The gold is shown with a separator, so this text tells that the notice has been handled.
  waitFor("76,543");
  EXPECT_EQ(wallet.skillmix_mileage_value, before.skillmix_mileage_value);
  EXPECT_EQ(holdings().PrevWalletInfo.gold_value, before.gold_value);
  EXPECT_EQ(inventory().GetOtherItemCount(found.otherItemInfo.seq), 12);
}

TEST_F(OwnedItems, BoughtCardsAndWhatTheyCostCountWithoutAScreen) {
  start();
  P_GC_BUY_ITEM_SKILLCARD bought;
  bought.userItemInfo[0] = {.seq = player().nextSeq(),
                            .iteminfo_skill_ID = listed().skillCards[0].iteminfo_skill_ID};
  bought.walletInfo.gold_value = 76'543;
  player().send(bought);
  waitFor("76,543");
  EXPECT_TRUE(inventory().GetSkillCard(bought.userItemInfo[0].seq));
}

TEST_F(OwnedItems, TheNewestStaysWhenAnotherIsUsedUpWhileAllAreCounted) {
  constexpr size_t page = std::tuple_size_v<decltype(P_GC_USER_ITEM_OTHER_LIST::itemlList)>;
  auto& others = player().state<servers::Keepsakes>().others;
  while (others.size() % page != 1)
    others.push_back({player().nextSeq(), ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID, 12, -1});
  start();
  // The delay lets the removal below fall between two pages. The items behind the removed one then
  // move up by a place while the count is still going on.
  servers().delay<P_CG_USER_ITEM_OTHER_LIST>(1);
  NetworkProcess::recountOtherItems();
  pass(2);  // the first page has come
  others.erase(others.begin());
  // One second for each full page and three to spare: 41 items on pages of 20 would give 5.
  pass(others.size() / page + 3);
  EXPECT_TRUE(NetworkProcess::areOtherItemsCounted());
  EXPECT_TRUE(inventory().GetOtherItem(others.back().seq));
}

TEST_F(OwnedItems, WhatRepliesChangeButDoNotTellIsAskedForOnce) {
  start();
  auto& others = player().state<servers::Keepsakes>().others;
  // The server's side changes silently: one value rises, two items go, one comes and the gold
  // differs. The client can learn of this only by asking.
  others.front().value += 7;
  others.erase(others.begin() + 1);
  others.pop_back();
  others.push_back({player().nextSeq(), ITEM_TYPE_CRAFT, Define::GUILD_COIN_ITEMINFO_ID, 12, -1});
  player().wallet.gold_value = 76'543;
  const size_t asked = servers().heard<P_CG_UPDATE_WALLET_INFO>().size();
  // Three requests and a reward in quick succession must lead to a single question, hence asked +
  // 1.
  for (int i = 0; i < 3; ++i) NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  player().send(P_GC_EXPEDITION_REWARD());
  pass(3);
  EXPECT_EQ(servers().heard<P_CG_UPDATE_WALLET_INFO>().size(), asked + 1);
  EXPECT_THAT(differencesFrom(player()), testing::IsEmpty());
}

TEST_F(OwnedItems, VeyIsOnlyCalledAddedForFreeIfThePlayerHasNotFilledThePurse) {
  start();
  WALLET_INFO wallet = player().wallet;
  // The purse first drops to 0 and later returns to its old amount; the sign of ChargedVey has to
  // tell the two steps apart.
  const int64_t before = std::exchange(wallet.vey_value, 0);
  NetworkProcess::ReceiveWallet(wallet);
  EXPECT_GT(holdings().ChargedVey, 0);
  wallet.vey_value = before;
  NetworkProcess::ReceiveWallet(wallet);
  EXPECT_LT(holdings().ChargedVey, 0);
}

struct ItemModel : TablesTest {
  ItemModel() {
    tables.put("Item_Goods", "itemInfoID | levelIndex | rate[0] | rate[1] | rate[2]",
               {"1 | 1 | 10,20 | 10 | 5"});
    // These are the least experience for levels 1, 2 and 3. So 99 is the most that level 1 can
    // have, and 300 reaches level 3, the highest.
    tables.put("GoodsLevel_1", "limitExp", {"0", "100", "300"});
    tables.put("CharInventory", "max_inventory | sell_ItemValue", {"50 | 1", "60 | 2", "70 | 3"});
  }
};

TEST_F(ItemModel, GoodsKeepTheirPlaceAndNewMarkWhenTheyGrow) {
  inventory().AddOrUpdateGoods({.seq = 7, .iteminfo_ID = 1, .exp = 99}, true);
  inventory().AddOrUpdateGoods({.seq = 3, .iteminfo_ID = 1}, false);
  EXPECT_THAT(inventory().GetGoods(7)->_lstRate, ElementsAre(10, 20));
  // The update passes false for isNew, yet the mark given at first must stay, and seq 7 must
  // remain in front of seq 3.
  inventory().AddOrUpdateGoods({.seq = 7, .iteminfo_ID = 1, .exp = 300}, false);
  const Goods& grown = *inventory()._lstGoods.front();
  EXPECT_EQ(&grown, inventory().GetGoods(7).get());
  EXPECT_TRUE(grown._isNew && grown.IsMaxExp());
  EXPECT_EQ(grown._level(), 3);
  EXPECT_EQ(Goods::LevelToExpMax(1, 1), 99);
  inventory().RemoveGoods(7);
  EXPECT_THAT(seqs(inventory()._lstGoods, &Goods::_seq), ElementsAre(3));
}

TEST_F(ItemModel, MoreRoomIsSoldInSteps) {
  // At 60 the next step is 70, sold at the 3 of its own row. At 70 there is no further step, so
  // the price is -1 and the size stays. As 65 is no step of the table, both answers are -1.
  for (const auto [size, price, next] : {std::array{60, 3, 70}, {70, -1, 70}, {65, -1, -1}}) {
    holdings().InventoryCount.max_character = size;
    EXPECT_EQ(Character::_buyInvenPrice(), price);
    EXPECT_EQ(Character::GetNextLevelInventoryCount(), next);
  }
}

}  // namespace
