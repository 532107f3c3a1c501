// Everything that is heard: one piece of music at a time, and any number of effects, some of which play until
// they are stopped. Sounds that the player has switched off go on silently.
//
//   SoundManager::PlayEffect("FX_Btn_Click");
//   SoundManager::Play({.soundName = "Sound/BGM_Lobby", .isBGM = true, .isFadeOut = true});
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/audio.h"

struct SoundInfo {
  std::string soundName;  // its whole path: "Sound/BGM_Lobby"
  float fadeDuration = 0.5f;
  bool isBGM = false;
  bool isFadeOut = false;  // music changes by fading, at the end of a bar
  bool isNext = false;     // waits for the whole length of what plays now, however far that is
  float waitSecond = 0;    // effects: starts after so many seconds
  float volume = 1;        // effects: 0 to 1
  float pitch = 1;         // effects: 2 is an octave higher
};

namespace util {
// Looks for the path, then for the same path below "Additional/". Writes a line to the log when neither
// exists.
engine::SoundPtr GetSoundResourceObject(std::string_view path);
}  // namespace util

inline constexpr float musicVolume = 0.6f;  // effects are as loud as their files

// Plays either music or effects.
class Sound : public engine::Component {
 public:
  void Play(const SoundInfo& info);
  void Stop();
  void Clear();  // also forgets the sounds it has used
  void Pause() { source_->pause(); }
  void Resume() { source_->play(); }
  void Mute(bool on);
  void SetVolume(float volume);  // does nothing while the sound is muted

  const SoundInfo& LastInfo() const { return info_; }
  const engine::SoundPtr& GetCurrentAudioClip() const { return currentSound_; }

  void created() override;

 private:
  void playMusic();
  void startMusic(const engine::SoundPtr& sound, float volume);
  void playEffect(const SoundInfo& info);
  float secondsToBar() const;
  engine::Routine fade();
  engine::Routine playNextMusic(engine::SoundPtr sound);
  engine::Routine playNextEffect(SoundInfo info);

  engine::Ref<engine::AudioSource> source_;
  SoundInfo info_;
  engine::SoundPtr currentSound_;
  std::map<std::string, engine::SoundPtr, std::less<>> effects_;
  bool muted_ = false;
};

class SoundManager : public engine::Component {
 public:
  static SoundManager& instance();

  static void Play(SoundInfo info);
  static void PlayEffect(std::string_view name);  // "FX_Btn_Click" of the folder Sound
  static void SimplePlay(std::string_view soundName, bool isBgm);
  static void PlayLobbyBGM();  // the music that the player chose for the lobby

  static void StopBGM();
  static void StopEffect() { GetSound(false).Stop(); }
  static void PauseBGM() { GetSound(true).Pause(); }
  static void ResumeBGM() { GetSound(true).Resume(); }
  static void SetVolume(float volume, bool isBGM) { GetSound(isBGM).SetVolume(volume); }
  static Sound& GetSound(bool isBGM) { return isBGM ? *instance().bgm_ : *instance().effect_; }

  static void PlayEffectLoopSound(std::string_view name);
  static void StopEffectLoopSound(std::string_view name);
  static void ClearEffectSound();  // ends all effects, the endless ones too

  // --- the player's switches
  static void CheckPlayerPrefs();  // reads the stored settings
  static bool MuteBGM() { return instance().muteBGM_; }
  static void SetMuteBGM(bool on);
  static bool MuteEffectSound() { return instance().muteEffect_; }
  static void SetMuteEffectSound(bool on);

  // --- music loaded ahead
  static engine::SoundPtr PreLoadAudioClip(std::string_view path);
  static engine::SoundPtr GetPreLoadAudioClip(std::string_view path);  // null if it was not loaded before
  static void DeletePreLoadSound(std::string_view path);

  void created() override;

 private:
  engine::Ref<Sound> bgm_, effect_;
  std::map<std::string, engine::Ref<engine::AudioSource>, std::less<>> loops_;
  std::map<std::string, engine::SoundPtr, std::less<>> preloaded_;  // null for sounds that were not found
  bool muteBGM_ = false, muteEffect_ = false;
};
