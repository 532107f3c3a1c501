/*
 * Lets the player set up raid teams and choose items to lend or borrow. Edits go into a working
 * copy of the teams, kept beside the server's last known state; comparing the two tells what is
 * unsent and what SetInfo() may overwrite. A tap on a slot opens a list, the chosen item comes
 * back through equip(), and closeList() redraws the teams or the support slots, depending on the
 * current mode. Init() must run first, since it stores the parts that the other methods reach
 * through and connects the callbacks.
 */
#include "guild/shared/raid_loadout.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/schedules.h"
#include "data/records/equip_flag.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_guild_activity.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_requests.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/loadout_dice.h"
#include "items/loadouts/deck_button.h"
#include "items/loadouts/loadout_list.h"
#include "items/owned/card_order.h"
#include "items/owned/goods_order.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"
#include "ui/kit.h"

using Setting = GUIGuildRaidItemSetting;

namespace {

using enum Define::ITEM_TYPE::Type;

int64_t me() { return global().OwnerInfo.accountSeq; }

// The two uses have different templates, and one of them may lack this button.
void onTapIfThere(engine::Object& root, std::string_view path, const engine::Component& owner,
                  std::function<void()> action) {
  if (const auto button = root.find(path)) items::onTap(*button, owner, std::move(action));
}

}  // namespace

// --- a team

void RaidTeamPanel::show(const raid::Team& team) {
  showCharacter(team.characterSeq);
  showDice(team.diceSeq);
  showGoods(team);
  // Card slots are numbered across both decks: with three places in the start deck, slot 4 is
  // addDeck_[1]. select() counts the same way, so both must change together.
  for (size_t slot = 0; slot < team.skillcardSeq.size(); ++slot) {
    const bool isStart = slot < startDeck_.size();
    auto& cell =
        ITEM_skillcard_small_list::at(isStart ? *startDeck_[slot] : *addDeck_[slot - startDeck_.size()]);
    const int64_t seq = team.skillcardSeq[slot];
    cell.Initialize(seq > 0 ? inventory().GetSkillCard(seq) : nullptr, static_cast<int32_t>(slot));
    cell.SetDraggable(false);
    cell.SetClickCb([this, slot](auto&) { tapped({ITEM_TYPE_SKILLCARD, slot}); });
  }
  select({});
}

void RaidTeamPanel::showCharacter(int64_t seq) {
  const auto character = seq > 0 ? inventory().GetCharacter(seq, false) : nullptr;
  characterOn_->setActive(character != nullptr);
  characterOff_->setActive(!character);
  items::onTap(*characterOff_, *this, [this] { tapped({ITEM_TYPE_CHARACTER}); });
  if (!character) return;
  auto& cell = ITEM_character_small_list::at(*character_);
  cell.InitializeItem(character);
  cell.SetState(ITEM_character_small_list::State::NORMAL);
  cell.SetRaidBanLock(nullptr, false);
  cell.SetClickCb([this](auto&) { tapped({ITEM_TYPE_CHARACTER}); });
}

void RaidTeamPanel::showDice(int64_t seq) {
  const auto owned = seq > 0 ? inventory().GetDiceBySeq(seq) : nullptr;
  // Without an owned dice a default record is drawn, so that the name and the picture of the
  // previous team don't stay behind.
  const USER_ITEM_DICE dice = owned ? *owned : USER_ITEM_DICE();
  diceName_->setText(items::loadoutDiceName(dice));
  ITEM_dice_small::at(*dice_).Init(dice, false,
                                   [this](const USER_ITEM_DICE&, bool) { tapped({ITEM_TYPE_DICE}); });
  showSockets(*holes_, *noHoles_, owned.get());
}

// The number in a slot has three meanings: above 0 it is an item, 0 is an open empty slot, and
// below 0 a locked one. An item that the inventory no longer has is drawn like an open empty slot.
void RaidTeamPanel::showGoods(const raid::Team& team) {
  for (size_t slot = 0; slot < goods_.size(); ++slot) {
    const int64_t seq = team.goodsSeq[slot];
    auto& cell = ITEM_goods_small_list::at(*goods_[slot]);
    if (const auto worn = seq > 0 ? inventory().GetGoods(seq) : nullptr) {
      cell.OnInitialized(worn);
      cell.SetEquip(false);
    } else {
      cell.OnInitialized_Empty();
      cell.SetEmpty(seq >= 0);
    }
    cell.SetLockSlot(seq < 0);
    cell._clickCb = [this, slot](auto&) { tapped({ITEM_TYPE_GOODS, slot}); };
  }
  for (size_t slot = 0; slot < linked_.size(); ++slot) {
    // Slot n and slot n + raid::mainGoods form a pair. The line between them lights up only if
    // both hold an item, so linked_ may not have more entries than there are main slots.
    const bool isPair = team.goodsSeq[slot] > 0 && team.goodsSeq[slot + raid::mainGoods] > 0;
    linked_[slot]->setActive(isPair);
    unlinked_[slot]->setActive(!isPair);
  }
}

