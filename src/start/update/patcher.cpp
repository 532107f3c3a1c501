#include "start/update/patcher.h"

#include <atomic>
#include <climits>
#include <cstring>
#include <filesystem>

#include "app/device_checks.h"
#include "app/game_global.h"
#include "app/patch_version.h"
#include "app/player_status.h"
#include "core/file_util_ex.h"
#include "core/last_error.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "core/resource_manager.h"
#include "core/saved.h"
#include "core/trouble_log.h"
#include "data/records/converted.h"
#include "data/records/row_registry.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_plain.h"
#include "data/settings/settings_asset.h"
#include "data/tables/data_manager.h"
#include "data/tables/table.h"
#include "engine/asset_mount.h"
#include "engine/assets.h"
#include "engine/background.h"
#include "engine/device.h"
#include "engine/file_bytes.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/settings.h"
#include "engine/world.h"
#include "match/core/match_views.h"
#include "net/web/web_define_url.h"
#include "platform/front/analytics.h"
#include "platform/sdk/json.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/texture_manager.h"

namespace fs = std::filesystem;
namespace settings = engine::settings;
using namespace StoredSettingKeys;
using engine::Ending;
using engine::Routine;
using engine::Task;
using engine::Transfer;
using ERROR = CLIENT_ERROR_CODE;
using enum DOWNLOAD_STATE;

