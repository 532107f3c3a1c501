// The final tournament explained: its three games, and what a number of wins brings.
#include "app/schedules.h"
#include "app/tournament_state.h"
#include "core/dates.h"
#include "core/time_manager.h"
#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"
#include "ui/kit.h"

namespace {

const std::optional<P_GC_FINAL_TOURNAMENT_INFO>& info() { return tournaments()._finalTournamentInfo._info; }

std::string written(int64_t time) {
  return data::dateText(time + TimeManager::GetLocalDateDiffMinutesUTC() * TimeManager::MIN_SEC)
      .substr(0, 16);
}

class POPUP_final_tournament_popup_calendar : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    const auto& times = schedules()._scheduleFinalTournamentTimeInfo;
    if (!info() || !times) return;
    lbTitle_->setText(text::of(info()->sDescription.str()));
    for (size_t game = 0; game < info()->mapID.size(); ++game) {
      lbStartDate_[game]->setText(written(times->timestampForStageBegin[game]));
      lbEndDate_[game]->setText(written(times->timestampForStageEnd[game]));
      const MAP_BASE_INFO* map = DataManager::get().GetMapBaseInfo(info()->mapID[game]);
      if (!map) continue;
      txMap_[game]->setPath("Sprite/setting_map/" + map->spritePath.str());
      lbMapName_[game]->setText(text::of(map->name.str()));
    }
  }

 private:
  Bound<widget::Label> lbTitle_{this, "title/Label"};
  BoundList<widget::Label> lbStartDate_{this, "Round{1..3}/lb_start"}, lbEndDate_{this, "Round{1..3}/lb_end"},
      lbMapName_{this, "Round{1..3}/map/Label_map"};
  BoundList<widget::Texture> txMap_{this, "Round{1..3}/map/img_map"};
};
const Popup<POPUP_final_tournament_popup_calendar> calendar{"POPUP_final_tournament_popup_calendar"};

class POPUP_final_tournament_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*goButtonLeft_, *this, [this] { SetData(currentStage_ - 1); });
    items::onTap(*goButtonRight_, *this, [this] { SetData(currentStage_ + 1); });
    if (info()) SetData(info()->stageCount);
  }

 private:
  void SetData(int32_t wins) {
    if (!info()) return;
    const int32_t all = std::clamp<int32_t>(info()->stageCount, 0, std::ssize(info()->rewardInfo) - 1);
    currentStage_ = std::clamp(wins, 0, all);
    lblWinCount_->setText(text::of("final_tour_reward_" + std::to_string(currentStage_)));
    const StringManager& texts = StringManager::Instance();
    const auto& rewards = info()->rewardInfo[currentStage_];
    for (size_t i = 0; i < rewards.size(); ++i) {
      const ITEM_BASE& reward = rewards[i];
      gameObject_[i]->setActive(reward.itemType > 0);
      if (reward.itemType <= 0) continue;
      lblName_[i]->setText(texts.GetItemTypeString(reward.itemType, reward.itemInfoID));
      lblCount_[i]->setText(texts.GetCountStringFromItemType(reward.itemType, reward.itemValue));
      ITEM_alltype_icon::at(*icon_[i]).Initialize(reward);
    }
    goButtonLeft_->setActive(currentStage_ > 0), goButtonRight_->setActive(currentStage_ < all);
  }

  Bound<engine::Object> goButtonLeft_{this, "btn_left"}, goButtonRight_{this, "btn_right"};
  Bound<widget::Label> lblWinCount_{this, "win/Label"};
  BoundList<engine::Object> gameObject_{this, "Grid/item{1..5}"}, icon_{this, "Grid/item{1..5}/PI_ALLTYPE"};
  BoundList<widget::Label> lblName_{this, "Grid/item{1..5}/club_reward"},
      lblCount_{this, "Grid/item{1..5}/Label"};
  int32_t currentStage_ = 0;
};
const Popup<POPUP_final_tournament_popup_reward> rewards{"POPUP_final_tournament_popup_reward"};

}  // namespace
