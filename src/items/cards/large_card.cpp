#include "items/cards/large_card.h"

#include "app/game_global.h"
#include "core/color_texts.h"
#include "data/records/card_stars.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "engine/world.h"
#include "items/cards/card_drops.h"
#include "items/hold_marks.h"
#include "rules/item_locks.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/parts/animators.h"
#include "ui/show_only.h"
#include "ui/template_class.h"

using Card = ITEM_skillcard_large_list_new;
using items::hide;
using enum Define::ITEM_SKLL_GRADE::Type;

namespace {

const TemplateClass<Card> card{"ITEM_skillcard_large_list_new", "SKILLCARD_LARGE_LIST_NEW"};
const TemplateClass<GUIEquipSkillCard> equipped{"GUIEquipSkillCard", "EQUIP_SKILLCARD"};
const engine::ComponentClass<ITEM_skillcard_large_list_Event> events{
    "ITEM_skillcard_large_list_Event",
    {{"ChangeTranscendLevel", &ITEM_skillcard_large_list_Event::ChangeTranscendLevel}}};

constexpr float flipSeconds = 3;
// The colour of each group of enchant materials.
constexpr std::array stoneColors{"F4584C", "3FA9F5", "5CC85A", "FFC93C", "9B7BF0", "FF8BAB"};

}  // namespace

const ITEM_SKILLCARD& Card::row() const { return *card_->skillCardInfo(); }
int32_t Card::GetInfoID() const { return card_ ? row().id : 0; }
std::string Card::GetName() const { return card_ ? text::of(row().nameStrID.view()) : ""; }
bool Card::IsLock() const { return card_ && card_->UserItemSkill().locked; }

void Card::InitComponent() {
  hide(blind_, equip_, selected_, highlight_, clear_, craft_, abilityEffect_, transformEffect_, check_,
       transcend_, rare_, transformButton_, sixStar_, black_, infinity_);
  SetLockBtns(false);
  abilityTitle_->setAlpha(0);
  abilityLine_->setAlpha(0);
  items::setTouchable(gauge_->object(), false);  // it lies across the middle of the card
  items::onTap(object(), *this, [this] {
    if (const Callback click = _clickCb) return click(*this);
    if (ITEM_skillcard_icon::IsShow())
      HideIconDesc();
    else
      ShowIconDesc(true);
  });
  items::onTap(*lockButton_, *this, [this] {
    if (const Callback click = _clickLockPlusCb) click(*this);
  });
  items::onTap(*unlockButton_, *this, [this] {
    if (const Callback click = _clickLockMinusCb) click(*this);
  });
  items::onTap(*transformButton_, *this, [this] { toggleTransform(); });
}

void Card::Initialize(std::shared_ptr<SkillCard> skillCard, int32_t slotIndex, bool isRare) {
  isRare_ = isRare;
  GUIRuvDragDropItem::Initialize(Type::SKILL_LARGE, slotIndex);
  ClearDropPossibleType();
  for (const Type target :
       {Type::SKILL_SMALL_EQUIP, Type::SKILL_SMALL_MIX, Type::SKILL_ENCHANT, Type::SKILL_TRANSCEND})
    RegisterDropPossibleType(target);
  Initialize(std::move(skillCard));
}

void Card::Initialize(std::shared_ptr<SkillCard> skillCard) {
  if (!skillCard) return engine::logError("A large card was given no skill card");
  card_ = std::move(skillCard);
  nickName_ = global().OwnerInfo.nickName.str();
  _clickCb = _clickLockPlusCb = _clickLockMinusCb = {};
  isShowTransform_ = false;
  InitComponent();
  SetNew(false);
  SetLockInfo();
  SetInfo();
  showCardArt(*art_, *craftArt_, isCraftCard(row()), cardArt(row()));
  showSeasonOrImprint();
  showWaterMark(*waterMark_, waterMarks_, row());
  SetSelected(false);
  ShowEnchantGauge(false);
  ActiveTransformBtn(true);
  showTransformFace();
  IsVisibleTurnEnhance(false);
  if (UsedSkillParam && UsedSkillParam->turnEnhance > 0) SetTurnEnhance(UsedSkillParam->turnEnhance);
}

void Card::RefreshInfo(const USER_ITEM_SKILL& skillInfo) {
  if (!card_) return;
  card_->SetUserItemSkillValue(skillInfo);
  SetInfo();
}

