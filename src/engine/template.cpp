#include "engine/template.h"

#include <pugixml.hpp>
#include <sstream>

#include "engine/budget.h"
#include "engine/clip.h"
#include "engine/clip_pose.h"
#include "engine/draw.h"
#include "engine/log.h"
#include "engine/markup.h"
#include "engine/numbers.h"
#include "engine/repeated.h"
#include "engine/text_error.h"
#include "engine/text_parts.h"

namespace engine {

namespace {

std::map<std::string, std::function<void(Element&)>, std::less<>>& kinds() {
  static std::map<std::string, std::function<void(Element&)>, std::less<>> all;
  return all;
}

struct Unreadable : std::runtime_error {
  using std::runtime_error::runtime_error;
};

std::string inQuotes(std::string_view text) { return '"' + std::string(text) + '"'; }

template <class T>
T number(std::string_view text) {
  const auto value = toNumber<T>(text);
  if (!value) throw Unreadable(inQuotes(text) + " is no number");
  return *value;
}

bool flag(std::string_view text) {
  if (text == "1" || text == "true") return true;
  if (text == "0" || text == "false") return false;
  throw Unreadable(inQuotes(text) + " is neither 1 nor 0");
}

// Switches the component on or off. What can't be read is told, and changes nothing.
void enable(Component& component, std::string_view text, const auto& tell) {
  try {
    component.setEnabled(flag(text));
  } catch (const Unreadable& error) {
    tell(std::string("enabled: ") + error.what());
  }
}

// Reads two or three numbers. Without a third one, z stays as it is.
void place(std::string_view text, Vec3& value) {
  const auto parts = splitAt(text, ",");
  if (parts.size() < 2 || parts.size() > 3) throw Unreadable(inQuotes(text) + " is no place like \"10,-20\"");
  value.x = number<float>(parts[0]);
  value.y = number<float>(parts[1]);
  if (parts.size() == 3) value.z = number<float>(parts[2]);
}

Color color(std::string_view text) {
  const auto value = text.starts_with('#') ? hexColor(text.substr(1)) : std::nullopt;
  if (!value) throw Unreadable(inQuotes(text) + " is no colour like \"#FFCC00\" or \"#FFCC0080\"");
  return *value;
}

int layer(std::string_view name) {
  const int found = layerByName(name);
  if (found < 0) throw Unreadable("there is no layer " + inQuotes(name));
  return found;
}

// Whether a child of an element stands for an object of its own.
bool isElement(const pugi::xml_node& node) {
  const std::string_view tag = node.name();
  return node.attribute("path") || tag == "include" || tag == "object" || kinds().contains(tag);
}

// Writes the attributes into the fields of a component. References wait until all objects are made: the first
// round writes everything else, the second only them.
class AttributeWriter final : public FieldVisitor {
 public:
  AttributeWriter(Element::Attributes& attributes, Object* root) : attributes_(attributes), root_(root) {
    levels_.emplace_back();
  }
  std::set<std::string, std::less<>> used;
  std::vector<std::string> problems;
  bool references = false;

  void visit(const char* name, bool& field) override { take(name, field, flag); }
  void visit(const char* name, int& field) override { take(name, field, number<int>); }
  void visit(const char* name, float& field) override { take(name, field, number<float>); }
  void visit(const char* name, std::string& field) override {
    take(name, field, [](std::string_view text) { return std::string(text); });
  }
  void visit(const char* name, Vec2& field) override {
    take(name, field, [](std::string_view text) {
      Vec3 value;
      place(text, value);
      return Vec2(value);
    });
  }
  void visit(const char* name, Vec3& field) override {
    take(name, field, [&](std::string_view text) {
      Vec3 value = field;
      place(text, value);
      return value;
    });
  }
  void visit(const char* name, Color& field) override { take(name, field, color); }
  void visitNamed(const char* name, int& field, const char* valueNames) override {
    take(name, field, [&](std::string_view text) {
      const auto names = splitAt(valueNames, " ");
      const auto found = std::find(names.begin(), names.end(), text);
      if (found == names.end()) throw Unreadable(inQuotes(text) + " is none of: " + valueNames);
      return static_cast<int>(found - names.begin());
    });
  }
  void visit(const char* name, Ref<Object>& field) override {
    if (const auto* text = takeText(name))
      refer(*text, [&](Object& target) {
        field = target;
        return true;
      });
  }
  void visit(const char* name, Ref<Component>& field, bool (*fits)(Component&)) override {
    if (const auto* text = takeText(name))
      refer(*text, [&](Object& target) {
        for (const auto& component : target.components())
          if (fits(*component)) {
            field = *component;
            return true;
          }
        return false;
      });
  }
  void visitCount(const char* name, size_t& count) override {
    Level& level = levels_.back();
    level.list = name;
    level.next = 0;
    level.parts.clear();
    if (const auto* text = takeText(name)) {
      for (const std::string_view part : splitAt(*text, "|")) level.parts.emplace_back(part);
      count = level.parts.size();
    } else {
      size_t given = 0;
      while (hasAny(level.prefix + name + '[' + std::to_string(given) + "].")) ++given;
      if (given > 0) count = given;
    }
    level.left = count;
  }
  void enter(const char* name) override {
    Level& level = levels_.back();
    std::string prefix = level.prefix + name;
    if (level.left > 0 && level.list == name) {
      prefix += '[' + std::to_string(level.next++) + ']';
      --level.left;
    }
    levels_.emplace_back().prefix = prefix + '.';
  }
  void leave() override { levels_.pop_back(); }

