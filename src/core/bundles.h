// What was downloaded, as the game reads it: bundles of assets, and the unpacked archive of data files. With
// BuildSetting::_useResources neither counts. start/update/ fetches them.
#pragma once

#include <map>

#include "engine/zip.h"

// A zip archive whose files are named "assets/resources/" and their path in the store.
using AssetBundle = std::shared_ptr<const engine::Zip>;

struct Bundles {
  static constexpr std::string_view assetRoot = "assets/resources/", builtIn = "ExcludeAssetBundle";

  // Names and paths in small letters.
  std::map<std::string, AssetBundle> _bundleTable;
  std::map<std::string, std::string> _bundleNameTable;  // which bundle has a path, without its extension
  bool _isReady = false;
  bool hasDataArchive = false;  // the version server names one

  bool IsReady() const;
  void SetReady() { _isReady = false; }
  // From now on the store has the bundles' assets, those of the player's language also below "..._local/".
  void mount() const;
  void FullUnload();
};
Bundles& bundles();

// The language that a folder or bundle of that name is wanted in.
std::string_view assetLanguageFor(std::string_view lowerName);

namespace util {

std::string byteDir();  // of the unpacked data files, with a slash at its end
bool IsUseUnzipBytes(std::string_view path);
std::string ConvertUnzipPath(std::string_view path);
std::string AESEncrypt(std::string_view text);  // no cipher: its bytes in capital hexadecimal digits
std::u16string Caesar(std::u16string_view value, int32_t shift);

// A data file from where it is now: unpacked, in a bundle or built in.
std::string GetBytesPath(std::string_view path, std::string_view ext);
std::optional<std::vector<uint8_t>> readDataFile(std::string_view path, std::string_view ext = "bytes");
bool hasDataFile(std::string_view path);

}  // namespace util
