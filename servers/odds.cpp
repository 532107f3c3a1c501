// The web service that publishes the chances.
#include "servers/odds.h"

#include "data/records/define.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "servers/servers.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;

boost::json::array listed(const std::vector<Prize>& prizes, const char* idName = "itemInfoID") {
  boost::json::array list;
  for (const Prize& prize : prizes) list.push_back({{idName, prize.id}, {"probValue", prize.weight}});
  return list;
}

boost::json::array listedByGrade(const std::vector<Prize>& prizes) {
  boost::json::array list;
  for (const Prize& prize : prizes) {
    boost::json::array weights(Define::CHARACTER_GRADE_TYPE::CHARACTER_GRADE_TYPE_MAX, 0);
    weights.at(prize.grade) = prize.weight;
    list.push_back({{"itemInfoID", prize.id}, {"probArray", weights}});
  }
  return list;
}

// `draws` names a list for each item that is drawn, by its place.
WebReply published(boost::json::object draws, boost::json::object lists) {
  return success({{"lstCountProbInfo", draws}, {"lstItemProbablityInfo", lists}});
}

// Dust is asked for by the table that its product draws from now, everything else by the product.
const WebAnswer ofDraw("/misc/MiscGetItemProbabilityInfo", [](const WebRequest& request) {
  const auto mall = int32_t(request.number("itemType")), id = int32_t(request.number("itemTypeID"));
  boost::json::object draws, lists;
  if (mall == GACHA_MALL_INDEX_DICE_DUST) {
    draws["0"] = listed(prizesOf(mall, id));
    lists[std::to_string(id)] = listed(dustAmounts(), "itemCount");
    return published(draws, lists);
  }
  const GACHA_MALL_INFO* product = tables().GetGachaMallInfo(mall, id);
  if (!product) return published(draws, lists);
  for (const int32_t table : tablesOf(mall, *product)) {
    const std::vector<Prize> prizes = prizesOf(mall, table);
    draws[std::to_string(draws.size())] = table;
    lists[std::to_string(table)] =
        mall == GACHA_MALL_INDEX_CHARACTER ? listedByGrade(prizes) : listed(prizes);
  }
  return published(draws, lists);
});

const OnOdds inTickets{[](int32_t itemType, int32_t id, std::vector<Prize>& prizes) {
  if (itemType == ITEM::ITEM_TYPE_SKILLCARD_TICKET || itemType == ITEM::ITEM_TYPE_GOODS_TICKET ||
      itemType == ITEM::ITEM_TYPE_CHARACTER_TICKET)
    prizes = prizesOfTicket(itemType, id);
}};

boost::json::array listOfTicket(int32_t type, int32_t id) {
  std::vector<Prize> prizes;
  OnOdds::tell(type, id, prizes);
  if (type == ITEM::ITEM_TYPE_CHARACTER || type == ITEM::ITEM_TYPE_CHARACTER_TICKET)
    return listedByGrade(prizes);
  if (type == ITEM::ITEM_TYPE_SKILLENCHANT_TICKET || type == ITEM::ITEM_TYPE_GOODS_TRANSCEND_CHANGE_TICKET)
    return listed(prizes, "abilityId");
  if (type != ITEM::ITEM_TYPE_LANDMARK) return listed(prizes);
  boost::json::array list;
  for (const Prize& prize : prizes) {
    const int32_t kind = prize.id > 0 ? ITEM::ITEM_TYPE_LANDMARK : ITEM::ITEM_TYPE_LANDMARK_EXP;
    list.push_back({{"itemType", kind}, {"itemInfoID", prize.id}, {"probValue", prize.weight}});
  }
  return list;
}

const WebAnswer ofTicket("/misc/MiscGetTicketItemProbabilityInfo", [](const WebRequest& request) {
  const auto id = int32_t(request.number("itemTypeID"));
  boost::json::object draws, lists;
  draws["0"] = id;
  lists[std::to_string(id)] = listOfTicket(int32_t(request.number("itemType")), id);
  return published(draws, lists);
});

}  // namespace
}  // namespace servers
