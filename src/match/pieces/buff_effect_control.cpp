/*
 * Plays effects in numbered slots, with further effects beside each slot's own. A start waits out
 * its delay, clears the slot, finds the effect by name or makes it, and then either waits for its
 * end or lets it stand. Effects are hidden and not destroyed, so that a later start can show them
 * again. Several starts may be waiting at once, so each slot counts its starts, and a routine that
 * has waited clears the slot only if its own start is still the latest.
 */
#include "match/pieces/buff_effect_control.h"

#include "engine/assets.h"
#include "engine/particles.h"
#include "engine/sprite_renderer.h"
#include "match/team_colors.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"

using engine::Object;
using engine::Routine;

namespace {

const engine::ComponentClass<buffEffect_control> registered{"buffEffect_control"};

constexpr std::string_view folder = "Effect/Prefab/skill/";

}  // namespace

engine::Pending buffEffect_control::StartBuffEffect(std::string buffName, int index, How how) {
  return start(play(std::move(buffName), index, std::move(how)), "StartBuffEffect");
}

Routine buffEffect_control::play(std::string buffName, int index, How how) {
  if (how.delayTime != 0) co_await engine::seconds(how.delayTime);
  // Comes after the delay, so the old effect stays visible until then, and before the loading, so
  // a template that cannot be made leaves the slot empty.
  ClearBuffEffect(index);
  // If this start is number 1 and another takes the slot during the wait below, the count is 2 by
  // the end, and the newer effect is left alone.
  const uint32_t started = ++starts_.at(index);

  // There is one object for each name, whatever the slot. A failed load leaves the entry empty, so
  // the next start tries again.
  Effect& effect = buffEffectMap_[buffName];
  if (!effect) {
    Object* parent = how.bAttachParent ? object().parent().get() : &object();
    effect = engine::assets::instantiate(how.useFullPath ? buffName : std::string(folder) + buffName, parent);
    if (!effect) co_return;
    // IsShown compares this name, and clearing by name depends on it.
    effect->setName(buffName);
    if (how.pos) effect->setPosition(*how.pos);
    if (how.rotation) effect->setWorldRotation(engine::Rotation::euler(*how.rotation));
  }
  const Effect shown = curBuffEffect_[index] = effect;
  shown->setActive(true);
  if (how.colorIndex >= 0) color(*shown, how.colorIndex, how.isDark);

  // An effect that clears itself does not look at subBuffName.
  if (how.bAutoClear) {
    if (how.aniStr.empty())
      co_await util::WaitParticleEffectAlive(shown);
    else
      co_await util::WaitAnimation(shown, how.aniStr);
    // Another effect may have the slot by now.
    if (starts_[index] == started) ClearBuffEffect(index);
  } else if (!how.subBuffName.empty()) {
    co_await playBeside(index, how.subBuffName, true);
  }
}

void buffEffect_control::color(Object& effect, int32_t colorIndex, bool isDark) {
  for (const auto& particles : effect.allInChildren<ChangeParticleStartColor>(true))
    particles->ApplyTeamColor(colorIndex);
  for (const auto& part : effect.allInChildren<CharmModifyColor>(true))
    if (const auto sprite = part->object().get<engine::SpriteRenderer>()) {
      const engine::Color tint = part->color(colorIndex);
      // Alpha is halved with the rest: 0.8 becomes 0.4, so a dark sprite also lets more shine
      // through.
      sprite->color = isDark ? engine::Color{tint.r / 2, tint.g / 2, tint.b / 2, tint.a / 2} : tint;
    }
  ApplyTeamColor(effect, colorIndex);
  ApplyBuildingColor(effect, colorIndex);
}

void buffEffect_control::putAway(const Effect& effect) {
  if (!effect) return;
  // The object will be shown again, and old particles would then be back with it.
  for (const auto& particles : effect->allInChildren<engine::ParticleSystem>(true)) particles->clear();
  effect->setActive(false);
}

bool buffEffect_control::IsShown(int index, std::string_view effName) const {
  const Effect& effect = curBuffEffect_.at(index);
  return effect && effect->name() == effName;
}

void buffEffect_control::ClearBuffEffect(int index) {
  // The slot is emptied first; putAway accepts an empty effect. An index outside the four slots
  // throws at at().
  putAway(std::exchange(curBuffEffect_.at(index), nullptr));
  ClearSubBuffEffect(index);
}

void buffEffect_control::ClearBuffEffect(int index, std::string_view effName) {
  if (IsShown(index, effName))
    ClearBuffEffect(index);
  else
    ClearSubBuffEffect(index);
}

void buffEffect_control::ActiveChildBuffEffect(int slot, std::string_view effectName,
                                               std::string_view activeEffectName, bool active) {
  const Effect& effect = curBuffEffect_.at(slot);
  // The second name is sought only below the first. If either is not found, nothing changes.
  const auto part = effect ? util::FindChildRecursive(*effect, effectName) : nullptr;
  const auto found = part ? util::FindChildRecursive(*part, activeEffectName) : nullptr;
  if (found) found->setActive(active);
}

// --- beside a slot's effect

engine::Pending buffEffect_control::StartSubBuffEffect(int parentIndex, std::string effectPath,
                                                       bool isAutoClear) {
  return start(playBeside(parentIndex, std::move(effectPath), isAutoClear), "StartSubBuffEffect");
}

Routine buffEffect_control::playBeside(int parentIndex, std::string effectPath, bool isAutoClear) {
  // Checked here and once more after the frame, since the slot may have been cleared in between.
  if (!curBuffEffect_.at(parentIndex)) co_return;
  co_await engine::nextFrame();
  if (curBuffEffect_[parentIndex])
    co_await showBeside(object(), subBuffEffect_[parentIndex], effectPath, isAutoClear);
}

Routine buffEffect_control::showBeside(Object& parent, std::vector<Effect>& effects, std::string effectPath,
                                       bool isAutoClear) {
  // An effect of that name that is still visible is passed over, so the same effect can play twice
  // at once, with two objects in the list.
  const auto hidden = std::ranges::find_if(
      effects, [&](const Effect& one) { return one && !one->active() && one->name() == effectPath; });
  Effect effect = hidden == effects.end() ? engine::assets::instantiate(effectPath, &parent) : *hidden;
  if (!effect) co_return;
  if (hidden == effects.end()) {
    effect->setName(effectPath);
    effects.push_back(effect);
  }
  effect->setActive(true);
  if (!isAutoClear) co_return;
  co_await util::WaitParticleEffectAlive(effect);
  // The object may have been destroyed during the wait. The list is not touched any more at this
  // point, only the routine's own reference.
  if (effect) effect->setActive(false);
}

void buffEffect_control::StopSubBuffEffect(int parentIndex, std::string_view effectPath) {
  hideFirst(subBuffEffect_.at(parentIndex), effectPath);
}

void buffEffect_control::hideFirst(const std::vector<Effect>& effects, std::string_view effectPath) {
  // Stops at the first match; a second copy that is showing goes on.
  for (const Effect& effect : effects)
    if (effect && effect->active() && effect->name() == effectPath) return effect->setActive(false);
}

void buffEffect_control::ClearSubBuffEffect(int parentIndex) {
  for (const Effect& effect : subBuffEffect_.at(parentIndex)) putAway(effect);
}
