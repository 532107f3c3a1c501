#include "match/team_colors.h"

#include "app/game_global.h"
#include "engine/sprite_renderer.h"
#include "engine/world.h"
#include "rules/play_type_helper.h"
#include "widgets/sprite.h"

using engine::Color;
using engine::Object;
using engine::SpriteRenderer;

namespace {

const engine::ComponentClass<ModifyColor> modifyColor{"ModifyColor"};
const engine::ComponentClass<CharmModifyColor> charmModifyColor{"CharmModifyColor"};
const engine::ComponentClass<ChangeParticleStartColor> particleColor{"ChangeParticleStartColor"};
const engine::ComponentClass<BuildingColorSelector> selector{"BuildingColorSelector"};
const engine::ComponentClass<Modify3DColor> modify3DColor{"Modify3DColor"};

void show(const engine::Ref<Object>& object, bool on) {
  if (object) object->setActive(on);
}

// Every ModifyColor whose object has a T to be coloured, but for those of effects (CharmModifyColor).
template <class T, class Action>
void eachColored(const Object& go, Action action) {
  for (const auto& part : go.allInChildren<ModifyColor>(true))
    if (const auto shown = part->object().get<T>(); shown && !dynamic_cast<CharmModifyColor*>(part.get()))
      action(*part, *shown);
}

Color shaded(Color color, const ModifyColor& part, bool isDark) {
  return isDark && !part._isIgnoreDark ? Color{color.r / 2, color.g / 2, color.b / 2, 1} : color;
}

}  // namespace

ModifyColor::ModifyColor()
    : _colors{Color::hex(0xff614eff), Color::hex(0x3b87e9ff), Color::hex(0x8fdb57ff), Color::hex(0xffc74dff)},
      _colors_Team{Color::hex(0xff614eff), Color::hex(0xff8babff), Color::hex(0x3b87e9ff),
                   Color::hex(0x72d3feff)} {}

Color ModifyColor::color(int32_t colorIndex) const {
  return (IsTeamMatch() ? _colors_Team : _colors).at(colorIndex);
}

void ChangeParticleStartColor::ApplyTeamColor(int32_t colorIndex) {
  if (_particleSystem.empty()) _particleSystem = object().allInChildren<engine::ParticleSystem>(true);
  for (const auto& particles : _particleSystem)
    if (const auto part = particles ? particles->object().get<CharmModifyColor>() : nullptr)
      particles->startColor = part->color(colorIndex);
}

void BuildingColorSelector::Clear() {
  for (const auto& object : Individual) show(object, false);
  for (const auto& object : Team) show(object, false);
  show(Ghost, false);
}

void BuildingColorSelector::ApplyTeamColor(bool isTeam, int32_t colorIndex) {
  Clear();
  const auto& objects = isTeam ? Team : Individual;
  if (colorIndex >= 0 && static_cast<size_t>(colorIndex) < objects.size()) show(objects[colorIndex], true);
}

void BuildingColorSelector::ShowGhost() {
  Clear();
  show(Ghost, true);
}

bool IsTeamMatch() { return PlayTypeHelper::IsPlayTypeTeam(global().RoomInfo.playType); }

void ApplyTeamColor(const Object& go, int32_t colorIndex, bool isDark) {
  eachColored<SpriteRenderer>(go, [&](const ModifyColor& part, SpriteRenderer& sprite) {
    sprite.color = shaded(part.color(colorIndex), part, isDark);
  });
}

void ApplyTeamColorParticleStartColor(const Object& go, int32_t colorIndex, bool isDark) {
  eachColored<engine::ParticleSystem>(go, [&](const ModifyColor& part, engine::ParticleSystem& particles) {
    particles.startColor = shaded(part.color(colorIndex), part, isDark).withAlpha(1);
  });
}

void Modify3DColor::Apply(int32_t idx, bool is_team) {
  const auto renderer = object().get<engine::Renderer>();
  const auto& own = is_team ? _color_data_team : _color_data;
  const ModifyColor common;  // for a model without colours of its own
  const auto& plain = is_team ? common._colors_Team : common._colors;
  if (!renderer || idx < 0 || idx >= (own.empty() ? std::ssize(plain) : std::ssize(own))) return;
  const ColorData colors = own.empty() ? ColorData{plain[idx], plain[idx], plain[idx], plain[idx]} : own[idx];
  renderer->overrides.set("_ColorR", colors._color_r);
  renderer->overrides.set("_ColorG", colors._color_g);
  renderer->overrides.set("_ColorB", colors._color_b);
  renderer->overrides.set("_ColorA", colors._color_a);
}

void ApplyTeamColor3D(const Object& go, int32_t colorIndex) {
  for (const auto& part : go.allInChildren<Modify3DColor>(true)) part->Apply(colorIndex, IsTeamMatch());
}

void ApplyTeamColorForUI(const Object& go, int32_t colorIndex) {
  eachColored<widget::Sprite>(
      go, [&](const ModifyColor& part, widget::Sprite& sprite) { sprite.setColor(part.color(colorIndex)); });
}

void ApplyBuildingColor(const Object& go, int32_t colorIndex) {
  for (const auto& one : go.allInChildren<BuildingColorSelector>(true))
    one->ApplyTeamColor(IsTeamMatch(), colorIndex);
}

void ApplyBuildingGhost(const Object& go) {
  for (const auto& one : go.allInChildren<BuildingColorSelector>(true)) one->ShowGhost();
}

void ClearTeamColor(const Object& go, bool isDark) {
  eachColored<SpriteRenderer>(go, [&](const ModifyColor& part, SpriteRenderer& sprite) {
    sprite.color = shaded(Color(), part, isDark);
  });
}

void ApplyObjectAlpha(const Object& go, float alpha) {
  for (const auto& sprite : go.allInChildren<SpriteRenderer>(true))
    sprite->color = sprite->color.withAlpha(alpha);
}

engine::Routine ApplyCharacterFadeOut(engine::Ref<Object> go, float fadeTime) {
  for (float alpha = 1; alpha > 0 && go; alpha -= engine::World::current().time.frame / fadeTime) {
    ApplyObjectAlpha(*go, alpha);
    co_await engine::nextFrame();
  }
  if (go) go->setActive(false);
}

void util::SetSDCharacterColor(const engine::Ref<Object>& goSDCharacter, int32_t colorIndex) {
  if (!goSDCharacter) return;
  eachColored<SpriteRenderer>(*goSDCharacter, [&](const ModifyColor& part, SpriteRenderer& sprite) {
    if (colorIndex >= 0 && colorIndex < std::ssize(part._colors)) sprite.color = part._colors[colorIndex];
  });
  for (const auto& part : goSDCharacter->allInChildren<Modify3DColor>(true)) part->Apply(colorIndex, false);
}
