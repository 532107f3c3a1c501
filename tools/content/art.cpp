// "content/art/**.svg" become pictures at the same path. The pictures of a folder below "Atlas/" share one
// sheet. The drawing's first element may say more:
//
//   <svg width="64" height="64" data-border="20" data-pivot="0.5,0" data-colors="red blue" data-density="2">
//
// data-border: what sliced pictures keep, on all sides or "left,bottom,right,top"
// data-density: pixels drawn for each of that size, so that it stays sharp on large screens; 2 below "Atlas/"
// data-colors: one picture more for each, "name_red", with the style sheet "art/colors/red.css"
//
// When the file's name ends in "_", there are only the pictures of its data-colors, "name_red" for "name_".
//
// <use href="#palm"/> finds what the drawing itself lacks among the shapes of "content/shapes/**.svg".
//
// "name.png" and "name.webp" are pictures as an artist hands them in. Where a drawing makes "name" too, they take
// its place, and it only tells their size on the screen, border and pivot.
#include <cairo.h>
#include <libimagequant.h>
#include <librsvg/rsvg.h>
#include <webp/encode.h>

#include <pugixml.hpp>
#include <sstream>

#include "content/output.h"
#include "engine/atlas.h"
#include "engine/decode_picture.h"
#include "engine/numbers.h"
#include "engine/picture_head.h"

namespace content {

namespace {

using engine::Picture;

struct Drawing {
  std::string shortName, text;           // the drawing, together with the shapes that it uses
  std::string colors;                    // a style sheet, or nothing
  engine::SpriteImage sprite;            // all but texture and area
  bool isPlain = true;                   // there is no more to know of it than its pixels
  float width = 0, height = 0;           // on the screen
  std::optional<std::string> file = {};  // the finished picture that takes its place

