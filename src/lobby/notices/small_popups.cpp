// Popups that only show something: what topaz is, the platform's banners, the player's materials.
#include "data/records/rows_goods.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/item_info.h"
#include "items/owned/inventory.h"
#include "items/owned/material_lists.h"
#include "items/small_rows/craft_row.h"
#include "platform/front/notice_args.h"
#include "platform/front/tessly_controller.h"
#include "ui/kit.h"
#include "ui/texture_manager.h"
#include "widgets/texture.h"

using enum Define::ITEM_TYPE::Type;

namespace {

struct POPUP_common_hud_topaz_info : POPUP_Base {
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
  }
};
const Popup<POPUP_common_hud_topaz_info> topaz{"POPUP_common_hud_topaz_info"};

// --- banners

// Its item is the index of an image notice.
struct ITEM_banner_notice : ListRow<int32_t> {
  void Show(const int32_t& notice) override {
    loading.end();
    picture->setTexture(nullptr);
    if (const std::string address = TesslyController::GetImageNoticeSmallURL(notice); !address.empty())
      loading = start(TextureManager::instance().CoSetDownloadOrCashingTexture(picture, address));
  }

  engine::RoutineHandle loading;
  Bound<widget::Texture> picture{this, "img"};
};
const TemplateClass<ITEM_banner_notice> bannerRow{"ITEM_banner_notice", "BANNER_NOTICE"};

class POPUP_common_popup_banner_notifications : public PopupWith<ImageNoticeArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_cancel");
    std::vector<int32_t> notices;
    const int32_t last = std::min(arg().MaxIndex, TesslyController::GetImageNoticeCount() - 1);
    for (int32_t index = std::max(arg().CurIndex, 0); index <= last; ++index) notices.push_back(index);
    banners_.tapped = [](int32_t notice) { TesslyController::instance().ShowWebView(notice); };
    banners_.set(std::move(notices));
  }

 private:
  Rows<ITEM_banner_notice> banners_{this, "Anchor/scroll_view_img_list", "Prefab/GUI/Lobby/BANNER_NOTICE"};
};
const Popup<POPUP_common_popup_banner_notifications> banners{"POPUP_common_popup_banner_notifications"};

// --- materials

// Whether the material is for crafting. Materials from expeditions are spent in a shop of their own.
bool isForCrafting(const USER_ITEM_OTHER& material) {
  const ITEM_CRAFT* row = tables().GetItemCraftInfo(material.iteminfo_ID);
  if (!row || materials::isOver(*row)) return false;
  for (const EXPEDITION_INFO_DATA& step : tables()._expeditionInfoDataMap)
    if (step.rewardItemId == row->itemInfoID) return false;
  return true;
}

class POPUP_common_popup_craft : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    std::vector<USER_ITEM_OTHER> held;
    for (const OtherItem* item : inventory().GetOtherItemList(ITEM_TYPE_TRANSFROM_MATERIAL))
      held.push_back(*item);
    for (const OtherItem* item : inventory().GetOtherItemList(ITEM_TYPE_CRAFT))
      if (isForCrafting(*item)) held.push_back(*item);
    materials_.tapped = [](const USER_ITEM_OTHER& item) {
      util::ShowPopupItemGetInfo(item.itemtype, item.iteminfo_ID);
    };
    materials_.set(std::move(held));
  }

 private:
  Rows<ITEM_Craft> materials_{this, "ScrollView", "Prefab/ITEM_CRAFT"};
};
const Popup<POPUP_common_popup_craft> craft{"POPUP_common_popup_craft"};

}  // namespace