namespace {

constexpr int bundleRetries = 5, archiveAttempts = 5;
constexpr float bundlePatience = 60;  // seconds without a byte; a slow line may take as long as it needs

std::string bundleAddress(int32_t version, std::string_view name) {
  return text::format("{0}{1}/{2}", WebDefineURL::BundlePath(), version, name);
}
std::string archiveAddress(int32_t version) {
  return text::format("{0}Data_{1}.zip", WebDefineURL::BytesBundlePath(), version);
}

std::string shippedFile(const std::string& name) {
  return engine::assets::streamingFolder() + "/files/" + name;
}

struct OpenedBundle {
  AssetBundle bundle;      // null when it is not there, or damaged
  uint32_t crc = 0;        // of the file
  std::string error = {};  // why it did not come
  Ending ending = Ending::whole;
};

// Unpacks all of it to see whether it is whole, unless its file is still the one that was found so before.
Task<OpenedBundle> opened(std::string path, uint32_t wholeCrc = 0) {
  return engine::beside([path = std::move(path), wholeCrc]() -> OpenedBundle {
    AssetBundle archive = engine::Zip::openFile(path);
    if (!archive) return {};
    const auto file = engine::FileBytes::map(path);
    const uint32_t crc = engine::crc32Of({reinterpret_cast<const char*>(file.data()), file.size()});
    return crc == wholeCrc || archive->isWhole() ? OpenedBundle{std::move(archive), crc} : OpenedBundle();
  });
}

// A network's own, in place of what was asked for. A service that fails may send a page, too.
bool isSignInPage(const Transfer& reply) {
  constexpr int needsSignIn = 511;
  return (reply.status() < 400 || reply.status() == needsSignIn) && engine::isWebPage(reply.text());
}

// Whether the server has nothing better to give, rather than being away for a moment.
bool isFaultOfServer(Ending ending) { return ending == Ending::whole || ending == Ending::refused; }

// Copies a file. Returns what went wrong.
Task<std::string> copied(std::string from, std::string to) {
  return engine::beside([from = std::move(from), to = std::move(to)] {
    std::string problem = from + " cannot be read";
    if (const auto bytes = engine::files::read(from); bytes && engine::files::write(to, *bytes, &problem))
      problem.clear();
    return problem;
  });
}

// --- the cache: a folder for each bundle, with one file that is named by its hash

std::string cacheFolder(const PatchResult& entry) {
  return "Bundles/" + data::lowerCase(entry.bundleName) + '/';
}
std::string cacheFile(const PatchResult& entry) {
  return FileUtilEx::PathForDocumentsFile(cacheFolder(entry) + entry.hashString);
}

int64_t sizeOfMissing(const PatchResults& list) {
  int64_t sum = 0;
  for (const PatchResult& entry : list)
    if (std::error_code none; !fs::exists(cacheFile(entry), none)) sum += entry.size;
  return sum;
}

// What keeps the missing bundles out of the cache. None when they fit in, or when there are none.
std::optional<Trouble> troubleToStore(const PatchResults& list) {
  const int64_t bytes = sizeOfMissing(list);
  return bytes > 0 ? homeTrouble(bytes) : std::nullopt;
}

bool hasListedSize(const PatchResult& entry) {
  std::error_code none;
  return fs::file_size(cacheFile(entry), none) == entry.size;
}

void dropOtherVersions(const PatchResult& entry) {
  for (const std::string& name : FileUtilEx::List(cacheFolder(entry)))
    if (name != entry.hashString) FileUtilEx::Delete(cacheFolder(entry) + name);
}

// Drops what no list names any more.
void dropAllBut(const std::set<std::string>& listed) {
  std::vector<fs::path> dropped;
  std::error_code problem, ignored;
  const std::string all = FileUtilEx::PathForDocumentsFile("Bundles");
  for (fs::directory_iterator at(all, problem), end; !problem && at != end; at.increment(problem))
    if (!listed.contains(at->path().filename())) dropped.push_back(at->path());
  for (const fs::path& folder : dropped) fs::remove_all(folder, ignored);
}

// A line that breaks now and then still brings something each time.
Task<Transfer> fetchFile(std::string address, std::string file, size_t most = engine::contentFile.bytes,
                         float* progress = nullptr) {
  const engine::TransferBudget budget{most, engine::contentFile.seconds, engine::contentFile.from};
  for (size_t kept = 0;;) {
    const Transfer reply =
        co_await fetch({.address = address, .budget = budget, .file = file}, bundlePatience, progress);
    if (reply.kept() <= kept) co_return reply;
    kept = reply.kept();
  }
}

// Fetches a bundle into its place in the cache.
Task<OpenedBundle> fetchBundle(std::string address, std::string file, uint32_t listedSize, size_t most,
                               float& progress) {
  const Transfer reply = co_await fetchFile(address, file, most, &progress);
  if (reply.ending() == Ending::tooLong) {
    // An empty archive stands for it until the server has another one, or each start would fetch as much again.
    logTrouble(address + " is left out, it has " + reply.error());
    const std::string empty = engine::Zip::pack({});
    std::string problem;
    if (!engine::files::write(file, {reinterpret_cast<const uint8_t*>(empty.data()), empty.size()}, &problem))
      co_return OpenedBundle{.error = problem, .ending = Ending::disk};
    co_return co_await opened(file);
  }
  if (!reply.error().empty()) co_return OpenedBundle{.error = reply.error(), .ending = reply.ending()};
  std::error_code none;
  const uint64_t size = fs::file_size(file, none);
  if (listedSize != 0 && size != listedSize)
    logTrouble(text::format("{0} has {1} bytes, not {2} as the list says", address, size, listedSize));
  OpenedBundle fetched = co_await opened(file);
  if (!fetched.bundle) fs::remove(file, none);
  co_return fetched;
}

// --- the data files

// The size of the server's data archive, which is only shown. 0 when the server does not tell.
Task<int64_t> sizeOfArchive(int32_t version) {
  const std::string address = archiveAddress(version);
  const Transfer head = co_await fetch(
      {.address = address, .budget = engine::receipt, .method = engine::Request::Method::head});
  if (!head.error().empty()) MLog::LogWarning(address + " has no known size: " + head.error());
  co_return std::clamp<int64_t>(data::integer(head.header("Content-Length")).value_or(0), 0, UINT32_MAX);
}

// An archive's directory and what follows it. There stand the check sums of all its files.
std::string directoryOf(const std::string& file) {
  const auto bytes = engine::FileBytes::map(file);
  const std::string_view all(reinterpret_cast<const char*>(bytes.data()), bytes.size());
  constexpr size_t placeOfBegin = 16, longestEnd = 22 + UINT16_MAX;  // with a comment
  const std::string_view last = all.substr(all.size() - std::min(all.size(), longestEnd));
  const size_t end = last.rfind("PK\5\6");
  uint32_t begin = 0;
  if (end != last.npos && end + placeOfBegin + sizeof begin <= last.size())
    std::memcpy(&begin, last.data() + end + placeOfBegin, sizeof begin);
  const size_t size = all.size() - std::min<size_t>(begin, all.size());
  constexpr size_t most = engine::receipt.bytes;
  return std::string(all.substr(all.size() - std::min(size, most)));
}

// Whether the server has another archive by now, which was put right under the same name. One of more than `most`
// bytes does not count. None when the server doesn't let that be seen.
Task<std::optional<bool>> isReplaced(std::string address, std::string file,
                                     size_t most = engine::contentFile.bytes) {
  std::error_code problem;
  const uint64_t size = fs::file_size(file, problem);
  if (size == 0 || problem) co_return false;
  const std::string end = co_await engine::beside([file] { return directoryOf(file); });
  constexpr float patience = 5;  // the game can be played without the answer
  constexpr size_t headers = 64 << 10;
  const Transfer reply = co_await fetch(
      {.address = address,
       .budget = {end.size() + headers, engine::receipt.seconds, engine::receipt.from},
       .headers = {{"Accept-Encoding", "identity"}, {"Range", text::format("bytes=-{0}", end.size())}}},
      patience);
  const bool isWhole = reply.status() == 200;  // some servers send nothing less, and are broken off
  if (!(reply.error().empty() || (isWhole && reply.ending() == Ending::tooLong))) co_return false;
  const std::string range = reply.header("Content-Range");
  const auto length =
      data::integer(isWhole ? reply.header("Content-Length") : range.substr(range.find('/') + 1));
  if (length && std::cmp_greater(*length, most)) co_return false;
  if (reply.error().empty()) co_return !reply.text().ends_with(end);
  if (length && std::cmp_not_equal(*length, size)) co_return true;
  co_return std::nullopt;
}

// Whether a file that may be wrong is so old that the server's is worth fetching unseen.
bool isOld(const std::string& file) {
  std::error_code problem;
  const auto written = fs::last_write_time(file, problem);
  return !problem && fs::file_time_type::clock::now() - written > std::chrono::days(7);
}

constexpr std::string_view replacing = ".new";  // ends the name of an archive that is not in its place yet

// Puts the server's archive in the place of the one that is here, if it is whole.
Task<bool> replaced(std::string address, std::string file, size_t most = engine::contentFile.bytes) {
  const std::string other = file + std::string(replacing);
  const Transfer reply = co_await fetchFile(address, other, most);
  std::error_code problem;
  const bool isWhole = reply.error().empty() && (co_await opened(other)).bundle != nullptr;
  if (isWhole) fs::rename(other, file, problem);
  if (isWhole && !problem) co_return true;
  logTrouble(text::format("What is here stays, though {0} has changed: {1}", address,
                          !reply.error().empty() ? reply.error()
                          : isWhole              ? problem.message()
                                                 : "it is damaged"));
  fs::remove(other, problem);
  co_return false;
}

std::string unpackedName(const engine::Zip::Entry& entry) {
  return util::AESEncrypt(entry.name.substr(entry.name.find_last_of("/\\") + 1));
}

// Whether this is the name of a data file that the game has unpacked. All other files in the folder belong to
// the player.
bool isUnpackedName(std::string_view name) {
  constexpr std::string_view dot = "2E";  // they are named by the hexadecimal digits of their letters
  if (name.ends_with(engine::files::unfinished)) name.remove_suffix(engine::files::unfinished.size());
  return name.size() % 2 == 0 && name.find(dot) != name.npos &&
         name.find_first_not_of("0123456789ABCDEF") == name.npos;
}

bool holds(const std::string& file, const engine::Zip::Entry& entry) {
  const auto bytes = engine::files::read(file);
  return bytes && bytes->size() == entry.size &&
         engine::crc32Of({reinterpret_cast<const char*>(bytes->data()), bytes->size()}) == entry.crc;
}

struct Unpacked {
  bool isArchiveDamaged = false, isTooLarge = false;
  std::string problem;               // with a file; empty when all are there
  int64_t size = 0;                  // of all of them
  std::vector<std::string> leftOut;  // their names would be too long, or are empty
  std::vector<std::string> mended;   // had other contents than the archive says
};

void dropUnpacked(const fs::path& folder, const auto& isWanted) {
  std::error_code problem, ignored;
  std::vector<fs::path> dropped;
  for (fs::directory_iterator at(folder, problem), end; !problem && at != end; at.increment(problem))
    if (const std::string name = at->path().filename(); isUnpackedName(name) && !isWanted(name))
      dropped.push_back(at->path());
  for (const fs::path& file : dropped) fs::remove(file, ignored);
}

// Drops the folders of builds that unpacked beside the old files.
void dropOldFolders(const std::string& folder) {
  for (const char* left : {"data.new", "data.old"}) {
    const fs::path beside = fs::path(folder).parent_path().parent_path() / left;
    std::error_code notEmpty;
    dropUnpacked(beside, [](const std::string&) { return false; });
    fs::remove(beside, notEmpty);
  }
}

// Brings the folder to what the archive holds. Beside the main thread, so it only tells what there is to log.
Unpacked unpack(const std::string& path, bool isNew, const std::string& folder, std::atomic<size_t>& done,
                std::atomic<size_t>& total) {
  Unpacked result;
  const auto archive = engine::Zip::openFile(path);
  result.isArchiveDamaged = !archive || archive->entries().empty();
  if (result.isArchiveDamaged) return result;
  std::map<std::string, const engine::Zip::Entry*> wanted;  // of files with the same name the last one counts
  for (const engine::Zip::Entry& entry : archive->entries())
    if (std::string name = unpackedName(entry);
        !name.empty() && name.size() + engine::files::unfinished.size() <= NAME_MAX)
      wanted[std::move(name)] = &entry;
    else
      result.leftOut.push_back(entry.name);
  total = wanted.size();
  for (const auto& [name, entry] : wanted) result.size += static_cast<int64_t>(entry->size);
  constexpr int64_t most = 1 << 30;  // hundreds of times ours; all of it is read into memory, too
  result.isArchiveDamaged = result.isTooLarge = result.size > most;
  if (result.isTooLarge) return result;
  result.isArchiveDamaged = isNew && !archive->isWhole();
  if (result.isArchiveDamaged) return result;
  for (const auto& [name, entry] : wanted) {
    ++done;
    if (holds(folder + name, *entry)) continue;
    const auto bytes = archive->read(*entry);
    result.isArchiveDamaged = !bytes;
    if (!bytes) return result;
    const std::span raw(reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size());
    if (!engine::files::writeUnsynced(folder + name, raw, &result.problem)) return result;
    result.mended.push_back(entry->name);
  }
  dropUnpacked(folder, [&](const std::string& name) { return wanted.contains(name); });
  dropOldFolders(folder);
  return result;
}

bool isOldArchive(std::string_view name, std::string_view current) {
  if (name == current) return false;
  constexpr std::string_view before = "Data_", behind = ".data";
  for (const std::string_view brokenOff : {std::string_view(".part"), replacing})
    if (name.ends_with(brokenOff)) name.remove_suffix(brokenOff.size());
  if (!name.starts_with(before) || !name.ends_with(behind)) return false;
  const std::string_view version = name.substr(before.size(), name.size() - before.size() - behind.size());
  return !version.empty() && version.find_first_not_of("0123456789") == version.npos;
}

// Whether there are texts to show: those of the language, or the English ones. They are needed for everything;
// without a table the player may go on.
bool hasTexts(std::string_view language) {
  return std::ranges::any_of(std::array{language, std::string_view("en")}, [](std::string_view any) {
    return ResourceManager::HasBytes(text::format("Data_String/String_{0}", any));
  });
}

std::string missingTables() {
  const std::string_view readByServers = GUILD_RAID_BOSS_PRESET_INFO::table.name();
  std::string missing;
  for (const data::TableBase* table : data::TableBase::all()) {
    const std::string& name = table->name();
    const bool isFile =
        data::tableRowTypeOf(name) != nullptr && name.find('{') == name.npos && name != readByServers;
    if (isFile && std::ranges::none_of(table->files(), data::hasTableFile)) missing += ' ' + name;
  }
  return missing;
}

Trouble damagedAtServer() { return {text::of("update_title_download"), text::of("update_server_data")}; }

// The version of the data whose missing tables were told to the player.
const DeviceSaved<int32_t> MISSING_TABLES_TOLD{"MISSING_TABLES_TOLD"};

void forgetArchive() {
  LAST_VERSION_BYTES.forget();
  SAVE_BYTES.forget();
}

// Measures the additional pack when a match begins. By then everything else is loaded.
struct PackMeasure : engine::Component {
  void started() override {
    if (bundles()._isReady) start(patcher().SetAdditionalBundleFileSize());
  }
};
const MatchView<PackMeasure> packMeasure{ViewOrder::packSize};

// What the running calls of fetch() know of the line. Times are seconds of the world.
struct {
  int requests = 0;
  double lastHeard = 0, ended = 0;
  const char* trouble = "update_network";  // what kept the last one from its answer
} line;

void beginRequest() {
  const double now = engine::realTime();
  const bool isRetry = now >= line.ended && now < line.ended + 1;  // which goes on with the same silence
  if (line.requests == 0 && !isRetry) line.lastHeard = now;
  ++line.requests;
}

}  // namespace

