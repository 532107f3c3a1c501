// What the player is asked before an imprint is set, raised, changed or retrieved, or its material is sold.
#include "collection/shared/amount_slider.h"
#include "collection/shared/imprint_args.h"
#include "collection/shared/imprint_requests.h"
#include "collection/shared/price_button.h"
#include "items/imprint_info.h"
#include "items/owned/book_rules.h"
#include "text/icon_texts.h"
#include "ui/kit.h"
#include "ui/membership_point_box.h"

namespace {

using widget::Label, widget::Texture;

// Common frame of the questions. The buttons are bound once, then Refresh() fills the window from
// the attempt in the argument. A subclass that has something to hand back overrides OnClick_Ok()
// and still has to end in Accept().
class ImprintQuestion : public PopupWith<ImprintArg> {
 public:
  void OnInitialized() final {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*cancel_, *this, [this] { Cancel(); });
    items::onTap(*ok_, *this, [this] {
      // A tap that arrives once the popup is no longer open is ignored, so the answer is not given
      // twice.
      if (isOpen()) OnClick_Ok();
    });
    Refresh();
  }

 protected:
  virtual void Refresh() = 0;
  virtual void OnClick_Ok() { Accept(); }

  const imprint::Attempt& attempt() { return arg().attempt; }
  // Without a target the level is 0, which lets the subclasses calculate without asking whether an
  // item is there.
  int32_t level() { return attempt().target ? attempt().target->imprintLevel : 0; }
  const IMPRINT_MATERIAL_INFO* current() {
    return attempt().target ? imprintMaterial(attempt().target->imprintID) : nullptr;
  }
  // Null when no material is chosen or its record is not found, so callers that read a field check
  // it first.
  const IMPRINT_MATERIAL_INFO* offered() {
    return attempt().material ? imprintMaterial(attempt().material->iteminfo_ID) : nullptr;
  }
  std::string successRate() {
    return text::of("imprint_success_rate", offered() ? offered()->successProb : 0);
  }

 private:
  items::Part ok_{this, "Anchor/btn_ok"}, cancel_{this, "Anchor/btn_cancel"};
};

// What a try costs, on the button that begins it.
struct PriceTag {
  explicit PriceTag(engine::Component* owner)
      : icon(owner, "Anchor/btn_ok/price/ico"), amount(owner, "Anchor/btn_ok/price/label") {}
  // Without a price the icon and the label keep what they had.
  void show(const std::optional<imprint::Price>& price) const {
    if (!price) return;
    icon->setPath(IconTexts::GetTextureNameFromItemType(price->type, price->id));
    amount->setText(text::format("{0:N0}", price->value));
  }
  Bound<Texture> icon;
  Bound<Label> amount;
};

// --- looking at a material

class POPUP_goods_popup_imprint_info : public ImprintQuestion {
  void Refresh() override {
    material_->preview(offered(), 1);
    rate_->setText(successRate());
  }

  Bound<GoodsImprintInfo> material_{this, "Anchor/material"};
  Bound<Label> rate_{this, "Anchor/lb_num"};
};
const Popup<POPUP_goods_popup_imprint_info> info{"POPUP_goods_popup_imprint_info"};

class POPUP_goods_popup_imprint_change_info : public ImprintQuestion {
  // The new imprint is previewed at level 1, whatever level the present one has: a change does not
  // carry the level over.
  void Refresh() override {
    now_->preview(current(), level());
    then_->preview(offered(), 1);
  }

  Bound<GoodsImprintInfo> now_{this, "Anchor/slot_equip"}, then_{this, "Anchor/slot_change"};
};
const Popup<POPUP_goods_popup_imprint_change_info> changeInfo{"POPUP_goods_popup_imprint_change_info"};

// --- how many

class CountQuestion : public ImprintQuestion {
 protected:
  // The count goes out only if someone asked for it and the popup is still wanted. The popup is
  // accepted in either case.
  void handBack(int64_t count) {
    if (arg().OnRegister && _PopupInfo.isWanted()) arg().OnRegister(count);
    Accept();
  }
  // A count below 1 shows the toast and leaves the popup open for another choice.
  void handBackOrTell(std::string_view noneChosen) {
    if (count_.amount() < 1) return PopupManager::ShowToastID(noneChosen);
    handBack(count_.amount());
  }
  void showOwned() { owned_->setText(text::format("x{0}", arg().owned)); }

  AmountSlider count_{this, "Anchor/amount"};
  items::Part maxIcon_{this, "Anchor/max_icon"};

 private:
  Bound<Label> owned_{this, "Anchor/lb_count"};
};

