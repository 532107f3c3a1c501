#include "app/tickets.h"

#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"

const GACHA_TICKET_INFO* ticketForDraw(int32_t mallIndex, int32_t gachaId) {
  return data::firstWhere(tables()._lstGachaTicketInfo, [&](const GACHA_TICKET_INFO& row) {
    return row.gachaType == mallIndex && row.gachaID == gachaId;
  });
}
