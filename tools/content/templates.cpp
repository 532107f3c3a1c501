// "content/ui/<topic>/<path>.xml" become "Prefab/<path>.xml", "content/clips/<path>.xml" "Clip/<path>.xml".
// Each is opened once here, so that a mistake ends the build.
#include "content/output.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/template.h"
#include "engine/world.h"

namespace content {

namespace {

// Problems name the path that templates use; people want the file.
std::string inSource(std::string problem, const std::map<std::string, std::string>& sources) {
  const std::string path = problem.substr(0, problem.find(':'));
  const auto found = sources.find(path);
  return found == sources.end() ? problem : found->second + problem.substr(path.size());
}

}  // namespace

void makeTemplates(Output& output) {
  std::map<std::string, std::string> sources, texts;  // by the path that templates use
  std::string all;
  for (const char* kind : {"ui", "clips"})
    for (const fs::path& file : output.sources(kind, ".xml")) {
      fs::path path = file.lexically_relative(output.source / kind).replace_extension();
      if (kind == std::string_view("ui")) path = path.lexically_relative(*path.begin());
      const std::string name =
          kind == std::string_view("ui") ? path.generic_string() : "Clip/" + path.generic_string();
      if (const auto [other, fresh] = sources.emplace(name, output.shortName(file)); !fresh) {
        output.problem(output.shortName(file) + ":1: " + other->second + " has the same name");
        continue;
      }
      all += name + '\n' + (texts[name] = readText(file));
    }

  for (const auto& [name, text] : makeBoards(output)) {
    sources[name] = name;
    all += name + '\n' + (texts[name] = text);
  }

  const fs::path program = fs::read_symlink("/proc/self/exe");  // it knows the kinds and fields
  all += std::to_string(fs::last_write_time(program).time_since_epoch().count());
  std::vector<std::string> files;
  const auto target = [](const std::string& name) {
    return (name.starts_with("Clip/") ? "" : "Prefab/") + name + ".xml";
  };
  for (const auto& [name, text] : texts) files.push_back(target(name));
  output.make(files, all, [&] {
    engine::World world;
    for (const auto& [name, text] : texts) {
      output.write(target(name), text);
      if (name.starts_with("Clip/")) continue;
      engine::Object& holder = engine::Object::create("holder");
      holder.setActive(false);
      engine::TemplateReader reader([&](std::string_view wanted) {
        const auto found = texts.find(std::string(wanted));
        return found == texts.end() ? std::nullopt : std::optional(found->second);
      });
      reader.read(engine::Object::create(name, &holder), name);
      for (const std::string& problem : reader.problems()) output.problem(inSource(problem, sources));
      holder.destroyNow();
    }
  });
}

}  // namespace content
