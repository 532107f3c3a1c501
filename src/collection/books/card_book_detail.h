// The panel over the book of skill cards: all cards of a kind and season, in tabs by what is special about
// them.
#pragma once

#include "collection/books/book_detail.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_skillcard.h"
#include "items/cards/large_card.h"
#include "ui/rows.h"

struct BookCardRow : ListRow<const ITEM_SKILLCARD*> {
  void Show(const ITEM_SKILLCARD* const& card) override;
  items::Part place{this, "PI_CARD"};
};

class POPUP_skillcard_popup_book_detail : public BookDetail {
 public:
  using Cards = std::vector<const ITEM_SKILLCARD*>;
  // The values index dicTabSkillList_, and count, being last, gives its size and the end of the
  // loop in Show. A new tab goes before count and needs a case in isIn and a button path in the
  // constructor.
  enum TabType : int32_t { TRANSFORM, HOLOGRAM, COLLECTION, EDITION, BLACK_INFI, PLUS_6_UNDER, count };
  static bool isIn(int32_t tab, const ITEM_SKILLCARD& card);

  POPUP_skillcard_popup_book_detail()
      : BookDetail({{TRANSFORM, "Tap_Menu/tab/btn_tab_Transform"},
                    {HOLOGRAM, "Tap_Menu/tab/btn_tab_New"},
                    {COLLECTION, "Tap_Menu/tab/btn_tab_Collector"},
                    {EDITION, "Tap_Menu/tab/btn_tab_Edition"},
                    {BLACK_INFI, "Tap_Menu/tab/btn_tab_BlackInfinity"},
                    {PLUS_6_UNDER, "Tap_Menu/tab/btn_tab_6plus"}}) {}
  // The lists keep the pointers from cards, not copies of the records, so the records must live as
  // long as the panel uses them.
  void Show(const SkillCardBookInfo& entry, const Cards& cards);

 private:
  // SetTab draws the pair without the icon description; this draws it again with it, but only if
  // the TRANSFORM tab is the one on view.
  void arrived() override {
    if (tabs_.isOpen(TRANSFORM) && transform_->active()) showTransform(true);
  }
  void showDescription(const SkillCardBookInfo& entry);
  void SetTab(int32_t tab);
  void showTransform(bool withDescription);
  void step(int by);

  std::array<Cards, count> dicTabSkillList_;
  // Counts within the TRANSFORM list only. SetTab sets it back to 0 whichever tab opens.
  size_t curTransformInfoIndex_ = 0;
  Rows<BookCardRow> rows_{this, "ScrollView", "row"};
  items::Part transform_{this, "Transform_detail"}, plain_{this, "Transform_detail/Basic/skillcard_grid"},
      transformed_{this, "Transform_detail/Transform/skillcard_grid"},
      left_{this, "Transform_detail/btn_Left"}, right_{this, "Transform_detail/btn_Right"};
  items::Part about_{this, "des"}, review_{this, "btn_review"}, movie_{this, "btn_movie_guide"};
  Bound<widget::Label> aboutText_{this, "des/Label"};
};
