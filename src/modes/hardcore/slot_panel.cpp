/*
 * Runs a drawer with two tabs over the same slots: one shows their levels and strengthens them,
 * the other shows the loadout and lets items be unlocked, put in or swapped. Initialize has to
 * come first, as it collects slots_ and connects the taps. slotEquipState_ decides what a tap on a
 * slot means, selectSlotInfo_ is the slot to strengthen, and selectEquipItem_ is the item waiting
 * for a slot. Changes are sent as requests, the loadout as an edited copy; the cells follow when
 * RefreshEquipInfo, RefreshEquipItemList, enhanced or Refresh is called.
 */
#include "modes/hardcore/slot_panel.h"

#include "app/content_records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/loadouts/loadout_panels.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Panel = HardcoreSlotPanel;
using SlotEquip = Panel::SlotEquip;

namespace {

using enum Define::ITEM_TYPE::Type;
using Drag = GUIRuvDragDropItem::Type;

// Shown by the labels of the slot tab and by nameOf wherever there is no value.
constexpr std::string_view nothing = "-";

// Each kind of slot has its own kind of cell, all with the same marks.
void withCell(const HardcoreSlot& slot, engine::Object& place, auto&& act) {
  // The callable is compiled for each of the four cell types, so it may use only members that all
  // of them have. Any kind not named here is treated as goods.
  switch (slot.itemType) {
    case ITEM_TYPE_CHARACTER:
      return act(ITEM_character_small_list::at(place));
    case ITEM_TYPE_DICE:
      return act(ITEM_dice_small::at(place));
    case ITEM_TYPE_SKILLCARD:
      return act(ITEM_skillcard_small_list::at(place));
    default:
      return act(ITEM_goods_small_list::at(place));
  }
}

int32_t valueIn(HardcoreSlot slot) {
  // valueOf gives a null pointer for a slot that has no place in the loadout; that reads as 0
  // here.
  const int32_t* value = valueOf(hardcore().UserHardcoreEquipInfo, slot);
  return value ? *value : 0;
}

// Serves character and dice rows alike, since both have a nameIndex. A null row, as when the
// loadout's id is not in the table, gives the dash.
template <class Row>
std::string nameOf(const Row* row) {
  return row ? text::of(row->nameIndex.view()) : std::string(nothing);
}

}  // namespace

void Panel::Initialize() {
  // Has to precede the rest: showing, selecting and choosing all walk slots_, which is empty until
  // now.
  findSlots();
  for (const auto& [button, tab] :
       {std::pair(&openSlots_, SlotEquip::Slot), {&openLoadout_, SlotEquip::Equip}})
    items::onTap(**button, *this, [this, tab] { toggle(tab); });
  // None closes an open drawer and does nothing to a closed one.
  items::onTap(*backdrop_, *this, [this] { toggle(SlotEquip::None); });
  items::onTap(*guide_, *this,
               [] { PopupManager::ShowPopupEx({.popupType = PopupType::HARDCORE_MODE_GUIDE}); });
  items::onTap(*enhance_, *this, [this] { start(OnButton_btn_slot_enhance(), "enhance"); });
  items::onTap(*background_, *this, [this] { choose({}); });

  tabs_.opened = [this](SlotEquip tab) { setTab(tab); };
  // An item chosen under one kind would not be in the list of the next, so the choice is given up
  // before the list is replaced.
  kinds_.opened = [this](int32_t kind) {
    choose({});
    UpdateEquipList(kind, false);
  };
  items_.decorate = [this](ITEM_hardcoretype_icon& icon) { markItem(icon); };
  items_.tapped = [this](const HardcoreItem& item) { OnClickItem(item); };
  // Nothing is selected yet, so this sets the five labels to dashes.
  UpdateEnhanceInfo();
  showInside(false);
}

