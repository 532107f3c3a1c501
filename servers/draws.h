// The odds of the draws. What is published and what is drawn both come from here.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/gacha_mall_index.h"
#include "servers/player.h"

struct GACHA_MALL_INFO;
struct REWARD_ITEM_INFO;

namespace servers {

struct Prize {
  int32_t id = 0;
  int32_t grade = 0;  // only characters are drawn in several
  int32_t weight = 0;
};

// What that table of the mall holds. Dust is drawn by its dice.
std::vector<Prize> prizesOf(int32_t mallIndex, int32_t probID);
// What a ticket for characters, cards or equipment can bring, by its item type and id.
std::vector<Prize> prizesOfTicket(int32_t itemType, int32_t id);
std::vector<Prize> dustAmounts(int32_t probID = 1);  // `id` is the amount
// The numbers of the tables that a product draws from, one for each item. Dust has a single table, which can
// change with the purchases made.
std::vector<int32_t> tablesOf(int32_t mallIndex, const GACHA_MALL_INFO& product, int32_t buyCount = 0);
const Prize& drawFrom(const std::vector<Prize>& prizes, Chance& chance);
const Prize& rarestOf(std::span<const Prize> prizes);  // of those that were drawn
// Give the player what was drawn, and fill in how the replies tell it.
void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_CHARACTER> told);
void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_SKILL> told,
              std::span<int32_t> rare);  // repeats the ids of rare cards, and has 0 for the others
void addDrawn(Player& player, std::span<const Prize> prizes, std::span<USER_ITEM_GOODS> told, int32_t& rarest,
              int32_t& rare);
// An item from that part of a random box.
const REWARD_ITEM_INFO& drawFromBox(Player& player, int32_t probIndex);

// `player.state<DrawRecords>()`
struct DrawRecords {
  explicit DrawRecords(Player& player);
  USER_GACHA_TICKET_INFO& ticket(int32_t mallIndex, int32_t productID);
  USER_GACHA_MILEAGE_INFO& mileage(int32_t mallIndex, int32_t group);

  std::vector<USER_GACHA_TICKET_INFO> tickets;
  std::vector<USER_GACHA_MILEAGE_INFO> mileages;
  USER_SELECT_GACHA_INFO select;
};

// Mails the cards that the select draw has dealt, and begins its next state. For a paid set the store calls
// it.
void takeSelectedCards(Player& player);

}  // namespace servers
