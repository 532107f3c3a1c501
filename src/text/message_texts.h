// The ready-made sentences of popups and lists: prices, what is missing, errors, mails, VIP grades, maps.
#pragma once

#include "data/records/kinds.h"
#include "data/records/mail_records.h"
#include "text/string_tables.h"

struct MissionInfo;
struct VipRewardsInfo;

class MessageTexts : public virtual StringTables {
 public:
  // --- prices. `type` is the Define::ITEM_TYPE of the currency.
  std::string GetPopupMessage(std::string_view popupStr, std::string_view innerStr) const;
  std::string GetPopupMessage(std::string_view popupStr, ItemKind type, int64_t sellValue) const;
  std::string GetWalletString(ItemKind type, int64_t sellValue) const;  // how much of it is still missing
  std::string GetLowWalletMessage(ItemKind type, bool isRizoduv = false) const;

  // --- errors
  std::string NetworkExceptionString(std::string_view resultString) const;
  std::string GetErrorString(std::string_view strKey, int32_t errorCode = -1) const;

  // --- what came
  USER_MAIL_DISP_INFO GetMailDispInfo(const USER_MAIL_INFO& mailInfo) const;
  // What others are told of a completed mission; "" when they are not told.
  std::string GetMissionMegaphoneStr(std::string_view nickName, const MissionInfo& info) const;

  // --- grades and names
  std::string GetVipBenefitDesc(const VipRewardsInfo& info, int32_t vipGrade) const;
  std::string GetStringMap(int32_t mapID) const;
  std::string GetStringPlayTypeTitle(PlayKind type) const;
  std::string GetStringPlayType(PlayKind type) const;
  std::string GetLadderGradeString(int32_t grade) const;
  std::string GetVeyGrade(int64_t vey) const;

  // --- texts that some stores ask for; "" where there are none
  static std::string GetChinaStipulation();
  static std::string GetChinaCenterUC();
};