void Panel::findSlots() {
  slots_ = {{{ITEM_TYPE_CHARACTER, 0}, *character_}, {{ITEM_TYPE_DICE, 0}, *dice_}};
  // Slot indexes count from 0 while the objects count from 1: goods_1 becomes index 0 and goods_8
  // index 7.
  for (int32_t i = 0; const auto& place : goods_) slots_.push_back({{ITEM_TYPE_GOODS, i++}, *place});
  // One counter runs through both decks, start deck first. Its three places get 0 to 2 and the six
  // of the added deck 3 to 8, so SkillSlot_04 is index 3. Restarting the count per deck would give
  // two places the same id.
  int32_t card = 0;
  for (const auto* deck : {&startDeck_, &addDeck_})
    for (const auto& place : *deck) slots_.push_back({{ITEM_TYPE_SKILLCARD, card++}, *place});
}

// Gives null for an id that no collected slot has, the empty one included, so callers have to test
// the result.
engine::Object* Panel::placeOf(HardcoreSlot slot) const {
  const auto found = std::ranges::find(slots_, slot, &Slot::id);
  return found == slots_.end() ? nullptr : found->place.get();
}

// --- the drawer

void Panel::toggle(SlotEquip target) {
  // With the Slot tab open, Slot or None closes the drawer and Equip only changes the tab. With
  // the drawer closed, None falls through both branches.
  if (isOpen() && (target == SlotEquip::None || target == slotEquipState_)) {
    // Set before the two calls below: choose returns early while the state is Slot and would leave
    // the marks alone, and slide looks at isOpen() when its motion ends.
    slotEquipState_ = SlotEquip::None;
    choose({});
    start(slide(false));
  } else if (target != SlotEquip::None) {
    if (opens) opens();
    // Read before the state changes; afterwards isOpen() would be true in any case and the drawer
    // would never slide in.
    const bool wasOpen = isOpen();
    slotEquipState_ = target;
    tabs_.open(target);
    if (!wasOpen) start(slide(true));
  }
}

engine::Routine Panel::slide(bool open) {
  if (open) backdrop_->setActive(true);
  co_await playHeld(info_, open ? "instance_hardcore_info_open" : "instance_hardcore_info_close");
  // The state is asked again instead of trusting open, because the player can toggle during the
  // motion. If the drawer is reopened while it closes, isOpen() is true when the closing motion
  // ends, so the backdrop stays and the contents are not hidden.
  backdrop_->setActive(isOpen());
  if (!isOpen()) showInside(false);
}

void Panel::showInside(bool on) {
  for (const auto& part : inside_) part->setActive(on);
  // Turning off hides both pages too. Turning on leaves them as they are, since setTab then picks
  // the one to show.
  if (!on) items::hide(slotPage_, equipPage_);
}

void Panel::setTab(SlotEquip tab) {
  // Needed although toggle sets the state as well: a tap on a tab comes here directly, without
  // toggle.
  slotEquipState_ = tab;
  showInside(true);
  slotPage_->setActive(tab == SlotEquip::Slot);
  equipPage_->setActive(tab == SlotEquip::Equip);
  characterName_->object().setActive(tab == SlotEquip::Equip);
  diceName_->object().setActive(tab == SlotEquip::Equip);
  lineOn_->setActive(true);
  lineOff_->setActive(false);
  showTokens();
  if (tab == SlotEquip::Slot) return showLevels();
  // The cells are filled before a kind is opened, because opening it runs choose, which clears the
  // marks on those same cells.
  showLoadout();
  kinds_.open(ITEM_TYPE_SKILLCARD);
}

void Panel::Refresh() {
  showTokens();
  if (slotEquipState_ == SlotEquip::Equip) {
    // This also gives up a waiting item, as it ends in choose({}).
    RefreshEquipInfo();
    RefreshEquipItemList();
  }
  if (slotEquipState_ == SlotEquip::Slot) showLevels();
}

void Panel::showTokens() { tokens_->setText(std::to_string(hardcore().UserHardcoreInfo.hardcoreToken)); }

