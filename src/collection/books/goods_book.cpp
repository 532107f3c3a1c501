// The book of equipment: a page of pieces, and over it all that there is of one kind.
#include "app/web_data_manager.h"
#include "collection/books/rated_book.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/goods_rows/small_goods.h"
#include "items/icons/rank_mark.h"
#include "items/info/goods_restrictions.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "platform/front/player_helpers.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/rows.h"
#include "ui/template_class.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;
using GoodsPtr = std::shared_ptr<Goods>;
constexpr int32_t goodsItem = Define::ITEM_TYPE::ITEM_TYPE_GOODS;

// One page entry of the book. Both pointers lead into the tables, and shown is never null in the
// list, because entries without a piece are logged and skipped.
struct Entry {
  const GoodsBookInfo* info;
  const ITEM_GOODS* shown;
  bool isOwned;
};

// A displayID above 0 names the piece directly. Otherwise it is the first row of the entry's type
// that has its highest grade: for type 3 and max_grade 6, the first row with exactly these two.
// The result is null when there is none.
const ITEM_GOODS* shownFor(const GoodsBookInfo& entry) {
  if (entry.displayID > 0) return tables()._itemGoodsMap.find(entry.displayID);
  return data::firstWhere(tables()._itemGoodsMap, [&](const ITEM_GOODS& row) {
    return row.type == entry.type && row.grade == entry.max_grade;
  });
}

// --- one piece on a page

class GoodsBookCell : public engine::Component {
 public:
  // A rank of 0 means that the book isn't sorted by rank, and the mark is hidden. Cells are filled
  // again for other entries, so each part is set both ways and nothing remains from the piece
  // before.
  void Show(const Entry& entry, int32_t rank, bool showsName) {
    icon_->setPath(StringManager::GetTextureNameFromItemType(goodsItem, entry.shown->itemInfoID));
    name_->setText(text::of(entry.shown->name.view()));
    nameBack_->setActive(showsName);
    goBlind_->setActive(!entry.isOwned);
    if (rank > 0)
      rank_.show(rank);
    else
      rank_.hide();
  }

 private:
  Bound<widget::Texture> icon_{this, "icon"};
  Part nameBack_{this, "name"}, goBlind_{this, "black_cover"};
  Label name_{this, "name/lb_name"};
  RankMark rank_{this};
};
const TemplateClass<GoodsBookCell> cell{"GoodsBookCell", "GOODS_POPUP_BOOK_LIST"};

// --- all of a kind

struct KindRow : ListRow<GoodsPtr> {
  void Show(const GoodsPtr& goods) override {
    auto& tile = ITEM_goods_small_list::at(*place);
    tile.OnInitialized(goods);
    // The tile gives up its own touches, so that a tap goes to the row and is reported through
    // rows_.tapped.
    items::setTouchable(tile.object(), false);
  }
  void select(bool on) {
    ITEM_goods_small_list::at(*place).SetSelectAndScale(
        on, on ? engine::Vec3{1.14f, 1.14f, 1} : engine::Vec3{1, 1, 1});
  }
  Part place{this, "PI_GOODS"};
};

// Shows the pieces of one kind, sorted into five tabs, and describes the chosen one. The same
// popup serves each cell of the book, so Show sets up everything anew: the lists first, then the
// callbacks that use them, and the tabs last.
class POPUP_goods_popup_book_detail : public BookDetail {
 public:
  POPUP_goods_popup_book_detail()
      : BookDetail({{NEW, "Tap_Menu/tab/btn_tab_New"},
                    {COLLECT, "Tap_Menu/tab/btn_tab_Collector"},
                    {EDITION, "Tap_Menu/tab/btn_tab_Edition"},
                    {SHINING, "Tap_Menu/tab/btn_tab_Radiant"},
                    {PLUS_6, "Tap_Menu/tab/btn_tab_6plus"}}) {}

  void Show(const Entry& entry) {
    // Set before showWeek, which looks for the text of this type. The restrictions popup reads it
    // later too.
    goodsType_ = entry.info->type;
    MakeGoodsList(*entry.info);
    tabs_.opened = [this](int32_t tab) { SetTab(tab); };
    rows_.decorate = [this](KindRow& row) { row.select(row.item()->_seq() == chosen_); };
    rows_.tapped = [this](const GoodsPtr& goods) { OnClickItem(goods); };
    items::onTap(*restrict_, *this, [this] { showRestrictions(); });
    showWeek();

    const MovieUrlInfo movie = util::GetMovieUrl(goodsItem, entry.shown->itemInfoID);
    btnMovieGuide_->setActive(movie.IsVaild());
    // The movie is captured by value, because entry is a reference that may be gone by the time of
    // the tap.
    items::onTap(*btnMovieGuide_, *this, [movie] { util::OpenWebMovie(movie); });

    // One flag for each tab, in the order of TAB_BTNS, since the lists are indexed by the same
    // values.
    std::vector<bool> isFilled;
    for (const auto& list : dicSmallList_) isFilled.push_back(!list.empty());
    // The rows and the description of the piece shown before are cleared, so they don't show until
    // a tab chooses a new one.
    rows_.set({});
    about_->setActive(false);
    appear(isFilled);
  }

