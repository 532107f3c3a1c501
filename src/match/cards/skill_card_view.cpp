// What a card shows.
#include "match/cards/skill_card_view.h"

#include "app/game_global.h"
#include "app/guild_support_items.h"
#include "core/color_texts.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_event.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "match/cards/card_reasons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/card_mastery.h"
#include "match/core/ingame_main.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/adjustments.h"
#include "ui/awaited_motions.h"
#include "ui/parts/animators.h"
#include "ui/template_class.h"
#include "widgets/listener.h"
#include "widgets/make.h"
#include "widgets/panel.h"

using engine::Object;
using Card = UIMessageSkillCard;

namespace {

const TemplateClass<Card> registered{
    "UIMessageSkillCard", "COMMON_SKILLCARD", {{"OnClick_Use", &Card::OnClick_Use}}};

std::shared_ptr<SkillCard> ownedCopy(const Player* owner, const HeldCard& card) {
  if (!owner) return {};
  const USER_ITEM_SKILL* item = card.kind == HeldCard::Kind::support ? &owner->SupportSkill().skill
                                                                     : equippedCard(*owner, card.skillId);
  if (!item) return {};
  const auto mastery = GetSkillCardMastery(*owner, *item);
  return SkillCard::Create(*item, owner->ResearchNoteInfo(), mastery ? &*mastery : nullptr);
}

}  // namespace

void dressCardBack(widget::Sprite& back, const Player* player) {
  const DECORATION_ITEM_DATA* design =
      player
          ? DataManager::get().DecorationItems.find(player->EquippedDecoration(Define::DECO_TYPE::CARD_DECK))
          : nullptr;
  if (design) {
    std::string_view atlas = design->resourcePaths[0].view();
    if (atlas.starts_with("Atlas/")) atlas.remove_prefix(atlas.find('/') + 1);
    back.setAtlas(atlas), back.setName(design->resourcePaths[1].view());
  }
  if (!design || !back.valid()) back.set("ingame_card_deck/ingame_frame_bg_SkillCardDeck_001");
}

Card& Card::make(Object& parent) {
  const auto made = widget::addTemplate(parent, "Prefab/COMMON_SKILLCARD");
  auto& card = (made ? *made : widget::addChild(parent)).getOrAdd<Card>();
  const auto below = parent.inParents<widget::Panel>();
  card.SetDepth(below ? below->depth() + 1 : 1);
  widget::Listener::of(*card._face)
      .press.add([&card](Object&, bool isPressed) { card.OnPress(isPressed); }, &card);
  return card;
}

Card& Card::makeDummy(Object& parent) {
  Card& card = make(parent);
  card.IsDummy = true, card.UseIngameString = false;
  return card;
}

ingame_main* Card::match() const {
  if (!main_) main_ = engine::World::current().findComponent<ingame_main>();
  return main_.get();
}

SkillCardHud* Card::hand() const { return match() ? SkillCardHud::of(*match()).get() : nullptr; }

void Card::SetDepth(int depth) { object().getOrAdd<widget::Panel>().setDepth(depth_ = depth); }

// --- filling

// As it lies when nothing has happened to it.
void Card::rest() {
  stop("move"), stop("flash");
  if (const auto clips = object().get<engine::ClipPlayer>()) {
    clips->stop();
    clips->sample("ingame_skillcard_normal", 0);
    util::UpdateAnimationSpeed(clips.get());
  }
  items::hide(_btnUse, _skillUseTip, _shade, _counter, _goTurnEnhanceEffect, _imprintLockGo,
              _goSkillCardLock);
  showEffect(nullptr);
  ShowIcons(true);
  _isEnable = true;
}

void Card::SetSkillData(Player* skillOwner, HeldCard card) {
  SetSkillData(skillOwner, std::make_shared<HeldCard>(std::move(card)));
}

void Card::SetSkillData(Player* skillOwner, std::shared_ptr<HeldCard> card) {
  rest();
  _skillOwner = skillOwner;
  card_ = std::move(card);
  _skillCard = ownedCopy(skillOwner, *card_);
  isChargeFixed_ = false;
  dressCardBack(*_back, skillOwner);
  SetViewData();
}

void Card::ResetInitialize() {
  object().setActive(false);
  rest();
  ShowControls(false);
  card_ = std::make_shared<HeldCard>();
  _skillOwner = {}, _skillCard = {};
  Location = LocationLarge = LocationCenterSmall = {};
}

