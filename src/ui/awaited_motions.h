// Motions and effects that others wait for:
//
//   co_await util::WaitAnimation(popup, "common_popup_out");
//   co_await util::UIMoveTo(coin, purse, 0.5f);
//
// Whatever is missing, or goes away meanwhile, ends the wait.
#pragma once

#include "engine/clip.h"
#include "engine/routine.h"
#include "engine/tween.h"

namespace widget {
class Label;
}

namespace util {

using engine::Object;
using engine::Ref;

// --- clips
engine::Pending WaitAnimation(const Ref<engine::ClipPlayer>& ani, std::string_view name);
// Plays the clip on the object's own player.
engine::Pending WaitAnimation(const Ref<Object>& object, std::string_view name);
engine::Routine WaitAnimationReverse(Ref<engine::ClipPlayer> ani, std::string name);
// Plays all these clips. Ends with the last one, or without `waitAll` with the first that ends. Plays none if
// one is missing.
using Animations = std::vector<std::pair<Ref<engine::ClipPlayer>, std::string>>;
engine::Routine WaitAnimations(Animations all, bool waitAll);

// --- motions at an even speed
engine::Tween MovePosition(Object& go, engine::Vec3 dst, float time);
engine::Tween MoveLocalPosition(Object& go, engine::Vec3 dst, float time);
// Moves an object to the place, scale and rotation of another one, also while that one moves.
engine::Routine UIMoveTo(Ref<Object> go, Ref<Object> dst, float time);
engine::Routine UIMoveTo(Ref<Object> tn, float posX, float posY, float angleZ, float scale, float time);
engine::Routine UIMoveTo(Ref<Object> go, engine::Vec3 dst, engine::Vec3 dstScale, float time);

// Counts up or down to `after`; as an amount of money, or plainly.
engine::Routine ChangeNumberLabel(Ref<widget::Label> uiLabel, int64_t before, int64_t after, double time,
                                  bool forMoney = true, bool forBMFont = true);
engine::Routine ChangeGuildRaidPointLabel(Ref<widget::Label> uiLabel, int64_t before, int64_t after,
                                          double time);

// --- shown for a while only
engine::Routine DelayDeactive(Ref<Object> go, float delayTime);
engine::Routine DelayDeactiveByAnimation(Ref<Object> go, std::string name);

// --- particles
float GetParticleEffectAliveTime(const Object& effect);  // until the last one is gone
engine::Routine WaitParticleEffectAlive(Ref<Object> effect);
// These go on when the component that has called them is gone.
engine::Pending DelayDestroyByEffectAlive(Ref<Object> effect);
engine::Pending DelayDestroyByEffectAlive(Object& goParent, std::string_view path);  // made from a template
engine::Pending DelayDeactiveByEffectAlive(Ref<Object> go, std::function<void(Object&)> callBackAction = {},
                                           bool clearParticleSystem = false);

}  // namespace util
