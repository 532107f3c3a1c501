// What is asked of the game server about pets. What its replies change is stored in pets(), and told by the
// pet events of pet_events.h: as a rule afterwards. A meal, a game and a training's result are told first,
// because the screens count up from the old values.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {

net::Sent Send_CG_PET_LIST(int32_t reqPageNum);  // all pages from this one on
net::Sent Send_CG_PET_EQUIP(int64_t petSeq);
net::Sent Send_CG_PET_HATCHING(int64_t eggSeq);
net::Sent Send_CG_PET_TRAINING(int64_t petSeq, int32_t healthCount, int32_t agilityCount,
                               int32_t intelligenceCount, bool useCash);
net::Sent Send_CG_PET_EDUCATION(int64_t petSeq, int64_t itemSeq, int32_t slot, bool useCash);
net::Sent Send_CG_PET_FOOD(int64_t petSeq, int64_t itemSeq, int32_t itemCount);
net::Sent Send_CG_PET_TRAINING_RESULT(int64_t petSeq, bool useCash);
net::Sent Send_CG_PET_EDUCATION_RESULT(int64_t petSeq, bool useCash);
net::Sent Send_CG_PET_KILL(int64_t petSeq);
net::Sent Send_CG_PET_NICKNAME_CHANGE(int64_t petSeq, std::string_view name);  // a name too long is not sent
net::Sent Send_CG_PET_LOBBY_FIX(int64_t petSeq);  // -1: no pet walks in the lobby
net::Sent Send_CG_PET_LOBBY_REWARD();
net::Sent Send_CG_PET_HEART_REWARD(int64_t petSeq);
net::Sent Send_CG_PET_TOY(int64_t petSeq, int64_t itemSeq, int32_t itemCount);
net::Sent Send_CG_PET_ITEM_SELL(int64_t itemSeq, int32_t count);
net::Sent Send_CG_EQUIP_PET_LANG(int64_t petSeq, int64_t langSeq, int32_t slotIdx);

}  // namespace NetworkProcess

// Tells the lists of the pet screen what is held now.
void publishPetInventory();
