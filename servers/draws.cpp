#include "servers/draws.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/gacha.h"
#include "net/messages/login.h"
#include "net/messages/membership.h"
#include "servers/malls.h"
#include "servers/missions.h"
#include "servers/pages.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {

namespace {

using enum PACKET_ERROR_CODE::Type;
using ITEM = Define::ITEM_TYPE;
using SelectState = Define::SELECT_GACHA_STATE;
constexpr int32_t gachaMall = Define::MALL_TYPE::MALL_TYPE_GACHA;
constexpr int32_t rareCardLevel = 5, rareGoodsGrade = 4;

// A prize is half as likely as one that is a step worse.
int32_t weightAt(int32_t step) { return 1024 >> std::clamp(step, 0, 10); }

Prize cardPrize(int32_t id) { return {id, 0, weightAt(tables().GetItemInfo<ITEM_SKILLCARD>(id)->level)}; }
int32_t rareOrNone(int32_t card) {
  return tables().GetItemInfo<ITEM_SKILLCARD>(card)->level >= rareCardLevel ? card : 0;
}

std::vector<Prize> drawn(Player& player, int32_t mallIndex, const GACHA_MALL_INFO& product,
                         int32_t buyCount = 0) {
  std::vector<Prize> prizes;
  for (const int32_t table : tablesOf(mallIndex, product, buyCount))
    prizes.push_back(drawFrom(prizesOf(mallIndex, table), player.chance));
  return prizes;
}

bool hasRoom(Player& player, int32_t mallIndex, int64_t count) {
  const Belongings& owned = player.state<Belongings>();
  const USER_INVENTORY_COUNT& room = player.inventoryCount;
  if (mallIndex == GACHA_MALL_INDEX_CHARACTER)
    return std::ssize(owned.characters) + count <= room.max_character;
  if (mallIndex == GACHA_MALL_INDEX_SKILLCARD)
    return std::ssize(owned.skillCards) + count <= room.max_skillcard;
  return mallIndex != GACHA_MALL_INDEX_GOODS || std::ssize(owned.goods) + count <= room.max_goods;
}

// --- imprint materials: the same ones are told as one count

void giveImprints(Player& player, int32_t itemType, std::span<const Prize> prizes,
                  std::span<USER_ITEM_OTHER> told) {
  std::map<int32_t, int64_t> counts;
  for (const Prize& prize : prizes) ++counts[prize.id];
  size_t place = 0;
  for (const auto [id, count] : counts) {
    grant(player, itemType, count, id);
    told[place++] = countedItem(player, itemType, id);
  }
}

// --- buying

const GACHA_MALL_INFO* productAsked(int32_t mallIndex, const P_CG_BUY_GACHA_MALL& request) {
  if (request.ticketCnt != GACHA_TICKET_IMPROVEMENT_INFO::ticketsOfAPack)
    return tables().GetGachaMallInfo(mallIndex, request.productID);
  for (const GACHA_TICKET_IMPROVEMENT_INFO& row : tables()._lstGachaTicketImprovement)
    if (row.mallIndex == mallIndex && row.onceGachaId == request.productID && request.ticketID > 0)
      return tables().GetGachaMallInfo(mallIndex, row.packGachaId);
  return nullptr;
}

// Where a product has a bonus for the third purchase, say, each third one brings it: the count begins anew.
void countDraw(Player& player, const MALL_INFO& entry) {
  int32_t& count = countPurchase(player, entry).buyCount;
  for (const PRODUCT_BONUS_INFO& bonus : player.servers.state<Catalogue>().bonuses)
    if (bonus.productType == Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL &&
        bonus.productIndex == entry.mallIndex && bonus.productID == entry.productID &&
        bonus.buyCount == count && runs(player, bonus)) {
      mail(player, bonus.bonusReward[0]);
      count = 0;
    }
}

bool payFor(Player& player, const MALL_INFO& entry, const GACHA_MALL_INFO& product,
            const P_CG_BUY_GACHA_MALL& request) {
  if (vipOf(player).grade < product.vipGrade) return false;
  if (request.ticketID > 0) {
    int32_t& held = player.state<DrawRecords>().ticket(entry.mallIndex, entry.productID).ticketCount;
    const int32_t wanted = std::max(request.ticketCnt, 1);
    if (held < wanted) return false;
    held -= wanted;
    return true;
  }
  const int64_t price = product.GetBuyValue(timesBought(player, entry));
  if (isSoldOut(player, entry) || !pay(player, product.priceItemType, price)) return false;
  countDraw(player, entry);
  return true;
}

void addBonuses(Player& player, int32_t mallIndex, const GACHA_MALL_INFO& product) {
  const int64_t most = setting(GLOBAL_DATA::MAX_WALLET_MILEAGE_POINT);
  int64_t& luxury = player.wallet.mileage_value;
  if (luxury < most) luxury = std::min(luxury + product.bonusLuckyPoint, most);
  const auto steps = tables().GetGachaMileageList(mallIndex, product.group);
  int32_t& points = player.state<DrawRecords>().mileage(mallIndex, product.group).mileagePoint;
  if (!steps.empty()) points = std::min(points + product.bonusMileage, steps.back()->need_mileage);
}

const Answer buy{[](Player& player, const P_CG_BUY_GACHA_MALL& request) {
  const MALL_INFO* entry = onSale(player, gachaMall, request.mallSeq, request.productID);
  const GACHA_MALL_INFO* product = entry ? productAsked(entry->mallIndex, request) : nullptr;
  if (!product || !hasRoom(player, entry->mallIndex, product->gachaValue))
    return player.refuse(ERROR_BUY_GACHA_MALL);
  const int32_t mall = entry->mallIndex, boughtBefore = timesBought(player, *entry);
  if (!payFor(player, *entry, *product, request)) return player.refuse(ERROR_BUY_GACHA_MALL);
  addBonuses(player, mall, *product);

  const std::vector<Prize> prizes = drawn(player, mall, *product, boughtBefore);
  const auto send = [&](auto& reply) {
    reply.mallSeq = entry->seq;
    reply.productID = entry->productID;
    reply.walletInfo = player.wallet;
    reply.userMallInfo = purchasesOf(player, *entry);
    if constexpr (requires { reply.gachaTicketInfo; }) {
      reply.gachaTicketInfo = player.state<DrawRecords>().ticket(mall, entry->productID);
      reply.gachaMileageInfo = player.state<DrawRecords>().mileage(mall, product->group);
    }
    player.send(reply);
  };
  if (mall == GACHA_MALL_INDEX_CHARACTER) {
    P_GC_BUY_GACHA_MALL_CHARACTER reply;
    addDrawn(player, prizes, reply.userItemInfo);
    send(reply);
  } else if (mall == GACHA_MALL_INDEX_SKILLCARD) {
    P_GC_BUY_GACHA_MALL_SKILLCARD reply;
    addDrawn(player, prizes, reply.userItemInfo, reply.rareItemState);
    send(reply);
  } else if (mall == GACHA_MALL_INDEX_GOODS) {
    P_GC_BUY_GACHA_MALL_GOODS reply;
    addDrawn(player, prizes, reply.userItemInfo, reply.minRateGoodsId, reply.lowestGoodsId);
    send(reply);
  } else if (mall == GACHA_MALL_INDEX_DICE_DUST) {
    P_GC_BUY_GACHA_MALL_OTHER reply;
    int64_t amount = 0;
    for (int32_t draw = 0; draw < product->gachaValue; ++draw)
      amount += drawFrom(dustAmounts(), player.chance).id;
    grant(player, ITEM::ITEM_TYPE_DICE_DUST, amount, prizes[0].id);
    reply.userItemInfo = countedItem(player, ITEM::ITEM_TYPE_DICE_DUST, prizes[0].id);
    send(reply);
    countMission(player, Define::MISSION_LOG_TYPE::MLT_GACHAMALL_DICE_ID_RUN);
  } else {
    P_GC_BUY_GACHA_MALL_IMPRINT reply;
    const int32_t type = mall == GACHA_MALL_INDEX_IMPRINT_SKILLCARD ? ITEM::ITEM_TYPE_SKILLCARD_IMPRINT
                                                                    : ITEM::ITEM_TYPE_GOODS_IMPRINT;
    giveImprints(player, type, prizes, reply.userItemInfo);
    send(reply);
  }
}};

// A few times a day, as their grade says, VIPs draw the mall's product that is marked for them.
const Answer drawFree{[](Player& player, const P_CG_USE_VIP_PRIVILEGE& request) {
  const int32_t mall = request.vipPrivilegeType;
  USER_PRIVILEGE_INFO& privilege = player.privilege;
  if (mall < GACHA_MALL_INDEX_CHARACTER || mall > GACHA_MALL_INDEX_GOODS)
    return player.refuse(ERROR_USE_VIP_PRIVILEGE);
  player.servers.clock.renew(privilege.vip_privilege_limittime, privilege.vip_privilege);
  const auto* product =
      data::firstWhere(tables()._gachaMallMap.find(mall), [](auto& row) { return *row.isVipUI > 0; });
  if (!product || privilege.vip_privilege[mall] >= vipOf(player).vipPrivilege[mall].count ||
      !hasRoom(player, mall, product->gachaValue))
    return player.refuse(ERROR_USE_VIP_PRIVILEGE);
  ++privilege.vip_privilege[mall];

  P_GC_USE_VIP_PRIVILEGE reply;
  reply.vipPrivilegeType = mall;
  reply.privilegeInfo = privilege;
  const std::vector<Prize> prizes = drawn(player, mall, *product);
  if (mall == GACHA_MALL_INDEX_CHARACTER) addDrawn(player, prizes, reply.userItemInfo_Character);
  if (mall == GACHA_MALL_INDEX_SKILLCARD)
    addDrawn(player, prizes, reply.userItemInfo_Skill, reply.rareItemState);
  if (mall == GACHA_MALL_INDEX_GOODS)
    addDrawn(player, prizes, reply.userItemInfo_goods, reply.minRateGoodsId, reply.lowestGoodsId);
  player.send(reply);
}};

// A mall's second group of products ends after a week. What costs gold can be bought five times,
// except for dust.
const OnListing terms{[](Servers& servers, MALL_INFO& entry) {
  if (entry.mallType != gachaMall) return;
  const auto* row = tables().GetGachaMallInfo(entry.mallIndex, entry.productID);
  if (!row) return;
  const GACHA_MALL_INFO& product = *row;
  const bool isOfImprints = entry.mallIndex >= GACHA_MALL_INDEX_IMPRINT_SKILLCARD;
  if (isOfImprints) entry.displayOrder += 100;  // they are listed after the draws of cards and equipment
  if (product.group == 2) entry.endDate = servers.clock.today() + week;
  if (product.priceItemType == ITEM::ITEM_TYPE_GOLD && entry.mallIndex != GACHA_MALL_INDEX_DICE_DUST)
    entry.buyLimit = 5;
}};

// --- tickets and mileage

const Answer ticketPage{[](Player& player, const P_CG_REFRESH_GACHA_TICKET_INFO_LIST& request) {
  sendPage(player, &P_GC_REFRESH_GACHA_TICKET_INFO_LIST::productList, player.state<DrawRecords>().tickets,
           request.reqPageNum);
}};
const Answer mileagePage{[](Player& player, const P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST& request) {
  sendPage(player, &P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST::productList, player.state<DrawRecords>().mileages,
           request.reqPageNum);
}};

const Answer claim{[](Player& player, const P_CG_REWARD_GACHA_MILEAGE& request) {
  USER_GACHA_MILEAGE_INFO& held = player.state<DrawRecords>().mileage(request.gachaType, request.gachaGroup);
  const auto steps = tables().GetGachaMileageList(request.gachaType, request.gachaGroup);
  const auto step = std::ranges::find(steps, request.selectPoint, &GACHA_MILEAGE_INFO::need_mileage);
  if (step == steps.end() || held.mileagePoint < request.selectPoint)
    return player.refuse(ERROR_REWARD_GACHA_MILEAGE);
  held.mileagePoint -= request.selectPoint;
  mail(player, (*step)->rewardItem);
  P_GC_REWARD_GACHA_MILEAGE reply;
  reply.gachaMileageInfo = held;
  player.send(reply);
}};

// --- the select draw: a set of cards is dealt, and taken as a whole

const SELECT_GACHA_INFO& rowOf(const USER_SELECT_GACHA_INFO& select) {
  return *tables()._selectGachaInfoMap.find(select.selectGachaState + 1);
}

template <class Reply>
void tellSelect(Player& player) {
  Reply reply;
  reply._gachaInfo = player.state<DrawRecords>().select;
  player.send(reply);
}

const OnUserInfo tell{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  login.userSelectGachaInfo = player.state<DrawRecords>().select;
}};
const Answer update{[](Player& player, const P_CG_UPDATE_SELECT_GACHA_INFO&) {
  tellSelect<P_GC_UPDATE_SELECT_GACHA_INFO>(player);
}};
const Answer refresh{
    [](Player& player, const P_CG_REFRESH_SELECT_GACHA&) { tellSelect<P_GC_REFRESH_SELECT_GACHA>(player); }};

