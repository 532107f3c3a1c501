// The kinds of elements that templates are written in. A kind brings along what such a thing always has, so
// that a template names only what is special:
//
//   <button path="Anchor/btn_ok" at="-110,-150" text="ok"/>
//
// is an object "btn_ok" with everything that this says (and `text` becomes the text of its child "label"):
//
//   const ElementKind button{"button", [](Element& e) {
//     e.suggest("width", "200");                       // unless the template says otherwise
//     e.suggest("background.sprite", "common/button");  // a field of a child
//     e.rename("text", "label.text");
//     e.need<Button>();
//     e.part("background", "sprite");
//     e.part("label", "label");
//   }};
//
// What a kind leaves of the attributes are fields of the object's components, by the names that
// Component::fields gives them. An element whose object exists already (from a frame that was included, a
// variant's base, a part of another element) changes it: kinds run again, so they get or add.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/hook.h"
#include "engine/object.h"

namespace engine {

class Element {
 public:
  using Attributes = std::map<std::string, std::string, std::less<>>;

  Object& object;
  const bool fresh;  // made by this element; false: the element only changes it
  const int order;   // grows through the document, and is the depth of a widget that names none

  template <class T>
  T& need() {
    return object.getOrAdd<T>();
  }
  // The child of that name. If it is missing, it is made as an element of that kind. Attributes called
  // "name.something" belong to it.
  Object& part(std::string_view name, std::string_view kind);

  bool has(std::string_view attribute) const { return attributes_.contains(attribute); }
  // Also removes the attribute, so that nobody else gets it.
  std::optional<std::string> take(std::string_view attribute);
  void set(std::string_view attribute, std::string_view value);
  void suggest(std::string_view attribute, std::string_view value);  // for a fresh object that has none
  void rename(std::string_view from, std::string_view to);

  // Sets the fields that the attributes name. This happens by itself at the end, so only a kind whose next
  // step looks at the fields has to call it.
  void apply();

 private:
  friend class TemplateReader;
  Element(class TemplateReader& reader, Object& object, bool fresh, int order, Attributes attributes)
      : object(object), fresh(fresh), order(order), reader_(reader), attributes_(std::move(attributes)) {}

  TemplateReader& reader_;
  Attributes attributes_;
};

struct ElementKind {
  ElementKind(std::string_view name, std::function<void(Element&)> build);
};

// Templates write a text of the string tables as text="@key". Whoever has the tables says how it gets on the
// object, for every copy anew; until then the key is shown.
inline Hook<void(Object&, std::string_view key)> putKeyedText;

}  // namespace engine
