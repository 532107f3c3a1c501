// The guide's missions by category, claimed one after another. A newcomer's categories open as chapters.
#include "core/mlog.h"
#include "core/sound_manager.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_mission.h"
#include "data/tables/data_manager.h"
#include "items/icons/alltype_icon.h"
#include "missions/duelist/duelist_guide.h"
#include "missions/duelist/guide_list.h"
#include "missions/duelist/guide_missions.h"
#include "net/messages/missions.h"
#include "rules/duelist_rules.h"
#include "text/mission_texts.h"
#include "text/string_manager.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_events.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using engine::Routine;
using Row = DUELIST_GUIDE_MISSION_INFO;

// Indexes categories, tabs_ and categoryTabs_, so all of them must keep this order. The
// static_assert below checks only that the count of categories agrees.
enum DUELIST_GUIDE_TAB_TYPES { Character, Dice, Goods, SkillCard, MAX };

constexpr auto& categories = util::guideCategories;
static_assert(categories.size() == MAX);
// An unknown category, -1 among them, falls back to the first tab, so that the popup opens on
// something.
int GetTabInfo(int32_t category) {
  const auto found = std::ranges::find(categories, category);
  return found == categories.end() ? Character : int(found - categories.begin());
}

// --- rows

class ITEM_duelist_guide_category_item : public engine::Component {
 public:
  void setOn(bool on) {
    on_->setActive(on);
    off_->setActive(!on);
  }
  void setNew(bool on) { new_->setActive(on); }

 private:
  Part on_{this, "on"}, off_{this, "off"}, new_{this, "new"};
};
const engine::ComponentClass<ITEM_duelist_guide_category_item> tab{"ITEM_duelist_guide_category_item"};

// One mission in the list. The same object may be filled again for another mission, so show() has
// to set whatever depends on the mission, both on and off.
class ITEM_duelist_guide_mission_item : public engine::Component {
 public:
  // Called for the enabled row alone, as OnItemClick() sends taps on the others to
  // clickedTooEarly. With isReward false, the tap asks for the way to where the mission is done.
  std::function<void(bool isReward, const Row& row)> clicked;
  std::function<void()> clickedTooEarly;

  void show(const Row& row, int index, bool isEnabled) {
    // Points into the mission tables, which have to keep the row for as long as this item can be
    // tapped.
    row_ = &row;
    enabled_ = isEnabled;
    const bool isTop = index % 2 == 0;
    up_->setActive(!isTop);
    down_->setActive(isTop);
    off_->setActive(!isEnabled);
    offUp_->setActive(!isTop);
    offDown_->setActive(isTop);

    auto& icon = ITEM_alltype_icon::at(*icon_);
    icon.Initialize(row.rewardInfo);
    icon.OffBtnView();
    icon.SetCountText(strings().GetCountStringFromItemType(row.rewardInfo.reward_ItemType,
                                                           row.rewardInfo.reward_iteminfo_value));
    const MissionInfo mission = ExtensionDefine::ToMissionInfo(row);
    description_->setText(MissionInfoHelper::Description(mission));
    const auto progress = missionManager().GetCompleteValue(mission);
    const USER_MISSION_INFO* record = util::guideRecord(row.missionId);
    // Has to run before setCompleted(): it switches the buttons by progress alone, and a claimed
    // mission is usually full. The other order would bring the reward button back.
    setProgress(record ? record->cval : 0, progress ? progress->max : row.arg1);
    const bool isClaimed = util::isClaimed(row);
    if (isClaimed) setCompleted();
    completed_->setActive(isClaimed);
    stamp_->setActive(isClaimed);
    showPictureButtons(row);
    for (const Part* button : {&reward_, &shortcut_})
      items::onTap(**button, *this, [this] { OnItemClick(); });
  }

  // Where the path's mark stands for this mission.
  engine::Vec3 Pivot() const { return (up_->active() ? up_ : down_)->worldPosition(); }

