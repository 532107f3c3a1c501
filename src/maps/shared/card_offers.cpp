/*
 * Runs an offer of two cards from the choice to the answer, and the reveal that follows.
 * `offerCards` asks the player, lets the script of the card taken be aimed and sends the result;
 * `revealCard` later shows the card that the server names. Both work on any `CardDeck`. The tarot
 * theme builds such decks from the tables of the map and raises the moments to which a map's own
 * theme, such as the gauge of MAT_SF, can listen.
 */
#include "maps/shared/card_offers.h"

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "match/core/theme_trait.h"
#include "net/messages/map_tarot.h"
#include "text/text_of.h"

using engine::Routine;

namespace {

// Some cards are not for cities that already have as many signs as a tarot needs. The rules of aiming don't
// know that word, so it becomes "city", and the full ones are barred.
void barFullCities(const ingame_main& main, std::vector<SKILL_SCRIPT>& script, TargetRules& rules) {
  // Where the map has no readable rule, `isFull` is false for every city: the word is still
  // replaced, but no city is barred.
  const Mat4th_Ability rule(main);
  for (SKILL_SCRIPT& row : script) {
    // The row's kind is tested first, because the second argument is read only for a row that
    // picks.
    if (!IsPickRow(row) || row.args[1] != "city_exclude_max_sign_buff") continue;
    row.args[1] = "city";
    for (const auto& block : main._blocks)
      if (const BUFF_INFO* signs = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_SIGN);
          signs && rule.isFull(signs->value))
        rules.barredCities.push_back(block->Id());
  }
}

}  // namespace

// The deck and the ids are taken by value, as the routine goes on long after its caller's own
// copies may be gone. `main` is a reference and must outlast it.
Routine offerCards(const ingame_main& main, CardDeck deck, int64_t playerID, std::array<int32_t, 2> ids) {
  Choice choice{
      .title = text::of(deck.title),
      .hint = text::of("theme_take_a_card"),
      .seconds = main.MapLogicInfo().charmSelectTime,
      .waiting = text::of("theme_chooses_a_card", nameInColor(*main.object().get<MatchStage>(), playerID))};
  // An id without a card still gets an option, so the player sees as many cards as the server
  // offered.
  for (const int32_t id : ids) {
    const auto card = deck.card(id);
    choice.options.push_back(card ? card->option : ThemeOption{.value = id, .text = "-"});
  }
  // Made before the question, because its `isOver` ends both the asking and, moved along with
  // `pick`, the aiming.
  PickOptions pick = picks::ofOffer(main, deck.answeredBy);
  const auto taken = co_await TimedChoice::of(main, deck.look).ask(playerID, std::move(choice), pick.isOver);
  // The offer may have ended while the choice was open, so this is asked again before any aiming
  // starts.
  if (!taken || pick.isOver()) co_return;
  std::vector<SKILL_SCRIPT> script;
  if (const auto card = deck.card(*taken)) {
    script = card->script;
    pick.effect = card->option.text;
  }
  // Must come before the script is moved into `aimAt`, which is handed the plain word "city" and
  // the barred blocks.
  barFullCities(main, script, pick.rules);
  const auto aim = co_await aimAt(main, std::move(script), std::move(pick));
  // An aim that was given up sends nothing.
  if (aim) deck.send(*taken, aim->blockId, aim->playerId);
}

Routine revealCard(const ingame_main& main, CardDeck deck, int32_t id) {
  TimedChoice& popup = TimedChoice::of(main, deck.look);
  // Comes before the search for the card, so that an open choice is closed even if the id turns
  // out to be unknown.
  popup.dismiss();
  const auto card = deck.card(id);
  if (!card) co_return engine::logError("the map has no card " + std::to_string(id));
  co_await popup.reveal(text::of(deck.title), card->option);
}

// --- tarots

bool isHelping(const TAROT_DATA& card) { return card.tarotGroup == 1; }

namespace {

class Tarots : public MatchTheme {
 public:
  void created() override;

