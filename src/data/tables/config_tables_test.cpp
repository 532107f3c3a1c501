#include "data/tables/config_tables.h"

#include <gmock/gmock.h>

#include "core/resource_manager.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_tip.h"
#include "data/tables/test_tables.h"
#include "data/tables/ui_define.h"
#include "testing/log_watch.h"

namespace {

struct ConfigTablesTest : TablesTest {};

TEST_F(ConfigTablesTest, SettingsAreNumbersOrZero) {
  tables.put("Client/ui_define", "value", {"12", "abc", "", "0.5", " 7 "});
  for (const auto [type, value] : {std::pair{0, 12}, {1, 0}, {2, 0}, {3, 0}, {4, 7}, {5, 0}})
    EXPECT_EQ(store.GetUiDefineValue(type), value) << type;
  EXPECT_EQ(store.GetUiDefineFloatValue(UIDefine::NEWBIE_WIN_RATE_LIMIT), 0.5f);
}

TEST_F(ConfigTablesTest, AnAccountsNumberDecidesOnItsVariant) {
  for (const auto [seq, letter] : {std::pair{17, "B"}, {28, "C"}, {29, "D"}, {10, "A"}, {-7, "A"}, {-3, "A"}})
    EXPECT_STREQ(ConfigTables::GetABCD(seq), letter) << seq;
  EXPECT_STREQ(ConfigTables::GetABCDByIndex(3), "D");
}

TEST_F(ConfigTablesTest, ALatencyBelongsToTheFirstBandThatReachesIt) {
  tables.put("Client/PingLatency", "index | max_ms", {"1 | 100", "2 | 300"});
  for (const auto [ms, band] : {std::pair{100, 1}, {101, 2}, {301, -1}})
    EXPECT_EQ(store.GetPingLatencyIndex(ms), band) << ms;
}

TEST_F(ConfigTablesTest, UnknownCountriesHaveTheLastFlag) {
  EXPECT_EQ(ConfigTables::ConvertCountryToMcc("KR"), "450");
  EXPECT_EQ(ConfigTables::ConvertCountryToMcc("ZW"), "648");
  EXPECT_EQ(ConfigTables::ConvertCountryToMcc("kr"), "0");
  EXPECT_EQ(ConfigTables::ConvertCountryToMcc(""), "0");

  EXPECT_EQ(store.GetNationalFlagInfo(450).flagID, 0);
  tables.put("Client/national_flag_setting", "flagID | mcc | countryCode",
             {"1 | 450 | KR", "2 | 0 | ", "3 | 0 | "});
  store.LoadData();
  EXPECT_EQ(store.GetNationalFlagInfo(450).flagID, 1);
  EXPECT_EQ(store.GetNationalFlagInfo("kr").flagID, 1);
  EXPECT_EQ(store.GetNationalFlagInfo(999).flagID, 3);
  EXPECT_EQ(store.GetNationalFlagInfo(0).flagID, 2);
}

TEST_F(ConfigTablesTest, LinksAreThoseOfTheLanguage) {
  tables.put("Client/url_en", "index | url_android | btn_enable", {"1 | english | 1"});
  tables.put("Client/url_kr", "index | url_android | btn_enable", {"1 | korean | 2"});
  const std::array probabilities{0, 1, 2, 3, 4};
  using Language = ResourceManager::LANGUAGE_TYPE;
  for (const int32_t language : {Language::LT_ENGLISH, Language::LT_THAI}) {
    ResourceManager::SetLangType(language);
    EXPECT_EQ(store.GetUrl(1), "english");
    EXPECT_TRUE(store.GetUseURL(1));
    EXPECT_EQ(store.GetUrl(2), "");
    EXPECT_EQ(store.GetProbOpenID(probabilities), 1);
  }
  ResourceManager::SetLangType(Language::LT_KOREAN);
  EXPECT_EQ(store.GetUrl(1), "korean");
  EXPECT_FALSE(store.GetUseURL(1));
  EXPECT_EQ(store.GetProbOpenID(probabilities), 0);
}

TEST_F(ConfigTablesTest, UnknownContentsAreLeftOut) {
  expectError("ContentLevelLimitInfo : LL_CRAFT");
  tables.put("content_level_limit", "type | limitLevel",
             {"ll_guild | 3", "CONVENT_LEVEL_LIMIT_END | 4", "LL_GUILD | 5"});
  EXPECT_EQ(store._contentLevelLimitInfoMap.size(), 1u);
  EXPECT_EQ(store.GetContentLevelLimitInfo(Define::CONTENT_LEVEL_LIMIT::LL_GUILD)->limitLevel, 5);
  EXPECT_EQ(store.GetContentLevelLimitInfo(Define::CONTENT_LEVEL_LIMIT::LL_CRAFT), nullptr);
}

}  // namespace
