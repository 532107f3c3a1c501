/*
 * Plays a scripted lesson over the game's menus, one phase at a time. For a phase,
 * ProcessTutorialPhase carries out its action, lets the current scene add its part and then arms
 * the triggers that can end it; a trigger that fires leads to moveOn. Timers, watches and taps on
 * targets go through later(), which waits for the end of the frame, while dialogue clicks and
 * packets move on directly. The boxes, the light and the guide bar are made once and shared by
 * successive lessons until Release destroys them. Errors in a phase that waits for something end
 * in BreakTutorial, which leads back to Release.
 */
#include "tutorial/lessons/direction_tutorial_out_game.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "commerce/shop/account_requests.h"
#include "core/mlog.h"
#include "core/plain_text.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "net/game/dispatch.h"
#include "net/messages/message_registry.h"
#include "net/messages/story.h"
#include "platform/front/analytics.h"
#include "text/format.h"
#include "text/text_of.h"
#include "tutorial/lessons/scene_acts.h"
#include "tutorial/shared/continue_question.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/popup_layers.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/ui_grid_reuse.h"
#include "ui/wait_lock.h"
#include "widgets/button.h"
#include "widgets/make.h"
#include "widgets/tweens.h"

using engine::Object;
using engine::Ref;
using PhaseType = TUTORIAL_PHASE_TYPE;

namespace {

const engine::ComponentClass<DirectionTutorialOutGame> registered{"DirectionTutorialOutGame"};

// Marks objects that findTarget looks up by their Target text instead of by a path.
const engine::ComponentClass<FindActiveComponent> marker{"FindActiveComponent"};

const Ref<Object>& top() { return GUIManager::Instance()->_PivotAlwaysOnTop; }

// Takes the caller's reference itself and leaves it null, so dropping the same member twice does
// no harm.
void drop(Ref<Object>& object) {
  if (object) object->destroyNow();
  object = nullptr;
}

// A dialog below the lesson would cover what it lights, and nobody could answer it.
void closeDialogs() {
  // Neither bound is asked for a dialog: the loop starts one past COMMON_BEGIN and stops before
  // COMMON_END. A type without an open popup gives null and is passed over.
  for (int32_t type = PopupType::COMMON_BEGIN + 1; type < PopupType::COMMON_END; ++type)
    if (POPUP_Base* dialog = PopupManager::GetPopupRoot(PopupType::Type(type))) dialog->Close();
}

// The player's nickname goes along as an argument for texts that address the player.
std::string speech(std::string_view key) { return text::of(key, global().OwnerInfo.nickName.str()); }

// Adds an area of 10,000 by 10,000 with nothing to see, whose collider takes touches. The depth
// decides which other widgets it comes before.
Ref<Object> addCatcher(Object& parent, std::string_view name, int depth) {
  constexpr int everywhere = 10'000;
  Object& catcher = widget::addChild(parent, name);
  auto& area = catcher.add<widget::Widget>();
  area.setSize(everywhere, everywhere);
  area.setDepth(depth);
  widget::addWidgetCollider(catcher);
  return catcher;
}

}  // namespace

// --- the lesson

bool DirectionTutorialOutGame::play(SceneMessageEx&, std::string_view phaseList) {
  // The GUIManager is tested first because top() and makeBox use it without a check of their own.
  if (GUIManager::Instance() == nullptr || !tutorialManager_.LoadPhaseList(phaseList)) return false;
  if (phaseList == firstRewardLesson) RUVPluginHelper::SendEvent(InAppLog::Guide_First_Reward_Start);
  // Dialogs are closed and widgets made before phase 0 is processed, since that phase may already
  // need a box or the light.
  closeDialogs();
  makeWidgets();
  tutorialManager_.ProcessPhase(0);
  return true;
}

// An empty name means that no lesson is playing.
std::string_view DirectionTutorialOutGame::playing() const {
  return tutorialManager_.CurTutorialPhase() ? std::string_view(tutorialManager_.tutorialName()) : "";
}

void DirectionTutorialOutGame::ToggleTutorialQuit() {
  if (goPopupTutorialContinue_) goPopupTutorialContinue_->setActive(!goPopupTutorialContinue_->active());
}

