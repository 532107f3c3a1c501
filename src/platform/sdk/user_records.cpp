#include "platform/sdk/user_records.h"

#include "net/web/web_network_mgr.h"
#include "platform/sdk/plugin.h"

namespace Tessly::User {

namespace TLog = PrivateTessly::TLog;

Device::Device(const Json& root)
    : Idx(root["idx"].toInt()),
      DeviceType(root["device_type"].toInt()),
      PhoneNumber(root["phone_number"].text()),
      Uid(root["uid"].text()) {}

std::string Device::ToString() const {
  return FieldLines()("Idx", Idx)("DeviceType", DeviceType)("PhoneNumber", PhoneNumber)("Uid", Uid);
}

Service::Service(const Json& root)
    : ServiceType(root["service_type"].text()),
      ServiceId(root["service_id"].text()),
      ServiceCode(root["service_code"].toInt()),
      Status(root["status"].toInt()) {}

std::string Service::ToString() const {
  return FieldLines()("ServiceType", ServiceType)("ServiceId", ServiceId)("ServiceCode", ServiceCode)(
      "Status", Status);
}

Game::Game(const Json& root)
    : Blocked(root["blocked"].toInt()),
      BlockedDate(root["blocked_date"].date()),
      GameCode(root["game_code"].toInt()),
      Quit(root["game_quit"].toInt()),
      QuitDate(root["game_quit_date"].date()),
      LastLoginTime(root["last_logintime"].date()),
      DeviceType(root["device_type"].toInt()) {}

std::string Game::ToString() const {
  return FieldLines()("Blocked", Blocked)("BlockedDate", BlockedDate)("GameCode", GameCode)("Quit", Quit)(
      "QuitDate", QuitDate)("LastLoginTime", LastLoginTime)("DeviceType", DeviceType);
}

GameGradeInfo::GameGradeInfo(const Json& root)
    : CharacterID(root["character_id"].text()),
      Grade(root["grade"].text()),
      GradeName(root["grade_name"].text()) {}

std::string GameGradeInfo::ToString() const {
  return FieldLines()("CharacterID", CharacterID)("Grade", Grade)("GradeName", GradeName);
}

GameGrade::GameGrade(const Json& root)
    : HasInfo(root["has_info"].toBool()),
      LastInfoRegData(root["last_info_reg_date"].date()),
      GameGradeInfos(root["infos"].list<GameGradeInfo>()) {}

std::string GameGrade::ToString() const {
  return FieldLines()("HasInfo", HasInfo)("LastInfoRegData", LastInfoRegData)
      .section("GameGradeInfos", GameGradeInfos);
}

GameUserGradeInfo::GameUserGradeInfo(const Json& root)
    : CharacterID(root["character_id"].text()),
      Grade(root["grade"].text()),
      GradeCode(root["grade_code"].text()),
      GradeName(root["grade_name"].text()) {}

std::string GameUserGradeInfo::ToString() const {
  return FieldLines()("CharacterID", CharacterID)("Grade", Grade)("GradeCode", GradeCode)("GradeName",
                                                                                          GradeName);
}

AdInformationPolicy::AdInformationPolicy(const Json& root)
    : GameName(root["game_name"].text()),
      WithdrawalPosition(root["withdrawal_position"].text()),
      AgreeDate(root["agree_date"].date()) {}

std::string AdInformationPolicy::ToString() const {
  return FieldLines()("GameName", GameName)("WithdrawalPosition", WithdrawalPosition)("AgreeDate", AgreeDate);
}

PccInfo::PccInfo(const Json& root)
    : Name(root["name"].text()), CertedData(root["certed_date"].text()), BirthYmd(root["birth_ymd"].text()) {}

std::string PccInfo::ToString() const {
  return FieldLines()("Name", Name)("CertedData", CertedData)("BirthYmd", BirthYmd);
}

Friend::Friend(const Json& root)
    : Idx(root["idx"].toInt()),
      UserKey(root["f_userkey"].toInt()),
      RelativeType(root["f_type"].toInt()),
      JoinType(root["join_type"].toInt()),
      NickName(root["nickname"].text()),
      GreetingMessage(root["greeting_msg"].text()),
      JoinDate(root["join_date"].date()),
      RegDate(root["regdate"].date()),
      ProfileImage(root["profile_img"].text()) {}

std::string Friend::ToString() const {
  return FieldLines()("Idx", Idx)("UserKey", UserKey)("RelativeType", RelativeType)("JoinType", JoinType)(
      "NickName", NickName)("GreetingMessage", GreetingMessage)("JoinDate", JoinDate)("RegDate", RegDate)(
      "ProfileImage", ProfileImage);
}

namespace {

// What cannot be read of a player's record must not keep the player out.
template <class Part>
void readPart(const Json& root, const char* key, std::optional<Part>& part) {
  try {
    if (const Json json = root[key]; json.isObject()) part.emplace(json);
  } catch (const data::JsonError& error) {
    TLog::Verbose(std::string(key) + " JSON Parse Error : " + error.what());
  }
}

}  // namespace

TLocalUser::TLocalUser(std::string info) : UserInfoRaw(std::move(info)) {
  if (TLog::isOn()) TLog::Verbose("TLocalUser info : " + web::masked(UserInfoRaw));
  const Json root = Json::parse(UserInfoRaw), user = root["user_info"];
  UserKey = user["userkey"].toInt();
  CountryCode = user["country_code"].text();
  NickName = user["nickname"].text();
  EmailCert = user["email_cert"].toInt();
  ProfileImage = user["profile_img"].text();
  GreetingMessage = user["greeting_msg"].text();
  JoinType = user["join_type"].toInt();
  JoinDate = user["join_date"].toLong();
  Quit = user["quit"].toInt();
  QuitDate = user["quit_date"].toLong();
  Blocked = user["blocked"].toInt();
  BlockedDate = user["blocked_date"].toLong();
  PolicyAgree = user["policy_agree"].toInt();
  PhoneCert = user["phone_cert"].toInt();
  RealName = user["realname"].text();
  BirthDay = user["birthday"].text();
  Devices = root["devices"].list<Device>();
  Services = root["services"].list<Service>();
  Games = root["games"].list<Game>();
  readPart(root, "grade", GameGrade);
  GameUserGradeInfos = root["user_grades"].list<GameUserGradeInfo>();
  readPart(root, "ad_information_policy", AdInformationPolicy);
  readPart(root, "pcc_info", PccInfo);
}

std::string TLocalUser::ToString() const {
  FieldLines lines;
  lines("UserKey", UserKey)("CountryCode", CountryCode)("NickName", NickName)("EmailCert", EmailCert)(
      "ProfileImage", ProfileImage)("GreetingMessage", GreetingMessage)("JoinType", JoinType)(
      "JoinDate", JoinDate)("Quit", Quit)("QuitDate", QuitDate)("Blocked", Blocked)(
      "BlockedDate", BlockedDate)("PolicyAgree", PolicyAgree)("PhoneCert", PhoneCert)("RealName", RealName)(
      "BirthDay", BirthDay);
  lines.section("Devices", Devices).section("Services", Services).section("Games", Games);
  lines.section("GameGrade", GameGrade).section("GameUserGradeInfos", GameUserGradeInfos);
  lines.section("AdInformationPolicy", AdInformationPolicy).section("PccInfo", PccInfo);
  return lines("UserInfoRaw", UserInfoRaw);
}

std::string CharacterInfo::ToJsonString() const {
  return writeJson({{"character_id", CharacterID},
                    {"server_id", ServerID},
                    {"name", Name},
                    {"job", Job},
                    {"level", Level},
                    {"extra_info", ExtraInfo}});
}

std::string CharacterInfo::ToString() const {
  return FieldLines()("CharacterID", CharacterID)("ServerID", ServerID)("Name", Name)("Job", Job)(
      "Level", Level)("ExtraInfo", ExtraInfo);
}

}  // namespace Tessly::User