const Answer deal{[](Player& player, const P_CG_RUN_SELECT_GACHA&) {
  USER_SELECT_GACHA_INFO& select = player.state<DrawRecords>().select;
  if (select.selectGachaState == SelectState::END) return player.refuse(ERROR_SELECT_GACHA_END);
  const bool isFree = select.selectGachaState == SelectState::FREE_POSSIBLE;
  const VIP_INFO& vip = vipOf(player);
  const int32_t deals = rowOf(select).useCount +
                        std::max(isFree ? vip.addFreeSelectGachaCount : vip.addPaidSelectGachaCount, 0);
  if (select.currentCount >= deals)
    return player.refuse(isFree ? ERROR_SELECT_GACHA_FREE_COUNT_OVER : ERROR_SELECT_GACHA_PAID_COUNT_OVER);
  ++select.currentCount;
  std::vector<Prize> prizes;
  for (const ListedIdRow& row : isFree ? tables()._lstSelectGacha_Free : tables()._lstSelectGacha_Paid)
    prizes.push_back(cardPrize(row.id));
  for (size_t i = 0; i < select.selectCardList.size(); ++i) {
    select.selectCardList[i] = drawFrom(prizes, player.chance).id;
    select.selectCardRareList[i] = rareOrNone(select.selectCardList[i]);
  }
  tellSelect<P_GC_RUN_SELECT_GACHA>(player);
}};

