#include "items/cards/small_card.h"

#include "data/records/card_stars.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/cards/card_drops.h"
#include "text/grade_texts.h"
#include "text/string_manager.h"
#include "ui/template_class.h"

using Cell = ITEM_skillcard_small_list;
using items::hide;
using enum Define::ITEM_SKLL_GRADE::Type;

namespace {
const TemplateClass<Cell> registered{"ITEM_skillcard_small_list", "SKILLCARD_SMALL_LIST"};
}  // namespace

void Cell::InitComponent() {
  hide(goHighlight_, goBlind_, goEmpty_, goEffectEnchant_, goInfinity_, goCraft_, goTransform_);
  items::onTap(object(), *this, [this] {
    if (const auto click = clickCb_) click(*this);
  });
}

void Cell::fill(std::shared_ptr<SkillCard> skillCard, std::string spriteName) {
  InitComponent();
  skillCard_ = std::move(skillCard);
  displayImg_ = std::move(spriteName);
  SetEmpty(!skillCard_);
}

void Cell::Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex) {
  GUIRuvDragDropItem::Initialize(type, slotIndex);
  fill(std::move(skillCard), {});
}

void Cell::Initialize(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex,
                      std::vector<const ITEM_SKILLCARD*> lstItemSkillCard, std::string spriteName) {
  _lstItemSkillCard = std::move(lstItemSkillCard);
  _equipSlotIndex = slotIndex;
  fill(std::move(skillCard), std::move(spriteName));
}

void Cell::Initialize(Type type, std::shared_ptr<SkillCard> skillCard, int32_t slotIndex, int32_t grade,
                      int32_t skillCardID) {
  Initialize(type, std::move(skillCard), slotIndex);
  SetSeason();
  if (grade > 1) return SetStar(grade);
  const ITEM_SKILLCARD* row = skillCardID >= 1 ? tables()._itemSkillCardMap.find(skillCardID) : nullptr;
  if (!row) return;
  goCraft_->setActive(isCraftCard(*row));
  SetStar(row->level);
  displayImg_ = row->spriteName.str();
  skillId_ = row->id;
  SetWaterMark(row->water_mark_pivot, row->water_mark_display.view());
  SetImg();
  goEmpty_->setActive(false);
  goBlind_->setActive(true);
}

void Cell::SetEmpty(bool flag) {
  const bool isEmpty = flag || !skillCard_;
  goEmpty_->setActive(isEmpty);
  goStarInfo_->setActive(false);
  setEnabled(!isEmpty);
  if (isEmpty) {
    SetStar(0);
    texImg_->object().setActive(false);
    return hide(go_water_mark_root_, goSeason_, goEdition_, goImprint_, goCraft_, goEffectEnchant_,
                goTranscend_, goCustomStar_, goTransform_);
  }
  const ITEM_SKILLCARD& row = *skillCard_->skillCardInfo();
  object().setActive(true);
  goCraft_->setActive(isCraftCard(row));
  SetImg();
  SetSeason();
  SetStar(row.level);
  SetHighlight(false);
  hide(goHardcoreDim_);
  SetWaterMark(row.water_mark_pivot, row.water_mark_display.view());
  goEffectEnchant_->setActive(hasEnchantAbility(*skillCard_));
  goEdition_->setActive(skillCard_->IsEdition());
  items::show(goTransform_, skillCard_->skillTransform() != nullptr);
}

void Cell::SetImg() {
  const ITEM_SKILLCARD* row =
      skillCard_ ? skillCard_->skillCardInfo() : tables()._itemSkillCardMap.find(skillId_);
  texImg_->object().setActive(true);
  showCardArt(
      *texImg_, *txImgCraft_, row && isCraftCard(*row),
      displayImg_.empty() && row
          ? cardArt(*row)
          : StringManager::GetFullTextureName(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, displayImg_, skillId_));
}

void Cell::SetSeason() {
  if (!skillCard_) return hide(goSeason_);
  const bool isImprinted = skillCard_->IsImprint();
  goImprint_->setActive(isImprinted);
  if (isImprinted) imprintIcon_->setPath(cardImprintIcon(skillCard_->UserItemSkill().imprintID));
  showSeason(*goSeason_, *seasonText_, *skillCard_);
}

