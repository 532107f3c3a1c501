// The boosts that run now: a slot for each kind of item, in which arrows lead from level to level.
#include <boost/json.hpp>

#include "app/game_global.h"
#include "app/mission_link.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/boosts.h"
#include "text/time_left.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// --- one boost

std::string titleKey(int32_t itemType) {
  switch (itemType) {
    case ITEM_TYPE_CHARACTER:
      return "char_boost_title";
    case ITEM_TYPE_DICE:
      return "dice_boost_title";
    case ITEM_TYPE_GOODS:
      return "goods_boost_title";
    default:
      return "skill_boost_title";
  }
}

class ITEM_lobby_popup_boost_list : public engine::Component {
 public:
  struct Marks {
    bool isNew, isOwn, isApply, isShowDetail;
  };

  void SetData(const ITEM_BOOST& boostData, Marks marks, std::function<void(bool)> cbDetail) {
    const bool isDice = boostData.ItemType == ITEM_TYPE_DICE;
    diceBg_->setActive(isDice);
    ITEM_alltype_icon::at(*icon_).Initialize(
        ITEM_alltype_icon::Item{.itemType = boostData.ItemType,
                                .itemInfoID = boostData.ItemId,
                                .grade = boostData.ItemGrade,
                                .transcendLevel = isDice ? boostData.ItemPlus : 0});
    title_->setText(text::of(titleKey(boostData.ItemType)));
    label_->setText(text::of(util::GetBoostDescKey(boostData.ItemType), boostData.value));
    level_->setText(text::of("LV_MAX1", boostData.level));
    lock_->setActive(!marks.isOwn);
    use_->setActive(marks.isApply);
    new_->setActive(marks.isNew);

    const std::string abilities =
        util::boostAbilityTexts(boostData.ItemType, boostData.openAbilityId, boostData.level,
                                global().EquipInfo.boostBonusTotalCount);
    detail_->object().setActive(!abilities.empty());
    abilities_->setText(abilities);
    tooltip_->setActive(marks.isShowDetail);
    detail_->clicked.set(
        [this, cbDetail] {
          tooltip_->setActive(!tooltip_->active());
          cbDetail(tooltip_->active());
        },
        this);
    if (boostData.endTime > 0)
      time_.until(boostData.endTime, text::timeLeft);  // the popup closes when a boost ends
    else
      time_.stop();
  }

 private:
  items::Part diceBg_{this, "icon/dice_bg"}, icon_{this, "icon/ITEM_ALLTYPE_ICON"}, lock_{this, "lock"},
      use_{this, "use"}, new_{this, "new"}, tooltip_{this, "btn_Detail/Tooltip"};
  Bound<widget::Label> title_{this, "title"}, label_{this, "label"}, level_{this, "level"},
      abilities_{this, "btn_Detail/Tooltip/Label"};
  Bound<widget::Button> detail_{this, "btn_Detail"};
  Countdown time_{this, "time"};
};
const TemplateClass<ITEM_lobby_popup_boost_list> row{"ITEM_lobby_popup_boost_list", "LOBBY_POPUP_BOOST_LIST"};

// --- all boosts

struct BoostInfo {
  const ITEM_BOOST* _info;
  bool isOwn;
};

