// What an action is called and what it costs or brings ("frames/collection_action").
//
//   PriceButton enchant{this, "btn_enchant"};
//   enchant.onTap([this] { start(send()); });
//   enchant.show(ITEM_TYPE_GOLD, price);
//   enchant.dim(materials.empty());
#pragma once

#include "data/records/kinds.h"
#include "items/icons/item_parts.h"

struct USER_ITEM_OTHER;

// In place of a price that a member pays with points.
void showMembershipPoints(widget::Texture& icon, widget::Label& amount);

class PriceButton {
 public:
  PriceButton(engine::Component* owner, const std::string& path)
      : button(owner, path),
        label(owner, path + "/label"),
        amount(owner, path + "/price/label"),
        icon(owner, path + "/price/ico"),
        disable_(owner, path + "/disable"),
        owner_(owner) {}

  void onTap(std::function<void()> action) const { items::onTap(*button, *owner_, std::move(action)); }
  void show(ItemKind itemType, int64_t value, int32_t itemId = 0) const;
  // In place of a price: a free ticket, and how many the player has. `kind` is one of
  // Define::FREE_TICKET_ENCHANT_TYPE.
  void showFreeTicket(int32_t kind, const USER_ITEM_OTHER& ticket) const;
  void dim(bool dimmed) const { disable_->setActive(dimmed); }  // it still takes the tap, to say why not
  void setActive(bool shown) const { button->setActive(shown); }

  items::Part button;
  Bound<widget::Label> label, amount;
  Bound<widget::Texture> icon;

 private:
  items::Part disable_;
  engine::Component* owner_;
};
