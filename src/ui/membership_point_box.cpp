#include "ui/membership_point_box.h"

#include "app/event_states.h"
#include "app/game_global.h"
#include "data/records/rows_membership.h"
#include "items/icons/item_parts.h"
#include "net/messages/membership.h"
#include "text/format.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/template_class.h"

using Box = ITEM_membership_classpoint_info;

static const TemplateClass<Box> registered{"ITEM_membership_classpoint_info", "MEMBERSHIP_CLASSPOINT_INFO"};

// The points may have been spent or won since they were told last.
void Box::enabled() { NetworkProcess::Send_CG_USER_MEMBERSHIP_INFO(false); }

void Box::Initialize(int64_t myPoint, int64_t usedPoint) {
  const bool isNotAvailable = myPoint < usedPoint;
  if (!cachedColor_) cachedColor_ = myPoint_->color();
  myPoint_->setText(text::format("{0:N0}", myPoint));
  maxPoint_->setText(text::format("{0:N0}", usedPoint));
  myPoint_->setColor(isNotAvailable ? engine::Color{1, 0, 0, 1} : *cachedColor_);
  items::onTap(toggle_->object(), *this, [this, isNotAvailable] {
    if (IsChecked() && isNotAvailable) {
      PopupManager::ShowToastID("m_class_point_lack_alert_desc");
      toggle_->setValue(false);
    } else if (ClickCallback) {
      ClickCallback(IsChecked());
    }
  });
}

Box& util::LoadMembershipPointCheckBox(engine::Object& pivot) {
  return items::placed<Box>(pivot, "Prefab/MEMBERSHIP_CLASSPOINT_INFO");
}

engine::Ref<Box> offerMembershipPoints(engine::Object& pivot, int32_t benefitsType, int32_t times) {
  const USER_MEMBERSHIP_INFO& membership = global().UserMembershipInfo;
  const MEMBERSHIP_BENEFITS* benefit = membership.GetBenefits(benefitsType);
  if (!benefit) return {};
  Box& box = util::LoadMembershipPointCheckBox(pivot);
  const int64_t price = benefit->classValue * std::max(times, 1);
  on<P_GC_USER_MEMBERSHIP_INFO>(box, [&box, price](const P_GC_USER_MEMBERSHIP_INFO& told) {
    box.Initialize(told.info.currentPoint, price);
  });
  box.Initialize(membership.currentPoint, price);
  return box;
}
