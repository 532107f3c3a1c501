#include "app/content_records.h"
#include "app/game_global.h"
#include "collection/cards/mix_panels.h"
#include "collection/cards/upgrade_requests.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/icons/alltype_icon.h"
#include "items/item_info.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

using cards::Recipe;

namespace {

using Tier = SKILLCARD_MIX_MILEAGE_DATA;

std::vector<const Tier*> tiersOf(const Recipe& recipe) {
  std::vector<const Tier*> tiers;
  for (const Tier& tier : tables()._skillcardMixMileageList)
    if (tier.mixProbID == recipe.skillCardMixID) tiers.push_back(&tier);
  std::ranges::stable_sort(tiers, {}, &Tier::needMileagePoint);
  return tiers;
}

int32_t mileageOf(const Recipe& recipe) {
  const auto* record = skillMixMileage().UserSkillMixInfo(recipe.skillCardMixID);
  return record ? record->mileage : 0;
}

// The highest tier that the player's points reach: only that one can be taken.
const Tier* reachedTier(const Recipe& recipe) {
  const Tier* reached = nullptr;
  for (const Tier* tier : tiersOf(recipe))
    if (tier->needMileagePoint <= mileageOf(recipe)) reached = tier;
  return reached;
}

int64_t mostMileage() { return setting(GLOBAL_DATA::MAX_SKILLMIX_MILEAGE_POINT); }
float partOfBar(float points) { return mostMileage() > 0 ? points / float(mostMileage()) : 0; }

class POPUP_skillcard_popup_mix_mileage : public PopupWith<const Recipe*> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    const auto tiers = arg() ? tiersOf(*arg()) : std::vector<const Tier*>();
    points_->setText(text::of("mix_mileage_points", arg() ? mileageOf(*arg()) : 0));
    for (size_t i = 0; i < goReward_.size(); ++i) {
      goReward_[i]->setActive(i < tiers.size());
      if (i < tiers.size()) show(*goReward_[i], *tiers[i]);
    }
  }

 private:
  void show(engine::Object& place, const Tier& tier) {
    auto& icon = ITEM_alltype_icon::at(*util::Find(place, "item/PI_Icon"));
    icon.Initialize(tier.rewardInfo);
    if (util::hasListedContents(tier.rewardInfo))
      icon.OnBtnView();
    else
      icon.OffBtnView();
    util::GetComponent<widget::Label>(place, "lb_reward")
        ->setText(strings().GetItemCountString(tier.rewardInfo, false));
    util::GetComponent<widget::Label>(place, "lb_need")
        ->setText(text::of("mix_mileage_need", tier.needMileagePoint));
    util::Find(place, "on")->setActive(&tier == reachedTier(*arg()));
    items::onTap(*util::Find(place, "on/btn_reward"), *this, [this, &tier] { start(MileageReward(&tier)); });
  }

  engine::Routine MileageReward(const Tier* tier) {
    if (!co_await confirm(text::of("s_MileageReward_Check", tier->needMileagePoint))) co_return;
    if (mileageOf(*arg()) < tier->needMileagePoint) co_return PopupManager::ShowToastID("s_MixMileage_lack");
    if (!co_await reply<P_GC_SKILLMIX_MILEAGE_REWARD>(
            NetworkProcess::Send_CG_SKILLMIX_MILEAGE_REWARD(tier->mixMileageID, tier->mixProbID)))
      co_return;
    Close();
    PopupManager::ShowPopupEx({.message = text::of("s_MixMileage_Reward")});
  }

  BoundList<engine::Object> goReward_{this, "reward_{1..3}"};
  Bound<widget::Label> points_{this, "label_points"};
};

const Popup<POPUP_skillcard_popup_mix_mileage> rewards{"POPUP_skillcard_popup_mix_mileage"};
const SkillPanelAt<GUISkillMixMileage> registered{
    "GUISkillMixMileage",
    {"Prefab/GUI/Skill/SKILL_UI_MIX_MILEAGE", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::MIX_MILEAGE}}};

}  // namespace

void GUISkillMixMileage::Initialize() {
  GUISkillMix::Initialize();
  items::onTap(*goBtnMileageReward_, *this, [this] {
    screen().open({.popupType = PopupType::SKILLCARD_MIX_MILEAGE, .arg = selectedProbInfo_});
  });
  on<P_GC_SKILLMIX_MILEAGE_REWARD>(*this, [this](const auto&) { RefreshMixMileagePoint(); });
}

void GUISkillMixMileage::Show() {
  GUISkillMix::Show();
  watch_.end();
  if (const auto end = selectedProbInfo_ ? cards::endOf(*selectedProbInfo_) : std::nullopt)
    watch_ = start(CoRemainTime(*end));
}

void GUISkillMixMileage::SetInfo(const Recipe& recipe) {
  GUISkillMix::SetInfo(recipe);
  RefreshMixMileagePoint();
}

void GUISkillMixMileage::RefreshMixMileagePoint() {
  if (!selectedProbInfo_) return;
  climb_.end();
  goMixMileageEff_->setActive(false);
  const auto tiers = tiersOf(*selectedProbInfo_);
  const Tier* reached = reachedTier(*selectedProbInfo_);
  for (size_t i = 0; i < mileageRewardIcon_.size(); ++i) {
    engine::Object& icon = *mileageRewardIcon_[i];
    icon.setActive(i < tiers.size());
    if (i >= tiers.size()) continue;
    // Where the bar's thumb stands at the points that the tier needs.
    mixMileageBar_->setValue(partOfBar(float(tiers[i]->needMileagePoint)));
    icon.setPosition(mixMileageBar_->thumb->position());
    icon.find("on")->setActive(tiers[i] == reached);
    icon.find("off")->setActive(tiers[i] != reached);
  }
  showMileage(float(mileageOf(*selectedProbInfo_)));
}

void GUISkillMixMileage::showMileage(float points) {
  mixMileageBar_->setValue(partOfBar(points));
  points_->setText(text::of("mix_mileage_points", std::lround(points)));
}

void GUISkillMixMileage::SetMileageEffect() {
  RefreshMixMileagePoint();
  if (selectedProbInfo_) climb_ = start(CoMixMileagePoint());
}

engine::Routine GUISkillMixMileage::CoMixMileagePoint() {
  constexpr float speed = 25, accelRate = 25;
  const auto* before = skillMixMileage().PreUserSkillMixInfo(selectedProbInfo_->skillCardMixID);
  const auto current = float(mileageOf(*selectedProbInfo_));
  goMixMileageEff_->setActive(true);
  float shown = before ? float(before->mileage) : current, accel = 0;
  while (shown != current) {
    const float time = engine::World::current().time.frame, step = time * speed * accel;
    shown = std::clamp(current, shown - step, shown + step);
    accel += time * accelRate;
    showMileage(shown);
    co_await engine::nextFrame();
  }
}

engine::Routine GUISkillMixMileage::CoRemainTime(int64_t end) {
  co_await serverTime(end);
  PopupManager::ShowToastID("skill_max_expire_alert");
  GUIManager::Instance()->ClearAllPopup();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

engine::Task<bool> GUISkillMixMileage::CheckMixMileagePoint() {
  const auto* record = skillMixMileage().UserSkillMixInfo(selectedProbInfo_->skillCardMixID);
  if (!record || int64_t(record->mileage) + selectedProbInfo_->mixMileagePoint <= mostMileage())
    co_return true;
  co_return co_await screen().confirm(questionWithOdds(text::of("OVER_MIX_MILEAGE_POINT_WARN")));
}
