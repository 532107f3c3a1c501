// What everybody sees of a card that is used: the card itself, the panel of a character's skill, and what its
// enchantment adds.
#include "core/sound_manager.h"
#include "data/records/rows_character.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_story.h"
#include "data/records/skill_type.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/assets.h"
#include "items/imprint_info.h"
#include "match/aiming/card_use.h"
#include "match/aiming/card_use_effects.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/buffs/imprint_alerts.h"
#include "match/cards/card_director.h"
#include "match/cards/skill_buttons.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/core/story_match.h"
#include "match/goods/player_goods.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/team_colors.h"
#include "rules/item_locks.h"
#include "text/character_portrait.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/make.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

// Empty for an enchantment that only changes chances or imprints.
std::string enchantmentText(int32_t enchantAbilityId) {
  using enum Define::ABILITY_TYPE::Type;
  // Ids of 0 and below mean no enchantment and are not looked up.
  const auto* row = enchantAbilityId > 0 ? tables().GetSkillEnchantAbility(enchantAbilityId) : nullptr;
  if (!row) return {};
  int64_t strength = 0;
  for (size_t i = 0; i < row->abilityType.size(); ++i) {
    const int32_t type = row->abilityType[i];
    // Sums the values of the abilities that are worth a text. A row with a chance of 10 and
    // another ability of 5 gives 5 and is described; a row with the chance alone gives 0 and stays
    // silent.
    if (type > 0 && type != ABILITY_SKILL_PROB_INCREASE && type != ABILITY_SKILL_IMPRINT_CONTROL_SKILL &&
        type != ABILITY_SKILL_IMPRINT_CONTROL_GOODS)
      strength += row->abilityValue[i];
  }
  if (strength <= 0) return {};
  return describeEnchantment(*row);
}

// Builds a card for display from the answer and its record, as the card itself may have left the
// hand by now. The dynamic part is a copy of its own. The panel and auto play leave
// startTurnEnhance at -1.
HeldCard asShown(const CardUsed& use, int32_t startTurnEnhance = -1) {
  return {.skillId = use.p.skillId,
          .enchantAbilityId = use.p.enchantAbilityId,
          .termTimeLimit = use.record.termTimeLimit,
          .parameter = {.reinforceLevel = use.p.currentReinforceLevel,
                        .dynamicInfo = std::make_shared<UsedDynamicHistoryInfo>(use.record.dynamicInfo)},
          .startTurnEnhance = startTurnEnhance};
}

// Accepts null. A name in the row is not enough: the sprite must also be found in its atlas.
bool hasArt(const CHARACTER_SKILL_INFO* skill) {
  return skill && !skill->spriteName.view().empty() &&
         engine::assets::sprite(skill->atlasPath.view(), skill->spriteName.view());
}

// The user's own skill, or that of the plain character where only the latter has art.
const CHARACTER_SKILL_INFO* shownSkillOf(const Player& user) {
  // Null makes the panel fall back to the portrait, and no sound of a skill is played.
  if (!user.EquipInfo().enableHiddenCard) return nullptr;
  const CHARACTER_SKILL_INFO* const own = characterSkillOf(user);
  const ITEM_CHARACTER* const plain = tables().DefaultItemCharacter();
  if (hasArt(own) || !plain) return own;
  // The plain character's skill is looked up at the grade of the user's own character.
  const CHARACTER_SKILL_INFO* const other =
      tables().GetCharacterSkillInfo(plain->itemInfoID, user.EquipInfo().character.grade);
  // If neither has art, the own skill is given back all the same, because dressPanel() still plays
  // its sound.
  return hasArt(other) ? other : own;
}

// Works in two moments of the handler. At CardAnnounced it tells the story and plays the imprint,
// while the card still counts as unused. At CardUsed it shows the card by one of two ways,
// showOwn() or showOthers(), which share the flying card and the panel of a character's skill, and
// then plays the effects on the board.
class CardUseShow : public engine::Component {
 public:
  void created() override;

 private:
  Routine announce(CardAnnounced announced);
  Routine playImprint(P_GC_USE_SKILLCARD p);
  Routine show(CardUsed use);
  Routine UseSkillCard(CardUsed use);
  Routine showOwn(CardUsed use);
  Routine showOthers(CardUsed use);
  Routine flyCard(CardUsed use, int32_t startTurnEnhance, bool useTransform, std::string enchantment);
  Routine PlayEditionSkillCardAnimation(int64_t playerID, int32_t skillId);
  void dressPanel(const Player& user) const;
  Routine playPanel(CardUsed use, bool showsCard);
  Ref<Object> keptOnPanel(Ref<Object>& kept, const std::string& name) const;
  CardTable& table() const { return *object().get<CardTable>(); }

