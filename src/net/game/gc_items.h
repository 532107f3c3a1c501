// What the game server says: purchases, equipment, upgrades, sales and used items.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/game/packet_base.h"

// Purchases

struct P_GC_BUY_ITEM_CHARACTER : PACKET_BASE {
  // The number sits on the type, not in an instance, and is absent from FIELDS, so filling in a
  // packet never alters it.
  static constexpr int ID = 20241;
  int32_t productID = 0;
  // The array has ten elements however many characters were bought, and no count travels with it.
  // A purchase of one fills one slot and leaves nine default records, so a reader has to judge
  // each slot by its contents.
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  // As a member template, this cannot be virtual. It must be called on the concrete packet type;
  // through a PACKET_BASE reference, only the base's own fields would be visited.
  void fields(auto&& f) {
    // This struct's fields hides the inherited one, so the base has to be called by name. It goes
    // first to put the common fields ahead of the packet's own; without the call the visitor would
    // not see them.
    PACKET_BASE::fields(f);
    // This list, not the declarations above, decides what the visitor sees and in which order. A
    // member that is declared but not added here still compiles and is silently skipped.
    FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo);
  }
};

// Matches the character purchase field for field except for the element type of the array, so a
// change to the shared purchase layout has to be made in both.
struct P_GC_BUY_ITEM_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20242;
  int32_t productID = 0;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo);
  }
};

// One item record takes the place of the array of ten, and charge information stands where the
// character and skill card purchases have ticket information.
struct P_GC_BUY_ITEM_OTHER : PACKET_BASE {
  static constexpr int ID = 20243;
  int32_t productID = 0;
  // The meaning of the values is not defined here. Zero is only the default of a packet that has
  // not been filled yet, so it should not be read as an outcome before then.
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, createResult, userItemInfo, walletInfo, userChargeInfo, userMailInfo);
  }
};

// There is no item record in this one; the effect of the purchase is carried by the wallet, charge
// and mail records alone.
struct P_GC_BUY_ITEM_WALLET : PACKET_BASE {
  static constexpr int ID = 20244;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, walletInfo, userChargeInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_CHANGE_NICKNAME : PACKET_BASE {
  static constexpr int ID = 20245;
  int32_t productID = 0;
  // The capacity is part of the type, so code that holds this field by its exact type has to
  // change together with the 61.
  data::Text<61> nickName;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, nickName, walletInfo, otherItemInfo);
  }
};

// Unlike the other BUY_ITEM packets, this one has no productID. The dice and the dust are separate
// records of different types, so the compiler catches a mix-up between them.
struct P_GC_BUY_ITEM_DICE : PACKET_BASE {
  static constexpr int ID = 20246;
  USER_ITEM_DICE userItemInfo_Dice;
  USER_ITEM_OTHER userItemInfo_DiceDust;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo_Dice, userItemInfo_DiceDust, walletInfo, userMailInfo);
  }
};

// Goods keep the ten slots but have no ticket record, so the mail record follows the wallet
// directly.
struct P_GC_BUY_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = 20247;
  int32_t productID = 0;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemInfo, walletInfo, userMailInfo);
  }
};

struct P_GC_BUY_VEY_MALL : PACKET_BASE {
  static constexpr int ID = 20248;
  // Mall purchases carry this 64-bit sequence ahead of the 32-bit productID. Copying it into a
  // 32-bit variable would cut off large values.
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

// Despite its name, this packet has neither mallSeq nor a USER_MALL_INFO. It starts with resetTime
// and vipGrade instead, so code written for the other mall purchases cannot be reused on it
// unchanged.
struct P_GC_BUY_GIFT_MALL : PACKET_BASE {
  static constexpr int ID = 20249;
  int64_t resetTime = 0;
  int32_t vipGrade = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(resetTime, vipGrade, productID, walletInfo, userChargeInfo, userMailInfo);
  }
};

// The body is the same, field for field, as that of P_GC_BUY_VEY_MALL. Only the type and its ID
// tell them apart, and reading one as the other would raise no error by itself.
struct P_GC_BUY_MILEAGE_OLDMALL : PACKET_BASE {
  static constexpr int ID = 20250;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

// Holds one mail record where P_GC_BUY_MILEAGE_OLDMALL has three, and adds two fields at the end.
// The two mileage packets are therefore not interchangeable from userMailInfo onwards.
struct P_GC_BUY_MILEAGE_MALL : PACKET_BASE {
  static constexpr int ID = 20251;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  // This is a whole item record, not just an amount or a sequence number, so it is handled like
  // the item records in the other packets.
  USER_ITEM_OTHER consumedItem;
  int32_t rewardID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo, consumedItem, rewardID);
  }
};

