// The screen of the skill cards: tabs and their panels (skill_panel.h) on the left, the list on the right.
// One state decides which panels show, which cards are listed, and who hears of a tap on one.
#pragma once

#include "collection/cards/list_panel.h"
#include "collection/cards/skill_panel.h"
#include "items/cards/card_drops.h"
#include "items/corner_widgets.h"
#include "items/draw_shop.h"
#include "net/game/wire.h"
#include "ui/guide_ctrl.h"
#include "ui/ui_root_ex.h"

class GUISkillEquip;
struct P_GC_EQUIP_USER_ITEM_SKILLCARD;

class GUIskill : public UIRootEx, public SkillCardDropHost, private CardListOwner {
 public:
  using SKILL_STATE = ::SKILL_STATE;

  void Initialize() override;
  void Release() override;
  void GUIBind();
  void GUIInitialize(bool isPlayingTutorial);

  // --- states
  SKILL_STATE GetState() const { return State_; }
  void SetState(SKILL_STATE state);                // unless it is the present one
  void UpdateState(SKILL_STATE state);             // lays the screen out, and builds the list anew
  void openTab(SKILL_STATE first);                 // as a tap on the tab that begins with that state
  SKILL_STATE _ReservedState = SKILL_STATE::NONE;  // the one that the next visit begins in

  // --- panels
  template <class Panel>
  Panel& panel() {
    return static_cast<Panel&>(panelOf(engine::componentType<Panel>()));
  }
  GUISkillRight& _guiSkillRight();
  void ShowEnchantTutorial(bool show) { goEnchantTutorial_->setActive(show); }
  void setMembershipBalloonVisible(bool visible);

  // --- the draw
  void ActiveGachaPopup(bool active);
  bool IsEnableGachaPopup() const { return popupGacha_.isOpen(); }
  void refreshDraw() { popupGacha_.refresh(); }
  void redraw(const GACHA_MALL_INFO& product) { popupGacha_.redraw(product); }
  // Reveals drawn cards: with `gacha_view` on the ring, else from a pack. A `tutorialCard` is shown in place
  // of each of the records.
  void OnReceive_GC_BUY_GACHA_MALL_SKILLCARD(std::span<const USER_ITEM_SKILL> userItemSkills,
                                             int32_t productID, bool gacha_view,
                                             std::shared_ptr<SkillCard> tutorialCard,
                                             std::span<const int32_t> rareItemState);

  // --- the list. Without `isForce` it is built at the end of the frame, once.
  const cards::Cards& _lstSkillCard() { return _guiSkillRight().listed(); }
  size_t SkillCardListCount() { return _lstSkillCard().size(); }
  // Whether the tab has no card to offer. A search that finds none does not count.
  bool lacksCards() { return SkillCardListCount() == 0 && !_guiSkillRight().isSearching(); }
  void Sort(bool isForce);
  void SortBy(int32_t sortState, bool isForce);  // a UIDefine::SORT_STATE
  int32_t sortState() const { return sortState_; }
  void RefreshSkillCard(bool isForce);  // the cards keep their order
  void RefreshEnchantInfo() { _guiSkillRight().refreshMarks(); }
  void UpdateScrollBar() { _guiSkillRight().scrollToStart(); }
  void SetScrollEnable(bool scrolls) { _guiSkillRight().ActiveScroll(scrolls); }
  void SetNormal();  // no card is chosen any more
  void ShowDetailInfo(cards::Card card) { _guiSkillRight().ShowDetailInfo(std::move(card)); }
  void AddDummySkillCard(cards::Card dummy, bool clear);  // of a tutorial, until the list is built again

  // --- the deck
  void RefreshDeck();
  bool IsValidEquipSkillCard();  // tells the player why not
  void SendEquipSkillcardItem();
  // Waits until the server has equipped what `request` asks for. If it does not, the deck is shown as it was.
  void awaitDeck(const net::Sent& request, bool isPresetChange);

  // --- rows
  void OnSkillCardDragStart(GUIRuvDragDropItem& item) override;
  void OnSkillCardRelease(GUIRuvDragDropItem& item) override;
  void OnSkillCardDrop(GUIRuvDragDropItem& srcItem, GUIRuvDragDropItem* targetItem) override;
  bool CanStateBanLock() const override { return cards::heedsBans(State_); }

