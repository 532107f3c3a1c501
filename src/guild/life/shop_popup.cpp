// The guild's shop: buffs for some matches, and items that come by mail. Both are paid with guild coins.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "guild/guild_texts.h"
#include "guild/shared/guild_news.h"
#include "guild/shared/guild_requests.h"
#include "guild/shared/held_buffs.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/inventory.h"
#include "items/purchase_dialogs.h"
#include "net/messages/guild_shop.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// A reference and not a copy, so the sorting in Refresh and the check for a free place in buy both
// read the list as it is at that moment.
const auto& heldBuffs() { return global().EquipInfo.userGuildShop; }

std::string coinIcon() {
  return StringManager::GetTextureNameFromItemType(Define::ITEM_TYPE::ITEM_TYPE_CRAFT,
                                                   Define::GUILD_COIN_ITEMINFO_ID);
}

// A product of the shop: one of the two members is set.
struct GuildProduct {
  // Both point at entries of the shop tables and own nothing, so copying a product is cheap and
  // the copy stays valid as long as the tables do.
  const GUILD_SHOP_INFO_BUFF* buff = nullptr;
  const GUILD_SHOP_INFO_NORMAL* normal = nullptr;

  // normal is read without a check when buff is null, here and in price and name, so a product
  // with neither set must not be made.
  int32_t id() const { return buff ? buff->id : normal->id; }
  // A buff's price is asked from the guild manager at each call and can change while the popup is
  // open; an item's price is the fixed value of its table entry.
  int64_t price() const { return buff ? guild().GetGuildShopPrice(*buff) : normal->useItemValue; }
  std::string question() const {
    return util::withPrice(text::of("guildshop_buy_answer", name()), Define::ITEM_TYPE::ITEM_TYPE_CRAFT,
                           price(), Define::GUILD_COIN_ITEMINFO_ID);
  }
  std::string name() const {
    return buff ? text::of(buff->nameStringIndex.view())
                : strings().GetItemCountString(normal->rewardItem, false);
  }
};

// Also true for a buff whose uses are spent: it stays at the top of the list, to be bought again.
bool IsEquipped(int32_t productID) {
  return std::ranges::count(heldBuffs(), productID, &USER_GUILD_SHOP::productID) > 0;
}

class ITEM_guild_shop_list : public ListRow<GuildProduct> {
 public:
  void Show(const GuildProduct& product) override;

 private:
  void SetUI_Buff(const GUILD_SHOP_INFO_BUFF& buff);
  void SetUI_Normal(const GUILD_SHOP_INFO_NORMAL& normal);

  Part goBtnApply_{this, "btn_apply"}, goBtnPurchase_Buff_{this, "btn_purchase_buff"},
      goBtnPurchase_Normal_{this, "btn_purchase_normal"}, goLimit_{this, "limit"},
      alltypeIcon_{this, "PI_ICON"};
  Label mlUseCount_apply_{this, "btn_apply/label_count"}, mlUseCount_purchase_Buff_{this, "label_count"},
      lblItemPrice_Buff_{this, "btn_purchase_buff/lblPrice"},
      lblItemPrice_Normal_{this, "btn_purchase_normal/lblPrice"}, lblItemName_{this, "name"},
      lblDesc_{this, "desc"};
  Bound<widget::Texture> guildCoinTexture_Buff_{this, "btn_purchase_buff/ico"},
      guildCoinTexture_Normal_{this, "btn_purchase_normal/ico"}, itemTexture_{this, "img"};
  Countdown lblRemainTime_{this, "limit/label_1"};
};
const TemplateClass<ITEM_guild_shop_list> row{"ITEM_guild_shop_list", "ITEM_GUILD_SHOP_LIST"};

class POPUP_guild_popup_shop : public POPUP_Base {
 public:
  void OnInitialized() override;
  void Refresh();
  engine::Routine buy(GuildProduct product);

 private:
  void showBuffs(bool isShown);

  Rows<ITEM_guild_shop_list> buffs_{this, "ScrollView_buff", "Prefab/GUI/Guild/ITEM_GUILD_SHOP_LIST"},
      normals_{this, "ScrollView_normal", "Prefab/GUI/Guild/ITEM_GUILD_SHOP_LIST"};
  Part buffList_{this, "ScrollView_buff"}, normalList_{this, "ScrollView_normal"};
  // Each strip of tabs has the button that leads to the other list.
  Part goNormalTab_{this, "tab_01"}, goBuffTab_{this, "tab_02"},
      goBtnBuffItemTab_{this, "tab_01/btn_tab_Special_off"},
      goBtnNormalItemTab_{this, "tab_02/btn_tab_item_off"};
  Part goHelp_{this, "btn_info/detail"}, closeHelp_{this, "btn_info/detail/TouchClose/BC"};
  Bound<widget::Button> help_{this, "btn_info"};
  Label coins_{this, "coin/label"};
  Bound<widget::Texture> coinIcon_{this, "coin/ico"};
};
const Popup<POPUP_guild_popup_shop> popup{"POPUP_guild_popup_shop"};

