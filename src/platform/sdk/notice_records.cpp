#include "platform/sdk/notice_records.h"

namespace Brevant {

using Tessly::FieldLines;

UrgentNotice::UrgentNotice(const Json& root)
    : idx(root["info"]["idx"].toInt()),
      title(root["info"]["title"].text()),
      url(root["info"]["url"].text()),
      content(root["info"]["content"].text()),
      platform(root["info"]["platform"].toInt()),
      tesslyCheckFlag(root["tessly_check"]["flag"].toInt()),
      bypassUserList(root["tessly_check"]["bypass_userkey"].commaList()) {}

std::string UrgentNotice::ToString() const {
  return FieldLines()("idx", idx)("title", title)("url", url)("content", content)("platform", platform)(
      "tesslyCheckFlag", tesslyCheckFlag)("bypassUserList", bypassUserList);
}

NormalNotice::NormalNotice(const Json& root)
    : idx(root["idx"].toInt()),
      title(root["title"].text()),
      url(root["url"].text()),
      content(root["content"].text()),
      platform(root["platform"].toInt()),
      frequency(root["frequency"].toBool()),
      frequency_time(root["frequency_time"].toInt()) {}

std::string NormalNotice::ToString() const {
  return FieldLines()("idx", idx)("title", title)("url", url)("content", content)("platform", platform)(
      "frequency", frequency)("frequency_time", frequency_time);
}

ImageNotice::ImageNotice(const Json& root)
    : idx(root["idx"].toInt()),
      title(root["title"].text()),
      url(root["url"].text()),
      image_path(root["image_path"].text()),
      image_path2(root["image_path2"].text()),
      frequency(root["frequency"].toBool()),
      frequency_time(root["frequency_time"].toInt()),
      platform(root["platform"].toInt()),
      isTop(root["is_top"].toInt()) {}

std::string ImageNotice::ToString() const {
  return FieldLines()("idx", idx)("title", title)("url", url)("image_path", image_path)(
      "image_path2", image_path2)("frequency", frequency)("frequency_time", frequency_time)(
      "platform", platform)("is_top", isTop);
}

Banner::Banner(const Json& root)
    : idx(root["idx"].toInt()),
      title(root["title"].text()),
      url(root["url"].text()),
      banner_path(root["banner_path"].text()),
      platform(root["platform"].toInt()) {}

std::string Banner::ToString() const {
  return FieldLines()("idx", idx)("title", title)("url", url)("banner_path", banner_path)("platform",
                                                                                          platform);
}

EndingPopup_Info::EndingPopup_Info(const Json& root)
    : idx(root["idx"].toInt()),
      title(root["title"].text()),
      imagePathUrl(root["image_path"].text()),
      imageLinkUrl(root["url"].text()),
      gameMoreLinkUrl(root["link"].text()) {}

std::string EndingPopup_Info::ToString() const {
  return FieldLines()("idx", idx)("title", title)("imagePathUrl", imagePathUrl)("imageLinkUrl", imageLinkUrl)(
      "gameMoreLinkUrl", gameMoreLinkUrl);
}

}  // namespace Brevant
