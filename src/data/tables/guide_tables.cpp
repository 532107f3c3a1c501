#include "data/tables/guide_tables.h"

#include "core/saved.h"
#include "data/records/rows_attendance.h"
#include "data/records/rows_guide.h"
#include "data/records/rows_mode.h"
#include "data/records/rows_plain.h"
#include "data/tables/local_tutorials.h"
#include "data/tables/table_reading.h"

using data::firstWhere;

GuideTables::GuideTables()
    : _tutorialList(data::by<&TUTORIAL_INFO::tutorialIndex>),
      _testModeCharacterBanList("Client/character_test_mode"),
      _testModeDiceBanList("Client/dice_test_mode") {}

GuideTables::~GuideTables() = default;

const TUTORIAL_INFO* GuideTables::GetTutorial(int32_t tutorialIndex) const {
  return _tutorialList.find(tutorialIndex);
}

const TUTORIAL_INFO* GuideTables::GetTutorial(std::string_view configFileName) const {
  return firstWhere(_tutorialList,
                    [&](const TUTORIAL_INFO& row) { return row.configFileName == configFileName; });
}

void GuideTables::LoadLocalTutorials() {
  LocalTutorialStates.clear();
  for (const char* name : localTutorials) LocalTutorialStates.emplace(name, Saved<bool>(name).exists());
}