// The one handler for slots on both tabs. On the Slot tab a tap selects, and a second tap on the
// selected slot clears the selection. Elsewhere a waiting item goes into the slot, and without one
// the slot's content is described.
void Panel::tapSlot(const Slot& slot) {
  if (slotEquipState_ == SlotEquip::Slot)
    select(slot.id == selectSlotInfo_ ? HardcoreSlot() : slot.id);
  else if (selectEquipItem_.itemType != 0)
    putInto(slot.id);
  else
    tellAbout(slot);
}

// --- levels

void Panel::showLevels() {
  for (const Slot& slot : slots_) {
    const int32_t level = slot.id.level();
    // Holds a copy of the slot, so the callback does not depend on the element in slots_ that the
    // loop is visiting.
    const auto tapped = [this, slot](auto&) { tapSlot(slot); };
    switch (slot.id.itemType) {
      case ITEM_TYPE_CHARACTER: {
        auto& cell = ITEM_character_small_list::at(*slot.place);
        cell.InitializeHardcoreSlotEnhance(level, nullptr);
        cell.interactable = false;
        cell.SetClickCb(tapped);
        break;
      }
      case ITEM_TYPE_DICE:
        ITEM_dice_small::at(*slot.place).InitializeHardcoreSlotEnhance(level, tapped);
        break;
      case ITEM_TYPE_SKILLCARD: {
        auto& cell = ITEM_skillcard_small_list::at(*slot.place);
        cell.InitializeHardcoreSlotEnhance(slot.id.index, level);
        cell.SetClickCb(tapped);
        break;
      }
      default: {
        auto& cell = ITEM_goods_small_list::at(*slot.place);
        cell.OnInitialized_HardcoreSlotEnhance(level);
        cell._clickCb = tapped;
        // The goods cells are shared with the Equip tab, where they can be dragged. Without this
        // they could still be swapped here.
        setGoodsDrag(slot, false);
      }
    }
  }
  // The cells were just refilled, so the mark and the texts are set again. Passing the slot that
  // is already selected keeps preEnhanceSlotInfo_, which is what lets repeated enhancing go on
  // after a refresh.
  select(selectSlotInfo_);
}

void Panel::select(HardcoreSlot slot) {
  // Moving to another slot, or to none, brings back the question before the next enhancement.
  if (slot != selectSlotInfo_) preEnhanceSlotInfo_ = {};
  selectSlotInfo_ = slot;
  for (const Slot& one : slots_)
    withCell(one.id, *one.place, [&](auto& cell) { cell.SetSelectHardcoreSlotEnhance(one.id == slot); });
  UpdateEnhanceInfo();
}

void Panel::UpdateEnhanceInfo() {
  const HardcoreSlot slot = selectSlotInfo_;
  // The dashes come first so that each early return leaves the rest as they are. No slot: five
  // dashes. A kind without levels: name and level are filled. The top level: the current effect
  // too, but the next effect and the cost stay dashes.
  for (const Label* label : {&slotName_, &slotLevel_, &effect_, &nextEffect_, &cost_})
    (*label)->setText(nothing);
  if (!slot) return;
  const int32_t level = slot.level(), tokens = hardcore().UserHardcoreInfo.hardcoreToken;
  slotName_->setText(slot.name());
  slotLevel_->setText(text::format("Lv.{0}", level));
  if (slot.highestLevel() < 0) return;
  effect_->setText(hardcoreSlotEffect(slot.itemType, level));
  const HARDCORE_SLOT_ENHANCE* next = slot.nextStep();
  if (!next) return;
  nextEffect_->setText(hardcoreSlotEffect(slot.itemType, level + 1));
  // With 30 tokens and a cost of 50, heldTowardsCost gets "30" and false, and "/50" is added to
  // what it returns.
  cost_->setText(heldTowardsCost(std::to_string(tokens), tokens >= next->slotEnhanceCost) + "/" +
                 std::to_string(next->slotEnhanceCost));
}

