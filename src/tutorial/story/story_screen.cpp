// Where a stage of the story is chosen. The main story is one list of stages; of the side stories each is a
// row, and its stages are buttons on the card.
#include "app/content_records.h"
#include "app/game_global.h"
#include "app/story_flow.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "match/quests/match_quests.h"
#include "rules/level_locks.h"
#include "text/map_picture.h"
#include "text/string_manager.h"
#include "tutorial/story/storymode_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"
#include "ui/tabs.h"
#include "widgets/grid.h"
#include "widgets/texture.h"

using engine::Routine;

namespace {

GG_STORYMODE_INFO& story() { return storymodeInfo(); }
bool isMainLayout() { return story().selectedMainPhase <= mainStory; }

int32_t levelLimitOf(const STORYMODE_INFO& stage) {
  const bool isLimited = stage.id == tables().GetUiDefineValue(UIDefine::STORYMODE_LEVEL_LIMIT_ID);
  return isLimited ? tables().GetUiDefineValue(UIDefine::STORYMODE_LEVEL_LIMIT) : 0;
}
bool isFirstMatch(const STORYMODE_INFO& stage) { return stage.id == 0; }  // it teaches the game
bool isBelowLimit(const STORYMODE_INFO& stage) { return global().GetMyLevel() < levelLimitOf(stage); }

// --- the lists

struct StageRow {
  const STORYMODE_INFO* stage;
  bool isLocked;
};

struct ITEM_story_list : ListRow<StageRow> {
  void Show(const StageRow& row) override {
    const std::string title = text::of(row.stage->title.view());
    const std::string line = isFirstMatch(*row.stage) ? text::of("story_tutorial", title)
                                                      : text::of("story_Num", row.stage->subPhase, title);
    for (const auto* label : {&inSelect_, &inComplete_, &inLock_}) (*label)->setText(line);
    select(false);
  }
  void select(bool on) {
    const bool isLocked = item().isLocked;
    select_->setActive(on);
    selectLock_->setActive(isLocked);
    complete_->setActive(!on && !isLocked);
    lock_->setActive(!on && isLocked);
  }

 private:
  Bound<engine::Object> select_{this, "select"}, selectLock_{this, "select/lock"},
      complete_{this, "complete"}, lock_{this, "lock"};
  Bound<widget::Label> inSelect_{this, "select/lb_title"}, inComplete_{this, "complete/lb_title"},
      inLock_{this, "lock/lb_title"};
};
const TemplateClass<ITEM_story_list> stageRow{"ITEM_story_list", "STORY_LIST"};

// A side story, by its first stage.
struct ITEM_story_sub_list : ListRow<const STORYMODE_INFO*> {
  void Show(const Item& stage) override {
    map_ = tables().GetMapBaseInfo(stage->mapID);
    guide_->object().setActive(map_);
    picture_->object().setActive(map_);
    lock_->setActive(!map_);
    clear_->setActive(false);
    select(false);
    if (!map_) return;
    for (const auto* label : {&name_, &selectedName_}) (*label)->setText(strings().GetStringMap(map_->id));
    picture_->setPath(mapPicture(*map_));
    guide_->clicked.set(
        [this] {
          PopupManager::ShowPopupEx({.popupType = PopupType::MAP_POPUP_GUIDE,
                                     .arg = MapGuideArg{._guideType = MapGuideArg::MAP, ._mapID = map_->id}});
        },
        this);
  }
  void select(bool on) {
    select_->setActive(map_ && on);
    normal_->setActive(map_ && !on);
  }

 private:
  const MAP_BASE_INFO* map_ = nullptr;
  Bound<engine::Object> select_{this, "select"}, clear_{this, "clear"}, lock_{this, "lock"},
      normal_{this, "normal"};
  Bound<widget::Button> guide_{this, "btn_guide"};
  Bound<widget::Label> name_{this, "normal/lb_name"}, selectedName_{this, "select/lb_name"};
  Bound<widget::Texture> picture_{this, "tx_map"};
};
const TemplateClass<ITEM_story_sub_list> sideRow{"ITEM_story_sub_list", "STORY_SUB_LIST"};

// --- the card of a stage

struct StoryCard : engine::Component {
  using Object = Bound<engine::Object>;
  using Label = Bound<widget::Label>;

