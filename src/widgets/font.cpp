#include "widgets/font.h"

#include <SDL2/SDL_ttf.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <filesystem>
#include <sstream>

#include "engine/assets.h"
#include "engine/file_bytes.h"
#include "engine/log.h"

namespace widget {

using engine::Picture;
using engine::Rect;

// One face of a font file, opened twice: a large one to measure with, and one that changes its size to draw.
// Most are never needed, and opening one takes a millisecond, so that waits for the first letter.
struct Face {
  Face(std::string file, int index) : file_(std::move(file)), index_(index) {}
  ~Face() {
    if (!TTF_WasInit()) return;
    if (measuring_ != nullptr) TTF_CloseFont(measuring_);
    if (drawing_ != nullptr) TTF_CloseFont(drawing_);
  }
  static constexpr int measuredSize = 256;

  bool has(char32_t letter) { return open() && TTF_GlyphIsProvided32(measuring_, letter); }
  bool open() {
    if (std::exchange(tried_, true)) return drawing_ != nullptr;
    try {
      // Mapped, because every new letter would cost many small reads.
      bytes_ = engine::FileBytes::map(file_);
      measuring_ = openTwin();
      drawing_ = openTwin();
      if (drawing_ == nullptr) throw std::runtime_error(file_ + ": " + TTF_GetError());
      TTF_SetFontHinting(drawing_, TTF_HINTING_LIGHT);
    } catch (const std::runtime_error& error) {
      engine::logErrorOnce(error.what());
    }
    return drawing_ != nullptr;
  }
  TTF_Font* measuring() const { return measuring_; }
  TTF_Font* drawing() const { return drawing_; }

 private:
  TTF_Font* openTwin() const {
    SDL_RWops* const source = SDL_RWFromConstMem(bytes_->data(), static_cast<int>(bytes_->size()));
    return TTF_OpenFontIndexRW(source, 1, measuredSize, index_);
  }