engine::Routine Panel::OnButton_btn_slot_enhance() {
  // Copied before the wait below. The selection can change while the question is open, but the
  // request must be for the slot that was asked about.
  const HardcoreSlot slot = selectSlotInfo_;
  // Has to precede the question, which reads the cost from nextStep() without a null check; a slot
  // with no next step must be refused here.
  if (refused(slot.whyNotEnhance())) co_return;
  // The question is skipped for the slot that was enhanced last, as long as it has stayed
  // selected. Declining it sends nothing.
  if (preEnhanceSlotInfo_ != slot && !co_await object().inParents<UIRootEx>()->confirm(
                                         text::of("hardcore_enhance_slot", slot.nextStep()->slotEnhanceCost)))
    co_return;
  NetworkProcess::Send_CG_HARDCORE_ENCHANT(slot);
}

void Panel::enhanced() {
  // From here on this slot is enhanced without a question, until select gets a different one.
  preEnhanceSlotInfo_ = selectSlotInfo_;
  Refresh();
  engine::Object* const place = placeOf(selectSlotInfo_);
  // Played after Refresh, so the effect runs on a cell that has already been refilled. On the
  // Equip tab, or with nothing selected, there is no effect.
  if (place && slotEquipState_ == SlotEquip::Slot)
    withCell(selectSlotInfo_, *place, [](auto& cell) { cell.DirectionHardcoreSlotLvUp(); });
}

// --- the loadout

void Panel::showLoadout() {
  for (const Slot& slot : slots_) showItem(slot);
  showNames();
}

void Panel::showItem(const Slot& slot) {
  const int32_t level = slot.id.level();
  // The loadout stores one value per slot; together with the slot's kind and level it leads to the
  // id and grade that are shown.
  const HardcoreItem item{slot.id.itemType, valueIn(slot.id)};
  const HardcoreEquip* shown = item.at(level);
  // The cell keeps what it showed and the error is logged; showLoadout still goes on with the
  // other slots.
  if (!shown)
    return engine::logError(text::format("[SetInfoEquip] type({0}) id({1}) slotlv({2}) null", item.itemType,
                                         item.itemValue, level));
  const auto tapped = [this, slot](auto&) { tapSlot(slot); };
  switch (slot.id.itemType) {
    case ITEM_TYPE_CHARACTER: {
      auto& cell = ITEM_character_small_list::at(*slot.place);
      cell.InitializeHardcoreSlotEquip(level, shown->itemId, shown->grade);
      cell.interactable = false;
      return cell.SetClickCb(tapped);
    }
    case ITEM_TYPE_DICE:
      return ITEM_dice_small::at(*slot.place)
          .InitializeHardcoreSlotEquip(level, shown->itemId, shown->grade, tapped);
    case ITEM_TYPE_SKILLCARD: {
      auto& cell = ITEM_skillcard_small_list::at(*slot.place);
      cell.InitializeHardcoreSlotEquip(slot.id.index, level, shown->itemId);
      return cell.SetClickCb(tapped);
    }
    default: {
      auto& cell = ITEM_goods_small_list::at(*slot.place);
      cell.OnInitialized_HardcoreSlotEquip(level, shown->itemId);
      // The drag callback in setGoodsDrag reads this index from both cells, so it has to match the
      // slot before dragging is switched on.
      cell._slotIndex = slot.id.index;
      cell._clickCb = tapped;
      setGoodsDrag(slot, true);
    }
  }
}

void Panel::showNames() {
  const USER_HARDCORE_EQUIP_INFO& loadout = hardcore().UserHardcoreEquipInfo;
  characterName_->setText(nameOf(tables()._itemCharacterMap.find(loadout.character)));
  diceName_->setText(nameOf(tables()._itemDiceMap.find(loadout.dice)));
}

void Panel::setGoodsDrag(const Slot& slot, bool on) {
  engine::Object& row = ITEM_goods_small_list::at(*slot.place).object();
  auto drag = row.get<ITEM_goods_small_list_dragdrop>();
  // The component is added the first time dragging is wanted and afterwards only switched on or
  // off, so its callback is registered once per cell. Switching off a cell that never had one does
  // nothing.
  if (!drag && on) {
    drag = row.add<ITEM_goods_small_list_dragdrop>();
    drag->Initialize(Drag::HARDCORE_SLOT_EQUIP, slot.id.index);
    drag->RegisterDropPossibleType(Drag::HARDCORE_SLOT_EQUIP);
    drag->SetSwapItemCallback([this](ITEM_goods_small_list& target, ITEM_goods_small_list& origin) {
      swap({ITEM_TYPE_GOODS, origin._slotIndex}, {ITEM_TYPE_GOODS, target._slotIndex});
    });
  }
  if (drag) drag->setEnabled(on);
}