  Bound<widget::Texture> _texImg{this, "tex_stoy"};
  Object _number{this, "number"}, _goLock{this, "lock"}, _goRewardComplete{this, "reward/complete"},
      _itemReward{this, "reward/PI_item"}, _goLevelLimit{this, "btn_start/lock"},
      numbers_{this, "list_number"};
  Label _lblNumber{this, "number/lb_number"}, _lblTitle{this, "lb_title"}, _lblMapName{this, "lb_mapname"},
      _lblRewardCount{this, "reward/lb_reward"}, _lblLevelLimit{this, "btn_start/lock/lb_level"};
  BoundList<widget::Label> _lblQuest{this, "mission/lb_mission_0{1..3}"};
  Bound<widget::Button> _goBtnStart{this, "btn_start"}, _goBtnReplay{this, "btn_replay"};
  BoundList<widget::Button> _subPhaseBtn{this, "list_number/btn_{1..5}"};

  void SetStorySet(const STORYMODE_INFO& stage, bool isFirst) {
    show(stage);
    _number->setActive(true);
    numbers_->setActive(false);
    _goLevelLimit->setActive(false);
    _lblNumber->setText(text::format("{0:D2}", stage.subPhase));
    _lblMapName->setText("");
    if (isFirst) _lblQuest[0]->setText(GetQuestString(STORYMODE_QUEST_TYPE::BANKRUPT, 1, -1));
  }

  // Shows the stage after `subPhase`, or the last one if there is none, and selects it.
  void SetSubStorySet(int32_t mainPhase, int32_t subPhase) {
    const auto stages = tables().GetStoryModeInfoList(mainPhase);
    if (stages.empty()) return;
    const int32_t shown = std::min(subPhase + 1, stages.back()->subPhase);
    const STORYMODE_INFO* stage = tables().GetStoryModeInfo(mainPhase, shown);
    if (!stage) return;
    show(*stage);
    _number->setActive(false);
    numbers_->setActive(true);
    _lblMapName->setText(strings().GetStringMap(stage->mapID));
    _goLevelLimit->setActive(isBelowLimit(*stage));
    _lblLevelLimit->setText(text::of("s_storyMode_level_label", levelLimitOf(*stage)));
    story().selectedSubPhase = shown;
    SetSubStoryBtn(stages, shown);
  }

 private:
  void show(const STORYMODE_INFO& stage) {
    _texImg->setPath(stage.image.view());
    _lblTitle->setText(text::of(stage.title.view()));
    for (size_t i = 0; i < _lblQuest.size(); ++i) {
      const STORYMODE_QUEST_ITEM_INFO& quest = stage.questItemInfo[i];
      const bool isSet = !isFirstMatch(stage) && quest.id > 0;
      _lblQuest[i]->setText(isSet ? GetQuestString(quest.id, quest.value, -1) : "");
    }
    const bool isCompleted = StorymodeManager::IsCompleted(stage.mainPhase, stage.subPhase);
    _goRewardComplete->setActive(isCompleted);
    _goBtnReplay->object().setActive(isCompleted);
    _goLock->setActive(StorymodeManager::IsLocked(stage.mainPhase, stage.subPhase));
    _lblRewardCount->setText(strings().GetItemCountString(stage.rewardItemInfo, false));
    ITEM_alltype_icon::at(*_itemReward).Initialize(stage.rewardItemInfo);
  }

  void SetSubStoryBtn(std::span<const STORYMODE_INFO* const> stages, int32_t shown) {
    for (size_t i = 0; i < _subPhaseBtn.size(); ++i) {
      engine::Object& button = _subPhaseBtn[i]->object();
      button.setActive(i < stages.size());
      if (i >= stages.size()) continue;
      const bool isLocked = StorymodeManager::IsLocked(stages[i]->mainPhase, stages[i]->subPhase);
      const bool isShown = stages[i]->subPhase == shown;
      for (const auto& [look, on] : {std::pair{"select", !isLocked && isShown},
                                     std::pair{"normal", !isLocked && !isShown}, std::pair{"lock", isLocked}})
        if (const auto part = button.find(look)) part->setActive(on);
    }
    if (const auto grid = numbers_->get<widget::Grid>()) grid->reposition();
  }
};
const engine::ComponentClass<StoryCard> card{"StoryCard"};

// --- the screen

class GUIstorymode : public UIRootEx {
 public:
  void Initialize() override;

