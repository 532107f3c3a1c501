#include "collection/characters/character_transcend.h"

#include "collection/characters/character_requests.h"
#include "collection/characters/character_screen.h"
#include "collection/dice/hole_args.h"
#include "commerce/adverts/spot_ads.h"
#include "data/records/define.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/data_manager.h"
#include "items/mall_price.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/amount_in_words.h"
#include "text/display_names.h"
#include "text/string_manager.h"
#include "ui/lock_checks.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/template_class.h"

using Transcend = GUICharacterTranscend;
using namespace characters;

namespace {

const TemplateClass<Transcend> registered{"GUICharacterTranscend", "CHARACTER_UI_TRANSCEND"};

constexpr int32_t ticketType = Define::ITEM_TYPE::ITEM_TYPE_CHAR_TRANSCEND_TICKET,
                  plainTicket = Define::CHAR_TRANSCEND_TICKET_INFO_ID;
constexpr int32_t freeKind = Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_CHARACTER_TRANSCEND;

// The row of the player's best ticket, if they have enough of it.
const CHAR_TRANSCEND_TICKET* usableTicket() {
  const OtherItem* best = bestTicket();
  const auto* row = best ? ticketRow(best->iteminfo_ID) : nullptr;
  return row && best->value >= row->itemInfo.reward_iteminfo_value ? row : nullptr;
}

const CHAR_TRANSCEND_ABILITY_PROB* oddsOf(const Character& character) {
  return tables().GetCharTrsdAbilityIdList(character.iteminfo_char_ID(), character.grade());
}

// The abilities in the next draw. A good ticket puts more lots of the better ones into it.
std::vector<int32_t> nextLots(const Character& character, const CHAR_TRANSCEND_ABILITY_PROB& odds) {
  std::vector<int32_t> lots = *odds.abilities;
  const CHAR_TRANSCEND_TICKET* ticket = character._isTranscended() ? usableTicket() : nullptr;
  constexpr int32_t mostTimes = 1000;
  for (int32_t i = 0; ticket && i < std::min(ticket->additionalProbCount, mostTimes); ++i)
    lots.insert(lots.end(), odds.additionalAbilities->begin(), odds.additionalAbilities->end());
  return lots;
}

// A character with the plus ability can only be given its plus form next, which a lock forbids.
Refusal whyLocked(const Character& character) {
  return character.isLock() && isPlusAbility(abilityOf(character))
             ? Refusal::toast("cannot_smelt_lock_character")
             : Refusal();
}

}  // namespace

const CharacterPtr& Transcend::target() const { return guiCharacter_->card->character(); }

void Transcend::Initialize(GUIcharacter& guiCharacter) {
  guiCharacter_ = &guiCharacter;
  transcend_.onTap([this] { guiCharacter_->start(OnButton_btn_transcend()); });
  items::onTap(*goBtnTranscend_Evolve_, *this, [this] { OnButton_btn_transcend_evolve(); });
  items::onTap(*goBtnOption_, *this, [this] { OnButton_btn_transcend_info(); });
}

void Transcend::chooseTarget(const CharacterPtr& character) {
  if (!util::IsEnableCharTranscend(character->_level(), character->grade(), true))
    return PopupManager::ShowToastID("r_char_trsd_error1");
  if (refused(whyLocked(*character))) return;
  guiCharacter_->card->SetCharacter(character);
  guiCharacter_->list->RefreshRows();
}

// --- the price

