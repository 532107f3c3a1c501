/*
 * Runs the tab where characters are fed to the one on the card, and where that one evolves at its
 * last level. Taps fill dicEnchantFeed_, and adding or removing a feed ends in RefreshEnchant,
 * which draws buttons, price, gauge and stats from that list. Confirming sends the feeds' sequence
 * numbers; CoEnchantDirection plays the result, empties the list and goes back to choosing. The
 * card and the state belong to GUIcharacter, so Initialize must come before all else.
 */
#include "collection/characters/character_enchant.h"

#include "app/application.h"
#include "app/input_hold.h"
#include "collection/characters/character_requests.h"
#include "collection/characters/character_screen.h"
#include "collection/shared/upgrade_result.h"
#include "commerce/offers/smart_popup_store.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/world.h"
#include "items/characters/stat_line.h"
#include "items/owned/book_rules.h"
#include "items/owned/development.h"
#include "items/owned/equipping.h"
#include "items/purchase_dialogs.h"
#include "items/wallet_checks.h"
#include "text/character_portrait.h"
#include "text/icon_texts.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"
#include "ui/questions.h"
#include "ui/template_class.h"

using enum CharacterState;
using Enchant = GUICharacterEnchant;
using characters::Feeding;

namespace {

const TemplateClass<Enchant> registered{"GUICharacterEnchant", "CHARACTER_UI_ENCHANT"};

// Seconds. The clip "enchant_result" lasts until the gauge has arrived.
constexpr double beforeTheGauge = 0.5, leastForResult = 1.5, forLevelUp = 0.8, forEvolving = 4.5;

}  // namespace

// Read from the card on each call, so the answer changes as soon as the card shows another
// character. Code that still needs the earlier one has to copy the pointer first, as
// CoEnchantDirection does.
const CharacterPtr& Enchant::target() const { return guiCharacter_->card->character(); }

void Enchant::Initialize(GUIcharacter& guiCharacter) {
  guiCharacter_ = &guiCharacter;
  feedSelect_.onTap([this] {
    // With no feeds chosen, the tap only shows a hint, so there is never an empty list to confirm
    // from here.
    if (dicEnchantFeed_.empty()) return PopupManager::ShowToastID(hintKey());
    guiCharacter_->SetState(ENCHANT_SELECT_FEED_CONFIRM);
  });
  // The routine is started on the screen and not on this tab, as it waits for an answer there.
  confirm_.onTap([this] { guiCharacter_->start(OnButton_btn_enchant_confirm()); });
  items::onTap(*goBtnAutoSelect_, *this, [this] { OnButton_btn_character_auto_select(); });
  evolve_.onTap([this] { ShowPopupEvolve(false); });
  items::onTap(*goBtnEvolveFix_, *this, [this] { ShowPopupEvolve(false); });
  items::onTap(*goBtnEvolveRandom_, *this, [this] { ShowPopupEvolve(true); });
  // While the gauge runs, the level label follows it, one level at a time.
  gauge_->levelPassed = [this](int32_t level) {
    lblLevelEnchantTab_->setText(text::of("character_level", level));
  };
}

void Enchant::showTarget(bool isEnchantResult) {
  const int32_t id = target()->iteminfo_char_ID(), grade = target()->grade();
  items::hide(goEffectLevelUp_, goSkipEnchantDirection_);
  // Shown first in any case; RefreshEnchant below hides it again if the character is at its last
  // level.
  growing_->setActive(true);
  // Has to be set before RefreshEnchant, since SetStatForecast compares the forecast with this
  // level.
  curLevelForStatForecast_ = target()->_level();
  items::showStats(statUpgradeInfos_, characters::statsOf(*target()), isEnchantResult);
  // ID and grade are captured as values, so the gauge keeps this character's level curve even when
  // the card shows another one.
  gauge_->show(
      [=](int64_t exp) {
        const int32_t level = Character::ExpToLevel(id, grade, exp);
        return ExpGauge::Level{level, Character::LevelToExpMin(id, grade, level),
                               Character::LevelToExpMax(id, grade, level),
                               level >= Character::MaxLevel(grade)};
      },
      target()->_exp());
  RefreshEnchant();
}

// --- choosing

