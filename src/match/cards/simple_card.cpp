#include "match/cards/simple_card.h"

#include "data/records/define.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/skill_card.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<ITEM_skillcard_simple_ingame> registered{"ITEM_skillcard_simple_ingame",
                                                             "INGAME_POPUP_GOODS_INVALIDATE"};
}

void ITEM_skillcard_simple_ingame::SetInfo(const SkillCard& skillCard, std::string_view descKey) {
  auto& icon = ITEM_alltype_icon::at(*_icon);
  icon.UseClick = false;
  icon.Initialize({.itemType = Define::ITEM_TYPE::ITEM_TYPE_SKILLCARD,
                   .itemInfoID = skillCard.iteminfo_skill_ID(),
                   .transcendLevel = skillCard.GetTranscendLevel(true),
                   .nameTagID = skillCard.nameTagID(),
                   .enchantAbilityId = skillCard.enchant_ability_id(),
                   .imprintID = skillCard.UserItemSkill().imprintID,
                   .imprintLevel = skillCard.UserItemSkill().imprintLevel});
  _locTitle->setText(text::of(skillCard.skillCardInfo()->nameStrID.view()));
  _locDesc->setText(text::of(descKey));
}
