// The tabs of the pets' store-room, whose popup takes a Context: "TabIndex", and to use something on a pet
// "IsUseItem" and "PetInfo".
#pragma once

#include <cstdint>

struct PetInventoryTabs {
  enum Type : int32_t { Food, Toy, SKill, Lang, Max };
};
