#include "ui/web_pictures.h"

#include "core/mlog.h"
#include "ui/texture_manager.h"

namespace {

constexpr auto defaultProfile = "Sprite/defaultProfileIcon";

struct ComingPicture : engine::Component {
  engine::RoutineHandle download;
};

engine::Routine showWhenThere(engine::Ref<widget::Texture> texture, std::string url, bool isProfile) {
  using From = TextureManager::From;
  co_await TextureManager::instance().CoSetDownloadOrCashingTexture(
      texture, std::move(url), isProfile ? From::players : From::servers);
  if (texture && isProfile && !texture->texture()) texture->setPath(defaultProfile);
}

void download(widget::Texture& texture, std::string_view url, bool isProfile) {
  auto& coming = texture.object().getOrAdd<ComingPicture>();
  coming.download.end();
  coming.download = TextureManager::instance().start(showWhenThere(texture, std::string(url), isProfile));
}

}  // namespace

void UiToolkitUtil::SetTextureFromURL(widget::Texture& texture, std::string_view url) {
  if (!url.starts_with("http")) return MLog::LogWarning("Invalid SetTextureFromURL:" + std::string(url));
  download(texture, url, false);
}

void UiToolkitUtil::SetProfileImageFromURL(widget::Texture& texture, std::string_view url) {
  SetTexture2(texture, defaultProfile);
  if (url.starts_with("http")) download(texture, url, true);
}

void UiToolkitUtil::SetTexture2(widget::Texture& texture, std::string_view path) {
  if (const auto coming = texture.object().get<ComingPicture>()) coming->download.end();
  texture.setPath(path);
}
