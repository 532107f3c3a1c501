// What the shops of characters, cards and equipment have in common: the list of draws at the left, the chosen
// one with its mileage and its two buttons at the right, and the steps of a purchase.
#pragma once

#include "app/scene_kind.h"
#include "commerce/draws/shop_parts.h"
#include "items/draw_shop.h"
#include "lobby/notices/extend_inventory.h"
#include "ui/yes_no_dialog.h"

class GachaPopupBase : public DrawShop {
 public:
  struct Kind {
    std::vector<int32_t> malls;  // the shop's own mall, then the one for its imprints
    int32_t itemType;            // the type of item that needs room in the inventory
    InventoryKind inventory;
    int32_t guide;  // an EContent
    // The tracker's events, each a UIDefine::GAME_LOG_CATEGORY_TYPE; 0 for none.
    int32_t opened, rowChosen, accepted, cancelled, closed;
  };

  void OnInitialized() override;
  void Refresh() override;
  void Release() override;
  // Lists the draws anew. Closes the shop when there are none. `isSelectGacha` also lists the select draw, if
  // it can be made; no shop asks for that yet.
  void MakeScrollButtons(bool isSelectGacha = false);
  void update() override;

 protected:
  using Offer = draws::Offer;
  using Answer = engine::Task<bool>;

  explicit GachaPopupBase(Kind kind) : kind_(std::move(kind)) {}

  // The shops ask their questions in different orders.
  virtual Answer askToBuy(Offer offer) = 0;
  virtual PopupInfo book(bool ofImprints) const = 0;

  // These return false, and tell the player the reason, when the draw can't be bought.
  bool hasRoom(const Offer& offer, int64_t count) const;
  static bool mayPay(const Offer& offer);
  static bool IsCheckCurrency(const Offer& offer);

  Answer confirmPurchase(Offer offer, bool tracksPack = false);
  Answer acceptsLostLuxuryPoints(Offer offer, bool showsOdds);
  Answer acceptsFullMileage(Offer offer);
  // Tells the tracker the player's answer, and returns it.
  bool tracked(bool answer, const Offer& offer) const;
  static void SendBuyGachaMall(const Offer& offer, int32_t ticketCount = 0);

 private:
  void InitComponent();
  void SelectScrollButton(draws::Group group);
  void showBalanceAndTabs();
  engine::Routine CheckCondition(draws::Group::Slot slot);
  void goToShop(int32_t mallIndex);
  void OnButton_btn_back();
  void OnButton_btn_show_ad() const;
  void ClosePopup();
  void endSelectDraw();
  engine::Routine Co_WaitHideLock();
  void hideLock();
  int32_t ownMall() const { return kind_.malls.front(); }

  const Kind kind_;
  SceneKind beganIn_ = 0;  // the scene from which the player went to the draws, and returns to
  std::optional<draws::Group> currentScrollButton_;
  std::optional<int64_t> selectDrawEnd_;
  bool holdsLock_ = false;  // this shop still has to remove the waiting overlay under which it was opened

  using Part = items::Part;
  Rows<draws::ScrollButton> scrollButtonList_{this, "Anchor/ScrollView", draws::ScrollButton::templatePath};
  std::array<Bound<draws::PurchaseButton>, 2> purchaseButton_{
      {{this, "Anchor/10_button"}, {this, "Anchor/1_button"}}};
  Bound<draws::MileageBar> goMileage_{this, "Anchor/mileage"};
  Bound<draws::SelectGachaButton> selectGachaButton_{this, "Anchor/select_gacha"};
  Bound<draws::Banner> banner_{this, "Anchor/img_texture"};
  Bound<widget::Label> lblLuxury_{this, "AnchorTopRight/luxury/lblMileage"}, name_{this, "Anchor/stage/name"};
  BoundList<engine::Object> tabs_{this, "Anchor/btn_tab_{character,skill,goods}"};
  Part stage_{this, "Anchor/stage"}, prizes_{this, "Anchor/stage/prizes"},
      goBtnLuxury_{this, "AnchorTopRight/luxury/icon_luxury"}, goEventBalloon_{this, "Anchor/event_balloon"},
      goBtnBook_{this, "Anchor/btn_book"}, guideButton_{this, "AnchorTopLeft/btn_guide"};
  Part extend_{this, "Anchor/btn_extend", mayBeMissing}, advert_{this, "Anchor/btn_show_ad", mayBeMissing};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};
};
