// The server's answer to a card, in the moments that are shown of it.
#pragma once

#include "match/core/used_card_records.h"
#include "net/messages/match_cards.h"

struct HeldCard;

// main.notes<CardInUse>(): the card that this device has played, until that is answered or the turn is over.
struct CardInUse {
  std::shared_ptr<HeldCard> card;
};

struct CardRefused {};  // the server has refused the card that this device has played
struct CardAnnounced {  // the server's answer is there, but nothing has changed yet
  P_GC_USE_SKILLCARD p;
};
struct CardUsed {  // the card is in the history and, unless it was avoided, out of the hand
  P_GC_USE_SKILLCARD p;
  UsedSkillInfo record;
};
struct CardAvoided {   // the target has avoided a card of this device, which goes back into the deck next
  int32_t skillIndex;  // -1: a skill beside the hand, which goes into no deck
};

inline bool isOfHand(const P_GC_USE_SKILLCARD& p) { return !p.isCharSkill && !p.isSupportSkill; }
