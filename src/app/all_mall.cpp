/*
 * Keeps the products, purchases, bonuses and monthly packages in one AllMall of the game state and
 * answers from it what is on sale now. After the login the purchases are fetched page by page, and
 * their last page sets off the requests for products, bonuses and received bonuses. Each reply
 * replaces what was held, while a failed one leaves it alone. A notice from the game server
 * repeats the requests for products or bonuses. Entries that are over or still to come stay in the
 * lists, and the lookups filter them by time.
 */
#include "app/all_mall.h"

#include "app/game_global.h"
#include "app/lobby_requests.h"
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "engine/log.h"
#include "net/game/after_login.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/shop.h"
#include "text/token_texts.h"

// --- products

bool AllMall::isOnSale(int64_t start, int64_t end) {
  // Only an end of exactly -1 is turned into the endless one; other values go into the window as
  // they are.
  return TimeWindow{start, end == -1 ? TimeWindow::endless : end}.isOpen(TimeWindow::withoutEnd);
}

// Without a ladderType the entry's userType does not matter, and the first match in the list's
// order wins. The pointer leads into _lstMallInfo, so adding a product can end it too, when the
// vector grows.
const MALL_INFO* AllMall::GetMallInfo(int32_t type, int32_t mallIndex, int32_t productID,
                                      std::optional<int32_t> ladderType) const {
  for (const MALL_INFO& entry : _lstMallInfo)
    if (entry.mallType == type && entry.mallIndex == mallIndex && entry.productID == productID &&
        (!ladderType || entry.userType == *ladderType) && IsInTime(entry))
      return &entry;
  return nullptr;
}

bool AllMall::IsExistMallInfo(int32_t type, int32_t mallIndex) const {
  return std::ranges::any_of(_lstMallInfo, [&](const MALL_INFO& entry) {
    return entry.mallType == type && entry.mallIndex == mallIndex;
  });
}

// Returns copies, which outlive a reload of the products.
std::vector<MALL_INFO> AllMall::GetMallInfoList(int32_t type, int32_t mallIndex) const {
  std::vector<MALL_INFO> onSale;
  for (const MALL_INFO& entry : _lstMallInfo)
    if (entry.mallType == type && entry.mallIndex == mallIndex && IsInTime(entry)) onSale.push_back(entry);
  return onSale;
}

namespace {

// Replaces the entry that has the same key, else appends the item.
template <class Item>
void put(std::vector<Item>& list, const Item& item, auto key) {
  // Compares one member of the entries with the same member of the item. A replaced entry keeps
  // its place, so the order of the list stays stable.
  const auto held = std::ranges::find(list, item.*key, key);
  if (held == list.end())
    list.push_back(item);
  else
    *held = item;
}

}  // namespace

// Of several entries for one product the last one wins, but in the place of the first. Products 5,
// 6, 5 give two entries: the second 5, then 6.
std::vector<MALL_INFO> AllMall::GetMallInfoDictionary(int32_t type, int32_t mallIndex) const {
  std::vector<MALL_INFO> products;
  for (const MALL_INFO& entry : GetMallInfoList(type, mallIndex)) put(products, entry, &MALL_INFO::productID);
  return products;
}

void AllMall::AddMallItem(const MALL_INFO& item) { put(_lstMallInfo, item, &MALL_INFO::seq); }

// Leaves the purchases and isKnown as they are.
void AllMall::MallClear() {
  _lstLobbyMallInfo.clear();
  _lstMallInfo.clear();
}

void AllMall::UpdateUserMallInfo(const USER_MALL_INFO& info) {
  // Purchases are held once for each mallSeq, and a newer record replaces the older. A mallSeq of
  // 0 or less is ignored.
  if (info.mallSeq > 0) put(_lstUserMallInfo, info, &USER_MALL_INFO::mallSeq);
}

// --- bonuses

