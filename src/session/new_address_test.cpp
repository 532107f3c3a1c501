// The player gets another address, as between two networks, and the web services still hold the old connections.
#include "testing/sign_in.h"
#include "ui/popup_types.h"

namespace {

struct NewAddress : Playing {
  NewAddress() { logsIn = false; }
  void move() {
    signInToTheLobby(*this), pass(4);
    while (popups() > 0) back();
    servers().moveClient();
  }
};

TEST_F(NewAddress, KeepsNobodyFromAScreenForLong) {
  move(), open(PopupType::RIZODUV);
  waitFor("@vey_auction_time", 30);
}

TEST_F(NewAddress, KeepsNobodyOutOfTheLobbyForLong) {
  move(), servers().cut(), waitFor(connectionLost), tap("OK");
  waitUntil([this] { return scene() == SCENE_LOBBY && player().isOnline(); }, 40);
}

}  // namespace
