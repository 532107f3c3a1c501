// What a card shows.
#include "match/cards/skill_card_view.h"

#include "app/game_global.h"
#include "app/guild_support_items.h"
#include "core/color_texts.h"
#include "data/records/card_stars.h"
#include "data/records/rows_decoration.h"
#include "data/records/rows_event.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "match/board/sign_room.h"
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

// Builds the owner's copy of the card from the player's own item. Null without an owner, or when
// the owner has no such item, so whoever reads skillCard_ has to check it first.
std::shared_ptr<SkillCard> ownedCopy(const Player* owner, const HeldCard& card) {
  if (!owner) return {};
  const USER_ITEM_SKILL* item = card.kind == HeldCard::Kind::support ? &owner->SupportSkill().skill
                                                                     : equippedCard(*owner, card.skillId);
  if (!item) return {};
  const auto mastery = GetSkillCardMastery(*owner, *item);
  return SkillCard::Create(*item, owner->ResearchNoteInfo(), mastery ? &*mastery : nullptr);
}

}  // namespace

// Looks up the deck design that the player wears and splits it into an atlas and a sprite name.
// Without a player or a known design the plain back is used.
void dressCardBack(widget::Sprite& back, const Player* player) {
  const DECORATION_ITEM_DATA* design =
      player ? tables().DecorationItems.find(player->EquippedDecoration(Define::DECO_TYPE::CARD_DECK))
             : nullptr;
  if (design) {
    std::string_view atlas = design->resourcePaths[0].view();
    // The path may start with a folder that the sprite does not want: "Atlas/Backs" has its slash
    // at 5, so 6 characters go and "Backs" is left.
    if (atlas.starts_with("Atlas/")) atlas.remove_prefix(atlas.find('/') + 1);
    back.setAtlas(atlas);
    back.setName(design->resourcePaths[1].view());
  }
  // A design can name a sprite that does not resolve. That is known only after both atlas and name
  // are set, hence the second test.
  if (!design || !back.valid()) back.set("ingame_card_deck/" + std::string(plainCardBack));
}

// If the template cannot be added, the card goes on a bare child instead, so a reference can be
// returned in either case. Its depth is one above the nearest panel over it, or 1 when there is
// none.
Card& Card::make(Object& parent) {
  const auto made = widget::addTemplate(parent, "Prefab/COMMON_SKILLCARD");
  auto& card = (made ? *made : widget::addChild(parent)).getOrAdd<Card>();
  const auto below = parent.inParents<widget::Panel>();
  card.SetDepth(below ? below->depth() + 1 : 1);
  widget::Listener::of(*card.face_)
      .press.add([&card](Object&, bool isPressed) { card.OnPress(isPressed); }, &card);
  return card;
}

Card& Card::makeDummy(Object& parent) {
  Card& card = make(parent);
  card.IsDummy = true;
  // describe() hands this on as isInGame, so a card that is only shown gets its text worded
  // without the match.
  card.UseIngameString = false;
  // It is gone again soon, so only the sums that come to stand in the middle make way for it.
  if (const auto sign = card.object().inChildren<BoardSign>(true)) sign->setRank(SignRank::middle);
  return card;
}

// Looks for the match again as long as the kept reference is empty. The result can be null, and
// the callers here test for that.
const ingame_main* Card::match() const {
  if (!main_) main_ = ingame_main::current();
  return main_.get();
}

SkillCardHud* Card::hand() const { return match() ? SkillCardHud::of(*match()).get() : nullptr; }

void Card::SetDepth(int depth) {
  depth_ = depth;
  object().getOrAdd<widget::Panel>().setDepth(depth);
}

// --- filling

// Ends whatever the card is doing, and shows it at rest.
void Card::rest() {
  // Both routines end before the parts below are reset, or a move or flash still under way could
  // change them afterwards.
  stop("move");
  stop("flash");
  if (const auto clips = object().get<engine::ClipPlayer>()) {
    clips->stop();
    // Stopping a clip leaves the card wherever the clip had brought it. Sampling the start of the
    // normal clip puts it back into its resting pose.
    clips->sample("ingame_skillcard_normal", 0);
    util::UpdateAnimationSpeed(clips.get());
  }
  items::hide(btnUse_, skillUseTip_, shade_, counter_, goTurnEnhanceEffect_, imprintLockGo_,
              goSkillCardLock_);
  showEffect(nullptr);
  ShowIcons(true);
  // A view that went back to the deck has this false, and would then ignore its counter when it
  // serves the next card.
  isEnable_ = true;
}

