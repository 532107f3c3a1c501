// What reading and writing a message takes. P_GC_USER_GAME_RECORD is a typical reply: a player's record of
// many small fields.
#include <benchmark/benchmark.h>

#include "net/messages/matching.h"
#include "net/messages/message_registry.h"

namespace {

std::vector<uint8_t> bytesOf(PACKET_BASE&& message) { return message.Encoding(); }

void decodeMessage372Bytes(benchmark::State& state) {
  const auto bytes = bytesOf(P_GC_USER_GAME_RECORD());
  P_GC_USER_GAME_RECORD message;
  const MessageKind& kind = messageKind(message);
  for (auto _ : state) {
    data::Reader reader(bytes);
    kind.read(message, reader);
    benchmark::DoNotOptimize(message);
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = bytes.size();
}
BENCHMARK(decodeMessage372Bytes);

void copySameBytes(benchmark::State& state) {
  const auto bytes = bytesOf(P_GC_USER_GAME_RECORD());
  std::vector<uint8_t> copy(bytes.size());
  for (auto _ : state) {
    std::memcpy(copy.data(), bytes.data(), bytes.size());
    benchmark::DoNotOptimize(copy.data());
    benchmark::ClobberMemory();
  }
  state.counters["bytes"] = bytes.size();
}
BENCHMARK(copySameBytes);

void encodeMessage372Bytes(benchmark::State& state) {
  P_GC_USER_GAME_RECORD message;
  for (auto _ : state) benchmark::DoNotOptimize(message.Encoding());
}
BENCHMARK(encodeMessage372Bytes);

// As above, and also finds the message's class, creates the message and destroys it.
void receiveMessage372Bytes(benchmark::State& state) {
  const auto bytes = bytesOf(P_GC_USER_GAME_RECORD());
  for (auto _ : state) benchmark::DoNotOptimize(decodeMessage(bytes));
}
BENCHMARK(receiveMessage372Bytes);

}  // namespace