// While a lesson is on, this runs twice: the outer call goes no further than BreakTutorial, and
// the call that comes back from there finds no current phase and destroys the widgets.
void DirectionTutorialOutGame::Release() {
  if (const TutorialPhase* current = tutorialManager_.CurTutorialPhase()) {
    // endedPhase_ holds the index of a phase whose trigger has fired while later() still waits for
    // the end of the frame, and -1 otherwise. Such a phase is counted as done before the lesson is
    // broken off. The reset comes before moveOn, so that a nested Release doesn't move on a second
    // time.
    const bool hasEnded = current->index == endedPhase_;
    endedPhase_ = -1;
    if (hasEnded) moveOn();  // the tap that ended the phase has also led to another scene
  }
  disarm();
  if (tutorialManager_.CurTutorialPhase()) return tutorialManager_.BreakTutorial();  // which comes back here
  // These two members aren't set to null: a Ref reads as null once its object is destroyed, which
  // whenTargetGoes relies on too. makeWidgets tests spotLight_ to learn whether it has to build
  // everything again.
  if (spotLight_) spotLight_->object().destroyNow();
  if (guideTutorial_) guideTutorial_->object().destroyNow();
  for (Place* one : {&goDialogue_.box, &goDialogueFlip_.box, &goDialogueGuide_.box, &goPopupTutorialContinue_,
                     &goBlockInput_, &goTouchScreen_, &goPrefabTutorial_})
    drop(*one);
}

// --- widgets

DirectionTutorialOutGame::Place DirectionTutorialOutGame::make(std::string_view name, const Place& parent,
                                                               std::string_view prefix) const {
  // The prefix serves only to find the template. The object is then named without it, so that
  // paths such as TUTORIAL_DIALOGUE/main/TouchArea hold.
  const Place made = widget::addTemplate(*parent, std::string(prefix) + std::string(name));
  if (!made) return {};
  made->setName(name);
  made->setLayer(engine::layerByName("ALWAYSONTOP"), true);
  return made;
}

// What is made here starts hidden and is shown by the phases. A template that can't be made leaves
// its member null, and later code tests for that before using it.
void DirectionTutorialOutGame::makeWidgets() {
  if (spotLight_) return;  // the next lesson goes on with those of the last one
  if (const Place bar = make("GUIDE_TUTORIAL", top())) {
    guideTutorial_ = bar->getOrAdd<GuideTutorial>();
    guideTutorial_->_tutorialManager = &tutorialManager_;
    bar->setActive(false);
  }
  if (const Place light = make("SpotLight", top())) {
    spotLight_ = light->getOrAdd<GUISpotLight>();
    spotLight_->_isReplaySpotLight = spotLight_->_isTouchEffect = spotLight_->_isTouchEffectHand = true;
    spotLight_->Hide();
  }
  makeBox(goDialogue_, "TUTORIAL_DIALOGUE", TriggerType::DIALOGUE_CLICK, PhaseType::SHOW_DIALOGUE);
  makeBox(goDialogueFlip_, "TUTORIAL_DIALOGUE_FLIP", TriggerType::DIALOGUE_FLIP_CLICK,
          PhaseType::SHOW_DIALOGUE_FLIP);
  makeBox(goDialogueGuide_, "TUTORIAL_DIALOGUE_GUIDE", TriggerType::DIALOGUE_GUIDE_CLICK,
          PhaseType::SHOW_DIALOGUE_GUIDE);
  goPopupTutorialContinue_ = make("TUTORIAL_POPUP_CONTINUE", top());
  if (!goPopupTutorialContinue_) return;
  // The question ends the lesson by the same way as the skip button of the guide bar.
  bindContinueQuestion(*goPopupTutorialContinue_, *this, [this] {
    if (guideTutorial_) guideTutorial_->OnButton_btn_skip();
  });
}

