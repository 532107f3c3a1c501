#include "data/records/mode_presets.h"

#include <gtest/gtest.h>

namespace {

TEST(ModePresets, TellWhetherTheyCanPlay) {
  USER_GUILD_RAID_EQUIP_INFO raid;
  raid.skillcardSeq.fill(1);
  EXPECT_FALSE(raid.IsValidate());
  raid.characterSeq = raid.diceSeq = 1;
  EXPECT_TRUE(raid.IsValidate());
  raid.skillcardSeq[8] = 0;
  EXPECT_FALSE(raid.IsValidate());

  USER_MATCHUP_ARENA_EQUIP_INFO arena;
  arena.skillcardSeq.fill(1);
  arena.skillcardSeq[4] = 0;
  arena.characterSeq = arena.diceID = 1;
  EXPECT_FALSE(arena.IsValid());
  arena.skillcardID[4] = 1;
  EXPECT_TRUE(arena.IsValid());
}

TEST(ModePresets, KeepTheTicketOfAClearedHardcoreMode) {
  USER_HARDCORE_INFO info;
  info.hardcorePoint = info.slotOpenDice[49] = info.diceSlotEnchant = 5;
  info.actived = info.ticketed = true;
  info.Clear();
  EXPECT_EQ(info.hardcorePoint, 0);
  EXPECT_EQ(info.slotOpenDice[49], 0);
  EXPECT_EQ(info.diceSlotEnchant, 5);
  EXPECT_FALSE(info.actived);
  EXPECT_TRUE(info.ticketed);
}

}  // namespace
