#include "ui/texture_manager.h"

#include "app/device_checks.h"
#include "app/game_global.h"
#include "core/deployment.h"
#include "core/file_util_ex.h"
#include "core/game_state.h"
#include "core/mlog.h"
#include "core/player_options.h"
#include "core/resource_manager.h"
#include "core/screen_ratio.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/web_mall.h"
#include "data/tables/ui_limit.h"
#include "engine/assets.h"
#include "engine/background.h"
#include "engine/decode_picture.h"
#include "engine/files.h"
#include "engine/transfer.h"
#include "net/web/web_define_url.h"
#include "platform/sdk/aes.h"
#include "text/format.h"

using engine::Ref;
using engine::Routine;
using engine::TexturePtr;
using engine::Transfer;

namespace {

constexpr std::string_view cacheFolder = "DownloadTextures", playersFolder = "PlayersPictures";
const std::string titleFolder = "TitleTexture";

Ref<TextureManager> theManager;

struct WebPictures {
  std::string s3Address;
  TexturePtr tx2D_Seasonal;
};

using From = TextureManager::From;

Transfer download(const std::string& url, From from) {
  return Transfer::start(
      {.address = url, .budget = from == From::players ? engine::playerPicture : engine::serverPicture});
}

using Bytes = std::vector<uint8_t>;

// What the pictures of one kind may take.
struct Room {
  int64_t inMemory, onDisk;
  double pixels;  // of one; no screen shows more of it
};
constexpr Room roomFor(From from) {
  return from == From::players ? Room{50 << 20, 32 << 20, 256 * 256}
                               : Room{256 << 20, 256 << 20, 2048 * 2048};
}

void shrink(engine::Picture& picture, double mostPixels) {
  const double scale = std::sqrt(mostPixels / (double(picture.width) * picture.height));
  if (scale < 1)
    picture =
        picture.resized(std::max(int(picture.width * scale), 1), std::max(int(picture.height * scale), 1));
}

// Read and decoded beside the main thread. None for what is no picture, or too large a one.
engine::Task<TexturePtr> decoded(std::string url, From from, std::function<Bytes()> read) {
  struct Result {
    engine::Picture picture;
    std::string problem;
  };
  Result result = co_await engine::beside([read = std::move(read), from] {
    Result result;
    const Bytes file = read();
    if (file.empty()) return result;
    const bool isPlayers = from == From::players;
    result.picture = engine::decodePicture(file, isPlayers ? engine::playerPictures : engine::serverPictures,
                                           &result.problem);
    if (!result.picture.empty()) shrink(result.picture, roomFor(from).pixels);
    return result;
  });
  if (!result.problem.empty()) MLog::LogWarning("url: " + url + " error: " + result.problem);
  co_return result.picture.empty() ? nullptr : engine::Texture::make(std::move(result.picture));
}

std::function<Bytes()> bytesOf(const Transfer& reply) {
  return [bytes = Bytes(reply.bytes().begin(), reply.bytes().end())] { return bytes; };
}

std::string_view folderOf(From from) { return from == From::players ? playersFolder : cacheFolder; }

// There may be hundreds of friends and banners, and each may change its picture all the time.
void clearOldest(From from) { FileUtilEx::KeepNewest(folderOf(from), roomFor(from).onDisk); }

std::string cacheFile(std::string_view fileName, std::string_view path) {
  return text::format("{0}/{1}", path.empty() ? cacheFolder : path, fileName);
}

}  // namespace

TextureManager& TextureManager::instance() {
  if (!theManager) {
    auto& container = engine::Object::create("TextureManagerContainer");
    container.keepAcrossScenes();
    theManager = container.add<TextureManager>();
    ClearOldPng();
  }
  return *theManager;
}

std::string& TextureManager::s3Address() { return gameState<WebPictures>().s3Address; }

// The download is the manager's, so it goes on for the others when the first who asked is gone. The name of
// its file is one that no other address can be made to have, or a player's picture could take a banner's
// place.
Routine TextureManager::fetch(std::string url, From from, engine::Answer<TexturePtr> answer) {
  const std::string name = aes::toHex(aes::sha256(url));
  const std::string_view folder = folderOf(from);
  TexturePtr texture =
      co_await decoded(url, from, [file = FileUtilEx::PathForDocumentsFile(cacheFile(name, folder))] {
        return engine::files::read(file).value_or(Bytes());
      });
  bool isKept = true;
  if (!texture) {
    const Transfer reply = download(url, from);
    co_await reply;
    if (!reply.error().empty()) {
      MLog::Log("url: " + url + " error: " + reply.error());
    } else {
      texture = co_await decoded(url, from, bytesOf(reply));
      if (texture)
        WritePng(*texture, name, folder);
      else
        MLog::Log("tex null;");
    }
    // What a player has put in a picture's place would cost as much again each time.
    isKept = texture || (from == From::players && reply.status() != 0);
  }
  if (isKept)
    keep(url, from, texture);
  else
    dicCashingTextureItem_.erase({from, url});
  answer.complete(texture);
}

