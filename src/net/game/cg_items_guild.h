// Requests: equipment, upgrades and resale, free rewards, account updates and the guild.
#pragma once

#include "net/game/packet_base.h"

// Equipping and unlocking

struct P_CG_EQUIP_USER_CHARACTER : PACKET_BASE {
  // ID is a compile-time constant, so code can use it as a case label or template argument without
  // building a packet. The type value is what tells requests apart, so each ID has to stay unique;
  // no value is used twice among the requests declared here.
  static constexpr int ID = 10190;
  // The assignment sits in the constructor body because type is inherited, and C++ does not let a
  // derived class list an inherited member in its initialiser list. A default-constructed packet
  // is therefore tagged at once, and the sender fills in only the remaining members.
  P_CG_EQUIP_USER_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  // A member template cannot be virtual, so this version hides the base one instead of overriding
  // it. Calling fields through a PACKET_BASE reference would visit only the base members; code
  // holding a base reference has to pick the concrete struct from type first.
  void fields(auto&& f) {
    // The base members are visited before this struct's own. The qualified name is essential: a
    // plain fields(f) would resolve to this same function and recurse without end.
    PACKET_BASE::fields(f);
    // A new member has to be named here as well as declared above, or the visitor never reaches
    // it. The list keeps declaration order, which matters to a visitor that works by position.
    FIELDS(userItemSeq);
  }
};

struct P_CG_EQUIP_USER_DICE : PACKET_BASE {
  static constexpr int ID = 10191;
  P_CG_EQUIP_USER_DICE() { type = ID; }
  int64_t userItemSeq = 0;
  // Dice need a slot besides the item, unlike the character request above, which carries the item
  // sequence alone. The default 0 cannot be told from a slot deliberately set to 0.
  int32_t equipSlot = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, equipSlot);
  }
};

// Carries only a 32-bit index and no item sequence; the item sequences travel in
// P_CG_EQUIP_USER_SKILLCARD_DECK, which has an index of its own.
struct P_CG_EQUIP_USER_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 10192;
  P_CG_EQUIP_USER_SKILLCARD() { type = ID; }
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_CG_EQUIP_USER_SKILLCARD_DECK : PACKET_BASE {
  static constexpr int ID = 10193;
  P_CG_EQUIP_USER_SKILLCARD_DECK() { type = ID; }
  int32_t index = 0;
  // The empty braces zero all nine entries; without them the elements would start out
  // indeterminate. The array goes to the visitor as one member, so a partly filled deck still has
  // nine entries, with zeros in the unused ones.
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

struct P_CG_EQUIP_USER_GOODS : PACKET_BASE {
  static constexpr int ID = 10194;
  P_CG_EQUIP_USER_GOODS() { type = ID; }
  // Eight entries with no index or slot member beside them, so an entry's position in the array is
  // the only placement information this struct adds.
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_EQUIP_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = 10195;
  P_CG_EQUIP_CHARACTER_TITLE() { type = ID; }
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

struct P_CG_EQUIP_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = 10196;
  P_CG_EQUIP_CHARACTER_HIDDEN_CARD() { type = ID; }
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  // False by default, so a sender has to opt in explicitly. The matching unlock request below has
  // the same first two members but not this flag.
  bool useMembership = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID, useMembership);
  }
};

struct P_CG_UNLOCK_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = 10197;
  P_CG_UNLOCK_CHARACTER_HIDDEN_CARD() { type = ID; }
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID);
  }
};

// Same payload as P_CG_EQUIP_CHARACTER_TITLE, a single titleID. Only the type value separates the
// two, 10198 here against 10195 there, so the payload alone cannot show which was meant.
struct P_CG_UNLOCK_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = 10198;
  P_CG_UNLOCK_CHARACTER_TITLE() { type = ID; }
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

// Upgrades, inventory room and resale

struct P_CG_ENCHANT_CHARACTER : PACKET_BASE {
  static constexpr int ID = 10199;
  P_CG_ENCHANT_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  // Starts empty and has no upper bound in this struct, unlike the fixed array in
  // P_CG_ENCHANT_GOODS.
  std::vector<int64_t> seq_list;  // the characters that are used up
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
    // The vector goes through the visitor's list function instead of FIELDS because its length
    // varies at run time. Any visitor used with this packet has to provide list, and the call
    // comes after userItemSeq, so the target is visited before the characters spent on it.
    f.list(seq_list);
  }
};

struct P_CG_ENCHANT_DICE : PACKET_BASE {
  static constexpr int ID = 10200;
  P_CG_ENCHANT_DICE() { type = ID; }
  int64_t userItemSeq_Dice = 0;
  int64_t userItemSeq_DiceDust = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq_Dice, userItemSeq_DiceDust);
  }
};

struct P_CG_ENCHANT_GOODS : PACKET_BASE {
  static constexpr int ID = 10201;
  P_CG_ENCHANT_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  // Always twenty entries of eight bytes, 160 bytes in memory, however many are filled in. With
  // three materials set, the other seventeen entries stay 0.
  std::array<int64_t, 20> seq_list{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, seq_list);
  }
};

