// Selling enchant materials: those that are tapped at the right are gathered at the left. All of one sale are
// paid with the same kind of reward.
#include "collection/cards/enchant_materials.h"
#include "collection/cards/gui_skill.h"
#include "collection/cards/upgrade_requests.h"
#include "collection/shared/price_button.h"
#include "collection/shared/sale.h"
#include "core/saved.h"
#include "data/records/define.h"
#include "data/tables/currencies.h"
#include "items/owned/mailbox.h"
#include "items/wallet_checks.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// The order of the values counts: those below `TimeDown` sort by kind, and the numbers are saved
// on the device, so moving one would change what a saved choice means.
enum ESort { TypeDown, TypeUp, TimeDown, TimeUp };
const DeviceSaved<int32_t> kindOrder{"_savedESortType", TypeDown}, timeOrder{"_savedESortTime", TimeDown};
// Without a saved choice the order by kind is in force, in its own saved direction.
Saved<int32_t> orderInForce() { return DeviceSaved<int32_t>("_savedESortMain", kindOrder); }

const REWARD_ITEM_INFO& rewardOf(const MaterialInfo& material) { return material.row->rewardItemInfo; }

bool IsItemType_Wallet(int32_t itemType) {
  return currencyOf(itemType) || itemType == ITEM_TYPE_DUST || itemType == ITEM_TYPE_SKILLMIX_MILEAGE_POINT;
}

class GUISkillEnchantMaterialSellIventory : public SkillPanel {
 public:
  MaterialShelf shelf{this};

  void Initialize() override {
    // A tap flips the direction of its key even if the other key was in force. With the kind at
    // `TypeDown` and the list sorted by time, a tap on kind gives `TypeUp` at once.
    shelf.bind([this](MaterialShelf::Key key) {
      if (key == MaterialShelf::byKind)
        kindOrder.set(kindOrder == TypeUp ? TypeDown : TypeUp);
      else
        timeOrder.set(timeOrder == TimeUp ? TimeDown : TimeUp);
      orderInForce().set(key == MaterialShelf::byKind ? kindOrder : timeOrder);
      returned_.clear();
      Update_Sort();
    });
  }
  void Show() override {
    SkillPanel::Show();
    shelf.slideIn();
    Refresh();
  }

  void Refresh() {
    returned_.clear();
    shelf.set(sellable({}));
    Update_Sort();
  }
  void leaveOut(const std::vector<MaterialInfo>& basket) { shelf.rows.update(sellable(basket)); }
  // What comes back from the basket stands first in the list, where the player sees it, until the list is
  // sorted anew.
  void takeBack(const MaterialInfo& material, const std::vector<MaterialInfo>& basket) {
    // An empty basket no longer ties the list to one reward, so everything sellable comes back.
    if (basket.empty()) return Refresh();
    // Removed first so that a number stands in the list only once: taking back 8 when it holds 5
    // and 8 gives 8, 5.
    std::erase(returned_, material.seq());
    returned_.insert(returned_.begin(), material.seq());
    leaveOut(basket);
    Update_Sort();
  }

 private:
  // With an empty basket all that has a price is listed. Otherwise only what pays the same reward
  // as the first material in the basket, without those already in it.
  static std::vector<MaterialInfo> sellable(const std::vector<MaterialInfo>& basket) {
    auto listed = MaterialInfo::owned();
    std::erase_if(listed, [](const MaterialInfo& one) {
      // Ink is listed even without a reward type.
      const bool hasPrice = one.row->type == MaterialInfo::ink || rewardOf(one).reward_ItemType != -1;
      return one.isExpired() || one.row->id < 1 || !hasPrice;
    });
    if (basket.empty()) return listed;
    const REWARD_ITEM_INFO& wanted = rewardOf(basket[0]);
    std::erase_if(listed, [&](const MaterialInfo& one) {
      const REWARD_ITEM_INFO& reward = rewardOf(one);
      return reward.reward_ItemType != wanted.reward_ItemType ||
             reward.reward_iteminfoID != wanted.reward_iteminfoID || std::ranges::count(basket, one) > 0;
    });
    return listed;
  }

  void Update_Sort() {
    const int32_t order = orderInForce();
    shelf.showOrder(order < TimeDown ? MaterialShelf::byKind : MaterialShelf::byTime, kindOrder == TypeUp,
                    timeOrder != TimeDown);
    const auto rank = [this, order](const MaterialInfo& one) -> std::array<int64_t, 3> {
      // With `returned_` holding 8 and 5, they get the places 0 and 1, and all others share 2, so
      // the chosen order decides among those.
      const int64_t place = std::ranges::find(returned_, one.seq()) - returned_.begin();
      // The sign turns only the middle value. End times 100 and 200 stand in this order for
      // `TimeDown`, and as -200 and -100 the later one leads for `TimeUp`. Ties are settled by the
      // last value, which always rises.
      const int64_t way = order == TypeUp || order == TimeUp ? -1 : 1;
      // A saved number outside the enum leaves only the place to sort by.
      if (order < TypeDown || order > TimeUp) return {place};
      if (order < TimeDown) return {place, way * one.row->group, one.row->needGoldValue};
      return {place, way * one.item.limittime, one.row->id};
    };
    shelf.rows.sort([rank](const MaterialInfo& a, const MaterialInfo& b) { return rank(a) < rank(b); });
  }

  std::vector<int64_t> returned_;  // materials that were taken back from the basket, the latest first
};