void DirectionTutorialOutGame::makeBox(Box& box, std::string_view name, TriggerType::Type click,
                                       PhaseType::Type phase) {
  box = {make(name, GUIManager::Instance()->_PivotAlwaysOnTopAnchorBottom), {}};
  if (!box.box) return;
  if (const Place text = box.box->find("main/img_back/text")) box.label = text->get<widget::Label>();
  // The handler keeps a reference to box, so box has to be a member, as it is for the three
  // callers, and not a local.
  if (const Place area = box.box->find("main/TouchArea"))
    area->getOrAdd<widget::Button>().clicked.set([this, &box, click, phase] { clickBox(box, click, phase); },
                                                 this);
  box.box->setActive(false);
}

// Clicks are refused from now until takeClicksSoon has waited. The old timer is stopped first, or
// it would open the new box too early: shown at 0 s and again at 0.1 s, the box takes clicks from
// 0.3 s, not from 0.2 s.
void DirectionTutorialOutGame::showBox(Box& box, bool on) {
  isDialogueClickAble_ = false;
  if (box.box) box.box->setActive(on);
  stop("DelayDialogueClicker");
  if (on) start(takeClicksSoon(), "DelayDialogueClicker");
}

engine::Routine DirectionTutorialOutGame::takeClicksSoon() {
  constexpr double readableAfter = 0.2;
  co_await engine::seconds(readableAfter);
  isDialogueClickAble_ = true;
}

void DirectionTutorialOutGame::clickBox(Box& box, TriggerType::Type click, PhaseType::Type phase) {
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  if (!isDialogueClickAble_ || !current || !current->endsBy(click)) return;
  // The next phase has to be read before moveOn makes it the current one. If it speaks through the
  // same box, the box stays open and speak() only changes its words, so it doesn't blink between
  // two lines.
  const TutorialPhase* next = tutorialManager_.NextTutorialPhase();
  if (!next || next->type != phase) showBox(box, false);
  moveOn();
}

// --- actions

// A phase that waits for something, but can't be played, ends the lesson: nobody is left before a screen that
// takes no touch.
void DirectionTutorialOutGame::ProcessTutorialPhase(const TutorialPhase& phase) {
  // The triggers of the phase before have to go first, or one of them could end this phase.
  disarm();
  const std::string where = tutorialManager_.filePath() + ':' + std::to_string(phase.lineCount);
  MLog::Log("---------------------ProcessTutorialPhase " + where + ':' + constantName(phase.type));
  if (!net::isConnected()) {
    MLog::Log(where + ": the connection is lost");
    return tutorialManager_.BreakTutorial();
  }
  try {
    act(phase);
    letScreenAct(phase);
    // act() can move on by itself, as sendPacket does for dice already in use, and the next phase
    // is then processed within this call. Without the comparison, this phase's triggers would be
    // armed on top of its successor's.
    if (tutorialManager_.CurTutorialPhase() && tutorialManager_.CurTutorialPhase()->index == phase.index)
      arm(phase);
  } catch (const std::exception& error) {
    MLog::LogError(where + ": " + error.what());
    if (!phase._endTriggerList.empty()) tutorialManager_.BreakTutorial();
  }
}

void DirectionTutorialOutGame::act(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  switch (phase.type) {
    case PhaseType::SEND_PACKET:
      sendPacket(phase);
      break;
    case PhaseType::SHOW_DIALOGUE:
      speak(goDialogue_, phase);
      break;
    case PhaseType::SHOW_DIALOGUE_FLIP:
      speak(goDialogueFlip_, phase);
      break;
    case PhaseType::SHOW_DIALOGUE_GUIDE:
      speak(goDialogueGuide_, phase);
      // Comes after speak(), which has already turned the box's shade off because the extra
      // arguments announce a light.
      if (phase._argListEx.text(0) == "SHOW_HIGHLIGHT") showHighlight(phase);
      break;
    case PhaseType::SHOW_SPOT_LIGHT:
      showSpotLight(phase);
      break;
    case PhaseType::HIDE_SPOT_LIGHT:
      if (spotLight_) spotLight_->Hide();
      break;
    case PhaseType::BLOCK_INPUT:
      // The old catcher is destroyed first; overwriting the member alone would leave it in the
      // scene, taking touches with nothing left to remove it.
      drop(goBlockInput_);
      goBlockInput_ = addCatcher(*top(), "BlockInput", 0);
      break;
    case PhaseType::NEXT_TUTORIAL:
      if (auto* scene = SceneMessageEx::current()) scene->ProcessTutorial(args.text(0));
      break;
    case PhaseType::SET_UILABEL:
      setLabel(phase);
      break;
    case PhaseType::GUIDE_TUTORIAL:
      guideBar(phase);
      break;
    case PhaseType::PREFAB_TUTORIAL:
      drop(goPrefabTutorial_);
      goPrefabTutorial_ = make(args.text(0), top(), "");
      break;
    case PhaseType::CHANGE_SCENE: {
      const auto scene = constantsOf(SCENE::SCENE_NONE).value(args.text(0));
      if (!scene) throw std::runtime_error("there is no scene \"" + std::string(args.text(0)) + '"');
      global().ChangeScene(*scene);
      break;
    }
    // Nothing is done for these here, and listing them keeps them out of the warning below.
    // letScreenAct still offers them to the current scene.
    case PhaseType::CALL_METHOD:
    case PhaseType::SCROLL_ENABLE:
    case PhaseType::CUSTOM:
    case PhaseType::LOBBY_CHECKPOPUPS:
      break;
    default:
      MLog::LogWarning("Not Handle : " + constantName(phase.type));
  }
}