void Transcend::RefreshTranscendCost() {
  const bool isChosen = target() != nullptr, isTranscended = isChosen && target()->_isTranscended();
  const auto* ability = isTranscended ? abilityOf(*target()) : nullptr;
  goStarInfoTrsdEmpty_->setActive(isChosen && !isTranscended);
  goStarInfoTrsdInfo_->setActive(isTranscended);
  abilityName_->setText(ability ? text::of(ability->name.view()) : "");
  abilityText_->setText(ability ? util::describeTranscendence(*ability) : "");
  goBtnOption_->setActive(isChosen);
  goDiscount_->setActive(false);
  transcend_.setActive(isChosen && !isPlusAbility(ability));
  goBtnTranscend_Evolve_->setActive(isPlusAbility(ability));
  goTranscendPotion_->setActive(!isChosen);
  lblTranscendPotionCount_->setText(
      text::of("char_trsd_count", inventory().GetOtherItemCount(ticketType, plainTicket)));
  if (!isChosen) return;
  transcend_.label->setText(text::of(isTranscended ? "GOODS_TRANSCEND_OPTION_CHANGE" : "GOODS_GUIDE_25"));
  if (isTranscended)
    showTickets();
  else
    showFirstPrice();
}

void Transcend::showDiscount(std::string_view usual, std::string_view gain, bool strikesOut) {
  goDiscount_->setActive(true);
  strike_->setActive(strikesOut);
  usual_->setText(usual);
  gain_->setText(gain);
}

void Transcend::showFirstPrice() {
  const CHAR_TRANSCEND_INFO& terms = *tables()._charTranscendInfo;
  const OtherItem* free = freeTicket(*target(), freeKind);
  transcend_.dim(false);
  if (free)
    transcend_.showFreeTicket(freeKind, *free);
  else
    transcend_.show(terms.firstTranscendType, firstTranscendPrice(*target()), terms.firstTranscendId);
  if (eventOf(*target()))
    showDiscount(text::format("{0:N0}", terms.firstTranscendValue),
                 text::format("{0}%", util::discountPercent(terms.firstTranscendValue,
                                                            firstTranscendPrice(*target()))),
                 true);
}

void Transcend::showTickets() {
  const CHAR_TRANSCEND_TICKET* ticket = usableTicket();
  transcend_.dim(!ticket);
  transcend_.show(ticketType, ticket ? bestTicket()->value : 0,
                  ticket ? ticket->itemInfo.reward_iteminfoID : plainTicket);
  if (ticket && ticket->additionalProbCount > 0)
    showDiscount(text::of("rare_ability_prob"),
                 text::of("SKILL_MIX_FEVER_PROB_UP", ticket->additionalProbCount), false);
}

// --- the buttons

bool Transcend::ProcessCanTranscend() const {
  if (!target() || !util::IsEnableCharTranscend(target()->_level(), target()->grade(), true)) return false;
  if (target()->_isTranscended()) {
    if (!usableTicket()) PopupManager::ShowToastID("char_trsd_lack_mtrl");
    return usableTicket() != nullptr;
  }
  const int32_t money = tables()._charTranscendInfo->firstTranscendType;
  return freeTicket(*target(), freeKind) || !util::IsWalletType(money) ||
         util::CheckWallet(money, firstTranscendPrice(*target()));
}

engine::Routine Transcend::OnButton_btn_transcend() {
  if (!ProcessCanTranscend()) co_return;
  if (target()->_isTranscended())
    co_await askForOtherAbility();
  else
    co_await askForFirstAbility();
}

engine::Routine Transcend::askForFirstAbility() {
  const CharacterPtr character = target();
  const OtherItem* free = freeTicket(*character, freeKind);
  const int32_t freeId = free ? free->iteminfo_ID : -1;
  const CHAR_TRANSCEND_INFO& terms = *tables()._charTranscendInfo;
  int64_t price = 0;
  do {  // anew if an event that lowered the price has ended behind the question
    RefreshTranscendCost();
    price = firstTranscendPrice(*character);
    std::string question = text::of("char_trsd_popup_desc");
    if (freeId == -1)
      question = util::withPrice(question, terms.firstTranscendType, price, terms.firstTranscendId);
    if (!co_await guiCharacter_->confirm(question)) co_return;
  } while (freeId == -1 && price != firstTranscendPrice(*character));
  NetworkProcess::Send_CG_TRANSCEND_CHARACTER(character->seq(), freeId == -1 ? -1 : freeKind, freeId);
}

