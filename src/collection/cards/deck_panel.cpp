/*
 * Shows the equipped deck and lets the player change it by tapping, dragging or switching presets.
 * deck_ holds what the slots display, and fillSlot writes a cell and its entry in deck_ together
 * so that the two stay equal. A tap goes through choose and then OnItemClick, a drag through
 * OnSkillCardDrop; they lead to EquipSkill or swapSlots, which change the slots first and then
 * send the deck through screen(). RefreshEquiplSkill drops whatever is shown and takes the stored
 * deck again.
 */
#include "collection/cards/deck_panel.h"

#include "app/holdings.h"
#include "collection/cards/gui_skill.h"
#include "commerce/offers/smart_popup_store.h"
#include "core/sound_manager.h"
#include "data/records/card_stars.h"
#include "items/loadouts/deck_button.h"
#include "items/owned/equipping.h"
#include "rules/deck_locks.h"
#include "rules/skill_card_rules.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using Slot = ITEM_skillcard_small_list;

namespace {

const SkillPanelAt<GUISkillEquip> registered{
    "GUISkillEquip",
    {"Prefab/GUI/Skill/SKILL_UI_EQUIP", "Anchor/Left/pivot_skill_equip", {SKILL_STATE::INVEN}}};

// Taken from the deck type, so the loops follow it. The two bound lists of slots must supply as
// many cells: 3 + 6 = 9.
constexpr int slotCount = std::tuple_size_v<cards::Deck>;

}  // namespace

void GUISkillEquip::Initialize() {
  for (int slot = 0; slot < slotCount; ++slot) {
    Slot& cell = GetSkillCardBySlotIndex(slot);
    cell.SetClickCb([this, slot](Slot&) { OnItemClick(slot); });
    for (const Kind target : {Kind::SKILL_SMALL_EQUIP, Kind::SKILL_LARGE, Kind::SKILL_SIMPLE})
      cell.RegisterDropPossibleType(target);
  }
  for (int32_t preset = 0; preset < std::ssize(objDeckSelectBtn_); ++preset)
    items::onTap(*objDeckSelectBtn_[preset], *this, [this, preset] { ProcessItemClick(preset); });
  // Goes through the screen, not this panel's own SetNormal, so that the whole screen leaves the
  // choosing state.
  for (const auto& area : cancelAreas_) items::onTap(*area, *this, [this] { screen().SetNormal(); });
  items::onTap(*gacha_, *this, [this] { screen().ActiveGachaPopup(true); });
  items::onTap(*goBtnTodaySkill_, *this, [this] { OnButton_btn_todaycard(); });
  items::onTap(*goBtnTodaySkillChange_, *this, [this] { OnButton_btn_change_todaycard(); });
  items::onTap(*tipButton_, *this, [this] { openTip(); });
  items::onTap(*btnTabGuideStart_, *this, [this] { showTipPage(true); });
  items::onTap(*btnTabGuideAddCard_, *this, [this] { showTipPage(false); });
  for (const Part* closing : {&tipClose_, &tipBackdrop_})
    items::onTap(**closing, *this, [this] { closeTip(); });
  RefreshEquiplSkill();
}

void GUISkillEquip::Show() {
  SkillPanel::Show();
  showTodayButtons();
}

void GUISkillEquip::Hide() {
  // The exchange leaves an empty item behind, so a handler that was removed is not kept for a
  // later removal.
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  objDescTip_->setActive(false);
  SetNormal();
  SkillPanel::Hide();
}

// --- the slots

Slot& GUISkillEquip::GetSkillCardBySlotIndex(int slotIndex) const {
  // Slots 0 to 2 lie in startSlots_ and 3 to 8 in addedSlots_: slot 4 gives addedSlots_[4 - 3],
  // which is SkillSlot_05. The index is not checked here, so callers must keep it within 0 to 8.
  const size_t index = slotIndex;
  return Slot::at(index < startSlots_.size() ? *startSlots_[index]
                                             : *addedSlots_[index - startSlots_.size()]);
}

// A null card empties the slot. Nothing is sent from here; callers that change the deck send it
// once they are done.
void GUISkillEquip::fillSlot(int slotIndex, cards::Card card) {
  Slot& cell = GetSkillCardBySlotIndex(slotIndex);
  cell.Initialize(Kind::SKILL_SMALL_EQUIP, card, slotIndex);
  cell.UsePressToDrag = card != nullptr;
  // The deck does not scroll, so every drag is meant for the card.
  cell.restriction = Slot::Restriction::none;
  // Comes last because the move leaves card null, and the lines above still read it.
  deck_[slotIndex] = std::move(card);
}

void GUISkillEquip::RefreshEquiplSkill() {
  const cards::Deck equipped = cards::equippedDeck();
  for (int slot = 0; slot < slotCount; ++slot) fillSlot(slot, equipped[slot]);
  SetSelectDeckIcon();
}

