/*
 * Runs the content build on small folders of sources and checks the files, the count of things
 * made and the problems that come of it. Sources are written below a temporary folder, built into
 * a data folder next to them, and read back as bytes. What one build leaves there is still present
 * for the next, so the order of writing, building and removing within a test is part of what it
 * checks. Tests of the table parser and of the sample tables do without that folder; the latter
 * reads the real tables from the working directory.
 */
#include <gmock/gmock.h>

#include <fstream>

#include "content/csv.h"
#include "content/output.h"
#include "engine/assets.h"
#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/sound.h"
#include "engine/test_sounds.h"
#include "synth/synth.h"

namespace content {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

// A folder of sources and what becomes of it.
struct ContentTest : testing::Test {
  // The assets folder belongs to the whole process. It is noted before the test's body runs, and
  // the destructor sets it again for the tests that follow.
  const std::string usual = engine::assets::folder();
  // The process number keeps test programs that run at the same time apart. Tests of one process
  // use the same name one after the other, which works because the destructor removes the folder.
  const fs::path top = fs::temp_directory_path() / ("content" + std::to_string(getpid()));

  // Writes a source or replaces it. The stream is a temporary that closes at the end of its
  // statement, so the text is complete on the disk before a build reads it.
  void file(const std::string& path, const std::string& text) {
    fs::create_directories((top / "content" / path).parent_path());
    std::ofstream(top / "content" / path) << text;
  }
  // Builds everything and returns the problems. Another name for data gives a build with a folder
  // of its own, while "shared" stays the same for all of them; that is how a test sees what one
  // build takes over from another.
  std::vector<std::string> build(int* made = nullptr, const char* data = "data") {
    Output output(top / "content", top / data, top / "shared");
    makeAll(output);
    if (made != nullptr) *made = output.made();
    return output.problems();
  }
  // Films for so many seconds.
  std::string film(int seconds, const char* folder) {
    file("movies/a.xml",
         "<root layer='UI'><camera path='Camera' layers='UI'/><object path='x'/>"
         "<clip name='movie' length='" +
             std::to_string(seconds) + "'><move path='x' at.x='0:0 1:9'/></clip></root>");
    // The movie is made from the data that build() leaves in its usual folder, whichever folder
    // the film itself goes to.
    const Output data(top / "content", top / "data");
    Output shipped(top / "content", top / folder, top / "shared");
    makeMovies(shipped, data);
    shipped.finish();
    EXPECT_THAT(shipped.problems(), ElementsAre());
    return readText(top / folder / "a.mp4");
  }
  ~ContentTest() override {
    engine::assets::setFolder(usual);
    fs::remove_all(top);
  }
};

TEST_F(ContentTest, OnlyWhatChangedIsMadeAnewAndLeftoversGo) {
  file("text/en/a.txt", "# note\nkey [28] = two\\nlines\n");
  file("tables/block_tolls.csv", "id,tolls[1]\n7,900\n");
  file("art/Atlas/set/dot.svg",
       "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4' data-border='1'/>");
  file("sound/Sound/beep.txt", "instrument a sine\na: c4\n");
  file("ui/topic/POPUP.xml", "<object/>");
  int made = 0;
  EXPECT_THAT(build(&made), ElementsAre());
  EXPECT_EQ(made, 6);  // the last is the check of the templates
  // Each string comes after its length in four bytes, the lowest first: 3 for "key", 9 for "two",
  // a line break and "lines", 2 for "28". The length is given to the constructor because the
  // literal has zeros in it, and "28" stands apart so that its 2 is not read as part of the escape
  // before it.
  EXPECT_EQ(readText(top / "data/Data_String/String_en.bytes"),
            std::string("\3\0\0\0key\x9\0\0\0two\nlines\2\0\0\0"
                        "28",
                        4 + 3 + 4 + 9 + 4 + 2));
  const std::string tolls = readText(top / "data/Data/block_tolls.bytes");
  ASSERT_EQ(tolls.size(), 52u);
  EXPECT_EQ(tolls[0], 7);
  // 900 is 0x384, so with the lowest byte first the row has 0x84 and then 0x03 where tolls[1]
  // begins.
  EXPECT_EQ(tolls.substr(12, 2), "\x84\x03");
  EXPECT_THAT(readText(top / "data/Atlas/set.xml"), testing::HasSubstr("border=\"2,2,2,2\""));
  EXPECT_TRUE(fs::exists(top / "data/Prefab/POPUP.xml"));

  // Nothing has changed since the build before, so even the check of the templates is not done
  // again.
  build(&made);
  EXPECT_EQ(made, 0);
  file("sound/Sound/beep.txt", "instrument a sine\na: d4\n");
  build(&made);
  EXPECT_EQ(made, 1);
  fs::remove(top / "content/sound/Sound/beep.txt");
  build(&made);
  // Taking a source away makes nothing, yet what had been made from it has to go.
  EXPECT_EQ(made, 0);
  EXPECT_FALSE(fs::exists(top / "data/Sound/beep.ogg"));
}

// Quotes hold the key together where it is written; after the "@" of a label it stands without
// them.
TEST_F(ContentTest, TheKeyOfATextMayHaveBlanks) {
  file("text/en/a.txt", "\"two words\" = text\n");
  file("ui/topic/A.xml", "<object><label path='x' text=\"@two words\"/></object>");
  EXPECT_THAT(build(), ElementsAre());
}

// The text's key has a different place among the arguments of each type of phase. The first build
// shows that the other arguments, such as "enemy" or "200", are not asked for as texts.
TEST_F(ContentTest, ATextThatALessonSaysIsMissedOnceItIsGone) {
  for (const char* phase : {
           R"("SHOW_DIALOGUE", "args": ["hello"])",
           R"("SHOW_DIALOGUE", "args": ["enemy", "NORMAL", "hello"])",
           R"("SHOW_DIALOGUE_FLIP", "args": ["hello"])",
           R"("SHOW_DIALOGUE_GUIDE", "args": ["hello"])",
           R"("SHOW_DIALOGUE_AD", "args": ["0", "hello"])",
           R"("GUIDE_TUTORIAL", "args": ["TOAST", "hello"])",
           R"("MISSION_START", "args": ["1", "hello", "200"])",
           R"("MISSION_COMPLETE", "args": ["2", "hello", "200"])",
       }) {
    file("tutorials/a.json", "[{\"type\": " + std::string(phase) + "}]");
    file("text/en/a.txt", "hello = Hello!\n");
    EXPECT_THAT(build(), ElementsAre()) << phase;
    // Now the other arguments have texts and only "hello" has none, so a check that looked at the
    // wrong argument would find nothing to report.
    file("text/en/a.txt", "enemy = Tutor\n200 = Money\n");
    EXPECT_THAT(build(), ElementsAre(StartsWith("content/tutorials/a.json: nobody has written the text")))
        << phase;
  }
}

TEST_F(ContentTest, AVoiceServesForKoreanUnlessThatHasItsOwn) {
  const std::string phrase = "Voice_Emotion_hello";
  // Reads the file anew at each call, so the comparisons after the second build see what that
  // build wrote.
  const auto sound = [&](const std::string& name) { return readText(top / "data" / (name + ".ogg")); };
  file("sound/manners/cat.txt", "raise 12\n");
  file("sound/Sound_en/" + phrase + ".txt", "instrument a sine\na: c4\n");
  EXPECT_THAT(build(), ElementsAre());
  for (const std::string& name : {phrase, phrase + "_cat"})
    EXPECT_EQ(sound("Sound_local/" + name), sound("Sound_en/" + name));

  file("sound/Sound_local/" + phrase + ".txt", "instrument a sine\na: c4 e4 g4 c5 e5 g5\n");
  int made = 0;
  EXPECT_THAT(build(&made), ElementsAre());
  // The Korean phrase and its cat's version are made anew; the English pair stays.
  EXPECT_EQ(made, 2) << "the others are what they were";
  for (const std::string& name : {phrase, phrase + "_cat"})
    EXPECT_NE(sound("Sound_local/" + name), sound("Sound_en/" + name));
}

// The score itself stays as it was and only the file it names with "with" changes, so the build
// has to know of that file as well.
TEST_F(ContentTest, AScoreIsPlayedAnewWhenWhatItSharesChanges) {
  file("sound/shared/sea.txt", "instrument wave sine\n");
  file("sound/Sound/a.txt", "with  sea\nwave: c4\n");
  EXPECT_THAT(build(), ElementsAre());
  file("sound/shared/sea.txt", "instrument wave square\n");
  int made = 0;
  EXPECT_THAT(build(&made), ElementsAre());
  EXPECT_EQ(made, 1);
}

TEST(Csv, OnlyALineThatBeginsWithTheSignIsANote) {
  // The odd quote in the first line must not open a cell, as that line is a note. In the row, a
  // "#" is plain text both at the start of a quoted cell and after a line break within one. The
  // empty line gives no row, and the last note ends without a line break.
  const auto lines = parseCsv("# 1,\"\n\"#1\",\"a\n#b\"\n\n# end", "a.csv");
  ASSERT_EQ(lines.size(), 1u);
  // A row that spans several lines goes by the number of its first one, with notes counted.
  EXPECT_EQ(lines[0].number, 2);
  EXPECT_THAT(lines[0].cells, ElementsAre("#1", "a\n#b"));
}

TEST_F(ContentTest, WhatTakesLongIsTakenFromAnotherBuild) {
  file("art/Sprite/large.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='3000' height='3000'/>");
  int made = 0;
  EXPECT_THAT(build(&made), ElementsAre());
  EXPECT_EQ(made, 1);
  // The folder "other" is new and has nothing of its own, so a count of 0 means that the picture
  // came from what the builds share.
  EXPECT_THAT(build(&made, "other"), ElementsAre());
  EXPECT_EQ(made, 0);
  EXPECT_EQ(readText(top / "other/Sprite/large.webp"), readText(top / "data/Sprite/large.webp"));
}

TEST_F(ContentTest, AMovieThatChangesLeavesTheOldOneToOtherBuilds) {
  build();
  const std::string first = film(1, "shipped");
  // The film of two seconds takes the place of the first one under the same name. The next line
  // asks for one second again in another folder, which must not get the changed film.
  EXPECT_NE(film(2, "shipped"), first);
  EXPECT_EQ(film(1, "other"), first);
}

TEST_F(ContentTest, ProblemsNameFileLineAndReasonUntilTheyAreMended) {
  struct Case {
    const char *path, *text, *problem;
  };
  for (const auto& [path, text, problem] : std::initializer_list<Case>{
           {"text/en/a.txt", "a = 1\n\na = 2",
            "content/text/en/a.txt:3: \"a\" stands in content/text/en/a.txt:1"},
           {"text/en/a.txt", "just words", "content/text/en/a.txt:1: no line like"},
           {"text/en/a.txt", "key=text", "content/text/en/a.txt:1: no line like"},
           {"tables/block_tolls.csv", "id,toll\n1,2",
            "content/tables/block_tolls.csv:2: BLOCK_TOLL_INFO has no field \"toll\""},
           {"tables/block_tolls.csv", "id\n# note\n1x",
            "content/tables/block_tolls.csv:3: \"1x\" does not fit id"},
           {"tables/block_tolls.csv", "id,tolls[0]\n1",
            "content/tables/block_tolls.csv:2: 1 cells for 2 columns"},
           {"tables/nobody.csv", "id\n1", "content/tables/nobody.csv:1: no row type"},
           {"art/Sprite/a.svg", "<svg>\n<g>\n</svg>", "content/art/Sprite/a.svg:3: "},
           {"art/Sprite/a.png", "no picture", "content/art/Sprite/a.png: neither PNG nor JPEG nor WebP"},
           {"art/Sprite/a.webp", "", "content/art/Sprite/a.webp: neither PNG"},
           {"shapes/a.svg", "<svg>\n<g>\n</svg>", "content/shapes/a.svg:3: "},
           {"tutorials/a.json", "[{}]", "content/tutorials/a.json: a phase has no type"},
           {"sound/Sound/a.txt", "instrument a sine\na: c4 h4",
            "content/sound/Sound/a.txt:2: \"h4\" is no note"},
           {"sound/Sound/a.wav", "no sound",
            "content/sound/Sound/a.wav: neither Vorbis nor a WAV of 16 bits"},
           {"ui/topic/A.xml", "<object>\n<lable path='x'/></object>",
            "content/ui/topic/A.xml:2: there is no kind"},
           {"ui/topic/A.xml", "<object>\n<clip name='c'><move path='x' at.y='0:1'/></clip></object>",
            "content/ui/topic/A.xml:2: clip c finds no object \"x\""},
           {"ui/topic/A.xml", "<object>\n<label path='x' text=\"@nobody\"/></object>",
            "content/ui/topic/A.xml:2: there is no text \"nobody\""},
           {"clips/Effect/anim/a.xml", "<clip>\n<event/></clip>", "content/clips/Effect/anim/a.xml:2: "},
       }) {
    file(path, text);
    // The second round finds the same sources, and the problem must be told again: a failed source
    // may not pass for one that is done. ElementsAre also demands that it is the only problem.
    for (int round = 0; round < 2; ++round) EXPECT_THAT(build(), ElementsAre(StartsWith(problem))) << text;
    fs::remove(top / "content" / path);
    // With the source gone the build has to be without problems, so each case starts from a clean
    // state.
    EXPECT_THAT(build(), ElementsAre());
  }
}

TEST_F(ContentTest, ABoardIsWrittenOnceForRulesAndPicture) {
  file("tables/block_tolls.csv", "id,tolls[0],tolls[1],tolls[2]\n3,10,20,30\n");
  // Four blocks are the smallest ring, one for each side of the diamond. The city's toll 3 is the
  // id of the row above, and its group 1 asks for the part "city_1".
  file("boards/ring.csv",
       "template,Map_Block/ring,part\nkind,name,text,group,toll,charge\nstart,START,s,,,\ncity,A,a,1,3,\n"
       "prison,P,p,,,500\ntax,T,t,,,\n");
  for (const char* kind : {"start", "city_1", "prison", "tax"})
    file("ui/match/part/" + std::string(kind) + ".xml", "<object/>");
  EXPECT_THAT(build(), ElementsAre());
  const std::string rules = readText(top / "data/Map_Data/ring.json");
  // The type is the place of "city" in the list of kinds, which begins with "none" at 0. The row's
  // first toll stands twice, as grades 1 to 3 follow a value that is never charged.
  EXPECT_THAT(rules,
              testing::HasSubstr(R"({"id":"1","type":"2","name":"A","next":"2","prev":"0","group":"1",)"
                                 R"("tolls":["10","10","20","30"]})"));
  EXPECT_THAT(rules, testing::HasSubstr(R"("prisonBreakCharge":"500")"));
  EXPECT_TRUE(fs::exists(top / "data/Prefab/Map_Block/ring.xml"));

  // The branch board has kinds without a part of their own, so they need "special", the ground of
  // good blocks and the signs 6 and 12, which are the types of good_cross and lotto.
  file("ui/match/part/special.xml", "<object/>");
  for (const char* picture :
       {"Atlas/board/blocks_good", "Sprite/block_sign/tile00_6", "Sprite/block_sign/tile00_12"})
    file("art/" + std::string(picture) + ".svg",
         R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><use href="#dot"/></svg>)");
  file("shapes/dots.svg", R"(<svg><circle id="dot" r="2"/></svg>)");
  // Here good_cross takes the place of the city, block 1 of the ring it begins as. It gets its
  // neighbours 2 and 0 only when the ring is closed again, at the line of the branch.
  const std::string head = "template,Map_Block/fork,part\nlike,ring\nkind,for,at\ngood_cross,1\n";
  file("boards/fork.csv", head + "branch,1,3\nlotto,,0.5 0.5\n");
  EXPECT_THAT(build(), ElementsAre());
  const std::string fork = readText(top / "data/Map_Data/fork.json");
  // The ring has blocks 0 to 3, so the branch's lotto is appended as 4. Block 1 points to it with
  // "by", and it leads on to block 3.
  EXPECT_THAT(fork, testing::HasSubstr(R"("type":"6","name":"GOOD_CROSS","next":"2","prev":"0","by":"4")"));
  EXPECT_THAT(fork, testing::HasSubstr(R"({"id":"4","type":"12","name":"LOTTO","next":"3","prev":"1"})"));

  file("boards/fork.csv", head + "branch,1,9\nlotto,,0.5 0.5\n");
  EXPECT_THAT(build(), ElementsAre(testing::HasSubstr("fork.csv:5: there is no block \"9\"")));
  EXPECT_TRUE(fs::exists(top / "data/Prefab/Map_Block/ring.xml")) << "the other boards are still there";
}

TEST_F(ContentTest, AMapsSceneryIsPaleAndLeavesItsBoardFree) {
  file("shapes/town.svg", R"(<svg><g id="town_scenery"><circle r="9"/></g></svg>)");
  file("art/Sprite/town.svg",
       R"(<svg xmlns="http://www.w3.org/2000/svg" width="1680" height="960" viewBox="-200 0 1680 960">)"
       R"(<use href="#town_scenery"/></svg>)");
  EXPECT_THAT(build(), ElementsAre());
  const std::string file = readText(top / "data/Sprite/town.webp");
  const engine::Picture map = engine::decodePicture(
      {reinterpret_cast<const uint8_t*>(file.data()), file.size()}, engine::gamePictures);
  // Stops the test if the width is wrong, before the loops look at pixels.
  ASSERT_EQ(map.width, 1680);
  std::set<uint32_t> alphas;
  for (int y = 0; y < map.height; ++y)
    for (int x = 0; x < map.width; ++x) {
      const uint32_t alpha = map.pixels[size_t(y) * map.width + x] >> 24;
      alphas.insert(alpha);
      // Below 1 is inside a diamond around (840, 490) that reaches 609 pixels sideways and 345 up
      // and down. At x 1144 the first part is 0.499, so y 662 with 0.499 is still inside and y 663
      // with 0.501 is not.
      const double fromMiddle = std::abs(x - 840) / 609. + std::abs(y - 490) / 345.;
      if (fromMiddle < 1) ASSERT_EQ(alpha, 0u) << x << ' ' << y;
    }
  // The set is sorted, so its last entry is the strongest alpha. About 128 of 255 means that
  // scenery was drawn, and that none of it is more than half opaque.
  EXPECT_NEAR(*alphas.rbegin(), 128, 1);
}

std::string textOf(std::span<const uint8_t> bytes) { return {bytes.begin(), bytes.end()}; }

// A PNG of one colour, white and opaque, because each pixel has all its bits set.
std::string pngOf(int width, int height) {
  return textOf(
      engine::Picture{width, height, std::vector<uint32_t>(size_t(width) * height, ~0u)}.encodePng());
}

// The drawing still says how large the picture is on the screen and where its border lies. 12 x 18
// pixels for 4 x 6 are three to a unit, so the border of 1 becomes 3 and pixelsPerUnit 300.
TEST_F(ContentTest, AFinishedPictureTakesADrawingsPlaceInItsSize) {
  file("art/Atlas/set/dot.svg", "<svg width='4' height='6' data-border='1'/>");
  file("art/Atlas/set/dot.png", pngOf(12, 18));
  file("art/Atlas/set/new.png", pngOf(20, 20));
  file("art/Sprite/new.png", pngOf(5, 5));
  EXPECT_THAT(build(), ElementsAre());
  const std::string sheet = readText(top / "data/Atlas/set.xml");
  EXPECT_THAT(sheet,
              testing::ContainsRegex(R"(name="dot" area="[0-9]+,[0-9]+,12,18" border="3,3,3,3" .*="300")"));
  // Without a drawing to give the size, 200 pixels per unit are taken.
  EXPECT_THAT(sheet, testing::ContainsRegex(R"(name="new" .*pixelsPerUnit="200")"));

  const std::string made = readText(top / "data/Sprite/new.webp");
  // A picture that the build has made can be a source itself, and comes out byte for byte the
  // same.
  file("art/Sprite/other.webp", made);
  EXPECT_THAT(build(), ElementsAre());
  EXPECT_EQ(readText(top / "data/Sprite/other.webp"), made);
}

TEST_F(ContentTest, AFinishedPictureThatDoesNotFitIsAProblem) {
  file("art/Atlas/set/wide.svg", "<svg width='4' height='6'/>");
  // Three pixels to a unit in width but two in height, so it would be shown distorted.
  file("art/Atlas/set/wide.png", pngOf(12, 12));
  file("art/Sprite/long.png", pngOf(5000, 1));
  // It is empty, but the ending of its name alone is the reason for the problem.
  file("art/Sprite/photo.jpg", "");
  EXPECT_THAT(build(),
              testing::UnorderedElementsAre(
                  "content/art/Atlas/set/wide.png: 12 x 12 pixels for 4 x 6 on the screen",
                  "content/art/Sprite/long.png: 5000 x 1 pixels, 4096 x 4096 at most",
                  "content/art/Sprite/photo.jpg: nothing can be made of it, only of .css .png .svg .webp"));
}

TEST_F(ContentTest, ARecordingIsAsLoudAsItsKindAndHasItsScoresBar) {
  const auto soundOf = [](const std::string& bytes) {
    return engine::Sound{{}, engine::FileBytes({bytes.begin(), bytes.end()}), {}};
  };
  std::string wave = textOf(engine::wave(3, {.rate = 44100})->file);
  // Samples of 16 bits follow the 44 bytes of the header, low byte first. Setting the high byte to
  // 100 or -100, in turns of 100 bytes, gives a loud square wave of about 25600 out of 32767.
  for (size_t i = 44; i < wave.size(); i += 2) wave[i + 1] = i / 100 % 2 == 0 ? 100 : -100;
  file("sound/Sound/BGM_Sea.wav", wave);
  // The score has no notes: next to a recording it tells the level, the loop and the bar, here 8
  // at tempo 60, which come out as 2 seconds.
  file("sound/Sound/BGM_Sea.txt", "level music\nloop\ntempo 60\nbar 8\n");
  file("sound/manners/cat.txt", "raise 12\n");
  file("sound/Sound_en/Voice_Emotion_a.txt", "instrument a sine\na: c4\n");
  file("sound/Sound_en/Voice_Emotion_a_cat.wav", wave);
  EXPECT_THAT(build(), ElementsAre());
  const std::string music = readText(top / "data/Sound/BGM_Sea.ogg");
  EXPECT_EQ(soundOf(music).comment("BAR"), "2.000000");
  EXPECT_FLOAT_EQ(soundOf(music).length(), 3);
  // Three seconds is the length of the recording, so it took the place of the raised voice, and it
  // serves for Korean too.
  EXPECT_FLOAT_EQ(soundOf(readText(top / "data/Sound_local/Voice_Emotion_a_cat.ogg")).length(), 3);

  // What has been made from one recording is as good as another one.
  fs::remove(top / "content/sound/Sound/BGM_Sea.wav");
  file("sound/Sound/BGM_Sea.ogg", music);
  EXPECT_THAT(build(), ElementsAre());
  EXPECT_EQ(readText(top / "data/Sound/BGM_Sea.ogg"), music);
  // The same sound is now to be as quiet as a button. A finished .ogg is kept as it is and not
  // brought to a level, so the difference is told as a problem.
  file("sound/Sound/FX_Sea.ogg", music);
  file("sound/Sound/FX_Sea.txt", "level button\n");
  EXPECT_THAT(build(),
              ElementsAre(testing::MatchesRegex(
                  "content/sound/Sound/FX_Sea.ogg: [0-9]+ dB too loud; a .wav is brought to its level")));
}

TEST_F(ContentTest, TwoDrawingsOfOneNameAreAProblem) {
  const std::string drawing = "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'";
  // An empty style sheet is enough for the colour to exist. With it the first drawing makes
  // "a_red" besides "a", which is the name of the second drawing.
  file("art/colors/red.css", "");
  file("art/Sprite/a.svg", drawing + " data-colors='red'/>");
  file("art/Sprite/a_red.svg", drawing + "/>");
  EXPECT_THAT(build(), ElementsAre("content/art/Sprite/a_red.svg:1: another drawing makes \"a_red\" too"));
}

// Some events of the sample content are over, for how that looks. Of all others, which may come again and
// again, as many are open at the end of 2035 as were in the middle of 2026.
TEST(SampleTables, WhatIsOpenStaysOpen) {
  int tables = 0;
  for (const auto& file : fs::recursive_directory_iterator("content/tables")) {
    if (file.path().extension() != ".csv") continue;
    std::string last;
    int atFirst = 0, later = 0;
    for (const CsvLine& line : parseCsv(readText(file), file.path())) {
      std::vector<std::string> dates;
      std::ranges::copy_if(line.cells, std::back_inserter(dates), [](const std::string& cell) {
        // The length is checked first, so that the two places looked at exist. Whatever follows
        // the day, such as a time, is kept.
        return cell.size() >= 10 && cell.starts_with("20") && cell[4] == '-' && cell[7] == '-';
      });
      if (dates.empty()) continue;
      // Dates written with the year first sort as text in the order of time. A row with a single
      // date has the same begin and end, and so counts as open on neither day.
      const auto [begin, end] = std::ranges::minmax(dates);
      last = std::max(last, end);
      // A time makes the text longer and thus greater than the bare day: what begins at some hour
      // of this day is not yet open, and what ends at one still is.
      atFirst += begin <= "2026-06-17" && end > "2026-06-17";
      later += begin <= "2035-12-15" && end > "2035-12-15";
    }
    if (last.empty()) continue;
    ++tables;
    // The last date of a table is either long past or beyond the days compared: "2026-01-31" and
    // "2036-01-01" will do, "2035-12-31" will not.
    EXPECT_TRUE(last < "2026-02" || last > "2036") << file.path() << " ends on " << last;
    EXPECT_EQ(later, atFirst) << file.path();
  }
  // Without a single table that has dates, the loop would have checked nothing and the test would
  // pass.
  EXPECT_GT(tables, 0);
}

}  // namespace
}  // namespace content