const Answer takeFree{[](Player& player, const P_CG_RECEIVE_FREE_SELECT_GACHA&) {
  const USER_SELECT_GACHA_INFO& select = player.state<DrawRecords>().select;
  if (select.selectGachaState != SelectState::FREE_POSSIBLE || select.selectCardList[0] < 1)
    return player.refuse(ERROR_SELECT_GACHA_FREE_DO_NOT_GACHA);
  takeSelectedCards(player);
  tellSelect<P_GC_RECIEVE_FREE_SELECT_GACHA>(player);
}};

}  // namespace

std::vector<Prize> prizesOf(int32_t mallIndex, int32_t probID) {
  std::vector<Prize> prizes;
  const auto listed = [&](const auto& details) {
    const auto* detail = details.find(probID);
    return detail ? std::span<const int32_t>(*detail->lstTicketContainsID) : std::span<const int32_t>();
  };
  if (mallIndex == GACHA_MALL_INDEX_CHARACTER) {
    for (const int32_t id : listed(tables()._mapGachaDetail_Character)) {
      const auto& grades = tables()._mapGachaDetail_Character.find(probID)->lstCharGrades;
      const int32_t grade = grades[prizes.size()];
      prizes.push_back({id, grade, weightAt(grade)});
    }
  } else if (mallIndex == GACHA_MALL_INDEX_SKILLCARD) {
    for (const int32_t id : listed(tables()._mapGachaDetail_SkillCard)) prizes.push_back(cardPrize(id));
  } else if (mallIndex == GACHA_MALL_INDEX_GOODS) {
    for (const int32_t id : listed(tables()._mapGachaDetail_Goods))
      prizes.push_back({id, 0, weightAt(tables().GetItemInfo<ITEM_GOODS>(id)->grade)});
  } else if (mallIndex == GACHA_MALL_INDEX_DICE_DUST) {
    for (const int32_t id : listed(tables()._mapTicketDetail_DiceDust))
      prizes.push_back({id, 0, weightAt(0)});
  } else {
    // Imprint materials have no such tables: `probID` is the least rarity.
    const int32_t type =
        mallIndex == GACHA_MALL_INDEX_IMPRINT_SKILLCARD ? ImprintType::SkillCard : ImprintType::Goods;
    for (const IMPRINT_MATERIAL_INFO& row : tables().ImprintMaterialInfos)
      if (row.type == type && row.rare >= probID) prizes.push_back({row.id, 0, weightAt(2 * row.rare)});
  }
  return prizes;
}

