#include "commerce/memberships/benefit_parts.h"

#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "text/text_of.h"
#include "ui/template_class.h"

using Row = ITEM_common_popup_membership_benefit_list;
using Detail = POPUP_common_popup_membership_benefit_detail;

static const TemplateClass<Row> row{"ITEM_common_popup_membership_benefit_list",
                                    "COMMON_POPUP_MEMBERSHIP_BENEFIT_LIST"};
static const TemplateClass<Detail> detail{"POPUP_common_popup_membership_benefit_detail",
                                          "COMMON_POPUP_MEMBERSHIP_BENEFIT_DETAIL"};

static void showIcon(const Bound<widget::Texture>& icon, const Benefit& benefit) {
  if (!benefit.benefitsIconPath.view().empty()) icon->setPath("Sprite" + benefit.benefitsIconPath.str());
}

void Row::Show(const Benefit& benefit) {
  showIcon(icon_, benefit);
  label_->setText(text::of(benefit.nameIndex.view()));
  new_->setActive(benefit.isNew);
}

void Detail::created() {
  items::onTap(*dim_, *this, [this] { object().setActive(false); });
}

void Detail::Show(const Benefit& benefit) {
  object().setActive(true);
  showIcon(icon_, benefit);
  title_->setText(text::of(benefit.nameIndex.view()));
  text_->setText(benefit.contentsType == Define::MEMBERSHIP_BENEFITS_TYPE::GAMBLER
                     ? text::of(benefit.descIndex.view(), benefit.classValue)
                     : text::of(benefit.descIndex.view()));
}

std::vector<Benefit> benefitsOf(int32_t groupId, int32_t classType) {
  std::vector<Benefit> all;
  for (const MEMBERSHIP_BENEFITS& row : tables().GetMembershipBenefitsList(groupId, classType))
    all.push_back({row});
  return all;
}
