// Requests: connection, login, entering a match, lists of what the player owns, purchases and mail.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"
#include "net/game/packet_ids.h"

// Connection and login

struct P_CG_PONG : PACKET_BASE {
  // IDs run without a gap from 10000 here to 10022 at the title list, apart from the guild raid
  // request at 10137, which sits among the match requests.
  static constexpr int ID = 10000;
  P_CG_PONG() { type = ID; }
  // Stays 0 until the sender sets it; neither the constructor nor fields reads a clock.
  int64_t time = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(time);
  }
};

struct P_CG_DELAYED_PINGPONG : PACKET_BASE {
  static constexpr int ID = 10001;
  P_CG_DELAYED_PINGPONG() { type = ID; }
  int32_t dealyedPingPong = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dealyedPingPong);
  }
};

struct P_CG_LOGIN : PACKET_BASE {
  static constexpr int ID = 10002;
  P_CG_LOGIN() { type = ID; }
  // Both version numbers are filled in from the packet headers this program was built with, so a
  // default-constructed login already reports them. Assigning other values by hand would make the
  // login disagree with the layouts actually compiled in.
  int32_t version_CG = Packet_CG::PACKET_VERSION_CG;
  int32_t version_GC = Packet_GC::PACKET_VERSION_GC;
  int64_t accountSeq = 0;
  // Nothing here computes the checksum. It stays 0 unless the sender assigns it, and the same goes
  // for the checkSum in P_CG_CREATE_USER.
  int32_t checkSum = 0;
  int32_t IAPType = 0;
  data::Text<513> picURL;
  // A nested record with no initialiser here, so its defaults are those DEVICE_ENVIRONMENT defines
  // for itself. FIELDS hands it over as a single member, so the visitor must be able to handle
  // that type.
  DEVICE_ENVIRONMENT env;
  int32_t gameCode = 0;
  int64_t birthday = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // The two versions are the first of this struct's own members to be visited, right after the
    // base ones. Keeping them in front lets a positional reader reach them before any member whose
    // layout may differ between versions.
    FIELDS(version_CG, version_GC, accountSeq, checkSum, IAPType, picURL, env, gameCode, birthday);
  }
};

struct P_CG_CREATE_USER : PACKET_BASE {
  static constexpr int ID = 10003;
  P_CG_CREATE_USER() { type = ID; }
  // The same Text<61> carries the nickname in P_CG_CHECK_NICKNAME and
  // P_CG_BUY_ITEM_CHANGE_NICKNAME. A size changed in only one of them would let a name fit one
  // request and not another.
  data::Text<61> nickName;
  int32_t sex = 0;
  int32_t itemInfoID_Char = 0;
  int32_t checkSum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(nickName, sex, itemInfoID_Char, checkSum);
  }
};

// Player information

struct P_CG_USER_INFO : PACKET_BASE {
  static constexpr int ID = 10004;
  P_CG_USER_INFO() { type = ID; }
  int64_t guestAccID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guestAccID);
  }
};

// Differs from P_CG_USER_INFO only in its type value, 10005 against 10004; the payload is the same
// single account ID.
struct P_CG_USER_DETAIL_INFO : PACKET_BASE {
  static constexpr int ID = 10005;
  P_CG_USER_DETAIL_INFO() { type = ID; }
  int64_t guestAccID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guestAccID);
  }
};

// Match entry and exit

struct P_CG_INVITE_GUEST : PACKET_BASE {
  static constexpr int ID = 10006;
  P_CG_INVITE_GUEST() { type = ID; }
  int32_t pt = 0;
  int32_t mapID = 0;
  int64_t accountSeq = 0;
  int32_t slot = 0;
  int64_t userItemSeq_ticket = 0;
  // Eight entries, zeroed by the braces. P_CG_JOIN_HOST and P_CG_AUTO_MATCH carry arrays of the
  // same type and length, so a change of size here has to be weighed for all three.
  std::array<int32_t, 8> mapPresetID{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(pt, mapID, accountSeq, slot, userItemSeq_ticket, mapPresetID);
  }
};

