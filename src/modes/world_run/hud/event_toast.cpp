// Tells for two seconds what was just won. Its `arg` is the reward, a REWARD_ITEM_INFO.
#include "data/records/item_base.h"
#include "engine/clip.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/kit.h"
#include "widgets/texture.h"

namespace {

class POPUP_ingame_popup_event_toast : public PopupWith<REWARD_ITEM_INFO> {
  static constexpr const char* clip = "ingame_toast_alert";

 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    const int32_t type = arg().reward_ItemType, id = arg().reward_iteminfoID;
    // The same type and id pick both picture and title, so the two cannot tell of different
    // rewards.
    icon_01Texture_->setPath(StringManager::GetTextureNameFromItemType(type, id));
    text_titleLabel_->setText(text::of(strings().GetItemTypeNameIndex(type, false, id)));
    start(showForAWhile());
  }

 private:
  engine::Routine showForAWhile() {
    const auto player = object().get<engine::ClipPlayer>();
    // Not awaited, so the two seconds below are counted without waiting for this motion to end.
    util::WaitAnimation(player, clip);
    co_await engine::seconds(2);
    // Awaited, unlike the opening: the next line removes the popup at once and would cut the
    // motion short.
    co_await util::WaitAnimationReverse(player, clip);
    // Names its own object, so a popup opened meanwhile is not the one asked to close.
    PopupManager::ClosePopupExImmediately(&object());
  }

  Bound<widget::Label> text_titleLabel_{this, "text_title"};
  Bound<widget::Texture> icon_01Texture_{this, "icons/icon_01"};
};
const Popup<POPUP_ingame_popup_event_toast> registered{"POPUP_ingame_popup_event_toast"};

}  // namespace