 private:
  // The values index dicSmallList_ and must stay without gaps. MAX is the number of tabs and the
  // size of that array.
  enum TAB_BTNS : int32_t { NEW, COLLECT, EDITION, SHINING, PLUS_6, MAX };

  // Both ends of the grade range belong to the entry: with min_grade 2 and max_grade 5, grades 2
  // and 5 are in and 6 is out. Lent pieces are left out, whether the row itself has a trial time
  // or the time limit table names it.
  static bool isOfEntry(const ITEM_GOODS& row, const GoodsBookInfo& entry) {
    const bool isLent = row.trialTime > 0 || tables()._itemGoodsTimeLimitMap.contains(row.itemInfoID);
    return row.type == entry.type && row.equipFlag == Define::GOODS_EQUIP_FLAG::EQUIP && !isLent &&
           row.grade >= entry.min_grade && row.grade <= entry.max_grade &&
           std::ranges::count(entry.lst_ban_id, row.itemInfoID) == 0;
  }

  // The tabs aren't exclusive. A hologram of the shining edition is both in NEW and in SHINING,
  // and a row that fits no tab isn't shown at all.
  static bool isIn(int32_t tab, const ITEM_GOODS& row) {
    const auto editionIn = [&row](int32_t first, int32_t last) {
      return row.edition >= first && row.edition <= last;
    };
    using enum Define::GOODS_EDITION::Type;
    switch (tab) {
      case NEW:
        return row.edition != EDITION_NONE && row.IsHologram();
      case COLLECT:
        // EDITION_COLLECTION_BEGIN is only a border. It belongs to neither this range nor the one
        // of the next tab.
        return editionIn(EDITION_COLLECTION_BEGIN + 1, EDITION_COLLECTION_END);
      case EDITION:
        return editionIn(EDITION_DESERT, EDITION_COLLECTION_BEGIN - 1);
      case SHINING:
        return row.edition == EDITION_SHINING;
      case PLUS_6:
        return row.edition == EDITION_NONE && row.grade <= 4;
      default:
        return false;
    }
  }

  void MakeGoodsList(const GoodsBookInfo& entry) {
    dicSmallList_ = {};
    std::vector<const ITEM_GOODS*> kind;
    const std::vector<int32_t> notOut = util::closedInBook(goodsItem);
    for (const ITEM_GOODS& row : tables()._itemGoodsMap)
      if (isOfEntry(row, entry) && std::ranges::count(notOut, row.itemInfoID) == 0) kind.push_back(&row);
    // Highest grade first, and within a grade the highest id first: grade 6 with id 10 stands
    // before grade 5 with id 99. Each tab keeps this order, because it is filled from the sorted
    // list.
    std::ranges::sort(kind, std::greater(),
                      [](const ITEM_GOODS* row) { return std::pair(row->grade, row->itemInfoID); });
    int64_t seq = -1;  // negative, because the player doesn't own this piece
    for (const ITEM_GOODS* row : kind) {
      // The first piece gets -2, so none of them equals the -1 that chosen_ holds before anything
      // was chosen. Each piece needs a number of its own, because the rows find the chosen one by
      // it.
      --seq;
      const auto goods =
          Goods::Create({.seq = seq, .iteminfo_ID = row->itemInfoID, .exp = Goods::MaxExp(row->itemInfoID)});
      if (!goods) continue;
      // A piece in several tabs is one shared object, so it keeps its number and stays marked in
      // each of them.
      for (int32_t tab = 0; tab < MAX; ++tab)
        if (isIn(tab, *row)) dicSmallList_[tab].push_back(goods);
    }
  }

  void SetTab(int32_t tab) {
    rows_.set(dicSmallList_.at(tab));
    // A new pointer is passed, which keeps the piece alive during the call while the rows are
    // refreshed. An empty tab chooses nothing.
    if (!rows_.empty()) OnClickItem(GoodsPtr(rows_[0]));
  }

  void OnClickItem(const GoodsPtr& goods) {
    // Has to change before the refresh at the end, because the rows compare their pieces with it
    // to show which one is chosen.
    chosen_ = goods->_seq();
    about_->setActive(true);
    lblDescTitle_->setText(goods->_name());
    lblDescContent_->setText(goods->_desc());
    lblDescActiveCount_->setText(strings().GetGoodsActiveCount(goods->_id(), goods->_activeCount()));
    // The objects stand for 2 to 6 stars, so index 0 belongs to 2 and index 4 to 6. A piece with 1
    // star turns all of them off.
    for (size_t i = 0; i < dicGoStar_.size(); ++i)
      dicGoStar_[i]->setActive(static_cast<int32_t>(i) + 2 == goods->_star());
    rows_.refresh();
  }

