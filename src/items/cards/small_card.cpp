#include "items/cards/small_card.h"

#include "data/records/define.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/cards/card_drops.h"
#include "text/grade_texts.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

using Cell = ITEM_skillcard_small_list;
using items::hide;

namespace {
const TemplateClass<Cell> registered{"ITEM_skillcard_small_list", "SKILLCARD_SMALL_LIST"};
constexpr int32_t plusGrade = 7, blackGrade = 8, infinityGrade = 9;
}  // namespace

void Cell::InitComponent() {
  hide(_goHighlight, _goBlind, _goEmpty, _goEffectEnchant, _goInfinity, _goCraft, _goTransform);
  items::onTap(object(), *this, [this] {
    if (const auto click = _clickCb) click(*this);
  });
}

void Cell::fill(std::shared_ptr<SkillCard> skillCard, std::string spriteName) {
  InitComponent();
  _skillCard = std::move(skillCard), _displayImg = std::move(spriteName);
  SetEmpty(!_skillCard);
}

void Cell::Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex) {
  GUIRuvDragDropItem::Initialize(type, slotIndex);
  fill(std::move(skillCard), {});
}

void Cell::Initialize(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex,
                      std::vector<const ITEM_SKILLCARD*> lstItemSkillCard, std::string spriteName) {
  _lstItemSkillCard = std::move(lstItemSkillCard), _equipSlotIndex = slotIndex;
  fill(std::move(skillCard), std::move(spriteName));
}

void Cell::Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex, int32_t grade,
                      int32_t skillCardID) {
  Initialize(type, std::move(skillCard), slotIndex);
  SetSeason();
  if (grade > 1) return SetStar(grade);
  const ITEM_SKILLCARD* row =
      skillCardID >= 1 ? DataManager::get()._itemSkillCardMap.find(skillCardID) : nullptr;
  if (!row) return;
  _goCraft->setActive(isCraftCard(*row));
  SetStar(row->level);
  _displayImg = row->spriteName.str(), _skillId = row->id;
  SetWaterMark(row->water_mark_pivot, row->water_mark_display.view());
  SetImg();
  _goEmpty->setActive(false), _goBlind->setActive(true);
}

void Cell::SetEmpty(bool flag) {
  const bool isEmpty = flag || !_skillCard;
  _goEmpty->setActive(isEmpty);
  _goStarInfo->setActive(false);
  setEnabled(!isEmpty);
  if (isEmpty) {
    SetStar(0);
    _texImg->object().setActive(false);
    return hide(_go_water_mark_root, _goSeason, _goEdition, _goImprint, _goCraft, _goEffectEnchant,
                _goTranscend, _goCustomStar, _goTransform);
  }
  const ITEM_SKILLCARD& row = *_skillCard->skillCardInfo();
  object().setActive(true);
  _goCraft->setActive(isCraftCard(row));
  SetImg(), SetSeason(), SetStar(row.level), SetHighlight(false);
  hide(_goHardcoreDim);
  SetWaterMark(row.water_mark_pivot, row.water_mark_display.view());
  _goEffectEnchant->setActive(hasEnchantAbility(*_skillCard));
  _goEdition->setActive(_skillCard->IsEdition());
  items::show(_goTransform, _skillCard->skillTransform() != nullptr);
}

void Cell::SetImg() {
  const ITEM_SKILLCARD* row =
      _skillCard ? _skillCard->skillCardInfo() : DataManager::get()._itemSkillCardMap.find(_skillId);
  _texImg->object().setActive(true);
  showCardArt(
      *_texImg, *_txImgCraft, row && isCraftCard(*row),
      _displayImg.empty() && row
          ? cardArt(*row)
          : StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, _displayImg, _skillId));
}

void Cell::SetSeason() {
  if (!_skillCard) return hide(_goSeason);
  const ITEM_SKILLCARD& row = *_skillCard->skillCardInfo();
  const bool isImprinted = _skillCard->IsImprint();
  _goImprint->setActive(isImprinted);
  if (isImprinted) imprintIcon_->setPath(cardImprintIcon(_skillCard->UserItemSkill().imprintID));
  _goSeason->setActive(!isImprinted && row.season >= 1 && !isTermCard(row) && !isSubscriptionCard(row));
  seasonText_->setText("S" + std::to_string(row.season));
}

void Cell::SetStar(int32_t level) {
  for (const auto& stars : _dicGoStar) stars->setActive(false);
  hide(_goCustomStar, _goTranscend, _goInfinity);
  frame_->object().setActive(level >= 1);
  frame_->setName("icon_frame_" + std::to_string(std::clamp(level, 1, infinityGrade)));
  if (_skillCard && _skillCard->IsTranscend()) {
    _goTranscend->setActive(true);
    return _transcendLabel->setText(
        _skillCard->IsMaxTranscendLevel() ? "Max" : std::to_string(_skillCard->GetTranscendLevel()));
  }
  const bool hasOwnStar = _skillCard && !_skillCard->skillCardInfo()->customStar.empty();
  if (hasOwnStar || level == blackGrade) {
    _goCustomStar->setActive(true);
    items::showStars(*_goCustomStar, level,
                     hasOwnStar ? _skillCard->skillCardInfo()->customStar.str()
                                : items::starTexture("common_icon_star_6_black"));
  } else if (level == infinityGrade) {
    _goInfinity->setActive(true);
  } else if (level == plusGrade) {
    _goStarInfo->setActive(true);
    starText_->setText("PLUS");
  } else if (level >= 2 && level <= 6) {
    _dicGoStar[level - 2]->setActive(true);
  }
}

