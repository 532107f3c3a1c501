/*
 * Turns the bytes of a PNG, JPEG or WebP file into pixels of four bytes: red, green, blue, alpha.
 * decodePicture judges the head first, then allocates the pixels and hands them in a Work to the
 * decoder for that kind. Each decoder compares the size it finds with the head's before it writes,
 * because the pixels were allocated by the head. Whatever goes wrong ends up as text in the Work,
 * and then the picture is dropped. A shared count of held pixels decides whether another picture
 * may be decoded at all.
 */
#include "engine/decode_picture.h"

#include <jpeglib.h>
#include <png.h>
#include <webp/decode.h>

#include <atomic>
#include <csetjmp>

#include "engine/draw.h"
#include "engine/picture_head.h"
#include "engine/processor_time.h"

namespace engine {

namespace {

using Bytes = std::span<const uint8_t>;

// What a decoder of C works with. It leaves by a jump when it gives up, so all that has to be destroyed lives
// out here, with whoever called it.
struct Work {
  Bytes file;
  Picture& picture;  // has its size already
  double end;        // by the processor's time
  std::string problem;
  std::jmp_buf giveUp{};
  // How much of the file libpng has had; readPng keeps it from passing the file's size.
  size_t read = 0;

  uint8_t* rowAt(int y) { return reinterpret_cast<uint8_t*>(&picture.pixels[size_t(y) * picture.width]); }
  bool isLate() const { return processorTime() > end; }
};

constexpr const char* tooLong = "decoding takes too long";
constexpr const char* otherSize = "its head names another size";

// --- PNG

[[noreturn]] void failPng(png_structp png, png_const_charp message) {
  // libpng must not get control back after an error, so this jumps to the setjmp in decodePng,
  // which goes on to the clean-up.
  Work& work = *static_cast<Work*>(png_get_error_ptr(png));
  work.problem = message;
  std::longjmp(work.giveUp, 1);
}

void readPng(png_structp png, png_bytep to, size_t size) {
  Work& work = *static_cast<Work*>(png_get_io_ptr(png));
  // Compared with what is left rather than added to read, so a huge size can't overflow.
  if (size > work.file.size() - work.read) png_error(png, "the file is cut off");
  if (work.isLate()) png_error(png, tooLong);
  std::memcpy(to, work.file.data() + work.read, size);
  work.read += size;
}

// Only what makes the picture is read: remarks and colour profiles can be built to unpack to gigabytes.
void decodePng(Work& work) {
  png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, &work, failPng, [](png_structp, auto) {});
  // Both pointers are set before setjmp and not changed until the clean-up, so they still have
  // their values after a jump.
  png_infop info = png != nullptr ? png_create_info_struct(png) : nullptr;
  if (info == nullptr) {
    work.problem = "there is no memory";
  } else if (setjmp(work.giveUp) == 0) {
    png_set_read_fn(png, &work, readPng);
    png_set_user_limits(png, work.picture.width, work.picture.height);
    png_set_chunk_malloc_max(png, 1 << 20);
    png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
    png_read_info(png, info);
    // Rows are written straight into the picture, so another size has to be found out before the
    // first of them.
    if (png_get_image_width(png, info) != png_uint_32(work.picture.width) ||
        png_get_image_height(png, info) != png_uint_32(work.picture.height))
      png_error(png, otherSize);
    // These four steps bring each kind of PNG to 8 bits of RGBA: palettes, small greys and
    // transparent colours are expanded, 16 bits scaled down, grey spread over three colours, and a
    // missing alpha filled with 255.
    png_set_expand(png);
    png_set_scale_16(png);
    png_set_gray_to_rgb(png);
    png_set_add_alpha(png, 0xff, PNG_FILLER_AFTER);
    // 7 for an interlaced file, otherwise 1. Each pass adds pixels to the rows of the earlier
    // ones, so all passes have to go to the same memory.
    const int passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    if (png_get_rowbytes(png, info) != size_t(work.picture.width) * 4) png_error(png, "odd rows");
    for (int pass = 0; pass < passes; ++pass)
      for (int y = 0; y < work.picture.height; ++y) {
        if (work.isLate()) png_error(png, tooLong);
        png_read_row(png, work.rowAt(y), nullptr);
      }
    // What follows the last row is not looked at.
  }
  png_destroy_read_struct(&png, &info, nullptr);
}

// --- JPEG

struct JpegErrors : jpeg_error_mgr {
  // The library hands its callbacks only its own structs. Deriving from them lets a callback cast
  // back and find the Work.
  Work* work;
};
struct JpegProgress : jpeg_progress_mgr {
  Work* work;
};

[[noreturn]] void failJpeg(j_common_ptr jpeg, const char* message) {
  Work& work = *static_cast<JpegErrors*>(jpeg->err)->work;
  work.problem = message;
  std::longjmp(work.giveUp, 1);
}

// Each scan goes over the whole picture, so a file with thousands of them would take hours. Cameras and
// programs write a dozen.
void watchJpeg(j_common_ptr jpeg) {
  constexpr int mostScans = 50;
  if (jpeg->is_decompressor && reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > mostScans)
    failJpeg(jpeg, "more scans than any picture needs");
  // The library calls this while it works. It reads all scans of a progressive file in
  // jpeg_start_decompress, so a check between rows would come too late.
  if (static_cast<JpegProgress*>(jpeg->progress)->work->isLate()) failJpeg(jpeg, tooLong);
}

void decodeJpeg(Work& work) {
  jpeg_decompress_struct jpeg{};
  JpegErrors errors{};
  errors.work = &work;
  jpeg.err = jpeg_std_error(&errors);
  errors.error_exit = [](j_common_ptr own) {
    char message[JMSG_LENGTH_MAX];
    own->err->format_message(own, message);
    failJpeg(own, message);
  };
  errors.emit_message = [](j_common_ptr, int) {};  // a damaged part is grey
  JpegProgress progress{};
  progress.work = &work;
  progress.progress_monitor = watchJpeg;
  // The struct is zeroed and has its error handler by now, so it can be destroyed below even if
  // creating it fails.
  if (setjmp(work.giveUp) == 0) {
    jpeg_create_decompress(&jpeg);
    // Set only now because jpeg_create_decompress clears everything in the struct but the error
    // handler and the client's data.
    jpeg.progress = &progress;
    jpeg_mem_src(&jpeg, work.file.data(), work.file.size());
    jpeg_read_header(&jpeg, TRUE);
    if (jpeg.image_width != JDIMENSION(work.picture.width) ||
        jpeg.image_height != JDIMENSION(work.picture.height))
      failJpeg(reinterpret_cast<j_common_ptr>(&jpeg), otherSize);
    // The library can't turn the colours of print into those of the screen.
    const bool isPrint = jpeg.jpeg_color_space == JCS_CMYK || jpeg.jpeg_color_space == JCS_YCCK;
    // Both forms take four bytes a pixel, so a row fits its place in the picture and print can be
    // converted there.
    jpeg.out_color_space = isPrint ? JCS_CMYK : JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    while (jpeg.output_scanline < jpeg.output_height) {
      uint8_t* row = work.rowAt(jpeg.output_scanline);
      jpeg_read_scanlines(&jpeg, &row, 1);
      if (!isPrint) continue;
      for (uint8_t* pixel = row; pixel < row + size_t(work.picture.width) * 4; pixel += 4) {
        // With Adobe's marker the numbers are taken as stored inverted, 255 for no ink; without it
        // they are inverted here. A stored colour of 200 and black of 128 then give 200 * 128 /
        // 255 = 100.
        const int black = jpeg.saw_Adobe_marker ? pixel[3] : 255 - pixel[3];
        for (int c = 0; c < 3; ++c)
          pixel[c] = (jpeg.saw_Adobe_marker ? pixel[c] : 255 - pixel[c]) * black / 255;
        pixel[3] = 255;
      }
    }
  }
  jpeg_destroy_decompress(&jpeg);
}

// --- WebP

// Has no way to be stopped, and needs none: its time depends on the size alone.
void decodeWebp(Work& work) {
  WebPBitstreamFeatures features;
  if (WebPGetFeatures(work.file.data(), work.file.size(), &features) != VP8_STATUS_OK)
    work.problem = "it is damaged";
  else if (features.has_animation)
    work.problem = "it is animated";
  else if (features.width != work.picture.width || features.height != work.picture.height)
    work.problem = otherSize;
  else if (WebPDecodeRGBAInto(work.file.data(), work.file.size(), work.rowAt(0),
                              work.picture.pixels.size() * 4, work.picture.width * 4) == nullptr)
    work.problem = "it is damaged";
}

std::atomic<int64_t> heldPixels = 0;

}  // namespace

