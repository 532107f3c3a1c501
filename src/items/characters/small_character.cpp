#include "items/characters/small_character.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "rules/item_locks.h"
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
    if (const auto click = _clickCb; click && GetActive()) click(*this);
  });
}

void Cell::Initialize(Type type, std::shared_ptr<Character> character, int32_t slotIndex, bool isRare) {
  Initialize(type, slotIndex);
  InitializeItem(std::move(character), isRare);
}

void Cell::InitializeItem(std::shared_ptr<Character> character, bool isRare) {
  character_ = std::move(character), _isRare = isRare;
  InitComponent(), SetBlind(false);
  stop("CoPlayLockAni");  // it would end with the last character's lock
  const ITEM_CHARACTER* row = character_ ? character_->characterInfo : nullptr;
  _goLv->setActive(character_ != nullptr);
  _lblName->setText(row ? text::of(row->nameIndex.view()) : "");
  _lblLevel->setText(character_ ? std::to_string(std::max(character_->_level(), 1)) : "");
  _texImg->setPath(
      row ? StringManager::GetFullTextureName(characterType, row->portraitName.view(), row->itemInfoID) : "");
  _goLockOn->setActive(character_ && character_->isLock());
  _goHiddenCard->setActive(character_ && character_->userItemCharacter.hidden_card > 0);
  _spBlackStone->object().setActive(row && row->equip_flag == 2);
  if (row && row->equip_flag == 2) _spBlackStone->set(row->evolutionFlagName.view());
  _spGradeBox->setName(gradeBoxSprite(character_ ? character_->grade() : -1));
  if (character_) {
    ITEM_Star::at(*stars_).Initialize(*character_);
    SetActiveHighGradeFrame(true);
  } else {
    ITEM_Star::at(*stars_).Initialize(characterType, ITEM_Star::emptySlot);
    items::hide(_highGrade, _rareGrade);
  }
  SetExpeditionLock(character_.get(), true), SetBanLock(character_.get(), true),
      SetRaidBanLock(character_.get(), true);
}

void Cell::Initialize(Type type, int32_t level, int32_t grade, int32_t slotIndex) {
  Initialize(type, nullptr, slotIndex, _isRare);
  _goLv->setActive(true);
  _lblLevel->setText(std::to_string(level));
  _texImg->setPath("Sprite/ingame_portrait/ingame_Img_user_00");
  _spGradeBox->setName(gradeBoxSprite(grade));
  if (grade < 0) return;
  ITEM_Star::at(*stars_).Initialize(characterType, grade);
  showFrame({.grade = grade, .showEffect = ShowEffect_});
}

void Cell::showFrame(CharacterHighGradeFrame::ARG arg) {
  items::hide(_isRare ? _highGrade : _rareGrade);
  (_isRare ? _rareGrade : _highGrade)->getOrAdd<CharacterHighGradeFrame>().Initialize(arg);
}

void Cell::SetActiveHighGradeFrame(bool flag) {
  if (!character_) return;
  if (!flag) return items::hide(_highGrade, _rareGrade);
  showFrame({.characterID = character_->iteminfo_char_ID(),
             .grade = character_->grade(),
             .level = character_->_level(),
             .showEffect = ShowEffect_,
             .hiddenCardID = character_->userItemCharacter.hidden_card});
}

void Cell::SetState(State state) {
  state_ = state;
  const bool isHighGrade = character_ && Character::IsHighGrade(character_->grade());
  _goFrameNormal->setActive(!isHighGrade && state != State::SELECT);
  _goFrameEquip->setActive(state == State::EQUIP), _goStateEquip->setActive(state == State::EQUIP);
  _goFrameSelect->setActive(state == State::SELECT);
  _goStateUpgradeSelect->setActive(state == State::UPGRADE_SELECT);
  _goStateNew->setActive(state != State::EQUIP && character_ && character_->isNew);
  items::hide(_goHardcoreSelect, _goHardcoreDim);
}

void Cell::SetEvolve(bool flag, bool isTranscend) {
  _goFrameEvolve->setActive(flag);
  evolveText_->setText(text::of(isTranscend ? "char_transcend_evolution" : "revolution"));
}

void Cell::SetLockMessage(bool showMessage, bool isLockOnMessage) {
  _goLockOnMessage->setActive(showMessage && isLockOnMessage);
  _goLockOffMessage->setActive(showMessage && !isLockOnMessage);
}

void Cell::PlayLockAni(bool isLock) {
  stop("CoPlayLockAni");
  start(CoPlayLockAni(isLock), "CoPlayLockAni");
}

engine::Routine Cell::CoPlayLockAni(bool isLock) {
  SetLockMessage(true, !isLock);
  co_await items::playLock(_goLockOn, isLock);
  _goLockOn->setActive(isLock);
}

void Cell::SetExpeditionLock(const Character* character, bool isActive) {
  _goExpeditionLock->setActive(isActive && character && character->userItemCharacter.expeditionLock);
}

void Cell::SetBanLock(const Character* character, bool isActive) {
  _goBanLock->setActive(isActive && character && ExtensionDefine::IsBanLock(character->userItemCharacter));
}

void Cell::SetRaidBanLock(const Character* character, bool isActive) {
  _goRaidLock->setActive(isActive && character && ExtensionDefine::IsRaidBan(character->userItemCharacter));
}

void Cell::StartCheckMinigameTime(engine::Object& go, widget::Label& label) {
  stop("CheckMinigameTime");
  start(CheckMinigameTime(go, &label), "CheckMinigameTime");
}

engine::Routine Cell::CheckMinigameTime(engine::Ref<engine::Object> go, engine::Ref<widget::Label> label) {
  while (go && label) {
    const int64_t left =
        character_ ? character_->userItemCharacter.minigame_limittime - TimeManager::GetCurrentUTCTime() : 0;
    go->setActive(left >= 1);
    if (left < 1) break;
    label->setText(StringManager::Instance().TimeToStr(left, true));
    co_await engine::seconds(0.5);
  }
}

void Cell::SetHardcoreSlotEnhance(int32_t slotEnhanceLv) {
  _hardcoreSlotEnhanceEquipInfo.SetEnhanceInfo(characterType, slotEnhanceLv);
}

void Cell::InitializeHardcoreSlotEnhance(int32_t slotEnhanceLv, std::shared_ptr<Character> character) {
  Initialize(Type::HARDCORE_SLOT_ENHANCE, std::move(character), 0, _isRare);
  SetHardcoreSlotEnhance(slotEnhanceLv), SetDimHardcoreSlotEquip(false);
}

void Cell::InitializeHardcoreSlotEquip(int32_t slotEnhanceLv, int32_t charId, int32_t charGrade) {
  USER_ITEM_CHARACTER record;
  record.seq = -1, record.iteminfo_char_ID = charId, record.grade = charGrade;
  record.exp = Character::LevelToExpMax(charId, charGrade, Character::MaxLevel(charGrade));
  Initialize(Type::HARDCORE_SLOT_EQUIP, Character::Create(record), 0, _isRare);
  SetHardcoreSlotEquip(slotEnhanceLv), SetDimHardcoreSlotEquip(false);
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
  if (auto* host = items::hostOf<CharacterDropHost>(*origin); host && (leavesASlot || targetItem))
    host->OnItemDrop(*origin, targetItem);
}
