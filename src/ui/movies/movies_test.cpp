#include "core/file_util_ex.h"
#include "core/sound_manager.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "testing/playing.h"
#include "ui/movies/ui_video_player.h"
#include "ui/popup_types.h"

namespace {

using servers::WebReply;
using servers::WebRequest;

UIVideoPlayer& newPlayer() {
  return *engine::assets::instantiate("ExcludeAssetBundle/PlanVideoPlayer")->get<UIVideoPlayer>();
}

struct ShownMovies : Playing {};

TEST_F(ShownMovies, TheOpeningRepeatsUntilItIsSkippedTwiceInARow) {
  const std::string music = SoundManager::GetSound(true).LastInfo().soundName;
  open(PopupType::OPTION_POPUP_VIDEO);
  waitFor("Two rivals");
  waitFor("make it yours");
  pass(1);
  tapAt({640, 360});
  picture("9_opening");
  EXPECT_TRUE(shows("Tap again"));
  waitFor("Two rivals");
  back();
  EXPECT_EQ(popups(), 2);
  back();
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_FALSE(MobileMovieManager::Instance().MovieTexture()->isPlaying());
  EXPECT_EQ(SoundManager::GetSound(true).LastInfo().soundName, music);
}

TEST_F(ShownMovies, AVideoInAScreenIsFetchedOnceAndHidesAtItsEnd) {
  const auto movie = engine::files::read(engine::assets::streamingFolder() + "/logo.mp4").value();
  servers().replace("/videos/a.mp4",
                    [movie](const WebRequest&) { return WebReply{.body = {movie.begin(), movie.end()}}; });
  UIVideoPlayer& player = newPlayer();
  for (int round = 0; round < 2; ++round) {
    player.Load(servers().address() + "/videos", "a.mp4", [&] { player.Play(); });
    waitUntil([&] { return player.IsVisible(); });
    waitUntil([&] { return !player.IsVisible(); }, 2);
  }
  EXPECT_EQ(servers().heard("/videos/a.mp4").size(), 1u);
}

struct Movies : Playing {
  // Two seconds, with a tone.
  std::string film(const std::string& name) {
    std::vector<float> tone(2 * engine::Mixer::rate);
    for (size_t i = 0; i < tone.size(); ++i) tone[i] = 0.5f * std::sin(float(i) / 16);
    FileUtilEx::CreateDir("Filmed");
    const std::string folder = FileUtilEx::PathForDocumentsFile("Filmed");
    engine::writeVideo(
        folder + '/' + name, 20, 10, [] { return engine::Picture{16, 16, std::vector<uint32_t>(256)}; },
        tone);
    return folder;
  }
  void serve(const std::string& name) {
    film(name);
    servers().replace("/videos/" + name, [name](const WebRequest&) {
      return WebReply{.body = *FileUtilEx::Read("Filmed/" + name)};
    });
  }
  static MovieTextureEx& screen() { return *MobileMovieManager::Instance().MovieTexture(); }
};

TEST_F(Movies, TwoPlayersShareADownloadAndOnlyTheUnmutedIsHeard) {
  serve("tone.mp4");
  servers().delay("/videos/tone.mp4", 0.5);
  UIVideoPlayer &loud = newPlayer(), &muted = newPlayer();
  loud.IsMute = false;
  for (UIVideoPlayer* player : {&loud, &muted})
    player->Load(servers().address() + "/videos", "tone.mp4", [player] { player->Play(); });
  waitUntil([&] { return loud.IsVisible() && muted.IsVisible(); });
  EXPECT_EQ(servers().heard("/videos/tone.mp4").size(), 1u);
  EXPECT_FALSE(muted.object().inChildren<engine::AudioSource>());

  const auto speaker = loud.object().inChildren<engine::AudioSource>();
  ASSERT_TRUE(speaker && speaker->sound());
  EXPECT_NEAR(speaker->sound()->length(), 2, 0.1);
  int16_t loudest = 0, sample = 0;
  for (size_t at = 10'000; at < 12'000; at += sizeof sample) {
    std::memcpy(&sample, &speaker->sound()->file.data()[at], sizeof sample);
    loudest = std::max(loudest, sample);
  }
  EXPECT_GT(loudest, 8000);
  pass(1);
  EXPECT_NEAR(speaker->time(), 1, 0.15);
  loud.Reset();
  pass(0.2);
  EXPECT_NEAR(speaker->time(), 0.2, 0.15);
  loud.PauseVideo();
  pass(0.2);
  EXPECT_FALSE(speaker->playing());
}

TEST_F(Movies, TheSkipPointIsToldOnceWhetherTappedOrReached) {
  allowFlaw("ingame_my_turn");  // it has no sound by its name
  const MovieTextureEx::MovieInfo movie{film("ingame_my_turn"), "ingame_my_turn"};  // skipped to 0.5 s
  for (const bool taps : {true, false}) {
    int skips = 0, ends = 0;
    screen().LoadMovieList({movie}, [&] { ++ends; }, [&] { ++skips; });
    screen().PlayMovieList();
    pass(0.2);
    if (taps) {
      engine::Input::get().touch(0, {640, 360}, engine::TouchPhase::began);
      frame();
      engine::Input::get().touch(0, {640, 360}, engine::TouchPhase::ended);
      frame();
    }
    EXPECT_EQ(skips, taps ? 1 : 0);
    waitUntil([&] { return ends == 1; }, taps ? 1.7 : 2.2);
    EXPECT_EQ(skips, 1);
  }
}

TEST_F(Movies, AFetchedListPassesOverWhatIsMissingAndLeavesNoFiles) {
  serve("google_splash.mp4");
  servers().replace("/videos/gone.mp4", [](const WebRequest&) { return WebReply{.status = 404}; });
  const std::string root = servers().address() + "/videos";
  int ends = 0;
  screen().LoadFromCacheOrDownload(
      {{root, "gone.mp4"}, {root, "google_splash.mp4"}}, [] { screen().PlayMovieList(); }, [&] { ++ends; });
  waitUntil([] { return screen().isPlaying(); });
  pass(0.2);
  tapAt({640, 360});
  EXPECT_EQ(ends, 1);
  screen().PlayVideoClip({"Nowhere", "clip.mp4"}, [&] { ++ends; });
  EXPECT_EQ(ends, 2);
  MobileMovieManager::Release();
  frame();
  EXPECT_TRUE(FileUtilEx::List("Movies").empty());
}

}  // namespace
