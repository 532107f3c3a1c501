#include "core/file_util_ex.h"

#include <sys/stat.h>

#include <filesystem>

#include "core/trouble_log.h"
#include "engine/background.h"
#include "engine/decode_picture.h"
#include "engine/files.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace FileUtilEx {

namespace {

void write(std::span<const uint8_t> bytes, std::string_view filename) {
  std::string problem;
  if (!engine::files::write(PathForDocumentsFile(filename), bytes, &problem)) logTrouble(problem);
}

}  // namespace

std::string PathForDocumentsFile(std::string_view filename) {
  return engine::files::persistentData() + '/' + std::string(filename);
}

void CreateDir(std::string_view dirPath) {
  std::error_code ignored;
  fs::create_directories(PathForDocumentsFile(dirPath), ignored);
}

void Write(std::string_view text, std::string_view filename) {
  write({reinterpret_cast<const uint8_t*>(text.data()), text.size()}, filename);
}

std::optional<std::string> Read(std::string_view filename) {
  const auto bytes = engine::files::read(PathForDocumentsFile(filename));
  return bytes ? std::optional(std::string(bytes->begin(), bytes->end())) : std::nullopt;
}

void WritePng(const engine::Texture& texture, std::string_view filename) {
  engine::inBackground([picture = texture.picture(), path = PathForDocumentsFile(filename)] {
    std::string problem;
    if (!engine::files::write(path, picture.encodePng(), &problem)) engine::logWarning(problem);
  });
}

engine::TexturePtr ReadPng(std::string_view filename) {
  const auto file = engine::files::read(PathForDocumentsFile(filename));
  engine::Picture picture = file ? engine::decodePicture(*file, engine::gamePictures) : engine::Picture();
  return picture.empty() ? nullptr : engine::Texture::make(std::move(picture));
}

void Delete(std::string_view filename) {
  std::error_code ignored;
  fs::remove(PathForDocumentsFile(filename), ignored);
}

std::vector<std::string> List(std::string_view dirPath) {
  std::vector<std::string> names;
  std::error_code problem, ignored;
  for (fs::directory_iterator at(PathForDocumentsFile(dirPath), problem), end; !problem && at != end;
       at.increment(problem))
    if (at->is_regular_file(ignored)) names.push_back(at->path().filename());
  std::ranges::sort(names);
  return names;
}

void DeleteAll(std::string_view dirPath) { DeleteAllByDateLimit(dirPath, INT64_MAX); }

void DeleteAllByDateLimit(std::string_view dirPath, int64_t limitTime) {
  for (const std::string& name : List(dirPath)) {
    const std::string file = std::string(dirPath) + '/' + name;
    struct stat status;
    if (::stat(PathForDocumentsFile(file).c_str(), &status) == 0 && status.st_mtime < limitTime) Delete(file);
  }
}

void KeepNewest(std::string_view dirPath, int64_t mostBytes) {
  struct File {
    int64_t written, size;
    std::string path;
  };
  std::vector<File> files;
  for (const std::string& name : List(dirPath)) {
    const std::string file = std::string(dirPath) + '/' + name;
    struct stat status;
    if (::stat(PathForDocumentsFile(file).c_str(), &status) == 0)
      files.push_back({status.st_mtime, status.st_size, file});
  }
  std::ranges::sort(files, std::greater(), &File::written);
  for (int64_t kept = 0; const File& file : files)
    if ((kept += file.size) > mostBytes) Delete(file.path);
}

}  // namespace FileUtilEx

bool isPlainFileName(std::string_view name) {
  constexpr size_t longest = 200;
  return !name.empty() && name.size() <= longest && name[0] != '.' &&
         std::ranges::none_of(
             name, [](unsigned char letter) { return letter < ' ' || letter == '/' || letter == '\\'; });
}
