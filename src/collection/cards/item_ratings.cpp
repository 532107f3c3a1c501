/*
 * Asks the web service for ratings and sends the player's own. Each function fills a small packet,
 * whose first value is the `SendType`, and gives it to `web::send`; the packet's `Reply` names the
 * type in which the answer reaches the callback. A first rating and a later change share one
 * packet and differ in the `SendType`. Only the first rating of a card has a further step, a
 * message to the game server.
 */
#include "collection/cards/item_ratings.h"

#include "app/lobby_state.h"
#include "app/own_keys.h"
#include "engine/numbers.h"

// Text such as "4.5" gives 4.5, and text that is no number gives 0. A caller therefore can't tell
// an unreadable rating from a real 0.
float ratingIn(data::JsonNode item) { return engine::toNumber<float>(item["rating"].toText()).value_or(0); }

namespace WebNetworkMgr {

namespace {

// Both lists are asked for with the same field, so only the answer differs. It appears in no
// member and has to be named by the caller.
template <class Answer>
struct AskOwnRatings : BaseMiscSendPacket {
  using Reply = Answer;
  // Callers leave this out of the braces, so the key is fetched when the packet is built.
  int64_t userKey = ownKey();
  void fields(auto&& f) { FIELDS(userKey); }
};

// Carries no user key, unlike the requests for the player's own ratings.
struct AskCardAverage : BaseMiscSendPacket {
  using Reply = CardRating;
  std::string typeSeason;
  void fields(auto&& f) { FIELDS(typeSeason); }
};

struct RateCard : BaseMiscSendPacket {
  using Reply = CardRating;
  std::string typeSeason;
  float userRating;
  // Stands last so that the braces can end before it. Placed further up, it would take one of the
  // values meant for the other members.
  int64_t userKey = ownKey();
  void fields(auto&& f) { FIELDS(userKey, typeSeason, userRating); }
};

struct AskGoodsAverage : BaseMiscSendPacket {
  using Reply = GoodsRating;
  int32_t goodsType;
  void fields(auto&& f) { FIELDS(goodsType); }
};

// The same layout as `RateCard`, with the kind of goods in place of type and season.
struct RateGoods : BaseMiscSendPacket {
  using Reply = GoodsRating;
  int32_t goodsType;
  float userRating;
  int64_t userKey = ownKey();
  void fields(auto&& f) { FIELDS(userKey, goodsType, userRating); }
};

}  // namespace

web::Sent<CardRatings> SendMiscSkillCardRatingUserPointList(web::Finished<CardRatings> finishCb,
                                                            bool isLock) {
  return web::send(AskOwnRatings<CardRatings>{SendType::MiscSkillCardRatingUserPointList}, isLock, finishCb);
}

web::Sent<CardRating> SendMiscSkillCardRatingAveragePoint(web::Finished<CardRating> finishCb,
                                                          const std::string& typeSeason, bool isLock) {
  return web::send(AskCardAverage{SendType::MiscSkillCardRatingAveragePoint, typeSeason}, isLock, finishCb);
}

web::Sent<CardRating> SendMiscSkillCardRatingAndReward(web::Finished<CardRating> finishCb,
                                                       const std::string& typeSeason, float rating,
                                                       bool isLock) {
  // The callback is copied into the wrapper because the answer comes after this function has
  // returned. The caller hears first, then the game server is told, also after a failure.
  return web::send(RateCard{SendType::MiscSkillCardRatingAndReward, typeSeason, rating}, isLock,
                   [finishCb](const web::Outcome<CardRating>& outcome) {
                     // Callers may pass an empty callback, and calling one would throw.
                     if (finishCb) finishCb(outcome);
                     NetworkProcess::Send_CG_SCORING_SKILL_CARD();
                   });
}

web::Sent<CardRating> SendMiscSkillCardRatingUpdate(web::Finished<CardRating> finishCb,
                                                    const std::string& typeSeason, float rating,
                                                    bool isLock) {
  // A changed rating goes out without the message to the game server.
  return web::send(RateCard{SendType::MiscSkillCardRatingUpdate, typeSeason, rating}, isLock, finishCb);
}

web::Sent<GoodsRatings> SendMiscGoodsRatingUserPointList(web::Finished<GoodsRatings> finishCb, bool isLock) {
  return web::send(AskOwnRatings<GoodsRatings>{SendType::MiscGoodsRatingUserPointList}, isLock, finishCb);
}

web::Sent<GoodsRating> SendMiscGoodsRatingAveragePoint(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                       bool isLock) {
  return web::send(AskGoodsAverage{SendType::MiscGoodsRatingAveragePoint, goodsType}, isLock, finishCb);
}

web::Sent<GoodsRating> SendMiscGoodsRatingAndReward(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                    float rating, bool isLock) {
  // The callback is passed on unwrapped: a first rating of goods sends nothing to the game server,
  // unlike that of a card.
  return web::send(RateGoods{SendType::MiscGoodsRatingAndReward, goodsType, rating}, isLock, finishCb);
}

web::Sent<GoodsRating> SendMiscGoodsRatingUpdate(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                 float rating, bool isLock) {
  return web::send(RateGoods{SendType::MiscGoodsRatingUpdate, goodsType, rating}, isLock, finishCb);
}

}  // namespace WebNetworkMgr
