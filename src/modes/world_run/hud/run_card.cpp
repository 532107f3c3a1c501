/*
 * Shows one card of the run and plays its ways of coming and going. Initialize comes first: it
 * looks the card up and resets the view, and the routines then move, fade or decorate the same
 * object. Three of the exits share vanish, which ends with the card inactive but not destroyed, so
 * Show can bring it back. A card missing from the tables is tolerated throughout.
 */
#include "modes/world_run/hud/run_card.h"

#include "core/sound_manager.h"
#include "data/settings/mode_settings.h"
#include "modes/world_run/shared/world_run_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"
#include "widgets/collider.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using engine::Routine;
using engine::Tween;
using CARD = CARD_RUN_INFO::CARD;

namespace {

// The clip calls these two methods by name, so the strings must match the events in the clip.
const TemplateClass<UIRunCard> registered{"UIRunCard",
                                          "RUN_CARD",
                                          {{"ShowLuckyEffect", &UIRunCard::ShowLuckyEffect},
                                           {"DestroyLuckyEffect", &UIRunCard::DestroyLuckyEffect}}};

// Added to each depth given to SetDepth: a card asked for depth 3 gets 13.
constexpr int aboveHand = 10;
constexpr double swapTime = 0.666;

const WorldRunSo& timing() { return util::LoadSo<WorldRunSo>(); }

}  // namespace

// The panel may be missing; whatever fades or sorts the card checks for it first.
void UIRunCard::created() { panel_ = object().get<widget::Panel>(); }

void UIRunCard::Initialize(CARD_RUN_DATA data, Object* pivot) {
  cardRunData = data;
  cardRunInfo = run::cardInfo(data.cardRunInfoID);
  // Without a pivot the card stays where it is.
  if (pivot) {
    object().setWorldPosition(pivot->worldPosition());
    object().setRotation(pivot->rotation());
    object().setScale(pivot->scale());
  }
  // A card can be initialized again, so leftovers of its last use are cleared: the button, the tip
  // and all effects.
  for (const items::Part* part : {&useCardBtn_, &disable_, &get_skillcard_, &skillcard_disappear_,
                                  &lucky_skillcard_disappear_, &skillcard_trap_delete_})
    (*part)->setActive(false);
  txt_tipLabel_->object().setActive(false);
  RefreshUI();
}

void UIRunCard::whenUsed(std::function<void()> use) { items::onTap(*useCardBtn_, *this, std::move(use)); }

void UIRunCard::RefreshUI() {
  // An unknown card keeps the pictures and texts it had.
  if (!cardRunInfo) return;
  FrameSprite_->setName(isNormal() ? "Worldrun_frame_normal" : "Worldrun_frame_lucky");
  TempTextureTexture_->setPath("Sprite" + cardRunInfo->path.str());
  nameLabel_->setText(text::of(cardRunInfo->cardName.view()));
  descLabel_->setText(text::of(cardRunInfo->desc.view()));
}

void UIRunCard::SetDepth(int depth) {
  if (panel_) panel_->setDepth(depth + aboveHand);
}

// Turning the button off leaves the tip alone; use DisableUseBtn to put a reason in its place.
void UIRunCard::SetEnableUseBtn(bool on) {
  useCardBtn_->setActive(on);
  if (on) txt_tipLabel_->object().setActive(false);
}

void UIRunCard::DisableUseBtn(bool isDisable) {
  useCardBtn_->setActive(!isDisable);
  txt_tipLabel_->object().setActive(isDisable);
  if (!isDisable) return;
  // Stays empty for the other cards, whose tip is then switched on without words.
  std::string reason;
  const int32_t id = cardRunInfo ? cardRunInfo->ID : 0;
  if (id == CARD::CARD_FIND_BACK_NEAREST_HELP_BOCK) reason = text::of("worldrun_use_not_card_none");
  if (id == CARD::CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK) reason = text::of("worldrun_use_not_card");
  txt_tipLabel_->setText(reason);
}

// --- how it comes and goes

void UIRunCard::Show() {
  object().setActive(true);
  // Hide takes the touch away, so a card that is shown again needs it back.
  items::setTouchable(*useCardBtn_, true);
  if (!panel_) return;
  // Fades from the present alpha, so a card caught half faded doesn't jump. The tween keeps its
  // own reference to the panel and tests it, because the card may be gone before the tween ends.
  Tween::value(panel_->alpha(), 1, 0.2f, [panel = panel_](float alpha) {
    if (panel) panel->setAlpha(alpha);
  }).start();
}

