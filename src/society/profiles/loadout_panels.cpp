#include "society/profiles/loadout_panels.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "data/records/define.h"
#include "data/records/note_targets.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_mastery.h"
#include "data/tables/data_manager.h"
#include "items/cards/small_card.h"
#include "items/characters/grade_widgets.h"
#include "items/dice_rows/dice_holes.h"
#include "items/dice_rows/small_dice.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/owned/character.h"
#include "lobby/settings/profile_update.h"
#include "rules/worn_decorations.h"
#include "text/character_portrait.h"
#include "text/text_of.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using Type = Define::ITEM_TYPE;
using Detail = Define::DETAIL_INFO_TYPE;  // private: only friends and guild mates see the cards

const engine::ComponentClass<ProfileCharacter> character{"ProfileCharacter"};
const engine::ComponentClass<ProfileDice> dice{"ProfileDice"};
const engine::ComponentClass<ProfileSkills> skills{"ProfileSkills"};
const engine::ComponentClass<ProfileGoods> goods{"ProfileGoods"};

// The notes that strengthen the item.
items::Notes notesFor(const USER_NOTE_INFO& notes, int32_t type, int32_t itemId) {
  items::Notes found;
  for (const RESEARCH_NOTE* note : notes.listAbilityResearchNotes)
    if (strengthens(*note, type, itemId)) found.push_back(note);
  return found;
}

}  // namespace

// --- the character

void ProfileCharacter::Initialize() {
  items::onTap(*picture_, *this, [this] { OnClickItem(); });
  texImg_->setPath("");
  lblLevel_->setText("");
  lblName_->setText("");
  spGradeBox_->setName("bg_char");
  items::hide(goIconHiddenCard_, skinIcon_, highGrade_);
}

void ProfileCharacter::Show(const Shown& shown) {
  shown_ = shown;
  const auto one = Character::Create(shown.character);
  if (!one->characterInfo) return;
  const ITEM_CHARACTER* skin = tables()._itemCharacterMap.find(skinCharacter(shown.deco));
  const ITEM_CHARACTER& seen = skin ? *skin : *one->characterInfo;
  skinIcon_->setActive(skin);
  texImg_->setPath(portraitOf(seen));
  lblLevel_->setText(std::to_string(one->_level()));
  lblName_->setText(text::of(one->characterInfo->nameIndex.view()));

  const int32_t hidden = shown.character.hidden_card;
  goFrameNormal_->setActive(!Character::IsHighGrade(one->grade()));
  highGrade_->getOrAdd<CharacterHighGradeFrame>().Initialize(
      {.characterID = one->iteminfo_char_ID(), .grade = one->grade(), .hiddenCardID = hidden});
  ITEM_Star::at(*itemStar_).Initialize(*one);
  goIconHiddenCard_->setActive(one->_hasSkill() && hidden > 0 && hidden != one->_skillID());
  spGradeBox_->setName(gradeBoxSprite(one->grade()));
}

void ProfileCharacter::OnClickItem() {
  if (!shown_) return;
  const auto one = Character::Create(shown_->character);
  if (!one->characterInfo) return;
  PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_CHARACTER_INFO,
                             .arg = CharacterArgData{._char_item_info_id = one->iteminfo_char_ID(),
                                                     ._grade = one->grade(),
                                                     ._level = one->_level(),
                                                     ._showCharacterTitle = true,
                                                     ._characterTitleID = shown_->titleID,
                                                     ._hiddenCardID = shown_->character.hidden_card,
                                                     ._userNoteInfo = shown_->notes,
                                                     ._charTranscendId = shown_->character.transcendId,
                                                     ._userMasteryEquipInfo = shown_->mastery,
                                                     ._skinCharacterId = skinCharacter(shown_->deco)}});
}

// --- the dice

void ProfileDice::Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice,
                       const USER_NOTE_INFO& notes, const USER_MASTERY_EQUIP_INFO& mastery,
                       const USER_MASTERY_EQUIP_INFO& secondMastery) {
  const auto tellAbout = [&](const USER_ITEM_DICE& one, USER_MASTERY_EQUIP_INFO bonus) {
    if (const auto* row = tables().GetMasteryAbilityInfo(bonus.masteryAbilityId))
      bonus.masteryAbilityValue = row->abilityValue1;
    return [list = notesFor(notes, Type::ITEM_TYPE_DICE, one.iteminfo_dice_ID), bonus](
               const USER_ITEM_DICE& clicked, bool isSecond) {
      PopupManager::ShowPopupEx({.popupType = PopupType::DICE_INFO,
                                 .arg = OwnedDiceArg{._userItemDice = clicked,
                                                     ._isSecondDice = isSecond,
                                                     .listResearchNote = list,
                                                     .masteryEquipInfo = bonus}});
    };
  };
  const auto name = [](const USER_ITEM_DICE& one) {
    const ITEM_DICE* row = tables()._itemDiceMap.find(one.iteminfo_dice_ID);
    return text::of(row ? row->nameIndex.view() : "need_dice");
  };
  goMainDice_->setActive(dice.iteminfo_dice_ID > 0);
  if (dice.iteminfo_dice_ID > 0) {
    auto& main = ITEM_dice_small::at(*itemDiceSmall_);
    main.Init(dice, false, tellAbout(dice, mastery));
    main.UpdateHoloGram();
    uiLabelMainDice_->setText(name(dice));
  }
  const bool hasSecond = secondDice.iteminfo_dice_ID > 0;
  goSecondDice_->setActive(true);
  ITEM_dice_small::at(*itemSecondDiceSmall_)
      .Init(secondDice, true,
            hasSecond ? ITEM_dice_small::Callback(tellAbout(secondDice, secondMastery)) : nullptr,
            !hasSecond);
  uiLabelSecondDice_->setText(name(secondDice));
  Refresh_ItemDiceHole(dice);
}