// --- a product

void ITEM_guild_shop_list::Show(const GuildProduct& product) {
  // The row may have shown an item with an end time before. Its countdown has to stop first, or it
  // would run on under the new product and refresh the shop when it ends.
  lblRemainTime_.stop();
  lblItemName_->setText(product.name());
  const bool isBuff = product.buff != nullptr;
  lblDesc_->object().setActive(isBuff);
  itemTexture_->object().setActive(isBuff);
  mlUseCount_purchase_Buff_->object().setActive(isBuff);
  alltypeIcon_->setActive(!isBuff);
  goBtnPurchase_Normal_->setActive(!isBuff);
  // All three start hidden. SetUI_Buff then turns on one of the two buttons, and SetUI_Normal
  // turns on the limit only for an item that has an end.
  items::hide(goBtnApply_, goBtnPurchase_Buff_, goLimit_);
  if (isBuff)
    SetUI_Buff(*product.buff);
  else
    SetUI_Normal(*product.normal);
  // Both buttons share one handler, since buy tells buffs and items apart by the product. The
  // handler reads item() when tapped and does nothing if no shop popup hosts the row.
  for (const Part* button : {&goBtnPurchase_Buff_, &goBtnPurchase_Normal_})
    items::onTap(**button, *this, [this] {
      if (auto* shop = items::hostOf<POPUP_guild_popup_shop>(*this)) shop->start(shop->buy(item()), "buy");
    });
}

void ITEM_guild_shop_list::SetUI_Buff(const GUILD_SHOP_INFO_BUFF& buff) {
  // Uses the product's price and not the table entry, so the row shows the same amount that buy
  // compares with the coins and puts in its question.
  lblItemPrice_Buff_->setText(text::format("{0}", item().price()));
  lblDesc_->setText(GetGuildBuffDesc(buff));
  itemTexture_->setPath(
      StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, buff.displayResource.view()));
  guildCoinTexture_Buff_->setPath(coinIcon());
  // Null means the buff can be bought: the purchase button appears with the uses a purchase gives.
  // Otherwise the apply button takes its place and shows the uses left.
  const USER_GUILD_SHOP* held = heldGuildBuff(buff.id);
  goBtnApply_->setActive(held);
  goBtnPurchase_Buff_->setActive(!held);
  // Show has turned this label on for every buff, so it has to be turned off again for one that is
  // held.
  mlUseCount_purchase_Buff_->object().setActive(!held);
  if (held) mlUseCount_apply_->setText(text::of("guildshop_uses_left", held->count));
  mlUseCount_purchase_Buff_->setText(text::of("guildshop_uses", buff.useCount));
}

void ITEM_guild_shop_list::SetUI_Normal(const GUILD_SHOP_INFO_NORMAL& normal) {
  lblItemPrice_Normal_->setText(text::format("{0}", normal.useItemValue));
  ITEM_alltype_icon::at(*alltypeIcon_).Initialize(normal.rewardItem);
  guildCoinTexture_Normal_->setPath(coinIcon());
  // "-1" stands for no end. The limit then stays hidden, as Show left it, and no countdown starts.
  if (normal.end_time.view() == "-1") return;
  goLimit_->setActive(true);
  // When the time is up the whole shop is refreshed, not just this row; Refresh then leaves the
  // item out, because its end no longer lies after the present.
  lblRemainTime_.until(
      TimeManager::ToUTCTime(normal.end_time.view()),
      [](int64_t left) { return strings().TimeToStr(left, true); },
      [this] {
        if (auto* shop = items::hostOf<POPUP_guild_popup_shop>(*this)) shop->Refresh();
      });
}

// --- the shop

