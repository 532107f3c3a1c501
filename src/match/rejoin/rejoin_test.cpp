// Coming back into a match at the stand-in's game server.
#include "app/event_states.h"
#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/tables/data_manager.h"
#include "match/core/held_cards.h"
#include "match/core/match_pots.h"
#include "match/entry/match_making.h"
#include "match/local/chance_player.h"
#include "match/local/test_audit.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/game/network_manager.h"
#include "net/messages/chat.h"
#include "net/messages/login.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "servers/friends.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "servers/trial.h"
#include "testing/sign_in.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::PLAY_TYPE;

struct Rejoin : Playing {
  Rejoin() { logsIn = false; }
  void SetUp() override {
    Playing::SetUp();
    servers().options.dealsCards = true;
    signIn();
    waitUntil([this] { return isInLobby(); }, 40);
    pass(1);
  }
  void signIn() { ::signIn(*this); }

  bool isInLobby() { return scene() == SCENE_LOBBY && net::isConnected() && !global().IsLockPacket(); }
  engine::Ref<ingame_main> main() { return world().findComponent<ingame_main>(); }

  // The server is kept at the end of each turn, where both sides must agree.
  void enter(int32_t playType) {
    servers().replace([this](servers::Player& from, const P_CG_FINISH_TURN& request) {
      if (&from == &player())
        isTurnShown = true;
      else
        match->arrive(from, request.type);
    });
    NetworkProcess::Send_CG_SINGLE_MATCH(playType, 1, -1, 1);
    waitUntil([this] { return (match = servers::HostedMatch::of(player())) != nullptr; });
  }
  void enterPlayed(int32_t playType) {
    enter(playType);
    waitUntil([this] { return main() && main()->_remainedCycle > 0; }, 60);
    main()->OnAutoPlay(true);
  }
  void playMessages(int count) {
    const auto counting = main()->played.listen([&count](const PACKET_GAME_BASE&) { --count; });
    waitUntil(
        [&] {
          if (std::exchange(isTurnShown, false)) match->arrive(player(), P_CG_FINISH_TURN::ID);
          return count <= 0 || match->IsOver();
        },
        10 + count * 5);
  }
  void cut() {
    servers().cut();
    waitFor(connectionLost, 20);
  }
  // As on a phone: no frame passes, and the servers go on.
  void stayInBackground(int seconds) {
    world().pause(true);
    NetworkManager::Instance().exchange();
    for (int second = 0; second < seconds; ++second) servers().step(1);
    world().pause(false);
    world().frame(seconds);
  }
  void awaitReturn() {
    // The request may have been heard already, or earlier ones may have led nowhere.
    const size_t before = servers().heard<P_CG_CONTINUE_INGAME>().size();
    isTurnShown = false;
    waitUntil([&] { return servers().heard<P_CG_CONTINUE_INGAME>().size() > std::min(before, returns); }, 40);
    waitFor("@match_reconnected");
    ++returns;
  }

  void expectSameAtTheEndOfTheTurn() {
    waitUntil([this] { return isTurnShown || match->IsOver(); }, 90);
    if (match->IsOver()) return;
    waitUntil([this] { return isCalm(*main()); }, 20);
    Audit audit(*match, *main());
    audit.compare();
    EXPECT_EQ(audit.mistake, "") << "after return " << returns;
    EXPECT_EQ(main()->_remainedCycle, match->GameCycle());
    EXPECT_EQ(main()->state<MatchPots>().ChargedTax, match->ChargedTax());

    std::vector<int32_t> held, dealt;
    for (const auto& card : handOf(*main(), player().id).cards) held.push_back(card->skillId);
    for (const auto& card : match->handOf(player().id)) dealt.push_back(card.iteminfo_skill_ID);
    if (!match->infoOf(player().id)._isBankrup) EXPECT_EQ(held, dealt);

    for (const Block& block : match->Board()) {
      std::multiset<std::pair<int32_t, double>> shown, laid;
      for (const BUFF_INFO& buff : main()->ExpectBlock(block.GetId()).GetBuffControl()._attachedBuffInfoList)
        shown.emplace(buff.buffType, buff.value);
      for (const BUFF_INFO& buff : block.Buffs()) laid.emplace(buff.buffType, buff.value);
      EXPECT_EQ(shown, laid) << "block " << block.GetId();
      buffsCompared += laid.size();
    }
    for (const auto& one : main()->_players) {
      const USER_PLAY_INFO told = match->snapshotFor(-1).playInfo.at(one->SlotIndex);
      if (one->Bankruptcy) continue;
      EXPECT_EQ(one->GetBuffInfo().buffType, told._buffInfo[0]._buffType);
      EXPECT_EQ(one->SkillCount(), told._skillCount);
    }
  }

