// Inviting friends for credit, and exchanging that credit for points of an outside service.
#pragma once

#include "platform/sdk/result.h"

namespace Tessly::Referral {

struct ReferralCode {
  explicit ReferralCode(const Json& root);
  std::string ToString() const;

  std::string Code, URL, RawData;
};

struct RegisterCodeInfo {
  explicit RegisterCodeInfo(const Json& root);
  std::string ToString() const;

  std::string CodeOwner, RawData;
};

struct ReferralUserInfo {
  explicit ReferralUserInfo(const Json& root);
  std::string ToString() const;

  bool IsValid, IsCellPhoneVerified, IsExchange;
  std::string Type, UserKey, RawData;
};

struct FriendsInfo {
  explicit FriendsInfo(const Json& root);
  std::string ToString() const;

  bool IsExchange;
  std::string UserKey, RawData;
};

struct AccountDetail {
  explicit AccountDetail(const Json& root);
  std::string ToString() const;

  std::string PointType, LogType, UserKey, DetailType;
  int32_t CreditAmount;
  std::string Type;
  int32_t GameCode;
  std::string Timestamp, RawData;
};

struct CreditHistory {
  explicit CreditHistory(const Json& root);
  std::string ToString() const;

  int32_t Total;
  std::vector<AccountDetail> AccountDetails;
  bool IsNext, IsPrev;
  std::string RawData;
};

struct CreditInfo {
  explicit CreditInfo(const Json& root);
  std::string ToString() const;

  std::string Type;
  int32_t BalanceAmount;
  std::string RawData;
};

struct PaycoUserInfo {
  explicit PaycoUserInfo(const Json& root);
  std::string ToString() const;

  std::string MemberKey, MaskedMemberId;
  int64_t RestMileage, AvailableMileage, UpdatedDate;
  std::string RawData;
};

struct PaycoPointInfo {
  explicit PaycoPointInfo(const Json& root);
  std::string ToString() const;

  std::string TradeId;
  int64_t CreditBalance, PaycoPoint;
  std::string RawData;
};

using Text = const std::string&;

void InviteFriend(bool isKRUser, Callback<> callback);
void RequestCode(Callback<const std::optional<ReferralCode>&> callback);
void RegisterCode(bool isKRUser, Text referralCode,
                  Callback<const std::optional<RegisterCodeInfo>&> callback);
void RequestUserInfo(Callback<const std::optional<ReferralUserInfo>&> callback);
void RequestFriends(Callback<const std::vector<FriendsInfo>&> callback);
void RequestCreditHistory(int32_t page, int32_t recordPerPage,
                          Callback<const std::optional<CreditHistory>&> callback);
void RequestCredit(Callback<const std::optional<CreditInfo>&> callback);
void ShowKRUserCertificationUI(Callback<> callback);
void ShowPaycoAgreeUI(Callback<> callback);
void ShowPaycoAgreeCancelUI(Callback<> callback);
void RequestPaycoUserInfo(Callback<const std::vector<PaycoUserInfo>&> callback);
void RequestExchangePaycoPoint(Text paycoMemberKey, int32_t credit,
                               Callback<const std::optional<PaycoPointInfo>&> callback);
void ShowExchangePaycoPointUI(Callback<> callback);

}  // namespace Tessly::Referral
