/*
 * Requests the current account's match records from the web service, collects each entry's text
 * from the JSON reply, and hands what readMatchLog makes of them to the LAST_GAME_RECORD popup.
 */
#include "society/match_log/last_games.h"

#include "app/game_global.h"
#include "data/records/match_log.h"
#include "data/records/received_json.h"
#include "net/web/web_network_mgr.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct ReceiveGameRecordList : BaseFriendReceivePacket {
  void JsonToPacket(data::JsonNode root) override {
    BaseFriendReceivePacket::JsonToPacket(root);
    data::each(root["lstGameRecord"],
               [this](data::JsonNode entry) { records.push_back(entry["recordStr"].toText()); });
  }
  // Unparsed record texts, in the order of lstGameRecord.
  std::vector<std::string> records;
};

struct SendGameRecordList : BaseFriendSendPacket {
  using Reply = ReceiveGameRecordList;
  int64_t userKey;
  void fields(auto&& f) { FIELDS(userKey); }
};

}  // namespace

void showLastGames() {
  web::send(SendGameRecordList{SendType::GetGameRecordList, global().account_Seq}, web::locked,
            [](const web::Outcome<ReceiveGameRecordList>& reply) {
              // A failed reply opens nothing, while a successful one without records still opens
              // the popup.
              if (reply)
                PopupManager::ShowPopupEx(
                    {.popupType = PopupType::LAST_GAME_RECORD, .arg = readMatchLog(reply->records)});
            });
}
