// The select draw, whose set of cards may be dealt anew before it is taken; or the box draw.
#include "app/game_global.h"
#include "app/mission_link.h"
#include "commerce/draws/shop_parts.h"
#include "commerce/shared/box_gacha_group.h"
#include "net/messages/gacha.h"
#include "text/text_of.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

namespace {

// One popup serves both draws; its argument decides which parts are shown, and server replies
// redraw it through UpdateContents.
class POPUP_common_popup_select_gacha : public PopupWith<SelectGachaType> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    selectGachaButton_->Initialize(*this);
    if (isBox()) MissionLink::get().noticeAlways(Define::MISSION_LOG_TYPE::MLT_BOX_GACHA_OPEN);
    hearServer();
    // Lets a closing event that names SELECT_GACHA close this popup too.
    listen(engine::Broker::common().received<EVENT_CLOSED_POPUP>(), [this](const EVENT_CLOSED_POPUP& event) {
      if (event.PopupType == PopupType::SELECT_GACHA) Close();
    });
    UpdateContents();
  }

 private:
  bool isBox() { return arg() == SelectGachaType::BoxGacha; }

  // The fold registers a separate handler for each message type listed, all with the same effect:
  // a redraw from the current state.
  template <class... Replies>
  void updateOn() {
    (on<Replies>(*this, [this](const Replies&) { UpdateContents(); }), ...);
  }

  void hearServer() {
    updateOn<P_GC_UPDATE_SELECT_GACHA_INFO, P_GC_RECIEVE_FREE_SELECT_GACHA, P_GC_BOX_GACHA_RESET,
             P_GC_REFRESH_BOX_GACHA_INFO>();
    // Shows the dealt set first. If it was the last free one, there is nothing left to deal anew,
    // so the set is requested from the server at once.
    on<P_GC_RUN_SELECT_GACHA>(*this, [this](const P_GC_RUN_SELECT_GACHA&) {
      PopupManager::ShowPopupEx(draws::SelectGachaButton::dealtSet(false));
      if (drawState().isLastFreeSelectGacha) NetworkProcess::Send_CG_RECEIVE_FREE_SELECT_GACHA();
      UpdateContents();
    });
    // The box draw's result is played in a scene of its own, so the popup closes before the
    // change.
    on<P_GC_BOX_GACHA_RUN>(*this, [this](const P_GC_BOX_GACHA_RUN&) {
      Close();
      global().ChangeScene(GameGlobal::SCENE::SCENE_BOX_GACHA_PRODUCTION, true, true, true);
    });
  }

  // Sets every part on or off each time, then runs just one of the two refreshers. That matters
  // because banner_ and the box's background share the img_texture object.
  void UpdateContents() {
    title_->setText(text::of(isBox() ? "box_gacha_title" : "shop_cash_title"));
    selectGachaButton_->object().setActive(!isBox());
    stage_->setActive(!isBox());
    boxGacha_->setActive(isBox());
    if (isBox())
      RefreshBoxGacha();
    else
      RefreshSelectGacha();
  }

  void RefreshBoxGacha() {
    boxGacha_->getOrAdd<BoxGachaGroup>().Refresh();
    BoxGachaGroup::showBackground(texBackground_, goBackgroundDefault_);
  }

  void RefreshSelectGacha() {
    // Reached on opening and again after server replies, so the popup also closes itself if the
    // select draw stops being possible while it is open.
    if (!util::CanSelectGacha()) {
      PopupManager::ShowToastID("ERROR_DATA_SELECTGACHA");
      return Close();
    }
    selectGachaButton_->Refresh();
    terms_->setText(draws::SelectDraw().terms());
    // The mall is fixed because the select draw deals skill cards, whichever shop opened the
    // popup.
    banner_->SetBackground(GACHA_MALL_INDEX_SKILLCARD, draws::SelectGachaButton::bannerProduct());
  }

  Bound<widget::Label> title_{this, "Anchor/title/label"}, terms_{this, "stage/note"};
  Bound<draws::SelectGachaButton> selectGachaButton_{this, "select_gacha"};
  Bound<draws::Banner> banner_{this, "img_texture"};
  Bound<widget::Texture> texBackground_{this, "img_texture/img"};
  items::Part goBackgroundDefault_{this, "img_texture/img_default"};
  items::Part stage_{this, "stage"}, boxGacha_{this, "box_gacha_group"};
};
const Popup<POPUP_common_popup_select_gacha> registered{"POPUP_common_popup_select_gacha"};

}  // namespace
