// A thing in the headquarters that says something when it is tapped. After many taps it says something
// special.
#include "engine/assets.h"
#include "engine/random.h"
#include "engine/world.h"
#include "guild/headquarters/agit_bubble.h"
#include "text/text_of.h"
#include "ui/panel_depths.h"
#include "widgets/events.h"
#include "widgets/panel.h"

namespace {

class TouchBubble : public widget::Receiver {
 public:
  std::vector<std::string> _strIndexes, _strSpecialIndexes;  // string keys
  int _touchCountToPlaySpecial = 10;                         // taps until the special text; 0: there is none
  float _specialBlockTime = 1;  // seconds after the special text in which taps do nothing
  engine::Vec2 _pos;            // of the bubble

  void onClick() override;
  void enabled() override {
    if (goBubble_) goBubble_->setActive(false);
  }
  void fields(engine::FieldVisitor& f) override {
    f("_strIndexes", _strIndexes);
    f("_strSpecialIndexes", _strSpecialIndexes);
    f("_touchCountToPlaySpecial", _touchCountToPlaySpecial);
    f("_specialBlockTime", _specialBlockTime);
    f("_pos", _pos);
  }

 private:
  void say(const std::vector<std::string>& keys);

  engine::Ref<engine::Object> goBubble_;
  int touchCount_ = 0;
  double blockedUntil_ = 0;  // in seconds since the start
};
const engine::ComponentClass<TouchBubble> touchBubble{"TouchBubble"};

void TouchBubble::onClick() {
  const double now = engine::realTime();
  if (_strIndexes.empty() || now < blockedUntil_) return;
  ++touchCount_;
  if (_touchCountToPlaySpecial < 1 || touchCount_ < _touchCountToPlaySpecial) return say(_strIndexes);
  touchCount_ = 0;
  blockedUntil_ = now + _specialBlockTime;
  say(_strSpecialIndexes);
}

void TouchBubble::say(const std::vector<std::string>& keys) {
  if (keys.empty()) return;
  if (!goBubble_) {
    goBubble_ = engine::assets::instantiate("Prefab/GUI/Guild/ITEM_AGIT_BUBBLE", &object());
    if (!goBubble_) return;
    goBubble_->getOrAdd<widget::Panel>();
    util::RedepthPanel(*goBubble_, 5);  // drawn over everybody on the map
  }
  goBubble_->setPosition({_pos.x, _pos.y, 0});
  goBubble_->getOrAdd<ITEM_agit_bubble>().ShowBubble(
      text::of(keys[engine::random::range(0, static_cast<int>(keys.size()))]));
}

}  // namespace
