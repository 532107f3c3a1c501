/*
 * Runs log calls against a replaced native side that keeps the last call, to check the plugin,
 * method and argument order.
 */
#include "platform/log/brevant_common_log.h"

#include "platform/bridge.h"

namespace {

using namespace BrevantCommonLog;

TEST(CommonLog, HandsItsArgumentsToTheNativeSideInOrder) {
  // Static, so that the lambda can write to it without a capture.
  static bridge::Call last;
  const bridge::NativeSide usual = bridge::useNativeSide([](const bridge::Call& call) {
    last = call;
    return bridge::Value();
  });
  Initialize(2, MARKET::GOOGLE, AUTH_TYPE::TESSLY, 67, std::vector{SUPPORTS::FIREBASE}, LOG_SERVER::LIVE,
             true);
  EXPECT_EQ(last.plugin + "." + last.method, "BrevantCommonLogPlugin.initialize");
  EXPECT_EQ(last.arguments, (std::vector<bridge::Value>{2, 1, 1, 67, R"(["FIREBASE"])", 3, true}));
  // The empty level crosses as -1.
  TrackerEventChangeUserInfo(1, "s", {}, "a", "g", "u");
  EXPECT_EQ(last.method, "trackerEventChangeUserInfo");
  EXPECT_EQ(last.arguments, (std::vector<bridge::Value>{1, "s", -1, "a", "g", "u"}));
  // Later tests need the usual handler back.
  bridge::useNativeSide(usual);
}

}  // namespace
