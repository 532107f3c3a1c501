// The controller of the dice screen: it leads each reply to the panel that shows it.
#include "app/scene_flow.h"
#include "collection/dice/enchant_panel.h"
#include "collection/dice/equip_panel.h"
#include "collection/dice/gui_dice.h"
#include "collection/dice/hole_panel.h"
#include "collection/dice/list_panel.h"
#include "collection/dice/sell_panel.h"
#include "collection/shared/collection_scene.h"
#include "engine/log.h"
#include "items/owned/temp_save_model.h"
#include "net/messages/dice.h"
#include "net/messages/gacha.h"
#include "net/messages/mastery.h"
#include "net/messages/owned_items.h"
#include "net/messages/powder_mall.h"
#include "net/messages/shop.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"

namespace {

// Connects the replies to the panels and decides how the screen begins. The inventory is changed
// elsewhere, so the handlers here just redraw, open popups and show toasts.
class DiceSceneMessage : public CollectionScene {
 public:
  void Initialize() override;

 private:
  GUIdice* guiDice();
  template <class Reply>
  void shown(void (*show)(GUIdice&, const Reply&));
  void listen();
  bool beginTutorials();
  engine::Routine ShowPopup();

  int64_t fragmentsGained_ = 0;  // by the enchantment that is being answered
};
const Scene<DiceSceneMessage> scene{
    SCENE::SCENE_DICE, "GUIdice", "Prefab/DICE_UI_ROOT_NEW", {.tutorials = true}};

// The info popup may be what the player equipped from, so it is closed before the panel and the
// list are drawn with the new dice.
void equipped(GUIdice& screen, const P_GC_EQUIP_USER_ITEM_DICE&) {
  PopupManager::ShowToastID("s_dice_change");
  if (POPUP_Base* info = PopupManager::GetPopupRoot(PopupType::DICE_POPUP_INFO)) info->Accept();
  screen._guiDiceEquip().Refresh();
  screen.RefreshDice();
  screen.ProcessHiddenDiceTutorial();
}

// Null, with a log entry, when the current root is not the dice screen. Callers must test the
// result.
GUIdice* DiceSceneMessage::guiDice() {
  auto* screen = dynamic_cast<GUIdice*>(_CurrentRoot.get());
  if (!screen) engine::logError("guiDice == null");
  return screen;
}

// Registers a function for one kind of reply. The screen is looked up when the reply arrives
// rather than kept, so a reply without a dice screen is dropped. As show is a plain function
// pointer, lambdas passed here can't capture anything.
template <class Reply>
void DiceSceneMessage::shown(void (*show)(GUIdice&, const Reply&)) {
  on<Reply>(*this, [this, show](const Reply& reply) {
    if (GUIdice* screen = guiDice()) show(*screen, reply);
  });
}

void DiceSceneMessage::listen() {
  // The kind of reply is deduced from the function's signature; the lambdas below have to name it,
  // because it can't be deduced from a lambda.
  shown(equipped);
  shown<P_GC_BUY_ITEM_DICE>(
      [](GUIdice& screen, const auto&) { screen._guiDiceEnchant().Refresh(GUIDiceEnchant::CREATED); });
  // Enchanting needs two handlers. This one runs before the reply is stored, while the old number
  // of fragments is still there to compare with; the next one shows the gain once the inventory is
  // new.
  onBeforeStores<P_GC_ENCHANT_DICE>(*this, [this](const P_GC_ENCHANT_DICE& reply) {
    fragmentsGained_ = gainedWith(reply.userItemMasteryInfo);
  });
  on<P_GC_ENCHANT_DICE>(*this, [this](const P_GC_ENCHANT_DICE&) {
    if (GUIdice* screen = guiDice()) screen->_guiDiceEnchant().Refresh(GUIDiceEnchant::ENCHANTED);
    if (fragmentsGained_ > 0)
      PopupManager::ShowToastQueue("", text::of("mastery_dicecarve_alert_result", fragmentsGained_), 2);
  });
  shown<P_GC_DICE_REWARD_LEVEL>([](GUIdice& screen, const auto& reply) {
    // The grade display is renewed first, so it is already right behind the popup that opens next.
    screen._guiDiceRight().RefreshDiceGrade();
    screen.open({.popupType = PopupType::DICE_POPUP_LEVEL_REWARD, .arg = reply.rewardItem});
  });
  shown<P_GC_DICE_HOLE_PUNCHING>(
      [](GUIdice& screen, const auto& reply) { screen._guiDiceHole().ShowResult_Workmanship(reply.dice); });
  shown<P_GC_DICE_HOLE_UPDATE>(
      [](GUIdice& screen, const auto& reply) { screen._guiDiceHole().ShowResult_Hole(reply.dice); });
  shown<P_GC_MASTERY_DICE_DUST_EXCHANGE>(
      [](GUIdice& screen, const auto&) { screen._guiDiceSell().OnDiceDustExchangeFinish(); });
  // Dust can come from a draw, a purchase or the powder mall, and these three replies end in the
  // same refresh.
  shown<P_GC_BUY_GACHA_MALL_OTHER>([](GUIdice& screen, const auto&) { screen.showNewDust(); });
  shown<P_GC_BUY_ITEM_OTHER>([](GUIdice& screen, const auto&) { screen.showNewDust(); });
  shown<P_GC_BUY_ITEM_POWDER_MALL>([](GUIdice& screen, const auto&) { screen.showNewDust(); });
}

// Starts the tutorial of the dust draw if the guide's mission names it; when that is done already, the one of
// making a dice. Answers whether the second one runs now.
bool DiceSceneMessage::beginTutorials() {
  // The order of the tests matters. If the first tutorial starts, the negation ends the expression
  // with false and the second is not tried; if it doesn't start, the second gets its turn.
  return isNamedByGuideMission("tutorial_dice_gacha") && !ProcessTutorial("tutorial_dice_gacha") &&
         ProcessTutorial("tutorial_dice_buy");
}

void DiceSceneMessage::Initialize() {
  // The handlers are in place before anything below can lead to a reply.
  listen();
  CollectionScene::Initialize();
  GUIdice* const screen = guiDice();
  if (!screen) return;
  // The widgets are bound before GUIInitialize() and before a tutorial or Entry() can touch them.
  screen->GUIBind();
  screen->GUIInitialize();
  // While the tutorial of making a dice runs, the usual entry is skipped. The tutorial of the draw
  // answers false here, and so the entry goes on.
  if (beginTutorials()) return;
  // A shortcut into the screen enters at once; otherwise the entry waits in ShowPopup().
  if (DirectMoveManager::Instance().HasWork()) return Entry();
  restart(ShowPopup(), "ShowPopup");
}

// Holds the entry back until the wait for popups is over.
engine::Routine DiceSceneMessage::ShowPopup() {
  co_await util::CoWaitPopup();
  Entry();
}

}  // namespace
