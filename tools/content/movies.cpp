// "content/movies/<name>.xml" become "<name>.mp4": a template with a camera is filmed for as long as its clip
// "movie" lasts, and again when one of its pictures has changed.
#include <regex>

#include "content/output.h"
#include "engine/assets.h"
#include "engine/clip.h"
#include "engine/template.h"
#include "engine/video_file.h"
#include "engine/world.h"

namespace content {

namespace {

constexpr int width = 768, height = 432, framesPerSecond = 20;

void film(const std::string& name, const std::string& text, const fs::path& target) {
  engine::Screen::resize(width, height);
  engine::World world;
  engine::Object& set = engine::Object::create("set");
  engine::TemplateReader reader([&](std::string_view) { return std::optional(text); });
  reader.read(set, name);
  if (!reader.problems().empty()) throw Problem(reader.problems().front());
  auto& player = set.getOrAdd<engine::ClipPlayer>();
  if (!player.play("movie")) throw Problem(name + ":1: there is no clip \"movie\"");
  const auto frames = static_cast<int>(player.state("movie")->length() * framesPerSecond);
  double step = 0;  // the first picture shows the beginning
  engine::writeVideo(target, frames, framesPerSecond, [&] {
    world.frame(std::exchange(step, 1.0 / framesPerSecond));
    return engine::Screen::draw();
  });
}

// Sums of the pictures that the template shows. A sprite is named by its sheet below "Atlas/" and its own name.
std::string picturesOf(const std::string& text, const Output& data) {
  static const std::regex picture(R"rx( (texture|sprite)="([^"]+)")rx");
  std::string sums;
  for (std::sregex_iterator found(text.begin(), text.end(), picture), end; found != end; ++found) {
    const fs::path name = (*found)[2].str();
    const bool isInSheet = (*found)[1] == "sprite" && *name.begin() != "Sprite";
    const std::string file = (isInSheet ? "Atlas" / name.parent_path() : name).generic_string() + ".webp";
    if (fs::exists(data.folder / file)) sums += data.madeFrom(file) + '\n';
  }
  return sums;
}

}  // namespace

void makeMovies(Output& shipped, const Output& data) {
  engine::assets::setFolder(data.folder);
  for (const fs::path& file : shipped.sources("movies", ".xml")) {
    const std::string made = file.stem().string() + ".mp4", text = readText(file);
    shipped.make({made}, text + picturesOf(text, data), [&] {
      shipped.replace(made, [&](const fs::path& fresh) { film(shipped.shortName(file), text, fresh); });
    });
  }
}

}  // namespace content