// Waits for the delay, then starts effect and fade together, and hides the card after whole
// seconds more. Nothing waits for the fade, so whole must be at least as long for it to be seen to
// its end. The effect is a pointer to a member of the card, which has to live until the routine is
// done.
Routine UIRunCard::vanish(const items::Part* effect, double delay, float fade, double whole) {
  co_await engine::seconds(delay);
  (*effect)->setActive(true);
  if (fade > 0 && panel_)
    Tween::value(panel_->alpha(), 0, fade, [panel = panel_](float alpha) {
      if (panel) panel->setAlpha(alpha);
    }).start();
  co_await engine::seconds(whole);
  (*effect)->setActive(false);
  object().setActive(false);
}

Routine UIRunCard::Hide() {
  // Done before the first wait, or the card could be tapped again during the 0.25 seconds of
  // delay.
  items::setTouchable(*useCardBtn_, false);
  const float time = timing().DURATION_CARD_DISAPPEAR;
  co_await vanish(isNormal() ? &skillcard_disappear_ : &lucky_skillcard_disappear_, 0.25, time, time);
}

Routine UIRunCard::RemoveDirection() {
  const float time = timing().DURATION_CARD_REMOVE;
  co_await vanish(&skillcard_trap_delete_, 0.35, time, time);
}

Routine UIRunCard::DisappearByChangeCardBlock(engine::Vec3 target) {
  const float time = timing().DURATION_CARD_DISAPPEAR;
  // The jump is measured in world units, while its power is given in those of the parent. Under a
  // parent scaled to 0.01, a power of 200 becomes a height of 2.
  const float unit = object().parent() ? object().parent()->worldScale().y : 1;
  Tween::jump(object(), target, timing().ACTION_POINT_JUMP_POWER * unit, 1, time, engine::Space::world)
      .ease(timing().ACTION_POINT_JUMP_EASE)
      .start();
  Tween::scale(object(), object().scale() * 0.5f, time).start();
  // No delay and no fade: the effect starts along with the jump and the shrinking, and the card is
  // hidden after swapTime, whatever the length of the motions.
  co_await vanish(&lucky_skillcard_disappear_, 0, 0, swapTime);
}

Routine UIRunCard::Arrive() {
  ShowLuckyEffect();
  auto& createTweens = object().getOrAdd<KSTweens>();
  // Collected on the first arrival and used again on later ones.
  if (createTweens.Tweens.empty()) createTweens.Tweens = object().all<KSTween>();
  createTweens.Initialization();  // the motions begin where the card is now
  co_await createTweens.PlayTweens();
  DestroyLuckyEffect();
}

// Starts from the world's origin, unrotated and at half size, so the clip begins alike wherever
// the card was before.
Routine UIRunCard::PlayLuckyCard() {
  object().setWorldPosition({});
  object().setRotation({});
  object().setScale({0.5f, 0.5f, 0.5f});
  co_await util::WaitAnimation(engine::Ref<Object>(object()), "ani_run_luckycard");
}

Routine UIRunCard::PlayGetSkillCard() {
  get_skillcard_->setActive(true);
  // Switching the effect off any earlier would cut its particles short.
  co_await util::WaitParticleEffectAlive(*get_skillcard_);
  get_skillcard_->setActive(false);
}

void UIRunCard::ShowLuckyEffect() {
  // Any card that isn't lucky, an unknown one included, gets just the sound.
  if (!cardRunInfo || cardRunInfo->type != CARD_RUN_INFO::EType::Lucky)
    return SoundManager::PlayEffect("Run_21_GetNormalCard");
  // Both Arrive and the clip may call this. One reference is kept, so an effect still running has
  // to go first or nothing could remove it later.
  DestroyLuckyEffect();
  luckyEffectGo_ = widget::addTemplate(object(), "Prefab/Run/Effect/eff_run_rukycard");
  SoundManager::PlayEffect("Run_20_GetLuckyCard");
}

void UIRunCard::DestroyLuckyEffect() {
  // The reference is emptied before the effect is destroyed, so a second call does nothing.
  if (const auto effect = std::exchange(luckyEffectGo_, nullptr)) effect->destroy();
}