void Card::SetInfo() {
  if (!card_) return;
  lblName_->setText(GetName());
  showDescription();
  frame_->setName(cardFrame(row().level));
  items::showStars(*stars_, row().customStar.empty() ? 0 : starsOfCard(row().level), row().customStar.view());
  stars_->setActive(!card_->IsTranscend());
  customFrame_->object().setActive(!row().customFrame.empty());
  if (!row().customFrame.empty()) customFrame_->set(row().customFrame.view());
  if (card_->IsTranscend()) {
    transcend_->setActive(true);
    step_->setText(items::transcendBadge(card_->GetTranscendLevel()));
  }
  expeditionLock_->setActive(card_->UserItemSkill().expeditionLock);
  hide(banLock_, raidLock_, multiLock_);
  SetIcons();
  edition_->setActive(card_->IsEdition());
  if (object().activeInHierarchy()) restart(flipAbility(), "flip");
  // A hidden row, too, must stop the animation of its last card, or it would show that card's nickname later.
  if (object().activeInHierarchy() || !card_->IsEdition()) PlayEdition(nickName_);
  craft_->setActive(isCraftCard(row()));
  rare_->setActive(isRare_);
}

void Card::showDescription() {
  SkillCardDesc values = UsedSkillParam.value_or(SkillCardDesc{});
  const bool transformed = isShowTransform_ && card_->skillTransform();
  values.isInGame = UsedSkillParam && !transformed;
  values.useWhenDraw = false;
  values.timeLimit = 0;
  values.termTimeLimit = card_->UserItemSkill().limittime;
  lblDesc_->setText(transformed ? strings().GetSkillCardTransformDesc(row(), values)
                                : strings().GetSkillCardDesc(row(), values));
  lblDesc_->setEffectColor(util::GetColorFromHexStr(row().descEffectColor.view()));
}

void Card::showSeasonOrImprint() {
  const USER_ITEM_SKILL& owned = card_->UserItemSkill();
  const bool isImprinted = card_->IsImprint();
  showSeason(season_->object(), *seasonNumber_, *card_);
  imprint_->setActive(isImprinted);
  imprintEffect_->setActive(isImprinted);
  if (!isImprinted) return;
  imprintIcon_->setPath(cardImprintIcon(owned.imprintID));
  imprintLevel_->setText(std::to_string(owned.imprintLevel));
  items::showImprintColor(*imprintEffect_, owned.imprintLevel);
}

void Card::SetSelected(bool flag) {
  selected_->setActive(flag);
  if (!flag) HideIconDesc();
}

void Card::SetSpecialEffect() {
  if (!card_) return;
  if (row().level == GRADE_6_PLUS) sixStar_->setActive(true);
  if (row().level == GRADE_6_BLACK) black_->setActive(true);
  if (row().level == GRADE_6_INFINITY) infinity_->setActive(true);
}

void Card::PlayEdition(std::string nickName) {
  nickName_ = std::move(nickName);
  const engine::Ref<Card> self(this);
  if (const auto pulse = lblName_->object().get<EditionTweenAlpha>(); pulse && card_)
    pulse->showNames(
        card_->IsEdition(), [self] { return self ? self->GetName() : std::string(); },
        [self] { return self ? self->nickName_ : std::string(); });
}

void Card::SetTurnEnhance(int32_t turnEnhance) {
  IsVisibleTurnEnhance(true);
  if (turnEnhanceCount_) turnEnhanceCount_->setText(std::to_string(turnEnhance));
}

// --- locks

void Card::SetLockBtns(bool flag) {
  lockButton_->setActive(flag && !IsLock());
  unlockButton_->setActive(flag && IsLock());
  lblDesc_->object().setActive(!flag);  // the buttons stand in its place
}

void Card::PlayLockAni(bool isLock) { restart(playLock(isLock), "lock"); }

engine::Routine Card::playLock(bool isLock) {
  SetLockBtns(true);
  co_await items::playLock(lock_, isLock);
  SetLockInfo();
}

void Card::SetBanLock(bool isActive) {
  banLock_->setActive(isActive && card_ && ExtensionDefine::IsBanLock(card_->UserItemSkill()));
}

void Card::SetRaidBanLock(bool isActive) {
  raidLock_->setActive(isActive && card_ && ExtensionDefine::IsRaidBan(card_->UserItemSkill()));
}

void Card::SetMultiBanLock() { items::joinHoldMarks(*banLock_, *raidLock_, *multiLock_); }

// --- enchanting

void Card::showGauge() {
  if (const auto* group = tables().GetEnchantMaterialGroup(row().enchantMaterialBonusGroup)) {
    material_->setPath(enchantGroupPicture(group->group));
    if (const int32_t index = std::max(group->group - 1, 0); index < std::ssize(stoneColors)) {
      const engine::Color color = util::GetColorFromHexStr_notAlpha(stoneColors[index]);
      stone_->setColor(color);
      glow_->setColor(color);
    }
  }
  gauge_->setValue(enchantGauge(*card_));
}

