/*
 * Decides whether the player can go into the guild raid, and opens either the setup popup or an
 * offer to buy a ticket. The offer is shown under whyNoRaidTicket, which builds on whyNoRaid, so
 * what bars a raid also bars the purchase.
 */
#include "guild/shared/raid_tickets.h"

#include "app/guild_manager.h"
#include "app/tickets.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "guild/shared/guild_requests.h"
#include "items/wallet_checks.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/titled_question.h"
#include "ui/while_allowed.h"

namespace {

// Free ones may come meanwhile.
Refusal whyNoRaidTicket() {
  if (Refusal refusal = whyNoRaid()) return refusal;
  // With 1 ticket or more the purchase is refused, since there is nothing left to offer.
  return tickets().UserGuildRaidInfo.ticketCnt < 1 ? Refusal() : Refusal::toast("raid_ticket_again");
}

void offerRaidTicket() {
  const int64_t most = setting(GLOBAL_DATA::MAX_GUILD_RAID_TICKET_CHARGE_COUNT);
  showWhileAllowed(whyNoRaidTicket,
                   {.popupType = PopupType::TITLE_OKCANCEL,
                    .taskName = text::of("raid_ticket_2"),
                    .message = text::of("raid_ticket_2_1", tickets().UserGuildRaidInfo.chargeCount, most),
                    .arg = TitledQuestion::BUY_RAID_TICKET,
                    .okAction = [] {
                      // The price and the wallet are read when the player presses OK, not when the
                      // question opens.
                      if (util::CheckWallet(Define::ITEM_TYPE::ITEM_TYPE_CASH, raidTicketPrice()))
                        NetworkProcess::Send_CG_GUILD_RAID_BUY_TICKET();
                    }});
}

}  // namespace

Refusal whyNoRaid() {
  if (!GuildManager::IsGuildJoin()) return Refusal::dialog("none_guilduser_raid");
  if (!GuildManager::IsGuildRaidTime()) return Refusal::dialog("NONE_GUILD_RAID_TIME");
  return guild()._ownerInfo ? Refusal() : Refusal::dialog("NONE_GUILD");
}

void enterRaid(int32_t bossId) {
  if (tickets().UserGuildRaidInfo.ticketCnt < 1) return offerRaidTicket();
  PopupManager::ShowPopupEx({.popupType = PopupType::GUILD_RAID_SETTING, .arg = bossId});
}
