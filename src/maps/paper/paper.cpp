// The paper town: a pop-up book offers two pages. After the curtain call it is night, and the book is black.
#include "data/records/effect_types.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "maps/shared/card_offers.h"
#include "maps/shared/map_phase.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_requests.h"
#include "match/core/theme.h"
#include "net/messages/map_paper.h"
#include "text/text_of.h"

namespace {

// The names also tell the two timed choices apart, so the day's can be dismissed by name.
constexpr const char *dayBook = "INGAME_PAPER_BOOK", *nightBook = "INGAME_PAPER_BOOK_black";

// Turns a page's id into a card to offer. An id without a row gives no card; a row whose picture
// is not in the list still gives one, with an empty icon. "card03" shows the house.
std::optional<OfferedCard> pageOf(int32_t id) {
  static const std::map<std::string_view, const char*> figures{
      {"card01", "theme/boat"},     {"card02", "theme/crane"},  {"card03", "effects/house"},
      {"card04", "theme/scissors"}, {"card05", "effects/wind"}, {"card06", "effects/wall"}};
  const PAPER_DATA* row = tables().GetPaperData(id);
  if (!row) return {};
  const auto figure = figures.find(row->displayResource.view());
  return OfferedCard{{.value = id,
                      .title = text::of(row->titleIndex.str()),
                      .text = text::of(row->descIndex.str()),
                      .icon = figure == figures.end() ? "" : figure->second},
                     *row->paperScript};
}

class Paper : public MatchTheme {
 public:
  void created() override;

 private:
  // Asked anew each time, so books and offers follow the phase without a copy of it here.
  bool isNight() const { return main().notes<MapPhase>()._isPaperCurtainCall; }
  CardDeck book() const;
  void showBooks() const;
};
const Theme<Paper> registered{MAP_ABILITY_TYPE::MAT_PAPER};

void Paper::created() {
  // The offer is awaited with the message, because the hook returns what offerCards() returns.
  main().after<P_GC_SELECT_PAPER>(*this, [this](const P_GC_SELECT_PAPER& p) {
    return offerCards(main(), book(), p.playerID, p.selectPaper);
  });
  main().after<P_GC_ACTIVE_PAPER>(
      *this, [this](const P_GC_ACTIVE_PAPER& p) { return revealCard(main(), book(), p.activePaper); });
  // An offer still open when the phase changes belongs to the day, so it is named directly and not
  // through book(), whose answer depends on the phase.
  main().at<PhaseChanges>(*this, [this](const PhaseChanges&) { TimedChoice::of(main(), dayBook).dismiss(); });
  // The books on the board are swapped only when the change is through.
  main().at<PhaseChanged>(*this, [this](const PhaseChanged&) { showBooks(); });
  main().showState.listen(*this, &Paper::showBooks);
}

// Built for each message. The same deck serves the offer and the reveal, so both find the same
// book, and it carries the functions that make a page and send the choice.
CardDeck Paper::book() const {
  return {isNight() ? nightBook : dayBook, isNight() ? "paper_title_night" : "paper_title",
          P_GC_ACTIVE_PAPER::ID, pageOf, NetworkProcess::Send_CG_SELECT_PAPER};
}

// Both parts are set on every paper block, whatever was shown before, so exactly one book is meant
// to be visible and the method can be called again at any time.
void Paper::showBooks() const {
  for (const auto& block : main()._blocks) {
    if (block->BlockType() != BoardBlock::BT_PAPER) continue;
    showPart(stage().GetRegion(block->Id()), "book_day", !isNight());
    showPart(stage().GetRegion(block->Id()), "book_night", isNight());
  }
}

}  // namespace
