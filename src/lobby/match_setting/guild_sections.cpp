// What a guild gives its members for a match: items for its coins, and the blessings of its emblems.
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "engine/until.h"
#include "guild/guild_texts.h"
#include "guild/shared/held_buffs.h"
#include "items/icons/item_parts.h"
#include "items/mall_price.h"
#include "items/owned/inventory.h"
#include "lobby/match_setting/kept_choice.h"
#include "lobby/match_setting/setting_sections.h"
#include "match/entry/match_making.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/kit.h"
#include "ui/news.h"
#include "ui/popup_base.h"
#include "ui/wait_lock.h"
#include "widgets/texture.h"

namespace {

using items::Part;
using Label = Bound<widget::Label>;

// --- items

constexpr size_t slotCount = 5;
const KeptChoice choices{"USE_GUILD_ITEM_", false};

const GUILD_SHOP_INFO_BUFF* itemAt(size_t slot) { return tables()._guildShopInfoBuffList.at(slot); }

int64_t priceOf(const GUILD_SHOP_INFO_BUFF* item) {
  return item && !heldGuildBuff(item->id) ? guild().GetGuildShopPrice(*item) : 0;
}

struct GuildShopItem : engine::Component {
  void SetInfo(const GUILD_SHOP_INFO_BUFF& item, bool isSelect) {
    const USER_GUILD_SHOP* stock = heldGuildBuff(item.id);
    _textureIcon->setPath(StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::SHOP, item.displayResource));
    _goSelect->setActive(isSelect);
    _goPrice->setActive(!stock);
    _goCount->setActive(stock);
    _lblPrice->setText(text::format("{0:N0}", guild().GetGuildShopPrice(item)));
    if (stock) count_->setText(text::format("x{0}", stock->count));
  }

  Part _goPrice{this, "price"}, _goCount{this, "count"}, _goSelect{this, "select"},
      _goSelectArrow{this, "ico_arrow"};
  Bound<widget::Texture> _textureIcon{this, "Texture"};
  Label _lblPrice{this, "price/Label"}, count_{this, "count/Label"};
};

class GuildItemSection : public SettingSection {
 public:
  void Initialize() override;
  void Refresh(const MatchChoice&) override;
  bool closeDrawer() override;
  engine::Task<bool> isStillAsShown() override;
  bool ProcessCanStart() override;
  void Register() override;

 private:
  GuildShopItem& slot(size_t index) const { return guildShopItem_[index]->getOrAdd<GuildShopItem>(); }
  engine::Routine ToggleGuildInfo(bool show);
  void choose();
  void OnButton_btn_guildItem(size_t index);
  void SetPrice_GuildCoin();
  void showPrice(widget::Label& label) const;

  Part goGuildShop_{this, "guild_item"}, open_{this, "guild_item/btn_open"}, backdrop_{this, "bg_black"},
      items_{this, "guild_item/item"};
  BoundList<engine::Object> guildShopItem_{this, "guild_item/item/item{1..5}"};
  Label lblDesc_GuildItem_{this, "guild_item/item/lb_desc"},
      lblTotalPrice_GuildCoin_{this, "guild_item/item/total/lb_price"};
  Picker<size_t> chosen_{slotCount};
  std::array<int64_t, slotCount> prices_{};  // as shown
  int64_t totalPrice_GuildCoin_ = 0;
  bool isShowGuild_ = false;
};
const SectionAt<GuildItemSection> itemSection{SectionOrder::guildItems, "AnchorLeft/popup_guild_map"};

void GuildItemSection::Initialize() {
  chosen_.whyNot = [](size_t index) {
    if (!itemAt(index)) return Refusal::silent();
    // Without these two records the match would begin without the items.
    return guild()._ownerGuildInfo && guild()._ownerInfo ? guild().whyNoActivity()
                                                         : Refusal::toast("NONE_GUILD");
  };
  chosen_.changed = [this] { SetPrice_GuildCoin(); };
  items::onTap(*open_, *this, [this] { start(ToggleGuildInfo(!isShowGuild_)); });
  items::onTap(*backdrop_, *this, [this] { start(ToggleGuildInfo(false)); });
  for (size_t i = 0; i < slotCount; ++i)
    items::onTap(*guildShopItem_[i], *this, [this, i] { OnButton_btn_guildItem(i); });
}