void Enchant::chooseTarget(const CharacterPtr& character) {
  // A refusal leaves both card and state as they were.
  if (refused(characters::whyNotEnchant(*character))) return;
  guiCharacter_->card->SetCharacter(character);
  guiCharacter_->SetState(ENCHANT_SELECT_FEED);
}

// Asks for feeds, or says that there are none.
const char* Enchant::hintKey() const {
  // Equipped characters and the target don't count, because AddOrRemoveEnchantFeed wouldn't accept
  // them.
  const bool hasFeeds = std::ranges::any_of(inventory()._characterList, [this](const auto& entry) {
    const Character& one = *entry.second;
    return one.seq() != target()->seq() && !characters::isEquipped(one) &&
           characters::isListed(one, ENCHANT_SELECT_FEED);
  });
  return hasFeeds ? "character_choose_feeds" : "character_no_feeds";
}

bool Enchant::isFeed(const Character& character) const {
  // Compares sequence numbers and not pointers, so another object for the same character counts as
  // well.
  return std::ranges::count(dicEnchantFeed_, character.seq(), &Character::seq) > 0;
}

void Enchant::AddOrRemoveEnchantFeed(CharacterPtr character) {
  if (character->seq() == target()->seq()) return;
  // Works as a switch: with feeds {7, 9}, a tap on 7 leaves {9}. Removal is tried first, so it
  // still works when the target can take no more. The pointer is passed by value because the
  // erased entry may be the one the caller holds.
  if (std::erase_if(dicEnchantFeed_, [&](auto& feed) { return feed->seq() == character->seq(); }) == 0) {
    if (Feeding(*target(), dicEnchantFeed_).isFull())
      return PopupManager::ShowToastID("GOODS_ENCHANT_SLOT_EXP_MAX");
    if (characters::isEquipped(*character)) return PopupManager::ShowToastID("r_char_enchnat_error2");
    dicEnchantFeed_.push_back(character);
  }
  // While choosing, the whole list is loaded again. On the confirm step it is only refreshed,
  // unless the last feed has gone; then there is nothing left to confirm and choosing resumes.
  if (guiCharacter_->GetState() != ENCHANT_SELECT_FEED_CONFIRM)
    guiCharacter_->list->LoadCharacterList();
  else if (dicEnchantFeed_.empty())
    guiCharacter_->SetState(ENCHANT_SELECT_FEED);
  else
    guiCharacter_->list->RefreshEnchantConfirm();
  // Comes after the change of state, because RefreshBtns picks the buttons by it.
  RefreshEnchant();
}

void Enchant::OnButton_btn_character_auto_select() {
  // Starts with the feeds already chosen by hand, so automatic choice only fills up what is left.
  Feeding feeding(*target(), dicEnchantFeed_);
  for (const CharacterPtr& one : guiCharacter_->list->characters()) {
    // Tested before each candidate, so the one that makes it full is still taken.
    if (feeding.isFull()) break;
    // Valuable characters and those with any experience are left for the player to choose by hand.
    // This also means that automatic choice adds nothing that confirming would have to ask about.
    if (characters::isValuable(*one) || one->_exp() >= 1 || one->seq() == target()->seq() ||
        characters::isEquipped(*one) || isFeed(*one))
      continue;
    dicEnchantFeed_.push_back(one);
    // Must go along with the push_back above, or the test for being full would lag behind the
    // list.
    feeding.add(*one);
  }
  guiCharacter_->list->LoadCharacterList();
  RefreshEnchant();
}

// --- the forecast

