// What a draw of imprint materials has brought: a stone that breaks open on the best, then all of them.
#include "app/lobby_state.h"
#include "collection/shared/imprint_requests.h"
#include "collection/shared/imprint_shelf.h"
#include "collection/shared/prize_sale.h"
#include "commerce/adverts/spot_ads.h"
#include "data/records/item_base.h"
#include "items/item_info.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "widgets/texture.h"

namespace {

using imprint::Stack, imprint::Stacks, items::Part;

// A null material counts as a card material. The list popup leans on this when its argument is
// empty.
const imprint::Kind& kindOf(const IMPRINT_MATERIAL_INFO* material) {
  return material && material->type == ImprintType::Goods ? imprint::ofGoods : imprint::ofCards;
}

// Each tap on the stone starts one crack. The result page comes from EndDirection(), which the
// last crack, the skip button and an early tap on the back button all reach.
class POPUP_imprint_gacha_result : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    // The reply handler for a draw fills _newImprints. The popup keeps its own filtered copy, so
    // the price, the sale and the list that may follow all work on the same stacks. Stacks without
    // a positive seq or a material record are dropped.
    for (const Stack& stack : lobbyState()._newImprints) {
      const IMPRINT_MATERIAL_INFO* material = stack.seq > 0 ? imprintMaterial(stack.iteminfo_ID) : nullptr;
      if (!material) continue;
      newImprints_.push_back(stack);
      // The pair is compared in order: rare decides, and id only breaks a tie. A material of
      // higher rare therefore wins even with a lower id.
      if (!best_ || std::tie(material->rare, material->id) > std::tie(best_->rare, best_->id))
        best_ = material;
    }
    // With nothing to show the popup closes before a button is bound. Past this line best_ is not
    // null, and the other methods use it unchecked.
    if (!best_) return Close();
    InitBack(&POPUP_imprint_gacha_result::OnClick_Back, "result_ui/btn/btn_confirm");
    items::onTap(*stone_, *this, [this] {
      // The count before the tap is the crack's index, so three taps start cracks 0, 1 and 2, and
      // a fourth does nothing.
      if (clickCount_ < cracks_.size()) breaking_ = start(crack(clickCount_++));
    });
    items::onTap(*skip_, *this, [this] { EndDirection(); });
    items::onTap(*sell_, *this, [this] { start(OnClick_Sell()); });
    const bool isGoods = best_->type == ImprintType::Goods;
    goodsLook_->setActive(isGoods);
    cardLook_->setActive(!isGoods);
    skip_->setActive(true);
    items::hide(normal_, rare_, legend_);
  }

 private:
  engine::ClipPlayer& clips() const { return object().getOrAdd<engine::ClipPlayer>(); }
  // The legend light is the fallback for any grade other than NORMAL and ADVANCED.
  void showLight() {
    const Part* light = &legend_;
    if (best_->rare == Define::IMPRINT_GRADE::NORMAL) light = &normal_;
    if (best_->rare == Define::IMPRINT_GRADE::ADVANCED) light = &rare_;
    (*light)->setActive(true);
  }

  // The first tap only ends the animation, and shows the result.
  void OnClick_Back() {
    if (result_->active())
      OnButton_btn_confirm();
    else
      EndDirection();
  }

  // Only the last crack goes on to the result. With three cracks, indexes 0 and 1 return after the
  // tap clip and wait for another tap, while index 2 also plays the result clip.
  engine::Routine crack(size_t index) {
    prompt_->setActive(false);
    showLight();
    for (size_t i = 0; i < cracks_.size(); ++i) cracks_[i]->setActive(i == index);
    clips().stop();
    co_await clips().run("imprint_gacha_tap");
    if (index + 1 < cracks_.size()) co_return;
    co_await clips().run("imprint_gacha_result");
    // The handle is emptied first because EndDirection() ends whatever breaking_ holds, which here
    // would be this very routine.
    breaking_ = {};
    EndDirection();
  }

  // May come in the middle of a crack, so the running routine is ended first. Otherwise it would
  // go on playing its clips over the result page.
  void EndDirection() {
    breaking_.end();
    items::hide(stone_, prompt_, skip_);
    result_->setActive(true);
    showLight();
    clips().play("imprint_gacha_shown");
    result_->getOrAdd<Material>().icon.show(best_);
    name_->setText(text::of(best_->name.view()));
    description_->setText(text::of(best_->desc.view()));
    // Only a single stack can be sold from here. Several stacks are offered for sale in the list
    // that the confirm button opens.
    sell_->setActive(newImprints_.size() == 1);
    price_->setText(std::to_string(imprint::saleValue(newImprints_)));
    money_->setPath(kindOf(best_).assistanceIcon());
  }

  // A declined question or a refused sale leaves the result page as it is. After a sale the popup
  // closes without passing through OnButton_btn_confirm().
  engine::Routine OnClick_Sell() {
    if (!co_await confirm(text::of(kindOf(best_).saleQuestion))) co_return;
    const auto sent = NetworkProcess::Send_P_CG_IMPRINT_MATERIAL_SELL(newImprints_);
    if (!co_await reply<P_GC_IMPRINT_MATERIAL_SELL>(sent)) co_return;
    PopupManager::ShowToastID("s_complete_imprint_sell");
    OnButton_btn_close();
  }

  void OnButton_btn_confirm() {
    OnButton_btn_close();
    if (newImprints_.size() > 1)
      PopupManager::ShowPopupEx({.popupType = PopupType::IMPRINT_GACHA_RESULT_SELL, .arg = newImprints_});
  }

  // Both the confirm button and a finished sale leave through here, so the advert check follows
  // either. The early Close() in OnInitialized() goes past it.
  void OnButton_btn_close() {
    Close();
    spotAds().CheckSpotAds(SpotAdsCtrl::GACHA_SHOP, 1);
  }

  // A component of its own on the result page, so that the icon is bound from that object and not
  // from the popup's root.
  struct Material : engine::Component {
    ImprintIcon icon{this};
  };

  Part stone_{this, "imprint_position"}, cardLook_{this, "imprint_position/imprint_skill"},
      goodsLook_{this, "imprint_position/imprint_goods"}, prompt_{this, "eff_run_draw"},
      skip_{this, "btn_skip"};
  Part normal_{this, "light/eff_skill_nomal"}, rare_{this, "light/eff_skill_rare"},
      legend_{this, "light/eff_skill_legend"}, result_{this, "result_ui"},
      sell_{this, "result_ui/btn/btn_sell"};
  BoundList<engine::Object> cracks_{this, "imprint_position/crack_{1..3}"};
  Bound<widget::Label> name_{this, "result_ui/back/name"}, description_{this, "result_ui/back/desc"},
      price_{this, "result_ui/btn/btn_sell/upgrade/lblPrice"};
  Bound<widget::Texture> money_{this, "result_ui/btn/btn_sell/upgrade/ico_flour"};

  Stacks newImprints_;
  const IMPRINT_MATERIAL_INFO* best_ = nullptr;
  // Taps used so far, and also the index of the next crack.
  size_t clickCount_ = 0;
  engine::RoutineHandle breaking_;
};

