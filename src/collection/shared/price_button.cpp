#include "collection/shared/price_button.h"

#include "data/records/define.h"
#include "data/records/user_items.h"
#include "text/format.h"
#include "text/icon_texts.h"
#include "text/text_of.h"

void showMembershipPoints(widget::Texture& icon, widget::Label& amount) {
  icon.setPath(IconTexts::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_MEMBERSHIP_POINT, 0));
  amount.setText(text::of("membership_free"));
}

void PriceButton::show(ItemKind itemType, int64_t value, int32_t itemId) const {
  icon->setPath(IconTexts::GetTextureNameFromItemType(itemType, itemId));
  amount->setText(text::format("{0:N0}", value));
}

void PriceButton::showFreeTicket(int32_t kind, const USER_ITEM_OTHER& ticket) const {
  icon->setPath(IconTexts::GetTextureNameDuelistFreeTicket(kind, ticket.iteminfo_ID));
  amount->setText(text::format("{0:N0}", ticket.value));
}
