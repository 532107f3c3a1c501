#include "items/characters/title_badge.h"

#include "data/records/rows_character.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

static const TemplateClass<ITEM_character_title> registered{"ITEM_character_title", "ITEM_TITLE"};

std::string titleName(const CHARACTER_TITLE_DETAIL_INFO* title) {
  return text::of(title ? title->nameStrID.view() : "s2791");
}

std::string titleBanner(const CHARACTER_TITLE_DETAIL_INFO* title) {
  const bool hasBanner = title && !title->backgroundResource.empty();
  return StringManager::GetFullTextureName(
      UITEXTURE_PATH_TYPE::TITLE_BACKGROUND,
      hasBanner ? title->backgroundResource.view() : "/icon_group/img_title/title_img_none");
}

void ITEM_character_title::Initialize(const CHARACTER_TITLE_DETAIL_INFO* info, bool disable, bool isNew) {
  lblName_->setText(titleName(info));
  lblTooltip_->setText(info ? strings().GetCharacterTitleDesc(info->index) : "");
  texBg_->setPath(titleBanner(info));
  const engine::Color tint = disable ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::Color{1, 1, 1, 1};
  lblName_->setColor(disable ? engine::Color{0.8f, 0.8f, 0.8f, 1} : tint);
  texBg_->setColor(tint);
  goNew_->setActive(isNew);
  goTooltip_->setActive(false);
  items::onTap(texBg_->object(), *this,
               [this, info] { goTooltip_->setActive(info && !goTooltip_->active()); });
}