// Where a phase ends with a tap on its target, the player does what the screen would do here.
void DirectionTutorialOutGame::letScreenAct(const TutorialPhase& phase) {
  // Doing the step for the player as well would carry it out twice. SEND_PACKET is passed on even
  // if it ends with a tap on a target.
  const bool isLeftToPlayer =
      phase.type != PhaseType::SEND_PACKET && phase.endsBy(TriggerType::TARGET_UI_CLICK);
  const SceneActs* acts = SceneActs::of(global().currentScene);
  if (!acts || isLeftToPlayer) return;
  try {
    acts->act(phase);
  } catch (const std::exception& error) {  // the lesson goes on without what it wanted to show
    MLog::LogError(std::string(phase._argList.text(0)) + " Error : " + error.what());
  }
}

void DirectionTutorialOutGame::speak(Box& box, const TutorialPhase& phase) {
  constexpr float fade = 0.5F;
  showBox(box, true);
  // The box's shade would darken what a light shows, so it goes off if the light is on already or
  // extra arguments are present, as with SHOW_HIGHLIGHT, whose light comes only after this call.
  const bool isLit = !phase._argListEx.empty() || (spotLight_ && spotLight_->isShown());
  if (const Place shade = box.box ? box.box->find("main/TouchArea/shade") : nullptr) shade->setActive(!isLit);
  // The words change only with exactly one argument; otherwise the box opens with the text it had.
  if (phase._argList.size() != 1 || !box.label) return;
  box.label->setText(speech(phase._argList[0]));
  box.label->setAlpha(0);
  widget::TweenAlpha::begin(box.label->object(), fade, 1);
}

// A target that isn't found is passed over in silence, because the box's words are already up.
// showSpotLight throws in the same case.
void DirectionTutorialOutGame::showHighlight(const TutorialPhase& phase) {
  constexpr float size = 50;
  const Place root = GetTargetUIRoot(phase._argListEx.text(1));
  const Place found = root ? util::FindChildRecursive(*root, phase._argListEx.text(2), false, true) : nullptr;
  if (!found || !spotLight_) return;
  // All phases share one light, so showSpotLight sets the hand and the alpha again after a
  // highlight has changed them.
  spotLight_->_isTouchEffectHand = false;
  spotLight_->_alpha = 0;
  spotLight_->Show(found, GUISpotLight::LIGHT_TYPE::CIRCLE, size, size);
}

