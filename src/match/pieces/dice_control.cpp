/*
 * Leads the dice of a turn from the roll button to the number on the screen. ChangeTurn readies
 * the buttons when a turn is given, and OnGetTurn starts the clock; a press, or the clock when it
 * runs out, throws the dice. ThrowDice then hides the button, hands the roll to the dice manager,
 * shows and calls out the sum and plays the effects that depend on it. Of the three roll buttons,
 * current_ is the one in use. Init must run before Listen, since it sets the stage and makes the
 * dice manager.
 */
#include "match/pieces/dice_control.h"

#include "core/player_options.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "engine/assets.h"
#include "engine/device.h"
#include "engine/world.h"
#include "match/aiming/card_use.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/leaving.h"
#include "match/core/match_holds.h"
#include "match/core/turn_clock.h"
#include "match/core/turn_dice.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_manager.h"
#include "match/pieces/roll_button.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/board_sounds.h"
#include "ui/find.h"
#include "widgets/label.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Type = UIMessageRollBTN::BTN_TYPE;
using Phase = ingame_main::TURN_PHASE;

namespace {

const engine::ComponentClass<dice_control> registered{"dice_control"};

constexpr int32_t highestCalled = 24;  // no voice says more

void say(const std::string& voice, float wait) {
  SoundManager::Play({.soundName = voiceCalling(voice), .waitSecond = wait});
}

}  // namespace

void dice_control::Init(MatchStage& stage) {
  stage_ = stage;
  diceManager_ = object().add<DiceManager>();
  const ingame_main& main = stage.main();
  // Must come before the message is applied: ChangeTurn compares the new player with
  // _currentTurnUserId, which still has to name the one before. The throw and the buff are handled
  // afterwards, when the match already holds their results.
  main.before<P_GC_GIVE_TURN>(*this, &dice_control::ChangeTurn);
  main.after<P_GC_THROW_DICE>(*this, &dice_control::ThrowDice);
  main.after<P_GC_ADD_BUFF_TO_CHAR>(*this, &dice_control::ChangeBuff);
  // Once the dice are rolling there is nothing left to wait for, and a clock that ran on could
  // throw again.
  main.CurTurnPhase.stream().listen(*this, [this](int32_t phase) {
    if (phase == Phase::DICE_PHASE) StopProcessLimitTime();
  });
  main.IsAutoPlay.stream().listen(*this, [this](bool) { AutoThrowCount = 0; });
  main.after<P_GC_AUTO_PLAY>(*this, [this](const P_GC_AUTO_PLAY& p) {
    if (stage_->main().IsLocalPlayer(p.playerID)) AutoThrowCount = 0;
  });
  main.at<OverForPlayer>(*this, [this](OverForPlayer) { ButtonEnable(false); });
  main.at<DiceRecounted>(*this, [this](DiceRecounted) { ChangeDiceCount(); });
  main.showState.listen(*this, &dice_control::showState);
  // A stage without a screen still gets the listeners above, but no buttons. This is why the
  // buttons and parts are checked before use throughout.
  if (!stage._uiRoot) return;

  rollBtn_ = loadButton(main._mapBaseInfo->rollBtnPrefabPath.str());
  secondRollBtn_ = loadButton("INGAME_BTN_ROLL_SECOND");
  microRollBtn_ = loadButton("INGAME_BTN_ROLL_MICRO");
  if (secondRollBtn_) secondRollBtn_->SetSecondDiceInfo(true);
  myTurnAlert_ = stage._uiRoot->findDeep("INGAME_UI_EFFECT_MYTURN");
  diceNumRoot_ = stage._uiRoot->findDeep("INGAME_DICE_NUM");
  for (const auto& hidden : {myTurnAlert_, diceNumRoot_})
    if (hidden) hidden->setActive(false);
  if (const auto clips = diceNumRoot_ ? diceNumRoot_->get<engine::ClipPlayer>() : nullptr)
    for (const auto& state : clips->states()) state->speed *= DiceManager::ADDITIONAL_DICE_SPEED();
  const auto point = stage._uiRoot->findDeep("Roll_btn_point");
  successControlAni_ = point ? point->get<engine::ClipPlayer>() : nullptr;
  current_ = rollBtn_;
}

