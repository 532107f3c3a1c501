// Draws: how they look and sound, what they can yield, their tickets and mileage.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct ChracterGachaInfo {
  static constexpr data::Table table{20, "Client/Character_Gacha"};
  std::array<int32_t, 5> gachaTypeRatio{};
  void fields(auto&& f) { FIELDS(gachaTypeRatio); }
};

struct CharacterGachaSoundFirst {
  static constexpr data::Table table{84, "Client/C_Gacha_Sound_First"};
  int32_t grade = 0;
  int32_t ratio = 0;
  data::Text<64> soundName;
  std::array<int32_t, 3> tone{};
  void fields(auto&& f) { FIELDS(grade, ratio, soundName, tone); }
};

struct CharacterGachaSoundSecond {
  static constexpr data::Table table{196, "Client/C_Gacha_Sound_Second"};
  int32_t characterInfoId = 0;
  std::array<data::Text<64>, 3> toneSoundName;
  void fields(auto&& f) { FIELDS(characterInfoId, toneSoundName); }
};

struct SkillGachaSoundFirst {
  static constexpr data::Table table{80, "Client/S_Gacha_Sound_First"};
  int32_t grade = 0;
  int32_t ratio = 0;
  data::Text<64> soundName;
  std::array<int32_t, 2> skillSoundTone{};
  void fields(auto&& f) { FIELDS(grade, ratio, soundName, skillSoundTone); }
};

struct SkillGachaSoundSecond {
  static constexpr data::Table table{132, "Client/S_Gacha_Sound_Second"};
  int32_t skillType = 0;
  std::array<data::Text<64>, 2> toneSoundName;
  void fields(auto&& f) { FIELDS(skillType, toneSoundName); }
};

// What a ticket or a draw can yield.
struct TICKET_DETAIL_INFO {
  static constexpr data::Table table{520, "Client/TicketDetail_SkillCard", "Client/TicketDetail_Goods"};
  int32_t index = -1;
  data::IntList<512> lstTicketContainsID;
  int32_t rareRank = -1;
  void fields(auto&& f) { FIELDS(index, lstTicketContainsID, rareRank); }
};

struct GACHA_DETAIL_INFO : TICKET_DETAIL_INFO {
  static constexpr data::Table table{516, "Client/GachaDetail_SkillCard", "Client/GachaDetail_Goods",
                                     "Client/TicketDetail_Dicedust"};
  void fields(auto&& f) { FIELDS(index, lstTicketContainsID); }
};

struct TICKET_DETAIL_CHAR_INFO : TICKET_DETAIL_INFO {
  static constexpr data::Table table{1032, "Client/TicketDetail_Character"};
  data::IntList<512> lstCharGrades;
  void fields(auto&& f) { FIELDS(index, lstTicketContainsID, lstCharGrades, rareRank); }
};

struct GACHA_DETAIL_CHAR_INFO : TICKET_DETAIL_CHAR_INFO {
  static constexpr data::Table table{1028, "Client/GachaDetail_Character"};
  void fields(auto&& f) { FIELDS(index, lstTicketContainsID, lstCharGrades); }
};

// Cards that a season's draw leaves out.
struct TICKET_DETAIL_SKILLGACHA_INFO {
  static constexpr data::Table table{516, "Client/TicketDetail_SkillGacha"};
  int32_t season = 0;
  data::IntList<512> lstSeasonBanList;
  void fields(auto&& f) { FIELDS(season, lstSeasonBanList); }
};

struct SELECT_GACHA_INFO {
  static constexpr data::Table table{240, "select_gacha_info"};
  int32_t id = 0;
  int32_t iap_id = 0;
  data::Text<32> btnType;
  data::Text<32> btnString;
  data::Text<32> btnBottomString;
  data::Text<32> resetDate;
  int32_t isUse = 0;
  int32_t useCount = 0;
  data::Text<32> saleNameStr;
  data::Text<32> mailNameStr;
  data::Text<32> mailDescStr;
  void fields(auto&& f) {
    FIELDS(id, iap_id, btnType, btnString, btnBottomString, resetDate, isUse, useCount, saleNameStr,
           mailNameStr, mailDescStr);
  }
};

struct SELECT_GACHA_RESET_INFO {
  static constexpr data::Table table{132, "select_gacha_reset_info"};
  int32_t id = 0;
  data::Text<32> startDate;
  data::Text<32> endDate;
  data::Text<32> saleStartDate;
  data::Text<32> saleEndDate;
  void fields(auto&& f) { FIELDS(id, startDate, endDate, saleStartDate, saleEndDate); }
};

struct GACHA_TICKET_INFO {
  static constexpr data::Table table{364, "GachaTicket"};
  int32_t ticketID = 0;
  int32_t gachaType = 0;
  int32_t gachaID = 0;
  data::Text<128> displayResource;
  data::Text<128> mail_displayResource;
  data::Text<32> nameStringIndex;
  data::Text<32> mail_nameStringIndex;
  data::Text<32> descStringIndex;
  void fields(auto&& f) {
    FIELDS(ticketID, gachaType, gachaID, displayResource, mail_displayResource, nameStringIndex,
           mail_nameStringIndex, descStringIndex);
  }
};

struct GACHA_MILEAGE_INFO {
  static constexpr data::Table table{92, "GachaMileage"};
  int32_t gachaType = 0;
  int32_t group = 0;
  int32_t need_mileage = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) { FIELDS(gachaType, group, need_mileage, rewardItem); }
};

struct GPGACHA_INFO {
  static constexpr data::Table table{172, "GP_gacha_info"};
  int32_t _id = 0;
  int32_t _collectCount = 0;
  int32_t _prob = 0;
  REWARD_ITEM_INFO _rewardInfo;
  data::Text<64> _resource;
  int64_t _sellValue = 0;
  int32_t _limitBuyCount = 0;
  int32_t _resetDay = 0;
  void fields(auto&& f) {
    FIELDS(_id, _collectCount, _prob, _rewardInfo, _resource, _sellValue, _limitBuyCount, _resetDay);
  }
};

// Single draws for which so many tickets buy the draw of a pack.
struct GACHA_TICKET_IMPROVEMENT_INFO {
  static constexpr int32_t ticketsOfAPack = 10;
  static constexpr data::Table table{12, "GachaTicketImprovement"};
  int32_t mallIndex = 0;
  int32_t onceGachaId = 0;
  int32_t packGachaId = 0;
  void fields(auto&& f) { FIELDS(mallIndex, onceGachaId, packGachaId); }
};

struct BOX_GACHA_PROB {
  static constexpr data::Table table{88, "box_gacha_prob"};
  int32_t index = 0;
  int32_t prob = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(index, prob, rewardItemInfo); }
};

// One possible reward of a play box.
struct PLAYBOX_REWARD {
  static constexpr data::Table table{20, "Client/playboxreward"};
  int32_t boxID = 0;
  int32_t reward_ItemType = 0;
  int32_t reward_iteminfoID = 0;
  int64_t reward_itemValue = 0;
  void fields(auto&& f) { FIELDS(boxID, reward_ItemType, reward_iteminfoID, reward_itemValue); }
};
