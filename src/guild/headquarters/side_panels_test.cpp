/*
 * Plays visits to the headquarters through taps, and checks what the player sees as well as what
 * the server and the client then hold. Each test prepares the server's guild before `enter()`;
 * what it changes there later stands for events the client hasn't heard of. Plain `guild()` is the
 * server's guild here, while `::guild()` is the client's manager.
 */
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "guild/shared/test_headquarters.h"
#include "missions/board/mission_manager.h"
#include "servers/trade.h"
#include "widgets/texture.h"

namespace {

using testing::SizeIs;
using Grade = servers::GuildMember::Grade;

using HeadquartersPanels = GuildVisits;

TEST_F(HeadquartersPanels, AMemberCanManageNothingButMayLeave) {
  // Another member becomes master first, so that the guild still has one when the player is made a
  // plain member.
  std::ranges::find(guild().members, Grade::GUILD_USER_ADMIN, &servers::GuildMember::grade)->grade =
      Grade::GUILD_USER_MASTER;
  guild().member(player().id)->grade = Grade::GUILD_USER_USER;
  enter();
  EXPECT_FALSE(sees("guild_guild_management"));
  tap("national_flag/frame");
  EXPECT_EQ(popups(), 0);
  constexpr int32_t ofToday = Define::USER_MISSION_TYPE::MT_WEEKDAY;
  // Planted so that its disappearance after leaving can be seen.
  missionManager().AddOrUpdateUserMissionInfo(
      USER_MISSION_INFO{.mission_type = ofToday, .mission_seq = 1, .cval = 1}, -1);
  tap("guild_out");
  picture("leave");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(player().userInfo.guildSeq, 0);
  EXPECT_THAT(missionManager().GetUserMissions(ofToday), SizeIs(0)) << "they go with the guild";
  EXPECT_TRUE(shows("@GUILD_LEAVE_COMPLETE"));
}

TEST_F(HeadquartersPanels, TheMasterChoosesTheFlag) {
  enter();
  const auto shown = [this] { return the("national_flag/flag").get<widget::Texture>()->path(); };
  const std::string before = shown();
  tap("national_flag/frame");
  tap("@country_jp");
  tap("btn_ok");
  pass(1);
  picture("flag");
  EXPECT_NE(shown(), before);
  EXPECT_EQ(guild().mcc, 440);
  EXPECT_EQ(::guild()._ownerGuildInfo->mcc, 440);
}

TEST_F(HeadquartersPanels, YesterdaysDonationsLeaveTodaysFree) {
  servers::GuildMember& self = *guild().member(player().id);
  // Three donations reach the limit. The coins granted below make sure that the limit is the
  // reason for the refusal, not a lack of coins.
  self.coinDonations = 3;
  self.coinDonationTime = servers().clock.now();
  servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_CRAFT, 100, Define::GUILD_COIN_ITEMINFO_ID);
  restart();
  enter();
  tap("btn_donation");
  EXPECT_TRUE(shows("@s_guild_donate_limit"));
  // The server's and the client's clock both have to move: `donated()` goes by the client's day,
  // and would still count 3.
  servers().clock.set(servers().clock.today() + TimeManager::DAY_SEC);
  TimeManager::SetUTCStandard(servers().clock.now());
  pass(1);
  picture("donations_of_the_new_day");
  EXPECT_EQ(textOf("btn_donation/num"), "0/3");
  tap("btn_donation");
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(textOf("btn_donation/num"), "1/3");
}

TEST_F(HeadquartersPanels, TheMasterStaysUntilNobodyElseIsThere) {
  // Kept now, because the guild is gone by the last check.
  const int64_t seq = guild().seq;
  const auto alone = [this] {
    std::erase_if(guild().members, [this](const auto& one) { return one.accountSeq != player().id; });
  };
  alone();
  guild().member(player().id)->grade = Grade::GUILD_USER_USER;
  enter();
  // Changed on the server only, so the client still takes the player for a plain member until the
  // tap makes it ask again.
  guild().member(player().id)->grade = Grade::GUILD_USER_MASTER;  // handed over meanwhile
  servers::Guilds::join(guild(), servers().person(1));
  tap("guild_out");
  EXPECT_TRUE(shows("@GUILD_LEAVE_MASTER_LIMIT"));
  tap("btn_ok");
  // The button appears because `ProcessLeave` redraws the panel before it refuses.
  EXPECT_TRUE(canTap("guild_guild_management"));
  alone();
  tap("guild_out");
  picture("close_guild");
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  EXPECT_EQ(servers::guilds(servers()).find(seq), nullptr);
}

}  // namespace
