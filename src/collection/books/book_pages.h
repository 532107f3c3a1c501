// The pages of a book: a few cells that show one page after another, with dots, arrows and swipes. Template
// "frames/book".
//
//   BookPages<BookCard> pages_{this};
//
//   pages_.fill = [this](BookCard& cell, size_t entry) { cell.Show(listed_[entry]); };
//   pages_.begin(18, "Prefab/...");
//   pages_.show(listed_.size());
#pragma once

#include "ui/bound.h"
#include "ui/tabs.h"
#include "widgets/grid.h"

class BookPagesBase {
 public:
  BookPagesBase(const BookPagesBase&) = delete;

  bool canDrag = true;  // swipes turn pages

  void begin(size_t cellCount, std::string_view cellTemplate);
  void setCellCount(size_t cellCount) { cellCount_ = cellCount; }  // of a page, from the next `show` on
  void show(size_t entryCount);                                    // from its first page
  void refresh();                                                  // the page that is shown
  void turn(int pages);                                            // behind the last one comes the first
  size_t pageCount() const { return (entries_ + cellCount_ - 1) / cellCount_; }
  widget::Grid& grid() const { return *cells_; }

 protected:
  explicit BookPagesBase(engine::Component* owner) : owner_(owner) {}
  virtual ~BookPagesBase() = default;
  virtual void fillCell(engine::Object& cell, size_t entry) = 0;

 private:
  void showDots();
  engine::Routine showPage();

  engine::Component* owner_;
  Bound<engine::Object> pivot_{owner_, "item_panel/aniPivot"};
  Bound<widget::Grid> cells_{owner_, "item_panel/aniPivot/grid_item"}, dots_{owner_, "grid_page"};
  Bound<engine::Object> left_{owner_, "btn_left"}, right_{owner_, "btn_right"}, empty_{owner_, "empty"};
  std::string template_;
  std::vector<engine::Ref<engine::Object>> made_;
  size_t cellCount_ = 1, entries_ = 0, page_ = 0;
};

template <class Cell>
class BookPages final : public BookPagesBase {
 public:
  explicit BookPages(engine::Component* owner) : BookPagesBase(owner) {}
  std::function<void(Cell& cell, size_t entry)> fill;  // it may hide the cell

 private:
  void fillCell(engine::Object& cell, size_t entry) override { fill(cell.getOrAdd<Cell>(), entry); }
};