  std::shared_ptr<servers::HostedMatch> match;
  bool isTurnShown = false;
  size_t returns = 0, buffsCompared = 0;
};

TEST_F(Rejoin, TheGuildsChatIsJoinedAnew) {
  const auto joins = [this] { return servers().heard<P_CH_GUILD_JOIN_ROOM>().size(); };
  enterPlayed(Type::PLAY_TYPE_AI_4);
  size_t before = joins();
  cut();
  tap("OK");
  awaitReturn();
  pass(1);
  EXPECT_GT(joins(), before) << "after a lost connection";
  before = joins();
  restart();
  signIn();
  awaitReturn();
  pass(1);
  EXPECT_GT(joins(), before) << "after a restart";
}

// PAVLEK_CUTS=1000 goes on to the end of the match.
TEST_F(Rejoin, AgainAndAgainAndOnceAfterARestart) {
  const char* const asked = std::getenv("PAVLEK_CUTS");
  const size_t cuts = asked ? std::stoul(asked) : 10;
  enterPlayed(Type::PLAY_TYPE_AI_4);
  while (returns < cuts && !HasFailure()) {
    playMessages(10);
    if (match->IsOver()) break;
    if (returns == 6) {
      restart();
      signIn();
    } else {
      cut();
      if (match->IsOver()) break;
      tap("OK");
    }
    awaitReturn();
    if (returns == 6 || returns == 7) picture("back_" + std::to_string(returns));
    expectSameAtTheEndOfTheTurn();
  }
  EXPECT_GE(returns, 10u);
  EXPECT_GT(buffsCompared, 0u);
  EXPECT_FALSE(SoundManager::MuteEffectSound());
  EXPECT_EQ(servers().heard("/login/LoginProcess").size(), 2u) << "only a restart asks the login server";
  if (match->IsOver()) return;
  main()->GiveUp(false);
  waitUntil([this] { return isInLobby(); }, 20);
}

// PAVLEK_TURNS=1000 goes on to the end of the match, and PAVLEK_SEED makes it another one.
TEST_F(Rejoin, APlayedMatchIsWhatTheServerHoldsAfterEachTurn) {
  const char *const turns = std::getenv("PAVLEK_TURNS"), *const seed = std::getenv("PAVLEK_SEED");
  enter(Type::PLAY_TYPE_AI_4);
  servers().replace([this](servers::Player& from, const P_CG_FINISH_TURN& request) {
    if (&from == &player() && main()->isIdle())
      isTurnShown = true;
    else
      match->arrive(from, request.type);  // also when the player still sees what was missed
  });
  waitUntil([this] { return main() && main()->_remainedCycle > 0; }, 60);
  main()->object().add<ChancePlayer>().Init(*main(), seed ? std::stoul(seed) : 1);
  for (int turn = 1; turn <= (turns ? std::stoi(turns) : 12) && !HasFailure(); ++turn) {
    expectSameAtTheEndOfTheTurn();
    if (match->IsOver()) break;
    if (main()->IsAutoPlay) main()->OnAutoPlay(false);
    if (std::exchange(isTurnShown, false)) match->arrive(player(), P_CG_FINISH_TURN::ID);
    if (turn % 6 == 3) stayInBackground(60);
    if (turn % 6 == 0) {
      pass(turn % 5);
      cut();
      tap("OK");
      awaitReturn();
    }
  }
  EXPECT_GE(returns, 1u);
}

TEST_F(Rejoin, ThePlayerTakesOverFromAutoPlay) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  main()->OnAutoPlay(false);
  cut();
  servers().delay<P_CG_CONTINUE_INGAME>(3);
  tap("OK");
  waitFor("@match_joining");
  EXPECT_TRUE(SoundManager::MuteEffectSound());
  picture("waiting");
  servers().restore();
  awaitReturn();
  pass(2);
  EXPECT_TRUE(main()->IsAutoPlay);
  tap("btn_auto_progress");
  waitUntil([this] { return !main()->IsAutoPlay && canTap("btn_roll"); }, 90);
  picture("own_turn_again");
  tap("btn_roll");
  waitUntil([this] { return main()->CurTurnPhase == ingame_main::TURN_PHASE::DICE_PHASE; });
  EXPECT_EQ(servers().heard<P_CG_THROW_DICE>().size(), 1u);
}

