#include "platform/sdk/referral.h"

#include "platform/sdk/plugin.h"

namespace Tessly::Referral {

using namespace PrivateTessly;

namespace {
constexpr Plugin plugin{"ReferralPlugin"};
}

ReferralCode::ReferralCode(const Json& root)
    : Code(root["referral_code"].text()), URL(root["referral_url"].text()), RawData(root.write()) {}

std::string ReferralCode::ToString() const {
  return FieldLines()("Code", Code)("URL", URL)("RawData", RawData);
}

RegisterCodeInfo::RegisterCodeInfo(const Json& root)
    : CodeOwner(root["referral_code_owner"].text()), RawData(root.write()) {}

std::string RegisterCodeInfo::ToString() const {
  return FieldLines()("CodeOwner", CodeOwner)("RawData", RawData);
}

ReferralUserInfo::ReferralUserInfo(const Json& root)
    : IsValid(root["is_valid"].toBool()),
      IsCellPhoneVerified(root["is_cellPhone_verified"].toBool()),
      IsExchange(root["is_exchange"].toBool()),
      Type(root["type"].text()),
      UserKey(root["userkey"].text()),
      RawData(root.write()) {}

std::string ReferralUserInfo::ToString() const {
  return FieldLines()("IsValid", IsValid)("IsCellPhoneVerified", IsCellPhoneVerified)(
      "IsExchange", IsExchange)("Type", Type)("UserKey", UserKey)("RawData", RawData);
}

FriendsInfo::FriendsInfo(const Json& root)
    : IsExchange(root["is_exchange"].toBool()), UserKey(root["userkey"].text()), RawData(root.write()) {}

std::string FriendsInfo::ToString() const {
  return FieldLines()("IsExchange", IsExchange)("UserKey", UserKey)("RawData", RawData);
}

AccountDetail::AccountDetail(const Json& root)
    : PointType(root["point_type"].text()),
      LogType(root["log_type"].text()),
      UserKey(root["userkey"].text()),
      DetailType(root["detail_type"].text()),
      CreditAmount(root["credit_amount"].toInt()),
      Type(root["type"].text()),
      GameCode(root["game_code"].toInt()),
      Timestamp(root["timestamp"].text()),
      RawData(root.write()) {}

std::string AccountDetail::ToString() const {
  return FieldLines()("PointType", PointType)("LogType", LogType)("UserKey", UserKey)(
      "DetailType", DetailType)("CreditAmount", CreditAmount)("Type", Type)("GameCode", GameCode)(
      "Timestamp", Timestamp)("RawData", RawData);
}

CreditHistory::CreditHistory(const Json& root)
    : Total(root["total"].toInt()),
      AccountDetails(root["account_details"].list<AccountDetail>()),
      IsNext(root["is_next"].toBool()),
      IsPrev(root["is_prev"].toBool()),
      RawData(root.write()) {
  TLog::Verbose("CreditHistory : " + RawData);
}

std::string CreditHistory::ToString() const {
  return FieldLines()("Total", Total)
      .section("AccountDetails", AccountDetails)("IsNext", IsNext)("IsPrev", IsPrev)("RawData", RawData);
}

CreditInfo::CreditInfo(const Json& root)
    : Type(root["point_type"].text()), BalanceAmount(root["balance_amount"].toInt()), RawData(root.write()) {}

std::string CreditInfo::ToString() const {
  return FieldLines()("Type", Type)("BalanceAmount", BalanceAmount)("RawData", RawData);
}

PaycoUserInfo::PaycoUserInfo(const Json& root)
    : MemberKey(root["memberKey"].text()),
      MaskedMemberId(root["maskedMemberId"].text()),
      RestMileage(root["restMileage"].toLong()),
      AvailableMileage(root["availableMileage"].toLong()),
      UpdatedDate(root["updatedDate"].toLong()),
      RawData(root.write()) {}

std::string PaycoUserInfo::ToString() const {
  return FieldLines()("MemberKey", MemberKey)("MaskedMemberId", MaskedMemberId)("RestMileage", RestMileage)(
      "AvailableMileage", AvailableMileage)("UpdatedDate", UpdatedDate)("RawData", RawData);
}

PaycoPointInfo::PaycoPointInfo(const Json& root)
    : TradeId(root["trade_id"].text()),
      CreditBalance(root["credit_balance"].toLong()),
      PaycoPoint(root["payco_point"].toLong()),
      RawData(root.write()) {}

std::string PaycoPointInfo::ToString() const {
  return FieldLines()("TradeId", TradeId)("CreditBalance", CreditBalance)("PaycoPoint", PaycoPoint)("RawData",
                                                                                                    RawData);
}

void InviteFriend(bool isKRUser, Callback<> callback) {
  plugin.ask("InviteFriend", plain(callback), isKRUser);
}

void RequestCode(Callback<const std::optional<ReferralCode>&> callback) {
  plugin.ask("RequestCode", readingRecord(callback));
}

void RegisterCode(bool isKRUser, Text referralCode,
                  Callback<const std::optional<RegisterCodeInfo>&> callback) {
  plugin.ask("RegisterCode", readingRecord(callback), isKRUser, referralCode);
}

void RequestUserInfo(Callback<const std::optional<ReferralUserInfo>&> callback) {
  plugin.ask("RequestUserInfo", readingRecord(callback));
}

void RequestFriends(Callback<const std::vector<FriendsInfo>&> callback) {
  plugin.ask("RequestFriends", readingList(callback, "friends"));
}

void RequestCreditHistory(int32_t page, int32_t recordPerPage,
                          Callback<const std::optional<CreditHistory>&> callback) {
  plugin.ask("RequestCreditHistory", readingRecord(callback), page, recordPerPage);
}

void RequestCredit(Callback<const std::optional<CreditInfo>&> callback) {
  plugin.ask("RequestCredit", readingRecord(callback));
}

void ShowKRUserCertificationUI(Callback<> callback) {
  plugin.ask("ShowKRUserCertificationUI", plain(callback));
}

void ShowPaycoAgreeUI(Callback<> callback) { plugin.ask("ShowPaycoAgreeUI", plain(callback)); }

void ShowPaycoAgreeCancelUI(Callback<> callback) { plugin.ask("ShowPaycoAgreeCancelUI", plain(callback)); }

void RequestPaycoUserInfo(Callback<const std::vector<PaycoUserInfo>&> callback) {
  plugin.ask("RequestPaycoUserInfo", readingList(callback, "paycoMemberList"));
}

void RequestExchangePaycoPoint(Text paycoMemberKey, int32_t credit,
                               Callback<const std::optional<PaycoPointInfo>&> callback) {
  plugin.ask("RequestExchangePaycoPoint", readingRecord(callback), paycoMemberKey, credit);
}

void ShowExchangePaycoPointUI(Callback<> callback) {
  plugin.ask("ShowExchangePaycoPointUI", plain(callback));
}

}  // namespace Tessly::Referral
