#include "ui/parts/clip_parts.h"

#include "core/sound_manager.h"
#include "engine/log.h"
#include "ui/find.h"

using namespace engine;

namespace {

const ComponentClass<UIStoryScene_1> story{"UIStoryScene_1"};
const ComponentClass<AttachSound> attachSound{"AttachSound"};
const ComponentClass<AnimationAttatchSound> clipSound{"AnimationAttatchSound"};

Routine playLater(AttachSound::AttachSoundData sound) {
  co_await seconds(sound._delayTime);
  SoundManager::PlayEffect(sound._soundClip);
}

}  // namespace

void UIStoryScene_1::Initialize() {
  clips_ = util::GetComponent<ClipPlayer>(object(), "Camera/img_panel/update_animation");
}

float UIStoryScene_1::EndTime() const {
  float sum = 0;
  if (clips_)
    for (const Ref<ClipState>& state : clips_->states()) sum += state->length();
  return sum;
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