 private:
  void showPictureButtons(const Row& row) {
    const bool hasPages = !tables().GetDuelistGuideImageInfoList(row.missionId).empty();
    for (const auto& button : pictures_) {
      button->setActive(hasPages);
      items::onTap(*button, *this, [id = row.missionId] {
        PopupManager::ShowPopupEx({.popupType = PopupType::DUELIST_GUIDE_MISSION_IMAGE, .arg = id});
      });
    }
  }

  // The bar is either empty or full.
  void setProgress(int64_t value, int64_t max) {
    const int64_t target = row_->arg1 != 0 ? row_->arg1 : max;
    // A target of 0 is full at once, which also avoids dividing by zero. Otherwise whole multiples
    // count: 2 of 3 gives 0, 3 of 3 gives 1.
    const int64_t times = target > 0 ? value / target : 1;
    isFull_ = times >= 1;
    bar_->setValue(isFull_ ? 1 : 0);
    // The label's first text is the pattern. It is kept because setText() below overwrites it.
    if (format_.empty()) format_ = count_->text();
    // With arg1 100, max 1 and value 100, the label is given 1 and 1 instead of 100 and 1.
    count_->setText(text::format(format_, max < 2 ? times : value, max));
    const bool hasShortcut = row_->shortCut != -1;
    reward_->setActive(isFull_);
    rewardEffect_->setActive(isFull_);
    shortcut_->setActive(!isFull_ && hasShortcut);
    waiting_->setActive(!isFull_ && !hasShortcut);
  }
  void setCompleted() { items::hide(waiting_, shortcut_, reward_, rewardEffect_); }

  void OnItemClick() {
    if (!enabled_) return clickedTooEarly();
    clicked(isFull_ && !stamp_->active(), *row_);
  }

  static std::string at(const char* below) { return std::string("mission/mission_00/") + below; }
  const Row* row_ = nullptr;
  bool enabled_ = false, isFull_ = false;
  std::string format_;
  Part up_{this, at("bg/bg_up")}, down_{this, at("bg/bg_down")}, off_{this, at("mission_off")},
      offUp_{this, at("mission_off/bg_off/bg_up")}, offDown_{this, at("mission_off/bg_off/bg_down")};
  Part icon_{this, at("PI_ICON")}, stamp_{this, at("stamp")};
  Label description_{this, at("label_desc")}, count_{this, at("progress/label")};
  Bound<widget::ProgressBar> bar_{this, at("progress")};
  Part reward_{this, at("btn_all/btn_reward")}, rewardEffect_{this, at("FX_reward")},
      shortcut_{this, at("btn_all/btn_mission")}, waiting_{this, at("btn_all/btn_progress")},
      completed_{this, at("btn_all/btn_complete")};
  BoundList<engine::Object> pictures_{this, "mission/mission_00/btn_guide_{1..2}"};
};
const TemplateClass<ITEM_duelist_guide_mission_item> row{"ITEM_duelist_guide_mission_item",
                                                         "DUELIST_GUIDE_MISSION_ITEM"};

// --- the popup

