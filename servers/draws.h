// The odds of the draws. What is published and what is drawn both come from here.
#pragma once

#include "data/records/account_progress.h"
#include "servers/player.h"

struct GACHA_MALL_INFO;

namespace servers {

struct Prize {
  int32_t id = 0;
  int32_t grade = 0;  // only characters are drawn in several
  int32_t weight = 0;
};

// One table of a mall: characters, cards, equipment, dice for their dust, or imprint materials.
std::vector<Prize> prizesOf(int32_t mallIndex, int32_t probID);
std::vector<Prize> dustAmounts();  // `id` is the amount
// The table of each item of a draw. Dust has one, which can change with the purchases made.
std::vector<int32_t> tablesOf(int32_t mallIndex, const GACHA_MALL_INFO& product, int32_t buyCount = 0);
const Prize& drawFrom(const std::vector<Prize>& prizes, Chance& chance);

// `player.state<DrawRecords>()`
struct DrawRecords {
  explicit DrawRecords(Player& player);
  USER_GACHA_TICKET_INFO& ticket(int32_t mallIndex, int32_t productID);
  USER_GACHA_MILEAGE_INFO& mileage(int32_t mallIndex, int32_t group);

  std::vector<USER_GACHA_TICKET_INFO> tickets;
  std::vector<USER_GACHA_MILEAGE_INFO> mileages;
  USER_SELECT_GACHA_INFO select;
};

// The dealt set goes to the mailbox, and the select draw on to its next state. The store calls it for a paid
// one.
void takeSelectedCards(Player& player);

}  // namespace servers
