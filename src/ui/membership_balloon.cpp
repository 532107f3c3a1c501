#include "ui/membership_balloon.h"

#include "app/game_global.h"
#include "data/records/rows_membership.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "ui/template_class.h"

using Balloon = ITEM_membership_balloon_info;

static const TemplateClass<Balloon> registered{"ITEM_membership_balloon_info", "MEMBERSHIP_BALLOON_INFO"};

void Balloon::Initialized(int32_t classType) {
  const MEMBERSHIP_INFO* row = tables().GetMembershipInfo(classType);
  icon_->object().setActive(row != nullptr);
  if (row) util::showClassIcon(*icon_, *row);
}

void util::showClassIcon(widget::Sprite& icon, const MEMBERSHIP_INFO& row) {
  icon.setName(row.classIconPath.str() + "_small");
}

Balloon& util::LoadMembershipBalloon(engine::Object& pivot) {
  return items::placed<Balloon>(pivot, "Prefab/MEMBERSHIP_BALLOON_INFO");
}

void util::showMembershipBalloon(engine::Object& pivot, bool isShown) {
  pivot.setActive(isShown);
  if (isShown) LoadMembershipBalloon(pivot).Initialized(global().UserMembershipInfo.classType);
}
