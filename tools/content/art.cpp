// "content/art/**.svg" become pictures at the same path. The pictures of a folder below "Atlas/" share one
// sheet. The drawing's first element may say more:
//
//   <svg width="64" height="64" data-border="20" data-pivot="0.5,0" data-colors="red blue" data-density="2">
//
// data-border: what sliced pictures keep, on all sides or "left,bottom,right,top"
// data-density: pixels drawn for each of that size, so that it stays sharp on large screens; 2 below "Atlas/"
// data-colors: one picture more for each, "name_red", with the style sheet "art/colors/red.css"; the plain
// one is
//              left out when the file's name ends in "_"
//
// <use href="#palm"/> finds what the drawing itself lacks among the shapes of "content/shapes/**.svg".
#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <atomic>
#include <fstream>
#include <pugixml.hpp>
#include <sstream>
#include <thread>

#include "content/output.h"
#include "engine/atlas.h"

extern char** environ;

namespace content {

namespace {

using engine::Picture;

struct Drawing {
  fs::path file, sheet;  // its style sheet, or none
  std::string shortName;
  engine::SpriteImage sprite;  // all but texture and area
  bool plain = true;           // nothing but a picture
  std::string madeFrom;
  fs::path picture;        // where it is drawn to
  std::string withShapes;  // the file's text with the shapes that it uses; empty when it uses none
};

// The shapes that drawings share, by their ids.
class Shapes {
 public:
  explicit Shapes(Output& output) {
    for (const fs::path& file : output.sources("shapes", ".svg")) {
      pugi::xml_document document;
      const std::string where = output.shortName(file) + ":1: ";
      if (const auto result = document.load_string(readText(file).c_str()); !result)
        output.problem(where + result.description());
      for (const pugi::xml_node shape : document.child("svg").children()) {
        std::ostringstream text;
        shape.print(text, "", pugi::format_raw);
        const std::string id = shape.attribute("id").value();
        if (!texts_.emplace(id, text.str()).second) output.problem(where + "a second shape \"" + id + '"');
      }
    }
  }

  // Those that the drawing uses, and those that they use.
  std::string usedBy(std::string text, const std::string& name) const {
    const size_t own = text.size();
    for (size_t at = text.find('#'); at != text.npos; at = text.find('#', at + 1)) {
      const std::string_view before(text.data(), at);
      if (!before.ends_with("href=\"") && !before.ends_with("url(")) continue;
      const std::string id = text.substr(at + 1, text.find_first_of("\")", at) - at - 1);
      if (text.find("id=\"" + id + '"') != text.npos) continue;
      const auto shape = texts_.find(id);
      if (shape == texts_.end()) throw Problem(name + ":1: there is no shape \"" + id + '"');
      text += shape->second;
    }
    return text.substr(own);
  }