  Ref<const ingame_main> main_;
  Ref<MatchStage> stage_;
  // Both are made at first use by keptOnPanel() and then switched on and off.
  Ref<Object> infinitySkillPopup_, goCharSkillAlert_;
  // Belongs to the panel of the character's skill and is apart from the table's card that
  // flyCard() uses.
  Ref<UIMessageSkillCard> panelCard_;
  uint32_t flights_ = 0;  // cards shown so far: they share one alert, which the last one takes down
};
const engine::ComponentClass<CardUseShow> registered{"CardUseShow"};
const MatchView<CardUseShow> matchView{ViewOrder::cardUseShow};

void CardUseShow::created() {
  main_ = ingame_main::of(*this);
  stage_ = object().get<MatchStage>();
  // The match awaits these routines, so their length decides how long the handler stands still
  // between its steps.
  main_->at<CardAnnounced>(*this, &CardUseShow::announce);
  main_->at<CardUsed>(*this, &CardUseShow::show);
}

// Makes the popup once and gives the same one back from then on. It starts inactive, so that
// making it shows nothing. If it can't be made, `kept` stays null, the caller gets null and the
// next call tries again.
Ref<Object> CardUseShow::keptOnPanel(Ref<Object>& kept, const std::string& name) const {
  if (kept) return kept;
  kept = ingame_popup_manager::of(*main_).AddToPanel("Prefab/" + name);
  if (!kept) return {};
  kept->setName(name);
  kept->setActive(false);
  return kept;
}

Routine CardUseShow::announce(CardAnnounced announced) {
  // Skills beside the hand bring neither a line of the story nor an imprint.
  if (!isOfHand(announced.p)) co_return;
  tellStory(*main_, STORY_INGAME_SCRIPT_TYPE::USE_SKILL,
            {storyActor(*main_, announced.p.playerID), announced.p.skillId});
  // Imprint ids begin at 1. Awaiting it here keeps the card out of the history and in the hand
  // until the imprint has been seen.
  if (announced.p.imprintId >= 1) co_await playImprint(announced.p);
}

// Shows the imprint and, if it is of the kind that changes the list of cards, also lets a card be
// drawn into the user's deck. The id of that card comes from the global settings.
Routine CardUseShow::playImprint(P_GC_USE_SKILLCARD p) {
  co_await showImprint(*stage_, p.playerID, p.imprintId, p.imprintLevel);
  const IMPRINT_MATERIAL_INFO* const imprint = imprintMaterial(p.imprintId);
  const bool putsCardIntoDeck =
      imprint && imprint->abilityType == Define::ABILITY_TYPE::ABILITY_IMPRINT_CHANGE_SKILLCARD_LIST;
  const auto alerts = stage_->_uiPopupPanel->inChildren<ImprintAlertController>(true);
  const auto deck = table().directorOf(p.playerID);
  constexpr auto cardId = GLOBAL_DATA::SKILL_IMPRINT_DRAW_CARD_ID;
  // The extra card is left out unless everything it needs is there. The length of the list is
  // checked before setting() reads from it.
  if (!putsCardIntoDeck || !alerts || !alerts->CanPlay() || !deck ||
      cardId >= std::ssize(tables()._globalDataList))
    co_return;
  // Awaited, so the drawn card has arrived before the used one is announced any further.
  co_await deck->DrawToDeck(static_cast<int32_t>(setting(cardId)));
}

// Most cards hold the board up for one second, and are shown to their end while it goes on.
Routine CardUseShow::show(CardUsed use) {
  const int32_t skillType = HeldCard{.skillId = use.p.skillId}.type();
  // Runs beside this routine from here on. The Pending is kept because some cards are waited for
  // to their end.
  const engine::Pending shown = start(UseSkillCard(use));
  // Skills beside the hand and this one kind are shown completely before the board's effects
  // begin. For other cards the effects begin after a second, though the card may still be in the
  // air.
  if (!isOfHand(use.p) || skillType == SKILL_TYPE::ST_CRAZY_PARTY)
    co_await shown;
  else
    co_await engine::seconds(1);
  co_await playCardEffects(*stage_, use.p, skillType);
}

