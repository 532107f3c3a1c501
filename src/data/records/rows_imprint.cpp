#include "data/records/rows_imprint.h"

#include "data/records/row_registry.h"

TABLE_ROWS(IMPRINT_CONST_INFO, IMPRINT_ENHANCE_INFO, IMPRINT_MATERIAL_INFO, IMPRINT_TICKET_INFO,
           IMPRINT_ASSISTANCE_INFO, IMPRINT_RARE_INFO)