const AllMall::BonusTable* AllMall::GetBonusInfoList(int32_t type) const {
  // Null means that the type is not among those of bonuses_. A listed type without bonuses gives
  // an empty table instead.
  const auto table = bonuses_.find(type);
  return table == bonuses_.end() ? nullptr : &table->second;
}

static bool runs(const PRODUCT_BONUS_INFO& bonus) {
  // Raises lower negative ends to -1, so that any negative end of a bonus counts as endless.
  return AllMall::isOnSale(bonus.startDateTime, std::max<int64_t>(bonus.endDateTime, -1));
}

// The span looks into bonuses_ and must not be kept across AddBonusItem or BonusClear. Looking up
// with contains and at adds no empty entries to the const table.
std::span<const PRODUCT_BONUS_INFO> AllMall::allBonusesOf(int32_t type, int32_t mallIndex,
                                                          int32_t productID) const {
  const BonusTable* table = GetBonusInfoList(type);
  if (!table || !table->contains(mallIndex) || !table->at(mallIndex).contains(productID)) return {};
  return table->at(mallIndex).at(productID);
}

std::vector<PRODUCT_BONUS_INFO> AllMall::bonusesOf(int32_t type, int32_t mallIndex, int32_t productID) const {
  std::vector<PRODUCT_BONUS_INFO> running;
  std::ranges::copy_if(allBonusesOf(type, mallIndex, productID), std::back_inserter(running), runs);
  return running;
}

// Looks at mall index 0 only. A limited bonus goes first, but just for in-app products and once
// the received ones are known; otherwise the first running bonus with a limitCount of -1 is taken.
// With a limitCount of 3, two received leave one, while three make the search go on. The result
// points into bonuses_ and ends with its reload.
AllMall::Bonus AllMall::GetBonusInfo(int32_t type, int32_t productID) const {
  const auto isLeft = [this](const PRODUCT_BONUS_INFO& bonus) {
    const auto received = _userBonusInfoList->find(bonus.seq);
    return bonus.limitCount > (received == _userBonusInfoList->end() ? 0 : received->second.count);
  };
  const auto bonuses = allBonusesOf(type, 0, productID);
  if (type == Product::PRODUCT_TYPE_IAP_LIST && _userBonusInfoList)
    for (const PRODUCT_BONUS_INFO& bonus : bonuses)
      if (runs(bonus) && isLeft(bonus)) return {&bonus, true};
  for (const PRODUCT_BONUS_INFO& bonus : bonuses)
    if (bonus.limitCount == -1 && runs(bonus)) return {&bonus, false};
  return {};
}

void AllMall::AddOrUpdateUserBonusInfo(int32_t type, int32_t productID) {
  // Creating the list here would make it look known, and GetBonusInfo would then offer limited
  // bonuses on the strength of one record.
  if (!_userBonusInfoList) return;
  for (const PRODUCT_BONUS_INFO& bonus : allBonusesOf(type, 0, productID)) {
    if (bonus.limitCount < 1) continue;
    const USER_BONUS_INFO first{.productBonusSeq = bonus.seq, .endDateTime = bonus.endDateTime};
    // try_emplace leaves a record that exists untouched, so a count of 2 becomes 3; the prepared
    // record serves only for a bonus not yet received.
    ++_userBonusInfoList->try_emplace(bonus.seq, first).first->second.count;
    return;
  }
}

void AllMall::AddBonusItem(const PRODUCT_BONUS_INFO& item) {
  // Bonuses of a type that bonuses_ does not list are dropped. Within a listed type the levels for
  // index and product come into being here.
  if (bonuses_.contains(item.productType))
    bonuses_[item.productType][item.productIndex][item.productID].push_back(item);
}

void AllMall::BonusClear() {
  // Empties the tables but keeps the types themselves, since AddBonusItem drops everything whose
  // type is missing.
  for (auto& [type, table] : bonuses_) table.clear();
}

// --- the month's limited packages