// `userItemOthers_` decides what is in the basket; the rows, the price and the list at the right
// are brought into line after each change.
class GUISkillMaterialSell : public SkillPanel {
 public:
  void Initialize() override {
    goBtnSell_.onTap([this] { start(OnButton_btn_Sell()); });
    rows_.tapped = [this](const MaterialInfo& material) {
      // Must leave the basket before `takeBack`, which keeps out of the list whatever is still in
      // the basket.
      std::erase(userItemOthers_, material);
      RefreshSellValue();
      stock().takeBack(material, userItemOthers_);
    };
    stock().shelf.rows.tapped = [this](const MaterialInfo& material) {
      userItemOthers_.push_back(material);
      changed();
      // `changed` has already given the rows the new material, so the last index is the one just
      // added.
      rows_.scrollTo(rows_.size() - 1, UIGridReuse::BOTTOM);
    };
  }
  void Show() override {
    SkillPanel::Show();
    isSelling_ = false;
    userItemOthers_.clear();
    RefreshSellValue();
  }

  void update() override {
    // Once something on the shelf has expired, the whole basket is emptied and the list made anew,
    // but not while a sale awaits its replies.
    if (isSelling_ || !stock().shelf.hasExpired()) return;
    userItemOthers_.clear();
    RefreshSellValue();
    stock().Refresh();
  }

 private:
  GUISkillEnchantMaterialSellIventory& stock() {
    return screen().panel<GUISkillEnchantMaterialSellIventory>();
  }
  void changed() {
    RefreshSellValue();
    stock().leaveOut(userItemOthers_);
  }

  int64_t GetSellValue() const {
    int64_t sum = 0;
    for (const MaterialInfo& material : userItemOthers_) sum += rewardOf(material).reward_iteminfo_value;
    return sum;
  }

  void RefreshSellValue() {
    rows_.update(userItemOthers_);
    goBtnSell_.dim(userItemOthers_.empty());
    // An empty basket, or a first material without a valid reward type, shows 0 gold.
    if (userItemOthers_.empty() || rewardOf(userItemOthers_[0]).reward_ItemType < 1)
      return goBtnSell_.show(ITEM_TYPE_GOLD, 0);
    const REWARD_ITEM_INFO& reward = rewardOf(userItemOthers_[0]);
    goBtnSell_.show(reward.reward_ItemType, GetSellValue(), reward.reward_iteminfoID);
  }

  // Sells the basket batch by batch, waiting for each reply before sending the next. What was sold
  // before a failure still counts and is reported at the end.
  engine::Routine OnButton_btn_Sell() {
    if (userItemOthers_.empty()) co_return PopupManager::ShowToastID("non_select_sk_material");
    // Copied now, because the sale takes materials out of the basket and the message at the end
    // still needs the reward.
    const REWARD_ITEM_INFO reward = rewardOf(userItemOthers_[0]);
    // Whether the reward can be received is checked first, so the player isn't asked in vain.
    if (!util::CanReceiveItem(reward.reward_ItemType, GetSellValue()) ||
        !co_await screen().confirm(text::of("pop_sk_mat_resell_desc")))
      co_return;
    int64_t proceeds = 0;
    bool hasSold = false;
    // Set only after the confirmation. Until then `update` can still empty the basket, in which
    // case the loop is skipped and nothing is sent.
    isSelling_ = true;
    while (!userItemOthers_.empty()) {
      const auto batch = collection::nextBatch(userItemOthers_, &MaterialInfo::seq);
      const auto sold = co_await reply<P_GC_SELL_SKILL_ENCHANT_MATERIAL>(
          NetworkProcess::Send_CG_SELL_SKILL_ENCHANT_MATERIAL(batch));
      if (!sold) break;
      // The proceeds are what the basket loses: a value of 500 before the reply and 200 after it
      // adds 300.
      const int64_t before = GetSellValue();
      if (!collection::dropSold(userItemOthers_, sold->userItemSeqs, &MaterialInfo::seq)) {
        // Silent if an earlier batch went through, since the result of that one is shown below.
        if (!hasSold) PopupManager::ShowToastID("enchant_material_sale_failed");
        break;
      }
      proceeds += before - GetSellValue();
      hasSold = true;
    }
    // Reached on every way out of the loop, so that `update` watches for expired materials again.
    isSelling_ = false;
    if (!hasSold) co_return;
    NetworkProcess::Send_CG_USER_MAIL_LIST();
    if (IsItemType_Wallet(reward.reward_ItemType))
      PopupManager::ShowToastResellResult(proceeds, reward.reward_ItemType, reward.reward_iteminfoID);
    else
      PopupManager::ShowToastByStringManager("sk_mat_resell_alert_2", PopupManager::TOAST::CHARACTER_RESELL);
    // The list is first rebuilt in full, then `changed` takes out what a broken-off sale has left
    // in the basket. The other way round, those materials would be listed on both sides.
    stock().Refresh();
    changed();
  }

  Rows<EnchantMaterialInfo> rows_{this, "ScrollView", EnchantMaterialInfo::templatePath, "Label_Empty"};
  PriceButton goBtnSell_{this, "btn_sell"};
  std::vector<MaterialInfo> userItemOthers_;
  // During a sale `update` does not empty the basket: what a reply has paid is the value that the basket has
  // lost by it.
  bool isSelling_ = false;
};

const SkillPanelAt<GUISkillEnchantMaterialSellIventory> list{
    "GUISkillEnchantMaterialSellIventory",
    {"Prefab/GUI/Skill/SKILL_UI_ENCHANT_MATERIAL_SELL_INVENTORY",
     "Anchor/pivot_enchant_inventory",
     {SKILL_STATE::MATERIAL_SELL}}};
const SkillPanelAt<GUISkillMaterialSell> basket{
    "GUISkillMaterialSell",
    {"Prefab/GUI/Skill/SKILL_UI_MATERIAL_SELL", "Anchor/Left/pivot_skill_mix", {SKILL_STATE::MATERIAL_SELL}}};

}  // namespace
