#pragma once

#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "servers/chance.h"
#include "servers/connection.h"

namespace servers {

enum class AccountKind {
  sample,     // owns some of everything and can afford everything
  newPlayer,  // level 1, with what a new user is given; all tutorials are ahead
  returning,  // has been away for long, with a bit of everything
  hoarder,    // 3,000 cards, 1,000 pieces of equipment, 500 characters
  noUser,     // asked to create a user at the first login, and is then a new player
  other,      // one of the people who are made from the seed; never online
};

// An account. It lives as long as the servers do, online or not.
class Player : public HasStates<Player> {
 public:
  Player(Servers& servers, int64_t id, AccountKind kind);
  Player(const Player&) = delete;

  // To the game connection; nothing happens while there is none.
  void send(const PACKET_BASE& message) const;
  void refuse(int32_t code, int32_t value = 0) const;
  bool isOnline() const { return connection != nullptr && connection->isOpen(); }

  int64_t nextSeq() { return ++lastSeq_; }  // the serial number of a new item or mail

  Servers& servers;
  const int64_t id;
  AccountKind kind;
  Connection* connection = nullptr;
  int32_t checkSum = 0;  // given by the login service, shown to the game server
  Chance chance;

  USER_INFO userInfo;
  WALLET_INFO wallet;
  USER_EQUIP_INFO equip;
  USER_EQUIP_ITEM_SKILL_LIST_DECK decks;
  USER_PRIVILEGE_INFO privilege;
  USER_GAME_RECORD record;
  USER_INVENTORY_COUNT inventoryCount;

 private:
  int64_t lastSeq_ = 0;
};

// `player.state<Belongings>()`: the items of the main kinds, each list by rising serial number. What is
// equipped is a copy of one of them.
struct Belongings {
  std::vector<USER_ITEM_CHARACTER> characters;
  std::vector<USER_ITEM_DICE> dice;
  std::vector<USER_ITEM_SKILL> skillCards;
  std::vector<USER_ITEM_GOODS> goods;
};

// An item that can't be got anywhere is only lent, as in the hardcore mode.
template <class Row>
bool canBeOwned(const Row& row) {
  if constexpr (requires { row.itemGetPlaceInfoID; })
    return !row.itemGetPlaceInfoID.empty();
  else
    return true;
}

// Gives an account its name, level, money and items, as its kind has them. `character` is the first one of a
// new user; 0 is any.
void furnish(Player& player, int32_t character = 0);

}  // namespace servers
