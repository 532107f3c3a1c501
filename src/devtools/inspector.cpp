#include "devtools/inspector.h"

#include <poll.h>
#include <unistd.h>

#include <cstdio>
#include <pugixml.hpp>
#include <sstream>

#include "devtools/inspection.h"
#include "devtools/item_debug.h"
#include "engine/call.h"
#include "engine/switches.h"
#include "engine/template.h"
#include "engine/text_parts.h"
#include "engine/world.h"

namespace devtools {
namespace {

using engine::Component;
using engine::ComponentType;
using engine::Object;
using engine::Ref;

bool wanted = false;

constexpr const char* help = R"(NAME                a component class, or an object: what the scene has of it
CLASS.FIELD=VALUE   sets a field, as a template would
CLASS.METHOD [WITH] calls a method; "1" in quotes is a text, 1 a number
add CLASS [OBJECT]  puts a component on that object, or on one of its own)";

std::vector<Ref<Component>> componentsOf(const ComponentType& type) {
  std::vector<Ref<Component>> found;
  for (const auto& root : engine::World::current().roots())
    root->forEach([&](Object& object) {
      for (const auto& component : object.components())
        if (&component->type() == &type) found.emplace_back(component.get());
    });
  return found;
}

// Finds an object by its name or the end of its path. If there are several, one that is shown.
Ref<Object> objectAt(std::string_view name) {
  const std::string end = '/' + std::string(name);
  Ref<Object> found;
  for (const auto& root : engine::World::current().roots())
    root->forEach([&](Object& object) {
      if ((!found || (!found->activeInHierarchy() && object.activeInHierarchy())) &&
          ('/' + object.path()).ends_with(end))
        found = object;
    });
  return found;
}

// Adds the component if the object has none, and sets the field. Returns what was wrong.
Lines write(Object& object, const std::string& type, const std::string& field = {},
            const std::string& value = {}) {
  pugi::xml_document document;
  pugi::xml_node component = document.append_child("object").append_child("component");
  component.append_attribute("class") = type.c_str();
  if (!field.empty()) component.append_attribute(field.c_str()) = value.c_str();
  std::ostringstream text;
  document.save(text);
  engine::TemplateReader reader([&text](std::string_view) { return text.str(); });
  reader.read(object, "inspector");
  return reader.problems();
}

// As in a template, but a text may also stand in double quotes.
engine::Argument argumentOf(std::string_view text) {
  if (text.size() >= 2 && text.front() == '"' && text.back() == '"')
    return std::string(text.substr(1, text.size() - 2));
  return engine::parseArgument(text);
}

void tell(std::string& answer, Component& component) {
  answer += component.object().path() + ": " + component.type().name + '\n';
  auto* const telling = dynamic_cast<Telling*>(&component);
  for (const std::string& line : telling ? telling->lines() : fieldLines(component))
    answer += "  " + line + '\n';
}

std::string add(std::string_view words) {
  const size_t space = std::min(words.find(' '), words.size());
  const std::string type(words.substr(0, space));
  if (!ComponentType::find(type)) return "there is no component class " + type + '\n';
  const std::string_view place = words.substr(std::min(space + 1, words.size()));
  const Ref<Object> object = place.empty() ? Ref<Object>(Object::create(type)) : objectAt(place);
  if (!object) return "there is no object " + std::string(place) + '\n';
  std::string answer;
  for (const std::string& problem : write(*object, type)) answer += problem + '\n';
  for (const auto& component : object->components())
    if (component->type().name == type) tell(answer, *component);
  return answer;
}

std::string change(const ComponentType& type, std::string_view member, std::string_view rest) {
  const bool sets = rest.starts_with('=');
  if (!sets && !type.method(member)) return type.name + " has no method " + std::string(member) + '\n';
  const std::string_view value = rest.substr(std::min<size_t>(1, rest.size()));
  std::string answer;
  for (const auto& component : componentsOf(type)) {
    if (!component) continue;  // a method that was called on another component may have destroyed it
    if (sets) {
      const Lines problems = write(component->object(), type.name, std::string(member), std::string(value));
      if (!problems.empty()) return problems.front() + '\n';  // the other components would report the same
    } else {
      component->call(member, argumentOf(value));
    }
    if (component) tell(answer, *component);
  }
  return answer.empty() ? "the scene has no " + type.name + "; add it first\n" : answer;
}

// Reads without waiting, once a frame.
struct Terminal : Component {
  std::string typed;

  void update() override {
    pollfd input{STDIN_FILENO, POLLIN, 0};
    char bytes[4096];
    while (poll(&input, 1, 0) == 1) {
      const ssize_t count = read(STDIN_FILENO, bytes, sizeof bytes);
      if (count <= 0) {
        setEnabled(false);
        break;
      }
      typed.append(bytes, static_cast<size_t>(count));
    }
    for (size_t end = typed.find('\n'); end != typed.npos; end = typed.find('\n')) {
      std::fputs(inspect(typed.substr(0, end)).c_str(), stdout);
      std::fflush(stdout);
      typed.erase(0, end + 1);
    }
  }
};

// Looks in again whenever the game begins anew, because that removes all objects.
engine::Routine lookIn() {
  for (;;) {
    Object& place = Object::create("Inspector");
    place.keepAcrossScenes();
    place.add<Terminal>();
    place.add<ItemDebug>();
    co_await engine::until([looking = Ref<Object>(place)] { return !looking; });
  }
}

}  // namespace

std::string inspect(std::string_view line) {
  line = engine::trimmed(line);
  if (line.empty() || line == "help") return std::string(help) + '\n';
  if (line.starts_with("add ")) return add(line.substr(4));

  const size_t nameEnd = std::min(line.find_first_of(".= "), line.size());
  if (const ComponentType* type = ComponentType::find(line.substr(0, nameEnd))) {
    if (nameEnd < line.size() && line[nameEnd] == '.') {
      const std::string_view member = line.substr(nameEnd + 1);
      const size_t end = std::min(member.find_first_of("= "), member.size());
      return change(*type, member.substr(0, end), member.substr(end));
    }
    std::string answer;
    for (const auto& component : componentsOf(*type)) tell(answer, *component);
    return answer.empty() ? "the scene has no " + type->name + '\n' : answer;
  }
  const Ref<Object> object = objectAt(line);
  if (!object) return "there is no component class and no object " + std::string(line) + "; try help\n";
  std::string answer = object->path() + (object->activeInHierarchy() ? "\n" : ", hidden\n");
  for (const auto& component : object->components()) tell(answer, *component);
  for (size_t i = 0; i < object->childCount(); ++i) answer += "  /" + object->child(i).name() + '\n';
  return answer;
}

void takeInspect(std::vector<std::string>& words) { wanted = engine::takeSwitch(words, "--inspect"); }

bool isInspecting() { return wanted; }

void startInspector() {
  if (!wanted) return;
  engine::startFree(lookIn(), "inspector");
  std::puts("The terminal looks into the game now; help tells how.");
}

}  // namespace devtools
