#include "servers/match/hosted_match.h"

#include "data/records/rows_character.h"
#include "data/records/rows_event.h"
#include "data/records/rows_map.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_skillcard.h"
#include "data/records/start_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "net/messages/guild_shop.h"
#include "net/messages/lobby_events.h"
#include "net/messages/match_abilities.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/rankings.h"
#include "servers/mailbox.h"
#include "servers/match/computer_player.h"
#include "servers/match/test_hosting.h"
#include "servers/match_log.h"
#include "servers/national_war.h"
#include "servers/stamps.h"

namespace servers {
namespace {

// What an empty purse is filled up to.
const FREE_CHARGE_LEVEL_INFO& helpFor(const Player& player) {
  return *tables()._freeChargeLevelMap.find(tables().ExpToUserLevel(player.userInfo.exp));
}

TEST_F(Hosting, OnlyWhoHasTheTurnDecidesAndOnlyWhatIsAsked) {
  begin();
  match->diceNum1 = 1;
  match->diceNum2 = 3;
  Person &first = mover(), &second = other();
  second.say(P_CG_THROW_DICE());
  first.say(P_CG_LOAN());
  both(P_CG_FINISH_TURN());  // no turn has ended
  EXPECT_EQ(match->waiting(), Waiting::roll);

  first.say(P_CG_THROW_DICE());
  first.say(P_CG_THROW_DICE());
  EXPECT_EQ(second.got<P_GC_THROW_DICE>().size(), 1);
  first.say(P_CG_FINISH_TURN());
  first.say(P_CG_FINISH_TURN());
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

TEST_F(Hosting, ADoubleThatWasBoughtDoesNotLeadIntoPrison) {
  P_CG_AUTO_MATCH search;
  search.playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  search.itemInfoID[0] = StartItem::firstDouble;
  for (Person* one : {&ann, &bob}) one->account.privilege.freeInstanceItemIAP = true;
  std::set<int32_t> numbers;
  for (int round = 0; round < 40; ++round) {
    both(search);
    servers.step(searchTime);
    match = HostedMatch::of(ann.account);
    ASSERT_TRUE(match);
    both(P_CG_LOADING_SUCCESS());
    both(P_CG_READY_OK());
    mover().say(P_CG_THROW_DICE());
    const auto dice = ann.got<P_GC_THROW_DICE>().at(0);
    EXPECT_EQ(dice.dice1, dice.dice2);
    EXPECT_NE(match->Board()[2 * dice.dice1].GetBlockType(), Block::BT_PRISON);
    numbers.insert(dice.dice1);
    match->GiveUp(other().account.id);
  }
  EXPECT_EQ(numbers.size(), 5u);
}

TEST_F(Hosting, ADoubleThatWasBoughtWaitsForTheFirstThrow) {
  constexpr int32_t walkOn = 2, stepBack = 3;  // cards that move their player in place of the dice
  servers.options.dealsCards = true;
  P_CG_AUTO_MATCH search;
  search.playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  search.itemInfoID[0] = StartItem::firstDouble;
  for (Person* one : {&ann, &bob}) {
    one->account.privilege.freeInstanceItemIAP = true;
    one->account.equip.skillList.skillList[0].iteminfo_skill_ID = one == &ann ? walkOn : stepBack;
  }
  both(search);
  servers.step(searchTime);
  match = HostedMatch::of(ann.account);
  both(P_CG_LOADING_SUCCESS());
  both(P_CG_READY_OK());
  for (int turn = 0; turn < 2; ++turn) {
    const Person& user = mover();
    P_CG_USE_SKILLCARD card;
    card.skillID = &user == &ann ? walkOn : stepBack;
    card.targetBlockID = card.targetPlayerID = -1;
    mover().say(card);
    both(P_CG_FINISH_TURN());
    ASSERT_NE(&mover(), &user);
  }
  ASSERT_THAT(ann.got<P_GC_THROW_DICE>(), testing::IsEmpty());
  mover().say(P_CG_THROW_DICE());
  const auto dice = ann.got<P_GC_THROW_DICE>().at(0);
  EXPECT_EQ(dice.dice1, dice.dice2);
}

TEST_F(Hosting, ADoubleThatWasBoughtWaitsWhileTheSecondDiceAreThrown) {
  P_CG_AUTO_MATCH search;
  search.playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  search.itemInfoID[0] = StartItem::firstDouble;
  for (Person* one : {&ann, &bob}) one->account.privilege.freeInstanceItemIAP = true;
  both(search);
  servers.step(searchTime);
  match = HostedMatch::of(ann.account);
  both(P_CG_LOADING_SUCCESS());
  both(P_CG_READY_OK());
  Person& one = mover();
  match->changeDice(one.account, 1);
  P_CG_THROW_DICE almostFull;
  almostFull.gaugeValue = 90;
  const auto thrown = [&] {
    one.say(almostFull);
    const auto dice = one.got<P_GC_THROW_DICE>().at(0);
    return std::pair(dice.dice1, dice.dice2);
  };
  const auto second = thrown();
  EXPECT_EQ(second.first + second.second, 11);
  both(P_CG_FINISH_TURN());
  while (&mover() != &one) {
    mover().say(P_CG_THROW_DICE());
    both(P_CG_FINISH_TURN());
  }
  const auto first = thrown();
  EXPECT_EQ(first.first, first.second);
}

TEST_F(Hosting, AGuildsItemHelpsInOneMatch) {
  constexpr int32_t startMoney = 1;
  P_CG_BUY_GUILD_SHOP purchase;
  purchase.shopType = Define::GUILD_SHOP_TYPE::GUILD_SHOP_BUFF;
  purchase.productID = startMoney;
  P_CG_AUTO_MATCH search;
  search.playType = Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
  search.guildItemUseSeq[0] = ann.ask<P_GC_BUY_GUILD_SHOP>(purchase).userGuildShop.seq;
  search.guildItemBuyID[1] = startMoney;
  for (const int64_t percent : {2 * 15, 0}) {  // of a guild of the third level
    both(search);
    servers.step(searchTime);
    match = HostedMatch::of(ann.account);
    both(P_CG_LOADING_SUCCESS());
    both(P_CG_READY_OK());
    EXPECT_EQ(match->infoOf(ann.account.id)._playMoney, 10'000'000 + 100'000 * percent);
    match->GiveUp(bob.account.id);
    search.guildItemBuyID = {};
  }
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

TEST_F(Hosting, WhoTalksHoldsNobodyUpForLongerThanWhoIsSilent) {
  begin();
  match->diceNum1 = 1;
  match->diceNum2 = 3;
  Person &late = mover(), &waiting = other();
  late.say(P_CG_THROW_DICE());
  waiting.say(P_CG_FINISH_TURN());
  for (int i = 0; i < 3; ++i) {
    servers.step(HostedMatch::meetingTime / 3);
    late.say(P_CG_APPLICATION_PAUSE());
  }
  EXPECT_EQ(&mover(), &waiting);
}

TEST_F(Hosting, WhoIsLateAgainAndAgainIsNotWaitedForAnyLonger) {
  begin();
  P_CG_AUTO_PLAY on;
  on._on = true;
  both(on);
  int waited = 0;
  for (int turn = 0; turn < 12; ++turn) {
    bob.got<P_GC_GIVE_TURN>();
    bob.say(P_CG_FINISH_TURN());
    for (; bob.got<P_GC_GIVE_TURN>().empty() && !match->IsOver(); ++waited) servers.step(1);
    ann.say(P_CG_FINISH_TURN());  // so that the next one is waited for
  }
  EXPECT_LT(waited, 4 * HostedMatch::meetingTime);
}

TEST_F(Hosting, WhoOnlyTurnsAutoPlayOffIsGivenLessTime) {
  begin();
  match->diceNum1 = match->diceNum2 = 6;  // the reward block, and another throw
  Person& late = mover();
  const double limit = tables().GetMapLogicInfo(1)->playerTurnLimiTime;
  for (const double spare : {HostedMatch::grace, HostedMatch::grace, HostedMatch::shortGrace}) {
    servers.step(limit + spare - 1);
    EXPECT_THAT(late.got<P_GC_THROW_DICE>(), testing::IsEmpty());
    servers.step(1);
    EXPECT_THAT(late.got<P_GC_THROW_DICE>(), testing::SizeIs(1));
    late.say(P_CG_AUTO_PLAY());
    both(P_CG_FINISH_TURN());
  }
}

TEST_F(Hosting, ARefusalIsToldOnlyToItsSender) {
  begin();
  mover().say(P_CG_USE_SKILLCARD());
  mover().say(P_CG_USE_PET_LANG());
  EXPECT_EQ(mover().got<P_GC_USE_SKILLCARD>().size(), 1);
  EXPECT_THAT(other().got<P_GC_USE_SKILLCARD>(), testing::IsEmpty());
}

TEST_F(Hosting, TestersSteerNoMatchAgainstOthers) {
  begin();
  match->cheat(ann.account, "fd 3 4");
  EXPECT_EQ(match->diceNum1, 0);
}

TEST_F(Hosting, WhoShowsWhatTheyHaveMissedIsWaitedForAgain) {
  ASSERT_TRUE(HostedMatch::open(servers, Type::PLAY_TYPE_AI_2, 1, {&ann.account}));
  match = HostedMatch::of(ann.account);
  ann.say(P_CG_LOADING_SUCCESS());
  ann.say(P_CG_READY_OK());
  match->setPaused(ann.account, true);
  for (int turn = 0; turn < 8; ++turn) servers.step(HostedMatch::unwatchedTurn);
  EXPECT_GE(ann.got<P_GC_GIVE_TURN>().size(), 8u);
  match->setPaused(ann.account, false);
  ann.say(P_CG_FINISH_TURN());
  servers.step(HostedMatch::unwatchedTurn);
  ann.got<P_GC_GIVE_TURN>();
  for (int turn = 0; turn < 8; ++turn) servers.step(HostedMatch::unwatchedTurn);
  EXPECT_THAT(ann.got<P_GC_GIVE_TURN>(), testing::IsEmpty());
}

TEST_F(Hosting, NoCardIsPlayedForWhoIsOnlyLateBeforeAutoPlayBegins) {
  constexpr int32_t gift = 1;
  servers.options.dealsCards = true;
  for (const Person* one : {&ann, &bob}) {
    one->account.equip.skillList = {};
    one->account.equip.skillList.skillList[0].iteminfo_skill_ID = gift;
  }
  begin();
  match->diceNum1 = match->diceNum2 = 6;  // the reward block, and another throw
  Person& late = mover();
  const double limit = tables().GetMapLogicInfo(1)->playerTurnLimiTime + HostedMatch::grace;
  servers.step(limit);
  EXPECT_THAT(late.got<P_GC_USE_SKILLCARD>(), testing::IsEmpty());
  both(P_CG_FINISH_TURN());
  ASSERT_EQ(&mover(), &late);
  servers.step(limit);
  EXPECT_THAT(late.got<P_GC_USE_SKILLCARD>(), testing::SizeIs(1));
}

TEST_F(Hosting, TheCardsOfTheDayAreDrawnAndSubscribersDrawTheirOwn) {
  constexpr int32_t chosen = 9;
  servers.options.dealsCards = true;
  servers.clock.set(firstMonday + 2900 * week);
  ann.account.equip.subscriptionSkillcard.iteminfo_skill_ID = chosen;
  ann.account.privilege.subscribe_limitTime = servers.clock.now() + day;
  const int32_t today = bob.ask<P_GC_DAY_BUFF_EVENT>(P_CG_DAY_BUFF_EVENT()).daySkillSetting;
  begin();
  std::map<int64_t, int32_t> firstDrawn;
  for (int turn = 0; turn < 12; ++turn) {
    servers.step(tables().GetMapLogicInfo(1)->playerTurnLimiTime + HostedMatch::grace);
    both(P_CG_FINISH_TURN());
    for (const auto& take : bob.got<P_GC_TAKE_SKILLCARD>())
      firstDrawn.try_emplace(take.playerID, take.skillID);
  }
  EXPECT_EQ(firstDrawn[ann.account.id], chosen);
  EXPECT_EQ(firstDrawn[bob.account.id], tables().GetTodaySkillCardInfo(today)->skillCardIndex[0]);
  EXPECT_EQ(today, 1) << "Monday";
}

TEST_F(Hosting, NothingIsSaidToWhoStillLoads) {
  ann.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
  bob.search(Type::PLAY_TYPE_FREE_INDIVIDUAL_2);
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
  for (const Person* one : {&ann, &bob}) {
    const auto& played = one->account.state<MatchLog>().played;
    ASSERT_EQ(played.size(), 1);
    ASSERT_EQ(played[0].players.size(), 2);
    for (const PlayerRecord& side : played[0].players)
      EXPECT_EQ(side.isWin, side.playerId == bob.account.id) << side.nickName;
  }

  const int64_t cash = ann.account.wallet.cash_value + ann.account.wallet.gold_value;
  ann.say(P_CG_USE_RANK_SHIELD_LADDER());
  ann.say(P_CG_USE_RANK_SHIELD_LADDER());
  EXPECT_EQ(ann.got<P_GC_USE_RANK_SHIELD_LADDER>().size(), 1);
  EXPECT_EQ(ann.account.record.ladder_point, 100);
  EXPECT_LT(ann.account.wallet.cash_value + ann.account.wallet.gold_value, cash);
}

TEST_F(Hosting, WhoIsBankruptHearsWhatWillBeBooked) {
  begin();
  match->GiveUp(ann.account.id);
  P_GC_BANKRUPT told;
  while (const auto message = ann.next()) {
    if (message->type == P_GC_BANKRUPT::ID) told = message->as<P_GC_BANKRUPT>();
    if (message->type != P_GC_GAME_END::ID) continue;
    const auto& results = message->as<P_GC_GAME_END>().playResultInfoList;
    const auto booked = std::ranges::find(results, ann.account.id, &BATTLE_RESULT_PLAYER_INFO::_playerId);
    const auto winner = std::ranges::find(results, true, &BATTLE_RESULT_PLAYER_INFO::_isWin);
    EXPECT_EQ(winner->_merit, Define::MERIT_TYPE::MERIT_VERY_GOOD);
    EXPECT_EQ(told.exp, booked->_exp);
    EXPECT_EQ(told.ladderpoint, booked->_ladderpoint);
  }
  EXPECT_GT(told.exp, 0);
}

TEST_F(Hosting, ARankShieldIsPaidWithAMembershipsPoints) {
  const WALLET_INFO& wallet = ann.account.wallet;
  USER_MEMBERSHIP_INFO& membership = ann.account.state<Membership>().info = {
      .groupID = 2, .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_R, .currentPoint = 20};
  ann.account.record.ladder_point = 100;
  for (const bool isMember : {false, true}) {
    begin();
    const int64_t before = wallet.cash_value + wallet.gold_value;
    P_CG_EXIT_PLAY exit;
    exit.useRankShield = true;
    exit.useMembership = isMember;
    ann.say(exit);
    EXPECT_EQ(ann.account.record.ladder_point, 100);
    EXPECT_EQ(wallet.cash_value + wallet.gold_value == before, isMember);
  }
  EXPECT_EQ(membership.currentPoint, 5);
}

TEST_F(Hosting, TheComputersPiecesCanBeToldFromAllOthers) {
  ann.account.record.ladderPlayCount = 0;  // against the own items
  ann.search(Type::PLAY_TYPE_GRADE_TEAM_4);
  servers.step(searchTime);
  match = HostedMatch::of(ann.account);
  ASSERT_TRUE(match);
  const auto starts = ann.got<P_GC_GAME_START>();
  ASSERT_EQ(starts.size(), 1u);
  constexpr size_t untilTheyDiffer = std::string_view("CHARACTER_FOX").size();
  std::set<std::string> animals;
  for (size_t slot = 0; slot < 4; ++slot) {
    const int32_t id = starts[0].equipInfo[slot].character.iteminfo_char_ID;
    animals.insert(tables()._itemCharacterMap.find(id)->prefabName.str().substr(0, untilTheyDiffer));
  }
  EXPECT_EQ(animals.size(), 4u);
}

TEST_F(Hosting, AGuestIsNotAlsoAStrangerAtTheTable) {
  constexpr int32_t playType = Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_3;
  Servers twin;  // its first match has the same strangers
  Player& cid = twin.signIn("cid");
  ASSERT_TRUE(HostedMatch::open(twin, playType, 1, {&cid}));
  Player* const guest = servers.find(HostedMatch::of(cid)->seats()[2].id);
  guest->equip.character.iteminfo_char_ID = ann.account.equip.character.iteminfo_char_ID;
  ASSERT_TRUE(HostedMatch::open(servers, playType, 1, {&ann.account, guest}));
  std::set<int64_t> ids;
  for (const auto& seat : HostedMatch::of(ann.account)->seats()) ids.insert(seat.id);
  EXPECT_EQ(ids.size(), 3u);

  const int32_t character = ann.got<P_GC_GAME_START>().back().equipInfo[1].character.iteminfo_char_ID;
  EXPECT_EQ(character, guest->equip.character.iteminfo_char_ID) << "as they were seen in the room";
}

TEST_F(Hosting, ThreeLossesInARowBringAConsolationAndAnEmptyPurseIsFilledAgain) {
  for (const bool wins : {false, false, true, false, false, false}) {
    EXPECT_EQ(ann.got<P_GC_CONTINUOUS_LOSE_REWARD>().size(), 0);
    ann.account.wallet.vey_value = 2'000'000;
    begin();
    (wins ? bob : ann).say(P_CG_EXIT_PLAY());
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
      EXPECT_TRUE(result._jackpotInfo._season > 0 && result._jackpotInfo._jackpotPoint > 0)
          << "its ticket fills";
      const Person& player = result._playerId == ann.account.id ? ann : bob;
      const FREE_CHARGE_LEVEL_INFO& help = helpFor(player.account);
      EXPECT_EQ(result._currentVey < help.limit_itemValue ? help.charge_itemValue : result._currentVey,
                player.account.wallet.vey_value);
    }
  }
  EXPECT_GT(stakes, 0);
  EXPECT_EQ(booked, stakes);
}

TEST_F(Hosting, TheGiftsOfAHotTimeAreMailedToWhoComesToThem) {
  for (const auto& row : tables()._eventDropItemProbInfoList) edit(row).dropItemInfoInRookie.prob = 100;
  const HOTTIME_SETTING& hours = tables()._hottime_Setting_list[0];
  servers.clock.set(hours.startTime + hours.startHour * hour);
  begin();
  const auto fallen = ann.got<P_GC_DROP_ITEM>();
  ASSERT_EQ(fallen.size(), 1u);
  const auto count = static_cast<int32_t>(match->Board().size());
  match->infoOf(mover().account.id)._currentBlockId = (fallen[0].itemList.at(0).blockID + count - 3) % count;
  match->diceNum1 = 1;
  match->diceNum2 = 2;
  const auto& mails = mover().account.state<Mailbox>().mails;
  const size_t before = mails.size();
  mover().say(P_CG_THROW_DICE());
  ASSERT_EQ(mails.size(), before + 1);
  EXPECT_EQ(mails.back().itemType, tables()._eventDropItemProbInfoList[0].itemType);
}

TEST_F(Hosting, InTheWarPlayersGoWithoutWhatTheyHaveChosen) {
  constexpr int32_t shield = 7, magpie = 14, gift = 1;
  servers.options.dealsCards = true;
  auto& war = servers.state<NationalWar>();
  war.mode = war_mode::SINGLE_RESTRICT;
  war.fighter(ann.account).restricts.restrict_1 = WAR_RESTRICT_TYPE::ANTI_SHIELD;
  war.fighter(ann.account).restricts.restrict_2 = WAR_RESTRICT_TYPE::NONE_STEALER;
  war.fighter(ann.account).restricts.restrict_3 = WAR_RESTRICT_TYPE::TIME_STOP;
  auto& cards = ann.account.equip.skillList.skillList;
  cards[0].iteminfo_skill_ID = shield;
  cards[1].iteminfo_skill_ID = magpie;
  cards[2].iteminfo_skill_ID = gift;
  ASSERT_TRUE(
      HostedMatch::open(servers, Type::PLAY_TYPE_NATIONAL_WAR_RESTRICT_INDIVIDUAL, 2, {&ann.account}));
  match = HostedMatch::of(ann.account);
  ann.say(P_CG_LOADING_SUCCESS());
  ann.say(P_CG_READY_OK());
  while (match->CurrentPlayerID() != ann.account.id) ann.say(P_CG_FINISH_TURN());
  EXPECT_EQ(match->restrictionOf(0), CardRules::forbiddenKind);
  EXPECT_EQ(match->restrictionOf(1), CardRules::forbiddenKind);
  EXPECT_EQ(match->restrictionOf(2), CardRules::SUT_ENABLE_USE);
  USER_PET_INFO pet;
  constexpr int32_t lessToll = 2;
  pet.stamina = 100;
  pet.onTriggerAbilityIds = {lessToll};
  EXPECT_EQ(match->speak(ann.account.id, pet, 0), 0);
  ann.got<P_GC_THROW_DICE>();
  servers.step(10 + HostedMatch::shortGrace);
  EXPECT_EQ(ann.got<P_GC_THROW_DICE>().size(), 1u);
}

TEST_F(Hosting, APieceOnTrialCountsOnlyTheMatchesThatItIsPlayedIn) {
  USER_ITEM_GOODS& piece = ann.account.state<Belongings>().goods.front();
  piece.trialtime = 3;
  USER_EQUIP_INFO& worn = ann.account.equip;
  worn.goodsList.goodsList[0] = piece;
  USER_EQUIP_INFO others = worn;
  others.goodsList = {};
  for (const USER_EQUIP_INFO& played : {worn, others}) {
    lendFor(ann.account, played);
    ASSERT_TRUE(HostedMatch::open(servers, Type::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 2,
                                  {&ann.account, &bob.account}));
    ann.say(P_CG_EXIT_PLAY());
    EXPECT_EQ(piece.trialtime, 2);
    EXPECT_EQ(worn.goodsList.goodsList[0].trialtime, 2);
  }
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
  Person mate{servers, "eve"};  // the first two who search are a team
  mate.search(Type::PLAY_TYPE_FREE_TEAM_4);
  begin(Type::PLAY_TYPE_FREE_TEAM_4);
  mate.say(P_CG_LOADING_SUCCESS());
  P_CG_INGAME_CHAT line;
  ann.say(line);
  line.isSameTeam = true;
  ann.say(line);
  EXPECT_EQ(ann.got<P_GC_INGAME_CHAT>().size(), 2);
  EXPECT_EQ(mate.got<P_GC_INGAME_CHAT>().size(), 2);
  EXPECT_EQ(bob.got<P_GC_INGAME_CHAT>().size(), 1);
}

TEST_F(Hosting, WhoWatchesHearsTheTableUntilTheConnectionIsLost) {
  begin();
  Person watcher{servers, "eve"};
  match->watch(watcher.account);
  ann.say(P_CG_INGAME_CHAT());
  EXPECT_EQ(watcher.got<P_GC_INGAME_CHAT>().size(), 1);
  watcher.account.connection->cut();
  servers.step();
  Person back{servers, "eve"};
  ann.say(P_CG_INGAME_CHAT());
  EXPECT_EQ(ann.got<P_GC_INGAME_CHAT>().size(), 2);
  EXPECT_EQ(back.got<P_GC_INGAME_CHAT>().size(), 0);
}

}  // namespace
}  // namespace servers
