/*
 * Shows imprint materials as rows: the shelf that panels share, and the pickable rows of a draw's
 * result. A panel calls begin with its callbacks and then offer with its stacks. The shelf sorts
 * them and marks the present and the chosen material. The sort order outlives begin, so a change
 * of panel keeps it.
 */
#include "collection/shared/imprint_shelf.h"

#include "text/text_of.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<ITEM_GoodsImprint> row{"ITEM_GoodsImprint", "GOODS_UI_IMPRINT_ITEM"};
const TemplateClass<ITEM_imprint_list> drawnRow{"ITEM_imprint_list", "IMPRINT_GACHA_RESULT_LIST"};
const TemplateClass<ImprintShelf> shelf{"ImprintShelf", "imprint_shelf"};

}  // namespace

void ITEM_GoodsImprint::Show(const imprint::Stack& stack) {
  const IMPRINT_MATERIAL_INFO* material = imprintMaterial(stack.iteminfo_ID);
  icon_.show(material);
  name_->setText(text::of(material ? material->name.view() : "imprint_unknown"));
  count_->setText(text::format("x{0}", stack.value));
  mark(false, false);
}

void ITEM_GoodsImprint::mark(bool isOwnMaterial, bool isSelected) const {
  ownMaterial_->setActive(isOwnMaterial);
  // The mark of the own material takes the place of the name.
  name_->object().setActive(!isOwnMaterial);
  selected_->setActive(isSelected);
}

void ImprintShelf::begin(Use use) {
  age_ = use.age;
  emptyText_->setText(text::of(use.emptyText));
  rows_.tapped = std::move(use.tapped);
  rows_.decorate = [this](ITEM_GoodsImprint& row) {
    // Reads the IDs when a row is decorated, so offer has to store them before it updates the
    // rows.
    row.mark(row.item().iteminfo_ID == ownId_, row.item().iteminfo_ID == selectedId_);
  };
  rows_.set({});
}

void ImprintShelf::offer(imprint::Stacks stacks, int32_t ownId, int32_t selectedId) {
  ownId_ = ownId;
  selectedId_ = selectedId;
  // Passing ownId as the first ID keeps the present imprint's material on top in any order.
  imprint::sort(stacks, sortState_, age_, ownId);
  rows_.update(std::move(stacks));
}

void ImprintShelf::Sort(int32_t sortState) {
  sortState_ = sortState;
  offer(rows_.all(), ownId_, selectedId_);
}

void ITEM_imprint_list::Initialize(const USER_ITEM_OTHER& userItemOther,
                                   std::function<bool(ITEM_imprint_list&)> OnClick) {
  stack_ = userItemOther;
  SetActive_SelectFrame(false);
  new_->setActive(true);
  icon_.show(imprintMaterial(stack_.iteminfo_ID));
  count_->setText(text::format("x{0}", stack_.value));
  // The callback's answer decides about the frame. Without a callback the row stays unselected.
  items::onTap(object(), *this, [this, OnClick] { SetActive_SelectFrame(OnClick && OnClick(*this)); });
}
