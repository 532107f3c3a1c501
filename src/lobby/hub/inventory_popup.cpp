// The popup behind the lobby's bag, with the ways to all that the player owns.
#include "app/game_global.h"
#include "app/remembered.h"
#include "collection/books/collections.h"
#include "core/sound_manager.h"
#include "data/tables/data_manager.h"
#include "items/owned/mastery_manager.h"
#include "lobby/hub/hub_parts.h"
#include "lobby/hub/hub_rules.h"
#include "rules/level_locks.h"
#include "rules/mix_hot_time.h"
#include "text/string_manager.h"
#include "tuning/craft/complete_items.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_types.h"

using engine::Object;
using LIMIT = Define::CONTENT_LEVEL_LIMIT;

namespace {

// The rows of the table below supply the popup's buttons; the class itself sees only to the back
// button and the hot time of the skill cards. Both are set up once, when the popup is initialized.
class POPUP_lobby_popup_inventory : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "AnchorLeft/ani_pivot/btn_close");
    hub::bindButtons(LobbyPlace::inventory, object());
    hub::refreshButtons(LobbyPlace::inventory, object());
    RefreshSkillCard();
  }

 private:
  void RefreshSkillCard() {
    const std::optional<int64_t> end = mixHotTimeEnd();
    hotTime_->setActive(end.has_value());
    // Without a hot time the event object is hidden and neither the countdown nor the banner's tap
    // is set up.
    if (!end) return;
    const auto remaining = [](int64_t left) {
      return text::of("PROMOTION_REMAIN_TIME", strings().TimeToStr(left, false));
    };
    // When the countdown ends it hides the whole event object, and the banner inside goes with it,
    // so the offer can't be tapped after its time.
    hotTimeLeft_.until(*end, remaining, [this] { hotTime_->setActive(false); });
    hub::onTap(*banner_, [this] {
      // The bag closes before the move begins, so it doesn't lie over the scene that the move
      // leads to.
      Close();
      DirectMoveManager::Instance().StartMove(DirectMoveManager::COMMON,
                                              UIDefine::DIRECT_MOVE_TYPE::SKILLCARD_MIX_LIST);
    });
  }

  Bound<Object> hotTime_{this, "AnchorLeft/ani_pivot/menu_left/btn_skillcard/event"};
  Bound<Object> banner_{this, "AnchorLeft/ani_pivot/menu_left/btn_skillcard/event/banner"};
  Countdown hotTimeLeft_{this, "AnchorLeft/ani_pivot/menu_left/btn_skillcard/event/banner/lb_time"};
};
const Popup<POPUP_lobby_popup_inventory> registered{"POPUP_lobby_popup_inventory"};

void closeBag() {
  // Does nothing when the bag isn't open, so callers needn't ask first.
  if (POPUP_Base* bag = PopupManager::GetPopupRoot(PopupType::LOBBY_INVENTORY)) bag->Close();
}

// The bag stays open where the change of scene was refused.
void goTo(SceneKind scene, std::string_view voice = {}) {
  // An effect still playing is stopped, so that the voices of two quick taps don't overlap.
  if (!voice.empty()) {
    SoundManager::StopEffect();
    SoundManager::PlayEffect(voice);
  }
  global().ChangeScene(scene);
  // The scene asked for is compared with the one now coming next; a refusal leaves them different.
  if (global()._nextScene == scene) closeBag();
}

// Whether the content is closed to the player: its level is too high, which the player is told, or the table
// lacks it.
bool ProcessIsLevelLocked(int32_t content) {
  // A missing row is tested first, so that case closes the content without a message to the
  // player.
  return !tables().GetContentLevelLimitInfo(content) || refused(whyLevelIsTooLow(content));
}

// Mastery counts as open as soon as its table has at least one open entry; the lock, the taps and
// the pets all go by this.
bool isMasteryOpen() { return !tables().GetOpenMasteryTable(Define::MASTERY_TYPE::ALL).empty(); }
void dressMastery(Object& button) { hub::show(button, "level_lock", !isMasteryOpen()); }

// The caller brings the text for the closed case, as mastery and pets share the condition but not
// the message.
void goToWithMastery(SceneKind scene, std::string_view closedKey) {
  if (!isMasteryOpen()) return PopupManager::ShowToastID(closedKey);
  goTo(scene);
}

// Fragments alone don't mark the button: after a visit it stays unmarked until the visit is
// forgotten.
bool hasMasteryNews() {
  return !hub::wasVisited(hub::Content::MASTERY) && hasMasteryFragments(Define::MASTERY_TYPE::ALL);
}

