/*
 * Pins how loosely typed replies are read: one value through several conversions, texts that say
 * null, lists with odd entries, empty values in place of lists or records, and the limits of
 * readJson. Parsed values stay in named variables because a JsonNode only points at them.
 */
#include "data/records/json_node.h"

#include <gtest/gtest.h>

#include <boost/json/parse.hpp>
#include <boost/json/serialize.hpp>

#include "data/records/received_json.h"
#include "engine/log.h"

namespace {

TEST(JsonNode, ReadsAValueInTheWayOfTheFieldsType) {
  // 3000000000 fits a long but not an int, so asInt is 0. 9007199254740993 is 2^53 + 1, which a
  // double can't hold, so its row fails if whole numbers in texts are ever read by way of a
  // double.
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
  // A default node is a missing value; looking further into it gives another missing node instead
  // of throwing.
  const data::JsonNode missing;
  EXPECT_EQ(missing.toLong(), 0);
  EXPECT_FALSE(missing.toBool());
  EXPECT_EQ(missing.toText(), "");
  EXPECT_TRUE(missing.elements().empty());
  EXPECT_FALSE(missing["further"].exists());
}

TEST(JsonNode, AMissingTextIsEmptyButNobodysName) {
  const boost::json::value reply = boost::json::parse(
      R"({"title":null,"about":"null","nickname":"null","guildName":null,"all":[null,"a"]})");
  const data::JsonNode node(reply);
  // The old values must be overwritten, not kept, when the reply has null.
  std::string title = "old", about = "old", nickname, guildName = "old";
  std::vector<std::string> all;
  READ(node, title, about, nickname, guildName, all);
  EXPECT_EQ(title + about + guildName, "");
  EXPECT_EQ(nickname, "null");
  EXPECT_EQ(all, (std::vector<std::string>{"", "a"}));
}

struct Named {
  std::string name;
  void ParseJson(data::JsonNode node) { node.read("name", name); }
};

TEST(JsonNode, AnOddEntryCostsNoOther) {
  std::vector<std::string> log;
  const int listener = engine::addLogListener([&](const auto& entry) { log.push_back(entry.text); });
  // The reply starts with a byte order mark and holds 0xFF, which is no UTF-8 and must come out as
  // U+FFFD. Of the four entries, null and 7 are dropped.
  const auto all =
      data::readJson("\xEF\xBB\xBF{\"all\":[{\"name\":\"a\xFF\"},null,7,{\"name\":17}]}", data::smallJson);
  std::vector<Named> read;
  data::JsonNode(all).read("all", read);
  ASSERT_EQ(read.size(), 2u);
  EXPECT_EQ(read[0].name, "a\uFFFD");
  EXPECT_EQ(read[1].name, "17");

  int seen = 0;
  data::each(data::JsonNode(all)["all"], [&](data::JsonNode node) {
    // The first record's name reads as 0 and throws; each logs that and goes on to the second.
    if (node["name"].toInt() != 17) throw data::JsonError("it is not 17");
    ++seen;
  });
  EXPECT_EQ(seen, 1);
  // The log is delivered while the listener is still there. Both passes over the list report the
  // same two entries.
  engine::deliverLog();
  engine::removeLogListener(listener);
  EXPECT_EQ(log, (std::vector<std::string>{"2 entries of a list are no objects",
                                           "2 entries of a list are no objects",
                                           "1 entries of a list could not be read: it is not 17"}));
}

TEST(JsonNode, WhatIsEmptyStandsForAnEmptyListOrRecord) {
  for (const char* text : {"null", "false", R"("")", "[]", "{}"}) {
    SCOPED_TRACE(text);
    const boost::json::value value = boost::json::parse(text);
    EXPECT_TRUE(data::JsonNode(value).elements().empty());
    EXPECT_FALSE(data::JsonNode(value)["name"].exists());
  }
  // A filled value of the wrong shape throws instead of passing for an empty list or record.
  for (const char* text : {"7", R"("none")"}) {
    const boost::json::value value = boost::json::parse(text);
    EXPECT_THROW(data::JsonNode(value).elements(), data::JsonError) << text;
    EXPECT_THROW((void)data::JsonNode(value)["name"], data::JsonError) << text;
  }
  EXPECT_TRUE(data::readJson("<html>", data::smallJson).is_null());
}

TEST(JsonBudgets, CutLongListsAndRefuseOnlyWhatHasNoEnd) {
  // Lists are cut after three elements, but an object keeps all four keys from a to d. Four levels
  // of nesting pass; a fifth makes the whole reply null, as do a text of 3000 letters and nine
  // empty objects in three short lists.
  const data::JsonBudget budget{2000, 4, 3};
  const struct {
    std::string text, read;
  } cases[] = {
      {R"([1,2.5,"\u00e9\n"])", R"([1,2.5E0,"é\n"])"},
      {R"({"a":[1,[2],3,4,{"b":[5,"\n"]},"\n",null],"c":[[6,7,8,9],true]})",
       R"({"a":[1,[2],3],"c":[[6,7,8],true]})"},
      {R"({"a":1,"b":2,"c":3,"d":4})", R"({"a":1,"b":2,"c":3,"d":4})"},
      {"[[[[1]]]]", "[[[[1]]]]"},
      {"[[[[[1]]]]]", "null"},
      {R"([")" + std::string(3000, 'a') + R"("])", "null"},
      {"[{},{},{}]", "[{},{},{}]"},
      {"[[{},{},{}],[{},{},{}],[{},{},{}]]", "null"},
      {"[1", "null"},
      {"[1] [2]", "null"},
  };
  for (const auto& [text, read] : cases)
    EXPECT_EQ(boost::json::serialize(data::readJson(text, budget)), read) << text.substr(0, 100);
}

}  // namespace
