/*
 * Plays payments in scripted rooms and checks what is on the screen while they run and after they
 * end: the corners the notes pass, the reward box, the amounts, and the total under way. Time
 * moves only through the helpers that pass it, so a test can stop in the middle of a flight. The
 * last test needs no screen and checks the bounds of the pile levels.
 */
#include "match/hud/money_control.h"

#include "app/test_room.h"
#include "match/core/match_holds.h"
#include "match/hud/start_money.h"
#include "match/hud/test_hud.h"
#include "text/bitmap_money.h"

namespace {

using testing::ElementsAre;

TEST_F(Panels, MoneyFliesBetweenAnyTwoOfFour) {
  begin("room seats=4");
  // The notes must leave the payer's corner and end in the receiver's.
  const std::map<int64_t, std::pair<bool, bool>> rightAndTop{
      {1, {false, false}}, {2, {true, false}}, {3, {true, true}}, {4, {false, true}}};
  for (const int64_t from : {1, 2, 3, 4})
    for (const int64_t to : {1, 2, 3, 4}) {
      if (from == to) continue;
      // All twelve pairs are played one after another, each until its payment is done, so no notes
      // of an earlier flight mix with the next.
      const engine::Pending paid =
          player(from).MoveMoney(player(to), player(from).PlayMoney, player(to).PlayMoney, 1'000'000);
      std::vector<std::pair<bool, bool>> corners;
      passUntil([&] {
        for (const auto& root : world.roots()) {
          if (!root->active() || !root->name().starts_with("INGAME_OBJECT_MONEY_FLY")) continue;
          const engine::Vec3 note = root->find("note_3")->worldPosition();
          const std::pair corner(note.x > 0, note.y > 0);
          // Notes within 2 of the middle are skipped, as their corner is not clear there. Repeats
          // in a row are dropped, so a right flight leaves exactly two corners, the payer's and
          // the receiver's.
          if (std::abs(note.x) > 2 && (corners.empty() || corners.back() != corner))
            corners.push_back(corner);
        }
        return paid.done();
      });
      EXPECT_THAT(corners, ElementsAre(rightAndTop.at(from), rightAndTop.at(to))) << from << " to " << to;
    }
}

TEST_F(Panels, ShowNoMoneyBoxThatSomebodyHasEmptied) {
  begin();
  const auto box = [this] { return shown("INGAME_STATUS_ALERT_REWARD").alive(); };
  send("PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=10000000 curAmount=3000000");
  EXPECT_TRUE(passUntil(box, 10));
  // The second tax and the reward come together, and the reward takes both taxes, 6,000,000. When
  // the notes of a payment land, the pot may already be empty, and the box must then stay away
  // instead of showing 0.
  send(
      "PAY_TAX playerID=1 buildingCount=1 fromBeforeMoney=7000000 curAmount=3000000\n"
      "GET_REWARD playerID=2 toBeforeMoney=10000000 amount=6000000");
  const auto isEmptyBoxShown = [this] {
    return labelOf("INGAME_STATUS_ALERT_REWARD", "txt_money") == text::bitmapMoney(0);
  };
  EXPECT_FALSE(passUntil(isEmptyBoxShown, 8));
  EXPECT_FALSE(box());
}

TEST_F(Panels, ShowTheNewAmountBeforeItsCountGoesAway) {
  begin("seat 1 _playMoney=11000000");
  send("MOVE_MONEY playerID=1 fromId=-1 toId=1 toBeforeMoney=11000000 amount=3000000 causeType=-1");
  // 11,000,000 and 3,000,000 make the new amount. The sign of the change must still be there when
  // it is reached.
  EXPECT_TRUE(passUntil([this] { return says(1, "main/txt_money") == text::bitmapMoney(14'000'000); }, 5));
  EXPECT_TRUE(has(1, "Money_change/INGAME_MONEY_IN"));
  settle();
}

TEST_F(Panels, HoldMoneyBackWhileCharactersAreSwapped) {
  begin();
  main().notes<MatchHolds>()._isWaitChangedCharacter = true;
  const engine::Pending paid = player(1).GetMoneyFromBank(0, 1'000'000);
  // The three seconds after the release are enough for the whole payment, so these four show that
  // it was really held back and not merely slow.
  pass(4);
  EXPECT_FALSE(paid.done());
  main().notes<MatchHolds>()._isWaitChangedCharacter = false;
  pass(3);
  EXPECT_TRUE(paid.done());
}

TEST_F(Panels, LetMoneyFlyPastThemIntoTheSafe) {
  begin("map mapAbilityID=60");
  send("EFFECT_SCRIPT _effectType=44 addValues[0]=3000000");
  EXPECT_TRUE(passUntil([&] { return bool(shown("INGAME_OBJECT_MONEY_FLY_BANK")); }, 2));
  // Money for the safe flies without the total, which belongs to payments between places.
  EXPECT_FALSE(shown("effect_MoneyInfo"));
  settle();
  EXPECT_FALSE(shown("INGAME_OBJECT_MONEY_FLY_BANK"));
}

TEST_F(MatchHudTest, ShowsMoneyOnceItHasArrived) {
  Player &first = main->ExpectPlayer(1), &second = main->ExpectPlayer(2);
  EXPECT_EQ(shown(1, "main/txt_name"), first.NickName());
  EXPECT_EQ(shown(1, "main/txt_money"), text::bitmapMoney(10'000'000));
  EXPECT_EQ(shown(2, "main/ranking/rank_ani/txt_rankingNum"), "1");

  const engine::Pending paid = first.PayToll(second, first.PlayMoney, second.PlayMoney, 4'000'000, 0);
  // Goes the opposite way between the same two panels, so it has to wait for the toll to finish.
  const engine::Pending again = second.MoveMoney(first, second.PlayMoney, first.PlayMoney, 1'000'000);
  EXPECT_FALSE(paid.done());
  pass(0.3);
  // At 0.3 seconds the notes have not arrived, so the receiver's panel must still show the old
  // amount.
  EXPECT_EQ(shown(2, "main/txt_money"), text::bitmapMoney(10'000'000));
  pass(10);
  EXPECT_TRUE(paid.done());
  EXPECT_TRUE(again.done());
  // 10,000,000 less 4,000,000 and plus 1,000,000. The other panel ends at 13,000,000, which puts
  // the first player second.
  EXPECT_EQ(shown(1, "main/txt_money"), text::bitmapMoney(7'000'000));
  EXPECT_EQ(shown(2, "main/txt_money"), text::bitmapMoney(13'000'000));
  EXPECT_EQ(shown(1, "main/ranking/rank_ani/txt_rankingNum"), "2");
  const auto underWay = world.find("INGAME_UI_ROOT/Anchor/Panel/HUD_Money/effect_MoneyInfo");
  EXPECT_FALSE(underWay && underWay->active());
}

TEST(Money, MakesPilesByItsShareOfTheStartMoney) {
  testRoom().roomGameStart = 1000;
  // With a start of 1000 the pairs 9 and 10, and 599 and 600, lie on either side of a bound. -5
  // and 5000 show that amounts outside the range stay at the lowest and the highest level.
  const std::pair<int64_t, int> cases[] = {{-5, 0}, {9, 0}, {10, 1}, {599, 5}, {600, 6}, {5000, 6}};
  for (const auto& [money, level] : cases) EXPECT_EQ(money_control::GetMoneyLevel(money), level) << money;
}

}  // namespace