// Exactly the given slot gets marked and all other marks are cleared in the same pass. That is why
// an empty RaidSlot, whose type is 0, serves to remove the selection.
void RaidTeamPanel::select(RaidSlot slot) {
  characterSelect_->setActive(slot.itemType == ITEM_TYPE_CHARACTER);
  leadIcon_->setActive(slot.itemType != ITEM_TYPE_CHARACTER);
  ITEM_dice_small::at(*dice_).SetSelect(slot.itemType == ITEM_TYPE_DICE);
  for (size_t i = 0; i < goods_.size(); ++i)
    ITEM_goods_small_list::at(*goods_[i]).SetSelect(slot == RaidSlot{ITEM_TYPE_GOODS, i}, false);
  size_t card = 0;
  for (const auto* deck : {&startDeck_, &addDeck_})
    for (const auto& place : *deck) {
      ITEM_skillcard_small_list::at(*place).SetHighlight(slot == RaidSlot{ITEM_TYPE_SKILLCARD, card});
      ++card;
    }
}

void showTeamButton(engine::Object& button, int32_t deck, bool isChosen) {
  showDeckButton(button, !util::IsOpenRaidDeckOpenVipGrade(deck), isChosen);
}

bool refuseLockedTeam(int32_t deck) {
  const bool isLocked = !util::IsOpenRaidDeckOpenVipGrade(deck);
  if (isLocked) PopupManager::ShowToastID("preset_alert_01");
  return isLocked;
}

void RaidTeamPanel::showTabs(int32_t chosen, const std::function<void(int32_t)>& choose) {
  for (int32_t deck = 0; deck < std::ssize(tabs_); ++deck) {
    showTeamButton(*tabs_[deck], deck, deck == chosen);
    // The capture copies choose as well, though it arrives as a reference: the buttons outlive the
    // caller's function object.
    items::onTap(*tabs_[deck], *this, [=] { choose(deck); });
  }
}

// --- lent items

void RaidSupportSlots::show(const RaidItem& goods, const RaidItem& card) {
  auto& goodsCell = ITEM_goods_small_list::at(*goods_);
  // goods() looks the item up again at each drawing, so equipment that is gone shows as an empty
  // slot.
  if (const auto chosen = goods.goods()) {
    goodsCell.OnInitialized(chosen);
    goodsCell.SetEquip(false);
  } else
    goodsCell.OnInitialized_Empty();
  goodsCell._clickCb = [this](auto&) { tapped(ITEM_TYPE_GOODS); };
  auto& cardCell = ITEM_skillcard_small_list::at(*card_);
  cardCell.Initialize(card.card(), -1);
  cardCell.SetDraggable(false);
  cardCell.SetClickCb([this](auto&) { tapped(ITEM_TYPE_SKILLCARD); });
  // Type 0 matches neither slot, which clears both marks after a redraw.
  select(0);
}

void RaidSupportSlots::select(ItemKind itemType) {
  ITEM_goods_small_list::at(*goods_).SetSelect(itemType == ITEM_TYPE_GOODS, false);
  ITEM_skillcard_small_list::at(*card_).SetHighlight(itemType == ITEM_TYPE_SKILLCARD);
}

// --- both

