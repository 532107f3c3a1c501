// Play boxes: they fill while the player plays, and open with keys.
#pragma once

#include "data/records/codec.h"

struct PLAYBOX_TYPE {
  enum Type : int32_t { NONE, NORMAL, LUXURY, RARE, EVENT };
};
struct PLAYBOX_KEY_TYPE {
  enum Type : int32_t { NONE, NORMAL, EVENT };
};
struct PLAYBOX_CONFIG_KEY {
  enum Type : int32_t { NEED_DIA_PER_REMAIN_GAUGE, KEY_RECHARGE_SEC, KEY_RECHARGE_COUNT, KEY_COUNT_MAX };
};

struct ITEM_PLAYBOX_INFO {
  int32_t id = 0;
  int32_t box_type = 0;  // PLAYBOX_TYPE
  int32_t open_gauge = 0;
  int32_t key_type = 0;  // PLAYBOX_KEY_TYPE
  int32_t key_count = 0;
  int32_t reward = 0;
  data::Text<30> mail_title;
  data::Text<30> mail_contents;
  int64_t start = 0;
  int64_t end = 0;
  void fields(auto&& f) {
    FIELDS(id, box_type, open_gauge, key_type, key_count, reward, mail_title, mail_contents, start, end);
  }
};

// The price of the min_buy_count-th to the max_buy_count-th key that a player buys.
struct ITEM_PLAYBOX_KEY_PRICE_INFO {
  int32_t min_buy_count = 0;
  int32_t max_buy_count = 0;
  int32_t currency = 0;  // Define::ITEM_TYPE
  int32_t price = 0;
  void fields(auto&& f) { FIELDS(min_buy_count, max_buy_count, currency, price); }
};