// What is on the screen stays there; what was forgotten is read from the device again.
void TextureManager::keep(const std::string& url, From from, const TexturePtr& texture) {
  constexpr int64_t least = 256 << 10;  // hundreds of small ones are looked up often enough
  constexpr int betweenClearings = 10;
  Kept& kept = kept_[from];
  const int64_t size = texture ? int64_t{4} * texture->width() * texture->height() : 0;
  kept.urls.emplace_back(url, std::max(size, least));
  for (kept.bytes += kept.urls.back().second; kept.bytes > roomFor(from).inMemory; kept.urls.pop_front()) {
    kept.bytes -= kept.urls.front().second;
    dicCashingTextureItem_.erase({from, kept.urls.front().first});
  }
  if (++kept.count % betweenClearings == 0) clearOldest(from);
}

engine::Task<TexturePtr> TextureManager::get(std::string url, From from) {
  if (url.empty()) {
    MLog::Log("CoDownloadOrCashingTexture url is null");
    co_return nullptr;
  }
  // Wherever a player keeps their photo, they may look at who loads it.
  if (from == From::players && !options::profilePhotos) co_return nullptr;
  const auto [item, isNew] = dicCashingTextureItem_.try_emplace({from, url});
  const auto answer = item->second;
  if (isNew) start(fetch(url, from, answer));
  co_return co_await answer;
}

Routine TextureManager::CoDownloadOrCashingTexture(std::string url, From from) {
  co_await get(std::move(url), from);
}

Routine TextureManager::CoSetDownloadOrCashingTexture(Ref<widget::Texture> uiTex, std::string url,
                                                      From from) {
  co_await set(uiTex, std::move(url), from);
}

engine::Task<bool> TextureManager::set(Ref<widget::Texture> uiTex, std::string url, From from) {
  if (!uiTex) {
    MLog::Log("uiTexi null;");
    co_return false;
  }
  const uint64_t id = uiTex->object().id();
  const int64_t own = dicSetTextureSeq_[id] = ++setTextureSeq_;
  const TexturePtr texture = co_await get(std::move(url), from);
  const auto newest = dicSetTextureSeq_.find(id);
  if (newest == dicSetTextureSeq_.end() || newest->second != own) co_return false;
  dicSetTextureSeq_.erase(newest);
  if (uiTex) uiTex->setTexture(texture);
  co_return true;
}

bool TextureManager::HasTexture(const std::string& url, From from) const {
  const auto item = dicCashingTextureItem_.find({from, url});
  return item != dicCashingTextureItem_.end() && item->second.done();
}

void TextureManager::SetMallImage(const MISC_DISPLAY_IMAGE_INFO& info, Ref<widget::Texture> downloadTexture,
                                  Ref<engine::Object> loading, Ref<engine::Object> standIn) {
  start(CoSetMallImage(GetImageUrl(info.bannerImage), downloadTexture, loading, standIn));
}

Routine TextureManager::CoSetMallImage(std::string url, Ref<widget::Texture> downloadTexture,
                                       Ref<engine::Object> loading, Ref<engine::Object> standIn) {
  if (!HasTexture(url)) {
    for (const auto& sign : {loading, standIn})
      if (sign) sign->setActive(true);
    if (downloadTexture) downloadTexture->setTexture(nullptr);
  }
  if (!co_await set(downloadTexture, url, From::servers)) co_return;
  if (downloadTexture) downloadTexture->object().setActive(true);
  if (loading) loading->setActive(false);
  if (standIn && downloadTexture && downloadTexture->texture()) standIn->setActive(false);
}

std::string_view TextureManager::GetServerString() {
  constexpr std::string_view names[] = {"dev", "trunk", "branch", "review", "live"};
  return names[static_cast<int>(global().GetExpectedDB(WebDefineURL::IsVersionServerQA()))];
}

std::string TextureManager::GetImageUrl(std::string_view strImage) {
  const std::string host = s3Address().empty() ? deployment().text("display_image_url") : s3Address();
  if (host.empty()) return {};
  return text::format("{0}{1}/{2}/{3}", host, GetServerString(), util::GetResourceLanguage(), strImage);
}