void Setting::Init(const Parts& parts, Use use) {
  // These have to be stored before anything below runs, because panel(), slots() and list() find
  // their components through them, and SetInfo() looks at use_.
  goPreset_ = parts.preset;
  goSupport_ = parts.support;
  use_ = use;
  goItemList_ = {parts.leftList, parts.rightList};
  for (const bool isRight : {false, true}) {
    list(isRight).equip = [this](const RaidItem& item) { start(equip(item), "equip"); };
    list(isRight).closeTapped = [this] { closeList(); };
    goItemList_[isRight]->setActive(false);
  }
  panel().tapped = [this](RaidSlot slot) { tapSlot(slot); };
  slots().tapped = [this](int32_t itemType) { ShowGuildRaidSupportList(itemType); };
  onTapIfThere(parts.preset, "btn_setting_empty", *this, [this] { OnButton_btn_setting_empty(); });
  onTapIfThere(parts.preset, "btn_setting_save", *this,
               [this] { start(OnButton_btn_setting_save(), "save"); });
  onTapIfThere(parts.preset, "btn_setting_close", *this, [this] { leaveTeams(); });
  onTapIfThere(parts.preset, "background_itemsetting", *this, [this] { closeList(); });
  onTapIfThere(parts.support, "btn_save", *this, [this] { OnButton_btn_raid_support_item_register(); });
  onTapIfThere(parts.support, "btn_unregistration", *this, [this] {
    goods_ = card_ = {};
    SetRaidSupportItem();
  });
  SetInfo();
  goPreset_->setActive(false);
  if (use == Use::lending)
    goSupport_->setActive(false);
  else
    start(showBorrowedItems());
}

// Merges the server's teams into the working copy, team by team. Suppose the player has changed
// team 2 but not team 1: team 1 takes over what the server says, team 2 keeps the edit, and the
// known state is renewed for both. The edit then still differs from the known state and counts as
// unsent.
void Setting::SetInfo() {
  for (int32_t deck = 0; deck < raid::teamCount; ++deck) {
    raid::Team told = raid::serverTeam(deck + 1);
    // Opened before the comparison and before it is stored, so that a newly opened slot appears in
    // both copies and doesn't look like a change by the player.
    raid::openSlots(told);
    raid::Team &shown = tempUserRaidEquipInfo_[deck], &known = cacheUserRaidEquipInfo_[deck];
    // Needs the old known state, so it has to come before the next line replaces that.
    if (shown.IsEqual(known)) shown = told;
    known = told;
  }
  if (use_ == Use::lending) loadSupport();
  // An open list holds back the redraw, which would clear the mark on the slot being filled.
  // closeList() catches up on it.
  if (raidSettingType_ == RaidSettingType::PRESET && !isListOpen()) showTeam();
}

void Setting::Close() {
  // Comes before the mode is reset, because closeList() chooses by the mode what to redraw.
  closeList();
  goPreset_->setActive(false);
  if (use_ == Use::lending) goSupport_->setActive(false);
  raidSettingType_ = RaidSettingType::NONE;
}

engine::Task<bool> Setting::confirm(std::string_view key) {
  co_return co_await object().inParents<UIRootEx>()->confirm(text::of(key));
}

engine::Task<bool> Setting::confirmFilling() {
  co_return co_await object().inParents<UIRootEx>()->confirm(text::of("tt_preset_setting_alert_desc") + '\n' +
                                                             text::of("raid_goods_by_hand"));
}

// --- teams

void Setting::ShowPreset(int32_t slotIndex) {
  raidSettingType_ = RaidSettingType::PRESET;
  SetInfo();
  goPreset_->setActive(true);
  // Callers count teams from 1, the arrays from 0: team 1 is deck 0.
  SetRaidPresetDeck(slotIndex - 1);
}

void Setting::SetRaidPresetDeck(int32_t deck) {
  closeList();
  // A locked team leaves the previous one chosen. The redraw below still happens, so the tabs go
  // on showing the team that is really being edited.
  if (!refuseLockedTeam(deck)) curRaidPresetIndex_ = std::clamp(deck, 0, raid::teamCount - 1);
  showTeam();
}

void Setting::showTeam() {
  panel().showTabs(curRaidPresetIndex_, [this](int32_t deck) { SetRaidPresetDeck(deck); });
  panel().show(team());
}

void Setting::OnButton_btn_setting_empty() {
  closeList();
  // Clears the working copy only. The server keeps the old team until the teams are sent.
  team() = raid::emptyTeam(curRaidPresetIndex_ + 1);
  showTeam();
}

// If the player agrees to have an incomplete team filled, it is filled and shown but not sent; it
// takes another save to send it. If the player declines, the team is sent as it stands.
engine::Routine Setting::OnButton_btn_setting_save() {
  closeList();
  if (!team().IsValidate() && co_await confirmFilling()) {
    AutoSetting(curRaidPresetIndex_);
    showTeam();
    co_return;
  }
  // Has to be read before SendRaidEquip(), which makes the known state equal to the working copy;
  // afterwards there would be no difference left to find.
  const bool isChanged = hasUnsentTeams();
  if (SendRaidEquip() && !isChanged) PopupManager::ShowToastID("raid_teams_unchanged");
}

