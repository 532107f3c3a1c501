/*
 * Builds the banner shop's offers for one item category, sorted into one list per tab, and picks
 * the tab to open first. Gathering runs one step per source (passes, starter packages, the monthly
 * packages, mall entries, escalation steps, event shop rows), and each step applies its own sale
 * conditions before handing offers to a common filter. The lists are then ordered by rank. An
 * offer's _itemType tells which of its info fields is filled, and the Offer methods below choose
 * by it where to read limits, dates and promotions. Offers point at rows of the loaded tables, so
 * they must not outlive them.
 */
#include "commerce/packages/banner_offers.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "app/web_data_manager.h"
#include "commerce/packages/timed_offers.h"
#include "commerce/shared/mall_rules.h"
#include "commerce/shop/paid_services.h"
#include "core/time_manager.h"
#include "data/records/rows_plain.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_define.h"
#include "rules/ladder_grades.h"
#include "session/ads_manager.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using enum BannerMallArg::TAB_TYPE;
using enum UIDefine::BANNERMALL_DISPLAY_ORDER::Type;
using Offer = BannerOffer;

// A place beyond the end of the order table gives 0, so a short table costs an offer its position
// but not its listing.
int32_t orderOf(size_t place) {
  const auto& orders = tables()._bannerMallDisplayOrderList;
  return place < orders.size() ? orders[place].id : 0;
}

bool isBannerPass(const IAP_INFO& product) {
  return product.saleType == 1 && shop::isAnyPass(product.rewardItemInfo.reward_ItemType);
}

// Serves a single call of gather(), which moves the lists out; a second run needs a new object.
class Gathering {
 public:
  explicit Gathering(int32_t category) : category_(category) {}

  BannerOffers gather() {
    MakDayPassPackage();
    MakeStartPackage();
    MakeMonthLimitPackage();
    addProducts();
    addSteps();
    addEventShop();
    // Sorts from high to low. The sort is stable, so offers that tie on both parts of the key stay
    // in the order in which the steps above added them.
    for (auto& list : offers_) std::ranges::stable_sort(list, std::greater(), byRank);
    // Has to follow the sort, which would otherwise mix the two categories again.
    putLastingCategoryFirst(offers_[TIME_LIMIT]);
    return std::move(offers_);
  }

 private:
  // The flag only decides between equal ranks: {5, true} is greater than {5, false}, so an
  // escalation offer comes before another offer of rank 5.
  static std::pair<int32_t, bool> byRank(const Offer& offer) {
    return {offer.rank(), offer._itemType == Offer::ESCALATION};
  }

  // Silently drops offers for a tab without a list or for another category. Entries without a
  // product rely on this range check, because findPackage accepts them before it looks at their
  // tab.
  void add(int32_t tab, Offer offer) {
    if (tab < 0 || tab >= std::ssize(offers_) || !offer.IsItemCategory(category_)) return;
    offer.tab = tab;
    offers_[tab].push_back(std::move(offer));
  }

  // Newcomers who never had the pass that spares adverts get one of their own, in place of the others.
  void MakDayPassPackage() {
    const int32_t newcomers = tables().GetUiDefineValue(UIDefine::NEWBIE_AD_FREE_PRODUCT_ID);
    const USER_ADVERTISING_INFO* spared = AdsManager::counterOf(ADVERTISING_TYPE::AD_FREE);
    // A value below 1 in the tables means there is no newcomers' product. A counter whose
    // resetTime is not 0 counts as having had the pass.
    const bool getsOwn = newcomers >= 1 && ladder::IsLadderNewbie() && !(spared && spared->resetTime != 0);
    for (const IAP_INFO& product : tables()._iapInfoMap) {
      if (!isBannerPass(product)) continue;
      const int32_t type = product.rewardItemInfo.reward_ItemType;
      const bool isNewcomers = newcomers >= 1 && product.productID == newcomers;
      // Keeps either the newcomers' product or the other advert passes. With newcomers = 70, a
      // player who gets their own sees only product 70 (true == true), while for anyone else 70 is
      // skipped and the rest stay. Other kinds of pass are not affected.
      if (type == ITEM_TYPE_AD_FREE && isNewcomers != getsOwn) continue;
      const auto place = type == ITEM_TYPE_DAY_PASS  ? UIDefine::BANNERMALL_DISPLAY_ORDER::DAY_PASS
                         : type == ITEM_TYPE_AD_FREE ? AD_FREE
                                                     : DAY_PASS_SKILLCARD;
      add(type == ITEM_TYPE_AD_FREE && isNewcomers ? NEW_COMEBACK : NO_LIMIT,
          {._itemType = Offer::DAY_PASS, .displayOrder = orderOf(place), ._iapInfo = &product});
    }
  }