// Compares sequence numbers, not card objects, so a renewed object for the same card is no change.
bool GUISkillEquip::EquipSkillCardChanged() const { return cards::seqsOf(deck_) != cards::equippedSeqs(); }

bool GUISkillEquip::HasSkillCardInAllDeck(int64_t cardSeq) const {
  const USER_EQUIP_ITEM_SKILL_LIST_DECK& stored = holdings().SkillDeckInfo;
  for (int32_t preset = 0; preset < std::ssize(stored.seq_list); ++preset) {
    // The active preset is judged by the deck on display, which may be ahead of the stored one;
    // the other presets exist only in the stored list.
    const cards::DeckSeqs deck = preset == stored.index ? cards::seqsOf(deck_) : stored.seq_list[preset];
    if (std::ranges::count(deck, cardSeq) > 0) return true;
  }
  return false;
}

void GUISkillEquip::SetNormal() {
  // With no chosen card, the next tap on a slot shows details again instead of equipping.
  chosen_ = nullptr;
  goFrameEquip_->setActive(false);
  for (int slot = 0; slot < slotCount; ++slot) {
    Slot& cell = GetSkillCardBySlotIndex(slot);
    cell.SetState(Slot::State::NORMAL);
    cell.SetEmpty(!deck_[slot]);
  }
}

void GUISkillEquip::SetBlindOrHighlight(const SkillCard& card, Kind from) {
  const std::optional<int> twin = cards::slotOfGroup(deck_, card);
  for (int slot = 0; slot < slotCount; ++slot) {
    // Without a twin every slot is lit. With a twin in slot 2 and slot 5 empty, a SKILL_LARGE row
    // lights only slot 2, while a SKILL_SIMPLE row lights 2 and 5.
    const bool isLit = !twin || twin == slot || (from == Kind::SKILL_SIMPLE && !deck_[slot]);
    Slot& cell = GetSkillCardBySlotIndex(slot);
    cell.SetState(isLit ? Slot::State::HIGHLIGHT : Slot::State::BLIND);
    cell.SetDraggable(false);
  }
}

// Dims the empty slots, in line with swapSlots, which moves no card onto one.
void GUISkillEquip::ProcessEquipItemDrag() {
  for (int slot = 0; slot < slotCount; ++slot)
    GetSkillCardBySlotIndex(slot).SetState(deck_[slot] ? Slot::State::HIGHLIGHT : Slot::State::BLIND);
}

// --- equipping

void GUISkillEquip::choose(cards::Card card, Kind from) {
  if (refused(cards::whySubscriptionForbids(*card))) return screen().SetNormal();
  const bool isInDeck = std::ranges::count(cards::seqsOf(deck_), card->UserItemSkill().seq) > 0;
  hint_->setText(text::of(isInDeck ? "skill_in_deck" : "skill_choose_slot"));
  goFrameEquip_->setActive(true);
  // Must precede the move below, which leaves card null.
  SetBlindOrHighlight(*card, from);
  chosen_ = std::move(card);
  chosenFrom_ = from;
}

void GUISkillEquip::OnItemClick(int slotIndex) {
  // Keeps its own copy, since this panel's SetNormal clears chosen_. chosenFrom_ is not cleared
  // there and can still be read afterwards.
  if (const cards::Card card = chosen_) {
    screen().SetNormal();
    EquipSkill(card, slotIndex, chosenFrom_ == Kind::SKILL_LARGE);
  } else if (screen().GetState() == SKILL_STATE::INVEN && deck_[slotIndex]) {
    screen().ShowDetailInfo(deck_[slotIndex]);
  }
}

void GUISkillEquip::OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) {
  // Tells the player why a card stays where it is.
  const auto refusesToMove = [](const cards::Card& card) {
    return !card || refused(cards::whyNotPick(*card, false)) || refused(cards::whySubscriptionForbids(*card));
  };
  const cards::Card dragged = cards::cardOf(srcItem);
  // The target is tested first, so a drop on nothing shows no message.
  if (!targetItem || refusesToMove(dragged)) return;
  const bool isOnSlot = targetItem->ItemType() == Kind::SKILL_SMALL_EQUIP;
  // From the list onto a slot, the dragged card is equipped; from slot to slot, the two swap; from
  // a slot onto another item, that item's card goes into the slot the drag began at. A list row
  // dropped elsewhere does nothing.
  if (cards::isListRow(srcItem)) {
    if (isOnSlot) EquipSkill(dragged, targetItem->SlotIndex(), srcItem.ItemType() == Kind::SKILL_LARGE);
  } else if (isOnSlot) {
    swapSlots(srcItem.SlotIndex(), targetItem->SlotIndex());
  } else if (const cards::Card listed = cards::cardOf(*targetItem); !refusesToMove(listed)) {
    EquipSkill(listed, srcItem.SlotIndex(), false);
  }
}

