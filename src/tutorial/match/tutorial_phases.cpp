// What the phases of the first match do.
#include "core/mlog.h"
#include "engine/world.h"
#include "match/board/block_control.h"
#include "match/core/block_changes.h"
#include "match/core/causes.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_rules.h"
#include "match/effects/block_highlight.h"
#include "match/effects/player_marks.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/local/dummy_server.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/talk/emotion_balloons.h"
#include "net/messages/map_items.h"
#include "net/messages/match_board.h"
#include "net/messages/match_buffs.h"
#include "net/messages/match_cards.h"
#include "net/messages/match_money.h"
#include "net/messages/match_turn.h"
#include "platform/front/player_helpers.h"
#include "text/text_of.h"
#include "tutorial/match/direction_tutorial.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Pending;
using engine::Ref;
using engine::Routine;
using PhaseType = TUTORIAL_PHASE_TYPE;

namespace {

// The amounts come from the local server, so what the purses count up to and what that server
// reckons with cannot drift apart.
constexpr int64_t reserve = dummy_server::broughtVey, onTable = dummy_server::startMoney;

// Arguments are read as 64-bit numbers, while ids, steps and dice are 32-bit; the value is
// narrowed here without a range check.
int32_t integer(const PhaseArguments& args, size_t place) { return static_cast<int32_t>(args.number(place)); }

// A missing object or label is passed over in silence, so a layout without one of the texts does
// not stop the lesson.
void write(const Ref<Object>& below, std::string_view path, const std::string& text) {
  const auto label = below ? util::GetComponent<widget::Label>(*below, path) : nullptr;
  if (label) label->setText(text);
}

// Asked before waiting for an animation that a layout may lack; without the clip the step is
// skipped and the routine goes straight on.
bool hasClip(const Ref<Object>& object, std::string_view name) {
  const auto player = object ? object->get<engine::ClipPlayer>() : nullptr;
  return player && player->has(name);
}

}  // namespace

// --- the course of a phase

void direction_tutorial::ProcessTutorialPhase(const TutorialPhase& phase) { start(Process(phase)); }

// Takes the phase by value, because the routine goes on over many frames and must not depend on
// the caller's object. It runs the phase, waits for what act returns, and then decides how the
// lesson gets to the next phase.
Routine direction_tutorial::Process(TutorialPhase phase) {
  MLog::Log("---------------------ProcessTutorialPhase " + constantName(phase.type) + ':' +
            std::to_string(phase.lineCount));
  Pending done;
  try {
    // An exception may come from a bad argument or a missing block. It is logged with the line of
    // the script, and the end triggers below still apply, so one broken phase does not hold up the
    // lesson.
    done = act(phase);
  } catch (const std::exception& error) {  // the lesson goes on without it
    MLog::LogError(tutorialManager_.filePath() + ':' + std::to_string(phase.lineCount) + ": " + error.what());
  }
  if (!done.done()) co_await done;
  // Asked after the wait, in which something else may have moved the lesson on. A phase without
  // end triggers is not moved on from here at all.
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  if (phase._endTriggerList.empty() || !current || current->index != phase.index) co_return;
  const bool isMission = phase.type == PhaseType::MISSION_START || phase.type == PhaseType::MISSION_COMPLETE;
  // forceProcess_ is read after the wait on purpose: endResume clears it while its phase is being
  // awaited, so that same phase already ends by its ordinary triggers. In all earlier phases of a
  // resumed match the triggers are skipped.
  if (forceProcess_ || (isMission && util::IsClearIngameTutorial())) {  // a replay has no missions
    // Leaves at least a frame between one phase and the next, even when a long row of them is run
    // through without showing anything.
    co_await engine::nextFrame();
    co_return moveOn(phase.index);
  }
  // Only the triggers that run on time are started here. Each gets its own timer, and the index
  // handed along tells a late one that its phase is over.
  for (const TutorialPhaseEndTrigger& trigger : phase._endTriggerList)
    if (trigger.type == TUTORIAL_PHASE_END_TRIGGER_TYPE::TIME_END)
      start(CheckTimeEndTrigger(trigger._argList.decimal(0), phase.index));
}

// The board may still be busy with what the phase shows when its time is over.
Routine direction_tutorial::CheckTimeEndTrigger(double seconds, int32_t phase) {
  co_await engine::seconds(seconds);
  co_await engine::until([this] { return main_->isIdle(); });
  moveOn(phase);
}

// For phases that have nothing to offer. It goes through moveOn, so it does no harm if Process
// moves the same phase on in that frame too.
Routine direction_tutorial::moveOnInNextFrame(int32_t phase) {
  co_await engine::nextFrame();
  moveOn(phase);
}

