// The server offers the player two cards, one that helps and one that harms. The one taken may be aimed; then
// everybody is shown the card that the server has made active.
#pragma once

#include "maps/shared/theme_picks.h"
#include "maps/shared/timed_choice.h"

struct P_GC_ACTIVE_TAROT;
struct TAROT_DATA;

struct OfferedCard {
  ThemeOption option;
  std::vector<SKILL_SCRIPT> script;
};

struct CardDeck {
  std::string look, title;  // the template, and the key of its title
  int32_t answeredBy;       // the id of the message that reveals the card
  std::function<std::optional<OfferedCard>(int32_t id)> card;
  void (*send)(int32_t id, int32_t blockId, int64_t playerId);
};

// Over when the answer has been sent; at once where nobody chooses at this device.
engine::Routine offerCards(const ingame_main& main, CardDeck deck, int64_t playerID,
                           std::array<int32_t, 2> ids);
engine::Routine revealCard(const ingame_main& main, CardDeck deck, int32_t id);

// --- tarots are played on every map that has this trait (match/core/theme_trait.h)
struct TarotLook {
  std::string look = {};  // a variant of "THEME_CHOICE"
  std::string title = "tarot_title";
  // The icons of the helping and of the harming cards whose rows say "card01", "card02" and so on. All other
  // cards have the last icon.
  std::vector<std::string> helping = {"common/ico_star"}, harming = {"effects/bolt"};
  std::string (*note)(const ingame_main&, const TAROT_DATA&) = nullptr;  // on the corner of a card
};
bool isHelping(const TAROT_DATA& card);
// Moments. The offers of the "FOUR" messages have none.
struct TarotOffered {};  // to the player at this device
struct TarotRevealed {
  const P_GC_ACTIVE_TAROT& p;
};
