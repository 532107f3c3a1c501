/*
 * Fills the character's part of the player card: portrait, level, stars, skill card, title, event
 * ability, stats and the tooltip with the details. fill() reads the equipped character once and
 * hands it to the methods for the single parts. They write all texts ahead, so a tap merely opens
 * a tip that is ready. Where the match bans characters, the skill card, title and event ability
 * are left out and the stats read 0, while the portrait, level and stars stay.
 */
#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/research_records.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/cards/card_features.h"
#include "items/characters/grade_widgets.h"
#include "items/characters/large_portrait.h"
#include "items/characters/mastery_detail.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/title_badge.h"
#include "items/owned/character.h"
#include "items/owned/equipping.h"
#include "match/core/ingame_main.h"
#include "match/pieces/piece_character.h"
#include "match/player_card/card_parts.h"
#include "match/player_card/card_sections.h"
#include "rules/league_limit.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/find.h"

using namespace player_card;
using Ability = Define::ABILITY_TYPE;

namespace {

constexpr int32_t kind = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;

// The higher bound is tested first, since a value above it would pass the lower test too. A value
// equal to a bound does not count as above it.
engine::Color colorOf(int32_t abilityValue) {
  if (abilityValue > UIDefine::CharacterStatMax_Ingame) return UIDefine::CharacterStatLabelColorMaxOver;
  return abilityValue > UIDefine::CharacterStatOver ? UIDefine::CharacterStatLabelColorOver
                                                    : UIDefine::CharacterStatLabelColorDefault;
}

// An unknown ID gives an empty text, so callers need not check it first.
std::string nameOf(int32_t characterID) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(characterID);
  return row ? text::of(row->nameIndex.view()) : "";
}

}  // namespace

void CardCharacter::fill() {
  const USER_ITEM_CHARACTER& character = player_->EquipInfo().character;
  const int32_t id = character.iteminfo_char_ID,
                level = Character::ExpToLevel(id, character.grade, character.exp);
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(id);
  // The portrait may show another character than the one equipped, which is the fallback. Level,
  // stars and frame go by the equipped one in any case.
  const ITEM_CHARACTER* shown = shownCharacter(*player_);
  GUICharacterLargePrefab::Create(shown ? shown->itemInfoID : id, *portrait_,
                                  rays_->get<widget::Widget>()->depth() + 2);
  say(object(), "character_lv", text::of("LEVEL_LOCK", level));
  ITEM_Star::at(*stars_).Initialize(kind, character.grade, row && row->plus_flag > 0,
                                    character.transcendId > 0);
  frame_->getOrAdd<CharacterHighGradeFrame>().Initialize({.characterID = id,
                                                          .grade = character.grade,
                                                          .goBgSkill = rays_,
                                                          .hiddenCardID = character.hidden_card});
  showSkill(character);
  showTitle();
  SetCharSpecialAbilityInfo(character);
  fillStats(character);
  UpdateTooltipCharacter(character);
  items::onTap(*touch_, *this, [this] { openTip(*tooltipCharacterGo_); });
}

void CardCharacter::showSkill(const USER_ITEM_CHARACTER& character) {
  const bool isHidden = character.hidden_card >= 1;
  const int32_t skill = carriedCardOf(character);
  // Null for three reasons: no card is carried, characters are banned, or the tables have no such
  // card. All of them hide the card and its icon, and the picture is left alone because it is not
  // seen then.
  const ITEM_SKILLCARD* card =
      skill >= 1 && !areCharactersBanned() ? tables()._itemSkillCardMap.find(skill) : nullptr;
  goHiddenCard_->setActive(card);
  goHiddenCardIcon_->setActive(card && isHidden);
  if (card) skillPicture_->setPath(cardArt(*card));
}

void CardCharacter::showTitle() {
  const int32_t id = player_->EquipInfo().titleID;
  // The name and banner are set for a null title too, so that a card filled again does not keep
  // those of the title before.
  const auto* title = id >= 1 && !areCharactersBanned() ? tables().GetCharacterTitleInfo(id) : nullptr;
  say(*goTitle_, "Label", titleName(title));
  titlePicture_->setPath(titleBanner(title));
  if (title) say(*goTitleTip_, "info/Label", strings().GetCharacterTitleDesc(title->index));
  // Set again with each fill, because the handler carries its own copy of whether a title is worn.
  // Without one the tap does nothing.
  items::onTap(*goTitle_, *this, [this, isWorn = title != nullptr] {
    if (isWorn) openTip(*goTitleTip_);
  });
}