Routine CardUseShow::UseSkillCard(CardUsed use) {
  // Started and not awaited: this popup plays beside the card and switches itself off at the end
  // of its animation.
  if (use.p.isActiveInfinityState == 1)
    start(util::DelayDeactiveByAnimation(keptOnPanel(infinitySkillPopup_, "INGAME_POPUP_SKILLCARD_Infinity"),
                                         "ingame_popup_skillcard_black"));
  // The panel must exist before dressPanel(), which uses it without asking, and must be dressed
  // before playPanel() makes it visible.
  if (use.p.isCharSkill && keptOnPanel(goCharSkillAlert_, "INGAME_ALERT_CHARACTER_SKILL"))
    dressPanel(main_->ExpectPlayer(use.p.playerID));
  table().RefreshSkillHUD(use.p.playerID);
  co_await (main_->IsLocalPlayer(use.p.playerID) ? showOwn(use) : showOthers(use));
}

Routine CardUseShow::showOthers(CardUsed use) {
  using Result = P_GC_USE_SKILLCARD::Result;
  // With any other result nothing of the card is shown.
  if (use.p.result != Result::RC_SUCCESS && use.p.result != Result::RC_AVOID) co_return;
  co_await PlayEditionSkillCardAnimation(use.p.playerID, use.p.skillId);
  if (use.p.isCharSkill)
    co_await playPanel(use, true);
  else
    co_await flyCard(use, use.p.startTurnEnhance, use.p.isUseTransform,
                     enchantmentText(use.p.enchantAbilityId));
}

// The hand has shown the player's own card already, so it flies over the board only in auto play.
Routine CardUseShow::showOwn(CardUsed use) {
  // The panel comes without the card here, since the player has it before their eyes already.
  if (use.p.isCharSkill && SkillCardHud::of(*main_)->_uiMsgCharSkill) co_await playPanel(use, false);
  co_await PlayEditionSkillCardAnimation(use.p.playerID, use.p.skillId);
  const std::string enchantment = enchantmentText(use.p.enchantAbilityId);
  const auto panel = stage_->GetHUD(use.p.playerID);
  // Stays null if the player has no panel or the panel lacks this place; the enchantment is then
  // not shown.
  const auto place = panel ? panel->findDeep("START_BONUS") : nullptr;
  if (main_->IsAutoPlay) {
    // The enchantment is left empty and the enhancement at -1, so in auto play the card flies
    // without its alert.
    co_await flyCard(use, -1, false, {});
  } else if (place && !enchantment.empty()) {
    const std::string name = "INGAME_ALERT_ITEM_STATUS_SKILL_ABILITYBUFF_HUD";
    const auto alert = childFrom(*place, name, "Prefab/" + name);
    alert->setActive(true);
    writePart(alert, "text_02", enchantment);
    // The two animations follow each other, and the alert is inactive again after the second.
    co_await util::WaitAnimation(alert, "ingame_alert_item_skill_abilitybuff_hud_in");
    co_await util::DelayDeactiveByAnimation(alert, "ingame_alert_item_skill_abilitybuff_hud_out");
  }
}

// Flies the table's one card over the board. A second flight can begin while the first still waits
// for its animation, so after the wait each flight checks whether card and alert are still its own
// before it touches them.
Routine CardUseShow::flyCard(CardUsed use, int32_t startTurnEnhance, bool useTransform,
                             std::string enchantment) {
  const Ref<UIMessageSkillCard> card = table()._drawedSkillCard;
  const std::string name = "INGAME_ALERT_ITEM_STATUS_SKILL_ABILITYBUFF";
  const auto alert = childFrom(card->object(), name, "Prefab/" + name);
  card->SetSkillData(main_->GetPlayer(use.p.playerID), asShown(use, startTurnEnhance));
  // Remembered to find out after the wait whether the object shows another card by then.
  const std::shared_ptr<HeldCard> used = card->held();
  // If flight 2 starts during flight 1, flights_ is 2 when flight 1 ends, so flight 1 leaves the
  // alert to its successor.
  const uint32_t flight = ++flights_;
  card->object().setActive(true);
  // Set in both directions, because the alert may still be on from the flight before.
  alert->setActive(!enchantment.empty());
  writePart(alert, "text_02", enchantment);
  // The places of the panels count from 0, the animations from 1.
  co_await card->HudUseCardAnimation(stage_->GetHUDIndex(use.p.playerID) + 1,
                                     use.p.isActiveInfinityState >= 0, useTransform);
  if (flight == flights_) alert->setActive(false);
  // Asks for the card and not for the flight number: a card that is drawn meanwhile takes the same
  // object without counting as a flight, and must keep its icons.
  if (card->held() == used) card->ShowIcons(false);
}