// Gives an empty reference if the template cannot be made; the callers keep that and go on without
// this button.
Ref<UIMessageRollBTN> dice_control::loadButton(const std::string& path) const {
  const auto bottom = stage_->_uiRoot->find("AnchorBottom");
  const auto made = engine::assets::instantiate("Prefab/" + path, bottom.get());
  if (!made) return {};
  auto& button = made->getOrAdd<UIMessageRollBTN>();
  button.Init(*stage_);
  return button;
}

void dice_control::Listen(const Player& player) {
  diceManager_->SetupDice(*stage_, player);
  player.msgGetTurn.listen(*this, &dice_control::OnGetTurn);
  player.msgLostTurn.listen(*this, [this](const Player&) { StopProcessLimitTime(); });
  player.msgPauseTurn.listen(*this, &dice_control::OnPauseTurn);
}

bool dice_control::DoubleDiceAtPrevTurn() const { return stage_->main().DiceDoubleCount > 0; }
const TurnDice& dice_control::turnDice() const { return stage_->main().state<TurnDice>(); }

void dice_control::AllHideDice() {
  for (const auto& player : stage_->main()._players)
    diceManager_->HideDice(stage_->GetHUDIndex(player->PlayerID()));
}

// --- turns

void dice_control::ChangeTurn(const P_GC_GIVE_TURN& turn) {
  const ingame_main& main = stage_->main();
  const bool isNew = main._currentTurnUserId != turn.toId;  // the first turn is given twice
  if (isNew && main.IsLocalPlayer(turn.toId) && UseMyTurnDirection)
    announceTurn(main.ExpectPlayer(turn.toId));
  CurrentDiceCount = turn.diceNum;
  if (const Player* player = main.GetPlayer(turn.toId))
    prepareButtons(*player, turn.diceId, turn.enableSecondDice, turn.activeMicroDiceCtrl);
}

void dice_control::prepareButtons(const Player& player, int32_t diceId, int32_t enableSecondDice,
                                  int32_t activeDiceControl) {
  const int32_t secondId = player.EquipInfo().secondDice.iteminfo_dice_ID;
  for (const auto& button : {rollBtn_, secondRollBtn_, microRollBtn_}) {
    if (!button) continue;
    // The plain button gets -1 whatever the turn brings; the other two get the value of the turn.
    button->MicroDice = button == rollBtn_ ? -1 : activeDiceControl;
    button->OwnsSecondDice = secondId > 0;
    button->EnableChangeButton(enableSecondDice);
    // All buttons are hidden here, for turns of others too. ShowButtonForCount brings back the
    // right one when it is time.
    button->VisibleUIRollBTN(false, GetBtnType());
  }
  if (!stage_->main().IsLocalPlayer(player.PlayerID())) return;
  // The last rule wins. With a second dice of ID 7, diceId 7 and enableSecondDice -1 the second
  // button is chosen, even if activeDiceControl is 1. For a player who is not local current_ stays
  // as it was.
  current_ = activeDiceControl >= 1 ? microRollBtn_ : rollBtn_;
  if (enableSecondDice < 0 && secondId > 0 && diceId == secondId) current_ = secondRollBtn_;
}

// A turn that is under way goes on where it is.
void dice_control::showState() {
  const ingame_main& main = stage_->main();
  const Player* player = main.GetPlayer(main._currentTurnUserId);
  if (!player || !main.IsOwnerTurn() || main._isGameEnd) return;
  const TurnDice& dice = turnDice();
  CurrentDiceCount = dice.count;
  prepareButtons(*player, dice.diceId, player->EnableSecondDice, player->MicroCtrlValue);
  // The throw is already under way, so neither clock nor button is needed.
  if (main.CurTurnPhase.get() == Phase::DICE_PHASE) return;
  // The clock starts with the full limit; the time already spent is not taken off.
  start(ProcessLimitTime(), "ProcessLimitTime");
  isPausedTurn_ = main._isPausedTurn;
  if (!isPausedTurn_ && !main.IsAutoPlay) ShowButtonForCount();
}

