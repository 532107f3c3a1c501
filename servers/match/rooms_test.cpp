#include "servers/match/rooms.h"

#include "data/records/rows_mall.h"
#include "net/messages/errors.h"
#include "net/messages/friends.h"
#include "servers/guild_raid.h"
#include "servers/match/test_hosting.h"
#include "servers/tournament.h"
#include "servers/trade.h"
#include "text/format.h"

namespace servers {
namespace {

using Cause = Define::MatchingNoticeCause;

struct WaitingRooms : Hosting {
  void invite(int64_t guest) { invite(ann, guest); }
  static void invite(Person& host, int64_t guest) {
    P_CG_INVITE_GUEST request;
    request.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3;
    request.mapID = 1;
    request.slot = 2;
    request.accountSeq = guest;
    host.say(request);
  }
  static int32_t lastNotice(Person& person) {
    const auto notices = person.got<P_GC_MATCHING_NOTICE>();
    return notices.empty() ? -1 : notices.back().cause;
  }
  void join(int32_t startItem = -1, int32_t playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3) {
    P_CG_JOIN_HOST request;
    request.hostID = ann.account.id;
    request.pt = playType;
    request.mapID = 1;
    request.itemInfoID[0] = startItem;
    bob.say(request);
  }
};

TEST_F(WaitingRooms, TakeOnlyTheirGuestsAndEndWithTheirHost) {
  join();
  EXPECT_EQ(lastNotice(bob), Cause::MNC_HOST_GONE);
  constexpr int64_t nobody = -1;
  invite(nobody);
  EXPECT_EQ(lastNotice(ann), Cause::MNC_GUEST_GONE);
  join();
  EXPECT_EQ(lastNotice(bob), Cause::MNC_JOIN_FAILED);

  invite(bob.account.id);
  join();
  EXPECT_THAT(ann.got<P_GC_FRIENDS_INFO>().at(0).friends,
              testing::ElementsAre(ann.account.id, -1, bob.account.id, -1));
  bob.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);  // only the host starts
  EXPECT_FALSE(HostedMatch::of(bob.account));
  ann.say(P_CG_LEAVE_MATCH());
  EXPECT_EQ(lastNotice(ann), Cause::MNC_LEAVE_MATCH_SCENE);
  EXPECT_EQ(lastNotice(bob), Cause::MNC_HOST_GONE);
}

TEST_F(WaitingRooms, OfTwoWhoInviteEachOtherOneGoesToTheOther) {
  constexpr int64_t nobody = -1;
  invite(bob, nobody);  // so that both have a room
  invite(bob.account.id);
  invite(bob, ann.account.id);
  EXPECT_THAT(ann.got<P_GC_SUGGEST_GUEST>(), testing::IsEmpty());
  EXPECT_EQ(bob.got<P_GC_SUGGEST_GUEST>().size(), 2);
  join();
  EXPECT_EQ(ann.got<P_GC_FRIENDS_INFO>().at(0).friends[2], bob.account.id);
}

TEST_F(WaitingRooms, AGuildsPairMeetsAPairOfAnotherGuild) {
  P_CG_INVITE_GUEST offer;
  offer.pt = Type::PLAY_TYPE_GRADE_TEAM_4_GUILD_MINOR;
  offer.mapID = offer.slot = 1;
  offer.accountSeq = bob.account.id;
  ann.say(offer);
  join(-1, offer.pt);
  ann.search(offer.pt);
  servers.step(searchTime);
  const auto seats = ann.got<P_GC_GAME_START>().at(0).userInfo;
  EXPECT_EQ(seats[0].guildSeq, seats[1].guildSeq);
  EXPECT_NE(seats[2].guildSeq, seats[0].guildSeq);
  EXPECT_EQ(seats[2].guildSeq, seats[3].guildSeq);
  EXPECT_FALSE(seats[2].guildName.empty());
}

TEST_F(WaitingRooms, AMatchByInvitationNeedsOne) {
  invite(bob.account.id);
  join();
  ann.say(P_CG_LEAVE_MATCH());
  ann.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);
  EXPECT_EQ(ann.got<P_GC_ERROR>().size(), 1);
  EXPECT_FALSE(HostedMatch::of(ann.account));
}

