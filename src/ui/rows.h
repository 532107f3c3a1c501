// A list of any length. It owns its items and makes only the rows that can be seen:
//
//   struct ITEM_friend : ListRow<Friend> {
//     Bound<widget::Label> name{this, "name"};
//     void Show(const Friend& one) override { name->setText(one.nick); }
//   };
//   Rows<ITEM_friend> friends{this, "Anchor/ScrollView", "Prefab/GUI/FRIEND"};
//
//   friends.tapped = [this](const Friend& one) { invite(one); };
//   friends.set(society().friends);
//
// The row is a template ("Prefab/...") or an object of the screen's own; give that active="0", or it is seen
// until the first items come. The object "empty" beside the list is shown while there is nothing in it.
#pragma once

#include <numeric>

#include "ui/bound.h"
#include "ui/ui_grid_reuse.h"

// A row shows one item after another, so `Show` sets everything that differs between them.
template <class T>
class ListRow : public engine::Component {
 public:
  using Item = T;
  virtual void Show(const Item& item) = 0;

  const Item& item() const { return *item_; }
  int index() const { return index_; }  // the row's place among those that are shown

 private:
  template <class>
  friend class Rows;
  std::optional<Item> item_;
  int index_ = -1;
};

class RowsBase {
 public:
  RowsBase(const RowsBase&) = delete;

  size_t size() const { return order_.size(); }  // of what the filter lets through
  bool empty() const { return order_.empty(); }
  void refresh();  // the rows that are seen show their items again
  void scrollTo(size_t index, UIGridReuse::LINE_PIVOT where = UIGridReuse::CENTER, bool gliding = false);
  UIGridReuse* grid();  // null when the template lacks the list or its row

 protected:
  RowsBase(engine::Component* owner, std::string_view list, std::string_view row, std::string_view emptyMark);
  virtual ~RowsBase() = default;
  virtual void fill(size_t index, engine::Object& row) = 0;
  virtual void tap(size_t index) = 0;
  void show(bool fromStart);

  std::vector<size_t> order_;  // of the items shown

 private:
  void adopt(engine::Object& row);

  engine::Component* owner_;
  Bound<widget::ScrollView> list_;
  Bound<engine::Object> empty_, ownRow_;
  std::string row_;
  engine::Ref<UIGridReuse> grid_;
};

template <class Row>
class Rows final : public RowsBase {
 public:
  using Item = typename Row::Item;

  Rows(engine::Component* owner, std::string_view list, std::string_view row, std::string_view emptyMark = {})
      : RowsBase(owner, list, row, emptyMark) {}

  std::function<void(const Item&)> tapped;
  // Called after each `Show`, for what only the screen knows, such as the selection.
  std::function<void(Row&)> decorate;

  // These three go back to the start of the list. Filter and order stay for the items that come later.
  void set(std::vector<Item> items) {
    items_ = std::move(items);
    arrange(true);
  }
  void filter(std::function<bool(const Item&)> passes) {
    passes_ = std::move(passes);
    arrange(true);
  }
  void sort(std::function<bool(const Item&, const Item&)> before) {
    before_ = std::move(before);
    arrange(true);
  }
  // Replaces the items without scrolling.
  void update(std::vector<Item> items) {
    items_ = std::move(items);
    arrange(false);
  }

  const std::vector<Item>& all() const { return items_; }
  const Item& operator[](size_t index) const { return items_[order_.at(index)]; }
  std::optional<size_t> find(const auto& matches) const {
    for (size_t i = 0; i < size(); ++i)
      if (matches((*this)[i])) return i;
    return {};
  }
  engine::Ref<Row> row(size_t index) {  // none while it is out of sight
    return grid() ? grid()->template GetItemByIndex<Row>(static_cast<int>(index)) : nullptr;
  }

 private:
  void arrange(bool fromStart) {
    order_.resize(items_.size());
    std::iota(order_.begin(), order_.end(), 0);
    if (passes_) std::erase_if(order_, [&](size_t i) { return !passes_(items_[i]); });
    if (before_)
      std::stable_sort(order_.begin(), order_.end(),
                       [&](size_t a, size_t b) { return before_(items_[a], items_[b]); });
    show(fromStart);
  }
  void fill(size_t index, engine::Object& object) override {
    Row& row = object.getOrAdd<Row>();
    ListRow<Item>& base = row;
    base.item_ = (*this)[index];
    base.index_ = static_cast<int>(index);
    base.Show(*base.item_);
    if (decorate) decorate(row);
  }
  void tap(size_t index) override {
    // The handler may replace the items, so both are copied.
    if (const auto tell = tapped) tell(Item((*this)[index]));
  }

  std::vector<Item> items_;
  std::function<bool(const Item&)> passes_;
  std::function<bool(const Item&, const Item&)> before_;
};
