// What a new level of a guild is said to bring, against the tables that decide it.
#include <gtest/gtest.h>

#include "app/guild_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"

namespace {

// Adds up what all shop buffs give at one level. The sum has no meaning as an amount; it serves to
// compare one level with the next. A buff without a row for the level adds nothing.
int64_t ofShop(int32_t level) {
  int64_t sum = 0;
  for (const GUILD_SHOP_INFO_BUFF& item : tables()._guildShopInfoBuffList)
    for (const GUILD_SHOP_BUFF_INDEX& row : tables()._guildShopBuffIndexMap.find(item.buffIndex))
      if (row.level == level) sum += row.sys_Value + row.ability_Value;
  return sum;
}

int64_t ofEmblems(int32_t level) {
  int64_t sum = 0;
  for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList)
    if (const auto* row = tables().GetGuildEmblemBuffInfo(level, emblem.emblemID)) sum += row->abilityValue;
  return sum;
}

// Dereferences the result, so each level in the settings table needs an attendance row.
int64_t ofAttendance(int32_t level) {
  return GuildManager::GetGuildStampLevelInfo(level)->rewardItem.reward_iteminfo_value;
}

TEST(GuildLevels, TellWhatGrows) {
  DataManager::get().LoadData();
  const std::map<std::string, int64_t (*)(int32_t)> effects{{"guild_level_shop_2", ofShop},
                                                            {"guild_level_emblem_2", ofEmblems},
                                                            {"guild_level_stamp", ofAttendance}};
  // With a single level nothing could grow, and the loop would prove nothing.
  ASSERT_GT(tables().GetMaxGuildLevel(), 1);
  for (const GUILD_LEVEL_SETTING_INFO& row : tables()._guildLevelSettingList)
    for (const auto& [text, valueAt] : effects) {
      const bool isTold = std::ranges::any_of(
          row.guildLevelIcon, [&](const GUILD_LEVEL_ICON& icon) { return icon.level_String.view() == text; });
      // Level 1 has no level before it, so it must announce none of these effects. Sums of 30 and
      // 30 mean the higher level must stay silent; 30 and 35 mean it must tell.
      const bool grows = row.level > 1 && valueAt(row.level) > valueAt(row.level - 1);
      EXPECT_EQ(isTold, grows) << text << " at level " << row.level;
    }
}

}  // namespace