double secondsOfSilence() { return line.requests > 0 ? engine::realTime() - line.lastHeard : 0; }

Trouble lineTrouble() { return {text::of("update_title_network"), text::of(line.trouble)}; }

Task<Transfer> fetch(engine::Request request, float patience, float* progress) {
  request.patience = patience;
  const struct Running : Transfer {
    explicit Running(Transfer begun) : Transfer(std::move(begun)) { beginRequest(); }
    ~Running() {
      cancel();
      --line.requests;
    }
  } transfer{Transfer::start(request)};
  float heard = 0;
  co_await engine::until([&] {
    line.ended = engine::realTime();
    if (transfer.progress() != heard) {
      heard = transfer.progress();
      line.lastHeard = line.ended;
      if (progress != nullptr && transfer.status() < 400) *progress = heard;
    }
    return transfer.done();
  });
  line.trouble = transfer.ending() == Ending::certificate ? "update_certificate"
                 : isSignInPage(transfer)                 ? "update_sign_in"
                                                          : "update_network";
  if (transfer.ending() == Ending::nothingCame && !request.file.empty()) {
    co_await engine::realSeconds(5);  // the line may be back by then
    line.ended = engine::realTime();
  }
  // Many a server says so of every archive. Then it is taken as it is, unless it was asked for so already.
  const std::pair<std::string, std::string> asItIs("Accept-Encoding", "identity");
  if (transfer.ending() != Ending::wronglyPacked || std::ranges::count(request.headers, asItIs) > 0)
    co_return Transfer(transfer);
  request.headers.push_back(asItIs);
  co_return co_await fetch(std::move(request), patience, progress);
}

