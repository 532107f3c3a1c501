// The server's answer to a card, in the moments that are shown of it.
#pragma once

#include "match/core/used_card_records.h"
#include "net/messages/match_cards.h"

struct HeldCard;

// main.state<CardInUse>(): the card that this device has played, until that is answered.
struct CardInUse {
  std::shared_ptr<HeldCard> card;
};

struct CardRefused {};  // the one played here
struct CardAnnounced {  // nothing has changed yet
  P_GC_USE_SKILLCARD p;
};
struct CardUsed {  // it is in the history, and has left its hand
  P_GC_USE_SKILLCARD p;
  UsedSkillInfo record;
};
struct CardAvoided {  // an own one; it goes back into the deck next
  int32_t skillIndex;
};

inline bool isOfHand(const P_GC_USE_SKILLCARD& p) { return !p.isCharSkill && !p.isSupportSkill; }