struct P_CG_SMELT_GOODS : PACKET_BASE {
  static constexpr int ID = 10202;
  P_CG_SMELT_GOODS() { type = ID; }
  int64_t userItemSeq = 0;
  // Visited directly after userItemSeq and of the same type, so swapping the two would compile
  // without any complaint.
  int64_t userItemSeq_fixed = 0;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, userItemSeq_fixed, enchantType, ticketID);
  }
};

// The three inventory requests share one layout, a single max_inventory. The type value alone
// selects the goods, character or skill card inventory: 10203, 10204 or 10205.
struct P_CG_BUY_GOODS_INVENTORY : PACKET_BASE {
  static constexpr int ID = 10203;
  P_CG_BUY_GOODS_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_BUY_CHARACTER_INVENTORY : PACKET_BASE {
  static constexpr int ID = 10204;
  P_CG_BUY_CHARACTER_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_BUY_SKILLCARD_INVENTORY : PACKET_BASE {
  static constexpr int ID = 10205;
  P_CG_BUY_SKILLCARD_INVENTORY() { type = ID; }
  int32_t max_inventory = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory);
  }
};

struct P_CG_REWARD_DICE : PACKET_BASE {
  static constexpr int ID = 10206;
  P_CG_REWARD_DICE() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_RESELL_DICE_DUST : PACKET_BASE {
  static constexpr int ID = 10207;
  P_CG_RESELL_DICE_DUST() { type = ID; }
  std::array<int64_t, 10> userItemSeq{};
  // Has the same length as userItemSeq, so the two can be read as pairs by index, entry 3 with
  // entry 3. Resizing one without the other would break that pairing.
  std::array<int64_t, 10> resellValue{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, resellValue);
  }
};

// Up to ten items in one request, as in P_CG_RESELL_GOODS, but with no values sent alongside them
// as the dice dust version has.
struct P_CG_RESELL_CHARACTER : PACKET_BASE {
  static constexpr int ID = 10208;
  P_CG_RESELL_CHARACTER() { type = ID; }
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_RESELL_GOODS : PACKET_BASE {
  static constexpr int ID = 10209;
  P_CG_RESELL_GOODS() { type = ID; }
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

// Compared with P_CG_SMELT_GOODS this lacks userItemSeq_fixed, so the two layouts diverge after
// the first member and cannot stand in for each other.
struct P_CG_SMELT_CHARACTER : PACKET_BASE {
  static constexpr int ID = 10210;
  P_CG_SMELT_CHARACTER() { type = ID; }
  int64_t userItemSeq = 0;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, enchantType, ticketID);
  }
};

struct P_CG_SEMLT_CHARACTER_MATERIAL : PACKET_BASE {
  static constexpr int ID = 10211;
  P_CG_SEMLT_CHARACTER_MATERIAL() { type = ID; }
  int64_t userItemSeq = 0;
  int64_t materialSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, materialSeq);
  }
};

struct P_CG_MIX_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 10212;
  P_CG_MIX_SKILLCARD() { type = ID; }
  int32_t mixID = 0;
  std::array<int64_t, 6> userItemSeq{};
  // Sits between the 64-bit array and two 32-bit members, so the compiler may pad after it in
  // memory. The members are visited one by one, which keeps such padding out of what the visitor
  // sees.
  bool useMembership = false;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mixID, userItemSeq, useMembership, enchantType, ticketID);
  }
};

// Free rewards and tutorial

struct P_CG_USE_FREE_CHARGE : PACKET_BASE {
  // With no members of its own, this struct declares no fields function, and a call finds the
  // inherited PACKET_BASE version. If a member is added, a fields function has to be added with
  // it, or the new member is silently skipped.
  static constexpr int ID = 10213;
  P_CG_USE_FREE_CHARGE() { type = ID; }
};

struct P_CG_USE_VEY_SHIELD : PACKET_BASE {
  static constexpr int ID = 10214;
  P_CG_USE_VEY_SHIELD() { type = ID; }
};

struct P_CG_USE_VEY_RECOVERY : PACKET_BASE {
  static constexpr int ID = 10215;
  P_CG_USE_VEY_RECOVERY() { type = ID; }
};

struct P_CG_USE_DAILY_REWARD : PACKET_BASE {
  static constexpr int ID = 10216;
  P_CG_USE_DAILY_REWARD() { type = ID; }
};

struct P_CG_USE_APP_REVIEW : PACKET_BASE {
  static constexpr int ID = 10217;
  P_CG_USE_APP_REVIEW() { type = ID; }
};

struct P_CG_USE_TUTORIAL : PACKET_BASE {
  // The numbering jumps from 10217 to 10219 here, so a new ID should not be worked out by counting
  // structs.
  static constexpr int ID = 10219;
  P_CG_USE_TUTORIAL() { type = ID; }
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  int64_t userItemSeq_character = 0;
  int64_t userItemSeq_DiceDust = 0;
  int64_t userItemSeq_Goods = 0;
  // The dice is given as a 32-bit item info ID while the three items above it are 64-bit
  // sequences. P_CG_BUY_ITEM_DICE uses the same combination of dice dust sequence and dice ID.
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex, state, userItemSeq_character, userItemSeq_DiceDust, userItemSeq_Goods,
           iteminfoID_Dice);
  }
};

