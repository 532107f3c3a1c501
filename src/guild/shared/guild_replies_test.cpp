/*
 * Feeds guild messages from the server to a running game and checks what the game then holds and
 * shows. A test fills in a reply and hands it to tell(), which sends it to the player and lets
 * some time pass; the checks then read the shared state behind global() and guild(). The tests for
 * the master's new name and for leaving also ask the guild service through SendOwnerGuildInfo(),
 * while the raid test sends nothing and looks at what is already loaded.
 */
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/tickets.h"
#include "net/messages/guild.h"
#include "net/messages/guild_dispatch.h"
#include "net/messages/guild_shop.h"
#include "servers/guild.h"
#include "testing/log_watch.h"
#include "testing/playing.h"

namespace {

struct GuildReplies : Playing {
  template <class Reply>
  void tell(const Reply& reply) {
    // The reply is handled while time passes, so a check made right after send() could still see
    // the old state.
    player().send(reply);
    pass(0.5);
  }
  USER_EQUIP_INFO& equipped() { return global().ownRecords().EquipInfo; }
};

TEST_F(GuildReplies, ABoughtBuffTakesTheFirstFreePlaceOrItsOwn) {
  equipped().userGuildShop = {{{.seq = 5, .productID = 1, .count = 1}}};
  P_GC_BUY_GUILD_SHOP bought;
  bought.guildShopType = Define::GUILD_SHOP_TYPE::GUILD_SHOP_BUFF;
  bought.userGuildShop = {.seq = 8, .productID = 2, .count = 1};
  tell(bought);
  // Seq 8 is in no place yet and place 0 is taken by seq 5, so the purchase goes to place 1.
  EXPECT_EQ(equipped().userGuildShop[1].seq, 8);
  EXPECT_EQ(popups(), 1);
  back();
  bought.userGuildShop = {.seq = 5, .productID = 1, .count = 4};
  tell(bought);
  // Seq 5 already lies in place 0: its count goes from 1 to 4 there, and place 2 stays empty.
  EXPECT_EQ(equipped().userGuildShop[0].count, 4);
  EXPECT_EQ(equipped().userGuildShop[2].seq, 0);
}

TEST_F(GuildReplies, DonationsAndPlayingTogetherAreThankedFor) {
  P_GC_DONATE_GUILD_SHOP donated;
  // The reply carries the new total, not the gain. With 100 points before, 130 are sent and the
  // text has to show the difference of 30.
  donated.donate_Point = guild()._ownerInfo.value().donate_point + 30;
  donated.rewardMailInfo = {.seq = 900, .itemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD, .itemValue = 200};
  tell(donated);
  EXPECT_TRUE(shows("You gain 30 points"));
  EXPECT_EQ(guild()._guildUserDonateInfo.shopCount, 1);
  tell(P_GC_REWARD_GUILD_COOP());
  waitFor("reward for playing together");
}

TEST_F(GuildReplies, ANewNameIsKnownAtOnce) {
  P_GC_CHANGE_GUILDNAME renamed;
  renamed.nickName = "Night Owls";
  renamed.userWalletInfo = player().wallet;
  tell(renamed);
  EXPECT_EQ(global().OwnerInfo.guildName, "Night Owls");
  EXPECT_EQ(guild()._ownerGuildInfo.value().guildname, "Night Owls");
}

TEST_F(GuildReplies, ANameThatTheMasterHasChangedIsKnownEverywhere) {
  // Only the guild service knows this name so far. No reply announces it, so the game learns it by
  // asking.
  servers::guilds(servers()).of(player())->name = "Night Owls";
  guild().SendOwnerGuildInfo();
  pass(0.5);
  EXPECT_EQ(global().OwnerInfo.guildName, "Night Owls");
}

TEST_F(GuildReplies, WhoLeavesKeepsNothingOfTheGuild) {
  // Without a guild at the start, the checks at the end would pass for nothing.
  ASSERT_TRUE(guild()._ownerGuildInfo && guild()._ownerInfo);
  // Holds the answer back so that it arrives after the player has left. The question goes out at
  // 0, the leaving is sent at 0.3 and has been handled by 0.8, and the answer comes after 1: it
  // must not bring the guild back.
  servers().delay("/guild/GuildInfo", 1);
  guild().SendOwnerGuildInfo();
  pass(0.3);
  tell(P_GC_LEAVE_GUILD());
  pass(2);
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
  EXPECT_FALSE(guild()._ownerGuildInfo || guild()._ownerInfo || GuildManager::IsGuildJoin());
}

TEST_F(GuildReplies, TheLoginBringsTheRaid) {
  EXPECT_TRUE(GuildManager::IsGuildRaidTime());
  EXPECT_GT(tickets().UserGuildRaidInfo.ticketCnt, 0);
  const auto& teams = global().UserGuildRaidEquipInfo;
  // Stops here if the size is wrong, as teams[3] would otherwise reach past the end. Slot numbers
  // count from one, so the last team has slot 4.
  ASSERT_EQ(teams.size(), 4u);
  EXPECT_EQ(teams[3].slotNumber, 4);
}

TEST_F(GuildReplies, PlacesThatDoNotExistChangeNothing) {
  P_GC_GUILD_DISPATCH_SEND sent;
  // Places count from one, so 0 is as wrong as 6 and -1. A guage of 9 in any place afterwards
  // would mean that a bad index was written through.
  for (const int32_t index : {0, 6, -1}) {
    sent.rewardInfo.index = index;
    sent.rewardInfo.guage = 9;
    tell(sent);
  }
  P_GC_GUILD_DISPATCH_REWARD rewarded;
  rewarded.masterRewardInfo[0] = {
      .itemType = Define::ITEM_TYPE::ITEM_TYPE_GUILD_DISPATCH_CHANGE_COIN, .itemInfoID = 7, .itemValue = 3};
  tell(rewarded);
  for (const GUILD_DISPATCH_REWARD_INFO& reward : guild()._arrGuildDispatchRewardInfo)
    EXPECT_TRUE(reward.guage == 0 && reward.coinCount == 0);
  P_GC_USE_GUILD_EMBLEM woken;
  woken.emblemID = 99;
  woken.limitTime = 5;
  expectError("unknown guild emblem 99");
  tell(woken);
  // The limit time of 5 must not have landed in any emblem's place.
  EXPECT_THAT(equipped().guildEmblemLimitTime, testing::Each(0));
}

}  // namespace
