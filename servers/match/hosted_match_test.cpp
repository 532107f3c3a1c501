#include "servers/match/hosted_match.h"

#include <gmock/gmock.h>

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/friends.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "servers/guild_raid.h"
#include "servers/match/computer_player.h"
#include "servers/match/rooms.h"
#include "servers/test_client.h"
#include "servers/trade.h"

namespace servers {
namespace {

using Cause = Define::MatchingNoticeCause;
using Type = Define::PLAY_TYPE;
using Waiting = BoardRules::Waiting;

struct Person : TestClient {
  Person(Servers& servers, std::string_view token) : TestClient(servers), account(logIn(token)) {}
  // All messages of this kind that have come since the last look.
  template <class Message>
  std::vector<Message> got() {
    std::vector<Message> found;
    while (const auto message = next())
      if (message->type == Message::ID) found.push_back(message->template as<Message>());
    return found;
  }
  void say(const PACKET_BASE& request) {
    send(request);
    while (account.servers.step()) {
    }
  }
  void search(int32_t playType) {
    P_CG_AUTO_MATCH request;
    request.playType = playType;
    say(request);
  }
  int32_t lastNotice() {
    const auto notices = got<P_GC_MATCHING_NOTICE>();
    return notices.empty() ? -1 : notices.back().cause;
  }
  Player& account;
};

// What an empty purse is filled up to.
const FREE_CHARGE_LEVEL_INFO& helpFor(const Player& player) {
  return *tables()._freeChargeLevelMap.find(tables().ExpToUserLevel(player.userInfo.exp));
}

struct Hosting : testing::Test {
  Hosting() { servers.options.dealsCards = false; }  // each decision is a throw
  void begin(int32_t playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE) {
    ann.search(playType), bob.search(playType);
    servers.step(searchTime);
    match = HostedMatch::of(ann.account);
    ASSERT_TRUE(match && match == HostedMatch::of(bob.account));
    both(P_CG_LOADING_SUCCESS()), both(P_CG_READY_OK());
  }
  void both(const PACKET_BASE& request) { ann.say(request), bob.say(request); }
  Person& mover() { return match->CurrentPlayerID() == ann.account.id ? ann : bob; }
  Person& other() { return &mover() == &ann ? bob : ann; }
  void invite(int64_t guest) {
    P_CG_INVITE_GUEST request;
    request.pt = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3;
    request.mapID = 1;
    request.slot = 2;
    request.accountSeq = guest;
    ann.say(request);
  }
  void join() {
    P_CG_JOIN_HOST request;
    request.hostID = ann.account.id;
    bob.say(request);
  }

