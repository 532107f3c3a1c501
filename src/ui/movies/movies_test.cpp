#include "engine/assets.h"
#include "engine/files.h"
#include "testing/playing.h"
#include "ui/movies/ui_video_player.h"
#include "ui/popup_types.h"

namespace {

using servers::WebReply;
using servers::WebRequest;

TEST_F(Playing, TheOpeningRepeatsUntilTwoQuickTaps) {
  open(PopupType::OPTION_POPUP_VIDEO);
  waitFor("Two rivals"), waitFor("make it yours"), pass(1);
  tapAt({640, 360}), picture("9_opening");
  EXPECT_TRUE(shows("Tap again"));
  waitFor("Two rivals");
  back();
  EXPECT_EQ(popups(), 2);
  back(), pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(MobileMovieManager::Instance().MovieTexture()->isPlaying());
}

TEST_F(Playing, AVideoInAScreenIsFetchedOnceAndHidesAtItsEnd) {
  const auto movie = engine::files::read(engine::assets::streamingFolder() + "/logo.mp4").value();
  servers().replace("/videos/a.mp4", [movie](const WebRequest&) {
    return WebReply{.body = {movie.begin(), movie.end()}};
  });
  auto& player = *engine::assets::instantiate("ExcludeAssetBundle/PlanVideoPlayer")->get<UIVideoPlayer>();
  for (int round = 0; round < 2; ++round) {
    player.Load(servers().address() + "/videos", "a.mp4", [&] { player.Play(); });
    waitUntil([&] { return player.IsVisible(); });
    waitUntil([&] { return !player.IsVisible(); }, 2);
  }
  EXPECT_EQ(servers().heard("/videos/a.mp4").size(), 1u);
}

}  // namespace