SkillCardFacts Card::facts() const {
  SkillCardFacts facts = _skillCard ? SkillCardFacts::of(*_skillCard) : SkillCardFacts{};
  if (!_skillCard || card_->parameter.isRedraw) facts.imprintID = facts.imprintLevel = -1;
  facts.skillcardID = SkillID();
  facts.enchantAbilityID = card_->enchantAbilityId;
  facts.limitTime = GameGlobal::Instance().RoomInfo.roomStartTime;
  facts.termTimeLimit = card_->termTimeLimit;
  facts.sutTurnCountAbility =
      transcendBonus(_skillOwner.get(), SkillID(), TranscendBonus::STAT_SUT_TURN_COUNT_UP);
  facts.isIngame = true;
  facts.isTransform = card_->IsActiveTransform();
  facts.turnEnhance = TurnEnhance();
  facts.reinforceLevel = card_->parameter.reinforceLevel;
  return facts;
}

int32_t Card::imprintControlLevel() const {
  return _skillOwner ? _skillOwner->PlayInfo()._imprintControlLevelSkill : 0;
}

std::string Card::ImprintControlLog() const {
  return text::format("origin:{0} control:{1}", facts().imprintLevel, imprintControlLevel());
}

void Card::SetViewData() {
  const ITEM_SKILLCARD* row = card_->row();
  // A card from the pool must not pass for the one that it was before.
  if (!row) {
    engine::logWarning("no table knows the card " + std::to_string(SkillID()));
    _skillBG->setPath({}), _skillName->setText("?"), SetDescText({}), ShowIcons(false);
    _isReinforce = IsShowReinforceLevelWhenDraw = false;
    return items::hide(_frames, _enchant, _effectEnchant, _goEdition, _skill_water_mark_root);
  }
  const SKILL_REINFORCE_LEVE_INFO* reinforce =
      DataManager::get().GetSkillReinforceLevelInfo(row->id, row->type);
  _isReinforce = reinforce != nullptr;
  IsShowReinforceLevelWhenDraw = reinforce && reinforce->isShowLevelWhenDraw;

  _skillBG->setPath(cardArt(*row));
  _skillName->setText(text::of(row->nameStrID.view()));
  PlayEditionAnimation();
  _goEdition->setActive(_skillCard && _skillCard->IsEdition());
  showEnchantment();

  _icon = items::placed<ITEM_skillcard_icon>(*_iconPlace, "Prefab/SKILLCARD_ICON");
  _icon->IgnoreClick = true;
  SkillCardFacts forIcons = facts();
  forIcons.listAbility.clear();
  _icon->Initialize(object(), std::move(forIcons), _skillCard ? _skillCard->skillTransform() : nullptr,
                    imprintControlLevel());
  if (const auto strip = _icon->object().find("bg"))
    items::onTap(*strip, *this, [this] { OnButton_btn_history_iconDesc(); });

  _skillDesc->setEffectColor(util::GetColorFromHexStr(row->descEffectColor.view()));
  showFrames(*row);
  Refresh_TurnEnhanceOrReinforceLevel();
  SetWaterMark(row->water_mark_pivot, row->water_mark_display.view());
  UpdateDesc();
}

void Card::showEnchantment() {
  const int32_t id = card_->enchantAbilityId;
  const SKILL_ENCHANT_ABILITY* ability = id >= 1 ? DataManager::get().GetSkillEnchantAbility(id) : nullptr;
  const bool isShown = ability && ability->abilityValue[0] + ability->abilityValue[1] >= 1;
  _enchant->setActive(isShown), _effectEnchant->setActive(isShown);
  if (!isShown) return;
  _enchantTitle->setText(text::of(ability->titleStringIndex.view()));
  _skillEnchant->setText(
      text::of(ability->descStringIndex.view(), ability->abilityValue[0], ability->abilityValue[1]));
}

void Card::showFrames(const ITEM_SKILLCARD& row) {
  constexpr int32_t mostStars = 6, highestGrade = 9;
  const DataManager& tables = DataManager::get();
  const int32_t transcendLevel = _skillCard ? _skillCard->GetTranscendLevel(true) : 0;
  _frame->setName("card_frame_" + std::to_string(std::clamp(row.level, 1, highestGrade)));
  _frames->setActive(true);
  _goStar->setActive(transcendLevel < 1), _transcend->setActive(transcendLevel >= 1);
  items::showStars(*_goStar, row.customStar.empty() ? 0 : std::min(row.level, mostStars),
                   row.customStar.view());
  _transcendLevel->setText(transcendLevel < tables.SKILLCARDT_TRANSCEND_MAX_LEVEL()
                               ? std::to_string(transcendLevel)
                               : text::of("transcend_step_max"));

  const int32_t eventId = match() ? match()->MapLogicInfo().skillRandomDrawID : 0;
  const auto* event = eventId != 0 ? tables.GetEventSkillCardInfo(eventId, row.id) : nullptr;
  const std::string_view frame = event ? event->cardFrameResource.view() : row.customFrame.view();
  _eventFrame->object().setActive(!frame.empty());
  if (!frame.empty()) _eventFrame->set(frame);
}

void Card::DisableFramesChild() {
  for (size_t i = 0; i < _frames->childCount(); ++i) _frames->child(i).setActive(false);
}

