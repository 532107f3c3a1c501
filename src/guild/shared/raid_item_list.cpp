/*
 * Turns an offered raid item into the object behind it and lets the player pick one from a sliding
 * list. Lender 0 leads to the player's inventory, another number to the guild's maps of lent
 * items, so an item can vanish between two lookups. A tap marks a row and redraws the list; the
 * choice leaves through the equip callback of the marked row, which the list's owner has to set.
 */
#include "guild/shared/raid_item_list.h"

#include "app/guild_manager.h"
#include "data/records/rows_skillcard.h"
#include "guild/shared/raid_teams.h"
#include "items/loadouts/loadout_list.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"

namespace {

using enum Define::ITEM_TYPE::Type;

const TemplateClass<GuildRaidEquipItem> registered{"GuildRaidEquipItem", "TESTMODE_ITEM_LIST"};

// Gives null both for a lender without an entry and for an entry that isn't valid. The pointer
// leads into the map, so don't keep it.
template <class Lent>
const Lent* lentBy(int64_t account, const std::map<int64_t, Lent>& all) {
  const auto found = all.find(account);
  return found != all.end() && found->second.IsVaild() ? &found->second : nullptr;
}

LoadoutItem shownAs(const RaidItem& item) {
  if (item.lender != 0)
    return LoadoutItem::othersOwn(item.itemType, {.card = item.card(), .goods = item.goods()});
  return {.itemType = item.itemType, .seq = item.seq};
}

}  // namespace

// --- an item

std::shared_ptr<Goods> RaidItem::goods() const {
  if (itemType != ITEM_TYPE_GOODS || seq < 1) return nullptr;
  if (lender == 0) return inventory().GetGoods(seq);
  const auto* lent = lentBy(lender, guild()._dicGuildRaidGoodsItem);
  // If the lender now lends number 9 and this item says 7, the answer is null, not item 9.
  return lent && lent->goods.seq == seq ? Goods::Create(lent->goods) : nullptr;
}

std::shared_ptr<SkillCard> RaidItem::card() const {
  if (itemType != ITEM_TYPE_SKILLCARD || seq < 1) return nullptr;
  if (lender == 0) return inventory().GetSkillCard(seq);
  const auto* lent = lentBy(lender, guild()._dicGuildRaidSkillItem);
  return lent && lent->skill.seq == seq ? SkillCard::Create(lent->skill) : nullptr;
}

// An item that can't be found counts as not banned, because its type is unknown.
bool RaidItem::isBanned() const {
  if (const auto worn = goods()) return raid::isBanned(itemType, worn->_type());
  const auto held = card();
  return held && raid::isBanned(itemType, held->skillCardInfo()->type);
}

// --- its row

void GuildRaidEquipItem::Show(const RaidItem& item) {
  showInRow(shownAs(item), *icon_, *labelName_);
  bgBlack_->setActive(item.isTaken || item.isBanned());
  goSupportRegstUser_->setActive(item.lender != 0);
  const GuildUserInfo* lender = guild().GetGuildUserInfo(item.lender);
  lender_->setText(lender ? lender->nickname : "");
  items::onTap(*goInfoBtn_, *this, [item] { shownAs(item).tellAbout(); });
}

void GuildRaidEquipItem::select(bool on, std::function<void()> equip) {
  // Must run before goSelect_ is switched on: a refresh of a row that is already selected then
  // stays silent.
  if (const auto clips = object().get<engine::ClipPlayer>(); clips && on && !goSelect_->active())
    clips->play("testmode_btn_select");
  goSelect_->setActive(on);
  goSupportRegstUser_->setActive(!on && item().lender != 0);  // the buttons take its place
  items::onTap(*goEquipBtn_, *this, std::move(equip));
}

// --- the list

void RaidItemList::show(std::string_view side, std::string_view titleKey, std::vector<RaidItem> items,
                        bool isModal) {
  // The pair (0, 0) belongs to no real item, so the list opens with nothing marked.
  selected_ = {};
  title_->setText(text::of(titleKey));
  outside_->setActive(isModal);
  for (const items::Part* way : {&close_, &outside_}) items::onTap(**way, *this, [this] { closeTapped(); });
  rows_.tapped = [this](const RaidItem& item) {
    selected_ = {item.seq, item.lender};
    rows_.refresh();
  };
  rows_.decorate = [this](GuildRaidEquipItem& row) {
    // The callback holds its own copy of the item, and does nothing once the list is no longer
    // shown.
    row.select(std::pair(row.item().seq, row.item().lender) == selected_, [this, item = row.item()] {
      if (isShown()) equip(item);
    });
  };
  slideIn("GUILD_POPUP_WIDGET_" + std::string(side));
  rows_.set(std::move(items));
}

void RaidItemList::hide() {
  outside_->setActive(false);
  SlidingPanel::hide();
}
