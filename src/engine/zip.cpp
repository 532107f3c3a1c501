#include "engine/zip.h"

#include <zip.h>
#include <zlib.h>

#include <filesystem>

#include "engine/log.h"

namespace engine {

uint32_t crc32Of(std::string_view bytes) {
  return static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

Zip::~Zip() { zip_discard(archive_); }

std::unique_ptr<Zip> Zip::open(std::string bytes) {
  if (bytes.empty()) return nullptr;
  std::unique_ptr<Zip> own(new Zip("a zip archive", std::move(bytes)));
  zip_source_t* source = zip_source_buffer_create(own->bytes_.data(), own->bytes_.size(), 0, nullptr);
  return open(std::move(own), source);
}

std::unique_ptr<Zip> Zip::openFile(const std::string& path) {
  std::error_code none;
  if (!std::filesystem::is_regular_file(path, none)) return nullptr;  // it may be a pipe
  if (std::filesystem::file_size(path, none) == 0) return nullptr;    // the library takes it for an archive
  constexpr zip_int64_t toItsEnd = -1;
  return open(std::unique_ptr<Zip>(new Zip(path, "")),
              zip_source_file_create(path.c_str(), 0, toItsEnd, nullptr));
}

namespace {

// What lies below an archive, with a limit to what is read until it is open. That should be its directory, but a
// file may name one of a gigabyte, or the same one thousands of times, and the library would keep them all.
struct Below {
  zip_source_t* source;
  // In bytes: enough for some 20,000 files. The library's table of names gets slow when they are made to collide.
  int64_t left = 2 << 20;
  int ends = 16;  // of directories: the library reads each that it finds
  bool isOpen = false;

  bool isWithinLimit(std::string_view more) {
    constexpr std::string_view end = "PK\5\6";
    if (isOpen) return true;
    for (size_t at = more.find(end); at != more.npos; at = more.find(end, at + 1)) --ends;
    left -= std::ssize(more);
    return left >= 0 && ends >= 0;
  }
};

zip_int64_t passOn(void* below, void* data, zip_uint64_t size, zip_source_cmd_t command) {
  zip_source_t* source = static_cast<Below*>(below)->source;
  switch (command) {
    case ZIP_SOURCE_SUPPORTS:
      return ZIP_SOURCE_SUPPORTS_SEEKABLE;
    case ZIP_SOURCE_OPEN:
      return zip_source_open(source);
    case ZIP_SOURCE_READ: {
      const zip_int64_t count = zip_source_read(source, data, size);
      const std::string_view read(static_cast<const char*>(data), std::max<zip_int64_t>(count, 0));
      return static_cast<Below*>(below)->isWithinLimit(read) ? count : -1;
    }
    case ZIP_SOURCE_SEEK: {
      const auto& to = *static_cast<const zip_source_args_seek_t*>(data);
      return zip_source_seek(source, to.offset, to.whence);
    }
    case ZIP_SOURCE_TELL:
      return zip_source_tell(source);
    case ZIP_SOURCE_STAT:
      return zip_source_stat(source, static_cast<zip_stat_t*>(data)) == 0 ? sizeof(zip_stat_t) : -1;
    case ZIP_SOURCE_ERROR:
      return zip_error_to_data(zip_source_error(source), data, size);
    case ZIP_SOURCE_CLOSE:
      return zip_source_close(source);
    case ZIP_SOURCE_FREE:
      zip_source_free(source);
      delete static_cast<Below*>(below);
      return 0;
    default:
      return -1;
  }
}

bool canUnpack(const zip_stat_t& stat) {
  return stat.size <= Zip::largestFile && stat.encryption_method == ZIP_EM_NONE &&
         zip_compression_method_supported(stat.comp_method, 0) != 0;
}

}  // namespace

std::unique_ptr<Zip> Zip::open(std::unique_ptr<Zip> own, ::zip_source* source) {
  if (source == nullptr) return nullptr;
  auto* below = new Below{source};
  zip_source_t* limited = zip_source_function_create(passOn, below, nullptr);
  own->archive_ = zip_open_from_source(limited, ZIP_RDONLY, nullptr);
  if (own->archive_ == nullptr) {
    zip_source_free(limited);
    return nullptr;
  }
  below->isOpen = true;

  const auto count = static_cast<uint64_t>(zip_get_num_entries(own->archive_, 0));
  uint64_t sum = 0, leftOut = 0;
  std::string firstLeftOut;
  for (uint64_t index = 0; index < count; ++index) {
    zip_stat_t stat;
    if (zip_stat_index(own->archive_, index, ZIP_FL_ENC_RAW, &stat) != 0) return nullptr;
    if (const std::string_view name = stat.name; name.ends_with('/') || name.ends_with('\\')) continue;
    if (!canUnpack(stat) || sum + stat.size > mostBytes) {
      if (leftOut++ == 0) firstLeftOut = stat.name;
      continue;
    }
    sum += stat.size;
    own->entries_.push_back({stat.name, stat.size, index, stat.crc});
  }
  if (leftOut == 0) return own;
  logWarning(own->name_ + ": " + std::to_string(leftOut) + " files can't be unpacked, " + firstLeftOut +
             " among them");
  if (own->entries_.empty()) return nullptr;
  return own;
}

bool Zip::unpack(const Entry& entry, std::string* to) const {
  const std::lock_guard alone(reading_);
  const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(archive_, entry.index, 0),
                                                               zip_fclose);
  if (!file) return false;
  uint64_t size = 0;
  char piece[1 << 14];
  while (true) {
    const zip_int64_t count = zip_fread(file.get(), piece, sizeof piece);
    if (count == 0) return size == entry.size;
    if (count < 0 || (size += count) > entry.size) return false;
    if (to != nullptr) to->append(piece, count);
  }
}

std::optional<std::string> Zip::read(const Entry& entry) const {
  std::string bytes;
  return unpack(entry, &bytes) ? std::optional(std::move(bytes)) : std::nullopt;
}

bool Zip::isWhole() const {
  return std::ranges::all_of(entries_, [this](const Entry& entry) { return unpack(entry, nullptr); });
}

std::string Zip::pack(std::span<const File> files) {
  if (files.empty()) return std::string("PK\5\6").append(18, '\0');  // the library would write nothing
  constexpr time_t always = 946'728'000;
  const std::unique_ptr<zip_source_t, void (*)(zip_source_t*)> memory(
      zip_source_buffer_create(nullptr, 0, 0, nullptr), zip_source_free);
  zip_source_keep(memory.get());
  zip_t* archive = zip_open_from_source(memory.get(), ZIP_TRUNCATE, nullptr);
  const auto fail = [archive] {
    const std::string why = zip_strerror(archive);
    zip_discard(archive);
    throw std::runtime_error("no zip archive: " + why);
  };
  for (const auto& [name, bytes] : files) {
    zip_source_t* source = zip_source_buffer(archive, bytes.data(), bytes.size(), 0);
    const zip_int64_t index = zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
      zip_source_free(source);
      fail();
    }
    const bool gainsLittle = name.ends_with(".webp") || name.ends_with(".png") || name.ends_with(".wav");
    zip_set_file_compression(archive, index, gainsLittle ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 3);
    zip_file_set_mtime(archive, index, always, 0);
  }
  if (zip_close(archive) != 0) fail();

  zip_stat_t stat;
  zip_source_stat(memory.get(), &stat);
  std::string packed(stat.size, '\0');
  zip_source_open(memory.get());
  zip_source_read(memory.get(), packed.data(), packed.size());
  zip_source_close(memory.get());
  return packed;
}

}  // namespace engine
