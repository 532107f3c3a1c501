#include "app/lesson_states.h"

#include "app/privileges.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"

int32_t* lessonState(std::string_view name) {
  const TUTORIAL_INFO* lesson = tables().GetTutorial(name);
  auto& states = global().ownRecords().privilegeInfo.tutorial;
  const bool isKnown = lesson && lesson->tutorialIndex >= 0 && lesson->tutorialIndex < std::ssize(states);
  return isKnown ? &states[lesson->tutorialIndex] : nullptr;
}
