// Eight shelves that are stocked anew every day, and paid in mystic powder.
#include "net/messages/powder_mall.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "commerce/shared/mall_requests.h"
#include "commerce/shop/paid_services.h"
#include "core/tomorrow.h"
#include "data/records/card_stars.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_powder_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/cards/card_features.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/skill_info.h"
#include "items/owned/research_holdings.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "rules/dice_grades.h"
#include "session/ads_manager.h"
#include "text/character_portrait.h"
#include "text/item_face.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/kit.h"
#include "ui/parts/object_tools.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/show_only.h"
#include "ui/yes_no_dialog.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using items::Part;
using Label = Bound<widget::Label>;
using Picture = Bound<widget::Texture>;
using Dialog = POPUP_common_popup_resize_yes_no;

constexpr auto advertType = ADVERTISING_TYPE::AD_POWDER_MALL_REFRESH;

const USER_POWDER_MALL_INFO& stock() { return holdings().userPowderMallInfo; }

const ITEM_SKILLCARD* cardOf(const REWARD_ITEM_INFO& reward) {
  return reward.reward_ItemType == ITEM_TYPE_SKILLCARD
             ? tables().GetItemInfo<ITEM_SKILLCARD>(reward.reward_iteminfoID)
             : nullptr;
}

const ITEM_CHARACTER* characterOf(const REWARD_ITEM_INFO& reward) {
  const auto* ticket = reward.reward_ItemType == ITEM_TYPE_CHARACTER_TICKET
                           ? ticketForOneCharacter(reward.reward_iteminfoID)
                           : nullptr;
  return ticket ? tables().GetItemInfo<ITEM_CHARACTER>(ticket->itemCharacterID) : nullptr;
}

std::string nameOf(const REWARD_ITEM_INFO& reward) {
  if (const auto* card = cardOf(reward)) return text::of(card->nameStrID.view());
  if (const auto* character = characterOf(reward)) return text::of(character->nameIndex.view());
  return strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID);
}

std::string pictureOf(const REWARD_ITEM_INFO& reward) {
  if (const auto* card = cardOf(reward)) return cardArt(*card);
  if (const auto* character = characterOf(reward)) return portraitOf(*character);
  return StringManager::GetTextureNameFromItemType(reward.reward_ItemType, reward.reward_iteminfoID);
}

std::string priceQuestion(const char* key, int32_t itemType, int64_t amount) {
  return text::of(key, strings().GetItemTypeString(itemType, -1),
                  strings().GetCountStringFromItemType(itemType, amount), text::localClock(tomorrow()));
}

class ITEM_powder_mall_slot_info : public engine::Component {
 public:
  void show(const POWDER_MALL_INFO& state, const POWDER_MALL_SLOT_INFO& slot,
            const POWDER_MALL_ITEM_INFO& item, const std::function<void()>& buy) {
    reward_item_info_ = item.rewardItemInfo;
    const REWARD_ITEM_INFO& reward = reward_item_info_;
    const bool isVip = slot.vipSlogFlag == 1;
    go_vip_->setActive(isVip);
    go_normal_->setActive(!isVip);
    (isVip ? vipName_ : name_)->setText(nameOf(reward));
    ui_label_count_->setText(
        strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));

    const ITEM_SKILLCARD* card = cardOf(reward);
    const bool isCharacter = characterOf(reward) || reward.reward_ItemType == ITEM_TYPE_CHARACTER;
    go_skill_card_->setActive(card);
    go_character_->object().setActive(isCharacter);
    go_item_->object().setActive(!card && !isCharacter);
    (card ? cardFace_ : isCharacter ? go_character_ : go_item_)->setPath(pictureOf(reward));
    constexpr int32_t fewestStars = 2;
    showOnly(go_skill_card_grade_, card ? starsOfCard(card->level) - fewestStars : -1);

