// A player's second dice. Before each throw they can be taken in place of the first, and put back. In some
// matches a throw with them costs diamonds or a ticket.
#pragma once

#include "servers/match/loadouts.h"

namespace servers {

class Player;

class SecondDice {
 public:
  static constexpr int32_t ticketId = StartItem::secondDice;
  enum State : int32_t { atHand = -1, firstTooPlain, tooDear };

  SecondDice() = default;
  SecondDice(Player& owner, const USER_EQUIP_INFO& equip, int32_t playType);
  static void giveTicket(Player& player);

  State state() const;
  void choose(int32_t slot);  // a slotId of CG_CHANGE_DICE; the first dice stay if the second can't be had
  void putBack() { slot_ = first; }
  bool areTaken() const { return slot_ != first; }
  int32_t inHand() const { return areTaken() ? secondId_ : firstId_; }
  // Answers the id of the dice that are thrown: the first ones if the player can't pay for the others any more.
  int32_t throwThem();
  int32_t timesThrown() const { return timesThrown_; }

 private:
  enum Slot : int32_t { first, forDiamonds, forTicket };
  bool canPay(Slot slot) const;
  void pay() const;

  Player* owner_ = nullptr;
  int32_t firstId_ = 0, secondId_ = 0;
  int64_t price_ = 0;
  bool areAllowed_ = false, areFree_ = true;
  Slot slot_ = first;
  int32_t timesThrown_ = 0;
};

}  // namespace servers