// The ability that an event gives the character for some days.
void CardCharacter::SetCharSpecialAbilityInfo(const USER_ITEM_CHARACTER& character) {
  // Counts from the start of the room and not from now, so the ability and its time stay the same
  // through the match. With a start of 2000 and an event that ends at 5000, 3000 are left; an
  // event that ends at the start leaves 0 and hides the section.
  const int64_t began = global().RoomInfo.roomStartTime;
  const auto* event = areCharactersBanned() ? nullptr
                                            : tables().GetCharSpecialAbilityData(character.iteminfo_char_ID,
                                                                                 character.grade, began);
  const ITEM_GOODS* ability = event ? tables()._itemGoodsMap.find(event->charSpecialAbilityId) : nullptr;
  const int64_t left = ability ? event->end_time - began : 0;
  goCharSpecialAbilityRoot_->setActive(left >= 1);
  if (left < 1) return;
  say(*goCharSpecialAbilityRoot_, "skill/title", text::of(ability->name.view()));
  say(*goCharSpecialAbilityRoot_, "skill/sub", describeSpecialAbility(*ability));
  say(*goCharSpecialAbilityRoot_, "skill/num", items::timeLeftText(left));
}

void CardCharacter::fillStats(const USER_ITEM_CHARACTER& character) {
  const int32_t id = character.iteminfo_char_ID;
  size_t filled = 0;
  bool isResearched = false;
  for (const CHARACTER_STATS* stat : tables().GetCharacterAbilityList(id, character.grade)) {
    const int32_t type = stat->abilityType;
    // Once the lines are used up, further stats are passed over. filled counts the lines written
    // and not the stats seen, so a stat that is skipped leaves no gap.
    if (type == Ability::ABILITY_REACTIVE_CHAR_SKILL || filled == stats_.size()) continue;
    int32_t value = main_->GetCharAbilityValue(player_->PlayerID(), type, false, false, false);
    if (value < 1) continue;
    int32_t research = player_->ResearchNoteInfo().GetAbilityNoteValue(kind, id, type);
    // Must stay behind the check for values below 1. A stat of 120 then keeps its line under a ban
    // and reads 0, whereas a stat the character does not have gets no line.
    if (areCharactersBanned()) value = research = 0;

    engine::Object& line = *stats_[filled++];
    line.setActive(true);
    say(line, "label", util::GetCharacterAbilityName(stat, false));
    say(line, "lb_stat", std::to_string(value));
    if (const auto label = util::GetComponent<widget::Label>(line, "lb_stat"))
      label->setColor(colorOf(value));
    sayResearch(line, research);
    isResearched |= research > 0;
  }
  while (filled < stats_.size()) stats_[filled++]->setActive(false);
  // Lines without a stat were switched off just before, as they may still hold an earlier filling.
  // The mark in the head stands for research on the lines that were written, so a ban removes it.
  show(*tooltipCharacterGo_, "info/head/research", isResearched);
}

void CardCharacter::UpdateTooltipCharacter(const USER_ITEM_CHARACTER& character) {
  const engine::Object& tip = *tooltipCharacterGo_;
  say(tip, "info/head/lb_name", nameOf(character.iteminfo_char_ID));
  show(tip, "info/char_skin", player_->IsEquipSkinCharacter());
  say(tip, "info/char_skin/lb_name", nameOf(player_->SkinCharacterId()));

  // Null both for a character that has not transcended and for an ID without a row; either way the
  // block is hidden and its old texts do not matter.
  const auto* transcend =
      character.transcendId > 0 ? tables().GetCharTrsdAbilityInfo(character.transcendId) : nullptr;
  show(tip, "info/transcend_info", transcend);
  if (transcend) {
    say(tip, "info/transcend_info/title", text::of(transcend->name.view()));
    say(tip, "info/transcend_info/transcend_info", util::describeTranscendence(*transcend));
  }
  const auto mastery = CharacterMasteryDetailInfo::inWholePercent(player_->EquipInfo().masteryCharacter);
  // The pointer leads to a local that ends with this method, so it is good for the duration of the
  // call.
  mastery_->getOrAdd<CharacterMasteryDetailInfo>().Refresh(&mastery);
}
