#include "app/lobby_requests.h"

#include "testing/playing.h"

namespace {

using servers::WebRequest;

struct LobbyRequests : Playing {};

TEST_F(LobbyRequests, FetchTheMallsAndLeaveTheOddsAsTheyCame) {
  std::string method;
  servers().replace("/misc/MiscMallInfoAll", [&](const WebRequest& request) {
    method = request.method;
    return servers::success(
        {{"lstMallInfo", boost::json::array{boost::json::object{{"seq", request.number("userKey")}}}}});
  });
  servers().replace("/misc/MiscGetItemProbabilityInfo", [](const WebRequest& request) {
    return servers::success({{"odds", request.number("itemTypeID")}});
  });
  int64_t mall = 0, odds = 0;
  WebNetworkMgr::SendMiscGetAllMallList([&](const auto& reply) { mall = reply->mallList.at(0).seq; });
  WebNetworkMgr::SendMiscGetItemProbabilityInfo(
      [&](const auto& reply) { odds = reply->JsonRoot()["odds"].toInt(); }, 9, 42, 1, web::unlocked);
  pass(1);
  EXPECT_EQ(method, "GET");
  EXPECT_EQ(mall, player().id);
  EXPECT_EQ(odds, 42);
}

}  // namespace