  std::string madeFrom() const {
    return text + '@' + std::to_string(sprite.density()) + colors + file.value_or("");
  }
  void setDensity(float density) {
    const float more = density / sprite.density();
    auto& border = sprite.border;
    for (float* side : {&border.left, &border.bottom, &border.right, &border.top}) *side *= more;
    sprite.pixelsPerUnit *= more;
    isPlain = isPlain && density == 1;
  }
};

std::span<const uint8_t> bytesOf(const std::string& text) {
  return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

constexpr float leastDensity = 0.1f, mostDensity = 8;

std::string sizeText(float width, float height) {
  return std::to_string(std::lround(width)) + " x " + std::to_string(std::lround(height));
}

// The game refuses larger pictures.
void checkSize(const std::string& name, double width, double height) {
  constexpr int most = engine::gamePictures.side;
  if (width > most || height > most)
    throw Problem(name + ": " + sizeText(width, height) + " pixels, " + sizeText(most, most) + " at most");
}

// Answers what is wrong with the text, or nothing.
std::string parse(pugi::xml_document& document, const std::string& text, const std::string& name) {
  const auto result = document.load_string(text.c_str());
  if (result) return {};
  const auto line = 1 + std::count(text.begin(), text.begin() + result.offset, '\n');
  return name + ':' + std::to_string(line) + ": " + result.description();
}

Problem sameName(const Drawing& second) {
  return Problem(second.shortName + ":1: another drawing makes \"" + second.sprite.name + "\" too");
}

// Sets out the things of a map's scenery around its board. None may be taken for something in play, so they
// are pale and without outlines, and stand where panels and buttons leave room on every shape of screen.
void setOut(pugi::xml_node scenery) {
  struct Place {
    int x, y;
  };
  constexpr Place places[] = {
      {265, 250},  {985, 790},  {150, 245},  {865, 226},  {865, 835},  // on all screens
      {80, 92},    {220, 108},  {600, 100},  {745, 88},                // above, on high ones
      {1225, 925}, {1075, 940}, {930, 925},  {720, 940},               // below
      {-100, 205}, {-100, 650}, {1390, 402}, {1390, 815},              // beside, on flat ones
  };
  const std::vector<pugi::xml_node> things(scenery.begin(), scenery.end());
  if (things.empty()) return;
  scenery.append_attribute("opacity") = "0.5";
  for (size_t i = 0; i < std::size(places); ++i) {
    const auto [x, y] = places[i];
    pugi::xml_node thing = scenery.append_copy(things[i % things.size()]);
    thing.append_attribute("transform") =
        ("translate(" + std::to_string(x) + ' ' + std::to_string(y) + ") scale(0.8)").c_str();
  }
  for (const pugi::xml_node thing : things) scenery.remove_child(thing);
}

// The shapes that drawings share, by their ids.
class Shapes {
 public:
  explicit Shapes(Output& output) {
    for (const fs::path& file : output.sources("shapes", ".svg")) {
      pugi::xml_document document;
      const std::string name = output.shortName(file);
      if (const std::string problem = parse(document, readText(file), name); !problem.empty())
        output.problem(problem);
      for (const pugi::xml_node shape : document.child("svg").children()) {
        const std::string id = shape.attribute("id").value();
        if (id.ends_with("_scenery")) setOut(shape);
        std::ostringstream text;
        shape.print(text, "", pugi::format_raw);
        if (!texts_.emplace(id, text.str()).second) output.problem(name + ":1: a second shape \"" + id + '"');
      }
    }
  }

  // The shapes that the drawing uses, with those that they use themselves.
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
  std::istringstream parts(text);
  std::vector<float> numbers;
  for (std::string part; std::getline(parts, part, ',');) {
    const auto number = engine::toNumber<float>(part);
    if (!number) throw Problem(where + ": \"" + part + "\" is no number");
    numbers.push_back(*number);
  }
  if (numbers.size() == 1) numbers.resize(into.size(), numbers[0]);
  if (numbers.size() != into.size())
    throw Problem(where + ": \"" + text + "\" has the wrong count of numbers");
  size_t i = 0;
  for (float* one : into) *one = numbers[i++];
}

float usualDensity(bool isInSheet) { return isInSheet ? 2 : 1; }

// The pictures that one drawing stands for.
std::vector<Drawing> read(const Output& output, const Shapes& shapes, const fs::path& file, bool isInSheet) {
  std::string text = readText(file);
  const std::string name = output.shortName(file);
  pugi::xml_document document;
  if (const std::string problem = parse(document, text, name); !problem.empty()) throw Problem(problem);
  const pugi::xml_node svg = document.child("svg");
  if (const std::string used = shapes.usedBy(text, name); !used.empty())
    text = text.substr(0, text.rfind("</svg>")) + "<defs>" + used + "</defs></svg>";
  Drawing plain{name, std::move(text), {}, {}};
  plain.width = svg.attribute("width").as_float();
  plain.height = svg.attribute("height").as_float();
  auto& border = plain.sprite.border;
  if (const auto given = svg.attribute("data-border"))
    readNumbers(given.value(), {&border.left, &border.bottom, &border.right, &border.top},
                name + ":1: data-border");
  if (const auto given = svg.attribute("data-pivot"))
    readNumbers(given.value(), {&plain.sprite.pivot.x, &plain.sprite.pivot.y}, name + ":1: data-pivot");
  const float density = svg.attribute("data-density").as_float(usualDensity(isInSheet));
  if (density < leastDensity || density > mostDensity)
    throw Problem(name + ":1: data-density is out of range");
  plain.isPlain = !svg.attribute("data-border") && !svg.attribute("data-pivot");
  plain.setDensity(density);
  plain.sprite.name = file.stem().string();

  std::vector<Drawing> all;
  const bool onlyColors = plain.sprite.name.ends_with('_');
  if (!onlyColors) all.push_back(plain);
  std::istringstream colors(svg.attribute("data-colors").value());
  for (std::string color; colors >> color;) {
    Drawing colored = plain;
    const fs::path sheet = output.source / "art/colors" / (color + ".css");
    if (!fs::exists(sheet)) throw Problem(name + ":1: there is no " + output.shortName(sheet));
    colored.colors = readText(sheet);
    colored.sprite.name += (onlyColors ? "" : "_") + color;
    all.push_back(colored);
  }
  return all;
}

// Adds a finished picture, in the place of the drawing of its name if there is one.
void putInPlace(std::vector<Drawing>& drawings, const Output& output, const fs::path& file, bool isInSheet) {
  const std::string name = file.stem();
  auto place = std::ranges::find(drawings, name, [](const Drawing& one) { return one.sprite.name; });
  if (place == drawings.end()) {
    place = drawings.emplace(place);
    place->sprite.name = name;
    place->setDensity(usualDensity(isInSheet));
  }
  Drawing& drawing = *place;
  drawing.shortName = output.shortName(file);
  if (drawing.file) throw sameName(drawing);
  drawing.file = readText(file);
  const engine::PictureHead head = engine::pictureHead(bytesOf(*drawing.file));
  if (drawing.width <= 0 || head.width <= 0) return;
  const float density = static_cast<float>(head.width) / drawing.width;
  const bool isAsHigh = std::abs(static_cast<float>(head.height) / density - drawing.height) <= 1;
  if (!isAsHigh || density < leastDensity || density > mostDensity)
    throw Problem(drawing.shortName + ": " + sizeText(head.width, head.height) + " pixels for " +
                  sizeText(drawing.width, drawing.height) + " on the screen");
  drawing.setDensity(density);
}

// Cairo's pixels are ARGB and multiplied with their alpha. Ours are ABGR and are not.
uint32_t fromCairo(uint32_t argb) {
  const uint32_t alpha = argb >> 24;
  if (alpha == 0) return 0;
  const auto channel = [&](int shift) { return ((argb >> shift & 255) * 255 + alpha / 2) / alpha; };
  const uint32_t red = channel(16), green = channel(8), blue = channel(0);
  return alpha << 24 | blue << 16 | green << 8 | red;
}

Picture draw(const Drawing& drawing) {
  if (drawing.file) {
    std::string problem;
    Picture picture = engine::decodePicture(bytesOf(*drawing.file), engine::gamePictures, &problem);
    if (picture.empty()) throw Problem(drawing.shortName + ": " + problem);
    return picture;
  }
  const auto bytes = [](const std::string& text) { return reinterpret_cast<const guint8*>(text.data()); };
  GError* error = nullptr;
  const auto check = [&](bool isDone) {
    if (isDone) return;
    const std::string why = error == nullptr ? "cannot be drawn" : error->message;
    g_clear_error(&error);
    throw Problem(drawing.shortName + ":1: " + why);
  };
  const std::unique_ptr<RsvgHandle, void (*)(void*)> svg(
      rsvg_handle_new_from_data(bytes(drawing.text), drawing.text.size(), &error), g_object_unref);
  check(svg != nullptr);
  if (!drawing.colors.empty())
    check(rsvg_handle_set_stylesheet(svg.get(), bytes(drawing.colors), drawing.colors.size(), &error));
  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height))
    throw Problem(drawing.shortName + ":1: the drawing has no width and height");
  width *= drawing.sprite.density();
  height *= drawing.sprite.density();
  checkSize(drawing.shortName, width, height);