std::vector<Prize> prizesOfTicket(int32_t itemType, int32_t id) {
  std::vector<Prize> prizes;
  const auto addListed = [&](const auto* detail) {
    if (!detail) return;
    for (const int32_t listed : *detail->lstTicketContainsID) prizes.push_back({listed, 0, weightAt(0)});
  };
  if (itemType == ITEM::ITEM_TYPE_SKILLCARD_TICKET) addListed(tables()._mapTicketDetail_SkillCard.find(id));
  if (itemType == ITEM::ITEM_TYPE_GOODS_TICKET) addListed(tables()._mapTicketDetail_Goods.find(id));
  if (itemType != ITEM::ITEM_TYPE_CHARACTER_TICKET) return prizes;
  const ITEM_CHARACTER_TICKET* ticket = tables()._itemCharacterTicketMap.find(id);
  if (ticket && ticket->itemCharacterID > 0)  // for this one only
    return {{ticket->itemCharacterID, ticket->itemCharacterGrade, weightAt(0)}};
  const auto* detail = tables()._mapTicketDetail_Character.find(id);
  addListed(detail);
  for (size_t i = 0; i < prizes.size(); ++i) prizes[i].grade = detail->lstCharGrades[i];
  return prizes;
}

std::vector<Prize> dustAmounts(int32_t probID) {
  std::vector<Prize> amounts;
  for (const DICE_DUST_VALUE_PROBABILITY& row : tables()._diceDustValueProbabilityMap.find(probID))
    amounts.push_back({int32_t(row.value), 0, int32_t(row.rate)});
  return amounts;
}

