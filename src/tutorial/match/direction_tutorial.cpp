/*
 * Plays the first match as a lesson. Init has to come before begin, as it sets the match and the
 * rules server that the rest relies on; begin then builds the overlay, binds the ways out and
 * starts the phase list. From there taps that the current phase waits for move the TutorialManager
 * on, which calls back with each phase and at the end with TerminateTutorialPhase. A first run is
 * reported to the server, and its answer decides which popup or scene follows; a player who has
 * cleared the lesson before goes to the result without a report.
 */
#include "tutorial/match/direction_tutorial.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/lesson_states.h"
#include "app/story_flow.h"
#include "commerce/shop/account_requests.h"
#include "core/game_state.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/assets.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/board/shared_places.h"
#include "match/core/ingame_main.h"
#include "match/core/match_holds.h"
#include "match/core/story_match.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/local/dummy_server.h"
#include "match/pieces/dice_control.h"
#include "match/pieces/ingame_character.h"
#include "match/pieces/roll_button.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/story.h"
#include "platform/front/analytics.h"
#include "platform/front/player_helpers.h"
#include "tutorial/shared/continue_question.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/replies.h"
#include "widgets/button.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/measure.h"

using engine::Object;
using engine::Ref;
using engine::Routine;
using Popups = INGAME_POPUP_TYPE;
using State = Define::TUTORIAL_STATE;

namespace {

const engine::ComponentClass<direction_tutorial, MatchLesson> registered{"direction_tutorial"};

constexpr const char* lesson = "tutorial_ingame";

// A question of the lesson, or its result. Its answer goes to `_callBackFunc`.
class TutorialQuestion : public popup_base {
 public:
  void Init(ingame_popup_manager& popups) override {
    constexpr int inFront = 260;  // of the tutor's words
    popup_base::Init(popups);
    object().getOrAdd<widget::Panel>().setDepth(inFront);
  }
};
const MatchPopup<TutorialQuestion> question{"popup_tutorial_question", "INGAME_TUTORIAL_POPUP_EXIT"};
const TemplateUseOf<TutorialQuestion> replay{"INGAME_TUTORIAL_POPUP_EXIT_REPLAY"},
    result{"INGAME_TUTORIAL_RESULT"};

// Marks the exit of the lesson in its template.
class Tutorial_btn_exit : public engine::Component {};
const engine::ComponentClass<Tutorial_btn_exit> exitMark{"Tutorial_btn_exit"};

// The lesson's own mark lies on that of the turn, or stands above the figure while there is none.
class LiesOnTurnMark : public engine::Component {
 public:
  void lateUpdate() override {
    const auto mount = object().parent();
    const auto piece = mount ? mount->inParents<ingame_character>() : nullptr;
    if (!piece) return;
    // Looked up until it is found, then kept.
    if (!stage_) stage_ = engine::World::current().findComponent<MatchStage>();
    const Ref<Object> mark = stage_ ? stage_->GetMarkerItem(piece->PlayerID).turn : nullptr;
    const engine::Vec3 usual = mount->worldPosition();
    // The turn's mark is followed only while it is active and hangs on the same mount as this
    // object. Otherwise x comes from the figure, and y and z from the mount.
    object().setWorldPosition(mark && mark->active() && mark->parent() == mount
                                  ? mark->worldPosition()
                                  : engine::Vec3{placeOfFigure(*piece).x, usual.y, usual.z});
  }

 private:
  Ref<MatchStage> stage_;
};

// Lies on the roll button, which comes closer while it is held, and is as large for it as before. With `beside`
// it keeps its own size and stands that far from the middle of the button at rest.
class FollowsRollButton : public engine::Component {
 public:
  // Remembers the size at rest, since lateUpdate scales from it each time; scaling the current
  // size would let the growth pile up.
  void created() override {
    if (const auto widget = object().get<widget::Widget>()) {
      width_ = widget->width();
      height_ = widget->height();
    }
  }
  void lateUpdate() override {
    if (!stage_) stage_ = engine::World::current().findComponent<MatchStage>();
    const auto button =
        stage_ && stage_->_diceControl ? stage_->_diceControl->GetUIMessageRollBTN() : nullptr;
    const Ref<Object> face = button ? button->face() : nullptr;
    const auto widget = object().get<widget::Widget>();
    if (!face || !widget) return;
    const float growth = button->growth();
    object().setWorldPosition(widget::seenFrom(face->worldPosition(), *face, object()));
    // The position has just been set to that of the button, so the offset does not add up over the
    // calls. With a growth of 1.2, a `beside` of 100 puts it 120 away, while without `beside` a
    // width of 200 becomes 240.
    if (beside_ != 0)
      object().setPosition(object().position() + engine::Vec3{beside_ * growth, 0, 0});
    else
      widget->setSize(static_cast<int>(width_ * growth), static_cast<int>(height_ * growth));
  }
  void fields(engine::FieldVisitor& f) override { f("beside", beside_); }

