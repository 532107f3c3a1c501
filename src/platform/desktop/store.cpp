// The store on a desktop: a stand-in that takes no money. As with a real one, the record of what was paid and
// what was granted is kept by the platform's billing service, so nothing is lost with the client. Only the
// stand-in servers have these addresses: anywhere else nothing can be bought, and no made-up key is sent.
#include "engine/world.h"
#include "net/web/web_network_mgr.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/sheets.h"
#include "platform/sdk/billing.h"
#include "platform/sdk/info_settings.h"
#include "platform/sdk/user.h"
#include "text/text_of.h"

namespace desktop {

namespace {

using PrivateTessly::TesslyErrorCode::BILLING_NOT_CONNECT_MARKET;
using Tessly::Json;

engine::Routine askService(Call call, std::string path, web::Fields form, bool isLock) {
  const auto user = Tessly::User::LocalUser();
  form.emplace_back("userkey", std::to_string(user ? user->UserKey : 0));
  engine::Request request{
      .address = Brevant::TesslyInfoSettings::Instance().Server.bill + "/pay/stand-in/" + path,
      .budget = engine::webReply,
      .form = std::move(form)};
  const engine::Transfer transfer = co_await web::transfer(std::move(request), isLock);
  const Json reply = Json::parse(transfer.error().empty() ? transfer.text() : "");
  if (reply["status"].toInt() == 1)
    answer(call, success({{"payment_key", reply["payment_key"].text()},
                          {"restore_keys", reply["restore_keys"].text()}}));
  else
    answer(call, failure(reply["error"].exists() ? reply["error"].toInt() : BILLING_NOT_CONNECT_MARKET,
                         "The stand-in store has refused, or is not there"));
}

engine::Routine sell(Call call) {
  const std::string product = call.text(0), name = call.text(2);
  const bool isNamed = name != "-";  // the game's mark for a product without a name
  Sheet sheet{text::of("stand_in_store"),
              isNamed ? text::of("stand_in_store_question", name) : text::of("stand_in_store_unnamed"),
              text::of("stand_in_store_buy"), text::of("b1018")};
  if (!co_await isAccepted(std::move(sheet)))
    co_return answer(call, failure(Tessly::Billing::cancelledByUser));
  web::Fields form{{"product_id", product}, {"payload", call.text(3)}};
  co_await askService(call, "buy", std::move(form), web::locked);
}

Reply buy(const Call& call) {
  engine::startFree(sell(call), "stand-in store");
  return nothing;
}

Reply restoreKeys(const Call& call) {
  engine::startFree(askService(call, "ungranted", {}, web::unlocked), "stand-in store");
  return nothing;
}

Reply inventory(const Call& call) {
  boost::json::object listed;
  int32_t count = 0;
  for (const std::string& id : Json(boost::json::value(call.text(1))).commaList())
    listed["item" + std::to_string(count++)] = {{"product_id", id}, {"price", "0"}, {"currency", "USD"}};
  listed["count"] = count;
  return success(std::move(listed));
}

const Method methods[] = {{"BillingPlugin.Init", success()},
                          {"BillingPlugin.QueryInventoryItemInfo", inventory},
                          {"BillingPlugin.BuyItem", buy},
                          {"BillingPlugin.RestoreItems", restoreKeys}};

}  // namespace

}  // namespace desktop