  std::string file_;
  int index_;
  bool tried_ = false;
  std::optional<engine::FileBytes> bytes_;
  TTF_Font *measuring_ = nullptr, *drawing_ = nullptr;
};

char32_t codePoint(std::string_view text, size_t* length) {
  int32_t next = 0;
  UChar32 code = 0;
  if (!text.empty()) U8_NEXT_OR_FFFD(text.data(), next, static_cast<int32_t>(text.size()), code);
  if (length != nullptr) *length = next;
  return static_cast<char32_t>(code);
}

namespace {

constexpr const char* replacement = "\xEF\xBF\xBD";

// Whether the character is drawn with the one before it: marks, signs and joiners are.
bool continues(char32_t c) {
  switch (u_getIntPropertyValue(static_cast<UChar32>(c), UCHAR_GRAPHEME_CLUSTER_BREAK)) {
    case U_GCB_EXTEND:
    case U_GCB_SPACING_MARK:
    case U_GCB_ZWJ:
    case U_GCB_V:  // the later parts of a Korean syllable
    case U_GCB_T:
      return true;
    default:
      return false;
  }
}

// Leaves a letter no more than three marks. No language needs more, and a pile of them would be drawn over
// everything around.
std::string_view withFewMarks(std::string_view letter) {
  constexpr int most = 3;
  size_t length = 0, next = 0;
  codePoint(letter, &length);
  for (int marks = 0; marks < most && length < letter.size(); ++marks, length += next)
    codePoint(letter.substr(length), &next);
  return letter.substr(0, length);
}

bool isBlank(char32_t c) {
  return c <= ' ' || c == 0xA0 || (c >= 0x2000 && c <= 0x200F) || c == 0x2028 || c == 0x2029 || c == 0x202F ||
         c == 0x2060 || c == 0x3000 || c == 0xFEFF;
}

const char* scriptOf(char32_t c) {
  if (c >= 0x0E00 && c < 0x0E80) return "Thai";
  if (c >= 0x0400 && c < 0x0530) return "Cyrl";
  if (isHangul(c)) return "Hang";
  if (c >= 0x3040 && c < 0x30A0) return "Hira";
  if (c >= 0x30A0 && c < 0x3100) return "Kana";
  if (c >= 0x2E80 && c < 0xA000) return "Hani";
  return "Latn";
}

std::string findFile(const std::string& name) {
  const std::string own = engine::assets::folder() + "/font";
  for (const std::string& folder :
       {own, std::string("/usr/share/fonts/truetype/noto"), std::string("/usr/share/fonts/opentype/noto"),
        std::string("/usr/share/fonts/noto"), std::string("/usr/share/fonts/noto-cjk")})
    if (std::filesystem::exists(folder + '/' + name)) return folder + '/' + name;
  return {};
}

std::shared_ptr<Face> openFace(const std::string& file, int index) {
  static std::map<std::pair<std::string, int>, std::weak_ptr<Face>> open;
  if (!TTF_WasInit()) TTF_Init();
  auto& known = open[{file, index}];
  std::shared_ptr<Face> face = known.lock();
  if (face != nullptr) return face;
  const std::string path = findFile(file);
  if (path.empty()) {
    engine::logErrorOnce("font file " + file + " is missing");
    return nullptr;
  }
  known = face = std::make_shared<Face>(path, index);
  return face;
}

constexpr const char* standardFaces =
    "NotoSans-Bold.ttf\nNotoSansCJK-Bold.ttc 1\nNotoSansThai-Bold.ttf\nNotoSansSymbols-Bold.ttf\n"
    "NotoSansSymbols2-Regular.ttf\n";
constexpr const char* everyLetterFaces =
    "NotoSans-Bold.ttf\nNotoSansCJK-Bold.ttc 1\nNotoSansThai-Bold.ttf\nNotoSansArabic-Bold.ttf\n"
    "NotoSansHebrew-Bold.ttf\nNotoSansDevanagari-Bold.ttf\nNotoSansLao-Bold.ttf\n"
    "NotoSansKhmer-Bold.ttf\nNotoSansMyanmar-Bold.ttf\nNotoSansGeorgian-Bold.ttf\n"
    "NotoSansArmenian-Bold.ttf\nNotoSansSymbols-Bold.ttf\nNotoSansSymbols2-Regular.ttf\n"
    "NotoSansMath-Regular.ttf\n";

// Shared textures that letters are put on in rows.
class Pages {
 public:
  static constexpr int side = 1024;

  // The page to give up, when there are more than all texts of some screens need. It stays in memory for those
  // who still draw from it.
  engine::TexturePtr takeSurplus() {
    constexpr int fewest = 6, most = 24, usualHeight = 720;
    const float finer = static_cast<float>(engine::Screen::height()) / usualHeight;
    const int enough = std::clamp(static_cast<int>(fewest * finer * finer), fewest, most);
    if (std::ssize(pages_) <= enough) return nullptr;
    engine::TexturePtr oldest = std::move(pages_.front());
    pages_.pop_front();
    return oldest;
  }

  engine::TexturePtr put(const Picture& picture, Rect& uv) {
    if (x_ + picture.width + 1 > side) {
      x_ = 1;
      y_ += row_ + 1;
      row_ = 0;
    }
    if (pages_.empty() || y_ + picture.height + 1 > side) {
      pages_.push_back(engine::Texture::make({side, side, std::vector<uint32_t>(side * side, 0x00FFFFFF)}));
      x_ = y_ = 1;
      row_ = 0;
    }
    pages_.back()->write(picture, x_, y_);
    const float part = 1.f / side;
    uv = {x_ * part, y_ * part, picture.width * part, picture.height * part};
    x_ += picture.width + 1;
    row_ = std::max(row_, picture.height);
    return pages_.back();
  }