void Enchant::RefreshEnchant() {
  // One Feeding supplies level, price, gauge and stats, so that they all agree.
  const Feeding feeding(*target(), dicEnchantFeed_);
  const bool grows = !characters::isAtMaxLevel(*target());
  // Must be set before RefreshEnchantPrice, which reads whether this part is active to decide on
  // the discount sign.
  growing_->setActive(grows);
  goMaxLevelNotice_->setActive(!grows);
  lblLevelEnchantTab_->setText(text::of("character_level", target()->_level()));
  lblMaxLevelEnchantTab_->setText(text::of(grows ? "CHARACTER_ENCHANT_MAX1" : "CHARACTER_ENCHANT_MAX2",
                                           Character::MaxLevel(target()->grade())));
  // If the expected and the best level differ, say 12 and 14, the text names both; if they are
  // equal, it names one.
  const int32_t next = feeding.level(), best = feeding.bestLevel();
  lblEnchantNextLevel_->setText(next == best ? text::of("GOODS_ENCHANT_LEVEL_NEXT", next)
                                             : text::of("GOODS_ENCHANT_LEVEL_NEXT2", next, best));
  feedCount_->setText(dicEnchantFeed_.empty()
                          ? text::of(hintKey())
                          : text::of("character_feed_count", int64_t(dicEnchantFeed_.size())));
  RefreshBtns();
  RefreshEnchantPrice(feeding);
  // The gauge takes total experience, not the gain: 100 owned and 250 from feeds is a forecast for
  // 350.
  gauge_->forecast(target()->_exp() + feeding.expSum());
  SetStatForecast(next);
}

void Enchant::RefreshBtns() {
  // The state decides which buttons show: feeding while levels are left, two evolve buttons if
  // both ways are open, and the single one if just one is.
  const auto smelt = util::GetSmeltState(*target());
  const bool grows = smelt == SmeltState::levelUpFirst,
             confirms = guiCharacter_->GetState() == ENCHANT_SELECT_FEED_CONFIRM;
  feedSelect_.setActive(grows && !confirms);
  feedSelect_.dim(dicEnchantFeed_.empty());
  confirm_.setActive(grows && confirms);
  // Depends on the step alone; at the last level it disappears with "growing", its parent.
  goBtnAutoSelect_->setActive(!confirms);
  goBtnEvolveFix_->setActive(smelt == SmeltState::either);
  goBtnEvolveRandom_->setActive(smelt == SmeltState::either);
  evolve_.setActive(smelt == SmeltState::fixed || smelt == SmeltState::random);
  if (smelt == SmeltState::either) evolveAbout_->setText(text::of("character_evolve_about"));
  if (smelt == SmeltState::none) evolveAbout_->setText(text::of("GOODS_SMELT_ERROR2"));
  if (smelt == SmeltState::fixed) showFixedEvolve();
  if (smelt == SmeltState::random) showRandomEvolve();
}

void Enchant::showFixedEvolve() {
  const int32_t id = tables().GetCharacterEvolveItem(target()->iteminfo_char_ID(), target()->grade());
  // The table may have no such item; the icon path is then empty. The single evolve button is
  // shared with the random way, so label, amount and icon are all set anew.
  const ITEM_CHARACTER* stone = tables()._itemCharacterMap.find(id);
  evolveAbout_->setText(text::of("character_evolve_about_fixed"));
  evolve_.label->setText(text::of("pop_char_fix_smelt_title"));
  evolve_.amount->setText("1");
  evolve_.icon->setPath(stone ? portraitOf(*stone) : "");
}

void Enchant::showRandomEvolve() {
  const characters::RandomEvolve offer(*target());
  evolveAbout_->setText(text::of(offer.infoKey));
  evolve_.label->setText(text::of("pop_char_random_smelt_title"));
  evolve_.show(offer.priceType, offer.price);
}

void Enchant::RefreshEnchantPrice(const Feeding& feeding) {
  // Both buttons show the amount that ProcessCanEnchant later checks against the wallet, whichever
  // step is active.
  for (const PriceButton* button : {&feedSelect_, &confirm_})
    button->show(Character::_enchantPriceType(), feeding.charged());
  goDiscountVip_->setActive(growing_->active() && Feeding::discount() > 0);
  if (!goDiscountVip_->active()) return;
  lblEnchantDiscountVipPercent_->setText(text::format("{0}%", Feeding::discount()));
  texDiscountVipGrade_->setPath(IconTexts::GetTextureNameVIP());
}

