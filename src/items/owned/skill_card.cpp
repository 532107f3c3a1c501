/*
 * Builds skill cards from a server record and a table row, and answers what follows from the two.
 * Create hands the record to take, which finds the row and, for the player's own account, adds
 * research notes and mastery. For another player's card both come from the arguments instead.
 * Later records replace the old one in the same object, so holders of the card see the change.
 * Methods that read the row don't check it for null, so they need a card that Create returned.
 */
#include "items/owned/skill_card.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/owned_items.h"
#include "core/time_manager.h"
#include "data/records/card_stars.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "items/owned/imprint_rule.h"
#include "items/owned/inventory.h"
#include "items/owned/mastery_manager.h"
#include "items/owned/research_holdings.h"

SkillCard::MasteryData::MasteryData(const USER_MASTERY_INCREASE_INFO& data, int32_t abilityId) {
  // A buff rate alone doesn't make a mastery valid: without an ability and with an active rate
  // below 1, all fields keep their defaults.
  if (abilityId < 1 && data.masteryActiveRate < 1) return;
  IsValid = IsIngame = true;
  // The rate comes in hundredths: 150 becomes 1.5.
  ActiveRate = data.masteryActiveRate / 100.f;
  buffActiveRate_ = data.masteryBuffActiveRate;
  AbilityId = abilityId;
}

void SkillCard::MasteryData::Update(const USER_MASTERY_INFO& userMasteryInfo) {
  UserMasteryInfo = userMasteryInfo;
  IsValid = true;
  ActiveRate = userMasteryInfo.MasteryIncrease();
  buffActiveRate_ = userMasteryInfo.missionValue;
  // A record without an ability leaves the earlier AbilityId in place.
  if (userMasteryInfo.HasAbility()) AbilityId = userMasteryInfo.AbilityId();
}

void SkillCard::MasteryData::Update(const MasteryData* masteryData, bool isHidden) {
  // Returning here keeps what was set before; it doesn't clear it.
  if (!masteryData || isHidden || (masteryData->ActiveRate <= 0 && masteryData->AbilityId < 1)) return;
  *this = *masteryData;
  IsValid = true;
}

int32_t SkillCard::MasteryData::BuffActiveRate() const {
  // The buff ends at limitTime itself, not after it. In a match, or without a server record, there
  // is no end to check.
  const bool isOver = !IsIngame && UserMasteryInfo && now() >= UserMasteryInfo->limitTime;
  return isOver ? 0 : buffActiveRate_;
}

bool SkillCard::take(const USER_ITEM_SKILL& record, int64_t owner) {
  _userItemSkill = record;
  _skillCardInfo = tables()._itemSkillCardMap.find(record.iteminfo_skill_ID);
  if (!_skillCardInfo) return false;
  // The default owner of -1 leaves a card without the player's notes and mastery, as befits one
  // that is only shown.
  if (owner != -1 && global().IsOwner(owner)) {
    _listAbility =
        researchHoldings().notesFor(Define::NOTE_TYPE::SKILLCARD, _skillCardInfo->id, _skillCardInfo->level);
    // Masteries are found by the card's type, not its id, so cards of one type share a mastery.
    if (const auto mastery = masteries().GetSkillCardMastery(_skillCardInfo->type))
      Mastery.Update(&*mastery, inventory().hasHiddenCard(record.iteminfo_skill_ID));
  }
  return true;
}

std::shared_ptr<SkillCard> SkillCard::Create(int32_t skillID, int64_t owner) {
  return Create(USER_ITEM_SKILL{.seq = -1, .iteminfo_skill_ID = skillID, .limittime = -1}, owner);
}

std::shared_ptr<SkillCard> SkillCard::Create(const USER_ITEM_SKILL& skillcardData,
                                             const USER_NOTE_INFO& userNoteInfo,
                                             const MasteryData* masterData) {
  // No owner is passed, so none of the player's own notes or mastery get onto this card.
  const auto card = Create(skillcardData);
  if (!card) return nullptr;
  constexpr int32_t anyAbility = 0;  // a card's notes are not told apart by their abilities
  card->_listAbility = userNoteInfo.GetAbilityNoteList(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                                                       card->iteminfo_skill_ID(), anyAbility);
  card->Mastery.Update(masterData);
  return card;
}

void SkillCard::SetUserItemSkillValue(const USER_ITEM_SKILL& skill) {
  // The new record goes in whole and the old one comes out, so that the two fields below can be
  // put back.
  const USER_ITEM_SKILL before = std::exchange(_userItemSkill, skill);
  _userItemSkill.grade = before.grade;
  _userItemSkill.subEnchantAbilityID = before.subEnchantAbilityID;
  ownedItemsChanged = true;
}

const SKILL_TRANSFORM* SkillCard::skillTransform() const {
  const SKILL_TRANSFORM* transform = tables().GetSkillTransform(_skillCardInfo->id);
  // Where onlyUseHologramTime is above 0, only a hologram card transforms.
  return transform && (transform->onlyUseHologramTime <= 0 || _skillCardInfo->IsHologram()) ? transform
                                                                                            : nullptr;
}

int32_t SkillCard::GetTranscendLevel(bool isMax) const {
  const auto& steps = tables()._skillCardTranscendRequireExpInfoList;
  // The level found from the experience can exceed the maximum, so callers who need a valid step
  // pass isMax.
  const int32_t level = _userItemSkill.GetTranscendLevel({steps.begin(), steps.end()});
  return isMax ? std::min(level, tables().SKILLCARDT_TRANSCEND_MAX_LEVEL()) : level;
}

bool SkillCard::IsMaxTranscendLevel() const {
  return GetTranscendLevel() >= tables().SKILLCARDT_TRANSCEND_MAX_LEVEL();
}

bool SkillCard::CanImprint() const {
  return takesImprint(ImprintType::SkillCard, _skillCardInfo->level, _skillCardInfo->edition);
}

std::string SkillCard::GetStarString(int32_t level) { return std::to_string(starsOfCard(level)) + "star"; }

int64_t SkillCard::HologramTime() const { throw std::logic_error("Not supported SkillCard HologramTime"); }
// The qualified name bypasses any override, so this throws even in a class that overrides only
// HologramTime.
void SkillCard::setHologramTime(int64_t) { SkillCard::HologramTime(); }

const data::TableList<SKILLCARD_INVENTORY_INFO>& SkillCard::storageSteps() {
  return tables()._skillCardInventoryInfoList;
}
int32_t SkillCard::storageSize() { return holdings().InventoryCount.max_skillcard; }
