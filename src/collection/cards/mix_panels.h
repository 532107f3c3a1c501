// Mixing: a recipe's six slots are filled from the list, and the server draws one card for them.
#pragma once

#include "collection/cards/upgrade_parts.h"
#include "collection/shared/price_button.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard.h"
#include "items/cards/small_card.h"
#include "items/owned/inventory.h"
#include "ui/rows.h"

namespace cards {

using Recipe = SKILLCARD_MIX_PROB_INFO;

// Called with the recipe alone, so the answer depends on neither the player's tickets nor their
// points.
bool isFree(const Recipe& recipe);
// The result can be empty, so check it before using the time.
std::optional<int64_t> endOf(const Recipe& recipe);
// The pointers lead to the recipe records themselves, which the caller does not own.
std::vector<const Recipe*> recipesOnSale();  // in the order of the list
// Slots count from 0, and a card can fit one slot of a recipe and not another, so the answer holds
// for this slot alone.
bool fitsSlot(const Recipe& recipe, size_t slot, const SkillCard& card);

}  // namespace cards

// PopupType::SKILLCARD_MIX_MORE
struct MixMoreArg {
  std::vector<int32_t> _lstSkillCard = {};
  std::string descStr = "s3133";
};

// Mileage joins the mix through three virtual methods: hasMileage, CheckMixMileagePoint and
// SetMileageEffect. Here they stand for a mix without it.
class GUISkillMix : public SkillPanel {
 public:
  // This sizes slots_, while places_ spells out its six paths. Change both together.
  static constexpr size_t slotCount = Define::MAX_MIX_SKILL_CARD;

  void Initialize() override;
  void Show() override;
  void Hide() override;
  bool lists(const SkillCard& card) const override;
  // Sets the notice both ways, so it also disappears once there are cards to list again.
  void OnListRefreshed() override { noCards_->setActive(screen().lacksCards()); }
  void ProcessItemClick(const cards::Card& card, GUIRuvDragDropItem&) override;
  void OnSkillCardRelease(GUIRuvDragDropItem& item) override;
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override;

  virtual void SetInfo(const cards::Recipe& recipe);
  void RefreshInfo();  // what the mix costs
  void ClearMixCardSlot();
  // Takes the serial number of one owned card, not the id of its kind, so two copies are told
  // apart.
  bool HasSkillCard(int64_t seq) const;
  engine::Routine playMixEffect();
  virtual void SetMileageEffect() {}  // called after the player has seen the result

 protected:
  virtual bool hasMileage() const { return false; }  // with mileage neither tickets nor class points can pay
  // Without mileage there is nothing to ask, so this answers true at once. It is a task because
  // the override may have to wait for the player's answer.
  virtual engine::Task<bool> CheckMixMileagePoint() { co_return true; }
  PopupInfo questionWithOdds(std::string message) const;

  // Null until a recipe is chosen. The panel does not own the recipe, so it must outlive its use
  // here.
  const cards::Recipe* selectedProbInfo_ = nullptr;

 private:
  struct ResultCard : ListRow<int32_t> {
    void Show(const int32_t& id) override;
  };

  // The slot counts from 0: cell(0) is SkillSlot_01 and cell(5) is SkillSlot_06. There is no range
  // check here.
  ITEM_skillcard_small_list& cell(size_t slot) const { return ITEM_skillcard_small_list::at(*places_[slot]); }
  const OtherItem* freeTicket() const;
  bool canPayWithPoints() const;  // with those of the membership
  void showMembershipBalloon() const;
  void showSlot(size_t slot);
  void showWhatFits(size_t slot) const;
  void SetMixSlot(size_t slot, cards::Card card);
  Refusal ProcessCanDropMixSkill(const SkillCard& card) const;
  void OnButton_btn_AutoSelect();
  std::string confirmation(bool inPoints = false) const;
  engine::Routine OnButton_btn_ConfirmMix();
  void SendMixSkillCard(bool useMembership);

  using Part = items::Part;
  BoundList<engine::Object> places_{this, "mix/grid/SkillSlot_0{1..6}"};
  // Only description_ may be absent from the layout, so its users have to allow for that.
  Bound<widget::Label> title_{this, "label_title"}, goResultString_{this, "mix_result/label_mix_result"},
      description_{this, "label_desc", mayBeMissing};
  Part goResultCardList_{this, "mix_result/result_card_list"},
      goBtnMore_{this, "mix_result/result_card_list/btn_more"}, goBtnAutoSelect_{this, "btn_auto"},
      goBtnMix_Free_{this, "btn_mix_free"}, goEff_skill_special_mix_{this, "eff_skill_special_mix"},
      noCards_{this, "no_cards"};
  PriceButton goBtnMix_{this, "btn_mix"};
  Rows<ResultCard> gridResultList_{this, "mix_result/result_card_list/ScrollView", "result_row"};
  // Has the same order as places_: slots_[2] belongs to SkillSlot_03.
  std::array<cards::Card, slotCount> slots_;
};

// Each mix also counts towards three rewards.
class GUISkillMixMileage : public GUISkillMix {
 public:
  void Initialize() override;
  void Show() override;
  void SetInfo(const cards::Recipe& recipe) override;
  void SetMileageEffect() override;
  void RefreshMixMileagePoint();

 private:
  bool hasMileage() const override { return true; }
  engine::Task<bool> CheckMixMileagePoint() override;
  // Takes a float, so a value between two whole points can be shown too.
  void showMileage(float points);
  engine::Routine CoMixMileagePoint();
  engine::Routine CoRemainTime(int64_t end);

  Bound<widget::ProgressBar> mixMileageBar_{this, "mileage/progress"};
  Bound<widget::Label> points_{this, "mileage/label_points"};
  // Index 0 is ico_1, so the numbers in the layout are one higher than the index.
  BoundList<engine::Object> mileageRewardIcon_{this, "mileage/progress/rewardList/ico_{1..3}"};
  items::Part goBtnMileageReward_{this, "mileage/btn_reward"},
      goMixMileageEff_{this, "mileage/progress/thumb/eff_gauge_flare"};
  engine::RoutineHandle climb_, watch_;
};