void Enchant::SetStatForecast(int32_t level) {
  const Character& fed = *target();
  // The stats come from a sample character of the same ID and grade at the forecast level, with
  // the target's own mastery info, so the target itself isn't changed.
  const auto stats = characters::sample(fed.iteminfo_char_ID(), fed.grade(), level)
                         ->stats(tables().GetCharacterAbilityList(fed.iteminfo_char_ID(), fed.grade()),
                                 fed.OwnerUserMasteryInfo());
  // Compared with the previous forecast and not with the real level: going from 10 to 12 rises,
  // and taking a feed away to reach 11 doesn't.
  const bool rises = level > curLevelForStatForecast_;
  curLevelForStatForecast_ = level;
  // Stats without a line, and lines without a stat, are left out.
  for (size_t i = 0; i < std::min(stats.size(), statUpgradeInfos_.size()); ++i)
    statUpgradeInfos_[i]->getOrAdd<CharacterStatInfo>().SetValForecast(
        stats[i].value, tables().GetUiDefineValue(UIDefine::TYPE::CHARACTER_STAT_MAX),
        statUpgradeInfos_[i]->find("upgrade_txt"), rises);
}

// --- the request and its result

bool Enchant::ProcessCanEnchant() const {
  // A missing target or an empty list fails without a message; the other failures tell the player.
  if (!target() || dicEnchantFeed_.empty()) return false;
  const auto& grades = tables()._charEnchantInfoList;
  if (characters::isAtMaxLevel(*target())) {
    // With six entries in the table, grades up to 4 get the first message and grade 5 gets the
    // second.
    PopupManager::ShowToastID(target()->grade() < std::ssize(grades) - 1 ? "r_maxlevel_error2"
                                                                         : "r_maxlevel_error1");
    return false;
  }
  return util::CheckWallet(Character::_enchantPriceType(), Feeding(*target(), dicEnchantFeed_).charged());
}

engine::Routine Enchant::OnButton_btn_enchant_confirm() {
  if (IsGuideTutorialInProcess()) co_return;
  // A copy, because the next line strips it down to the valuable ones while the full list must
  // stay for the request.
  Characters valuable = dicEnchantFeed_;
  std::erase_if(valuable, [](const CharacterPtr& feed) { return !characters::isValuable(*feed); });
  if (!valuable.empty() &&
      !co_await guiCharacter_->confirm(
          {.popupType = PopupType::CHARACTER_ENCHANT_LIST,
           .message =
               util::withPrice(util::askToGiveUp(text::of("character_valuable_ask"),
                                                 anyImproved(valuable, &Character::userItemCharacter)),
                               Character::_enchantPriceType(), Feeding(*target(), dicEnchantFeed_).charged()),
           .arg = valuable}))
    co_return;
  // Checked after the question, since feeds and wallet can have changed while the player was
  // answering. The sequence numbers are gathered after this for the same reason.
  if (!ProcessCanEnchant()) co_return;
  std::vector<int64_t> seqs;
  for (const CharacterPtr& feed : dicEnchantFeed_) seqs.push_back(feed->seq());
  NetworkProcess::Send_CG_ENCHANT_CHARACTER(target()->seq(), std::move(seqs));
}

engine::Routine Enchant::runGauge(int64_t from, int64_t to) {
  // Gives the clip half a second before the gauge starts to move.
  co_await engine::seconds(beforeTheGauge);
  co_await gauge_->run(from, to);
}