// The index makes this safe to call more than once. If phase 7 has timers of 2 and 5 seconds, the
// first one moves the lesson on; at 5 seconds the current index is no longer 7 and nothing
// happens.
void direction_tutorial::moveOn(int32_t phase) {
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  if (current && current->index == phase) tutorialManager_.MoveNextPhase();
}

// Divides the phases in two. Those that change the match run even while it is being resumed, each
// with its own shortcut; those that only show something go to present and are left out then. The
// result is what Process waits for before it looks at the end triggers.
Pending direction_tutorial::act(const TutorialPhase& phase) {
  switch (phase.type) {
    case PhaseType::SEND_PACKET:
      command(phase._argList);
      return {};
    case PhaseType::MISSION_START:
      return startMission(phase);
    case PhaseType::MISSION_COMPLETE:
      return completeMission(phase);
    case PhaseType::FILL_PLAY_MONEY:
      return start(FillPlayMoney());
    case PhaseType::SHOW_DIALOGUE_AD:
    case PhaseType::SELECT_AD_CHAR:
      return offerCharacter(phase);
    default:
      return forceProcess_ ? Pending() : present(phase);
  }
}

Pending direction_tutorial::offerCharacter(const TutorialPhase& phase) {
  // Without an offer the phase is left in the next frame instead of by its triggers, which may
  // depend on a window that never opens.
  if (!isCharacterOffered()) {
    start(moveOnInNextFrame(phase.index));
    return {};
  }
  // Nothing is started here while resuming; Process moves the lesson on by itself.
  if (forceProcess_) return {};
  // Taps must not close the talk yet. ShowDialog sets this back to true once its text is fully
  // there.
  enableCloseDialog_ = false;
  if (phase.type == PhaseType::SHOW_DIALOGUE_AD)
    return start(ShowDialog(false, text::of(phase._argList.text(1)), true));
  ingame_popup_manager::of(*main_).Show(INGAME_POPUP_TYPE::TUTORIAL_ADPOPUP);
  return {};
}

// Shows something; a match that is being resumed does without it.
Pending direction_tutorial::present(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  switch (phase.type) {
    case PhaseType::SHOW_DIALOGUE:
      speak(phase);
      break;
    case PhaseType::SHOW_GAME_OBJECT:
    case PhaseType::HIDE_GAME_OBJECT:
      showParts(phase, phase.type == PhaseType::SHOW_GAME_OBJECT);
      break;
    case PhaseType::SHOW_SPOT_LIGHT:
      showSpotLight(phase);
      break;
    case PhaseType::HIDE_SPOT_LIGHT:
      spotLight_->Hide();
      break;
    // The box that blocks touches goes away a moment later, in a routine of its own, while the
    // parts appear at once.
    case PhaseType::SHOW_TOUCH_EFFECCT:
      start(ActiveTouchBaseUI(true));
      showParts(phase, true);
      break;
    // Started but not returned, so the phase's time runs while the praise is still on the screen.
    case PhaseType::SHOW_GOOD_EFFECCT:
      start(ShowGoodEffect(std::string(args.text(0))));
      break;
    case PhaseType::SHOW_BLOCK_ARROW:
      showBlockArrow(integer(args, 0));
      break;
    case PhaseType::HIDE_BLOCK_ARROW:
      goBlockArrow_->setActive(false);
      break;
    case PhaseType::MOVE_HUD:
      moveHud(args.text(0) == "Center");
      break;
    case PhaseType::SHOW_EMOTION_BALLOON:
      if (const auto balloons = main_->object().get<EmotionBalloons>())
        balloons->ShowEmotionBalloon(who(args.text(0)), std::string(args.text(1)));
      break;
    // This effect and the prison door are returned rather than just started: Process waits for
    // them first, and only then do the end triggers begin to count.
    case PhaseType::SHOW_SKILL_TARGET_EFFECT:
      return showTarget(phase);
    case PhaseType::PLAY_PRISON_DIRECTION:
      return movePrisonDoor(args.text(0) == "in");
    case PhaseType::TURN_ON_BLOCK:
      lightBlocks(args.text(0));
      break;
    default:
      break;
  }
  return {};
}

// --- what is said