class POPUP_duelist_guide_popup : public PopupWith<DuelistGuideArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { ClosePopup(); });
    InitComponent();
    progressbar_->setVisible(false);
    missionGroupId_ = arg().group;
    userType_ = arg().type;
    if (missionGroupId_ == -1 || userType_ == -1) return;
    enableCategoryTab_ = arg().category;
    closeAction_ = arg().closeAction;
    // Does not scroll, so that a change in the background leaves the player's place in the list
    // alone.
    listen(missionManager().changed, [this] { redraw(false); });
    // The list of paid phases may have changed, so the search for a due one runs again. In this
    // way several phases are paid one after another.
    on<P_GC_USER_MISSION_GUIDE_EXTRA_REWARD>(*this, [this](const P_GC_USER_MISSION_GUIDE_EXTRA_REWARD&) {
      redraw(true);
      claimPhase();
    });
    on<P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP>(*this, &POPUP_duelist_guide_popup::phaseRewarded);
    SelectTab(GetTabInfo(enableCategoryTab_));
    claimPhase();
  }

 protected:
  // Lets every tab open. The newcomer's popup overrides this and UpdateNewIcon() to hold later
  // chapters back.
  virtual void OnCategoryClick(int tab) { SelectTab(tab); }
  virtual void UpdateNewIcon() {
    for (int tab = 0; tab < MAX; ++tab) categoryTabs_[tab]->setNew(hasReward(categories[tab]));
  }

  void SelectTab(int tab) {
    // selectedTab_ starts at -1, so the first call gets through, while a tap on the open tab
    // changes nothing. It has to be set before MissionList(), which reads it.
    if (std::exchange(selectedTab_, tab) == tab) return;
    for (int i = 0; i < MAX; ++i) categoryTabs_[i]->setOn(i == tab);
    const auto missions = MissionList();
    gridMissions_->ResetPosition(int(missions.size()));
    if (missions.empty()) {
      progressbar_->setVisible(false);
      return UpdateNewIcon();
    }
    const float cell = gridMissions_->CellLength();
    // Two missions share a column. With cells of 300 and the offset of 150, five missions take 2 *
    // 300 + 300 = 900, and four take 2 * 300 + 150 = 750, as the path then ends with a shifted
    // one.
    progressbar_->Initialize(
        int(cell * float(missions.size() / 2) + (missions.size() % 2 ? cell : gridMissions_->Offset.x)));
    redraw(true);
  }

  bool hasReward(int32_t category) const {
    return std::ranges::any_of(tables().GetDuelistGuideMissions({userType_, missionGroupId_, category}),
                               util::isTakeable);
  }

  std::array<engine::Ref<ITEM_duelist_guide_category_item>, MAX> categoryTabs_;
  int32_t enableCategoryTab_ = -1;

 private:
  void InitComponent() {
    for (int tab = 0; tab < MAX; ++tab) {
      categoryTabs_[tab] = tabs_[tab]->getOrAdd<ITEM_duelist_guide_category_item>();
      categoryTabs_[tab]->setNew(false);
      items::onTap(*tabs_[tab], *this, [this, tab] { OnCategoryClick(tab); });
    }
    gridMissions_ = list_->getOrAdd<UIDuelistGuideMissionList>();
    gridMissions_->RowTemplate = *row_;
    gridMissions_->Initialize(
        [this](int index, engine::Object& row) { OnGridMissionItemActive(index, row); });
    progressbar_ = gauge_->getOrAdd<UIDuelistGuideProgressBar>();
  }

  std::span<const Row> MissionList() const {
    return selectedTab_ < 0
               ? std::span<const Row>()
               : tables().GetDuelistGuideMissions({userType_, missionGroupId_, categories[selectedTab_]});
  }

  // Brings list, gauge and dots up to date. The steps build on each other: the current index is
  // found first, the rows are filled by it, and the gauge then reads where the current row stands.
  void redraw(bool isMoveToLine) {
    const auto missions = MissionList();
    // Equals the number of missions once all are claimed. The scroll below is therefore capped at
    // the last one, and UpdateProgress() takes this value as the end of the path.
    missionEnableIndex_ = int(std::ranges::find_if_not(missions, util::isClaimed) - missions.begin());
    if (isMoveToLine && !missions.empty())
      gridMissions_->MoveToLineImmediately(std::min(missionEnableIndex_, int(missions.size()) - 1),
                                           UIGridReuse::CENTER);
    gridMissions_->Refresh();
    UpdateProgress();
    UpdateNewIcon();
  }

  void OnGridMissionItemActive(int index, engine::Object& object) {
    const auto missions = MissionList();
    if (index < 0 || index >= std::ssize(missions)) return;
    auto& item = object.getOrAdd<ITEM_duelist_guide_mission_item>();
    item.clicked = [this](bool isReward, const Row& row) {
      if (isReward)
        start(claim(row.missionId), "claim");
      else
        DirectMove(row);
    };
    // Looks the mission up at the tap, not now, so that the toast names the one that is current by
    // then.
    item.clickedTooEarly = [this] {
      const Row& first = MissionList()[missionEnableIndex_];
      PopupManager::ShowToastID("duelist_first",
                                {MissionInfoHelper::Description(ExtensionDefine::ToMissionInfo(first))});
    };
    // Enables the first unclaimed mission alone, so a met one further on still has to wait.
    item.show(missions[index], index, index == missionEnableIndex_);
  }

  void UpdateProgress() {
    const auto missions = MissionList();
    progressbar_->setVisible(!missions.empty());
    if (missions.empty()) return;
    if (missionEnableIndex_ >= std::ssize(missions))
      return progressbar_->UpdatePosition(progressbar_->ClearPosition());
    // There may be no object for the current row. The gauge then keeps its last position.
    if (const auto item = gridMissions_->GetItemByIndex<ITEM_duelist_guide_mission_item>(missionEnableIndex_))
      progressbar_->UpdatePosition(item->Pivot());
  }

  // Takes the id by value, as a reference to the row might not last until the coroutine resumes. A
  // claim that does not succeed ends here, without sound, toast or refresh.
  Routine claim(int64_t id) {
    if (!co_await NetworkProcess::claimMission({Define::USER_MISSION_TYPE::MT_GUIDE, id})) co_return;
    SoundManager::PlayEffect("FX_Upgrade_Success");
    PopupManager::ShowToastID("duelist_guide_get_reward_alert");
    // Comes before the question below, which is answered from what the guide has stored.
    duelistGuide().refresh();
    if (!duelistGuide().IsProgressGuideMission()) publish(EVENT_COMPLETED_GUIDE_MISSION());
    redraw(true);
    claimPhase();
  }

  // The mission that ends a phase pays a second time.
  static void claimPhase() {
    // Asks for one phase at a time, and for none if nothing is due. This runs on opening, after a
    // claim and when the list of paid phases comes in.
    if (const auto* row = util::duePhaseReward())
      NetworkProcess::Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD_REQ(Define::USER_MISSION_TYPE::MT_GUIDE,
                                                                  row->missionSeq);
  }

  void phaseRewarded(const P_GC_USER_MISSION_GUIDE_EXTRA_REWARD_REP& reply) {
    // Asks about the phases again, since duePhaseReward() goes by the list of those already paid.
    // It stands before the lookup, so that it also happens when the table has no row for this
    // reward.
    NetworkProcess::Send_CG_USER_MISSION_GUIDE_EXTRA_REWARD();
    const auto* row = data::firstWhere(tables()._lstMissionGuideExtraReward, [&](const auto& one) {
      return one.missionSeq == reply.rewardInfo.mission_seq;
    });
    if (!row) return;
    REWARD_ITEM_INFO reward;
    reward.reward_ItemType = row->rewardItemType;
    reward.reward_iteminfoID = row->rewardItemID;
    reward.reward_iteminfo_value = row->rewardItemValue;
    MissionManager::ShowRewardConfirmPopup(reward, row->missionSeq, true);
  }

  void DirectMove(const Row& row) {
    if (row.shortCut < 0) return;
    const auto* place = tables()._itemGetPlaceInfoMap.find(row.shortCut);
    if (!place) return MLog::LogCritical("Invalide ITEM_GET_PLACE_INFO key:" + std::to_string(row.shortCut));
    auto& moves = DirectMoveManager::Instance();
    if (row.shortCut > UIDefine::DIRECT_MOVE_TYPE::MAX)  // no Move, but the number of a place
      moves.StartMove(DirectMoveManager::GUIDE_SHORT_CUT, place->ID, "");
    else
      moves.StartMove(DirectMoveManager::GUIDE_SHORT_CUT, DirectMoveManager::Move(row.shortCut),
                      MissionInfoHelper::Description(ExtensionDefine::ToMissionInfo(row)), true);
  }

  void ClosePopup() {
    // Emptied before it is called, so that the action runs once at most, even if it leads back
    // here.
    if (const auto action = std::exchange(closeAction_, {})) action();
    Close();
  }

  std::array<Part, MAX> tabs_{Part{this, "bg/left/tap/tap_char"}, Part{this, "bg/left/tap/tap_dice"},
                              Part{this, "bg/left/tap/tap_goods"}, Part{this, "bg/left/tap/tap_skillcard"}};
  Part list_{this, "ScrollView/grid"}, gauge_{this, "ScrollView/gauge"}, row_{this, "row"};
  engine::Ref<UIDuelistGuideMissionList> gridMissions_;
  engine::Ref<UIDuelistGuideProgressBar> progressbar_;
  int32_t missionGroupId_ = -1, userType_ = -1;
  int selectedTab_ = -1, missionEnableIndex_ = 0;
  std::function<void()> closeAction_;
};
const Popup<POPUP_duelist_guide_popup> normal{"POPUP_duelist_guide_popup"};