engine::Routine Enchant::CoEnchantDirection(P_GC_ENCHANT_CHARACTER packet) {
  // The inventory has to be updated already, while the card still holds the earlier object; gauge
  // and level-up are worked out from the difference between the two.
  const CharacterPtr before = target(), after = inventory().GetCharacter(packet.userItemInfo.seq, false);
  if (!after) co_return;
  // If the card shows another character by now, or the tab is hidden, nothing is played and the
  // screen is just drawn anew.
  if (!before || before->seq() != after->seq() || !object().activeInHierarchy())
    co_return guiCharacter_->showAnew();

  // Input is blocked while the feeds' effect plays and freed before the clip, because the player
  // must be able to tap to skip that.
  InputHold hold;
  confirm_.setActive(false);
  co_await guiCharacter_->list->CoShowEnchantEffect();
  hold.release();

  const double began = engine::realTime();
  collection::stampOutcome(*guiCharacter_->resultPivot, collection::outcomeOf(packet.enchantType));
  goSkipEnchantDirection_->setActive(true);
  {
    // The gauge ends with the clip, also when the player skips that or leaves.
    const engine::Subscription gauge(
        [running = start(runGauge(before->_exp(), after->_exp()))] { running.end(); });
    co_await playSkippable(object(), "enchant_result");
  }

  // Blocked again until the result has been shown, so no tap lands while feeds, card and state are
  // being swapped.
  hold = InputHold();
  // The feeds go first, so that the new state is never drawn with characters that were used up.
  ClearEnchantFeed();
  guiCharacter_->card->SetCharacter(after, true);
  guiCharacter_->SetState(ENCHANT_SELECT_FEED, true);
  const bool hasRisen = after->_level() != before->_level();
  if (hasRisen) {
    goEffectLevelUp_->setActive(true);
    guiCharacter_->card->rejoice();
  }
  // The result stays for at least 1.5 seconds from the start of the clip, and a level-up for at
  // least 0.8 from here. Skipped after 0.4 seconds, it waits 1.1 more; after a clip of 3 seconds,
  // it waits 0.8 with a level-up and not at all without.
  co_await engine::realSeconds(
      std::max(began + leastForResult - engine::realTime(), hasRisen ? forLevelUp : 0));
  goEffectLevelUp_->setActive(false);
  collection::hideOutcome(*guiCharacter_->resultPivot);
  hold.release();
  // Called once input is free again, since it can open a popup.
  afterEnchant(*after);
}

void Enchant::afterEnchant(const Character& enchanted) {
  // The unlocking is tried only for a fully grown character, as the second call isn't reached
  // otherwise.
  if (characters::isFullyGrown(enchanted) && unlockHiddenCardOf(enchanted.userItemCharacter))
    guiCharacter_->_isUnlockHidden = true;
  // If the character can't be fed any further, the player is sent back to choose another target.
  if (refused(characters::whyNotEnchant(enchanted))) guiCharacter_->SetState(ENCHANT_SELECT_TARGET);
  guiCharacter_->ShowCharacterTitleGainPopup();
  smartPopupStore().OnEnchantCharacter(enchanted.userItemCharacter);
}

// --- evolving

void Enchant::ShowPopupEvolve(bool isRandom) {
  // The single button passes false, yet in the state `random` the result is still true; the
  // argument counts only when both ways are open.
  const auto smelt = util::GetSmeltState(*target());
  if (smelt == SmeltState::none) return PopupManager::ShowToastID("s_character_evolve_error");
  // Where only one of the two ways is open, the single button leads to that one.
  const bool byChance = smelt == SmeltState::either ? isRandom : smelt == SmeltState::random;
  guiCharacter_->openChild(
      {.popupType = PopupType::CHARACTER_EVOLVE_CONFIRM, .arg = CharacterEvolveArg{byChance, target()}});
}

engine::Routine Enchant::CoEvolveDirection(int64_t seq, USER_ITEM_OTHER masteryItem) {
  // The popup can close during the waits, so the reference is tested again before each use. Input
  // stays blocked until the popup has gone.
  if (const engine::Ref<POPUP_Base> popup = PopupManager::GetPopupRoot(PopupType::CHARACTER_EVOLVE_CONFIRM)) {
    const InputHold hold;
    showEvolveDirection(popup->object());
    co_await engine::seconds(forEvolving);
    if (popup) popup->Close();
    if (popup) co_await closed(popup->object());
  }
  const CharacterPtr evolved = inventory().GetCharacter(seq, false);
  if (!evolved) engine::logError("Invalid evolveCardSeq : " + std::to_string(seq));
  // Without the character, or when the player has moved on to a state outside enchanting, there is
  // no presentation and the screen is drawn anew.
  if (!evolved || !characters::isEnchantFamily(guiCharacter_->GetState()))
    co_return guiCharacter_->showAnew();
  ClearEnchantFeed();
  guiCharacter_->card->SetCharacter(evolved, true);
  guiCharacter_->SetState(ENCHANT_SELECT_FEED, true);
  co_await guiCharacter_->present(
      {._lstCharacter = {evolved}, ._isEvolve = true, ._userItemMasteryInfo = masteryItem});
  // Waits for the presentation to end, so that the two don't overlap.
  guiCharacter_->ShowCharacterTitleGainPopup();
}