// The arguments go by place: 0 and 1 find the target, 2 names the kind of light, 3 and 4 give its
// size, 5 switches the touch effect. With only two, the light is a CIRCLE and both sizes are
// GUISpotLight::itsOwn.
void DirectionTutorialOutGame::showSpotLight(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  const Place target = findTarget(phase, args.text(0), args.text(1), phase._argListEx);
  if (!target) throw std::runtime_error("SHOW_SPOT_LIGHT - NULL Target at " + std::string(args.text(1)));
  int32_t type = GUISpotLight::LIGHT_TYPE::CIRCLE;
  if (args.size() >= 3) {
    const auto named = constantsOf(GUISpotLight::LIGHT_TYPE::CIRCLE).value(args[2]);
    if (!named) throw std::runtime_error("there is no light \"" + args[2] + '"');
    type = *named;
  }
  const auto size = [&](size_t place) {
    return args.size() > place ? static_cast<float>(args.decimal(place)) : GUISpotLight::itsOwn;
  };
  // Tested only after the target and the kind of light, so a mistake in the script is reported
  // even when there is no light to show.
  if (!spotLight_) return;
  spotLight_->_isTouchEffect = phase._argListEx.text(0) != "TOUCH_EFFECT_OFF";
  // Read second, so the sixth argument wins: "TRUE" turns the effect on even beside
  // TOUCH_EFFECT_OFF.
  if (args.size() >= 6) spotLight_->_isTouchEffect = data::lowerCase(args[5]) == "true";
  spotLight_->_isTouchEffectHand = true;
  spotLight_->_alpha = tables().GetUiDefineFloatValue(UIDefine::SPOTLIGHT_ALPHA_TUTORIAL);
  if (!spotLight_->Show(target, type, size(3), size(4)))
    throw std::runtime_error("nothing of " + target->path() + " can be lit");
}

void DirectionTutorialOutGame::setLabel(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  const Place root = GetTargetUIRoot(args.text(0));
  const Place place = root ? root->find(args.text(1)) : nullptr;
  const Ref<widget::Label> label = place ? place->get<widget::Label>() : nullptr;
  if (!label) throw std::runtime_error("SET_UILABEL - NULL Target at " + std::string(args.text(1)));
  label->setText(args.text(2));
  // Once more at the end of the frame, because something else may write to the label until then.
  start([](Ref<widget::Label> label, std::string text) -> engine::Routine {
    // The label and the text are parameters, not captures, because a coroutine keeps its
    // parameters in its own frame while captures would go with the lambda object. The label is
    // tested again since it may be destroyed before the frame ends.
    co_await engine::endOfFrame();
    if (label) label->setText(text);
  }(label, std::string(args.text(2))));
}

// SHOW turns its second argument into two flags: "TRUE" gives (true, false), "HIDE" gives (false,
// true), and other words give (false, false). STEP changes nothing itself. HIDE_SKIP may stand at
// any place and works with each kind.
void DirectionTutorialOutGame::guideBar(const TutorialPhase& phase) {
  const PhaseArguments& args = phase._argList;
  const std::string_view kind = args.text(0);
  if (!guideTutorial_) return;
  if (kind == "INIT") {
    guideTutorial_->SetActive(true, false);
  } else if (kind == "TOAST") {
    guideTutorial_->SetActive(true, false);
    guideTutorial_->ShowToast(speech(args.text(1)));
  } else if (kind == "SHOW") {
    guideTutorial_->SetActive(args.text(1) == "TRUE", args.text(1) == "HIDE");
  } else if (kind != "STEP") {
    throw std::runtime_error("Invalid GuideTutorial Type:" + std::string(kind));
  }
  if (std::ranges::count(args, "HIDE_SKIP") > 0) guideTutorial_->HideSkipButton();
}

// --- targets

DirectionTutorialOutGame::Place DirectionTutorialOutGame::GetTargetUIRoot(std::string_view name) {
  const GUIManager* const gui = GUIManager::Instance();
  if (gui == nullptr) return {};
  if (name == "CurrentRootUI") return gui->_goCurrentRootUI;
  if (name == "Hud") return engine::World::current().find("COMMON_HUD");
  // Names other than the two above all lead here, so a misspelled root is looked up in this
  // layer's popup, or gives null if there is none.
  const GUILayer* const layer = popupLayer("LAST_DEPTH");
  return layer ? layer->_GoPopup : nullptr;
}