TEST_F(WaitingRooms, AreEnteredOnlyForTheMatchThatWasOffered) {
  invite(bob.account.id);
  join(-1, Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2);
  EXPECT_EQ(lastNotice(bob), Cause::MNC_HOST_GONE);
  join();
  EXPECT_EQ(lastNotice(bob), -1);
  P_CG_AUTO_MATCH elsewhere;
  elsewhere.playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3;
  elsewhere.mapID = 2;
  ann.say(elsewhere);
  EXPECT_EQ(ann.got<P_GC_ERROR>().size(), 1);

  P_CG_INVITE_GUEST toWar;
  toWar.pt = Type::PLAY_TYPE_NATIONAL_WAR_TEAM;
  toWar.mapID = toWar.slot = 1;
  toWar.accountSeq = bob.account.id;
  ann.say(toWar);
  EXPECT_EQ(ann.got<P_GC_ERROR>().size(), 1);
}

struct RivalsOfACup : Hosting {
  RivalsOfACup() {
    cup.apply(ann.account);
    cup.apply(bob.account);  // they meet in the first round
    moveTo(cup.info.timestampForRegistrationEnd);
    moveTo(cup.info.timestampForStageBegin[Cup::stages - 1] + 10);
  }
  void moveTo(int64_t time) { cup.moveOn(time - servers.clock.now()); }
  bool isOut(Person& person) { return cup.bracket.find(person.account)->isOut; }
  Cup& cup = servers.state<Cup>();
};