float Patcher::GetPatchAchieveRate() const {
  if (BuildSetting::_useResources) return 1;
  float done = float(progress_->done);
  for (const auto& [file, progress] : underway_) done += progress;  // a large one may take minutes
  return progress_->total == 0 ? 0 : done / float(progress_->total);
}

void Patcher::begin(DOWNLOAD_STATE state, size_t steps) {
  trouble.reset();
  DownloadState = state;
  progress_->total = steps;
  progress_->done = 0;
}

bool Patcher::fail(int32_t code, std::string_view message) {
  util::SetLastError(code, message);
  DownloadState = FAILED;
  return false;
}

void Patcher::forgetOtherServersVersions(std::string address) {
  constexpr auto key = "CONTENT_SERVER";
  constexpr auto thisDevice = "http://127.0.0.1:";  // one name for all: its servers take any free port
  if (engine::device::isOwnAddress(address)) address = thisDevice;
  if (settings::getText(key, address) != address) {
    for (const auto& version : {SAVED_PATCH_VERSION, REQUEST_ADDITIONAL_VERSION, SAVED_ADDITIONAL_VERSION,
                                LAST_VERSION_BYTES, SAVE_BYTES, MISSING_TABLES_TOLD})
      version.forget();
    SeasonalTitle::pictureName.forget();
  }
  settings::setText(key, address);
}