  void showWeek() {
    const auto& week = WebDataManager::instance()._lstGoodsWinningInfo;
    // A missing entry and an empty text are treated alike: the whole box is hidden.
    const auto told = std::ranges::find(week, goodsType_, &WeekWinningItem::ItemGroup);
    const bool hasText = told != week.end() && !told->Descstring.empty();
    goSubDesc_->setActive(hasText);
    if (hasText) lblSubDesc_->setText(text::of(told->Descstring));
  }

  // The piece of the lowest grade gives its kind the name.
  void showRestrictions() const {
    // With equal grades the piece met last wins. In a tab that ends with ids 9 and 4 of the same
    // grade, that is 4. Without any piece no popup opens.
    GoodsPtr plainest;
    for (const auto& list : dicSmallList_)
      for (const GoodsPtr& goods : list)
        if (!plainest || goods->_grade() <= plainest->_grade()) plainest = goods;
    if (plainest) util::ShowGoodsEquipRestrictPopup(plainest->_name(), goodsType_);
  }

  int32_t goodsType_ = 0;
  int64_t chosen_ = -1;
  std::array<std::vector<GoodsPtr>, MAX> dicSmallList_;
  Rows<KindRow> rows_{this, "ScrollView", "row"};
  Part about_{this, "des"}, goSubDesc_{this, "sub_desciption"}, restrict_{this, "Tap_Menu/btn_restrict"},
      btnMovieGuide_{this, "btn_movie_guide"};
  Label lblDescTitle_{this, "des/lb_name"}, lblDescContent_{this, "des/lb_desc"},
      lblDescActiveCount_{this, "des/lb_num"}, lblSubDesc_{this, "sub_desciption/Background/Label"};
  BoundList<engine::Object> dicGoStar_{this, "des/star/{2..6}"};
};
const TemplateClass<POPUP_goods_popup_book_detail> detailClass{"POPUP_goods_popup_book_detail",
                                                               "GOODS_POPUP_BOOK_DETAIL"};

// --- the book

class POPUP_goods_popup_book : public RatedBook {
 public:
  POPUP_goods_popup_book() : RatedBook("GOODS_BOOK_SHOW_NAME", Define::MISSION_LOG_TYPE::MLT_GOODS_BOOK) {}

  void OnInitialized() override {
    pages_.begin(UIDefine::GoodsBookColumnCount * UIDefine::GoodsBookLowCount,
                 "Prefab/GUI/Goods/GOODS_POPUP_BOOK_LIST");
    // Set before the base class starts, so that any page shown from there on finds it. The place
    // counts through the whole list and not only one page, and the entry at place 12 has rank 13.
    pages_.fill = [this](GoodsBookCell& cell, size_t place) {
      const Entry& entry = goodsBookInfoList_[place];
      cell.Show(entry, isRanked() ? static_cast<int32_t>(place) + 1 : 0, showsNames());
      // The entry is captured by value, because goodsBookInfoList_ is rebuilt with each new search
      // or order.
      items::onTap(cell.object(), *this, [this, entry] { detail_->Show(entry); });
    };
    RatedBook::OnInitialized();
  }

 private:
  // Builds the entries that are out and match the search, then sorts, counts and shows them. An
  // entry without a piece is logged and left out, and the rest of the book still appears.
  void list(const Matches& matches) override {
    goodsBookInfoList_.clear();
    for (const GoodsBookInfo& info : tables()._goodsBookInfoList) {
      if (!util::isPageOut(info.openTime)) continue;
      const ITEM_GOODS* shown = shownFor(info);
      if (!shown)
        engine::logError(text::format("Goods book refresh failed. Invalid goods type:{0}, grade:{1}",
                                      info.type, info.max_grade));
      else if (matches(text::of(shown->name.view())))
        goodsBookInfoList_.push_back({&info, shown, inventory().HasGoodsType(info.type)});
    }
    // Equal rates keep the order of the table, because the sort is stable. The cells take their
    // rank from the place, so the sort has to come before the pages are shown.
    if (isRanked())
      std::ranges::stable_sort(goodsBookInfoList_, std::greater(), [](const Entry& entry) {
        return WebDataManager::instance().GetGoodsWinningRate(entry.info->type);
      });
    showCount(std::ranges::count(goodsBookInfoList_, true, &Entry::isOwned), goodsBookInfoList_.size());
    pages_.show(goodsBookInfoList_.size());
  }
  BookPagesBase& pages() override { return pages_; }
  BookDetail& detail() override { return *detail_; }

  std::vector<Entry> goodsBookInfoList_;
  BookPages<GoodsBookCell> pages_{this};
  Bound<POPUP_goods_popup_book_detail> detail_{this, "popup_detail"};
};
const Popup<POPUP_goods_popup_book> book{"POPUP_goods_popup_book"};

}  // namespace