 private:
  Ref<MatchStage> stage_;
  float width_ = 0, height_ = 0, beside_ = 0;
};
const engine::ComponentClass<FollowsRollButton> followsRollButton{"FollowsRollButton"};

// Counts until the next login, so that the lobby does not lead back at once.
void countAsDone() {
  if (int32_t* state = lessonState(lesson)) *state = State::TUTORIAL_STATE_SUCCESS;
}

}  // namespace

bool direction_tutorial::isReplay() { return gameState<StoryMatch>().isReplayIngame; }

// --- set-up

void direction_tutorial::Init(ingame_main& main, dummy_server& dummyServer) {
  main_ = main;
  dummyServer_ = dummyServer;
  main.notes<MatchHolds>()._bUsePlayerTurnLimiTime = false;
  // Takes the first player who is not the owner of this device's account; -1 stands for not found
  // yet, and later players don't replace the one found.
  for (const auto& player : main._players)
    if (player->PlayerID() != me() && enemyPlayerID_ == -1) enemyPlayerID_ = player->PlayerID();
}

// The views are there by now.
void direction_tutorial::begin() {
  const auto board = main_->object().get<MatchStage>();
  if (!board || !board->_uiRoot) return;
  makeOverlay();
  // Without its overlay or its phases the lesson can't be played. It then counts as done before
  // the lobby is entered, or the lobby would lead back here.
  if (!tutorialRoot_ || !tutorialManager_.LoadPhaseList(lesson)) {
    countAsDone();
    return OnExitFromTutorial();
  }
  // The order matters: bindExits finds the exit button that CheckForceProcess may hide, and
  // forceProcess_ has to be settled before the purses are looked at and the first phase runs.
  bindExits();
  CheckForceProcess();
  MakePopupTutorialContinue();
  if (const auto tutors = hud(enemyPlayerID_); tutors && !forceProcess_)
    tutors->purses().ShowNoMoney();  // both are filled together
  tutorialManager_.ProcessPhase(0);
}

void direction_tutorial::makeOverlay() {
  constexpr int portraitDepth = 48;
  charTurnCursor_ = engine::assets::instantiate("Prefab/TUTORIAL_INGAME_CURSOR_TURN");
  if (charTurnCursor_) charTurnCursor_->add<LiesOnTurnMark>();
  // Leaves tutorialRoot_ null when the template can't be added, which begin() checks for after
  // this call.
  tutorialRoot_ = widget::addTemplate(*stage()._uiRoot, "Prefab/TUTORIAL_INGAME");
  if (!tutorialRoot_) return;
  blockTouchBox_ = tutorialRoot_->find("BlockTouchBox_panel/BlockTouchBox");
  start(ActiveTouchBaseUI(false));
  if (const Place light = widget::addTemplate(*tutorialRoot_, "Prefab/SpotLight")) {
    spotLight_ = light->getOrAdd<GUISpotLight>();
    spotLight_->_isReplaySpotLight = spotLight_->_isTouchEffect = true;
    spotLight_->Hide();
  }

  // The template has to hold this part, for the tap area, the portraits and the text of the
  // dialogue are all looked up beneath it.
  goDialog_ = part("description", false);
  if (const Place touch = util::FindChildRecursive(*goDialog_, "btn_touch"))
    touch->getOrAdd<widget::Button>().clicked.set([this] { OnClick_Dialog(); }, this);
  if (const Place mine = goDialog_->find("main/pivot_me")) {
    largePrefabMe_ = GUICharacterLargePrefab::Create(UIDefine::TutorialMeCharacterID, *mine, portraitDepth);
    largePrefabMeAd_ =
        GUICharacterLargePrefab::CreateAdd(UIDefine::TutorialMeCharacterIDAd, *mine, portraitDepth);
  }
  if (const Place theirs = goDialog_->find("main/pivot_enemy"))
    largePrefabEnemy_ =
        GUICharacterLargePrefab::Create(UIDefine::TutorialEnemyCharacterID, *theirs, portraitDepth);
  goDialog_->setActive(false);
  dialogLabel_ = util::FindChildRecursive(*goDialog_, "text_01")->get<widget::Label>();

  goBlockArrow_ = part("allow_building", false);
  goReward_ = tutorialRoot_->find("AnchorTop/navigation/reward");
  goEffectAddReward_ = tutorialRoot_->find("AnchorTop/navigation/eff_add_gold");
  goNavi_ = tutorialRoot_->find("AnchorTop/navigation/navigation_start");
  goCurStep_ = tutorialRoot_->find("AnchorTop/navigation/navigation_txt");
}

