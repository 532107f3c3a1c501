/*
 * Tests the encoding of the messages, first over the whole registry and then on chosen classes.
 * The general tests make each message from its MessageKind, change or cut its bytes, and check
 * that decoding and encoding agree or that a CodecError is thrown. They need no list of classes,
 * so a newly registered message is covered at once. The later tests fix exact bytes, lengths,
 * wallets and refusals, which a round trip cannot show: a field in the wrong place would be
 * written and read back equally wrong.
 */
#include <gtest/gtest.h>

#include "net/messages/characters.h"
#include "net/messages/chat.h"
#include "net/messages/crafting.h"
#include "net/messages/errors.h"
#include "net/messages/final_tournament.h"
#include "net/messages/guild_raid.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/map_items.h"
#include "net/messages/map_masquerade.h"
#include "net/messages/map_phantom.h"
#include "net/messages/map_toys.h"
#include "net/messages/mastery.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_turn.h"
#include "net/messages/matching.h"
#include "net/messages/message_registry.h"
#include "net/messages/missions.h"
#include "net/messages/observer.h"
#include "net/messages/owned_items.h"
#include "net/messages/play_boxes.h"
#include "net/messages/rankings.h"
#include "net/messages/skill_cards.h"
#include "net/messages/team_tag.h"
#include "net/messages/tournament.h"
#include "net/messages/trial.h"

