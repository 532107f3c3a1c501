#include "data/tables/gacha_tables.h"

#include "core/time_window.h"
#include "data/records/playbox_records.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/tables/table_reading.h"

using data::by;

GachaTables::GachaTables()
    : _selectGachaInfoMap(by<&SELECT_GACHA_INFO::id>),
      _lstSelectGacha_Free("select_gacha_list_1"),
      _lstSelectGacha_Paid("select_gacha_list_2"),
      BoxGachaProbs(by<&BOX_GACHA_PROB::index>),
      _dicGachaMileageInfoMap(by<&GACHA_MILEAGE_INFO::gachaType>),
      _mapTicketDetail_SkillCard("Client/TicketDetail_SkillCard", by<&TICKET_DETAIL_INFO::index>),
      _ticketDetailSkillGachaList(by<&TICKET_DETAIL_SKILLGACHA_INFO::season>),
      _mapTicketDetail_Goods("Client/TicketDetail_Goods", by<&TICKET_DETAIL_INFO::index>),
      _mapTicketDetail_DiceDust("Client/TicketDetail_Dicedust", by<&GACHA_DETAIL_INFO::index>),
      _mapTicketDetail_Character(by<&TICKET_DETAIL_CHAR_INFO::index>),
      _mapGachaDetail_Character(by<&GACHA_DETAIL_CHAR_INFO::index>),
      _mapGachaDetail_SkillCard("Client/GachaDetail_SkillCard", by<&GACHA_DETAIL_INFO::index>),
      _mapGachaDetail_Goods("Client/GachaDetail_Goods", by<&GACHA_DETAIL_INFO::index>) {
  gachaShopDefaultTabs.afterReading([](auto& tabs) {
    std::ranges::stable_sort(tabs, std::greater(),
                             [](const GachaShopDefaultTab& tab) { return *tab.startTime; });
  });
}

GachaTables::~GachaTables() = default;

const SELECT_GACHA_RESET_INFO* GachaTables::GetSelectGachaResetInfo() const {
  return data::firstWhere(_lstSelectGachaReset, [](const SELECT_GACHA_RESET_INFO& row) {
    const TimeWindow period{data::clockDate(row.startDate), data::clockDate(row.endDate)};
    return period.isOpen(TimeWindow::withoutStartAndEnd);
  });
}

bool GachaTables::IsGachaTicketImprovement(int32_t mallIndex, int32_t gachaId) const {
  return std::ranges::any_of(_lstGachaTicketImprovement, [&](const GACHA_TICKET_IMPROVEMENT_INFO& row) {
    return row.mallIndex == mallIndex && row.onceGachaId == gachaId;
  });
}

std::vector<const GACHA_MILEAGE_INFO*> GachaTables::GetGachaMileageList(int32_t gachaType,
                                                                        int32_t group) const {
  return data::allWhere(_dicGachaMileageInfoMap.find(gachaType),
                        [&](const GACHA_MILEAGE_INFO& row) { return row.group == group; });
}

int32_t GachaTables::_gachaShopDefaultTab() const {
  const int64_t now = ::now();
  const auto* tab = data::firstWhere(gachaShopDefaultTabs,
                                     [&](const GachaShopDefaultTab& row) { return row.startTime < now; });
  return tab ? tab->tabType : 0;
}

const MYCARD_PACK* GachaTables::GetCurrentMyCardPack() const {
  const MYCARD_PACK* current = nullptr;
  for (const MYCARD_PACK& pack : _mycardPackList)
    if (pack.endtime > now() && (!current || *pack.endtime < *current->endtime)) current = &pack;
  return current;
}

bool GachaTables::HasNewCardInMyCardPack(int32_t mycardPackID) const {
  return std::ranges::any_of(_mycardPackInfoMap.find(mycardPackID), [&](const MYCARD_PACK_INFO& card) {
    return std::ranges::find(_mycardPackInfoNewList, card.skillcardId, &MYCARD_PACK_NEW_INFO::skillcardId) !=
           _mycardPackInfoNewList.end();
  });
}

void GachaTables::LoadPlayBoxInfo(const std::array<int64_t, 4>& config,
                                  std::span<const ITEM_PLAYBOX_INFO> boxes,
                                  std::span<const ITEM_PLAYBOX_KEY_PRICE_INFO> keyPrices) {
  playBoxConfigDic = config;
  playBoxInfoList.assign(boxes.begin(), boxes.end());
  playBoxKeyPriceInfoList.assign(keyPrices.begin(), keyPrices.end());
}