void Cell::SetStarInfo(int32_t minGrade, int32_t maxGrade) {
  _goStarInfo->setActive(true);
  starText_->setText(util::ConvertSkillMixGrade(minGrade) +
                     (minGrade == maxGrade ? "" : "~" + util::ConvertSkillMixGrade(maxGrade)));
}

void Cell::SetWaterMark(int32_t pivot, std::string_view display) {
  _go_water_mark_root->setActive(pivot >= 1 && !display.empty());
  if (_go_water_mark_root->active()) _ui_texture_water_mark_img->setPath(cardWaterMark(display));
}

void Cell::SetState(State state) {
  State_ = state;
  SetHighlight(state == State::HIGHLIGHT);
  _goBlind->setActive(state == State::BLIND);
  setEnabled(state != State::BLIND);
  items::setTouchable(object(), true);
}

void Cell::SetHighlight(bool flag) {
  _goHighlight->setActive(flag);
  _goSelectEffect->setActive(flag && ShowEffect_);
}

void Cell::SetBlind(bool flag, bool isOnImg) {
  if (!_skillCard) return;
  _goBlind->setActive(flag);
  _texImg->object().setActive(isOnImg || !flag);
}

void Cell::SetRankMark(int32_t rank, bool isUse) {
  _goRank->setActive(isUse);
  if (!isUse) return;
  _goTop3Rank->setActive(rank <= 3), _goTopETCRank->setActive(rank > 3);
  (rank <= 3 ? topRank_ : otherRank_)->setText(std::to_string(rank));
}

void Cell::SetRankLabel(std::string_view text) {
  if (_goTop3Rank->active()) topRank_->setText(text);
}

void Cell::PlayEquipEffect() {
  stop("CoPlayAni");
  if (!object().activeInHierarchy()) return;
  start(CoPlayAni(), "CoPlayAni");
}

engine::Routine Cell::CoPlayAni() {
  const auto player = object().get<engine::ClipPlayer>();
  if (!player) co_return;
  // A cell that is hidden in the middle must take touches again when it comes back.
  struct Untouchable {
    engine::Ref<engine::Object> cell;
    ~Untouchable() {
      if (cell) items::setTouchable(*cell, true);
    }
  } untouchable{object()};
  items::setTouchable(object(), false);
  player->stop("skillcard_small_select");
  co_await engine::nextFrame();
  co_await player->run("skillcard_small_select");
}

void Cell::InitializeHardcoreSlotEnhance(int32_t slotIdx, int32_t slotEnhanceLv) {
  Initialize(Type::HARDCORE_SLOT_EQUIP, nullptr, slotIdx);
  restriction = Restriction::none, holdDelay = 1;
  cloneOnDrag = interactable = UsePressToDrag_ = false;
  ClearDropPossibleType();
  hide(_goEmpty, _goHardcoreDim);
  setEnabled(true);
  _hardcoreSlotEnhanceEquipInfo.SetEnhanceInfo(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, slotEnhanceLv);
}

void Cell::InitializeHardcoreSlotEquip(int32_t slotIdx, int32_t slotEnhanceLv, int32_t skillId) {
  Initialize(Type::HARDCORE_SLOT_EQUIP, SkillCard::Create(skillId), slotIdx);
  interactable = UsePressToDrag_ = true;
  ClearDropPossibleType();
  RegisterDropPossibleType(Type::HARDCORE_SLOT_EQUIP);
  hide(_goHardcoreDim);
  setEnabled(true);
  _hardcoreSlotEnhanceEquipInfo.SetEquipInfo(slotEnhanceLv);
}

void Cell::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  items::setAlpha(object(), 0.5f);
  object().setPosition(object().position() + engine::Vec3{0, 30, 0});
  const auto origin = original.get<Cell>();
  if (!origin) return;
  _goCraft->setActive(origin->_goCraft->active()), _goInfinity->setActive(origin->_goInfinity->active());
  origin->SetEmpty(true), origin->SetBlindEmptyLabel(false);
  if (auto* host = items::hostOf<SkillCardDropHost>(*origin)) host->OnSkillCardDragStart(*origin);
}

void Cell::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  const auto origin = OriginItem() ? OriginItem()->object().get<Cell>() : nullptr;
  GUIRuvDragDropItem::ProcessOnDragDropRelease(targetItem);
  items::setAlpha(object(), 1);
  if (!origin) return;
  const bool isOnAnother = targetItem && targetItem != origin.get();
  if (isOnAnother) origin->SetEmpty(false);
  if (auto* host = items::hostOf<SkillCardDropHost>(*origin)) {
    host->OnSkillCardRelease(*origin);
    const bool leavesTheMix = !targetItem && origin->ItemType() == Type::SKILL_SMALL_MIX;
    if (leavesTheMix) object().destroy();
    if (leavesTheMix || isOnAnother) host->OnSkillCardDrop(*origin, targetItem);
  } else if (auto* popup = items::hostOf<HardcoreSkillDropHost>(*origin);
             popup && origin->ItemType() == Type::HARDCORE_SLOT_EQUIP) {
    popup->OnDragDropSkillEquip(targetItem, *origin);
  }
}
