#include "ui/parts/clip_parts.h"

#include "core/sound_manager.h"
#include "data/settings/mode_settings.h"
#include "engine/log.h"
#include "ui/find.h"

using namespace engine;

namespace {

// A clip event that calls a callback of its component. A Method can only be made from a member function, so
// it gets any one first, and then a call of its own.
template <class T>
Method relay(std::string_view event, std::function<void()> T::* callback) {
  Method method(event, &Component::stopAll);
  method.call = [callback](Component& self, const Argument&) {
    if (const auto tell = static_cast<T&>(self).*callback) tell();
    return Routine();
  };
  return method;
}

using Events = CommonAniEventHandler;
const ComponentClass<Events> events{
    "CommonAniEventHandler",
    {relay("OnEvnet1", &Events::_cbEvent1), relay("OnEvnet2", &Events::_cbEvent2),
     relay("OnEvnet3", &Events::_cbEvent3), relay("OnEvnet4", &Events::_cbEvent4),
     relay("OnEvnet5", &Events::_cbEvent5)}};
const ComponentClass<LockIconAniEventHandler> lockIcon{
    "LockIconAniEventHandler",
    {relay("OnEventCharacterScaleMax", &LockIconAniEventHandler::_cbCharacterScaleMax)}};
const ComponentClass<AniControlSequence> sequence{"AniControlSequence"};
const ComponentClass<UIStoryScene_1> story{"UIStoryScene_1"};
const ComponentClass<AttachSound> attachSound{"AttachSound"};
const ComponentClass<AnimationAttatchSound> clipSound{"AnimationAttatchSound"};

Ref<ClipState> playingOn(const Ref<ClipPlayer>& ani) {
  if (ani)
    for (const Ref<ClipState>& state : ani->states())
      if (state->enabled) return state;
  return {};
}

Routine playLater(AttachSound::AttachSoundData sound) {
  co_await seconds(sound._delayTime);
  SoundManager::PlayEffect(sound._soundClip);
}

}  // namespace

void AniControlSequence::Play() {
  Stop();
  Initialize();
  if (const auto player = object().get<ClipPlayer>())
    for (const std::string& clip : _arrAnimation) player->queue(clip);
}

void AniControlSequence::Stop() {
  if (const auto player = object().get<ClipPlayer>()) player->stop();
}

void AniControlSequence::ActiveAndPlay() {
  object().setActive(true);
  playsNext_ = true;
}

void AniControlSequence::update() {
  if (std::exchange(playsNext_, false)) Play();
}

void UIStoryScene_1::Initialize() {
  clips_ = util::GetComponent<ClipPlayer>(object(), "Camera/img_panel/update_animation");
}

float UIStoryScene_1::EndTime() const {
  float sum = 0;
  if (clips_)
    for (const Ref<ClipState>& state : clips_->states()) sum += state->length();
  return sum;
}

void AnimationSkipController::AddSkipEvent(const Ref<ClipPlayer>& ani, const std::string& clipName) {
  if (!ani || !ani->has(clipName) || !AnimationSkipSo::of(clipName)) return;
  for (auto& [known, clips] : skippedAnimations_)
    if (known == ani) return void(clips.insert(clipName));
  skippedAnimations_.push_back({ani, {clipName}});
}

void AnimationSkipController::Start() {
  Stop();
  watcher_ = startFree(watch());
}

void AnimationSkipController::Stop() { std::exchange(watcher_, {}).end(); }

void AnimationSkipController::CurrentAnimationSkip(const Ref<ClipPlayer>& ani) {
  const Ref<ClipState> state = playingOn(ani);
  if (const auto* skip = state ? AnimationSkipSo::of(state->name) : nullptr)
    state->time = std::max(state->time, skip->SkipTime);
}

Routine AnimationSkipController::watch() {
  for (;; co_await nextFrame())
    for (const auto& [ani, clips] : skippedAnimations_) {
      const Ref<ClipState> state = playingOn(ani);
      const auto* skip = state && clips.contains(state->name) ? AnimationSkipSo::of(state->name) : nullptr;
      if (!skip || state->time < skip->SkipTime) continue;
      if (const auto tell = passedSkip_) tell(std::string(state->name));
      co_return;
    }
}

void AttachSound::enabled() {
  for (const AttachSoundData& sound : _soundDatas)
    if (!sound._soundClip.empty()) start(playLater(sound));
}

void AnimationAttatchSound::enabled() {
  for (auto& sound : _soundDatas) sound._state = {};
  ani_ = object().get<ClipPlayer>();
  if (!ani_) logErrorOnce(object().path() + " has sounds, but no clips");
}

void AnimationAttatchSound::update() {
  using enum AnimationAttachSoundData::STATE;
  if (!ani_) return;
  for (auto& sound : _soundDatas) {
    const bool playing = ani_->playing(sound._animationClip);
    if (sound._state == STOP && playing) {
      sound._state = START;
      engine::log("Update:PlaySound");
      if (!sound._soundClip.empty()) SoundManager::PlayEffect(sound._soundClip);
    } else if (sound._state != STOP) {
      sound._state = playing || sound._state == START ? PLAY : STOP;
    }
  }
}