void Card::ShowEnchantGauge(bool flag) {
  if (!card_) return;
  exp_->setActive(flag);
  if (flag) showGauge();
  const int32_t id = card_->UserItemSkill().enchantAbilityID;
  const SKILL_ENCHANT_ABILITY* ability = id >= 1 ? tables().GetSkillEnchantAbility(id) : nullptr;
  isFlipping_ = ability != nullptr;
  ability_->setActive(isFlipping_);
  abilityEffect_->setActive(isFlipping_);
  plainBack_->setActive(ability && !flag);
  gaugeBack_->setActive(flag && (ability || id < 1));
  if (!ability) return;
  abilityTitle_->setText(text::of(ability->titleStringIndex.view()));
  abilityLine_->setText(describeEnchantment(*ability));
  abilityTitle_->setAlpha(1);
  abilityLine_->setAlpha(0);
  isPingpong_ = true;
  if (object().activeInHierarchy()) restart(flipAbility(), "flip");
}

void Card::showEnchantAbility(bool isShown) {
  const bool has = card_ && card_->UserItemSkill().enchantAbilityID >= 1;
  ability_->setActive(has && isShown);
  abilityEffect_->setActive(has && isShown);
  if (!has) isFlipping_ = false;
  if (has && isShown) isPingpong_ = isFlipping_ = true;
}

engine::Routine Card::flipAbility() {
  for (;;) {
    co_await engine::seconds(flipSeconds);
    abilityTitle_->setAlpha(isFlipping_ && isPingpong_ ? 1 : 0);
    abilityLine_->setAlpha(isFlipping_ && !isPingpong_ ? 1 : 0);
    if (isFlipping_) isPingpong_ = !isPingpong_;
  }
}

void Card::playTranscend(std::string_view clip) {
  if (const auto player = transcend_->get<engine::ClipPlayer>()) player->replay(clip);
}

// --- features

void Card::SetIcons() {
  if (!card_) return;
  SkillCardFacts facts = SkillCardFacts::of(*card_);
  if (recordedTime != -1) {
    facts.limitTime = recordedTime;
    facts.isRecorded = true;
  }
  _icon().Initialize(object(), std::move(facts), card_->skillTransform());
  if (isShowTransform_) _icon().ShowTransformInfo(false);
}

void Card::showTransformFace() {
  normalFace_->setActive(isShowTransform_);
  transformFace_->setActive(!isShowTransform_);
}

void Card::SetShowTransform(bool isShowTransform) {
  isShowTransform_ = isShowTransform;
  SetInfo();
}

void Card::SetShowTransformAndButton(bool isShowTransform) {
  SetShowTransform(isShowTransform);
  showTransformFace();
}

void Card::ActiveTransformBtn(bool isActive) {
  transformButton_->setActive(isActive && card_ && card_->skillTransform());
}

void Card::toggleTransform() {
  SetShowTransformAndButton(!isShowTransform_);
  transformEffect_->setActive(false);
  transformEffect_->setActive(true);
  if (!IsOnlyCardInfo) ShowIconDesc(false);
}

// --- dragging

void Card::onClone(engine::Object& original) {
  ITEM_large_list::onClone(original);
  items::setAlpha(object(), 0.5f);
  iconPlace_->setActive(false);
  const auto origin = original.get<Card>();
  if (!origin) return;
  card_ = origin->card_;
  craft_->setActive(origin->craft_->active());
  transcend_->setActive(origin->transcend_->active());
  PlayEdition(origin->nickName_);  // or its name would stay as pale as it was just then
  if (auto* host = items::hostOf<SkillCardDropHost>(*origin)) host->OnSkillCardDragStart(*origin);
}

void Card::ProcessOnDragDropRelease(GUIRuvDragDropItem* targetItem) {
  const auto origin = OriginItem() ? OriginItem()->object().get<Card>() : nullptr;
  ITEM_large_list::ProcessOnDragDropRelease(targetItem);
  items::setAlpha(object(), 1);
  if (!origin) return;
  origin->SetInfo();
  auto* host = items::hostOf<SkillCardDropHost>(*origin);
  origin->SetBanLock(true);
  origin->SetRaidBanLock(!host || host->CanStateBanLock());
  origin->SetMultiBanLock();
  if (!host) return;
  host->OnSkillCardRelease(*origin);
  if (!targetItem || !origin) return;
  origin->SetDragHighlight(false);
  host->OnSkillCardDrop(*this, targetItem);  // the row may show another card by now
}

void Card::disabled() {
  ITEM_large_list::disabled();
  if (const auto strip = object().inChildren<ITEM_skillcard_icon>(true)) strip->hideOwnDesc();
}

void GUIEquipSkillCard::Initialize(const SkillCard& skillCard) {
  const ITEM_SKILLCARD& row = *skillCard.skillCardInfo();
  SetActiveArrow(false);
  showOnly(stars_, row.level - GRADE_2);
  if (row.level < GRADE_2 || row.level > GRADE_5)
    return engine::logError("Invalid skillCardInfo.level: " + std::to_string(row.level));
  lblName_->setText(text::of(row.nameStrID.view()));
  lblDesc_->setText(strings().GetSkillCardDesc(row, {.termTimeLimit = skillCard.UserItemSkill().limittime}));
  texImg_->setPath(cardArt(row));
}