void Card::SetWaterMark(int32_t pivot, std::string_view display_res) {
  _skill_water_mark_root->setActive(pivot > 0);
  for (int32_t place = 1; const auto& mark : _skill_water_mark_slot_tex) {
    const bool isIts = place++ == pivot && !display_res.empty();
    mark->object().setActive(isIts);
    if (isIts) mark->setPath(cardWaterMark(display_res));
  }
}

// An edition's name takes turns with its owner's.
void Card::PlayEditionAnimation() {
  _skillName->object().getOrAdd<EditionTweenAlpha>().Initialize(
      _skillCard && _skillCard->IsEdition(), [self = engine::Ref<Card>(this)](bool isPlus) {
        const ITEM_SKILLCARD* row = self ? self->card_->row() : nullptr;
        if (!row) return;
        self->_skillName->setText(isPlus || !self->_skillOwner ? text::of(row->nameStrID.view())
                                                               : self->_skillOwner->NickName());
      });
}

// --- the description

void Card::sumChargeShot() const {
  if (!_skillOwner || !match() || isChargeFixed_) return;
  const auto script = card_->CurrentScriptListSkill();
  const auto step = std::ranges::find(script, "chargeshot", &SKILL_SCRIPT::name);
  if (step == script.end() || step->args.empty()) return;
  const int64_t count = std::max<int64_t>(data::integer(step->args[0]).value_or(0), 0);
  int64_t& sum = card_->parameter.dynamicInfo->chargeShotValue = 0;
  for (const int32_t blockId : _skillOwner->PlayInfo()._recentArriveCitys | std::views::take(count))
    if (const BoardBlock* block = match()->GetBlock(blockId)) sum += match()->GetBlockCurrentToll(block);
}

void Card::UpdateChargeShotValue(int64_t chargeValue) {
  card_->parameter.dynamicInfo->chargeShotValue = chargeValue;
  isChargeFixed_ = true;
  UpdateDesc();
}

void Card::UpdateDesc() {
  sumChargeShot();
  describe(card_->IsReinforceTransform() || card_->IsActiveTransform(), TurnEnhance());
}

void Card::describe(bool transformed, int32_t turnEnhance) {
  const ITEM_SKILLCARD* row = card_->row();
  if (!row) return;
  if (_icon) transformed ? _icon->ShowTransformInfo(false) : _icon->ShowNormalInfo(false);
  const UIMessageSkillCardParameter::DynamicInfo& live = *card_->parameter.dynamicInfo;
  const SkillCardDesc values{.isInGame = UseIngameString,
                             .timeLimit = 0,
                             .termTimeLimit = card_->termTimeLimit,
                             .turnEnhance = turnEnhance,
                             .reinforceLevel = card_->parameter.reinforceLevel,
                             .targetPlayerId = live.targetPlayerId,
                             .targetValue = live.targetValue,
                             .targetNickName = live.targetPlayerNickName,
                             .chargeShotValue = live.chargeShotValue};
  const StringManager& texts = StringManager::Instance();
  const std::string other = transformed ? texts.GetSkillCardTransformDesc(*row, values) : "";
  SetDescText(other.empty() ? texts.GetSkillCardDesc(*row, values) : other);
}

int Card::FontSize() const { return _skillDesc->style().fontSize; }
void Card::SetFontSize(int size) { _skillDesc->setFontSize(size); }

// --- the counter

int32_t Card::TurnEnhance() const { return match() ? card_->TurnEnhance(*match()) : -1; }

void Card::SetCurrentTurnEnhance(int32_t turnCount) {
  _count->setText(std::to_string(turnCount));
  describe(card_->IsActiveTransform(), turnCount);
}

void Card::SkillCardTurnEnhance(bool isTurnChange, bool isEffect) {
  if (!_isEnable || !IsTurnEnhance()) return;
  SetCurrentTurnEnhance(TurnEnhance());
  const bool isOpen =
      card_->kind == HeldCard::Kind::hand && hand() && hand()->VisibleSkillCard().get() == this;
  _counter->setActive(!isOpen && !IsCharSkill());  // its button has one
  if (!isTurnChange || !isEffect || !activeAndEnabled()) return;
  stop("flash");
  _goTurnEnhanceEffect->setActive(true);
  start(util::DelayDeactive(_goTurnEnhanceEffect, 1), "flash");
}

void Card::Refresh_TurnEnhanceOrReinforceLevel() {
  _counter->setActive(false);
  if (IsTurnEnhance()) return SkillCardTurnEnhance(false, true);
  if (!_isEnable || !_isReinforce) return;
  _count->setText(std::to_string(card_->parameter.reinforceLevel));
  _counter->setActive(IsShowReinforceLevelWhenDraw);
  UpdateDesc();
}

void Card::UpdateReinforceLevel(int32_t reinforceLevel) {
  card_->parameter.reinforceLevel = reinforceLevel;
  Refresh_TurnEnhanceOrReinforceLevel();
}
