// A skill card, owned or only shown: the server's record, its row, and the notes and mastery that strengthen
// it.
#pragma once

#include <memory>
#include <optional>

#include "data/records/mastery_records.h"
#include "data/records/rows_skillcard.h"
#include "data/records/user_items.h"
#include "data/tables/table.h"
#include "items/owned/storage.h"

struct RESEARCH_NOTE;
struct SKILL_TRANSFORM;
struct USER_NOTE_INFO;

class SkillCard : public Storage<SkillCard> {
 public:
  // Screens show ActiveRate + BuffActiveRate() as the bonus.
  class MasteryData {
   public:
    MasteryData() = default;
    MasteryData(const USER_MASTERY_INCREASE_INFO& data, int32_t abilityId);  // as a match tells it
    explicit MasteryData(const USER_MASTERY_INFO& userMasteryInfo) { Update(userMasteryInfo); }

    void Update(const USER_MASTERY_INFO& userMasteryInfo);
    void Update(const MasteryData* masteryData, bool isHidden = false);  // hidden cards get no bonus
    int32_t BuffActiveRate() const;  // outside a match, 0 once its time is over

    std::optional<USER_MASTERY_INFO> UserMasteryInfo;
    float ActiveRate = 0;
    int32_t AbilityId = 0;
    bool IsValid = false;
    bool IsIngame = false;

   private:
    int32_t buffActiveRate_ = 0;
  };

  // None for a card that no table knows. With the player's account as `owner` it gets their notes and
  // mastery.
  template <class T = SkillCard>
  static std::shared_ptr<T> Create(const USER_ITEM_SKILL& skillcardData, int64_t owner = -1) {
    auto card = std::make_shared<T>();
    return card->take(skillcardData, owner) ? card : nullptr;
  }
  static std::shared_ptr<SkillCard> Create(int32_t skillID, int64_t owner = -1);
  // Another player's.
  static std::shared_ptr<SkillCard> Create(const USER_ITEM_SKILL& skillcardData,
                                           const USER_NOTE_INFO& userNoteInfo, const MasteryData* masterData);
  virtual ~SkillCard() = default;

  const ITEM_SKILLCARD* skillCardInfo() const { return _skillCardInfo; }
  const USER_ITEM_SKILL& UserItemSkill() const { return _userItemSkill; }
  int64_t seq() const { return _userItemSkill.seq; }
  int32_t iteminfo_skill_ID() const { return _userItemSkill.iteminfo_skill_ID; }
  int32_t enchant_exp() const { return _userItemSkill.enchant_exp; }
  int32_t enchant_ability_id() const { return _userItemSkill.enchantAbilityID; }
  int32_t enchant_count() const { return _userItemSkill.enchantCount; }
  int32_t enchant_material_bonus_group() const { return _skillCardInfo->enchantMaterialBonusGroup; }
  int32_t enchant_material_bonus_multiply() const { return _skillCardInfo->enchantMaterialBonusMultiply; }
  int32_t max_enchant_count() const { return _skillCardInfo->maxEnchantCount; }
  int64_t limittime() const { return _userItemSkill.limittime; }
  int32_t nameTagID() const { return _userItemSkill.nameTagID; }
  bool isLock() const { return _userItemSkill.locked; }
  void setLock(bool locked) { _userItemSkill.locked = locked; }  // changes only the client's record
  const std::vector<const RESEARCH_NOTE*>& GetResearchNoteAbilityList() const { return _listAbility; }

  void SetUserItemSkillValue(const USER_ITEM_SKILL& skill);  // all but `grade` and `subEnchantAbilityID`
  void SetSkillCardInfo(const ITEM_SKILLCARD& skillCardInfo) { _skillCardInfo = &skillCardInfo; }

  // Null when the card doesn't transform now; some do only as a hologram.
  const SKILL_TRANSFORM* skillTransform() const;
  int32_t GetTranscendLevel(bool isMax = false) const;  // with isMax, at most the last level
  bool IsTranscend() const { return GetTranscendLevel() > 0; }
  bool IsMaxTranscendLevel() const;
  bool IsEdition() const { return nameTagID() > 0; }
  bool CanImprint() const;
  bool IsImprint() const { return _userItemSkill.imprintID > 0; }
  static std::string GetStarString(int32_t level);  // the name of a sprite

  // Cards of a recorded match override these. All other cards throw.
  virtual int64_t HologramTime() const;
  virtual void setHologramTime(int64_t time);

  static const data::TableList<SKILLCARD_INVENTORY_INFO>& storageSteps();
  static int32_t storageSize();

  const ITEM_SKILLCARD* _skillCardInfo = nullptr;
  USER_ITEM_SKILL _userItemSkill;
  std::vector<const RESEARCH_NOTE*> _listAbility;
  MasteryData Mastery;
  bool isTranscendSelected = false;

 private:
  bool take(const USER_ITEM_SKILL& record, int64_t owner);
};