  void MakeStartPackage() {
    // A package already bought is not even looked up, and a lookup that gives null adds nothing.
    const auto start = [this](bool isBought, int32_t type, size_t place) {
      if (const auto* package = isBought ? nullptr : IapStartPackageHelper::GetIapPackageInfo(type))
        add(NO_LIMIT,
            {._itemType = Offer::FIRST_LIMIT, .displayOrder = orderOf(place), ._packageInfo = package});
    };
    start(global().privilegeInfo.firstBuyIAP, UIDefine::START_PACKAGE_TYPE::FIRST, START_FIRST);
    start(global().privilegeInfo.secondBuyIAP, UIDefine::START_PACKAGE_TYPE::SECOND, START_SECOND);
  }

  void MakeMonthLimitPackage() {
    const MONTHLY_LIMITED_PACKAGE* month = allMall().GetMonthLimitedInAppPackage();
    // Both ends of the period are inclusive: the packages still show when now() equals
    // endDateTime.
    if (!month || now() < month->startDateTime || month->endDateTime < now()) return;
    const auto packages = IapPackageHelper::packagesOf(*month);
    constexpr std::array places{MONTH_LOW, MONTH_MID, MONTH_HIGH};
    for (size_t i = 0; i < packages.size(); ++i) {
      const auto* package = tables().iapPackageMap.find(packages[i].productID);
      if (packages[i].isBought || !package || !util::IsEnableIAPPackageInfo(*package)) continue;
      // The index pairs packages with places, so packagesOf must give them in the order low, mid,
      // high, and no more than three. The period is stored with the offer so that runs() can check
      // it again later.
      add(NO_LIMIT, {._itemType = Offer::MONTH_LIMIT,
                     .displayOrder = orderOf(places[i]),
                     ._packageInfo = package,
                     ._limitTime = month->endDateTime,
                     ._startTime = month->startDateTime});
    }
  }

  // False for one that names a package which can't be sold here.
  static bool findPackage(int32_t productID, int32_t mallIndex, const IAP_PACKAGE_INFO*& package) {
    // A negative productID means the entry sells no package. That is valid, and package keeps the
    // null the caller gave it; 0 is looked up like any other ID.
    if (productID < 0) return true;
    package = tables().iapPackageMap.find(productID);
    // The range test relies on TIME_LIMIT and NEW_COMEBACK being the lowest and highest tab a
    // package may be sold in.
    return package && mallIndex >= TIME_LIMIT && mallIndex <= NEW_COMEBACK &&
           util::CheckSubDollarPricing(*package);
  }

  void addProducts() {
    for (const MALL_INFO& entry : allMall()._lstMallInfo) {
      const IAP_PACKAGE_INFO* package = nullptr;
      // The last condition wants the link to hold both ways: the package must name this entry's
      // seq. If several entries share one productID, only the one the package points back to is
      // listed.
      if (entry.mallType != Define::MALL_TYPE::MALL_TYPE_BANNER || !AllMall::IsInTime(entry) ||
          !util::IsUserTypeCheck(entry.userType) || util::isSoldOut(entry) ||
          !findPackage(entry.productID, entry.mallIndex, package) ||
          (package && package->mallSeq != entry.seq))
        continue;
      add(entry.mallIndex,
          {.displayOrder = entry.displayOrder, ._mallIInfo = entry, ._packageInfo = package});
    }
  }

