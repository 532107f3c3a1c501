/*
 * Sorts the cards of a book entry into six tabs and shows the open one, either as a list of rows
 * or, for TRANSFORM, as one card at a time drawn in both forms. Show fills the lists and sets the
 * handlers before it calls appear, so that SetTab, reached through tabs_.opened, finds its list
 * ready. SetTab resets the index that step moves and showTransform reads.
 */
#include "collection/books/card_book_detail.h"

#include "app/device_checks.h"
#include "data/records/card_editions.h"
#include "data/records/define.h"
#include "items/owned/skill_card.h"
#include "platform/front/player_helpers.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Detail = POPUP_skillcard_popup_book_detail;
using enum Define::ITEM_SKLL_GRADE::Type;

namespace {

const TemplateClass<Detail> registered{"POPUP_skillcard_popup_book_detail", "SKILLCARD_POPUP_BOOK_DETAIL"};

// A card to look at: a tap tells more about it, but it can't be dragged or locked.
ITEM_skillcard_large_list_new& showCard(engine::Object& place, const ITEM_SKILLCARD& row,
                                        bool isTransformed) {
  auto& card = ITEM_skillcard_large_list_new::at(place);
  card.IsOnlyCardInfo = true;
  card.Initialize(SkillCard::Create(row.id));
  card.SetShowTransform(isTransformed);
  card.interactable = false;
  return card;
}

}  // namespace

void BookCardRow::Show(const ITEM_SKILLCARD* const& card) { showCard(*place, *card, false); }

// Each tab is tested on its own, so one card may stand in several of them. A number that is no tab
// holds no card.
bool Detail::isIn(int32_t tab, const ITEM_SKILLCARD& card) {
  switch (tab) {
    case TRANSFORM:
      return transformedCards.has(card.edition);
    case HOLOGRAM:
      return card.IsHologram();
    case COLLECTION:
      return collectionCards.has(card.edition);
    case EDITION:
      // With collectionCards.first at 100, edition 99 passes and 100 does not; negative editions
      // are kept out.
      return card.edition >= 0 && card.edition < collectionCards.first;
    case BLACK_INFI:
      // Shares the cards without an edition with PLUS_6_UNDER. One whose level is above
      // GRADE_6_PLUS but neither black nor infinity falls in neither tab.
      return card.edition == withoutEdition &&
             (card.level == GRADE_6_BLACK || card.level == GRADE_6_INFINITY);
    case PLUS_6_UNDER:
      return card.edition == withoutEdition && card.level <= GRADE_6_PLUS;
    default:
      return false;
  }
}

void Detail::Show(const SkillCardBookInfo& entry, const Cards& cards) {
  std::vector<bool> isFilled;
  for (int32_t tab = 0; tab < count; ++tab) {
    Cards& list = dicTabSkillList_[tab];
    // The lists outlive a call of Show, and copy_if only appends, so old cards must go first.
    list.clear();
    std::ranges::copy_if(cards, std::back_inserter(list),
                         [tab](const ITEM_SKILLCARD* card) { return isIn(tab, *card); });
    // Descending by level, then edition, then id: level 7 of edition 1 stands before level 6 of
    // edition 9.
    std::ranges::sort(list, std::greater(), [](const ITEM_SKILLCARD* card) {
      return std::tuple(card->level, card->edition, card->id);
    });
    isFilled.push_back(!list.empty());
  }
  tabs_.opened = [this](int32_t tab) { SetTab(tab); };
  items::onTap(*left_, *this, [this] { step(-1); });
  items::onTap(*right_, *this, [this] { step(1); });
  movie_->setActive(!entry.web_desc_param.empty());
  showDescription(entry);
  rows_.set({});
  transform_->setActive(false);
  appear(isFilled);
}

void Detail::showDescription(const SkillCardBookInfo& entry) {
  about_->setActive(!entry.desc_index.empty());
  if (about_->active()) aboutText_->setText(text::of(entry.desc_index.view()));
  // With the description hidden or no link key the link is empty, so the search for "http" fails
  // and the button is hidden.
  const std::string link =
      about_->active() && !entry.desc_link_index.empty() ? text::of(entry.desc_link_index.view()) : "";
  review_->setActive(link.find("http") != link.npos);
  items::onTap(*review_, *this, [link] { util::OpenURL(link); });
}

void Detail::SetTab(int32_t tab) {
  const Cards& list = dicTabSkillList_.at(tab);
  curTransformInfoIndex_ = 0;
  transform_->setActive(tab == TRANSFORM);
  rows_.set(tab == TRANSFORM ? Cards() : list);
  if (tab == TRANSFORM) showTransform(false);
  // Needs a tab with at least one card, as the maximum of an empty range is undefined. The movie
  // is that of the highest id.
  const int32_t newest = std::ranges::max(list, {}, &ITEM_SKILLCARD::id)->id;
  items::onTap(*movie_, *this, [newest] {
    const MovieUrlInfo movie = util::GetMovieUrl(Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD, newest);
    if (movie.IsVaild()) util::OpenWebMovie(movie);
  });
}

void Detail::showTransform(bool withDescription) {
  const Cards& list = dicTabSkillList_[TRANSFORM];
  const ITEM_SKILLCARD& shown = *list.at(curTransformInfoIndex_);
  left_->setActive(curTransformInfoIndex_ > 0);
  right_->setActive(curTransformInfoIndex_ + 1 < list.size());
  auto &plain = showCard(*plain_, shown, false), &transformed = showCard(*transformed_, shown, true);
  for (auto* face : {&plain, &transformed}) face->ActiveTransformBtn(false);  // both sides are shown already
  plain.ShowTooltipDescLeft();
  transformed.ShowTooltipDescRight();
  if (withDescription) transformed.ShowIconDesc(true);
}

// Has no bounds check and relies on showTransform hiding the arrow at each end. From 0, a step of
// -1 would wrap the unsigned index and make at() throw.
void Detail::step(int by) {
  curTransformInfoIndex_ += by;
  showTransform(true);
}