TEST_F(RivalsOfACup, LoseIfTheySearchForAnythingElse) {
  ann.search(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  P_CG_AUTO_MATCH elsewhere;
  elsewhere.playType = Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL;
  elsewhere.mapID = 2;
  bob.say(elsewhere);
  EXPECT_EQ(bob.got<P_GC_ERROR>().size(), 1);
  moveTo(cup.info.timestampForStageBegin[Cup::stages - 1] + Cup::joining - 1);
  bob.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  servers.step(1);
  EXPECT_TRUE(isOut(bob) && !isOut(ann));
  ann.say(P_CG_LEAVE_MATCH());
  bob.say(P_CG_LEAVE_MATCH());
  moveTo(cup.info.timestampForStageBegin[Cup::stages - 2] + 10);
  bob.got<P_GC_ERROR>();
  bob.search(Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL);
  EXPECT_EQ(bob.got<P_GC_ERROR>().size(), 1) << "who is out has no rival";
}

TEST_F(RivalsOfACup, KeepAnyOtherMatchWhenTheRoundEnds) {
  begin(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  moveTo(cup.info.timestampForStageEnd[Cup::stages - 1] + 1);
  EXPECT_EQ(HostedMatch::of(ann.account), match);
  EXPECT_EQ(HostedMatch::of(bob.account), match);
  EXPECT_NE(isOut(ann), isOut(bob));
}

TEST_F(RivalsOfACup, HaveAnEvenChanceWhileTheyPlayAFriendlyMatchInstead) {
  begin(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  std::map<bool, int> outs;
  for (int number = 0; number < 20; ++number) {
    cup.begin();
    cup.apply(ann.account);
    cup.apply(bob.account);
    moveTo(cup.info.timestampForRegistrationEnd);
    ann.got<P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN>();
    bob.got<P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN>();
    moveTo(cup.info.timestampForStageBegin[Cup::stages - 1] + Cup::joining);
    ASSERT_NE(isOut(ann), isOut(bob));
    ++outs[isOut(ann)];
    EXPECT_EQ(ann.got<P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN>().at(0).haveDefaultWin, !isOut(ann));
    EXPECT_EQ(bob.got<P_GC_TOURNAMENT_NOTICE_DEFAULT_WIN>().at(0).haveDefaultWin, !isOut(bob));
  }
  EXPECT_GT(std::min(outs[true], outs[false]), 3);
  EXPECT_EQ(HostedMatch::of(ann.account), match);
}

TEST_F(RivalsOfACup, CanBeWatchedInTheirOwnMatchOnly) {
  const auto watched = [&] { return cup.bracket.find(ann.account)->told(Cup::playType); };
  begin(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  EXPECT_FALSE(watched().playingGame);
  both(P_CG_EXIT_PLAY());
  begin(Cup::playType);
  EXPECT_TRUE(watched().playingGame && cup.table().isPlayingGame);
  EXPECT_EQ(watched().gameroomID, servers.state<Recordings>().newest().first);
  match->GiveUp(ann.account.id);
  EXPECT_FALSE(watched().playingGame);
}

TEST_F(RivalsOfACup, DoNotWinAgainstTheComputer) {
  P_CG_SINGLE_MATCH alone;
  alone.playType = Type::PLAY_TYPE_TOURNAMENT_INDIVIDUAL;
  bob.say(alone);
  EXPECT_FALSE(HostedMatch::of(bob.account));
}

TEST_F(WaitingRooms, ARaidBooksWhatTheBossPaidAlsoWhenItIsLost) {
  RaidRecord& record = ann.account.state<RaidRecord>();
  record.teams[0] = wornTeam(ann.account);
  int64_t before = 0;
  for (const int64_t paid : {2'500'000, 400'000}) {
    P_CG_GUILD_RAID_MATCH raid;
    raid.bossID = raid.presetId = 1;
    ann.say(raid);
    const auto match = HostedMatch::of(ann.account);
    ASSERT_TRUE(match);
    ann.say(P_CG_LOADING_SUCCESS());
    match->cheat(ann.account, "mm 0 1 3000000");  // what the player pays does not count
    match->cheat(ann.account, "mm -1 0 3000000");
    match->cheat(ann.account, text::format("mm 1 0 {0}", paid));
    match->GiveUp(ann.account.id);
    const BATTLE_RESULT_PLAYER_INFO result = ann.got<P_GC_GAME_END>().at(0).playResultInfoList[0];
    EXPECT_FALSE(result._isWin);
    EXPECT_EQ(result._guildRaidPoint, paid);
    EXPECT_EQ(result._guildRaidPointBefore, std::exchange(before, paid));
  }
  EXPECT_EQ(raidPoints(ann.account), 3 + 1) << "each raid is rounded up, as the match shows it";
}

TEST_F(WaitingRooms, AGuestWhoseHostIsGonePaysNoStartItems) {
  const VIP_ITEM_INSTANCE_INFO& offer = vipOf(bob.account).instanceItem[0];
  const int64_t gold = bob.account.wallet.gold_value;
  invite(bob.account.id);
  join(offer.iteminfoID_instance);
  ann.say(P_CG_LEAVE_MATCH());
  P_CG_SINGLE_MATCH single;
  single.playType = Type::PLAY_TYPE_AI_2;
  bob.say(single);
  EXPECT_TRUE(HostedMatch::of(bob.account));
  EXPECT_EQ(bob.account.wallet.gold_value, gold);
}

TEST_F(WaitingRooms, ARaidAndASingleMatchBeginAtOnceAndWhatIsNoMatchIsRefused) {
  ann.search(Type::PLAY_TYPE_PROXY);
  EXPECT_EQ(ann.got<P_GC_ERROR>().size(), 1);
  ann.account.state<RaidRecord>().teams[0] = wornTeam(ann.account);
  P_CG_GUILD_RAID_MATCH raid;
  raid.bossID = raid.presetId = 1;
  ann.say(raid);
  const P_GC_GUILD_RAID_GAME_START start = ann.got<P_GC_GUILD_RAID_GAME_START>().at(0);
  EXPECT_TRUE(start.playInfo[1]._isGuildRaidBoss);
  EXPECT_EQ(start.userInfo[1].nickName.view(), "raid_boss_bear");
  P_CG_SINGLE_MATCH single;
  single.playType = Type::PLAY_TYPE_AI_3;
  bob.say(single);
  EXPECT_EQ(bob.got<P_GC_GAME_START>().at(0).playInfo[3]._slotIndex, -1);
  bob.say(single);  // one at a time
  EXPECT_EQ(bob.got<P_GC_ERROR>().size(), 1);
}

}  // namespace
}  // namespace servers