  void addSteps() {
    for (const auto& [group, steps] : WebDataManager::instance()._mapEscalationMallInfo) {
      // A group contributes at most one offer, its step as chosen by the manager, and none if that
      // gives null.
      const ESCALATION_MALL_INFO* step = WebDataManager::instance().GetEscalationMallInfoByGroup(group);
      const IAP_PACKAGE_INFO* package = nullptr;
      if (!step || step->mallType != Define::MALL_TYPE::MALL_TYPE_BANNER ||
          !util::IsOneOfUserTypes(step->UserStoreType) ||
          !findPackage(step->productID, step->mallIndex, package))
        continue;
      // The offer is built before its limit is tested because limit() reads _itemType and
      // _escalationInfo from it.
      Offer offer{._itemType = Offer::ESCALATION,
                  .displayOrder = step->displayOrder,
                  ._escalationInfo = *step,
                  ._packageInfo = package};
      if (!offer.limit().isReached()) add(step->mallIndex, offer);
    }
  }

  void addEventShop() {
    // The package may be null here, as the row is listed without testing the lookup. Code that
    // uses these offers has to check _packageInfo, as neededVip() and promotion() do.
    for (const EVENT_CASH_SHOP_INFO& row : tables()._eventCashShopList)
      if (isOnSale(row))
        add(EVENT_SHOP, {._itemType = Offer::EVENT_SHOP,
                         .displayOrder = row.displayOrder,
                         ._packageInfo = tables().iapPackageMap.find(row.productID),
                         ._eventCashShopInfo = &row});
  }

  // In their first week players see characters or dice first: the category whose offers last longer. An offer
  // without an end counts as the shortest.
  static void putLastingCategoryFirst(std::vector<Offer>& offers) {
    if (global().userStampInfo.type != Define::USER_STAMP_TYPE::NEWBIE_1WEEK) return;
    const auto lasts = [&](int32_t category) {
      // A category with no offers keeps this minimum and so loses to one that has any, even if
      // that one's end date is 0.
      int64_t last = std::numeric_limits<int64_t>::min();
      for (const Offer& offer : offers)
        if (offer.eItemCategory() == category) last = std::max(last, offer.endDate());
      return last;
    };
    // If Character offers end at 500 and 0 and a Dice offer at 800, 500 < 800 puts Dice first. A
    // tie goes to Character.
    const int32_t first = lasts(Offer::Character) < lasts(Offer::Dice) ? Offer::Dice : Offer::Character;
    // The stable partition keeps the rank order within both parts. Offers of neither category stay
    // in the second part, among those of the losing one.
    std::ranges::stable_partition(offers, [=](const Offer& one) { return one.eItemCategory() == first; });
  }

  int32_t category_;
  BannerOffers offers_;
};

}  // namespace

// Gives the number bought, then the number allowed. Starter and monthly packages are left out by
// their bought flags while gathering, so they simply report 0 of 1.
Offer::Limit Offer::limit() const {
  const WebDataManager& web = WebDataManager::instance();
  switch (_itemType) {
    case BANNER_MALL:
      return {allMall().userInfo(_mallIInfo).buyCount, _mallIInfo.buyLimit};
    case ESCALATION:
      return {_escalationInfo.userInfo(web._lstEscalationMallBuyInfo).buyCount, _escalationInfo.buyLimit};
    case EVENT_SHOP:
      return {_eventCashShopInfo->userInfo(web._lstEventShopBuyInfo).buyCount, _eventCashShopInfo->buylimit};
    case DAY_PASS:
      return {};
    default:
      return {0, 1};
  }
}

// Passes and starter packages are gathered without a period, so only monthly packages bring their
// own _limitTime to the last case.
int64_t Offer::endDate() const {
  return _itemType == BANNER_MALL  ? _mallIInfo.endDate
         : _itemType == ESCALATION ? _escalationInfo.endDate
         : _itemType == EVENT_SHOP ? *_eventCashShopInfo->endDate
                                   : _limitTime;
}

int64_t Offer::startDate() const {
  return _itemType == BANNER_MALL  ? _mallIInfo.startDate
         : _itemType == ESCALATION ? _escalationInfo.startDate
         : _itemType == EVENT_SHOP ? *_eventCashShopInfo->startDate
                                   : _startTime;
}