void Cell::SetStar(int32_t level) {
  for (const auto& stars : dicGoStar_) stars->setActive(false);
  hide(goCustomStar_, goTranscend_, goInfinity_);
  frame_->object().setActive(level >= 1);
  frame_->setName(cardIconFrame(level));
  if (skillCard_ && skillCard_->IsTranscend()) {
    goTranscend_->setActive(true);
    return transcendLabel_->setText(items::transcendBadge(skillCard_->GetTranscendLevel()));
  }
  const bool hasOwnStar = skillCard_ && !skillCard_->skillCardInfo()->customStar.empty();
  if (hasOwnStar || level == GRADE_6_BLACK) {
    goCustomStar_->setActive(true);
    items::showStars(*goCustomStar_, level,
                     hasOwnStar ? skillCard_->skillCardInfo()->customStar.str()
                                : items::starTexture("common_icon_star_6_black"));
  } else if (level == GRADE_6_INFINITY) {
    goInfinity_->setActive(true);
  } else if (level == GRADE_6_PLUS) {
    goStarInfo_->setActive(true);
    starText_->setText("PLUS");
  } else if (level >= GRADE_2 && level <= GRADE_6) {
    dicGoStar_[level - GRADE_2]->setActive(true);
  }
}

void Cell::SetStarInfo(int32_t minGrade, int32_t maxGrade) {
  goStarInfo_->setActive(true);
  starText_->setText(util::ConvertSkillMixGrade(minGrade) +
                     (minGrade == maxGrade ? "" : "~" + util::ConvertSkillMixGrade(maxGrade)));
}

void Cell::SetWaterMark(int32_t pivot, std::string_view display) {
  go_water_mark_root_->setActive(pivot >= 1 && !display.empty());
  if (go_water_mark_root_->active()) ui_texture_water_mark_img_->setPath(cardWaterMark(display));
}

void Cell::SetState(State state) {
  SetHighlight(state == State::HIGHLIGHT);
  goBlind_->setActive(state == State::BLIND);
  setEnabled(state != State::BLIND);
  items::setTouchable(object(), true);
}

void Cell::SetHighlight(bool flag) {
  goHighlight_->setActive(flag);
  goSelectEffect_->setActive(flag && ShowEffect);
}

void Cell::SetBlind(bool flag, bool isOnImg) {
  if (!skillCard_) return;
  goBlind_->setActive(flag);
  texImg_->object().setActive(isOnImg || !flag);
}

void Cell::SetRankMark(int32_t rank, bool isUse) {
  if (isUse)
    rank_.show(rank);
  else
    rank_.hide();
}

void Cell::PlayEquipEffect() {
  stop("CoPlayAni");
  if (!object().activeInHierarchy()) return;
  start(CoPlayAni(), "CoPlayAni");
}

engine::Routine Cell::CoPlayAni() {
  const auto player = object().get<engine::ClipPlayer>();
  if (!player) co_return;
  // If the cell is hidden before the end, it must still take touches when it is shown again.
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
  restriction = Restriction::none;
  holdDelay = 1;
  cloneOnDrag = interactable = UsePressToDrag = false;
  ClearDropPossibleType();
  hide(goEmpty_, goHardcoreDim_);
  setEnabled(true);
  hardcoreSlotEnhanceEquipInfo_.SetEnhanceInfo(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, slotEnhanceLv);
}

void Cell::InitializeHardcoreSlotEquip(int32_t slotIdx, int32_t slotEnhanceLv, int32_t skillId) {
  Initialize(Type::HARDCORE_SLOT_EQUIP, SkillCard::Create(skillId), slotIdx);
  interactable = UsePressToDrag = true;
  ClearDropPossibleType();
  RegisterDropPossibleType(Type::HARDCORE_SLOT_EQUIP);
  hide(goHardcoreDim_);
  setEnabled(true);
  hardcoreSlotEnhanceEquipInfo_.SetEquipInfo(slotEnhanceLv);
}

void Cell::onClone(engine::Object& original) {
  GUIRuvDragDropItem::onClone(original);
  items::setAlpha(object(), 0.5f);
  object().setPosition(object().position() + engine::Vec3{0, 30, 0});
  const auto origin = original.get<Cell>();
  if (!origin) return;
  goCraft_->setActive(origin->goCraft_->active());
  goInfinity_->setActive(origin->goInfinity_->active());
  origin->SetEmpty(true);
  origin->SetBlindEmptyLabel(false);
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