// --- shipped bundles

bool Patcher::CheckInstallFileList() {
  DownloadState = CHECK_FILE;
  patchResultList_.clear();
  record_.ReadDownLoadPatchResultList();
  MLog::Log("Check StreamingBundle - patchResultFileURL : " + engine::assets::streamingFolder() + "/files/" +
            _patchResultFileName);
  const auto file = engine::files::read(shippedFile(_patchResultFileName));
  const auto list = file ? readPatchList({file->begin(), file->end()}) : std::nullopt;
  if (list)
    patchResultList_ = record_.LoadPatchResult(*list, EPatch::All, _updateSize);
  else
    util::SetLastError(file ? ERROR::CL_INSTALL_PATCH_RESULT_FILE_DATA_NONE
                            : ERROR::CL_INSTALL_PATCH_RESULT_FILE_DOWN_FAIL);
  return list.has_value();
}

int32_t Patcher::GetInstallVersion() const {
  return patchResultList_.empty() ? 0 : std::ranges::max(patchResultList_, {}, &PatchResult::version).version;
}

int64_t Patcher::GetInstallSize() const {
  int64_t sum = 0;
  for (const PatchResult& entry : patchResultList_) sum += entry.size;
  return sum;
}

Task<bool> Patcher::InstallToCacheAsync() {
  const int32_t version = GetInstallVersion();
  const PatchResults list = std::exchange(patchResultList_, {});
  begin(INSTALL_FILE, list.size());
  trouble = troubleToStore(list);
  if (trouble) co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  for (const PatchResult& entry : list) {
    co_await engine::nextFrame();
    const std::string shipped = shippedFile(entry.bundleName), file = cacheFile(entry);
    if (!(co_await opened(file)).bundle) {
      std::string problem = shipped + " is damaged";
      if (!(co_await opened(shipped)).bundle)
        trouble = Trouble{text::of("update_title_reinstall"), text::of("update_reinstall")};
      else if (problem = co_await copied(shipped, file); !problem.empty())
        trouble = homeTrouble(entry.size, problem);
      if (!problem.empty()) {
        logTrouble("A bundle that came with the game is not installed: " + problem);
        continue;
      }
    }
    ++progress_->done;
    record_.SetPatchResultInfo(entry);
  }
  record_.save();
  if (progress_->done != progress_->total) co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  SAVED_PATCH_VERSION.set(version);
  DownloadState = FINISH;
  co_return true;
}

// --- what is new

// Whether there is an additional pack to do without, because it can't be had.
bool Patcher::givesUpPack(bool isSpoilt) {
  if (util::GetPatchVersion() == global().patch_version) return false;
  logTrouble(text::format("The additional pack {0} is left out", util::GetPatchVersion()));
  if (isSpoilt)
    util::ForgetAdditionalVersion();
  else
    isPackAway_ = true;
  return true;
}

