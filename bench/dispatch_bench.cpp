// The whole way of a message, to be compared with decodeMessage372Bytes and receiveMessage372Bytes of
// message_bench.cpp.
#include <benchmark/benchmark.h>

#include "net/game/client_socket.h"
#include "net/game/dispatch.h"
#include "net/messages/matching.h"

namespace {

int64_t heard = 0;
const net::OnMessage store{[](const P_GC_USER_GAME_RECORD&) {
  ++heard;
  return net::Pass::stop;
}};

// Into the socket's buffer, cut off it, decoded, and handed to a store.
void dispatchMessage372Bytes(benchmark::State& state) {
  P_GC_USER_GAME_RECORD message;
  const auto bytes = message.Encoding();
  ClientSocket socket;
  socket.SetDelegatePacketParser(
      [](int32_t type, std::span<const uint8_t> packet) { net::receive(net::Line::game, type, packet); });
  heard = 0;
  for (auto _ : state) {
    socket.takeBytes(bytes);
    socket.deliverMessage();
  }
  if (heard != state.iterations()) state.SkipWithError("messages were lost");
  state.counters["bytes"] = bytes.size();
}
BENCHMARK(dispatchMessage372Bytes);

}  // namespace