  Picture picture{static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)), {}};
  picture.pixels.resize(size_t(picture.width) * picture.height);
  const std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(picture.pixels.data()),
                                          CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                          picture.width * 4),
      cairo_surface_destroy);
  const std::unique_ptr<cairo_t, void (*)(cairo_t*)> canvas(cairo_create(surface.get()), cairo_destroy);
  const RsvgRectangle all{0, 0, width, height};
  check(rsvg_handle_render_document(svg.get(), canvas.get(), &all, &error));
  cairo_surface_flush(surface.get());
  for (uint32_t& pixel : picture.pixels) pixel = fromCairo(pixel);
  return picture;
}

// With 256 colours a picture takes half the room, and most drawings have hardly more. A picture keeps all its
// colours when an eye could tell the difference, and when it is very large: with those the library loses
// memory.
void reduceColors(Picture& picture) {
  constexpr int unseen = 98, best = 100;
  constexpr size_t mostPixels = 2048 * 2048;
  if (picture.pixels.size() > mostPixels) return;
  const std::unique_ptr<liq_attr, void (*)(liq_attr*)> wanted(liq_attr_create(), liq_attr_destroy);
  liq_set_quality(wanted.get(), unseen, best);
  const std::unique_ptr<liq_image, void (*)(liq_image*)> image(
      liq_image_create_rgba(wanted.get(), picture.pixels.data(), picture.width, picture.height, 0),
      liq_image_destroy);
  liq_result* found = nullptr;
  if (liq_image_quantize(image.get(), wanted.get(), &found) != LIQ_OK) return;
  const std::unique_ptr<liq_result, void (*)(liq_result*)> result(found, liq_result_destroy);
  liq_set_dithering_level(result.get(), 0);  // noise takes more room than it is worth
  std::vector<uint8_t> places(picture.pixels.size());
  if (liq_write_remapped_image(result.get(), image.get(), places.data(), places.size()) != LIQ_OK) return;
  const liq_palette& colors = *liq_get_palette(result.get());
  for (size_t i = 0; i < places.size(); ++i)
    picture.pixels[i] = std::bit_cast<uint32_t>(colors.entries[places[i]]);
}

