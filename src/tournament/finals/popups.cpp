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
    _lbTitle->setText(text::of(info()->sDescription.str()));
    for (size_t game = 0; game < info()->mapID.size(); ++game) {
      _lbStartDate[game]->setText(written(times->timestampForStageBegin[game]));
      _lbEndDate[game]->setText(written(times->timestampForStageEnd[game]));
      const MAP_BASE_INFO* map = DataManager::get().GetMapBaseInfo(info()->mapID[game]);
      if (!map) continue;
      _txMap[game]->setPath("Sprite/setting_map/" + map->spritePath.str());
      _lbMapName[game]->setText(text::of(map->name.str()));
    }
  }

 private:
  Bound<widget::Label> _lbTitle{this, "title/Label"};
  BoundList<widget::Label> _lbStartDate{this, "Round{1..3}/lb_start"}, _lbEndDate{this, "Round{1..3}/lb_end"},
      _lbMapName{this, "Round{1..3}/map/Label_map"};
  BoundList<widget::Texture> _txMap{this, "Round{1..3}/map/img_map"};
};
const Popup<POPUP_final_tournament_popup_calendar> calendar{"POPUP_final_tournament_popup_calendar"};

class POPUP_final_tournament_popup_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*_goButtonLeft, *this, [this] { SetData(_currentStage - 1); });
    items::onTap(*_goButtonRight, *this, [this] { SetData(_currentStage + 1); });
    if (info()) SetData(info()->stageCount);
  }

 private:
  void SetData(int32_t wins) {
    if (!info()) return;
    const int32_t all = std::clamp<int32_t>(info()->stageCount, 0, std::ssize(info()->rewardInfo) - 1);
    _currentStage = std::clamp(wins, 0, all);
    _lblWinCount->setText(text::of("final_tour_reward_" + std::to_string(_currentStage)));
    const StringManager& texts = StringManager::Instance();
    const auto& rewards = info()->rewardInfo[_currentStage];
    for (size_t i = 0; i < rewards.size(); ++i) {
      const ITEM_BASE& reward = rewards[i];
      _gameObject[i]->setActive(reward.itemType > 0);
      if (reward.itemType <= 0) continue;
      _lblName[i]->setText(texts.GetItemTypeString(reward.itemType, reward.itemInfoID));
      _lblCount[i]->setText(texts.GetCountStringFromItemType(reward.itemType, reward.itemValue));
      ITEM_alltype_icon::at(*_icon[i]).Initialize(reward);
    }
    _goButtonLeft->setActive(_currentStage > 0), _goButtonRight->setActive(_currentStage < all);
  }

  Bound<engine::Object> _goButtonLeft{this, "btn_left"}, _goButtonRight{this, "btn_right"};
  Bound<widget::Label> _lblWinCount{this, "win/Label"};
  BoundList<engine::Object> _gameObject{this, "Grid/item{1..5}"}, _icon{this, "Grid/item{1..5}/PI_ALLTYPE"};
  BoundList<widget::Label> _lblName{this, "Grid/item{1..5}/club_reward"},
      _lblCount{this, "Grid/item{1..5}/Label"};
  int32_t _currentStage = 0;
};
const Popup<POPUP_final_tournament_popup_reward> rewards{"POPUP_final_tournament_popup_reward"};

}  // namespace