// Holds what P_CG_INVITE_GUEST holds apart from accountSeq, and adds the host and the chosen
// items. The members shared with the invitation do not sit at the same positions, so the two
// cannot be read with one layout.
struct P_CG_JOIN_HOST : PACKET_BASE {
  static constexpr int ID = 10007;
  P_CG_JOIN_HOST() { type = ID; }
  int32_t pt = 0;
  int32_t mapID = 0;
  int32_t hostGS = 0;
  int64_t hostID = 0;
  int32_t slot = 0;
  std::array<int32_t, 4> itemInfoID{};
  // Four 64-bit sequences beside four 32-bit item info IDs. The element widths differ, so the two
  // arrays cannot be swapped or copied as one block.
  std::array<int64_t, 4> userItemSeq_instance{};
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  std::array<int32_t, 5> guildItemBuyID{};
  // Five entries, like guildItemBuyID above, but 64-bit sequences instead of 32-bit IDs: one array
  // names items by ID, the other by sequence.
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t userItemSeq_ticket = 0;
  std::array<int32_t, 8> mapPreset{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(pt, mapID, hostGS, hostID, slot, itemInfoID, userItemSeq_instance, guildCoinSeq, guildLevel,
           guildItemBuyID, guildItemUseSeq, userItemSeq_ticket, mapPreset);
  }
};

// Adds no data, so the match to leave is not named by any member declared here. P_CG_EXIT_PLAY is
// a separate request that carries two flags.
struct P_CG_LEAVE_MATCH : PACKET_BASE {
  static constexpr int ID = 10008;
  P_CG_LEAVE_MATCH() { type = ID; }
};

struct P_CG_AUTO_MATCH : PACKET_BASE {
  static constexpr int ID = 10009;
  P_CG_AUTO_MATCH() { type = ID; }
  int32_t playType = 0;
  int32_t mapID = 0;
  // The six members from here to guildItemUseSeq repeat the run in P_CG_JOIN_HOST in the same
  // order and with the same types. Keep both in step when changing how items are brought into a
  // match.
  std::array<int32_t, 4> itemInfoID{};
  std::array<int64_t, 4> userItemSeq_instance{};
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  std::array<int32_t, 5> guildItemBuyID{};
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t userItemSeq_ticket = 0;
  int32_t dayMapState = 0;
  int32_t rankLadderGroup = 0;
  int32_t rankLadderGroupIndex = 0;
  std::array<int32_t, 8> mapPresetID{};
  // Held as a 32-bit integer although isHardcore next to it is a bool. Changing its type would
  // change the width the visitor sees.
  int32_t fullAutoMatch = 0;
  bool isHardcore = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(playType, mapID, itemInfoID, userItemSeq_instance, guildCoinSeq, guildLevel, guildItemBuyID,
           guildItemUseSeq, userItemSeq_ticket, dayMapState, rankLadderGroup, rankLadderGroupIndex,
           mapPresetID, fullAutoMatch, isHardcore);
  }
};

struct P_CG_SINGLE_MATCH : PACKET_BASE {
  static constexpr int ID = 10010;
  P_CG_SINGLE_MATCH() { type = ID; }
  int32_t playType = 0;
  int32_t mapID = 0;
  // Both entries start at -1 rather than 0, so an untouched slot can be told from index 0. Plain
  // empty braces would lose that difference, and naming only one value would leave the second
  // entry at 0.
  std::array<int32_t, 2> npcIdx{-1, -1};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(playType, mapID, npcIdx);
  }
};

struct P_CG_GUILD_RAID_MATCH : PACKET_BASE {
  static constexpr int ID = 10137;
  P_CG_GUILD_RAID_MATCH() { type = ID; }
  int32_t bossID = 0;
  int32_t presetId = 0;
  // The coin and level come before the item arrays here, while P_CG_JOIN_HOST and P_CG_AUTO_MATCH
  // put them after the first two arrays. Code that goes through these members by position cannot
  // be shared with those requests.
  int64_t guildCoinSeq = 0;
  int32_t guildLevel = 0;
  std::array<int32_t, 4> itemInfoID{};
  std::array<int64_t, 4> userItemSeq_instance{};
  std::array<int32_t, 5> guildItemBuyID{};
  std::array<int64_t, 5> guildItemUseSeq{};
  int64_t supportGoodsOwnerAccountSeq = 0;
  int64_t supportSkillOwnerAccountSeq = 0;
  // The records come skill first and goods second, the reverse of the two owner sequences above.
  // Both owners are plain int64_t, so a mix-up there compiles, whereas swapping the records does
  // not match their types.
  USER_ITEM_SKILL supportSkill;
  USER_ITEM_GOODS supportGoods;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(bossID, presetId, guildCoinSeq, guildLevel, itemInfoID, userItemSeq_instance, guildItemBuyID,
           guildItemUseSeq, supportGoodsOwnerAccountSeq, supportSkillOwnerAccountSeq, supportSkill,
           supportGoods);
  }
};