 private:
  CardDeck deck(bool isOfFour) const;
  std::optional<OfferedCard> cardOf(int32_t id, bool isOfFour) const;
  Routine offer(P_GC_SELECT_TAROT p);
  Routine offerOfFour(P_GC_SELECT_FOUR_TAROT p);
  Routine reveal(P_GC_ACTIVE_TAROT p);
};
// A map without the trait has an empty look, so it gets no tarot theme.
const Theme<Tarots> registered{
    [](const ingame_main& main) { return !themeTrait<TarotLook>(main).look.empty(); }};

void Tarots::created() {
  main().after<P_GC_SELECT_TAROT>(*this, &Tarots::offer);
  main().after<P_GC_ACTIVE_TAROT>(*this, &Tarots::reveal);
  main().after<P_GC_SELECT_FOUR_TAROT>(*this, &Tarots::offerOfFour);
  // Shows the card without raising `TarotRevealed`, unlike `reveal`.
  main().after<P_GC_ACTIVE_FOUR_TAROT>(*this, [this](const P_GC_ACTIVE_FOUR_TAROT& p) {
    return revealCard(main(), deck(true), p.activeFourTarotID);
  });
}

// The card function keeps `this`, so a deck must not outlive the theme.
CardDeck Tarots::deck(bool isOfFour) const {
  const TarotLook& look = themeTrait<TarotLook>(main());
  return {look.look, look.title, isOfFour ? P_GC_ACTIVE_FOUR_TAROT::ID : P_GC_ACTIVE_TAROT::ID,
          [this, isOfFour](int32_t id) { return cardOf(id, isOfFour); },
          isOfFour ? NetworkProcess::Send_CG_SELECT_FOUR_TAROT : NetworkProcess::Send_CG_SELECT_TAROT};
}

std::optional<OfferedCard> Tarots::cardOf(int32_t id, bool isOfFour) const {
  const int32_t map = mapAbilityOf(main());
  // The offer of four is tested first: it has one table for all maps, whereas the others depend on
  // the map's ability.
  const TAROT_DATA* row = isOfFour                              ? tables().GetFourTarotData(id)
                          : map == MAP_ABILITY_TYPE::MAT_DESERT ? tables().GetDesertTarotData(id)
                          : map == MAP_ABILITY_TYPE::MAT_SF     ? tables().GetSFTarotData(id)
                                                                : tables().GetTarotData(id);
  if (!row) return {};
  const TarotLook& look = themeTrait<TarotLook>(main());
  const auto& icons = isHelping(*row) ? look.helping : look.harming;
  // Stops at the icon whose number the row names, else at the last. With two icons "card01" gives
  // 0, and "card02" or anything unknown gives 1; with one the loop never runs. An empty list would
  // make `icons.at` throw.
  size_t icon = 0;
  while (icon + 1 < icons.size() && row->displayResource.view() != text::format("card0{0}", icon + 1)) ++icon;
  return OfferedCard{{.value = id,
                      .title = text::of(row->titleIndex.str()),
                      .text = text::of(row->descIndex.str()),
                      .icon = icons.at(icon),
                      .note = look.note ? look.note(main(), *row) : ""},
                     *row->tarotScript};
}

// The moment is raised before the choice opens, and only at the device of the player who is asked.
Routine Tarots::offer(P_GC_SELECT_TAROT p) {
  if (TimedChoice::isAskedHere(main(), p.playerID)) main().moment(TarotOffered{});
  return offerCards(main(), deck(false), p.playerID, p.selectTarot);
}

Routine Tarots::offerOfFour(P_GC_SELECT_FOUR_TAROT p) {
  constexpr int32_t afterAnotherTarot = 200057;
  // The pause applies to this one cause; any other offer of four opens at once.
  if (p._causeId == afterAnotherTarot)
    co_await engine::seconds(util::LoadSo<GlobalSo>().waitTimeSelectFourTarotByCauseID);
  co_await offerCards(main(), deck(true), p.playerID, p.selectFourTarot);
}

// The card is shown to its end before the moment is raised. `TarotRevealed` refers to `p`, which
// lives in this routine, so the moment has to be awaited here.
Routine Tarots::reveal(P_GC_ACTIVE_TAROT p) {
  co_await revealCard(main(), deck(false), p.activeTarotID);
  co_await main().moment(TarotRevealed{p});
}

}  // namespace
