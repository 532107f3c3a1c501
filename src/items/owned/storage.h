// How much room there is for a kind of item, and what more of it costs.
#pragma once

#include <cstdint>

// `Item` tells its table with storageSteps() and the present size with storageSize().
template <class Item>
struct Storage {
  static int32_t _buyInvenPriceType() { return Item::storageSteps()[0].sell_ItemType; }
  // -1 at the last step, and for a size that is no step.
  static int64_t _buyInvenPrice() {
    const int64_t step = presentStep();
    const auto* next = step < 0 ? nullptr : Item::storageSteps().at(step + 1);
    return next ? next->sell_ItemValue : -1;
  }
  // -1 for a size that is no step.
  static int32_t GetNextLevelInventoryCount() {
    const int64_t step = presentStep();
    if (step < 0) return -1;
    const auto* next = Item::storageSteps().at(step + 1);
    return next ? next->max_inventory : Item::storageSize();
  }
  static int32_t GetMaxLevelInventory() {
    return Item::storageSteps()[int64_t(Item::storageSteps().size()) - 1].max_inventory;
  }
  static bool IsMaxLevelInventory() { return Item::storageSize() >= GetMaxLevelInventory(); }

 private:
  static int64_t presentStep() {
    const auto& steps = Item::storageSteps();
    for (const auto& step : steps)
      if (step.max_inventory == Item::storageSize()) return &step - steps.begin();
    return -1;
  }
};