void OnButton_btn_collect() {
  // With no collection running the toast is shown and the bag stays open.
  if (!collections().isAnyRunning()) return PopupManager::ShowToastID("ITEM_Collector_6");
  goTo(SCENE::SCENE_COLLECT);
}

void OnButton_btn_complete() {
  // The level comes first, so a player below it hears about the level and not about an empty list.
  // After that, a single item under the event tab is enough to enter; with none, the toast is
  // shown and the bag closes all the same.
  if (ProcessIsLevelLocked(LIMIT::LL_CRAFT)) return;
  if (completeItems().GetCompleteCount(CompleteTab::EVENT) > 0) return goTo(SCENE::SCENE_COMPLETE);
  PopupManager::ShowToastID("Craft_Nolist");
  closeBag();
}

// Each row joins a button, found by its path below the popup, to its behaviour: what a tap does,
// when it is marked, when something can be taken, and what else to draw on it. A path must match
// the popup's layout exactly. Fields left out keep their defaults, so a new button needs no more
// than a row with its path and its tap.
const LobbyButton buttons[] = {
    {LobbyPlace::inventory,
     "AnchorLeft/ani_pivot/menu_left/btn_character",
     {.open = [] { goTo(SCENE::SCENE_CHARACTER, "Voice_Lobby_CharacterTouch"); },
      .isMarked = marked(Mark::character),
      .canBeTaken = somethingToTake(Mark::character),
      .dress = [](Object& button) { hub::show(button, "alert", remembered::hasNewHiddenCard); }}},
    {LobbyPlace::inventory,
     "AnchorLeft/ani_pivot/menu_left/btn_dice",
     {.open = [] { goTo(SCENE::SCENE_DICE, "Voice_Lobby_DiceTouch"); },
      .isMarked = marked(Mark::dice),
      .canBeTaken = somethingToTake(Mark::dice)}},
    {LobbyPlace::inventory,
     "AnchorLeft/ani_pivot/menu_left/btn_skillcard",
     {.open = [] { goTo(SCENE::SCENE_SKILL, "Voice_Lobby_SkillCardTouch"); },
      .isMarked = marked(Mark::skillCard),
      .canBeTaken = somethingToTake(Mark::skillCard)}},
    {LobbyPlace::inventory,
     "AnchorLeft/ani_pivot/menu_left/btn_goods",
     {.open =
          [] {
            // The level is checked before the scene is asked for, so a locked tap leaves the bag
            // open with the reason shown.
            if (!ProcessIsLevelLocked(LIMIT::LL_GOODS)) goTo(SCENE::SCENE_GOODS);
          },
      .isMarked = [] { return !util::IsUserLevelLocked(SCENE::SCENE_GOODS) && isMarked(Mark::goods); },
      .dress = [](Object& button) { hub::showLevelLock(button, SCENE::SCENE_GOODS, LIMIT::LL_GOODS); }}},
    {LobbyPlace::inventory,
     "AnchorRight/ani_pivot/menu_right/btn_collect",
     {.open = OnButton_btn_collect, .isMarked = marked(Mark::collection)}},
    {LobbyPlace::inventory,
     "AnchorRight/ani_pivot/menu_right/btn_complete",
     {.open = OnButton_btn_complete,
      .isMarked = [] { return !hub::wasVisited(hub::Content::COMPLETE) && isMarked(Mark::crafting); },
      .canBeTaken = somethingToTake(Mark::crafting),
      .dress = [](Object& button) { hub::showLevelLock(button, SCENE::SCENE_COMPLETE, LIMIT::LL_CRAFT); }}},
    {LobbyPlace::inventory,
     "AnchorRight/ani_pivot/menu_right/btn_change",
     {.open =
          [] {
            // The bag closes only when the new popup really came up; otherwise the player would be
            // left with neither.
            if (PopupManager::ShowPopupEx({.popupType = PopupType::DROP_REWARD})) closeBag();
          }}},
    {LobbyPlace::inventory,
     "AnchorRight/ani_pivot/menu_right/btn_mastery",
     {.open = [] { goToWithMastery(SCENE::SCENE_MASTERY, "mastery_wait"); },
      .isMarked = hasMasteryNews,
      .canBeTaken = somethingToTake(Mark::mastery),
      .dress = dressMastery}},
    // The pets open together with mastery.
    {LobbyPlace::inventory,
     "AnchorRight/ani_pivot/menu_right/btn_pet",
     {.open = [] { goToWithMastery(SCENE::SCENE_PET, "Contents_Comming_soon"); },
      .isMarked = [] { return remembered::petShopVisited == 0 || isMarked(Mark::pet); },
      .canBeTaken = somethingToTake(Mark::pet)}},
};

}  // namespace
