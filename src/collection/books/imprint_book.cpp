// The book of imprints, of equipment or of cards: every material, and what one of them does.
#include "collection/books/book_pages.h"
#include "data/records/imprint_item_type.h"
#include "data/records/rows_imprint.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "items/imprint_info.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/search_box.h"
#include "ui/template_class.h"
#include "widgets/grid.h"

namespace {

using Material = IMPRINT_MATERIAL_INFO;
using enum Define::IMPRINT_GRADE::Type;

// Rare materials have larger cells.
struct PageLayout {
  float cellWidth, cellHeight;
  int cellsInARow;
  size_t cells;
};
// Both layouts fill the same area. 5 cells of 192 and 6 cells of 160 are both 960 wide, and 2 rows
// of 174 and 3 rows of 116 are both 348 high. A change to one number has to keep the number of
// cells a multiple of the row.
constexpr PageLayout largeCells{192, 174, 5, 10}, smallCells{160, 116, 6, 18};

bool isHeld(const Material* material) {
  return inventory().GetOtherItemCount(imprintItemType(*material), material->id) > 0;
}

// What the small and the large form of a cell have in common. It finds its parts by the same paths
// below either of them.
class ImprintLook : public engine::Component {
 public:
  void show(const Material& material) {
    icon_.show(&material);
    name_->setText(text::of(material.name.view()));
    notOwned_->setActive(!isHeld(&material));
    // The first background belongs to NORMAL and the following ones to the next values, so at most
    // one is active. A grade outside these three shows none.
    for (size_t i = 0; i < backgrounds_.size(); ++i)
      backgrounds_[i]->setActive(static_cast<int32_t>(i) + NORMAL == material.rare);
  }

 private:
  ImprintIcon icon_{this};
  items::Part notOwned_{this, "not_own"};
  Bound<widget::Label> name_{this, "Label"};
  BoundList<engine::Object> backgrounds_{this, "bg/{1..3}"};
};

// A cell that holds both forms and shows one. SetInfo returns the form that is shown, because the
// tap and the place of the tip belong to it and not to the whole cell.
class ITEM_skillcard_popup_book_imprint : public engine::Component {
 public:
  engine::Object& SetInfo(const Material& material, bool isLarge) {
    smallitem_->setActive(!isLarge);
    largeitem_->setActive(isLarge);
    engine::Object& shown = isLarge ? *largeitem_ : *smallitem_;
    // A cell is filled again on each new page, so the look is added only the first time and used
    // again later.
    shown.getOrAdd<ImprintLook>().show(material);
    return shown;
  }

 private:
  items::Part smallitem_{this, "Small"}, largeitem_{this, "Large"};
};
const TemplateClass<ITEM_skillcard_popup_book_imprint> row{"ITEM_skillcard_popup_book_imprint",
                                                           "IMPRINT_BOOK_LIST_ITEM"};

// The target is the cell's object that was tapped, and the tip is placed beside it. The material
// points into the tables.
struct ImprintTooltipArg {
  engine::Ref<engine::Object> target;
  const Material* material = nullptr;
};

class POPUP_skillcard_popup_imprint_tooltip : public PopupWith<ImprintTooltipArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "list");
    const Material* material = arg().material;
    // The way back is set up before this check, so that a tip without a target or a material can
    // still be closed.
    if (!material || !arg().target) return;
    icon_.show(material);
    name_->setText(text::of(material->name.view()));
    desc_->setText(text::of(material->desc.view()));
    constexpr float middle = 0.5f;
    // The side with more room is chosen from where the target stands, so that the tip keeps clear
    // of the screen's edge.
    const bool left = items::hasMoreRoomOnTheLeft(*arg().target, middle);
    items::placeTooltip(object(), *listObj_, *arg().target, left, {20, 30});
  }

 private:
  ImprintIcon icon_{this};
  items::Part listObj_{this, "list"};
  Bound<widget::Label> name_{this, "list/name"}, desc_{this, "list/desc"};
};
const Popup<POPUP_skillcard_popup_imprint_tooltip> tooltip{"POPUP_skillcard_popup_imprint_tooltip"};

// The book itself. Tabs and search both end in list(), which filters the materials anew and lays
// out the pages, and opening a tab is the one way there. The argument tells whether it shows the
// imprints of equipment or of cards.
class POPUP_skillcard_popup_book_imprint : public PopupWith<ImprintType::Type> {
 public:
  void OnInitialized() override;

 private:
  void list();
  void OnSearch(const std::string& word);
  void ShowToolTip(engine::Object& target, const Material* material);
  void HideToolTip();

  // The first list holds all materials of this book and stays as it is after the start. The second
  // is what the open tab and the search leave of it, and the cells read from it by place.
  std::vector<const Material*> cachedDataList_, dataList_;
  std::string word_;
  int32_t prevTab_ = RARE;  // the tab to return to when the search ends
  engine::Ref<engine::Object> toolTip_;

  BookPages<ITEM_skillcard_popup_book_imprint> pages_{this};
  Tabs<int32_t> tabs_{this,
                      {{NONE, "btn_tab/btn_All"},
                       {RARE, "btn_tab/btn_Rare"},
                       {ADVANCED, "btn_tab/btn_Advanced"},
                       {NORMAL, "btn_tab/btn_Normal"}}};
  Bound<widget::Label> imprintCount_{this, "count/Label"}, title_{this, "Anchor/title/label"};
  // The labels of the count, by tab.
  BoundList<engine::Object> goodsCounted_{this, "count/goods_imprint/{0..3}"},
      cardsCounted_{this, "count/skill_imprint/{0..3}"};
  Bound<UISearchController> searchController_{this, "search"};
  items::Part searchObj_{this, "btn_Search"};
};
const Popup<POPUP_skillcard_popup_book_imprint> book{"POPUP_skillcard_popup_book_imprint"};

