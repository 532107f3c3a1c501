// The skill card that the equipped character carries: its own, or any hidden card that the player has.
#include "app/game_global.h"
#include "collection/shared/price_button.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "items/cards/large_card.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/membership_point_box.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/search_box.h"
#include "ui/template_class.h"

namespace {

using items::Part;

const USER_ITEM_CHARACTER& worn() { return global().EquipInfo.character; }
// Derived from the id and grade of the equipped character on each call, so it follows a change of
// either. The change popup compares against it to recognise a return to the character's own card.
int32_t ownCard() { return Character::GetCharacterSkillID(worn().iteminfo_char_ID, worn().grade); }

// Hides the place and answers false for a card that the table lacks.
bool showCard(engine::Object& place, int32_t cardId, int64_t owner = global().OwnerInfo.accountSeq) {
  // The answer lets callers switch their "no card" sign with the same call that fills the place.
  // The default owner is the player's account; the change popup passes -1 for the card on offer.
  const bool isKnown = tables()._itemSkillCardMap.contains(cardId);
  place.setActive(isKnown);
  if (isKnown) ITEM_skillcard_large_list_new::at(place).Initialize(SkillCard::Create(cardId, owner));
  return isKnown;
}

// A row in the list of owned cards. The card now carried shows the equipped mark and the others
// show the change button, so a tap cannot ask to change a card into itself.
struct CharacterSkillCard : ListRow<const ITEM_SKILLCARD*> {
  void Show(const Item& card) override {
    const bool isEquip = card->id == carriedCardOf(worn());
    _goBtnChange->setActive(!isEquip);
    _goBtnEquip->setActive(isEquip);
    showCard(*place, card->id);
  }

  Part _goBtnChange{this, "btn_change"}, _goBtnEquip{this, "btn_equip"}, place{this, "PI_largeList"};
};

// Lists the player's hidden cards under the one now carried. Checkbox and search both end in
// UpdateList, which rebuilds the list from the inventory.
class POPUP_character_popup_hiddencard : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    // Back peels off one layer at a time: an open detail panel is closed first, and the popup
    // itself with the next press.
    InitBack([this] {
      if (goDetail_->active()) return goDetail_->setActive(false);
      Cancel();
    });
    goNoHidden_->setActive(!showCard(*goHiddenCard_, carriedCardOf(worn())));
    // The info button and the closer inside the panel share one toggle, so each flips whatever
    // state the panel is in.
    for (const Part* toggle : {&btnInfo_, &detailCloser_})
      items::onTap(**toggle, *this, [this] { goDetail_->setActive(!goDetail_->active()); });
    items::onTap(*filter_, *this, [this] {
      // The tick mark's own visibility is the filter's state. It has to flip before UpdateList,
      // which reads it.
      goTransformCheck_->setActive(!goTransformCheck_->active());
      UpdateList();
    });
    uiSearchController_->OnSearch = [this](const std::string& word) {
      word_ = word;
      UpdateList();
    };
    uiSearchController_->Initialize();
    uiSearchController_->CloseImmediately();
    items::onTap(*btnSearch_, *this, [this] {
      if (!uiSearchController_->IsVisible()) uiSearchController_->Show();
    });
    // Set before the first UpdateList so that the first rows get their handler too. The id is
    // captured as a number, so the tap does not depend on what the row holds later. The okAction
    // closes this list once the change is accepted.
    cards_.decorate = [this](CharacterSkillCard& row) {
      items::onTap(*row._goBtnChange, *this, [this, id = row.item()->id] {
        openChild({.popupType = PopupType::CHARACTER_HIDDEN_CARD_CHANGE, .arg = id, .okAction = [this] {
                     Close();
                   }});
      });
    };
    UpdateList();
  }

 private:
  void UpdateList() {
    const auto matches = UISearchController::matcher(word_);
    // A word is found in the name or the description, both without markup. Line breaks are erased,
    // not turned into spaces, so "ab\ncd" becomes "abcd" and is found by "bc".
    const auto isFound = [&](const ITEM_SKILLCARD& card) {
      std::string description = widget::stripMarkup(strings().GetSkillCardDesc(card));
      std::erase(description, '\n');
      return matches(widget::stripMarkup(text::of(card.nameStrID.view()))) || matches(description);
    };
    std::vector<const ITEM_SKILLCARD*> shown;
    // An owned card that the table lacks is left out. With the box ticked a card also needs a
    // transform, and the text search runs just when a word is set.
    for (const USER_HIDDEN_CARD& owned : inventory()._hiddenCardList)
      if (const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(owned.hiddenCardID))
        if ((!goTransformCheck_->active() || tables().GetSkillTransform(card->id)) &&
            (word_.empty() || isFound(*card)))
          shown.push_back(card);
    // Sorted by falling id, so 30, 20, 10.
    std::ranges::sort(shown, std::greater(), &ITEM_SKILLCARD::id);
    cards_.set(std::move(shown));
  }

  std::string word_;
  Rows<CharacterSkillCard> cards_{this, "Anchor/hidden_list/ScrollView", "Prefab/SKILLCARD_HIDDEN_LIST"};
  Bound<UISearchController> uiSearchController_{this, "Anchor/hidden_list/search"};
  Part goNoHidden_{this, "Anchor/no card"}, goHiddenCard_{this, "Anchor/card_equip"};
  Part btnInfo_{this, "Anchor/btn_info"}, goDetail_{this, "Anchor/detail"},
      detailCloser_{this, "Anchor/detail/TouchClose"};
  Part filter_{this, "Anchor/hidden_list/checkbox_transform_filter"},
      goTransformCheck_{this, "Anchor/hidden_list/checkbox_transform_filter/on"},
      btnSearch_{this, "Anchor/hidden_list/btn_Search"};
};