void Panel::RefreshEquipInfo() {
  if (slotEquipState_ != SlotEquip::Equip) return;
  showLoadout();
  // Comes last, so the refilled cells lose their marks and the item that waited for this answer is
  // released.
  choose({});
}

void Panel::RefreshEquipItemList() {
  showTokens();
  // The tokens are updated on either tab, but the list only while it is in use, and for the kind
  // that is open.
  if (slotEquipState_ == SlotEquip::Equip) UpdateEquipList(kinds_.current(), true);
}

void Panel::UpdateEquipList(ItemKind itemType, bool isRefresh) {
  if (isRefresh)
    items_.update(hardcoreItems(itemType));
  else
    items_.set(hardcoreItems(itemType));
}

void Panel::markItem(ITEM_hardcoretype_icon& icon) const {
  using Choice = ITEM_hardcoretype_icon::Choice;
  // An itemType of 0 means that nothing is chosen, so no icon stands out. Otherwise one icon is
  // the choice and the rest are marked as not being it.
  icon.mark(selectEquipItem_.itemType == 0    ? Choice::none
            : icon.item() == selectEquipItem_ ? Choice::thisOne
                                              : Choice::anotherOne);
}

// While an item waits for its slot, only its own icon answers: it takes the choice back.
void Panel::OnClickItem(HardcoreItem item) {
  // With nothing waiting, the cost decides: below 1 the item is chosen at once; at a cost of 5, 4
  // tokens bring the toast and 5 bring the question.
  if (selectEquipItem_.itemType != 0) {
    if (item == selectEquipItem_) choose({});
  } else if (const int32_t price = item.openCost(); price < 1) {
    choose(item);
  } else if (hardcore().UserHardcoreInfo.hardcoreToken < price) {
    PopupManager::ShowToastID("hardcore_not_enough_token");
  } else {
    start(openItem(item, price), "openItem");
  }
}

// The arguments are taken by value, because the caller has returned by the time the question is
// answered. Unlocking does not choose the item; that takes another tap.
engine::Routine Panel::openItem(HardcoreItem item, int32_t price) {
  if (co_await object().inParents<UIRootEx>()->confirm(text::of("hardcore_confirm_open_lock", price)))
    NetworkProcess::Send_CG_HARDCORE_ITEM_OPEN(item);
}

void Panel::choose(HardcoreItem item) {
  const bool isChosen = item.itemType != 0;
  selectEquipItem_ = item;
  // On the Slot tab the cells show levels, and the marks below belong to the loadout. Only the
  // field changes there; opening a kind on the Equip tab clears the marks later.
  if (slotEquipState_ == SlotEquip::Slot) return;
  for (const Slot& slot : slots_)
    withCell(slot.id, *slot.place, [&](auto& cell) {
      // For a waiting dice the dice slot is marked and the others are dimmed. With nothing chosen
      // both values are false for each cell, which clears them.
      const bool fits = isChosen && slot.id.itemType == item.itemType;
      cell.SetSelectHardcoreSlotEquip(fits);
      cell.SetDimHardcoreSlotEquip(isChosen && !fits);
    });
  items_.refresh();
}