// Adds chapters to the common popup: enableCategoryTab_ is the latest category that is open, and a
// tap beyond it is answered with a toast.
class POPUP_duelist_guide_popup_new : public POPUP_duelist_guide_popup {
  // Chapters open by their categories' numbers, so cards come before goods.
  void OnCategoryClick(int tab) override {
    // Compares category numbers, not tabs. Chapters that are done stay open, as their numbers are
    // lower.
    if (enableCategoryTab_ < categories[tab]) return PopupManager::ShowToastID("toast_duelist_chapter");
    SelectTab(tab);
  }
  void UpdateNewIcon() override {
    // Runs with each redraw(), so the claim that ends a chapter can open the next one while the
    // popup stays up. The max keeps chapters open when GetEnableCategory() returns -1.
    enableCategoryTab_ =
        std::max(enableCategoryTab_, duelistGuide().GetEnableCategory(Define::DUELIST_GUIDE_TYPES::NEWBIE));
    for (int tab = 0; tab < MAX; ++tab)
      categoryTabs_[tab]->setNew(categories[tab] == enableCategoryTab_ && hasReward(enableCategoryTab_));
  }
};
const Popup<POPUP_duelist_guide_popup_new> forNewbies{"POPUP_duelist_guide_popup_new"};

// --- pictures that explain a mission