// Connects what the player answers with how the lesson is left. The replay and result popups lead
// to the lobby whatever the answer is; the exit question does something only on a yes, which goes
// through report().
void direction_tutorial::bindExits() {
  auto& popups = ingame_popup_manager::of(*main_);
  for (const int32_t type : {Popups::TUTORIAL_EXIT_REPLAY, Popups::TUTORIAL_RESULT})
    if (const auto popup = popups.GetPopup(type))
      popup->_callBackFunc = [this](bool) { OnExitFromTutorial(); };
  if (const auto popup = popups.GetPopup(Popups::TUTORIAL_EXIT))
    popup->_callBackFunc = [this](bool leaves) {
      if (leaves) report(true);
    };

  const Place table = tutorialRoot_->find("AnchorTop/navigation/Table");
  goBtnExit_ = table->find("tutorial_btn_exit/INGAME_TUTORIAL_BTN_EXIT");
  if (const Place button = goBtnExit_ ? goBtnExit_->find("btn_exit") : nullptr)
    button->get<widget::Button>()->clicked.set(
        [this] {
          // A replay asks with the continue popup, whose answer leads straight to the lobby; a
          // first run asks with the exit popup, whose yes is reported to the server.
          if (isReplay())
            ToggleTutorialQuit();
          else
            OnShowPopupTutorialExit();
        },
        this);
  if (const Place account = table->find("btn_account")) {
    account->setActive(IsShowOtherAccountButton());
    account->get<widget::Button>()->clicked.set([] { util::ShowOtherAccountPopup(); }, this);
  }
}

// Decides whether a first run is resumed. The saved mission index has to be at least 1: with 0 the
// lesson starts afresh, with 2 forceProcess_ is set, the exit button is hidden and the
// reconnecting notice is put up. Who has cleared the lesson is not resumed, whatever is saved.
void direction_tutorial::CheckForceProcess() {
  if (util::IsClearIngameTutorial()) return;
  completedLastMissionIdx_ = lastMissionCompleted;
  if (completedLastMissionIdx_ < 1) return;
  forceProcess_ = true;
  if (goBtnExit_) goBtnExit_->setActive(false);
  reconnectedInfo_ = engine::assets::instantiate("Prefab/COMMON_RECONNECTED",
                                                 stage()._uiRoot->find("AlwaysOnTop/Panel").get());
  util::WaitAnimation(reconnectedInfo_, "common_reconnecting");
}

void direction_tutorial::MakePopupTutorialContinue() {
  const Place panel = stage()._uiRoot->find("AlwaysOnTop/Panel");
  // Stays null if the panel or the template is missing; the toggle and the back key then do
  // without the popup.
  goPopupTutorialContinue_ = panel ? widget::addTemplate(*panel, "Prefab/TUTORIAL_POPUP_CONTINUE") : nullptr;
  if (!goPopupTutorialContinue_) return;
  constexpr int inFront = 400;  // of everything that the lesson shows
  goPopupTutorialContinue_->getOrAdd<widget::Panel>().setDepth(inFront);
  bindContinueQuestion(*goPopupTutorialContinue_, *this, [this] {
    if (isReplay())
      OnExitFromTutorial();
    else
      report(true);
  });
}

void direction_tutorial::ToggleTutorialQuit() {
  if (goPopupTutorialContinue_) goPopupTutorialContinue_->setActive(!goPopupTutorialContinue_->active());
}

// A newcomer goes on in what the tutor says. Who has played the first match before is asked about leaving.
void direction_tutorial::OnBackKey() {
  // While the question is open, the back key closes it instead of tapping on in the dialogue
  // behind it.
  const bool asks = goPopupTutorialContinue_ && goPopupTutorialContinue_->active();
  if (!util::IsClearIngameTutorial() && !asks && goDialog_ && goDialog_->active())
    OnClick_Dialog();
  else
    ToggleTutorialQuit();
}

// --- leaving and ending

void direction_tutorial::OnShowPopupTutorialExit() {
  ingame_popup_manager::of(*main_).Show(Popups::TUTORIAL_EXIT);
}

// The list has ended, or was broken off.
void direction_tutorial::TerminateTutorialPhase() {
  // The manager calls this at the end of the list and again whenever BreakTutorial is called, so
  // the flag keeps the result or the report from coming twice.
  if (isOver_) return;
  isOver_ = true;
  if (util::IsClearIngameTutorial())
    showResult();
  else
    report(false);
}

