// Layouts of objects in XML: one element an object, addressed by its path; missing levels become plain
// objects.
//
//   <popup layer="DEPTH1">                          the kind of the root; its name is the file's
//     <include file="frames/window"/>               another file's elements, to be changed below
//     <label path="Anchor/title" text="@s1523"/>
//     <button path="Anchor/slot_{1..3}" at="-200,0" step="200,0" text="slot {#}">
//       <click method="OnSlot" argument="{#}"/>      an item of the list field "click"
//       <sprite path="new" at="80,30" active="0"/>   below its parent
//       <component class="GUIWidgetResizer" _goTarget="Anchor/title"/>
//     </button>
//     <clip name="common_popup_in"> ... </clip>      or file="clips/popup_in"; "fly_{01..07}" and "{in,out}"
//                                                    give it several names
//   </popup>
//
// Any object has `at`, `scale`, `angles`, `layer`, `active`, and `enabled`, which is that of its first
// component; the rest are fields of its components. `base="OTHER"` at the root makes a variant: that file's
// elements come first. References to objects are paths from the root of the file ("." is the root).
#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/element.h"

namespace pugi {
class xml_node;
}

namespace engine {

class TemplateReader {
 public:
  // The text of a file, by the name that templates use; none when there is no such file.
  using Load = std::function<std::optional<std::string>(std::string_view file)>;
  explicit TemplateReader(Load load) : load_(std::move(load)) {}

  // Puts the file's elements into `root`. False when there is no such file. Whatever is wrong is left out and
  // told in `problems`, as "file:line: reason".
  bool read(Object& root, std::string_view file);
  const std::vector<std::string>& problems() const { return problems_; }

 private:
  friend class Element;
  struct File;
  struct Reference {
    Ref<Component> component;
    Element::Attributes attributes;
    Object* root;
    int line;
    std::string file;
  };

  // Stands in the template itself. What it moves is looked up once all objects are made.
  struct WrittenClip {
    Ref<Object> object;
    std::shared_ptr<const class Clip> clip;
    int line;
    std::string file;
  };

  void readFile(Object& root, std::string_view file);
  void readElement(const pugi::xml_node& node, Object& under, bool isRoot);
  void readObject(const pugi::xml_node& node, Object& object, bool fresh);
  void readChildren(const pugi::xml_node& node, Object& object);
  void readComponent(const pugi::xml_node& node, Object& object);
  void readClip(const pugi::xml_node& node, Object& object);
  Element::Attributes attributesOf(const pugi::xml_node& node);
  void build(Element& element, std::string_view kind);
  void applyCommon(Element& element);
  void applyTo(Component& component, Element::Attributes& attributes);
  void finish(Element& element);
  void resolve();
  void problem(std::string_view reason);

  Load load_;
  std::vector<std::string> problems_;
  std::vector<Reference> references_;
  std::vector<WrittenClip> clips_;
  std::vector<const File*> files_;    // the one that is being read, behind those that include it
  std::vector<std::string> numbers_;  // of the repeats around this element
  Object* root_ = nullptr;
  int order_ = 0, line_ = 0;
};

// What a class looks up in its template: the path, and the kind of element that stands there.
struct TemplatePart {
  std::string path, kind;
};
// The text of a template that nobody has drawn yet, laid out from what its class looks up. `base` names the
// template that stands behind it.
std::string outline(std::span<const TemplatePart> parts, std::string_view base = {});

}  // namespace engine