// Plays something only if the user has the card equipped as an edition, the card has a row and the
// player's goods are on the stage. Otherwise it ends without a wait.
Routine CardUseShow::PlayEditionSkillCardAnimation(int64_t playerID, int32_t skillId) {
  const USER_ITEM_SKILL* const own = equippedCard(main_->ExpectPlayer(playerID), skillId);
  const ITEM_SKILLCARD* const row = HeldCard{.skillId = skillId}.row();
  const auto panel = PlayerGoods::of(*stage_, playerID);
  if (own && ExtensionDefine::IsEdition(*own) && row && panel)
    co_await panel->PlayEditionAnimation(text::of(row->nameStrID.view()));
}

// --- a character's skill

void CardUseShow::dressPanel(const Player& user) const {
  ApplyTeamColorForUI(*goCharSkillAlert_, stage_->GetColorIndex(user.PlayerID()));
  const CHARACTER_SKILL_INFO* const skill = shownSkillOf(user);
  const bool showsArt = hasArt(skill);  // else the character's portrait
  // Null for a character without a row: then there is no portrait, and without art both pictures
  // stay hidden.
  const ITEM_CHARACTER* const kind =
      tables()._itemCharacterMap.find(user.EquipInfo().character.iteminfo_char_ID);
  // Both sides are dressed alike, and each part is switched on or off anew, because the panel
  // still wears what the last user left on it.
  for (const char* side : {"left", "right"}) {
    const auto pivot = util::Find(*goCharSkillAlert_, std::string("ui_main/character_panel/pivot/") + side);
    for (const char* part : {"img", "shadow"}) {
      const auto sprite = util::GetComponent<widget::Sprite>(*pivot, part);
      sprite->object().setActive(showsArt);
      if (!showsArt) continue;
      sprite->setAtlas(skill->atlasPath.view());
      sprite->setName(skill->spriteName.view());
    }
    const auto portrait = util::GetComponent<widget::Texture>(*pivot, "portrait");
    portrait->object().setActive(kind && !showsArt);
    if (kind) portrait->setPath(portraitOf(*kind));
  }
  // Stands outside the question of art, so a skill that is shown by a portrait is heard too.
  if (skill && !skill->soundName.view().empty())
    SoundManager::Play({.soundName = "Sound/" + skill->soundName.str()});
}

// Plays the dressed panel once. `showsCard` is true for another player's skill, whose card has to
// be seen as well; for the own skill the card on the panel stays hidden.
Routine CardUseShow::playPanel(CardUsed use, bool showsCard) {
  const Ref<Object> panel = goCharSkillAlert_;
  if (!panel) co_return;
  // The card on the panel is made once and reused. SetSkillData() gives it its content before it
  // is shown.
  if (!panelCard_) {
    panelCard_ = UIMessageSkillCard::makeDummy(*util::Find(*panel, "skillcard_pivot/card"));
    panelCard_->object().setName("skill_card");
    panelCard_->UseIngameString = false;
  }
  const bool transforms = showsCard && use.p.isUseTransform;
  SkillCardHud::of(*main_)->_goCharSkillAlert = panel;
  panel->setActive(true);
  if (showsCard) panelCard_->SetSkillData(main_->GetPlayer(use.p.playerID), asShown(use));
  panelCard_->object().setActive(showsCard);
  // The own skill plays the first animation. For another player at place 2 the name ends in 3,
  // such as character_skill_hud_3, or character_skill_hud_transform_3 for a card that transforms.
  const int32_t hud = showsCard ? stage_->GetHUDIndex(use.p.playerID) + 1 : 1;
  co_await util::WaitAnimation(
      panel, (transforms ? "character_skill_hud_transform_" : "character_skill_hud_") + std::to_string(hud));
  // Comes after the panel's animation and before the panel goes, as the card that transforms is a
  // part of it.
  if (transforms) co_await panelCard_->PlayTransform();
  panel->setActive(false);
}

}  // namespace
