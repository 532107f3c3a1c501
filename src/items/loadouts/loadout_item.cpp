#include "items/loadouts/loadout_item.h"

#include "app/game_global.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/best_items.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/owned/inventory.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

using enum Define::ITEM_TYPE::Type;

LoadoutItem LoadoutItem::othersOwn(ItemKind itemType, Foreign item) {
  return {.itemType = itemType, .foreign = std::make_shared<Foreign>(std::move(item))};
}

LoadoutItem LoadoutItem::asOthersOwn() const {
  return othersOwn(itemType, {character(), card(), goods(), dice()});
}

std::shared_ptr<Character> LoadoutItem::character() const {
  if (itemType != ITEM_TYPE_CHARACTER) return nullptr;
  if (foreign) return foreign->character;
  if (const auto owned = seq > 0 ? inventory().GetCharacter(seq, false) : nullptr)
    return owned->characterInfo ? owned : nullptr;
  return tables()._itemCharacterMap.contains(id) ? Character::Create(items::bestCharacter(id)) : nullptr;
}

std::shared_ptr<SkillCard> LoadoutItem::card() const {
  if (itemType != ITEM_TYPE_SKILLCARD) return nullptr;
  if (foreign) return foreign->card;
  if (auto owned = seq > 0 ? inventory().GetSkillCard(seq) : nullptr) return owned;
  return tables()._itemSkillCardMap.find(id) ? SkillCard::Create(id) : nullptr;
}

std::shared_ptr<Goods> LoadoutItem::goods() const {
  if (itemType != ITEM_TYPE_GOODS) return nullptr;
  if (foreign) return foreign->goods;
  if (auto owned = seq > 0 ? inventory().GetGoods(seq) : nullptr) return owned;
  return tables()._itemGoodsMap.contains(id) ? Goods::Create(items::bestGoods(id)) : nullptr;
}

std::optional<USER_ITEM_DICE> LoadoutItem::dice() const {
  if (itemType != ITEM_TYPE_DICE) return std::nullopt;
  if (foreign) return foreign->dice;
  if (const auto owned = seq > 0 ? inventory().GetDiceBySeq(seq) : nullptr)
    return tables()._itemDiceMap.find(owned->iteminfo_dice_ID) ? std::optional(*owned) : std::nullopt;
  return tables()._itemDiceMap.contains(id) ? std::optional(items::bestDice(id)) : std::nullopt;
}

void LoadoutItem::tellAbout(bool leadsOn, bool isSecondDice) const {
  const bool showsWay = leadsOn && seq > 0;
  if (const auto shownCard = card()) {
    POPUP_common_popup_skill_large::Show(shownCard, {.showChangeSceneBtn = showsWay});
  } else if (const auto piece = goods()) {
    GoodsInfoArg info = foreign ? GoodsInfoArg{._goods = piece} : items::ownGoodsInfo(piece);
    info._isUnEquip = info._isShowChangeSceneBtn = showsWay;
    info._isOnlyOkBtn = true;
    POPUP_goods_popup_info::Show(std::move(info));
  } else if (const auto figure = character()) {
    CharacterArgData info = items::ownCharacterInfo(*figure);
    info._showChangeSceneBtn = showsWay;
    if (foreign) {
      info._userNoteInfo = {};
      info._userMasteryEquipInfo = {};
    }
    PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_CHARACTER_INFO, .arg = std::move(info)});
  } else if (const auto shownDice = dice()) {
    OwnedDiceArg info = foreign ? OwnedDiceArg{._userItemDice = *shownDice, ._isSecondDice = isSecondDice}
                                : items::ownDiceInfo(*shownDice, isSecondDice);
    info._showChangeSceneBtn = showsWay;
    PopupManager::ShowPopupEx({.popupType = PopupType::DICE_INFO, .arg = std::move(info)});
  }
}