bool Setting::hasUnsentTeams() const {
  const auto isSame = [](const raid::Team& one, const raid::Team& other) { return one.IsEqual(other); };
  return !std::ranges::equal(tempUserRaidEquipInfo_, cacheUserRaidEquipInfo_, isSame);
}

// Teams that the server has not told of yet must not be replaced by the empty ones shown meanwhile. Servers
// may answer with anything, so they are asked for the teams as well: that is the request whose reply can be
// awaited.
net::Sent Setting::SendRaidEquip() {
  if (hasUnsentTeams())
    PopupManager::ShowToastID("preset_alert_05");
  else if (global().UserGuildRaidEquipInfo.empty())
    return {};
  if (!NetworkProcess::Send_CG_GUILD_RAID_EQUIP(tempUserRaidEquipInfo_)) return {};
  // The teams count as known once they are sent, without waiting for the reply. When the reply
  // arrives, SetInfo() finds no unsent edit and takes over the server's version, even if that
  // differs from what was sent.
  cacheUserRaidEquipInfo_ = tempUserRaidEquipInfo_;
  return NetworkProcess::Send_CG_GUILD_RAID_EQUIP_INFO();
}

// Too few items empty the team that is shown: half a team can't fight. The others keep what they have.
void Setting::AutoSetting(int32_t deck) {
  raid::Team& filled = tempUserRaidEquipInfo_[deck];
  raid::fillUp(filled);
  if (!filled.IsValidate() && deck == curRaidPresetIndex_) filled = raid::emptyTeam(deck + 1);
}

engine::Task<bool> Setting::offerToFillTeams() {
  // One complete team is enough to skip the question. Otherwise only the teams that the player has
  // unlocked are filled, and the current one is redrawn.
  if (raid::isAnyComplete(tempUserRaidEquipInfo_) || !co_await confirmFilling()) co_return false;
  for (int32_t deck = 0; deck < raid::teamCount; ++deck)
    if (util::IsOpenRaidDeckOpenVipGrade(deck)) AutoSetting(deck);
  showTeam();
  co_return true;
}

void Setting::tapSlot(RaidSlot slot) {
  // The slots from raid::mainGoods on depend on a main slot. A tap on slot raid::mainGoods + 1 is
  // turned down if it is locked itself or if slot 1 holds nothing; main slots have no such
  // condition.
  if (slot.itemType == ITEM_TYPE_GOODS && slot.index >= raid::mainGoods) {
    if (team().goodsSeq[slot.index] < 0) return PopupManager::ShowToastID("goods_slot_noti_01");
    if (team().goodsSeq[slot.index - raid::mainGoods] < 1)
      return PopupManager::ShowToastID("must_set_main_slot_first");
  }
  raidSettingType_ = RaidSettingType::PRESET;
  // Noted before the list opens, since putIntoTeam() later reads from it which place to fill.
  // Don't call closeList() after this, because it resets the slot.
  slot_ = slot;
  std::vector<RaidItem> offered;
  // The lender stays 0 here, which marks the item as the player's own.
  for (const int64_t seq : raid::offers(team(), slot.itemType)) offered.push_back({slot.itemType, seq});
  openList(slot.itemType, std::move(offered));
  panel().select(slot);
}

// Cards come from the left, all else from the right.
void Setting::openList(ItemKind itemType, std::vector<RaidItem> items) {
  const bool isSupport = raidSettingType_ == RaidSettingType::SUPPORT;
  // Items to lend or borrow come from the right whatever their kind, and their list is modal.
  const bool isRight = isSupport || itemType != ITEM_TYPE_SKILLCARD;
  // The other side is hidden directly and not through closeList(), which would forget the slot
  // that was just tapped.
  list(!isRight).hide();
  list(isRight).show(isRight ? "right" : "left", listTitle(itemType), std::move(items), isSupport);
}

bool Setting::UpdateCloseList() {
  if (!isListOpen()) return false;
  closeList();
  return true;
}

// Returns early when nothing is open, so it can be called before any change of view without
// causing a redraw. Forgetting the slot also stops an equip() that is still waiting for an answer
// from changing a team.
void Setting::closeList() {
  if (!isListOpen()) return;
  list(false).hide();
  list(true).hide();
  slot_ = {};
  if (raidSettingType_ == RaidSettingType::PRESET)
    showTeam();
  else
    SetRaidSupportItem();
}

