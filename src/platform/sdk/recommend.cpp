#include "platform/sdk/recommend.h"

#include "platform/sdk/plugin.h"

namespace Tessly::Recommend {

using namespace PrivateTessly;

namespace {
constexpr Plugin plugin{"RecommendPlugin"};
}

boost::json::object RequestParam::getJsonInfo() const {
  boost::json::object json{{"tag", Tag}, {"tag_sub", TagSub}};
  if (std::ranges::count(ScopeList, Scope::ITEM) > 0) json["similar_item_id"] = SimilarItemID;
  json["scope"] = boost::json::array(ScopeList.begin(), ScopeList.end());
  return json;
}

RecommendItem::RecommendItem(const Json& root)
    : Type(ItemType{root["type"].toInt()}),
      TrackingID(root["tracking_id"].text()),
      ItemID(root["kind"].text()),
      Rank(root["rank"].toInt()),
      MethodType(root["method_type"].toInt()),
      RawData(root.write()) {}

boost::json::object RecommendItem::getJsonInfo() const {
  return {{"item_view_position", ViewPosition},
          {"quantity", Quantity},
          {"payment_key", PaymentKey},
          {"type", static_cast<int32_t>(Type)},
          {"tracking_id", TrackingID},
          {"kind", ItemID},
          {"rank", Rank},
          {"method_type", MethodType}};
}

void RecommendItem::Log(LogType type, Callback<> callback) const {
  plugin.askWithIdLast("Log", plain(callback), type, writeJson(getJsonInfo()));
}

UserPurchasePower::UserPurchasePower(const Json& root)
    : UpdateTimeKST(root["update_time_kst"].text()),
      UpperPrice(root["price_upper"].toInt()),
      LowerPrice(root["price_lower"].toInt()),
      RawData(root.exists() ? root.write() : "{}") {}

void RequestInfo(const RequestParam& requestParam, Callback<> callback) {
  plugin.askWithIdLast("RequestInfo", plain(callback), writeJson(requestParam.getJsonInfo()));
}

std::vector<RecommendItem> GetItems(ItemType type) {
  return Json::parse(plugin.text("GetItems", type))["result"].list<RecommendItem>();
}

UserPurchasePower GetUserPurchasePower() {
  return UserPurchasePower(Json::parse(plugin.text("GetUserPurchasePower")));
}

void ViewLog(const std::vector<RecommendItem>& items, Callback<> callback) {
  plugin.askWithIdLast("ViewLog", plain(callback), listUnder("recommend_items", items));
}

}  // namespace Tessly::Recommend
