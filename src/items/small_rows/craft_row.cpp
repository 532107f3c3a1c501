/*
 * Fills one row of the list with a material's name, count, picture and time left. Only craft
 * materials are looked up in the table of `ITEM_CRAFT`, which gives them a name and an end.
 */
#include "items/small_rows/craft_row.h"

#include "core/time_manager.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "text/time_left.h"
#include "ui/template_class.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using enum Define::ITEM_TYPE::Type;

namespace {
const TemplateClass<ITEM_Craft> craftRow{"ITEM_Craft", "ITEM_CRAFT"};
}

void ITEM_Craft::Show(const USER_ITEM_OTHER& material) {
  const int32_t type = material.itemtype, id = material.iteminfo_ID;
  const ITEM_CRAFT* row = type == ITEM_TYPE_CRAFT ? tables().GetItemCraftInfo(id) : nullptr;
  // Other types, and craft materials that the table lacks, get their name by type and id.
  const std::string name = row ? row->nameIndex.str() : strings().GetItemTypeNameIndex(type, false, id, -1);
  // Materials of a transformation come with their name, all others with its key.
  lblName_->setText(type == ITEM_TYPE_TRANSFROM_MATERIAL ? name : text::of(name));
  lblCount_->setText(std::to_string(inventory().GetOtherItemCount(type, id)));
  texIco_->setPath(StringManager::GetTextureNameFromItemType(type, id));

  // Without a table row the time left is 0. That, like an end already past, leaves the label
  // empty.
  const int64_t left = row ? row->endTime - now() : 0;
  lblRemainTime_->setText(left < 1 ? "" : text::timeLeftToTheMinute(left));
}
