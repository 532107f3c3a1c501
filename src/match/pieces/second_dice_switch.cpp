/*
 * Shows one of three buttons beside the roll button, or none, and answers their taps. Show() picks
 * the button from the state of the turn and keeps that state, since the offer and the toast read
 * it later. Going back to the main dice is requested at once; taking the second dice is requested
 * at once where it is free and goes through a popup where it costs something.
 */
#include "match/pieces/second_dice_switch.h"

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/diamonds.h"
#include "engine/until.h"
#include "items/owned/item_lists.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/popups/dice_use_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_turn.h"
#include "rules/play_type_helper.h"

namespace {

const TemplateClass<SecondDiceSwitch> registered{"SecondDiceSwitch", "INGAME_BTN_ROLL"};

enum DiceSlot : int32_t { mainDice, secondDice, secondDiceWithoutDiamonds };
constexpr int32_t paidByBoost = -2;  // a state of the second dice
constexpr float toastTime = 2;

bool costsSomething(int32_t playType) {
  return PlayTypeHelper::IsPlayTypeGrade(playType) || PlayTypeHelper::IsGuildMatch(playType) ||
         IsTournamentMatch();
}

}  // namespace

void SecondDiceSwitch::Init(const ingame_main& main) {
  main_ = main;
  goBtnDis_->clicked.set([this] { OnButton_btn_disable(); }, this);
  goBtnMain_->clicked.set([] { NetworkProcess::Send_CG_CHANGE_DICE(mainDice); }, this);
  goBtnSecond_->clicked.set([this] { OnButton_btn_change_second(); }, this);
  main.onArrival<P_GC_THROW_DICE>(*this, [this](const P_GC_THROW_DICE& thrown) { countPayment(thrown); });
}

// The throw takes diamonds or a ticket, and what is left decides how the next one can be paid.
void SecondDiceSwitch::countPayment(const P_GC_THROW_DICE& thrown) const {
  // Stays null for a throw of somebody else, whose payment does not touch this player's wallet.
  // The comparison of the dice IDs then leaves out throws with the main dice.
  const Player* thrower = main_->IsLocalPlayer(thrown.playerID) ? main_->GetPlayer(thrown.playerID) : nullptr;
  if (!thrower || thrower->EquipInfo().secondDice.iteminfo_dice_ID != thrown.throwDiceId) return;
  if (!main_->server().isOnline() || !costsSomething(global().RoomInfo.playType)) return;
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  NetworkProcess::recountOtherItems();
}

void SecondDiceSwitch::Show(bool ownsSecondDice, int32_t enableState, bool isSecond) {
  secondDiceEnableState_ = enableState;
  // At most one button is active: state 2 shows the disabled one, while -1 or -2 shows the way
  // back if the second dice is in hand and the way to it if not. A tutorial shows none.
  const bool isThere = ownsSecondDice && !gameState<StoryMatch>().isTutorial;
  goBtnDis_->object().setActive(isThere && enableState >= 0);
  goBtnMain_->object().setActive(isThere && enableState < 0 && isSecond);
  goBtnSecond_->object().setActive(isThere && enableState < 0 && !isSecond);
}

void SecondDiceSwitch::OnButton_btn_change_second() {
  if (!costsSomething(global().RoomInfo.playType)) {
    NetworkProcess::Send_CG_CHANGE_DICE(secondDice);
    return;
  }
  restart(offerSecondDice(), "offerSecondDice");
}

// The servers may still be counting the tickets, and who has one must not pay diamonds.
engine::Routine SecondDiceSwitch::offerSecondDice() {
  co_await engine::until(NetworkProcess::areOtherItemsCounted, 3);
  if (!goBtnSecond_->object().activeInHierarchy()) co_return;  // thrown meanwhile
  using Mode = popup_dice_use::PopupType;
  Mode mode = Mode::USE_SECOND_DICE;
  if (popup_dice_use::Tickets() > 0) mode = Mode::USE_SECOND_DICE_BY_TICKET;
  // Comes after the ticket check so that it wins over it: with two tickets and state -2 the boost
  // is used and the request carries slot 2, as it would for a ticket. Slot 1 is left for diamonds.
  if (secondDiceEnableState_ == paidByBoost) mode = Mode::USE_SECOND_DICE_BY_BOOST;
  const DiceSlot slot = mode == Mode::USE_SECOND_DICE ? secondDice : secondDiceWithoutDiamonds;
  if (auto* popup = ingame_popup_manager::of(*main_).Show<popup_dice_use>(INGAME_POPUP_TYPE::DICE_USE))
    popup->Show(mode, [slot] { NetworkProcess::Send_CG_CHANGE_DICE(slot); });
}

void SecondDiceSwitch::OnButton_btn_disable() {
  const double now = engine::World::current().time.now;
  if (now < quietUntil_) return;
  // Taps are ignored for as long as the toast stands: one at 10 seconds keeps the button quiet
  // until 12.
  quietUntil_ = now + toastTime;
  // Too few diamonds is told before the reason of the turn. With enough of them, state 2 leads to
  // the text "cannot_use_second_dice_2".
  const bool isTooDear = diamondsIn(global().WalletInfo) < popup_dice_use::Price();
  MatchToasts::of(*main_).ShowCommonToastPopup(
      "hidden_dice_cant_use_name",
      isTooDear ? "hidden_cannot_use_desc_1"
                : "cannot_use_second_dice_" + std::to_string(secondDiceEnableState_),
      toastTime);
}
