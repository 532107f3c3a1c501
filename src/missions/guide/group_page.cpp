// The entries of one banner group as a slide show about one item.
#include "app/web_data_manager.h"
#include "data/records/define.h"
#include "items/pages/banner_page.h"
#include "missions/shared/guide_page.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/direct_move_manager.h"
#include "ui/texture_manager.h"

namespace {

using enum Define::ITEM_TYPE::Type;

std::string titleOf(const USER_GUIDE_POPUP& entry) {
  const std::pair<int32_t, std::string_view> keys[] = {{ITEM_TYPE_CHARACTER, "new_char_banner_title"},
                                                       {ITEM_TYPE_DICE, "new_dice_banner_title"},
                                                       {ITEM_TYPE_SKILLCARD, "new_skill_banner_title"},
                                                       {ITEM_TYPE_GOODS, "new_goods_banner_title"}};
  const auto* key = std::ranges::find(keys, entry.itemType, &std::pair<int32_t, std::string_view>::first);
  if (key == std::end(keys)) return {};
  return text::of(key->second, StringManager::Instance().GetItemTypeString(entry.itemType, entry.itemId));
}

class BANNER_GUIDE_TEMPLATE : public BANNER_PAGE_TEMPLATE_BASE {
 public:
  void Initialize(std::vector<USER_GUIDE_POPUP> userGuidePopupList);

 private:
  static constexpr int32_t movieBanner = -1;
  void OnPageMove(int32_t movement);
  void show(bool asMovie);

  std::vector<USER_GUIDE_POPUP> _userGuidePopupList;
  items::Part _detailViewIcon{this, "Btn_Area/btn_view"}, left_{this, "Btn_Area/Page/btn_Left"},
      right_{this, "Btn_Area/Page/btn_Right"};
  Bound<widget::Texture> _bannerImage{this, "Info_Area/banner"};
  Bound<widget::Label> _pageText{this, "Btn_Area/Page/lb_page"};
  MovieUrlInfo _urlInfo;
  int32_t _pageIndex = 0;
};

// The guide's side of it.
class GroupPage : public GuidePage {
  void Show(const USER_GUIDE_POPUP& entry) override {
    const auto* group = WebDataManager::instance().GetUserGuidePopupGroupList(entry.bannerGroup);
    if (group) object().getOrAdd<BANNER_GUIDE_TEMPLATE>().Initialize(*group);
  }
};
const TemplateClass<BANNER_GUIDE_TEMPLATE> banner{"BANNER_GUIDE_TEMPLATE", "BANNER_GUIDE_TEMPLATE"};
const GuidePageClass<GroupPage> page{GuidePage::group, "GroupPage", "BANNER_GUIDE_TEMPLATE"};
using Page = BANNER_GUIDE_TEMPLATE;

void Page::Initialize(std::vector<USER_GUIDE_POPUP> userGuidePopupList) {
  _pageIndex = 0;
  _userGuidePopupList = std::move(userGuidePopupList);
  const USER_GUIDE_POPUP first = _userGuidePopupList.front();
  _urlInfo = movieOf(first.itemType, first.itemId);
  if (!_urlInfo.IsVaild())
    std::erase_if(_userGuidePopupList, [](const USER_GUIDE_POPUP& one) { return one.bannerID < 0; });
  InitComponent();
  items::onTap(*left_, *this, [this] { OnPageMove(-1); });
  items::onTap(*right_, *this, [this] { OnPageMove(1); });
  items::onTap(*_detailViewIcon, *this, [this] {
    if (size_t(_pageIndex) >= _userGuidePopupList.size()) return;
    const USER_GUIDE_POPUP& shown = _userGuidePopupList[_pageIndex];
    ShowItemInfoPopup(shown.itemType, shown.itemId);
  });
  CreateIcon(first.itemType, first.itemId);
  if (const auto& title = icon(first.itemType)._title) title->setText(titleOf(first));
  _detailViewIcon->setActive(first.itemType != ITEM_TYPE_SKILLCARD);
  // The item's movie comes first, whatever the first entry shows later.
  show(_urlInfo.IsVaild());
}

void Page::OnPageMove(int32_t movement) {
  const auto pages = int32_t(_userGuidePopupList.size());
  if (pages == 0) return;
  _pageIndex = (_pageIndex + movement + pages) % pages;
  show(_userGuidePopupList[_pageIndex].bannerID == movieBanner && _urlInfo.IsVaild());
}

void Page::show(bool asMovie) {
  const size_t pages = _userGuidePopupList.size();
  _pageText->setText(pages == 0 ? "" : text::format("{0}/{1}", _pageIndex + 1, pages));
  if (!asMovie) StopCurrentMovie();
  if (_videoPlayer) _videoPlayer->SetVisible(asMovie);
  TextureManager::instance().forget(*_bannerImage);
  _loadingObj->setActive(false);
  _bannerImage->object().setActive(false);
  if (asMovie) return StartMovie(_urlInfo);
  if (pages == 0) return;
  const auto* image = WebDataManager::instance().GetDisplayImageInfo(
      WebDataManager::ImageType::UserGuidePopup, _userGuidePopupList[_pageIndex].bannerID);
  if (image == nullptr) return;
  _loadingText->setText(text::of("waiting_for_download"));
  TextureManager::instance().SetMallImage(*image, _bannerImage, _loadingObj);
}

}  // namespace