    showCost(slotMoney_, ui_label_slot_cost_, slot.sellItemType, slot.sellItemValue);
    showCost(itemMoney_, ui_label_cost_, item.sellItemType, item.sellItemValue);
    go_sold_out_->setActive(state.isSoldOut);
    go_lock_->setActive(!state.isOpen && !state.isSoldOut);
    go_item_buy_->setActive(state.isOpen && !state.isSoldOut);
    for (const Part* view : {&viewCard_, &viewCharacter_}) {
      (*view)->setActive(!state.isSoldOut);
      items::onTap(**view, *this, [this] { preview(); });
    }
    items::onTap(*itemTouch_, *this, [this] { preview(); });
    items::onTap(*go_item_buy_, *this, buy);
    items::onTap(*go_slot_buy_, *this, buy);
  }

 private:
  static void showCost(const Picture& money, const Label& amount, int32_t item_type, int64_t cost) {
    money->setPath(item_type > 0 ? StringManager::GetTextureNameFromItemType(item_type, 0) : "");
    amount->setText(item_type > 0 ? strings().GetCountStringFromItemType(item_type, cost) : "");
  }

  void preview() const {
    const int32_t type = reward_item_info_.reward_ItemType, id = reward_item_info_.reward_iteminfoID;
    if (type == ITEM_TYPE_SKILLCARD) {
      POPUP_common_popup_skill_large::Show(SkillCard::Create(id), {});
    } else if (type == ITEM_TYPE_CHARACTER || type == ITEM_TYPE_CHARACTER_TICKET) {
      if (const auto* ticket = ticketForOneCharacter(id))
        PopupManager::ShowPopupEx(
            {.popupType = PopupType::COMPLETE_CHARACTER_INFO,
             .arg = CharacterArgData{ticket->itemCharacterID, ticket->itemCharacterGrade}});
    } else if (const auto* dice =
                   type == ITEM_TYPE_DICE_DUST ? tables().GetItemInfo<ITEM_DICE>(id) : nullptr) {
      PopupManager::ShowPopupEx(
          {.popupType = PopupType::DICE_POPUP_INFO,
           .arg = DiceKindArg{.itemDiceInfo = dice,
                              .isDiceEnchant = true,
                              .listResearchNote = researchHoldings().notesFor(
                                  Define::NOTE_TYPE::DICE, id,
                                  static_cast<int32_t>(reward_item_info_.reward_iteminfo_value)),
                              .showGrade = highestDiceGrade(id).value_or(-1)}});
    }
  }

  Part go_normal_{this, "box/normal"}, go_vip_{this, "box/vip"}, go_item_buy_{this, "btn_buy"},
      go_sold_out_{this, "sold_out"}, go_lock_{this, "lock"}, go_slot_buy_{this, "lock/btn_buy"},
      go_skill_card_{this, "box/skillcard_list"}, viewCard_{this, "box/skillcard_list/btn_view"},
      viewCharacter_{this, "box/character_list/btn_view"}, itemTouch_{this, "box/item_list/touch"};
  Label name_{this, "box/normal/name"}, vipName_{this, "box/vip/name"},
      ui_label_count_{this, "box/num/Label"}, ui_label_cost_{this, "btn_buy/background/Cost"},
      ui_label_slot_cost_{this, "lock/btn_buy/background/Cost"};
  Picture go_character_{this, "box/character_list"}, go_item_{this, "box/item_list"},
      cardFace_{this, "box/skillcard_list/skillcard/Texture_card"},
      itemMoney_{this, "btn_buy/background/Sprite"}, slotMoney_{this, "lock/btn_buy/background/Sprite"};
  BoundList<engine::Object> go_skill_card_grade_{this, "box/skillcard_list/skillcard/{2..6}star"};
  REWARD_ITEM_INFO reward_item_info_;
};

