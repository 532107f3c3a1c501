// Records of the web services.
#include <gtest/gtest.h>

#include <boost/json/parse.hpp>

#include "data/records/mall_records.h"
#include "data/records/rows_collection.h"
#include "data/records/web_guild.h"
#include "data/records/web_mall.h"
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
  EXPECT_EQ(parsed<GuildInfo>(R"({"guild_seq": 7, "skin_id_list": "3,4"})").guild_seq, 7);

  const auto week = parsed<GuildWeekRankInfo>(R"({"thisWeekStartTime": 100, "matchableSeconds": [
      {"start": 10, "end": 20}, {"start": -1}, {}, {}, {"start": 5}]})");
  EXPECT_EQ(week.matchableSeconds[0].end, 20);
  EXPECT_EQ(week.matchableSeconds[1].start, -1);
}

TEST(WebRecords, ReadPlacesPicturesAndOffers) {
  EXPECT_EQ(parsed<ITEM_GET_INFO>(R"({"getPlace1":"3","getPlace2":"","getPlace3":"7"})").itemGetPlaceInfoID,
            "3,7");
  EXPECT_EQ(parsed<ITEM_GET_INFO>(R"({"getPlace5":9})").itemGetPlaceInfoID, "9");
  EXPECT_EQ(parsed<MISC_DISPLAY_IMAGE_INFO>(R"({"banner_image":"spring___1700000000"})").bannerUpdateTime,
            1700000000);
  EXPECT_EQ(parsed<MISC_DISPLAY_IMAGE_INFO>(R"({"banner_image":"spring"})").bannerUpdateTime, 0);

  const auto urgent = parsed<URGENCY_POPUP_STORE>(
      R"({"startDate":"soon","endDate":"2024-01-01 00:00:00","rewardItem":[{"rewardItemInfoValue":3000000000,
          "mailNameStringIndex":"a text that is longer than a table's key"}]})");
  EXPECT_EQ(urgent.StartDate, 0);
  EXPECT_EQ(urgent.EndDate, 1704067200);
  EXPECT_EQ(urgent.rewardList.at(0).reward_iteminfo_value, 3000000000);
  EXPECT_EQ(urgent.rewardList.at(0).nameIndex, "a text that is longer than a tab");

  std::string ids = "1";
  for (int i = 2; i <= 40; ++i) ids += "," + std::to_string(i);
  const auto smart =
      parsed<SMART_POPUP_STORE>((R"({"startDate":5,"targetItemInfoIDs":[)" + ids + "]}").c_str());
  EXPECT_EQ(smart.StartDate, 5);
  EXPECT_EQ(smart.targetItemInfoIDs.back(), 32);
}

TEST(WebRecords, FindWhatThePlayerBought) {
  MALL_INFO product;
  product.seq = 8;
  product.mallType = 10;
  product.mallIndex = 5;
  EXPECT_EQ(product.BytesMallIndex(), 1);
  USER_MALL_INFO bought;
  bought.mallSeq = 8;
  bought.buyCount = 2;
  bought.rewardedIDs = {3, 0, 3, 7};
  EXPECT_EQ(product.userInfo({bought}).buyCount, 2);
  EXPECT_EQ(product.userInfo({}).buyCount, 0);
  EXPECT_EQ(mileageRewardedIds(bought), (std::vector<int32_t>{3, 7}));

  ESCALATION_MALL_INFO step;
  step.group = 1;
  step.group_seq = 2;
  ESCALATION_MALL_BUY_INFO other{.group = 1, .groupSeq = 3, .buyCount = 4};
  EXPECT_EQ(step.userInfo({other}).buyCount, 0);
  EXPECT_EQ(step.userInfo({other}).groupSeq, 2);
  other.groupSeq = 2;
  EXPECT_EQ(step.userInfo({other}).buyCount, 4);
}

}  // namespace
