// The players' ratings of skill cards, by type and season, and of kinds of equipment.
#pragma once

#include "net/web/web_network_mgr.h"

float ratingIn(data::JsonNode item);  // 0 for what is no number

// Works as the `Item` of both reply templates below. They need `key`, `listKey` and `ParseJson`
// from it, so another kind of rating has to offer the same three.
struct SkillCardRatingItem {
  static constexpr const char *key = "skillcardRatingItem", *listKey = "lstSkillCardRatingItem";
  std::string typeSeason;
  float rating = 0;
  // The rating goes through `ratingIn` instead of `READ`, so that a value which is no number ends
  // as 0. An object with "9:1" and 4.5 gives exactly these two values.
  void ParseJson(data::JsonNode node) {
    READ(node, typeSeason);
    rating = ratingIn(node);
  }
};

// The counterpart for equipment, told apart by a number instead of a text.
struct GoodsRatingItem {
  static constexpr const char *key = "goodsRatingItem", *listKey = "lstGoodsRatingItem";
  int32_t goodsType = 0;
  float rating = 0;
  void ParseJson(data::JsonNode node) {
    READ(node, goodsType);
    rating = ratingIn(node);
  }
};

// For replies that hold many ratings under the item's `listKey`.
template <class Item>
struct PacketReceiveRatings : BaseMiscReceivePacket {
  std::vector<Item> lstItem;
  void JsonToPacket(data::JsonNode root) override {
    // The base class reads its own part from the same root first.
    BaseMiscReceivePacket::JsonToPacket(root);
    root.read(Item::listKey, lstItem);
  }
};

// For replies with a single rating, found under the item's `key`. The averages and the answers to
// a sent rating both come in this form.
template <class Item>
struct PacketReceiveRating : BaseMiscReceivePacket {
  Item item;
  void JsonToPacket(data::JsonNode root) override {
    BaseMiscReceivePacket::JsonToPacket(root);
    root.read(Item::key, item);
  }
};

namespace WebNetworkMgr {

using CardRatings = PacketReceiveRatings<SkillCardRatingItem>;
using CardRating = PacketReceiveRating<SkillCardRatingItem>;
using GoodsRatings = PacketReceiveRatings<GoodsRatingItem>;
using GoodsRating = PacketReceiveRating<GoodsRatingItem>;

// The outcome given to `finishCb` can be empty after a failure, so test it before reading the
// reply. This holds for all the requests here.
web::Sent<CardRatings> SendMiscSkillCardRatingUserPointList(web::Finished<CardRatings> finishCb, bool isLock);
web::Sent<CardRating> SendMiscSkillCardRatingAveragePoint(web::Finished<CardRating> finishCb,
                                                          const std::string& typeSeason, bool isLock);
// Afterwards the game server is told, whatever the web service has answered.
web::Sent<CardRating> SendMiscSkillCardRatingAndReward(web::Finished<CardRating> finishCb,
                                                       const std::string& typeSeason, float rating,
                                                       bool isLock);
// Sends the same values as the call above, but the game server is not told.
web::Sent<CardRating> SendMiscSkillCardRatingUpdate(web::Finished<CardRating> finishCb,
                                                    const std::string& typeSeason, float rating, bool isLock);

web::Sent<GoodsRatings> SendMiscGoodsRatingUserPointList(web::Finished<GoodsRatings> finishCb, bool isLock);
web::Sent<GoodsRating> SendMiscGoodsRatingAveragePoint(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                       bool isLock);
// Unlike the rating of a card with reward, this sends no message to the game server.
web::Sent<GoodsRating> SendMiscGoodsRatingAndReward(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                    float rating, bool isLock);
web::Sent<GoodsRating> SendMiscGoodsRatingUpdate(web::Finished<GoodsRating> finishCb, int32_t goodsType,
                                                 float rating, bool isLock);

}  // namespace WebNetworkMgr