void GuildItemSection::Refresh(const MatchChoice&) {
  lblDesc_GuildItem_->setText("");
  goGuildShop_->setActive(GuildManager::IsGuildJoin());
  choose();
}

void GuildItemSection::choose() {
  std::vector<size_t> wanted;
  for (size_t i = 0; i < slotCount; ++i)
    if (GuildManager::IsGuildJoin() && choices.holds(i, priceOf(itemAt(i)))) wanted.push_back(i);
  chosen_.clear();
  chosen_.fill(wanted);
}

bool GuildItemSection::closeDrawer() {
  if (!isShowGuild_) return false;
  start(ToggleGuildInfo(false));
  return true;
}

engine::Routine GuildItemSection::ToggleGuildInfo(bool show) {
  if (show && drawerOpens) drawerOpens();
  isShowGuild_ = show;
  backdrop_->setActive(show);
  items_->setActive(true);
  co_await playHeld(goGuildShop_, show ? "instance_guild_item_open" : "instance_guild_item_close");
  items_->setActive(show);
}

void GuildItemSection::OnButton_btn_guildItem(size_t index) {
  const bool isChanged = chosen_.toggle(index);
  for (size_t i = 0; i < slotCount; ++i) slot(i)._goSelectArrow->setActive(isChanged && i == index);
  if (!isChanged) return;
  choices.choose(index, chosen_.contains(index), prices_[index]);
  lblDesc_GuildItem_->setText(GetGuildBuffDesc(*itemAt(index)));
}

void GuildItemSection::SetPrice_GuildCoin() {
  totalPrice_GuildCoin_ = 0;
  for (size_t i = 0; i < slotCount; ++i) {
    const GUILD_SHOP_INFO_BUFF* item = itemAt(i);
    guildShopItem_[i]->setActive(item);
    if (!item) continue;
    slot(i).SetInfo(*item, chosen_.contains(i));
    prices_[i] = priceOf(item);
    if (chosen_.contains(i)) totalPrice_GuildCoin_ += prices_[i];
  }
  showPrice(*lblTotalPrice_GuildCoin_);
  // The drawer may stay closed, so it stands beside the gold as well.
  const auto popup = object().inParents<POPUP_Base>();
  const auto gold = popup ? popup->object().find("START_ITEM/basic/price") : nullptr;
  if (!gold) return;
  gold->find("only_gold")->setActive(totalPrice_GuildCoin_ == 0);
  const auto both = gold->find("with_tokens");
  both->setActive(totalPrice_GuildCoin_ > 0);
  showPrice(*util::GetComponent<widget::Label>(*both, "lb_price"));
}

void GuildItemSection::showPrice(widget::Label& label) const {
  label.setText(text::format("{0:N0}", totalPrice_GuildCoin_));
  label.setColor(util::priceColor(inventory().GetGuildCoinCount() >= totalPrice_GuildCoin_));
}

// An admin may have changed the guild's look, which gives discounts. No match is missed because the guild's service
// hangs.
engine::Task<bool> GuildItemSection::isStillAsShown() {
  constexpr double patience = 3;
  for (const size_t index : chosen_.items()) choices.choose(index, true, prices_[index]);
  if (totalPrice_GuildCoin_ == 0) co_return true;
  const WaitLock lock;
  const auto told = guild().SendOwnerGuildInfo(false);
  co_await engine::until([&] { return told.done(); }, patience);
  const size_t before = chosen_.size();
  choose();
  if (chosen_.size() == before || global().IsAutoMatch()) co_return true;  // a series goes on without
  PopupManager::ShowToastID("question_changed");
  co_return false;
}

