/*
 * Answers SendBanner with the same two banners under a count of 0 and then of 2, to show that the
 * count decides whether the list is read.
 */
#include "platform/front/promotions.h"

#include "core/deployment.h"
#include "testing/playing.h"

namespace {

using Front = Playing;

TEST_F(Front, BannersAreReadByTheirCount) {
  // Directs the request to the test's own server, where the replaced handler answers it.
  deployment().values["NuboServer"] = servers().address();
  for (const int count : {0, 2}) {
    servers().replace("/banner/list", [count](const servers::WebRequest&) {
      const boost::json::object banner{{"idx", 4}};
      return servers::json({{"result", {{"count", count}, {"banner", boost::json::array{banner, banner}}}}});
    });
    const auto sent = WebNetworkMgr::SendBanner();
    waitUntil([&] { return sent.done(); });
    EXPECT_EQ(std::ssize(sent.value()->lstItem), count);
  }
}

}  // namespace
