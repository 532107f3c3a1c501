/*
 * Tints and outlines sprites, and sizes, orders, places and removes particle systems, in
 * components that the engine drives through its callbacks. Those based on ParticleGroup share its
 * way of finding particle systems: one search, whose result is kept and cleared of destroyed
 * entries at each use. Shader values go from fields into the renderer's material, so the material
 * has to be in place before update() can pass them on. ParticleGaugeMatcher starts its work when
 * Initialize() is called from outside.
 */
#include "ui/parts/effect_parts.h"

#include "app/game_global.h"
#include "engine/random.h"
#include "engine/sprite_renderer.h"
#include "ui/parts/screen_shape.h"
#include "widgets/panel.h"

using namespace engine;

namespace {
const ComponentClass<TeamSpriteTint> tint{"TeamSpriteTint"};
const ComponentClass<SimpleSpriteOutline> outlines{"SimpleSpriteOutline"};
const ComponentClass<ParticlePanelQueueSync> queueSync{"ParticlePanelQueueSync"};
const ComponentClass<ParticleSystemAutoDeactive> autoDeactive{"ParticleSystemAutoDeactive"};
const ComponentClass<OnEnablePrticleRenderQueue> queues{"OnEnablePrticleRenderQueue"};
const ComponentClass<ParticleDestroyer> destroyer{"ParticleDestroyer"};
const ComponentClass<ParticleSystemStartSize> startSize{"ParticleSystemStartSize"};
const ComponentClass<ParticleGaugeMatcher> gauge{"ParticleGaugeMatcher"};
const ComponentClass<ParticleScaleAlphaBlended> blended{"ParticleScaleAlphaBlended"};
const ComponentClass<ParticleScaleAlphaAdditive> additive{"ParticleScaleAlphaAdditive"};
const ComponentClass<RandomTransform> randomTransform{"RandomTransform"};
const ComponentClass<RenderQueueController> queueController{"RenderQueueController"};
}  // namespace

void TeamSpriteTint::fields(FieldVisitor& f) {
  f("_Alpha", alpha_);
  f("_HueShift", hueShift_);
  f("_Saturation", saturation_);
  f("_ValueBrightness", valueBrightness_);
  f("_Color", color_);
}

void TeamSpriteTint::created() {
  if (const auto renderer = object().get<Renderer>())
    renderer->setSharedMaterial(Material::make("Sprites/TeamTint"));
  update();
}

void TeamSpriteTint::update() {
  const auto renderer = object().get<Renderer>();
  if (!renderer || !renderer->sharedMaterial()) return;
  Material& material = *renderer->sharedMaterial();
  material.set("_Alpha", 1 - alpha_);  // how far it has faded
  material.set("_HueShift", hueShift_);
  material.set("_Sat", saturation_);
  material.set("_Val", valueBrightness_);
  material.set("_Color", color_);
}

void SimpleSpriteOutline::fields(FieldVisitor& f) {
  f("_Color", color_);
  f("_OutLineSpread", outLineSpread_);
  f("_outlineRoot", _outlineRoot);
}

void SimpleSpriteOutline::started() {
  material_ = Material::make("Custom/SimpleSpriteOutline");
  for (const auto& sprite : object().allInChildren<SpriteRenderer>()) {
    Object& behind = Object::create(sprite->object().name() + "_Outline", &sprite->object());
    behind.setLayer(sprite->object().layer());
    behind.setPosition({0, 0, 1});
    SpriteRenderer& outline = behind.add<SpriteRenderer>();
    // Sprite and flip are copied once. update() passes on colour and spread alone, so a later
    // change of the sprite does not reach its outline.
    outline.setSprite(sprite->sprite());
    outline.flip = sprite->flip;
    outline.setSharedMaterial(material_);
    outlines_.emplace_back(behind);
  }
  update();
}

void SimpleSpriteOutline::update() {
  if (!material_) return;
  material_->set("_Color", color_);
  material_->set("_OutLineSpread", outLineSpread_);
}

void SimpleSpriteOutline::Clear() {
  // Outlines are children of their sprites and may be gone already, hence the check. The list is
  // emptied first, so a later call, such as the one from destroyed(), finds nothing in it.
  for (const Ref<Object>& outline : std::exchange(outlines_, {}))
    if (outline) outline->destroy();
  if (_outlineRoot) _outlineRoot->destroy();
}

void ParticleGroup::collect() {
  if (!systems_) systems_ = object().allInChildren<ParticleSystem>(true);
}

// The result is the member itself, and the next call may shorten it. A loop whose body can lead
// back here has to go over a copy, as switchOff() does.
const std::vector<Ref<ParticleSystem>>& ParticleGroup::systems() {
  collect();
  std::erase_if(*systems_, [](const auto& system) { return !system; });
  return *systems_;
}

void ParticlePanelQueueSync::lateUpdate() {
  if (const auto panel = object().inParents<widget::Panel>())
    for (const auto& system : systems()) system->material().queue = panel->firstQueue();
}