// Those who share a device are called by name.
void dice_control::announceTurn(const Player& player) {
  if (!myTurnAlert_) return;
  if (const auto label = util::GetComponent<widget::Label>(*myTurnAlert_, "main/label"))
    label->setText(stage_->main().LocalPlayerCount() > 1
                       ? strings().Format("match_turn_of", {player.NickName()})
                       : strings().GetString("match_your_turn"));
  start(util::DelayDeactiveByAnimation(myTurnAlert_, "ingame_my_turn"), "announceTurn");
}

void dice_control::OnGetTurn(const Player& player) {
  const int64_t id = player.PlayerID();
  // Everybody sees this alert, whoever has the turn; what follows is for players on this device.
  if (const auto alerts = stage_->GetCharAlert(id); alerts && DoubleDiceAtPrevTurn())
    alerts->OnShowAlert("INGAME_STATUS_ALERT_DICE_DOUBLE", 2.0f);
  if (!stage_->main().IsLocalPlayer(id)) return;
  if (isHeldByChoice()) ButtonLock(true);
  // Who let the time pass last turn may be looking elsewhere.
  if (AutoThrowCount == 1 && options::vibration) engine::device::vibrate();
  // Without this an older clock would count beside the new one, and both could throw.
  StopProcessLimitTime();
  start(ProcessLimitTime(), "ProcessLimitTime");
}

// The button is that of who has the turn, whomever the message names. While the server plays it stays hidden,
// but is made ready: the player may take over before the next message.
void dice_control::OnPauseTurn(const Player& player, bool bIs) {
  // Set before anything else: the clock reads it at each step, and ButtonLock further down does
  // nothing as long as it is true.
  isPausedTurn_ = bIs;
  const ingame_main& main = stage_->main();
  const int32_t phase = main.CurTurnPhase.get();
  if (bIs || !main.IsOwnerTurn() || phase == Phase::DICE_PHASE) return;
  const Player* const mover = main.GetPlayer(main._currentTurnUserId);
  CheckDiceType((mover ? *mover : player).MicroCtrlValue, main._currentTurnUserId);
  if (phase == Phase::BEFORE_SKILL_PHASE && !IsActive()) ShowButtonForCount();
  if (!isHeldByChoice()) ButtonLock(false);
}

// Whether an open card or a panel of the map's theme keeps the dice from being thrown.
bool dice_control::isHeldByChoice() const {
  const ingame_main& main = stage_->main();
  return SkillCardHud::of(main)->holdsRoll() || main.notes<MatchHolds>().isMapPanelOpen;
}

// When the time has run out the dice are thrown for the player, and after the second time in a row the server
// plays for them.
Routine dice_control::ProcessLimitTime() {
  const ingame_main& main = stage_->main();
  // No limit means no clock, and the dice wait for the player.
  const int32_t limit = turnSeconds(main);
  if (limit == 0) co_return;
  // A limit of 20 starts at 20.5 and lasts for about 205 steps.
  float left = static_cast<float>(limit) + 0.5f;
  constexpr float step = 0.1f;
  // Once the server has answered a card, it gives the turn back, unless the card has taken the throw's place.
  const auto isCardPlayed = [&main] {
    return main.CurTurnPhase.get() == Phase::SKILL_PHASE && !main.notes<CardInUse>().card;
  };
  // Time that has run out does not end the wait while a played card is still being settled.
  while (left >= 0 || isCardPlayed()) {
    co_await engine::seconds(step);
    // A pause or a held clock stretches the time instead of using it up, since only the counting
    // stops and not the loop.
    if (!isPausedTurn_ && !isClockHeld(main)) left -= step;
  }
  // The player may have thrown, or the game ended, during the last step.
  if (main.CurTurnPhase.get() == Phase::DICE_PHASE || main._isGameEnd) co_return;
  ++AutoThrowCount;
  // The first time the count is 1 and the button throws. The second time it is 2, and an online
  // server takes over; offline the button throws again. A change of IsAutoPlay sets the count back
  // to 0.
  if (AutoThrowCount == 2 && main.server().isOnline()) {
    main.OnAutoPlay(true);
  } else if (current_) {
    current_->ThrowDice(true);
  }
}

