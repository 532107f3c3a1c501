// What the platform tells of notices, terms and maintenance. Each record keeps the JSON it was read from.
#pragma once

#include "platform/sdk/json.h"

namespace Tessly {

// There is no default constructor, and the plain numbers have no initial value, so each field
// added here has to be set in the constructor as well.
struct CommonNoticeInfo {
  explicit CommonNoticeInfo(const Json& root);
  std::string ToString() const;

  std::string RawData;
  bool Frequency;
  int32_t FrequencyTime, Idx, Platform;
  std::string Title, Url, Content;
  // Split from the single comma-separated text under "gserver".
  std::vector<std::string> GameServers;
};

struct ImageNoticeInfo {
  explicit ImageNoticeInfo(const Json& root);
  std::string ToString() const;

  std::string RawData;
  bool Frequency;
  int32_t FrequencyTime, Idx, IsTop, Rate, Platform, Order;
  // 64 bits wide, since these times can exceed the 32-bit limit of 2147483647.
  int64_t CurrentTime, EndTime;
  std::string Title, Url;
  std::vector<std::string> GameServers;
  std::string ImagePath, ImagePath2;
};

struct BannerNoticeInfo {
  explicit BannerNoticeInfo(const Json& root);
  std::string ToString() const;

  std::string RawData;
  int32_t Idx;
  std::string Title, Url, BannerPath;
  int32_t Platform;
  std::vector<std::string> GameServers;
};

struct WebviewNoticeInfo {
  explicit WebviewNoticeInfo(const Json& root);
  std::string ToString() const;

  std::string RawData;
  int32_t Idx;
  std::string Url;
  int32_t PromotionType;
};

// Unlike the single notices it can be made empty and filled later, so a request that fails still
// has a value to hand to its callback.
struct TesslyNoticeInfos {
  void setData(const Json& noticeInfos);
  std::string ToString() const;

  std::string RawData;  // empty after a failed request
  std::vector<CommonNoticeInfo> CommonNoticeInfos;
  std::vector<ImageNoticeInfo> ImageNoticeInfos;
  std::vector<BannerNoticeInfo> BannerNoticeInfos;
  std::vector<WebviewNoticeInfo> WebviewNoticeInfos;
};

// The constants' names are matched against the platform's texts and sent back to it, so renaming
// one changes what is understood and what is sent. NONE stands for a name that matched nothing.
TESSLY_ENUM(PolicyType, NONE, SERVICE_AD, SERVICE, PRIVACY, AD, NIGHT_PUSH, YOUTH_POLICY,
            PERSONAL_INFO_COLLECTION_AD)

// One document of the terms.
struct TesslyPolicyInfo {
  explicit TesslyPolicyInfo(const Json& root);
  boost::json::object getJsonInfo() const;
  std::string ToString() const;

  int32_t Order;
  PolicyType Type;
  bool Required;
  std::string Url, Comment, Company, RawData;
};

// Whether the user has agreed to one.
struct TesslyUserPolicyInfo {
  explicit TesslyUserPolicyInfo(const Json& root);
  // Makes an answer to send, without JSON to read from. Required stays false and RawData empty,
  // and getJsonInfo uses neither.
  TesslyUserPolicyInfo(PolicyType type, bool agreePolicy) : Type(type), AgreePolicyed(agreePolicy) {}
  boost::json::object getJsonInfo() const;
  std::string ToString() const;

  PolicyType Type;
  bool Required = false;
  bool AgreePolicyed;
  std::string RawData;
};

// GameMaintenance is also what any flag other than 1 is read as.
TESSLY_ENUM(Maintenance, GameMaintenance, TesslyMaintenance)

struct MaintenanceInfo {
  // Takes the text by value and moves it into RawData, so this record keeps it exactly as passed
  // in.
  explicit MaintenanceInfo(std::string infoString);
  std::string ToString() const;

  std::string RawData;
  Maintenance MaintenanceType;
  std::vector<std::string> BypassUsers;
  int64_t StartDate, EndDate;
  int32_t Index;
  std::string Title, Url, Content;
  std::vector<std::string> GameServers;
  int32_t PlatformCode;
};

}  // namespace Tessly