std::shared_ptr<void> holdMemory(int64_t pixels) {
  heldPixels += pixels;
  // The pointer owns nothing; only its deleter matters. It gives the pixels back once, when the
  // last copy goes.
  return {&heldPixels, [pixels](void*) { heldPixels -= pixels; }};
}

// Only asks and reserves nothing: a picture counts from the call of holdMemory on, which
// decodePicture leaves to its caller.
bool hasMemoryFor(int64_t pixels) {
  constexpr int64_t most = int64_t{1} << 29;  // 2 GB; a match takes a tenth of it
  return heldPixels + pixels <= most;
}

Picture decodePicture(std::span<const uint8_t> file, const PictureBudget& budget, std::string* problem) {
  using Kind = PictureHead::Kind;
  const auto refuse = [&](std::string reason) {
    if (problem != nullptr) *problem = std::move(reason);
    return Picture();
  };
  // Everything up to the allocation is judged by the head alone, so a refused file costs neither
  // pixels nor decoding.
  const PictureHead head = pictureHead(file);
  if (head.kind == Kind::unknown) return refuse("neither PNG nor JPEG nor WebP");
  if (head.kind == Kind::webp && !budget.hasWebp) return refuse("WebP is for bundles only");
  if (!head.fits(budget.side)) {
    const std::string most = std::to_string(budget.side);
    return refuse(std::to_string(head.width) + " x " + std::to_string(head.height) + " pixels, " + most +
                  " x " + most + " at most");
  }
  // Widened before multiplying, because the product of two large sides may not fit an int.
  if (!hasMemoryFor(int64_t{head.width} * head.height)) return refuse("too many large pictures are in use");
  Picture picture{head.width, head.height, std::vector<uint32_t>(size_t(head.width) * head.height)};
  Work work{.file = file, .picture = picture, .end = processorTime() + budget.seconds};
  switch (head.kind) {
    case Kind::png:
      decodePng(work);
      break;
    case Kind::jpeg:
      decodeJpeg(work);
      break;
    default:
      decodeWebp(work);
  }
  // A picture that was begun but not finished is dropped too. On success the caller's problem
  // stays as it was.
  return work.problem.empty() ? picture : refuse(std::move(work.problem));
}

}  // namespace engine
