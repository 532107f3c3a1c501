/*
 * Checks encoding, decoding, reading of heads and shrinking on tiny pictures. JPEGs are made on
 * the spot by jpegOf, while PNG and WebP files mostly stand here as literals with their lengths
 * given, since they contain zero bytes. Pixels are compared as numbers with red in the lowest byte
 * and alpha in the highest. Files that are refused have to give an empty picture and a reason.
 */
#include <gmock/gmock.h>
#include <jpeglib.h>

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
  // Forty bytes hold the whole head but not the whole picture, so the size can be read and the
  // decoding has to fail.
  EXPECT_TRUE(decodePicture(std::span(png).first(40), gamePictures, &problem).empty());
  EXPECT_FALSE(problem.empty());
}

// One colour, eight by eight.
std::vector<uint8_t> jpegOf(J_COLOR_SPACE space, std::vector<uint8_t> color) {
  jpeg_compress_struct jpeg{};
  jpeg_error_mgr errors;
  // The error handler has to be set before the struct is created, for creating it may already
  // report errors.
  jpeg.err = jpeg_std_error(&errors);
  jpeg_create_compress(&jpeg);
  // With a null buffer the library allocates one itself, which is why it is freed by hand at the
  // end.
  unsigned char* file = nullptr;
  unsigned long size = 0;
  jpeg_mem_dest(&jpeg, &file, &size);
  jpeg.image_width = jpeg.image_height = 8;
  jpeg.input_components = static_cast<int>(color.size());
  jpeg.in_color_space = space;
  // The defaults depend on the colour space, so that has to be set before.
  jpeg_set_defaults(&jpeg);
  jpeg_start_compress(&jpeg, TRUE);
  std::vector<uint8_t> row;
  for (int x = 0; x < 8; ++x) row.insert(row.end(), color.begin(), color.end());
  // `line` stays on the one row, which is written eight times; the library moves next_scanline on.
  for (uint8_t* line = row.data(); jpeg.next_scanline < jpeg.image_height;)
    jpeg_write_scanlines(&jpeg, &line, 1);
  jpeg_finish_compress(&jpeg);
  // The pointer and the size are only final once the compression is finished.
  std::vector<uint8_t> bytes(file, file + size);
  jpeg_destroy_compress(&jpeg);
  std::free(file);
  return bytes;
}

TEST(Picture, ReadsJpegsOfScreenAndPrint) {
  // With the inks turned round 255 means none: no cyan, full magenta and yellow, no black, which
  // is red.
  const struct {
    J_COLOR_SPACE space;
    std::vector<uint8_t> color;  // red; for print with its inks turned round, as programs write it
  } cases[] = {{JCS_RGB, {255, 0, 0}}, {JCS_CMYK, {255, 0, 0, 255}}};
  for (const auto& [space, color] : cases) {
    const Picture picture = decodePicture(jpegOf(space, color), playerPictures);
    ASSERT_EQ(picture.pixels.size(), 64u);
    // The pixel in the third row and fifth column, for any would do in a picture of one colour.
    const uint32_t pixel = picture.pixels[20];
    // JPEG loses a little, so red need only be nearly full and green and blue together nearly
    // nothing. Alpha has to be exact, as the format has none.
    EXPECT_GT(pixel & 255, 250u);
    EXPECT_LT((pixel >> 8 & 255) + (pixel >> 16 & 255), 10u);
    EXPECT_EQ(pixel >> 24, 255u);
  }
}

// What banners are saved as: colours from a palette, single bits, more bits than a screen shows.
TEST(Picture, ReadsEveryFormOfPng) {
  // Each file is a single pixel: red at half alpha, white, and opaque green.
  const std::pair<std::string_view, uint32_t> cases[] = {
      {{"\211PNG\015\012\032\012\000\000\000\015IHDR\000\000\000\001\000\000\000\001\010\003\000\000\000("
        "\3134\273\000\000\000\003PLTE\377\000\000\031\342\0117\000\000\000\001tRNS\200\255^["
        "F\000\000\000\012IDATx\332c`\000\000\000\002\000\001\345'\336\374\000\000\000\000IEND\256B`\202",
        95},
       0x800000ff},
      {{"\211PNG\015\012\032\012\000\000\000\015IHDR\000\000\000\001\000\000\000\001\001\000\000\000\0007n"
        "\371$\000\000\000\012IDATx\332ch\000\000\000\202\000\201\332E\010;\000\000\000\000IEND\256B`\202",
        67},
       0xffffffff},
      {{"\211PNG\015\012\032\012\000\000\000\015IHDR\000\000\000\001\000\000\000\001\020\002\000\000\001\267"
        "\340\277\013\000\000\000\017IDATx\332c``\370\377\237\201\001\000\007\000\001\377\272L#*"
        "\000\000\000\000IEND\256B`\202",
        72},
       0xff00ff00},
  };
  for (const auto& [file, pixel] : cases)
    EXPECT_THAT(decodePicture(std::vector<uint8_t>(file.begin(), file.end()), playerPictures).pixels,
                testing::ElementsAre(pixel));
}

TEST(Picture, ReadsLosslessWebP) {
  constexpr std::string_view file(
      "RIFF\x1c\0\0\0WEBPVP8L\x0f\0\0\0\x2f\1\0\0\x10\7\x10\xfd\x8f\xfe\5\"\xa2\xff\1\0", 36);
  const Picture picture = decodePicture(std::vector<uint8_t>(file.begin(), file.end()), gamePictures);
  // The check of each pixel below would also pass with no pixels at all.
  EXPECT_FALSE(picture.empty());
  EXPECT_THAT(picture.pixels, testing::Each(0x7f0000ffu));
}

TEST(Picture, IsRefusedByItsHeadWhenItIsTooLarge) {
  const auto bytes = [](std::string_view text) { return std::vector<uint8_t>(text.begin(), text.end()); };
  using Kind = PictureHead::Kind;
  // The numbers sit at the edges of the formats: a PNG side beyond int comes back as INT32_MAX,
  // and 14 bits all set give 16384. In the JPEG the height comes first, 0x3e80 = 16000, then the
  // width, 0x2000 = 8192.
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
    // These files have no usable picture data, so the words show that the size was the reason and
    // not a failed decoding.
    EXPECT_NE(problem.find("at most"), problem.npos) << problem;
    // Cuts the file at each shorter length. Nothing is expected of the result; the reader only has
    // to cope with a head that ends anywhere.
    for (size_t size = 0; size < one.file.size(); ++size) pictureHead(bytes(one.file.substr(0, size)));
  }
}

// Begins like a JPEG of 257 x 257, and goes on as another kind of picture with sides of its own. A decoder that
// looks for the kind itself takes it for that one, and writes far outside of what was reserved.
TEST(Picture, IsDecodedAsWhatItsHeadSaysOrNotAtAll) {
  // Ends right after the width: two bytes of 1 make 0x0101 = 257, for the height as for the width.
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
  // Both pixels weigh one half, so alpha is 127.5, rounded to 0x80. Red is divided by that alpha
  // again and stays 255, where a plain mean of the bytes would darken it to about 128.
  const Picture picture{2, 1, {0xff0000ff, 0x00000000}};
  EXPECT_EQ(picture.resized(1, 1).pixels[0], 0x800000ff);
}

}  // namespace
}  // namespace engine
