// Around the hub: what each day's scores earn, how the stairs are played, and an advert for more plays.
#include "core/tomorrow.h"
#include "data/records/define.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/small_rows/small_rows.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/guide_popup.h"
#include "ui/kit.h"

namespace {

// --- the prizes of a day

struct RewardRow : ListRow<MINIGAME_FINAL_REWARD_INFO> {
  void Show(const Item& prize) override {
    auto& row = object().getOrAdd<ITEM_minigame_score_reward>();
    row._minigameFinalRewardInfo = &prize;
    row.Initialize();
  }
};

std::vector<MINIGAME_FINAL_REWARD_INFO> prizesOf(int32_t game, int32_t day) {
  std::vector<MINIGAME_FINAL_REWARD_INFO> prizes;
  if (game == Define::MINIGAME_TYPE::tabtab) {
    for (const auto& row : tables()._minigameFinalRewardMap.find(day)) prizes.push_back(row);
  } else {
    for (const auto& row : tables()._listMiniGamePenaltyReward)
      if (row.day_of_week == day) prizes.push_back({row.score, row.rewardItemInfo});
  }
  return prizes;
}

class POPUP_minigame_popup_score_reward : public PopupWith<int32_t> {  // Define::MINIGAME_TYPE
 public:
  void OnInitialized() override;

 private:
  void today();
  void select(int32_t day);

  Rows<RewardRow> rows_{this, "ScrollView", "Prefab/minigame/MINIGAME_POPUP_SCORE_REWARD_LIST"};
  Countdown lblRemainTime_{this, "Label"};
  Bound<widget::Label> title_{this, "Anchor/title/label"};
  BoundList<engine::Object> goBtnWeek_{this, "btn_week/{01..07}"}, chosen_{this, "btn_week/{01..07}/select"},
      today_{this, "btn_week/{01..07}/on"}, others_{this, "btn_week/{01..07}/off"},
      leftToday_{this, "btn_week/{01..07}/on_none_select"};
  int32_t dayWeek_ = 0;
};
using ScoreReward = POPUP_minigame_popup_score_reward;
const Popup<ScoreReward> scoreReward{"POPUP_minigame_popup_score_reward"};

void ScoreReward::OnInitialized() {
  PopupWith::OnInitialized();
  InitBack([this] { Close(); });
  const bool isStairs = arg() == Define::MINIGAME_TYPE::tabtab;
  title_->setText(text::of("minigame_prizes_title",
                           text::of(isStairs ? "minigame_stairs_title" : "minigame_penalty_title")));
  for (int32_t day = 0; day < std::ssize(goBtnWeek_); ++day)
    items::onTap(*goBtnWeek_[day], *this, [this, day] { select(day); });
  today();
}

void ScoreReward::today() {
  dayWeek_ = TimeManager::NowDayOfWeek();
  select(dayWeek_);
  lblRemainTime_.until(
      tomorrow(), [](int64_t left) { return text::of("Minigame_Out19", strings().TimeToStr(left, true)); },
      [this] { today(); });
}

void ScoreReward::select(int32_t day) {
  for (int32_t i = 0; i < std::ssize(goBtnWeek_); ++i) {
    const bool isToday = i == dayWeek_, isChosen = i == day;
    chosen_[i]->setActive(isChosen);
    today_[i]->setActive(isToday && isChosen);
    leftToday_[i]->setActive(isToday && !isChosen);
    others_[i]->setActive(!isToday || !isChosen);
  }
  rows_.set(prizesOf(arg(), day));
}

struct POPUP_minigame_popup_taptap_guide : POPUP_GuideBase {};
const Popup<POPUP_minigame_popup_taptap_guide> stairsRules{"POPUP_minigame_popup_taptap_guide"};

// --- more plays

class POPUP_minigame_popup_ad : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  void OnClick_Ads();

  AdvertButton watch_{this, "Anchor/btn_ad_Plus"};
};
const Popup<POPUP_minigame_popup_ad> morePlays{"POPUP_minigame_popup_ad"};

void POPUP_minigame_popup_ad::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); }, "Anchor/btn_close");
  watch_.refresh();
  watch_.onTap([this] { OnClick_Ads(); });
}

void POPUP_minigame_popup_ad::OnClick_Ads() {
  constexpr int32_t advert = ADVERTISING_TYPE::AD_MINIGAME;
  if (!AdsManager::canWatch(advert)) return;
  AdsManager::watch(*this, advert, [this](const auto&) {
    PopupManager::ShowToastID("ad_minigame_wing_success");
    Close();
  });
}

}  // namespace