// The item is taken by value because the routine may pause for a question, while the caller's
// reference may not last that long. The mode is likewise read before the pause, so that the answer
// applies to the list from which the item was chosen.
engine::Routine Setting::equip(RaidItem item) {
  const bool isSupport = raidSettingType_ == RaidSettingType::SUPPORT;
  // Banned equipment is refused everywhere. A banned card is refused for lending and borrowing,
  // but may go into the player's own team after a confirmation. Characters and dice pass, as
  // isBanned() is false for them.
  if (item.isTaken || (item.isBanned() && (isSupport || item.itemType == ITEM_TYPE_GOODS))) {
    PopupManager::ShowToastID("preset_alert_03");
    co_return;
  }
  if (item.isBanned() && !co_await confirm("preset_popup_01")) co_return;
  // A closed list has left type 0 in slot_, which matches no item.
  if (!isSupport && slot_.itemType != item.itemType) co_return;  // the list has changed meanwhile
  if (!isSupport)
    putIntoTeam(item);
  else if (item.itemType == ITEM_TYPE_GOODS)
    goods_ = item;
  else
    card_ = item;
  closeList();
}

void Setting::putIntoTeam(const RaidItem& item) {
  switch (item.itemType) {
    case ITEM_TYPE_CHARACTER:
      team().characterSeq = item.seq;
      break;
    case ITEM_TYPE_DICE:
      team().diceSeq = item.seq;
      break;
    case ITEM_TYPE_SKILLCARD:
      team().skillcardSeq.at(slot_.index) = item.seq;
      break;
    // Equipment lands here: raid::offers() yields nothing for kinds other than the four handled in
    // this switch.
    default:
      team().goodsSeq.at(slot_.index) = item.seq;
  }
}

// --- lent items

// Takes the items that the player lends and still owns.
void Setting::loadSupport() {
  const auto [goods, card] = guild().GetGuildRaidSupportItems();
  // Works like the merge in SetInfo(). With 12 chosen, 12 lent and 15 told, both become 15; with
  // 20 chosen, the 20 stays and only the lent item becomes 15. The comparison therefore has to
  // come before lent is overwritten.
  const auto follow = [](RaidItem& chosen, RaidItem& lent, const RaidItem& told) {
    if (chosen.seq == lent.seq) chosen = told;
    lent = told;
  };
  follow(goods_, lentGoods_,
         inventory().GetGoods(goods.seq) ? RaidItem{ITEM_TYPE_GOODS, goods.seq} : RaidItem());
  follow(card_, lentCard_,
         inventory().GetSkillCard(card.seq) ? RaidItem{ITEM_TYPE_SKILLCARD, card.seq} : RaidItem());
}

engine::Routine Setting::showBorrowedItems() {
  // The result of the request isn't looked at: the slots are redrawn from whatever the guild's
  // maps hold afterwards.
  co_await raid::loadLentItems();
  SetRaidSupportItem();
}

engine::Routine Setting::ShowSupport() {
  co_await raid::loadLentItems();
  raidSettingType_ = RaidSettingType::SUPPORT;
  goSupport_->setActive(true);
  // Going back to the stored items drops an unsent choice. It also makes the choice equal to the
  // lent items, so that SetInfo() moves both on to the values just loaded.
  goods_ = lentGoods_;
  card_ = lentCard_;
  SetInfo();
  SetRaidSupportItem();
}

// Drops a chosen item that can no longer be looked up, such as one whose lender now offers
// another, and then draws what is left. Later checks can therefore rely on the numbers alone.
void Setting::SetRaidSupportItem() {
  if (!goods_.goods()) goods_ = {};
  if (!card_.card()) card_ = {};
  slots().show(goods_, card_);
}

void Setting::ShowGuildRaidSupportList(ItemKind itemType) {
  // Set before openList(), which takes the side and the modal state from it.
  raidSettingType_ = RaidSettingType::SUPPORT;
  std::vector<RaidItem> offered;
  if (use_ == Use::borrowing) {
    offered = lentByOthers(itemType);
  } else {
    // What is already lent is left out of the offers, since choosing it again would change
    // nothing.
    const int64_t lent = (itemType == ITEM_TYPE_GOODS ? lentGoods_ : lentCard_).seq;
    for (const int64_t seq : raid::offersToLend(itemType))
      if (seq != lent) offered.push_back({itemType, seq});
  }
  openList(itemType, std::move(offered));
  slots().select(itemType);
}

