// For tests about what the player owns: tables of their own, and a day from which times count.
#pragma once

#include "core/time_manager.h"
#include "data/tables/test_tables.h"

struct OwnedTest : TablesTest {
  OwnedTest() { TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-06-01")); }
};
