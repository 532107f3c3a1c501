#include "match/cards/simple_card.h"

#include "items/cards/simple_row.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<ITEM_skillcard_simple_ingame> registered{"ITEM_skillcard_simple_ingame",
                                                             "INGAME_POPUP_GOODS_INVALIDATE"};
}

void ITEM_skillcard_simple_ingame::SetInfo(const SkillCard& skillCard, std::string_view descKey) {
  auto& icon = ITEM_alltype_icon::at(*icon_);
  icon.UseClick = false;
  showCardIcon(icon, skillCard);
  locTitle_->setText(text::of(skillCard.skillCardInfo()->nameStrID.view()));
  locDesc_->setText(text::of(descKey));
}
