// Whatever comes from outside may cost what it is long: nine times as much may take the processor 27 times as long, but
// not 81 times. Then each of its parts is looked for among all the others, and some megabytes take hours.
#include <gtest/gtest.h>

#include "engine/atlas.h"
#include "engine/clip.h"
#include "engine/decode_sound.h"
#include "engine/processor_time.h"
#include "engine/template.h"
#include "engine/text_error.h"
#include "engine/video_file.h"
#include "engine/world.h"
#include "engine/zip.h"
#include "testing/log_watch.h"
#include "text/test_texts.h"
#include "text/token_texts.h"

namespace {

using namespace std::string_literals;

constexpr double little = 0.1, enough = 0.5;  // seconds
// Some readers do look through all, until a budget ends it. That is before this length.
constexpr size_t budgetsEnd = 100'000;

struct Content {
  const char* name;
  // The content begins and ends with these, and between them the piece stands again and again. Each "~" in it becomes
  // the piece's number.
  std::string begin, piece, end;
  void (*read)(const std::string& content);
  double budget = 0;  // seconds that its reader may always take

  std::string ofLength(size_t length) const {
    std::string text = begin;
    for (int number = 0; text.size() < length; ++number)
      for (const char letter : piece) letter == '~' ? text += std::to_string(number) : text += letter;
    return text + end;
  }
  friend void PrintTo(const Content& content, std::ostream* out) { *out << content.name; }
};

void readTemplate(const std::string& text) {
  engine::World world;
  engine::TemplateReader reader([&](std::string_view) { return std::optional(text); });
  reader.read(engine::Object::create("root"), "main");
}
void readClip(const std::string& text) {
  try {
    engine::Clip::parse(text);
  } catch (const engine::TextError&) {
  }
}
void readAtlas(const std::string& text) { engine::Atlas::read(text, nullptr); }
void readSound(const std::string& text) {
  engine::decodeSound({reinterpret_cast<const uint8_t*>(text.data()), text.size()}, engine::gameSounds);
}
void fill(const std::string& text) { text::fill(text, {12, text}); }
void describe(const std::string& text) {
  const TestTexts texts{{"k", text}};
  util::GetCollectionDesc(text, 0, 0);
}

std::string bigEndian(size_t number) {
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(number >> shift);
  return bytes;
}
std::string box(std::string_view kind, std::string_view inside) {
  return bigEndian(8 + inside.size()).append(kind).append(inside);
}
// A movie of nothing but remarks, as many as the text has letters.
void readMovie(const std::string& text) {
  const size_t count = text.size() / 50;
  std::string names = bigEndian(0) + bigEndian(count), remarks;
  for (size_t i = 1; i <= count; ++i) {
    names += box("mdta", std::to_string(i));
    remarks += box(bigEndian(i), box("data", bigEndian(1) + bigEndian(0) + 'x'));
  }
  const std::string kind = box("hdlr", std::string(8, '\0') + "mdta" + std::string(13, '\0'));
  const std::string file = box("ftyp", "isom" + bigEndian(0)) +
                           box("moov", box("meta", kind + box("keys", names) + box("ilst", remarks)));
  engine::VideoReader::open(std::vector<uint8_t>(file.begin(), file.end()));
}
// An archive of files whose names collide in its library's table.
void readArchive(const std::string& text) {
  std::string list;
  uint16_t count = 0;
  for (; list.size() < text.size() && count < 60'000; ++count) {
    std::string entry = "PK\1\2"s + std::string(42, '\0');
    for (int place = 0, rest = count; place < 10; ++place, rest /= 3)
      entry += {static_cast<char>('A' + rest % 3), static_cast<char>('~' - 33 * (rest % 3))};
    entry[28] = 20;
    list += entry;
  }
  std::string end = "PK\5\6"s + std::string(18, '\0');
  const auto size = static_cast<uint32_t>(list.size());
  std::memcpy(&end[8], &count, 2);
  std::memcpy(&end[10], &count, 2);
  std::memcpy(&end[12], &size, 4);
  engine::Zip::open(list + end);
}

const std::string thousand = "path='{0..9}{0..9}{0..9}'";
const Content contents[] = {
    {"ObjectsOfATemplate", "<object>", "<object path='~'/>", "</object>", readTemplate},
    {"RepeatsInATemplate", "<object>", "<object " + thousand + "/>", "</object>", readTemplate},
    {"NumbersInATemplate", "<object><object path='a{1,2}' name='", "{#}", "'/></object>", readTemplate},
    {"MistakesInATemplate", "<object>", "<x/>", "</object>", readTemplate},
    {"AttributesForObjectsBelow", "<object><object path='a' ", "b~.at='1,1' ", "/></object>", readTemplate},
    {"ItemsOfRepeats", "<object><object " + thousand + ">", "<x/>", "</object></object>", readTemplate},
    {"ComponentsOfRepeats", "<object><object " + thousand + ">", "<component class='x' a='~'/>",
     "</object></object>", readTemplate},
    {"ClipsOfRepeats", "<object><object " + thousand + "><clip>", "<move at='0:1'/>",
     "</clip></object></object>", readTemplate},
    {"ClipsOfAnObject", "<object>", "<clip name='~'/>", "</object>", readTemplate},
    {"RepeatsInClips", "<object>", "<clip><move " + thousand + " at='0:1' b='x'/></clip>", "</object>",
     readTemplate},
    {"RepeatsInAClip", "<clip><move " + thousand + " ", "f~='0:1' ", "/></clip>", readClip},
    {"MovesOfAField", "<object><component class='ClipPlayer'/><clip>", "<move playAutomatically='0:1'/>",
     "</clip></object>", readTemplate},
    {"MovesOfAnObject", "<object><clip>", "<move at='0:1'/>", "</clip></object>", readTemplate},
    {"SpritesOfAnAtlas", "<atlas>", "<sprite name='~'/>", "</atlas>", readAtlas},
    {"Plurals", "", "a(s)", "", fill},
    {"Particles", "", "李을(를)", "", fill},
    {"ParticlesBehindSigns", "", "!)을(를)", "", fill},
    {"Widths", "", "{0,99}", "", fill},
    {"Digits", "{0:0,", "0", "}", fill},
    {"LongValues", "", "{1}", "", fill},
    {"NamedTexts", "", "##k", "", describe},
    {"PagesOfASound", "OggS\1vorbis\0\0\0\0\1\x44\xac\0\0"s, "OggS", "", readSound},
    {"RemarksOfAMovie", "", "x", "", readMovie, 5},
    {"NamesInAnArchive", "", "x", "", readArchive, 10},
};

struct LongContent : testing::TestWithParam<Content> {};
TEST_P(LongContent, CostsWhatItIsLong) {
  allowError("");
  const Content& content = GetParam();
  const auto secondsFor = [&](size_t length) {
    const std::string text = content.ofLength(length);
    const double start = engine::processorTime();
    content.read(text);
    return engine::processorTime() - start;
  };
  for (size_t length = 3000; length < 3 << 20; length *= 3) {
    double ninth = 0, whole = 0;
    bool isTooDear = true;
    // A machine that is slow for a while is so for both. Other programs can only make it worse.
    for (int run = 0; run < 3 && isTooDear; ++run) {
      ninth = secondsFor(length / 9);
      whole = secondsFor(length);
      isTooDear = whole > std::max(little + 27 * ninth, content.budget);
    }
    ASSERT_FALSE(isTooDear && length > budgetsEnd)
        << length << " bytes took " << whole << " s, and a ninth of them " << ninth;
    const bool isCutOff = whole > little && whole < 3 * ninth;  // more of it makes no difference
    if (isCutOff || (whole > enough && !isTooDear)) break;
  }
}
INSTANTIATE_TEST_SUITE_P(All, LongContent, testing::ValuesIn(contents), testing::PrintToStringParamName());

}  // namespace
