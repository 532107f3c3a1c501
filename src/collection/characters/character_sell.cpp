#include "collection/characters/character_sell.h"

#include "app/mission_link.h"
#include "collection/characters/character_requests.h"
#include "collection/characters/character_screen.h"
#include "collection/shared/sale.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "items/owned/development.h"
#include "items/owned/sales.h"
#include "items/wallet_checks.h"
#include "ui/popup_manager.h"
#include "ui/replies.h"
#include "ui/template_class.h"

using Sell = GUICharacterSell;
using Cell = ITEM_character_small_list;

namespace {

const TemplateClass<Sell> registered{"GUICharacterSell", "CHARACTER_UI_SELL"};

constexpr int32_t gold = Define::ITEM_TYPE::ITEM_TYPE_GOLD,
                  mileage = Define::ITEM_TYPE::ITEM_TYPE_MILEAGE_POINT;

// What each button chooses: characters with two stars, with three, with either, and materials for evolving.
constexpr struct {
  int32_t sellType, minGrade, maxGrade;
} quickChoices[] = {{gold, 0, 0}, {gold, 1, 1}, {gold, 0, 1}, {mileage, 0, INT32_MAX}};

}  // namespace

void Sell::Initialize(GUIcharacter& guiCharacter) {
  guiCharacter_ = &guiCharacter;
  auto& dropTarget = dropArea_->getOrAdd<GUIRuvDragDropItem>();
  dropTarget.Initialize(Cell::Type::CHARACTER_LARGE_SELL, 0);
  dropTarget.interactable = false;
  for (size_t i = 0; i < autoButtons_.size(); ++i)
    items::onTap(*autoButtons_[i], *this, [this, choice = quickChoices[i]] {
      chooseAll(choice.sellType, choice.minGrade, choice.maxGrade);
    });
  sell_.onTap([this] { sale_ = guiCharacter_->start(OnButton_btn_sell()); });
  chosen_.decorate = [this](CharacterRow& row) {
    Cell& cell = row.cell();
    cell.Initialize(Cell::Type::CHARACTER_SMALL_SELL, row.index());
    cell.UsePressToDrag = true;
    cell.ClearDropPossibleType();
    for (const auto target : {Cell::Type::CHARACTER_SMALL_SELL, Cell::Type::CHARACTER_LARGE_SELL})
      cell.RegisterDropPossibleType(target);
    cell.SetClickCb([this](Cell& tapped) { RemoveSellItem(tapped._character()->seq()); });
  };
}

void Sell::Show() {
  lstSellCharacter_.clear();
  Refresh();
  MissionLink::get().noticeAlways(Define::MISSION_LOG_TYPE::MLT_CHARACTER_INVENTORY_SCEANE_MOVE);
}

SaleTotal Sell::worth() const {
  return collection::worthOf(lstSellCharacter_, &Character::_sellType, &Character::_sellPrice);
}

bool Sell::offers(const Character& character) const {
  return lstSellCharacter_.empty() || (!chosenSeqs_.contains(character.seq()) &&
                                       character._sellType() == lstSellCharacter_.front()->_sellType());
}

void Sell::Refresh() {
  const bool isEmpty = lstSellCharacter_.empty(), wasShown = goList_->active();
  chosenSeqs_.clear();
  for (const CharacterPtr& one : lstSellCharacter_) chosenSeqs_.insert(one->seq());
  goAutoSelect_->setActive(isEmpty);
  goList_->setActive(!isEmpty);
  if (wasShown)
    chosen_.update(lstSellCharacter_);
  else
    chosen_.set(lstSellCharacter_);
  count_->setText(isEmpty ? "" : text::of("character_feed_count", int64_t(lstSellCharacter_.size())));
  sell_.show(worth().currency, worth().price);
  sell_.dim(isEmpty);
  guiCharacter_->list->LoadCharacterList();
}

void Sell::AddSellItem(const CharacterPtr& character) {
  if (characters::isEquipped(*character)) return PopupManager::ShowToastID("r_char_buy_error1");
  if (chosenSeqs_.contains(character->seq())) return;
  if (!offers(*character)) return PopupManager::ShowToastID("r_char_selltype_error");
  lstSellCharacter_.push_back(character);
  Refresh();
}

void Sell::RemoveSellItem(int64_t seq) {
  std::erase_if(lstSellCharacter_, [seq](const CharacterPtr& one) { return one->seq() == seq; });
  Refresh();
}

void Sell::chooseAll(int32_t sellType, int32_t minGrade, int32_t maxGrade) {
  lstSellCharacter_.clear();
  for (const CharacterPtr& one : guiCharacter_->list->characters())
    if (one->grade() >= minGrade && one->grade() <= maxGrade && !characters::isEquipped(*one) &&
        one->_level() <= 1 && one->_sellType() == sellType)
      lstSellCharacter_.push_back(one);
  if (lstSellCharacter_.empty()) return PopupManager::ShowToastID("character_sell_none_fits");
  Refresh();
  guiCharacter_->list->LoadCharacterList(true);
}

engine::Routine Sell::OnButton_btn_sell() {
  if (lstSellCharacter_.empty()) co_return PopupManager::ShowToastID("s_char_buy_select");
  if (!util::CanReceiveItem(worth().currency, worth().price)) co_return;
  if (std::ranges::any_of(lstSellCharacter_, [](auto& one) { return characters::isValuable(*one); }) &&
      !co_await guiCharacter_->confirm(util::askToGiveUp(
          text::of("s_char_buy_question"), anyImproved(lstSellCharacter_, &Character::userItemCharacter))))
    co_return;

  sales().characters = {};
  bool isStuck = false;
  while (!lstSellCharacter_.empty() && !isStuck) {
    const auto sent =
        NetworkProcess::Send_CG_RESELL_CHARACTER(collection::nextBatch(lstSellCharacter_, &Character::seq));
    const auto sold = co_await reply<P_GC_RESELL_CHARACTER>(sent);
    if (!sold) break;  // the player has been told why
    isStuck = !collection::dropSold(lstSellCharacter_, sold->userItemSeq, &Character::seq);
  }
  Refresh();
  if (const SaleTotal& total = sales().characters; total.price > 0) {
    SoundManager::PlayEffect("FX_Money_Up");
    PopupManager::ShowToastResellResult(total.price, total.currency, -1);
  } else if (isStuck) {
    PopupManager::ShowToastID("ERROR_RESELL_CHARACTER");
  }
}
