#include "engine/assets.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "engine/asset_mount.h"
#include "engine/decode_picture.h"
#include "engine/log.h"
#include "engine/sound.h"
#include "engine/template.h"
#include "engine/texture_parts.h"
#include "engine/world.h"
#include "testing/log_watch.h"

namespace engine {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// A small store of its own; the built one comes back afterwards.
struct AssetsTest : testing::Test {
  const std::string usual = assets::folder();
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("store" + std::to_string(getpid()));
  std::vector<std::string> logged;
  int listener = addLogListener([this](const LogEntry& entry) { logged.push_back(entry.text); });
  World world;

  void file(const std::string& path, const std::string& text) {
    std::filesystem::create_directories((folder / path).parent_path());
    std::ofstream(folder / path) << text;
  }
  void open() { assets::setFolder(folder.string()); }
  ~AssetsTest() override {
    removeLogListener(listener);
    if (std::filesystem::exists(usual)) assets::setFolder(usual);  // some programs have none
    std::filesystem::remove_all(folder);
  }
};

TEST_F(AssetsTest, LetterCaseDoesNotMatterAndAdditionalFilesCount) {
  file("Data/Item_Dice.bytes", "dice");
  file("Additional/Data/more.bytes", "and more");
  file("Data/none.xml", "");
  file("Data/Client/ui.bytes", "");
  open();
  EXPECT_EQ(assets::bytes("data/ITEM_dice")->size(), 4u);
  EXPECT_EQ(assets::bytes("Data/More")->size(), 8u);
  EXPECT_FALSE(assets::bytes("Data/none"));
  EXPECT_THAT(assets::list("data", "bytes"), ElementsAre("Data/Client/ui", "Data/Item_Dice"));
}

TEST_F(AssetsTest, APictureIsDecodedWhenItsPixelsAreNeeded) {
  const Picture green{3, 2, std::vector<uint32_t>(6, 0xff00ff00)};
  const std::vector<uint8_t> png = green.encodePng();
  file("Sprite/whole.png", std::string(png.begin(), png.end()));
  file("Sprite/cut.png", std::string(png.begin(), png.begin() + 40));
  open();
  const TexturePtr whole = assets::texture("Sprite/whole");
  EXPECT_EQ(multipliedPixels(whole->parts()).pixels, green.pixels);
  whole->parts().multiplied = {};  // as the window leaves it
  whole->parts().multipliedVersion = 0;
  EXPECT_EQ(whole->picture().pixels, green.pixels);
  whole->set({1, 1, {0xff0000ff}});
  EXPECT_EQ(multipliedPixels(whole->parts()).pixels.size(), 1u);

  const TexturePtr cut = assets::texture("Sprite/cut");
  EXPECT_EQ(cut->width(), 3);
  EXPECT_THAT(logged, testing::IsEmpty());
  expectError("Sprite/cut.png");
  EXPECT_EQ(cut->picture().pixels.size(), 6u);
  EXPECT_THAT(logged, Contains(HasSubstr("Sprite/cut.png: ")));
}

// Other tests may have left pictures.
std::shared_ptr<void> holdAllBut(int64_t pixels) {
  int64_t free = 0;
  for (int64_t part = int64_t{1} << 40; part > 0; part /= 2)
    if (hasMemoryFor(free + part)) free += part;
  return holdMemory(free - pixels);
}

TEST_F(AssetsTest, WhatIsBeyondTheMemoryOfAllPicturesIsMissing) {
  const Picture green{3, 2, std::vector<uint32_t>(6, 0xff00ff00)};
  const std::vector<uint8_t> png = green.encodePng();
  file("Sprite/late.png", std::string(png.begin(), png.end()));
  open();
  expectError("Sprite/late.png: too many");
  const auto others = holdAllBut(4096 * 4096);
  TexturePtr large = Texture::target(4096, 4096);
  EXPECT_NE(multipliedPixels(assets::texture("Sprite/late")->parts()).pixels, green.pixels);
  large.reset();
  assets::freeUnused();
  EXPECT_EQ(multipliedPixels(assets::texture("Sprite/late")->parts()).pixels, green.pixels);
}

TEST_F(AssetsTest, ABundlesSoundTakesPartOfThatMemory) {
  const auto read = [] { return std::optional(std::string(40 << 20, 'x')); };
  assets::mount({{"Sound/first.wav", read}, {"Sound/second.wav", read}}, "nothing");
  const auto others = holdAllBut(4096 * 4096);
  expectError("Sound/first.wav: no sound");
  EXPECT_TRUE(assets::sound("Sound/first"));
  expectError("Sound/second.wav: too many");
  EXPECT_FALSE(assets::sound("Sound/second"));
}

TEST(Texture, DecodedAheadAndNotDrawnItIsDecodedAgain) {
  const Picture green{300, 300, std::vector<uint32_t>(300 * 300, 0x80008000)};
  const std::vector<uint8_t> png = green.encodePng();
  std::atomic<int> reads = 0;
  const auto read = [&] {
    ++reads;
    return png;
  };
  decodesAhead = true;
  const TexturePtr texture = decodedLater(png, read, {});
  decodesAhead = false;
  const auto wait = [&] {
    while (isDecoding(texture->parts())) std::this_thread::yield();
  };
  wait();
  forgetUndrawn(std::chrono::seconds(0));
  EXPECT_EQ(reads, 1);
  wait();
  EXPECT_EQ(texture->picture().pixels, green.pixels);
  EXPECT_EQ(multipliedPixels(texture->parts()).pixels.front(), 0x80004000);
  EXPECT_FALSE(isDecoding(texture->parts()));
  EXPECT_EQ(reads, 2);
}

TEST_F(AssetsTest, WhatIsMissingGivesNoneAndWhatIsBrokenItsStandIn) {
  expectError("Atlas/sheet.xml:2");
  expectError("Effect/bent.xml:3");
  expectError("Sound/noise.wav");
  expectError("Sprite/broken.png");
  file("Sprite/broken.png", "no picture at all");
  expectError("Atlas/endless.xml: the numbers of a");
  file("Atlas/sheet.xml", "<atlas>\n<sprite name='a' area='1,2,x'/></atlas>");
  file("Atlas/endless.xml", "<atlas>\n<sprite name='a' area='0,0,inf,1'/></atlas>");
  file("Effect/bent.xml", "<clip>\n<move at='0:1,2'/>\n<event time='0'/></clip>");
  file("Sound/noise.wav", "hiss");
  open();
  assets::recordMissing(true);
  EXPECT_EQ(assets::texture("Sprite/none"), nullptr);
  for (const char* atlas : {"sheet", "endless"}) EXPECT_EQ(assets::sprite(atlas, "a"), nullptr);
  EXPECT_EQ(assets::clip("Effect/bent"), nullptr);
  EXPECT_FLOAT_EQ(assets::sound("Sound/noise")->length(), 0);
  EXPECT_THAT(logged, Contains(HasSubstr("Atlas/sheet.xml:2: ")));
  EXPECT_THAT(logged, Contains(HasSubstr("Effect/bent.xml:3: ")));
  EXPECT_THAT(logged, Contains(HasSubstr("Sound/noise.wav: ")));
  ASSERT_NE(assets::texture("Sprite/broken"), nullptr);
  EXPECT_GT(assets::texture("Sprite/Broken")->width(), 0);
  EXPECT_EQ(std::count_if(logged.begin(), logged.end(),
                          [](const std::string& text) { return text.find("broken.png") != text.npos; }),
            1);
  EXPECT_THAT(assets::missing(), testing::Contains("Sprite/none.png"));
  EXPECT_THAT(assets::missing(), testing::Contains("Atlas/sheet: a"));
}

TEST_F(AssetsTest, ATemplateTakesItsParentsLayerUnlessItNamesOne) {
  file("Prefab/ROW.xml",
       "<object at='1,2'><object path='a'/><object path='b' layer='UI'><object path='c'/></object></object>");
  open();
  Object& parent = Object::create("parent");
  parent.setLayer(layerByName("DEPTH2"));
  for (int i = 0; i < 2; ++i) {
    const Ref<Object> row = assets::instantiate("prefab/row", &parent);
    EXPECT_EQ(row->name(), "ROW");
    EXPECT_TRUE(row->activeInHierarchy());
    EXPECT_EQ(row->position(), Vec3(1, 2));
    EXPECT_EQ(row->find("a")->layer(), layerByName("DEPTH2"));
    EXPECT_EQ(row->find("b/c")->layer(), layerByName("UI"));
  }
  EXPECT_FALSE(assets::instantiate("Prefab/none", &parent));
}

TEST_F(AssetsTest, WhatNobodyHasDrawnIsLaidOutFromWhatItsClassLooksUp) {
  expectError("there is no content");
  open();
  const auto usualOutlines = assets::setOutlines([](std::string_view name) {
    return name == "POPUP" ? std::vector<TemplatePart>{{"Anchor/btn_ok", "object"}}
                           : std::vector<TemplatePart>();
  });
  EXPECT_TRUE(assets::instantiate("Prefab/POPUP")->find("Anchor/btn_ok"));
  EXPECT_FALSE(assets::hasTemplate("Prefab/OTHER"));
  assets::setOutlines(usualOutlines);
}

}  // namespace
}  // namespace engine
