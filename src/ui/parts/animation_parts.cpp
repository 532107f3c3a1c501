#include "ui/parts/animation_parts.h"

#include <ranges>

#include "core/sound_manager.h"
#include "engine/broker.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/random.h"
#include "engine/tween.h"
#include "widgets/panel.h"

using namespace engine;

namespace {

struct sound_main : play_sound {};

const ComponentClass<play_sound> sound{"play_sound",
                                       {{"Play", &play_sound::Play},
                                        {"PlayByCall", &play_sound::Play},
                                        {"PlayInExclude", &play_sound::PlayInExclude}}};
const ComponentClass<sound_main, play_sound> mainSound{"sound_main"};
const ComponentClass<RandomAnimationSelector> selector{
    "RandomAnimationSelector", {{"PlayRandomAnimation", &RandomAnimationSelector::PlayRandomAnimation}}};
const ComponentClass<SubAnimationPlayer> subPlayer{
    "SubAnimationPlayer", {{"PlayObjectAnimation", &SubAnimationPlayer::PlayObjectAnimation}}};
const ComponentClass<UIFadeController> fader{
    "UIFadeController", {{"FadeIn", &UIFadeController::FadeIn}, {"FadeOut", &UIFadeController::FadeOut}}};

}  // namespace

void play_sound::Play(std::string name) {
  if (!name.empty()) SoundManager::Play({.soundName = "Sound/" + name});
}

void play_sound::PlayInExclude(std::string name) {
  if (!name.empty()) SoundManager::Play({.soundName = "ExcludeAssetBundle/Sound/" + name});
}

void RandomAnimationSelector::PlayRandomAnimation(int elementIndex) {
  if (_randomAnimationList.empty()) return log("randomAnimationList null");
  const auto clips = object().get<ClipPlayer>();
  if (!clips) return;
  std::vector<std::string> names;
  for (const auto listed : std::views::split(_randomAnimationList, '|')) {
    std::string name(listed.begin(), listed.end());
    if (clips->has(name))
      names.push_back(std::move(name));
    else
      log(name + " not exist");
  }
  const int count = static_cast<int>(names.size());
  if (elementIndex == -1 && count > 0) elementIndex = random::range(0, count);
  if (elementIndex >= 0 && elementIndex < count) clips->queue(names[elementIndex]);
}

void SubAnimationPlayer::PlayObjectAnimation(std::string animationName) {
  if (objAnimation) objAnimation->play(animationName);
}

void UIFadeController::created() {
  Broker::common().listen<MessageFade>(*this, [this](const MessageFade& message) {
    if (message.EMessage == EMessage && message.EFade != EFades::None)
      fadeTo(message.EFade == EFades::FadeIn ? 1 : 0);
  });
}

void UIFadeController::fadeTo(float alpha) {
  const auto panel = EType == ETypes::Panel ? object().get<widget::Panel>() : nullptr;
  if (!panel) return;
  fading_.end();
  fading_ = Tween::value(panel->alpha(), alpha, Duration,
                         [panel](float now) {
                           if (panel) panel->setAlpha(now);
                         })
                .ease(Ease::inOutSine)
                .start();
}
