#include "data/records/json_node.h"

#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

namespace {

TEST(JsonNode, ReadsAValueInTheWayOfTheFieldsType) {
  struct {
    const char* json;
    int32_t asInt;
    int64_t asLong;
    int64_t truncated;
    bool asBool;
    const char* asText;
  } const cases[] = {
      {"42", 42, 42, 42, true, "42"},
      {R"("42")", 42, 42, 42, true, "42"},
      {R"(" +42 ")", 42, 42, 42, true, " +42 "},
      {R"("-7")", -7, -7, -7, true, "-7"},
      {"3000000000", 0, 3000000000, 3000000000, true, "3000000000"},
      {R"("99999999999999999999")", 0, 0, 0, true, "99999999999999999999"},
      {"1234.5", 0, 0, 1234, true, "1234.5"},
      {R"("99.99")", 0, 0, 99, true, "99.99"},
      {R"("1.5E3")", 0, 0, 1500, true, "1.5E3"},
      {R"("9007199254740993")", 0, 9007199254740993, 9007199254740993, true, "9007199254740993"},
      {R"("abc")", 0, 0, 0, true, "abc"},
      {"0", 0, 0, 0, true, "0"},
      {"true", 0, 0, 0, true, "true"},
      {"false", 0, 0, 0, false, "false"},
      {R"("False")", 0, 0, 0, false, "False"},
      {R"("")", 0, 0, 0, false, ""},
      {"null", 0, 0, 0, true, "null"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.json);
    const boost::json::value value = boost::json::parse(c.json);
    const data::JsonNode node(value);
    EXPECT_EQ(node.toInt(), c.asInt);
    EXPECT_EQ(node.toLong(), c.asLong);
    EXPECT_EQ(node.toLongTruncated(), c.truncated);
    EXPECT_EQ(node.toBool(), c.asBool);
    EXPECT_EQ(node.toText(), c.asText);
  }
  const data::JsonNode missing;
  EXPECT_EQ(missing.toLong(), 0);
  EXPECT_FALSE(missing.toBool());
  EXPECT_EQ(missing.toText(), "");
  EXPECT_TRUE(missing.elements().empty());
  EXPECT_FALSE(missing["further"].exists());
}

}  // namespace
