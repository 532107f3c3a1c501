// What the platform tells of its users. A date that is no number makes a record unreadable: its constructor
// throws data::JsonError. Only the player's own record is read whatever it lacks.
#pragma once

#include "platform/sdk/json.h"

namespace Tessly::User {

struct Device {
  explicit Device(const Json& root);
  std::string ToString() const;

  int32_t Idx, DeviceType;
  std::string PhoneNumber, Uid;
};

// A sign-in service that is linked to the account.
struct Service {
  explicit Service(const Json& root);
  std::string ToString() const;

  std::string ServiceType, ServiceId;
  int32_t ServiceCode, Status;
};

struct Game {
  explicit Game(const Json& root);
  std::string ToString() const;

  int32_t Blocked;
  int64_t BlockedDate;
  int32_t GameCode, Quit;
  int64_t QuitDate, LastLoginTime;
  int32_t DeviceType;
};

struct GameGradeInfo {
  explicit GameGradeInfo(const Json& root);
  std::string ToString() const;

  std::string CharacterID, Grade, GradeName;
};

struct GameGrade {
  explicit GameGrade(const Json& root);
  std::string ToString() const;

  bool HasInfo;
  int64_t LastInfoRegData;
  std::vector<GameGradeInfo> GameGradeInfos;
};

struct GameUserGradeInfo {
  explicit GameUserGradeInfo(const Json& root);
  std::string ToString() const;

  std::string CharacterID, Grade, GradeCode, GradeName;
};

// The user's consent to advertising.
struct AdInformationPolicy {
  explicit AdInformationPolicy(const Json& root);
  std::string ToString() const;

  std::string GameName, WithdrawalPosition;
  int64_t AgreeDate;
};

// Personal certification.
struct PccInfo {
  explicit PccInfo(const Json& root);
  std::string ToString() const;

  std::string Name, CertedData, BirthYmd;
};

struct Friend {
  explicit Friend(const Json& root);
  std::string ToString() const;

  int32_t Idx, UserKey, RelativeType, JoinType;
  std::string NickName, GreetingMessage;
  int64_t JoinDate, RegDate;
  std::string ProfileImage;
};

// The user who is signed in.
struct TLocalUser {
  explicit TLocalUser(std::string info);
  std::string ToString() const;

  std::string UserInfoRaw;
  int32_t UserKey;
  std::string CountryCode;
  std::string NickName;
  int32_t EmailCert;
  std::string ProfileImage;
  std::string GreetingMessage;
  int32_t JoinType;
  int64_t JoinDate;
  int32_t Quit;
  int64_t QuitDate;
  int32_t Blocked;
  int64_t BlockedDate;
  int32_t PolicyAgree;
  int32_t PhoneCert;
  std::string RealName;
  std::string BirthDay;
  std::vector<Device> Devices;
  std::vector<Service> Services;
  std::vector<Game> Games;
  std::optional<User::GameGrade> GameGrade;
  std::vector<GameUserGradeInfo> GameUserGradeInfos;
  std::optional<User::AdInformationPolicy> AdInformationPolicy;
  std::optional<User::PccInfo> PccInfo;
};

// A character of the game, as the platform is told of it.
struct CharacterInfo {
  std::string ToJsonString() const;
  std::string ToString() const;

  std::string CharacterID, ServerID, Name, Job;
  int32_t Level = 0;
  std::string ExtraInfo = {};
};

}  // namespace Tessly::User
