// Zip archives in memory or on the disk. Nothing that one says about itself is believed: a file is only given
// out when it has the size and the check sum that were announced.
#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

struct zip;
struct zip_source;

namespace engine {

uint32_t crc32Of(std::string_view bytes);

class Zip {
 public:
  static constexpr uint64_t largestFile = 256 << 20, mostBytes = 4ull << 30;  // unpacked

  struct Entry {
    std::string name;  // may be any text, so it must not be used as a path to write to
    uint64_t size, index;
    uint32_t crc;
  };
  struct File {
    std::string name, bytes;
  };

  // Null when it is damaged, or when its directory is far too long.
  static std::unique_ptr<Zip> open(std::string bytes);
  static std::unique_ptr<Zip> openFile(const std::string& path);  // which is read as it is needed
  static std::string pack(std::span<const File> files);           // the same files give the same bytes

  // Without folders, and without what is beyond the limits or packed in a way that nobody here knows. The log
  // names what is left out.
  const std::vector<Entry>& entries() const { return entries_; }
  std::optional<std::string> read(const Entry& entry) const;  // on any thread
  bool isWhole() const;                                       // reads all of it

  Zip(const Zip&) = delete;
  ~Zip();

 private:
  Zip(std::string name, std::string bytes) : name_(std::move(name)), bytes_(std::move(bytes)) {}
  static std::unique_ptr<Zip> open(std::unique_ptr<Zip> own, ::zip_source* source);
  bool unpack(const Entry& entry, std::string* to) const;

  const std::string name_, bytes_;
  ::zip* archive_ = nullptr;
  mutable std::mutex reading_;
  std::vector<Entry> entries_;
};

}  // namespace engine
