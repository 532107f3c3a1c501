#include "lobby/match_setting/loadout_panels.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "items/cards/small_card.h"
#include "items/characters/small_character.h"
#include "items/characters/title_badge.h"
#include "items/goods_rows/small_goods.h"
#include "items/info/character_card.h"
#include "items/info/dice_info.h"
#include "items/info/goods_info.h"
#include "items/info/skill_info.h"
#include "items/loadouts/deck_button.h"
#include "items/owned/character.h"
#include "items/owned/equipping.h"
#include "lobby/match_setting/map_sections.h"
#include "net/messages/matching.h"
#include "net/messages/owned_items.h"
#include "rules/deck_locks.h"
#include "rules/level_locks.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

const USER_EQUIP_INFO& equipped() { return global().EquipInfo; }
const USER_EQUIP_ITEM_SKILL_LIST_DECK& decks() { return holdings().SkillDeckInfo; }

bool isEmptyDeck(int32_t index) { return decks().seq_list[index][0] < 1; }

// Fills the deck with the cards of the first one. The reply also equips it, unless it is only meant for some maps.
void fillWithFirstDeck(int32_t index, bool isForMaps = false) {
  NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD_DECK(index, decks().seq_list[0], isForMaps);
}

// The deck that is played on this map; 0 for none.
int32_t GetMapSkillPreset(int32_t mapIndex) {
  for (const auto& [map, preset] : equipped().mapPresetInfo)
    if (map == mapIndex) return preset;
  return 0;
}

const net::OnMessage presetsSaved{
    [](const P_GC_MAP_PRESET_EQUIP&) { PopupManager::ShowToastID("save_skill_preset_alert_desc"); }};

}  // namespace

void DeckButtons::show(int32_t chosen, const std::function<void(int32_t)>& choose) const {
  for (int32_t deck = 0; deck < std::ssize(buttons_); ++deck) {
    engine::Object& button = *buttons_[deck];
    showDeckButton(button, util::IsDeckSlotLock(deck), deck == chosen);
    items::onTap(button, *owner_, [=] {
      if (!refused(whyDeckIsLocked(deck))) choose(deck);
    });
  }
}

// --- cards

void GUISkillInfo::Show() {
  showDecks(decks().index);
  int32_t slot = 0;
  for (const auto* deck : {&startDeck_, &addDeck_})
    for (const auto& place : *deck) {
      const USER_ITEM_SKILL& record = equipped().skillList.skillList[slot];
      const int64_t owner = global().OwnerInfo.accountSeq;
      auto& cell = ITEM_skillcard_small_list::at(*place);
      cell.Initialize(record.iteminfo_skill_ID > 0 ? SkillCard::Create(record, owner) : nullptr, slot);
      cell.SetDraggable(false);
      cell.SetClickCb([](ITEM_skillcard_small_list& tapped) {
        if (tapped.skillCard())
          POPUP_common_popup_skill_large::Show(tapped.skillCard(), {.showChangeSceneBtn = true});
      });
      ++slot;
    }
}

void GUISkillInfo::showDecks(int32_t chosen) {
  decks_.show(chosen, [this](int32_t deck) { ProcessItemClick(deck); });
}

void GUISkillInfo::ProcessItemClick(int32_t deckIndex) {
  if (deckIndex > 0 && isEmptyDeck(deckIndex)) return fillWithFirstDeck(deckIndex);
  if (deckIndex == decks().index) return tellDeck(deckIndex);
  start(equip(deckIndex));
}

engine::Routine GUISkillInfo::equip(int32_t deckIndex) {
  showDecks(deckIndex);
  co_await reply<P_GC_EQUIP_USER_ITEM_SKILLCARD>(NetworkProcess::Send_CG_EQUIP_USER_SKILLCARD(deckIndex));
  showDecks(decks().index);  // the one before, if it was refused
}

// --- the character and the dice

void GUICharacterInfo::Show() {
  const auto* title = tables().GetCharacterTitleInfo(equipped().titleID);
  ITEM_character_title::at(*goTitle_).Initialize(title, !title);

  const auto character = Character::Create(equipped().character);
  cell_->setActive(character->characterInfo);
  if (!character->characterInfo) return;
  auto& cell = ITEM_character_small_list::at(*cell_);
  cell.InitializeItem(character);
  cell.SetState(ITEM_character_small_list::State::NORMAL);
  cell.SetRaidBanLock(nullptr, false);
  cell.SetClickCb([character](auto&) {
    CharacterArgData card = items::ownCharacterInfo(*character);
    card._showChangeSceneBtn = character->seq() > 0;
    PopupManager::ShowPopupEx({.popupType = PopupType::COMPLETE_CHARACTER_INFO, .arg = card});
  });
}