Task<bool> Patcher::CheckPatchList() {
  DownloadState = CHECK_FILE;
  if (isPackAway_) global().patch_additional_version = 0;  // until the next start
  _showWifi_UpdatePatch = showLanguagePackPatch_ = false;
  trouble.reset();
  if (BuildSetting::_useResources) {
    CHANGE_LOCAL.forget();
    _showAdditionalPackPatch = false;
    co_return true;
  }
  patchResultList_.clear();
  record_.ReadDownLoadPatchResultList();
  const std::string address = bundleAddress(util::GetPatchVersion(), _patchResultFileName);
  MLog::Log("[ResourceManager::CheckPatchList] patchResultFileURL : " + address);

  int64_t archiveSize = 0;
  if (const int32_t version = global().patch_bytes_version;
      util::IsAppleReview() && version >= 1 && version != LAST_VERSION_BYTES) {
    archiveSize = co_await sizeOfArchive(version);
    _showWifi_UpdatePatch = true;
  }

  const Transfer reply = co_await fetch({.address = address, .budget = engine::contentList});
  const auto list = reply.error().empty() ? readPatchList(reply.text(), &listed_) : std::nullopt;
  if (!list) {
    const std::string why = reply.error().empty() ? "holds no list" : reply.error();
    logTrouble("The list of bundles is not to be had: " + address + ": " + why);
    constexpr int patience = 3;  // times that a server may be away
    const bool isSpoilt = isFaultOfServer(reply.ending()) && !isSignInPage(reply);
    if (isSpoilt) trouble = damagedAtServer();
    if (isSpoilt || ++missedLists_ == patience) givesUpPack(isSpoilt);
    util::SetLastError(reply.error().empty() ? ERROR::CL_PATCH_RESULT_FILE_DATA_NONE
                                             : ERROR::CL_PATCH_RESULT_FILE_DOWN_FAIL);
    co_return false;
  }
  missedLists_ = 0;
  _updateSize = archiveSize;
  patchResultList_ = record_.LoadPatchResult(*list, EPatch::Resource, _updateSize);
  LoadBundleNameDic(*list);

  const bool isFirst = SAVED_PATCH_VERSION == 0;
  showLanguagePackPatch_ = !isFirst && CHANGE_LOCAL.exists();
  _showWifi_UpdatePatch |=
      isFirst || showLanguagePackPatch_ || util::GetPatchVersion() != util::GetSavedPatchVersion();
  if (const int32_t agreed = REQUEST_ADDITIONAL_VERSION;
      agreed != 0 && agreed == global().patch_additional_version)
    _showWifi_UpdatePatch = false;
  co_return true;
}

Routine Patcher::SetAdditionalBundleFileSize() {
  if (BuildSetting::_useResources) co_return;
  const Transfer reply =
      co_await fetch({.address = bundleAddress(global().patch_additional_version, _patchResultFileName),
                      .budget = engine::contentList});
  Patcher& self = patcher();  // asked for again, because a reset may have replaced it meanwhile
  self.record_.ReadDownLoadPatchResultList();
  self._updateSize = 0;
  if (const auto list = reply.error().empty() ? readPatchList(reply.text()) : std::nullopt)
    self.record_.LoadPatchResult(*list, EPatch::Resource, self._updateSize);
  additionalDownloadBytes.set(self._updateSize);
}

// --- the download

Task<bool> Patcher::DownloadAndCacheAsync(engine::Ref<engine::Component> host) {
  if (!bundles().IsReady() && !co_await downloadAll(host)) co_return false;
  if (!engine::assets::exists("Prefab/LOGIN_UI_ROOT", "xml")) {
    logTrouble("The server's bundles hold no title screen");
    isWorthAnotherTry = !std::exchange(doubtsBundles_, true) || givesUpPack(true);
    trouble = damagedAtServer();
    co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  }
  const std::string_view language = ResourceManager::GetLanguage(ResourceManager::LangType());
  const bool isComplete = hasTexts(language);
  if (!isComplete) logTrouble("The server's data holds no texts");
  if (!isComplete || !engine::guarded("loading the tables", [] { DataManager::get().LoadData(); })) {
    forgetArchive();
    isWorthAnotherTry = !std::exchange(doubtsBundles_, true);
    trouble = damagedAtServer();
    co_return fail(ERROR::CL_PATCH_BYTES_FILE_DOWN_FAIL);
  }
  doubtsBundles_ = false;
  tellMissingTables();
  DownloadState = FINISH;
  progress_->total = progress_->done = 1;
  StringManager& texts = StringManager::Instance();
  if (!bundles()._isReady) texts.LoadFirstData(language);  // some of them only the program has
  texts.LoadData(language, false);
  co_await SetAdditionalBundleFileSize();
  bundles()._isReady = true;
  MLog::Log("Resources Ready");
  co_return true;
}

void Patcher::tellMissingTables() {
  const std::string missing = BuildSetting::_useResources ? "" : missingTables();
  if (missing.empty()) return;
  logTrouble("Tables that the server's data lacks:" + missing);
  const int32_t version = global().patch_bytes_version;
  if (MISSING_TABLES_TOLD != version) lack = {text::of("update_title_download"), text::of("update_lack")};
  MISSING_TABLES_TOLD.set(version);
}