// Lists the stacks of a draw. Outside selling mode a tap opens the item's information; in selling
// mode it toggles the row, and the chosen rows make up the sale.
class POPUP_imprint_gacha_result_sell : public PopupWith<Stacks> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    sale_.bind({.beginSelling = [this] { setSelling(true); },
                .endSelling = [this] { setSelling(false); },
                .sell = [this] { start(OnClick_Sell()); },
                .keep = [this] { Close(); }});
    // The selection drives the frames and the price through this hook, so code that changes the
    // selection does not repaint by itself.
    selectedImprints_.changed = [this] { Refresh_Price(); };
    for (const Stack& stack : arg()) {
      auto& row = sale_.add<ITEM_imprint_list>();
      row.Initialize(stack, [this](ITEM_imprint_list& tapped) { return OnClick_ImprintMaterial(tapped); });
      imprints_.emplace_back(&row);
    }
  }

 private:
  using Row = engine::Ref<ITEM_imprint_list>;

  // The choice is dropped on entering and on leaving, so no selection outlives a change of mode.
  void setSelling(bool isSelling) {
    sale_.setSelling(isSelling);
    selectedImprints_.clear();
  }

  // The first stack speaks for the whole list, for the icon as well as the sale question.
  const imprint::Kind& kind() {
    return kindOf(arg().empty() ? nullptr : imprintMaterial(arg()[0].iteminfo_ID));
  }

  Stacks chosen() const {
    Stacks stacks;
    for (const Row& row : selectedImprints_.items()) stacks.push_back(row->_userItemOther());
    return stacks;
  }

  bool OnClick_ImprintMaterial(ITEM_imprint_list& row) {
    if (sale_.isSelling()) {
      selectedImprints_.toggle(&row);
    } else {
      REWARD_ITEM_INFO item;
      item.reward_ItemType = row._userItemOther().itemtype;
      item.reward_iteminfoID = row._userItemOther().iteminfo_ID;
      util::OnPackageOrItemGetInfo(item);
    }
    return selectedImprints_.contains(&row);
  }

  void Refresh_Price() {
    for (const Row& row : imprints_) row->SetActive_SelectFrame(selectedImprints_.contains(row));
    sale_.showPrice(kind().assistanceIcon(), std::to_string(imprint::saleValue(chosen())));
  }

  engine::Routine OnClick_Sell() {
    if (selectedImprints_.empty()) co_return PopupManager::ShowToastID("select_goods_imprint");
    if (!co_await confirm(text::of(kind().saleQuestion))) co_return;
    const auto sent = NetworkProcess::Send_P_CG_IMPRINT_MATERIAL_SELL(chosen());
    const auto sold = co_await reply<P_GC_IMPRINT_MATERIAL_SELL>(sent);
    if (!sold) co_return;
    // A request may carry only part of the choice, so only rows whose seq is in the reply go, and
    // the rest stay selected. The loop runs over a copy because remove() changes the picker's own
    // list.
    for (const Row& row : std::vector(selectedImprints_.items())) {
      if (std::ranges::count(sold->seq, row->_userItemOther().seq) == 0) continue;
      // The row leaves both lists before its object is removed, so that Refresh_Price() does not
      // walk a row that is gone.
      std::erase(imprints_, row);
      selectedImprints_.remove(row);
      sale_.remove(row->object());
    }
    PopupManager::ShowToastID("s_complete_imprint_sell");
    if (imprints_.empty()) Close();
  }

  PrizeSale sale_{this};
  std::vector<Row> imprints_;
  Picker<Row> selectedImprints_{SIZE_MAX};
};

const Popup<POPUP_imprint_gacha_result> stone{"POPUP_imprint_gacha_result"};
const Popup<POPUP_imprint_gacha_result_sell> list{"POPUP_imprint_gacha_result_sell"};

}  // namespace
