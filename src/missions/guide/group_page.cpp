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
  return text::of(key->second, strings().GetItemTypeString(entry.itemType, entry.itemId));
}

class BANNER_GUIDE_TEMPLATE : public BANNER_PAGE_TEMPLATE_BASE {
 public:
  void Initialize(std::vector<USER_GUIDE_POPUP> userGuidePopupList);

 private:
  static constexpr int32_t movieBanner = -1;
  void OnPageMove(int32_t movement);
  void show(bool asMovie);

  std::vector<USER_GUIDE_POPUP> userGuidePopupList_;
  items::Part detailViewIcon_{this, "Btn_Area/btn_view"}, left_{this, "Btn_Area/Page/btn_Left"},
      right_{this, "Btn_Area/Page/btn_Right"};
  Bound<widget::Texture> bannerImage_{this, "Info_Area/banner"};
  Bound<widget::Label> pageText_{this, "Btn_Area/Page/lb_page"};
  MovieUrlInfo urlInfo_;
  int32_t pageIndex_ = 0;
};

// The guide's side of it.
class GroupPage : public GuidePage {
  void Show(const USER_GUIDE_POPUP& entry) override {
    const auto* group = WebDataManager::instance().GetUserGuidePopupGroupList(entry.bannerGroup);
    if (group) object().getOrAdd<BANNER_GUIDE_TEMPLATE>().Initialize(*group);
  }
};
const TemplateClass<BANNER_GUIDE_TEMPLATE> banner{"BANNER_GUIDE_TEMPLATE", "BANNER_GUIDE_TEMPLATE"};
const GuidePageClass<GroupPage> page{GuidePage::group, "GroupPage", {}, "BANNER_GUIDE_TEMPLATE"};
using Page = BANNER_GUIDE_TEMPLATE;

void Page::Initialize(std::vector<USER_GUIDE_POPUP> userGuidePopupList) {
  pageIndex_ = 0;
  userGuidePopupList_ = std::move(userGuidePopupList);
  const USER_GUIDE_POPUP first = userGuidePopupList_.front();
  urlInfo_ = movieOf(first.itemType, first.itemId);
  if (!urlInfo_.IsVaild())
    std::erase_if(userGuidePopupList_, [](const USER_GUIDE_POPUP& one) { return one.bannerID < 0; });
  InitComponent();
  items::onTap(*left_, *this, [this] { OnPageMove(-1); });
  items::onTap(*right_, *this, [this] { OnPageMove(1); });
  items::onTap(*detailViewIcon_, *this, [this] {
    if (size_t(pageIndex_) >= userGuidePopupList_.size()) return;
    const USER_GUIDE_POPUP& shown = userGuidePopupList_[pageIndex_];
    ShowItemInfoPopup(shown.itemType, shown.itemId);
  });
  CreateIcon(first.itemType, first.itemId);
  if (const auto& title = icon(first.itemType).title) title->setText(titleOf(first));
  detailViewIcon_->setActive(first.itemType != ITEM_TYPE_SKILLCARD);
  // The item's movie comes first, whatever the first entry shows later.
  show(urlInfo_.IsVaild());
}

void Page::OnPageMove(int32_t movement) {
  const auto pages = int32_t(userGuidePopupList_.size());
  if (pages == 0) return;
  pageIndex_ = (pageIndex_ + movement + pages) % pages;
  show(userGuidePopupList_[pageIndex_].bannerID == movieBanner && urlInfo_.IsVaild());
}

void Page::show(bool asMovie) {
  const size_t pages = userGuidePopupList_.size();
  pageText_->setText(pages == 0 ? "" : text::format("{0}/{1}", pageIndex_ + 1, pages));
  if (!asMovie) StopCurrentMovie();
  if (videoPlayer_) videoPlayer_->SetVisible(asMovie);
  TextureManager::instance().forget(*bannerImage_);
  loadingObj_->setActive(false);
  bannerImage_->object().setActive(false);
  if (asMovie) return StartMovie(urlInfo_);
  if (pages == 0) return;
  const auto* image = WebDataManager::instance().GetDisplayImageInfo(
      WebDataManager::ImageType::UserGuidePopup, userGuidePopupList_[pageIndex_].bannerID);
  if (image == nullptr) return;
  loadingText_->setText(text::of("waiting_for_download"));
  TextureManager::instance().SetMallImage(*image, bannerImage_, loadingObj_);
}

}  // namespace
