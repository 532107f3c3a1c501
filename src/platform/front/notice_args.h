// What the notice popups are opened with.
#pragma once

#include <string>

struct RealtimeNoticeArg {
  std::string Notice;
  std::string Type = {};  // "top", or in the middle
};

// The argument of the pager over the image notices, and of the list of banners.
struct ImageNoticeArg {
  bool IsBannerClick = false;  // opened from a banner: shows only that notice
  int32_t CurIndex = 0, MaxIndex = 0;
};
