// What the malls sell now, how often the player has bought it, and the bonuses that come with purchases.
// Prices and contents stand in the malls' tables; the rules of buying in commerce/shared/mall_rules.h.
//
//   for (const MALL_INFO& entry : allMall().GetMallInfoList(MALL_TYPE_GACHA, 1))
//     show(entry, allMall().userInfo(entry).buyCount);
#pragma once

#include <map>
#include <optional>

#include "core/game_state.h"
#include "data/records/define.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "data/records/web_mall.h"
#include "engine/event.h"

class AllMall {
 public:
  // The bonuses of each product, by the mall's index and the product's id.
  using BonusTable = std::map<int32_t, std::map<int32_t, std::vector<PRODUCT_BONUS_INFO>>>;
  struct Bonus {
    const PRODUCT_BONUS_INFO* bonusInfo = nullptr;
    bool isLimitBonus = false;
  };

  // --- products; `type` is a Define::MALL_TYPE. A reload ends every pointer, so screens keep copies.
  // GetMallInfo finds only what is on sale now.
  const MALL_INFO* GetMallInfo(int32_t type, int32_t mallIndex, int32_t productID,
                               std::optional<int32_t> ladderType = {}) const;
  bool IsExistMallInfo(int32_t type, int32_t mallIndex) const;  // on sale or not
  std::vector<MALL_INFO> GetMallInfoList(int32_t type, int32_t mallIndex) const;
  std::vector<MALL_INFO> GetMallInfoDictionary(int32_t type, int32_t mallIndex) const;  // each product once
  static bool IsInTime(const MALL_INFO& info) { return isOnSale(info.startDate, info.endDate); }
  static bool isOnSale(int64_t start, int64_t end);  // now; an `end` of -1 never comes
  void AddMallItem(const MALL_INFO& item);
  void MallClear();

  // --- purchases
  USER_MALL_INFO userInfo(const MALL_INFO& entry) const { return entry.userInfo(_lstUserMallInfo); }
  void UpdateUserMallInfo(const USER_MALL_INFO& info);

  // --- bonuses; `type` is a Define::PRODUCT_TYPE
  const BonusTable* GetBonusInfoList(int32_t type) const;  // none for a type that has no bonuses
  // Those that run now.
  std::vector<PRODUCT_BONUS_INFO> bonusesOf(int32_t type, int32_t mallIndex, int32_t productID) const;
  Bonus GetBonusInfo(int32_t type, int32_t productID) const;       // what a purchase brings now
  void AddOrUpdateUserBonusInfo(int32_t type, int32_t productID);  // a limited bonus was received
  void AddBonusItem(const PRODUCT_BONUS_INFO& item);
  void BonusClear();

  // --- the month's limited packages
  bool IsExistLimitedInAppPackage() const;
  const MONTHLY_LIMITED_PACKAGE* GetMonthLimitedInAppPackage() const;
  bool knowsPurchasesOfThisMonth() const;
  void AddPackageItem(const MONTHLY_LIMITED_PACKAGE& item);
  void PackageClear() { monthlyLimitedPackage_.clear(); }

  // --- asked after the login, and when the game server says that they have changed
  static void SendGetAllMallList();  // nothing is on sale until it has succeeded
  static void SendGetWebDataProductBonus();
  static void SendGetUserProductBonusList();

  bool isKnown = false;                 // the products have come, although there may be none
  std::vector<MALL_INFO> _lstMallInfo;  // in the order in which the services sent them
  std::vector<LOBBY_MALL_INFO> _lstLobbyMallInfo;
  std::vector<USER_MALL_INFO> _lstUserMallInfo;
  // By the bonus's seq. While nobody has told which were received, no limited one is promised.
  std::optional<std::map<int64_t, USER_BONUS_INFO>> _userBonusInfoList;
  USER_INAPP_INFO monthlyLimitedPackageInfo;  // which packages the player bought in one month
  engine::Event<> loaded;                     // the products have come

 private:
  using Product = Define::PRODUCT_TYPE;
  // Also those that are over or still to come.
  std::span<const PRODUCT_BONUS_INFO> allBonusesOf(int32_t type, int32_t mallIndex, int32_t productID) const;

  std::map<int32_t, BonusTable> bonuses_{
      {Product::PRODUCT_TYPE_SHOP_LIST, {}},   {Product::PRODUCT_TYPE_SHOP_PACKAGE_LIST, {}},
      {Product::PRODUCT_TYPE_IAP_LIST, {}},    {Product::PRODUCT_TYPE_GACHA_MALL, {}},
      {Product::PRODUCT_TYPE_WALLET_MALL, {}}, {Product::PRODUCT_TYPE_RECOMMEND_MALL, {}}};
  std::map<int32_t, MONTHLY_LIMITED_PACKAGE> monthlyLimitedPackage_;  // by month
};
inline AllMall& allMall() { return gameState<AllMall>(); }
