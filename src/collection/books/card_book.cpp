// The book of skill cards: the kinds of a season, page by page.
#include <map>

#include "app/web_data_manager.h"
#include "collection/books/book_args.h"
#include "collection/books/card_book_detail.h"
#include "collection/books/rated_book.h"
#include "data/records/define.h"
#include "data/records/json_node.h"
#include "data/records/rows_gacha.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "engine/log.h"
#include "items/cards/small_card.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "rules/fixed_groups.h"
#include "text/text_of.h"
#include "ui/template_class.h"
#include "widgets/grid.h"
#include "widgets/make.h"

namespace {

using items::Part;
using Cards = POPUP_skillcard_popup_book_detail::Cards;

// Season 5 is called T4 everywhere but in the menu of seasons, which shows its number.
std::string seasonName(std::string_view season) {
  return text::of("skillcard_season_book_display_" + (season == "5" ? "T4" : std::string(season)));
}

// One place in the book. It is built anew by each `list`; its pointers lead into the tables, so it
// holds no copy of a row.
struct Entry {
  const SkillCardBookInfo* info;
  Cards cards;
  const ITEM_SKILLCARD* shown;  // the card whose picture stands for the kind; null when the table lacks it
  bool isOwned;
};

struct CardBookCell : engine::Component {
  Part place{this, "PI_CARD"};
  Bound<widget::Label> name{this, "name"};
};
const TemplateClass<CardBookCell> cellClass{"CardBookCell", "SKILLCARD_POPUP_BOOK_LIST"};

// What is shown depends on the data that `gather` collects once at opening, and on the season,
// search and ranking of the moment. `list` rebuilds `lstCurrentSkillCardBook_` from both and hands
// its size to `pages_`, which calls `showCell` with places in that same list. Cards gained while
// the book is open therefore don't lift a veil.
class POPUP_skillcard_popup_book : public RatedBook {
 public:
  POPUP_skillcard_popup_book()
      : RatedBook("SKILL_BOOK_SHOW_NAME", Define::MISSION_LOG_TYPE::MLT_SKILL_CARD_BOOK) {}

  // The cast in `OnInitialized` relies on this: it would throw on another type.
  bool takes(const std::any& given) const override {
    return !given.has_value() || given.type() == typeid(SkillCardBookArg);
  }
  void OnInitialized() override;

 private:
  void gather();
  void gatherSeasons();
  void makeSeasonMenu();
  void layOutSeasonMenu();
  void chooseSeason(const std::string& season);
  void list(const Matches& matches) override;
  Cards cardsOf(const SkillCardBookInfo& info) const;
  const ITEM_SKILLCARD* shownFor(const SkillCardBookInfo& info) const;
  bool isOwned(const SkillCardBookInfo& info) const;
  void showCell(CardBookCell& cell, size_t place);
  BookPagesBase& pages() override { return pages_; }
  BookDetail& detail() override { return *detail_; }

  SkillCardBookArg arg_;  // its season changes with the one that is shown
  // The entries of all seasons that were out when the book was opened.
  std::vector<const SkillCardBookInfo*> skillCardBookInfoList_;
  std::vector<int32_t> notOut_;  // ids of cards that come out later
  std::map<int32_t, Cards> kinds_;
  std::set<std::pair<int32_t, int32_t>> owned_;  // season and kind
  std::vector<std::string> lstSeason_;
  std::vector<Entry> lstCurrentSkillCardBook_;

