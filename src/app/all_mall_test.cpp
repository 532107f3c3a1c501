#include "app/all_mall.h"

#include "testing/playing.h"

namespace {

struct AllMalls : Playing {};

TEST_F(AllMalls, TwoLoadsAtOnceListNothingTwice) {
  servers().replace("/misc/MiscMallInfoAll", [](const servers::WebRequest&) {
    const boost::json::object mall{{"stringIndex", "lobby_offers"}};
    return servers::success({{"lobbyMallInfo", boost::json::array{mall}}});
  });
  AllMall::SendGetAllMallList(), AllMall::SendGetAllMallList(), pass(1);
  EXPECT_EQ(allMall()._lstLobbyMallInfo.size(), 1u);
}

}  // namespace
