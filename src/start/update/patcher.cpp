#include "start/update/patcher.h"

#include <filesystem>
#include <fstream>

#include "app/device_checks.h"
#include "app/flow_hooks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/player_status.h"
#include "core/file_util_ex.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/asset_mount.h"
#include "engine/files.h"
#include "engine/settings.h"
#include "engine/world.h"
#include "net/web/web_define_url.h"
#include "platform/front/analytics.h"
#include "platform/sdk/json.h"
#include "text/string_manager.h"

namespace fs = std::filesystem;
namespace settings = engine::settings;
using namespace StoredSettingKeys;
using engine::Routine;
using engine::Task;
using engine::Transfer;
using ERROR = CLIENT_ERROR_CODE;
using enum DOWNLOAD_STATE;

namespace {

constexpr int bundleRetries = 5, archiveAttempts = 5, filesInAFrame = 20;
constexpr double bundlePatience = 60;  // seconds without a byte; a slow line may take as long as it needs

std::string bundleAddress(int32_t version, std::string_view name) {
  return text::format("{0}{1}/{2}", WebDefineURL::BundlePath(), version, name);
}
std::string archiveAddress(int32_t version) {
  return text::format("{0}Data_{1}.zip", WebDefineURL::BytesBundlePath(), version);
}

std::optional<std::string> shippedFile(const std::string& name) {
  const auto file = engine::files::read(engine::assets::streamingFolder() + "/files/" + name);
  if (!file) return {};
  return std::string(file->begin(), file->end());
}

bool keep(std::string_view bytes, const std::string& file) {
  std::string problem;
  const std::span raw(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
  if (engine::files::write(FileUtilEx::PathForDocumentsFile(file), raw, &problem)) return true;
  MLog::LogWarning(problem);
  return false;
}

// --- the cache: a folder for each bundle, with one file that is named by its hash

std::string cacheFolder(const PatchResult& entry) {
  return "Bundles/" + data::lowerCase(entry.bundleName) + '/';
}

AssetBundle opened(const PatchResult& entry, std::string bytes) {
  if (entry.size != 0 && bytes.size() != entry.size) return nullptr;
  if (entry.crc != 0 && engine::crc32Of(bytes) != entry.crc) return nullptr;
  return engine::Zip::open(std::move(bytes));
}

AssetBundle fromCache(const PatchResult& entry) {
  return opened(entry, FileUtilEx::Read(cacheFolder(entry) + entry.hashString).value_or(""));
}

AssetBundle intoCache(const PatchResult& entry, const std::string& bytes) {
  const AssetBundle bundle = opened(entry, bytes);
  return bundle && bundle->isWhole() && keep(bytes, cacheFolder(entry) + entry.hashString) ? bundle : nullptr;
}

void dropOtherVersions(const PatchResult& entry) {
  for (const std::string& name : FileUtilEx::List(cacheFolder(entry)))
    if (name != entry.hashString) FileUtilEx::Delete(cacheFolder(entry) + name);
}

// --- the data files

std::string unpackedName(const engine::Zip::Entry& entry) {
  return util::AESEncrypt(entry.name.substr(entry.name.find_last_of("/\\") + 1));
}

bool isUnpacked(const engine::Zip& archive) {
  std::map<std::string, uint64_t> sizes;  // of files with the same name in two folders the last one stays
  for (const engine::Zip::Entry& entry : archive.entries()) sizes[unpackedName(entry)] = entry.size;
  const std::string folder = util::byteDir();
  std::error_code problem;
  return std::ranges::all_of(sizes, [&](const auto& file) {
    return fs::file_size(folder + file.first, problem) == file.second;
  });
}

void forgetArchive() {
  settings::remove(LAST_VERSION_BYTES);
  settings::remove(SAVE_BYTES);
}

// All is loaded by then; only the additional pack is measured anew.
struct PackMeasure : engine::Component {
  void started() override { start(patcher().SetAdditionalBundleFileSize()); }
};
const auto connected = flowHooks.matchBegins = [](engine::Object& controller) {
  if (bundles()._isReady) controller.add<PackMeasure>();
};

}  // namespace

Task<Transfer> fetch(engine::Request request, double stallSeconds) {
  const struct Running : Transfer {
    ~Running() { cancel(); }
  } transfer{Transfer::start(std::move(request))};
  const double& now = engine::World::current().time.real;
  float progress = 0;
  double lastHeard = now;
  co_await engine::until([&] {
    if (std::exchange(progress, transfer.progress()) != progress) lastHeard = now;
    if (now - lastHeard > stallSeconds) transfer.cancel();
    return transfer.done();
  });
  co_return Transfer(transfer);
}

float Patcher::GetPatchAchieveRate() const {
  if (BuildSetting::_useResources) return 1;
  return _totalPatchCount == 0 ? 0 : float(_curPatchCount) / float(_totalPatchCount);
}

void Patcher::begin(DOWNLOAD_STATE state, size_t steps) {
  DownloadState = state;
  _totalPatchCount = steps;
  _curPatchCount = 0;
}

bool Patcher::fail(int32_t code, std::string_view message) {
  util::SetLastError(code, message);
  DownloadState = FAILED;
  return false;
}

void Patcher::forgetOtherServersVersions(std::string address) {
  constexpr auto key = "CONTENT_SERVER";
  constexpr std::string_view thisDevice = "http://127.0.0.1:";  // its servers take any free port
  if (address.starts_with(thisDevice)) address = thisDevice;
  if (settings::getText(key, address) != address)
    for (const char* version : {SAVED_PATCH_VERSION, REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION,
                                LAST_VERSION_BYTES, SAVE_BYTES})
      settings::remove(version);
  settings::setText(key, address);
}

// --- shipped bundles

bool Patcher::CheckInstallFileList() {
  DownloadState = CHECK_FILE;
  _patchResultList.clear();
  _record.ReadDownLoadPatchResultList();
  MLog::Log("Check StreamingBundle - patchResultFileURL : " + engine::assets::streamingFolder() + "/files/" +
            _patchResultFileName);
  const auto file = shippedFile(_patchResultFileName);
  const auto list = file ? readPatchList(*file) : std::nullopt;
  if (list)
    _patchResultList = _record.LoadPatchResult(*list, EPatch::All, _updateSize);
  else
    util::SetLastError(file ? ERROR::CL_INSTALL_PATCH_RESULT_FILE_DATA_NONE
                            : ERROR::CL_INSTALL_PATCH_RESULT_FILE_DOWN_FAIL);
  return list.has_value();
}

int32_t Patcher::GetInstallVersion() const {
  return _patchResultList.empty() ? 0 : std::ranges::max(_patchResultList, {}, &PatchResult::version).version;
}

int64_t Patcher::GetInstallSize() const {
  int64_t sum = 0;
  for (const PatchResult& entry : _patchResultList) sum += entry.size;
  return sum;
}

Task<bool> Patcher::InstallToCacheAsync() {
  const int32_t version = GetInstallVersion();
  const PatchResults list = std::exchange(_patchResultList, {});
  begin(INSTALL_FILE, list.size());
  for (const PatchResult& entry : list) {
    co_await engine::nextFrame();
    if (!fromCache(entry) && !intoCache(entry, shippedFile(entry.bundleName).value_or(""))) continue;
    ++_curPatchCount;
    _record.SetPatchResultInfo(entry);
  }
  if (_curPatchCount != _totalPatchCount) co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  settings::setInt(SAVED_PATCH_VERSION, version);
  DownloadState = FINISH;
  co_return true;
}

// --- what is new

Task<bool> Patcher::CheckPatchList() {
  DownloadState = CHECK_FILE;
  _showWifi_UpdatePatch = _showLanguagePackPatch = false;
  if (BuildSetting::_useResources) {
    settings::remove(CHANGE_LOCAL);
    _showAdditionalPackPatch = false;
    co_return true;
  }
  _patchResultList.clear();
  _record.ReadDownLoadPatchResultList();
  const std::string address = bundleAddress(util::GetPatchVersion(), _patchResultFileName);
  MLog::Log("[ResourceManager::CheckPatchList] patchResultFileURL : " + address);

  const GameGlobal& global = GameGlobal::Instance();
  int64_t archiveSize = 0;
  if (const int32_t version = global.patch_bytes_version;
      version >= 1 && version != settings::getInt(LAST_VERSION_BYTES)) {
    MLog::Log("data: " + archiveAddress(version));
    const Transfer head =
        co_await fetch({.address = archiveAddress(version), .method = engine::Request::Method::head});
    if (!head.error().empty()) {
      MLog::LogError("The data archive is not to be had: " + head.error());
      util::SetLastError(ERROR::CL_PATCH_BYTES_FILE_SIZE_CHECK_FAIL, "CF");
      co_return false;
    }
    if (util::IsAppleReview()) {
      archiveSize =
          std::clamp<int64_t>(Tessly::wholeNumber(head.header("Content-Length")).value_or(0), 0, UINT32_MAX);
      _showWifi_UpdatePatch = true;
    }
  }

  const Transfer reply = co_await fetch({.address = address});
  const auto list = reply.error().empty() ? readPatchList(reply.text()) : std::nullopt;
  if (!list) {
    util::SetLastError(reply.error().empty() ? ERROR::CL_PATCH_RESULT_FILE_DATA_NONE
                                             : ERROR::CL_PATCH_RESULT_FILE_DOWN_FAIL);
    co_return false;
  }
  _updateSize = archiveSize;
  _patchResultList = _record.LoadPatchResult(*list, EPatch::Resource, _updateSize);
  LoadBundleNameDic(*list);

  const bool isFirst = settings::getInt(SAVED_PATCH_VERSION) == 0;
  _showLanguagePackPatch = !isFirst && settings::has(CHANGE_LOCAL);
  _showWifi_UpdatePatch |=
      isFirst || _showLanguagePackPatch || util::GetPatchVersion() != util::GetSavedPatchVersion();
  if (const int32_t agreed = settings::getInt(REQUEST_ADDITIONAL_VERSION);
      agreed != 0 && agreed == global.patch_additional_version)
    _showWifi_UpdatePatch = false;
  co_return true;
}

Routine Patcher::SetAdditionalBundleFileSize() {
  if (BuildSetting::_useResources) co_return;
  const Transfer reply = co_await fetch(
      {.address = bundleAddress(GameGlobal::Instance().patch_additional_version, _patchResultFileName)});
  Patcher& self = patcher();  // a match that asks may have lost its login, and this with it
  self._record.ReadDownLoadPatchResultList();
  self._updateSize = 0;
  if (const auto list = reply.error().empty() ? readPatchList(reply.text()) : std::nullopt)
    self._record.LoadPatchResult(*list, EPatch::Resource, self._updateSize);
  additionalDownloadBytes.set(self._updateSize);
}

// --- the download

Task<bool> Patcher::DownloadAndCacheAsync(engine::Ref<engine::Component> host) {
  if (!bundles().IsReady() && !co_await downloadAll(host)) co_return false;
  const std::string_view language = ResourceManager::GetLanguage(ResourceManager::LangType());
  DataManager::get().SetResourceLanguage(language);
  if (!engine::guarded("loading the tables", [] { DataManager::get().LoadData(); })) {
    forgetArchive();
    co_return fail(ERROR::CL_PATCH_BYTES_FILE_DOWN_FAIL);
  }
  DownloadState = FINISH;
  _totalPatchCount = _curPatchCount = 1;
  StringManager::Instance().LoadData(language, !bundles()._isReady);  // in place of the first texts
  co_await SetAdditionalBundleFileSize();
  bundles()._isReady = true;
  MLog::Log("Resources Ready");
  co_return true;
}

Task<bool> Patcher::downloadAll(engine::Ref<engine::Component> host) {
  bundles().FullUnload();
  if (_showWifi_UpdatePatch) RUVPluginHelper::SendEvent(InAppLog::Additional_Download_Start);
  begin(!_showWifi_UpdatePatch     ? LOADING
        : _showLanguagePackPatch   ? DOWNLOAD_LANGUAGE_PACK
        : _showAdditionalPackPatch ? DOWNLOAD_ADDITIONAL
                                   : DOWNLOAD,
        _patchResultList.size());
  MLog::Log("BundlePath:" + bundleAddress(util::GetPatchVersion(), ""));
  std::vector<engine::Pending> downloaders;
  for (int i = 0; i < MAX_DOWNLOAD_CORUTINE_COUNT; ++i) downloaders.push_back(host->start(Download()));
  co_await engine::whenAll(downloaders);
  if (_curPatchCount != _totalPatchCount) co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  util::SetSavedPatchVersion(util::GetPatchVersion());

  const bool hasData = co_await DownloadBytesAsync();
  settings::save();
  if (!hasData) co_return false;
  bundles().hasDataArchive = GameGlobal::Instance().patch_bytes_version >= 1;
  bundles().mount();
  settings::remove(CHANGE_LOCAL);
  DownloadState = DATA_LOADING;
  if (_showWifi_UpdatePatch) RUVPluginHelper::SendEvent(InAppLog::Additional_Download_Complete);
  co_await engine::nextFrame();  // so that it is said before the long frame
  co_return true;
}

Routine Patcher::Download() {
  while (!_patchResultList.empty()) {
    PatchResult entry = std::move(_patchResultList.front());
    _patchResultList.erase(_patchResultList.begin());
    co_await engine::nextFrame();
    AssetBundle bundle = fromCache(entry);
    if (!bundle) {
      const std::string address = bundleAddress(util::GetPatchVersion(), entry.bundleName);
      const Transfer reply = co_await fetch({.address = address}, bundlePatience);
      const bool came = reply.error().empty();
      if (came) bundle = intoCache(entry, reply.text());
      if (!bundle && entry.retryCount++ == bundleRetries)
        co_return MLog::Log(came ? "ab Load Failed!" + address
                                 : "DOWNLOAD_STATE.FAILED error - " + reply.error());
      if (!bundle) {
        if (came) MLog::Log("AssetBundle NULL " + address);
        _patchResultList.push_back(std::move(entry));
        continue;
      }
    }
    dropOtherVersions(entry);
    bundles()._bundleTable[data::lowerCase(entry.bundleName)] = bundle;
    ++_curPatchCount;
    _record.SetPatchResultInfo(entry);
  }
}

Task<bool> Patcher::DownloadBytesAsync() {
  begin(CHECK_FILE, 1);
  const int32_t last = settings::getInt(LAST_VERSION_BYTES),
                version = GameGlobal::Instance().patch_bytes_version;
  MLog::Log("LastBytesVersion: " + std::to_string(last));
  if (version <= 0) {
    forgetArchive();
    co_return true;
  }
  const std::string file = text::format("Data_{0}.data", version), address = archiveAddress(version);
  AssetBundle archive = last == version ? engine::Zip::open(FileUtilEx::Read(file).value_or("")) : nullptr;
  if (archive && settings::getInt(SAVE_BYTES) == version && isUnpacked(*archive)) co_return true;
  if (archive && !archive->isWhole()) archive = nullptr;

  for (int attempt = 0; !archive; ++attempt) {
    if (attempt == archiveAttempts)
      co_return fail(ERROR::CL_PATCH_BYTES_FILE_DOWN_FAIL, text::format("BV({0})", version));
    MLog::Log("DownloadBytesAsync: " + address);
    const Transfer reply = co_await fetch({.address = address});
    if (!reply.error().empty()) continue;
    archive = engine::Zip::open(reply.text());
    if (archive && !archive->entries().empty() && archive->isWhole() && keep(reply.text(), file)) break;
    MLog::Log(reply.text().empty() ? "_zipBytesData Load Failed!" + address : "UnZipFiles error");
    archive = nullptr;
  }
  settings::setInt(LAST_VERSION_BYTES, version);
  settings::remove(SAVE_BYTES);
  settings::save();
  if (!co_await UnZipDataFiles(archive)) {
    forgetArchive();
    co_return fail(ERROR::CL_PATCH_BYTES_FILE_DOWN_FAIL);
  }
  settings::setInt(SAVE_BYTES, version);
  for (const std::string& name : FileUtilEx::List(""))
    if (name.starts_with("Data_") && name.ends_with(".data") && name != file) FileUtilEx::Delete(name);
  co_return true;
}

// Beside the old files, which give way only to all of the new ones.
Task<bool> Patcher::UnZipDataFiles(AssetBundle archive) {
  const std::string folder = fs::path(util::byteDir()).parent_path(), fresh = folder + ".new",
                    old = folder + ".old";
  begin(INSTALL_FILE, archive->entries().size());
  std::error_code problem;
  fs::remove_all(fresh, problem);
  fs::create_directories(fresh, problem);
  for (const engine::Zip::Entry& entry : archive->entries()) {
    const auto bytes = archive->read(entry);
    std::ofstream out(fresh + '/' + unpackedName(entry), std::ios::binary);
    if (!bytes || !(out << *bytes).flush()) {
      MLog::Log("UnZipFiles error");
      fs::remove_all(fresh, problem);
      co_return false;
    }
    if (++_curPatchCount % filesInAFrame == 0) co_await engine::nextFrame();
  }
  fs::remove_all(old, problem);
  fs::rename(folder, old, problem);
  fs::rename(fresh, folder, problem);
  if (problem) co_return false;
  fs::remove_all(old, problem);
  co_return true;
}
