#include "collection/characters/character_equip.h"

#include "app/game_global.h"
#include "app/input_hold.h"
#include "collection/characters/character_screen.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/records/rows_character_upgrade.h"
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/cards/card_features.h"
#include "items/characters/large_portrait.h"
#include "items/characters/mastery_detail.h"
#include "items/characters/stat_buff_info.h"
#include "items/characters/stat_line.h"
#include "items/characters/title_badge.h"
#include "items/item_info.h"
#include "items/owned/equipping.h"
#include "items/owned/research_holdings.h"
#include "rules/mastery_rules.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "ui/membership_balloon.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using enum CharacterState;
using Equip = GUICharacterEquip;

namespace {

const TemplateClass<Equip> registered{"GUICharacterEquip", "CHARACTER_UI_EQUIP"};

constexpr int32_t characterType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;
constexpr int32_t firstGradeWithHiddenCard = 6;

}  // namespace

void showStats(const BoundList<engine::Object>& lines, const Character& character, bool showsRises) {
  const DataManager& tables = DataManager::get();
  const auto stats =
      character.stats(tables.GetCharacterAbilityList(character.iteminfo_char_ID(), character.grade()),
                      character.OwnerUserMasteryInfo());
  for (size_t i = 0; i < lines.size(); ++i) {
    lines[i]->setActive(i < stats.size());
    if (i >= stats.size()) continue;
    const auto rise = lines[i]->find("upgrade_txt");
    if (rise) rise->setActive(false);
    lines[i]->getOrAdd<CharacterStatInfo>().SetVal(
        util::GetCharacterAbilityName(stats[i].row, false), stats[i].value,
        tables.GetUiDefineValue(UIDefine::TYPE::CHARACTER_STAT_MAX), showsRises ? rise : nullptr,
        stats[i].event, stats[i].mastery);
  }
}

void Equip::Initialize(GUIcharacter& guiCharacter) {
  _guiCharacter = &guiCharacter;
  auto& dropTarget = _goCard->getOrAdd<GUIRuvDragDropItem>();
  dropTarget.Initialize(GUIRuvDragDropItem::Type::CHARACTER_LARGE, 0);
  dropTarget.interactable = false;

  const auto putBack = [this] {
    const bool transcends = _guiCharacter->GetState() == TRANSCEND_SELECT_TARGET;
    _guiCharacter->SetState(transcends ? TRANSCEND_SELECT_TARGET : ENCHANT_SELECT_TARGET, true);
  };
  items::onTap(*_goBtnCancel, *this, putBack);
  items::onTap(*_goCard, *this, [=, this] {
    setStatShown(false);
    if (_Character && _guiCharacter->GetState() == TRANSCEND_SELECT_TARGET) putBack();
  });
  items::onTap(*_goBtnInfo, *this, [this] { _goStat->active() ? setStatShown(false) : ShowStat(); });
  items::onTap(*_goBtnGacha, *this, [this] { _guiCharacter->ActiveGachaPopup(true); });
  items::onTap(*_goBtnSkill, *this,
               [this] { _guiCharacter->openChild({.popupType = PopupType::CHARACTER_HIDDEN_CARD}); });
}

void Equip::Show() {
  equipPage_->setActive(_guiCharacter->GetStateFamily());
  setStatShown(false);
}

void Equip::SetCharacter(CharacterPtr character, bool isEnchantResult) {
  _Character = std::move(character);
  filled_->setActive(_Character != nullptr), silhouette_->setActive(!_Character);
  _goBgSkill->setActive(false);
  if (_Character) {
    _lblName->setText(characters::nameOf(*_Character));
    _lblLevel->setText(std::to_string(_Character->_level()));
    _goTranscended->setActive(_Character->_isTranscended());
    _goBtnCancel->setActive(!_guiCharacter->GetStateFamily());
    story_->setText(text::of(_Character->characterInfo->explainIndex.view()));
    ITEM_character_title::at(*title_).Initialize(
        DataManager::get().GetCharacterTitleInfo(GameGlobal::Instance().EquipInfo.titleID));
    const auto shown = _goPivotCharacterLarge->inChildren<GUICharacterLargePrefab>();
    if (!shown || shown->_charID != _Character->iteminfo_char_ID())
      GUICharacterLargePrefab::Create(_Character->iteminfo_char_ID(), *_goPivotCharacterLarge,
                                      _goBgSkill->get<widget::Widget>()->depth() + 1);
    SetStar(), SetHiddenCard();
    showSpecialAbility(characters::eventOf(*_Character), *_goCharSpecialAbilityRoot, *specialTitle_,
                       *specialText_, specialTime_);
    if (_goStat->active()) ShowStat();
  }
  _guiCharacter->showTarget(isEnchantResult);
}