class POPUP_goods_popup_imprint_register : public CountQuestion {
  void Refresh() override {
    material_->preview(offered(), 1);
    rate_->setText(successRate());
    showOwned();
    // One unit stands for one level, so the slider ends at the levels left or the units owned,
    // whichever is less. With a maximum of 10 and level 7 there are 3 left: owning 5 offers 3 and
    // can light the icon, owning 2 offers 2 and cannot. The clamp keeps the number from going
    // below 0.
    const int64_t levelsLeft = std::max<int64_t>(int64_t{util::MaxImprintEnhanceLevel()} - level(), 0);
    count_.changed = [this, levelsLeft](int64_t count) { maxIcon_->setActive(count == levelsLeft); };
    count_.offer(std::min(levelsLeft, arg().owned));
  }
  void OnClick_Ok() override { handBackOrTell("s_not_select_material"); }

  Bound<GoodsImprintInfo> material_{this, "Anchor/material"};
  Bound<Label> rate_{this, "Anchor/lb_num"};
};
const Popup<POPUP_goods_popup_imprint_register> registering{"POPUP_goods_popup_imprint_register"};

// Asks how many units of assistance to use. The slider ends where every try is certain, or where the player
// has no more.
class POPUP_goods_popup_imprint_sub : public CountQuestion {
  void Refresh() override {
    const IMPRINT_ASSISTANCE_INFO* row = attempt().kind.assistance();
    // The most that can be used is what is owned, up to what is needed. If 30 are needed, owning
    // 12 gives 12 and owning 50 gives 30. The clamp requires that needed is not negative.
    const int64_t needed = GetCountForMaxProb(attempt()), most = std::clamp<int64_t>(arg().owned, 0, needed);
    icon_->setPath(attempt().kind.assistanceIcon());
    showOwned();
    rate_->setText(text::of("imprint_assistance_rate", row ? row->rate : 0));
    // Hands back the largest usable amount directly, past the slider and its check for zero, so a
    // player who owns none hands back 0.
    items::onTap(*auto_, *this, [this, most] { handBack(most); });
    count_.changed = [this, needed, most](int64_t count) {
      // The slider runs up to needed, even beyond what is owned, so a higher count is pulled back.
      // With 30 needed and 12 owned, 20 becomes 12, and at 12 both the icon and the shortage show.
      // With 50 owned, 30 lights the icon alone.
      if (count > most) return count_.set(most);
      maxIcon_->setActive(count == most);
      showShortage(count == arg().owned && count < needed);
    };
    count_.offer(needed);
    // Reopening the question starts from the amount chosen before.
    count_.set(attempt().assistance ? attempt().assistance->value : 0);
    // Comes last so that the window opens with the rate visible, whatever the calls above have
    // shown.
    showShortage(false);
  }
  // The shortage text and the rate take turns; exactly one of them is visible.
  void showShortage(bool isShort) {
    shortage_->setActive(isShort);
    rate_->object().setActive(!isShort);
  }
  void OnClick_Ok() override { handBackOrTell("s_not_select_assistance_material"); }

  Bound<Texture> icon_{this, "Anchor/icon"};
  Bound<Label> rate_{this, "Anchor/lb_num"};
  items::Part shortage_{this, "Anchor/lb_max_count"}, auto_{this, "Anchor/btn_auto"};
};
const Popup<POPUP_goods_popup_imprint_sub> assisting{"POPUP_goods_popup_imprint_sub"};

class POPUP_goods_imprint_sell_popup : public CountQuestion {
  void Refresh() override {
    const int64_t each = offered() ? offered()->subMaterialSellCount : 0;
    material_->preview(offered(), 1);
    showOwned();
    for (const auto& icon : payIcons_) icon->setPath(attempt().kind.assistanceIcon());
    price_->setText(std::to_string(each));
    // The gain follows the slider: at 3 for each unit, a count of 4 shows 12. The hook is set
    // before offer() so that it is in place for the slider's first values.
    count_.changed = [this, each](int64_t count) {
      gain_->setText(std::to_string(count * each));
      maxIcon_->setActive(count == arg().owned);
    };
    count_.offer(arg().owned);
    // The sale starts from everything owned, and the player lowers it.
    count_.set(arg().owned);
  }
  void OnClick_Ok() override { handBackOrTell("s_not_select_imprint_material"); }

  Bound<GoodsImprintInfo> material_{this, "Anchor/material"};
  BoundList<Texture> payIcons_{this, "Anchor/ico_material{1..2}"};
  Bound<Label> price_{this, "Anchor/lblPrice"}, gain_{this, "Anchor/lblValue"};
};
const Popup<POPUP_goods_imprint_sell_popup> selling{"POPUP_goods_imprint_sell_popup"};

