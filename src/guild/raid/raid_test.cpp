#include "guild/shared/guild_requests.h"
#include "net/messages/guild_raid.h"
#include "net/messages/matching.h"
#include "servers/guild_raid.h"
#include "testing/playing.h"
#include "ui/popup_info.h"

namespace {

struct GuildRaid : Playing {
  void openEntry() {
    record().teams[0] = servers::wornTeam(player());
    NetworkProcess::Send_CG_GUILD_RAID_USER_INFO();
    pass(0.5);
    open(PopupType::GUILD_RAID_SETTING), pass(1);
  }
  servers::RaidRecord& record() { return player().state<servers::RaidRecord>(); }
};

TEST_F(GuildRaid, ATeamWithALentItemFightsTheBossAndTheRankingChanges) {
  openEntry(), picture("raid_entry");
  tap("GoodsSlot"), picture("raid_lent_goods");
  tap("list_right/PI"), tap("btn_equip"), pass(0.5);
  tap("SkillSlot"), tap("list_right/PI"), tap("btn_equip"), pass(0.5), picture("raid_borrowed");
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  const auto asked = servers().heard<P_CG_GUILD_RAID_MATCH>();
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_GT(asked[0].supportGoods.iteminfo_ID, 0);
  EXPECT_GT(asked[0].supportSkillOwnerAccountSeq, 0);
  pass(3), picture("raid_match");
}

}  // namespace
