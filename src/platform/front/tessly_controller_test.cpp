/*
 * Checks the controller against replaced or recorded platform calls: that the start-up gets past
 * an unsupported storage question, and that a purchase event from the platform leads to one fetch.
 */
#include "platform/front/tessly_controller.h"

#include "platform/desktop/back_end.h"
#include "testing/interruption.h"

namespace {

using Front = Playing;

TEST_F(Front, TheStartGoesOnWithoutAnAnswerAboutTheStorage) {
  int asked = 0;
  // Android's API level 23 is the first at which permissions are asked for while the app runs.
  desktop::replace("System.SDK_INT", desktop::returns(int64_t(23)));
  desktop::replace("PermissionPlugin.IsPermissionGranted", desktop::returns(false));
  desktop::replace("PermissionPlugin.ShowDetailPermissionView", [&](const desktop::Call&) {
    ++asked;
    return desktop::notSupported();
  });
  TesslyController::instance().ProcessPermission();
  // The flag is still down right after the call; it rises only when the view's answer arrives, so
  // the test has to wait.
  EXPECT_FALSE(TesslyController::instance()._isAllowedPermission);
  waitUntil([] { return TesslyController::instance()._isAllowedPermission; });
  EXPECT_EQ(asked, 1);
}

TEST_F(Front, WhatWasBoughtOutsideOfTheGameIsFetched) {
  interruption::signInAtPlatform(*this);
  desktop::recordCalls();
  const auto fetchesAfter = [&](std::string_view event) {
    desktop::raiseNativeEvent({{"eventName", event}});
    pass(0.2);
    return desktop::heard("BillingPlugin.RestoreItems").size();
  };
  EXPECT_EQ(fetchesAfter("OnWithdraw"), 0u);
  EXPECT_EQ(fetchesAfter("OnExternalPurchase"), 1u);
}

}  // namespace
