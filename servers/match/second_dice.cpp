#include "servers/match/second_dice.h"

#include "data/records/define.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "servers/trade.h"

namespace servers {

namespace {

constexpr int32_t ticketType = Define::ITEM_TYPE::ITEM_TYPE_INSTANCE;

bool asksAPrice(const PlayTypeCategory& kind) {
  return kind._isGrade || kind.guildType != PlayTypeCategory::NoGuild || kind.isTournament ||
         kind.isLeagueTournament || kind.isFinalTournament || kind.isTeamTag;
}

void tellTickets(Player& player) { tellItem(player, countedItem(player, ticketType, SecondDice::ticketId)); }

}  // namespace

SecondDice::SecondDice(Player& owner, const USER_EQUIP_INFO& equip, int32_t playType)
    : owner_(&owner),
      firstId_(equip.dice.iteminfo_dice_ID),
      secondId_(equip.secondDice.iteminfo_dice_ID),
      price_(setting(GLOBAL_DATA::USE_SECOND_DICE_CASH)),
      areAllowed_(equip.dice.ShownGrade() >= setting(GLOBAL_DATA::HIDDEN_DICE_EQUIP_MAIN_DICE_GRADE)),
      areFree_(!asksAPrice(*PlayTypeCategory::of(playType))) {}

void SecondDice::giveTicket(Player& player) {
  grant(player, ticketType, 1, ticketId);
  tellTickets(player);
}

SecondDice::State SecondDice::state() const {
  if (secondId_ < 1) return atHand;  // without second dice the client has no button to lock
  if (!areAllowed_) return firstTooPlain;
  return canPay(forDiamonds) || canPay(forTicket) ? atHand : tooDear;
}

void SecondDice::choose(int32_t slot) {
  const bool isAskedFor = slot == forDiamonds || slot == forTicket;
  slot_ = isAskedFor && secondId_ > 0 && areAllowed_ && canPay(Slot(slot)) ? Slot(slot) : first;
}

int32_t SecondDice::throwThem() {
  if (!areTaken() || !canPay(slot_)) {
    putBack();
    return firstId_;
  }
  pay();
  ++timesThrown_;
  putBack();
  return secondId_;
}

bool SecondDice::canPay(Slot slot) const {
  if (areFree_) return true;
  return slot == forTicket ? amountOf(*owner_, ticketType, ticketId) > 0
                           : owner_->wallet.cash_value >= price_;
}

void SecondDice::pay() const {
  if (areFree_) return;
  if (slot_ == forTicket) {
    servers::pay(*owner_, ticketType, 1, ticketId);
    return tellTickets(*owner_);
  }
  owner_->wallet.cash_value -= price_;
  tellWallet(*owner_);
}

}  // namespace servers