  void lateUpdate() override;

 private:
  // --- gui_skill.cpp
  void InitComponent();
  void hearReplies();
  void assignState(SKILL_STATE state);  // sets the state without laying the screen out
  void SubComponentShowHide();
  void showLockMode();
  void SetParentMembershipBalloon();
  SkillPanel& panelOf(const engine::ComponentType& type);
  engine::Object& hangBelow(std::string_view pivot, std::string_view templatePath);
  void hidePanels(const std::function<bool(const SkillPanelKind&)>& isHidden);
  std::vector<engine::Ref<SkillPanel>> openPanels() const;
  GUISkillEquip& deck();
  engine::Routine watchDeck(net::Sent request);
  void OnReceive_GC_EQUIP_USER_ITEM_SKILLCARD(const P_GC_EQUIP_USER_ITEM_SKILLCARD& packet);
  void takeDeckBack();
  void OnBackKeyPressed();
  void OnButton_btn_back();
  void OnButton_btn_lock_message() override;
  void BtnTouch_Share();
  bool ShowTranscendPopup();
  engine::Routine CoPlayMixEffect(int64_t mixedCardSeq);  // mix_panels.cpp
  engine::Routine watchMixHottime(int64_t end);

  // --- gui_skill_list.cpp
  Marks marksOf(const SkillCard& card) const override;
  void OnItemClick(GUIRuvDragDropItem& row) override;
  void OnSortChosen(int32_t order) override { SortBy(order, false); }
  void OnSearchChanged() override;
  void OnViewChanged() override;
  Refusal whyNotSimpleView() const override;
  void LateRefreshSkillCard();
  void markEditionTab();
  void followInventory();
  void showCount(size_t count);

  // --- draw_results.cpp
  void hearDrawResults();
  void OnReceive_GC_RUN_SELECT_GACHA(const struct USER_SELECT_GACHA_INFO& dealt);

  using Part = items::Part;
  Bound<widget::Label> lblSkillCount_{this, "AnchorTopLeft/SKill_count/ico_gold/lblCount"};
  Part extend_{this, "AnchorTopLeft/SKill_count/btn_extend"},
      back_{this, "AnchorTopLeft/title_title/btn_back"}, guideButton_{this, "AnchorTopLeft/btn_guide"};
  HostedDrawShop popupGacha_{this, "Prefab/SKILL_UI_GACHA"};
  Part tabs_{this, "Anchor/tab"};
  Part goMembershipPivot_{this, "Anchor/Left/MEMBERSHIP_BALLOON_PIVOT"},
      goMembershipPivotMix_{this, "Anchor/Left/MEMBERSHIP_BALLOON_PIVOT_MIX"},
      membershipPivotImprint_{this, "Anchor/Left/MEMBERSHIP_BALLOON_PIVOT_IMPRINT"};
  Part goEnchantTutorial_{this, "tutorial"}, closeTutorial_{this, "tutorial/TouchClose/BC"};
  Part goLockMessage_{this, "LockMessage"}, dragRoot_{this, "DragAndDropRoot"};
  BoundList<engine::Object> endLockMode_{this, "LockMessage/boxcollider{1..2}"};
  Part logo_{this, "Anchor/ScrrenShotLogo/Panel"}, corner_{this, "AnchorTopRight"};
  Bound<GuideCtrl> guideCtrl_{this, "Anchor/Guide"};

  struct MadePanel {
    const SkillPanelKind* kind;
    engine::Ref<SkillPanel> panel;
  };
  std::vector<MadePanel> panels_;
  engine::Ref<GUISkillRight> guiSkillRight_;
  engine::Ref<GUISkillEquip> guiSkillEquip_;

  SKILL_STATE State_ = SKILL_STATE::NONE;
  int32_t sortState_ = UIDefine::SORT_STATE::GRADE_DESCENDING;
  cards::Cards owned_;  // all of them, as they were last sorted
  bool initialized_ = false, firstLoad_ = true, isNeedRefreshSkillCard_ = false;
  engine::RoutineHandle mixEffect_;
  bool awaitsDeck_ = false, isPresetChange_ = false;
};