 private:
  struct Level {
    std::string prefix;
    std::string list;                // the list field whose items follow
    size_t next = 0, left = 0;       // the number of its next item, and how many are still to come
    std::vector<std::string> parts;  // its items when they are written as one attribute: "1|2|3"
  };

  // The text for the next field of that name. It counts as used from now on.
  const std::string* takeText(const char* name) {
    Level& level = levels_.back();
    if (level.left > 0 && level.list == name) {
      --level.left;
      return level.next < level.parts.size() ? &level.parts[level.next++] : nullptr;
    }
    if (used.size() == attributes_.size()) return nullptr;
    const auto found = level.prefix.empty() ? attributes_.find(std::string_view(name))
                                            : attributes_.find(level.prefix + name);
    if (found == attributes_.end()) return nullptr;
    used.insert(found->first);
    return &found->second;
  }
  bool hasAny(const std::string& prefix) const {
    const auto found = attributes_.lower_bound(prefix);
    return found != attributes_.end() && found->first.starts_with(prefix);
  }
  template <class T, class Read>
  void take(const char* name, T& field, Read read) {
    const auto* text = takeText(name);
    if (text == nullptr || root_ != nullptr) return;
    try {
      field = read(*text);
    } catch (const Unreadable& error) {
      problems.push_back(std::string(name) + ": " + error.what());
    }
  }
  template <class Store>
  void refer(const std::string& path, Store store) {
    references = true;
    if (root_ == nullptr || path.empty()) return;
    const Ref<Object> target = path == "." ? Ref<Object>(root_) : root_->find(path);
    if (!target || !store(*target)) problems.push_back("nothing that fits at " + inQuotes(path));
  }

