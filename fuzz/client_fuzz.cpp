// Plays wild messages into a logged-in client. An input's first byte chooses the lobby or a match; each eight
// bytes after it are the seed of one message. Other kinds of input are in the files beside this one.
#include "engine/log_output.h"
#include "fuzz/client_kind.h"
#include "fuzz/limits.h"
#include "match/entry/test_wild.h"

namespace {

const ClientKind messages{"messages", [](std::string_view input) {
                            if (input.empty()) return;
                            WildClient client(input.front() % 4 != 0);
                            for (size_t at = 1; at + sizeof(uint64_t) <= input.size();
                                 at += sizeof(uint64_t)) {
                              uint64_t seed = 0;
                              std::memcpy(&seed, input.data() + at, sizeof seed);
                              client.feed(seed);
                            }
                            const std::string message = client.stuckAt();
                            need(message.empty(), "The match stands still: " + message);
                            need(!client.staysLocked(), "The input stays locked");
                          }};

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  engine::setLogOutput(nullptr);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const char* const name = std::getenv("PAVLEK_FUZZ");
  static const ClientKind::Hear hear = ClientKind::all().at(name ? name : "messages");
  hear({reinterpret_cast<const char*>(data), size});
  return 0;
}
