// What was downloaded, as the game reads it: bundles of assets, and the unpacked archive of data files. With
// BuildSetting::_useResources neither is used. start/update/ downloads them.
#pragma once

#include <map>

#include "engine/zip.h"

// A zip archive whose files are named "assets/resources/" and their path in the store.
using AssetBundle = std::shared_ptr<const engine::Zip>;

struct Bundles {
  static constexpr std::string_view assetRoot = "assets/resources/", builtIn = "ExcludeAssetBundle";

  // Names and paths in small letters.
  std::map<std::string, AssetBundle> _bundleTable;
  // The bundle that contains a path, which is written without its extension.
  std::map<std::string, std::string> _bundleNameTable;
  bool _isReady = false;
  bool hasDataArchive = false;  // the version server has named one

  bool IsReady() const;
  void SetReady() { _isReady = false; }  // no longer ready: the next start downloads and loads again
  // Adds the bundles' assets to the store. Those of the player's language are also found below "..._local/".
  void mount() const;
  void FullUnload();
};
Bundles& bundles();

// The language in which a folder or bundle of this name is loaded.
std::string_view assetLanguageFor(std::string_view lowerName);

namespace util {

std::string byteDir();  // the folder of the unpacked data files, with a slash at its end
bool IsUseUnzipBytes(std::string_view path);
std::string ConvertUnzipPath(std::string_view path);
// Doesn't encrypt: returns the bytes as capital hexadecimal digits.
std::string AESEncrypt(std::string_view text);
std::u16string Caesar(std::u16string_view value, int32_t shift);

// A data file from where it is now: unpacked, in a bundle or built in.
std::string GetBytesPath(std::string_view path, std::string_view ext);
std::optional<std::vector<uint8_t>> readDataFile(std::string_view path, std::string_view ext = "bytes");
bool hasDataFile(std::string_view path);

}  // namespace util