void direction_tutorial::speak(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  const bool isEnemy = args.text(0) == "enemy";
  enableCloseDialog_ = false;
  // The fourth argument may only be "nick", which puts the player's nickname into the text. With
  // any other word nothing is said.
  if (args.size() > 3 && args[3] != "nick") return;
  // With a lent character the player's own lines use another text: the key "hello" becomes
  // "hello_ad". The tutor's lines keep their key.
  const std::string key = std::string(args.text(2)) + (!isEnemy && isCharacterLent() ? "_ad" : "");
  // Not awaited by the phase, unlike the advert's talk in offerCharacter, so a time trigger counts
  // from the start of the fade and not from its end.
  start(ShowDialog(isEnemy, args.size() > 3 ? text::of(key, player(me()).NickName()) : text::of(key), false));
}

// The text is taken by value because the caller's string is gone by the time the routine uses it,
// a frame later at the earliest.
Routine direction_tutorial::ShowDialog(bool isEnemy, std::string text, bool isAdvert) {
  co_await engine::nextFrame();
  const auto show = [](const auto& portrait, bool on) {
    if (portrait) portrait->object().setActive(on);
  };
  const bool isLent = isAdvert || isCharacterLent() || isChangeCharAd_;
  // The three conditions exclude each other, so at most one portrait is on: the tutor's, the
  // player's own, or the lent character's.
  show(largePrefabEnemy_, isEnemy && !isAdvert);
  show(largePrefabMe_, !isEnemy && !isLent);
  show(largePrefabMeAd_, !isEnemy && isLent);
  const Ref<Object> tutor = goDialog_->find("main/name_enemy"), pupil = goDialog_->find("main/name_me");
  if (tutor) {
    tutor->setActive(isEnemy);
    write(tutor, "label", player(enemyPlayerID_).NickName());
  }
  if (pupil) {
    pupil->setActive(!isEnemy);
    write(pupil, "label", player(me()).NickName());
  }

  // An open dialogue fades its old text out before the new one is set, so the words never change
  // while they can be read. A closed one is opened with the text already in it but invisible, and
  // plays its opening first.
  if (goDialog_->active()) {
    co_await start(ApplyUIlabelFadeInOut(false));
    dialogLabel_->setText(text);
  } else {
    goDialog_->setActive(true);
    dialogLabel_->setText(text);
    dialogLabel_->setAlpha(0);
    co_await util::WaitAnimation(goDialog_, "ingame_tutorial_description_in");
  }
  co_await start(ApplyUIlabelFadeInOut(true));
  // Not awaited: the hint to touch plays on while the routine ends and closing is allowed.
  util::WaitAnimation(goDialog_, "ingame_tutorial_description_touch");
  enableCloseDialog_ = true;
}

Routine direction_tutorial::ApplyUIlabelFadeInOut(bool isFadeIn) {
  constexpr float fadeTime = 0.3F;
  // With frames of 0.15 seconds a fade-in sets alpha to 0 and 0.5, then the loop ends and the line
  // after it sets 1. That last line is needed because the steps stop short of the end value. While
  // game time stands still the fade waits too.
  for (float past = 0; past < fadeTime; past += engine::World::current().time.frame) {
    dialogLabel_->setAlpha(isFadeIn ? past / fadeTime : 1 - past / fadeTime);
    co_await engine::nextFrame();
  }
  dialogLabel_->setAlpha(isFadeIn ? 1 : 0);
}

// --- what is pointed at

Routine direction_tutorial::ActiveTouchBaseUI(bool bActive) {
  // Only the freeing of touches is delayed; blocking them needs no wait.
  if (bActive) co_await engine::seconds(0.1);
  blockTouchBox_->setActive(!bActive);
}

// Every argument is the name of a part. An unknown name is logged and the rest are still switched,
// so one wrong name does not spoil the phase.
void direction_tutorial::showParts(const TutorialPhase& phase, bool on) {
  for (const std::string& name : phase._argList)
    if (const Place found = part(name))
      found->setActive(on);
    else
      MLog::LogError("the lesson has no part \"" + name + '"');
}

void direction_tutorial::showSpotLight(const TutorialPhase& phase) {
  constexpr int belowHud = 1, aboveAll = 210;
  constexpr float blockRaise = 35;
  const PhaseArguments& args = phase._argList;
  const bool isBlock = args.text(0) == "Block";
  // The places of the arguments depend on the first one. For "Block" the id follows, and the two
  // numbers for the light stand at 2 and 3; for a named part there is no id, and they stand at 1
  // and 2.
  const Place target = isBlock ? stage().GetRegion(integer(args, 1)) : part(args.text(0), false);
  // A light on the board lies beneath the HUD, which stays readable; a light on a button has to
  // lie above everything, windows included.
  spotLight_->object().get<widget::Panel>()->setDepth(isBlock ? belowHud : aboveAll);
  spotLight_->_isTouchEffect = !isBlock;
  spotLight_->Show(target, GUISpotLight::LIGHT_TYPE::CIRCLE,
                   static_cast<float>(args.decimal(isBlock ? 2 : 1)),
                   static_cast<float>(args.decimal(isBlock ? 3 : 2)), isBlock ? blockRaise : 0);
}