// --- roll buttons

int32_t dice_control::GetBtnType() const { return turnDice().isFairyTurn ? Type::SINGLE : Type::DOUBLE; }

// Three dice give TRIPLE, and one dice depends on the block under the player: FORTUNE on a good
// one, MISERY on a bad one, otherwise SINGLE. Without a player or a block it is SINGLE, too. Every
// other count is DOUBLE.
int32_t dice_control::typeForCount() const {
  if (CurrentDiceCount.get() == 3) return Type::TRIPLE;
  if (CurrentDiceCount.get() != 1) return Type::DOUBLE;
  const ingame_main& main = stage_->main();
  const Player* player = main.GetPlayer(main._currentTurnUserId);
  const BoardBlock* block = player ? main.GetBlock(player->CurrentBlockId()) : nullptr;
  if (block && main.IsGoodBlock(block->BlockType())) return Type::FORTUNE;
  return block && main.IsBadBlock(block->BlockType()) ? Type::MISERY : Type::SINGLE;
}

void dice_control::OnDiceButton(float gaugeValue, bool isForce) {
  stage_->main().OnDiceButton(gaugeValue, isForce);
  // Hidden at once, without waiting for the answer, so that the same button cannot be pressed
  // twice.
  ButtonEnable(false);
}

void dice_control::ButtonLock(bool isLock, bool isForMapItem) {
  // Holds for locking and unlocking alike: IsRollBtnLock and the buttons keep their last state
  // while the turn is paused or a card is played.
  if (isPausedTurn_ || stage_->main().CurTurnPhase.get() == Phase::SKILL_PHASE) return;
  IsRollBtnLock = isLock;
  for (const auto& button : {rollBtn_, secondRollBtn_, microRollBtn_})
    if (button) button->Lock(isLock, isForMapItem ? "cannot_roll_dice_using_item" : "s1808");
}

void dice_control::SetLockBtnText(bool isActive) const {
  for (const auto& button : {rollBtn_, microRollBtn_})
    if (button) button->ShowLockText(isActive);
}

void dice_control::ButtonEnable(bool enable) {
  if (current_) current_->VisibleUIRollBTN(enable, GetBtnType());
}

void dice_control::ChangeDiceCount() {
  if (!stage_->main().IsOwnerTurn()) return;
  const int32_t count = turnDice().count;
  // A count of 0 or 4 is logged, and the old count and button stay.
  if (count < 1 || count > 3) return engine::logError("ERROR: undefined dice count");
  CurrentDiceCount = count;
  if (current_) current_->VisibleUIRollBTN_Type(typeForCount());
}

void dice_control::ShowButtonForCount() {
  // ButtonEnable shows the button with the type from GetBtnType, which knows only SINGLE and
  // DOUBLE. The type for the count and the block must be set after it, or it would be overwritten.
  ButtonEnable(true);
  if (current_) current_->VisibleUIRollBTN_Type(typeForCount());
}

void showSecondDiceSign(const MatchStage& stage, bool on) {
  const std::string name = "INGAME_EFFECT_SECOND_DICE";
  // Asked for only when the sign is to be seen; switching it off does not create one.
  if (on) childFrom(*stage._uiPopupPanel, name, "Prefab/" + name);
  showPart(stage._uiPopupPanel, name, on);
}

void dice_control::ChangeBuff(const P_GC_ADD_BUFF_TO_CHAR& p) {
  const ingame_main& main = stage_->main();
  const Player* player = p.targetPlayerID == main._currentTurnUserId && main.IsOwnerTurn()
                             ? main.GetPlayer(p.targetPlayerID)
                             : nullptr;
  // Not for a buff that is somebody else's, or has not come yet.
  if (player && player->GetBuffInfo().buffType == p.buffType) followBuff(player->EnableSecondDice);
}