void ProfileDice::Refresh_ItemDiceHole(const USER_ITEM_DICE& dice) {
  showSockets(*itemDiceHole_, *holeEmptyGo_, &dice);
}

// --- the skill cards

void ProfileSkills::Initialize() {
  on_->changed.set(
      [this] {
        if (on_->value()) setPublic(true);
      },
      this);
  off_->changed.set(
      [this] {
        if (off_->value()) setPublic(false);
      },
      this);
  items::hide(goRadioPublic_, goRadioPublicToolTip_, goStartDeckHide_, goAddDeckHide_);
}

void ProfileSkills::setPublic(bool isPublic) {
  const int32_t chosen = isPublic ? Detail::DETAIL_INFO_TYPE_PUBLIC : Detail::DETAIL_INFO_TYPE_PRIVATE;
  goRadioPublicToolTip_->setActive(!isPublic);
  if (global().OwnerInfo.detail_info_type == chosen) return;
  changeProfile([=](USER_INFO& own) { own.detail_info_type = chosen; });
}

bool ProfileSkills::maySee(const USER_INFO& user) const {
  return global().IsOwner(user.accountSeq) || user.detail_info_type == Detail::DETAIL_INFO_TYPE_PUBLIC ||
         (user.guildSeq > 0 && user.guildSeq == global().OwnerInfo.guildSeq) ||
         FriendManager::instance().GetFriend(user.accountSeq);
}

// Only the owner chooses who may see the cards.
void ProfileSkills::showSwitch(const USER_INFO& userInfo) {
  const bool isOwner = global().IsOwner(userInfo.accountSeq);
  goRadioPublic_->setActive(isOwner);
  if (!isOwner) return;
  goRadioPublicToolTip_->setActive(false);
  const bool isPublic = userInfo.detail_info_type == Detail::DETAIL_INFO_TYPE_PUBLIC;
  on_->setValue(isPublic, false);
  off_->setValue(!isPublic, false);
}

void ProfileSkills::Show(const USER_INFO& userInfo, const USER_EQUIP_ITEM_SKILL_LIST& skillList,
                         const USER_NOTE_INFO& notes, std::span<const SkillCard::MasteryData> masteries) {
  showSwitch(userInfo);
  const bool isSeen = maySee(userInfo);
  goStartDeckHide_->setActive(!isSeen);
  goAddDeckHide_->setActive(!isSeen);
  goStartDeckGrid_->setActive(isSeen);
  goAddDeckGrid_->setActive(isSeen);
  if (!isSeen) return;
  for (size_t i = 0; i < skillList.skillList.size(); ++i) {
    USER_ITEM_SKILL record = skillList.skillList[i];
    record.locked = false;
    auto& cell = ITEM_skillcard_small_list::at(i < startSlots_.size() ? *startSlots_[i]
                                                                      : *addSlots_[i - startSlots_.size()]);
    const auto card = SkillCard::Create(record, notes, i < masteries.size() ? &masteries[i] : nullptr);
    cell.Initialize(card, static_cast<int32_t>(i));
    cell.SetDraggable(false);
    const POPUP_common_popup_skill_large::View view{.goPivot = *goPivotLarge_,
                                                    .nickName = userInfo.nickName.str()};
    items::onTap(cell.object(), *this, [card, view] {
      if (card) POPUP_common_popup_skill_large::Show(card, view);
    });
  }
}

// --- the equipment

void ProfileGoods::Initialize() {
  switch_->clicked.set(*this, &ProfileGoods::SwapMainSub);
  goMainTitle_->setActive(true);
  goSubTitle_->setActive(false);
}

void ProfileGoods::Show(const Shown& shown) {
  shown_ = shown;
  ShowCurSlot();
}

void ProfileGoods::SwapMainSub() {
  isSub_ = !isSub_;
  goMainTitle_->setActive(!isSub_);
  goSubTitle_->setActive(isSub_);
  ShowCurSlot();
}

// The second set is shown to its owner only.
void ProfileGoods::ShowCurSlot() {
  if (!shown_) return;
  const size_t first = isSub_ ? USER_EQUIP_ITEM_GOODS::SUB_SLOT_1 : USER_EQUIP_ITEM_GOODS::MAIN_SLOT_1;
  const bool isAllowed = !isSub_ || shown_->isOwner;
  for (size_t i = 0; i < slots_.size(); ++i) {
    const USER_ITEM_GOODS& record = shown_->goods.goodsList[first + i];
    auto& cell = ITEM_goods_small_list::at(*slots_[i]);
    cell._slotIndex = static_cast<int32_t>(first + i);
    const auto goods = isAllowed && record.iteminfo_ID > 0 ? Goods::Create(record) : nullptr;
    if (goods) {
      cell.OnInitialized(goods);
      cell.SetEquip(false);
      cell._clickCb = [this, record, slot = first + i](ITEM_goods_small_list&) { openInfo(record, slot); };
      continue;
    }
    cell.OnInitialized_Empty();
    cell._clickCb = nullptr;
    cell.SetBlind(!isAllowed);
    cell.SetLockSlot(isAllowed && record.seq < 0);
  }
}

void ProfileGoods::openInfo(const USER_ITEM_GOODS& record, size_t slot) {
  const auto popup = POPUP_goods_popup_info::Show(
      {._goods = Goods::Create(record),
       ._isOnlyOkBtn = true,
       .listResearchNote = notesFor(shown_->notes, Type::ITEM_TYPE_GOODS, record.iteminfo_ID),
       .masteryData = shown_->mastery[slot]});
  if (popup) popup->SetEdition(shown_->nickName);
}
