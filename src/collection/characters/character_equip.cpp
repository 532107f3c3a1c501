#include "collection/characters/character_equip.h"

#include "app/game_global.h"
#include "app/input_hold.h"
#include "collection/characters/character_screen.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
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
#include "items/owned/inventory.h"
#include "items/owned/research_holdings.h"
#include "rules/mastery_rules.h"
#include "text/string_manager.h"
#include "ui/membership_balloon.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"

using enum CharacterState;
using Equip = GUICharacterEquip;

namespace {

const TemplateClass<Equip> registered{"GUICharacterEquip", "CHARACTER_UI_EQUIP"};

constexpr int32_t characterType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;

}  // namespace

void Equip::Initialize(GUIcharacter& guiCharacter) {
  guiCharacter_ = &guiCharacter;
  auto& dropTarget = goCard_->getOrAdd<GUIRuvDragDropItem>();
  dropTarget.Initialize(GUIRuvDragDropItem::Type::CHARACTER_LARGE, 0);
  dropTarget.interactable = false;

  const auto putBack = [this] {
    const bool transcends = guiCharacter_->GetState() == TRANSCEND_SELECT_TARGET;
    guiCharacter_->SetState(transcends ? TRANSCEND_SELECT_TARGET : ENCHANT_SELECT_TARGET, true);
  };
  items::onTap(*goBtnCancel_, *this, putBack);
  items::onTap(*goCard_, *this, [=, this] {
    setStatShown(false);
    if (character_ && guiCharacter_->GetState() == TRANSCEND_SELECT_TARGET) putBack();
  });
  items::onTap(*goBtnInfo_, *this, [this] {
    if (goStat_->active())
      setStatShown(false);
    else
      ShowStat();
  });
  items::onTap(*goBtnGacha_, *this, [this] { guiCharacter_->ActiveGachaPopup(true); });
  items::onTap(*goBtnSkill_, *this,
               [this] { guiCharacter_->openChild({.popupType = PopupType::CHARACTER_HIDDEN_CARD}); });
}

void Equip::Show() {
  equipPage_->setActive(guiCharacter_->GetStateFamily());
  setStatShown(false);
  hint_->setActive(inventory()._characterList.size() > 1);
}

void Equip::SetCharacter(CharacterPtr character, bool isEnchantResult) {
  character_ = std::move(character);
  filled_->setActive(character_ != nullptr);
  silhouette_->setActive(!character_);
  goBgSkill_->setActive(false);
  if (character_) {
    lblName_->setText(characters::nameOf(*character_));
    lblLevel_->setText(std::to_string(character_->_level()));
    goTranscended_->setActive(character_->_isTranscended());
    goBtnCancel_->setActive(!guiCharacter_->GetStateFamily());
    story_->setText(text::of(character_->characterInfo->explainIndex.view()));
    ITEM_character_title::at(*title_).Initialize(tables().GetCharacterTitleInfo(global().EquipInfo.titleID));
    const auto shown = goPivotCharacterLarge_->inChildren<GUICharacterLargePrefab>();
    if (!shown || shown->_charID != character_->iteminfo_char_ID())
      GUICharacterLargePrefab::Create(character_->iteminfo_char_ID(), *goPivotCharacterLarge_,
                                      goBgSkill_->get<widget::Widget>()->depth() + 1);
    SetStar();
    SetHiddenCard();
    showSpecialAbility(characters::eventOf(*character_), *goCharSpecialAbilityRoot_, *specialTitle_,
                       *specialText_, specialTime_);
    if (goStat_->active()) ShowStat();
  }
  guiCharacter_->showTarget(isEnchantResult);
}

void Equip::rejoice() {
  if (const auto player = goCard_->get<engine::ClipPlayer>()) player->play("rejoice");
  if (const auto portrait = goPivotCharacterLarge_->inChildren<GUICharacterLargePrefab>())
    portrait->SetFace(GUICharacterLargePrefab::FACE_TYPE::SMILE, 1.5f);
}

