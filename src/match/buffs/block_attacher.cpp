#include "match/buffs/block_attacher.h"

#include "data/records/effect_types.h"
#include "engine/assets.h"
#include "match/board/match_stage.h"
#include "match/buffs/effect_paths.h"
#include "match/buffs/lasting_looks.h"
#include "match/pieces/buff_effect_control.h"
#include "text/format.h"
#include "ui/awaited_motions.h"

using engine::Object;
using engine::Pending;
using engine::Routine;
using Attacher = BlockBuffEffectAttacher;

namespace {
const engine::ComponentClass<Attacher> registered{"BlockBuffEffectAttacher"};
}

Attacher& Attacher::on(const MatchStage& stage, int32_t blockId) {
  return stage.GetRegion(stage.main().ExpectBlock(blockId).Id())->getOrAdd<Attacher>();
}

// --- coming

Attacher::Effect Attacher::attach(int32_t buffType, const std::string& path, const std::string& name,
                                  Object* parent) {
  ClearBuffEffect(buffType);
  const Effect effect = parent ? engine::assets::instantiate(path, parent) : nullptr;
  if (!effect) return {};
  effect->setName(name);
  effect->setPosition({});
  effect->setLayer(parent->layer(), true);
  effect->setSiblingIndex(0);
  return buffEffectMap_[buffType] = effect;
}

Attacher::Effect Attacher::ChangeOrAttachBuffEffect(int32_t buffType, const std::string& buffEffectName,
                                                    bool bAttachParent, bool useFullPath) {
  return attach(buffType, useFullPath ? buffEffectName : effectPath(buffEffectName), buffEffectName,
                bAttachParent ? object().parent().get() : &object());
}

Pending Attacher::StartBuffEffect(int32_t buffType, std::string buffEffectName, How how) {
  return start(play(buffType, std::move(buffEffectName), std::move(how)), "StartBuffEffect");
}

Routine Attacher::play(int32_t buffType, std::string name, How how) {
  if (how.delayTime != 0) co_await engine::seconds(how.delayTime);
  const Effect effect = ChangeOrAttachBuffEffect(buffType, name, how.bAttachParent, how.useFullPath);
  if (!effect) co_return;
  if (how.rotate != engine::Vec3())
    effect->setWorldRotation(engine::Rotation::euler(how.rotate) * effect->worldRotation());
  if (how.colorIndex >= 0) buffEffect_control::color(*effect, how.colorIndex, how.isDark);
  if (!how.aniStr.empty()) {
    co_await playClip(buffType, how.bAutoClear, how.animationPath, how.aniStr);
  } else if (how.bAutoClear) {
    co_await util::WaitParticleEffectAlive(effect);
    clearIfStill(buffType, effect);
  }
}

Pending Attacher::StartSimpleBuffEffect(int32_t buffType, const std::string& path, std::string_view aniName,
                                        const std::string& aniPath) {
  const Effect effect =
      attach(buffType, path, aniPath.empty() ? path : aniPath, object().find("block_ani").get());
  return effect && !aniPath.empty() ? util::WaitAnimation(effect->find(aniPath), aniName) : Pending();
}

Pending Attacher::StartPirateKnifeBuffEffect(int32_t num) {
  const std::string sword = pirateSword(num);
  return StartSimpleBuffEffect(BUFF_TYPE::BFT_PIRATE_KNIFE, "Effect/Prefab/map/" + sword,
                               text::format("ingame_roulette_sword{0}_in", num), sword);
}

Pending Attacher::StartSelectCityColorGroupBuffEffect() {
  return StartSimpleBuffEffect(BUFF_TYPE::BFT_GUILD_RAID_SELECT_CITY_COLOR_GROUP,
                               "Effect/Prefab/ingame/eff_Boss_selection_smoke");
}

Pending Attacher::ChangeBuffEffectAnimation(int32_t buffType, bool bAutoClear, std::string animationPath,
                                            std::string aniStr) {
  return start(playClip(buffType, bAutoClear, std::move(animationPath), std::move(aniStr)));
}

Routine Attacher::playClip(int32_t buffType, bool bAutoClear, std::string animationPath, std::string aniStr) {
  const Effect effect = GetBuffEffectObject(buffType);
  if (!effect) co_return;
  SetBuffLastDepth(buffType);
  co_await util::WaitAnimation(animationPath.empty() ? effect : effect->find(animationPath), aniStr);
  if (bAutoClear) clearIfStill(buffType, effect);
}

Attacher::Effect Attacher::GetBuffEffectObject(int32_t buffType) const {
  const auto found = buffEffectMap_.find(buffType);
  return found == buffEffectMap_.end() ? nullptr : found->second;
}

// --- going

// Leaves the effect alone that has taken the place of this one meanwhile.
void Attacher::clearIfStill(int32_t buffType, const Effect& effect) {
  if (effect && GetBuffEffectObject(buffType) == effect) ClearBuffEffect(buffType);
}

void Attacher::ClearBuffEffect(int32_t buffType) {
  if (const auto entry = buffEffectMap_.extract(buffType); entry && entry.mapped()) {
    entry.mapped()->setActive(false);
    entry.mapped()->destroy();  // an effect is made anew each time
  }
  ClearSubBuffEffect(buffType);
}

void Attacher::ClearIndexBuffEffect(size_t index) {
  const auto found = std::ranges::find_if(buffEffectMap_, [&](const auto& entry) {
    return entry.second && entry.second->siblingIndex() == index;
  });
  if (found == buffEffectMap_.end()) return;
  found->second->setActive(false);
  buffEffectMap_.erase(found);
}

// --- before and behind each other

void Attacher::SetBuffDepth(int32_t buffType, int depth) const {
  const int front = static_cast<int>(buffEffectMap_.size()) - 1;
  if (const Effect effect = GetBuffEffectObject(buffType))
    effect->setSiblingIndex(front - std::clamp(depth, 0, front));
}

void Attacher::SetBuffLastDepth(int32_t buffType) const {
  if (const Effect effect = GetBuffEffectObject(buffType)) effect->setSiblingIndex(0);
}

void Attacher::ShowBuffTypes(std::span<const int32_t> buffTypes) const {
  const auto show = [&](int32_t type, const Effect& effect) {
    if (effect) effect->setActive(std::ranges::count(buffTypes, type) != 0);
  };
  for (const auto& [type, effect] : buffEffectMap_) {
    show(type, effect);
    if (const auto beside = subBuffEffect_.find(type); beside != subBuffEffect_.end())
      for (const Effect& one : beside->second) show(type, one);
  }
}

// --- beside an effect

Pending Attacher::StartSubBuffEffect(int32_t buffType, std::string effectPath, bool isAutoClear) {
  return start(playBeside(buffType, std::move(effectPath), isAutoClear), "StartSubBuffEffect");
}

Routine Attacher::playBeside(int32_t buffType, std::string effectPath, bool isAutoClear) {
  co_await engine::nextFrame();
  if (GetBuffEffectObject(buffType))
    co_await buffEffect_control::showBeside(object(), subBuffEffect_[buffType], effectPath, isAutoClear);
}

void Attacher::StopSubBuffEffect(int32_t buffType, std::string_view effectPath) {
  buffEffect_control::hideFirst(subBuffEffect_[buffType], effectPath);
}

void Attacher::ClearSubBuffEffect(int32_t buffType) {
  for (const Effect& effect : subBuffEffect_[buffType]) buffEffect_control::putAway(effect);
}