  Element::Attributes& attributes_;
  Object* root_;  // null in the first round
  std::vector<Level> levels_;
};

}  // namespace

ElementKind::ElementKind(std::string_view name, std::function<void(Element&)> build) {
  if (!kinds().emplace(name, std::move(build)).second)
    logError("two kinds of elements are called " + std::string(name));
}

// --- what a kind may do

std::optional<std::string> Element::take(std::string_view attribute) {
  const auto found = attributes_.find(attribute);
  if (found == attributes_.end()) return {};
  std::string value = std::move(found->second);
  attributes_.erase(found);
  return value;
}

void Element::set(std::string_view attribute, std::string_view value) {
  attributes_.insert_or_assign(std::string(attribute), std::string(value));
}

void Element::suggest(std::string_view attribute, std::string_view value) {
  if (fresh) attributes_.emplace(attribute, value);
}

void Element::rename(std::string_view from, std::string_view to) {
  if (auto value = take(from)) set(to, *value);
}

void Element::apply() {
  for (size_t i = 0; i < object.components().size(); ++i)
    if (!attributes_.empty()) reader_.applyTo(*object.components()[i], attributes_);
}

namespace {

// Those that begin with the prefix, without it.
Element::Attributes takeBelow(const std::string& prefix, Element::Attributes& all) {
  Element::Attributes own;
  for (auto at = all.lower_bound(prefix); at != all.end() && at->first.starts_with(prefix);
       at = all.erase(at))
    own.emplace(at->first.substr(prefix.size()), std::move(at->second));
  return own;
}

}  // namespace

Object& Element::part(std::string_view name, std::string_view kind) {
  const Ref<Object> there = object.find(name);
  Element element(reader_, there ? *there : Object::create(name, &object), !there, ++reader_.order_,
                  takeBelow(std::string(name) + '.', attributes_));
  reader_.build(element, kind);
  return element.object;
}

// --- reading

namespace {

constexpr int mostLevels = 200, mostFiles = 50;  // inside each other; reading calls itself for each
constexpr size_t largest = 8 << 20;              // in letters; our own largest template takes a tenth of it
// What these take besides what is written, and what it takes to look at one while searching for a name.
constexpr size_t lettersOfObject = 250, lettersOfAttribute = 20, lettersOfClip = 100, lettersToLook = 4;

// For a template with all that it includes. What goes beyond is told once, and then nothing more is read.
struct TemplateBudget : Budget {
  using Budget::Budget;
  bool isTold = false;
};

int levelOf(const Object& object) {
  int level = 0;
  for (Ref<Object> up = object.parent(); up; up = up->parent()) ++level;
  return level;
}

}  // namespace

struct TemplateReader::File {
  File(std::string_view name, std::string text, TemplateBudget& budget)
      : budget(budget), name(name), text(std::move(text)) {
    const std::string& all = this->text;
    for (size_t at = all.find('\n'); at != all.npos; at = all.find('\n', at + 1))
      breaks.push_back(static_cast<ptrdiff_t>(at) + 1);
  }
  TemplateBudget& budget;
  std::string name, text;
  pugi::xml_document document;
  std::vector<ptrdiff_t> breaks;  // where each line but the first begins