class POPUP_duelist_guide_mission_image : public PopupWith<int64_t> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(); });
    items::onTap(*left_, *this, [this] { OnMovement(-1); });
    items::onTap(*right_, *this, [this] { OnMovement(1); });
    const int64_t mission = arg();
    for (const CONTENTS_IMAGE_GUIDE_INFO& page : tables().GetDuelistGuideImageInfoList(mission))
      pages_.push_back(&page);
    // Sorted by the pages' own index, so the order of the rows in the table does not matter.
    std::ranges::sort(pages_, {}, &CONTENTS_IMAGE_GUIDE_INFO::index);
    // Refresh() reads pages_[0], so a popup without pages has to close before it. The server is
    // not told of the opening then.
    if (pages_.empty()) return Close();
    Refresh(0);
    // Sent once per opening, however many pages are turned.
    NetworkProcess::Send_CG_NOTICE_USER_MISSION(Define::MISSION_LOG_TYPE::MLT_DUELIST_GUIDE_OPEN, mission, -1,
                                                -1);
  }

  // Stays within the pages: with three of them, a step right from page 2 gives 3, which is clamped
  // back to 2.
  void OnMovement(int movement) { Refresh(std::clamp(current_ + movement, 0, int(pages_.size()) - 1)); }

 private:
  void Refresh(int page) {
    current_ = page;
    // Each end hides its own button, so a single page shows neither.
    left_->setActive(page != 0);
    right_->setActive(page + 1 != int(pages_.size()));
    title_->setText(text::of(pages_[page]->title.view()));
    text_->setText(text::of(pages_[page]->desc.view()));
    picture_->setPath(pages_[page]->resource.view());
  }

  Label title_{this, "guide/label_title"}, text_{this, "guide/label_guide"};
  Bound<widget::Texture> picture_{this, "guide_img"};
  Part left_{this, "btn_left"}, right_{this, "btn_right"};
  std::vector<const CONTENTS_IMAGE_GUIDE_INFO*> pages_;
  int current_ = 0;
};
const Popup<POPUP_duelist_guide_mission_image> pictures{"POPUP_duelist_guide_mission_image"};

}  // namespace