std::vector<int32_t> tablesOf(int32_t mallIndex, const GACHA_MALL_INFO& product, int32_t buyCount) {
  const auto& named = product.gachaProbID;
  const auto at = [&](int64_t place) { return named[place] > 0 ? named[place] : named[0]; };
  if (mallIndex == GACHA_MALL_INDEX_DICE_DUST) {
    int64_t last = std::ssize(named) - 1;
    if (product.priceCountIncreaseValue > 0) last = std::min<int64_t>(last, product.priceCountMax);
    return {at(std::min<int64_t>(buyCount, last))};
  }
  std::vector<int32_t> ids;
  for (int64_t place = 0; place < std::min<int64_t>(product.gachaValue, named.size()); ++place)
    ids.push_back(at(place));
  return ids;
}

const Prize& drawFrom(const std::vector<Prize>& prizes, Chance& chance) {
  const Prize* drawn = chance.weighted(prizes, &Prize::weight);
  if (!drawn) throw std::out_of_range("a draw has no prizes");
  return *drawn;
}

const Prize& rarestOf(std::span<const Prize> prizes) {
  return *std::ranges::min_element(prizes, {}, &Prize::weight);
}

void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_CHARACTER> told) {
  for (size_t i = 0; i < prizes.size(); ++i) {
    told[i] = {.seq = player.nextSeq(), .iteminfo_char_ID = prizes[i].id, .grade = prizes[i].grade};
    player.state<Belongings>().characters.push_back(told[i]);
    tellItem(player, grantFragments(player, told[i]));
  }
}