struct P_GC_BUY_TOPAZ_MALL : PACKET_BASE {
  static constexpr int ID = 20252;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  // Six mail records here against three in the VEY and old mileage packets. The array sits in the
  // middle of the list, so a wrong extent would also displace userMallInfo behind it.
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

// The drawn items come as item records and there is no mail field. The mall record also moves
// ahead of the items, whereas in the mall purchases above it follows the mail.
struct P_GC_BUY_GACHA_MALL_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20253;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20254;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  // The braces zero the ten integers. Without them, a default-constructed packet would hold
  // indeterminate values here, because std::array adds no initialisation of its own.
  std::array<int32_t, 10> rareItemState{};
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    // Both arrays are passed whole: ten cards come first and then ten states, not ten pairs of
    // card and state.
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, rareItemState, gachaTicketInfo,
           gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_GOODS : PACKET_BASE {
  static constexpr int ID = 20255;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  // These two 32-bit ids stand between productID and the wallet and exist only in the goods
  // variant, so everything after productID sits later than in the character and skill card draws.
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, minRateGoodsId, lowestGoodsId, walletInfo, userMallInfo, userItemInfo,
           gachaTicketInfo, gachaMileageInfo);
  }
};

// A single item record, with no gacha ticket or mileage record after it, so shared draw handling
// cannot expect those two here.
struct P_GC_BUY_GACHA_MALL_OTHER : PACKET_BASE {
  static constexpr int ID = 20256;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo);
  }
};

// The fields equal the first five of P_GC_BUY_MILEAGE_MALL, in the same order, but the list ends
// after the mall record.
struct P_GC_BUY_WALLET_MALL : PACKET_BASE {
  static constexpr int ID = 20257;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

// Shares its field list, including the six mail slots, with the topaz and recommend mall packets.
// An edit to one does not reach the other two.
struct P_GC_BUY_BANNER_MALL : PACKET_BASE {
  static constexpr int ID = 20258;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = 20259;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_ITEM_PACKAGE : PACKET_BASE {
  // The numbers are not contiguous: 20259 is followed by 20261. An ID must be taken from the type
  // and not worked out from a position in the header.
  static constexpr int ID = 20261;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, walletInfo, userMailInfo, privilegeInfo);
  }
};

// Equipping and unlocking

struct P_GC_EQUIP_USER_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20262;
  // Carries the complete character record, while the skill card and goods packets below refer to
  // items by index or sequence number only.
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo);
  }
};

struct P_GC_EQUIP_USER_ITEM_DICE : PACKET_BASE {
  static constexpr int ID = 20263;
  USER_ITEM_DICE userItemInfo;
  // The second dice record is always part of the packet. No flag or count says whether it is
  // filled, so that has to be read from the record itself.
  USER_ITEM_DICE userItemSecondDiceInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, userItemSecondDiceInfo);
  }
};

// Names a deck by index alone and says nothing of its cards; the sequences of a deck travel in the
// _DECK packet below.
struct P_GC_EQUIP_USER_ITEM_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20264;
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_GC_EQUIP_USER_ITEM_SKILLCARD_DECK : PACKET_BASE {
  static constexpr int ID = 20265;
  int32_t index = 0;
  // All nine slots are sent together, so a change to one card still carries the other eight. Slots
  // that are not set stay zero because of the braces.
  std::array<int64_t, 9> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

// There is no index here, only the eight sequences. The goods _DECK packet has the same array
// preceded by an index.
struct P_GC_EQUIP_USER_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = 20266;
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

// This struct and the goods _DECK one declare no ID of their own, so code that is generic over
// packet types cannot count on finding one declared in each struct.
struct P_GC_EQUIP_USER_ITEM_GOODS_PRESET : PACKET_BASE {
  int32_t index = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index);
  }
};

struct P_GC_EQUIP_USER_ITEM_GOODS_DECK : PACKET_BASE {
  int32_t index = 0;
  std::array<int64_t, 8> userItemSeq{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(index, userItemSeq);
  }
};

struct P_GC_EQUIP_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = 20267;
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(titleID);
  }
};

struct P_GC_EQUIP_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = 20268;
  int64_t userCharacterSeq = 0;
  int32_t hiddenCardID = 0;
  // The wallet comes with the equip result here, while the title packet above carries no wallet at
  // all.
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userCharacterSeq, hiddenCardID, walletInfo);
  }
};

