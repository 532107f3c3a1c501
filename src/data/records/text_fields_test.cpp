#include <gtest/gtest.h>

#include "data/records/log_obj.h"

namespace {

TEST(TextFields, RefuseWhatDoesNotFit) {
  using Name = data::Text<7>;
  EXPECT_EQ(Name("1234567").view(), "1234567");
  EXPECT_THROW(Name("가나다"), std::length_error);
  EXPECT_EQ(Name::cut("가나다").view(), "가나");
}

TEST(TextFields, NumbersMayHaveWhiteSpaceAroundThem) {
  EXPECT_EQ(data::integer("\t42\r\n"), 42);
  EXPECT_EQ(data::integer("4\n2"), std::nullopt);
}

struct Seat {
  data::Text<8> name = "a\"b";
  std::array<int32_t, 2> dice{3, -4};
  bool ready = true;
  void fields(auto&& f) { FIELDS(name, dice, ready); }
};

TEST(LogObj, WritesARecordAsJson) {
  const Seat seat;
  std::string text;
  util::LogObjValueRecursively(&seat, text), util::LogObjValueRecursively<Seat>(nullptr, text);
  EXPECT_EQ(text, R"({"name":"a\"b","dice[0]":3,"dice[1]":-4,"ready":true})"
                  "\nnull\n");
}

}  // namespace