void GUISkillEquip::EquipSkill(const cards::Card& card, int slotIndex, bool fillsGapsFirst) {
  // Judges the slot that was asked for, before the next line may pick another.
  if (refused(cards::whyNotEquip(deck_, *card, slotIndex))) return;
  if (fillsGapsFirst) slotIndex = cards::GetEmptyOrEquippedSlot(deck_, *card, slotIndex);
  smartPopupStore().saveUserItemSkill = card->UserItemSkill();
  fillSlot(slotIndex, card);
  screen().Sort(false);
  GetSkillCardBySlotIndex(slotIndex).PlayEquipEffect();
  SoundManager::PlayEffect("FX_Ingame_Card");
  const ITEM_SKILLCARD& row = *card->skillCardInfo();
  PopupManager::ShowToastID("CHANGE_SKILLCARD", {starsOfCard(row.level), text::of(row.nameStrID.view())});
  // Sent last, when shown() already returns the new deck.
  screen().SendEquipSkillcardItem();
}

void GUISkillEquip::swapSlots(int one, int other) {
  if (one == other || !deck_[other]) return;
  // Kept aside because the next line overwrites deck_[one].
  const cards::Card moved = deck_[one];
  fillSlot(one, deck_[other]);
  fillSlot(other, moved);
  for (const int slot : {one, other}) GetSkillCardBySlotIndex(slot).PlayEquipEffect();
  // One message covers both slots, so no half-done swap is sent.
  screen().SendEquipSkillcardItem();
}

// --- presets

void GUISkillEquip::ProcessItemClick(int32_t preset) {
  const USER_EQUIP_ITEM_SKILL_LIST_DECK& stored = holdings().SkillDeckInfo;
  // The active preset is left alone silently; only then are the lock and the shown deck's validity
  // tested, so a tap on it brings no message.
  if (preset == stored.index || refused(whyDeckIsLocked(preset)) || !screen().IsValidEquipSkillCard()) return;
  // A preset without a positive number counts as empty and is sent with a copy of the equipped
  // deck. A single number such as 17 is enough for it to be activated as it is.
  const bool isEmpty = std::ranges::none_of(stored.seq_list[preset], [](int64_t seq) { return seq > 0; });
  screen().awaitDeck(isEmpty
                         ? NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD_DECK(preset, cards::equippedSeqs())
                         : NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD(preset),
                     true);
}

void GUISkillEquip::SetSelectDeckIcon() {
  for (int32_t preset = 0; preset < std::ssize(objDeckSelectBtn_); ++preset)
    showDeckButton(*objDeckSelectBtn_[preset], util::IsDeckSlotLock(preset),
                   preset == holdings().SkillDeckInfo.index);
}

// --- the card of the day

void GUISkillEquip::showTodayButtons() {
  goBtnTodaySkillChange_->setActive(util::IsSubscribeSkillCard());
  goBtnTodaySkill_->setActive(!util::IsSubscribeSkillCard());
}

void GUISkillEquip::OnButton_btn_todaycard() {
  if (!refused(util::whyNoCardsOfToday())) screen().open({.popupType = PopupType::TODAY_SKILLCARD});
}

void GUISkillEquip::OnButton_btn_change_todaycard() {
  // The subscription may have ended since the button was shown; then only the buttons are
  // switched.
  if (!util::IsSubscribeSkillCard()) return showTodayButtons();
  screen().open({.popupType = PopupType::TODAY_CHANGE_CARD, .okAction = [this] {
                   showTodayButtons();
                   screen().RefreshSkillCard(false);
                 }});
}

// --- the tip

void GUISkillEquip::openTip() {
  // A closing that still runs would switch the reopened tip off at its end.
  stop("closeTip");
  objDescTip_->setActive(true);
  showTipPage(true);
  util::WaitAnimation(objDescTip_, "common_popup_in");
  // Opening twice must not leave two handlers, so the former one goes first.
  BackButtonController::Remove(backButtonEvent_);
  backButtonEvent_ = BackButtonController::AddComponentEvent(*this, [this] { closeTip(); });
}

void GUISkillEquip::showTipPage(bool ofStartDeck) {
  objDescTipStart_->setActive(ofStartDeck);
  TabButton(btnTabGuideStart_.get()).SetOn(ofStartDeck);
  objDescTipAddCard_->setActive(!ofStartDeck);
  TabButton(btnTabGuideAddCard_.get()).SetOn(!ofStartDeck);
}

void GUISkillEquip::closeTip() {
  BackButtonController::Remove(std::exchange(backButtonEvent_, {}));
  // The tip stays active until its animation is over. The routine's name is the one that openTip
  // stops.
  restart(util::DelayDeactiveByAnimation(objDescTip_, "common_popup_out"), "closeTip");
}