// The keywords are tried first, then the phase's first argument, and last the path below the root.
// rootName, path and keywords come from the caller, but how, name and more are read from the phase
// itself. A click trigger on a GAMEOBJECT_FIND phase therefore finds the phase's object, whatever
// path the trigger gives.
DirectionTutorialOutGame::Place DirectionTutorialOutGame::findTarget(const TutorialPhase& phase,
                                                                     std::string_view rootName,
                                                                     std::string_view path,
                                                                     const PhaseArguments& keywords) {
  const std::string_view how = phase._argList.text(0), name = phase._argList.text(1);
  const Place root = GetTargetUIRoot(rootName);
  const auto below = [&](std::string_view at) { return root ? root->find(at) : nullptr; };
  const PhaseArguments& more = phase._argListEx;
  if (keywords.text(0) == "GRID_REUSE_INDEX") {
    const Place list = below(path);
    const auto grid = list ? list->inChildren<UIGridReuse>(true) : nullptr;
    // The second extra argument is the row's index and a third one leads to a child of the row:
    // GRID_REUSE_INDEX, 2, icon gives "icon" in the row with index 2, and without the third the
    // row itself is the target.
    const Place row = grid ? grid->GetRowObjectByIndex(static_cast<int>(more.number(1))) : nullptr;
    return row && more.size() == 3 ? row->find(more[2]) : row;
  }
  // The phase gives two paths, the first for a player in a guild and the second for one without.
  if (keywords.text(0) == "CHECK_GUILD_SEQ") return below(more.text(GuildManager::IsGuildJoin() ? 1 : 2));
  // TOUCH_EFFECT_OFF concerns only the look of the light, so the search goes on. Another unknown
  // keyword gives no target rather than a wrong one, and the callers throw.
  if (!keywords.empty() && keywords.text(0) != "TOUCH_EFFECT_OFF") return {};
  if (how == "GAMEOBJECT_FIND") return engine::World::current().find(name);
  if (how == "FindActiveComponent") {
    for (const Place& top : engine::World::current().roots())
      for (const auto& marker : top->allInChildren<FindActiveComponent>())
        if (marker->Target == name) return marker->object();
    return {};
  }
  return below(path);
}

// --- requests

void DirectionTutorialOutGame::sendPacket(const TutorialPhase& phase) {
  const std::string_view request = phase._argList.text(0);
  if (request == "CG_USE_TUTORIAL") return useTutorial(phase._argList.text(1));
  if (request != "CG_EQUIP_USER_DICE") return;
  const auto id = static_cast<int32_t>(phase._argList.number(1));
  const auto dice = inventory().GetDice(id);
  if (!dice)
    throw std::runtime_error("SEND_PACKET - CG_EQUIP_USER_DICE invalid DiceID:" + std::to_string(id));
  // No request goes out for dice already equipped, so a trigger waiting for the reply would never
  // fire; the phase is ended here instead.
  if (global().EquipInfo.dice.seq == dice->seq) {
    MLog::LogWarning("SEND_PACKET - these dice are in use already: " + std::to_string(id));
    return moveOn();
  }
  NetworkProcess::Send_CG_EQUIP_USER_DICE(dice->seq, 0);
}

void DirectionTutorialOutGame::useTutorial(std::string_view configFileName) {
  const TUTORIAL_INFO* row = tables().GetTutorial(configFileName);
  if (!row) throw std::runtime_error("NULL TutorialInfo at " + std::string(configFileName));
  // Stays 0 except for tutorial_dice_buy, which sends the seq of the player's own dust together
  // with lessonDice. If the player has none, the exception comes before anything is sent.
  int64_t dust = 0;
  if (configFileName == "tutorial_dice_buy") {
    const OtherItem* owned = inventory().GetOtherItem(Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, lessonDice);
    if (!owned) throw std::runtime_error("Null DiceDust");
    dust = owned->seq;
  }
  const int64_t goods = configFileName == "tutorial_goods_smelt" ? INT64_MAX : 0;
  start(awaitUse(NetworkProcess::Send_CG_USE_TUTORIAL(row->tutorialIndex,
                                                      Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS, dust,
                                                      dust ? lessonDice : 0, 0, goods)));
}

// A refusal and a lost connection have been told to the player; the lesson ends with them.
engine::Routine DirectionTutorialOutGame::awaitUse(net::Sent request) {
  bool isAnswered = false;
  {
    // The inner block releases the lock before BreakTutorial takes the lesson down.
    const WaitLock lock;
    isAnswered = bool(co_await reply<P_GC_USE_TUTORIAL>(request));
  }
  // An answer needs nothing more here: the phase goes on through its own triggers, such as
  // RECV_PACKET.
  if (!isAnswered) tutorialManager_.BreakTutorial();
}