struct P_GC_UNLOCK_CHARACTER_HIDDEN_CARD : PACKET_BASE {
  static constexpr int ID = 20269;
  USER_HIDDEN_CARD userhiddenCard;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userhiddenCard);
  }
};

struct P_GC_UNLOCK_CHARACTER_TITLE : PACKET_BASE {
  static constexpr int ID = 20270;
  USER_TITLE userTitle;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userTitle);
  }
};

// Enchanting, smelting, mixing, selling and inventory size

struct P_GC_ENCHANT_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20271;
  USER_ITEM_CHARACTER userItemInfo;
  WALLET_INFO walletInfo;
  int32_t titleID = 0;
  int32_t enchantType = 0;
  // The struct does not tie this to the length of seq_list. Whoever fills the list with, say,
  // three sequences should also set the count to 3.
  int32_t seq_count = 0;
  std::vector<int64_t> seq_list;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo, titleID, enchantType, seq_count);
    // The count has to be visited before the list, so that a visitor filling the packet already
    // knows how many entries follow. With the two swapped, it would work from the default of 0.
    f.counted(seq_list, seq_count);
  }
};

// Two fields have the type USER_ITEM_OTHER, one on each side of the wallet. Exchanging them
// compiles without complaint, so the order in FIELDS needs care.
struct P_GC_ENCHANT_DICE : PACKET_BASE {
  static constexpr int ID = 20272;
  USER_ITEM_DICE userItemInfo;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, otherItemInfo, walletInfo, userItemMasteryInfo);
  }
};

struct P_GC_ENCHANT_GOODS : PACKET_BASE {
  static constexpr int ID = 20273;
  USER_ITEM_GOODS userItemInfo;
  // A fixed block of twenty, zeroed by the braces, unlike the counted vector used for enchanting a
  // character. With five materials set, the other fifteen entries remain zero.
  std::array<int64_t, 20> seq_list{};
  WALLET_INFO walletInfo;
  int32_t enchantType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, seq_list, walletInfo, enchantType);
  }
};

struct P_GC_SMELT_GOODS : PACKET_BASE {
  static constexpr int ID = 20274;
  int64_t smeltGoodsSeq = 0;
  // Has the same type as smeltGoodsSeq, so only the position in the list keeps the two sequences
  // apart.
  int64_t smeltGoodsSeq_fixed = 0;
  USER_ITEM_GOODS userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(smeltGoodsSeq, smeltGoodsSeq_fixed, userItemInfo, walletInfo, userItemTicketInfo);
  }
};

// The goods, character and skill card versions have identical bodies. Which inventory is meant
// follows only from the packet type, so a handler must not lose it when sharing code.
struct P_GC_BUY_GOODS_INVENTORY : PACKET_BASE {
  static constexpr int ID = 20275;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_BUY_CHARACTER_INVENTORY : PACKET_BASE {
  static constexpr int ID = 20276;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_BUY_SKILLCARD_INVENTORY : PACKET_BASE {
  static constexpr int ID = 20277;
  int32_t max_inventory = 0;
  USER_INVENTORY_COUNT inventoryCount;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(max_inventory, inventoryCount, walletInfo);
  }
};

struct P_GC_REWARD_DICE : PACKET_BASE {
  static constexpr int ID = 20278;
  USER_ITEM_DICE userItemDice;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemDice, userMailInfo);
  }
};

// Sends back ten whole item records, whereas the character and goods sales list only sequence
// numbers.
struct P_GC_RESELL_DICE_DUST : PACKET_BASE {
  static constexpr int ID = 20279;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo);
  }
};

struct P_GC_RESELL_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20280;
  // A sale of three characters sets three sequences and leaves seven zeros; no count says where
  // the used entries end.
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  int32_t titleID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, walletInfo, titleID);
  }
};

struct P_GC_RESELL_GOODS : PACKET_BASE {
  static constexpr int ID = 20281;
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, walletInfo);
  }
};

struct P_GC_SMELT_CHARACTER : PACKET_BASE {
  static constexpr int ID = 20282;
  USER_ITEM_CHARACTER userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  // The ticket and mastery records are neighbours of the same type, so a swap would go unnoticed
  // by the compiler and show only in the data.
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo, userItemTicketInfo, userItemMasteryInfo);
  }
};

// Unlike P_GC_SMELT_CHARACTER, this has no wallet or ticket record, and the sequence of the
// material comes first.
struct P_GC_SMELT_CHARACTER_MATERIAL : PACKET_BASE {
  static constexpr int ID = 20283;
  int64_t materialSeq = 0;
  USER_ITEM_CHARACTER userItemInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(materialSeq, userItemInfo, userItemMasteryInfo);
  }
};