void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_SKILL> told,
              std::span<int32_t> rare) {
  for (size_t i = 0; i < prizes.size(); ++i) {
    told[i] = {.seq = player.nextSeq(), .iteminfo_skill_ID = prizes[i].id};
    rare[i] = rareOrNone(prizes[i].id);
    player.state<Belongings>().skillCards.push_back(told[i]);
  }
}

void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_GOODS> told, int32_t& rarest,
              int32_t& rare) {
  for (size_t i = 0; i < prizes.size(); ++i) {
    told[i] = newGoods(player, prizes[i].id);
    player.state<Belongings>().goods.push_back(told[i]);
    if (told[i].grade >= rareGoodsGrade) rare = prizes[i].id;
  }
  rarest = rarestOf(prizes).id;
}

const REWARD_ITEM_INFO& drawFromBox(Player& player, int32_t probIndex) {
  const auto* drawn =
      player.chance.weighted(tables()._itemRandomBoxProbtMap.find(probIndex), &ITEM_RANDOM_BOX_PROB::prob);
  if (!drawn) throw std::out_of_range("a random box is empty");
  return drawn->rewardItemInfo;
}

DrawRecords::DrawRecords(Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  for (const GACHA_TICKET_INFO& row : tables()._lstGachaTicketInfo)
    if (const auto* product = tables().GetGachaMallInfo(row.gachaType, row.gachaID);
        product && product->group == 2)
      ticket(row.gachaType, row.gachaID).ticketCount = 12;
  mileage(GACHA_MALL_INDEX_CHARACTER, 1).mileagePoint = 130;
}

USER_GACHA_TICKET_INFO& DrawRecords::ticket(int32_t mallIndex, int32_t productID) {
  for (USER_GACHA_TICKET_INFO& held : tickets)
    if (held.gachaType == mallIndex && held.gachaID == productID) return held;
  return tickets.emplace_back(USER_GACHA_TICKET_INFO{mallIndex, productID});
}

USER_GACHA_MILEAGE_INFO& DrawRecords::mileage(int32_t mallIndex, int32_t group) {
  for (USER_GACHA_MILEAGE_INFO& held : mileages)
    if (held.gachaType == mallIndex && held.gachaGroup == group) return held;
  return mileages.emplace_back(USER_GACHA_MILEAGE_INFO{mallIndex, group});
}

void takeSelectedCards(Player& player) {
  USER_SELECT_GACHA_INFO& select = player.state<DrawRecords>().select;
  const SELECT_GACHA_INFO& row = rowOf(select);
  for (const int32_t card : select.selectCardList)
    if (card > 0) mail(player, {ITEM::ITEM_TYPE_SKILLCARD, card, 1, row.mailNameStr, row.mailDescStr});
  select = {.selectGachaState = select.selectGachaState + 1};
}

}  // namespace servers