void POPUP_skillcard_popup_book_imprint::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] {
    // The tip is a popup of its own, so it is closed before the book.
    HideToolTip();
    Close();
  });
  title_->setText(text::of(arg() == ImprintType::Goods ? "imprint_book_goods" : "imprint_book_cards"));
  for (const Material& material : tables().ImprintMaterialInfos)
    if (material.type == arg()) cachedDataList_.push_back(&material);
  // Sorted once, by grade and then by id, both from the highest down. The filters in list() only
  // remove entries, so the order holds in each tab.
  std::ranges::sort(cachedDataList_, std::greater(),
                    [](const Material* material) { return std::pair(material->rare, material->id); });

  // The pages have to be ready and fill set before the first tab opens at the end, because opening
  // it calls list() at once. The number of cells given here is replaced there.
  pages_.begin(smallCells.cells, "Prefab/IMPRINT_BOOK_LIST_ITEM");
  pages_.fill = [this](ITEM_skillcard_popup_book_imprint& cell, size_t place) {
    HideToolTip();  // it belongs to a cell of the page before
    const Material* material = dataList_[place];
    engine::Object& shown = cell.SetInfo(*material, tabs_.isOpen(RARE));
    // The material is captured as a pointer into the tables and not as a place, so the tap stays
    // right when dataList_ is rebuilt.
    items::onTap(shown, *this, [this, &shown, material] { ShowToolTip(shown, material); });
  };
  searchController_->OnSearch = [this](const std::string& word) { OnSearch(word); };
  searchController_->Initialize();
  items::onTap(*searchObj_, *this, [this] { searchController_->Show(); });
  tabs_.opened = [this](int32_t tab) {
    // A grade and a search word exclude each other. Choosing a grade drops the word, and NONE
    // keeps it, because a search opens that tab itself. The word is cleared before the box closes,
    // so an empty word reported from there would be no change for OnSearch.
    if (tab != NONE && !word_.empty()) {
      word_.clear();
      searchController_->CloseImmediately();
    }
    list();
  };
  tabs_.open(RARE);
}

void POPUP_skillcard_popup_book_imprint::list() {
  HideToolTip();
  const int32_t grade = tabs_.current();
  // Starts from the full list each time, because the last tab or word may have removed what is
  // wanted now.
  dataList_ = cachedDataList_;
  if (grade != NONE) std::erase_if(dataList_, [&](const Material* one) { return one->rare != grade; });
  if (!word_.empty())
    std::erase_if(dataList_, [matches = UISearchController::matcher(word_)](const Material* one) {
      return !matches(text::of(one->name.view()));
    });
  // Counts within what is shown: with 18 materials left by the filters and 7 of them held, the two
  // numbers are 7 and 18.
  imprintCount_->setText(text::format(UIDefine::SkillCardBookCountFormat,
                                      std::ranges::count_if(dataList_, isHeld), dataList_.size()));
  const auto& counted = arg() == ImprintType::Goods ? goodsCounted_ : cardsCounted_;
  // The labels are numbered like the grades, so the one whose index equals the open tab is shown.
  for (size_t i = 0; i < counted.size(); ++i) counted[i]->setActive(static_cast<int32_t>(i) == grade);
  const PageLayout& layout = grade == RARE ? largeCells : smallCells;
  widget::Grid& grid = pages_.grid();
  grid.cellWidth = layout.cellWidth;
  grid.cellHeight = layout.cellHeight;
  grid.itemsPerLine = layout.cellsInARow;
  // The grid and the number of cells change before the pages are shown, because the number of
  // pages follows from them. 20 rare materials take 2 pages of 10, and 20 normal ones take 2 pages
  // of 18.
  pages_.setCellCount(layout.cells);
  pages_.show(dataList_.size());
}

// The first word remembers the open tab, and a longer word must not, because NONE is open by then.
// From ADVANCED, typing one word and then another shows matches of all grades, and emptying the
// box returns to ADVANCED.
void POPUP_skillcard_popup_book_imprint::OnSearch(const std::string& word) {
  if (word == word_) return;
  if (word_.empty()) prevTab_ = tabs_.current();
  // Stored before the tab opens, because that calls list(), which filters by it.
  word_ = word;
  tabs_.open(word.empty() ? prevTab_ : NONE);
}

// While a tip is open, a tap on any cell only closes it.
void POPUP_skillcard_popup_book_imprint::ShowToolTip(engine::Object& target, const Material* material) {
  if (toolTip_) return HideToolTip();
  toolTip_ = openChild({.popupType = PopupType::IMPRINT_BOOK_TOOLTIP,
                        .arg = ImprintTooltipArg{target, material},
                        .isLock = false});
}

void POPUP_skillcard_popup_book_imprint::HideToolTip() {
  // The popup is taken out first and toolTip_ cleared before Close, so a call that comes back here
  // meanwhile finds no tip. A tip that was closed already is only forgotten.
  const auto popup = toolTip_ ? toolTip_->get<POPUP_Base>() : nullptr;
  toolTip_ = nullptr;
  if (popup && popup->isOpen()) popup->Close();
}

}  // namespace
