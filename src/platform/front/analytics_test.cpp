/*
 * Listens to what AttributionController sends while game events are reported through
 * RUVPluginHelper, then checks the names in order and one of the values.
 */
#include "platform/front/analytics.h"

#include "data/records/user_advertising.h"
#include "testing/playing.h"

namespace {

using Front = Playing;
using testing::ElementsAre;

TEST_F(Front, AnalyticsNameTheirEvents) {
  std::vector<std::string> names;
  AttributionController::Values values;
  AttributionController::make();
  const auto listening = AttributionController::instance()->sent.listen(
      [&](const std::string& name, const AttributionController::Values& with) {
        names.push_back(name);
        // For a key that several events share, insert keeps the value that came first.
        values.insert(with.begin(), with.end());
      });
  RUVPluginHelper::SendEvent_LevelUp(6);
  RUVPluginHelper::SendEvent_LevelUp(99);
  RUVPluginHelper::SendEvent(InAppLog::AdView, ADVERTISING_TYPE::AD_GUILD_RAID_TICKET);
  RUVPluginHelper::SendEvent(InAppLog::Hardcore_Game_Start);
  RUVPluginHelper::SendEvent(InAppLog::Into_Lobby);
  // Five calls lead to four names: Hardcore_Game_Start adds none to the list.
  EXPECT_THAT(names, ElementsAre("af_level_achieved", "level_complete_99", "af_ad_view", "Into_Lobby"));
  EXPECT_EQ(values["af_adrev_ad_type"], "AD_GUILD_RAID_TICKET");
}

}  // namespace
