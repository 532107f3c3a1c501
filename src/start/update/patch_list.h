// The list of a patch version's bundles, and the record of those that the device has fetched.
#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct PatchResult {
  std::string bundleName;
  int32_t version = 0;
  uint32_t crc = 0, size = 0;  // 0: the list does not say
  int32_t additional = 0;
  int32_t retryCount = 0;
  std::string hashString;  // 32 hexadecimal digits, in small letters; or what else tells its contents apart
  std::vector<std::string> includeFiles = {};
};
using PatchResults = std::deque<PatchResult>;

enum class EPatch { Data, Resource, All };  // whose sizes count

inline constexpr const char* _patchResultFileName = "patch_result.assetbundle";

bool IsData(std::string_view bundleName);
// The entries for the player's language, without those that name no file. None when nothing in it is of use.
// `allNames` are in small letters, and those for the other languages are among them.
std::optional<PatchResults> readPatchList(std::string file, std::set<std::string>* allNames = nullptr);
void LoadBundleNameDic(const PatchResults& list);

class DownloadRecord {
 public:
  void ReadDownLoadPatchResultList();
  void SetPatchResultInfo(const PatchResult& entry);
  uint32_t crcOf(const PatchResult& entry) const;  // of its file when that was last found whole; else 0
  void forgetAllBut(const std::set<std::string>& names);  // in small letters
  void save();                                            // what is not written yet
  // The list without additional packs, unless they are wanted. Adds what is still to be fetched to `size`.
  PatchResults LoadPatchResult(PatchResults list, EPatch ePatch, int64_t& size) const;

 private:
  struct PatchDownloadVersion {
    uint32_t crc, size;
    std::string hash;
  };
  const PatchDownloadVersion* find(const PatchResult& entry) const;  // null for another version of it
  void WritePatchResult();

  std::map<std::string, PatchDownloadVersion> downLoadPatchList_;  // by the bundle's name
  size_t unwritten_ = 0;                                           // entries
};
