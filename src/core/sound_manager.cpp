#include "core/sound_manager.h"

#include "core/effect_sounds.h"
#include "core/language.h"
#include "core/lobby_music.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/singleton_obj.h"
#include "engine/assets.h"
#include "engine/audio_device.h"
#include "engine/flag_text.h"
#include "engine/log.h"

namespace {

const engine::ComponentClass<Sound> registeredSound{"Sound"};
const engine::ComponentClass<SoundManager> registered{"SoundManager"};

constexpr float secondsBeforeEnd = 0.2f;
constexpr std::string_view folder = "Sound/";

// Voices speak the player's language.
void chooseVoice(std::string& path) {
  const size_t start = path.find(folder);
  if (path.find("Voice_") == path.npos || start == path.npos) return;
  const std::string_view voices = Language::ofArt().voices, code = voices == "kr" ? "local" : voices;
  path.replace(start, folder.size(), "Sound_" + std::string(code) + "/");
}

// Music becomes quieter while these sounds play: voices and rewards.
bool isInFront(std::string_view path, const engine::SoundPtr& sound) {
  return path.find("Voice_") != path.npos || (sound != nullptr && sound->comment("LEVEL") == "reward");
}

// Decodes the music in advance, because a minute of it takes so long that there would be silence first.
void prepare(const engine::SoundPtr& music) {
  engine::AudioDevice* device = engine::AudioDevice::current();
  if (device != nullptr && music != nullptr) device->samples(music);
}

}  // namespace

std::string soundPath(std::string_view name) {
  return name.starts_with(folder) ? std::string(name) : std::string(folder).append(name);
}

engine::SoundPtr util::GetSoundResourceObject(std::string_view path) {
  if (!ResourceManager::Has(path)) MLog::Log("[GetSoundResourceObject] sound null path " + std::string(path));
  return engine::assets::sound(path);  // the store also looks below "Additional/", and notes what is missing
}

void Sound::created() { source_ = &object().getOrAdd<engine::AudioSource>(); }

// Silent while it is muted, and afterwards as loud as usual, whatever `SetVolume` has set before.
void Sound::Mute(bool on) {
  muted_ = on;
  source_->setVolume(on ? 0 : info_.isBGM ? musicVolume : 1);
}

void Sound::SetVolume(float volume) {
  if (!muted_) source_->setVolume(volume);
}

void Sound::Play(const SoundInfo& info) {
  info_ = info;
  if (info.isBGM)
    playMusic();
  else if (info.isNext || info.waitSecond > 0)
    start(playNextEffect(info), "PlayNextSound");
  else
    playEffect(info);
}

void Sound::Stop() {
  currentSound_ = nullptr;
  source_->stop();
  stopAll();
}

void Sound::Clear() {
  stopAll();
  if (std::exchange(currentSound_, nullptr) != nullptr) source_->stop();
  info_ = {};
  effects_.clear();
}

// Begins other music. A change of music that is still under way is cancelled.
void Sound::playMusic() {
  stopAll();
  source_->loop = true;
  source_->playAutomatically = true;
  source_->place = engine::Mixer::Place::back;
  SetVolume(musicVolume);
  if (currentSound_ != nullptr && info_.soundName.ends_with("/" + currentSound_->name)) return;
  if (!info_.isNext && info_.isFadeOut) {
    start(fade());
    return;
  }
  const engine::SoundPtr sound = SoundManager::PreLoadAudioClip(info_.soundName);
  if (!info_.isNext)
    startMusic(sound, musicVolume);
  else if (sound != nullptr)
    start(playNextMusic(sound));
  else
    MLog::Log("PlayBGM targetSound null");
}

void Sound::startMusic(const engine::SoundPtr& sound, float volume) {
  source_->stop();
  currentSound_ = sound;
  source_->setSound(sound);
  SetVolume(volume);
  source_->play();
}

engine::Routine Sound::playNextMusic(engine::SoundPtr sound) {
  prepare(sound);
  if (currentSound_ != nullptr) {
    const float length = currentSound_->length();
    // Music loops, so it has to be stopped shortly before its end, or its first note would be heard again.
    const float early = info_.isFadeOut ? 0 : std::min(length, secondsBeforeEnd);
    co_await engine::realSeconds(length - early);  // real seconds, so that slow frames don't delay it
    if (info_.isFadeOut) co_return co_await fade();
    source_->stop();
    co_await engine::realSeconds(early);
  }
  startMusic(sound, musicVolume);
}

// Seconds until the present music may begin to fade, so that the fade ends with one of its bars.
float Sound::secondsToBar() const {
  const std::string bar(currentSound_ == nullptr ? "" : currentSound_->comment("BAR"));
  const float length = std::strtof(bar.c_str(), nullptr);
  const bool isBar = length > 0 && length <= currentSound_->length();
  if (!isBar || muted_ || !source_->playing()) return 0;
  return length - std::fmod(source_->time() + info_.fadeDuration, length);
}

engine::Routine Sound::fade() {
  const auto sweep = [](Sound& sound, float from, float to) -> engine::Routine {
    for (float part = 0; part < 1 && !sound.muted_;) {
      const float duration = std::max(sound.info_.fadeDuration, 0.001f);
      part = std::min(part + engine::World::current().time.frame / duration, 1.f);
      sound.SetVolume(from + (to - from) * part);
      co_await engine::nextFrame();
    }
  };
  const engine::SoundPtr next = SoundManager::PreLoadAudioClip(info_.soundName);
  prepare(next);
  if (const float wait = secondsToBar(); wait > 0) co_await engine::realSeconds(wait);
  if (currentSound_ != nullptr) co_await sweep(*this, musicVolume, 0);
  startMusic(next, 0);
  co_await sweep(*this, 0, musicVolume);
}

