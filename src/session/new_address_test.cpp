// The player gets another address, as between two networks, and the web services still hold the old connections.
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "testing/sign_in.h"
#include "ui/popup_types.h"

namespace {

struct NewAddress : Playing {
  NewAddress() { logsIn = false; }
  void move() {
    signInToTheLobby(*this);
    pass(4);
    while (popups() > 0) back();
    servers().moveClient();
  }
};

TEST_F(NewAddress, KeepsNobodyFromAScreenForLong) {
  move();
  open(PopupType::RIZODUV);
  waitFor("@vey_auction_time", 30);
}

TEST_F(NewAddress, KeepsNobodyOutOfTheLobbyForLong) {
  move();
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline(); }, 40);
}

// The server notices after half a minute.
struct HeldLogin : NewAddress {
  void comeBack() {
    restart();
    signIn(*this);
    waitFor("@login_held");
    pass(30);
    servers().restore();
    waitUntil([this] { return player().isOnline(); }, 30);
  }
};

TEST_F(HeldLogin, LetsInWhoStartsTheProgramAnewAfterALostConnection) {
  signInToTheLobby(*this);
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  servers().cut();
  waitFor(connectionLost);
  comeBack();
}

TEST_F(HeldLogin, LetsInWhoEndsTheProgramBeforeTheLossIsNoticed) {
  signInToTheLobby(*this);
  servers().refuse<P_CG_LOGIN>(PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN);
  comeBack();
}

TEST_F(HeldLogin, IsNoneOfWhoHasOnlyKnocked) {
  servers().replace([](servers::Connection& client, const P_CG_LOGIN&) {
    client.send(P_GC_PING());
    P_GC_ERROR error;
    error.errorCode = PACKET_ERROR_CODE::ERROR_ALREADY_LOGIN;
    client.send(error);
  });
  servers().replace([](servers::Connection&, const P_CG_PONG&) {});
  signIn(*this);
  waitFor("@s2223");
  tap("OK");
}

}  // namespace
