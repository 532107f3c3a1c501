#include "items/characters/small_character.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "rules/item_locks.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Cell = ITEM_character_small_list;

namespace {
const TemplateClass<Cell> registered{"ITEM_character_small_list", "CHARACTER_SMALL_LIST"};
constexpr int32_t characterType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;
}  // namespace

void Cell::InitComponent() {
  items::onTap(object(), *this, [this] {
    if (const auto click = clickCb_; click && GetActive()) click(*this);
  });
}

void Cell::Initialize(Type type, std::shared_ptr<Character> character, int32_t slotIndex, bool isRare) {
  Initialize(type, slotIndex);
  InitializeItem(std::move(character), isRare);
}

void Cell::InitializeItem(std::shared_ptr<Character> character, bool isRare) {
  character_ = std::move(character);
  isRare_ = isRare;
  InitComponent();
  SetBlind(false);
  stop("CoPlayLockAni");  // its end would show the lock of the character before
  const ITEM_CHARACTER* row = character_ ? character_->characterInfo : nullptr;
  goLv_->setActive(character_ != nullptr);
  lblName_->setText(row ? text::of(row->nameIndex.view()) : "");
  lblLevel_->setText(character_ ? std::to_string(std::max(character_->_level(), 1)) : "");
  texImg_->setPath(row ? portraitOf(*row) : "");
  goLockOn_->setActive(character_ && character_->isLock());
  goHiddenCard_->setActive(character_ && character_->userItemCharacter.hidden_card > 0);
  const bool isStone = character_ && character_->isEvolutionStone();
  spBlackStone_->object().setActive(isStone);
  if (isStone) spBlackStone_->set(row->evolutionFlagName.view());
  spGradeBox_->setName(gradeBoxSprite(character_ ? character_->grade() : -1));
  if (character_) {
    ITEM_Star::at(*stars_).Initialize(*character_);
    SetActiveHighGradeFrame(true);
  } else {
    ITEM_Star::at(*stars_).Initialize(characterType, ITEM_Star::emptySlot);
    items::hide(highGrade_, rareGrade_);
  }
  SetExpeditionLock(character_.get(), true);
  SetBanLock(character_.get(), true);
  SetRaidBanLock(character_.get(), true);
}

void Cell::Initialize(Type type, int32_t level, int32_t grade, int32_t slotIndex) {
  Initialize(type, nullptr, slotIndex, isRare_);
  goLv_->setActive(true);
  lblLevel_->setText(std::to_string(level));
  texImg_->setPath(unknownPortrait);
  spGradeBox_->setName(gradeBoxSprite(grade));
  if (grade < 0) return;
  ITEM_Star::at(*stars_).Initialize(characterType, grade);
  showFrame({.grade = grade, .showEffect = ShowEffect});
}

void Cell::showFrame(CharacterHighGradeFrame::ARG arg) {
  items::hide(isRare_ ? highGrade_ : rareGrade_);
  (isRare_ ? rareGrade_ : highGrade_)->getOrAdd<CharacterHighGradeFrame>().Initialize(arg);
}

void Cell::SetActiveHighGradeFrame(bool flag) {
  if (!character_) return;
  if (!flag) return items::hide(highGrade_, rareGrade_);
  showFrame({.characterID = character_->iteminfo_char_ID(),
             .grade = character_->grade(),
             .showEffect = ShowEffect,
             .hiddenCardID = character_->userItemCharacter.hidden_card});
}

void Cell::SetState(State state) {
  state_ = state;
  const bool isHighGrade = character_ && Character::IsHighGrade(character_->grade());
  goFrameNormal_->setActive(!isHighGrade && state != State::SELECT);
  goFrameEquip_->setActive(state == State::EQUIP);
  goStateEquip_->setActive(state == State::EQUIP);
  goFrameSelect_->setActive(state == State::SELECT);
  goStateUpgradeSelect_->setActive(state == State::UPGRADE_SELECT);
  goStateNew_->setActive(state != State::EQUIP && character_ && character_->isNew);
  items::hide(goHardcoreSelect_, goHardcoreDim_);
}