void dice_control::followBuff(int32_t enableSecondDice) {
  // While no button is visible there is nothing to switch; prepareButtons sets the values when the
  // next turn is given.
  if (!IsActive()) return;
  // From 0 upwards the main dice comes back and the sign of the second one goes. With -1 only the
  // change button is brought up to date.
  if (enableSecondDice >= 0) {
    ChangeMainDice();
    showSecondDiceSign(*stage_, false);
  }
  ChangeSecondDiceButton();
}

void dice_control::use(const Ref<UIMessageRollBTN>& button, int32_t secondDiceState) {
  // The others go first, so that two buttons are not visible together. They are hidden whether or
  // not they were in use.
  for (const auto& other : {rollBtn_, secondRollBtn_, microRollBtn_})
    if (other && other != button) other->VisibleUIRollBTN(false, Type::DOUBLE);
  current_ = button;
  // current_ may be empty from here on; ButtonEnable and the clock then skip the button.
  if (!button) return;
  button->VisibleUIRollBTN(true, typeForCount());
  button->EnableChangeButton(secondDiceState);
}

const Ref<UIMessageRollBTN>& dice_control::mainButton() const {
  // Goes by the viewer and not by the player whose turn it is. Without such a player the plain
  // button is used.
  const Player* player = stage_->main().GetPlayer(stage_->main().ViewerID());
  return player && player->MicroCtrlValue >= 1 ? microRollBtn_ : rollBtn_;
}

int32_t dice_control::secondDiceState() const {
  const Player* player = stage_->main().GetPlayer(stage_->main().ViewerID());
  return player ? player->EnableSecondDice : -1;
}

void dice_control::ChangeMainDice() { use(mainButton(), secondDiceState()); }

void dice_control::ChangeSecondDice() { use(secondRollBtn_, -1); }

void dice_control::ChangeSecondDiceButton() const {
  if (mainButton()) mainButton()->EnableChangeButton(secondDiceState());
}

void dice_control::CheckDiceType(int32_t microCtrlValue, int64_t playerId) {
  for (const auto& button : {secondRollBtn_, microRollBtn_})
    if (button) button->MicroDice = microCtrlValue;
  // From 1 upwards the buttons stay as they are, and so they do when the turn is not that of a
  // local player.
  if (microCtrlValue >= 1 || !stage_->main().IsLocalPlayer(playerId)) return;
  // With a value of 0 the micro button no longer applies, so a turn that still has it goes back to
  // the main one. A second dice in use stays, but is shown afresh with its type and change button.
  if (current_ == microRollBtn_) ChangeMainDice();
  if (current_ == secondRollBtn_) ChangeSecondDice();
}

bool dice_control::IsActive() const { return current_ && current_->IsActive(); }

// --- a throw

Routine dice_control::ThrowDice(P_GC_THROW_DICE p) {
  const ingame_main& main = stage_->main();
  // The gauge answers only to a throw made by hand on the owner's turn.
  if (main.IsOwnerTurn() && !main.IsAutoPlay && successControlAni_)
    successControlAni_->play(p.successControl ? "ingame_rollbtn_point_control"
                                              : "ingame_rollbtn_point_random");

  const Player& player = main.ExpectPlayer(p.playerID);
  const BUFF_INFO buff = player.GetBuffInfo();  // the throw may use it up
  ButtonEnable(false);
  diceManager_->ThrowDice(player, stage_->GetHUDIndex(p.playerID), p.throwDiceId,
                          {p.dice1, p.dice2, p.dice3});
  // Waits for both clips of the number, so the effects below begin only after the sum has been
  // seen. They follow one another, as each is awaited.
  co_await VisibleDiceNumAlert(p);

  const auto effects = stage_->GetCharEffect(p.playerID);
  if (effects && buff.buffType == BUFF_TYPE::BFT_INCREASE_TOLL_BY_DICE_NUM)
    co_await effects->StartBuffEffect("eff_skill_PowerUp_2");
  if (buff.buffType == BUFF_TYPE::BFT_LONG_JUMP)
    co_await stage_->_particleEffectRoot->get<buffEffect_control>()->StartBuffEffect(
        buff.value <= p.dice1 + p.dice2 ? "eff_skill_longjump2" : "eff_skill_longjump3");

  tellOfEscape(player);
}

