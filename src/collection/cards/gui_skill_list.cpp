// What the screen of the skill cards does for its list: it chooses the cards, and handles taps and drags.
#include <set>

#include "collection/cards/deck_panel.h"
#include "collection/cards/gui_skill.h"
#include "collection/cards/skill_editions.h"
#include "collection/shared/capacity.h"
#include "items/owned/inventory.h"
#include "rules/deck_locks.h"
#include "ui/parts/gates.h"
#include "ui/questions.h"

using enum SKILL_STATE;
using cards::isAnyOf;

// --- building it

// Brings `owned_` up to date without changing its order. The inventory keeps the order in which the cards came.
void GUIskill::followInventory() {
  const Inventory& held = inventory();
  std::erase_if(owned_, [&](const cards::Card& card) { return held.GetSkillCard(card->seq()) != card; });
  if (owned_.size() == held._skillCardList.size()) return;
  const std::set<cards::Card> known(owned_.begin(), owned_.end());
  for (const cards::Card& card : held._skillCardList)
    if (!known.contains(card)) owned_.push_back(card);
}

void GUIskill::Sort(bool isForce) { SortBy(sortState_, isForce); }

void GUIskill::SortBy(int32_t sortState, bool isForce) {
  sortState_ = sortState;
  _guiSkillRight().showOrder(sortState);
  owned_ = inventory()._skillCardList;
  cards::sort(owned_, sortState, State_);
  RefreshSkillCard(isForce);
}

void GUIskill::RefreshSkillCard(bool isForce) {
  isNeedRefreshSkillCard_ = true;
  if (isForce) LateRefreshSkillCard();
}

void GUIskill::lateUpdate() {
  if (isNeedRefreshSkillCard_) LateRefreshSkillCard();
}

void GUIskill::LateRefreshSkillCard() {
  isNeedRefreshSkillCard_ = false;
  for (size_t i = 0; i < dragRoot_->childCount(); ++i)
    dragRoot_->child(i).destroy();  // rows that were being dragged: the list reuses them for other cards
  if (State_ == INVEN || State_ == INVEN_EQUIP) SetNormal();
  markEditionTab();
  followInventory();
  const auto panels = openPanels();
  cards::Cards list;
  for (const cards::Card& card : owned_)
    if (cards::isListedIn(State_, *card) &&
        std::ranges::all_of(panels, [&](const auto& open) { return open->lists(*card); }))
      list.push_back(card);
  _guiSkillRight().set(std::move(list), std::exchange(firstLoad_, false));
  showCount(owned_.size());
  for (const auto& open : panels) open->OnListRefreshed();
}

void GUIskill::markEditionTab() {
  skillEditions().UpdateEditionSkillCardItemData();
  const auto tab = tabs_->find("btn_tab_edition_mix");
  const auto gate = tab->get<ShowToastComp>();
  TabButton(tab.get()).SetNew(skillEditions().IsExistSkillEdition() && !(gate && gate->IsLock()));
}

void GUIskill::showCount(size_t count) {
  collection::showCapacity(*lblSkillCount_, count, SkillCard::storageSize());
}

void GUIskill::AddDummySkillCard(cards::Card dummy, bool clear) {
  cards::Cards list = clear ? cards::Cards() : _lstSkillCard();
  if (dummy) list.push_back(std::move(dummy));
  _guiSkillRight().set(std::move(list), false);
  showCount(SkillCardListCount());
}

void GUIskill::OnSearchChanged() {
  firstLoad_ = true;
  RefreshSkillCard(true);
}

void GUIskill::OnViewChanged() { RefreshSkillCard(true); }

Refusal GUIskill::whyNotSimpleView() const {
  return isAnyOf(State_, {ENCHANT, EDITION_MIX}) ? Refusal::toast("s_skill_simple_view_error") : Refusal();
}

// --- its rows

CardListOwner::Marks GUIskill::marksOf(const SkillCard& card) const {
  return {.bans = CanStateBanLock() && State_ != INVEN_EQUIP,
          .equipped = (guiSkillEquip_ && guiSkillEquip_->HasSkillCardInAllDeck(card.seq())) ||
                      util::IsSubscribeSkill(card.iteminfo_skill_ID(), false, true),
          .lockButtons = State_ == INVEN_LOCK,
          .enchantGauge = State_ == ENCHANT,
          .checked = State_ == TRANSCEND_SELECT && card.isTranscendSelected,
          .draggable = !isAnyOf(State_, {TRANSCEND, TRANSCEND_SELECT})};
}

void GUIskill::SetNormal() {
  if (isAnyOf(State_, {INVEN_EQUIP, INVEN_PRESET})) assignState(INVEN);
  _guiSkillRight().SetNormal();
  deck().SetNormal();
}

void GUIskill::OnItemClick(GUIRuvDragDropItem& row) {
  const cards::Card card = cards::cardOf(row);
  if (refused(cards::whyNotPick(*card, CanStateBanLock()))) return;
  if (isAnyOf(State_, {INVEN, TRANSCEND})) _guiSkillRight().SetHighlightOrBlind(card);
  if (State_ == INVEN) {
    assignState(INVEN_EQUIP);
    return deck().choose(card, row.ItemType());
  }
  if (State_ == ENCHANT) SetNormal();
  if (const auto large = row.object().get<ITEM_skillcard_large_list_new>(); large && State_ == MIX_LIST)
    large->ShowIconDesc(true);
  for (const auto& open : openPanels()) open->ProcessItemClick(card, row);
}

void GUIskill::OnSkillCardDragStart(GUIRuvDragDropItem& item) {
  const cards::Card card = cards::cardOf(item);
  if (!card || !isAnyOf(State_, {INVEN, ENCHANT, TRANSCEND})) return;
  if (State_ != INVEN || cards::isListRow(item)) _guiSkillRight().SetHighlightOrBlind(card);
  if (State_ != INVEN) return;
  if (cards::isListRow(item)) return deck().SetBlindOrHighlight(*card, item.ItemType());
  deck().ProcessEquipItemDrag();
  _guiSkillRight().SetHighlightOrBlind(
      [shown = deck().shown(), slot = item.SlotIndex()](const SkillCard& listed) {
        return !cards::whyNotEquip(shown, listed, slot);
      });
}

void GUIskill::OnSkillCardRelease(GUIRuvDragDropItem& item) {
  if (State_ != TRANSCEND_SELECT) SetNormal();
  for (const auto& open : openPanels()) open->OnSkillCardRelease(item);
}

void GUIskill::OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) {
  if (!isAnyOf(State_, {INVEN, MIX, MIX_MILEAGE, ENCHANT, TRANSCEND, EDITION_MIX})) return;
  for (const auto& open : openPanels()) open->OnSkillCardDrop(srcItem, targetItem);
}