 private:
  std::map<std::string, std::string> texts_;
};

void readNumbers(const std::string& text, std::initializer_list<float*> into, const std::string& where) {
  std::istringstream in(text);
  std::vector<float> numbers;
  for (float number; in >> number; in.ignore(1)) numbers.push_back(number);
  if (numbers.size() == 1) numbers.resize(into.size(), numbers[0]);
  if (numbers.size() != into.size())
    throw Problem(where + ": \"" + text + "\" has the wrong count of numbers");
  size_t i = 0;
  for (float* one : into) *one = numbers[i++];
}

// The pictures that one file stands for.
std::vector<Drawing> read(const Output& output, const Shapes& shapes, const fs::path& file) {
  const std::string text = readText(file), name = output.shortName(file);
  pugi::xml_document document;
  if (const auto result = document.load_string(text.c_str()); !result) {
    const int line = 1 + std::count(text.begin(), text.begin() + result.offset, '\n');
    throw Problem(name + ':' + std::to_string(line) + ": " + result.description());
  }
  const pugi::xml_node svg = document.child("svg");
  Drawing plain{file, {}, name, {}, true, text, {}, {}};
  if (const std::string used = shapes.usedBy(text, name); !used.empty())
    plain.madeFrom = plain.withShapes =
        text.substr(0, text.rfind("</svg>")) + "<defs>" + used + "</defs></svg>";
  auto& border = plain.sprite.border;
  if (const auto given = svg.attribute("data-border"))
    readNumbers(given.value(), {&border.left, &border.bottom, &border.right, &border.top},
                name + ":1: data-border");
  if (const auto given = svg.attribute("data-pivot"))
    readNumbers(given.value(), {&plain.sprite.pivot.x, &plain.sprite.pivot.y}, name + ":1: data-pivot");
  const bool inSheet = file.lexically_relative(output.source / "art").begin()->string() == "Atlas";
  const float density = svg.attribute("data-density").as_float(inSheet ? 2 : 1);
  if (density < 0.1f || density > 8) throw Problem(name + ":1: data-density is out of range");
  for (float* side : {&border.left, &border.bottom, &border.right, &border.top}) *side *= density;
  plain.sprite.pixelsPerUnit *= density;
  plain.madeFrom += '@' + std::to_string(density);
  plain.plain = !svg.attribute("data-border") && !svg.attribute("data-pivot") && density == 1;
  plain.sprite.name = file.stem().string();

  std::vector<Drawing> all;
  const bool onlyColors = plain.sprite.name.ends_with('_');
  if (!onlyColors) all.push_back(plain);
  std::istringstream colors(svg.attribute("data-colors").value());
  for (std::string color; colors >> color;) {
    Drawing colored = plain;
    colored.sheet = output.source / "art/colors" / (color + ".css");
    if (!fs::exists(colored.sheet))
      throw Problem(name + ":1: there is no " + output.shortName(colored.sheet));
    colored.madeFrom += readText(colored.sheet);
    colored.sprite.name += (onlyColors ? "" : "_") + color;
    all.push_back(colored);
  }
  return all;
}

// Empty when all went well, else what the program said.
std::string run(const std::vector<std::string>& words, const fs::path& messages) {
  std::vector<char*> arguments;
  for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
  arguments.push_back(nullptr);
  posix_spawn_file_actions_t actions;
  posix_spawn_file_actions_init(&actions);
  posix_spawn_file_actions_addopen(&actions, 2, messages.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0644);
  pid_t child = 0;
  const int failed = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
  posix_spawn_file_actions_destroy(&actions);
  if (failed != 0) return "cannot run " + words[0] + " (Debian's package librsvg2-bin)";
  int status = 0;
  waitpid(child, &status, 0);
  std::string said = status == 0 ? "" : readText(messages);
  if (status != 0 && said.empty()) said = words[0] + " failed";
  fs::remove(messages);
  return said;
}

// Draws what has not been drawn before, on all processors.
void draw(const Output& output, std::vector<Drawing*> drawings) {
  const fs::path drawn = output.folder.parent_path() / "pictures";
  fs::create_directories(drawn);
  std::erase_if(drawings, [&](Drawing* one) {
    char name[24];
    std::snprintf(name, sizeof name, "%016lx.png", static_cast<unsigned long>(sum(one->madeFrom)));
    one->picture = drawn / name;
    return fs::exists(one->picture);
  });
  std::atomic<size_t> next = 0;
  std::vector<std::string> problems(drawings.size());
  const auto work = [&] {
    for (size_t i; (i = next++) < drawings.size();) {
      const Drawing& one = *drawings[i];
      const std::string fresh = one.picture.string() + '.' + std::to_string(i);
      std::vector<std::string> words{"rsvg-convert", "-o", fresh, "--zoom",
                                     std::to_string(one.sprite.density())};
      if (!one.sheet.empty()) words.insert(words.end(), {"--stylesheet", one.sheet.string()});
      const std::string whole = fresh + ".svg";
      if (!one.withShapes.empty()) std::ofstream(whole) << one.withShapes;
      words.push_back(one.withShapes.empty() ? one.file.string() : whole);
      problems[i] = run(words, fresh + ".txt");
      fs::remove(whole);
      if (problems[i].empty())
        fs::rename(fresh, one.picture);
      else
        problems[i] = one.shortName + ":1: " + problems[i];
    }
  };
  std::vector<std::thread> workers;
  for (size_t i = 0; i < std::min<size_t>(drawings.size(), std::thread::hardware_concurrency()); ++i)
    workers.emplace_back(work);
  for (std::thread& worker : workers) worker.join();
  for (const std::string& problem : problems)
    if (!problem.empty()) throw Problem(problem);
}

Picture load(const Drawing& drawing) {
  const std::string file = readText(drawing.picture);
  std::string problem;
  Picture picture = Picture::decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()}, &problem);
  if (picture.empty()) throw Problem(drawing.shortName + ":1: " + problem);
  return picture;
}

std::string encoded(const Picture& picture) {
  const auto png = picture.encodePng();
  return {png.begin(), png.end()};
}

// Copies a picture and draws its edge out by a pixel, so that nothing of its neighbour shows when it is
// scaled.
void place(const Picture& picture, Picture& sheet, int left, int top) {
  for (int y = -1; y <= picture.height; ++y)
    for (int x = -1; x <= picture.width; ++x)
      sheet.pixels[size_t(top + y) * sheet.width + left + x] =
          picture.pixels[size_t(std::clamp(y, 0, picture.height - 1)) * picture.width +
                         std::clamp(x, 0, picture.width - 1)];
}

