// A part of a component's template, by its path below the component's object:
//
//   struct POPUP_notice : POPUP_Base {
//     Bound<widget::Label> title{this, "Anchor/title/label"};
//     Bound<widget::Button> share{this, "btn_share", mayBeMissing};
//     BoundList<engine::Object> grades{this, "icon_grade/icon_grade_{1..12}"};
//   };
//   title->setText("...");
//
// It is looked up when first used. What the template lacks is logged once, unless it may be missing, and a
// harmless stand-in takes what is written to it.
#pragma once

#include <string>
#include <vector>

#include "engine/object.h"
#include "engine/repeated.h"
#include "ui/ruv_binding.h"

namespace widget {
class Button;
class Grid;
class Label;
class Panel;
class ProgressBar;
class ScrollView;
class Slider;
class Sprite;
class Table;
class TextInput;
class Texture;
class Toggle;
class Widget;
}  // namespace widget

inline constexpr bool mayBeMissing = true;

// The name that templates have for this kind of part.
template <class T>
inline constexpr const char* elementKind = "object";
template <>
inline constexpr const char* elementKind<widget::Button> = "button";
template <>
inline constexpr const char* elementKind<widget::Grid> = "grid";
template <>
inline constexpr const char* elementKind<widget::Label> = "label";
template <>
inline constexpr const char* elementKind<widget::Panel> = "panel";
template <>
inline constexpr const char* elementKind<widget::ProgressBar> = "progress";
template <>
inline constexpr const char* elementKind<widget::ScrollView> = "list";
template <>
inline constexpr const char* elementKind<widget::Slider> = "slider";
template <>
inline constexpr const char* elementKind<widget::Sprite> = "sprite";
template <>
inline constexpr const char* elementKind<widget::Table> = "table";
template <>
inline constexpr const char* elementKind<widget::TextInput> = "input";
template <>
inline constexpr const char* elementKind<widget::Texture> = "texture";
template <>
inline constexpr const char* elementKind<widget::Toggle> = "toggle";
template <>
inline constexpr const char* elementKind<widget::Widget> = "widget";

// What a class says about its template.
struct DeclaredPart {
  std::string path;
  const char* kind;
  bool optional;
  bool (*fits)(engine::Object&);  // whether such a thing stands there
};
std::vector<DeclaredPart> declaredParts(const engine::ComponentType& type);

class BoundBase {
 protected:
  BoundBase(engine::Component* owner, std::string_view path, bool optional)
      : owner_(owner), path_(path), optional_(optional) {}
  void declare(const char* kind, bool (*fits)(engine::Object&)) const;
  engine::Ref<engine::Object> place() const;
  void complain() const;  // once

 private:
  engine::Component* owner_;
  std::string path_;
  bool optional_;
  mutable bool complained_ = false;
};

template <class T>
class Bound : BoundBase {
 public:
  Bound(engine::Component* owner, std::string_view path, bool optional = false)
      : BoundBase(owner, path, optional) {
    declare(elementKind<T>, [](engine::Object& object) { return pick(object).alive(); });
  }

  T& operator*() const {
    if (T* found = get()) return *found;
    complain();
    return RUVBindingManager::Default<T>();
  }
  T* operator->() const { return &**this; }
  T* get() const {  // null when it is missing
    if (!found_)
      if (const auto object = place()) found_ = pick(*object);
    return found_.get();
  }
  explicit operator bool() const { return get() != nullptr; }
  operator engine::Ref<T>() const { return get(); }

 private:
  static engine::Ref<T> pick(engine::Object& object) {
    if constexpr (std::is_same_v<T, engine::Object>)
      return object;
    else
      return object.inChildren<T>(true);
  }
  mutable engine::Ref<T> found_;
};

// Parts whose names differ by a number or a word. Their indexes begin at 0, whatever the first number is.
template <class T>
class BoundList {
 public:
  BoundList(engine::Component* owner, std::string_view pattern, bool optional = false) {
    for (const auto& [path, name] : engine::repeated(std::string(pattern)))
      all_.emplace_back(owner, path, optional);
  }
  const Bound<T>& operator[](size_t index) const { return all_.at(index); }
  size_t size() const { return all_.size(); }
  auto begin() const { return all_.begin(); }
  auto end() const { return all_.end(); }

 private:
  std::vector<Bound<T>> all_;
};
