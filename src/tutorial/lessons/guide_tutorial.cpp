/*
 * Ends a lesson early at the player's wish and animates the box in which somebody speaks. A press
 * on the skip button gathers the lessons that belong together, has each of them recorded as done,
 * breaks off the running one through _tutorialManager and then changes to the lobby, unless a room
 * expects the player. Lessons with a row in the table are reported to the server, while those
 * without one are noted by noteLessonHeard. The order matters: the running lesson's name is read
 * before the lesson is broken off, and the popups are closed before the scene changes.
 */
#include "tutorial/lessons/guide_tutorial.h"

#include "app/application.h"
#include "app/game_global.h"
#include "app/lesson_states.h"
#include "app/lobby_state.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/characters/large_portrait.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "missions/duelist/guide_missions.h"
#include "tutorial/lessons/scene_acts.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/gui_manager.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/template_class.h"
#include "widgets/button.h"
#include "widgets/label.h"

namespace {

const TemplateClass<GuideTutorial> registered{"GuideTutorial", "GUIDE_TUTORIAL"};
const engine::ComponentClass<TutorialDialogue> dialogue{
    "TutorialDialogue",
    {{"OnFinishAni", &TutorialDialogue::OnFinishAni},
     {"SetGuideRewardCharacter", &TutorialDialogue::SetGuideRewardCharacter}}};

// Lessons that lead on to another one, which is skipped with them.
constexpr std::pair<std::string_view, std::string_view> chains[] = {
    {"tutorial_newbie_guide_nickname", firstRewardLesson},
    {"tutorial_skillcard_gacha", "tutorial_skillcard_equip"},
    {"tutorial_dice_gacha", "tutorial_dice_buy"},
    {"tutorial_goods_enchant", "tutorial_goods_smelt"}};

// Goes one step along the chains and gives an empty string at the end. So "tutorial_dice_gacha"
// gives "tutorial_dice_buy", which itself gives "", and a caller can walk on until the name is
// empty.
std::string lessonAfter(std::string_view lesson) {
  const auto* chain =
      std::ranges::find(chains, lesson, &std::pair<std::string_view, std::string_view>::first);
  return chain == std::end(chains) ? "" : std::string(chain->second);
}

// All lessons of the guide mission in progress, unless the player skips one that is not among them.
std::vector<std::string> skippedWith(const std::string& running) {
  // The result has at least one entry, though it may be an empty name. With a mission on
  // "tutorial_dice_gacha", skipping "tutorial_dice_buy" gives both lessons, but skipping
  // "tutorial_goods_smelt" gives that one alone.
  const auto mission = util::GetProgressingGuideMission();
  if (!mission || mission->tutorial_filename.empty()) return {running};
  std::vector<std::string> lessons{mission->tutorial_filename};
  if (const auto next = lessonAfter(lessons.front()); !next.empty()) lessons.push_back(next);
  const bool isOneOfThem = running.empty() || std::ranges::count(lessons, running) > 0;
  return isOneOfThem ? lessons : std::vector{running};
}

// The flag is set here as well, because the server does not answer and the lesson must not come again.
void skip(std::string_view tutorial) {
  // The state is checked first, so for a lesson without one the table row is not dereferenced and
  // nothing is sent. If sending reports failure, the state stays as it was.
  int32_t* state = lessonState(tutorial);
  if (state && NetworkProcess::Send_CG_SKIP_TUTORIAL(tables().GetTutorial(tutorial)->tutorialIndex))
    *state = Define::TUTORIAL_STATE::TUTORIAL_STATE_SUCCESS;
}

// Who has accepted an invitation gets ready in the popup before the match, while the host waits.
bool isExpectedInRoom() {
  // The pointer form of any_cast gives null for an argument of another type, so a popup opened
  // with something else does not count as an invitation.
  const POPUP_Base* const setting = PopupManager::GetPopupRoot(PopupType::POPUP_GAME_SETTING);
  const auto* arg = setting ? std::any_cast<GameSettingArg>(&setting->_PopupInfo.arg) : nullptr;
  return (arg && arg->_isGuest) || global().isIn(GameGlobal::SCENE::SCENE_ROOM);
}

}  // namespace

void GuideTutorial::created() {
  if (const auto button = goBtnSkip_->get<widget::Button>())
    button->clicked.set([this] { OnButton_btn_skip(); }, this);
}

void GuideTutorial::SetActive(bool val, bool isShowHideEffect) {
  if (val) {
    // Brings the button back in case HideSkipButton has hidden it during an earlier lesson.
    goBtnSkip_->setActive(true);
    object().setActive(true);
  } else if (isShowHideEffect) {
    util::WaitAnimation(engine::Ref<engine::Object>(object()), "guide_tutorial_out");
  } else {
    object().setActive(false);
  }
}

void GuideTutorial::ShowToast(const std::string& text) {
  lblToastMsg_->setText(text);
  goToastPop_->setActive(true);
}

void GuideTutorial::OnButton_btn_skip() {
  const std::string running = _tutorialManager ? _tutorialManager->tutorialName() : "";
  const std::vector<std::string> lessons = skippedWith(running);
  SceneActs::tellSkipped(lessons.front());
  for (const std::string& lesson : lessons)
    if (!lesson.empty()) skip(lesson);
  // Walks the chain from the running lesson and notes each one that has no row in the table. It
  // stops at the first that has a row, since skip takes care of those.
  for (std::string lesson = running; !lesson.empty() && !tables().GetTutorial(lesson);
       lesson = lessonAfter(lesson))
    noteLessonHeard(lesson);
  if (_tutorialManager) _tutorialManager->BreakTutorial();
  if (isExpectedInRoom()) return;
  if (GUIManager* const gui = GUIManager::Instance()) gui->ClearAllPopup();
  global().ChangeScene(GameGlobal::SCENE::SCENE_LOBBY);
}

void TutorialDialogue::OnFinishAni(int32_t finishAniType) {
  const auto player = object().get<engine::ClipPlayer>();
  if (finishAniType == FINISH_TYPE::DIALOGUE_IN && player) player->play("tutorial_dialogue_touch");
}

void TutorialDialogue::SetGuideRewardCharacter(int32_t charId) {
  constexpr int depth = 7;
  if (const auto place = util::Find(object(), "main/charRoot"))
    GUICharacterLargePrefab::Create(charId, *place, depth, false);
}