void Equip::SetStar() {
  ITEM_Star::at(*itemStar_).Initialize(*character_);
  highGrade_->getOrAdd<CharacterHighGradeFrame>().Initialize(
      {.characterID = character_->iteminfo_char_ID(),
       .grade = character_->grade(),
       .goBgSkill = goBgSkill_,
       .hiddenCardID = character_->userItemCharacter.hidden_card});
  goBtnSkill_->setActive(guiCharacter_->GetStateFamily() && mayCarryHiddenCard(character_->grade()));
}

const ITEM_SKILLCARD* Equip::carriedCard() const {
  return tables()._itemSkillCardMap.find(carriedCardOf(character_->userItemCharacter));
}

void Equip::SetHiddenCard() {
  const ITEM_SKILLCARD* card = carriedCard();
  goChangeHidden_->setActive(character_->userItemCharacter.hidden_card >= 1);
  goHiddenCard_->setActive(card);
  goNoHiddenCard_->setActive(!card);
  goHiddenCardEffect_->setActive(false);
  if (card) texHiddenCard_->setPath(cardArt(*card));
  util::showMembershipBalloon(
      *goMembershipPivot_,
      card && goBtnSkill_->active() && guiCharacter_->GetState() == EQUIP &&
          global().UserMembershipInfo.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::CHARACTER_HIDDEN_CARD));
}

// --- stats and details

void Equip::setStatShown(bool shown) {
  goStat_->setActive(shown);
  about_->setActive(!shown);
  goDetailInfo_->setActive(false);
}

void Equip::ShowStat() {
  if (!character_ || !guiCharacter_->GetStateFamily()) return;
  setStatShown(true);
  items::showStats(statInfos_, characters::statsOf(*character_));
  showDetails();
}

void Equip::showDetails() {
  const items::Notes notes = researchHoldings().notesFor(Define::NOTE_TYPE::CHARACTER,
                                                         character_->iteminfo_char_ID(), character_->grade());
  goDetailInfoResearch_->setActive(!notes.empty());
  researchText_->setText(items::noteLines(notes));

  goDetailInfoTranscend_->setActive(character_->_isTranscended());
  showTranscendence(*transcendTitle_, *transcendText_, characters::abilityOf(*character_));

  const USER_MASTERY_INFO* owned = character_->OwnerUserMasteryInfo();
  const auto mastery = owned ? ExtensionDefine::ToMasteryEquipInfo(*owned) : std::nullopt;
  masteryDetailInfo_->getOrAdd<CharacterMasteryDetailInfo>().Refresh(mastery ? &*mastery : nullptr);

  goDetailInfo_->setActive(!detailTable_->children().empty());
  detailTable_->reposition();
}

// --- what the equip tab does

void Equip::choose(const CharacterPtr& character) {
  if (guiCharacter_->GetState() == EQUIP_LOCK)
    NetworkProcess::Send_CG_LOCK_USER_ITEM_CHARACTER(character->seq(), !character->isLock());
  else if (!character->isPlayable())
    util::ShowPopupItemGetInfo(characterType, character->iteminfo_char_ID(), character->grade(),
                               character->_level());
  else if (characters::isEquipped(*character))
    PopupManager::ShowToastID("Equipped_Character_Alert");
  else
    guiCharacter_->ShowCompare(character_, character);
}

engine::Routine Equip::CoHiddenCardChange() {
  const CharacterPtr changed = character_;
  if (!changed) co_return;
  SetStar();
  SetHiddenCard();
  guiCharacter_->list->RefreshRows();
  const ITEM_SKILLCARD* card = carriedCard();
  {
    const InputHold hold;
    goHiddenCardEffect_->setActive(true);
    SoundManager::PlayEffect("FX_Upgrade_Success");
    co_await engine::seconds(2);
    goHiddenCardEffect_->setActive(false);
  }
  guiCharacter_->open(
      {.message = text::of("_s_hidden_card_change2", strings().GetStarString(characterType, changed->grade()),
                           characters::nameOf(*changed), card ? text::of(card->nameStrID.view()) : "")});
}
