// What the platform's notice service sends. A `platform` is 0 for all, 1 for Android, 2 for iOS.
#pragma once

#include "platform/sdk/json.h"

namespace Brevant {

using Tessly::Json;

// Maintenance. Its `platform` may also be a single store, as TESSLY_WEB_API_PLATFORM_MARKET numbers them.
struct UrgentNotice {
  explicit UrgentNotice(const Json& root);
  std::string ToString() const;
  bool stopsSignIn() const { return tesslyCheckFlag == 1; }

  int32_t idx;
  std::string title, url, content;
  int32_t platform, tesslyCheckFlag;
  std::vector<std::string> bypassUserList;
};

struct NormalNotice {
  explicit NormalNotice(const Json& root);
  std::string ToString() const;

  int32_t idx;
  std::string title, url, content;
  int32_t platform;
  bool frequency;
  int32_t frequency_time;
};

// `image_path` is the large picture, `image_path2` the small one.
struct ImageNotice {
  explicit ImageNotice(const Json& root);
  std::string ToString() const;

  int32_t idx;
  std::string title, url, image_path, image_path2;
  bool frequency;
  int32_t frequency_time, platform, isTop;
};

struct Banner {
  explicit Banner(const Json& root);
  std::string ToString() const;

  int32_t idx;
  std::string title, url, banner_path;
  int32_t platform;
};

// What is shown to a player who leaves the game.
struct EndingPopup_Info {
  explicit EndingPopup_Info(const Json& root);
  std::string ToString() const;

  int32_t idx;
  std::string title, imagePathUrl, imageLinkUrl, gameMoreLinkUrl;
};

}  // namespace Brevant