void makeSheet(Output& output, const std::string& path, std::vector<Drawing>& drawings) {
  struct Piece {
    Drawing* drawing;
    Picture picture;
  };
  std::vector<Piece> pieces;
  int widest = 0;
  size_t area = 0;
  for (Drawing& one : drawings) {
    pieces.push_back({&one, load(one)});
    const Picture& picture = pieces.back().picture;
    widest = std::max(widest, picture.width);
    area += size_t(picture.width + 3) * (picture.height + 3);
  }
  std::sort(pieces.begin(), pieces.end(), [](const Piece& a, const Piece& b) {
    return std::pair(-a.picture.height, a.drawing->sprite.name) <
           std::pair(-b.picture.height, b.drawing->sprite.name);
  });
  // Rows of pictures that are about equally high.
  const int width = std::max(widest + 3, static_cast<int>(std::sqrt(static_cast<double>(area) * 1.1)));
  engine::Atlas atlas;
  int x = 1, y = 1, high = 0;
  for (const Piece& piece : pieces) {
    const Picture& picture = piece.picture;
    if (x + picture.width + 2 > width) x = 1, y += high + 3, high = 0;
    engine::SpriteImage sprite = piece.drawing->sprite;
    sprite.area = {float(x), float(y), float(picture.width), float(picture.height)};
    if (!atlas.sprites.emplace(sprite.name, sprite).second)
      throw Problem(piece.drawing->shortName + ":1: another drawing makes \"" + sprite.name + "\" too");
    x += picture.width + 3;
    high = std::max(high, picture.height);
  }
  Picture sheet{width, y + high + 2, {}};
  sheet.pixels.resize(size_t(sheet.width) * sheet.height);
  for (const Piece& piece : pieces) {
    const auto& area = atlas.sprites.find(piece.drawing->sprite.name)->second.area;
    place(piece.picture, sheet, static_cast<int>(area.x), static_cast<int>(area.y));
  }
  output.write(path + ".png", encoded(sheet));
  output.write(path + ".xml", atlas.write());
}

std::string madeFrom(const std::vector<Drawing>& drawings) {
  std::string all = "2";  // grows when sheets are made in another way
  for (const Drawing& one : drawings) all += one.sprite.name + '\n' + one.madeFrom;
  return all;
}

// Only to use all processors: what fails here fails again, and is told, when its picture is made.
void drawAhead(const Output& output, std::map<std::string, Drawing>& singles) try {
  std::vector<Drawing*> all;
  for (auto& [name, one] : singles) all.push_back(&one);
  draw(output, all);
} catch (const Problem&) {
}

void makeSingle(Output& output, const std::string& name, Drawing& one) {
  std::vector<std::string> files{name + ".png"};
  if (!one.plain) files.push_back(name + ".xml");
  output.make(files, madeFrom({one}), [&] {
    draw(output, {&one});
    output.write(name + ".png", readText(one.picture));
    if (one.plain) return;
    const Picture picture = load(one);
    engine::Atlas list;
    one.sprite.area = {0, 0, float(picture.width), float(picture.height)};
    list.sprites.emplace(one.sprite.name, one.sprite);
    output.write(name + ".xml", list.write());
  });
}

}  // namespace

void makeArt(Output& output) {
  const Shapes shapes(output);
  std::map<std::string, std::vector<Drawing>> sheets;
  std::map<std::string, Drawing> singles;
  for (const fs::path& file : output.sources("art", ".svg")) {
    const fs::path path = file.lexically_relative(output.source / "art");
    try {
      for (const Drawing& one : read(output, shapes, file))
        if (path.begin()->string() == "Atlas")
          sheets[path.parent_path().generic_string()].push_back(one);
        else
          singles.emplace((path.parent_path() / one.sprite.name).generic_string(), one);
    } catch (const Problem& problem) {
      output.problem(problem.what());
    }
  }
  drawAhead(output, singles);
  for (auto& [name, one] : singles) makeSingle(output, name, one);
  for (auto& [path, drawings] : sheets)
    output.make({path + ".png", path + ".xml"}, madeFrom(drawings), [&, &path = path, &drawings = drawings] {
      std::vector<Drawing*> all;
      for (Drawing& one : drawings) all.push_back(&one);
      draw(output, all);
      makeSheet(output, path, drawings);
    });
}

}  // namespace content
