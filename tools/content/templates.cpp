// "content/ui/<topic>/<path>.xml" become "Prefab/<path>.xml". A topic with a capital is part of the path
// ("ui/Dice/DICE_red.xml" becomes "Dice/DICE_red.xml"), and so it is below "content/clips/".
// Each is opened once here, so that a mistake ends the build.
#include <boost/algorithm/string/join.hpp>

#include "content/output.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/template.h"
#include "engine/text_error.h"
#include "engine/world.h"

namespace content {

namespace {

// The features' classes are not linked with this compiler. The tests TemplateClasses.* look for them.
constexpr std::string_view unknownClass = ": there is no component class ";

// Problems name the path that templates use; people want the file.
std::string inSource(std::string problem, const std::map<std::string, std::string>& sources) {
  const std::string path = problem.substr(0, problem.find(':'));
  const auto found = sources.find(path);
  return found == sources.end() ? problem : found->second + problem.substr(path.size());
}

// A text that begins with "@" is the key of one.
void checkKeys(std::vector<std::string>& problems, const std::set<std::string, std::less<>>& keys,
               const std::string& source, const std::string& text) {
  constexpr std::string_view mark = "\"@";
  for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + 1)) {
    const size_t start = at + mark.size();
    const std::string key = text.substr(start, text.find('"', start) - start);
    if (keys.contains(key) || key.find('{') != key.npos) continue;
    const auto line = 1 + std::count(text.begin(), text.begin() + static_cast<ptrdiff_t>(at), '\n');
    problems.push_back(source + ':' + std::to_string(line) + ": there is no text \"" + key + '"');
  }
}

struct File {
  std::string source, text;
  bool isClip = false;
};
using Files = std::map<std::string, File>;  // by their path in the store

Files readFiles(Output& output) {
  Files files;
  const auto add = [&](const std::string& path, File file, const std::string& where) {
    const auto [other, fresh] = files.try_emplace(path, std::move(file));
    if (!fresh) output.problem(where + ": " + other->second.source + " has the same name");
  };
  for (const char* kind : {"ui", "clips"})
    for (const fs::path& file : output.sources(kind, ".xml")) {
      fs::path path = file.lexically_relative(output.source / kind).replace_extension();
      const std::string topic = path.begin()->string();
      if (std::islower(static_cast<uint8_t>(topic[0]))) path = "Prefab" / path.lexically_relative(topic);
      const std::string source = output.shortName(file);
      add(path.generic_string(), {source, readText(file), kind == std::string_view("clips")}, source + ":1");
    }
  for (const auto& [path, text] : makeBoards(output)) add("Prefab/" + path, {path, text}, path);
  for (const Effect& effect : makeEffects(output))
    add(effect.path, {effect.source, effect.text}, effect.source);
  return files;
}

// Opens each file as the game would. Returns what is wrong with them.
std::vector<std::string> problemsOf(const Files& files, const std::set<std::string, std::less<>>& keys) {
  std::map<std::string, std::string> sources;  // by the two paths by which problems may name a template
  for (const auto& [path, file] : files) {
    sources[path] = file.source;
    sources[path.substr(path.find('/') + 1)] = file.source;
  }
  std::vector<std::string> problems;
  engine::World world;
  for (const auto& [path, file] : files) {
    checkKeys(problems, keys, file.source, file.text);
    if (file.isClip) {
      try {
        engine::Clip::parse(file.text);
      } catch (const engine::TextError& error) {
        problems.push_back(file.source + ':' + std::to_string(error.line) + ": " + error.what());
      }
      continue;
    }
    for (const std::string& problem : engine::assets::check(path))
      if (problem.find(unknownClass) == problem.npos) problems.push_back(inSource(problem, sources));
  }
  return problems;
}

}  // namespace

void makeTemplates(Output& output) {
  const Files files = readFiles(output);
  if (files.empty()) return;

  // A template can include any other one, so the check depends on the texts of them all: one change has every
  // template checked.
  std::string all;
  const auto keys = textKeys(output);
  for (const std::string& key : keys) all += key + '\n';
  for (const auto& [path, file] : files) {
    output.makeAsWritten(path + ".xml", file.text);
    all += path + '\n' + file.text;
  }
  const std::string checked = ".checked";
  output.make({checked}, all, [&] {
    engine::assets::setFolder(output.folder.string());
    const std::vector<std::string> problems = problemsOf(files, keys);
    if (!problems.empty()) throw Problem(boost::algorithm::join(problems, "\n"));
    output.write(checked, {});
  });
}

}  // namespace content