Task<bool> Patcher::downloadAll(engine::Ref<engine::Component> host) {
  bundles().FullUnload();
  if (_showWifi_UpdatePatch) RUVPluginHelper::SendEvent(InAppLog::Additional_Download_Start);
  begin(!_showWifi_UpdatePatch     ? LOADING
        : showLanguagePackPatch_   ? DOWNLOAD_LANGUAGE_PACK
        : _showAdditionalPackPatch ? DOWNLOAD_ADDITIONAL
                                   : DOWNLOAD,
        patchResultList_.size());
  MLog::Log("BundlePath:" + bundleAddress(util::GetPatchVersion(), ""));
  if (!listed_.empty() && !isPackAway_) {  // an empty list is rather the server's mistake
    dropAllBut(listed_);
    record_.forgetAllBut(listed_);
  }
  loadedBytes_ = loadedFiles_ = 0;
  isSpoilt_ = isAway_ = false;
  underway_.clear();
  const auto isTrueOfMost = [this](auto&& isTrue) {
    return 2 * std::ranges::count_if(patchResultList_, isTrue) > std::ssize(patchResultList_);
  };
  tellsSizes_ = isTrueOfMost(hasListedSize);
  tellsSums_ = isTrueOfMost(
      [this](const PatchResult& entry) { return entry.crc != 0 && record_.crcOf(entry) == entry.crc; });
  lackOfRoom_ = troubleToStore(patchResultList_);
  if (lackOfRoom_ && homeTrouble(0)) {  // while there is some room, the list's sizes may be what is wrong
    trouble = lackOfRoom_;
    co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  }
  std::vector<engine::Pending> downloaders;
  for (int i = 0; i < MAX_DOWNLOAD_COROUTINE_COUNT; ++i) downloaders.push_back(host->start(Download()));
  co_await engine::whenAll(downloaders);
  record_.save();
  if (progress_->done != progress_->total) {
    if (isSpoilt_ || isAway_) isWorthAnotherTry = givesUpPack(isSpoilt_);
    co_return fail(ERROR::CL_PATCH_FILE_DOWN_FAIL);
  }
  const int32_t agreed = REQUEST_ADDITIONAL_VERSION;
  util::SetSavedPatchVersion(util::GetPatchVersion());
  if (isPackAway_ && agreed != 0) REQUEST_ADDITIONAL_VERSION.set(agreed);

  const bool hasData = co_await DownloadBytesAsync();
  settings::save();
  if (!hasData) co_return false;
  bundles().hasDataArchive = global().patch_bytes_version >= 1;
  bundles().mount();
  util::ForgetSo();  // before the tables are read, because settings tell how long some rows are
  CHANGE_LOCAL.forget();
  DownloadState = DATA_LOADING;
  if (_showWifi_UpdatePatch) RUVPluginHelper::SendEvent(InAppLog::Additional_Download_Complete);
  co_await engine::nextFrame();  // so that it is said before the long frame
  co_return true;
}

// A list that is published before its bundles has old ones stored under new hashes, and a server can slip in other
// ways. That shows here, if the list is right about most of the others.
bool Patcher::mayBeWrong(const engine::Zip& bundle, uint32_t crc, const PatchResult& entry) const {
  return doubtsBundles_ || bundle.entries().empty() || (tellsSizes_ && !hasListedSize(entry)) ||
         (tellsSums_ && entry.crc != 0 && entry.crc != crc);
}

size_t Patcher::mostBytesOf(const PatchResult& entry) const {
  constexpr size_t most = engine::contentFile.bytes;
  return entry.size == 0 ? most : std::clamp<size_t>(4 * size_t{entry.size}, mostOfSmallBundle, most);
}