class POPUP_lobby_popup_boost : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    btnBannerMall_->clicked.set(
        [this] { PopupManager::CloseAndShowPopupEx(&object(), {.popupType = PopupType::BANNER_MALL}); },
        this);
    SetInfo();
    boosts::newestSeen.set(newMarkId_);
    boosts::levelsSeen.set(boost::json::serialize(boost::json::value_from(applyMaxLevel_)));
    MissionLink::get().noticeAlways(Define::MISSION_LOG_TYPE::MLT_BOOST_POPUP_OPEN);
    start(CoUpdateBoostDataTime());
  }

 private:
  void SetBoostInfo(int32_t kind) {
    auto& list = listItemBoostMeta_[kind];
    for (const ITEM_BOOST* boost : boosts::offered(boosts::ConvertBoostTypeToItemType(kind))) {
      list.push_back({boost, util::IsOwnBoostItem(*boost)});
      if (list.back().isOwn) applyMaxLevel_[kind] = std::max(applyMaxLevel_[kind], boost->level);
    }
    std::ranges::stable_sort(list, {}, [](const BoostInfo& one) { return one._info->level; });
    const auto applied =
        std::ranges::find(list, applyMaxLevel_[kind], [](const BoostInfo& one) { return one._info->level; });
    curItemBoostIdx_[kind] = applied == list.end() ? 0 : size_t(applied - list.begin());
  }

  void SetInfo() {
    applyMaxLevel_.fill(-1);
    for (int32_t kind = 0; kind < boosts::MAX_TYPE; ++kind) {
      SetBoostInfo(kind);
      if (const auto& list = listItemBoostMeta_[kind]; !list.empty())
        newMarkId_ = std::max(newMarkId_, list[curItemBoostIdx_[kind]]._info->id);
    }
    size_t slot = 0;
    for (int32_t kind = 0; kind < boosts::MAX_TYPE; ++kind) {
      if (listItemBoostMeta_[kind].empty()) continue;
      goSlot_[slot]->setActive(true);
      left_[slot]->clicked.set([this, slot, kind] { step(slot, kind, -1); }, this);
      right_[slot]->clicked.set([this, slot, kind] { step(slot, kind, 1); }, this);
      step(slot, kind, 0);
      ++slot;
    }
    for (; slot < goSlot_.size(); ++slot) goSlot_[slot]->setActive(false);
  }

  void step(size_t slot, int32_t kind, int by) {
    const auto& list = listItemBoostMeta_[kind];
    size_t& index = curItemBoostIdx_[kind];
    index = size_t(std::clamp<int64_t>(int64_t(index) + by, 0, std::ssize(list) - 1));
    left_[slot]->object().setActive(index > 0);
    right_[slot]->object().setActive(index + 1 < list.size());
    const BoostInfo& shown = list[index];
    items::placed<ITEM_lobby_popup_boost_list>(*rows_[slot], "Prefab/LOBBY_POPUP_BOOST_LIST")
        .SetData(*shown._info,
                 {.isNew = shown._info->id == newMarkId_,
                  .isOwn = shown.isOwn,
                  .isApply = shown._info->level == applyMaxLevel_[kind],
                  .isShowDetail = isShowBoostDetail_},
                 [this](bool isShown) { isShowBoostDetail_ = isShown; });
  }

  // A boost that begins or ends changes what is offered, so the popup closes.
  engine::Routine CoUpdateBoostDataTime() {
    const int64_t change = boosts::nextChange();
    while (change != std::numeric_limits<int64_t>::max() && now() < change) co_await engine::seconds(1);
    PopupManager::ShowToastID("boost_end_alert_desc");
    Close();
  }

  BoundList<engine::Object> goSlot_{this, "grid/slot_{1..4}"},
      rows_{this, "grid/slot_{1..4}/LOBBY_POPUP_BOOST_LIST"};
  BoundList<widget::Button> left_{this, "grid/slot_{1..4}/btn_L"}, right_{this, "grid/slot_{1..4}/btn_R"};
  Bound<widget::Button> btnBannerMall_{this, "btn_bannermall"};

  std::array<std::vector<BoostInfo>, boosts::MAX_TYPE> listItemBoostMeta_;
  std::array<int32_t, boosts::MAX_TYPE> applyMaxLevel_{};
  std::array<size_t, boosts::MAX_TYPE> curItemBoostIdx_{};
  int32_t newMarkId_ = -1;
  bool isShowBoostDetail_ = false;
};
const Popup<POPUP_lobby_popup_boost> registered{"POPUP_lobby_popup_boost"};

}  // namespace
