// What the books of equipment and of skill cards have in common: the order by this week's wins or that of the
// table, a search by name, a switch that hides the names, and a panel that tells more of one entry.
#pragma once

#include "collection/books/book_detail.h"
#include "collection/books/book_pages.h"
#include "core/saved.h"
#include "data/tables/ui_define.h"
#include "ui/popup_base.h"
#include "ui/search_box.h"
#include "widgets/toggle.h"

class RatedBook : public POPUP_Base {
 public:
  void OnInitialized() override;

 protected:
  using Matches = std::function<bool(std::string_view name)>;
  // `missionLogType` is the Define::MISSION_LOG_TYPE that is reported when the book is closed.
  RatedBook(const char* showNameKey, int32_t missionLogType)
      : showName_(showNameKey, true), missionLogType_(missionLogType) {}

  virtual void list(const Matches& matches) = 0;  // lists the entries that match; without a search, all do
  virtual BookPagesBase& pages() = 0;
  virtual BookDetail& detail() = 0;

  void relist();
  bool isSearching() const { return !word_.empty(); }
  void stopSearching() {
    search_->CloseImmediately();
    word_.clear();
  }
  bool isRanked() const { return orders_.isOpen(Order::winRate) && !isSearching(); }
  bool showsNames() const { return search_->IsVisible() || showName_; }
  void showCount(size_t owned, size_t listed) const;

 private:
  enum class Order { winRate, latest };
  void leave();

  Tabs<Order> orders_{this, {{Order::winRate, "btn_tab/btn_Sort"}, {Order::latest, "btn_tab/btn_Latest"}}};
  Bound<widget::Toggle> names_{this, "name_check/checkbox"};
  Bound<widget::Label> count_{this, "count/Label"};
  Bound<UISearchController> search_{this, "search"};
  Bound<engine::Object> searchButton_{this, "btn_Search"};
  DeviceSaved<bool> showName_;
  int32_t missionLogType_;
  std::string word_;
};
