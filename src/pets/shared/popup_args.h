// What the popups about pets are told. An amount that the player chooses there is passed to `chosen`.
#pragma once

#include <functional>
#include <optional>

#include "data/records/item_base.h"
#include "data/records/pet_records.h"
#include "data/records/user_items.h"

// PET_ITEM_INVENTORY, the store-room. With a pet its things are used on that pet, else they are sold.
struct PetWarehouseArg {
  enum Tab : int32_t { Food, Toy, SKill, Lang, Max };
  Tab tab = Food;
  std::optional<USER_PET_INFO> pet = {};
};

// PET_ITEM_SELL and PET_USE_ITEM.
struct PetItemArg {
  USER_ITEM_OTHER item;
  int32_t most = std::numeric_limits<int32_t>::max();
  std::function<void(int32_t amount)> chosen = {};
};

// PET_FEED_BUY.
struct PetPurchaseArg {
  REWARD_ITEM_INFO item;
  int32_t priceType = 0;
  int64_t price = 0;  // of one
  std::function<void(int32_t amount)> chosen = {};
};

// PET_INFO_EQUIP.
struct PetInfoArg {
  USER_PET_INFO pet;
  bool isEquipped = false;
};

// PET_COMPAREINFO_EQUIP: the pet that comes along now, and the one that may take its place. PET_TRAINING_RESULT:
// the pet before and after its training.
struct TwoPetsArg {
  USER_PET_INFO first, second;
};

struct PetRenamingArg {
  int64_t petSeq = 0;
  bool isFree = false;
};