 private:
  void MakeList();
  void Refresh();
  void showOn(StoryCard& card, int index) const;
  int GetListIndexBySubPhase(int32_t subPhase) const;
  const STORYMODE_INFO* chosen() const;
  void choose(int index);
  Routine flip(int from, int to);
  Routine Co_DirectionUnlock();
  void OnButton_btn_start();
  void OnButton_btn_replay();
  void play(const STORYMODE_INFO& stage, bool isReplay);

  std::vector<const STORYMODE_INFO*> lstInfo_;  // the main story's stages, or the first of each side story
  int selectedIndex_ = 0;

  Bound<engine::Object> contents_{this, "Anchor/story_contents"};
  Bound<StoryCard> storySetCur_{this, "Anchor/story_contents/PI_CUR"},
      storySetUp_{this, "Anchor/story_contents/PI_UP"}, storySetDown_{this, "Anchor/story_contents/PI_DOWN"};
  Rows<ITEM_story_list> stages_{this, "AnchorRight/story_list/ScrollView", "Prefab/STORY_LIST"};
  Rows<ITEM_story_sub_list> sideStories_{this, "AnchorRight/story_list/SideScrollView",
                                         "Prefab/STORY_SUB_LIST"};
  Bound<engine::Object> stageList_{this, "AnchorRight/story_list/ScrollView"},
      sideList_{this, "AnchorRight/story_list/SideScrollView"};
  Bound<widget::Label> mllListCount_{this, "AnchorRight/story_list/lb_num"};
  Bound<engine::Object> mainTab_{this, "AnchorRight/story_list/tab_main"},
      sideTab_{this, "AnchorRight/story_list/tab_side"};
};
const TemplateClass<GUIstorymode> screen{"GUIstorymode", "STORY_SUB_UI_ROOT"};

void GUIstorymode::Initialize() {
  UIRootEx::Initialize();
  InitBack([] {
    global().ClearPrevScene();
    global().ChangeScene(sceneOrLobby(SCENE::SCENE_CHANNEL));
  });
  storySetCur_->_goBtnStart->clicked.set([this] { OnButton_btn_start(); }, this);
  storySetCur_->_goBtnReplay->clicked.set([this] { OnButton_btn_replay(); }, this);
  for (size_t i = 0; i < storySetCur_->_subPhaseBtn.size(); ++i)
    storySetCur_->_subPhaseBtn[i]->clicked.set(
        [this, before = static_cast<int32_t>(i)] {
          const int32_t mainPhase = story().selectedMainPhase;
          if (StorymodeManager::completedOf(mainPhase) >= before)
            storySetCur_->SetSubStorySet(mainPhase, before);
        },
        this);
  stages_.tapped = [this](const StageRow& row) { choose(GetListIndexBySubPhase(row.stage->subPhase)); };
  stages_.decorate = [this](ITEM_story_list& row) { row.select(row.index() == selectedIndex_); };
  sideStories_.tapped = [this](const STORYMODE_INFO* first) {
    if (tables().GetMapBaseInfo(first->mapID))
      choose(static_cast<int>(std::ranges::find(lstInfo_, first) - lstInfo_.begin()));
  };
  sideStories_.decorate = [this](ITEM_story_sub_list& row) { row.select(row.index() == selectedIndex_); };

  const auto toTab = [this](engine::Object* tab, bool isMain) {
    TabButton(tab).SetOn(isMain == isMainLayout());
    TabButton().Init(
        tab,
        [isMain] {
          if (isMain == isMainLayout()) return;
          story().selectedMainPhase = isMain ? mainStory : tables().GetLastStoryMainPhase();
          global().ChangeScene(storySceneOf(story().selectedMainPhase));
        },
        this);
  };
  toTab(mainTab_.get(), true);
  toTab(sideTab_.get(), false);

  MakeList();
  storySetCur_->object().setActive(true);
  storySetUp_->object().setActive(false);
  storySetDown_->object().setActive(false);
  if (isMainLayout() && story().unlockDirectionStorymodeKey.mainPhase == mainStory) {
    start(Co_DirectionUnlock());
    return;
  }
  Refresh();
  if (isMainLayout()) stages_.scrollTo(selectedIndex_);
}

void GUIstorymode::MakeList() {
  const bool isMain = isMainLayout();
  if (isMain) {
    story().selectedMainPhase = mainStory;
    lstInfo_ = tables().GetStoryModeInfoList(mainStory);
    // The chapter that comes next, also after a loss in it.
    const auto next = std::ranges::find_if_not(lstInfo_, [](const STORYMODE_INFO* stage) {
      return StorymodeManager::IsCompleted(stage->mainPhase, stage->subPhase);
    });
    const auto last = std::max(std::ssize(lstInfo_) - 1, std::ptrdiff_t{0});
    selectedIndex_ = static_cast<int>(std::min(next - lstInfo_.begin(), last));
  } else {
    lstInfo_.clear();
    for (const STORYMODE_INFO& stage : tables()._storymodeInfoMap)
      if (stage.mainPhase > mainStory && stage.subPhase == 1) lstInfo_.push_back(&stage);
    std::ranges::reverse(lstInfo_);  // the newest first
    const auto selected = std::ranges::find(lstInfo_, story().selectedMainPhase, &STORYMODE_INFO::mainPhase);
    selectedIndex_ = selected == lstInfo_.end() ? 0 : static_cast<int>(selected - lstInfo_.begin());
  }
  stageList_->setActive(isMain);
  sideList_->setActive(!isMain);
  mllListCount_->object().setActive(isMain);
  if (!isMain) sideStories_.set(lstInfo_);
}

int GUIstorymode::GetListIndexBySubPhase(int32_t subPhase) const {
  const auto found = std::ranges::find(lstInfo_, subPhase, &STORYMODE_INFO::subPhase);
  return found == lstInfo_.end() ? 0 : static_cast<int>(found - lstInfo_.begin());
}

void GUIstorymode::showOn(StoryCard& card, int index) const {
  if (index < 0 || index >= std::ssize(lstInfo_)) return;
  const STORYMODE_INFO& stage = *lstInfo_[index];
  if (isMainLayout())
    card.SetStorySet(stage, index == 0);
  else
    card.SetSubStorySet(stage.mainPhase, StorymodeManager::completedOf(stage.mainPhase));
}

void GUIstorymode::Refresh() {
  showOn(*storySetCur_, selectedIndex_);
  if (!isMainLayout()) return sideStories_.refresh();
  const auto count = static_cast<int32_t>(lstInfo_.size());
  mllListCount_->setText(
      text::of("story_count", std::min(StorymodeManager::completedOf(mainStory) + 1, count), count));
  // What comes after the stage just cleared is opened before the player's eyes.
  const STORYMODE_KEY& cleared = story().unlockDirectionStorymodeKey;
  const int32_t justCleared = cleared.mainPhase == mainStory ? cleared.subPhase : 0;
  std::vector<StageRow> rows;
  for (const STORYMODE_INFO* stage : lstInfo_)
    rows.push_back({stage, StorymodeManager::IsLocked(mainStory, stage->subPhase) ||
                               (justCleared >= 1 && stage->subPhase > justCleared)});
  stages_.update(std::move(rows));
}

// --- choosing

void GUIstorymode::choose(int index) {
  const int before = selectedIndex_;
  if (index == before) return;
  selectedIndex_ = index;
  if (isMainLayout()) {
    stages_.refresh();
  } else {
    story().selectedMainPhase = lstInfo_[index]->mainPhase;
    sideStories_.refresh();
  }
  start(flip(before, index));
}

// One card leaves and the next comes in, for each row between the two.
Routine GUIstorymode::flip(int from, int to) {
  const bool isDown = to < from;
  const std::string clip = isDown ? "story_contens_down" : "story_contens_up";
  StoryCard& leaving = isDown ? *storySetDown_ : *storySetUp_;
  StoryCard& coming = isDown ? *storySetUp_ : *storySetDown_;
  const InputHold hold;
  storySetCur_->object().setActive(false);
  leaving.object().setActive(true);
  coming.object().setActive(true);
  const auto clips = contents_->get<engine::ClipPlayer>();
  if (const auto state = clips ? clips->state(clip) : nullptr)
    state->speed = std::abs(to - from) > 1 ? 2.2f : 1;
  const int step = isDown ? -1 : 1;
  for (int i = from; i != to; i += step) {
    showOn(leaving, i);
    showOn(coming, i + step);
    if (i == from) co_await util::WaitAnimation(clips, clip + "_in");
    co_await util::WaitAnimation(clips, clip);
  }
  co_await util::WaitAnimation(clips, clip + "_out");
  storySetCur_->object().setActive(true);
  leaving.object().setActive(false);
  coming.object().setActive(false);
  Refresh();
}

// Moves from the stage just cleared to the one that it opens.
Routine GUIstorymode::Co_DirectionUnlock() {
  const InputHold hold;
  selectedIndex_ = GetListIndexBySubPhase(story().unlockDirectionStorymodeKey.subPhase);
  Refresh();
  stages_.scrollTo(selectedIndex_);
  co_await engine::seconds(1);
  selectedIndex_ = std::min(selectedIndex_ + 1, static_cast<int>(lstInfo_.size()) - 1);
  story().unlockDirectionStorymodeKey = {-1, 0};
  Refresh();
  stages_.scrollTo(selectedIndex_, UIGridReuse::CENTER, true);
  storySetCur_->_goRewardComplete->setActive(false);
  storySetCur_->_goBtnReplay->object().setActive(false);
  storySetCur_->_goLock->setActive(true);
  co_await util::WaitAnimation(&storySetCur_->object(), "story_set_unlock");
  Refresh();
}

// --- playing

const STORYMODE_INFO* GUIstorymode::chosen() const {
  if (!isMainLayout()) return tables().GetStoryModeInfo(story().selectedMainPhase, story().selectedSubPhase);
  return selectedIndex_ < std::ssize(lstInfo_) ? lstInfo_[selectedIndex_] : nullptr;
}

void GUIstorymode::OnButton_btn_start() {
  engine::log(text::format("[SUBSTORY] mainPhase:{0} subPhase:{1} selectIndex:{2} ",
                           story().selectedMainPhase, story().selectedSubPhase, selectedIndex_));
  const STORYMODE_INFO* stage = chosen();
  if (!stage || StorymodeManager::IsLocked(stage->mainPhase, stage->subPhase)) return;
  if (!isMainLayout() && isBelowLimit(*stage))
    return PopupManager::ShowToastID("s_storyMode_level", {levelLimitOf(*stage)});
  play(*stage, false);
}

void GUIstorymode::OnButton_btn_replay() {
  const STORYMODE_INFO* stage = chosen();
  if (stage && StorymodeManager::IsCompleted(stage->mainPhase, stage->subPhase)) play(*stage, true);
}

void GUIstorymode::play(const STORYMODE_INFO& stage, bool isReplay) {
  unlessOwnMatchIsNear(*this, [main = stage.mainPhase, sub = stage.subPhase, isReplay] {
    StorymodeManager::Instance().Start(main, sub, isReplay);
  });
}

// --- its scenes

// The player may come from a match of the story.
struct StorySubmodeSceneMessage : SceneMessageEx {
  void Initialize() override {
    StorymodeManager::Instance().Clear();
    SceneMessageEx::Initialize();
  }
};
const Scene<StorySubmodeSceneMessage> sideStories{
    SCENE::SCENE_STORYMODE_SUB, "GUIstorymode", "Prefab/STORY_SUB_UI_ROOT", {.entry = true}};

struct StorymodeSceneMessage : StorySubmodeSceneMessage {
  void Initialize() override {
    story().selectedMainPhase = mainStory;
    StorySubmodeSceneMessage::Initialize();
  }
};
const Scene<StorymodeSceneMessage> main{
    SCENE::SCENE_STORYMODE, "GUIstorymode", "Prefab/STORY_SUB_UI_ROOT", {.entry = true}};

}  // namespace
