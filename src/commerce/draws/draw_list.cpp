/*
 * Joins the catalogue's entries with the product rows of the tables into offers, and the offers
 * into the groups that a shop lists. An offer exists where both sides know the product. Prices,
 * tickets and mileage are not stored in it but read from the player's state at each call, so the
 * answers can change while a shop is open.
 */
#include "commerce/draws/draw_list.h"

#include "commerce/shared/mall_rules.h"
#include "core/time_manager.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "items/wallet_checks.h"

namespace draws {

constexpr int32_t gachaMall = Define::MALL_TYPE::MALL_TYPE_GACHA;

std::optional<Offer> Offer::of(int32_t mallIndex, int32_t productID) {
  const MALL_INFO* entry = allMall().GetMallInfo(gachaMall, mallIndex, productID);
  const GACHA_MALL_INFO* product = tables().GetGachaMallInfo(mallIndex, productID);
  return entry && product ? std::optional(Offer{*entry, product}) : std::nullopt;
}

int32_t Offer::ticketID() const {
  const GACHA_TICKET_INFO* ticket = ticketForDraw(entry.mallIndex, entry.productID);
  return ticket && ticketCount() > 0 ? ticket->ticketID : -1;
}

// The product numbers count in these two malls alone; the same number in another mall does not
// match.
bool Offer::isTicketOnly() const {
  constexpr std::array withoutPrice{168, 390};
  const bool isPlainDraw =
      entry.mallIndex == GACHA_MALL_INDEX_SKILLCARD || entry.mallIndex == GACHA_MALL_INDEX_GOODS;
  return isPlainDraw && std::ranges::count(withoutPrice, entry.productID) > 0;
}

// An endDate of zero or less sets no end. An offer that ends at 1000 counts as over from 998 on.
bool Offer::IsOverTime() const {
  constexpr int64_t secondsOnTheWay = 3;
  return entry.endDate > 0 && entry.endDate < now() + secondsOnTheWay;
}

bool Offer::overfillsLuxuryPoints() const {
  return !util::CanReceiveItem(Define::ITEM_TYPE::ITEM_TYPE_MILEAGE_POINT, product->bonusLuckyPoint, false);
}

// Compares with the last step, so the steps must be sorted upwards. If that step needs 300, 290
// points and a bonus of 10 are enough.
bool Offer::fillsMileage() const {
  const auto steps = tables().GetGachaMileageList(entry.mallIndex, product->group);
  const USER_GACHA_MILEAGE_INFO* held = drawState().mileageOf(entry.mallIndex, product->group);
  return product->bonusMileage > 0 && held && !steps.empty() &&
         held->mileagePoint + product->bonusMileage >= steps.back()->need_mileage;
}

// Falls back to the other slot and gives null when both are empty.
const Offer* Group::preferring(Slot slot) const {
  const std::optional<Offer>& offer = offers[slot] ? offers[slot] : offers[slot == PACK ? ONCE : PACK];
  return offer ? &*offer : nullptr;
}

bool Group::hasFreeDraw() const {
  return std::ranges::any_of(
      offers, [](auto& offer) { return offer && (offer->ticketCount() > 0 || offer->IsVipFree()); });
}

// The first counted offer decides, even when it has no bonus and a later one might.
bool Group::hasBonus(int32_t shopMall) const {
  for (const std::optional<Offer>& offer : offers)
    if (offer && offer->isCounted())
      return !allMall()
                  .bonusesOf(Define::PRODUCT_TYPE::PRODUCT_TYPE_GACHA_MALL, shopMall, offer->entry.productID)
                  .empty();
  return false;
}

std::optional<int64_t> Group::end() const {
  std::optional<int64_t> later;
  for (const std::optional<Offer>& offer : offers) {
    if (!offer) continue;
    if (offer->entry.endDate < 0) return {};
    later = std::max(later.value_or(0), offer->entry.endDate);
  }
  return later;
}

std::vector<Group> groupsOf(std::span<const int32_t> mallIndexes, bool isTutorial) {
  constexpr int32_t tutorialGroup = 1, tutorialProduct = 1;
  std::vector<Group> groups;
  for (const int32_t mallIndex : mallIndexes)
    for (const MALL_INFO& entry : allMall().GetMallInfoDictionary(gachaMall, mallIndex)) {
      const GACHA_MALL_INFO* product = tables().GetGachaMallInfo(mallIndex, entry.productID);
      if (!product || (isTutorial && product->group != tutorialGroup) ||
          !util::IsUserTypeCheck(entry.userType))
        continue;
      // Positions count from one: 1 is the draw of ten, 2 the single draw, and an entry with
      // another position is left out.
      const int32_t slot = product->purchaseButtonPosition - 1;
      if (slot != Group::PACK && slot != Group::ONCE) continue;
      const auto known = std::ranges::find(groups, product->group, &Group::group);
      // The reference holds for this pass only, since a later emplace_back may move the groups.
      Group& group = known != groups.end() ? *known : groups.emplace_back(Group{mallIndex, product->group});
      group.offers[slot] = Offer{entry, product};
    }
  // No group is empty here, so the preferred offer is never null. In a tutorial its product comes
  // first, because false sorts before true; otherwise displayOrder decides alone.
  std::ranges::stable_sort(groups, {}, [&](const Group& group) {
    const MALL_INFO& entry = group.preferring(Group::ONCE)->entry;
    return std::pair(!isTutorial || entry.productID != tutorialProduct, entry.displayOrder);
  });
  return groups;
}

// Searches from the top of steps sorted upwards. With steps at 100, 200 and 300, 230 points give
// index 1, and 50 give none.
std::optional<size_t> reachedStep(std::span<const GACHA_MILEAGE_INFO* const> steps, int64_t points) {
  for (size_t step = steps.size(); step-- > 0;)
    if (steps[step]->need_mileage <= points) return step;
  return {};
}

}  // namespace draws
