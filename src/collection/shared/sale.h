// A request has room for few things, mostly ten, so a larger sale is a chain of requests:
//
//   while (!chosen.empty()) {
//     const auto batch = collection::nextBatch(chosen, &Goods::_seq);
//     const auto sold = co_await reply<P_GC_RESELL_GOODS>(NetworkProcess::Send_CG_RESELL_GOODS(batch));
//     if (!sold || !collection::dropSold(chosen, sold->userItemSeq, &Goods::_seq)) break;
//   }
//   PopupManager::ShowToastResellResult(...);  // what has come so far
#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <span>
#include <vector>

#include "data/records/define.h"
#include "items/owned/sales.h"

namespace collection {

// What the chosen things would bring, in the currency of the first; an empty sale shows gold.
template <class Items, class CurrencyOf, class PriceOf>
SaleTotal worthOf(const Items& chosen, CurrencyOf currencyOf, PriceOf priceOf) {
  SaleTotal total{.currency = Define::ITEM_TYPE::ITEM_TYPE_GOLD};
  if (!chosen.empty()) total.currency = std::invoke(currencyOf, chosen.front());
  for (const auto& item : chosen) total.price += std::invoke(priceOf, item);
  return total;
}

// The serial numbers of the first `size`; zeros after the last.
template <size_t size = 10, class Item, class SeqOf = std::identity>
std::array<int64_t, size> nextBatch(const std::vector<Item>& chosen, SeqOf seqOf = {}) {
  std::array<int64_t, size> batch{};
  for (size_t i = 0; i < std::min(size, chosen.size()); ++i) batch[i] = std::invoke(seqOf, chosen[i]);
  return batch;
}

// Removes what the reply has sold. False when it has sold none of it: repeating the request would never end.
template <class Item, class SeqOf = std::identity>
bool dropSold(std::vector<Item>& chosen, std::span<const int64_t> sold, SeqOf seqOf = {}) {
  return std::erase_if(chosen, [&](const Item& item) {
           return std::ranges::count(sold, std::invoke(seqOf, item)) > 0;
         }) > 0;
}

}  // namespace collection