void direction_tutorial::showBlockArrow(int32_t blockId) {
  arrowTarget_ = stage().GetRegion(blockId);
  // Thrown before the arrow is switched on, so a wrong id never leaves it pointing at nothing.
  // Process catches and logs it.
  if (!arrowTarget_) throw std::runtime_error("there is no block " + std::to_string(blockId));
  goBlockArrow_->setActive(true);
}

void direction_tutorial::lateUpdate() {
  // On a low screen the title of a window stands where the lesson is counted.
  const float counted = ingame_popup_manager::of(*main_).IsPopupOpen() ? 0 : 1;
  // Uses alpha and not setActive, because the mission routines switch these two on themselves;
  // that way neither undoes the other when a popup opens or closes.
  for (const Place& counter : {goCurStep_, goReward_})
    if (const auto widget = counter ? counter->get<widget::Widget>() : nullptr) widget->setAlpha(counted);
  placeArrow();
}

// The arrow belongs to the overlay, which does not move with the board.
void direction_tutorial::placeArrow() {
  constexpr float above = 0.3F;
  // Runs on every late update, so a hidden arrow or one without a target costs nothing more than
  // this check.
  if (!arrowTarget_ || !goBlockArrow_->active()) return;
  // Turns the block's place as its own camera sees it into a place in the arrow's layer. Copying
  // the world position instead would put the arrow somewhere else on the screen.
  engine::Vec3 place = widget::seenFrom(arrowTarget_->worldPosition(), *arrowTarget_, *goBlockArrow_);
  place.y += above;
  // Keeps the arrow in the plane of the overlay, whatever depth the conversion gives.
  place.z = 0;
  goBlockArrow_->setWorldPosition(place);
}

Pending direction_tutorial::showTarget(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  if (args.text(0) == "block") {
    // A block without effects gives an empty result, so the phase goes on without waiting.
    const auto effects = stage().GetBlockEffect(integer(args, 1));
    return effects ? effects->StartBuffEffect("eff_skill_target_block") : Pending();
  }
  markAsTarget(stage(), who(args.text(0)));
  return {};
}

// The player whose turn it is goes in or comes out.
Pending direction_tutorial::movePrisonDoor(bool isIn) {
  constexpr int32_t term = 3;
  // The count is written into the server's record before the door moves, and also when the board
  // has no prison to show, so the rules hold without the picture.
  dummyServer_->infoOf(turnPlayer())._prisonRemainedCount = isIn ? term : 0;
  const BoardBlock* block = main_->GetBlock(BoardBlock::BT_PRISON);
  const Place region = block ? stage().GetRegion(block->Id()) : nullptr;
  return region ? stage()._blockControl->moveBars(*region, isIn) : Pending();
}

void direction_tutorial::lightBlocks(std::string_view which) {
  const auto light = main_->object().get<BlockHighlight>();
  if (!light) return;
  // The flag means dark, so "all" passes false and lights every block, while "none" passes true.
  // Words other than these two, "resort" and "cross" change nothing.
  if (which == "all" || which == "none") return light->ChangeAllBlockDark(which == "none");
  if (which != "resort" && which != "cross") return;
  for (const auto& block : main_->_blocks) {
    const auto type = block->BlockType();
    const bool isLit = which == "resort" ? type == BoardBlock::BT_RESORT
                                         : main_->IsGoodBlock(type) || main_->IsBadBlock(type);
    // Equal means wrong here: a block that is dark but should be lit, or bright but should be
    // dark. Only those are changed, so blocks already right do not start their change again.
    if (block->IsDark == isLit) light->ChangeDark(*block, !isLit);
  }
}

Ref<UIIngameHud> direction_tutorial::hud(int64_t id) const {
  // Null when the player has no panel or the panel has no such component; callers have to ask
  // before they use it.
  const Place panel = stage().GetHUD(id);
  return panel ? panel->get<UIIngameHud>() : nullptr;
}

void direction_tutorial::moveHud(bool isCenter) {
  const auto own = hud(me());
  if (!own) return;
  // The panel may be darkened when it is called to the centre; it has to be bright there, as the
  // lesson is about to speak of it.
  if (isCenter) own->ChangeDark(false);
  constexpr float moveTime = 0.3f;
  own->MoveMyHud(isCenter, isCenter ? part("HUD_01_box", false) : nullptr, false, moveTime);
}

