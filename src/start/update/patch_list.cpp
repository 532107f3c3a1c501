#include "start/update/patch_list.h"

#include "app/patch_version.h"
#include "core/bundles.h"
#include "core/file_util_ex.h"
#include "core/plain_text.h"
#include "core/trouble_log.h"
#include "data/records/converted.h"
#include "engine/settings.h"
#include "engine/transfer.h"
#include "platform/sdk/json.h"
#include "text/format.h"

using Tessly::Json;

namespace {

constexpr auto _downloadPatchInfoName = "download_patch_info.json";

bool has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

bool isForOurLanguage(const std::string& name) {
  return !has(name, "_local") || has(data::lowerCase(name), "font_local") ||
         name.ends_with(assetLanguageFor(name));
}

bool isHash(std::string_view text) {
  return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

// Each kind of hash will do, as it only has to differ with the contents. It becomes a file's name.
std::string fileNameOf(const std::string& hash, int32_t version) {
  return isHash(hash) ? hash : text::format("{0}-{1}", version, engine::crc32Of(hash));
}

// 0 for what is no such number: the list then says nothing.
uint32_t unsignedOf(const Json& json) {
  const int64_t number = data::integer(json.text()).value_or(0);
  return std::in_range<uint32_t>(number) ? static_cast<uint32_t>(number) : 0;
}

}  // namespace

bool IsData(std::string_view name) {
  return (has(name, "data_") || has(name, "scriptableobject_")) && !has(name, "map_data_");
}

std::optional<PatchResults> readPatchList(std::string file, std::set<std::string>* allNames) {
  const auto zip = engine::Zip::open(std::move(file));
  constexpr uint64_t longest = 64 << 20;
  if (!zip || zip->entries().empty() || zip->entries().front().size > longest) return {};
  auto text = zip->read(zip->entries().front());
  if (!text) return {};
  std::erase_if(*text, [](char letter) { return letter == ' ' || letter == '\n'; });
  const Json root = Json::parse(*text);
  if (!root.exists() || root.isObject()) return {};

  PatchResults list;
  std::set<std::string> names;
  std::vector<std::string> useless;
  for (const Json& entry : root.elements()) {
    const std::string name = entry["bundleName"].text(), hash = data::lowerCase(entry["hash"].text());
    if (!isPlainFileName(name) || !names.insert(data::lowerCase(name)).second) {
      useless.push_back(name);
      continue;
    }
    if (!isForOurLanguage(name)) continue;
    const int32_t version = entry["version"].toInt();
    const uint32_t size =
        unsignedOf(entry["size"]);  // not in bytes when it is beyond all that can be fetched
    list.push_back({.bundleName = name,
                    .version = version,
                    .crc = unsignedOf(entry["crc"]),
                    .size = size <= engine::contentFile.bytes ? size : 0,
                    .additional = entry["additional"].toInt(),
                    .hashString = fileNameOf(hash, version)});
    for (const Json& path : entry["includeFiles"].elements()) list.back().includeFiles.push_back(path.text());
  }
  if (!useless.empty())
    logTrouble(text::format("The list of bundles has {0} entries that are of no use, \"{1}\" among them",
                            useless.size(), useless.front()));
  if (names.empty() && !root.elements().empty()) return {};
  if (allNames != nullptr) *allNames = std::move(names);
  return list;
}

void LoadBundleNameDic(const PatchResults& list) {
  auto& table = bundles()._bundleNameTable;
  table.clear();
  for (const PatchResult& entry : list)
    for (const std::string& path : entry.includeFiles)
      table.try_emplace(data::lowerCase(path.substr(0, path.find('.'))), data::lowerCase(entry.bundleName));
}

void DownloadRecord::ReadDownLoadPatchResultList() {
  downLoadPatchList_.clear();
  unwritten_ = 0;
  const auto text = FileUtilEx::Read(_downloadPatchInfoName);
  if (!text) return;
  const Json root = Json::parse(*text);
  if (!root.exists() || root.isObject()) return FileUtilEx::Delete(_downloadPatchInfoName);
  for (const Json& entry : root.elements())
    downLoadPatchList_.try_emplace(entry["bundleName"].text(),
                                   PatchDownloadVersion{unsignedOf(entry["crc"]), unsignedOf(entry["size"]),
                                                        data::lowerCase(entry["hash"].text())});
}

const DownloadRecord::PatchDownloadVersion* DownloadRecord::find(const PatchResult& entry) const {
  const auto known = downLoadPatchList_.find(entry.bundleName);
  return known != downLoadPatchList_.end() && known->second.hash == entry.hashString ? &known->second
                                                                                     : nullptr;
}

uint32_t DownloadRecord::crcOf(const PatchResult& entry) const {
  const PatchDownloadVersion* known = find(entry);
  return known ? known->crc : 0;
}

void DownloadRecord::SetPatchResultInfo(const PatchResult& entry) {
  if (const PatchDownloadVersion* known = find(entry); known && known->crc == entry.crc) return;
  downLoadPatchList_[entry.bundleName] = {entry.crc, entry.size, entry.hashString};
  // Writing all of a long record for each bundle would take longer than fetching it.
  constexpr size_t few = 100;
  if (++unwritten_ > downLoadPatchList_.size() / few) WritePatchResult();
}

void DownloadRecord::forgetAllBut(const std::set<std::string>& names) {
  unwritten_ += std::erase_if(
      downLoadPatchList_, [&](const auto& known) { return !names.contains(data::lowerCase(known.first)); });
  save();
}

void DownloadRecord::save() {
  if (unwritten_ > 0) WritePatchResult();
}

void DownloadRecord::WritePatchResult() {
  boost::json::array all;
  for (const auto& [name, known] : downLoadPatchList_)
    all.push_back(boost::json::object{
        {"bundleName", name}, {"crc", known.crc}, {"size", known.size}, {"hash", known.hash}});
  FileUtilEx::Write(Tessly::writePlainJson(all), _downloadPatchInfoName);
  unwritten_ = 0;
}

PatchResults DownloadRecord::LoadPatchResult(PatchResults list, EPatch ePatch, int64_t& size) const {
  if (!engine::settings::has("ADDITIONAL_DOWN"))
    std::erase_if(list, [](const PatchResult& entry) { return entry.additional >= 1; });
  const int32_t saved = util::GetSavedPatchVersion();
  for (const PatchResult& entry : list) {
    if (ePatch != EPatch::All && IsData(entry.bundleName) != (ePatch == EPatch::Data)) continue;
    const bool isThere =
        downLoadPatchList_.empty() ? saved != 0 && saved == entry.version : find(entry) != nullptr;
    if (!isThere) size += entry.size;
  }
  return list;
}
