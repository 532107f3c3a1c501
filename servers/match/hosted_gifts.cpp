// The gifts of a hot time: they fall on cities, and are mailed to who comes to stand there.
#include "data/records/rows_event.h"
#include "data/tables/data_manager.h"
#include "net/messages/match_snapshot.h"
#include "net/messages/match_turn.h"
#include "servers/mailbox.h"
#include "servers/match/hosted_match.h"
#include "servers/servers.h"
#include "servers/tournament.h"

namespace servers {

void HostedMatch::dropGifts() {
  if (std::exchange(roundOfGifts_, GameCycle()) == GameCycle()) return;
  const auto isOn = [now = servers_.clock.now()](const HOTTIME_SETTING& hours) {
    return hours.IsInTime(now) && now <= hours.endTime;
  };
  if (category().isPractice || ContestMatches::of(room_.playType) ||
      std::ranges::none_of(tables()._hottime_Setting_list, isOn))
    return;
  for (const EVENT_DROP_ITEM_PROB_INFO& gift : tables()._eventDropItemProbInfoList) {
    const DROP_ITEM_INFO* terms = tables().GetEventDropItem(gift.dropItemID, room_.playType).drop;
    if (!terms || luck_.between(1, 100) > terms->prob) continue;
    std::vector<int32_t> places;
    for (const Block& block : Board()) {
      const auto standsThere = [&](const Seat& seat) { return seat.info._currentBlockId == block.GetId(); };
      if (block.GetBlockType() == Block::BT_DEAL && !gifts_.contains(block.GetId()) &&
          std::ranges::none_of(seats(), standsThere))
        places.push_back(block.GetId());
    }
    if (places.empty()) return;
    P_GC_DROP_ITEM fall;
    fall.itemCount = 1;
    fall.itemList = {{.blockID = luck_.among(places), .probID = -1, .itemID = gift.dropItemID}};
    gifts_[fall.itemList[0].blockID] = gift.dropItemID;
    say(fall, CurrentPlayerID());
  }
}

void HostedMatch::takeGifts() {
  for (const Attendee& one : attendees_) {
    const auto taken = gifts_.extract(infoOf(one.id)._currentBlockId);
    if (!taken || !one.isPerson) continue;
    const auto& all = tables()._eventDropItemProbInfoList;
    const auto gift = std::ranges::find(all, taken.mapped(), &EVENT_DROP_ITEM_PROB_INFO::dropItemID);
    if (gift == all.end()) continue;
    const int64_t amount = tables().GetEventDropItem(gift->dropItemID, room_.playType).drop->itemValue;
    mail(*one.account, {gift->itemType, gift->iteminfoID, amount, gift->nameIndex, gift->messageIndex});
  }
}

P_GC_CONTINUE_DATA_INFO HostedMatch::snapshotFor(int64_t playerId) const {
  P_GC_CONTINUE_DATA_INFO snapshot = CardRules::snapshotFor(playerId);
  for (const auto& [blockId, itemId] : gifts_) {
    auto region = std::ranges::find(snapshot.regions, blockId, &P_GC_CONTINUE_DATA_INFO::Region::id);
    if (region == snapshot.regions.end())
      region = snapshot.regions.insert(region, {blockId, -1, -1, false, -1, -1});
    region->dropItemID = itemId;
  }
  snapshot.regionCount = static_cast<int32_t>(snapshot.regions.size());
  return snapshot;
}

}  // namespace servers