TexturePtr TextureManager::ReadPng(std::string_view fileName, std::string_view path) {
  return isPlainFileName(fileName) ? FileUtilEx::ReadPng(cacheFile(fileName, path)) : nullptr;
}

void TextureManager::WritePng(const engine::Texture& texture, std::string_view fileName,
                              std::string_view path) {
  if (isPlainFileName(fileName)) FileUtilEx::WritePng(texture, cacheFile(fileName, path));
}

void TextureManager::ClearPng() {
  for (const std::string_view folder : {cacheFolder, playersFolder}) FileUtilEx::DeleteAll(folder);
}

void TextureManager::ClearOldPng() {
  const int64_t days = uiLimit(UIDefine::DOWNLOAD_TEXTURE_KEEPING_DAY);
  for (const std::string_view folder : {cacheFolder, playersFolder, std::string_view("DownloadMallTextures")})
    FileUtilEx::DeleteAllByDateLimit(folder, now() - days * TimeManager::DAY_SEC);
  for (const From from : {From::players, From::servers}) clearOldest(from);
}

void TextureManager::ReleaseCachingTexture() {
  if (!theManager) return;
  theManager->dicCashingTextureItem_.clear();
  theManager->kept_.clear();
}

void ResourceLoader::Load_Texture(std::string_view textureName, widget::Texture* texture2D, bool perfect) {
  MLog::Log(text::format("Load_Texture: textureName:{0}", textureName));
  const TexturePtr texture = texture2D != nullptr ? engine::assets::texture(textureName) : nullptr;
  if (!texture) return;
  texture2D->setTexture(texture);
  if (perfect) texture2D->useNativeSize();
}

// --- the title

void SeasonalTitle::LoadSeasonalTexture() {
  const std::string name = pictureName;
  TexturePtr& texture = gameState<WebPictures>().tx2D_Seasonal;
  texture = name == "none" ? nullptr : TextureManager::ReadPng(name, titleFolder);
  if (!texture && name != "none") pictureName.set("none");
}

Routine SeasonalTitle::SaveSeaonalTexture(std::string url, std::string textureName) {
  const Transfer reply = download(url, From::servers);
  co_await reply;
  if (!reply.error().empty())
    co_return MLog::Log(reply.ending() == engine::Ending::nothingCame ? "SaveSeaonalTexture - time out"
                                                                      : reply.error());
  const TexturePtr texture = co_await decoded(url, From::servers, bytesOf(reply));
  if (!texture) co_return MLog::Log("SaveSeaonalTexture - tex null");
  gameState<WebPictures>().tx2D_Seasonal = texture;
  FileUtilEx::DeleteAll(titleFolder);
  TextureManager::WritePng(*texture, textureName, titleFolder);
}

namespace {

// Lets the title's picture cover the screen, also when the window is resized.
class TitlePicture : public engine::Component {
 public:
  void fit();
  void update() override {
    if (fittedRatio_ != screenRatio()) fit();
  }

 private:
  float fittedRatio_ = 0;
};
const engine::ComponentClass<TitlePicture> registered{"TitlePicture"};

void TitlePicture::fit() {
  fittedRatio_ = screenRatio();
  const Ref<widget::Texture> picture = object().get<widget::Texture>();
  if (!picture || !picture->texture()) return;
  constexpr int heightOfFixedLayout = 768;
  const bool isWide = util::isWideScreen();
  const float scale = isWide ? 1.2f : 1;
  object().setScale({scale, scale, scale});
  if (picture->texture()->height() == heightOfFixedLayout) return;
  using Layout = Define::STANDARD_SCREEN;
  int shown = engine::Screen::height() * Layout::WIDTH / engine::Screen::width();
  if (isWide) shown = std::max(shown, 600);  // or the widest screens would show a gap on both sides
  // Rounded up, or the last column stays black.
  picture->setSize((shown * Layout::WIDTH + Layout::HEIGHT - 1) / Layout::HEIGHT, shown);
}

}  // namespace

void SeasonalTitle::SetSeasonalTexture(widget::Texture& uiTex) {
  const TexturePtr seasonal = gameState<WebPictures>().tx2D_Seasonal;
  uiTex.setTexture(
      seasonal ? seasonal
               : engine::assets::texture("ExcludeAssetBundle/Update_Patch/Sprite/common_title_background"));
  uiTex.object().getOrAdd<TitlePicture>().fit();
}
