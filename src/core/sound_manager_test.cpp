/*
 * Drives the sound manager through its static methods and reads the result from the two audio
 * sources behind it: what is playing, how loud and at which position. Fades, delays and changes of
 * music advance only with the frames of the fixture's world, so a test calls pass() between a
 * command and its later effect. The expected moments follow from the length of a bar, which is
 * read from the music itself.
 */
#include "core/sound_manager.h"

#include <gtest/gtest.h>

#include "core/resource_manager.h"
#include "engine/assets.h"
#include "engine/settings.h"
#include "engine/world.h"

namespace {

struct SoundManagerTest : testing::Test {
  engine::World world;
  // Has to stay below `world`: members are initialized in the order of their declaration, and this
  // line already asks for an object and its component.
  engine::AudioSource& music = SoundManager::GetSound(true).object().getOrAdd<engine::AudioSource>();
  engine::AudioSource& effects = SoundManager::GetSound(false).object().getOrAdd<engine::AudioSource>();

  // Runs whole frames of 0.05 s, so it may overshoot by about one frame: 0.12 takes three frames,
  // 0.15 s. Checks of times leave room for that.
  void pass(float seconds) {
    for (float t = 0; t < seconds; t += 0.05f) world.frame(0.05);
  }
  std::string playing() const { return music.playing() ? music.sound()->name : "silence"; }
};

TEST_F(SoundManagerTest, ChangesMusic) {
  SoundManager::SimplePlay("BGM_Lobby", true);
  EXPECT_EQ(playing(), "BGM_Lobby");
  EXPECT_FLOAT_EQ(music.volume(), 0.6f);
  // The folder may be given or left out; the sound has its bare name either way.
  SoundManager::SimplePlay("Sound/BGM_Title", true);
  EXPECT_EQ(playing(), "BGM_Title");
  SoundManager::SimplePlay("BGM_Lobby", true);
  // A name without a sound leaves the running music alone.
  SoundManager::SimplePlay("BGM_nowhere", true);
  EXPECT_EQ(playing(), "BGM_Lobby");

  pass(1);
  SoundManager::SimplePlay("BGM_Lobby", true);
  EXPECT_GT(music.time(), 0.5f) << "it plays on";

  const float bar = std::stof(std::string(music.sound()->comment("BAR")));
  // std::remainder gives the signed distance to the nearest multiple, so a length slightly below a
  // whole number of bars also counts as near 0. With std::fmod it would be almost a full bar.
  EXPECT_NEAR(std::remainder(music.sound()->length(), bar), 0, 0.001f);
  SoundManager::Play({.soundName = "Sound/BGM_Title", .isBGM = true, .isFadeOut = true});
  // Stops 0.25 s before the end of a bar. With a bar of 2 s and the music at 1.1 s it passes 2 -
  // 1.35 = 0.65 s, up to 1.75 s.
  pass(bar - std::fmod(music.time() + 0.25f, bar));
  EXPECT_EQ(playing(), "BGM_Lobby");
  // By now the old music is on its way down from 0.6; the wide tolerance allows for the steps of
  // the frames.
  EXPECT_NEAR(music.volume(), 0.3f, 0.15f);
  pass(0.3f);
  EXPECT_EQ(playing(), "BGM_Title") << "it begins where a bar ends";
  EXPECT_NEAR(music.time(), 0, 0.11f);
  pass(0.7f);
  EXPECT_EQ(playing(), "BGM_Title");
  EXPECT_FLOAT_EQ(music.volume(), 0.6f);

  SoundManager::Play({.soundName = "Sound/BGM_Lobby", .isBGM = true, .isNext = true});
  EXPECT_EQ(playing(), "BGM_Title");
  pass(music.sound()->length() + 0.1f);
  EXPECT_EQ(playing(), "BGM_Lobby");

  SoundManager::Play({.soundName = "Sound/BGM_Title", .isBGM = true, .isFadeOut = true});
  // Asking for the music that still plays cancels the pending change. The wait of a bar and a
  // second is longer than the change could have taken.
  SoundManager::SimplePlay("BGM_Lobby", true);
  pass(bar + 1);
  EXPECT_EQ(playing(), "BGM_Lobby") << "the change was called off";

  SoundManager::Play({.soundName = "Sound/BGM_Title", .isBGM = true, .isFadeOut = true});
  // Stopping must also drop the pending change, or the title music would begin during the next two
  // seconds.
  SoundManager::StopBGM();
  pass(2);
  EXPECT_EQ(playing(), "silence");
}

TEST_F(SoundManagerTest, PlaysSilentlyWhatIsSwitchedOff) {
  engine::settings::setInt("BGM_INDEX", 0);
  engine::settings::setInt("SoundSet", 1);
  SoundManager::CheckPlayerPrefs();
  SoundManager::PlayEffectLoopSound("FX_Timer");
  SoundManager::Play({.soundName = "Sound/BGM_Title", .isBGM = true, .isFadeOut = true});
  pass(1);
  const auto loop = world.find("ControllerBase/SoundManagerContainer/FX_Timer")->get<engine::AudioSource>();
  EXPECT_EQ(playing(), "BGM_Title");
  // What is switched off plays on at volume 0 instead of stopping, so switching it on only has to
  // raise the volume.
  EXPECT_EQ(music.volume() + effects.volume() + loop->volume(), 0);
  EXPECT_TRUE(loop->playing());

  SoundManager::SetMuteEffectSound(false);
  EXPECT_FLOAT_EQ(loop->volume(), 1);
  SoundManager::SetMuteBGM(false);
  EXPECT_FLOAT_EQ(music.volume(), 0.6f) << "no louder than any other music";
  SoundManager::ClearEffectSound();
  // The handle turns empty only once the object is gone, which takes a frame.
  pass(0.1f);
  EXPECT_FALSE(loop);
}

TEST_F(SoundManagerTest, WhatWasToBeHeardLaterIsClearedToo) {
  // The round without clearing proves that the delayed sound does come after 0.5 s; without it the
  // other round would prove nothing.
  for (const bool clears : {false, true}) {
    SoundManager::Play({.soundName = "Sound/FX_Btn_Click", .waitSecond = 0.5f});
    if (clears) SoundManager::ClearEffectSound();
    pass(1);
    EXPECT_EQ(SoundManager::GetSound(false).GetCurrentAudioClip() == nullptr, clears);
    SoundManager::ClearEffectSound();
  }
}

TEST_F(SoundManagerTest, SpeaksThePlayersLanguage) {
  using Language = ResourceManager::LANGUAGE_TYPE;
  for (const auto& [language, folder] :
       {std::pair(Language::LT_THAI, "Sound_en/"), {Language::LT_KOREAN, "Sound_local/"}}) {
    ResourceManager::SetLangType(language);
    SoundManager::PlayEffect("Voice_Ingame_Gameover");
    const auto heard = SoundManager::GetSound(false).GetCurrentAudioClip();
    // Checked on its own, because two missing sounds would compare as equal below.
    EXPECT_NE(heard, nullptr) << folder;
    EXPECT_EQ(heard, engine::assets::sound(folder + std::string("Voice_Ingame_Gameover")));
    SoundManager::ClearEffectSound();
    pass(5);
  }
}

TEST_F(SoundManagerTest, VoicesLieOnlyInTheFoldersOfLanguages) {
  const std::vector<std::string> sounds = engine::assets::list("Sound", "ogg");
  // An empty list would let the loop pass without checking a single path.
  EXPECT_FALSE(sounds.empty());
  for (const std::string& path : sounds)
    EXPECT_EQ(path.find("Voice_"), path.npos) << path << " is never heard";
}

}  // namespace