// --- the question before an imprint is raised, changed or retrieved

class PaidQuestion : public ImprintQuestion {
 protected:
  // The box may be empty, and then its area is hidden and only the plain price is shown.
  void offerPoints(int32_t times) {
    box_ = offerMembershipPoints(*pivot_, attempt().kind.benefit, times);
    membership_->setActive(box_.alive());
    price_.show(attempt().price());
    if (!box_) return;
    box_->ClickCallback = [this](bool paysInPoints) {
      // The plain price is put back on every change and the points are laid over it if ticked.
      // Unticking therefore needs no branch of its own.
      price_.show(attempt().price());
      if (paysInPoints) showMembershipPoints(*price_.icon, *price_.amount);
    };
  }

 private:
  // The choice of points is handed back only here, so ticking the box and then cancelling has no
  // effect on the caller.
  void OnClick_Ok() override {
    if (box_ && arg().useMembershipPoint && _PopupInfo.isWanted())
      arg().useMembershipPoint(box_->IsChecked());
    Accept();
  }

  items::Part membership_{this, "Anchor/Info_Membership"},
      pivot_{this, "Anchor/Info_Membership/MEMBERSHIP_CLASSPOINT_PIVOT"};
  PriceTag price_{this};
  engine::Ref<ITEM_membership_classpoint_info> box_;
};

class POPUP_goods_popup_imprint_upgrade_info : public PaidQuestion {
  void Refresh() override {
    now_->preview(current(), level());
    // The preview counts one level for every try, so level 3 with 2 tries is shown at level 5.
    then_->preview(offered(), level() + attempt().tries());
    offerPoints(attempt().tries());
  }

  Bound<GoodsImprintInfo> now_{this, "Anchor/slot_equip"}, then_{this, "Anchor/slot_change"};
};
const Popup<POPUP_goods_popup_imprint_upgrade_info> upgradeInfo{"POPUP_goods_popup_imprint_upgrade_info"};

class POPUP_goods_popup_imprint_change_confirm : public PaidQuestion {
  void Refresh() override {
    icon_->setPath(attempt().kind.assistanceIcon());
    // What comes back is worked out from the imprint that is being replaced, at its present level;
    // without one it is 0.
    returned_->setText(text::format("x{0}", current() ? current()->GetReturnAssistanceCount(level()) : 0));
    offerPoints(1);
  }

  Bound<Texture> icon_{this, "Anchor/material/icon"};
  Bound<Label> returned_{this, "Anchor/material/lb_name"};
};
const Popup<POPUP_goods_popup_imprint_change_confirm> changeConfirm{
    "POPUP_goods_popup_imprint_change_confirm"};

class POPUP_goods_popup_imprint_retrieve : public ImprintQuestion {
  void Refresh() override {
    icon_.show(current());
    // The number of materials returned is the imprint's level: level 4 shows x4.
    returned_->setText(text::format("x{0}", level()));
    price_.show(attempt().price());
    // The player must tick the box anew each time. OnCheck() is called once by hand below to bring
    // the labels and the dimming in line with it.
    checkBox_->setValue(false);
    checkBox_->changed.set([this] { OnCheck(); }, this);
    OnCheck();
  }
  void OnCheck() {
    const bool isTicked = checkBox_->value();
    ticked_->setActive(isTicked);
    unticked_->setActive(!isTicked);
    dimmed_->setActive(!isTicked);
  }
  void OnClick_Ok() override {
    // The dimming is only a picture over the button, so the tick is checked again here.
    if (!checkBox_->value()) return;
    // The recall is sent without waiting. The popup closes at once, and the recall handlers in
    // imprint_requests.cpp update the inventory when the reply arrives.
    if (attempt().target && _PopupInfo.isWanted()) recall(attempt().target->seq);
    Accept();
  }
  void recall(int64_t seq) {
    if (attempt().kind.type == ImprintType::Goods)
      NetworkProcess::Send_CG_IMPRINT_GOODS_RECALL(seq);
    else
      NetworkProcess::Send_CG_IMPRINT_SKILLCARD_RECALL(seq);
  }

  ImprintIcon icon_{this};
  PriceTag price_{this};
  Bound<Label> returned_{this, "Anchor/lb_name"};
  Bound<widget::Toggle> checkBox_{this, "Anchor/check_btn"};
  items::Part ticked_{this, "Anchor/check_btn/label"}, unticked_{this, "Anchor/check_btn/none_label"},
      dimmed_{this, "Anchor/btn_ok/dimmed"};
};
const Popup<POPUP_goods_popup_imprint_retrieve> retrieve{"POPUP_goods_popup_imprint_retrieve"};

}  // namespace