// Wraps the card in a holder of its own, so this view does not follow a card that the hand keeps.
// For that, pass the shared pointer.
void Card::SetSkillData(const Player* skillOwner, HeldCard card) {
  SetSkillData(skillOwner, std::make_shared<HeldCard>(std::move(card)));
}

// The card must not be null. The view is put to rest before the new card comes in, and
// SetViewData() runs last because it reads the owner, the card and the owner's copy set here.
void Card::SetSkillData(const Player* skillOwner, std::shared_ptr<HeldCard> card) {
  rest();
  skillOwner_ = skillOwner;
  card_ = std::move(card);
  skillCard_ = ownedCopy(skillOwner, *card_);
  // Frees the sum again that UpdateChargeShotValue() may have fixed for the previous card.
  isChargeFixed_ = false;
  dressCardBack(*back_, skillOwner);
  SetViewData();
}

void Card::ResetInitialize() {
  object().setActive(false);
  rest();
  ShowControls(false);
  // An empty card rather than a null pointer, since SkillID(), card() and others use card_ without
  // a test.
  card_ = std::make_shared<HeldCard>();
  skillOwner_ = {};
  skillCard_ = {};
  Location = LocationLarge = LocationCenterSmall = {};
}

// Gathers what the icons and the tooltip need: first from the owner's copy, if there is one, then
// from the held card and the match, which overwrite what they know better.
SkillCardFacts Card::facts() const {
  SkillCardFacts facts = skillCard_ ? SkillCardFacts::of(*skillCard_) : SkillCardFacts{};
  // A redrawn card counts as having no imprint, even if the owner's copy has one; -1 stands for
  // none in both fields.
  if (!skillCard_ || card_->parameter.isRedraw) facts.imprintID = facts.imprintLevel = -1;
  facts.skillcardID = SkillID();
  facts.enchantAbilityID = card_->enchantAbilityId;
  facts.limitTime = global().RoomInfo.roomStartTime;
  facts.termTimeLimit = card_->termTimeLimit;
  facts.sutTurnCountAbility =
      transcendBonus(skillOwner_.get(), SkillID(), SKILL_TRANSCEND_ABILITY_TYPE::STAT_SUT_TURN_COUNT_UP);
  facts.isIngame = true;
  facts.isTransform = card_->IsActiveTransform();
  facts.turnEnhance = TurnEnhance();
  facts.reinforceLevel = card_->parameter.reinforceLevel;
  return facts;
}

int32_t Card::imprintControlLevel() const {
  return skillOwner_ ? skillOwner_->PlayInfo()._imprintControlLevelSkill : 0;
}

std::string Card::ImprintControlLog() const {
  return text::format("origin:{0} control:{1}", facts().imprintLevel, imprintControlLevel());
}