void Panel::putInto(HardcoreSlot slot) {
  const HardcoreItem item = selectEquipItem_;
  // A copy: the record itself stays untouched, so the screen does not show a change before it has
  // been accepted.
  USER_HARDCORE_EQUIP_INFO loadout = hardcore().UserHardcoreEquipInfo;
  int32_t* const value = valueOf(loadout, slot);
  // A tap on a slot of another kind gives the choice up instead of sending anything.
  if (!value || slot.itemType != item.itemType) return choose({});
  if (slot.itemType == ITEM_TYPE_SKILLCARD) {
    if (*value == item.itemValue) return choose({});
    // No card stands in two slots: the one that was here takes the slot that the chosen one leaves.
    const auto other = std::ranges::find(loadout.skillcard, item.itemValue);
    // Must happen before *value is overwritten. If slot 0 holds card 11 and slot 4 holds card 12,
    // putting 12 into slot 0 first writes 11 to slot 4, then 12 to slot 0.
    if (other != loadout.skillcard.end()) *other = *value;
  }
  *value = item.itemValue;
  // The choice is not cleared here; RefreshEquipInfo does that.
  NetworkProcess::Send_CG_HARDCORE_EQUIP(loadout);
}

void Panel::swap(HardcoreSlot one, HardcoreSlot other) {
  if (one == other) return;  // dropped where it was
  USER_HARDCORE_EQUIP_INFO loadout = hardcore().UserHardcoreEquipInfo;
  int32_t *const first = valueOf(loadout, one), *const second = valueOf(loadout, other);
  // Both slots need to hold something, so an item can't be moved into an empty slot by dragging.
  if (!first || !second || *first < 1 || *second < 1) return;
  // A goods slot from index mainGoodsSlots on depends on the one mainGoodsSlots before it: index
  // mainGoodsSlots + 2 needs goods[2] to be filled. The swap is dropped if either side fails this.
  const auto lacksMain = [&](HardcoreSlot slot) {
    return slot.itemType == ITEM_TYPE_GOODS && slot.index >= mainGoodsSlots &&
           loadout.goods[slot.index - mainGoodsSlots] < 1;
  };
  if (lacksMain(one) || lacksMain(other)) return;
  std::swap(*first, *second);
  NetworkProcess::Send_CG_HARDCORE_EQUIP(loadout);
}

void Panel::OnDragDropSkillEquip(GUIRuvDragDropItem* targetItem, GUIRuvDragDropItem& srcItem) {
  // Gives null both for a missing target and for one that isn't a small card, so either drop is
  // ignored.
  const auto* target = dynamic_cast<ITEM_skillcard_small_list*>(targetItem);
  if (!target || target == &srcItem || target->ItemType() != Drag::HARDCORE_SLOT_EQUIP) return;
  swap({ITEM_TYPE_SKILLCARD, srcItem.SlotIndex()}, {ITEM_TYPE_SKILLCARD, target->SlotIndex()});
}

// Reads from the cells, not from the loadout, so it describes what showItem last put there. A
// character, card or goods cell that holds nothing opens no popup.
void Panel::tellAbout(const Slot& slot) {
  switch (slot.id.itemType) {
    case ITEM_TYPE_CHARACTER: {
      const auto character = ITEM_character_small_list::at(*slot.place)._character();
      if (!character) return;
      const USER_ITEM_CHARACTER& record = character->userItemCharacter;
      PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_CHARACTER_INFO,
                                 .arg = CharacterArgData{._char_item_info_id = character->iteminfo_char_ID(),
                                                         ._grade = character->grade(),
                                                         ._level = character->_level(),
                                                         ._hiddenCardID = record.hidden_card,
                                                         ._charTranscendId = record.transcendId}});
      return;
    }
    case ITEM_TYPE_DICE:
      PopupManager::ShowPopupEx(
          {.popupType = PopupType::DICE_INFO,
           .arg = OwnedDiceArg{._userItemDice = ITEM_dice_small::at(*slot.place).UserItemDice()}});
      return;
    case ITEM_TYPE_SKILLCARD:
      if (const auto card = ITEM_skillcard_small_list::at(*slot.place).skillCard())
        POPUP_common_popup_skill_large::Show(card, {});
      return;
    default:
      if (const auto goods = ITEM_goods_small_list::at(*slot.place)._goods())
        POPUP_goods_popup_info::Show({._goods = goods, ._isOnlyOkBtn = true});
  }
}
