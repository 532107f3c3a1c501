#include "collection/cards/item_ratings.h"

#include "net/messages/skill_cards.h"
#include "testing/playing.h"

namespace {

using ItemRatings = Playing;

TEST_F(ItemRatings, ARatingWithRewardTellsTheGameServerEvenWhenItFails) {
  const std::string path = "/misc/MiscSkillCardRatingAndReward";
  // An empty handler is enough, since the test only counts these messages.
  servers().replace([](servers::Player&, const P_CG_SCORING_SKILL_CARD&) {});
  servers().replace(path, [](const servers::WebRequest&) {
    return servers::success({{"skillcardRatingItem", {{"typeSeason", "9:1"}, {"rating", 4.5}}}});
  });
  // The server answers 4.5 although 3.5 is sent, so the check below proves that the value comes
  // from the reply.
  float rating = 0;
  WebNetworkMgr::SendMiscSkillCardRatingAndReward(
      [&](const auto& reply) { rating = reply ? reply->item.rating : 0; }, "9:1", 3.5f, false);
  pass(1);
  EXPECT_EQ(rating, 4.5f);
  EXPECT_EQ(servers().heard(path).at(0).text("userRating"), "3.5");
  EXPECT_EQ(servers().heard(path).at(0).number("userKey"), player().id);

  // From here the service fails, and the empty callback also covers the guard around the call.
  servers().replace(path, [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  WebNetworkMgr::SendMiscSkillCardRatingAndReward({}, "9:1", 1, false);
  pass(1);
  // One message for each of the two calls, the failed one included.
  EXPECT_EQ(servers().heard<P_CG_SCORING_SKILL_CARD>().size(), 2u);
}

TEST_F(ItemRatings, RatingsOfEquipmentComeAsAListAndAsAnAverage) {
  const std::string own = "/misc/MiscGoodsRatingUserPointList", average = "/misc/MiscGoodsRatingAveragePoint";
  servers().replace(own, [](const servers::WebRequest&) {
    return servers::success(
        {{"lstGoodsRatingItem", {{{"goodsType", 3}, {"rating", 2}}, {{"goodsType", 5}, {"rating", 1.5}}}}});
  });
  // Sends the asked kind back, so a 7 in the result shows that the parameter reached the server.
  servers().replace(average, [](const servers::WebRequest& request) {
    return servers::success(
        {{"goodsRatingItem", {{"goodsType", request.number("goodsType")}, {"rating", 4}}}});
  });
  std::vector<GoodsRatingItem> listed;
  GoodsRatingItem mean;
  WebNetworkMgr::SendMiscGoodsRatingUserPointList(
      [&](const auto& reply) { listed = reply ? reply->lstItem : listed; }, false);
  WebNetworkMgr::SendMiscGoodsRatingAveragePoint(
      [&](const auto& reply) { mean = reply ? reply->item : mean; }, 7, false);
  pass(1);
  ASSERT_EQ(listed.size(), 2u);
  // The second entry shows that the order is kept and that fractions survive.
  EXPECT_EQ(std::pair(listed[1].goodsType, listed[1].rating), std::pair(5, 1.5f));
  EXPECT_EQ(std::pair(mean.goodsType, mean.rating), std::pair(7, 4.f));
}

}  // namespace
