/*
 * Shows a button's state by tinting a widget and swapping its sprite, runs the click list, and
 * scales an object while it is pressed. Presses, switching on or off and setUsable() meet in
 * setState(), which paints at once or starts a fade. Before painting, adopt() takes over what
 * others changed since the last paint, so the own colour, the tint and the shown colour must stay
 * in step.
 */
#include "widgets/button.h"

#include "engine/world.h"
#include "widgets/tweens.h"

namespace widget {

using namespace engine;

namespace {
const ComponentClass<Button> button{"Button"};
const ComponentClass<PressScale> pressScale{"PressScale"};
constexpr float fadeTime = 0.1f;
}  // namespace

Button::Button() {
  appearance(State::pressed).tint = {0.75f, 0.75f, 0.75f, 1};
  appearance(State::disabled).tint = {0.85f, 0.85f, 0.85f, 1};
}

void Button::fields(FieldVisitor& f) {
  f("target", target);
  f("normal", appearances_[0]);
  f("hover", appearances_[1]);
  f("pressed", appearances_[2]);
  f("disabled", appearances_[3]);
  clicked.fields("click", f);
}

Ref<Widget> Button::shownBy() const { return target ? target : object().inChildren<Widget>(true); }

void Button::adopt(Widget& widget) {
  const Color now = widget.color();
  // Alpha is compared apart from the colour: a popup that fades to 0.5 during a press changes the
  // own alpha, and the tinted colour isn't mistaken for the own one.
  if (now.withAlpha(1) != shown_.withAlpha(1)) own_ = now.withAlpha(own_.a);
  if (now.a != shown_.a) own_.a = now.a;
  if (const Ref<Sprite> picture = widget.object().get<Sprite>(); picture && picture->name() != shownSprite_)
    appearance(State::normal).sprite = shownSprite_ = picture->name();
}

void Button::paint(Widget& widget, Color tint) {
  tint_ = tint;
  // An own red of 1 under the pressed tint of 0.75 is shown as 0.75. Remembering this product lets
  // adopt() tell it from a colour that others painted.
  shown_ = own_ * tint;
  widget.setColor(shown_);
}

void Button::setState(State state, bool immediately) {
  // If the object is switched off while the colour is changing, it must not keep the colour between the two.
  const bool stillFades = immediately && tint_ != appearance(state).tint;
  if (state == state_ && !stillFades) return;
  const State before = std::exchange(state_, state);
  stop("fade");
  const Ref<Widget> widget = shownBy();
  if (!widget) return;
  // Must come before shownSprite_ changes, or the old picture would be taken for a new normal one.
  adopt(*widget);
  const Appearance& look = appearance(state);
  if (const Ref<Image> image = widget->object().get<Image>();
      image && look.sprite.empty() && (state == State::disabled) != (before == State::disabled))
    image->setGrey(state == State::disabled);
  shownSprite_ = look.sprite.empty() ? appearance(State::normal).sprite : look.sprite;
  if (const Ref<Sprite> picture = widget->object().get<Sprite>()) picture->setName(shownSprite_);
  if (immediately || !activeAndEnabled())
    paint(*widget, look.tint);
  else
    start(fade(look.tint), "fade");
}

Routine Button::fade(Color to) {
  const Ref<Widget> widget = shownBy();
  const Color from = tint_;
  for (float passed = 0; passed < fadeTime; passed += World::current().time.frame) {
    adopt(*widget);
    paint(*widget, lerp(from, to, passed / fadeTime));
    co_await nextFrame();
  }
  adopt(*widget);
  paint(*widget, to);
}

void Button::setUsable(bool on) {
  setEnabled(on);
  setState(on ? State::normal : State::disabled);
}

void Button::onPress(bool down) { setState(down ? State::pressed : State::normal); }
void Button::onClick() { clicked(object()); }

void Button::enabled() { setState(State::normal, true); }
// If isEnabled() still holds, the object was hidden and the button not switched off, so it goes
// back to normal.
void Button::disabled() { setState(isEnabled() ? State::normal : State::disabled, true); }

void PressScale::fields(FieldVisitor& f) {
  f("target", target);
  f("pressed", pressed);
  f("duration", duration);
}

void PressScale::onPress(bool down) {
  if (down == down_) return;
  // While a tween runs, the scale lies between two sizes and must not become the normal one.
  if (down && (!tween_ || !tween_->isEnabled())) normal_ = scaled().scale();
  down_ = down;
  tween_ = TweenScale::begin(scaled(), duration, down ? normal_ * pressed : normal_);
}

void PressScale::disabled() {
  if (!std::exchange(down_, false)) return;
  if (tween_) tween_->setEnabled(false);  // it would go on once the object is shown again
  scaled().setScale(normal_);
}

}  // namespace widget
