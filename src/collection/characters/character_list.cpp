#include "collection/characters/character_list.h"

#include "app/remembered.h"
#include "collection/characters/character_screen.h"
#include "core/sound_manager.h"
#include "engine/clip.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/make.h"

using enum CharacterState;
using Cell = ITEM_character_small_list;
using Drag = Cell::Type;

namespace {

const TemplateClass<GUICharacterList> registered{"GUICharacterList", "CHARACTER_UI_LIST"};

constexpr float feedDelay = 0.06f, feedLife = 0.45f;  // seconds
constexpr const char* feedEffect = "eff_upgrade_1";

}  // namespace

void CharacterRow::Show(const CharacterPtr& character) {
  cell().SetActive(true);
  if (const auto effect = object().find(feedEffect)) effect->setActive(false);
  cell().Initialize(Drag::CHARACTER_SMALL_ALL, character, index(), false);
  cell().SetState(Cell::State::NORMAL);
}

void GUICharacterList::Initialize(GUIcharacter& guiCharacter) {
  guiCharacter_ = &guiCharacter;
  sorts_.show(SortButtons::SORT_STATE::GRADE_DESCENDING);
  sorts_.onTap([this](int32_t) { LoadCharacterList(); });
  items::onTap(*goBtnBook_, *this, [this] { guiCharacter_->open({.popupType = PopupType::CHARACTER_BOOK}); });
  items::onTap(*goBtnLock_, *this, [this] {
    guiCharacter_->SetState(guiCharacter_->GetState() == EQUIP_LOCK ? EQUIP : EQUIP_LOCK);
  });
  items::onTap(*goBtnEnchantFeedSelect_, *this, [this] { guiCharacter_->SetState(ENCHANT_SELECT_FEED); });

  rows_.decorate = [this](CharacterRow& row) { dress(row); };
  feeds_.decorate = [this](CharacterRow& row) {
    row.cell().interactable = false;
    row.cell().SetState(Cell::State::SELECT);
    row.cell().SetClickCb(
        [this](Cell& cell) { guiCharacter_->enchant->AddOrRemoveEnchantFeed(cell._character()); });
  };
  SetHiddenCardAlert();
  SetScrollEnable(true);  // a lesson that was skipped may have stopped it
}

void GUICharacterList::SetHiddenCardAlert() { goHiddenCardAlert_->setActive(remembered::hasNewHiddenCard); }

void GUICharacterList::Show() {
  const CharacterState state = guiCharacter_->GetState();
  const bool confirms = state == ENCHANT_SELECT_FEED_CONFIRM;
  goConfirm_->setActive(confirms);
  goBtnEnchantFeedSelect_->setActive(confirms);
  scrollView_->object().setActive(!confirms);
  goBtnBook_->setActive(!confirms);
  sorts_.setActive(!confirms);
  goBtnLock_->setActive(!confirms);
  goBtnLockOn_->setActive(state == EQUIP_LOCK);
  goBtnLockOff_->setActive(state != EQUIP_LOCK);
}

void GUICharacterList::LoadCharacterList(bool fromTheTop) {
  const CharacterState state = guiCharacter_->GetState();
  Characters listed;
  for (const auto& [seq, owned] : inventory()._characterList)
    if (characters::isListed(*owned, state) && (state != SELL || guiCharacter_->sell->offers(*owned)))
      listed.push_back(owned);
  characters::sort(listed, sorts_.state(), state, guiCharacter_->enchant->feeds());
  if (fromTheTop)
    rows_.set(std::move(listed));
  else
    rows_.update(std::move(listed));
}

void GUICharacterList::SortByTutorial() {
  sorts_.show(SortButtons::SORT_STATE::NEW_DESCENDING);
  LoadCharacterList(true);
}

void GUICharacterList::dress(CharacterRow& row) const {
  const CharacterState state = guiCharacter_->GetState();
  const Character& character = *row.item();
  Cell& cell = row.cell();
  cell.UsePressToDrag = true;
  cell.ClearDropPossibleType();
  for (const Drag target : {Drag::CHARACTER_LARGE, Drag::CHARACTER_SMALL_SELL, Drag::CHARACTER_LARGE_SELL})
    cell.RegisterDropPossibleType(target);
  cell.SetClickCb([this](Cell& tapped) { guiCharacter_->OnItemClick(tapped._character()); });

  const bool showsBans = !characters::isEquipFamily(state);
  cell.SetBanLock(&character, showsBans);
  cell.SetRaidBanLock(&character, showsBans);
  cell.SetState(stateOf(character));
  cell.SetEvolve(characters::CanEvolve(character, state), state == TRANSCEND_SELECT_TARGET);
  cell.SetLockMessage(state == EQUIP_LOCK, !character.isLock());
}

Cell::State GUICharacterList::stateOf(const Character& character) const {
  const CharacterState state = guiCharacter_->GetState();
  const CharacterPtr& target = guiCharacter_->card->character();
  const bool hasTarget = (state == ENCHANT_SELECT_FEED || state == TRANSCEND_SELECT_TARGET) && target;
  if (characters::isEquipped(character)) return Cell::State::EQUIP;
  if (state == ENCHANT_SELECT_FEED && guiCharacter_->enchant->isFeed(character)) return Cell::State::SELECT;
  if (hasTarget && target->seq() == character.seq()) return Cell::State::UPGRADE_SELECT;
  return Cell::State::NORMAL;
}

void GUICharacterList::playLock(int64_t seq, bool isLock) {
  const auto index = rows_.find([seq](const CharacterPtr& one) { return one->seq() == seq; });
  if (const auto row = index ? rows_.row(*index) : nullptr) row->cell().PlayLockAni(isLock);
}

void GUICharacterList::RefreshEnchantConfirm() {
  Characters feeds = guiCharacter_->enchant->feeds();
  std::ranges::stable_sort(feeds, {}, [](const CharacterPtr& feed) {
    return std::tuple(-feed->grade(), -feed->_exp(), feed->iteminfo_char_ID());
  });
  feeds_.update(std::move(feeds));
}

engine::Routine GUICharacterList::CoShowEnchantEffect() {
  for (size_t i = 0; i < feeds_.size(); ++i) {
    const auto row = feeds_.row(i);
    if (!row || !row->object().activeInHierarchy()) continue;
    auto effect = row->object().find(feedEffect);
    if (!effect)
      effect = widget::addTemplate(row->object(), std::string("Prefab/GUI/Character/") + feedEffect);
    effect->setActive(true);
    row->cell().SetActive(false);
    SoundManager::PlayEffect("FX_Upgrade_Feed");
    co_await engine::seconds(feedDelay);
  }
  co_await engine::seconds(feedLife);
}
