#include "collection/books/rated_book.h"

#include "app/mission_link.h"
#include "items/icons/item_parts.h"
#include "text/format.h"

void RatedBook::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { leave(); });
  names_->setValue(showName_, false);
  names_->changed.set(
      [this] {
        showName_.set(names_->value());
        pages().refresh();
      },
      this);
  search_->OnSearch = [this](const std::string& word) {
    if (std::exchange(word_, word) != word) relist();
  };
  search_->OnClose = [this] { relist(); };
  search_->Initialize();
  items::onTap(*searchButton_, *this, [this] {
    if (!search_->IsVisible()) {
      search_->Show();
      pages().refresh();
    }
  });
  detail().shownChanged = [this](bool isShown) { pages().canDrag = !isShown; };
  orders_.opened = orders_.tappedAgain = [this](Order) { relist(); };
  orders_.open(Order::winRate);
}

void RatedBook::relist() {
  list(isSearching() ? UISearchController::matcher(word_) : [](std::string_view) { return true; });
}

void RatedBook::showCount(size_t owned, size_t listed) const {
  count_->setText(text::format(UIDefine::SkillCardBookCountFormat, owned, listed));
}

void RatedBook::leave() {
  if (detail().isShown()) return detail().Close();
  Close();
  MissionLink::get().notice(missionLogType_);
}