void Cell::SetEvolve(bool flag, bool isTranscend) {
  goFrameEvolve_->setActive(flag);
  evolveText_->setText(text::of(isTranscend ? "char_transcend_evolution" : "revolution"));
}

void Cell::SetLockMessage(bool showMessage, bool isLockOnMessage) {
  goLockOnMessage_->setActive(showMessage && isLockOnMessage);
  goLockOffMessage_->setActive(showMessage && !isLockOnMessage);
}

void Cell::PlayLockAni(bool isLock) { restart(CoPlayLockAni(isLock), "CoPlayLockAni"); }

engine::Routine Cell::CoPlayLockAni(bool isLock) {
  SetLockMessage(true, !isLock);
  co_await items::playLock(goLockOn_, isLock);
  goLockOn_->setActive(isLock);
}

void Cell::SetExpeditionLock(const Character* character, bool isActive) {
  goExpeditionLock_->setActive(isActive && character && character->userItemCharacter.expeditionLock);
}

void Cell::SetBanLock(const Character* character, bool isActive) {
  goBanLock_->setActive(isActive && character && ExtensionDefine::IsBanLock(character->userItemCharacter));
}

void Cell::SetRaidBanLock(const Character* character, bool isActive) {
  goRaidLock_->setActive(isActive && character && ExtensionDefine::IsRaidBan(character->userItemCharacter));
}

void Cell::StartCheckMinigameTime(engine::Object& go, widget::Label& label) {
  restart(CheckMinigameTime(go, &label), "CheckMinigameTime");
}

engine::Routine Cell::CheckMinigameTime(engine::Ref<engine::Object> go, engine::Ref<widget::Label> label) {
  while (go && label) {
    const int64_t left = character_ ? character_->userItemCharacter.minigame_limittime - now() : 0;
    go->setActive(left >= 1);
    if (left < 1) break;
    label->setText(strings().TimeToStr(left, true));
    co_await engine::seconds(0.5);
  }
}

void Cell::SetHardcoreSlotEnhance(int32_t slotEnhanceLv) {
  hardcoreSlotEnhanceEquipInfo_.SetEnhanceInfo(characterType, slotEnhanceLv);
}

void Cell::InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, std::shared_ptr<Character> character) {
  Initialize(Type::HARDCORE_SLOT_ENHANCE, std::move(character), 0, isRare_);
  SetHardcoreSlotEnhance(slotEnhanceLv);
  SetDimHardcoreSlotEquip(false);
}

void Cell::InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t charId, int32_t charGrade) {
  USER_ITEM_CHARACTER record;
  record.seq = -1;
  record.iteminfo_char_ID = charId;
  record.grade = charGrade;
  record.exp = Character::LevelToExpMax(charId, charGrade, Character::MaxLevel(charGrade));
  Initialize(Type::HARDCORE_SLOT_EQUIP, Character::Create(record), 0, isRare_);
  SetHardcoreSlotEquip(slotEnhanceLv);
  SetDimHardcoreSlotEquip(false);
}

void Cell::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  items::setAlpha(object(), 0.5f);
  if (const auto origin = original.get<Cell>()) character_ = origin->character_;
}

void Cell::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  GUIRuvDragDropItem* origin = OriginItem();
  if (!origin) return;
  const bool leavesASlot = origin->ItemType() != Type::CHARACTER_SMALL_ALL;
  if (leavesASlot) {
    object().destroy();
  } else {
    GUIRuvDragDropItem::ProcessOnDragDropRelease(targetItem);
    items::setAlpha(object(), 1);
  }
  // The cell may show another character by now, so the host hears of the copy.
  const bool isOnAnother = targetItem && targetItem != origin;
  if (auto* host = items::hostOf<CharacterDropHost>(*origin); host && (leavesASlot || isOnAnother))
    host->OnItemDrop(*this, targetItem);
}