Routine direction_tutorial::ShowGoodEffect(std::string name) {
  const Place praise = part(name);
  if (!praise) co_return MLog::LogError("the lesson has no part \"" + name + '"');
  praise->setActive(true);
  co_await util::WaitAnimation(praise, "ingame_tutorial_good");
  // Asked again because the part may have gone while its animation was playing.
  if (praise) praise->setActive(false);
}

// --- money

Routine direction_tutorial::FillPlayMoney() {
  constexpr float time = 1;
  Player& pupil = player(me());
  const auto own = hud(me());
  // The animation is only a show: it is left out without a HUD or while resuming, and the amounts
  // below are set either way.
  if (own && !forceProcess_) {
    own->purses().ShowMovingVey(pupil.VeyMoney);
    co_await own->PlayAtItsEdge("_move_vey_in");
    // The same sum leaves one purse and enters the other: the first counts from reserve plus
    // onTable down to reserve, the second from 0 up to onTable. All the counts take the same time,
    // so waiting for the last one covers the others.
    own->purses().CountMovingVey(reserve + onTable, reserve, time);
    if (const auto tutors = hud(enemyPlayerID_)) tutors->start(tutors->purses().CountMoney(0, onTable, time));
    co_await own->start(own->purses().CountMoney(0, onTable, time));
    co_await own->PlayAtItsEdge("_move_vey_out");
  }
  // The player and the server's record get the same amounts, or later payments would be reckoned
  // from different sums.
  pupil.VeyMoney = reserve;
  pupil.PlayMoney = onTable;
  USER_PLAY_INFO& told = dummyServer_->infoOf(me());
  told._veyMoney = reserve;
  told._playMoney = onTable;
  pupil.ReadyForPlay();
}

// --- missions

Pending direction_tutorial::startMission(const TutorialPhase& phase) {
  if (util::IsClearIngameTutorial()) return {};
  goReward_->setActive(true);
  // The banner stays hidden during a resume; endResume brings it back when the newcomer has caught
  // up.
  goNavi_->setActive(!forceProcess_);
  totalReward_ = 0;
  if (!forceProcess_) return start(MissionStart(phase));
  // A resumed match needs only the texts and the reward of the mission, not the animation, so
  // there is nothing to wait for.
  takeMission(phase._argList);
  return {};
}

void direction_tutorial::takeMission(const PhaseArguments& args) {
  write(goNavi_, "scale/text", text::of(args.text(1)));
  write(goNavi_, "scale/text_money", std::string(args.text(2)));
  // Only kept in mind here. The amount joins totalReward_ when the mission is complete, so each
  // reward is counted once.
  currentReward_ = args.number(2);
}

Routine direction_tutorial::MissionStart(TutorialPhase phase) {
  takeMission(phase._argList);
  if (hasClip(goNavi_, "tutorial_ingame_navigarion_start"))
    co_await util::WaitAnimation(goNavi_, "tutorial_ingame_navigarion_start");
  // Shown after the banner's opening has ended; the move that follows is not awaited, so the phase
  // can end while it plays.
  goCurStep_->setActive(true);
  write(goCurStep_, "text_current", std::string(phase._argList.text(0)));
  if (hasClip(goNavi_, "tutorial_ingame_navigarion_move"))
    util::WaitAnimation(goNavi_, "tutorial_ingame_navigarion_move");
}

Pending direction_tutorial::completeMission(const TutorialPhase& phase) {
  constexpr int64_t lastStored = 4;
  if (util::IsClearIngameTutorial()) return {};
  const int64_t next = phase._argList.empty() ? 0 : phase._argList.number(0);
  // The argument names the mission that comes next, so the one before it is stored: 4 stores 3. An
  // empty list counts as 0 and stores nothing, and neither does a number above 4.
  if (next >= 1 && next <= lastStored) lastMissionCompleted.set(static_cast<int32_t>(next) - 1);
  if (!forceProcess_) return start(MissionComplete(phase));
  // The resume ends at the mission after the last one completed: with 3 completed, at the phase
  // whose argument is 4. MissionComplete adds the reward there, so it must not be added here as
  // well.
  if (next == completedLastMissionIdx_ + 1) return start(endResume(phase));
  // Has to come before takeMission, which overwrites currentReward_ with that of the next mission.
  // Rewards of 100 and 200 passed over this way leave a total of 300.
  totalReward_ += currentReward_;
  takeMission(phase._argList);
  return {};
}