std::string encoded(Picture picture) {
  reduceColors(picture);
  uint8_t* webp = nullptr;
  const size_t size = WebPEncodeLosslessRGBA(reinterpret_cast<const uint8_t*>(picture.pixels.data()),
                                             picture.width, picture.height, picture.width * 4, &webp);
  const std::unique_ptr<uint8_t, void (*)(void*)> holder(webp, WebPFree);
  if (size == 0) throw Problem("a picture cannot be encoded");
  return {webp, webp + size};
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

struct Piece {
  const Drawing* drawing;
  Picture picture;
};

// Gives each piece its area, in rows of pictures that are about equally high. Answers the empty sheet.
Picture layOut(const std::vector<Piece>& pieces, engine::Atlas& atlas) {
  constexpr int edge = 1, apart = 2 * edge + 1;  // a free pixel lies between the edges of neighbours
  int widest = 0;
  size_t area = 0;
  for (const Piece& piece : pieces) {
    widest = std::max(widest, piece.picture.width);
    area += size_t(piece.picture.width + apart) * (piece.picture.height + apart);
  }
  const int width = std::max(widest + apart, static_cast<int>(std::sqrt(static_cast<double>(area) * 1.1)));
  int x = edge, y = edge, high = 0;
  for (const Piece& piece : pieces) {
    const Picture& picture = piece.picture;
    if (x + picture.width + apart - edge > width) {
      x = edge;
      y += high + apart;
      high = 0;
    }
    engine::SpriteImage sprite = piece.drawing->sprite;
    sprite.area = {float(x), float(y), float(picture.width), float(picture.height)};
    if (!atlas.sprites.emplace(sprite.name, sprite).second) throw sameName(*piece.drawing);
    x += picture.width + apart;
    high = std::max(high, picture.height);
  }
  Picture sheet{width, y + high + apart - edge, {}};
  sheet.pixels.resize(size_t(sheet.width) * sheet.height);
  return sheet;
}

void makeSheet(Output& output, const std::string& path, const std::vector<Drawing>& drawings) {
  std::vector<Piece> pieces;
  for (const Drawing& one : drawings) pieces.push_back({&one, draw(one)});
  std::sort(pieces.begin(), pieces.end(), [](const Piece& a, const Piece& b) {
    return std::pair(-a.picture.height, a.drawing->sprite.name) <
           std::pair(-b.picture.height, b.drawing->sprite.name);
  });
  engine::Atlas atlas;
  Picture sheet = layOut(pieces, atlas);
  checkSize(pieces.front().drawing->shortName + ": the sheet of its folder", sheet.width, sheet.height);
  for (const Piece& piece : pieces) {
    const auto& area = atlas.sprites.find(piece.drawing->sprite.name)->second.area;
    place(piece.picture, sheet, static_cast<int>(area.x), static_cast<int>(area.y));
  }
  output.write(path + ".webp", encoded(std::move(sheet)));
  output.write(path + ".xml", atlas.write());
}

void makeSingle(Output& output, const std::string& path, const Drawing& drawing) {
  const Picture picture = draw(drawing);
  const bool isWebp =
      drawing.file && engine::pictureHead(bytesOf(*drawing.file)).kind == engine::PictureHead::Kind::webp;
  output.write(path + ".webp", isWebp ? *drawing.file : encoded(picture));
  if (drawing.isPlain) return;
  engine::Atlas list;
  engine::SpriteImage sprite = drawing.sprite;
  sprite.area = {0, 0, float(picture.width), float(picture.height)};
  list.sprites.emplace(sprite.name, sprite);
  output.write(path + ".xml", list.write());
}

}  // namespace

void makeArt(Output& output) {
  struct Target {
    std::string path;
    bool isSheet;
    std::vector<Drawing> drawings;
  };
  output.takesOnly("art", {".svg", ".png", ".webp", ".css"});
  const Shapes shapes(output);
  std::map<std::string, Target> byPath;
  // Finished pictures come last, because they look for the drawings whose place they take.
  for (const char* extension : {".svg", ".png", ".webp"})
    for (const fs::path& file : output.sources("art", extension)) {
      const fs::path path = file.lexically_relative(output.source / "art"), folder = path.parent_path();
      const bool isSheet = path.begin()->string() == "Atlas";
      const auto drawingsOf = [&](const std::string& name) -> std::vector<Drawing>& {
        const std::string target = (isSheet ? folder : folder / name).generic_string();
        return byPath.try_emplace(target, target, isSheet).first->second.drawings;
      };
      try {
        if (file.extension() == ".svg")
          for (const Drawing& one : read(output, shapes, file, isSheet))
            drawingsOf(one.sprite.name).push_back(one);
        else
          putInPlace(drawingsOf(file.stem()), output, file, isSheet);
      } catch (const Problem& problem) {
        output.problem(problem.what());
      }
    }
  std::vector<Target> targets;
  for (auto& [path, target] : byPath) targets.push_back(std::move(target));
  // The largest first, so that none is left over for a single processor.
  std::ranges::stable_sort(targets, std::greater(), [](const Target& one) { return one.drawings.size(); });
  forEachAtOnce(targets, [&](const Target& target) {
    const auto& [path, isSheet, drawings] = target;
    std::vector<std::string> files{path + ".webp"};
    if (isSheet || !drawings[0].isPlain) files.push_back(path + ".xml");
    std::string madeFrom;
    for (const Drawing& one : drawings) madeFrom += one.sprite.name + '\n' + one.madeFrom();
    output.make(files, madeFrom, [&] {
      if (!isSheet && drawings.size() > 1) throw sameName(drawings[1]);
      if (isSheet)
        makeSheet(output, path, drawings);
      else
        makeSingle(output, path, drawings[0]);
    });
  });
}

}  // namespace content