  int line(ptrdiff_t offset) const {
    return 1 + int(std::ranges::upper_bound(breaks, offset) - breaks.begin());
  }
};

namespace {

void tell(std::vector<std::string>& problems, const std::string& file, int line, std::string_view reason) {
  constexpr size_t most = 1000;
  if (problems.size() > most) return;
  if (problems.size() == most) reason = "and there are more problems";
  problems.push_back(file + ':' + std::to_string(line) + ": " + std::string(reason));
}

// The text with the number of the innermost repeat in place of each "{#}".
std::string numbered(std::string_view text, const std::vector<std::string>& numbers, Budget& budget) {
  constexpr std::string_view sign = "{#}";
  budget.take(text.size());
  if (numbers.empty()) return std::string(text);
  std::string written;
  while (true) {
    const size_t at = text.find(sign);
    written += text.substr(0, at);
    if (at == text.npos) return written;
    budget.take(numbers.back().size());
    written += numbers.back();
    text.remove_prefix(at + sign.size());
  }
}

// The object there, if any.
Ref<Object> find(Object& under, std::string_view path, Budget& budget) {
  Ref<Object> at = under;
  while (at && !path.empty()) {
    const std::string_view step = path.substr(0, path.find('/'));
    path.remove_prefix(std::min(path.size(), step.size() + 1));
    budget.take(at->childCount() * lettersToLook);
    at = at->find(step);
  }
  return at;
}

}  // namespace

void TemplateReader::problem(std::string_view reason) {
  if (files_.empty()) return tell(problems_, "template", line_, reason);
  TemplateBudget& budget = files_.back()->budget;
  if (!std::exchange(budget.isTold, budget.isUsedUp())) tell(problems_, files_.back()->name, line_, reason);
}

bool TemplateReader::read(Object& root, std::string_view file) {
  if (!load_(file)) return false;
  readFile(root, file);
  resolve();
  return true;
}

void TemplateReader::readFile(Object& root, std::string_view name) {
  for (const File* outer : files_)
    if (outer->name == name) return problem(inQuotes(name) + " includes itself");
  TemplateBudget own(largest);
  TemplateBudget& budget = files_.empty() ? own : files_.back()->budget;
  if (files_.size() >= mostFiles) return problem("its files are nested too deep");
  auto text = load_(name);
  if (!text) return problem("there is no template " + inQuotes(name));
  File file(name, std::move(*text), budget);
  Object* const outerRoot = std::exchange(root_, &root);
  const int outerLine = std::exchange(line_, 1);
  files_.push_back(&file);
  // Reading calls itself for each level, and a file with too many levels would overflow the stack.
  struct : pugi::xml_tree_walker {
    bool for_each(pugi::xml_node&) override { return depth() < mostLevels; }
  } isShallow;
  try {
    budget.take(file.text.size());
    if (const auto result = file.document.load_string(file.text.c_str()); !result) {
      line_ = file.line(result.offset);
      problem(result.description());
    } else if (!file.document.traverse(isShallow)) {
      problem("it is nested too deep");
    } else {
      readElement(file.document.document_element(), root, true);
    }
  } catch (const std::exception& error) {
    problem(error.what());
  }
  files_.pop_back();
  root_ = outerRoot;
  line_ = outerLine;
}

Element::Attributes TemplateReader::attributesOf(const pugi::xml_node& node) {
  Element::Attributes all;
  Budget& budget = files_.back()->budget;
  const auto add = [&](const std::string& prefix, const pugi::xml_attribute& attribute) {
    std::string name = prefix + attribute.name();
    budget.take(name.size() + lettersOfAttribute);
    all.emplace(std::move(name), numbered(attribute.value(), numbers_, budget));
  };
  for (const auto& attribute : node.attributes()) add("", attribute);
  // Children that are no elements of their own are items of the list field that they are called after.
  std::map<std::string, int> counts;
  for (const auto& child : node.children()) {
    const std::string tag = child.name();
    budget.take(tag.size());
    if (child.type() != pugi::node_element || isElement(child) || tag == "component" || tag == "clip")
      continue;
    const std::string prefix = tag + '[' + std::to_string(counts[tag]++) + "].";
    for (const auto& attribute : child.attributes()) add(prefix, attribute);
  }
  return all;
}

void TemplateReader::readElement(const pugi::xml_node& node, Object& under, bool isRoot) {
  line_ = files_.back()->line(node.offset_debug());
  if (isRoot) {
    if (const auto base = node.attribute("base")) readFile(under, base.value());
    return readObject(node, under, under.childCount() == 0 && under.components().empty());
  }
  const std::string tag = node.name();
  const int line = line_;
  const int level = levelOf(under);
  Budget& budget = files_.back()->budget;
  const auto readOne = [&](std::string_view path) {
    const auto steps = splitAt(path, "/");
    if (level + std::ssize(steps) > mostLevels) return problem("it is nested too deep");
    budget.take(steps.size() * lettersOfObject);
    Ref<Object> at = under;
    bool fresh = false;
    for (const std::string_view step : steps) {
      const Ref<Object> next = find(*at, step, budget);
      fresh = !next;
      at = next ? *next : Object::create(step, at.get());
    }
    line_ = line;
    if (tag == "include") {
      if (!node.attribute("file")) return problem("an include names its file");
      readFile(*at, node.attribute("file").value());
    }
    readObject(node, *at, fresh);
  };

  const size_t outerNumbers = numbers_.size();
  try {
    const std::string path = numbered(node.attribute("path").value(), numbers_, budget);
    if (path.empty() && tag != "include") return problem("<" + tag + "> has no path");
    Vec3 step;
    if (node.attribute("step")) place(node.attribute("step").value(), step);
    const auto repeats = repeated(path, budget);
    const bool isRepeated = path.find('{') != path.npos;
    for (size_t i = 0; i < repeats.size(); ++i) {
      const auto& [own, number] = repeats[i];
      if (!isRepeated) return readOne(own);
      numbers_.push_back(number);
      readOne(own);
      if (const Ref<Object> made = find(under, own, budget))
        made->setPosition(made->position() + step * static_cast<float>(i));
      numbers_.pop_back();
    }
  } catch (const std::exception& error) {
    problem(error.what());
    numbers_.resize(outerNumbers);
  }
}

void TemplateReader::readObject(const pugi::xml_node& node, Object& object, bool fresh) {
  Element element(*this, object, fresh, ++order_, attributesOf(node));
  for (const char* own : {"path", "step", "base"}) element.take(own);
  const std::string tag = node.name();
  if (tag == "include") element.take("file");
  const int line = line_;
  build(element, tag == "include" ? "object" : tag);
  readChildren(node, object);
  line_ = line;
}

void TemplateReader::readChildren(const pugi::xml_node& node, Object& object) {
  for (const auto& child : node.children()) {
    if (files_.back()->budget.isUsedUp()) return;
    if (child.type() != pugi::node_element) continue;
    line_ = files_.back()->line(child.offset_debug());
    const std::string_view tag = child.name();
    if (tag == "component")
      readComponent(child, object);
    else if (tag == "clip")
      readClip(child, object);
    else if (isElement(child))
      readElement(child, object, false);
  }
}

void TemplateReader::readComponent(const pugi::xml_node& node, Object& object) {
  Element::Attributes attributes = attributesOf(node);
  const std::string name = attributes["class"];
  attributes.erase("class");
  const ComponentType* type = ComponentType::find(name);
  if (type == nullptr) return problem("there is no component class " + inQuotes(name));
  Component* component = nullptr;
  for (const auto& there : object.components())
    if (&there->type() == type) component = there.get();
  if (component == nullptr) component = &object.add(*type);
  if (const auto on = attributes.extract("enabled"))
    enable(*component, on.mapped(), [this](std::string_view reason) { problem(reason); });
  applyTo(*component, attributes);
  for (const auto& [field, value] : attributes) problem(name + " has no field " + inQuotes(field));
}

void TemplateReader::readClip(const pugi::xml_node& node, Object& object) {
  Budget& budget = files_.back()->budget;
  try {
    const auto names = repeated(node.attribute("name").value(), budget);
    ClipPtr clip;
    if (const auto file = node.attribute("file")) {
      const auto text = load_(file.value());
      if (!text) throw std::invalid_argument("there is no clip " + inQuotes(file.value()));
      budget.take(text->size());
      pugi::xml_document document;
      const auto result = document.load_string(text->c_str());
      ptrdiff_t at = result.offset;
      try {
        if (!result) throw std::invalid_argument(result.description());
        clip = parseClip(document.document_element(), budget, &at);
      } catch (const std::invalid_argument& error) {
        throw std::invalid_argument(std::string(file.value()) + ':' + std::to_string(lineOf(*text, at)) +
                                    ": " + error.what());
      }
    } else {
      clip = parseClip(node, budget);
      clips_.push_back({object, clip, line_, files_.back()->name});
    }
    auto& player = object.getOrAdd<ClipPlayer>();
    budget.take(names.size() * (lettersOfClip + player.states().size() * lettersToLook));
    for (const auto& [name, number] : names) player.add(clip, name);
  } catch (const std::exception& error) {
    problem(error.what());
  }
}

void TemplateReader::build(Element& element, std::string_view kind) {
  const auto found = kinds().find(kind);
  if (found == kinds().end() && kind != "object")
    return problem("there is no kind of element called " + inQuotes(kind));
  applyCommon(element);
  if (found != kinds().end()) found->second(element);
  finish(element);
}

void TemplateReader::applyCommon(Element& element) {
  Object& object = element.object;
  const auto take = [&](const char* name, const auto& use) {
    try {
      if (const auto value = element.take(name)) use(*value);
    } catch (const Unreadable& error) {
      problem(std::string(name) + ": " + error.what());
    }
  };
  take("at", [&](std::string_view text) {
    Vec3 position = object.position();
    place(text, position);
    object.setPosition(position);
  });
  take("scale", [&](std::string_view text) {
    Vec3 scale = object.scale();
    if (text.find(',') == text.npos)
      scale.x = scale.y = scale.z = number<float>(text);
    else
      place(text, scale);
    object.setScale(scale);
  });
  take("angles", [&](std::string_view text) {
    Vec3 angles = object.angles();
    if (text.find(',') == text.npos)
      angles.z = number<float>(text);
    else
      place(text, angles);
    object.setAngles(angles);
  });
  take("layer", [&](std::string_view text) { object.setLayer(layer(text), true); });
  take("active", [&](std::string_view text) { object.setActive(flag(text)); });
}

void TemplateReader::applyTo(Component& component, Element::Attributes& attributes) {
  files_.back()->budget.take(lettersOfAttribute);  // an object may have a hundred components
  AttributeWriter writer(attributes, nullptr);
  component.fields(writer);
  for (const std::string& one : writer.problems) problem(one);
  if (writer.references)
    references_.push_back({component, attributes, root_, line_, files_.empty() ? "" : files_.back()->name});
  if (writer.used.empty()) return;
  component.fieldsChanged();
  for (const std::string& name : writer.used) attributes.erase(name);
}

void TemplateReader::finish(Element& element) {
  const auto text = element.attributes_.find("text");
  if (text != element.attributes_.end() && text->second.starts_with('@')) {
    text->second.erase(0, 1);
    putKeyedText(element.object, text->second);
  }
  element.apply();
  if (const auto on = element.take("enabled"); on && !element.object.components().empty())
    enable(*element.object.components().front(), *on, [this](std::string_view reason) { problem(reason); });
  // The remaining attributes may belong to objects below, like "icon/new.color".
  while (!element.attributes_.empty()) {
    const std::string name = element.attributes_.begin()->first;
    const size_t dot = name.rfind('.');
    const Ref<Object> below =
        dot == name.npos ? Ref<Object>() : find(element.object, name.substr(0, dot), files_.back()->budget);
    if (!below) {
      element.attributes_.erase(name);
      problem("nothing here takes " + inQuotes(name));
      continue;
    }
    Element inner(*this, *below, false, element.order,
                  takeBelow(name.substr(0, dot + 1), element.attributes_));
    build(inner, "object");
  }
}

void TemplateReader::resolve() {
  for (const WrittenClip& played : std::exchange(clips_, {})) {
    if (!played.object) continue;
    const ClipPose pose(played.clip, *played.object);
    for (const std::string& missing : pose.missing())
      tell(problems_, played.file, played.line, "clip " + played.clip->name + " finds " + missing);
  }
  for (Reference& reference : std::exchange(references_, {})) {
    if (!reference.component) continue;
    AttributeWriter writer(reference.attributes, reference.root);
    reference.component->fields(writer);
    reference.component->fieldsChanged();
    for (const std::string& one : writer.problems) tell(problems_, reference.file, reference.line, one);
  }
}

// --- a template that nobody has drawn

namespace {

using KindsByPath = std::map<std::string_view, std::string_view>;

bool isInsideAnother(const KindsByPath& parts, std::string_view path) {
  for (size_t slash = path.rfind('/'); slash != path.npos && slash > 0; slash = path.rfind('/', slash - 1))
    if (parts.contains(path.substr(0, slash))) return true;
  return false;
}

// Labels and buttons show their own name, unless a label inside them speaks for them.
std::string textFor(const KindsByPath& parts, std::string_view path) {
  const std::string inside = std::string(path) + '/';
  const bool hasLabel = std::ranges::any_of(
      parts, [&](const auto& part) { return part.second == "label" && part.first.starts_with(inside); });
  return hasLabel ? "" : std::string(lastPart(path));
}

}  // namespace

std::string outline(std::span<const TemplatePart> parts, std::string_view base) {
  KindsByPath kindOf;
  std::string top = "panel";
  for (const auto& [path, kind] : parts) {
    if (path == ".") top = kind;
    if (!path.empty() && path != ".") kindOf.emplace(path, kind);
  }

  // Parts that are inside no other part share the screen evenly. All others lie in the middle of their
  // parent.
  const auto count =
      std::ranges::count_if(kindOf, [&](const auto& part) { return !isInsideAnother(kindOf, part.first); });
  const int columns = std::max(1, static_cast<int>(std::ceil(std::sqrt(count * 1.5))));
  const int rows = std::max(1, static_cast<int>((count + columns - 1) / columns));
  const int width = 1160 / columns, height = 600 / rows;

  pugi::xml_document document;
  pugi::xml_node root = document.append_child(kinds().contains(top) ? top.c_str() : "object");
  if (!base.empty()) root.append_attribute("base") = std::string(base).c_str();
  int place = 0;
  for (const auto& [path, kind] : kindOf) {
    const bool known = kinds().contains(kind);
    pugi::xml_node node = root.append_child(known ? std::string(kind).c_str() : "object");
    node.append_attribute("path") = std::string(path).c_str();
    if (!isInsideAnother(kindOf, path)) {
      const int x = place % columns * width - 580 + width / 2;
      const int y = 300 - height / 2 - place / columns * height;
      node.append_attribute("at") = (std::to_string(x) + ',' + std::to_string(y)).c_str();
      ++place;
    }
    if (kind != "label" && kind != "button") continue;
    node.append_attribute("text") = textFor(kindOf, path).c_str();
    node.append_attribute("width") = std::min(width - 16, 240);
    if (kind == "button") node.append_attribute("height") = std::clamp(height - 12, 40, 84);
    if (kind == "label") node.append_attribute("height") = 28;
    if (kind == "label" && !base.empty()) node.append_attribute("color") = "#24345A";
  }
  std::ostringstream text;
  document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration);
  return text.str();
}

}  // namespace engine