bool AllMall::knowsPurchasesOfThisMonth() const {
  // The year has to match too, or purchases from the same month of another year would count as
  // current.
  return monthlyLimitedPackageInfo.limited_package_month == TimeManager::NowMonth() &&
         monthlyLimitedPackageInfo.limited_package_year == TimeManager::NowYear();
}

bool AllMall::IsExistLimitedInAppPackage() const {
  const USER_INAPP_INFO& bought = monthlyLimitedPackageInfo;
  return !monthlyLimitedPackage_.empty() &&
         (!knowsPurchasesOfThisMonth() || bought.limited_package_low_product_id != 0 ||
          bought.limited_package_mid_product_id != 0 || bought.limited_package_high_product_id != 0);
}

const MONTHLY_LIMITED_PACKAGE* AllMall::GetMonthLimitedInAppPackage() const {
  // Packages are held by the number of the month alone, so there is at most one for each.
  const auto package = monthlyLimitedPackage_.find(TimeManager::NowMonth());
  return package == monthlyLimitedPackage_.end() ? nullptr : &package->second;
}

void AllMall::AddPackageItem(const MONTHLY_LIMITED_PACKAGE& item) {
  // try_emplace keeps the first package of a month; a later one is logged and dropped.
  if (!monthlyLimitedPackage_.try_emplace(item.month, item).second)
    engine::logWarning("Duplicate MONTHLY_LIMITED_PACKAGE Data, Month: " + std::to_string(item.month));
}

// --- where it all comes from

void AllMall::SendGetAllMallList() {
  WebNetworkMgr::SendMiscGetAllMallList([](const auto& reply) {
    // The clearing comes after this check, so a failed request leaves the old products on sale.
    if (!reply) return;
    AllMall& mall = allMall();
    mall.MallClear();
    for (const MALL_INFO& entry : reply->mallList) mall.AddMallItem(entry);
    std::ranges::copy(reply->lobbyMallInfoList, std::back_inserter(mall._lstLobbyMallInfo));
    // Set before the event, and after the lists are filled, so that listeners of loaded find
    // everything in place.
    mall.isKnown = true;
    mall.loaded();
  });
}

void AllMall::SendGetWebDataProductBonus() {
  WebNetworkMgr::SendGetWebDataProductBonus([](const auto& reply) {
    if (!reply) return;
    // AddBonusItem appends without looking for duplicates, so without this each reload would list
    // every bonus again.
    allMall().BonusClear();
    for (const PRODUCT_BONUS_INFO& bonus : reply->bonusList) allMall().AddBonusItem(bonus);
  });
}

void AllMall::SendGetUserProductBonusList() {
  WebNetworkMgr::SendGetUserProductBonusList([](const auto& reply) {
    if (!reply) return;
    // Starts a fresh map, which also drops counts raised since the last reply. Even an empty reply
    // makes the list known, and from then on limited bonuses can be offered.
    auto& received = allMall()._userBonusInfoList.emplace();
    for (const USER_BONUS_INFO& bonus : reply->bonusList) received[bonus.productBonusSeq] = bonus;
  });
}