// --- end triggers

void DirectionTutorialOutGame::arm(const TutorialPhase& phase) {
  const int32_t index = phase.index;
  // Several triggers can be armed side by side. The first to fire ends the phase, and disarm()
  // clears the others when the next one is processed.
  for (const Trigger& trigger : phase._endTriggerList) {
    const PhaseArguments& args = trigger._argList;
    switch (trigger.type) {
      case TriggerType::TIME_END:
        watch(whenTimeEnds(args.decimal(0)));
        break;
      case TriggerType::FRAME_END:
        watch(whenFramesEnd(args.number(0)));
        break;
      case TriggerType::TARGET_APPEAR:
        // The strings are copied because the watch runs on after this call. A third argument is a
        // delay in seconds after the target has appeared.
        watch(whenTargetAppears(std::string(args.text(0)), std::string(args.text(1)),
                                args.size() == 3 ? args.decimal(2) : 0));
        break;
      case TriggerType::SCENE_CHANGED:
        watch(whenSceneChanged(args.size() == 1 ? args.decimal(0) : 0));
        break;
      case TriggerType::TARGET_UI_CLICK:
        // Leaves the loop, so triggers listed after a target click aren't armed.
        return armTargetClick(phase, trigger);
      case TriggerType::TOUCH_SCREEN:
        armTouchScreen(trigger);
        break;
      case TriggerType::RECV_PACKET:
        armPacket(args.text(0));
        break;
      default:  // clicks are matched when they come
        break;
    }
    const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
    if (!current || current->index != index) return;  // the phase has ended within the call
  }
}

void DirectionTutorialOutGame::disarm() {
  // The list is emptied before its routines are ended, so nothing that happens while they end can
  // disturb the loop.
  for (const auto& routine : std::exchange(watches_, {})) routine.end();
  // The listener isn't removed here; the 0 is what makes OnRecvPacket ignore messages that still
  // come.
  waitPacketType_ = 0;
  clicked_ = nullptr;
  drop(goTouchScreen_);
}

engine::Routine DirectionTutorialOutGame::whenTimeEnds(double seconds) {
  co_await engine::seconds(seconds);
  start(later());
}

engine::Routine DirectionTutorialOutGame::whenFramesEnd(int64_t frames) {
  // With 0 or less no frame is waited for here, though later() still waits for the end of the
  // current one.
  for (; frames > 0; --frames) co_await engine::nextFrame();
  start(later());
}

engine::Routine DirectionTutorialOutGame::whenTargetAppears(std::string root, std::string path,
                                                            double delay) {
  // The lambda may capture by reference, since root and path are held by value in this routine's
  // frame for as long as it waits.
  co_await engine::until([&] {
    const Place from = GetTargetUIRoot(root), target = from ? from->find(path) : nullptr;
    return target && target->activeInHierarchy();
  });
  if (delay > 0) co_await engine::seconds(delay);
  start(later());
}

engine::Routine DirectionTutorialOutGame::whenSceneChanged(double delay) {
  // The scene is noted when the wait begins, so only a change after that counts.
  co_await engine::until([before = global().currentScene] { return global().currentScene != before; });
  if (delay > 0) co_await engine::seconds(delay);
  start(later());
}

// Its window has closed without a tap on it: a hand that points to nothing would stay.
engine::Routine DirectionTutorialOutGame::whenTargetGoes() {
  // Watches a copy of the reference: clearing clicked_ after a tap doesn't wake it, only the end
  // of the object does.
  co_await engine::until([target = clicked_] { return !target; });
  // A value of 0 or more means that later() is already ending this phase, for instance because the
  // tap itself closed the window; the lesson then goes on.
  if (endedPhase_ < 0) start(breakOff());
}

// Runs apart from whenTargetGoes, because BreakTutorial leads to disarm(), which ends that watch.
engine::Routine DirectionTutorialOutGame::breakOff() {
  co_await engine::endOfFrame();
  tutorialManager_.BreakTutorial();
}

