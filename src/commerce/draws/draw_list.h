// What a shop of draws offers, and on which terms.
#pragma once

#include "app/all_mall.h"
#include "commerce/shared/draw_state.h"
#include "data/records/rows_mall.h"

struct GACHA_MILEAGE_INFO;

namespace draws {

// A product of the tables with its entry in the catalogue.
struct Offer {
  MALL_INFO entry;
  const GACHA_MALL_INFO* product = nullptr;

  static std::optional<Offer> of(int32_t mallIndex, int32_t productID);  // while it is on sale
  bool isOnSale() const { return of(entry.mallIndex, entry.productID).has_value(); }
  bool isImprint() const { return entry.mallIndex >= GACHA_MALL_INDEX_IMPRINT_SKILLCARD; }

  int32_t buyCount() const { return allMall().userInfo(entry).buyCount; }
  int64_t price() const { return product->GetBuyValue(buyCount()); }
  int32_t ticketCount() const { return tickets().GachaTicketCount(entry.mallIndex, entry.productID); }
  int32_t ticketID() const;  // -1 when the player has no ticket for it
  bool IsVipFree() const { return *product->isVipUI && IsAbleVipEnhanceFree(entry.mallIndex); }
  bool isCounted() const { return IsCounting(GetRewardType(entry.mallIndex), entry.productID); }
  bool isTicketOnly() const;
  bool IsOverTime() const;  // true also so near the end that a request would come late

  bool overfillsLuxuryPoints() const;
  bool fillsMileage() const;
};

// A row of the list: the draw of ten and the single draw of one group, or the select draw.
struct Group {
  enum Slot { PACK, ONCE };
  static constexpr int32_t selectDraw = -1;

  int32_t mallIndex = 0, group = selectDraw;
  std::array<std::optional<Offer>, 2> offers = {};

  bool isSelectGacha() const { return group == selectDraw; }
  const Offer* preferring(Slot slot) const;
  bool hasFreeDraw() const;
  bool hasBonus(int32_t shopMall) const;
  std::optional<int64_t> end() const;  // when the last of its offers ends; none when one has no end
};

// Groups the draws of these malls, in the order in which they are shown. A tutorial sees only the first
// group.
std::vector<Group> groupsOf(std::span<const int32_t> mallIndexes, bool isTutorial);

// The highest of a group's mileage steps that the points reach.
std::optional<size_t> reachedStep(std::span<const GACHA_MILEAGE_INFO* const> steps, int64_t points);

}  // namespace draws
