/*
 * Picks the single offer that the lobby puts in front. Each of the two finders drops the offers
 * that don't run, can't be sold or are for other users, and hands the rest to Best, which keeps
 * one with characters and one with dice and then decides between them. newbieOffer compares the
 * two results by their end. The finders return pointers into the mall data, or null when nothing
 * fits.
 */
#include "commerce/offers/newbie_offers.h"

#include "app/all_mall.h"
#include "app/web_data_manager.h"
#include "commerce/packages/banner_offers.h"
#include "commerce/shared/mall_rules.h"
#include "core/time_manager.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"

namespace {

// Both the first and the last moment count as running; an endDate of -1 rules the offer out.
bool runs(const auto& offer) {
  const int64_t now = ::now();
  return offer.mallType == Define::MALL_TYPE::MALL_TYPE_BANNER && offer.endDate != -1 &&
         offer.startDate <= now && now <= offer.endDate;
}

const IAP_PACKAGE_INFO* soldPackage(const auto& offer) {
  const auto* package = tables().iapPackageMap.find(offer.productID);
  return offer.mallIndex == BannerMallArg::TIME_LIMIT && package && util::CheckSubDollarPricing(*package)
             ? package
             : nullptr;
}

// Which offers are better: those that end later, then those of a higher rank in their category.
auto worth(const auto& offer) { return std::pair(offer.endDate, BannerOffer::rankOf(offer.displayOrder)); }

int32_t categoryOf(const auto& offer) { return BannerOffer::categoryOf(offer.displayOrder); }

// Finds the best offer with characters, and the best with dice. Other categories don't take part.
template <class Offer>
struct Best {
  // Slot 0 is for Character and slot 1 for Dice, so Dice has to follow Character directly in the
  // enum. The pointers refer to the offers passed to consider, which must outlive this object.
  std::array<const Offer*, 2> ofCategory{};

  void consider(const Offer& offer) {
    const int32_t category = categoryOf(offer);
    if (category != BannerOffer::Character && category != BannerOffer::Dice) return;
    const Offer*& best = ofCategory[category - BannerOffer::Character];
    // On equal worth the offer considered earlier stays.
    if (!best || worth(offer) > worth(*best)) best = &offer;
  }
  // Null if neither category has an offer. The comparison is called only when both have one, so it
  // may take references.
  const Offer* ofBoth(auto&& isFirstBetter) const {
    const auto [first, second] = ofCategory;
    if (!first || !second) return first ? first : second;
    return isFirstBetter(*first, *second) ? first : second;
  }
};

}  // namespace

const MALL_INFO* util::GetNewbieMallFirstData() {
  Best<MALL_INFO> best;
  for (const MALL_INFO& offer : allMall()._lstMallInfo) {
    if (!runs(offer) || isSoldOut(offer) ||
        !allMall().GetMallInfo(offer.mallType, offer.mallIndex, offer.productID))
      continue;
    const auto* package = offer.productID < 0 ? nullptr : soldPackage(offer);
    // An offer with a product passes only if the package names this very offer by its seq. A
    // negative productID means there is no package to check.
    if (offer.productID >= 0 && (!package || package->mallSeq != offer.seq)) continue;
    if (IsUserTypeCheck(offer.userType)) best.consider(offer);
  }
  // With equal end and rank the higher seq wins.
  return best.ofBoth([](const MALL_INFO& first, const MALL_INFO& second) {
    return std::pair(worth(first), first.seq) > std::pair(worth(second), second.seq);
  });
}

const ESCALATION_MALL_INFO* util::GetNewbieESMallFirstData() {
  Best<ESCALATION_MALL_INFO> best;
  const WebDataManager& data = WebDataManager::instance();
  for (const auto& [group, steps] : data._mapEscalationMallInfo) {
    const ESCALATION_MALL_INFO* step = data.GetEscalationMallInfoByGroup(group);
    if (!step || !runs(*step) || (step->productID >= 0 && !soldPackage(*step))) continue;
    if (IsOneOfUserTypes(step->UserStoreType)) best.consider(*step);
  }
  // Only the end counts between the categories, not the rank, and on a tie the characters win.
  return best.ofBoth([](const auto& first, const auto& second) { return first.endDate >= second.endDate; });
}

util::NewbieOffer util::newbieOffer() {
  NewbieOffer best;
  if (const MALL_INFO* banner = GetNewbieMallFirstData()) best = {banner->endDate, categoryOf(*banner)};
  // A step must end strictly later, so on a tie the banner stays. Without a banner endDate is
  // still -1, and a running step wins.
  if (const auto* step = GetNewbieESMallFirstData(); step && step->endDate > best.endDate)
    best = {step->endDate, categoryOf(*step)};
  return best;
}
