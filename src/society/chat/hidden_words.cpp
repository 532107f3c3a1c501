/*
 * Rewards players for typing certain words in the chat. The text is looked up among the event
 * rows, and a request goes out if the event is enabled and its present not yet taken. The flag is
 * set only when the server's reply arrives, together with the mail that holds the present.
 */
#include "society/chat/hidden_words.h"

#include "app/game_global.h"
#include "app/privileges.h"
#include "core/mlog.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "net/game/wire.h"
#include "net/messages/lobby_events.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"

namespace {

// The whole text must equal the row's string exactly; a word within a longer sentence finds
// nothing.
const CHAT_EVENT_INFO* GetChatEventInfo(std::string_view text) {
  return data::firstWhere(tables()._chateventList, [text](const CHAT_EVENT_INFO& row) {
    return strings().GetString(row.stringIndex.str()) == text;
  });
}

// The flag that tells whether the player has had the event's present. Null when the player's record has no
// room for the event.
int32_t* takenFlag(int32_t chateventIndex) {
  auto& flags = global().ownRecords().privilegeInfo.chatevent;
  // With three flags, indices 0 to 2 are valid, while -1 and 3 give null.
  return chateventIndex >= 0 && chateventIndex < std::ssize(flags) ? &flags[chateventIndex] : nullptr;
}

void Send_CG_USE_CHAT_EVENT(int32_t chateventIndex) {
  net::send(P_CG_USE_CHAT_EVENT{.chateventIndex = chateventIndex});
}

const net::OnMessage rewarded{[](const P_GC_USE_CHAT_EVENT& reply) {
  if (int32_t* const taken = takenFlag(reply.chateventIndex)) *taken = 1;
  mailbox().AddMail(reply.userMailInfo);
  // During a match the flag and the mail are still recorded, only the toast is left out.
  if (global().isInMatch()) return;
  if (const CHAT_EVENT_INFO* const row = tables()._chateventList.find(reply.chateventIndex))
    PopupManager::ShowToastID("hiddenchat_reward",
                              {strings().GetItemCountString(row->rewardItemInfo, false)});
}};

}  // namespace

void ProcessChatWordReward(std::string_view text) {
  const CHAT_EVENT_INFO* const row = GetChatEventInfo(text);
  if (!row || row->enable == 0) return;
  const int32_t* const taken = takenFlag(row->chateventIndex);
  if (!taken) return MLog::LogError("wrong chateventindex : " + std::to_string(row->chateventIndex));
  if (*taken == 1) return PopupManager::ShowToastID("s2342");
  Send_CG_USE_CHAT_EVENT(row->chateventIndex);
}
