// Adverts on a desktop: a window that says that it stands in for one.
#include "engine/world.h"
#include "platform/desktop/back_end.h"
#include "platform/desktop/sheets.h"
#include "text/text_of.h"

namespace desktop {

namespace {

engine::Routine play(Call call) {
  Sheet sheet{text::of("stand_in_advert"), text::of("stand_in_advert_question"),
              text::of("stand_in_advert_watch"), text::of("stand_in_advert_leave")};
  const bool isWatched = showSheet && co_await showSheet(std::move(sheet));
  answer(call, success({{"rewarded", isWatched}}));
}

Reply show(const Call& call) { return engine::startFree(play(call), "stand-in advert"), nothing; }

const Method methods[] = {{"MobileAdsPlugin.Initialize", success()},
                          {"MobileAdsPlugin.LoadRewardedAd", success()},
                          {"MobileAdsPlugin.ShowRewardedAd", show}};

}  // namespace

}  // namespace desktop