 private:
  std::deque<engine::TexturePtr> pages_;  // the oldest first
  int x_ = 1, y_ = 1, row_ = 0;
};
Pages& pages() {
  static Pages all;
  return all;
}

// The drawn part of a letter's picture, and where it was in the whole.
struct Ink {
  Picture picture;
  int left = 0, top = 0;
  int fullHeight = 0;
};
Ink drawInk(TTF_Font* font, const std::string& text) {
  Ink ink;
  SDL_Surface* surface = TTF_RenderUTF8_Blended(font, text.c_str(), {255, 255, 255, 255});
  if (surface == nullptr) return ink;
  const auto alpha = [&](int x, int y) {
    const auto* row =
        reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
    return row[x] >> 24;
  };
  int left = surface->w, right = 0, top = surface->h, bottom = 0;
  for (int y = 0; y < surface->h; ++y)
    for (int x = 0; x < surface->w; ++x)
      if (alpha(x, y) != 0) {
        left = std::min(left, x);
        right = std::max(right, x + 1);
        top = std::min(top, y);
        bottom = std::max(bottom, y + 1);
      }
  ink.fullHeight = surface->h;
  if (right > left) {
    ink.left = left;
    ink.top = top;
    ink.picture = {right - left, bottom - top, {}};
    ink.picture.pixels.reserve(ink.picture.width * ink.picture.height);
    for (int y = top; y < bottom; ++y)
      for (int x = left; x < right; ++x) ink.picture.pixels.push_back(0x00FFFFFF | alpha(x, y) << 24);
  }
  SDL_FreeSurface(surface);
  return ink;
}

std::map<std::string, std::shared_ptr<Font>, std::less<>>& fonts() {
  static std::map<std::string, std::shared_ptr<Font>, std::less<>> all;
  return all;
}

// Those of a former language or store, or full ones, that labels still draw.
std::vector<std::weak_ptr<Font>>& formerFonts() {
  static std::vector<std::weak_ptr<Font>> all;
  return all;
}

constexpr std::string_view everyLetter = "*";  // the path of the font for texts in any language
std::string fontLanguage;

bool isBitmapFont(std::string_view path) {
  const std::string atlas = (path.find('/') == path.npos ? "Atlas/" : "") + std::string(path);
  return engine::assets::exists(atlas, "xml") && engine::assets::sprite(path, "0") != nullptr;
}

// A language has signs of its own only where they differ, so one that it lacks does not count as missing.
engine::SpritePtr ownSign(std::string_view atlas, std::string_view name) {
  const bool recording = std::exchange(engine::assets::recordingMissing, false);
  engine::SpritePtr sign = engine::assets::sprite(atlas, name);
  engine::assets::recordingMissing = recording;
  return sign;
}

}  // namespace

void Font::setLanguage(std::string_view language) {
  fontLanguage = language;
  // The next use makes them anew. Just now their files may not be mounted.
  for (auto& [path, font] : fonts()) {
    if (path == everyLetter) continue;  // its faces are always the same
    for (const Letter& one : font->letters_)
      if (one.sprite == nullptr) one.drawn_.clear();  // or they would keep their pages in memory
    formerFonts().push_back(font);
    font.reset();
  }
  std::erase_if(formerFonts(), [](const auto& former) { return former.expired(); });
  std::erase_if(fonts(), [](const auto& known) { return !known.second; });
}

std::shared_ptr<Font> Font::make(std::string_view path) {
  constexpr size_t mostFaces = 32;
  auto font = std::make_shared<Font>();
  std::string list = path == everyLetter ? everyLetterFaces : standardFaces;
  if (path.size() > 1 && engine::assets::exists(path, "font")) {
    if (const auto bytes = engine::assets::bytes(path, "font")) list.assign(bytes->begin(), bytes->end());
  } else if (path.size() > 1 && isBitmapFont(path)) {
    font->atlas_ = path;
    const std::string signs = font->atlas_ + '_' + fontLanguage;
    if (engine::assets::exists("Atlas/" + signs, "xml")) font->signs_ = signs;
  }
  std::istringstream lines(list);
  for (std::string line; std::getline(lines, line);) {
    std::istringstream words(line);
    std::string file;
    int index = 0;
    if (!(words >> file) || file.front() == '#') continue;
    words >> index;
    // A downloaded list names fonts of this machine, and no other files.
    if (file.find('/') != file.npos || index < 0 || font->faces_.size() >= mostFaces) {
      engine::logErrorOnce("font " + std::string(path) + ": \"" + line.substr(0, 100) + "\" is left out");
      continue;
    }
    if (auto face = openFace(file, index)) font->faces_.push_back(std::move(face));
  }
  if (font->faces_.empty() && list != standardFaces) return make({});
  return font;
}

// Labels point to their letters, so each is kept, and other players can write ever new ones. With more of them than
// any language has, a font gives way to a new one, and goes once no label draws from it.
bool Font::isFull() const {
  constexpr size_t manyLetters = 20'000, manyPairs = 100'000;
  return letters_.size() > manyLetters || kernings_.size() > manyPairs;
}

Font& Font::named(std::string_view path) {
  const auto known = fonts().find(path);
  if (known == fonts().end()) return *fonts().emplace(path, make(path)).first->second;
  if (known->second->isFull()) {
    formerFonts().push_back(std::exchange(known->second, make(path)));
    std::erase_if(formerFonts(), [](const auto& former) { return former.expired(); });
  }
  return *known->second;
}

Font& Font::allLetters() { return named(everyLetter); }

size_t Font::letterLength(std::string_view text) {
  size_t length = 0;
  codePoint(text, &length);
  while (length < text.size() && (text[length] & 0x80) != 0) {
    size_t next = 0;
    const char32_t code = codePoint(text.substr(length), &next);
    if (!continues(code)) break;
    length += next;
  }
  return length;
}

const Letter& Font::letter(std::string_view text) {
  const bool simple = text.size() == 1 && (text[0] & 0x80) == 0;
  if (simple && ascii_[text[0]] != nullptr) return *ascii_[text[0]];
  text = withFewMarks(text);
  if (!simple) {
    const auto known = others_.find(text);
    if (known != others_.end()) return *known->second;
  }

  Letter& letter = letters_.emplace_back();
  letter.text = text;
  letter.first = codePoint(text);
  letter.blank = isBlank(letter.first);
  if (simple)
    ascii_[text[0]] = &letter;
  else
    others_[letter.text] = &letter;

  const bool isSign = letter.first >= 0xE000 && letter.first < 0xF900;  // one of the game's own
  const bool hasSprite = (isSign || !atlas_.empty()) && !letter.blank && findSprite(letter);
  if (!hasSprite) findFace(letter);
  return letter;
}

bool Font::findSprite(Letter& letter) {
  std::string name = letter.text;
  // Not every file system allows such a name.
  if (name.size() > 1 || !std::isalnum(static_cast<uint8_t>(name[0]))) {
    char number[16];
    std::snprintf(number, sizeof number, "U+%04X", static_cast<unsigned>(letter.first));
    name = number;
  }
  if (!signs_.empty()) letter.sprite = ownSign(signs_, name);
  if (letter.sprite == nullptr)
    letter.sprite = engine::assets::sprite(atlas_.empty() ? "signs" : atlas_, name);
  if (letter.sprite == nullptr) return false;
  const engine::SpritePtr whole = atlas_.empty() ? letter.sprite : engine::assets::sprite(atlas_, "0");
  letter.scale = 1 / whole->area.height;
  const auto& border = letter.sprite->border;  // reaches over into the neighbours
  letter.advance = (letter.sprite->area.width - border.left - border.right) * letter.scale;
  return true;
}

// Takes the first face that has the letter, or else the first of all, and measures the letter with it.
void Font::findFace(Letter& letter) {
  for (const auto& face : faces_)
    if (face->has(letter.first)) {
      letter.face = face.get();
      break;
    }
  if (letter.face == nullptr && !faces_.empty() && faces_.front()->open()) letter.face = faces_.front().get();
  if (letter.face == nullptr) return;
  const std::string_view text = letter.text;
  for (size_t at = 0, next = 0; at < text.size(); at += next) {
    int advance = 0;
    const char32_t code = codePoint(text.substr(at), &next);
    if (code < ' ' && code != '\t') continue;
    TTF_GlyphMetrics32(letter.face->measuring(), code == '\t' ? ' ' : code, nullptr, nullptr, nullptr,
                       nullptr, &advance);
    letter.advance += advance * (code == '\t' ? 4.f : 1.f) / Face::measuredSize;
  }
}

float Font::kerning(const Letter& left, const Letter& right) {
  // Only alphabets have kerning.
  if (left.face != right.face || left.face == nullptr || left.first >= 0x530 || right.first >= 0x530 ||
      left.blank || right.blank || (left.first < 'A' && right.first < 'A'))
    return 0;
  const uint64_t pair = static_cast<uint64_t>(left.first) << 32 | right.first;
  const auto known = kernings_.find(pair);
  if (known != kernings_.end()) return known->second;
  TTF_Font* font = left.face->measuring();
  const std::string text = left.text + right.text;
  int with = 0, without = 0;
  TTF_SetFontScriptName(font, scriptOf(left.first));
  TTF_SizeUTF8(font, text.c_str(), &with, nullptr);
  TTF_SetFontKerning(font, 0);
  TTF_SizeUTF8(font, text.c_str(), &without, nullptr);
  TTF_SetFontKerning(font, 1);
  return kernings_[pair] = static_cast<float>(with - without) / Face::measuredSize;
}

const Letter::Picture& Font::picture(const Letter& letter, int pixels, int outline) {
  pixels = std::clamp(pixels, 1, 240);
  outline = std::clamp(outline, 0, 64);
  for (const Letter::Drawn& drawn : letter.drawn_)
    if (drawn.pixels == pixels && drawn.outline == outline) return drawn.picture;

  Letter::Picture made;
  if (letter.sprite != nullptr) {
    const engine::SpriteImage& sprite = *letter.sprite;
    made = {sprite.texture,
            sprite.uv(),
            {-sprite.border.left * letter.scale, -baselineHeight, sprite.area.width * letter.scale,
             sprite.area.height * letter.scale}};
  } else if (letter.face != nullptr && !letter.blank) {
    made = draw(letter, pixels, outline);
    if (const engine::TexturePtr surplus = pages().takeSurplus()) forgetPage(surplus);
  }
  letter.drawn_.push_back({pixels, outline, std::move(made)});
  return letter.drawn_.back().picture;
}

void Font::forgetPage(const engine::TexturePtr& page) {
  const auto forget = [&](const Font& font) {
    for (const Letter& one : font.letters_)
      std::erase_if(one.drawn_, [&](const Letter::Drawn& drawn) { return drawn.picture.page == page; });
  };
  for (const auto& [path, font] : fonts()) forget(*font);
  for (const auto& former : formerFonts())
    if (const auto font = former.lock()) forget(*font);
}

Letter::Picture Font::draw(const Letter& letter, int pixels, int outline) {
  TTF_Font* font = letter.face->drawing();
  TTF_SetFontSize(font, pixels);
  TTF_SetFontOutline(font, 0);
  TTF_SetFontScriptName(font, scriptOf(letter.first));
  int left = 0;
  TTF_GlyphMetrics32(font, letter.first, &left, nullptr, nullptr, nullptr, nullptr);
  const std::string text = letter.first == 0xFFFD ? replacement : letter.text;
  Ink ink = drawInk(font, text);
  // Parts that reach out to the left or above the line move the letter, so that they are not cut off.
  const int pen = std::max(-left, 0);
  const int baseline = TTF_FontAscent(font) + std::max(ink.fullHeight - TTF_FontHeight(font), 0);
  float x = static_cast<float>(ink.left - pen);
  float top = static_cast<float>(baseline - ink.top);
  if (outline > 0) {
    TTF_SetFontOutline(font, outline);
    const Ink ring = drawInk(font, text);
    x -= (ring.picture.width - ink.picture.width) / 2.f;
    top += (ring.picture.height - ink.picture.height) / 2.f;
    ink = ring;
  }
  if (ink.picture.empty()) return {};
  const float part = 1.f / pixels;
  Letter::Picture made;
  made.page = pages().put(ink.picture, made.uv);
  made.place = {x * part, (top - ink.picture.height) * part, ink.picture.width * part,
                ink.picture.height * part};
  return made;
}

}  // namespace widget