  struct LoadedTables {
    LoadedTables() { DataManager::get().LoadData(); }
  } loaded;  // before the first account is furnished from them
  Servers servers;
  Person ann{servers, "ann"}, bob{servers, "bob"};
  std::shared_ptr<HostedMatch> match;
};

TEST_F(Hosting, OnlyWhoHasTheTurnDecidesAndOnlyWhatIsAsked) {
  begin();
  match->diceNum1 = 1, match->diceNum2 = 3;
  Person &first = mover(), &second = other();
  second.say(P_CG_THROW_DICE());
  first.say(P_CG_LOAN());
  both(P_CG_FINISH_TURN());  // no turn has ended
  EXPECT_EQ(match->waiting(), Waiting::roll);

  first.say(P_CG_THROW_DICE()), first.say(P_CG_THROW_DICE());
  EXPECT_EQ(second.got<P_GC_THROW_DICE>().size(), 1);
  first.say(P_CG_FINISH_TURN()), first.say(P_CG_FINISH_TURN());
  EXPECT_EQ(match->waiting(), Waiting::nextTurn);
  second.say(P_CG_FINISH_TURN());
  ASSERT_EQ(&mover(), &second);

  second.say(P_CG_THROW_DICE());
  P_CG_BUYOUT buyout;
  buyout._needBuyout = true;
  buyout._blockID = 5;
  second.say(buyout);
  buyout._blockID = 4;
  first.say(buyout);
  EXPECT_EQ(match->Board()[4].GetOwner(), first.account.id);
  second.say(buyout);
  EXPECT_EQ(match->Board()[4].GetOwner(), second.account.id);
}

TEST_F(Hosting, TheSecondDiceArePaidWithTheThrowAndOnlyByWhoMakesIt) {
  constexpr int32_t back = 0, forDiamonds = 1, forTicket = 2, price = 5;
  ann.account.wallet.cash_value = bob.account.wallet.cash_value = price + 1;
  begin();
  match->diceNum1 = match->diceNum2 = 6;  // the reward block, and another throw
  Person& one = mover();
  const int32_t first = one.account.equip.dice.iteminfo_dice_ID,
                second = one.account.equip.secondDice.iteminfo_dice_ID;
  const auto change = [](Person& who, int32_t slot) {
    P_CG_CHANGE_DICE request;
    request.slotId = slot;
    who.say(request);
    const auto answers = who.got<P_GC_CHANGE_DICE>();
    return answers.empty() ? -1 : answers.back().changeDiceId;
  };
  const auto thrown = [&one] {
    one.say(P_CG_THROW_DICE());
    return one.got<P_GC_THROW_DICE>().at(0).throwDiceId;
  };
  EXPECT_EQ(change(other(), forDiamonds), -1);
  EXPECT_EQ(change(one, forTicket), first) << "there is none";
  EXPECT_EQ(change(one, 77), first);
  EXPECT_EQ(change(one, forDiamonds), second);
  EXPECT_EQ(change(one, back), first);
  EXPECT_EQ(change(one, forDiamonds), second);
  EXPECT_EQ(one.account.wallet.cash_value, price + 1);
  EXPECT_EQ(thrown(), second);
  EXPECT_EQ(one.account.wallet.cash_value, 1);

  both(P_CG_FINISH_TURN());
  ASSERT_EQ(&mover(), &one);
  EXPECT_EQ(one.got<P_GC_GIVE_TURN>().at(0).enableSecondDice, SecondDice::tooDear);
  EXPECT_EQ(change(one, forDiamonds), first);
  SecondDice::giveTicket(one.account);
  EXPECT_EQ(change(one, forTicket), second);
  EXPECT_EQ(thrown(), second);
  EXPECT_EQ(amountOf(one.account, Define::ITEM_TYPE::ITEM_TYPE_INSTANCE, SecondDice::ticketId), 0);
  EXPECT_EQ(one.account.wallet.cash_value, 1);
}

TEST_F(Hosting, WhoIsPlayedForThrowsTheFirstDice) {
  begin();
  Person& one = mover();
  const int64_t cash = one.account.wallet.cash_value;
  match->changeDice(one.account, 1);
  match->setAutoPlay(one.account, true);
  servers.step();
  EXPECT_EQ(one.got<P_GC_THROW_DICE>().at(0).throwDiceId, one.account.equip.dice.iteminfo_dice_ID);
  EXPECT_EQ(one.account.wallet.cash_value, cash);
}

TEST_F(Hosting, WhoDoesNotAnswerIsPlayedForAndWhoLagsIsNotWaitedForTwice) {
  begin();
  match->diceNum1 = match->diceNum2 = 6;  // the reward block, and another throw
  Person &late = mover(), &waiting = other();
  const double limit = tables().GetMapLogicInfo(1)->playerTurnLimiTime + HostedMatch::grace;
  servers.step(limit - 1);
  EXPECT_EQ(match->waiting(), Waiting::roll);
  servers.step(1);
  waiting.say(P_CG_FINISH_TURN());
  EXPECT_EQ(match->waiting(), Waiting::nextTurn);
  servers.step(HostedMatch::meetingTime);
  EXPECT_THAT(late.got<P_GC_AUTO_PLAY>(), testing::IsEmpty());

  match->diceNum1 = 1;
  servers.step(limit);
  EXPECT_THAT(late.got<P_GC_AUTO_PLAY>(), testing::ElementsAre(testing::Field(&P_GC_AUTO_PLAY::on, true)));
  waiting.say(P_CG_FINISH_TURN());
  EXPECT_EQ(&mover(), &waiting);
}

TEST_F(Hosting, NothingIsSaidToWhoStillLoads) {
  ann.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_2), bob.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  bob.say(P_CG_EXIT_PLAY());
  EXPECT_THAT(ann.got<P_GC_GAME_END>(), testing::IsEmpty());
  ann.say(P_CG_LOADING_SUCCESS());
  EXPECT_EQ(ann.got<P_GC_GAME_END>().size(), 1);
  EXPECT_FALSE(HostedMatch::of(ann.account));
}

TEST_F(Hosting, LeavingCostsTheTableAndTheOtherWins) {
  begin();
  const int64_t before = ann.account.wallet.vey_value;
  ann.account.record.ladder_point = 100;
  ann.say(P_CG_EXIT_PLAY());
  const auto exits = ann.got<P_GC_EXIT_PLAY>();
  ASSERT_EQ(exits.size(), 1);
  EXPECT_EQ(exits[0].userId, ann.account.id);
  EXPECT_EQ(ann.account.wallet.vey_value, before - 10'000'000);
  EXPECT_EQ(ann.account.record.ladder_point, 100 + exits[0].playResult._ladderpoint);
  EXPECT_LT(exits[0].playResult._ladderpoint, 0);

  const auto ends = bob.got<P_GC_GAME_END>();
  ASSERT_EQ(ends.size(), 1);
  EXPECT_TRUE(ends[0].playResultInfoList[1]._isWin);
  EXPECT_EQ(ends[0].playResultInfoList[2]._playerId, -1);
  EXPECT_FALSE(HostedMatch::of(bob.account));

  const int64_t cash = ann.account.wallet.cash_value + ann.account.wallet.gold_value;
  ann.say(P_CG_USE_RANK_SHIELD_LADDER()), ann.say(P_CG_USE_RANK_SHIELD_LADDER());
  EXPECT_EQ(ann.got<P_GC_USE_RANK_SHIELD_LADDER>().size(), 1);
  EXPECT_EQ(ann.account.record.ladder_point, 100);
  EXPECT_LT(ann.account.wallet.cash_value + ann.account.wallet.gold_value, cash);
}

TEST_F(Hosting, ThreeLossesInARowBringAConsolationAndAnEmptyPurseIsFilledAgain) {
  ann.account.wallet.vey_value = 25'000'000;
  for (int loss = 0; loss < 3; ++loss) {
    EXPECT_EQ(ann.got<P_GC_CONTINUOUS_LOSE_REWARD>().size(), 0);
    begin();
    ann.say(P_CG_EXIT_PLAY());
  }
  EXPECT_EQ(ann.got<P_GC_CONTINUOUS_LOSE_REWARD>().size(), 1);
  EXPECT_EQ(ann.account.wallet.vey_value, helpFor(ann.account).charge_itemValue);
}

TEST_F(Hosting, TheResultTellsWhatTheLobbyShows) {
  ann.account.wallet.vey_value = 4'000'000;  // less than lies on the table
  const std::map<int64_t, int64_t> before{{ann.account.id, ann.account.wallet.vey_value},
                                          {bob.account.id, bob.account.wallet.vey_value}};
  begin();
  for (const Person* one : {&ann, &bob}) {
    one->account.state<AutoPlay>().may = everything;
    match->setAutoPlay(one->account, true);
  }
  while (!match->IsOver()) both(P_CG_FINISH_TURN());

  int64_t stakes = 0, booked = 0;
  while (const auto message = ann.next()) {
    if (message->type == P_GC_EFFECT_SCRIPT::ID) {
      const auto& script = message->as<P_GC_EFFECT_SCRIPT>();
      if (script._effectType == Define::EFFECT_SCRIPT_TYPE::UPDATE_BETTING_VALUE)
        stakes += script.addValues[0];
    }
    if (message->type != P_GC_GAME_END::ID) continue;
    for (const auto& result : message->as<P_GC_GAME_END>().playResultInfoList) {
      if (result._playerId == -1) continue;
      booked += result._bettingVey;
      EXPECT_EQ(result._originalVey, before.at(result._playerId));
      const Person& player = result._playerId == ann.account.id ? ann : bob;
      const FREE_CHARGE_LEVEL_INFO& help = helpFor(player.account);
      EXPECT_EQ(result._currentVey < help.limit_itemValue ? help.charge_itemValue : result._currentVey,
                player.account.wallet.vey_value);
    }
  }
  EXPECT_GT(stakes, 0);
  EXPECT_EQ(booked, stakes);
}

TEST_F(Hosting, TheComputerPlaysOnForALostConnection) {
  begin();
  Person &gone = mover(), &stays = other();
  gone.account.connection->cut();
  servers.step();
  EXPECT_EQ(stays.got<P_GC_THROW_DICE>().size(), 1);
  EXPECT_EQ(HostedMatch::of(gone.account), match);
  stays.say(P_CG_EXIT_PLAY());
  EXPECT_FALSE(HostedMatch::of(gone.account));
  EXPECT_TRUE(gone.account.record.lastWin);
}

TEST_F(Hosting, EveryMapThatCanBeChosenIsPlayedToItsEnd) {
  std::set<int32_t> themes;
  for (const MAP_DISPLAY_INFO& row : tables()._mapDisplayInfoMap)
    for (const int32_t map : row.mapID) {
      if (map < 1) continue;
      ASSERT_TRUE(HostedMatch::open(servers, Type::PLAY_TYPE_AI_2, map, {&ann.account})) << "map " << map;
      match = HostedMatch::of(ann.account);
      match->lose(ann.account);
      for (int turn = 0; turn < 1000 && !match->IsOver(); ++turn) servers.step(HostedMatch::unwatchedTurn);
      ASSERT_TRUE(match->IsOver()) << "map " << map;
      themes.insert(tables().GetMapLogicInfo(map)->mapAbilityID);
    }
  EXPECT_EQ(themes.size(), 1 + 61 + 4) << "the plain map, the themes and the raids";
  constexpr int32_t withMiniBattle = 11;
  EXPECT_FALSE(HostedMatch::open(servers, Type::PLAY_TYPE_AI_2, withMiniBattle, {&ann.account}));
}

TEST_F(Hosting, ATeamsChatStaysInTheTeam) {
  begin(Type::PLAY_TYPE_FREE_INDIVIDUAL_4);
  P_CG_INGAME_CHAT line;
  ann.say(line);
  line.isSameTeam = true;
  ann.say(line);
  EXPECT_EQ(ann.got<P_GC_INGAME_CHAT>().size(), 2);
  EXPECT_EQ(bob.got<P_GC_INGAME_CHAT>().size(), 1);
}

TEST_F(Hosting, RoomsTakeOnlyTheirGuestsAndEndWithTheirHost) {
  join();
  EXPECT_EQ(bob.lastNotice(), Cause::MNC_HOST_GONE);
  invite(servers.person(1).id);
  EXPECT_EQ(ann.lastNotice(), Cause::MNC_GUEST_GONE);
  join();
  EXPECT_EQ(bob.lastNotice(), Cause::MNC_JOIN_FAILED);

  invite(bob.account.id);
  join();
  EXPECT_THAT(ann.got<P_GC_FRIENDS_INFO>().at(0).friends,
              testing::ElementsAre(ann.account.id, -1, bob.account.id, -1));
  bob.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3);  // only the host starts
  EXPECT_FALSE(HostedMatch::of(bob.account));
  ann.say(P_CG_LEAVE_MATCH());
  EXPECT_EQ(ann.lastNotice(), Cause::MNC_LEAVE_MATCH_SCENE);
  EXPECT_EQ(bob.lastNotice(), Cause::MNC_HOST_GONE);
}

TEST_F(Hosting, EveryEntryStartsItsMatchAndWhatIsNoneIsRefused) {
  ann.search(Type::PLAY_TYPE_PROXY);
  EXPECT_EQ(ann.got<P_GC_ERROR>().size(), 1);
  ann.account.state<RaidRecord>().teams[0] = wornTeam(ann.account);
  P_CG_GUILD_RAID_MATCH raid;
  raid.bossID = raid.presetId = 1;
  ann.say(raid);
  EXPECT_TRUE(ann.got<P_GC_GUILD_RAID_GAME_START>().at(0).playInfo[1]._isGuildRaidBoss);
  P_CG_SINGLE_MATCH single;
  single.playType = Type::PLAY_TYPE_AI_3;
  bob.say(single);
  EXPECT_EQ(bob.got<P_GC_GAME_START>().at(0).playInfo[3]._slotIndex, -1);
  bob.say(single);  // one at a time
  EXPECT_EQ(bob.got<P_GC_ERROR>().size(), 1);
}

}  // namespace
}  // namespace servers
