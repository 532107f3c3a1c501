// Every message of the registry in turn.
#include <gtest/gtest.h>

#include "net/game/message_registry.h"

namespace {

std::unique_ptr<PACKET_BASE> made(const MessageKind& kind) {
  std::unique_ptr<PACKET_BASE> message(kind.make());
  message->type = kind.id;
  return message;
}

// Up to `most` numbers below `end`, evenly spread.
std::vector<size_t> samples(size_t end, size_t most) {
  std::vector<size_t> numbers;
  for (size_t i = 0; i < std::min(end, most); ++i) numbers.push_back(end <= most ? i : i * end / most);
  return numbers;
}

TEST(Messages, HaveOneClassForEachId) {
  ASSERT_FALSE(allMessageKinds().empty());
  for (const MessageKind* each : allMessageKinds()) {
    const MessageKind& kind = *each;
    EXPECT_EQ(messageKind(*made(kind)).name, kind.name);
    if (kind.id != 0) EXPECT_EQ(findMessageKind(kind.id), &kind) << kind.name;
  }
}

// One byte of the body at a time is set, so that each field has its turn, and each count brings entries.
TEST(Messages, WriteWhatTheyRead) {
  const std::set<std::string_view> drop = {
      "P_GC_CHEAT_COMMAND", "P_GC_SKILLMIX_FEVER_INFO",
      "P_GC_PLAYBOX_DATA"};  // what no count covers, or text that stands for a number
  for (const MessageKind* each : allMessageKinds()) {
    const MessageKind& kind = *each;
    SCOPED_TRACE(kind.name);
    const auto empty = made(kind)->Encoding();
    auto bytes = std::vector<uint8_t>(empty.size() + 2000);
    std::ranges::copy(empty, bytes.begin());
    for (const size_t changed : samples(empty.size() - 8, 200)) {
      const uint8_t usual = std::exchange(bytes[8 + changed], 1);
      auto message = made(kind);
      try {
        const size_t end = message->Decoding(bytes);
        const auto again = message->Encoding();
        if (!drop.contains(kind.name)) {
          ASSERT_EQ(again.size(), end);
          ASSERT_EQ(again[8 + changed], 1) << changed;
        }
        // A few records put another value where they were sent none, which then stays.
        message->Decoding(again);
        ASSERT_EQ(message->Encoding(), again) << changed;
      } catch (const data::CodecError& error) {
        ASSERT_GT(error.at + 32, 8 + changed) << "a field before the changed one was refused";
      }
      bytes[8 + changed] = usual;
    }
  }
}

TEST(Messages, AreRefusedWhenAByteIsMissing) {
  for (const MessageKind* each : allMessageKinds()) {
    const MessageKind& kind = *each;
    SCOPED_TRACE(kind.name);
    const auto whole = made(kind)->Encoding();
    EXPECT_EQ(made(kind)->Decoding(whole), whole.size());
    for (const size_t length : samples(whole.size(), 30)) {
      const std::vector<uint8_t> cut(whole.begin(),
                                     whole.begin() + length);  // so that a read past it is noticed
      try {
        made(kind)->Decoding(cut);
        FAIL() << "read from " << length << " of " << whole.size() << " bytes";
      } catch (const data::CodecError& error) {
        EXPECT_TRUE(std::string_view(error.what()).starts_with(kind.name)) << error.what();
        EXPECT_LE(error.at, length);
      }
    }
  }
}

}  // namespace