// From here on the newcomer sees everything again.
Routine direction_tutorial::endResume(TutorialPhase phase) {
  // Gives the board time to settle after all that was skipped; the wait for isIdle then makes sure
  // of it before the hidden parts return.
  co_await engine::seconds(3);
  co_await engine::until([this] { return main_->isIdle(); });
  if (goBtnExit_) goBtnExit_->setActive(true);
  goNavi_->setActive(true);
  start(MissionComplete(phase));
  // Cleared before the last wait, because Process reads it as soon as this routine ends and must
  // then treat the phase as an ordinary one.
  forceProcess_ = false;
  co_await start(util::DelayDeactiveByAnimation(reconnectedInfo_, "common_reconnected_success"));
}

Routine direction_tutorial::MissionComplete(TutorialPhase phase) {
  if (hasClip(goNavi_, "tutorial_ingame_navigarion_complete"))
    co_await util::WaitAnimation(goNavi_, "tutorial_ingame_navigarion_complete");
  goEffectAddReward_->setActive(true);
  // The label counts from the old total to the new one, so the old one is kept before the reward
  // is added.
  const int64_t before = totalReward_;
  totalReward_ += currentReward_;
  start(util::ChangeNumberLabel(util::GetComponent<widget::Label>(*goReward_, "text_money"), before,
                                totalReward_, 1, false));
  // A little longer than the one second the label counts, so the effect does not vanish before the
  // number stands still.
  co_await engine::seconds(1.2);
  goEffectAddReward_->setActive(false);
  // The same phase opens the next mission with its own arguments; the last mission has none and
  // ends here. It must follow the addition above, since it replaces currentReward_.
  if (!phase._argList.empty()) co_await start(MissionStart(phase));
}

// --- commands

void direction_tutorial::command(const PhaseArguments& args) {
  using My = direction_tutorial;
  // Built once and keyed by literals, which outlive the views. A handler gets the whole list with
  // the command's name at place 0, so its own arguments begin at 1.
  static const std::map<std::string_view, void (My::*)(const PhaseArguments&)> commands{
      {"GiveTurn", &My::giveTurn},       {"ThrowDice", &My::throwDice},
      {"MoveForward", &My::moveForward}, {"MoveToBlock", &My::moveToBlock},
      {"OnCrossBlock", &My::crossBlock}, {"GetBlock", &My::getBlock},
      {"ClearBlock", &My::clearBlock},   {"MoveMoney", &My::moveMoney},
      {"Bankrupt", &My::bankrupt},       {"TakeSkillCard", &My::takeCards},
      {"OnGoldCow", &My::showGoldCow},   {"ClearGoldCow", &My::clearGoldCow},
      {"AddBuffToChar", &My::addBuff},   {"RemoveBuffFromChar", &My::removeBuff},
      {"Betting", &My::offerBetting},    {"BuyOut", &My::offerBuyout}};
  const auto found = commands.find(args.text(0));
  // An unknown name does nothing and is not logged.
  if (found != commands.end()) (this->*found->second)(args);
}

void direction_tutorial::giveTurn(const PhaseArguments& args) {
  const bool isEnemy = args.text(1) == "enemy";
  // The server changes the turn first, while the match still holds the player who had it before;
  // that one is read next, as the sender of the message.
  dummyServer_->takeTurn(isEnemy ? dummy_server::tutorSlot : dummy_server::pupilSlot);
  const int64_t before = main_->CurrentTurnPlayerId;
  const int64_t from = before == -1 ? turnPlayer() : before;  // nobody had a turn before the first one
  moveTurnMark(isEnemy);
  if (forceProcess_) return passTurn(from);
  P_GC_GIVE_TURN turn;
  turn.toId = turnPlayer();
  turn.diceNum = integer(args, 2);
  turn.diceId = dummyServer_->seats().at(dummyServer_->CurrentTurnSlot()).diceId;
  turn.remainedCycle = dummyServer_->GameCycle();
  // True unless the script says otherwise: with fewer than four arguments the direction is shown,
  // and a fourth one keeps it only if it is "true".
  stage()._diceControl->UseMyTurnDirection = args.size() <= 3 || args[3] == "true";
  dummyServer_->say(turn, from);
  dummyServer_->say(P_GC_PAUSE_TURN(), turnPlayer());
}

// While a match is being resumed, the turn passes at once, without the message that would show it.
void direction_tutorial::passTurn(int64_t from) {
  main_->CurTurnPhase = ingame_main::TURN_PHASE::BEFORE_SKILL_PHASE;
  // There may be nobody to take the turn from, and then only the new player is told.
  if (Player* outgoing = main_->GetPlayer(from)) outgoing->LostTurn();
  main_->_currentTurnUserId = turnPlayer();
  player(turnPlayer()).GetTurn();
  main_->CurrentTurnPlayerId = turnPlayer();
}

