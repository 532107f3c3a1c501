#include "data/records/codec.h"

#include <gtest/gtest.h>

namespace data {
namespace {

struct Point {
  int16_t x = 0;
  double y = 0;
  void fields(auto&& f) { FIELDS(x, y); }
};

struct Sample {
  bool on = false;
  Text<4> name;
  std::array<Point, 2> points;
  int32_t count = 0;
  std::vector<int64_t> items;
  void fields(auto&& f) {
    FIELDS(on, name, points, count);
    f.counted(items, count);
  }
};

struct Flags {
  bool one = false;
  std::array<bool, 3> row{};
  std::array<std::array<bool, 2>, 2> rows{};
  void fields(auto&& f) { FIELDS(one, row, rows); }
};

struct Report {
  std::vector<int32_t> items;
  int32_t after = 0;
  void fields(auto&& f) {
    f.list(items);
    FIELDS(after);
  }
};

TEST(Codec, WritesFieldsBackToBackAndReadsThemAgain) {
  Sample sample;
  sample.on = true;
  sample.name = Text<4>::cut("abcdef");
  sample.points[1] = {-2, 0.5};
  sample.count = 2;
  sample.items = {7, -1};
  const auto bytes = encode(sample);
  ASSERT_EQ(bytes.size(), 1u + 4 + 2 * 10 + 4 + 16);
  EXPECT_EQ(wireSize<Sample>(), 29u);

  Sample read;
  EXPECT_EQ(decode(read, bytes), bytes.size());
  EXPECT_EQ(read.name, "abcd");
  EXPECT_EQ(read.points[1].x, -2);
  EXPECT_EQ(read.items, sample.items);
  for (size_t length = 0; length < bytes.size(); ++length)
    EXPECT_THROW(decode(read, std::span(bytes).first(length)), CodecError) << length;
}

TEST(Codec, EveryByteButZeroIsATrueFlag) {
  Flags flags;
  decode(flags, std::vector<uint8_t>{2, 0, 0xFF, 1, 0, 4, 128, 0});
  // Written again, what is true is 1, which is all that a bool may hold.
  EXPECT_EQ(encode(flags), (std::vector<uint8_t>{1, 0, 1, 1, 0, 1, 1, 0}));
}

TEST(Codec, ACountIsCheckedAgainstTheBytesThatAreLeft) {
  Sample sample;
  auto bytes = encode(Sample());
  bytes[25] = bytes[26] = bytes[27] = 0xff;
  bytes[28] = 0x7f;
  EXPECT_THROW(decode(sample, bytes), CodecError);
  bytes[28] = 0xff;
  EXPECT_EQ(decode(sample, bytes), bytes.size());
  EXPECT_TRUE(sample.items.empty());
}

TEST(Codec, AListEndsAtItsLimitAndWhatFollowsItIsRead) {
  Report read;
  decode(read, encode(Report{std::vector<int32_t>(30'000, 7), 5}));
  EXPECT_EQ(read.items.size(), 10'000u);
  EXPECT_EQ(read.after, 5);
}

TEST(Text, RefusesWhatDoesNotFit) {
  using Name = Text<7>;
  EXPECT_EQ(Name("1234567").view(), "1234567");
  EXPECT_THROW(Name("가나다"), std::length_error);
  EXPECT_EQ(Name::cut("가나다").view(), "가나");
}

}  // namespace
}  // namespace data