namespace {

// Up to `most` places below `end`, evenly spread.
std::vector<size_t> samples(size_t end, size_t most) {
  // With `end` 0 this leaves no places, and the division below is not reached. With fewer than
  // `most` places, every one is taken.
  most = std::min(end, most);
  std::vector<size_t> places;
  // Multiplies before dividing, so the places stay spread: 4 out of 10 are 0, 2, 5 and 7. The last
  // is always below `end`.
  for (size_t i = 0; i < most; ++i) places.push_back(i * end / most);
  return places;
}

std::string hex(std::span<const uint8_t> bytes) {
  static constexpr char digits[] = "0123456789ABCDEF";
  std::string text;
  // Each byte leaves a blank behind it, also the last: 0x1F becomes "1F ".
  for (const uint8_t byte : bytes) text += {digits[byte >> 4], digits[byte & 15], ' '};
  return text;
}

// --- every message of the registry in turn

TEST(Messages, HaveOneClassForEachId) {
  // An empty registry would let the loop below pass without testing anything.
  ASSERT_FALSE(allMessageKinds().empty());
  // Compares the pointers. If two classes had one id, the lookup would give the same kind for
  // both, and one of them would fail.
  for (const MessageKind* kind : allMessageKinds()) EXPECT_EQ(findMessageKind(kind->id), kind) << kind->name;
}

// One byte of the body at a time is set, so that each field has its turn, and each count brings entries.
TEST(Messages, WriteWhatTheyRead) {
  // These messages keep only entries that their counts cover, or the numbers that their texts stand for.
  const std::set<std::string_view> lossy = {"P_GC_CHEAT_COMMAND", "P_GC_SKILLMIX_FEVER_INFO",
                                            "P_GC_PLAYBOX_DATA"};
  for (const MessageKind* each : allMessageKinds()) {
    const MessageKind& kind = *each;
    SCOPED_TRACE(kind.name);
    // A message as constructed. Its first 8 bytes, length and id, stay as they are below even
    // where a count brings entries, so the comparisons begin behind them.
    const auto empty = kind.make()->Encoding();
    // The 2000 zeros behind the message are food for entries that a changed count asks for.
    // Without them nearly any count would fail for want of bytes.
    auto bytes = std::vector<uint8_t>(empty.size() + 2000);
    std::ranges::copy(empty, bytes.begin());
    // One object takes all the readings, so anything left over from the reading before would show
    // up as a difference.
    const auto message = kind.make();
    // A long message is made of records, which have tests of their own.
    const size_t most = std::clamp<size_t>(20'000 / empty.size(), 10, 100);
    // A short message has up to 100 places tried and a long one at least 10; at 500 bytes it is
    // 20000 / 500 = 40. A message without a body has no places. In a match message the rest of its
    // longer header is tried too.
    for (const size_t changed : samples(empty.size() - 8, most)) {
      // Keeps the old byte, which is put back at the end of the loop, after a refusal as well.
      // Otherwise the changes would add up.
      const uint8_t usual = std::exchange(bytes[8 + changed], 1);
      try {
        const size_t end = message->Decoding(bytes);
        const auto again = message->Encoding();
        if (!lossy.contains(kind.name)) {
          // `end` is how far the reader came, which may be beyond the empty message. The writer
          // has to produce just as many bytes.
          ASSERT_EQ(again.size(), end);
          ASSERT_EQ(again[8 + changed], 1) << changed;
        }
        // A few records replace a value that was not sent. After the next reading it must stay the same.
        if (!std::equal(again.begin() + 8, again.end(), bytes.begin() + 8)) {
          message->Decoding(again);
          ASSERT_EQ(message->Encoding(), again) << changed;
        }
      } catch (const data::CodecError& error) {
        // A refusal is allowed, but not for a field far ahead of the change. The 32 leaves room
        // for one that begins before the changed byte: for a change at offset 48 the error has to
        // be at 17 or later.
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
    const auto message = kind.make();
    const auto whole = message->Encoding();
    // The uncut message has to be read to its last byte, or the refusals below would prove little.
    EXPECT_EQ(message->Decoding(whole), whole.size());
    // The lengths begin with 0 and stay below the whole, so a cut falls into the header too. A
    // message of 8 bytes is tried with 0 to 7.
    for (const size_t length : samples(whole.size(), 12)) {
      // A vector of just this length, so that a read past its end is noticed.
      const std::vector<uint8_t> cut(whole.begin(), whole.begin() + length);
      try {
        message->Decoding(cut);
        FAIL() << "read from " << length << " of " << whole.size() << " bytes";
      } catch (const data::CodecError& error) {
        // The error has to name the message, even where the cut has taken the id away.
        EXPECT_TRUE(std::string_view(error.what()).starts_with(kind.name)) << error.what();
        EXPECT_LE(error.at, length);
      }
    }
  }
}

// --- single messages

// What the servers expect to the byte.
TEST(Messages, HaveTheirBytes) {
  const auto expect = [](auto&& message, auto&& fill, std::string_view bytes) {
    // The blank added to the expected text matches the one that hex leaves at the end.
    fill(message);
    EXPECT_EQ(hex(message.Encoding()), std::string(bytes) + " ") << messageKind(message).name;
  };
  const auto nothing = [](auto&) {};
  // The length comes first and counts itself and the id. Numbers have their low byte first: 18 27
  // is 0x2718, the id 10008.
  expect(P_CG_LEAVE_MATCH(), nothing, "08 00 00 00 18 27 00 00");
  expect(P_CG_PONG(), [](auto& m) { m.time = 1; }, "10 00 00 00 10 27 00 00 01 00 00 00 00 00 00 00");
  // A bool takes one byte, so two of them make 8 + 2 = 10 bytes, 0A.
  expect(P_CG_EXIT_PLAY(), [](auto& m) { m.useMembership = true; }, "0A 00 00 00 1B 27 00 00 00 01");
  expect(P_CG_EQUIP_CHARACTER_TITLE(), [](auto& m) { m.titleID = 5; }, "0C 00 00 00 D3 27 00 00 05 00 00 00");
  // A list has its count before it, here 2, and then entries of 8 bytes: 8 + 8 + 4 + 16 = 36,
  // which is 24 in hex.
  expect(
      P_CG_ENCHANT_CHARACTER(),
      [](auto& m) {
        m.userItemSeq = 7;
        m.seq_list = {11, 12};
      },
      "24 00 00 00 D7 27 00 00 07 00 00 00 00 00 00 00 02 00 00 00 "
      "0B 00 00 00 00 00 00 00 0C 00 00 00 00 00 00 00");
  // The fields that are not set here go out as FF bytes, so their default of -1 is part of what is
  // tested.
  expect(
      P_CG_NOTICE_USER_MISSION(),
      [](auto& m) {
        m.mltType = 5;
        m.mlSceneId = 3;
      },
      "1C 00 00 00 4B 27 00 00 05 00 00 00 FF FF FF FF FF FF FF FF 03 00 00 00 FF FF FF FF");
  expect(
      P_CG_THROW_DICE(),
      [](auto& m) {
        m.gaugeValue = 0.5f;
        m.isForce = true;
      },
      "0D 00 00 00 BB 28 00 00 00 00 00 3F 01");
  // targetPlayerID has 8 bytes, so its -1 is eight times FF. The 00 before the last byte is a
  // field left at its default.
  expect(
      P_CG_USE_SKILLCARD(),
      [](auto& m) {
        m.skillIndex = 2;
        m.skillID = 1001;
        m.targetBlockID = 17;
        m.targetPlayerID = -1;
        m.isSupportSkill = true;
      },
      "1E 00 00 00 BE 28 00 00 02 00 00 00 E9 03 00 00 11 00 00 00 FF FF FF FF FF FF FF FF 00 01");
  expect(
      P_CG_UPDATE_TITLE_INFO(),
      [](auto& m) {
        m.accountSeq = 7;
        m.titleIDList = {301, 302};
      },
      "1C 00 00 00 55 27 00 00 07 00 00 00 00 00 00 00 02 00 00 00 2D 01 00 00 2E 01 00 00");
  expect(P_CG_USE_PHANTOM(), nothing,
         "18 00 00 00 F0 28 00 00 FF FF FF FF 00 00 00 00 00 00 00 00 00 00 00 00");
  // The two ids have no count before them, unlike the list of titles above.
  expect(
      P_CG_GP_GACHA_TOKEN_REWARD(), [](auto& m) { m._tokenIds = {5, 9}; },
      "10 00 00 00 67 28 00 00 05 00 00 00 09 00 00 00");
  expect(P_CG_TEAM_TAG_TOURNAMENT_GROUP_INFO(), nothing, "10 00 00 00 6D 28 00 00 00 00 00 00 FF FF FF FF");
  expect(P_CG_TRIAL_MATCH(), [](auto& m) { m.value = 2; }, "0C 00 00 00 B0 27 00 00 02 00 00 00");
  // The length of the text stands at the start of the body, but the text itself comes last, behind
  // 8 bytes of other fields and without a closing zero.
  expect(
      P_CH_CHAT(), [](auto& m) { m.chatData = "hi"; },
      "16 00 00 00 34 75 00 00 02 00 00 00 00 00 00 00 00 00 00 00 68 69");
  // A negative number goes out in two's complement: -90000 is 0xFFFEA070, written as 70 A0 FE FF.
  expect(
      P_GC_ERROR(),
      [](auto& m) {
        m.errorCode = 5;
        m.errorValue = -90000;
        m.isLock = true;
      },
      "11 00 00 00 22 4E 00 00 05 00 00 00 70 A0 FE FF 01");
}

TEST(Messages, HaveTheirLength) {
  // Lengths of messages as constructed, in bytes with the header. The sums show it apart from the
  // body: 32 bytes in match messages, 8 in the others.
  const std::map<std::string_view, size_t> lengths = {
      {"P_CG_AUTO_MATCH", 193},
      {"P_CG_GUILD_RAID_EQUIP", 632},
      {"P_CG_GUILD_RAID_MATCH", 292},
      {"P_CG_JOIN_HOST", 192},
      {"P_CG_LOGIN", 1269},
      {"P_CG_RECEIVE_MAIL", 262},
      {"P_CG_USER_TOURNAMENT_EQUIP", 888},
      {"P_CG_USE_MAKE_ITEM", 6044},
      {"P_CH_GUILD_LOGIN", 1220},
      {"P_CO_LOGIN", 1053},
      {"P_GC_ADD_BUFF_TO_CHAR", 32 + 60},
      {"P_GC_FINAL_TOURNAMENT_INFO", 8 + 464},
      {"P_GC_SELECT_BLOCK_WHEN_START_TURN", 32 + 136},
      {"P_GC_SKILL_STATE", 32 + 112},
      {"P_GC_TOURNAMENT_INFO", 8 + 1180},
      {"P_GC_UPDATE_MASQUERADE", 32 + 156},
      {"P_GC_UPDATE_MAT_INFO", 32 + 181},
      {"P_GC_UPDATE_TOYS", 32 + 256},
  };
  size_t found = 0;
  for (const MessageKind* kind : allMessageKinds()) {
    const auto length = lengths.find(kind->name);
    if (length == lengths.end()) continue;
    EXPECT_EQ(kind->make()->Encoding().size(), length->second) << kind->name;
    ++found;
  }
  // A name that is misspelled or no longer registered would just not be compared. The count brings
  // it to light.
  EXPECT_EQ(found, lengths.size());
}

// An empty message whose body has these numbers at these places.
template <class T>
std::vector<uint8_t> bytesWith(std::initializer_list<std::pair<size_t, int32_t>> numbers) {
  // Places count from the end of the 8 byte header. The length in the header is not adjusted when
  // the message grows.
  auto bytes = T().Encoding();
  for (auto [at, number] : numbers) {
    // Makes room for a number beyond the empty message and fills the gap with zeros. A number at
    // place 72 needs 8 + 72 + 4 = 84 bytes.
    bytes.resize(std::max(bytes.size(), 8 + at + sizeof number));
    std::memcpy(bytes.data() + 8 + at, &number, sizeof number);
  }
  return bytes;
}

TEST(Messages, TellTheWalletUnlessItWasLeftEmpty) {
  P_GC_MASTERY_RUN run;
  // Asks again at every call, so the change to the message below has its effect.
  const auto told = [&] { return messageKind(run).wallet(run); };
  // The pointer leads into the message itself and not to a copy, so it is good only as long as the
  // message is.
  EXPECT_EQ(told(), &run.walletInfo);
  run.itemInfo.seq = 7;  // fragments have paid
  EXPECT_EQ(told(), nullptr);
  P_GC_USER_MAIL_LIST mails;
  EXPECT_EQ(messageKind(mails).wallet(mails), nullptr);
}

TEST(Messages, RefuseCountsAndTextsThatMakeNoSense) {
  // Takes the message by value, so each case begins with a fresh one. A failure is only noted, and
  // the remaining cases still run.
  const auto refuses = [](auto message, const std::vector<uint8_t>& bytes, std::string_view why) {
    try {
      message.Decoding(bytes);
      ADD_FAILURE() << "read " << messageKind(message).name << ", which " << why;
    } catch (const data::CodecError& error) {
      EXPECT_NE(std::string_view(error.what()).find(why), std::string_view::npos) << error.what();
    }
  };
  constexpr int32_t huge = 0x7fffffff;
  // The count is the first number of the body, and what it counts begins at offset 8 + 4 = 12. The
  // huge count is refused there.
  refuses(P_GC_NOTICE_CHAT(), bytesWith<P_GC_NOTICE_CHAT>({{0, -1}}), "count of -1");
  refuses(P_GC_NOTICE_CHAT(), bytesWith<P_GC_NOTICE_CHAT>({{0, huge}}),
          "needs 2147483647 bytes at offset 12");
  refuses(P_GC_MATCH_CHANNEL_STATS(), bytesWith<P_GC_MATCH_CHANNEL_STATS>({{0, -1}}), "count of -1");
  refuses(P_GC_MATCH_CHANNEL_STATS(), bytesWith<P_GC_MATCH_CHANNEL_STATS>({{0, huge}}), "at offset 12");
  refuses(P_GC_UPDATE_TITLE_INFO(), bytesWith<P_GC_UPDATE_TITLE_INFO>({{0, -1}}), "count of -1");
  refuses(P_GC_CHEAT_COMMAND(), bytesWith<P_GC_CHEAT_COMMAND>({{0, 258}}), "command of 258 bytes");
  // The last pair only lengthens the body, to 72 + 4 = 76 bytes. Behind the first two numbers
  // there are then 68 bytes, too few for two periods.
  refuses(P_GC_SKILLMIX_FEVER_INFO(), bytesWith<P_GC_SKILLMIX_FEVER_INFO>({{0, 2}, {4, 68}, {72, 0}}),
          "no room for 2 periods");
  refuses(P_GC_PLAYBOX_DATA(), bytesWith<P_GC_PLAYBOX_DATA>({{0, 0}}), "a setting that is no number");

  P_GC_SKILLMIX_FEVER_INFO repeated;  // the first of two counts
  // Now 136 = 2 * 68 bytes follow, enough for two periods. Both consist of zeros, so they fall
  // together and one entry is left.
  repeated.Decoding(bytesWith<P_GC_SKILLMIX_FEVER_INFO>({{0, 2}, {4, 136}, {140, 0}}));
  EXPECT_EQ(repeated.dicFeverData.size(), 1u);

  // Others take a count below 1 for an empty list.
  P_GC_HALL_OF_FAME_REWARD_LIST none;
  // Reading stops behind the count, at 8 + 4 = 12 bytes, and does not throw.
  EXPECT_EQ(none.Decoding(bytesWith<P_GC_HALL_OF_FAME_REWARD_LIST>({{0, -1}})), 12u);
  EXPECT_TRUE(none.rewardList.empty());
}

}  // namespace
