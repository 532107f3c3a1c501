#include "devtools/template_tools.h"

#include <cstdio>
#include <filesystem>

#include "engine/app.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/text_parts.h"
#include "text/format.h"

namespace devtools {

namespace {

using engine::Object;

bool isPartOfName(char c) {
  return std::isalnum(static_cast<unsigned char>(c)) != 0 || c == '_' || c == '/' || c == '-' || c == '.';
}

// Replaces `from` where it is a whole name. Returns how often that was.
int replaceNames(std::string& text, const std::string& from, const std::string& to) {
  int count = 0;
  for (size_t at = text.find(from); at != text.npos; at = text.find(from, at)) {
    const size_t end = at + from.size();
    if ((at > 0 && isPartOfName(text[at - 1])) || (end < text.size() && isPartOfName(text[end]))) {
      at = end;
      continue;
    }
    text.replace(at, from.size(), to);
    at += to.size();
    ++count;
  }
  return count;
}

}  // namespace

std::string templatePath(const std::string& name) {
  return engine::assets::exists(name, "xml") ? name : "Prefab/" + name;
}

std::vector<std::string> relinkTemplates(const std::string& folder, const std::vector<std::string>& guidList,
                                         const std::string& targetGuid) {
  namespace fs = std::filesystem;
  if (!fs::is_directory(folder)) throw std::invalid_argument("there is no folder " + folder);
  std::vector<std::string> changed;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file() || entry.path().extension() != ".xml") continue;
    const std::string path = entry.path().string();
    const auto bytes = engine::files::read(path);
    if (!bytes) throw std::invalid_argument("cannot read " + path);
    std::string text(bytes->begin(), bytes->end());
    int count = 0;
    for (const std::string& guid : guidList)
      if (!guid.empty()) count += replaceNames(text, guid, targetGuid);
    if (count == 0) continue;
    std::string problem;
    if (!engine::files::write(path, std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()),
                              &problem))
      throw std::invalid_argument(path + ": " + problem);
    changed.push_back(path);
  }
  std::ranges::sort(changed);
  return changed;
}

// --- code for screens

InitComponent initComponentOf(std::string_view word) {
  constexpr std::string_view kinds = "Object Label Sprite ProgressBar Grid PavlekLocalize";
  const auto parts = engine::filledParts(word, ":");
  if (parts.empty()) return {};
  const size_t equals = parts[0].find('=');
  InitComponent entry{.go = std::string(parts[0].substr(equals == parts[0].npos ? 0 : equals + 1))};
  entry.varName =
      equals == parts[0].npos ? entry.go.substr(entry.go.rfind('/') + 1) : parts[0].substr(0, equals);
  for (const std::string_view more : std::span(parts).subspan(1)) {
    if (more == "tap")
      entry.isBtnListener = true;
    else if (std::ranges::count(engine::filledParts(kinds, " "), more) != 0)
      entry.eComponentType = more;
    else
      throw std::invalid_argument('"' + std::string(more) +
                                  "\" is neither tap nor one of: " + std::string(kinds));
  }
  return entry;
}

std::string GetPathRecursive(const Object& root, const Object& go) {
  const auto parent = go.parent();
  if (!parent || parent->name() == root.name()) return go.name();
  return GetPathRecursive(root, *parent) + '/' + go.name();
}

std::string Convert(Object& root, const std::vector<InitComponent>& initComponentList) {
  std::string declarations, handlers;
  for (const InitComponent& entry : initComponentList) {
    if (entry.varName.empty()) continue;
    engine::Ref<Object> go = root.find(entry.go);
    root.forEach([&](Object& object) {
      if (!go && &object != &root && ('/' + object.path()).ends_with('/' + entry.go)) go = object;
    });
    if (!go) throw std::invalid_argument("the template has no object " + entry.go);
    const bool isObject = entry.eComponentType == "Object";
    const std::string scope = isObject                                   ? "engine::"
                              : entry.eComponentType == "PavlekLocalize" ? ""
                                                                         : "widget::";
    declarations += text::format(
        "Bound<{0}{1}> {2}{{this, {2}Path}};\tstatic constexpr std::string_view {2}Path = \"{3}\";\n", scope,
        entry.eComponentType, entry.varName, GetPathRecursive(root, *go));
    if (entry.isBtnListener)
      handlers +=
          text::format("widget::Listener::of({0}{1}).click.set([this](engine::Object&) {{}}, this);\n",
                       isObject ? "*" + entry.varName : entry.varName, isObject ? "" : "->object()");
  }
  return declarations + handlers;
}

std::optional<int> runTemplateTool(const engine::AppOptions& options) {
  const std::vector<std::string>& words = options.rest;
  if (words.empty()) return {};
  if (words[0] == "--relink") {
    if (words.size() != 3) throw std::invalid_argument("--relink needs OLD[,OLD2] and NEW");
    const auto old = engine::filledParts(words[1], ",");
    for (const std::string& file : relinkTemplates("content/ui", {old.begin(), old.end()}, words[2]))
      std::puts(file.c_str());
    return 0;
  }
  if (words[0] != "--code") return {};
  if (words.size() < 3) throw std::invalid_argument("--code needs a template and its widgets");
  engine::World world;
  const auto root = engine::assets::instantiate(templatePath(words[1]));
  if (!root) throw std::invalid_argument("there is no template " + words[1]);
  std::vector<InitComponent> entries;
  for (const std::string& word : std::span(words).subspan(2)) entries.push_back(initComponentOf(word));
  std::fputs(Convert(*root, entries).c_str(), stdout);
  return 0;
}

}  // namespace devtools