bool Offer::runs() const {
  // A date below 1 leaves that side open. With start 0 and end 500 the offer runs up to and
  // including 500, provided its limit is not reached.
  return (startDate() < 1 || startDate() <= now()) && (endDate() < 1 || now() <= endDate()) &&
         !limit().isReached();
}

// Starter packages, monthly packages and passes are sold to everyone.
int32_t Offer::neededVip() const {
  const bool isForAll = _itemType == FIRST_LIMIT || _itemType == MONTH_LIMIT || _itemType == DAY_PASS;
  return isForAll || !_packageInfo ? 0 : _packageInfo->user_vip;
}

// Finds the banner entry for the same tab and product, and returns it only if it names an item.
// Passes carry no package and so end at the first check.
const MALL_INFO* Offer::promotion() const {
  if (!_packageInfo || _itemType == EVENT_SHOP) return nullptr;
  const int32_t mallIndex = _itemType == BANNER_MALL  ? _mallIInfo.mallIndex
                            : _itemType == ESCALATION ? _escalationInfo.mallIndex
                                                      : _packageInfo->mallIndex;
  // The tab is part of the lookup, so the same product listed under another tab does not count.
  const MALL_INFO* entry =
      allMall().GetMallInfo(Define::MALL_TYPE::MALL_TYPE_BANNER, mallIndex, _packageInfo->productID);
  return entry && entry->itemType > 0 && entry->itemId > 0 ? entry : nullptr;
}

BannerOffers MakeBannerMallInfoLIst(int32_t category) { return Gathering(category).gather(); }

// Newcomers and returning players who have bought something see their own tab. So do all newcomers if the
// tables say so. The others see the lasting offers if their VIP grade is low or they have just come back and
// the tables say so, else those for a time.
BannerMallArg::TAB_TYPE defaultBannerTab(bool hasNewcomersTab) {
  const auto define = [](UIDefine::TYPE place) { return tables().GetUiDefineValue(place); };
  // One purchase record with the entry's seq is enough; the count stored in it is not looked at.
  const auto hasBought = [](const MALL_INFO& entry) {
    return std::ranges::count(allMall()._lstUserMallInfo, entry.seq, &USER_MALL_INFO::mallSeq) > 0;
  };
  // Ownership is inferred: a banner pass that can't be bought at the moment is taken as one the
  // player holds.
  const auto holdsPass = [](const IAP_INFO& product) {
    const REWARD_ITEM_INFO& pass = product.rewardItemInfo;
    return isBannerPass(product) && !shop::CanBuyDayPass(pass.reward_ItemType, pass.reward_iteminfoID);
  };
  const auto hasBoughtAnything = [&] {
    const auto lasting = allMall().GetMallInfoList(Define::MALL_TYPE::MALL_TYPE_BANNER, NO_LIMIT);
    return global().privilegeInfo.firstBuyIAP || global().privilegeInfo.secondBuyIAP ||
           std::ranges::any_of(lasting, hasBought) || std::ranges::any_of(tables()._iapInfoMap, holdsPass) ||
           allMall().knowsPurchasesOfThisMonth();
  };
  if (hasNewcomersTab && hasBoughtAnything()) return NEW_COMEBACK;
  if (define(UIDefine::BANNER_MALL_TAB_NEWBIE) == 1 && util::IsNewbieStampUser()) return NEW_COMEBACK;
  const int32_t vipTab = define(UIDefine::BANNER_MALL_TAB_VIP);
  // A table value of 0 or less turns the VIP rule off. With 3, a player of grade 2 starts on
  // NO_LIMIT and one of grade 3 on TIME_LIMIT, unless the comeback rule applies.
  const bool isBelowVip = vipTab > 0 && util::vipGrade() < vipTab;
  const bool isBack = define(UIDefine::BANNER_MALL_TAB_COMEBACK) == 1 && util::IsComebackStampUser();
  return isBelowVip || isBack ? NO_LIMIT : TIME_LIMIT;
}
