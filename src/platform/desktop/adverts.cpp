// Adverts on a desktop: a window that says that it stands in for one. Only the stand-in servers pay for it;
// for any others there are no adverts, or their rewards would be claimed for nothing.
#include "engine/world.h"
#include "net/web/web_define_url.h"
#include "net/web/web_network_mgr.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/sheets.h"
#include "platform/sdk/json.h"
#include "text/text_of.h"

namespace desktop {

namespace {

engine::Routine begin(Call call) {
  engine::Request request{.address = WebDefineURL::BillingServerURL() + "/StandInAdverts",
                          .budget = engine::webReply};
  const engine::Transfer transfer = co_await web::transfer(std::move(request), web::unlocked);
  const auto reply = Tessly::Json::parse(transfer.error().empty() ? transfer.text() : "");
  answer(call, success({{"has_adverts", reply["status"].toInt() == 1}}));
}

Reply initialize(const Call& call) {
  engine::startFree(begin(call), "stand-in adverts");
  return nothing;
}

engine::Routine play(Call call) {
  Sheet sheet{text::of("stand_in_advert"), text::of("stand_in_advert_question"),
              text::of("stand_in_advert_watch"), text::of("stand_in_advert_leave")};
  const bool isWatched = co_await isAccepted(std::move(sheet));
  answer(call, success({{"rewarded", isWatched}}));
}

Reply show(const Call& call) {
  engine::startFree(play(call), "stand-in advert");
  return nothing;
}

const Method methods[] = {{"MobileAdsPlugin.Initialize", initialize},
                          {"MobileAdsPlugin.LoadRewardedAd", success()},
                          {"MobileAdsPlugin.ShowRewardedAd", show}};

}  // namespace

}  // namespace desktop
