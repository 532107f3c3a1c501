/*
 * Places two corner widgets on a test sheet and checks them against game state set by hand. The
 * first must offer the camera until a guide mission is in progress, then show the mission and a
 * mark once it is fulfilled. State is changed first and then announced by an event, with a short
 * pass of time before each look. The second reads its points from the player's wallet.
 */
#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/rows_duelist.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "items/corner_widgets.h"
#include "items/test_sheet.h"
#include "rules/fixed_groups.h"
#include "ui/ui_events.h"

namespace {

struct GuideCorner : ItemSheet {};

TEST_F(GuideCorner, ShowsTheGuidesMissionInPlaceOfTheCamera) {
  auto& corner = items::placed<UICaptureOrGuideButton>(place(), "Prefab/CAPTURE_OR_GUIDE");
  int captures = 0;
  corner.OnCaptureClick = [&] { ++captures; };
  corner.Initialize();
  corner.UpdateContents();
  tap("CAPTURE_OR_GUIDE/btn_capture");
  EXPECT_EQ(captures, 1);

  const DUELIST_GUIDE_MISSION_INFO& row = *tables().GetDuelistGuideMission(1);
  USER_MISSION_INFO mission{.mission_seq = row.missionId};
  // Searches upward for a group of the newbie type. The assertion bounds the search, so a table
  // without one fails the test and does not loop forever.
  int32_t group = 0;
  while (util::GetDuelistGuideType(group) != Define::DUELIST_GUIDE_TYPES::NEWBIE) ASSERT_LT(++group, 100000);
  // The lookup returns the address of the local mission, so the later change to its value is seen
  // without setting this state again.
  gameState<GuideMissionProgress>() = {
      true, group, [&] { return row.missionId; }, [&](int64_t) { return &mission; }, {}};
  publish(EVENT_UPDATE_USER_MISSION_INFO{mission, true});
  pass(0.1);
  EXPECT_TRUE(sees("btn_duelist_mission"));
  EXPECT_FALSE(sees("CAPTURE_OR_GUIDE/btn_capture") || sees("btn_duelist_mission/new"));
  // Reaching the row's arg1 is what fulfils the mission, and the mark "new" must then appear.
  mission.cval = row.arg1;
  publish(EVENT_UPDATE_USER_MISSION_INFO{mission, false});
  pass(0.1);
  EXPECT_TRUE(sees("btn_duelist_mission/new"));
  picture("guide_corner");
}

TEST_F(GuideCorner, CountsTheLuxuryPoints) {
  // Set before the widget is initialized, so that 40 is already there when it first reads the
  // points.
  global().ownRecords().WalletInfo.mileage_value = 40;
  items::placed<ToastLuxuryOnScene>(place(0, 150), "Prefab/TOAST_LUXURY_ON_SCENE").Initialize();
  pass(0.2);
  picture("luxury_corner");
  EXPECT_TRUE(shows("40 / "));
}

}  // namespace
