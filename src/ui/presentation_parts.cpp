#include "ui/presentation_parts.h"

#include "app/story_flow.h"
#include "core/localised_sprites.h"
#include "core/resource_manager.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/world.h"
#include "text/string_manager.h"
#include "ui/template_parts.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

namespace {

const engine::ComponentClass<FlipSpriteActivator> registeredFlip{"FlipSpriteActivator"};
const engine::ComponentClass<ResizeByLabel> registeredResize{"ResizeByLabel"};
const engine::ComponentClass<Rotate> registeredRotate{"Rotate"};
const engine::ComponentClass<StorySceneAniPlayer> registeredStory{"StorySceneAniPlayer"};
const engine::ComponentClass<LocalizeUI> registeredLocalize{"LocalizeUI"};
const engine::ComponentClass<SpriteLocalUI> registeredSprite{"SpriteLocalUI"};

}  // namespace

void FlipSpriteActivator::update() {
  if (Flip_Active == current_active_) return;
  current_active_ = Flip_Active;
  for (const auto& root : engine::World::current().roots())
    if (root->active())
      for (const auto& sprite : root->allInChildren<FlipSprite>(true)) sprite->Flip(Flip_Active);
}

void ResizeByLabel::fields(engine::FieldVisitor& f) {
  f("_baseWidth", _baseWidth);
  f("_baseHight", _baseHight);
  f("_baseLabel", _baseLabel);
}

void ResizeByLabel::started() {
  int width = 0, height = 0;
  for (const auto& label : _baseLabel) {
    if (!label) continue;
    width = std::max(width, label->width());
    height = std::max(height, label->height());
  }
  widget::Widget& frame = *object().get<widget::Widget>();
  frame.setSize(frame.width() + std::max(width - _baseWidth, 0),
                frame.height() + std::max(height - _baseHight, 0));
}

void Rotate::update() {
  using engine::Rotation;
  const float degrees = _speed * engine::World::current().time.frame;
  if (_type == TYPE::X)
    object().setRotation(object().rotation() * Rotation::axis({1, 0, 0}, degrees));
  else if (_type == TYPE::Y)
    object().setWorldRotation(Rotation::axis({0, 1, 0}, degrees) * object().worldRotation());
  else if (_type == TYPE::Z)
    object().setWorldRotation(Rotation::axis({0, 0, 1}, degrees) * object().worldRotation());
}

void StorySceneAniPlayer::enabled() { restart(Co_Play(), "Co_Play"); }

void StorySceneAniPlayer::disabled() { object().destroy(); }

engine::Routine StorySceneAniPlayer::Co_Play() {
  const engine::Ref<engine::ClipPlayer> player = object().get<engine::ClipPlayer>();
  std::vector<engine::Ref<engine::ClipState>> clips;
  if (player)
    clips = player->states();
  else
    engine::logError(object().path() + " has no clips to play");
  for (const auto& clip : clips)
    if (clip) co_await player->run(clip->name);
  storyFlow.MoveNext(true);
  object().destroy();
}

void LocalizeUI::created() {
  if (const auto sprite = object().get<widget::Sprite>()) {
    const std::string atlas = "Atlas_" + std::string(pictureLanguage()) + "/" + sprite->atlas();
    if (engine::assets::exists(atlas)) sprite->setAtlas(atlas);
  }
  if (const auto picture = object().get<widget::Texture>()) {
    const std::string& path = picture->path();
    const std::string own = std::string(IconTexts::SpriteLocal()) + "/" + path.substr(path.rfind('/') + 1);
    if (!path.empty() && engine::assets::exists(own)) picture->setPath(own);
  }
  destroy();
}

void SpriteLocalUI::created() {
  const auto sprite = object().get<widget::Sprite>();
  if (!sprite) return;
  sprite->setName(strName + "_" + std::string(util::GetResourceLanguage()));
  sprite->useNativeSize();
}