// Tells a prisoner whether the throw has opened the prison, as a double does.
void dice_control::tellOfEscape(const Player& thrower) const {
  const auto alerts = stage_->GetCharAlert(thrower.PlayerID());
  if (!alerts) return;
  // Taken off for every thrower; the result below is told only to those with turns in prison left.
  alerts->Off("INGAME_STATUS_ALERT_JAILBREAK_TRY");
  if (thrower.PrisonRemainedCount() < 1) return;
  alerts->OnShowAlert(DoubleDiceAtPrevTurn() ? "INGAME_STATUS_ALERT_JAILBREAK_SUCCEEDED"
                                             : "INGAME_STATUS_ALERT_JAILBREAK_FAILED",
                      2.0f);
}

namespace {

// The order decides, as several cases can hold at once: 3 and 3 with a jump of 2 is "dice_plus"
// and not "dice_double". Two different dice, such as 2 and 5, have no caption. The result points
// to literals, so it may outlive the message.
std::string_view captionOf(const P_GC_THROW_DICE& p) {
  if (p.jump > 0) return "dice_plus";
  if (p.jump < 0) return "dice_minus";
  if (p.successControl) return "dice_controller";
  if (p.dice1 == 0) return {};
  if (p.dice2 != 0 && p.dice3 != 0) return "dice_triple";
  if (p.dice2 == 0 && p.dice3 == 0) return "dice_single";
  return isDouble(p) ? "dice_double" : std::string_view();
}

void callOut(std::string_view caption, int32_t total, int32_t doublesInARow) {
  if (caption == "dice_triple") say("Triple", 2.5f);
  if (caption == "dice_single") say("Single", 2.5f);
  // The number waits 2 seconds and the words 2.5, so the number is due first although it is asked
  // for later. A total of 25 is not spoken. The second double in a row asks for "Double_2".
  if (total <= highestCalled) say(std::to_string(total), 2);
  if (doublesInARow > 0) say("Double_" + std::to_string(doublesInARow), 2.5f);
}

}  // namespace

Routine dice_control::VisibleDiceNumAlert(P_GC_THROW_DICE p) {
  // A backward jump can exceed the dice: 1 and 2 with a jump of -5 would be -2 and is shown as 0.
  const int32_t total = std::max(0, p.dice1 + p.dice2 + p.dice3 + p.jump);
  const std::string_view caption = captionOf(p);
  // Comes before the check for the drawing, so the sum is called out even where there is nothing
  // to show it on.
  callOut(caption, total, stage_->main().DiceDoubleCount);
  if (!diceNumRoot_) co_return;

  const bool controlled = p.successControl;
  // The drawing holds both designs, a plain one and one for a controlled throw. Each throw sets
  // both, since the one before may have used the other.
  for (const char* part : {"img_frame_nomal", "text_nuber_nomal"}) showPart(diceNumRoot_, part, !controlled);
  for (const char* part :
       {"img_controller_wing_R", "img_controller_wing_L", "img_frame_controller", "text_nuber_controller"})
    showPart(diceNumRoot_, part, controlled);
  const auto number = diceNumRoot_->findDeep(controlled ? "text_nuber_controller" : "text_nuber_nomal");
  if (const auto label = number ? number->get<widget::Label>() : nullptr)
    label->setText(std::to_string(total));

  // The same list is shown now and hidden at the end. The caption changes from throw to throw, and
  // one left visible would appear together with the next.
  const std::array<std::string_view, 3> parts{caption, controlled ? "eff_num_controller" : "eff_num_normal",
                                              "dice_number_frame"};
  for (const std::string_view part : parts) showPart(diceNumRoot_, part, true);
  // Must be active before the clips are awaited, and stays so through both, in and out.
  diceNumRoot_->setActive(true);
  co_await util::WaitAnimation(diceNumRoot_, "ingame_dice_num_in");
  co_await util::WaitAnimation(diceNumRoot_, "ingame_dice_num_out");
  for (const std::string_view part : parts) showPart(diceNumRoot_, part, false);
  diceNumRoot_->setActive(false);
}