// Fills every part from the card's table row and the owner's copy. It can be called again for the
// same card.
void Card::SetViewData() {
  const ITEM_SKILLCARD* row = card_->row();
  // Views are used again: without a row this one would still show its last card.
  if (!row) {
    engine::logWarning("no table knows the card " + std::to_string(SkillID()));
    skillBG_->setPath({});
    skillName_->setText("?");
    SetDescText({});
    ShowIcons(false);
    isReinforce_ = IsShowReinforceLevelWhenDraw = false;
    return items::hide(frames_, enchant_, effectEnchant_, goEdition_, waterMark_);
  }
  const SKILL_REINFORCE_LEVE_INFO* reinforce = tables().GetSkillReinforceLevelInfo(row->id, row->type);
  isReinforce_ = reinforce != nullptr;
  IsShowReinforceLevelWhenDraw = reinforce && reinforce->isShowLevelWhenDraw;

  skillBG_->setPath(cardArt(*row));
  skillName_->setText(text::of(row->nameStrID.view()));
  // Comes after the plain name is set, because for an edition card it takes over that label.
  PlayEditionAnimation();
  goEdition_->setActive(skillCard_ && skillCard_->IsEdition());
  showEnchantment();

  icon_ = items::placed<ITEM_skillcard_icon>(*iconPlace_, "Prefab/SKILLCARD_ICON");
  icon_->IgnoreClick = true;
  SkillCardFacts forIcons = facts();
  // The abilities are dropped from this copy of the facts alone; other callers of facts() still
  // get them.
  forIcons.listAbility.clear();
  icon_->Initialize(object(), std::move(forIcons), skillCard_ ? skillCard_->skillTransform() : nullptr,
                    imprintControlLevel());
  if (const auto strip = icon_->object().find("bg"))
    items::onTap(*strip, *this, [this] { OnButton_btn_history_iconDesc(); });

  skillDesc_->setEffectColor(util::GetColorFromHexStr(row->descEffectColor.view()));
  showFrames(*row);
  // This writes the description too when the card has a counter. The UpdateDesc() below covers the
  // cards without one, for which this returns early.
  Refresh_TurnEnhanceOrReinforceLevel();
  showWaterMark(*waterMark_, waterMarks_, *row);
  UpdateDesc();
}

void Card::showEnchantment() {
  const int32_t id = card_->enchantAbilityId;
  const SKILL_ENCHANT_ABILITY* ability = id >= 1 ? tables().GetSkillEnchantAbility(id) : nullptr;
  // A known ability is still hidden if its two values add up to less than 1: 0 and 5 are shown, 0
  // and 0 are not.
  const bool isShown = ability && ability->abilityValue[0] + ability->abilityValue[1] >= 1;
  enchant_->setActive(isShown);
  effectEnchant_->setActive(isShown);
  if (!isShown) return;
  enchantTitle_->setText(text::of(ability->titleStringIndex.view()));
  skillEnchant_->setText(describeEnchantment(*ability));
}

// Stars and transcend step exclude each other: level 0, which a card without an owner's copy also
// has, shows the stars, and level 1 or more shows the step.
void Card::showFrames(const ITEM_SKILLCARD& row) {
  const int32_t transcendLevel = skillCard_ ? skillCard_->GetTranscendLevel(true) : 0;
  frame_->setName(cardFrame(row.level));
  frames_->setActive(true);
  goStar_->setActive(transcendLevel < 1);
  transcend_->setActive(transcendLevel >= 1);
  // A row with stars of its own passes 0 for the count, so that they are not mixed with those of
  // its level.
  items::showStars(*goStar_, row.customStar.empty() ? 0 : starsOfCard(row.level), row.customStar.view());
  transcendLevel_->setText(transcendStepName(transcendLevel));

  const int32_t eventId = match() ? match()->MapLogicInfo().skillRandomDrawID : 0;
  const auto* event = eventId != 0 ? tables().GetEventSkillCardInfo(eventId, row.id) : nullptr;
  // An event that lists the card decides alone. If its frame is empty, no frame is shown, even if
  // the row has a custom one.
  const std::string_view frame = event ? event->cardFrameResource.view() : row.customFrame.view();
  eventFrame_->object().setActive(!frame.empty());
  if (!frame.empty()) eventFrame_->set(frame);
}

// Hides the children and leaves the parent on; showFrames() sets the star, transcend and event
// parts anew for the next card.
void Card::DisableFramesChild() {
  for (size_t i = 0; i < frames_->childCount(); ++i) frames_->child(i).setActive(false);
}

void Card::PlayEditionAnimation() {
  // The functions below are called later, so they hold a reference that they can test, and they
  // read the card and owner of that moment instead of copies from now.
  const engine::Ref<Card> self(this);
  skillName_->object().getOrAdd<EditionTweenAlpha>().showNames(
      skillCard_ && skillCard_->IsEdition(),
      [self] {
        const ITEM_SKILLCARD* row = self ? self->card_->row() : nullptr;
        return row ? text::of(row->nameStrID.view()) : std::string();
      },
      [self] {
        return self && self->skillOwner_ ? std::string(self->skillOwner_->NickName()) : std::string();
      });
}

