// Shows broken content. An input is an XML file, and stands in a bundle as a template, as an atlas and as a clip.
// Another template uses it as all three, and is then on the screen for two frames.
#include <pugixml.hpp>
#include <random>
#include <sstream>

#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/log_output.h"
#include "fuzz/limits.h"
#include "widgets/test_screen.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

namespace {

constexpr const char* user = R"(<popup>
  <include path="whole" file="it"/>
  <sprite path="part" sprite="it/a" width="90" height="50"/>
  <label path="digits" font="it" text="a 0123"/>
  <sprite path="moved" sprite="it/b"><clip name="c" file="Animation/it"/></sprite>
  <component class="ClipPlayer"/>
</popup>)";

void mount(const std::string& input) {
  static const std::string png = [] {
    const auto bytes = engine::Picture{8, 8, std::vector<uint32_t>(64, 0xff8040ff)}.encodePng();
    return std::string(bytes.begin(), bytes.end());
  }();
  const auto file = [](const char* path, const std::string& text) {
    return engine::assets::MountedFile{path, [text] { return std::optional(text); }};
  };
  engine::assets::mount(
      {file("Prefab/user.xml", user), file("Prefab/it.xml", input), file("Atlas/it.xml", input),
       file("Atlas/it.png", png), file("Animation/it.xml", input)},
      "nothing built in");
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  engine::setLogOutput(nullptr);
  engine::assets::setFolder("/nowhere");
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const TimeLimit limit(30);  // sanitizers make thousands of objects slow, and a busy machine more so
  widget::TestScreen screen;
  engine::Screen::resize(160, 90);
  mount({reinterpret_cast<const char*>(data), size});
  const auto shown = engine::assets::instantiate("Prefab/user", &screen.anchor);
  // Of a template that has become too large some is missing.
  const auto moved = shown ? shown->find("moved") : engine::Ref<engine::Object>();
  if (moved)
    if (const auto player = moved->get<engine::ClipPlayer>()) player->play();
  screen.frame();
  engine::Screen::draw();
  screen.frame();
  engine::forgetWhatWasLoggedOnce();
  return 0;
}

namespace {

using Chance = std::minstd_rand;

// All elements of a file, in their order.
std::vector<pugi::xml_node> elementsOf(const pugi::xml_document& file) {
  struct : pugi::xml_tree_walker {
    std::vector<pugi::xml_node> all;
    bool for_each(pugi::xml_node& node) override {
      if (node.type() == pugi::node_element) all.push_back(node);
      return true;
    }
  } walker;
  const_cast<pugi::xml_document&>(file).traverse(walker);
  return walker.all;
}

auto& among(Chance& chance, auto& all) { return all[chance() % std::size(all)]; }

pugi::xml_attribute anyAttribute(Chance& chance, const pugi::xml_node& node) {
  std::vector<pugi::xml_attribute> all(node.attributes_begin(), node.attributes_end());
  return all.empty() ? pugi::xml_attribute() : among(chance, all);
}

// 0 when it has become too long.
size_t write(const pugi::xml_document& file, uint8_t* to, size_t most) {
  std::ostringstream text;
  file.save(text, "", pugi::format_raw | pugi::format_no_declaration);
  const std::string written = text.str();
  if (written.size() > most) return 0;
  std::ranges::copy(written, to);
  return written.size();
}

void changeValue(Chance& chance, pugi::xml_attribute attribute) {
  static constexpr const char* wild[] = {"nan",        "inf",         "-1",       "0",     "1e30",    "1e-30",
                                         "2147483647", "-2147483648", "",         "1|2|3", "{0..99}", "{#}",
                                         "0,0,0",      "-1e9,1e9",    "0:0 1:1",  "it",    "it/a",    ".",
                                         "true",       "a/b",         "#ffffff80"};
  std::string value = attribute.value();
  if (chance() % 2 == 0) {
    value = among(chance, wild);
  } else {
    const size_t size = value.size();
    value.resize(size + 8);
    value.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(value.data()), size, value.size()));
  }
  attribute = value.c_str();
}

}  // namespace

// Bytes that are changed anywhere seldom leave an XML file. So its elements and their attributes are.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
  Chance chance(seed);
  pugi::xml_document file;
  auto nodes = file.load_buffer(data, size) ? elementsOf(file) : std::vector<pugi::xml_node>();
  if (nodes.empty() || chance() % 16 == 0) return LLVMFuzzerMutate(data, size, most);
  pugi::xml_node node = among(chance, nodes), other = among(chance, nodes);
  switch (chance() % 6) {
    case 0:
      if (node != file.document_element()) node.parent().remove_child(node);
      break;
    case 1:
      if (auto copied = pugi::xml_document(); copied.append_copy(other))
        node.append_copy(copied.first_child());
      break;
    case 2:
      if (const auto attribute = anyAttribute(chance, other); attribute && !node.attribute(attribute.name()))
        node.append_copy(attribute);
      break;
    case 3:
      node.remove_attribute(anyAttribute(chance, node));
      break;
    default:
      if (const auto attribute = anyAttribute(chance, node)) changeValue(chance, attribute);
  }
  const size_t written = write(file, data, most);
  return written == 0 ? LLVMFuzzerMutate(data, size, most) : written;
}

// Puts an element of the second file into the first.
extern "C" size_t LLVMFuzzerCustomCrossOver(const uint8_t* first, size_t firstSize, const uint8_t* second,
                                            size_t secondSize, uint8_t* to, size_t most, unsigned seed) {
  Chance chance(seed);
  pugi::xml_document file, other;
  if (!file.load_buffer(first, firstSize) || !other.load_buffer(second, secondSize)) return 0;
  auto nodes = elementsOf(file), others = elementsOf(other);
  if (nodes.empty() || others.empty()) return 0;
  among(chance, nodes).append_copy(among(chance, others));
  return write(file, to, most);
}
