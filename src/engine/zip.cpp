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
  if (std::error_code none; !std::filesystem::is_regular_file(path, none))
    return nullptr;  // it may be a pipe
  constexpr zip_int64_t toItsEnd = -1;
  return open(std::unique_ptr<Zip>(new Zip(path, "")),
              zip_source_file_create(path.c_str(), 0, toItsEnd, nullptr));
}

namespace {

bool canUnpack(const zip_stat_t& stat) {
  return stat.size <= Zip::largestFile && stat.encryption_method == ZIP_EM_NONE &&
         zip_compression_method_supported(stat.comp_method, 0) != 0;
}

}  // namespace

std::unique_ptr<Zip> Zip::open(std::unique_ptr<Zip> own, ::zip_source* source) {
  if (source == nullptr) return nullptr;
  own->archive_ = zip_open_from_source(source, ZIP_RDONLY, nullptr);
  if (own->archive_ == nullptr) {
    zip_source_free(source);
    return nullptr;
  }

  const auto count = static_cast<uint64_t>(zip_get_num_entries(own->archive_, 0));
  if (count > mostEntries) return nullptr;
  uint64_t sum = 0, leftOut = 0;
  std::string firstLeftOut;
  for (uint64_t index = 0; index < count; ++index) {
    zip_stat_t stat;
    if (zip_stat_index(own->archive_, index, ZIP_FL_ENC_RAW, &stat) != 0) return nullptr;
    if (const std::string_view name = stat.name; name.ends_with('/') || name.ends_with('\\')) continue;
    if (!canUnpack(stat)) {
      if (leftOut++ == 0) firstLeftOut = stat.name;
      continue;
    }
    sum += stat.size;
    if (sum > mostBytes) return nullptr;
    own->entries_.push_back({stat.name, stat.size, index, stat.crc});
  }
  if (leftOut == 0) return own;
  logWarning(own->name_ + ": " + std::to_string(leftOut) + " files can't be unpacked, " + firstLeftOut +
             " among them");
  if (own->entries_.empty()) return nullptr;
  return own;
}

std::optional<std::string> Zip::read(const Entry& entry) const {
  const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(zip_fopen_index(archive_, entry.index, 0),
                                                               zip_fclose);
  if (!file) return {};
  std::string bytes;
  char piece[1 << 14];
  while (true) {
    const zip_int64_t count = zip_fread(file.get(), piece, sizeof piece);
    if (count == 0) break;
    if (count < 0 || bytes.size() + count > entry.size) return {};
    bytes.append(piece, count);
  }
  if (bytes.size() != entry.size) return {};
  return bytes;
}

bool Zip::isWhole() const {
  return std::ranges::all_of(entries_, [this](const Entry& entry) { return read(entry).has_value(); });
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
