#include <gmock/gmock.h>

#include "engine/decode_picture.h"
#include "engine/draw.h"
#include "engine/picture_head.h"

namespace engine {
namespace {

TEST(Picture, SurvivesPngAndRefusesRubbish) {
  const Picture picture{2, 2, {0xff0000ff, 0x8000ff00, 0x00000000, 0xffffffff}};
  const std::vector<uint8_t> png = picture.encodePng();
  EXPECT_EQ(decodePicture(png, gamePictures).pixels, picture.pixels);
  std::string problem;
  EXPECT_TRUE(decodePicture(std::span(png).first(40), gamePictures, &problem).empty());
  EXPECT_FALSE(problem.empty());
}

TEST(Picture, ReadsLosslessWebP) {
  constexpr std::string_view file(
      "RIFF\x1c\0\0\0WEBPVP8L\x0f\0\0\0\x2f\1\0\0\x10\7\x10\xfd\x8f\xfe\5\"\xa2\xff\1\0", 36);
  const Picture picture = decodePicture(std::vector<uint8_t>(file.begin(), file.end()), gamePictures);
  EXPECT_FALSE(picture.empty());
  EXPECT_THAT(picture.pixels, testing::Each(0x7f0000ffu));
}

TEST(Picture, IsRefusedByItsHeadWhenItIsTooLarge) {
  const auto bytes = [](std::string_view text) { return std::vector<uint8_t>(text.begin(), text.end()); };
  using Kind = PictureHead::Kind;
  const struct {
    std::string_view file;
    Kind kind;
    int width, height;
  } cases[] = {
      {{"\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\xb7\x98\0\0\xb7\x98", 24}, Kind::png, 47000, 47000},
      {{"\x89PNG\r\n\x1a\n\0\0\0\rIHDR\x80\0\0\0\0\0\0\1", 24}, Kind::png, INT32_MAX, 1},
      // Tables that look like a frame, stray bytes, and then the frame.
      {{"\xff\xd8\xff\xc4\0\x0b\xff\xc0\0\x08\x08\0\1\0\1zz\xff\xff\xc2\0\x11\x08\x3e\x80\x20\0\3", 28},
       Kind::jpeg,
       8192,
       16000},
      {{"RIFF\0\0\0\0WEBPVP8L\0\0\0\0\x2f\xff\xff\xff\x0f\0\0\0\0\0", 30}, Kind::webp, 16384, 16384},
      {{"RIFF\0\0\0\0WEBPVP8X\0\0\0\0\0\0\0\0\xff\xff\0\1\0\0", 30}, Kind::webp, 65536, 2},
  };
  for (const auto& one : cases) {
    const auto [kind, width, height] = pictureHead(bytes(one.file));
    EXPECT_EQ(std::tuple(kind, width, height), std::tuple(one.kind, one.width, one.height));
    std::string problem;
    EXPECT_TRUE(decodePicture(bytes(one.file), gamePictures, &problem).empty());
    EXPECT_NE(problem.find("at most"), problem.npos) << problem;
    for (size_t size = 0; size < one.file.size(); ++size) pictureHead(bytes(one.file.substr(0, size)));
  }
}

// Begins like a JPEG of 257 x 257, and goes on as another kind of picture with sides of its own. A decoder that
// looks for the kind itself takes it for that one, and writes far outside of what was reserved.
TEST(Picture, IsDecodedAsWhatItsHeadSaysOrNotAtAll) {
  constexpr std::string_view head("\xff\xd8\xff\xc0\1\1\x08\1\1\1\1", 11);
  const std::string file =
      std::string(head) + R"( <svg width="26000" height="26000" xmlns="http://www.w3.org/2000/svg">
    <rect width="26000" height="26000" fill="red"/></svg>)";
  std::string problem;
  EXPECT_TRUE(
      decodePicture(std::vector<uint8_t>(file.begin(), file.end()), playerPictures, &problem).empty());
  EXPECT_FALSE(problem.empty());
}

TEST(Picture, ClearPixelsLendNoColourWhenItShrinks) {
  const Picture picture{2, 1, {0xff0000ff, 0x00000000}};
  EXPECT_EQ(picture.resized(1, 1).pixels[0], 0x800000ff);
}

}  // namespace
}  // namespace engine