engine::Routine Sound::playNextEffect(SoundInfo info) {
  if (info.isNext) {
    const engine::SoundPtr before = currentSound_ != nullptr ? currentSound_ : source_->sound();
    if (before != nullptr) co_await engine::seconds(before->length());
  }
  co_await engine::seconds(info.waitSecond);
  playEffect(info);
}

void Sound::playEffect(const SoundInfo& info) {
  const std::string& path = info.soundName;
  auto found = effects_.find(path);
  if (found == effects_.end())
    if (engine::SoundPtr sound = util::GetSoundResourceObject(path))
      found = effects_.emplace(path, std::move(sound)).first;
  currentSound_ = found == effects_.end() ? nullptr : found->second;
  source_->playOnce(
      currentSound_, info.volume, info.pitch,
      isInFront(path, currentSound_) ? engine::Mixer::Place::front : engine::Mixer::Place::middle);
}

SoundManager& SoundManager::instance() {
  static engine::Ref<SoundManager> one;
  if (!one) one = &engine::Object::create("SoundManagerContainer", &ControllerBase()).add<SoundManager>();
  return *one;
}

void SoundManager::created() {
  bgm_ = &engine::Object::create("BGM", &object()).add<Sound>();
  effect_ = &engine::Object::create("EffectSound", &object()).add<Sound>();
}

void SoundManager::Play(SoundInfo info) {
  SoundManager& self = instance();
  if (!info.isBGM) {
    chooseVoice(info.soundName);
    self.effect_->Mute(self.muteEffect_);
    return self.effect_->Play(info);
  }
  const bool same =
      self.bgm_->GetCurrentAudioClip() != nullptr && self.bgm_->LastInfo().soundName == info.soundName;
  const bool plays = !same && ResourceManager::Has(info.soundName);
  engine::log("[BGM] Play name" + info.soundName + " play:" + engine::flagText(plays) + " muteBGM:" +
              engine::flagText(self.muteBGM_) + " muteEffect:" + engine::flagText(self.muteEffect_));
  if (plays) self.bgm_->Play(info);
}

void SoundManager::PlayEffect(std::string_view name) { Play({.soundName = soundPath(name)}); }

void SoundManager::SimplePlay(std::string_view soundName, bool isBgm) {
  const bool isWholePath = soundName.find("intro_") != soundName.npos;
  Play({.soundName = isWholePath ? std::string(soundName) : soundPath(soundName), .isBGM = isBgm});
}

void SoundManager::PlayLobbyBGM() {
  const int index = options::lobbyMusic;
  if (index < 1) return;
  Play({.soundName = lobbyMusicPath(index).value_or("Sound/BGM_Lobby"), .isBGM = true, .isFadeOut = true});
}

void SoundManager::StopBGM() {
  Sound& bgm = GetSound(true);
  DeletePreLoadSound(bgm.LastInfo().soundName);
  bgm.Stop();
}

void SoundManager::PlayEffectLoopSound(std::string_view name) {
  SoundManager& self = instance();
  engine::Ref<engine::AudioSource>& source = self.loops_[std::string(name)];
  if (!source) {
    source = &engine::Object::create(name, &self.object()).add<engine::AudioSource>();
    source->loop = true;
    source->setSound(util::GetSoundResourceObject(soundPath(name)));
  }
  source->setVolume(self.muteEffect_ ? 0 : 1);
  source->play();
}

void SoundManager::StopEffectLoopSound(std::string_view name) {
  const auto& loops = instance().loops_;
  if (const auto found = loops.find(name); found != loops.end() && found->second) found->second->stop();
}

void SoundManager::ClearEffectSound() {
  SoundManager& self = instance();
  self.effect_->Clear();
  for (const auto& [name, source] : std::exchange(self.loops_, {}))
    if (source) source->object().destroy();
}

void SoundManager::CheckPlayerPrefs() {
  const int music = options::lobbyMusic;
  MLog::Log("BGMSet:" + std::to_string(music));
  SetMuteBGM(music == 0);
  SetMuteEffectSound(options::effectsMuted);
}

void SoundManager::SetMuteBGM(bool on) {
  instance().muteBGM_ = on;
  instance().bgm_->Mute(on);
}

void SoundManager::SetMuteEffectSound(bool on) {
  SoundManager& self = instance();
  self.muteEffect_ = on;
  self.effect_->Mute(on);
  for (const auto& [name, source] : self.loops_)
    if (source) source->setVolume(on ? 0 : 1);
}

engine::SoundPtr SoundManager::PreLoadAudioClip(std::string_view path) {
  auto& all = instance().preloaded_;
  const auto found = all.find(path);
  return found != all.end() ? found->second
                            : all.emplace(path, util::GetSoundResourceObject(path)).first->second;
}

engine::SoundPtr SoundManager::GetPreLoadAudioClip(std::string_view path) {
  const auto& all = instance().preloaded_;
  const auto found = all.find(path);
  return found != all.end() ? found->second : nullptr;
}

void SoundManager::DeletePreLoadSound(std::string_view path) {
  auto& all = instance().preloaded_;
  if (const auto found = all.find(path); found != all.end()) all.erase(found);
}