// --- the description

// Keeps the sum that the description quotes up to date until the card has been used.
void Card::updateChargeShot() {
  // Once the sum is fixed, later tolls in the match must not change what the used card says.
  if (!skillOwner_ || !match() || isChargeFixed_) return;
  const auto tolls = gatheredTolls(*match(), *skillOwner_, card_->CurrentScriptListSkill());
  // With no result the last value stays in place.
  if (tolls) card_->parameter.dynamicInfo->chargeShotValue = *tolls;
}

// Stores the sum in the held card and stops further updates until SetSkillData(). The flag has to
// be set before UpdateDesc(), which would otherwise gather the sum afresh and overwrite the value.
void Card::UpdateChargeShotValue(int64_t chargeValue) {
  card_->parameter.dynamicInfo->chargeShotValue = chargeValue;
  isChargeFixed_ = true;
  UpdateDesc();
}

void Card::UpdateDesc() {
  updateChargeShot();
  describe(card_->IsReinforceTransform() || card_->IsActiveTransform(), TurnEnhance());
}

// Writes the text for one face of the card and turns the icon to match. The count is a parameter
// so that a caller can describe a count other than the match's current one. Without a row it
// changes nothing.
void Card::describe(bool transformed, int32_t turnEnhance) {
  const ITEM_SKILLCARD* row = card_->row();
  if (!row) return;
  if (icon_ && transformed) icon_->ShowTransformInfo(false);
  if (icon_ && !transformed) icon_->ShowNormalInfo(false);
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
  const std::string other = transformed ? strings().GetSkillCardTransformDesc(*row, values) : "";
  // A card with no text for its transformed face falls back to the normal description.
  SetDescText(other.empty() ? strings().GetSkillCardDesc(*row, values) : other);
}

int Card::FontSize() const { return skillDesc_->style().fontSize; }
void Card::SetFontSize(int size) { skillDesc_->setFontSize(size); }

// --- the counter

int32_t Card::TurnEnhance() const { return match() ? card_->TurnEnhance(*match()) : -1; }

void Card::SetCurrentTurnEnhance(int32_t turnCount) {
  count_->setText(std::to_string(turnCount));
  describe(card_->IsActiveTransform(), turnCount);
}

// Brings count and description up to the match. It does nothing for a card on its way back to the
// deck or one that does not grow with the turns.
void Card::SkillCardTurnEnhance(bool isTurnChange, bool isEffect) {
  if (!isEnable_ || !IsTurnEnhance()) return;
  SetCurrentTurnEnhance(TurnEnhance());
  // The counter would cover the text of a card that lies open in the hand.
  const bool isOpen =
      card_->kind == HeldCard::Kind::hand && hand() && hand()->VisibleSkillCard().get() == this;
  counter_->setActive(!isOpen && !IsCharSkill());  // the skill's button has a counter of its own
  if (!isTurnChange || !isEffect || !activeAndEnabled()) return;
  // An earlier flash must end first: one begun 0.4 seconds ago would switch the effect off 0.6
  // seconds into the new one.
  stop("flash");
  goTurnEnhanceEffect_->setActive(true);
  start(util::DelayDeactive(goTurnEnhanceEffect_, 1), "flash");
}

// Growth by turns goes before reinforcement, as both share one label. Passing false for the turn
// change refreshes the count without a flash.
void Card::Refresh_TurnEnhanceOrReinforceLevel() {
  counter_->setActive(false);
  if (IsTurnEnhance()) return SkillCardTurnEnhance(false, true);
  if (!isEnable_ || !isReinforce_) return;
  count_->setText(std::to_string(card_->parameter.reinforceLevel));
  counter_->setActive(IsShowReinforceLevelWhenDraw);
  UpdateDesc();
}

void Card::UpdateReinforceLevel(int32_t reinforceLevel) {
  // The level goes into the card first, because the refresh and the description both read it from
  // there.
  card_->parameter.reinforceLevel = reinforceLevel;
  Refresh_TurnEnhanceOrReinforceLevel();
}
