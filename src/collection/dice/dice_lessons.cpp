// The phases of tutorials that only the dice screen knows.
#include "app/scene_flow.h"
#include "collection/dice/enchant_panel.h"
#include "collection/dice/gui_dice.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "items/owned/boosts.h"
#include "items/owned/inventory.h"
#include "net/messages/story.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/present_screen.h"

namespace {

// Null while another screen is present, which is why the callers test it before use.
GUIdice* screen() { return presentScreen<GUIdice>(); }

void act(const TutorialPhase& phase) {
  // Just the exact text "TRUE" turns scrolling on; other text turns it off.
  if (phase.type == TUTORIAL_PHASE_TYPE::SCROLL_ENABLE && screen())
    screen()->SetScrollEnable(phase._argList.text(0) == "TRUE");
}

// The table row of the replied index tells which tutorial was answered; others are ignored. The
// inventory is changed even if the dice screen is gone.
void received(const P_GC_USE_TUTORIAL& reply, std::string_view) {
  const TUTORIAL_INFO* row = tables().GetTutorial(reply.tutorialIndex);
  if (!row) return;
  if (row->configFileName == "tutorial_dice_gacha") {
    inventory().AddOrUpdateOtherItem(reply.userItemInfo_other);
    if (screen()) screen()->RefreshDice();
  } else if (row->configFileName == "tutorial_dice_buy") {
    const USER_ITEM_DICE& made = reply.userItemInfo_dice;
    // Without a valid seq no dice was made, and the dust record is left alone too.
    if (made.seq <= 0) return;
    inventory().AddDice(made);
    util::UpdateBoostData(Define::ITEM_TYPE::ITEM_TYPE_DICE, made.iteminfo_dice_ID, made.enchant_value);
    inventory().UpdateOtherItem(reply.userItemInfo_other);
    if (screen()) {
      // The inventory is up to date by now, so the list and the enchant panel both draw the new
      // dice.
      screen()->RefreshDice();
      screen()->_guiDiceEnchant().Refresh(GUIDiceEnchant::CREATED);
    }
  }
}

const SceneActs acts{SceneFlow::SCENE::SCENE_DICE, act, received};

}  // namespace