TEST_F(Rejoin, WhileAnOfferIsOpen) {
  servers().options.dealsCards = false;
  enter(Type::PLAY_TYPE_AI_2);
  match->diceNum1 = 1;
  match->diceNum2 = 3;  // whoever is second comes to the other's city
  const auto hasOffer = [this] {
    return main() && main()->_isLoadEnd && ingame_popup_manager::of(*main()).CurPopupObject();
  };
  waitUntil(
      [&] {
        if (std::exchange(isTurnShown, false)) match->arrive(player(), P_CG_FINISH_TURN::ID);
        if (main() && main()->IsOwnerTurn() && canTap("btn_roll")) tap("btn_roll");
        return hasOffer();
      },
      200);
  cut();
  tap("OK");
  awaitReturn();
  EXPECT_FALSE(hasOffer());
  expectSameAtTheEndOfTheTurn();
}

TEST_F(Rejoin, WhereALandmarkStandsAndWorks) {
  size_t slot = 0;
  for (const BLOCK_ENHANCE_LEVEL_EXP& row : tables().BlockEnhanceLevelInfos)
    player().equip.blockEnhanceInfo[slot++] = {
        .blockId = row._blockId, .level = 5, .blockAbilityId = 3, .landmarkId = 10, .landmarkLevel = 10};
  enterPlayed(Type::PLAY_TYPE_AI_2);
  const auto isMine = [this](const Block& block) {
    return block.GetOwner() == player().id && block.GetBlockType() == Block::BT_DEAL;
  };
  while (!match->IsOver() && std::ranges::none_of(match->Board(), isMine)) playMessages(3);
  auto& city = const_cast<Block&>(*std::ranges::find_if(match->Board(), isMine));
  city.SetGrade(city.highestGrade());
  while (!match->IsOver() && !city.GetBuff(BUFF_TYPE::BFT_LM_INCREASE_BLOCK_TOLL)) playMessages(3);
  cut();
  tap("OK");
  awaitReturn();
  expectSameAtTheEndOfTheTurn();
  EXPECT_TRUE(main()->IsBuildEnhanceLandmark(city.GetId()));
  picture("back_at_the_landmark");
}

// Nobody could close it: the input is locked until the match is loaded.
TEST_F(Rejoin, AfterARestartWithAPopupOverTheTitle) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  restart();
  servers().delay<P_CG_LOGIN>(2);
  signIn();
  open({.popupType = PopupType::OK, .message = "A notice"});
  awaitReturn();
}

TEST_F(Rejoin, TheProfilesMayComeAfterTheMatch) {
  constexpr int32_t country = 450;
  player().userInfo.mcc = country;
  enterPlayed(Type::PLAY_TYPE_AI_2);
  restart();
  servers().delay("/friend/GetUsersInfo", 8);
  signIn();
  awaitReturn();
  EXPECT_NE(main()->Viewer()->CountryCode(), country);
  waitUntil([this] { return main()->Viewer()->CountryCode() == country; }, 10);
}

TEST_F(Rejoin, TheResultKnowsWhatWasReachedBefore) {
  player().state<servers::TrialProgress>().info._rewardStage = 3;
  enterPlayed(Type::PLAY_TYPE_AI_2);
  restart();
  signIn();
  awaitReturn();
  EXPECT_EQ(global().UserTrialInfo._rewardStage, 3);
  EXPECT_GT(eventStates().UserDamageLadderInfo.resetTime, 0) << "and the best blow";
}

TEST_F(Rejoin, DuringTheOpening) {
  enter(Type::PLAY_TYPE_AI_4);
  waitUntil([this] { return main() && main()->_isLoadEnd; }, 30);
  cut();
  tap("OK");
  awaitReturn();
  expectSameAtTheEndOfTheTurn();
}

TEST_F(Rejoin, ARefusedReturnIsAskedForAgain) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  servers().refuse<P_CG_CONTINUE_INGAME>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  cut();
  tap("OK");
  waitFor("@ERROR_UI_LOCKED_FUNCTION");
  picture("return_refused");
  servers().restore();
  awaitReturn();
}

TEST_F(Rejoin, AServerThatIsDownIsTriedAgain) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  servers().setAccepting(servers::Service::game, false);
  cut();
  tap("OK");
  waitFor("Try again?", 30);
  EXPECT_FALSE(shows("@match_joining") || SoundManager::MuteEffectSound());
  servers().setAccepting(servers::Service::game, true);
  pass(1);
  tap("btn_ok");
  awaitReturn();
  expectSameAtTheEndOfTheTurn();
}