Routine Patcher::Download() {
  while (!patchResultList_.empty()) {
    PatchResult entry = std::move(patchResultList_.front());
    patchResultList_.pop_front();
    co_await engine::nextFrame();
    const std::string file = cacheFile(entry);
    const std::string address = bundleAddress(util::GetPatchVersion(), entry.bundleName);
    OpenedBundle fetched = co_await opened(file, record_.crcOf(entry));
    const size_t most = mostBytesOf(entry);
    if (fetched.bundle && mayBeWrong(*fetched.bundle, fetched.crc, entry) &&
        (co_await isReplaced(address, file, most)).value_or(isOld(file)) &&
        co_await replaced(address, file, most))
      fetched = co_await opened(file);
    if (!fetched.bundle) fetched = co_await fetchBundle(address, file, entry.size, most, underway_[file]);
    if (fetched.bundle) {
      if (!isPackAway_) dropOtherVersions(entry);  // the pack's are wanted again
      entry.crc = fetched.crc;
      record_.SetPatchResultInfo(entry);
      bundles()._bundleTable[data::lowerCase(entry.bundleName)] = fetched.bundle;
      uint64_t unpacked = 0;
      for (const engine::Zip::Entry& one : fetched.bundle->entries()) unpacked += one.size;
      std::error_code none;
      loadedBytes_ += static_cast<int64_t>(std::max(unpacked, fs::file_size(file, none)));
      loadedFiles_ += std::ssize(fetched.bundle->entries());
      if (loadedBytes_ > mostBytes || loadedFiles_ > mostFiles) {
        trouble = damagedAtServer();
        isSpoilt_ = true;
        co_return logTrouble(text::format("The server's bundles are too large: {0} bytes in {1} files so far",
                                          loadedBytes_, loadedFiles_));
      }
      ++progress_->done;
      underway_.erase(file);
      continue;
    }

    const bool isDisk = fetched.ending == Ending::disk;
    logTrouble((fetched.error.empty() ? "AssetBundle NULL " : "DOWNLOAD_STATE.FAILED error - ") + address +
               ' ' + fetched.error);
    if (isDisk) trouble = lackOfRoom_ ? lackOfRoom_ : homeTrouble(entry.size, fetched.error);
    if (isDisk || entry.retryCount == bundleRetries) {
      const bool isSpoilt = isFaultOfServer(fetched.ending);
      if (isSpoilt) trouble = damagedAtServer();
      if (!isDisk) (isSpoilt ? isSpoilt_ : isAway_) = true;
      co_return MLog::Log("ab Load Failed!" + address);
    }
    ++entry.retryCount;
    patchResultList_.push_back(std::move(entry));
  }
}

Task<bool> Patcher::DownloadBytesAsync() {
  begin(CHECK_FILE, 1);
  const int32_t last = LAST_VERSION_BYTES, version = global().patch_bytes_version;
  MLog::Log("LastBytesVersion: " + std::to_string(last));
  if (version <= 0) {
    forgetArchive();
    co_return true;
  }
  const std::string name = text::format("Data_{0}.data", version), address = archiveAddress(version),
                    file = FileUtilEx::PathForDocumentsFile(name);
  const bool isHere = last == version;
  if (isHere && (co_await isReplaced(address, file)).value_or(false) && co_await replaced(address, file))
    SAVE_BYTES.forget();
  bool isDone = isHere && co_await UnZipDataFiles(file), isSpoilt = false;
  for (int attempt = 0; !isDone && !trouble; ++attempt) {
    if (attempt == archiveAttempts) {
      if (isSpoilt) trouble = damagedAtServer();
      break;
    }
    MLog::Log("DownloadBytesAsync: " + address);
    DownloadState = CHECK_FILE;
    const Transfer reply = co_await fetchFile(address, file);
    const bool came = reply.error().empty();
    isSpoilt = isFaultOfServer(reply.ending());
    if (!came) logTrouble("The data archive did not come: " + address + ": " + reply.error());
    if (reply.ending() == Ending::tooLong) trouble = damagedAtServer();
    if (reply.ending() == Ending::disk)
      trouble = homeTrouble(data::integer(reply.header("Content-Length")).value_or(0), reply.error());
    if (!came) continue;
    LAST_VERSION_BYTES.set(version);
    SAVE_BYTES.forget();
    settings::save();
    isDone = co_await UnZipDataFiles(file);
  }
  if (!isDone) co_return fail(ERROR::CL_PATCH_BYTES_FILE_DOWN_FAIL, text::format("BV({0})", version));
  SAVE_BYTES.set(version);
  for (const std::string& other : FileUtilEx::List(""))
    if (isOldArchive(other, name)) FileUtilEx::Delete(other);
  co_return true;
}

// Looks over the unpacked files at each start: whatever differs from the archive is written anew.
Task<bool> Patcher::UnZipDataFiles(std::string archive) {
  const bool isNew = SAVE_BYTES != global().patch_bytes_version;
  begin(isNew ? INSTALL_FILE : CHECK_FILE, 1);
  co_await engine::nextFrame();
  const Unpacked result =
      co_await engine::beside([progress = progress_, archive, isNew, folder = util::byteDir()] {
        return unpack(archive, isNew, folder, progress->done, progress->total);
      });
  if (!isNew && !result.mended.empty())
    logTrouble(text::format("{0} damaged data files were mended, {1} among them", result.mended.size(),
                            result.mended.front()));
  if (!result.leftOut.empty())
    logTrouble(text::format("{0} data files can't be named on the disk and are left out, \"{1}\" among them",
                            result.leftOut.size(), result.leftOut.front()));
  if (result.isArchiveDamaged) {
    logTrouble("UnZipFiles error: " + archive +
               (result.isTooLarge ? text::format(" unpacks to {0} bytes", result.size) : " is damaged"));
    forgetArchive();
    if (result.isTooLarge) trouble = damagedAtServer();  // and would be the next time
  }
  if (!result.problem.empty()) {
    logTrouble("UnZipFiles error: " + result.problem);
    trouble = homeTrouble(result.size, result.problem);
  }
  co_return !result.isArchiveDamaged && result.problem.empty();
}
