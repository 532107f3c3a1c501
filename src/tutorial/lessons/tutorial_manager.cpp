#include "tutorial/lessons/tutorial_manager.h"

#include "core/mlog.h"
#include "core/resource_manager.h"
#include "data/tables/data_manager.h"
#include "engine/settings.h"
#include "platform/front/analytics.h"

bool TutorialManager::LoadPhaseList(std::string_view fileName) {
  _tutorialName = fileName;
  _filePath = "Data/Tutorial/" + _tutorialName;
  const auto bytes = ResourceManager::LoadByte(_filePath, "json");
  if (!bytes) {
    MLog::LogError("Not Exist Tutorial JSON : " + _filePath);
    return false;
  }
  try {
    _tutorialPhaseList = readPhases({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
  } catch (const std::exception& error) {
    MLog::LogError(_filePath + ": " + error.what());
    return false;
  }
  return true;
}

const TutorialPhase* TutorialManager::phaseAt(int32_t index) const {
  return index >= 0 && index < std::ssize(_tutorialPhaseList) ? &_tutorialPhaseList[index] : nullptr;
}

void TutorialManager::forget() {
  _tutorialPhaseList.clear();
  _curTutorialPhase = -1;
}

void TutorialManager::ProcessPhase(int32_t index) {
  constexpr float seconds = 0.5F;  // a tap that was meant for the phase before must not hit this one
  hold_.emplace(seconds);
  for (;; ++index) {
    _curIndex = index;
    if (phaseAt(index) == nullptr) break;
    _curTutorialPhase = index;
    const TutorialPhase phase = *CurTutorialPhase();  // a new lesson may replace the list meanwhile
    _directionBehaviour.ProcessTutorialPhase(phase);
    const TutorialPhase* current = CurTutorialPhase();
    if (current == nullptr || !current->_endTriggerList.empty()) return;
    index = current->index;
  }

  if (_tutorialName == "tutorial_newbie_guide_popup")
    RUVPluginHelper::SendEvent(InAppLog::Guide_First_Reward_Complete);
  forget();
  storeCompletion(std::exchange(_tutorialName, {}));
  _directionBehaviour.TerminateTutorialPhase();
}

void TutorialManager::MoveNextPhase() {
  if (const TutorialPhase* current = CurTutorialPhase()) ProcessPhase(current->index + 1);
}

void TutorialManager::BreakTutorial() {
  hold_.reset();
  forget();
  _curIndex = 0;
  _directionBehaviour.TerminateTutorialPhase();
}

void TutorialManager::storeCompletion(const std::string& tutorialName) {
  if (tutorialName.empty()) return;
  engine::settings::setInt(tutorialName, 1);
  DataManager::get().LocalTutorialStates.insert_or_assign(tutorialName, true);
}
