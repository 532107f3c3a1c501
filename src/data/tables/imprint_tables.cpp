#include "data/tables/imprint_tables.h"

#include "data/records/rows_plain.h"

ImprintTables::ImprintTables() : ImprintBuffCondition(data::by<&ImprintSkillTypeRow::imprintId>) {}
ImprintTables::~ImprintTables() = default;
