/*
 * Loads the phases of one lesson and steps through them. ProcessPhase hands each phase to the
 * player and runs straight on while a phase has no end trigger; one that has some waits until
 * MoveNextPhase is called. Past the last phase the lesson is noted as heard, whereas BreakTutorial
 * ends it without that.
 */
#include "tutorial/lessons/tutorial_manager.h"

#include "app/application.h"
#include "core/mlog.h"
#include "core/resource_manager.h"
#include "platform/front/analytics.h"
#include "tutorial/lessons/scene_acts.h"

bool TutorialManager::LoadPhaseList(std::string_view fileName) {
  tutorialName_ = fileName;
  filePath_ = "Data/Tutorial/" + tutorialName_;
  const auto bytes = ResourceManager::LoadByte(filePath_, "json");
  if (!bytes) {
    MLog::LogError("Not Exist Tutorial JSON : " + filePath_);
    return false;
  }
  try {
    tutorialPhaseList_ = readPhases({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
  } catch (const std::exception& error) {
    MLog::LogError(filePath_ + ": " + error.what());
    return false;
  }
  return true;
}

const TutorialPhase* TutorialManager::phaseAt(int32_t index) const {
  return index >= 0 && index < std::ssize(tutorialPhaseList_) ? &tutorialPhaseList_[index] : nullptr;
}

void TutorialManager::forget() {
  tutorialPhaseList_.clear();
  curTutorialPhase_ = -1;
}

void TutorialManager::ProcessPhase(int32_t index) {
  constexpr float seconds = 0.5F;  // a tap that was meant for the phase before must not hit this one
  hold_.emplace(seconds);
  for (;; ++index) {
    curIndex_ = index;
    if (phaseAt(index) == nullptr) break;
    curTutorialPhase_ = index;
    const TutorialPhase phase = *CurTutorialPhase();  // a new lesson may replace the list meanwhile
    directionBehaviour_.ProcessTutorialPhase(phase);
    // Read anew because the player may have moved on or ended the lesson inside the call. If a
    // nested ProcessPhase has finished the list, this is null and the outer loop returns without
    // ending the lesson twice.
    const TutorialPhase* current = CurTutorialPhase();
    if (current == nullptr || !current->_endTriggerList.empty()) return;
    index = current->index;
  }

  if (tutorialName_ == firstRewardLesson) RUVPluginHelper::SendEvent(InAppLog::Guide_First_Reward_Complete);
  forget();
  // The name is emptied before the player hears of the end, so tutorialName() tells a lesson that
  // is done from one that was broken off.
  noteLessonHeard(std::exchange(tutorialName_, {}));
  directionBehaviour_.TerminateTutorialPhase();
}

void TutorialManager::MoveNextPhase() {
  if (const TutorialPhase* current = CurTutorialPhase()) ProcessPhase(current->index + 1);
}

void TutorialManager::BreakTutorial() {
  hold_.reset();
  // Asked before forget(), which would leave no current phase; between lessons nobody is told of a
  // skip.
  if (CurTutorialPhase()) SceneActs::tellSkipped(tutorialName_);
  forget();
  curIndex_ = 0;
  directionBehaviour_.TerminateTutorialPhase();
}
