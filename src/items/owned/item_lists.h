// After the login the player's items come in pages, one kind after another and one request at a time:
// characters, hidden cards, titles, dice, goods, counted items, landmarks, skill cards, stories.
#pragma once

#include "core/game_state.h"
#include "data/records/mode_records.h"
#include "net/game/wire.h"

// What was last asked for; the login goes on only with its answer.
struct AwaitedList {
  int32_t request = 0;
};

namespace NetworkProcess {

// Each function asks for the items after the last one that has come.
net::Sent Send_CG_USER_ITEM_CHARACTER_LIST();
net::Sent Send_CG_USER_ITEM_HIDDEN_CARD_LIST();
net::Sent Send_CG_USER_TITLE_LIST();
net::Sent Send_CG_USER_ITEM_DICE_LIST();
net::Sent Send_CG_USER_ITEM_GOODS_LIST();
net::Sent Send_CG_USER_ITEM_OTHER_LIST();
net::Sent Send_CG_USER_ITEM_LANDMARK_LIST();
net::Sent Send_CG_USER_ITEM_SKILLCARD_LIST();
net::Sent Send_CG_STORYMODE_LIST();

net::Sent Send_CG_UPDATE_TITLE_INFO(std::vector<int32_t> titleList);
net::Sent Send_CG_DECO_EQUIP_INFO();
net::Sent Send_CG_PET_EQUIP_INFO();
net::Sent Send_CG_REFRESH_DICE_REWARD_LEVEL();

// --- anew, since many a reply changes more than it tells; what is asked for often in a moment is asked once
net::Sent Send_CG_UPDATE_WALLET_INFO();
void recountOtherItems();
bool areOtherItemsCounted();  // no such count is under way

}  // namespace NetworkProcess