void showOwnDice(bool isSecondDice) {
  const USER_ITEM_DICE& dice = isSecondDice ? equipped().secondDice : equipped().dice;
  if (dice.iteminfo_dice_ID < 1) {
    refused(items::whyNoDice());
    return;
  }
  OwnedDiceArg info = items::ownDiceInfo(dice, isSecondDice);
  info._showChangeSceneBtn = true;
  PopupManager::ShowPopupEx({.popupType = PopupType::DICE_INFO, .arg = std::move(info)});
}

// --- equipment

void GUIGoodsInfo::Show() {
  constexpr int32_t content = Define::CONTENT_LEVEL_LIMIT::LL_GOODS;
  const bool isOpen = !isBelowContentLevel(content);
  open_->setActive(isOpen);
  closed_->setActive(!isOpen);
  opensAt_->setText(text::of("setting_goods_open_at", contentLevel(content)));
  items::onTap(*switch_, *this, [this] {
    showsSub_ = !showsSub_;
    ShowCurSlot();
  });
  showsSub_ = false;
  if (isOpen) ShowCurSlot();
}

void GUIGoodsInfo::ShowCurSlot() {
  goMainSlot_->setActive(!showsSub_);
  goSubSlot_->setActive(showsSub_);
  size_t slot = showsSub_ ? arrItemGoodsSmall_.size() : 0;
  for (const auto& place : arrItemGoodsSmall_) {
    const USER_ITEM_GOODS& record = equipped().goodsList.goodsList[slot++];
    auto& cell = ITEM_goods_small_list::at(*place);
    if (const auto goods = record.seq > 0 ? Goods::Create(record) : nullptr) {
      cell.OnInitialized(goods);
      cell.SetEquip(false);
    } else {
      cell.OnInitialized_Empty();
      cell.SetEmpty(record.seq == 0);
    }
    cell.SetLockSlot(record.seq < 0);
    cell._clickCb = [](ITEM_goods_small_list& tapped) {
      if (!tapped._goods()) return;
      GoodsInfoArg info = items::ownGoodsInfo(tapped._goods());
      info._isOnlyOkBtn = true;
      POPUP_goods_popup_info::Show(std::move(info));
    };
  }
}

// --- decks by map

struct GUIMapPreset::MapPreset : engine::Component {
  void choose(int32_t deck) {
    _preset = deck;
    buttons.show(deck, [this](int32_t other) { choose(other); });
  }

  int32_t _mapId = 0, _preset = 0;
  Bound<widget::Texture> picture{this, "map/img_map"};
  Bound<widget::Label> name{this, "map/lb_name"};
  DeckButtons buttons{this, "preset/btn_preset_{1..3}"};
};

void GUIMapPreset::Initialize() {
  const std::vector<int32_t> maps = tables().GetMapList();
  for (size_t i = 0; i < slots_.size(); ++i) {
    slots_[i]->setActive(i < maps.size());
    if (i >= maps.size()) continue;
    auto& slot = slots_[i]->add<MapPreset>();
    slot._mapId = maps[i];
    showMap(maps[i], *slot.picture, *slot.name);
    slot.choose(GetMapSkillPreset(maps[i]));
    listMapPreset_.push_back(slots_[i]);
  }
}

void GUIMapPreset::SendMapPreset() {
  P_CG_MAP_PRESET_EQUIP request;
  std::set<int32_t> decksToFill;
  for (size_t i = 0; i < listMapPreset_.size(); ++i) {
    const MapPreset& slot = *listMapPreset_[i]->get<MapPreset>();
    const bool isDeck = slot._preset >= 0 && slot._preset < std::ssize(decks().seq_list);
    request.mapPresetInfo[i] = {slot._mapId, isDeck ? slot._preset : 0};
    if (!isDeck || (slot._preset > 0 && isEmptyDeck(slot._preset)))
      decksToFill.insert(request.mapPresetInfo[i][1]);
  }
  for (const int32_t deck : decksToFill) fillWithFirstDeck(deck, true);
  if (request.mapPresetInfo != equipped().mapPresetInfo) net::send(request);
}
