// Draws: their sounds, tickets, what they can yield, mileage; card packs that players put together; play
// boxes.
#pragma once

#include "data/tables/table.h"

struct BOX_GACHA_PROB;
struct BUY_TICKET_INFO;
struct ChannelTicketDisplayInfo;
struct CharacterGachaSoundFirst;
struct CharacterGachaSoundSecond;
struct ChracterGachaInfo;
struct GACHA_DETAIL_CHAR_INFO;
struct GACHA_DETAIL_INFO;
struct GACHA_MILEAGE_INFO;
struct GACHA_TICKET_IMPROVEMENT_INFO;
struct GACHA_TICKET_INFO;
struct GPGACHA_INFO;
struct GachaShopDefaultTab;
struct ITEM_PLAYBOX_INFO;
struct ITEM_PLAYBOX_KEY_PRICE_INFO;
struct ListedIdRow;
struct MYCARD_PACK;
struct MYCARD_PACK_INFO;
struct MYCARD_PACK_NEW_INFO;
struct PLAYBOX_REWARD;
struct SELECT_GACHA_INFO;
struct SELECT_GACHA_RESET_INFO;
struct SkillGachaSoundFirst;
struct SkillGachaSoundSecond;
struct TICKET_DETAIL_CHAR_INFO;
struct TICKET_DETAIL_INFO;
struct TICKET_DETAIL_SKILLGACHA_INFO;

class GachaTables {
 public:
  const SELECT_GACHA_RESET_INFO* GetSelectGachaResetInfo() const;  // the period that runs now
  bool IsGachaTicketImprovement(int32_t mallIndex, int32_t gachaId) const;
  std::vector<const GACHA_MILEAGE_INFO*> GetGachaMileageList(int32_t gachaType, int32_t group) const;
  int32_t _gachaShopDefaultTab() const;                          // with which the shop of draws opens
  static int32_t GetGoodsGachaProductId(int32_t) { return -1; }  // equipment is not drawn by product

  const MYCARD_PACK* GetCurrentMyCardPack() const;  // the one that ends next
  bool HasNewCardInMyCardPack(int32_t mycardPackID) const;

  // Takes what P_GC_PLAYBOX_DATA brings.
  void LoadPlayBoxInfo(const std::array<int64_t, 4>& config, std::span<const ITEM_PLAYBOX_INFO> boxes,
                       std::span<const ITEM_PLAYBOX_KEY_PRICE_INFO> keyPrices);

  // --- looks and sounds of a result
  data::TableList<ChracterGachaInfo> _characterGachaList;
  data::TableList<CharacterGachaSoundFirst> _characterGachaSoundFirst;
  data::TableList<CharacterGachaSoundSecond> _characterGachaSoundSecond;
  data::TableList<SkillGachaSoundFirst> _skillGachaSoundFirst;
  data::TableList<SkillGachaSoundSecond> _skillGachaSoundSecond;

  // --- select draws, box draws, mileage, and how the shop of draws opens
  data::TableMap<SELECT_GACHA_INFO> _selectGachaInfoMap;
  data::TableList<ListedIdRow> _lstSelectGacha_Free;
  data::TableList<ListedIdRow> _lstSelectGacha_Paid;
  data::TableList<SELECT_GACHA_RESET_INFO> _lstSelectGachaReset;
  data::TableMap<BOX_GACHA_PROB> BoxGachaProbs;
  data::TableList<GPGACHA_INFO> _listGPGachaInfo;
  data::TableList<GACHA_TICKET_IMPROVEMENT_INFO> _lstGachaTicketImprovement;
  data::TableGroups<GACHA_MILEAGE_INFO> _dicGachaMileageInfoMap;  // by gachaType
  data::TableList<GachaShopDefaultTab> gachaShopDefaultTabs;      // the latest first

  // --- tickets, and what tickets and draws can yield
  data::TableList<GACHA_TICKET_INFO> _lstGachaTicketInfo;
  data::TableMap<TICKET_DETAIL_INFO> _mapTicketDetail_SkillCard;
  data::TableMap<TICKET_DETAIL_SKILLGACHA_INFO> _ticketDetailSkillGachaList;  // by season
  data::TableMap<TICKET_DETAIL_INFO> _mapTicketDetail_Goods;
  data::TableMap<GACHA_DETAIL_INFO> _mapTicketDetail_DiceDust;
  data::TableMap<TICKET_DETAIL_CHAR_INFO> _mapTicketDetail_Character;
  data::TableMap<GACHA_DETAIL_CHAR_INFO> _mapGachaDetail_Character;
  data::TableMap<GACHA_DETAIL_INFO> _mapGachaDetail_SkillCard;
  data::TableMap<GACHA_DETAIL_INFO> _mapGachaDetail_Goods;
  data::TableList<BUY_TICKET_INFO> _buyTicketInfoList;  // products of which the purchases are counted
  data::TableList<ChannelTicketDisplayInfo> _channelTicketDisplayInfoList;

  // --- packs of skill cards that players put together
  data::TableList<MYCARD_PACK> _mycardPackList;
  data::TableFamily<MYCARD_PACK_INFO> _mycardPackInfoMap;  // by pack
  data::TableList<MYCARD_PACK_NEW_INFO> _mycardPackInfoNewList;

  // --- play boxes; all but the shown rewards comes from the server
  data::TableList<PLAYBOX_REWARD> _playBoxRewardList;
  std::array<int64_t, 4> playBoxConfigDic{};  // by PLAYBOX_CONFIG_KEY
  std::vector<ITEM_PLAYBOX_INFO> playBoxInfoList;
  std::vector<ITEM_PLAYBOX_KEY_PRICE_INFO> playBoxKeyPriceInfoList;

 protected:
  GachaTables();
  ~GachaTables();
};