class POPUP_powder_mall : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    items::onTap(*go_btn_refresh_, *this, [this] { OnButton_btn_refresh(); });
    items::onTap(*go_btn_refresh_ad_, *this, [this] { OnButton_btn_refresh_ad(); });
    freeAdsIcon_.Initialize(adIcon_, adFreeIcon_);
    on<P_GC_REFRESH_POWDER_MALL>(*this, [this](const P_GC_REFRESH_POWDER_MALL&) { Refresh(); });
    on<P_GC_BUY_SLOT_POWDER_MALL>(
        *this, [this](const P_GC_BUY_SLOT_POWDER_MALL& reply) { ProcessBuySlot(reply.slotIndex - 1); });
    on<P_GC_BUY_ITEM_POWDER_MALL>(
        *this, [this](const P_GC_BUY_ITEM_POWDER_MALL& reply) { ProcessBuyItem(reply.slotIndex - 1); });
    Refresh();
  }

 private:
  static const POWDER_MALL_ITEM_INFO* itemIn(size_t slot) {
    if (slot >= stock().powderMallInfo.size()) return nullptr;
    const POWDER_MALL_INFO& state = stock().powderMallInfo[slot];
    return tables().GetPowderMallItemInfo(state.probIndex, state.itemIndex);
  }

  void Refresh() {
    is_send_refresh_ = false;
    freeAdsIcon_.Refresh();
    if (const auto* price = tables().GetPowderMallRefreshInfo(stock().refreshCount)) {
      ui_refresh_value_->setText(strings().GetCountStringFromItemType(price->itemType, price->itemValue));
      refreshMoney_->setPath(StringManager::GetTextureNameFromItemType(price->itemType, 0));
    }
    ui_free_refresh_time_.until(
        stock().limit_time,
        [](int64_t left) {
          return left > 0 ? Countdown::clock(left) : text::format("[FF0000]{0}[-]", Countdown::clock(0));
        },
        [this] {
          if (isNewStockDue()) offerNewStock();
        });
    UpdateAdsCount();
    InitSlotItems();
  }

  void InitSlotItems() {
    ui_powder_value_->setText(
        StringManager::GetStringThousandMarking(global().WalletInfo.mystic_powder_value));
    for (size_t i = 0; i < slot_list_.size(); ++i) {
      const POWDER_MALL_INFO& state = stock().powderMallInfo[i];
      const POWDER_MALL_SLOT_INFO* slot = tables().GetPowderMallSlotInfo(int32_t(i));
      const POWDER_MALL_ITEM_INFO* item = itemIn(i);
      slot_list_[i]->setActive(slot && item);
      if (slot && item)
        slot_list_[i]->getOrAdd<ITEM_powder_mall_slot_info>().show(state, *slot, *item,
                                                                   [=, this] { BuyItem(i, *slot, *item); });
      else
        engine::log(
            text::format("[POPUP_powder_mall] InitSlotItems: {0} : {1}", state.probIndex, state.itemIndex));
    }
  }

  bool isNewStockDue() const { return now() >= stock().limit_time && !is_send_refresh_; }
  void offerNewStock() {
    is_send_refresh_ = true;
    open({.message = text::of("Item_List_Refresh"),
          .okAction = [] { NetworkProcess::Send_CG_REFRESH_POWDER_MALL(true); }});
  }

  void askThen(std::string question, std::any layout, std::function<void()> yes) {
    open({.popupType = PopupType::OKCANCEL,
          .message = std::move(question),
          .arg = std::move(layout),
          .okAction = std::move(yes)});
  }

  void OnButton_btn_refresh() {
    const POWDER_MALL_REFRESH_INFO* price = tables().GetPowderMallRefreshInfo(stock().refreshCount);
    if (!price || !util::CheckWallet(price->itemType, price->itemValue)) return;
    askThen(priceQuestion("POWDERMALL_REFRESH", price->itemType, price->itemValue), Dialog::POWDER_MALL{},
            [] { NetworkProcess::Send_CG_REFRESH_POWDER_MALL(false); });
  }

  void BuyItem(size_t index, const POWDER_MALL_SLOT_INFO& slot, const POWDER_MALL_ITEM_INFO& item) {
    const POWDER_MALL_INFO state = stock().powderMallInfo[index];
    if (isNewStockDue()) return offerNewStock();
    if (!state.isOpen) {
      if (util::CheckWallet(slot.sellItemType, slot.sellItemValue))
        askThen(priceQuestion("POWDERMALL_BUY_SLOT", slot.sellItemType, slot.sellItemValue), {},
                [number = slot.slotIndex] { NetworkProcess::Send_CG_BUY_SLOT_POWDER_MALL(number); });
      return;
    }
    if (state.isSoldOut) return;
    if (global().WalletInfo.mystic_powder_value < std::max<int64_t>(item.sellItemValue, 1))
      return askThen(text::of("s2586"), {}, [this] {
        Close();
        PopupManager::ShowWaitPopupEx({.popupType = PopupType::DICE_DUST_GACHA});
      });
    const std::string question = util::withPrice(text::of("POWDERMALL_BUY", nameOf(item.rewardItemInfo)),
                                                 item.sellItemType, item.sellItemValue);
    std::any layout;
    if (item.rewardItemInfo.reward_ItemType == ITEM_TYPE_DICE_DUST)
      layout = Dialog::DICE_DUST{question, item.rewardItemInfo};
    askThen(question, std::move(layout), [number = slot.slotIndex, state] {
      NetworkProcess::Send_CG_BUY_ITEM_POWDER_MALL(number, state.probIndex, state.itemIndex);
    });
  }

  void ProcessBuySlot(size_t slot) {
    if (!itemIn(slot) || !stock().powderMallInfo[slot].isOpen)
      return engine::logError("[POPUP_powder_mall] BuySlot error");
    PopupManager::ShowToastID("s2585");
    InitSlotItems();
  }

  void ProcessBuyItem(size_t slot) {
    InitSlotItems();
    if (const POWDER_MALL_ITEM_INFO* item = itemIn(slot))
      PopupManager::ShowToast(text::of("POWDERMALL_BUY_RESULT", nameOf(item->rewardItemInfo)));
  }

  void UpdateAdsCount() {
    const ADS_INFO* advert = tables().GetAdsInfo(advertType);
    const USER_ADVERTISING_INFO* counter = AdsManager::counterOf(advertType);
    const AdvertViews views = viewsOf(advert);
    const bool pauses = DataManager::IsInRepeat(advert, counter);
    go_btn_refresh_ad_->setActive(advert);
    ui_refresh_ad_value_->setText(text::format("{0}/{1}", views.watched, views.most));
    goNextAds_->setActive(pauses);
    goUpdateAds_->setActive(views.left() < 1);
    if (pauses) nextAdsTime_.until(counter->repeatTime + 1, Countdown::clock, [this] { Refresh(); });
    updateAdsTime_.until(tomorrow(), Countdown::clock, [this] {
      AdsManager::Send_CG_ADVERTISING_LIST(*this, [this] { UpdateAdsCount(); });
    });
  }

  void OnButton_btn_refresh_ad() {
    if (AdsManager::canWatch(advertType))
      AdsManager::watch(
          *this, advertType, [this](const auto&) { UpdateAdsCount(); },
          tables().GetAdsInfo(advertType)->value);
    else
      AdsManager::ShowToast();
    UpdateAdsCount();
  }

  static std::string at(const char* below) { return std::string("powder_info/NEW/") + below; }
  Label ui_powder_value_{this, at("powder_count/Label")}, ui_refresh_value_{this, at("btn_refresh/Cost")},
      ui_refresh_ad_value_{this, at("btn_refresh_free/label_cost")};
  Picture refreshMoney_{this, at("btn_refresh/money")};
  Part go_btn_refresh_{this, at("btn_refresh")}, go_btn_refresh_ad_{this, at("btn_refresh_free")},
      adIcon_{this, at("btn_refresh_free/icon")}, adFreeIcon_{this, at("btn_refresh_free/icon_remove_ad")},
      goNextAds_{this, at("btn_refresh_free/time_next")},
      goUpdateAds_{this, at("btn_refresh_free/time_update")};
  Countdown ui_free_refresh_time_{this, at("free_refresh_time/Label")},
      nextAdsTime_{this, at("btn_refresh_free/time_next/time")},
      updateAdsTime_{this, at("btn_refresh_free/time_update/time")};
  BoundList<engine::Object> slot_list_{this, "SlotList/slot_{0..7}"};
  UIFreeAdvertisingIcon freeAdsIcon_;
  bool is_send_refresh_ = false;  // the day's new stock was offered
};

const Popup<POPUP_powder_mall> registered{"POPUP_powder_mall"};

}  // namespace