// A routine of its own, because the watch that starts it ends with the phase.
engine::Routine DirectionTutorialOutGame::later() {
  // The index is noted before the wait, so two triggers in one frame move on only once. If both
  // fire in phase 4, the first later() goes on to phase 5; the second finds 5 instead of 4 and
  // stops, and phase 5 isn't skipped.
  const TutorialPhase* armed = tutorialManager_.CurTutorialPhase();
  const int32_t index = armed ? armed->index : -1;
  endedPhase_ = index;
  co_await engine::endOfFrame();
  endedPhase_ = -1;
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  if (!current || current->index != index) co_return;
  drop(goBlockInput_);  // a tap on the tutor's words doesn't come here, and leaves touches locked
  moveOn();
}

// The control itself serves the tap first.
void DirectionTutorialOutGame::armTargetClick(const TutorialPhase& phase, const Trigger& trigger) {
  const std::string_view path = trigger._argList.text(1);
  if (path.empty()) throw std::runtime_error("Invalid TargetUI_Click TargetPath:");
  // The catcher of BLOCK_INPUT would take the tap that is meant for the target.
  drop(goBlockInput_);
  clicked_ = findTarget(phase, trigger._argList.text(0), path, trigger._argListEx);
  // Without a collider no tap could reach the target and the phase would wait for ever, so this
  // counts as an error and ends the lesson.
  if (!clicked_ || !clicked_->inChildren<widget::Collider>(true))
    throw std::runtime_error("No Button or No EventListener at " + std::string(path));
  watch(whenTargetGoes());
  // The hook of an earlier phase is removed first, so that one tap isn't handled twice.
  widget::Events::get().clicked.remove(clickHook_);
  clickHook_ = widget::Events::get().clicked.add(
      [this](Object& tapped) {
        if (clicked_ && tapped.isChildOf(*clicked_)) {
          // Cleared at once, so a second tap before the phase has ended starts nothing.
          clicked_ = nullptr;
          start(later());
        }
      },
      this);
}

void DirectionTutorialOutGame::armTouchScreen(const Trigger& trigger) {
  constexpr int overAll = 1000;
  drop(goBlockInput_);
  const bool isLit = spotLight_ && spotLight_->isShown();
  // Under a shown light the catcher becomes its child, otherwise it hangs on the top pivot.
  // ANYWHERE puts it at depth 1000, over the other widgets; -1 leaves those above it to take their
  // own touches.
  goTouchScreen_ = addCatcher(isLit ? spotLight_->object() : *top(), "SpotLight_EndTriggerTouch",
                              trigger._argList.text(0) == "ANYWHERE" ? overAll : -1);
  goTouchScreen_->add<widget::Button>().clicked.set(
      [this] {
        drop(goPrefabTutorial_);
        start(later());
      },
      this);
}

void DirectionTutorialOutGame::armPacket(std::string_view name) {
  // Scripts name messages without the prefix: "GC_USE_TUTORIAL" waits for P_GC_USE_TUTORIAL.
  for (const MessageKind* kind : allMessageKinds())
    if (kind->name == "P_" + std::string(name)) waitPacketType_ = kind->id;
  if (waitPacketType_ == 0) throw std::runtime_error("there is no message \"" + std::string(name) + '"');
  net::listen(net::Step::screen, waitPacketType_, *this,
              [this](const PACKET_BASE& message) { OnRecvPacket(message); });
}

void DirectionTutorialOutGame::OnRecvPacket(const PACKET_BASE& message) {
  if (message.type != waitPacketType_ || !tutorialManager_.CurTutorialPhase()) return;
  // Copied before moveOn, after which this lesson may be over or another one begun, while
  // received() still needs the name of the one that was answered.
  const std::string tutorial = tutorialManager_.tutorialName();
  // Has to be cleared before moveOn: the next phase may arm a packet of its own within that call,
  // and clearing afterwards would wipe it out.
  waitPacketType_ = 0;
  moveOn();
  const SceneActs* acts = SceneActs::of(global().currentScene);
  if (message.type == P_GC_USE_TUTORIAL::ID && acts && acts->received)
    acts->received(message.as<P_GC_USE_TUTORIAL>(), tutorial);
}
