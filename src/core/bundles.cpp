#include "core/bundles.h"

#include <filesystem>

#include "core/build_setting.h"
#include "core/language.h"
#include "core/plain_text.h"
#include "core/program_state.h"
#include "core/resource_manager.h"
#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/files.h"
#include "engine/text_parts.h"
#include "widgets/font.h"

namespace {

bool isMounted = false;
const ProgramState forgotten{[] {
  if (std::exchange(isMounted, false)) engine::assets::mount({}, {});
  bundles() = {};
}};

}  // namespace

Bundles& bundles() {
  static Bundles all;
  return all;
}

std::string_view assetLanguageFor(std::string_view lowerName) {
  const Language& own = Language::ofArt();
  return lowerName.find("sound_") == lowerName.npos ? own.inFiles : own.voices;
}

bool Bundles::IsReady() const { return BuildSetting::_useResources || _isReady; }

void Bundles::mount() const {
  if (BuildSetting::_useResources) return;
  std::vector<engine::assets::MountedFile> files, localised;
  for (const auto& [name, bundle] : _bundleTable)
    for (const engine::Zip::Entry& entry : bundle->entries()) {
      if (!entry.name.starts_with(assetRoot)) continue;
      std::string path = entry.name.substr(assetRoot.size());
      const std::string lower = data::lowerCase(path);
      const auto owner = _bundleNameTable.find(lower.substr(0, lower.find('.')));
      if (owner == _bundleNameTable.end() || owner->second != name) continue;
      const auto read = [bundle, &entry] { return bundle->read(entry); };
      files.push_back({path, read});
      const std::string folder = '_' + std::string(assetLanguageFor(lower)) + '/';
      if (const size_t at = lower.find(folder); at != lower.npos)
        localised.push_back({path.replace(at, folder.size(), "_local/"), read});
    }
  files.insert(files.begin(), localised.begin(), localised.end());
  engine::assets::mount(std::move(files), builtIn);
  widget::Font::setLanguage(util::GetResourceLanguage());  // fonts are made of these files, too
  isMounted = true;
}

void Bundles::FullUnload() {
  _bundleTable.clear();
  mount();
}

namespace util {

std::string byteDir() { return engine::files::persistentData() + "/data/"; }

bool IsUseUnzipBytes(std::string_view path) {
  return !BuildSetting::_useResources && bundles().hasDataArchive && path.find(Bundles::builtIn) == path.npos;
}

std::string ConvertUnzipPath(std::string_view path) {
  const std::string folder = byteDir();
  const size_t at = path.find(folder);
  return at == path.npos ? std::string(path) : folder + AESEncrypt(path.substr(at + folder.size()));
}

std::string AESEncrypt(std::string_view text) {
  std::string hex;
  for (const unsigned char byte : text)
    for (const int digit : {byte >> 4, byte & 15}) hex += "0123456789ABCDEF"[digit];
  return hex;
}

std::u16string Caesar(std::u16string_view value, int32_t shift) {
  std::u16string shifted;
  for (const char16_t letter : value) {
    const auto moved = static_cast<char16_t>(letter + static_cast<uint32_t>(shift));
    shifted += static_cast<char16_t>(moved < u'a' ? moved + 26 : moved > u'z' ? moved - 26 : moved);
  }
  return shifted;
}

std::string GetBytesPath(std::string_view path, std::string_view ext) {
  if (!IsUseUnzipBytes(path)) return std::string(path);
  return ConvertUnzipPath(byteDir().append(engine::lastPart(path)).append(".").append(ext));
}

std::optional<std::vector<uint8_t>> readDataFile(std::string_view path, std::string_view ext) {
  return IsUseUnzipBytes(path) ? engine::files::read(GetBytesPath(path, ext))
                               : engine::assets::bytes(path, ext);
}

bool hasDataFile(std::string_view path) {
  std::error_code ignored;
  return IsUseUnzipBytes(path) ? std::filesystem::exists(GetBytesPath(path, "bytes"), ignored)
                               : engine::assets::exists(path, "bytes");
}

}  // namespace util
