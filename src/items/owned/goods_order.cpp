/*
 * Orders goods by five numbers compared from left to right, so a later one decides only when those
 * before it are equal.
 */
#include "items/owned/goods_order.h"

std::array<int64_t, 5> util::strengthOf(const Goods& goods) {
  return {goods._grade(), goods.ImprintLevel(), goods._transcendGrade(), goods._enchantExp(),
          goods._itemGoods() ? goods._group() : -1};
}

std::vector<std::shared_ptr<Goods>> util::GetGoodsSortedList(std::vector<std::shared_ptr<Goods>> goodsList) {
  std::vector<std::pair<std::array<int64_t, 5>, std::shared_ptr<Goods>>> found;
  // std::move is only a cast here; the pointer is moved after both arguments are evaluated, so
  // strengthOf still reads a live object.
  for (auto& goods : goodsList) found.emplace_back(strengthOf(*goods), std::move(goods));
  // Goods of equal strength keep the order in which they were given.
  std::ranges::stable_sort(found, std::greater<>(), [](const auto& one) { return one.first; });
  std::ranges::transform(found, goodsList.begin(), [](auto& one) { return std::move(one.second); });
  return goodsList;
}
