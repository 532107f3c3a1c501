// The loadout that another player has sent on an expedition, as the middleware tells it.
#pragma once

#include "data/records/expedition_records.h"
#include "net/web/middleware.h"

struct ExpeditionCharacter {
  int32_t iteminfo_char_ID = 0, grade = 0, exp = 0;
  void fields(auto&& f) { FIELDS(iteminfo_char_ID, grade, exp); }
};

struct ExpeditionDice {
  int32_t iteminfo_dice_ID = 0, enchant_value = 0;
  void fields(auto&& f) { FIELDS(iteminfo_dice_ID, enchant_value); }
};

struct ExpeditionDiceHole {
  int64_t hole1 = 0, hole2 = 0, hole3 = 0;
  void fields(auto&& f) { FIELDS(hole1, hole2, hole3); }
};

struct ExpeditionSkillcard {
  int32_t iteminfo_skill_ID = 0, grade = 0, enchant_ability_id = 0, exp = 0, subEnchantAbilityID = 0,
          transcend_exp = 0, transcend_ability_id1 = 0;
  void fields(auto&& f) {
    FIELDS(iteminfo_skill_ID, grade, enchant_ability_id, exp, subEnchantAbilityID, transcend_exp,
           transcend_ability_id1);
  }
};

struct ExpeditionGoods {
  int32_t iteminfo_goods_ID = 0, grade = 0, exp = 0, subEnchantAbilityID = 0, transcend_grade = 0,
          transcend_ability = 0;
  void fields(auto&& f) {
    FIELDS(iteminfo_goods_ID, grade, exp, subEnchantAbilityID, transcend_grade, transcend_ability);
  }
};

// The first dice is the one that was sent; those after it stand in its filled sockets.
struct rep_expedition_item_info : rep_base {
  std::vector<ExpeditionCharacter> character;
  std::vector<ExpeditionDice> dice;
  ExpeditionDiceHole diceHole;
  std::vector<ExpeditionSkillcard> skillList;
  std::vector<ExpeditionGoods> goodsList;
  void fields(auto&& f) {
    rep_base::fields(f);
    FIELDS(character, dice, diceHole, skillList, goodsList);
  }
  bool isComplete() const {
    const USER_EXPEDITION_EQUIP_INFO places;
    return !character.empty() && !dice.empty() && skillList.size() == places.skillcardSeq.size() &&
           goodsList.size() == places.goodsSeq.size();
  }
};

struct req_expedition_item_info {
  int64_t accountSeq = 0;
  void fields(auto&& f) { FIELDS(accountSeq); }
};

struct PacketSendExpeditionItemInfo : BaseMiddleWareSendPacket<req_expedition_item_info> {
  using Reply = BaseMiddleWareReceivePacket<rep_expedition_item_info>;
  explicit PacketSendExpeditionItemInfo(int64_t accountSeq)
      : BaseMiddleWareSendPacket(SendType::expedition_item_info, "Winrates/get_expedition_item_info") {
    req.accountSeq = accountSeq;
  }
};
