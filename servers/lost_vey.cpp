// Ways to get back Vey that was lost in a match: the shield, and the recovery for diamonds.
#include "servers/lost_vey.h"

#include "data/records/rows_channel.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "net/messages/matching.h"
#include "net/messages/shop.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using enum PACKET_ERROR_CODE::Type;

// The shield gives back a part of the Vey that the last match has cost, if it has ended without the player.
const Answer shield{[](Player& player, const P_CG_USE_VEY_SHIELD&) {
  USER_GAME_RECORD& last = player.record;
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  player.servers.clock.renew(charges.limitchargetime_shield, charges.usecount_shield);
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(last.lastGameType);
  if (last.lastType == 0 || last.lastWin >= 1 || last.lastVeyValue < 1 || !channel ||
      charges.usecount_shield >= vipOf(player).veyShieldCount)
    return player.refuse(ERROR_USE_VEY_SHIELD);

  ++charges.usecount_shield;
  const int64_t saved = last.lastVeyValue * channel->veyShield / 100;
  player.wallet.vey_value += saved;
  last.recovery_able_vey = recoverable(player, *channel, last.recovery_able_vey - saved);
  last.lastType = 0;
  P_GC_UPDATE_GAME_RECORD_INFO left;
  left.gameRecord = last;
  player.send(left);
  P_GC_USE_VEY_SHIELD reply;
  reply.chargeInfo = charges;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer wonBack{[](Player& player, const P_CG_USE_VEY_RECOVERY&) {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(player.record.lastGameType);
  USER_CHARGE_INFO& charges = player.state<USER_CHARGE_INFO>();
  player.servers.clock.renew(charges.limitchargetime_recovery, charges.usecount_recovery);
  const int64_t vey = channel ? player.record.recovery_able_vey * channel->veyRecovery / 100 : 0;
  const bool canWinBack = vey >= 1 && charges.usecount_recovery < vipOf(player).veyRecoveryCount;
  if (!canWinBack || !pay(player, Define::ITEM_TYPE::ITEM_TYPE_CASH,
                          vey / std::max<int64_t>(channel->veyRecoveryPerCash, 1)))
    return player.refuse(ERROR_USE_VEY_RECOVERY);
  ++charges.usecount_recovery;
  player.wallet.vey_value += vey;
  player.record.recovery_able_vey = 0;
  P_GC_USE_VEY_RECOVERY reply;
  reply.chargeInfo = charges;
  reply.walletInfo = player.wallet;
  player.send(reply);
}};

const Answer bought{[](Player& player, const P_CG_VEY_RECOVERY_BY_CASH&) {
  const int64_t perCash = setting(GLOBAL_DATA::VEY_RECOVERY_BY_CASH);
  int64_t& vey = player.record.recovery_able_vey;
  if (vey < 1 || !pay(player, Define::ITEM_TYPE::ITEM_TYPE_CASH_P, perCash > 0 ? vey / perCash : 0))
    return player.refuse(ERROR_USE_VEY_RECOVERY_CASH);
  player.wallet.vey_value += std::exchange(vey, 0);
  P_GC_VEY_RECOVERY_BY_CASH reply;
  reply.walletInfo = player.wallet;
  reply.gameRecordInfo = player.record;
  player.send(reply);
}};

const Answer declined{[](Player& player, const P_CG_VEY_RECOVERY_BY_CASH_CANCEL&) {
  player.record.recovery_able_vey = 0;
  P_GC_VEY_RECOVERY_BY_CASH_CANCEL reply;
  reply.gameRecordInfo = player.record;
  player.send(reply);
}};

}  // namespace

int64_t recoverable(const Player& player, const CHANNEL_GRADE_INFO& channel, int64_t lost) {
  const auto* needed = tables()._freeChargeLevelMap.find(tables().ExpToUserLevel(player.userInfo.exp));
  const bool isWorthADiamond = lost > 0 && lost * channel.veyRecovery / 100 >= channel.veyRecoveryPerCash;
  return needed && player.wallet.vey_value < needed->rizoduv_Mininum && isWorthADiamond ? lost : 0;
}

}  // namespace servers
