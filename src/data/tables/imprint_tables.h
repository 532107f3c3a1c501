// Imprinting goods and skill cards: its rules, levels, materials and tickets.
#pragma once

#include "data/tables/table.h"

struct IMPRINT_ASSISTANCE_INFO;
struct IMPRINT_CONST_INFO;
struct IMPRINT_ENHANCE_INFO;
struct IMPRINT_MATERIAL_INFO;
struct IMPRINT_RARE_INFO;
struct IMPRINT_TICKET_INFO;
struct ImprintSkillTypeRow;

class ImprintTables {
 public:
  // The first row of a kind, level or id counts.
  data::TableList<IMPRINT_CONST_INFO> ImprintConstInfos;
  data::TableList<IMPRINT_ENHANCE_INFO> ImprintEnhanceInfos;
  data::TableList<IMPRINT_MATERIAL_INFO> ImprintMaterialInfos;
  data::TableList<IMPRINT_TICKET_INFO> ImprintTicketInfos;
  data::TableList<IMPRINT_ASSISTANCE_INFO> ImprintAssistanceInfos;
  data::TableList<IMPRINT_RARE_INFO> ImprintRareInfos;
  data::TableGroups<ImprintSkillTypeRow> ImprintBuffCondition;  // by imprintId

 protected:
  ImprintTables();
  ~ImprintTables();
};