struct P_GC_MIX_SKILLCARD : PACKET_BASE {
  static constexpr int ID = 20284;
  // Holds the sequences of up to six cards, while the resulting card comes as one full record in
  // userItemInfo.
  std::array<int64_t, 6> mixUserItemSeq{};
  USER_ITEM_SKILL userItemInfo;
  WALLET_INFO walletInfo;
  USER_SKILLCARD_MIX_INFO userSkillcardMixInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mixUserItemSeq, userItemInfo, walletInfo, userSkillcardMixInfo, userItemTicketInfo);
  }
};

// Item use, charges and tutorial rewards

struct P_GC_USE_ITEM_CHARACTER_TICKET : PACKET_BASE {
  int32_t createResult = 0;
  // A 64-bit value after a 32-bit one may leave padding between them in memory. The visitor gets
  // the named members one by one, so that padding never reaches it.
  int64_t reward_dust = 0;
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_CHARACTER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(createResult, reward_dust, otherItemInfo, userItemInfo);
  }
};

// Ticket and dust have the same record type; the order in the list is all that separates them.
struct P_GC_USE_ITEM_DICEDUST_TICKET : PACKET_BASE {
  USER_ITEM_OTHER userItemOther_DiceDustTicket;
  USER_ITEM_OTHER userItemOther_DiceDust;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemOther_DiceDustTicket, userItemOther_DiceDust);
  }
};

struct P_GC_USE_ITEM_SKILLCARD_TICKET : PACKET_BASE {
  USER_ITEM_OTHER otherItemInfo;
  USER_ITEM_SKILL skillItemInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(otherItemInfo, skillItemInfo, ticketInfo);
  }
};

// Here the charge record comes before the wallet, the reverse of the purchase packets. The shield
// and recovery packets below keep this same order and body.
struct P_GC_USE_FREE_CHARGE : PACKET_BASE {
  static constexpr int ID = 20285;
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, walletInfo);
  }
};

struct P_GC_USE_VEY_SHIELD : PACKET_BASE {
  static constexpr int ID = 20286;
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, walletInfo);
  }
};

struct P_GC_USE_VEY_RECOVERY : PACKET_BASE {
  static constexpr int ID = 20287;
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, walletInfo);
  }
};

// Has a privilege record in the place where the three packets above have the wallet, so no balance
// arrives with it.
struct P_GC_USE_DAILY_REWARD : PACKET_BASE {
  static constexpr int ID = 20288;
  USER_CHARGE_INFO chargeInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, privilegeInfo);
  }
};

struct P_GC_USE_APP_REVIEW : PACKET_BASE {
  static constexpr int ID = 20289;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(privilegeInfo);
  }
};

// One packet type serves every tutorial step. All item kinds are present each time, whichever of
// them the step concerns, so a handler has to pick out the records that matter.
struct P_GC_USE_TUTORIAL : PACKET_BASE {
  static constexpr int ID = 20291;
  int32_t tutorialIndex = 0;
  int32_t state = 0;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_character;
  USER_ITEM_DICE userItemInfo_dice;
  USER_ITEM_SKILL userItemInfo_skill;
  USER_ITEM_GOODS userItemInfo_goods;
  // Stands directly before userItemInfo_other, as it does in P_GC_BUY_ITEM_OTHER, and not at the
  // head of the packet next to state.
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo_other;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(tutorialIndex, state, userItemInfo_character, userItemInfo_dice, userItemInfo_skill,
           userItemInfo_goods, createResult, userItemInfo_other);
  }
};

// Account updates

struct P_GC_UPDATE_IAP_INFO : PACKET_BASE {
  static constexpr int ID = 20292;
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_INAPP_INFO inAppInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(privilegeInfo, inAppInfo);
  }
};

// Carries the same single record type as P_GC_USER_GAME_RECORD but under another ID, so the two
// need separate registration even if one handler serves both.
struct P_GC_UPDATE_GAME_RECORD_INFO : PACKET_BASE {
  static constexpr int ID = 20293;
  USER_GAME_RECORD gameRecord;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecord);
  }
};

struct P_GC_UPDATE_USER_MCC : PACKET_BASE {
  static constexpr int ID = 20294;
  int32_t mcc = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mcc);
  }
};

struct P_GC_RECEIVE_FRIEND_SPOINT : PACKET_BASE {
  static constexpr int ID = 20295;
  // Kept at 64 bits like the other sequence numbers. The wallet behind it is a complete record,
  // not an amount to be added.
  int64_t friend_accountSeq = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(friend_accountSeq, walletInfo);
  }
};
