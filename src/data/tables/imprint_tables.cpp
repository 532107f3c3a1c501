#include "data/tables/imprint_tables.h"

#include "data/records/rows_imprint.h"
#include "data/records/rows_plain.h"
#include "data/tables/table_reading.h"  // makes these tables' read()

ImprintTables::ImprintTables() : ImprintBuffCondition(data::by<&ImprintSkillTypeRow::imprintId>) {}
ImprintTables::~ImprintTables() = default;
