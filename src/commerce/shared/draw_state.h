// What the player has of the draws: tickets, mileage, free draws, the select draw and the box.
#pragma once

#include "app/tickets.h"
#include "data/records/box_gacha.h"
#include "data/records/gacha_mall_index.h"
#include "data/records/kinds.h"
#include "net/game/wire.h"

struct IAP_PACKAGE_INFO;
struct SELECT_GACHA_INFO;

// What SELECT_GACHA is opened for.
enum class SelectGachaType { SelectGacha, BoxGacha };

struct DrawState {
  static bool HasGachaTicket(int32_t mallIndex, int32_t productID) {
    return tickets().GachaTicketCount(mallIndex, productID) > 0;
  }
  static void AddOrUpdateGachaTicket(const USER_GACHA_TICKET_INFO& ticket);
  const USER_GACHA_MILEAGE_INFO* mileageOf(int32_t mallIndex, int32_t group) const;
  void AddOrUpdateGachaMileage(const USER_GACHA_MILEAGE_INFO& mileage);

  std::vector<USER_GACHA_MILEAGE_INFO> userGachaMileageList;
  USER_SELECT_GACHA_INFO userSelectGachaInfo;  // every reply about the select draw is stored
  // From asking for the last free set until its cards are put away. They are taken without a question.
  bool isLastFreeSelectGacha = false;
  USER_BOX_GACHA_INFO BoxGachaInfo;
};
inline DrawState& drawState() { return gameState<DrawState>(); }

namespace draws {

// The select draw as it stands: first some free runs, then some that are paid.
struct SelectDraw {
  SelectDraw();
  const SELECT_GACHA_INFO* row = nullptr;     // its terms
  const IAP_PACKAGE_INFO* product = nullptr;  // what the cards of a paid one are bought with
  std::string terms() const;                  // what it costs to keep the cards
  bool isPaid = false, isSale = false;        // at a reduced price
  bool isOver = false;                        // the paid draw was made, too
  int32_t extra = 0, total = 0, made = 0;     // numbers of draws; `extra` are those that the VIP grade adds
};

std::optional<int64_t> paidSelectDrawEnd();  // while a period runs in which the select draw is sold

// The free draws of the player's VIP grade in that mall. They come back after each period.
bool IsAbleVipEnhanceFree(int32_t mallIndex);
int32_t freeDrawsLeft(int32_t mallIndex);
bool hasFreeDraw(int32_t mallIndex);  // by the VIP grade, or by a ticket for a draw that is on sale
bool hasUnseenFreeDraw(int32_t mallIndex);
void seeFreeDraw(int32_t mallIndex);

int32_t GetRewardType(int32_t mallIndex);               // the item type of the mall's tickets
bool IsCounting(ItemKind itemType, int32_t productID);  // whether draws of the product count for a bonus

}  // namespace draws

namespace util {

inline bool IsAbleVipEnhanceFreeCharacter() { return draws::hasFreeDraw(GACHA_MALL_INDEX_CHARACTER); }
inline bool IsAbleVipEnhanceFreeSkillCard() { return draws::hasFreeDraw(GACHA_MALL_INDEX_SKILLCARD); }
inline bool IsAbleVipEnhanceFreeGoods() { return draws::hasFreeDraw(GACHA_MALL_INDEX_GOODS); }
bool isGachaShopNew();

// `state` is a Define::SELECT_GACHA_STATE. `isSale` is set while the paid draw is reduced, and never cleared.
const SELECT_GACHA_INFO* GetSelectGachaInfo(int32_t state, bool* isSale = nullptr);
bool CanSelectGacha();

}  // namespace util

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_GACHA_TICKET_INFO_LIST(int32_t reqNum);
net::Sent Send_CG_REFRESH_GACHA_MILEAGE_INFO_LIST(int32_t reqNum);
net::Sent Send_CG_REWARD_GACHA_MILEAGE(int32_t gachaType, int32_t gachaGroup, int32_t selectPoint);
net::Sent Send_CG_UPDATE_SELECT_GACHA_INFO();
net::Sent Send_CG_RUN_SELECT_GACHA();
net::Sent Send_CG_RECEIVE_FREE_SELECT_GACHA();
net::Sent Send_CG_REFRESH_SELECT_GACHA();
net::Sent Send_CG_BOX_GACHA_SCHEDULE();
net::Sent Send_CG_REFRESH_BOX_GACHA_INFO();
net::Sent Send_CG_BOX_GACHA_RUN(int32_t gachaCount);
net::Sent Send_CG_BOX_GACHA_RESET();

}  // namespace NetworkProcess
