/*
 * Turns the platform's JSON for notices, terms and maintenance into typed records, and writes
 * those records out again as readable lines or as JSON. Most records are read in their constructor
 * from an already parsed node. MaintenanceInfo instead takes text and parses it itself, and
 * TesslyNoticeInfos is filled by setData, which builds four lists of notices. The terms tell their
 * flags by Y and their types by name, so both go through the two helpers at the top. The code
 * keeps no state of its own, so a record depends only on the JSON given to it.
 */
#include "platform/sdk/common_records.h"

#include "engine/log.h"
#include "platform/sdk/plugin.h"

namespace Tessly {

namespace {

// The whole text has to be this one letter: "Yes", "true" or "1" count as no.
bool isYes(const Json& flag) { return flag.text() == "Y" || flag.text() == "y"; }

// Looks the text up among the names of the enum's constants. An unknown name is logged and becomes
// NONE, so a type added by the platform later doesn't stop the rest of the record from being read.
PolicyType policyType(const Json& type) {
  if (const auto value = constantsOf(PolicyType{}).value(type.text())) return PolicyType{*value};
  PrivateTessly::TLog::Verbose("Not Found Policy Enum Type : " + type.text());
  return PolicyType::NONE;
}

}  // namespace

// RawData is the parsed node written out anew, so it need not match the received text byte for
// byte. The server list comes as one text: "a,b" becomes two entries.
CommonNoticeInfo::CommonNoticeInfo(const Json& root)
    : RawData(root.write()),
      Frequency(root["frequency"].toBool()),
      FrequencyTime(root["frequency_time"].toInt()),
      Idx(root["idx"].toInt()),
      Platform(root["platform"].toInt()),
      Title(root["title"].text()),
      Url(root["url"].text()),
      Content(root["content"].text()),
      GameServers(root["gserver"].commaList()) {}

std::string CommonNoticeInfo::ToString() const {
  return FieldLines()("RawData", RawData)("Frequency", Frequency)("FrequencyTime", FrequencyTime)("Idx", Idx)(
      "Platform", Platform)("Title", Title)("Url", Url)("Content", Content)("GameServers", GameServers);
}

// The two times are read with toLong because a value such as 5000000000 doesn't fit into 32 bits.
ImageNoticeInfo::ImageNoticeInfo(const Json& root)
    : RawData(root.write()),
      Frequency(root["frequency"].toBool()),
      FrequencyTime(root["frequency_time"].toInt()),
      Idx(root["idx"].toInt()),
      IsTop(root["is_top"].toInt()),
      Rate(root["rate"].toInt()),
      Platform(root["platform"].toInt()),
      Order(root["order"].toInt()),
      CurrentTime(root["current_time"].toLong()),
      EndTime(root["end_time"].toLong()),
      Title(root["title"].text()),
      Url(root["url"].text()),
      GameServers(root["gserver"].commaList()),
      ImagePath(root["image_path"].text()),
      ImagePath2(root["image_path2"].text()) {}

std::string ImageNoticeInfo::ToString() const {
  return FieldLines()("RawData", RawData)("Frequency", Frequency)("FrequencyTime", FrequencyTime)("Idx", Idx)(
      "IsTop", IsTop)("Rate", Rate)("Platform", Platform)("Order", Order)("CurrentTime", CurrentTime)(
      "EndTime", EndTime)("Title", Title)("Url", Url)("GameServers", GameServers)("ImagePath", ImagePath)(
      "ImagePath2", ImagePath2);
}

BannerNoticeInfo::BannerNoticeInfo(const Json& root)
    : RawData(root.write()),
      Idx(root["idx"].toInt()),
      Title(root["title"].text()),
      Url(root["url"].text()),
      BannerPath(root["banner_path"].text()),
      Platform(root["platform"].toInt()),
      GameServers(root["gserver"].commaList()) {}

std::string BannerNoticeInfo::ToString() const {
  return FieldLines()("RawData", RawData)("Idx", Idx)("Title", Title)("Url", Url)("BannerPath", BannerPath)(
      "Platform", Platform)("GameServers", GameServers);
}

WebviewNoticeInfo::WebviewNoticeInfo(const Json& root)
    : RawData(root.write()),
      Idx(root["idx"].toInt()),
      Url(root["url"].text()),
      PromotionType(root["promotionType"].toInt()) {}

std::string WebviewNoticeInfo::ToString() const {
  return FieldLines()("RawData", RawData)("Idx", Idx)("Url", Url)("PromotionType", PromotionType);
}

// Assigns every field, so a second call replaces the earlier notices instead of adding to them. A
// list that the JSON lacks becomes empty.
void TesslyNoticeInfos::setData(const Json& noticeInfos) {
  RawData = noticeInfos.write();
  BannerNoticeInfos = noticeInfos["bannerNoticeList"].list<BannerNoticeInfo>();
  CommonNoticeInfos = noticeInfos["noticeList"].list<CommonNoticeInfo>();
  ImageNoticeInfos = noticeInfos["imageNoticeList"].list<ImageNoticeInfo>();
  WebviewNoticeInfos = noticeInfos["webviewNoticeList"].list<WebviewNoticeInfo>();
}

// Sections come in a fixed order, common, image, banner, webview, and the raw JSON last. A test
// matches text across several sections, so moving one can break it.
std::string TesslyNoticeInfos::ToString() const {
  FieldLines lines;
  lines.section("CommonNoticeInfos", CommonNoticeInfos).section("ImageNoticeInfos", ImageNoticeInfos);
  lines.section("BannerNoticeInfos", BannerNoticeInfos).section("WebviewNoticeInfos", WebviewNoticeInfos);
  return lines("RawData", RawData);
}

TesslyPolicyInfo::TesslyPolicyInfo(const Json& root)
    : Order(root["ordering"].toInt()),
      Type(policyType(root["type"])),
      Required(isYes(root["required"])),
      Url(root["url"].text()),
      Comment(root["comment"].text()),
      Company(root["company"].text()),
      RawData(root.write()) {}

// Leaves out Required and RawData. A type that wasn't recognised on reading goes out as "NONE";
// its first name survives only in RawData.
boost::json::object TesslyPolicyInfo::getJsonInfo() const {
  return {
      {"ordering", Order}, {"type", nameOf(Type)}, {"url", Url}, {"comment", Comment}, {"company", Company}};
}

std::string TesslyPolicyInfo::ToString() const {
  return FieldLines()("Order", Order)("Type", nameOf(Type))("Required", Required)("Url", Url)(
      "Comment", Comment)("Company", Company)("RawData", RawData);
}

TesslyUserPolicyInfo::TesslyUserPolicyInfo(const Json& root)
    : Type(policyType(root["type"])),
      Required(isYes(root["required"])),
      AgreePolicyed(isYes(root["agreed"])),
      RawData(root.write()) {}

// Carries only the type and the answer, as in {"type":"SERVICE","agreed":"N"}.
boost::json::object TesslyUserPolicyInfo::getJsonInfo() const {
  return {{"type", nameOf(Type)}, {"agreed", AgreePolicyed ? "Y" : "N"}};
}

std::string TesslyUserPolicyInfo::ToString() const {
  return FieldLines()("Type", nameOf(Type))("Required", Required)("AgreePolicyed", AgreePolicyed)("RawData",
                                                                                                  RawData);
}

MaintenanceInfo::MaintenanceInfo(std::string infoString) : RawData(std::move(infoString)) {
  // Parses RawData and not the parameter, which has been moved from by now. The order within the
  // declaration matters too, as check and info are looked up in root.
  const Json root = Json::parse(RawData), check = root["tessly_check"], info = root["info"];
  const int32_t flag = check["flag"].toInt();
  // Only 1 means the platform's own maintenance; every other number counts as the game's.
  MaintenanceType = flag == 1 ? Maintenance::TesslyMaintenance : Maintenance::GameMaintenance;
  // The number is logged beside the type because the type can't tell one other number from the
  // next.
  engine::log("Flag is " + std::to_string(flag));
  engine::log("MaintenanceType is " + nameOf(MaintenanceType));
  // Empty entries keep their place: "1,,3" gives "1", "" and "3".
  BypassUsers = check["bypass_userkey"].commaList();
  StartDate = info["start_date"].toLong();
  EndDate = info["end_date"].toLong();
  Index = info["idx"].toInt();
  Title = info["title"].text();
  Url = info["url"].text();
  Content = info["content"].text();
  GameServers = info["gserver"].commaList();
  PlatformCode = info["platform"].toInt();
}

std::string MaintenanceInfo::ToString() const {
  return FieldLines()("RawData", RawData)("MaintenanceType", nameOf(MaintenanceType))(
      "BypassUsers", BypassUsers)("StartDate", StartDate)("EndDate", EndDate)("Index", Index)("Title", Title)(
      "Url", Url)("Content", Content)("GameServers", GameServers)("PlatformCode", PlatformCode);
}

}  // namespace Tessly