engine::Routine Transcend::askForOtherAbility() {
  const int64_t seq = target()->seq();
  const CHAR_TRANSCEND_TICKET* ticket = usableTicket();
  const CHAR_TRANSCEND_ABILITY_PROB* odds = oddsOf(*target());
  const bool raisesOdds = odds && !odds->additionalAbilities->empty() && ticket->additionalProbCount > 0;
  if (raisesOdds) {  // the popup names the abilities that become likelier, and sends the request itself
    guiCharacter_->openChild({.popupType = PopupType::DICE_HOLE_BUY,
                              .arg = DiceHoleBuyArg{.charSeq = seq,
                                                    .charTrsdTicket = ticket,
                                                    .charTrsdProb = odds,
                                                    .eState = DiceHoleBuyArg::CharTranscendMtrl}});
    co_return;
  }
  const std::string price = amountInWords(ticket->itemInfo);
  if (!co_await guiCharacter_->confirm(text::of("char_trsd_change_pop_desc", price))) co_return;
  NetworkProcess::Send_CG_TRANSCEND_CHARACTER(seq, -1, -1);
}

void Transcend::OnButton_btn_transcend_evolve() {
  const auto* ability = abilityOf(*target());
  if (!ability) return PopupManager::ShowToastID("not_char_trsd_ability");
  if (!isPlusAbility(ability)) return PopupManager::ShowToastID("not_char_trsd_plusup");
  if (target()->_isPlus()) return PopupManager::ShowToastID("already_char_trsd_plusup");
  const auto done = [this](CharacterPtr plus) { guiCharacter_->start(showPlusForm(std::move(plus))); };
  guiCharacter_->openChild(
      {.popupType = PopupType::CHARACTER_TRANSCEND_CONFIRM, .arg = CharacterPlusArg{target(), done}});
}

void Transcend::OnButton_btn_transcend_info() {
  const auto* odds = target() ? oddsOf(*target()) : nullptr;
  if (!odds) return PopupManager::ShowToastID("char_trsd_disable");
  const USER_ITEM_CHARACTER& record = target()->userItemCharacter;
  guiCharacter_->openChild({.popupType = PopupType::CHARACTER_TRANSCEND_ABILITY_INFO,
                            .arg = TranscendOptionsArg{nameOf(*target()), record.transcendId,
                                                       record.transcendCnt, nextLots(*target(), *odds)}});
}

// --- results

void Transcend::showResult(const CharacterTranscendedArg& result) {
  const auto showOnCard = [this, seq = result._character.seq] {
    const CharacterPtr transcended = inventory().GetCharacter(seq, false);
    if (guiCharacter_->GetState() == CharacterState::TRANSCEND_SELECT_TARGET)
      guiCharacter_->card->SetCharacter(transcended && !refused(whyLocked(*transcended)) ? transcended
                                                                                         : nullptr);
    guiCharacter_->list->LoadCharacterList();
    finish();
  };
  if (!guiCharacter_->openChild(
          {.popupType = PopupType::CHARACTER_POPUP_TRANSCEND, .arg = result, .okAction = showOnCard}))
    showOnCard();
}

engine::Routine Transcend::showPlusForm(CharacterPtr plus) {
  guiCharacter_->card->SetCharacter(plus);
  guiCharacter_->list->LoadCharacterList();
  co_await guiCharacter_->present({._lstCharacter = {plus}, ._isTranscend = true});
  guiCharacter_->SetState(CharacterState::TRANSCEND_SELECT_TARGET, true);
  finish();
}

void Transcend::finish() {
  guiCharacter_->ShowCharacterTitleGainPopup();
  spotAds().CheckSpotAds(SpotAdsCtrl::CHAR_TRSD, 1);
}
