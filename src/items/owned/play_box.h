// Play boxes with their keys, and whatever else is owned by count.
#pragma once

#include <memory>

#include "data/records/account_progress.h"
#include "data/records/playbox_records.h"
#include "data/records/user_items.h"

struct PlayBox {
  // None for an unknown box.
  static std::shared_ptr<PlayBox> Create(const USER_ITEM_PLAYBOX& userItemPlayBox);
  PLAYBOX_KEY_TYPE::Type GetKeyType() const { return PLAYBOX_KEY_TYPE::Type(playBoxInfo.key_type); }

  ITEM_PLAYBOX_INFO playBoxInfo;  // a copy: the server may send the list anew
  USER_ITEM_PLAYBOX userItemPlayBox;
};

struct PlayBoxKey {
  static std::shared_ptr<PlayBoxKey> Create(const USER_ITEM_PLAYBOX_KEY& userItemPlayBoxKey) {
    return std::make_shared<PlayBoxKey>(userItemPlayBoxKey);
  }
  USER_ITEM_PLAYBOX_KEY userItemPlayBoxKey;
};

// Anything that is owned by count. Only tickets for characters and skill cards have a grade.
struct OtherItem : USER_ITEM_OTHER {
  int32_t grade = -1;
};
using CharacterTicket = OtherItem;
using SkillCardTicket = OtherItem;
