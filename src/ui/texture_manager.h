// Pictures from the web: kept in memory for a scene, and on the device for some days.
//
//   start(TextureManager::instance().CoSetDownloadOrCashingTexture(photo, url));
#pragma once

#include "core/saved.h"
#include "engine/task.h"
#include "widgets/texture.h"

struct MISC_DISPLAY_IMAGE_INFO;

class TextureManager : public engine::Component {
 public:
  static TextureManager& instance();  // made on first use
  static std::string& s3Address();    // of the display images, as the version server tells it

  // Who chose the address. Pictures chosen by players may only be small.
  enum class From { servers, players };
  engine::Routine CoDownloadOrCashingTexture(std::string url, From from = From::servers);
  // Loads the picture and shows it on the widget. If several requests are made for one widget, the newest
  // counts. Without the picture the widget shows none.
  engine::Routine CoSetDownloadOrCashingTexture(engine::Ref<widget::Texture> uiTex, std::string url,
                                                From from = From::servers);
  bool HasTexture(const std::string& url, From from = From::servers) const;
  // `loading` is shown until the download is over, `standIn` until there is a picture.
  void SetMallImage(const MISC_DISPLAY_IMAGE_INFO& info, engine::Ref<widget::Texture> downloadTexture,
                    engine::Ref<engine::Object> loading, engine::Ref<engine::Object> standIn = {});
  // Drops a picture that is still on its way to the widget, because something else stands there now.
  void forget(const widget::Texture& uiTex) { dicSetTextureSeq_.erase(uiTex.object().id()); }

  static std::string GetImageUrl(std::string_view strImage);  // empty without a host
  static std::string_view GetServerString();

  // An empty `path` is the cache's own folder.
  static engine::TexturePtr ReadPng(std::string_view fileName, std::string_view path = {});
  static void WritePng(const engine::Texture& texture, std::string_view fileName, std::string_view path = {});
  static void ClearPng();
  static void ClearOldPng();
  static void ReleaseCachingTexture();  // of the memory

 private:
  engine::Task<engine::TexturePtr> get(std::string url, From from);
  engine::Routine fetch(std::string url, From from, engine::Answer<engine::TexturePtr> answer);
  // False: it came too late.
  engine::Task<bool> set(engine::Ref<widget::Texture> uiTex, std::string url, From from);
  engine::Routine CoSetMallImage(std::string url, engine::Ref<widget::Texture> downloadTexture,
                                 engine::Ref<engine::Object> loading, engine::Ref<engine::Object> standIn);

  void keep(const std::string& url, From from, const engine::TexturePtr& texture);

  // By who chose the address, too: a player could choose a banner's.
  std::map<std::pair<From, std::string>, engine::Answer<engine::TexturePtr>> dicCashingTextureItem_;
  struct Kept {
    std::deque<std::pair<std::string, int64_t>> urls;  // with their bytes, the oldest first
    int64_t bytes = 0;
    int count = 0;  // of all that came
  };
  std::map<From, Kept> kept_;
  std::map<uint64_t, int64_t> dicSetTextureSeq_;  // the newest request of each widget that waits
  int64_t setTextureSeq_ = 0;
};

namespace ResourceLoader {
// A picture of the store; `perfect`: in its own size.
void Load_Texture(std::string_view textureName, widget::Texture* texture2D, bool perfect);
}  // namespace ResourceLoader

// The background of the update and login screens, which the version server may name.
namespace SeasonalTitle {
inline const DeviceSaved<std::string> pictureName{"SEASONAL_TITLE_NAME", "none"};
void LoadSeasonalTexture();
engine::Routine SaveSeaonalTexture(std::string url, std::string textureName);
void SetSeasonalTexture(widget::Texture& uiTex);
}  // namespace SeasonalTitle
