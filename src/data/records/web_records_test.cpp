// Records of the web services.
#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

#include "data/records/mall_records.h"
#include "data/records/web_guild.h"
#include "data/records/web_ranking.h"
#include "data/records/web_survey.h"

namespace {

template <class T>
T parsed(const char* text) {
  const boost::json::value value = boost::json::parse(text);
  T record;
  record.ParseJson(value);
  return record;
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

  EXPECT_THROW(parsed<UserInfo>("7"), data::JsonError);
  EXPECT_EQ(parsed<UserInfo>(R"({"userkey": 7, "noteList": 1})").userkey(), 7);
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
  const auto odd = parsed<SeasonRankInfo>(R"({"myRankInfo": [{"rank_type": 4}, {"rank_type": 1}]})");
  EXPECT_TRUE(odd.myInfo[0].rankParsed);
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
  const auto bonus = parsed<PRODUCT_BONUS_INFO>(
      R"({"itemValue_2": "12", "msgIndex_2": "a text that is longer than a table's key"})");
  EXPECT_EQ(bonus.bonusReward[1].reward_iteminfo_value, 12);
  EXPECT_EQ(bonus.bonusReward[1].messageIndex, "a text that is longer than a tab");
}

TEST(WebRecords, ReadTheSurveysThatExist) {
  const auto info = parsed<SurveyInfo>(R"({"surveyList": [{"surveys": [{"id": -1}, {"id": 4,
      "startTime": "2024-03-01 00:00:00", "endTime": "soon", "contents": [{"type": "intro", "select": ["a", "b"],
      "messageDesc": "Thank you for all your answers, dear player"}]}]},
      {"surveys": null}]})");
  ASSERT_EQ(info._listSurvey.size(), 1u);
  const auto& survey = info._listSurvey[0];
  EXPECT_EQ(survey._startTime, 1709251200);
  EXPECT_EQ(survey._endTime, 0);
  ASSERT_EQ(survey._listContents.size(), 1u);
  EXPECT_EQ(survey._listContents[0]._limitBytes, 0);
  EXPECT_EQ(survey._listContents[0]._listSelect, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(survey._listContents[0]._rewardItemInfo.messageIndex, "Thank you for all your answers, ");
  EXPECT_TRUE(parsed<SurveyInfo>("{}")._listSurvey.empty());
}

TEST(WebRecords, ReadAGuildAndItsWeek) {
  const auto guild =
      parsed<GuildInfo>(R"({"guild_seq": 7, "notice": null, "about": "null", "join_flag": "false",
      "skin_id_list": [{"skin_id": 3}, {"skin_id": "4"}]})");
  EXPECT_EQ(guild.guild_seq, 7);
  EXPECT_EQ(guild.notice + guild.about, "");
  EXPECT_FALSE(guild.join_flag);
  EXPECT_EQ(guild.skin_id_list, (std::vector<int32_t>{3, 4}));

  const auto week = parsed<GuildWeekRankInfo>(R"({"thisWeekStartTime": 100, "matchableSeconds": [
      {"start": 10, "end": 20}, {"start": -1}, {}, {}, {"start": 5}]})");
  EXPECT_EQ(week.matchableSeconds[0].end, 20);
  EXPECT_EQ(week.matchableSeconds[1].start, -1);
}

}  // namespace