// Ends a first run, with isExit telling whether the player chose to leave or the phases ran out.
// If the lesson was cleared before, or no state is kept for it, there is nothing to report and the
// lobby follows at once.
void direction_tutorial::report(bool isExit) {
  const int32_t* state = lessonState(lesson);
  if (util::IsClearIngameTutorial() || !state) return OnExitFromTutorial();
  // The event goes out only while no state has been set, so a lesson that already counts as done
  // does not send it again.
  if (*state == State::TUTORIAL_STATE_NONE)
    RUVPluginHelper::SendEvent(isExit ? InAppLog::Tutorial_Exit : InAppLog::Tutorial, lesson);
  start(awaitReport(tables().GetTutorial(lesson)->tutorialIndex, isExit));
}

// Nobody has to stay because the server refuses or does not answer, and who leaves is not led back.
Routine direction_tutorial::awaitReport(int32_t index, bool isExit) {
  // The request carries SUCCESS for an exit too. What follows depends on the state in the answer
  // and on isExit, not on what was sent.
  const auto answer = co_await reply<P_GC_USE_TUTORIAL>(
      NetworkProcess::Send_CG_USE_TUTORIAL(index, State::TUTORIAL_STATE_SUCCESS, 0, 0, 0, 0));
  // Three outcomes. With the state EXIT the saved mission is kept, the lesson counts as done here
  // and the replay popup appears. With another state the saved mission is forgotten, and the
  // result follows, or the lobby if the player was leaving. With no answer the saved mission is
  // kept, the lesson counts as done and the lobby follows.
  const bool hasLeft = answer && answer->state == State::TUTORIAL_STATE_EXIT;
  if (answer && !hasLeft) lastMissionCompleted.forget();  // nobody goes on with a lesson that is over
  if (!answer || hasLeft) countAsDone();
  if (hasLeft)
    ingame_popup_manager::of(*main_).Show(Popups::TUTORIAL_EXIT_REPLAY);
  else if (answer && !isExit)
    showResult();
  else
    OnExitFromTutorial();
}

void direction_tutorial::showResult() {
  if (tutorialRoot_) tutorialRoot_->setActive(false);
  // Inside a running story the flow moves on by itself, so no result popup is shown.
  if (gameState<StoryMatch>().isPlaying) return storyFlow.MoveNext(true);
  // If the popup can't be shown, nothing would be left to tap, so the lobby follows directly.
  if (!ingame_popup_manager::of(*main_).Show(Popups::TUTORIAL_RESULT)) OnExitFromTutorial();
}

void direction_tutorial::OnExitFromTutorial() { global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY); }

// --- taps

void direction_tutorial::OnClick_EndTrigger(int32_t endTriggerType) {
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  // A tap that the current phase does not wait for is dropped, as is one that comes between
  // lessons.
  if (!current || !current->endsBy(endTriggerType)) return;
  // The touch effect is taken down before moving on, because `current` points into the phase list,
  // which is cleared once the last phase is over.
  if (current->type == TUTORIAL_PHASE_TYPE::SHOW_TOUCH_EFFECCT) {
    start(ActiveTouchBaseUI(false));
    showParts(*current, false);
  }
  tutorialManager_.MoveNextPhase();
}

// Goes on from a tap on the dialogue and keeps the box open if the same speaker continues.
void direction_tutorial::OnClick_Dialog() {
  const TutorialPhase* current = tutorialManager_.CurTutorialPhase();
  if (!enableCloseDialog_ || !current || !current->endsBy(TUTORIAL_PHASE_END_TRIGGER_TYPE::DIALOGUE_CLICK))
    return;
  // Copied, since moving on may clear the list that `current` points into.
  const std::string speaker(current->_argList.text(0));
  tutorialManager_.MoveNextPhase();
  // This need not be the very next entry: phases without end triggers are passed within the call
  // above. If two dialogues by "enemy" have only such a phase between them, the box stays open; if
  // the other one speaks next, it is closed here.
  const TutorialPhase* next = tutorialManager_.CurTutorialPhase();
  if (!next) return;
  const bool speaks =
      next->type == TUTORIAL_PHASE_TYPE::SHOW_DIALOGUE || next->type == TUTORIAL_PHASE_TYPE::SHOW_DIALOGUE_AD;
  goDialog_->setActive(speaks && next->_argList.text(0) == speaker);
}

// --- who is who

int64_t direction_tutorial::me() const { return global().OwnerInfo.accountSeq; }
int64_t direction_tutorial::turnPlayer() const { return dummyServer_->CurrentPlayerID(); }
Player& direction_tutorial::player(int64_t id) const { return main_->ExpectPlayer(id); }
// Relies on the check in begin(), which goes no further when the match has no MatchStage.
MatchStage& direction_tutorial::stage() const { return *main_->object().get<MatchStage>(); }
// Searches below tutorialRoot_, so it may be called only once makeOverlay has added the overlay.
direction_tutorial::Place direction_tutorial::part(std::string_view name, bool exactly) const {
  return util::FindChildRecursive(*tutorialRoot_, name, exactly);
}
