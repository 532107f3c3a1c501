/*
 * Plays the equipping requests and replies against a server whose state the test can read, and
 * compares the client's worn items, decks and locks with what was asked for. Tests that send a
 * request let time pass before they look, because the change comes with the reply.
 */
#include "items/owned/equipping.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "items/owned/inventory.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/owned_items.h"
#include "servers/owned_items.h"
#include "testing/log_watch.h"

namespace {

struct Equipping : LobbyVisits {
  Equipping() { startsByItself = true; }
  servers::Belongings& listed() { return player().state<servers::Belongings>(); }
};

TEST_F(Equipping, TakesOnlyGoodsThatThePlayerOwns) {
  waitForStart();
  const auto& worn = global().EquipInfo.goodsList.goodsList;
  P_GC_EQUIP_USER_ITEM_GOODS change;
  // The first seq is copied out of slot 2 before the message overwrites that slot, so slot 0 is
  // compared with the message below and not with worn[2].
  change.userItemSeq = {worn[2].seq, 987'654, -1};
  expectError("which the player does not own");
  tell(change);
  EXPECT_EQ(worn[0].seq, change.userItemSeq[0]);
  EXPECT_EQ(worn[1].seq, 0);
  EXPECT_EQ(worn[2].seq, -1);
}

TEST_F(Equipping, ItemsAreWornEvenWhenTheirScreenIsGoneBeforeTheReply) {
  const USER_EQUIP_INFO& worn = global().EquipInfo;
  // Finds an owned item other than the worn one. It does not check for the end, so the player must
  // start with at least two dice and two characters.
  const auto other = [](const auto& owned, int64_t now) {
    return std::ranges::find_if(owned, [now](const auto& one) { return one.first != now; })->first;
  };
  const int64_t dice = other(inventory()._diceList, worn.dice.seq),
                character = other(inventory()._characterList, worn.character.seq);
  NetworkProcess::Send_CG_EQUIP_USER_DICE(dice, 0);
  NetworkProcess::Send_CG_EQUIP_USER_CHARACTER(character);
  pass(0.5);
  EXPECT_EQ(worn.dice.seq, dice);
  EXPECT_EQ(worn.character.seq, character);
}

TEST_F(Equipping, AnotherDeckKeepsNoCardOfTheLastOne) {
  auto& decks = holdings().SkillDeckInfo.seq_list;
  const auto& worn = global().EquipInfo.skillList.skillList;
  ASSERT_EQ(worn[0].seq, decks[0][0]);
  // Only the client's list is changed, since the cards are taken from there. Slot 0 must end up
  // empty, and slot 1 shows that the next card keeps its place.
  decks[1] = {987654, decks[0][1]};
  expectError("987654");
  NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD(1);
  pass(0.5);
  EXPECT_EQ(worn[0].iteminfo_skill_ID, USER_ITEM_SKILL().iteminfo_skill_ID);
  EXPECT_EQ(worn[1].seq, decks[0][1]);
}

TEST_F(Equipping, ASavedDeckBecomesTheOneInUseAndLocksFollowTheServer) {
  auto deck = holdings().SkillDeckInfo.seq_list[0];
  deck[4] = listed().skillCards.back().seq;
  NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD_DECK(2, deck);
  // The index changes only with the second reply, after the save and the request to use the deck.
  waitUntil([] { return holdings().SkillDeckInfo.index == 2; });
  EXPECT_EQ(global().EquipInfo.skillList.skillList[4].seq, deck[4]);

  const int64_t goods = listed().goods[1].seq, character = listed().characters[0].seq;
  NetworkProcess::Send_CG_LOCK_USER_ITEM_SKILL(deck[4], true);
  NetworkProcess::Send_CG_LOCK_USER_ITEM_GOODS(goods, true);
  NetworkProcess::Send_CG_LOCK_USER_ITEM_CHARACTER(character, true);
  NetworkProcess::Send_CG_UNLOCK_CHARACTER_HIDDEN_CARD(character, 3);
  NetworkProcess::Send_CG_EQUIP_CHARACTER_HIDDEN_CARD(character, 3, false);
  // This looks at the worn character, so the server's first character has to be that one. It waits
  // for the request sent last; the checks below count on the earlier replies having come before.
  waitUntil([] { return global().EquipInfo.character.hidden_card == 3; });
  EXPECT_TRUE(inventory().GetSkillCard(deck[4])->isLock());
  EXPECT_TRUE(inventory().GetGoods(goods)->_isLock());
  EXPECT_TRUE(inventory().GetCharacter(character, true)->isLock());
  EXPECT_TRUE(inventory().hasHiddenCard(3));
  EXPECT_EQ(global().WalletInfo.cash_value, player().wallet.cash_value);
}

}  // namespace
