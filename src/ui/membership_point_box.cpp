#include "ui/membership_point_box.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/icons/item_parts.h"
#include "text/format.h"
#include "ui/popup_manager.h"
#include "ui/template_class.h"

using Box = ITEM_membership_classpoint_info;

static const TemplateClass<Box> registered{"ITEM_membership_classpoint_info", "MEMBERSHIP_CLASSPOINT_INFO"};

void Box::Initialize(int64_t myPoint, int64_t usedPoint) {
  const bool isNotAvailable = myPoint < usedPoint;
  if (!_cachedColor) _cachedColor = _myPoint->color();
  _myPoint->setText(text::format("{0:N0}", myPoint)), _maxPoint->setText(text::format("{0:N0}", usedPoint));
  _myPoint->setColor(isNotAvailable ? engine::Color{1, 0, 0, 1} : *_cachedColor);
  items::onTap(_toggle->object(), *this, [this, isNotAvailable] {
    if (IsChecked() && isNotAvailable) {
      PopupManager::ShowToastID("m_class_point_lack_alert_desc");
      _toggle->setValue(false);
    } else if (ClickCallback) {
      ClickCallback(IsChecked());
    }
  });
}

Box& util::LoadMembershipPointCheckBox(engine::Object& pivot) {
  return items::placed<Box>(pivot, "Prefab/MEMBERSHIP_CLASSPOINT_INFO");
}

engine::Ref<Box> offerMembershipPoints(engine::Object& pivot, int32_t benefitsType, int32_t times) {
  const USER_MEMBERSHIP_INFO& membership = GameGlobal::Instance().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* benefit = membership.GetBenefits(benefitsType);
  if (!benefit) return {};
  Box& box = util::LoadMembershipPointCheckBox(pivot);
  box.Initialize(membership.currentPoint, benefit->classValue * std::max(times, 1));
  return box;
}