struct P_CG_SKIP_TUTORIAL : PACKET_BASE {
  // Lies far outside the surrounding run of IDs, as does 10026 for P_CG_DAY_BUFF_EVENT; position
  // in the file says nothing about the value.
  static constexpr int ID = 10078;
  P_CG_SKIP_TUTORIAL() { type = ID; }
  int32_t tutorialIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex);
  }
};

// Account updates, social points and events

struct P_CG_UPDATE_IAP_INFO : PACKET_BASE {
  static constexpr int ID = 10220;
  P_CG_UPDATE_IAP_INFO() { type = ID; }
};

struct P_CG_DAY_BUFF_EVENT : PACKET_BASE {
  static constexpr int ID = 10026;
  P_CG_DAY_BUFF_EVENT() { type = ID; }
};

struct P_CG_UPDATE_GAME_RECORD_INFO : PACKET_BASE {
  static constexpr int ID = 10221;
  P_CG_UPDATE_GAME_RECORD_INFO() { type = ID; }
};

struct P_CG_UPDATE_USER_MCC : PACKET_BASE {
  static constexpr int ID = 10222;
  P_CG_UPDATE_USER_MCC() { type = ID; }
  int32_t mcc = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mcc);
  }
};

struct P_CG_RECEIVE_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = 10223;
  P_CG_RECEIVE_FRIEND_SPOINT() { type = ID; }
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq);
  }
};

// Mirrors P_CG_RECEIVE_FRIEND_SPOINT member for member. The direction of the transfer is held only
// in the type value, so building the wrong struct still yields a well-formed packet.
struct P_CG_SEND_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = 10224;
  P_CG_SEND_FRIEND_SPOINT() { type = ID; }
  int64_t friend_accountSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq);
  }
};

struct P_CG_USE_SNS_REWARD : PACKET_BASE {
  static constexpr int ID = 10225;
  P_CG_USE_SNS_REWARD() { type = ID; }
  int32_t snsRewardType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(snsRewardType);
  }
};

struct P_CG_USE_CHAT_EVENT : PACKET_BASE {
  static constexpr int ID = 10226;
  P_CG_USE_CHAT_EVENT() { type = ID; }
  int32_t chateventIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chateventIndex);
  }
};

// Guild

struct P_CG_CREATE_GUILD : PACKET_BASE {
  static constexpr int ID = 10231;
  P_CG_CREATE_GUILD() { type = ID; }
  // Has no initialiser, so its starting state comes from the default constructor of data::Text.
  // P_CG_CHANGE_GUILDNAME uses the same Text<61>; change both sizes together so that a name
  // accepted at creation also fits a rename.
  data::Text<61> guildName;
  int32_t mcc = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildName, mcc);
  }
};

struct P_CG_JOIN_GUILD : PACKET_BASE {
  static constexpr int ID = 10232;
  P_CG_JOIN_GUILD() { type = ID; }
  int64_t guildSeq = 0;
  int64_t guildeventSeq = 0;
  bool bypass = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, guildeventSeq, bypass);
  }
};

struct P_CG_LEAVE_GUILD : PACKET_BASE {
  static constexpr int ID = 10233;
  P_CG_LEAVE_GUILD() { type = ID; }
  int64_t guildSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq);
  }
};

// Identical in layout to P_CG_LEAVE_GUILD, with only type 10234 instead of 10233 marking deletion
// rather than departure.
struct P_CG_DELETE_GUILD : PACKET_BASE {
  static constexpr int ID = 10234;
  P_CG_DELETE_GUILD() { type = ID; }
  int64_t guildSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq);
  }
};

struct P_CG_BANISH_GUILD : PACKET_BASE {
  static constexpr int ID = 10235;
  P_CG_BANISH_GUILD() { type = ID; }
  int64_t guildSeq = 0;
  int32_t mcc = 0;
  // The target is given both by sequence and by name, and nothing in the struct ties the two
  // together, so the sender has to fill both from the same member.
  int64_t targetSeq = 0;
  data::Text<61> targetName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildSeq, mcc, targetSeq, targetName);
  }
};

struct P_CG_USE_RANK_REWARD_GUILD : PACKET_BASE {
  static constexpr int ID = 10236;
  P_CG_USE_RANK_REWARD_GUILD() { type = ID; }
  data::Text<51> week_rankname;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(week_rankname);
  }
};

struct P_CG_CHANGE_GUILDNAME : PACKET_BASE {
  static constexpr int ID = 10237;
  P_CG_CHANGE_GUILDNAME() { type = ID; }
  data::Text<61> guildName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(guildName);
  }
};

// Like the rename request above, this adds no guildSeq, so a handler cannot read the guild from
// the members declared here.
struct P_CG_CHANGE_GUILD_SKIN : PACKET_BASE {
  static constexpr int ID = 10238;
  P_CG_CHANGE_GUILD_SKIN() { type = ID; }
  int32_t skinID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(skinID);
  }
};
