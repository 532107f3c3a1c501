#include "commerce/shared/banner_drop_down.h"

#include "text/text_of.h"
#include "ui/tabs.h"
#include "ui/template_class.h"

namespace {
const TemplateClass<BannerMallDropDownCtrl> dropDown{"BannerMallDropDownCtrl", "BANNER_MALL_DROP_DOWN"};
}

void BannerMallDropDownCtrl::Initialize(size_t selected, std::function<void(size_t)> chosen) {
  items::onTap(*_btnDownGo, *this, [this] { _downGo->setActive(!_downGo->active()); });
  items::onTap(*beside_, *this, [this] { _downGo->setActive(false); });
  for (size_t i = 0; i < _downGoList.size(); ++i)
    items::onTap(*_downGoList[i], *this,
                 [=, this] { chosen(i), _downGo->setActive(false), Refresh_DropDown(i); });
  Refresh_DropDown(selected);
}

void BannerMallDropDownCtrl::Refresh_DropDown(size_t eItemCategory) {
  for (size_t i = 0; i < _downGoList.size(); ++i) {
    const TabButton button(_downGoList[i].get());
    const std::string name = text::of("shop_category_" + std::to_string(i));
    button.SetLabel(name), button.SetOn(i == eItemCategory);
    if (i == eItemCategory) _btnDownLabel->setText(name);
  }
}