void direction_tutorial::moveTurnMark(bool isEnemy) {
  const auto piece = stage().GetIngameCharacter(turnPlayer());
  if (!charTurnCursor_ || !piece) return;
  util::WaitAnimation(charTurnCursor_,
                      isEnemy ? "tutorial_ingame_cursor_npc" : "tutorial_ingame_cursor_player");
  if (const Place mount = util::FindChildRecursive(piece->object(), "mark_mount")) {
    // The mark becomes a child of the piece's mount with no offset, so it travels with the piece
    // until the next turn without being moved again.
    charTurnCursor_->setParent(mount.get(), false);
    charTurnCursor_->setPosition({});
  }
}

void direction_tutorial::throwDice(const PhaseArguments& args) {
  dummy_server& server = *dummyServer_;
  // Dice the script leaves out count as 0: with 3 and 4 given, the server gets 3, 4 and 0, and a
  // resumed match jumps 7 steps.
  const auto die = [&](size_t place) { return args.size() > place ? integer(args, place) : 0; };
  server.diceNum1 = die(1);
  server.diceNum2 = die(2);
  server.diceNum3 = die(3);
  if (forceProcess_) return jump(die(1) + die(2) + die(3));
  server.waitFor(dummy_server::Waiting::roll);  // also a second throw in one turn
  server.ThrowDice();
}

// While a match is being resumed, the player stands at the end of the way at once.
void direction_tutorial::jump(int32_t steps) {
  Player& mover = player(turnPlayer());
  const int32_t from = mover.CurrentBlockId();
  const int32_t to = main_->GetDestinationBlockID(mover, steps, true, cause::none);
  // Block numbers start again after the last, so a smaller one means the start was passed. On a
  // ring of 32, five steps from 30 end at 3. Landing on the block one stands on does not count.
  const bool passesStart = to < from;
  if (passesStart) growCities(*main_, mover.PlayerID(), 1);
  // The player and the server's record move together, before the piece is looked for, so a missing
  // figure leaves only the picture behind and not the rules.
  mover.OverwriteCurrentBlock(to);
  dummyServer_->infoOf(mover.PlayerID())._currentBlockId = to;
  const auto piece = stage().GetIngameCharacter(mover.PlayerID());
  const Place region = stage().GetRegion(to);
  if (!piece || !region) return;
  piece->CurrentBlock = to;
  if (const Place mount = util::FindChildRecursive(*region, "char_mount"))
    piece->object().setWorldPosition(mount->worldPosition());
}

void direction_tutorial::moveForward(const PhaseArguments& args) {
  dummyServer_->MoveForward(integer(args, 1));
}

void direction_tutorial::moveToBlock(const PhaseArguments& args) {
  const int64_t mover = who(args.text(1));
  P_GC_MOVE_TO_BLOCK move;
  move.blockID = integer(args, 2);
  move.causeType = args.size() > 3 ? integer(args, 3) : cause::none;
  // The record is set here, apart from the message, so the server counts the next steps from the
  // new block.
  dummyServer_->infoOf(mover)._currentBlockId = move.blockID;
  dummyServer_->say(move, mover);
}

void direction_tutorial::crossBlock(const PhaseArguments& args) {
  P_GC_ON_CROSS_BLOCK cross;
  cross.blockType = integer(args, 1);
  cross.enable = true;
  // The message only shows the event and is dropped while resuming. The takeovers further down are
  // part of the match and are handed out either way.
  if (!forceProcess_) dummyServer_->say(cross, turnPlayer());
  if (cross.blockType != BoardBlock::BT_GET_ACQUIRING) return;
  P_GC_CHANGE_BUYOUT_COUNT count;
  count.buyoutCount = 2;
  count.causeType = cause::none;
  dummyServer_->say(count, turnPlayer());
}

void direction_tutorial::getBlock(const PhaseArguments& args) {
  constexpr int32_t firstGrade = 1;
  const int32_t blockId = integer(args, 1), causeType = args.size() > 2 ? integer(args, 2) : cause::none;
  // The server's copy of the block changes first and on both ways, so tolls and takeovers later
  // reckon with the new owner.
  Block& known = dummyServer_->blockAt(blockId);
  known.SetOwner(turnPlayer());
  known.SetGrade(firstGrade);
  if (forceProcess_) {
    // Resuming changes the block directly; otherwise the message below brings the same owner,
    // grade and cause, and the change is shown.
    giveBlock(*main_, main_->ExpectBlock(blockId), turnPlayer(), firstGrade, causeType);
    return;
  }
  P_GC_CHANGE_BLOCK_OWNER change;
  change.newOwnerID = turnPlayer();
  change.blockID = blockId;
  change.grade = firstGrade;
  change.causeType = causeType;
  dummyServer_->say(change, turnPlayer());
}

