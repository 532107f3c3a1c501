#include <gmock/gmock.h>

#include "data/tables/data_manager.h"
#include "net/messages/errors.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/map_paper.h"
#include "net/messages/packet_ids.h"
#include "servers/national_war.h"
#include "servers/test_client.h"
#include "servers/tournament.h"
#include "testing/log_watch.h"

namespace servers {
namespace {

using Error = PACKET_ERROR_CODE;
using testing::ElementsAre;
using testing::HasSubstr;

struct StandIns : testing::Test {
  StandIns() { DataManager::get().LoadData(); }
  P_CG_LOGIN loginOf(const Player& player) {
    P_CG_LOGIN login;
    login.accountSeq = player.id;
    login.checkSum = player.checkSum;
    return login;
  }
  Servers servers;
};

TEST_F(StandIns, GreetAndTellAKnownUserTheirRecord) {
  TestClient client(servers);
  EXPECT_EQ(client.next<P_GC_CONNECT_OK>().connectedGameServerID, Servers::gameServerId);
  const Player& ann = servers.signIn("ann");
  const auto info = client.ask<P_GC_LOGIN_USER_INFO>(loginOf(ann));
  EXPECT_EQ(info.userInfo.accountSeq, ann.id);
  EXPECT_GT(info.userInfo.guildSeq, 0);
  EXPECT_EQ(info.serverTime, servers.clock.now());
  for (const auto& card : info.equipInfo.skillList.skillList) EXPECT_GT(card.seq, 0);
  EXPECT_EQ(&servers.signIn("ann"), &ann);
  EXPECT_NE(servers.signIn("bob").id, ann.id);
}

TEST_F(StandIns, TurnAwayALoginThatIsNotRight) {
  const std::pair<void (*)(P_CG_LOGIN&), int> cases[] = {
      {[](P_CG_LOGIN& login) { ++login.checkSum; }, Error::ERROR_LOGIN_ERROR},
      {[](P_CG_LOGIN& login) { login.accountSeq = 5; }, Error::ERROR_LOGIN_ERROR},
      {[](P_CG_LOGIN& login) {
         login.accountSeq = 1001;
         login.checkSum = 0;
       },
       Error::ERROR_LOGIN_ERROR},
      {[](P_CG_LOGIN& login) { --login.version_GC; }, Error::ERROR_PACKET_VERSION}};
  for (const auto& [spoil, code] : cases) {
    TestClient client(servers);
    client.next<P_GC_CONNECT_OK>();
    P_CG_LOGIN login = loginOf(servers.signIn("ann"));
    spoil(login);
    EXPECT_EQ(client.ask<P_GC_ERROR>(login).errorCode, code);
    EXPECT_FALSE(client.isConnected());
  }
}

// The device remembers what it was told of each.
TEST_F(StandIns, NumberContestsOnFromTheDayBefore) {
  Servers later({.now = servers.clock.tomorrow()});
  EXPECT_GT(later.state<NationalWar>().season, servers.state<NationalWar>().season);
  EXPECT_GT(later.state<Cup>().info.tournamentID, servers.state<Cup>().info.tournamentID);
}

TEST_F(StandIns, ASecondLoginDropsTheFirst) {
  TestClient first(servers), second(servers);
  const Player& ann = first.logIn("ann");
  second.logIn("ann");
  EXPECT_EQ(first.next<P_GC_ERROR>().errorCode, Error::ERROR_ANOTHER_CLIENT_LOGIN);
  EXPECT_FALSE(first.isConnected());
  EXPECT_TRUE(ann.isOnline());
  servers.step(10);
  second.next<P_GC_PING>();
  EXPECT_FALSE(second.next()) << "the first login's pings go on";
}

TEST_F(StandIns, AskForAUserWhereThereIsNone) {
  servers.options.account = AccountKind::noUser;
  TestClient client(servers);
  client.next<P_GC_CONNECT_OK>();
  const Player& ann = servers.signIn("ann");
  EXPECT_EQ(client.ask<P_GC_LOGIN>(loginOf(ann)).result, P_GC_LOGIN::Result::RC_CREATE_USER);
  P_CG_CREATE_USER create;
  create.itemInfoID_Char = 5;
  EXPECT_EQ(client.ask<P_GC_ERROR>(create).errorCode, Error::ERROR_CREATE_USER);
  create.checkSum = ann.checkSum;
  const auto info = client.ask<P_GC_LOGIN_USER_INFO>(create);
  EXPECT_EQ(info.equipInfo.character.iteminfo_char_ID, 5);
  EXPECT_EQ(info.privilegeInfo.tutorial[0], 0);
  while (client.next()) continue;
  EXPECT_EQ(client.ask<P_GC_ERROR>(create).errorCode, Error::ERROR_CREATE_USER);
}

TEST_F(StandIns, AHoarderHasRoomForAllAndOwnsWhatIsEquipped) {
  servers.options.account = AccountKind::hoarder;
  Player& ann = servers.signIn("ann");
  const Belongings& owned = ann.state<Belongings>();
  EXPECT_EQ(owned.skillCards.size(), 3000u);
  EXPECT_EQ(owned.goods.size(), 1000u);
  EXPECT_EQ(owned.characters.size(), 500u);
  EXPECT_GT(ann.inventoryCount.max_skillcard, 3000);
  EXPECT_GT(ann.inventoryCount.max_goods, 1000);
  EXPECT_GT(ann.inventoryCount.max_character, 500);
  EXPECT_EQ(std::ranges::count(owned.characters, ann.equip.character.seq, &USER_ITEM_CHARACTER::seq), 1);
  EXPECT_EQ(std::ranges::count(owned.dice, ann.equip.dice.seq, &USER_ITEM_DICE::seq), 1);
  for (const USER_ITEM_SKILL& card : ann.equip.skillList.skillList)
    EXPECT_EQ(std::ranges::count(owned.skillCards, card.seq, &USER_ITEM_SKILL::seq), 1) << card.seq;
  EXPECT_EQ(std::ranges::count(owned.dice, ann.equip.secondDice.seq, &USER_ITEM_DICE::seq), 1);
  for (const USER_ITEM_GOODS& piece : std::span(ann.equip.goodsList.goodsList).first<4>())
    EXPECT_EQ(std::ranges::count(owned.goods, piece.seq, &USER_ITEM_GOODS::seq), 1) << piece.seq;
}

TEST_F(StandIns, OtherPeopleComeFromTheSeedInAnyOrder) {
  Servers twin, stranger({.seed = 2});
  twin.person(3);
  TestClient client(servers);
  client.logIn("ann");
  P_CG_USER_INFO request;
  request.guestAccID = twin.person(7).id;
  const auto told = client.ask<P_GC_USER_INFO>(request);
  EXPECT_EQ(data::encode(told.userInfo), data::encode(twin.person(7).userInfo));
  EXPECT_NE(told.userInfo.nickName.str(), stranger.person(7).userInfo.nickName.str());
  request.guestAccID = 5;
  EXPECT_EQ(client.ask<P_GC_ERROR>(request).errorCode, Error::ERROR_USER_INFO);
}

TEST_F(StandIns, RefuseWhatTheyCannotAnswerAndLiftTheLock) {
  expectError("came before the login");
  expectError("failed: no way");
  expectError("no answer to P_CG_SELECT_PAPER");
  expectError("a request of 7 bytes");
  TestClient client(servers);
  client.next<P_GC_CONNECT_OK>();
  EXPECT_EQ(client.ask<P_GC_ERROR>(P_CG_USER_INFO()).errorCode, Error::ERROR_LOGIN_ERROR);
  client.logIn("ann");
  servers.replace([](Player&, const P_CG_ACCOUNT_WITHDRAWAL&) { throw std::runtime_error("no way"); });
  const auto error = client.ask<P_GC_ERROR>(P_CG_ACCOUNT_WITHDRAWAL());
  EXPECT_TRUE(error.isLock);
  EXPECT_GT(error.errorCode, Error::END_DISCONNECT_CODE);
  EXPECT_FALSE(client.ask<P_GC_ERROR>(P_CG_SELECT_PAPER()).isLock);
  client.sendBytes(std::vector<uint8_t>{7, 0, 0, 0, 0, 0, 0, 0});
  EXPECT_FALSE(client.isConnected());
  EXPECT_THAT(servers.complaints,
              ElementsAre(HasSubstr("before the login"), HasSubstr("no way"),
                          HasSubstr("no answer to P_CG_SELECT_PAPER"), HasSubstr("7 bytes")));
}

TEST_F(StandIns, TakeRequestsInPiecesAndInHeaps) {
  TestClient client(servers);
  client.logIn("ann");
  const auto one = P_CG_SERVER_TIME().Encoding();
  for (const uint8_t& byte : one) client.sendBytes({&byte, 1});
  std::vector<uint8_t> heap;
  for (int i = 0; i < 99; ++i) heap.insert(heap.end(), one.begin(), one.end());
  client.sendBytes(heap);
  for (int i = 0; i < 100; ++i) client.next<P_GC_SERVER_TIME>();
  EXPECT_EQ(servers.heard<P_CG_SERVER_TIME>().size(), 100u);
}

TEST_F(StandIns, ATestDelaysCutsAndShutsOut) {
  TestClient client(servers);
  const Player& ann = client.logIn("ann");
  const int64_t before = servers.clock.now();
  servers.delay<P_CG_SERVER_TIME>(3);
  client.send(P_CG_SERVER_TIME());
  servers.step(2.9);
  EXPECT_FALSE(client.next());
  servers.step(0.2);
  EXPECT_EQ(client.next<P_GC_SERVER_TIME>().serverTime, before + 3);

  client.send(P_CG_SERVER_TIME());
  servers.cut();
  servers.step();
  servers.step(5);
  EXPECT_FALSE(client.isConnected());
  EXPECT_FALSE(ann.isOnline());

  servers.setAccepting(Service::game, false);
  EXPECT_FALSE(TestClient(servers).isConnected());
  servers.setAccepting(Service::game, true);
  TestClient(servers).next<P_GC_CONNECT_OK>();
}

}  // namespace
}  // namespace servers
