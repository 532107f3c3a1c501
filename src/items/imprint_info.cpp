#include "items/imprint_info.h"

#include "data/records/imprint_item_type.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "text/icon_texts.h"
#include "text/text_of.h"
#include "ui/template_class.h"

namespace {

const TemplateClass<GoodsImprintInfo> registered{"GoodsImprintInfo", "imprint_info"};

constexpr engine::Color usualColor{1, 0.92156863f, 0.3882353f, 1}, changedColor{1, 0, 0, 1};
// The letters of the imprints' colours. Each has a text of its own, counted from 0.
constexpr std::string_view colorLetters = "GYB";

}  // namespace

const IMPRINT_MATERIAL_INFO* imprintMaterial(int32_t id) {
  return data::firstWhere(tables().ImprintMaterialInfos, [id](auto& row) { return row.id == id; });
}

const IMPRINT_RARE_INFO* imprintRarity(const IMPRINT_MATERIAL_INFO& material) {
  return data::firstWhere(tables().ImprintRareInfos, [&](auto& row) { return row.rare == material.rare; });
}

void ImprintIcon::show(const IMPRINT_MATERIAL_INFO* material) const {
  picture_->object().setActive(material);
  gradeMark_->object().setActive(material);
  if (!material) return;
  picture_->setPath(IconTexts::GetTextureNameFromItemType(imprintItemType(*material), material->id));
  const auto* rarity = imprintRarity(*material);
  gradeMark_->object().setActive(rarity);
  if (!rarity) return;
  gradeName_->setText(text::of(rarity->name.view()));
  gradeMark_->setName(std::string(rarity->spriteName.view()));
}

void GoodsImprintInfo::preview(const IMPRINT_MATERIAL_INFO* material, int32_t level) {
  icon_.show(material);
  name_->setText(text::of(material ? material->name.view() : "imprint_unknown"));
  level_->setText(text::format("Lv{0}", level));
  ability_->setText(std::to_string(material ? material->GetAllAbilityValue(level) : 0));
  description_->setText(material ? text::of(material->desc.view()) : "");
}

void GoodsImprintInfo::Initialize(int32_t imprintID, int32_t imprintLevel) {
  const IMPRINT_MATERIAL_INFO* material = imprintMaterial(imprintID);
  if (!material) engine::logError(text::format("There is no imprint {0}", imprintID));
  const bool isChanged = imprintLevel >= changedInMatch;
  const int32_t level = isChanged ? imprintLevel - changedInMatch : imprintLevel;
  preview(material, level);
  for (widget::Label* label : {&*name_, &*level_, &*ability_})
    label->setColor(isChanged ? changedColor : usualColor);
  const size_t color = colorLetters.find(items::imprintLetter(level));
  if (material && color != colorLetters.npos)
    description_->setText(text::of(material->desc.view()) + '\n' +
                          text::of("imprint_level_desc_" + std::to_string(color)));
}
