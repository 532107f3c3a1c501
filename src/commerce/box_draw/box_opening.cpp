// The scene in which the box is opened. The shop shows afterwards what has come out of it.
#include "app/game_global.h"
#include "commerce/shared/draw_state.h"
#include "core/sound_manager.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "ui/hud_switch.h"
#include "ui/kit.h"
#include "ui/scene_message_ex.h"

namespace {

// Plays one clip and leaves for the shop when it ends or when the player skips it. Both ways meet
// in OnSkip, where isLeaving_ lets the first one through and stops the other.
class GUIBoxGachaProduction : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    showHud()(false);
    items::onTap(*skipButton_, *this, [this] { OnSkip(); });
    // A tap shows or hides the skip button while skipping is allowed; before that it keeps the
    // button hidden.
    items::onTap(*touchArea_, *this, [this] { skipButton_->setActive(isTouch_ && !skipButton_->active()); });
    OnSkipButton(0);
    isLeaving_ = isAsking_ = false;
    start(PlayAnimation());
  }

  void Release() override {
    showHud()(true);
    isTouch_ = false;
    UIRootEx::Release();
  }

  bool OnBackKey() override {
    if (isAsking_) return false;  // the question handles the key itself
    if (isTouch_) start(OnClosePopup());
    return true;
  }

  // The value 1 allows skipping, and any other number forbids it and hides the button.
  void OnSkipButton(int isVisible) {  // an event of the clip
    isTouch_ = isVisible == 1;
    skipButton_->setActive(isTouch_);
  }

 private:
  engine::Routine PlayAnimation() {
    auto& clips = object().getOrAdd<engine::ClipPlayer>();
    clips.stop();
    co_await clips.run("ani_box_gacha");
    OnSkip();
  }

  // The clip runs on behind the question and may end first. A late yes then finds isLeaving_ set
  // and changes nothing.
  engine::Routine OnClosePopup() {
    isAsking_ = true;
    const bool skips = co_await confirm(text::of("box_gacha_skip"));
    isAsking_ = false;
    if (skips) OnSkip();
  }

  void OnSkip() {
    if (std::exchange(isLeaving_, true)) return;
    global().ChangeScene(SCENE::SCENE_SHOP, true, true, true);
  }

  items::Part skipButton_{this, "AnchorTopRight/btn_skip"}, touchArea_{this, "Anchor/TouchArea"};
  bool isTouch_ = false;  // the player may skip the animation
  bool isAsking_ = false, isLeaving_ = false;
};

// Keeps the flags of the draw state in step with the scene: production while it lasts, result once
// it is left.
class BoxGachaProductionSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    SceneMessageEx::Initialize();
    drawState().BoxGachaInfo.IsBoxGachaProduction = true;
    // Has to be read before the box's own music starts, or that music would be taken for the
    // earlier one.
    prevSoundInfo_ = SoundManager::GetSound(true).LastInfo();
    SoundManager::Play({.soundName = "Sound/BGM_box_gacha", .isBGM = true, .isFadeOut = true});
  }

  void Release() override {
    SceneMessageEx::Release();
    // Empty when Initialize has not run or an earlier Release has already put the music back. The
    // exchange below empties it, so the flags and the music are set once for each visit.
    if (!prevSoundInfo_) return;
    drawState().BoxGachaInfo.IsBoxGachaProduction = false;
    drawState().BoxGachaInfo.IsBoxGachaResult = true;
    const SoundInfo before = *std::exchange(prevSoundInfo_, {});
    if (before.soundName.empty())
      SoundManager::StopBGM();  // whoever has turned the music off had none
    else
      SoundManager::Play(before);
  }

 private:
  std::optional<SoundInfo> prevSoundInfo_;
};

const TemplateClass<GUIBoxGachaProduction> screen{
    "GUIBoxGachaProduction", "BOX_GACHA_UI_ROOT", {{"OnSkipButton", &GUIBoxGachaProduction::OnSkipButton}}};
const Scene<BoxGachaProductionSceneMessage> scene{SCENE::SCENE_BOX_GACHA_PRODUCTION,
                                                  "GUIBoxGachaProduction",
                                                  "Prefab/BOX_GACHA_UI_ROOT",
                                                  {.madeAnew = true}};

}  // namespace