void Equip::rejoice() {
  if (const auto player = _goCard->get<engine::ClipPlayer>()) player->play("rejoice");
  if (const auto portrait = _goPivotCharacterLarge->inChildren<GUICharacterLargePrefab>())
    portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::SMILE, 1.5f);
}

void Equip::SetStar() {
  ITEM_Star::at(*_itemStar).Initialize(*_Character);
  _highGrade->getOrAdd<CharacterHighGradeFrame>().Initialize(
      {.characterID = _Character->iteminfo_char_ID(),
       .grade = _Character->grade(),
       .level = _Character->_level(),
       .goBgSkill = _goBgSkill,
       .hiddenCardID = _Character->userItemCharacter.hidden_card});
  _goBtnSkill->setActive(_guiCharacter->GetStateFamily() && _Character->grade() >= firstGradeWithHiddenCard);
}

int32_t Equip::carriedCard() const {
  const int32_t hidden = _Character->userItemCharacter.hidden_card;
  return hidden >= 1 ? hidden : _Character->_skillID();
}

void Equip::SetHiddenCard() {
  const ITEM_SKILLCARD* card = DataManager::get()._itemSkillCardMap.find(carriedCard());
  _goChangeHidden->setActive(_Character->userItemCharacter.hidden_card >= 1);
  _goHiddenCard->setActive(card), _goNoHiddenCard->setActive(!card);
  _goHiddenCardEffect->setActive(false);
  if (card) _texHiddenCard->setPath(cardArt(*card));
  util::showMembershipBalloon(*_goMembershipPivot,
                              card && _goBtnSkill->active() && _guiCharacter->GetState() == EQUIP &&
                                  GameGlobal::Instance().UserMembershipInfo.GetBenefits(
                                      Define::MEMBERSHIP_BENEFITS_TYPE::CHARACTER_HIDDEN_CARD));
}

// --- stats and details

void Equip::setStatShown(bool shown) {
  _goStat->setActive(shown), about_->setActive(!shown);
  _goDetailInfo->setActive(false);
}

void Equip::ShowStat() {
  if (!_Character || !_guiCharacter->GetStateFamily()) return;
  setStatShown(true);
  showStats(_statInfos, *_Character);
  showDetails();
}

void Equip::showDetails() {
  const items::Notes notes = researchHoldings().notesFor(Define::NOTE_TYPE::CHARACTER,
                                                         _Character->iteminfo_char_ID(), _Character->grade());
  _goDetailInfoResearch->setActive(!notes.empty());
  researchText_->setText(items::noteLines(notes));

  const auto* ability = characters::abilityOf(*_Character);
  _goDetailInfoTranscend->setActive(_Character->_isTranscended());
  transcendTitle_->setText(text::of(ability ? ability->name.view() : "transcend_ability_info_title"));
  transcendText_->setText(ability ? characters::describe(*ability) : text::of("non_ability_desc"));

  const USER_MASTERY_INFO* owned = _Character->OwnerUserMasteryInfo();
  const auto mastery = owned ? ExtensionDefine::ToMasteryEquipInfo(*owned) : std::nullopt;
  _masteryDetailInfo->getOrAdd<CharacterMasteryDetailInfo>().Refresh(mastery ? &*mastery : nullptr);

  _goDetailInfo->setActive(!detailTable_->children().empty());
  detailTable_->reposition();
}

// --- what the equip tab does

void Equip::choose(const CharacterPtr& character) {
  if (_guiCharacter->GetState() == EQUIP_LOCK)
    NetworkProcess::Send_CG_LOCK_USER_ITEM_CHARACTER(character->seq(), !character->isLock());
  else if (character->characterInfo->equip_flag != 1)
    util::ShowPopupItemGetInfo(characterType, character->iteminfo_char_ID(), character->grade(),
                               character->_level());
  else if (characters::isEquipped(*character))
    PopupManager::ShowToastID("Equipped_Character_Alert");
  else
    _guiCharacter->ShowCompare(_Character, character);
}

engine::Routine Equip::CoHiddenCardChange() {
  const CharacterPtr changed = _Character;
  if (!changed) co_return;
  SetStar(), SetHiddenCard();
  _guiCharacter->list->RefreshRows();
  const ITEM_SKILLCARD* card = DataManager::get()._itemSkillCardMap.find(carriedCard());
  {
    const InputHold hold;
    _goHiddenCardEffect->setActive(true);
    SoundManager::PlayEffect("FX_Upgrade_Success");
    co_await engine::seconds(2);
    _goHiddenCardEffect->setActive(false);
  }
  _guiCharacter->open(
      {.message = text::of("_s_hidden_card_change2",
                           StringManager::Instance().GetStarString(characterType, changed->grade()),
                           characters::nameOf(*changed), card ? text::of(card->nameStrID.view()) : "")});
}