// Confirms replacing the carried card with the one whose id is the argument, paid from the wallet
// or with membership points.
class POPUP_character_popup_hiddencard_change : public PopupWith<int32_t> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    goNoHiddenCard_->setActive(!showCard(*goOriginCard_, carriedCardOf(worn())));
    showCard(*newCard_, arg(), -1);
    // This can come back empty. The plain note then takes the place of the membership part, and no
    // callback is attached, so useMembership_ stays false.
    const auto points =
        offerMembershipPoints(*goMembershipPivot_, Define::MEMBERSHIP_BENEFITS_TYPE::CHARACTER_HIDDEN_CARD);
    goSubDesc_->setActive(!points);
    goMembership_->setActive(points.alive());
    if (points) points->ClickCallback = [this](bool isChecked) { SetInfo(isChecked); };
    // Fills in the wallet price before a tap can read it; the checkbox callback runs the same
    // method later.
    SetInfo(false);
    change_.onTap([this] { start(OnButton_btn_Change()); });
  }

 private:
  // Picking the character's own card counts as undoing a change. That selects another price,
  // another question and, when sending, another id.
  bool isOriginRollBack() { return arg() == ownCard(); }

  // The wallet price is stored and drawn first; the membership display then writes over the same
  // icon and amount, so the order matters. Unticking brings the price back through the same path.
  void SetInfo(bool useMembership) {
    const CHAR_HIDDEN_CARD_CHANGE_PRICE& prices = *tables()._charHiddenCardChangePrice;
    useMembership_ = useMembership;
    checkItemType_ = isOriginRollBack() ? prices.originItemType : prices.priceItemType;
    checkItemValue_ = isOriginRollBack() ? prices.originItemValue : prices.priceItemValue;
    change_.show(checkItemType_, checkItemValue_);
    if (useMembership) showMembershipPoints(*change_.icon, *change_.amount);
  }

  engine::Routine OnButton_btn_Change() {
    // With membership points the wallet is not checked, and the question below carries no price.
    if (!useMembership_ && !util::CheckWallet(checkItemType_, checkItemValue_)) co_return;
    std::string question =
        text::of(isOriginRollBack() ? "_s_hidden_card_rollback" : "_s_hidden_card_change_check");
    if (!useMembership_) question = util::withPrice(question, checkItemType_, checkItemValue_);
    if (!co_await confirm(question)) co_return;
    // A return to the own card is sent as -1 instead of its id: if the own card is 501, choosing
    // 501 sends -1 and choosing 620 sends 620. The popup accepts right after sending, without
    // waiting for an answer.
    NetworkProcess::Send_CG_EQUIP_CHARACTER_HIDDEN_CARD(worn().seq, isOriginRollBack() ? -1 : arg(),
                                                        useMembership_);
    Accept();
  }

  int32_t checkItemType_ = 0;
  int64_t checkItemValue_ = 0;
  bool useMembership_ = false;
  PriceButton change_{this, "Anchor/Btn_sell"};
  Part goOriginCard_{this, "Anchor/card_01"}, newCard_{this, "Anchor/card_02"},
      goNoHiddenCard_{this, "Anchor/no card"};
  Part goSubDesc_{this, "Anchor/sub"}, goMembership_{this, "Anchor/sub_Membership"},
      goMembershipPivot_{this, "Anchor/sub_Membership/MEMBERSHIP_CLASSPOINT_PIVOT"};
};

// The second name is also the last part of the prefab path given to cards_, so the two have to
// change together.
const TemplateClass<CharacterSkillCard> row{"CharacterSkillCard", "SKILLCARD_HIDDEN_LIST"};
const Popup<POPUP_character_popup_hiddencard> list{"POPUP_character_popup_hiddencard"};
const Popup<POPUP_character_popup_hiddencard_change> change{"POPUP_character_popup_hiddencard_change"};

}  // namespace
