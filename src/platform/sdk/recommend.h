// Shop items that the platform recommends. The native side keeps what `RequestInfo` has fetched.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::Recommend {

namespace Scope {
inline constexpr const char *ALGORITHM = "algorithm", *STATISTIC = "statistic", *ITEM = "item",
                            *USER = "user";
}
enum class ItemType : int32_t { ALGORITHM, STATISTIC, ITEM };
enum class LogType : int32_t { VIEW, CLICK, BUY };

struct RequestParam {
  boost::json::object getJsonInfo() const;

  std::vector<std::string> ScopeList;
  std::string Tag = {}, TagSub = {};
  std::string SimilarItemID = {};  // counts only with the scope ITEM
};

struct RecommendItem {
  explicit RecommendItem(const Json& root);
  boost::json::object getJsonInfo() const;
  void Log(LogType type, Callback<> callback) const;

  ItemType Type;
  std::string TrackingID, ItemID;
  int32_t Rank, MethodType;
  std::string RawData;

  // The caller's, for the logs.
  std::string ViewPosition;
  int32_t Quantity = 1;
  std::string PaymentKey;
};

// What the player is thought to spend.
struct UserPurchasePower {
  explicit UserPurchasePower(const Json& root);

  std::string UpdateTimeKST;
  int32_t UpperPrice, LowerPrice;
  std::string RawData;
};

void RequestInfo(const RequestParam& requestParam, Callback<> callback);
std::vector<RecommendItem> GetItems(ItemType type);
UserPurchasePower GetUserPurchasePower();
void ViewLog(const std::vector<RecommendItem>& items, Callback<> callback);

}  // namespace Tessly::Recommend