namespace {

using net::LoginStep;
using Login = P_GC_LOGIN_USER_INFO;

struct PacketReceiveGetWebDataMonthlyLimitedPackage : BaseBillingReceivePacket {
  std::vector<MONTHLY_LIMITED_PACKAGE> packageList;
  void JsonToPacket(data::JsonNode root) override {
    BaseBillingReceivePacket::JsonToPacket(root);
    root.read("lstData", packageList);
  }
};

struct PackerSendGetWebDataMonthlyLimitedPackage : BaseBillingSendPacket {
  using Reply = PacketReceiveGetWebDataMonthlyLimitedPackage;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

struct PackageTimes {
  // Stays endless until a reply brings packages to take an end from.
  int64_t firstEnd = TimeWindow::endless;
};
void SendGetWebDataMonthlyLimitedPackage() {
  web::send(PackerSendGetWebDataMonthlyLimitedPackage{SendType::GetWebDataMonthlyLimitedPackage,
                                                      global().OwnerInfo.accountSeq},
            web::unlocked, [](const auto& reply) {
              if (!reply) return;
              // Needed before adding, because AddPackageItem would otherwise keep the old package
              // of a month and drop the new one.
              allMall().PackageClear();
              gameState<PackageTimes>().firstEnd =
                  firstEnd(reply->packageList, &MONTHLY_LIMITED_PACKAGE::endDateTime);
              for (const MONTHLY_LIMITED_PACKAGE& package : reply->packageList)
                allMall().AddPackageItem(package);
            });
}

// Asks for the purchases after the highest seq held. Sorting puts that one last: with 4, 9 and 7
// held, lastSeq is 9, and with none it is 0. It reorders the shared list itself.
void Send_CG_USER_MALL_INFO_LIST() {
  std::vector<USER_MALL_INFO>& held = allMall()._lstUserMallInfo;
  std::ranges::sort(held, {}, &USER_MALL_INFO::seq);
  net::send(P_CG_USER_MALL_INFO_LIST{.lastSeq = held.empty() ? 0 : held.back().seq});
}

const net::AfterLogin takePackages{LoginStep::limitedPackages, [](const Login& info) {
                                     allMall().monthlyLimitedPackageInfo = info.inAppInfo;
                                   }};
const TimedRecord packagesOfTheMonth{{.ask = SendGetWebDataMonthlyLimitedPackage,
                                      .end = [] { return gameState<PackageTimes>().firstEnd; },
                                      .login = LoginStep::monthlyLimitedPackage}};
// Clearing first makes the request start from 0, so the whole list is fetched anew and nothing of
// an earlier login remains.
const net::AfterLogin askPurchases{LoginStep::mallPurchases, [](const Login&) {
                                     allMall()._lstUserMallInfo.clear();
                                     Send_CG_USER_MALL_INFO_LIST();
                                   }};

// Takes one page and asks for the next while fewer than maxCount are held. With a maxCount of 120
// and pages of 50 the list grows to 50, 100 and 120, and then the other lists are requested.
const net::OnMessage purchases{[](const P_GC_USER_MALL_INFO_LIST& page) {
  const std::vector<USER_MALL_INFO>& held = allMall()._lstUserMallInfo;
  // Must be read before the updates, since held refers to the very list that they change.
  const size_t before = held.size();
  for (const USER_MALL_INFO& purchase : page.mallInfoList) allMall().UpdateUserMallInfo(purchase);
  if (std::ssize(held) < page.maxCount) {
    if (held.size() > before) return Send_CG_USER_MALL_INFO_LIST();
    engine::logError("The list of mall purchases ends before its count");  // asking again would never end
  }
  // Reached after an incomplete list too, so the malls are still filled then.
  AllMall::SendGetAllMallList();
  AllMall::SendGetWebDataProductBonus();
  AllMall::SendGetUserProductBonusList();
}};

// A change of the bonuses fetches the received ones as well, so that both lists match again.
const net::OnMessage changed{[](const P_GC_REFRESH_WEB_DATA& notice) {
  if (notice.webRefreshType == Define::WEB_REFRESH_TYPE::ALL_MALL_INFO) AllMall::SendGetAllMallList();
  if (notice.webRefreshType != Define::WEB_REFRESH_TYPE::PRODUCT_BONUS) return;
  AllMall::SendGetWebDataProductBonus();
  AllMall::SendGetUserProductBonusList();
}};

std::optional<int64_t> saleEnd(int32_t gachaType, int32_t productID) {
  const MALL_INFO* entry = allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_GACHA, gachaType, productID);
  // No end is given for a product that is not on sale now, nor for one whose endDate is negative,
  // such as the endless -1.
  return entry && entry->endDate >= 0 ? std::optional(entry->endDate) : std::nullopt;
}
const engine::Fill saleEnds{gachaSaleEnd, saleEnd};

}  // namespace
