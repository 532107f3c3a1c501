/*
 * Reads the kind and size of a picture from its raw bytes, without decoding it. pictureHead tells
 * the kind by its signature and hands JPEG and WebP to readers of their own; headOf brings all
 * sizes into the range of int. Each reader checks the length before it reads numbers, and what
 * doesn't fit gives an unknown head.
 */
#include "engine/picture_head.h"

#include "engine/file_bytes.h"

namespace engine {

namespace {

using Kind = PictureHead::Kind;
using Bytes = std::span<const uint8_t>;

// The caller makes sure that `count` bytes are there.
uint32_t bigEndian(Bytes file, size_t at, int count) {
  uint32_t value = 0;
  while (count-- > 0) value = value << 8 | file[at++];
  return value;
}

PictureHead headOf(Kind kind, uint32_t width, uint32_t height) {
  // A side of 0x80000000 would turn negative as an int, so it becomes the largest one.
  constexpr uint32_t most = INT32_MAX;
  return {kind, static_cast<int>(std::min(width, most)), static_cast<int>(std::min(height, most))};
}

// Passes over what the decoder passes over, so that both find the same frame.
PictureHead jpegHead(Bytes file) {
  for (size_t at = 2;;) {
    while (at < file.size() && file[at] != 0xff) ++at;
    while (at < file.size() && file[at] == 0xff) ++at;
    // Marker, length, precision, height and width take 1 + 2 + 1 + 2 + 2 bytes, so this check
    // covers all reads below.
    if (at + 8 > file.size()) return {};
    const uint8_t marker = file[at++];
    const bool standsAlone = marker <= 1 || (marker >= 0xd0 && marker <= 0xd7);
    if (standsAlone) continue;
    constexpr uint8_t tables = 0xc4, reserved = 0xc8, coding = 0xcc, endOfPicture = 0xd9, startOfScan = 0xda;
    if (marker == endOfPicture || marker == startOfScan) return {};
    const bool isFrame =
        marker >= 0xc0 && marker <= 0xcf && marker != tables && marker != reserved && marker != coding;
    if (isFrame) return headOf(Kind::jpeg, bigEndian(file, at + 5, 2), bigEndian(file, at + 3, 2));
    // The length counts its own two bytes. Taking at least 2 keeps a smaller number from leaving
    // the position within the length field.
    at += std::max(bigEndian(file, at, 2), 2u);
  }
}

PictureHead webpHead(Bytes file) {
  // Covers the farthest reads below, which end at byte 30.
  if (file.size() < pictureHeadSize) return {};
  if (hasAt(file, 12, "VP8X"))
    return headOf(Kind::webp, littleEndian(file, 24, 3) + 1, littleEndian(file, 27, 3) + 1);
  constexpr uint32_t side = 0x3fff;
  if (hasAt(file, 12, "VP8L") && file[20] == 0x2f) {
    // Two sides of 14 bits each, stored less one: 0x3fff means 16384.
    const uint32_t sides = littleEndian(file, 21, 4);
    return headOf(Kind::webp, (sides & side) + 1, (sides >> 14 & side) + 1);
  }
  // This form stores the sides as they are; the two bits above each are a scaling hint and are
  // masked off.
  if (hasAt(file, 12, "VP8 ") && hasAt(file, 23, "\x9d\x01\x2a"))
    return headOf(Kind::webp, littleEndian(file, 26, 2) & side, littleEndian(file, 28, 2) & side);
  return {};
}

}  // namespace

PictureHead pictureHead(std::span<const uint8_t> file) {
  // The length is given because the literal contains zero bytes, which would end it early.
  constexpr std::string_view png{"\x89PNG\r\n\x1a\n\0\0\0\rIHDR", 16};
  if (hasAt(file, 0, png) && file.size() >= png.size() + 8)
    return headOf(Kind::png, bigEndian(file, png.size(), 4), bigEndian(file, png.size() + 4, 4));
  if (hasAt(file, 0, "\xff\xd8")) return jpegHead(file);
  if (hasAt(file, 0, "RIFF") && hasAt(file, 8, "WEBP")) return webpHead(file);
  return {};
}

}  // namespace engine
