#include "commerce/reveals/card_ring.h"

#include <numbers>

#include "commerce/reveals/reveal_parts.h"
#include "core/sound_manager.h"
#include "engine/world.h"
#include "ui/kit.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using Ring = DirectGachaSkillCard;

namespace {

const TemplateClass<Ring> registered{"DirectGachaSkillCard", "SKILLCARD_GACHA_NEW"};

constexpr int cardCount = 360 / static_cast<int>(SpinDrag::_fixAngle);
constexpr int depthsOfCards = 20;
constexpr float _show_effect_touch_time = 0.05f;

const engine::Time& frameClock() { return engine::World::current().time; }

}  // namespace

engine::ClipPlayer& Ring::camera() const { return camera_animator_->getOrAdd<engine::ClipPlayer>(); }

void Ring::Show(bool skipsFlight, std::function<void()> frontTapped) {
  frontTapped_ = std::move(frontTapped);
  // Makes room for the depths of the cards: the popup's panels were numbered without gaps when it opened.
  const int own = object().get<widget::Panel>()->depth();
  for (const auto& panel : object().parent()->allInChildren<widget::Panel>(true))
    if (panel->depth() > own) panel->setDepth(panel->depth() + depthsOfCards);
  hear(*area_, {});
  for (size_t i = 0; i < cardCount; ++i) {
    engine::Object& card = *widget::addTemplate(*cards_, "Prefab/SKILLCARD_GACHA_CARD");
    card.setName("card_0" + std::to_string(i + 1));
    card.setLayer(cards_->layer(), true);
    hear(*card.find("anim/img_skillcard_back"), i);
    choose_card_list_.emplace_back(card);
  }
  place();
  if (skipsFlight) return;
  camera().play("anim_skillcard_gacha_camera_start");
  SoundManager::PlayEffect("FX_SkillGacha_Open");
}

void Ring::hear(engine::Object& touched, std::optional<size_t> card) {
  auto& listener = widget::Listener::of(touched);
  listener.press.set(
      [this](engine::Object&, bool down) {
        if (!down || !IsPlayAnimation()) spin_.OnPress(down, frameClock().real);
      },
      this);
  listener.drag.set(
      [this](engine::Object&, engine::Vec2 pixels) {
        if (IsPlayAnimation()) return;
        widget::Events::get().touch()->click = widget::ClickRule::belowThreshold;
        spin_.OnDrag(pixels.x / static_cast<float>(engine::Screen::width()));
      },
      this);
  listener.click.set(
      [this, card](engine::Object&) {
        if (!IsAbleClick()) return;
        if (card == front()) return frontTapped_();
        spin_.OnClick(2 * widget::Events::get().touch()->position.x <=
                      static_cast<float>(engine::Screen::width()));
      },
      this);
}

size_t Ring::front() const {
  return (std::lround(-spin_.angle() / SpinDrag::_fixAngle) % cardCount + cardCount) % cardCount;
}

void Ring::place() {
  constexpr float radius = 700, distance = 700;  // from the eye to the card in front
  constexpr float horizon = 250;
  const int lowest = object().get<widget::Panel>()->depth() + 1;
  for (size_t i = 0; i < choose_card_list_.size(); ++i) {
    const float degrees = std::remainder(spin_.angle() + static_cast<float>(i) * SpinDrag::_fixAngle, 360.f);
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    const float size = distance / (distance + radius * (1 - std::cos(angle)));
    engine::Object& card = *choose_card_list_[i];
    card.setPosition({radius * std::sin(angle) * size * 1.15f, 10 + horizon * (1 - size) * 0.8f, 0});
    card.setScale({size, size, 1});
    auto& panel = *card.get<widget::Panel>();
    const int depth = lowest + static_cast<int>((180 - std::abs(degrees)) / 10);
    if (panel.depth() != depth) panel.setDepth(depth);
  }
}

void Ring::update() {
  if (choose_card_list_.empty()) return;
  if (!spin_.isStill()) {
    spin_.advance(frameClock().frame);
    place();
  }
  check_stop_time_ = IsAbleClick() ? check_stop_time_ + frameClock().frame : 0;
  if (check_stop_time_ < _show_effect_touch_time) {
    if (effect_touch_card_) std::exchange(effect_touch_card_, {})->setActive(false);
  } else if (!effect_touch_card_) {
    effect_touch_card_ = choose_card_list_[front()]->find("anim/eff_touch");
    effect_touch_card_->setActive(true);
  }
}

engine::Task<bool> Ring::turnFront(std::shared_ptr<SkillCard> card, bool isSuperRare, bool fast) {
  isClosed_ = true;
  const engine::Ref<engine::Object> slot = choose_card_list_[front()];
  const int32_t stars = reveals::starsOf(*card);
  reveals::showFace(*slot->find("anim/SKILLCARD_GACHA_LIST"), card);
  SoundManager::PlayEffect(isSuperRare ? "FX_SkillGacha_SuperRare_Reward"
                           : fast      ? "FX_SkillGacha_AutoOpen"
                           : stars > 5 ? "FX_SkillGacha_6Star_Reward"
                                       : "FX_SkillGacha_5Star_Reward");
  if (stars >= 5)
    camera().play(isSuperRare ? "anim_skillcard_gacha_camera_sr" : "anim_skillcard_gacha_camera_r");
  const std::string clip = fast ? "anim_skillcard_gacha_card_speed_open_" : "anim_skillcard_gacha_card_open_";
  co_return co_await playSkippable(slot, clip + (isSuperRare ? "sr" : std::to_string(stars) + "star"));
}

engine::Routine Ring::open(std::shared_ptr<SkillCard> card, bool isSuperRare) {
  co_await turnFront(std::move(card), isSuperRare, false);
}

engine::Routine Ring::Reset() {
  camera().play("anim_skillcard_gacha_camera_reset");
  co_await choose_card_list_[front()]->getOrAdd<engine::ClipPlayer>().run(
      "anim_skillcard_gacha_card_open_reset");
  isClosed_ = false;
}

engine::Task<bool> Ring::openFast(std::shared_ptr<SkillCard> card, bool isSuperRare) {
  if (co_await turnFront(std::move(card), isSuperRare, true)) co_return true;
  choose_card_list_[front()]->find("light")->setActive(false);
  spin_.AutoRotate();
  co_await engine::until([this] { return spin_.isStill(); });
  co_return false;
}

engine::Routine Ring::HideAllCard() {
  isClosed_ = true;
  for (const auto& card : choose_card_list_)
    card->getOrAdd<engine::ClipPlayer>().play("anim_skillcard_gacha_card_speed_open_reset");
  co_await camera().run("anim_skillcard_gacha_camera_result");
  HideCardTransform();
}
