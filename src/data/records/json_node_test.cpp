#include "data/records/json_node.h"

#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "data/records/web_ranking.h"

namespace {

template <class T>
T parsed(const char* text) {
  const boost::json::value value = boost::json::parse(text);
  T record;
  record.ParseJson(value);
  return record;
}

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
}

TEST(WebRecords, ReadAPlayer) {
  const auto user = parsed<UserInfo>(R"({"userkey": "5000000000", "nickname": "kim", "picture_url": null,
      "rankpoint": 5e2, "received": 0, "noteList": [{"idx": 3, "got_reward": true}], "later_key": {}})");
  EXPECT_EQ(user.userkey(), 5000000000);
  EXPECT_EQ(user._userkey32, 705032704);
  EXPECT_EQ(user.nickname, "kim");
  EXPECT_EQ(user.picture_url, "");
  EXPECT_EQ(user.rankpoint, 500);
  EXPECT_TRUE(user.received);
  EXPECT_EQ(user.subscribe_limittime, 0);
  ASSERT_EQ(user.user_notes.size(), 1u);
  EXPECT_EQ(user.user_notes[0].m_idx, 3);
  EXPECT_TRUE(user.user_notes[0].m_got_reward);

  EXPECT_THROW(parsed<UserInfo>("[]"), data::JsonError);
  EXPECT_THROW(parsed<UserInfo>(R"({"noteList": 1})"), data::JsonError);
  EXPECT_THROW(parsed<UserInfo>(R"({"noteList": [1]})"), data::JsonError);
}

TEST(WebRecords, ReadTheOwnersStandingsByRankType) {
  const auto info = parsed<SeasonRankInfo>(
      R"({"myRankInfo": [{"rank_type": 2, "ranking": 7, "score": 100}], "lstUserInfo": [{"rank": 1}, {"rank": 2}]})");
  EXPECT_FALSE(info.myInfo[0].rankParsed);
  EXPECT_TRUE(info.myInfo[1].rankParsed);
  EXPECT_EQ(info.myInfo[1].rank, 7);
  EXPECT_EQ(info.myInfo[1].rankpoint, 100);
  ASSERT_EQ(info.lstUserInfo.size(), 2u);
  EXPECT_EQ(info.lstUserInfo[1].rank, 2);
  EXPECT_THROW(parsed<SeasonRankInfo>(R"({"myRankInfo": [{"rank_type": 4}]})"), data::JsonError);
  EXPECT_FALSE(parsed<SeasonRankInfo>(R"({"myRankInfo": null})").myInfo[1].rankParsed);
}

TEST(WebRecords, ReadTheRewardsOfAMallEntry) {
  using Ids = std::array<int32_t, 20>;
  EXPECT_EQ(parsed<USER_MALL_INFO>(R"({"reward_id_list": "7,x,9"})").rewardedIDs, (Ids{7, 0, 9}));
  EXPECT_EQ(parsed<USER_MALL_INFO>(R"({"reward_id_list": ""})").rewardedIDs, Ids{});
  // More than the record holds.
  EXPECT_EQ(parsed<USER_MALL_INFO>(R"({"reward_id_list": "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,5,6"})")
                .rewardedIDs[19],
            5);
  EXPECT_EQ(parsed<PRODUCT_BONUS_INFO>(R"({"itemValue_2": "12"})").bonusReward[1].reward_iteminfo_value, 12);
}

}  // namespace