void direction_tutorial::clearBlock(const PhaseArguments& args) {
  P_GC_CHANGE_BLOCK_OWNER change;
  // The block goes back to having no owner and no grade, both written as -1.
  change.newOwnerID = -1;
  change.blockID = integer(args, 1);
  change.grade = -1;
  change.causeType = cause::none;
  dummyServer_->say(change, turnPlayer());
}

void direction_tutorial::moveMoney(const PhaseArguments& args) {
  const bool toEnemy = args.text(1) == "enemy";
  P_GC_MOVE_MONEY move;
  move.fromId = toEnemy ? me() : enemyPlayerID_;
  move.toId = toEnemy ? enemyPlayerID_ : me();
  // The script states what both had before, and the server's records are set from that rather than
  // from what they hold. With 500 and 300 before and an amount of 200, they end at 300 and 500.
  move.fromBeforeMoney = args.number(2);
  move.toBeforeMoney = args.number(3);
  move.amount = args.number(4);
  move.causeType = cause::none;
  dummyServer_->infoOf(move.fromId)._playMoney = move.fromBeforeMoney - move.amount;
  dummyServer_->infoOf(move.toId)._playMoney = move.toBeforeMoney + move.amount;
  dummyServer_->say(move, turnPlayer());
}

void direction_tutorial::bankrupt(const PhaseArguments& args) {
  // The one who is bankrupt is the sender of the message, not the player whose turn it is.
  dummyServer_->say(P_GC_BANKRUPT(), who(args.text(1)));
}

void direction_tutorial::takeCards(const PhaseArguments& args) {
  if (forceProcess_) return;
  for (size_t i = 1; i < args.size(); ++i) {
    const auto id = integer(args, i);
    // Two arguments mean the command and one card, which arrives by a message. Several cards go
    // straight into the hand, each with its default parameter.
    if (args.size() == 2) {
      P_GC_TAKE_SKILLCARD take;
      take.skillID = id;
      dummyServer_->say(take, turnPlayer());
    } else {
      takeCard(*main_, player(me()), {.skillId = id, .parameter = defaultParameterOf(id)}, false, false);
    }
  }
  dummyServer_->say(P_GC_SKILL_STATE(), turnPlayer());  // the cards can be used
}

void direction_tutorial::showGoldCow(const PhaseArguments& args) {
  P_GC_ON_GOLD_COW cow;
  cow.goldCowStep = integer(args, 1);
  dummyServer_->say(cow, turnPlayer());
}

void direction_tutorial::clearGoldCow(const PhaseArguments&) {
  constexpr int64_t nobody = -1;
  P_GC_ON_GOLD_COW cow;
  // Step 0 in nobody's name takes the cow away. It is said during a resume as well, as showGoldCow
  // is, so the two stay in step.
  cow.goldCowStep = 0;
  dummyServer_->say(cow, nobody);
}

void direction_tutorial::addBuff(const PhaseArguments& args) {
  // Buffs are left out on both sides while resuming: neither addBuff nor removeBuff says anything
  // then, so none is removed that was never given.
  if (forceProcess_) return;
  P_GC_ADD_BUFF_TO_CHAR buff;
  buff.triggerPlayerID = turnPlayer();
  buff.targetPlayerID = who(args.text(1));
  buff.buffType = integer(args, 2);
  buff.causeType = cause::none;
  dummyServer_->say(buff, turnPlayer());
}

void direction_tutorial::removeBuff(const PhaseArguments& args) {
  if (forceProcess_) return;
  P_GC_REMOVE_BUFF_FROM_CHAR buff;
  buff.targetPlayerID = who(args.text(1));
  dummyServer_->say(buff, turnPlayer());
}

// While a match is resumed nothing is offered: it has been answered before.
void direction_tutorial::offerBetting(const PhaseArguments& args) {
  if (forceProcess_) return;
  P_GC_BETTING offer;
  offer.enable = true;
  offer.blockId = integer(args, 1);
  dummyServer_->say(offer, turnPlayer());
}

void direction_tutorial::offerBuyout(const PhaseArguments& args) {
  // The answer given earlier comes back through the script's own commands, such as getBlock, so a
  // window here would stop the resume for a question already settled.
  if (forceProcess_) return;
  P_GC_BUYOUT offer;
  offer.blockId = integer(args, 1);
  dummyServer_->say(offer, turnPlayer());
}
