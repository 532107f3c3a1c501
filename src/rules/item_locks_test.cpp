#include "rules/item_locks.h"

#include <gmock/gmock.h>

#include "app/game_global.h"

namespace {

using namespace ExtensionDefine;

TEST(ItemLocks, HeldByTournamentsAndRaids) {
  USER_ITEM_SKILL card;
  card.seq = 77;
  global()._teamTagEquipInfo.emplace().skillcardSeq[2] = 77;
  global()._teamTagUserInfo._applyed = true;
  bool presetsLocked = true;
  global().IsPresetLockTime = [&] { return presetsLocked; };
  EXPECT_FALSE(IsBanLock(card)) << "without a tournament";
  global().TournamentItemBanLock = [](TournamentItem::EItem kind, int64_t seq) {
    return kind == TournamentItem::Dice && seq < 2;
  };
  EXPECT_TRUE(IsBanLock(card));
  global()._teamTagUserInfo._applyed = false;
  EXPECT_FALSE(IsBanLock(card)) << "who only watches has no preset";
  USER_ITEM_DICE dice;
  EXPECT_FALSE(IsBanLock(dice));
  dice.seq = 1;
  EXPECT_TRUE(IsBanLock(dice));

  global().UserGuildRaidEquipInfo.resize(2);
  global().UserGuildRaidEquipInfo[1].skillcardSeq[2] = 77;
  EXPECT_TRUE(IsRaidBan(card));
  EXPECT_FALSE(IsRaidBan(TournamentItem::TeamCharacter, 77));
}

}  // namespace