void POPUP_guild_popup_shop::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] {
    // Going back with the help open closes only the help; the next time closes the shop.
    if (goHelp_->active()) return goHelp_->setActive(false);
    Close();
  });
  const auto toggleHelp = [this] { goHelp_->setActive(!goHelp_->active()); };
  help_->clicked.set(toggleHelp, this);
  items::onTap(*closeHelp_, *this, toggleHelp);
  coinIcon_->setPath(coinIcon());
  // These two replies redraw the lists and the coins wherever the request came from, which is why
  // buy does not refresh anything itself.
  on<P_GC_DONATE_GUILD_SHOP>(*this, [this](const auto&) { Refresh(); });
  on<P_GC_BUY_GUILD_SHOP>(*this, [this](const auto&) { Refresh(); });
  listen(guildChanged(), [this] { Refresh(); });  // its look gives discounts
  items::onTap(*goBtnBuffItemTab_, *this, [this] { showBuffs(true); });
  items::onTap(*goBtnNormalItemTab_, *this, [this] { showBuffs(false); });
  // Also fills the popup for the first time, since showBuffs ends with Refresh.
  showBuffs(true);
}

// Each strip of tabs goes with its own list: goBuffTab_ is on with the buffs and carries the
// button to the items, and goNormalTab_ the reverse.
void POPUP_guild_popup_shop::showBuffs(bool isShown) {
  buffList_->setActive(isShown);
  goBuffTab_->setActive(isShown);
  normalList_->setActive(!isShown);
  goNormalTab_->setActive(!isShown);
  Refresh();
}

// Rebuilds both lists, including the hidden one, and the coin count from current data. It keeps no
// state of its own, so replies, guild changes, tabs and countdowns can call it in any order.
void POPUP_guild_popup_shop::Refresh() {
  std::vector<GuildProduct> buffs, normals;
  for (const GUILD_SHOP_INFO_BUFF& row : tables()._guildShopInfoBuffList) buffs.push_back({.buff = &row});
  std::ranges::stable_sort(buffs, {}, [](const GuildProduct& one) {
    // false sorts before true, so held buffs come first: a held one with displayOrder 5 stands
    // above an unheld one with 1. Equal orders keep the order of the table, as the sort is stable.
    return std::pair(!IsEquipped(one.buff->id), one.buff->displayOrder);
  });
  // Read once, so that every item is judged by the same moment.
  const int64_t now = ::now();
  for (const GUILD_SHOP_INFO_NORMAL& row : tables()._guildShopInfoNormalList) {
    const std::string_view start = row.start_time.view(), end = row.end_time.view();
    // "-1" leaves that side open. The start belongs to the period and the end does not: from 100
    // to 200, an item is listed at 100 and gone at 200.
    if ((start == "-1" || TimeManager::ToUTCTime(start) <= now) &&
        (end == "-1" || TimeManager::ToUTCTime(end) > now))
      normals.push_back({.normal = &row});
  }
  std::ranges::stable_sort(normals, {}, [](const GuildProduct& one) { return one.normal->displayOrder; });
  buffs_.update(std::move(buffs));
  normals_.update(std::move(normals));
  coins_->setText(StringManager::GetStringThousandMarking(inventory().GetGuildCoinCount()));
}

// Checks coins and places, asks the player, then sends the request and waits for its reply.
// product is taken by value because the coroutine can outlast the row that was tapped, whose list
// may be rebuilt meanwhile.
engine::Routine POPUP_guild_popup_shop::buy(GuildProduct product) {
  using ShopType = Define::GUILD_SHOP_TYPE;
  // Having exactly the price is enough: 50 coins buy a product for 50.
  if (inventory().GetGuildCoinCount() < product.price()) {
    PopupManager::ShowToastID("toast_non_guildshopcoin");
    co_return;
  }
  // One entry with no uses left is a free place: counts of 3 and 0 leave room, 3 and 1 do not. An
  // empty list counts as full too, since all_of is true for it.
  const bool isFull =
      std::ranges::all_of(heldBuffs(), [](const USER_GUILD_SHOP& one) { return one.count > 0; });
  // Only buffs take up a place; an item can be bought while all places are in use.
  if (product.buff && isFull) {
    PopupManager::ShowToastID("guildshop_buff_max");
    co_return;
  }
  // Declining ends the routine before anything is sent. The question holds its own copy of the
  // product.
  if (!co_await confirmPrice([product] { return product.question(); })) co_return;
  // The coin seq and the guild level are read after the player has confirmed, so they are those of
  // the moment of sending. The shop type says which of the two kinds the id belongs to.
  co_await reply<P_GC_BUY_GUILD_SHOP>(NetworkProcess::Send_CG_BUY_GUILD_SHOP(
      inventory().GetGuildCoinSeq(), product.id(), guild().GetGuildLevel(),
      product.buff ? ShopType::GUILD_SHOP_BUFF : ShopType::GUILD_SHOP_NORMAL));
}

}  // namespace
