#include "commerce/shared/banner_drop_down.h"

#include "text/text_of.h"
#include "ui/tabs.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<BannerMallDropDownCtrl> dropDown{"BannerMallDropDownCtrl", "BANNER_MALL_DROP_DOWN"};
}

void BannerMallDropDownCtrl::Initialize(size_t selected, std::function<void(size_t)> chosen) {
  items::onTap(*btnDownGo_, *this, [this] { downGo_->setActive(!downGo_->active()); });
  items::onTap(*beside_, *this, [this] { downGo_->setActive(false); });
  for (size_t i = 0; i < downGoList_.size(); ++i)
    items::onTap(*downGoList_[i], *this, [=, this] {
      chosen(i);
      downGo_->setActive(false);
      Refresh_DropDown(i);
    });
  Refresh_DropDown(selected);
}

void BannerMallDropDownCtrl::Refresh_DropDown(size_t eItemCategory) {
  for (size_t i = 0; i < downGoList_.size(); ++i) {
    const TabButton button(downGoList_[i].get());
    const std::string name = text::of("shop_category_" + std::to_string(i));
    button.SetLabel(name);
    button.SetOn(i == eItemCategory);
    if (i == eItemCategory) btnDownLabel_->setText(name);
  }
}
