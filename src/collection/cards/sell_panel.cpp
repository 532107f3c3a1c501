// Selling cards: those that are tapped in the list gather here, all of one currency.
#include <unordered_set>

#include "collection/cards/card_requests.h"
#include "collection/cards/gui_skill.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sale.h"
#include "data/records/define.h"
#include "items/owned/inventory.h"
#include "items/wallet_checks.h"
#include "net/messages/skill_cards.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

const ITEM_BASE& rewardOf(const SkillCard& card) { return card.skillCardInfo()->sellRewardInfo; }

struct CardForSale : ListRow<cards::Card> {
  std::function<void(const cards::Card&)> takeBack;

  void Show(const cards::Card& card) override {
    auto& row = object().getOrAdd<ITEM_skillcard_simple_list>();
    row.SetInfo(card, -1);
    row.SetIconBoxcollider(false);
    row.interactable = false;
    row._clickCb = [this](auto&) { takeBack(cards::Card(item())); };
  }
};

class GUISkillSell : public SkillPanel {
 public:
  void Initialize() override {
    _goBtnSell.onTap([this] { start(OnButton_btn_Sell()); });
    rows_.decorate = [this](CardForSale& row) {
      row.takeBack = [this](const cards::Card& card) { std::erase(_lstSkillSellItem, card), changed(); };
    };
  }
  void Show() override { SkillPanel::Show(), RefreshGrid(); }
  void Hide() override { _lstSkillSellItem.clear(), chosen_.clear(), SkillPanel::Hide(); }

  bool lists(const SkillCard& card) const override {
    return !chosen_.contains(card.seq()) &&
           (_lstSkillSellItem.empty() || rewardOf(card).itemType == rewardOf(*_lstSkillSellItem[0]).itemType);
  }
  void OnListRefreshed() override {
    _goRightEmpty->setActive(screen().SkillCardListCount() == 0 && !screen()._guiSkillRight().isSearching());
  }

  void ProcessItemClick(const cards::Card& card, GUIRuvDragDropItem&) override {
    if (!lists(*card)) return;
    _lstSkillSellItem.push_back(card);
    changed();
    rows_.scrollTo(rows_.size() - 1, UIGridReuse::BOTTOM);
  }

 private:
  void changed() { RefreshGrid(), screen().Sort(false); }

  void RefreshGrid() {
    chosen_.clear();
    _sellItemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD, _sellItemValue = 0;
    for (const cards::Card& card : _lstSkillSellItem) {
      chosen_.insert(card->seq());
      _sellItemType = rewardOf(*card).itemType, _sellItemValue += rewardOf(*card).itemValue;
    }
    rows_.update(_lstSkillSellItem);
    _goBtnSell.show(_sellItemType, _sellItemValue);
    _goBtnSell.dim(_lstSkillSellItem.empty());
  }

  engine::Routine OnButton_btn_Sell() {
    if (!util::CanReceiveItem(_sellItemType, _sellItemValue)) co_return;
    if (_lstSkillSellItem.empty()) co_return PopupManager::ShowToastID("s_no_sell_skillcard");
    if (!co_await screen().confirm(text::of("s_skillcard_check_sell"))) co_return;
    inventory().ClearSkillCardResellValue();
    bool isStuck = false;
    while (!_lstSkillSellItem.empty() && !isStuck) {
      const auto batch = collection::nextBatch(_lstSkillSellItem, &SkillCard::seq);
      const auto sold = co_await reply<P_GC_SKILLCARD_SELL>(NetworkProcess::Send_CG_SKILLCARD_SELL(batch));
      if (!sold) break;
      isStuck = !collection::dropSold(_lstSkillSellItem, sold->userItemSeq, &SkillCard::seq);
      RefreshGrid();
    }
    if (const Inventory& held = inventory(); held._skillcard_sell_price > 0)
      PopupManager::ShowToastResellResult(held._skillcard_sell_price, held._skillcard_sell_type, -1);
    else if (isStuck)
      PopupManager::ShowToastID("ERROR_SKILLCARD_SELL");
    screen().RefreshSkillCard(true);
  }

  Rows<CardForSale> rows_{this, "ScrollView", ITEM_skillcard_simple_list::templatePath, "Label_Empty"};
  PriceButton _goBtnSell{this, "btn_sell"};
  items::Part _goRightEmpty{this, "skill_sell_empty"};

  cards::Cards _lstSkillSellItem;
  std::unordered_set<int64_t> chosen_;  // their serial numbers
  int32_t _sellItemType = 0;
  int64_t _sellItemValue = 0;
};

const SkillPanelAt<GUISkillSell> registered{
    "GUISkillSell", {"Prefab/GUI/Skill/SKILL_UI_SELL", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::SELL}}};

}  // namespace
