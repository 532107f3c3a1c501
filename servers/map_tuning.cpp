#include "servers/map_tuning.h"

#include <boost/json.hpp>

#include "data/records/define.h"
#include "data/records/mission_info.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_map.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "net/messages/map_tuning.h"
#include "net/messages/missions.h"
#include "servers/mailbox.h"
#include "servers/malls.h"
#include "servers/mission_json.h"
#include "servers/odds.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using enum PACKET_ERROR_CODE::Type;
using Type = Define::USER_MISSION_TYPE;

constexpr int32_t seasonsMap = 0;  // the plain board

// The first one began some days ago. Its days go on while somebody plays, and the next one follows.
struct Season {
  explicit Season(Servers& servers) : start(servers.clock.today() - 8 * day) {}
  int64_t start, end = start + 6 * week;
};

const Season& seasonOf(Servers& servers) {
  Season& season = servers.state<Season>();
  while (season.end <= servers.clock.now()) season.start = std::exchange(season.end, season.end + 6 * week);
  return season;
}

// --- the blocks; an unused record has the number 0

USER_BLOCK_ENHANCE_INFO* blockOf(Player& player, int32_t id) {
  auto& all = player.equip.blockEnhanceInfo;
  const auto found = std::ranges::find(all, id, &USER_BLOCK_ENHANCE_INFO::blockId);
  return id < 1 || found == all.end() ? nullptr : &*found;
}

USER_BLOCK_ENHANCE_INFO* blockWith(Player& player, int32_t landmarkId) {
  for (auto& block : player.equip.blockEnhanceInfo)
    if (block.blockId > 0 && landmarkId > 0 && block.landmarkId == landmarkId) return &block;
  return nullptr;
}

struct Draws {
  int32_t sinceThePickUp = 0;  // draws since the season's landmark; it comes again after maxGachaCount
};

const OnNewAccount stocked{[](Player& player) {
  if (player.kind != AccountKind::sample && player.kind != AccountKind::hoarder) return;
  grant(player, ITEM_TYPE_BLOCK_PIECE, 900);
  grant(player, ITEM_TYPE_LANDMARK_TICKET, 12);
  grant(player, ITEM_TYPE_LANDMARK_EXP, 400);
  grant(player, ITEM_TYPE_LANDMARK_BRICK, 350);
  for (const auto& [family, count] : {std::pair{1, 40}, {2, 12}, {3, 7}, {4, 230}, {6, 3}})
    grant(player, ITEM_TYPE_LANDMARK_PIECE, count, family);
  // One city is as good as it gets, another one has begun.
  auto& blocks = player.equip.blockEnhanceInfo;
  blocks[0] = {.mapAbilityId = seasonsMap, .blockId = 4, .level = 5, .blockAbilityId = 1};
  blocks[1] = {.mapAbilityId = seasonsMap, .blockId = 10, .level = 2, .blockAbilityId = 3};
}};

const Answer blocks{[](Player& player, const P_CG_REFRESH_BLOCK_ENHANCE_INFO&) {
  P_GC_REFRESH_BLOCK_ENHANCE_INFO reply;
  reply.info = player.equip.blockEnhanceInfo;
  reply.gachaPoint = player.state<Draws>().sinceThePickUp;
  player.send(reply);
}};

const Answer season{[](Player& player, const P_CG_REFRESH_BLOCK_ENHANCE_SCHEDULE&) {
  P_GC_REFRESH_BLOCK_ENHANCE_SCHEDULE reply;
  reply.current = tuningSeason(player.servers);
  player.send(reply);
}};