void ParticleSystemAutoDeactive::enabled() {
  // Systems that an earlier run switched off come back on first. The old routine is stopped before
  // the new one starts, so that two do not watch the same list.
  for (const auto& system : systems())
    if (!system->loop) system->object().setActive(true);
  stopAll();
  start(switchOff());
}

Routine ParticleSystemAutoDeactive::switchOff() {
  bool anyAlive = true;
  while (anyAlive) {
    anyAlive = false;
    co_await nextFrame();  // those below begin only after this object was enabled
    for (const auto& system : std::vector(systems())) {
      if (!system || system->loop || !system->object().active()) continue;
      // A system that is switched off in this pass still counts, so one more pass follows, and the
      // routine ends when that finds no active, non-looping system.
      anyAlive = true;
      if (!system->alive()) system->object().setActive(false);
    }
  }
}

void OnEnablePrticleRenderQueue::enabled() {
  int queue = renderQueue;
  // With renderQueue 3000 and three systems, Fixed gives 3000 to all, and HierarchyAdd gives 3000,
  // 3001 and 3002 in list order.
  for (const auto& system : systems()) system->material().queue = mode == EMode::Fixed ? queue : queue++;
}

void ParticleDestroyer::created() {
  const bool inMinigame = global().isIn(GameGlobal::SCENE::SCENE_MINIGAME);
  if (_type == TYPE::ALL || (_type == TYPE::MINIGAME && inMinigame))
    for (const auto& system : object().allInChildren<ParticleSystem>(true)) system->destroy();
}

void ParticleSystemStartSize::Refresh() {
  // The sizes are noted before the first scaling, and repeated calls start from them instead of
  // compounding: size 2 with scale_ 0.5 and factor 0.75 gives 0.75 however often this runs.
  if (!originStartSizes_) {
    originStartSizes_.emplace();
    for (const auto& system : object().allInChildren<ParticleSystem>(true))
      originStartSizes_->emplace_back(system, system->sizeMultiplier);
  }
  if (global().currentScene == _exclude_scene) return;
  // The cap at 1 keeps wide screens from enlarging particles; a 4:3 screen gives (4/3) / (16/9) =
  // 0.75.
  const float factor = std::min(screenRatio() / layoutRatio, 1.f);
  for (const auto& [system, size] : *originStartSizes_)
    if (system) system->sizeMultiplier = factor * size * scale_;
}

void ParticleGaugeMatcher::Initialize() {
  if (!targetGauge || !targetGauge->foreground) return setEnabled(false);
  gaugeSize_ = {float(targetGauge->foreground->width()), float(targetGauge->foreground->height())};
  for (const auto& gauge : {targetGauge, forwardGauge})
    if (gauge) gauge->changed.add([this] { updateShape(); }, this);
  updateShape();
}

// A shape counts in the units of its object, so it follows the screen's scale by itself.
void ParticleGaugeMatcher::updateShape() {
  const auto system = object().get<ParticleSystem>();
  if (!system || !targetGauge) return;
  const float from = forwardGauge ? forwardGauge->value() : 0, to = targetGauge->value();
  system->emits = to > from;
  // From 0.5 to 0.8 on a gauge 200 wide, the shape is 200 * 0.3 = 60 wide. The clamp keeps the
  // width from going negative when the other gauge is ahead.
  system->shapeScale = {gaugeSize_.x * clamp01(to - from), gaugeSize_.y, 1};
  // The middle of the part is (from + to) / 2, less the 0.5 where the object stands: 200 * (0.5 +
  // 0.8 - 1) / 2 = 30 to the right.
  system->shapePosition = {gaugeSize_.x * (from + to - 1) / 2, 0};
}

void ParticleScaleAlphaBlended::created() {
  const auto system = object().get<ParticleSystem>();
  if (!system) return;
  const MaterialPtr material = Material::make(shader());
  if (const MaterialPtr& old = system->sharedMaterial()) {
    material->setTexture(old->texture());
    material->texturePath = old->texturePath;
  }
  system->setSharedMaterial(material);
  update();
}

void ParticleScaleAlphaBlended::update() {
  const auto system = object().get<ParticleSystem>();
  if (!system || !system->sharedMaterial()) return;
  const Vec3 scale = object().worldScale(), place = object().worldPosition();
  system->sharedMaterial()->set("_Scaling", Color{scale.x, scale.y, scale.z, 0});
  system->sharedMaterial()->set("_Center", Color{place.x, place.y, place.z, 0});
}

void RandomTransform::enabled() {
  if (randomList.empty()) return;
  const Vec3 one = randomList[random::range(0, int(randomList.size()))];
  switch (transformType) {
    case TransformType::Position:
      return object().setPosition(one);
    case TransformType::Rotation:
      return object().setAngles(one);
    case TransformType::Scale:
      return object().setScale(one);
  }
}

void RenderQueueController::SetRenderQueue(int queue) {
  // The queue is stored even when it is 0 or there is no renderer yet, so started() can apply a
  // value that was set earlier.
  renderQueue_ = queue;
  if (!renderer_) renderer_ = object().get<Renderer>();
  if (renderer_ && queue != 0) renderer_->material().queue = queue;
}
