#include "commerce/reveals/simple_card.h"

#include "commerce/reveals/reveal_parts.h"
#include "data/records/define.h"
#include "data/records/rows_skillcard.h"
#include "items/cards/card_features.h"
#include "items/owned/skill_card.h"
#include "text/skill_texts.h"
#include "text/string_manager.h"
#include "ui/kit.h"

using enum Define::ITEM_SKLL_GRADE::Type;

namespace {
const TemplateClass<GachaSimpleCard> registered{"GachaSimpleCard", "SKILLCARD_GACHA_SIMPLE"};
}

void GachaSimpleCard::SetInfo(const SkillCard& card) {
  const ITEM_SKILLCARD& row = *card.skillCardInfo();
  for (int32_t stars = GRADE_2; stars <= GRADE_6; ++stars)
    if (const auto grade = object().find(std::to_string(stars) + "star"))
      grade->setActive(stars == reveals::starsOf(card));
  items::show(sixStarEffect_, row.level >= GRADE_6);
  showWaterMark(*waterMark_, waterMarks_, row);
  art_->setPath(cardArt(row));
  name_->setText(text::of(row.nameStrID.view()));
  SkillCardDesc values;
  values.termTimeLimit = card.UserItemSkill().limittime;
  description_->setText(strings().GetSkillCardDesc(row, values));
}
