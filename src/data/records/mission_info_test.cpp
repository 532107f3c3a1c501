/*
 * Feeds short JSON texts to ParseJson and checks the missions that come out: both forms of a
 * reward, values sent as null, and what parts inherit from their main mission. The last test also
 * sends a mission through ToJson and back.
 */
#include "data/records/mission_info.h"

#include <gtest/gtest.h>

#include <boost/json.hpp>

#include "core/time_manager.h"

namespace {

MissionInfo read(std::string_view json) {
  const boost::json::value value = boost::json::parse(json);
  MissionInfo mission;
  mission.ParseJson(value);
  return mission;
}

TEST(MissionDefinition, TakesItsRewardFromEitherForm) {
  // With both forms present the flat one decides, and its value may be a number in quotes.
  EXPECT_EQ(read(R"({"mission_type":"MT_DAILY","reward_type":1,"reward_value":"5","reward":{"type":3}})")
                .reward.reward_iteminfo_value,
            5);
  EXPECT_EQ(read(R"({"mission_type":2,"reward":{"type":3,"value":7}})").reward.reward_iteminfo_value, 7);
  EXPECT_FALSE(read(R"({"mission_type":"2"})").hasReward());
  EXPECT_THROW(read(R"({"mission_type":"MT_NONSENSE"})"), data::JsonError);
}

TEST(MissionDefinition, LacksWhatIsSentAsNull) {
  const MissionInfo one = read(
      R"({"mission_type":"MT_BUNDLE_MAIN","reward":null,"missions":null,"mission_desc":null,"mission_title":"t",
          "mission_megaphone":null})");
  EXPECT_FALSE(one.hasReward() || !one.missions.empty());
  EXPECT_EQ(one.mission_desc + one.mission_megaphone, "");
  EXPECT_EQ(one.mission_title, "t");
}

TEST(MissionDefinition, PartsKnowWhatTheyArePartOf) {
  const MissionInfo main = read(R"({"mission_type":"MT_PURCHASE_MAIN","mission_seq":9,"days":3,
      "sub":[{"mission_type":"MT_PURCHASE_SUB","mission_seq":91,"reward_type":1}]})");
  ASSERT_EQ(main.missions.size(), 1u);
  // The part's JSON has neither value; both come from the main mission.
  EXPECT_EQ(main.missions[0]->mainSeq, 9);
  EXPECT_EQ(main.missions[0]->days, 3);
  EXPECT_EQ(main.itemMissionViewTime, 3 * TimeManager::DAY_SEC);
}

TEST(MissionDefinition, ComesBackFromAMegaphone) {
  // Category 17 is one that ToJson writes; for others it returns an empty text, which is not valid
  // JSON to read back.
  const MissionInfo sent = read(R"({"mission_type":"MT_CALENDAR","mission_seq":5,"mission_category":17,
      "complete_type":5,"complete_arg1":"4","reward_type":1,"reward_value":2,"mission_megaphone":"m"})");
  const MissionInfo got = read(sent.ToJson(3));
  EXPECT_EQ(got.key(), sent.key());
  // Only the text "4" was sent, and reading it restores the number.
  EXPECT_EQ(got.complete.iValue, 4);
  EXPECT_EQ(got.reward.reward_iteminfo_value, 2);
  EXPECT_EQ(got.mission_megaphone, "m");
  EXPECT_EQ(got.optionValue_sender_megaphone, 3);
  // Without a category it stays 0, so there is nothing to send.
  EXPECT_EQ(read(R"({"mission_type":"MT_DAILY"})").ToJson(3), "");
}

}  // namespace
