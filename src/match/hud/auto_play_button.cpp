/*
 * Swaps the player's controls for a stop button when auto play starts, and back when it ends. Init
 * listens to the match's flag, and each change leads through follow() to one routine that runs
 * come() or go() until the button agrees with the flag. The button and the back key only ask
 * through OnAutoPlay(false); the motion out waits for the flag itself.
 */
#include "match/hud/auto_play_button.h"

#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/cards/skill_card_hud.h"
#include "match/core/turn_dice.h"
#include "match/pieces/dice_control.h"
#include "ui/awaited_motions.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "widgets/button.h"

using engine::Routine;

namespace {

const engine::ComponentClass<AutoPlayButton> registered{"AutoPlayButton"};

// Returns true only if there was auto play to end.
const BackKey backKey{BackKeyOrder::autoPlay, [] {
                        const auto main = ingame_main::current();
                        if (!main || !main->IsAutoPlay) return false;
                        main->OnAutoPlay(false);
                        return true;
                      }};

}  // namespace

void AutoPlayButton::Init(MatchStage& stage) {
  stage_ = stage;
  uiBtnStopAutoPlay_ = stage._uiRoot ? stage._uiRoot->find("AnchorBottom/auto_progress") : nullptr;
  const ingame_main& main = stage.main();
  // Watchers leave before a listener is attached, so nothing here ever moves the button for them.
  if (!uiBtnStopAutoPlay_ || main.IsWatcher()) return;
  if (const auto stop = util::GetComponent<widget::Button>(*uiBtnStopAutoPlay_, "main/btn_auto_progress"))
    stop->clicked.set([&main] { main.OnAutoPlay(false); }, this);
  main._autoPlayOffCalledTurn.stream().listen(*this, [this](int32_t askedIn) {
    if (askedIn != -1) showWaiting();  // -1: the button is about to leave, and keeps its look until then
  });
  main.IsAutoPlay.listen(*this, [this](bool) { follow(); });
}

void AutoPlayButton::showWaiting() const {
  const bool isAsked = stage_->main()._autoPlayOffCalledTurn != -1;
  for (const auto& [path, on] :
       {std::pair("main/btn_auto_progress", !isAsked), std::pair("main/btn_auto_progress_wait", isAsked)})
    if (const auto part = uiBtnStopAutoPlay_->find(path)) part->setActive(on);
}

void AutoPlayButton::follow() {
  // A change during a motion needs no second routine, because the running loop reads the flag
  // again.
  if (!isMoving_) start(ShowStopAutoPlayButton(), "ShowStopAutoPlayButton");
}

// One motion after another, however often auto play is switched meanwhile.
Routine AutoPlayButton::ShowStopAutoPlayButton() {
  isMoving_ = true;
  // If auto play ends during come(), the button is up while the flag is off, so go() follows.
  while (uiBtnStopAutoPlay_ && uiBtnStopAutoPlay_->active() != stage_->main().IsAutoPlay)
    co_await (stage_->main().IsAutoPlay ? come() : go());
  isMoving_ = false;
}

Routine AutoPlayButton::come() {
  stage_->_diceControl->ButtonEnable(false);
  co_await SkillCardHud::of(stage_->main())->Show(false);
  // Resets the look before the button is seen, since the listener in Init skips the -1.
  showWaiting();
  uiBtnStopAutoPlay_->setActive(true);
  co_await util::WaitAnimation(uiBtnStopAutoPlay_, "ingame_bottom_btn_in");
  const auto clips = uiBtnStopAutoPlay_ ? uiBtnStopAutoPlay_->get<engine::ClipPlayer>() : nullptr;
  if (clips) clips->play("ingame_bottom_btn_autoplaying");
}

Routine AutoPlayButton::go() {
  co_await util::WaitAnimation(uiBtnStopAutoPlay_, "ingame_bottom_btn_out");
  // Hidden only after the motion out, and this is what lets the loop end.
  if (uiBtnStopAutoPlay_) uiBtnStopAutoPlay_->setActive(false);
  const ingame_main& main = stage_->main();
  const Player* player = main.Viewer();
  // A player who is out gets neither cards nor dice back.
  if (!player || player->Bankruptcy) co_return;
  SkillCardHud::of(main)->MySkillCardVisible(true);
  if (mayStillRoll(main)) stage_->_diceControl->ShowButtonForCount();
}
