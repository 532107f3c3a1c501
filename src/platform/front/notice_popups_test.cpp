/*
 * Plays through the notice popups as a player would: the line that leaves by itself, and the
 * pictures with their tick box and the list of banners behind them.
 */
#include "app/tessly_notice.h"
#include "engine/settings.h"
#include "platform/front/notice_args.h"
#include "platform/sdk/json.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using Front = Playing;

TEST_F(Front, ARealtimeNoticeGoesByItself) {
  open({.popupType = PopupType::REALTIME_NOTICE,
        .arg = RealtimeNoticeArg{"Double experience until midnight!", "top"},
        .isLock = false});
  picture("notice_realtime");
  EXPECT_TRUE(sees("pivotTopType"));
  EXPECT_FALSE(sees("pivotCenterType"));
  // Covers the entry, the time on screen and the closing motion together.
  pass(3.5);
  EXPECT_EQ(popups(), 0);
}

TEST_F(Front, ImageNoticesArePagedRoundAndCanBeSilenced) {
  const auto png = engine::Screen::draw().resized(64, 36).encodePng();
  servers().replace("/notice.png", [&](const servers::WebRequest&) {
    return servers::WebReply{.body = std::string(png.begin(), png.end())};
  });
  // Each address carries its own number, so the requests reveal which pictures were loaded, and
  // when.
  for (int n = 0; n < 3; ++n)
    Brevant::TesslyNotice::Instance().imageNotice.emplace_back(Tessly::Json(
        boost::json::object{{"image_path", servers().address() + "/notice.png?n=" + std::to_string(n)}}));
  for (const bool isSilenced : {false, true}) {
    open({.popupType = PopupType::IMG_NOTICE, .arg = ImageNoticeArg{.CurIndex = 2, .MaxIndex = 2}});
    picture("notice_images");
    tap("Next");
    tap("Next");
    if (isSilenced) tap("checkbox");
    tap("btn_cancel");
    // Closing the pictures opens the list of banners, which must go before the next round.
    back();
    EXPECT_EQ(engine::settings::has("LOBBY_NOTIFICATION_CHECK_TIME"), isSilenced);
  }
  std::string order;
  for (const auto& request : servers().heard("/notice.png")) order += request.text("n");
  // Starting at 2, two taps lead to 0 and 1; the second round adds no request.
  EXPECT_EQ(order, "201") << "the second time they are there already";
}

}  // namespace