TEST_F(Rejoin, WhoIsRefusedOnTheWayBackMayGiveUp) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  ++player().checkSum;
  cut();
  tap("OK");
  pass(3);
  tap("OK");
  waitFor("Try again?");
  pass(1);
  tap("btn_cancel");
  waitUntil([this] { return canTap("@login_play"); }, 30);
}

TEST_F(Rejoin, AMatchThatHasEndedMeanwhileLeadsToTheLobby) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  cut();
  match->GiveUp(player().id);
  tap("OK");
  waitUntil([this] { return isInLobby(); }, 40);
  EXPECT_FALSE(SoundManager::MuteEffectSound());
}

TEST_F(Rejoin, AMatchThatEndsOnTheWayBackShowsItsResult) {
  enterPlayed(Type::PLAY_TYPE_AI_2);
  cut();
  servers().delay<P_CG_CONTINUE_INGAME>(2);
  tap("OK");
  pass(1);
  match->GiveUp(player().id);
  waitUntil([this] { return main()->_isGameEnd && main()->isIdle(); }, 30);
  EXPECT_TRUE(main()->ExpectPlayer(player().id).Bankruptcy);
  EXPECT_FALSE(servers::HostedMatch::of(player()));
  waitFor("@match_lose");
}

struct TwoPeople : Rejoin, testing::WithParamInterface<int32_t> {};

TEST_P(TwoPeople, SeeTheSameMatchToItsEndThoughOneWasAway) {
  servers::TestClient client(servers());
  servers::Player& bob = client.logIn("bob");
  P_CG_AUTO_MATCH search;
  search.playType = GetParam();
  search.mapID = 1;
  if (GetParam() == Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2) {
    servers::befriend(bob, player());
    P_CG_INVITE_GUEST invitation;
    invitation.pt = GetParam();
    invitation.mapID = invitation.slot = 1;
    invitation.accountSeq = player().id;
    client.send(invitation);
    tap("Join");
    tap("btn_grid/btn_start");
    waitFor("@room_starts_in");
  } else {
    NetworkProcess::Send_CG_AUTO_MATCH(GetParam(), 1);
    open(PopupType::COMMON_MATCH);
  }
  client.send(search);
  waitUntil([&] { return (match = servers::HostedMatch::of(bob)) != nullptr; });
  ASSERT_EQ(match, servers::HostedMatch::of(player()));
  client.send(P_CG_LOADING_SUCCESS());
  client.send(P_CG_READY_OK());
  P_CG_APPLICATION_PAUSE laidAside;  // the computer plays for Bob, who listens
  laidAside._isPause = true;
  client.send(laidAside);

  waitUntil([this] { return main() && main()->_remainedCycle > 0; }, 60);
  main()->OnAutoPlay(true);
  int messages = 0;
  const auto counting = main()->played.listen([&messages](const PACKET_GAME_BASE&) { ++messages; });
  waitUntil([&] { return messages > 30; }, 120);
  player().connection->cut();
  waitFor(connectionLost, 20);
  pass(15);
  tap("OK");
  awaitReturn();
  while (!shows("@INGAME_GOOGLE_EXIT")) {
    back();
    pass(1);
  }  // the key first ends the auto play
  main()->OnAutoPlay(true);
  picture("asked");  // nobody answers

  waitUntil([this] { return main()->_isGameEnd && main()->isIdle(); }, 3000);
  Audit audit(*match, *main());
  audit.compare();
  EXPECT_EQ(audit.mistake, "");
  std::optional<P_GC_GAME_END> told;
  while (const auto message = client.next())
    if (message->type == P_GC_GAME_END::ID) told = message->as<P_GC_GAME_END>();
  ASSERT_TRUE(told);
  const auto mine =
      std::ranges::find(told->playResultInfoList, player().id, &BATTLE_RESULT_PLAYER_INFO::_playerId);
  ASSERT_NE(mine, told->playResultInfoList.end());
  waitFor(mine->_isWin ? "@match_win" : "@match_lose");
  pass(3);
  picture("end_" + std::to_string(GetParam()));
  EXPECT_FALSE(shows("@INGAME_GOOGLE_EXIT"));
}
INSTANTIATE_TEST_SUITE_P(Matches, TwoPeople,
                         testing::Values(Type::PLAY_TYPE_FREE_INDIVIDUAL_INVITE_2,
                                         Type::PLAY_TYPE_GRADE_INDIVIDUAL_2, Type::PLAY_TYPE_GRADE_TEAM_4));

}  // namespace
