#include "testing/sight.h"

#include <fnmatch.h>

#include <cctype>
#include <regex>
#include <stdexcept>

#include "engine/assets.h"
#include "engine/missing_assets.h"
#include "engine/world.h"
#include "text/string_manager.h"
#include "ui/ui_grid_reuse.h"
#include "widgets/button.h"
#include "widgets/collider.h"
#include "widgets/event_camera.h"
#include "widgets/label.h"
#include "widgets/last_click.h"
#include "widgets/listener.h"
#include "widgets/panel.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"

namespace sight {

namespace {

using engine::Object;
using engine::Ref;
using engine::Screen;
using engine::Vec2;
using engine::assets::missingPart;
using engine::assets::missingText;
using widget::Label;

template <class Visit>
void eachActive(Object& object, Visit& visit) {
  if (!object.activeInHierarchy()) return;
  visit(object);
  for (size_t i = 0; i < object.childCount(); ++i) eachActive(object.child(i), visit);
}

template <class Visit>
void eachActive(Visit visit) {
  for (const Ref<Object>& root : engine::World::current().roots()) eachActive(*root, visit);
}

bool isNamed(const Object& object, std::string_view path) {
  const auto lastStep = [&] { return path.substr(path.rfind('/') + 1); };
  if (object.name() != lastStep()) return false;
  for (const Object* at = &object; at != nullptr; at = at->parent().get()) {
    if (at->name() != lastStep()) continue;
    if (lastStep().size() == path.size()) return true;
    path.remove_suffix(lastStep().size() + 1);
  }
  return false;
}

// How many objects stand above both.
int sharedDepth(const Object& one, const Object& other) {
  int depth = 0;
  for (const Object* at = &one; at != nullptr; at = at->parent().get()) depth += other.isChildOf(*at);
  return depth;
}

std::string withoutDigits(std::string name) {
  std::erase_if(name, [](uint8_t c) { return std::isdigit(c) != 0; });
  return name;
}

// Whether both have the same place in two rows: on the ways down to them from where these part, the names differ
// at most in their numbers.
bool areCounterparts(const Object& one, const Object& other) {
  const Object *left = &one, *right = &other;
  for (; left != right; left = left->parent().get(), right = right->parent().get())
    if (left == nullptr || right == nullptr || withoutDigits(left->name()) != withoutDigits(right->name()))
      return false;
  return true;
}

// Of `found`, the objects that belong to a label with this text: no other one is as near to that label, and no
// label is nearer to them that has this text too, or the same place in their own row.
Objects nearestTo(std::string_view text, const Objects& found) {
  Objects nearest;
  const std::vector<Ref<Label>> shown = labels();
  const Wanted wanted(text);
  for (const Ref<Label>& label : shown) {
    if (!wanted.isIn(textOf(*label))) continue;
    std::multimap<int, Ref<Object>, std::greater<>> byDepth;
    for (const Ref<Object>& one : found) byDepth.emplace(sharedDepth(*one, label->object()), one);
    if (byDepth.empty() || byDepth.count(byDepth.begin()->first) > 1) continue;
    const int depth = byDepth.begin()->first;
    const Ref<Object>& one = byDepth.begin()->second;
    const bool isOfAnother = std::ranges::any_of(shown, [&](const Ref<Label>& other) {
      return &other->object() != one.get() && sharedDepth(*one, other->object()) > depth &&
             (wanted.isIn(textOf(*other)) || areCounterparts(label->object(), other->object()));
    });
    if (!isOfAnother) nearest.push_back(one);
  }
  return nearest;
}

Vec2 onScreen(const Object& object, engine::Vec3 own) {
  const Ref<engine::Camera> camera = engine::Camera::ofLayer(object.layer());
  return camera ? Vec2(camera->worldToScreen(object.toWorld().point(own))) : Vec2(-1, -1);
}

bool isOnScreen(Vec2 pixels) {
  constexpr float slack = 0.5f;
  return pixels.x >= -slack && pixels.y >= -slack && pixels.x <= Screen::width() + slack &&
         pixels.y <= Screen::height() + slack;
}

bool isClipped(const widget::Widget& widget) {
  for (Ref<widget::Panel> panel = widget.panel(); panel; panel = panel->parentPanel())
    if (panel->clipping() != widget::Clipping::none) return true;
  return false;
}

// The code also looks up texts that are no keys, and these count as missing too. So only what is written like
// a key is taken for one; "x120" is a count.
bool looksLikeKey(std::string_view text) {
  const auto all = [&](auto test) { return std::ranges::all_of(text, test); };
  const auto isDigit = [](uint8_t c) { return std::isdigit(c) != 0; };
  if (text.size() < 4 || isDigit(text[0]) || !all([](uint8_t c) { return std::isalnum(c) || c == '_'; }))
    return false;
  return text.find('_') != text.npos ||
         (std::tolower(uint8_t(text[0])) != 'x' && std::ranges::all_of(text.substr(1), isDigit)) ||
         (text.size() > 5 && all([](uint8_t c) { return std::isupper(c) != 0; }));
}

std::string keyIn(const std::string& text) {
  if (looksLikeKey(text) && strings().IsStringKeyValid(text)) return text;
  for (const std::string_view missing : engine::assets::missing()) {
    if (!missing.starts_with(missingText)) continue;
    const std::string_view key = missing.substr(missingText.size());
    if (looksLikeKey(key) && text.find(key) != text.npos) return std::string(key);
  }
  return {};
}

bool hasOpenPlaceholder(std::string_view text) {
  for (size_t at = text.find('{'); at != text.npos && at + 2 < text.size(); at = text.find('{', at + 1))
    if (std::isdigit(uint8_t(text[at + 1])) && (text[at + 2] == '}' || text[at + 2] == ':')) return true;
  return false;
}

std::string whyMisfit(const Label& label) {
  constexpr float smallestShare = 0.5f;  // of the letters' own size
  const Object& object = label.object();
  if (object.inParents<widget::TextInput>()) return {};
  switch (label.overflow()) {
    case widget::Overflow::shrink:
      return label.finalFontSize() < label.fontSize() * smallestShare ? "shrinks to less than half" : "";
    case widget::Overflow::clamp:
      return label.wrap(label.text()).fits || isClipped(label) ? "" : "is cut off";
    default:
      break;
  }
  if (isClipped(label)) return {};
  const engine::Rect own = label.rect();
  const Vec2 left = onScreen(object, {own.x, own.center().y}),
             right = onScreen(object, {own.right(), own.center().y});
  if (isOnScreen(left) != isOnScreen(right)) return "leaves the screen";
  const Ref<Object> parent = object.parent();
  const Ref<widget::Widget> face =
      parent && parent->get<widget::Button>() ? parent->get<widget::Widget>() : nullptr;
  const bool standsOnIt = face && face->rect().contains(Vec2(object.position()));
  return standsOnIt && label.width() * object.scale().x > face->width() ? "is wider than its button" : "";
}

// Only what a tap does counts, not a button's own look and the dragging of its list.
bool hearsTaps(const engine::Component& part) {
  if (const auto* button = dynamic_cast<const widget::Button*>(&part)) return !button->clicked.empty();
  if (const auto* code = dynamic_cast<const widget::Listener*>(&part))
    return !code->click.empty() || !code->press.empty() || !code->drag.empty();
  return dynamic_cast<const widget::Receiver*>(&part) && !dynamic_cast<const widget::PressScale*>(&part) &&
         !dynamic_cast<const widget::DragScroll*>(&part);
}

}  // namespace

Objects find(const Thing& thing) {
  if (thing.object)
    return *thing.object && (*thing.object)->activeInHierarchy() ? Objects{*thing.object} : Objects();
  Objects found;
  eachActive([&](Object& object) {
    if (isNamed(object, thing.name)) found.emplace_back(object);
  });
  if (const Wanted wanted(thing.name); found.empty())
    for (const Ref<Label>& label : labels())
      if (wanted.is(textOf(*label))) found.emplace_back(label->object());
  return thing.beside.empty() ? found : nearestTo(thing.beside, found);
}

bool isSeen(const Object& object) {
  const auto widgets = object.allInChildren<widget::Widget>();
  if (widgets.empty()) return object.activeInHierarchy();
  return std::ranges::any_of(widgets, [](const auto& one) { return one->visible(); });
}

std::vector<Ref<Label>> labels() {
  std::vector<Ref<Label>> shown;
  eachActive([&](Object& object) {
    const Ref<Label> label = object.get<Label>();
    if (label && !label->text().empty() && label->visible() && object.worldScale().x != 0)
      shown.push_back(label);
  });
  return shown;
}

std::string textOf(const Label& label) {
  return label.style().markup ? widget::stripMarkup(label.text()) : label.text();
}

Wanted::Wanted(std::string_view text) {
  const bool isKey = text.starts_with('@');
  const std::string key(text.substr(isKey));
  // While the game starts there are no texts yet.
  if (isKey && strings().isLoad && !strings().IsStringKeyValid(key))
    throw std::invalid_argument("No text has the key \"" + key + '"');
  for (const char letter : isKey ? widget::stripMarkup(strings().GetString(key)) : key) {
    if (std::string_view("*?[\\").find(letter) != std::string_view::npos) pattern_ += '\\';
    pattern_ += letter;
  }
  if (!isKey) return;
  pattern_ = text::format(pattern_, "*", "*", "*", "*", "*", "*", "*", "*");
  // Words whose form depends on a value: turn(s), 을(를).
  pattern_ = std::regex_replace(pattern_, std::regex(R"(\S*\(\S*\)\S*)"), "*");
}

bool Wanted::is(const std::string& shown) const { return fnmatch(pattern_.c_str(), shown.c_str(), 0) == 0; }

bool Wanted::isIn(const std::string& shown) const {
  return fnmatch(('*' + pattern_ + '*').c_str(), shown.c_str(), 0) == 0;
}

std::string allTexts() {
  std::string all;
  for (const Ref<Label>& label : labels()) all += (all.empty() ? "\"" : " \"") + textOf(*label) + '"';
  return all;
}

Vec2 middleOf(const Object& object) {
  if (const auto collider = object.get<widget::Collider>()) return onScreen(object, collider->center);
  if (const auto own = object.get<widget::Widget>())
    return onScreen(object, engine::Vec3(own->rect().center()));
  if (const auto panel = object.get<widget::Panel>(); panel && panel->clipping() != widget::Clipping::none)
    return onScreen(object, engine::Vec3(panel->clipRect().center()));
  if (const auto below = object.inChildren<widget::Collider>()) return middleOf(below->object());
  return onScreen(object, {});
}

bool takesTouches() { return !widget::Events::get().ignoreAll; }

std::string whyOutOfReach(const Object& object) {
  if (!takesTouches()) return "the input is locked";
  if (const auto button = object.get<widget::Button>(); button && !button->isEnabled())
    return "it is switched off";
  if (!isSeen(object)) return "it is not seen";
  const Vec2 place = middleOf(object);
  if (!isOnScreen(place)) return "it is outside the screen";
  if (widget::isUnread(place)) return "it has just come under the finger";
  const Ref<Object> hit = widget::hitTest(place).object;
  if (!hit) return "nothing takes a touch there";
  // A label or a picture is touched through what it stands on.
  const Ref<widget::Collider> own = object.inParents<widget::Collider>();
  if (!hit->isChildOf(object) && (!own || &own->object() != hit.get()))
    return "the touch goes to " + hit->path();
  const bool isHeard =
      std::ranges::any_of(hit->components(), [](const auto& part) { return hearsTaps(*part); });
  return hit->get<widget::Button>() && !isHeard ? "nobody hears its taps" : "";
}

Objects reachable() {
  Objects all;
  eachActive([&](Object& object) {
    if (object.get<widget::Collider>() && object.get<widget::Receiver>() && whyOutOfReach(object).empty())
      all.emplace_back(object);
  });
  return all;
}

namespace {

void addFlawsOfTexts(std::vector<Flaw>& found) {
  for (const Ref<Label>& label : labels()) {
    const Object& object = label->object();
    const std::string text = textOf(*label);
    const auto flaw = [&](const std::string& what, Vec2 place = {}) {
      found.push_back({object.path() + ": \"" + text + "\" " + what, place});
    };
    if (!object.inParents<widget::TextInput>()) {
      if (const std::string key = keyIn(text); !key.empty()) flaw("shows the string key " + key);
      if (hasOpenPlaceholder(text)) flaw("has a placeholder that nobody filled");
    }
    if (const std::string why = whyMisfit(*label); !why.empty()) flaw(why, middleOf(object));
  }
}

void addButtonsOutside(std::vector<Flaw>& found) {
  for (const widget::Collider* collider : widget::Collider::all()) {
    const Object& object = collider->object();
    const Ref<widget::Button> button = object.get<widget::Button>();
    const Ref<widget::Widget> face = object.get<widget::Widget>();
    if (button && button->isEnabled() && face && face->visible() && !isClipped(*face) &&
        !isOnScreen(middleOf(object)))
      found.push_back({object.path() + " is a button outside the screen", middleOf(object)});
  }
}

// Without a collider an object never hears of a tap. The rows of lists don't count: all of them listen, also
// where a tap is to do nothing.
void addDeafListeners(std::vector<Flaw>& found) {
  eachActive([&](Object& object) {
    const Ref<widget::Listener> listener = object.get<widget::Listener>();
    if (listener && !listener->click.empty() && !object.get<widget::Collider>() &&
        !object.get<UIGridReuseItem>() && object.inChildren<widget::Widget>())
      found.push_back({object.path() + " listens for taps, but takes no touch", middleOf(object)});
  });
}

}  // namespace

std::vector<Flaw> flaws() {
  std::vector<Flaw> found;
  addFlawsOfTexts(found);
  addButtonsOutside(found);
  addDeafListeners(found);
  return found;
}

std::vector<std::string> missingContent() {
  std::vector<std::string> all = engine::assets::missing();
  // Code that needs a part logs it as missing. Code that only checks whether a part exists is no fault.
  std::erase_if(
      all, [](std::string_view one) { return one.starts_with(missingText) || one.starts_with(missingPart); });
  return all;
}

}  // namespace sight
