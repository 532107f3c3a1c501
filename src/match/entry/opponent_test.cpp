// What an opponent's client can do to a player's turn. It is a bare socket here, so it may say anything.
#include "match/core/ingame_main.h"
#include "net/messages/match_turn.h"
#include "net/messages/message_registry.h"
#include "servers/match/hosted_match.h"
#include "servers/test_client.h"
#include "testing/playing.h"

namespace {

struct Opponent : Playing {
  void SetUp() override {
    Playing::SetUp();
    client.emplace(servers());
    bob = &client->logIn("bob");
    ASSERT_TRUE(servers::HostedMatch::open(servers(), Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2, 1,
                                           {&player(), bob}));
    match = servers::HostedMatch::of(player());
    client->send(P_CG_LOADING_SUCCESS());
    waitUntil([this] { return !servers().heard<P_CG_READY_OK>().empty(); }, 60);
    client->send(P_CG_READY_OK());
  }
  // The computer throws for the player until then; Bob's client shows each turn at once.
  void playUntil(const std::function<bool()>& isReached) {
    waitUntil(
        [&] {
          while (const auto message = client->next())
            if (message->type == P_GC_TURN_END::ID) client->send(P_CG_FINISH_TURN());
          if (match->CurrentPlayerID() == player().id) match->setAutoPlay(player(), true);
          return isReached();
        },
        120);
  }
  bool hasTurn(const servers::Player& one) {
    return match->waiting() == BoardRules::Waiting::roll && match->CurrentPlayerID() == one.id;
  }

  std::optional<servers::TestClient> client;
  servers::Player* bob = nullptr;
  std::shared_ptr<servers::HostedMatch> match;
};

TEST_F(Opponent, HoldsNobodyUpWithWhateverTheyAskForAgainAndAgain) {
  allowError("no answer to");  // the stand-ins don't know the themes
  playUntil([this] { return hasTurn(*bob); });
  for (int i = 0; i < 50; ++i)
    for (const MessageKind* kind : allMessageKinds())
      if (kind->id > Packet_CG::CG_GAME_PACKET_TYPE_BEGIN && kind->id < Packet_CG::CG_GAME_PACKET_TYPE_END &&
          kind->id != P_CG_THROW_DICE::ID && kind->id != P_CG_EXIT_PLAY::ID)
        client->send(*kind->make());
  pass(0.5);
  client->send(P_CG_THROW_DICE());
  playUntil([this] { return match->CurrentPlayerID() == player().id; });
  waitUntil([] { return ingame_main::current()->IsOwnerTurn(); }, 10);
}

}  // namespace