bool GuildItemSection::ProcessCanStart() {
  if (!GuildManager::IsGuildJoin() || inventory().GetGuildCoinCount() >= totalPrice_GuildCoin_) return true;
  if (global().IsAutoMatch())  // nobody may be looking, and a toast would be gone
    tellNews({.message = strings().GetString("s_guild_donate_less")});
  else
    PopupManager::ShowToastID("s_guild_donate_less");
  return false;
}

void GuildItemSection::Register() {
  using Taken = MatchMaking::GuildItem;
  auto& taken = matchMaking()._curGuildShopItemDic;
  taken.clear();
  if (!GuildManager::IsGuildJoin()) return;
  for (int32_t i = 0; i < int32_t(slotCount); ++i) {
    const GUILD_SHOP_INFO_BUFF* item = itemAt(i);
    if (!item) return;
    const USER_GUILD_SHOP* stock = heldGuildBuff(item->id);
    if (!chosen_.contains(i))
      taken[i] = {0, item->id};
    else if (item->id != -1)
      taken[i] = stock ? Taken{Taken::owned, stock->seq} : Taken{Taken::toBuy, item->id};
  }
}

// --- emblems

class GUIGuildEmblemInfo : public SettingSection {
 public:
  void Initialize() override;

 private:
  void showActive();
  static std::vector<bool> active();
  static const GUILD_EMBLEM_INFO* emblemAt(size_t slot) {
    const auto& rows = tables()._guildEmblemList;
    return slot < size_t(std::ssize(rows)) ? &rows[slot] : nullptr;
  }
  void OnClickEmblem(size_t slot);

  BoundList<engine::Object> on_{this, "item/on/icon_emblem_0{1..3}"},
      off_{this, "item/off/icon_emblem_0{1..3}"};
  Part goContent_{this, "content"};
  Label lblName_{this, "content/lb_name"}, lblDesc_{this, "content/lb_desc"};
  Countdown remain_{this, "content/lb_time"};
  std::optional<size_t> selectIndex_;
};
const SectionAt<GUIGuildEmblemInfo> emblemSection{SectionOrder::guildEmblem, "emblem"};

void GUIGuildEmblemInfo::Initialize() {
  object().setActive(GuildManager::IsGuildJoin());
  goContent_->setActive(false);
  for (size_t i = 0; i < on_.size(); ++i)
    for (const auto* icons : {&on_, &off_})
      items::onTap(*(*icons)[i], *this, [this, i] { OnClickEmblem(i); });
  showActive();
  engine::changesOf(active).listen(*this, &GUIGuildEmblemInfo::showActive);
  if (GuildManager::IsGuildJoin()) guild().SendGuildEmblem(false);  // others may have woken one
}

std::vector<bool> GUIGuildEmblemInfo::active() {
  std::vector<bool> all;
  for (const GUILD_EMBLEM_INFO& emblem : tables()._guildEmblemList)
    all.push_back(guild().IsEmblemActive(emblem.emblemID));
  return all;
}

void GUIGuildEmblemInfo::showActive() {
  std::vector<bool> shown = active();
  shown.resize(on_.size());
  for (size_t i = 0; i < on_.size(); ++i) {
    on_[i]->setActive(shown[i]);
    off_[i]->setActive(!shown[i]);
  }
}

void GUIGuildEmblemInfo::OnClickEmblem(size_t slot) {
  if (!guild()._guildEmblemInfo || guild()._guildEmblemInfo->DicEmblemInfo.empty())
    return PopupManager::ShowToastID("loading");
  selectIndex_ = selectIndex_ == slot ? std::nullopt : std::optional(slot);
  goContent_->setActive(selectIndex_.has_value());
  if (!selectIndex_) return;

  const auto* row = emblemAt(slot);
  lblName_->setText(row ? text::of(row->nameStringIndex) : "-");
  lblDesc_->setText(row ? emblemBuffText(guild().emblemBuff(row->emblemID)) : "");
  remain_.until(row ? guild().emblemEnd(row->emblemID) : 0, [](int64_t left) {
    return left > 0 ? strings().TimeToStr(left, true) : text::of("s_emblem_offstring");
  });
}

}  // namespace
