/*
 * Checks the exact text that a record and a null pointer give.
 */
#include "data/records/log_obj.h"

#include <gtest/gtest.h>

namespace {

struct Seat {
  // The quote inside the name has to come out escaped.
  data::Text<8> name = "a\"b";
  std::array<int32_t, 2> dice{3, -4};
  bool ready = true;
  void fields(auto&& f) { FIELDS(name, dice, ready); }
};

TEST(LogObj, WritesARecordAsJson) {
  const Seat seat;
  std::string text;
  util::LogObjValueRecursively(&seat, text);
  util::LogObjValueRecursively<Seat>(nullptr, text);
  EXPECT_EQ(text, R"({"name":"a\"b","dice[0]":3,"dice[1]":-4,"ready":true})"
                  "\nnull\n");
}

}  // namespace