struct P_CG_EXIT_PLAY : PACKET_BASE {
  static constexpr int ID = 10011;
  P_CG_EXIT_PLAY() { type = ID; }
  // Both flags default to false, so a default-constructed exit asks for neither option.
  bool useRankShield = false;
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(useRankShield, useMembership);
  }
};

// Owned-item and other lists

struct P_CG_USER_MALL_INFO_LIST : PACKET_BASE {
  // Twelve list requests in this group, from here to P_CG_USER_GUILD_EVENT_LIST, share this layout
  // of one lastSeq. The type value alone says which list is wanted, so a copied struct whose ID is
  // left unchanged would ask for the wrong one.
  static constexpr int ID = 10012;
  P_CG_USER_MALL_INFO_LIST() { type = ID; }
  // Zero unless set, so a default-constructed request and one explicitly set to 0 are the same.
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_MAIL_LIST : PACKET_BASE {
  static constexpr int ID = 10013;
  P_CG_USER_MAIL_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_SPOINT_LIST : PACKET_BASE {
  static constexpr int ID = 10014;
  P_CG_USER_SPOINT_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_CHARACTER_LIST : PACKET_BASE {
  static constexpr int ID = 10015;
  P_CG_USER_ITEM_CHARACTER_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_HIDDEN_CARD_LIST : PACKET_BASE {
  static constexpr int ID = 10016;
  P_CG_USER_ITEM_HIDDEN_CARD_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_DICE_LIST : PACKET_BASE {
  static constexpr int ID = 10017;
  P_CG_USER_ITEM_DICE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_SKILLCARD_LIST : PACKET_BASE {
  static constexpr int ID = 10018;
  P_CG_USER_ITEM_SKILLCARD_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_OTHER_LIST : PACKET_BASE {
  static constexpr int ID = 10019;
  P_CG_USER_ITEM_OTHER_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_GOODS_LIST : PACKET_BASE {
  static constexpr int ID = 10020;
  P_CG_USER_ITEM_GOODS_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_ITEM_LANDMARK_LIST : PACKET_BASE {
  static constexpr int ID = 10021;
  P_CG_USER_ITEM_LANDMARK_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_TITLE_LIST : PACKET_BASE {
  static constexpr int ID = 10022;
  P_CG_USER_TITLE_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_USER_GUILD_EVENT_LIST : PACKET_BASE {
  // Leaves the run that ended at 10022, so the list requests cannot be recognised by testing for
  // one continuous ID range.
  static constexpr int ID = 10028;
  P_CG_USER_GUILD_EVENT_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

// Names a single event by seq, where the list request above sends lastSeq. Both are one int64_t,
// so the layouts match although the meaning differs.
struct P_CG_DELETE_USER_GUILD_EVENT : PACKET_BASE {
  static constexpr int ID = 10031;
  P_CG_DELETE_USER_GUILD_EVENT() { type = ID; }
  int64_t seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(seq);
  }
};

// Account

struct P_CG_ACCOUNT_WITHDRAWAL : PACKET_BASE {
  static constexpr int ID = 10170;
  P_CG_ACCOUNT_WITHDRAWAL() { type = ID; }
};

struct P_CG_CHECK_NICKNAME : PACKET_BASE {
  static constexpr int ID = 10171;
  P_CG_CHECK_NICKNAME() { type = ID; }
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(nickName);
  }
};

// Purchases and mail

struct P_CG_BUY_ITEM_DICE : PACKET_BASE {
  // The IDs in this group are not in file order: 10176 comes first, followed by 10172 to 10175.
  // Check the whole group before giving out a new number.
  static constexpr int ID = 10176;
  P_CG_BUY_ITEM_DICE() { type = ID; }
  int64_t userItemSeq_DiceDust = 0;
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq_DiceDust, iteminfoID_Dice);
  }
};

struct P_CG_RECEIVE_MAIL : PACKET_BASE {
  static constexpr int ID = 10172;
  P_CG_RECEIVE_MAIL() { type = ID; }
  // The whole mail record is sent back, not just an identifier, so any change to USER_MAIL_INFO
  // also changes this request.
  USER_MAIL_INFO userMailInfo;
  // Five zeroed entries. An entry never set looks the same as one set to 0, and no count goes with
  // the array to tell them apart.
  std::array<int32_t, 5> selectIndex{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMailInfo, selectIndex);
  }
};

struct P_CG_RECEIVE_MAIL_SPOINT : PACKET_BASE {
  static constexpr int ID = 10173;
  P_CG_RECEIVE_MAIL_SPOINT() { type = ID; }
  USER_MAIL_SPOINT_INFO userMailSpointInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userMailSpointInfo);
  }
};

struct P_CG_BUY_ITEM : PACKET_BASE {
  static constexpr int ID = 10174;
  P_CG_BUY_ITEM() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};

struct P_CG_BUY_ITEM_CHANGE_NICKNAME : PACKET_BASE {
  static constexpr int ID = 10175;
  P_CG_BUY_ITEM_CHANGE_NICKNAME() { type = ID; }
  int32_t productID = 0;
  // Besides the product, this carries an item sequence and the new name. P_CG_BUY_ITEM has the
  // product alone, so it cannot serve for a rename.
  int64_t userItemSeq = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemSeq, nickName);
  }
};

struct P_CG_BUY_VEY_MALL : PACKET_BASE {
  static constexpr int ID = 10178;
  P_CG_BUY_VEY_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

// The only mall purchase in this group without members: neither mallSeq nor productID is sent, and
// just the inherited fields function runs.
struct P_CG_BUY_GIFT_MALL : PACKET_BASE {
  static constexpr int ID = 10179;
  P_CG_BUY_GIFT_MALL() { type = ID; }
};

struct P_CG_BUY_MILEAGE_OLDMALL : PACKET_BASE {
  static constexpr int ID = 10180;
  P_CG_BUY_MILEAGE_OLDMALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

// Matches P_CG_BUY_MILEAGE_OLDMALL in members and order, so a request built as the wrong one
// differs only in type, 10181 against 10180.
struct P_CG_BUY_MILEAGE_MALL : PACKET_BASE {
  static constexpr int ID = 10181;
  P_CG_BUY_MILEAGE_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_TOPAZ_MALL : PACKET_BASE {
  static constexpr int ID = 10182;
  P_CG_BUY_TOPAZ_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_GACHA_MALL : PACKET_BASE {
  static constexpr int ID = 10183;
  P_CG_BUY_GACHA_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  // The ticket ID and count extend the usual mallSeq and productID pair, and both default to 0.
  // They come last, so the first two members keep the order used by the other mall purchases.
  int32_t ticketID = 0;
  int32_t ticketCnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, ticketID, ticketCnt);
  }
};

// Despite being the ticket variant, it carries no ticket ID or count; those members exist only in
// P_CG_BUY_GACHA_MALL.
struct P_CG_BUY_GACHA_MALL_BY_TICKET : PACKET_BASE {
  static constexpr int ID = 10184;
  P_CG_BUY_GACHA_MALL_BY_TICKET() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_WALLET_MALL : PACKET_BASE {
  static constexpr int ID = 10185;
  P_CG_BUY_WALLET_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_BANNER_MALL : PACKET_BASE {
  static constexpr int ID = 10186;
  P_CG_BUY_BANNER_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = 10187;
  P_CG_BUY_RECOMMEND_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

// Holds a lone productID, as P_CG_BUY_ITEM does, and no mallSeq. Type 10189 rather than 10174 is
// what marks the product as a package.
struct P_CG_BUY_ITEM_PACKAGE : PACKET_BASE {
  static constexpr int ID = 10189;
  P_CG_BUY_ITEM_PACKAGE() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};
