// What can be played alone: a match against the computer with any loadout, the challenge, the stories.
#include "app/content_records.h"
#include "app/game_global.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "rules/content_rules.h"
#include "ui/kit.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_types.h"

namespace {

// Each button sits at a fixed path below the popup. A tap swaps this popup for another, opens the
// guide on top or leaves for another scene through leaveFor.
class POPUP_common_popup_single_mode_select : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    testMode_->clicked.set([this] { OnButton_btn_testMode(); }, this);
    guide_->clicked.set([this] { OnButton_btn_testModeGuide(); }, this);
    challenge_->clicked.set([this] { OnButton_btn_mainStory(); }, this);
    stories_->clicked.set([this] { OnButton_btn_subStory(); }, this);
    // The opening level comes from the tables and counts as reached: if it is 10, level 10 shows
    // the mark and level 9 hides it. This sets the mark alone; whether a tap is let through is up
    // to util::CanTrialMode.
    const int32_t opensAt = tables().GetUiDefineValue(UIDefine::LIMIT_CHALLENGE_MODE_PLAY_LEVEL);
    challengeIsOpen_->setActive(global().GetMyLevel() >= opensAt);
  }

 private:
  void OnButton_btn_testMode() {
    PopupManager::CloseAndShowPopupEx(&object(), {.popupType = PopupType::POPUP_TEST_SETTING});
  }
  void OnButton_btn_testModeGuide() {
    open({.popupType = PopupType::MAP_POPUP_GUIDE,
          .arg = MapGuideArg{._guideType = MapGuideArg::LAB, ._mapID = -1}});
  }
  void OnButton_btn_mainStory() {
    // A refused tap returns before leaveFor, so the popup stays open.
    if (!util::CanTrialMode()) return PopupManager::ShowToastID("toy_popup_nothing");
    leaveFor(GameGlobal::SCENE::SCENE_CHALLENGE);
  }
  void OnButton_btn_subStory() {
    // The phase is stored before the scene change is asked for, so that it is in place when the
    // story scene starts.
    storymodeInfo().selectedMainPhase = tables().GetLastStoryMainPhase();
    leaveFor(GameGlobal::SCENE::SCENE_STORYMODE_SUB);
  }
  void leaveFor(SceneKind scene) {
    // A scene change waits while a popup is open, so this one closes first.
    Close();
    global().ChangeScene(scene, false, true);
  }

  Bound<widget::Button> testMode_{this, "Anchor/select/grid/test_mode/btn"};
  Bound<widget::Button> guide_{this, "Anchor/select/grid/test_mode/btn/btn_guide"};
  Bound<widget::Button> challenge_{this, "Anchor/select/grid/main_story/btn"};
  Bound<widget::Button> stories_{this, "Anchor/select/grid/event_story/btn"};
  Bound<engine::Object> challengeIsOpen_{this, "Anchor/select/grid/main_story/btn/story_open"};
};
const Popup<POPUP_common_popup_single_mode_select> registered{"POPUP_common_popup_single_mode_select"};

}  // namespace