// The strongest first. Equipment of a type that the team wears itself stays dimmed.
std::vector<RaidItem> Setting::lentByOthers(ItemKind itemType) const {
  std::vector<std::pair<std::array<int64_t, 5>, RaidItem>> found;
  const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss();
  // Compares with the team that the server has stored for this boss, not with unsent edits.
  // Without a current boss the choice saved under id 0 is used.
  const raid::Team team = raid::serverTeam(raid::chosenTeam(boss ? boss->id : 0));
  if (itemType == ITEM_TYPE_GOODS) {
    for (const auto& [lender, lent] : guild()._dicGuildRaidGoodsItem) {
      RaidItem item{itemType, lent.goods.seq, lender, lent.IsUsed};
      // The maps are keyed by the lender's account, so the player's own entry has to be skipped
      // here; nobody borrows from themselves.
      const auto goods = lender != me() ? item.goods() : nullptr;
      if (!goods || !raid::admits(*goods)) continue;
      // Adds to the mark for used items instead of replacing it. Groups count here, so a piece is
      // dimmed even if the team wears a different type that excludes it.
      item.isTaken |= raid::wears(team, goods->_type(), true);
      found.push_back({util::strengthOf(*goods), item});
    }
  } else {
    for (const auto& [lender, lent] : guild()._dicGuildRaidSkillItem) {
      const RaidItem item{itemType, lent.skill.seq, lender, lent.IsUsed};
      const auto card = lender != me() ? item.card() : nullptr;
      // Cards are not compared with those of the team; a lent card is dimmed only when it is used
      // up.
      if (!card || card->skillCardInfo()->equip_flag != EquipFlag::playable) continue;
      found.push_back({util::strengthOf(*card), item});
    }
  }
  // Only the strength is compared, as a RaidItem has no order of its own. Items of equal strength
  // stay in the order of their lenders' accounts.
  std::ranges::stable_sort(found, std::greater<>(), [](const auto& one) { return one.first; });
  std::vector<RaidItem> items;
  for (const auto& [key, item] : found) items.push_back(item);
  return items;
}

void Setting::OnButton_btn_raid_support_item_register() {
  // One chosen item is enough; the number of an empty slot goes out as 0.
  if (goods_.seq < 1 && card_.seq < 1) return;
  PopupManager::ShowToastID("helpitem_alert_01");
  NetworkProcess::Send_CG_GUILD_RAID_SUPPORT_ITEM(goods_.seq, card_.seq);
}

// Asks unless the choice matches what is lent and isn't empty. With nothing chosen and nothing
// lent the numbers match too, yet the player is still asked.
engine::Task<bool> Setting::confirmUnsentSupport() {
  const bool isLent =
      goods_.seq == lentGoods_.seq && card_.seq == lentCard_.seq && (goods_.seq > 0 || card_.seq > 0);
  co_return isLent || co_await confirm("helpitem_popup_01");
}

void Setting::ResetSupportItem() {
  const GUILD_RAID_BOSS_INFO* boss = raid::currentBoss();
  const auto goods = goods_.goods();
  // Groups don't count here, unlike in the list of offers: only a worn piece of the very same type
  // makes the choice go. The lent card isn't touched.
  if (!boss || !goods || !raid::wears(raid::serverTeam(raid::chosenTeam(boss->id)), goods->_type(), false))
    return;
  goods_ = {};
  SetRaidSupportItem();
}

engine::Task<bool> Setting::stillBorrows() {
  const auto borrowed = [this] { return std::pair(goods_.seq > 0, card_.seq > 0); };
  // Remembered before the reload, because SetRaidSupportItem() empties a slot whose item is gone.
  // If equipment and a card were chosen and the card disappears, (true, true) becomes (true,
  // false), and the raid must not start with it.
  const auto before = borrowed();
  // Without borrowed items nothing can be missing, so no request is made.
  if (before == std::pair(false, false)) co_return true;
  co_await raid::loadLentItems();
  SetRaidSupportItem();
  if (borrowed() == before) co_return true;
  PopupManager::ShowToastID("raid_borrowed_gone");
  co_return false;
}

// Leaves out an item that its lender has exchanged for another one meanwhile.
Setting::Support Setting::GetSelectGuildRaidSupportItem() const {
  Support chosen;
  // A result from goods() proves that the lender has an entry, so at() finds one. A half without a
  // borrowed item stays at its default.
  if (goods_.lender != 0 && goods_.goods()) chosen.first = guild()._dicGuildRaidGoodsItem.at(goods_.lender);
  if (card_.lender != 0 && card_.card()) chosen.second = guild()._dicGuildRaidSkillItem.at(card_.lender);
  return chosen;
}
