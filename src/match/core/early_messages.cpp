#include "match/core/early_messages.h"

#include "match/core/ingame_main.h"
#include "net/game/waiting_messages.h"
#include "net/game/wire.h"

namespace {

struct EarlyMessages {
  std::vector<MessagePtr> kept;
};

size_t bytesToPlay() {
  size_t bytes = 0;
  if (const auto main = ingame_main::current()) {
    for (const auto& message : main->state<EarlyMessages>().kept) bytes += message->size;
    for (const auto& message : main->_packetQueue) bytes += message->size;
  }
  return bytes;
}
const engine::Fill counts{net::bytesToPlay, bytesToPlay};

}  // namespace

void keepEarlyMessages(ingame_main& main) {
  net::takeMessages(
      main, [&main](MessagePtr message) { main.state<EarlyMessages>().kept.push_back(std::move(message)); });
}

void hearEarlyMessages(ingame_main& main) {
  for (auto& message : std::exchange(main.state<EarlyMessages>().kept, {})) main.Receiver(std::move(message));
}
