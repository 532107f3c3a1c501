// The guild's shop, emblems and donations.
#pragma once

#include "data/records/guild_records.h"
#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries the ways to spend and give within a guild: buying plays and shop goods, donating items
// to the shop, the emblems or the guild, and charging and using emblems. A request names the item
// it uses by its 64-bit number. The answers bring the new totals together with the item, wallet or
// mail records that changed, so the client takes over the server's figures instead of adding up
// its own.
struct P_CG_BUY_GUILD_PLAY_COUNT : net::Request<Packet_CG::CG_BUY_GUILD_PLAY_COUNT> {};

struct P_CG_DONATE_GUILD_SHOP : net::Request<Packet_CG::CG_DONATE_GUILD_SHOP> {
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_BUY_GUILD_SHOP : net::Request<Packet_CG::CG_BUY_GUILD_SHOP> {
  // Level, product and type together pick the goods, and userItemSeq names the item used for them.
  // Level and type are separate numbers of the same integer type, so swapping them would still
  // compile.
  int32_t shopLevel = 0;
  int32_t productID = 0;
  int64_t userItemSeq = 0;
  int32_t shopType = 0;
  void fields(auto&& f) { FIELDS(shopLevel, productID, userItemSeq, shopType); }
};

struct P_CG_DONATE_GUILD_EMBLEM : net::Request<Packet_CG::CG_DONATE_GUILD_EMBLEM> {
  int32_t emblemID = 0;
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(emblemID, userItemSeq); }
};

struct P_CG_CHARGE_GUILD_EMBLEM : net::Request<Packet_CG::CG_CHARGE_GUILD_EMBLEM> {
  int64_t userItemSeq = 0;
  // Charging takes a number of items from one stack, while the donations above send just the item.
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, count); }
};

struct P_CG_USE_GUILD_EMBLEM : net::Request<Packet_CG::CG_USE_GUILD_EMBLEM> {
  int32_t emblemID = 0;
  // The emblem is chosen with its level; the answer repeats only emblemID.
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(emblemID, level); }
};

struct P_CG_DONATE_GUILD_COIN : net::Request<Packet_CG::CG_DONATE_GUILD_COIN> {
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_GC_BUY_GUILD_PLAY_COUNT : net::Message<Packet_GC::GC_BUY_GUILD_PLAY_COUNT> {
  USER_GUILD_INFO userGuildInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userGuildInfo, walletInfo); }
};

struct P_GC_DONATE_GUILD_SHOP : net::Message<Packet_GC::GC_DONATE_GUILD_SHOP> {
  int64_t shopExp = 0;
  // Spelled with a capital P here and in the coin answer, but donate_point in the emblem answer.
  int64_t donate_Point = 0;
  USER_ITEM_OTHER userItemOther;
  // Each donation answer has room for one reward mail beside the item record, as does the charging
  // of an emblem.
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) { FIELDS(shopExp, donate_Point, userItemOther, rewardMailInfo); }
};

struct P_GC_BUY_GUILD_SHOP : net::Message<Packet_GC::GC_BUY_GUILD_SHOP> {
  // The request calls it shopType; here it tells which shop the returned record is for.
  int32_t guildShopType = 0;
  USER_ITEM_OTHER userItemInfo;
  // A single shop record, of the same type as the five in P_GC_USER_GUILD_SHOP_INFO, so a purchase
  // updates one of them.
  USER_GUILD_SHOP userGuildShop;
  int32_t guildShopNormalID = 0;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    FIELDS(guildShopType, userItemInfo, userGuildShop, guildShopNormalID, userMailInfo);
  }
};

struct P_GC_DONATE_GUILD_EMBLEM : net::Message<Packet_GC::GC_DONATE_GUILD_EMBLEM> {
  int32_t emblemID = 0;
  int64_t emblemExp = 0;
  int64_t donate_point = 0;
  USER_ITEM_OTHER userItemInfo;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) { FIELDS(emblemID, emblemExp, donate_point, userItemInfo, rewardMailInfo); }
};

struct P_GC_CHARGE_GUILD_EMBLEM : net::Message<Packet_GC::GC_CHARGE_GUILD_EMBLEM> {
  int64_t charge_point = 0;
  int32_t count = 0;
  USER_ITEM_OTHER userItemInfo;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) { FIELDS(charge_point, count, userItemInfo, rewardMailInfo); }
};

struct P_GC_USE_GUILD_EMBLEM : net::Message<Packet_GC::GC_USE_GUILD_EMBLEM> {
  int32_t emblemID = 0;
  // Using an emblem and charging one both return charge_point, so either answer can set the
  // client's figure.
  int64_t charge_point = 0;
  int64_t limitTime = 0;
  void fields(auto&& f) { FIELDS(emblemID, charge_point, limitTime); }
};

struct P_GC_USER_GUILD_SHOP_INFO : net::Message<Packet_GC::GC_USER_GUILD_SHOP_INFO> {
  // Five shop records, with the coin item beside them, so that goods and means to pay arrive
  // together.
  std::array<USER_GUILD_SHOP, 5> userGuildShop;
  USER_ITEM_OTHER guildCoinInfo;
  void fields(auto&& f) { FIELDS(userGuildShop, guildCoinInfo); }
};

struct P_GC_DONATE_GUILD_COIN : net::Message<Packet_GC::GC_DONATE_GUILD_COIN> {
  int64_t guildExp = 0;
  int64_t donate_Point = 0;
  // Only the coin answer has a count of donations besides the points.
  int32_t donate_Count = 0;
  USER_ITEM_OTHER userItemOther;
  USER_MAIL_INFO rewardMailInfo;
  void fields(auto&& f) { FIELDS(guildExp, donate_Point, donate_Count, userItemOther, rewardMailInfo); }
};