  BookPages<CardBookCell> pages_{this};
  Bound<POPUP_skillcard_popup_book_detail> detail_{this, "popup_detail"};
  Part seasonButton_{this, "bt_season"}, seasonMenu_{this, "grid_season"}, countPanel_{this, "count"};
  Bound<widget::Label> seasonName_{this, "bt_season/label"}, title_{this, "Anchor/title/label"};
  Bound<widget::Grid> seasonGrid_{this, "grid_season/grid"};
  Bound<widget::Sprite> seasonBack_{this, "grid_season/list_bg"};
};
const Popup<POPUP_skillcard_popup_book> book{"POPUP_skillcard_popup_book"};

void POPUP_skillcard_popup_book::OnInitialized() {
  if (_PopupInfo.arg.has_value()) arg_ = std::any_cast<SkillCardBookArg>(_PopupInfo.arg);
  gather();
  gatherSeasons();
  // Needs the sorted seasons, whose front is the newest unless only the special one is there. A
  // season given without `_skillGacha` is overwritten.
  if (!arg_._skillGacha && !lstSeason_.empty()) arg_._CurrentSeason = lstSeason_.front();
  makeSeasonMenu();
  seasonButton_->setActive(!arg_._skillGacha);
  countPanel_->setActive(!arg_._skillGacha);
  if (arg_._skillGacha) title_->setText(text::of("b1363"));
  items::onTap(*seasonButton_, *this, [this] { seasonMenu_->setActive(!seasonMenu_->active()); });
  pages_.begin(UIDefine::SkillCardBookColumnCount * UIDefine::SkillCardBookLowCount,
               "Prefab/SKILLCARD_POPUP_BOOK_LIST");
  pages_.fill = [this](CardBookCell& cell, size_t place) { showCell(cell, place); };
  // Comes last, so that the base finds entries, season and cells ready when it uses `list` or
  // `pages`.
  RatedBook::OnInitialized();
}

void POPUP_skillcard_popup_book::gather() {
  for (const SkillCardBookInfo& info : tables()._skillCardBookInfoList)
    if (util::isPageOut(info.openTime) && !info.season.empty()) skillCardBookInfoList_.push_back(&info);
  notOut_ = util::closedInBook(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD);
  for (const ITEM_SKILLCARD& card : tables()._itemSkillCardMap) kinds_[card.equip_group].push_back(&card);
  for (const auto& card : inventory()._skillCardList)
    owned_.emplace(card->skillCardInfo()->season, card->skillCardInfo()->equip_group);
}

void POPUP_skillcard_popup_book::gatherSeasons() {
  for (const SkillCardBookInfo* info : skillCardBookInfoList_)
    if (std::ranges::count(lstSeason_, info->season.view()) == 0) lstSeason_.push_back(info->season.str());
  // The pairs are sorted downwards and false is below true, so the special season comes after all
  // others. Numbers are compared, because as text "9" would stand before "10".
  std::ranges::sort(lstSeason_, std::greater(), [](const std::string& season) {
    const int32_t number = data::toInt(season);
    return std::pair(number != UIDefine::SPECIAL_SKILL_SEASON, number);  // which stands last in the menu
  });
}

void POPUP_skillcard_popup_book::makeSeasonMenu() {
  seasonMenu_->setActive(false);
  for (const std::string& season : lstSeason_) {
    const auto made = widget::addTemplate(seasonGrid_->object(), "Prefab/SKILLCARD_POPUP_BOOK_SeasonBtn");
    if (!made) continue;
    // `list` finds the button to light up by this name.
    made->setName(season);
    TabButton button;
    button.Init(made.get(), [this, season] { chooseSeason(season); }, this);
    button.SetLabel(text::of("skillcard_season_book_display_" + season));
  }
  layOutSeasonMenu();
}

// More seasons than fit below each other stand in further columns, to the left.
void POPUP_skillcard_popup_book::layOutSeasonMenu() {
  constexpr size_t mostRows = 6;
  // Seven seasons give (7 + 5) / 6 = 2 columns and (7 + 1) / 2 = 4 rows; fifteen give 3 and 5.
  // Without any season there is still one column, which keeps the next line from dividing by zero.
  const size_t columns = std::max<size_t>(1, (lstSeason_.size() + mostRows - 1) / mostRows);
  const size_t rows = (lstSeason_.size() + columns - 1) / columns;
  const float added = seasonGrid_->cellWidth * static_cast<float>(columns - 1);
  seasonGrid_->itemsPerLine = static_cast<int>(columns);
  // The grid lies inside the menu and so moves twice, by `added` in all, while the background
  // moves by half of it. With three columns `added` is two cell widths: the menu goes one to the
  // left and the grid two.
  for (engine::Object* moved : {&*seasonMenu_, &seasonGrid_->object()})
    moved->setPosition(moved->position() - engine::Vec3{added / 2, 0, 0});
  seasonGrid_->reposition();
  seasonBack_->setSize(218 + added, static_cast<float>(66 * rows + 60));
}

void POPUP_skillcard_popup_book::chooseSeason(const std::string& season) {
  // A search would list all seasons and pass over the choice.
  stopSearching();
  arg_._CurrentSeason = season;
  relist();
}

Cards POPUP_skillcard_popup_book::cardsOf(const SkillCardBookInfo& info) const {
  const auto kind = kinds_.find(info.equip_group);
  if (kind == kinds_.end()) return {};
  // Outside a draw, or when the table has no row for its season, this is null and nothing more is
  // left out.
  const auto* drawn = arg_._skillGacha
                          ? tables()._ticketDetailSkillGachaList.find(data::toInt(arg_._CurrentSeason))
                          : nullptr;
  Cards cards;
  for (const ITEM_SKILLCARD* card : kind->second) {
    // An entry stands for one kind in one season and a range of levels, both ends included: with 1
    // to 3, a card of level 3 belongs to it and one of level 4 does not.
    const bool isOfEntry = std::to_string(card->season) == info.season.view() &&
                           card->level >= info.min_level && card->level <= info.max_level;
    const bool isLeftOut = std::ranges::count(info.lst_ban_id, card->id) > 0 ||
                           std::ranges::count(notOut_, card->id) > 0 ||
                           (drawn && std::ranges::count(drawn->lstSeasonBanList, card->id) > 0);
    if (isOfEntry && !isLeftOut) cards.push_back(card);
  }
  return cards;
}

// An entry of cards for a term may be shown by a card of a later season.
const ITEM_SKILLCARD* POPUP_skillcard_popup_book::shownFor(const SkillCardBookInfo& info) const {
  const int32_t season = data::toInt(info.season.view());
  // Throws for an unknown kind. `list` calls this only after `cardsOf` has found cards of the same
  // kind.
  const Cards& kind = kinds_.at(info.equip_group);
  // The first match in the table's order wins. Only the highest level of the entry will do, and
  // before `TERM_SKILL_SEASON` only its own season.
  const auto found = std::ranges::find_if(kind, [&](const ITEM_SKILLCARD* card) {
    return card->level == info.max_level &&
           (season >= UIDefine::TERM_SKILL_SEASON ? card->season >= season : card->season == season);
  });
  return found == kind.end() ? nullptr : *found;
}

bool POPUP_skillcard_popup_book::isOwned(const SkillCardBookInfo& info) const {
  const int32_t season = data::toInt(info.season.view());
  // The set is ordered by season first, so for season 2 the range from {2, 0} up to {3, 0} holds
  // the kinds owned of that season. The level plays no part, and a kind needn't be equal if the
  // rule for pairs accepts it.
  return std::any_of(
      owned_.lower_bound({season, 0}), owned_.lower_bound({season + 1, 0}),
      [&](const auto& kind) { return util::IsSkillCardPairGroup(kind.second, info.equip_group); });
}

void POPUP_skillcard_popup_book::list(const Matches& matches) {
  lstCurrentSkillCardBook_.clear();
  for (const SkillCardBookInfo* info : skillCardBookInfoList_) {
    const bool isOfAllSeasons = isSearching() && !arg_._skillGacha;
    if (!isOfAllSeasons && info->season.view() != arg_._CurrentSeason) continue;
    Cards cards = cardsOf(*info);
    // The check for empty must come first, because the name is taken from the first card.
    if (cards.empty() || (isSearching() && !matches(text::of(cards.front()->nameStrID.view())))) continue;
    lstCurrentSkillCardBook_.push_back({info, std::move(cards), shownFor(*info), isOwned(*info)});
  }
  // Stable, so that kinds with equal rates keep the order they had.
  if (isRanked())
    std::ranges::stable_sort(lstCurrentSkillCardBook_, std::greater(), [](const Entry& entry) {
      return WebDataManager::instance().GetSkillCardWinningRate(entry.info->equip_group);
    });
  showCount(std::ranges::count(lstCurrentSkillCardBook_, true, &Entry::isOwned),
            lstCurrentSkillCardBook_.size());
  seasonMenu_->setActive(false);
  seasonName_->setText(seasonName(arg_._CurrentSeason));
  for (size_t i = 0; i < seasonGrid_->object().childCount(); ++i)
    TabButton(&seasonGrid_->object().child(i))
        .SetOn(seasonGrid_->object().child(i).name() == arg_._CurrentSeason);
  // Only now is the list complete; the cells are filled from it by place, starting with the first
  // page.
  pages_.show(lstCurrentSkillCardBook_.size());
}

// Cells are used again for other entries, so what depends on the entry is set each time, also what
// is to be off.
void POPUP_skillcard_popup_book::showCell(CardBookCell& cell, size_t place) {
  const Entry& entry = lstCurrentSkillCardBook_[place];
  cell.object().setActive(entry.shown && std::ranges::count(notOut_, entry.shown->id) == 0);
  if (!entry.shown)
    return engine::logError(text::format("Invalid skill card. type:{0}, level:{1} season {2}",
                                         entry.info->equip_group, entry.info->max_level,
                                         entry.info->season.view()));
  // Only the picture comes from this card; the name below is that of `shown`.
  const ITEM_SKILLCARD* picture = tables()._itemSkillCardMap.find(data::toInt(entry.info->displaySeq.view()));
  auto& card = ITEM_skillcard_small_list::at(*cell.place);
  card.Initialize(SkillCard::Create(entry.shown->id), static_cast<int32_t>(place), entry.cards,
                  picture ? picture->spriteName.str() : "");
  card.SetDraggable(false);
  card.SetWaterMark(0, {});
  card.SetRankMark(static_cast<int32_t>(place) + 1, isRanked());
  if (isSearching()) {  // the first rank's mark tells the season
    card.SetRankMark(1, true);
    card.SetRankLabel(seasonName(entry.info->season.view()));
  }
  card.SetBlind(!entry.isOwned && !arg_._skillGacha, true);
  // The tap has to reach the cell, whose handler opens the detail panel.
  items::setTouchable(card.object(), false);
  // The handler keeps its own copy of the entry, since the list may be rebuilt while the cell
  // still waits for a tap.
  items::onTap(cell.object(), *this, [this, entry] { detail_->Show(*entry.info, entry.cards); });
  cell.name->setText(text::of(entry.shown->nameStrID.view()));
  cell.name->object().setActive(showsNames());
}

}  // namespace