const Answer upgrade{[](Player& player, const P_CG_BLOCK_ENHANCE_UPGRADE& request) {
  const auto* row = tables().GetBlockEnhanceLevelExpInfo(request._blockId);
  USER_BLOCK_ENHANCE_INFO* block = blockOf(player, request._blockId);
  const auto* ability = tables().GetBlockEnhanceAbilityInfo(request._blockAbilityId);
  const int32_t level = block ? block->level : 0;
  const bool fits = block ? block->blockAbilityId == request._blockAbilityId : ability && ability->selectList;
  if (!row || !fits || level >= row->MaxLevel()) return player.refuse(ERROR_MAPTUNING_BLOCK_ENHANCE_UPGRADE);
  const auto price = row->GetNextPrice(level);
  const int64_t pieces = row->GetNextExp(level);
  if (amountOf(player, ITEM_TYPE_BLOCK_PIECE) < pieces || !pay(player, price.type, price.value, price.id))
    return player.refuse(ERROR_MAPTUNING_BLOCK_ENHANCE_UPGRADE);
  pay(player, ITEM_TYPE_BLOCK_PIECE, pieces);
  if (!block) {
    block = &*std::ranges::find(player.equip.blockEnhanceInfo, 0, &USER_BLOCK_ENHANCE_INFO::blockId);
    *block = {
        .mapAbilityId = seasonsMap, .blockId = request._blockId, .blockAbilityId = request._blockAbilityId};
  }
  ++block->level;
  P_GC_BLOCK_ENHANCE_UPGRADE reply;
  reply.info = *block;
  reply.itemInfo = countedItem(player, ITEM_TYPE_BLOCK_PIECE, 0);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer clear{[](Player& player, const P_CG_BLOCK_ENHANCE_CLEAR& request) {
  USER_BLOCK_ENHANCE_INFO* block = blockOf(player, request._blockId);
  const auto* price = tables().GetBlockEnhanceResetInfo(BLOCK_ENHANCE_RESET_INFO::BLOCK);
  if (!block || !price || !pay(player, price->itemType, price->itemValue, price->itemInfoID))
    return player.refuse(ERROR_MAPTUNING_BLOCK_ENHANCE_RESET);
  *block = {};
  P_GC_BLOCK_ENHANCE_CLEAR reply;
  reply.blockId = request._blockId;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

// --- landmarks

const ITEM_LANDMARK* formOf(const USER_ITEM_LANDMARK& owned) {
  return tables().ItemLandmarks.find(owned.iteminfo_ID);
}

// Also while it waits in the mailbox.
bool isOwned(Player& player, int32_t family) {
  const auto isOfFamily = [family](int32_t id) {
    const ITEM_LANDMARK* row = tables().ItemLandmarks.find(id);
    return row && row->type == family;
  };
  return std::ranges::any_of(player.state<Keepsakes>().landmarks, isOfFamily,
                             &USER_ITEM_LANDMARK::iteminfo_ID) ||
         std::ranges::any_of(player.state<Mailbox>().mails, [&](const USER_MAIL_INFO& mail) {
           return mail.itemType == ITEM_TYPE_LANDMARK && isOfFamily(mail.iteminfo_ID);
         });
}

// Four draws out of five bring building plans, which have the id 0, the others a landmark.
std::vector<Prize> landmarkPrizes() {
  std::vector<Prize> prizes;
  for (const LandmarkGachaRow& row : tables().LandmarkGachaItems) prizes.push_back({row.itemId, 0, 1});
  prizes.push_back({0, 0, int32_t(std::max<size_t>(4 * prizes.size(), 1))});
  return prizes;
}

const OnOdds odds{[](int32_t itemType, int32_t, std::vector<Prize>& prizes) {
  if (itemType == ITEM_TYPE_LANDMARK) prizes = landmarkPrizes();
}};

// A landmark that the player has already comes as its pieces.
ITEM_BASE drawOne(Player& player) {
  const MAPTUNING_DATA& rules = *tables().MapTuningData;
  int32_t& waited = player.state<Draws>().sinceThePickUp;
  const bool isPickUp = ++waited >= rules.maxGachaCount;
  const int32_t id = isPickUp ? rules.pickUpLandMarkId : drawFrom(landmarkPrizes(), player.chance).id;
  if (isPickUp) waited = 0;
  const ITEM_LANDMARK* row = tables().ItemLandmarks.find(id);
  if (!row) return {ITEM_TYPE_LANDMARK_EXP, 0, player.chance.between(1, 4) * 5};
  if (isOwned(player, row->type)) return {ITEM_TYPE_LANDMARK_PIECE, row->type, rules.landMarkChangeRate};
  return {ITEM_TYPE_LANDMARK, id, 1};
}

const Answer buy{[](Player& player, const P_CG_ENHANCED_LANDMARK_BUY& request) {
  const MAPTUNING_DATA& rules = *tables().MapTuningData;
  const int32_t count = request.buyCount;
  const int64_t tickets = std::min<int64_t>(amountOf(player, rules.gachaTicketType), count);
  if ((count != 1 && count != 10) ||
      !pay(player, rules.gachaWalletType, (count - tickets) * rules.gachaWalletValue))
    return player.refuse(ERROR_MAPTUNING_LANDMARK_BUY);
  pay(player, rules.gachaTicketType, tickets);
  P_GC_ENHANCED_LANDMARK_BUY reply;
  for (int32_t i = 0; i < count; ++i) {
    const ITEM_BASE& prize = reply.items[i] = drawOne(player);
    mail(player, {prize.itemType, prize.itemInfoID, prize.itemValue, {}, {}}, "mail_shop");
  }
  reply.landMarkGachaPoint = player.state<Draws>().sinceThePickUp;
  reply.itemInfo = countedItem(player, rules.gachaTicketType, 0);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer levelUp{[](Player& player, const P_CG_ENHANCED_LANDMARK_UPGRADE& request) {
  auto* landmark = findOwned(player.state<Keepsakes>().landmarks, request.landmarkItemSeq);
  const ITEM_LANDMARK* form = landmark ? formOf(*landmark) : nullptr;
  const LANDMARK_LEVEL_EXP* price = form ? tables().LandmarkLevelUpExpInfo.find(form->grade) : nullptr;
  const size_t step = landmark ? std::max(landmark->level, 1) - 1 : 0;
  const bool canGrow =
      price && step + 1 < price->exps.size() && amountOf(player, ITEM_TYPE_LANDMARK_EXP) >= price->exps[step];
  if (!canGrow || !pay(player, price->costPriceType, price->prices[step]))
    return player.refuse(ERROR_MAPTUNING_LANDMARK_UPGRADE);
  pay(player, ITEM_TYPE_LANDMARK_EXP, price->exps[step]);
  landmark->level = static_cast<int32_t>(step) + 2;
  if (auto* block = blockWith(player, landmark->iteminfo_ID)) block->landmarkLevel = landmark->level;
  P_GC_ENHANCED_LANDMARK_UPGRADE reply;
  reply.landmark = *landmark;
  reply.brick = countedItem(player, ITEM_TYPE_LANDMARK_EXP, 0);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer breakThrough{[](Player& player, const P_CG_ENHANCED_LANDMARK_BREAKTHROUGH& request) {
  auto* landmark = findOwned(player.state<Keepsakes>().landmarks, request.landmarkItemSeq);
  const ITEM_LANDMARK* form = landmark ? formOf(*landmark) : nullptr;
  const auto* price = form ? tables().LandmarkBreakThroughExpInfo.find(form->grade) : nullptr;
  const size_t step = landmark ? landmark->breakthrough_level() : 0;
  const bool canGrow = price && form->nextItemInfoID >= 1 && step < price->exps.size() &&
                       amountOf(player, ITEM_TYPE_LANDMARK_PIECE, form->type) >= price->exps[step];
  if (!canGrow || !pay(player, price->costPriceType, price->prices[step]))
    return player.refuse(ERROR_MAPTUNING_LANDMARK_BREAKTHROUGH);
  pay(player, ITEM_TYPE_LANDMARK_PIECE, price->exps[step], form->type);
  USER_BLOCK_ENHANCE_INFO* block = blockWith(player, landmark->iteminfo_ID);
  landmark->iteminfo_ID = form->nextItemInfoID;
  P_GC_ENHANCED_LANDMARK_BREAKTHROUGH reply;
  if (block) {
    block->landmarkId = landmark->iteminfo_ID;
    reply.blockEnhanceInfo = *block;
  }
  reply.landmark = *landmark;
  reply.piece = countedItem(player, ITEM_TYPE_LANDMARK_PIECE, form->type);
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer place{[](Player& player, const P_CG_ENHANCED_LANDMARK_EQUIP& request) {
  USER_BLOCK_ENHANCE_INFO* block = blockOf(player, request.blockId);
  const auto* row = tables().GetBlockEnhanceLevelExpInfo(request.blockId);
  const auto& landmarks = player.state<Keepsakes>().landmarks;
  const auto landmark =
      std::ranges::find(landmarks, request.landmarkItemId, &USER_ITEM_LANDMARK::iteminfo_ID);
  const bool takesOff = request.landmarkItemId == 0;
  if (!block || !row || (!takesOff && (landmark == landmarks.end() || block->level < row->MaxLevel())))
    return player.refuse(ERROR_MAPTUNING_LANDMARK_EQUIP);
  P_GC_ENHANCED_LANDMARK_EQUIP reply;
  if (auto* before = blockWith(player, request.landmarkItemId); before && before != block) {
    before->landmarkId = before->landmarkLevel = 0;
    reply.unequipLandMark = *before;
  }
  block->landmarkId = request.landmarkItemId;
  block->landmarkLevel = takesOff ? 0 : std::max(landmark->level, 1);
  reply.equipLandMark = *block;
  player.send(reply);
}};

// All of the pieces that the request names are sold, or none.
const Answer sell{[](Player& player, const P_CG_ENHANCED_LANDMARK_PIECE_SELL& request) {
  auto& others = player.state<Keepsakes>().others;
  int64_t bricks = 0;
  std::set<int64_t> named;
  for (size_t i = 0; i < request.itemSeq.size(); ++i) {
    if (request.itemSeq[i] <= 0) continue;
    const auto* stack = findOwned(others, request.itemSeq[i]);
    const auto* row = stack && stack->itemtype == ITEM_TYPE_LANDMARK_PIECE
                          ? ITEM_LANDMARK::firstOfType(stack->iteminfo_ID)
                          : nullptr;
    const auto* price = row ? tables().LandmarkPieceSellData.find(row->grade) : nullptr;
    if (!price || request.itemCnt[i] < 1 || request.itemCnt[i] > stack->value ||
        !named.insert(request.itemSeq[i]).second)
      return player.refuse(ERROR_MAPTUNING_LANDMARK_PIECE_SELL);
    bricks += price->_brickPerGrade * request.itemCnt[i];
  }
  if (named.empty()) return player.refuse(ERROR_MAPTUNING_LANDMARK_PIECE_SELL);
  P_GC_ENHANCED_LANDMARK_PIECE_SELL reply;
  for (size_t i = 0; i < request.itemSeq.size(); ++i) {
    auto* stack = findOwned(others, request.itemSeq[i]);
    if (!stack) continue;
    stack->value -= request.itemCnt[i];
    reply.pieceItem[i] = *stack;
  }
  grant(player, ITEM_TYPE_LANDMARK_BRICK, bricks);
  reply.brickItem = countedItem(player, ITEM_TYPE_LANDMARK_BRICK, 0);
  player.send(reply);
}};

// --- the brick mall

// None for pieces and materials.
const ITEM_LANDMARK* wholeLandmark(int32_t productID) {
  const auto* row = tables().BrickMallList.find(productID);
  return row && row->rewardItemInfo.reward_ItemType == ITEM_TYPE_LANDMARK
             ? tables().ItemLandmarks.find(row->rewardItemInfo.reward_iteminfoID)
             : nullptr;
}

const OnListing terms{[](Servers&, MALL_INFO& entry) {
  if (entry.mallType != Define::MALL_TYPE::MALL_TYPE_BRICK) return;
  if (entry.productID % 3 == 1) entry.buyLimit = 3;
  if (wholeLandmark(entry.productID)) entry.buyLimit = 1;
}};

const Answer buyWithBricks{[](Player& player, const P_CG_BUY_BRICK_MALL& request) {
  const MALL_INFO* entry =
      onSale(player, Define::MALL_TYPE::MALL_TYPE_BRICK, request.mallSeq, request.productID);
  const auto* row = tables().BrickMallList.find(request.productID);
  const bool isForSale = entry && row && !isSoldOut(player, *entry);
  const ITEM_LANDMARK* landmark = wholeLandmark(request.productID);
  if (!isForSale || (landmark && isOwned(player, landmark->type)) ||
      !pay(player, row->sell_ItemType, row->sell_value[priceStep(player, *entry)]))
    return player.refuse(ERROR_BUY_BRICK_MALL);
  mail(player, row->rewardItemInfo, "mail_shop");
  P_GC_BUY_BRICK_MALL reply;
  reply.mallSeq = request.mallSeq;
  reply.productID = request.productID;
  reply.rewardItemInfo = row->rewardItemInfo;
  reply.brickItemInfo = countedItem(player, row->sell_ItemType, 0);
  reply.userMallInfo = countPurchase(player, *entry);
  player.send(reply);
}};

// --- the missions. All that ask for the same thing are counted in one record.

struct Goal {
  int32_t type;
  int64_t amount;
  const char* text;
};
constexpr Goal goals[] = {
    {Define::MISSION_LOG_TYPE::MLT_CONNECTED, 1, "mission_log_in"},
    {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD, 2, "mission_ranked_match"},
    {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_PRACTICE, 3, "mission_practice"}};
constexpr int32_t weeks = 6, firstSeq = 170'000;

struct Reserved {
  explicit Reserved(Player& player) {
    for (const Goal& goal : goals) {
      USER_RESERVED_MISSION_INFO& record = records.emplace_back();
      record.mission_type = Type::MT_PERIOD_WEEKS_SUB;
      record.complete_type = goal.type;
      if (player.kind != AccountKind::newPlayer)
        record.cval = goal.type == Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_PRACTICE ? 1 : goal.amount;
      record.begin_time = player.servers.clock.now();
      record.cseqs.fill(-1);
      record.rseqs.fill(-1);
      for (int32_t one = 0; one < weeks * 7; ++one)
        record.cseqs[one] = firstSeq + (one + 1) * 10 + (&goal - goals);
    }
  }
  std::vector<USER_RESERVED_MISSION_INFO> records;
};

const Answer reservedList{[](Player& player, const P_CG_USER_RESERVED_MISSION_LIST&) {
  P_GC_USER_RESERVED_MISSION_LIST page;
  std::ranges::copy(player.state<Reserved>().records, page.missionInfo.begin());
  page.nextMissionType = page.nextCompleteType = -1;
  player.send(page);
}};

const Answer reward{[](Player& player, const P_CG_REWARD_USER_RESERVED_MISSION& request) {
  MissionInfo main;
  main.ParseJson(boost::json::value(tuningMissions(player.servers)));
  const auto mission = std::ranges::find_if(main.missions, [&](const auto& one) {
    return one->mission_type == request.mission_type && one->mission_seq == request.mission_seq;
  });
  auto& records = player.state<Reserved>().records;
  const auto record =
      mission == main.missions.end()
          ? records.end()
          : std::ranges::find(records, (*mission)->complete.key, &USER_RESERVED_MISSION_INFO::complete_type);
  if (record == records.end() || record->cval < (*mission)->complete.value ||
      record->IsRewardSeq(request.mission_seq) ||
      main.start_time + ((*mission)->week_day - 1) * day > player.servers.clock.now())
    return player.refuse(ERROR_RECEIVE_MISSION_REWARD);
  *std::ranges::find(record->rseqs, -1) = request.mission_seq;
  mail(player, (*mission)->reward, "mail_mission");
  P_GC_REWARD_USER_RESERVED_MISSION reply;
  reply.userMissionInfo = *record;
  reply.mission_seq = request.mission_seq;
  player.send(reply);
}};

}  // namespace

BLOCK_ENHANCE_SCHEDULE tuningSeason(Servers& servers) {
  const Season& season = seasonOf(servers);
  return {seasonsMap, season.start, eventEnd(servers, season.end)};
}

const USER_BLOCK_ENHANCE_INFO* builtInto(const USER_EQUIP_INFO& equip, int32_t blockId) {
  const auto found = std::ranges::find_if(
      equip.blockEnhanceInfo,
      [blockId](const USER_BLOCK_ENHANCE_INFO& one) { return one.level >= 1 && one.blockId == blockId; });
  return found == equip.blockEnhanceInfo.end() ? nullptr : &*found;
}

void leaveOutTuning(USER_EQUIP_INFO& equip, int32_t mapID) {
  const MAP_LOGIC_INFO* map = tables().GetMapLogicInfo(mapID);
  if (!map || map->mapAbilityID != seasonsMap) equip.blockEnhanceInfo = {};
}

void countTuningMission(Player& player, int32_t logType, int64_t amount) {
  for (USER_RESERVED_MISSION_INFO& record : player.state<Reserved>().records) {
    if (record.complete_type != logType) continue;
    record.cval += amount;
    P_GC_UPDATE_USER_RESERVED_MISSION notice;
    notice.userMissionInfo = record;
    player.send(notice);
  }
}

boost::json::object tuningMissions(Servers& servers) {
  const Season& season = seasonOf(servers);
  const auto ofTheSeason = [&](const char* type, int64_t seq, int32_t goal, int64_t amount,
                               MissionReward reward, const char* text) {
    auto one = mission(type, Define::MISSION_CATEGORY::MC_MAP_TUNING, seq, goal, amount, reward, text);
    one["start_time"] = season.start;
    one["end_time"] = season.end;
    return one;
  };
  boost::json::array parts;
  for (int32_t weekDay = 1; weekDay <= weeks * 7; ++weekDay)
    for (const Goal& goal : goals) {
      const int64_t number = &goal - goals;
      const MissionReward ticket{ITEM_TYPE_LANDMARK_TICKET, 0, 1};
      const MissionReward pieces{ITEM_TYPE_BLOCK_PIECE, 0, 10 + 5 * number};
      auto part = ofTheSeason("MT_PERIOD_WEEKS_SUB", firstSeq + weekDay * 10 + number, goal.type, goal.amount,
                              number == 1 ? ticket : pieces, goal.text);
      part["week_day"] = weekDay;
      parts.push_back(std::move(part));
    }
  auto main = ofTheSeason("MT_PERIOD_WEEKS_MAIN", firstSeq, Define::MISSION_LOG_TYPE::MLT_REWARD_MISSION,
                          std::ssize(parts), {ITEM_TYPE_LANDMARK_TICKET, 0, 10}, "mission_whole_week");
  main["period_title"] = "mission_whole_week";
  main["missions"] = std::move(parts);
  return main;
}

}  // namespace servers
