#include "items/info/character_card.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/equip_flag.h"
#include "data/records/records.h"
#include "data/records/rows_character.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/characters/grade_widgets.h"
#include "items/characters/large_portrait.h"
#include "items/characters/mastery_detail.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/stat_line.h"
#include "items/characters/title_badge.h"
#include "items/info/skill_info.h"
#include "items/owned/character.h"
#include "items/owned/mastery_manager.h"
#include "items/owned/research_holdings.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Card = POPUP_complete_popup_character_alert_info;

namespace {

const Popup<Card> registered{"POPUP_complete_popup_character_alert_info",
                             {{"OnButton_btn_research", &Card::OnButton_btn_research}}};

constexpr int portraitDepth = 54;

items::Notes notesFor(int32_t characterId, const USER_NOTE_INFO& owned) {
  // A dice, a card or a piece of equipment may bear the same number.
  const auto strengthensCharacter = [characterId](const RESEARCH_NOTE& note) {
    return note.m_note_type == Define::NOTE_TYPE::CHARACTER && research::strengthensItems(note) &&
           std::ranges::count(note.m_apply_ids, characterId) > 0;
  };
  items::Notes notes;
  for (const auto& chapter : owned.listChapterData) {
    const RESEARCH_NOTE* note = tables().GetResearchNoteListByChapterId(chapter.chapter_id, chapter.idx);
    if (note && strengthensCharacter(*note)) notes.push_back(note);
  }
  return notes;
}

items::Mastery inWholePercent(items::Mastery mastery) {
  if (mastery) mastery = CharacterMasteryDetailInfo::inWholePercent(*mastery);
  return mastery;
}

}  // namespace

CharacterArgData items::ownCharacterInfo(const Character& character) {
  const USER_ITEM_CHARACTER& record = character.userItemCharacter;
  const int32_t id = character.iteminfo_char_ID();
  return {._char_item_info_id = id,
          ._grade = character.grade(),
          ._level = character._level(),
          ._hiddenCardID = record.hidden_card,
          ._userNoteInfo = global().OwnAbilityNoteInfo,
          ._charTranscendId = record.transcendId,
          ._userMasteryEquipInfo = masteries().GetUserMasteryEquipInfo(Define::MASTERY_TYPE::CHARACTER, id)};
}

void Card::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "background/btn_close");
  items::onTap(*goBtnMove_, *this, [] { items::leaveFor(GameGlobal::SCENE::SCENE_CHARACTER); });
  Refresh();
}

void Card::Refresh() {
  const CharacterArgData& shown = arg();
  title_->setActive(shown._showCharacterTitle);
  if (shown._showCharacterTitle)
    ITEM_character_title::at(*title_).Initialize(tables().GetCharacterTitleInfo(shown._characterTitleID));
  goBtnMove_->setActive(shown._showChangeSceneBtn);
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(shown._char_item_info_id);
  if (!row) return engine::logError(text::format("There is no character {0}", shown._char_item_info_id));

  ui_label_name_->setText(text::of(row->nameIndex.view()));
  ui_label_level_->setText(std::to_string(shown._level));
  const bool hasSkin = shown._skinCharacterId > 0;
  GUICharacterLargePrefab::Create(hasSkin ? shown._skinCharacterId : row->itemInfoID, *go_character_pivot_,
                                  portraitDepth);
  characterSkin_->setActive(hasSkin);
  go_stats_->setActive(row->equip_flag == EquipFlag::playable);
  go_equip_impossible_->setActive(row->equip_flag != EquipFlag::playable);
  spBlackStone_->object().setActive(row->equip_flag == EquipFlag::material);
  if (row->equip_flag == EquipFlag::material) spBlackStone_->set(row->evolutionFlagName.view());
  if (row->equip_flag == EquipFlag::playable) showStats();
  SetStar(*row);
  SetCharSpecialAbilityInfo();
  showDetails();
}

void Card::showStats() {
  const int32_t id = arg()._char_item_info_id, grade = arg()._grade;
  const items::Mastery mastery = inWholePercent(arg()._userMasteryEquipInfo);
  const auto stats =
      Character::stats(tables().GetCharacterAbilityList(id, grade), grade, arg()._level,
                       tables().GetCharacterEventStat(id, grade, now()), mastery ? &*mastery : nullptr);
  items::showStats(character_stat_info_, stats);
}

int32_t Card::skillId() {
  return arg()._hiddenCardID >= 1 ? arg()._hiddenCardID
                                  : Character::GetCharacterSkillID(arg()._char_item_info_id, arg()._grade);
}

void Card::SetStar(const ITEM_CHARACTER& row) {
  const int32_t id = row.itemInfoID, grade = arg()._grade, hidden = arg()._hiddenCardID;
  frame_->setName(gradeFrameSprite(grade));
  ITEM_Star::at(*stars_).Initialize(Define::ITEM_TYPE::ITEM_TYPE_CHARACTER, grade, row.plus_flag > 0,
                                    arg()._charTranscendId > 0);
  highGrade_->getOrAdd<CharacterHighGradeFrame>().Initialize({.characterID = id,
                                                              .grade = grade,
                                                              .showEffect = false,
                                                              .goBgSkill = goBgSkill_,
                                                              .hiddenCardID = hidden});
  const bool hasSkill =
      Character::GetCharacterSkillID(id, grade) < 1 ? hidden > 0 : Character::CanUseSkill(id, grade);
  const auto skill = hasSkill ? SkillCard::Create(skillId()) : nullptr;
  goHiddenCard_->setActive(skill != nullptr);
  goHiddenCardIcon_->setActive(skill && hidden > 0);
  if (!skill) return;
  skillArt_->setPath(cardArt(*skill->skillCardInfo()));
  items::onTap(*goHiddenCard_, *this,
               [this, skill] { POPUP_common_popup_skill_large::Show(skill, {.goPivot = goPopupPivot_}); });
}

void Card::SetCharSpecialAbilityInfo() {
  const auto* event = tables().GetCharSpecialAbilityData(arg()._char_item_info_id, arg()._grade, now());
  showSpecialAbility(event, *goCharSpecialAbilityRoot_, *specialTitle_, *specialText_, specialTime_);
}

void Card::showDetails() {
  const items::Notes notes = notesFor(arg()._char_item_info_id, arg()._userNoteInfo);
  goResearchInfo_->setActive(!notes.empty());
  researchText_->setText(items::noteLines(notes));

  goTranscend_->setActive(arg()._charTranscendId > 0);
  if (goTranscend_->active())
    showTranscendence(*transcendTitle_, *transcendText_,
                      tables().GetCharTrsdAbilityInfo(arg()._charTranscendId));
  const items::Mastery mastery = inWholePercent(arg()._userMasteryEquipInfo);
  masteryDetailInfo_->getOrAdd<CharacterMasteryDetailInfo>().Refresh(mastery ? &*mastery : nullptr);

  details_->setActive(!goDetailInfo_->children().empty());
  goDetailInfo_->reposition();
  detailList_->resetPosition();
}

void Card::OnButton_btn_research() {
  goResearchInfo_->setActive(!goResearchInfo_->active());
  goDetailInfo_->reposition();
}
