// A character before and after: evolving it to the next grade, and into its plus form.
#include "app/application.h"
#include "app/input_hold.h"
#include "collection/characters/character_requests.h"
#include "collection/characters/character_screen.h"
#include "core/sound_manager.h"
#include "data/records/define.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/item_info.h"
#include "items/owned/book_rules.h"
#include "items/owned/development.h"
#include "items/wallet_checks.h"
#include "text/amount_in_words.h"
#include "text/string_manager.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/probability_args.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/template_class.h"

namespace {

using Cell = ITEM_character_small_list;
using items::Part;

constexpr int32_t characterType = Define::ITEM_TYPE::ITEM_TYPE_CHARACTER;
constexpr int32_t freeKind = Define::FREE_TICKET_ENCHANT_TYPE::FREE_TICKET_ENCHANT_CHARACTER;

// Draws the two sides and holds the lock that the confirming popups share. While isLock_ is true
// the back action does nothing, so a popup cannot be closed under a request that is still waiting,
// and request() refuses to send.
template <class Arg>
class BeforeAndAfter : public PopupWith<Arg> {
 public:
  // The derived popups call this before their own checks, so the back action is already bound when
  // they close early for lack of a character.
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    this->InitBack([this] {
      if (!isLock_) this->Close();
    });
    close_->setActive(!IsGuideTutorialInProcess());
  }

 protected:
  void showSides(const CharacterPtr& before, const CharacterPtr& after) {
    showStill(Cell::at(*leftItem_), before);
    showStill(Cell::at(*rightItem_), after);
  }

  // Sends no second request while the first is under way. After an answer the popup stays locked, because its
  // result is played in it; without one the player can try again.
  template <class Reply>
  engine::Task<std::optional<Reply>> request(std::function<net::Sent()> send) {
    // The exchange reads the old lock and sets it in one step, before anything suspends. A second
    // tap therefore gets nullopt without calling send, and so does a caller that has set the lock
    // itself beforehand.
    if (std::exchange(isLock_, true)) co_return std::nullopt;
    auto answer = co_await reply<Reply>(send());
    isLock_ = answer.has_value();
    co_return answer;
  }

  bool isLock_ = false;

 private:
  Part leftItem_{this, "Anchor/change/user_info_left/char_pivot"},
      rightItem_{this, "Anchor/change/user_info_right/char_pivot"}, close_{this, "btn_close"};
};

// Offers one of two ways up, chosen by _isRandom: by chance, paid from the wallet or with a free
// ticket, or to a fixed result, paid with another character as material. Just the buttons of the
// chosen way are shown.
class POPUP_character_evolve_confirm : public BeforeAndAfter<CharacterEvolveArg> {
 public:
  void OnInitialized() override {
    BeforeAndAfter::OnInitialized();
    // Everything below reaches the character through character(), which dereferences this pointer,
    // so the check has to come first.
    if (!arg()._targetChar) return Close();
    wallet_.setActive(arg()._isRandom);
    goProbability_->setActive(arg()._isRandom);
    go1BtnMaterial_->setActive(!arg()._isRandom);
    if (arg()._isRandom ? SettingRandomEvolve() : SettingFixEvolve()) return;
    PopupManager::ShowToastID("s_character_evolve_error");
    Close();
  }

 private:
  const Character& character() { return *arg()._targetChar; }

  // These two fill the popup for one way to evolve, and answer whether the character can go it.
  bool SettingRandomEvolve() {
    // The offer is worked out once and copied into both tap handlers, so the price and odds that a
    // tap uses are the ones on display. OnButton_btn_wallet_ok calls this method again to refill
    // the popup when an event has ended.
    const characters::RandomEvolve offer(character());
    mlTitle_->setText(text::of("pop_char_random_smelt_title"));
    mlInfo_->setText(text::of(offer.infoKey));
    showSides(arg()._targetChar, characters::sample(offer.resultId, offer.resultGrade));
    // The star range appears when the lower grade is known and really below the upper one: 4 to 6
    // shows it, while 5 to 5 or a lower grade of -1 hides it.
    event_->setActive(offer.minGrade >= 0 && offer.minGrade < offer.maxGrade);
    if (event_->active()) {
      ITEM_Star::at(*eventMinStarInfo_).Initialize(characterType, offer.minGrade);
      ITEM_Star::at(*eventMaxStarInfo_).Initialize(characterType, offer.maxGrade);
    }

    if (const OtherItem* free = characters::freeTicket(character(), freeKind))
      wallet_.showFreeTicket(freeKind, *free);
    else
      wallet_.show(offer.priceType, offer.price);
    wallet_.onTap([this, offer] { start(OnButton_btn_wallet_ok(offer)); });
    items::onTap(*goProbability_, *this, [this, offer] {
      // With neither an ordinary nor an event table there are no odds to open, so the tap is
      // ignored.
      if (offer.probId <= 0 && offer.eventProbId <= 0) return;
      // An event table takes the place of the single result grade. With probId 12, resultGrade 5
      // and eventProbId 30 the argument is {12, 0, 30}; with eventProbId 0 it is {12, 5, 0}.
      open({.popupType = PopupType::PROBABILITY,
            .arg = SmeltCharProbabilityArg{offer.probId, offer.eventProbId > 0 ? 0 : offer.resultGrade,
                                           offer.eventProbId}});
    });
    return offer.isPossible;
  }

  // The offer comes by value because the coroutine still needs it after the question, when the
  // caller's copy may be gone.
  engine::Routine OnButton_btn_wallet_ok(characters::RandomEvolve offer) {
    // The lock set here makes the next line return, and it also keeps the back action from closing
    // the popup meanwhile.
    if (IsGuideTutorialInProcess()) isLock_ = true;  // the tutorial sends the request itself
    if (isLock_ || refused(characters::whyNotEvolveByChance(character()))) co_return;
    // The ticket is looked up afresh at the tap instead of being remembered from the setup. Its
    // number is copied out so that nothing after the question depends on the pointer.
    const OtherItem* free = characters::freeTicket(character(), freeKind);
    const int32_t freeId = free ? free->iteminfo_ID : -1;
    // A ticket replaces the price entirely, so the wallet is checked just when there is none.
    if (!free && !util::CheckWallet(offer.priceType, offer.price)) co_return;
    if (!co_await confirm(free
                              ? text::of("char_evolve_free_ticket_pop_desc")
                              : text::of("s_check_char_evolve", amountInWords(offer.priceType, offer.price))))
      co_return;
    // The question can stay open past the end of an event, so the offer is computed again before
    // sending. If the player agreed to event table 30 and the new offer has 0, the popup is
    // refilled and nothing is sent. An offer made without an event skips this check.
    if (offer.eventProbId != 0 && offer.eventProbId != characters::RandomEvolve(character()).eventProbId) {
      PopupManager::ShowToastID("end_event_alert_desc");
      SettingRandomEvolve();
      co_return;
    }
    // Without a ticket both its kind and its number go out as -1.
    co_await request<P_GC_SMELT_CHARACTER>([this, freeId] {
      return NetworkProcess::Send_CG_SMELT_CHARACTER(character().seq(), freeId == -1 ? -1 : freeKind, freeId);
    });
  }

  // The material depends on the character's id and present grade. A result below 1 means that this
  // way is closed, and the method leaves before it touches any widget, so the caller can show its
  // message and close.
  bool SettingFixEvolve() {
    constexpr int32_t usualStoneGrade = 3;
    const int32_t id = character().iteminfo_char_ID(),
                  materialId = tables().GetCharacterEvolveItem(id, character().grade());
    if (materialId < 1) return false;
    mlTitle_->setText(text::of("pop_char_fix_smelt_title"));
    mlInfo_->setText(text::of("pop_char_fix_smelt_desc"));
    // The result is certain here, so the right side is the same character one grade higher, for
    // example 3 on the left and 4 on the right.
    showSides(arg()._targetChar, characters::sample(id, character().grade() + 1));

    // The material is drawn at the max_enchant of its own record; grade 3 stands in when the table
    // has no such record.
    const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(materialId);
    const int32_t grade = row ? row->max_enchant : usualStoneGrade;
    Cell& cell = showStill(Cell::at(*charEvolveFeed_), characters::sample(materialId, grade));
    cell.SetClickCb([=](Cell&) { util::ShowPopupItemGetInfo(characterType, materialId, grade); });
    const std::string name = strings().GetItemTypeString(characterType, materialId);
    lblEvolveFeed_->setText(name);
    // This may be empty. The button still reacts then, but the tap names the character that is
    // lacking instead of starting the evolution. The handler copies the pointer and the name,
    // since these locals are gone by the time of the tap.
    const CharacterPtr material = characters::evolveMaterial(character(), materialId);
    goMaterialDisable_->setActive(!material);
    items::onTap(*goBtnMaterial_, *this, [=, this] {
      if (!material) return PopupManager::ShowToastID("character_evolve_lacks", {name});
      start(OnButton_btn_material_evolve(material));
    });
    return true;
  }

  // Unlike the way by chance, the tutorial just returns here and leaves the lock alone, so the
  // back action keeps working.
  engine::Routine OnButton_btn_material_evolve(CharacterPtr material) {
    if (IsGuideTutorialInProcess() || isLock_) co_return;
    // Read before the question, because whether the material has been improved decides what
    // askToGiveUp is told to ask.
    const bool isImproved = developmentOf(material->userItemCharacter).isImproved();
    if (!co_await confirm(util::askToGiveUp(text::of("s_check_char_evolve_material"), isImproved,
                                            "char_evolve_improved_material")))
      co_return;
    co_await request<P_GC_SMELT_CHARACTER_MATERIAL>([=, this] {
      return NetworkProcess::Send_CG_SMELT_CHARACTER_MATERIAL(character().seq(), material->seq());
    });
  }

  Bound<widget::Label> mlTitle_{this, "Anchor/title/label"}, mlInfo_{this, "Anchor/label_info"},
      lblEvolveFeed_{this, "Anchor/buttons/1btn_material/lb_name"};
  PriceButton wallet_{this, "Anchor/buttons/btn_wallet"};
  Part goProbability_{this, "Anchor/buttons/btn_probability"},
      go1BtnMaterial_{this, "Anchor/buttons/1btn_material"},
      charEvolveFeed_{this, "Anchor/buttons/1btn_material/char_pivot"},
      goBtnMaterial_{this, "Anchor/buttons/1btn_material/btn_char"},
      goMaterialDisable_{this, "Anchor/buttons/1btn_material/btn_char/disable"};
  Part event_{this, "Anchor/change/user_info_right/event"},
      eventMinStarInfo_{this, "Anchor/change/user_info_right/event/min"},
      eventMaxStarInfo_{this, "Anchor/change/user_info_right/event/max"};
};

// Shows the character beside its plus form, sends the request, plays the effect in place, then
// closes and hands the new character to the callback.
class POPUP_character_transcend_confirm : public BeforeAndAfter<CharacterPlusArg> {
 public:
  void OnInitialized() override {
    BeforeAndAfter::OnInitialized();
    const CharacterPtr& before = arg()._preChar;
    if (!before) return Close();
    // The link runs backwards: a plus form names its base in backwardID, so the whole table is
    // searched. For a character 101, a record 205 whose backwardID is 101 gives 205 as the result.
    const ITEM_CHARACTER* plus = data::firstWhere(tables()._itemCharacterMap, [&](const ITEM_CHARACTER& row) {
      return row.backwardID == before->iteminfo_char_ID();
    });
    // The plus form is previewed at its highest grade. Without a record the right side gets id -1
    // at the present grade.
    showSides(before, plus ? characters::sample(plus->itemInfoID,
                                                util::GetCharMaxGrade(plus->itemInfoID, plus->max_enchant))
                           : characters::sample(-1, before->grade()));
    items::onTap(*goConfirmBtn_, *this, [this] { start(Send_TranscendCharacter()); });
  }

 private:
  engine::Routine Send_TranscendCharacter() {
    // With the lock already set, request() returns nullopt at once, so during the tutorial this
    // coroutine sends nothing and ends at the check of the answer.
    if (IsGuideTutorialInProcess()) isLock_ = true;
    const auto answer = co_await request<P_GC_TRANSCEND_CHARACTER_FIX>(
        [this] { return NetworkProcess::Send_CG_TRANSCEND_CHARACTER_FIX(arg()._preChar->seq()); });
    if (!answer) co_return;
    {
      // The braces bound the life of the hold: it covers the effect and is released before the
      // popup closes and the callback runs.
      const InputHold hold;
      showEvolveDirection(object());
      // Without a player there is nothing to wait for. The condition tests the player again each
      // time, so the wait also ends if it disappears while playing.
      if (const auto player = anchor_->get<engine::ClipPlayer>())
        co_await engine::until([player] { return !player || !player->playing(); });
    }
    Close();
    // The callback receives the character from the inventory, found by the seq in the answer. It
    // is skipped when that lookup finds nothing, when no callback was given or when isWanted()
    // says no.
    const CharacterPtr plus = inventory().GetCharacter(answer->resultUserItemCharacter.seq, false);
    if (plus && arg()._cb && _PopupInfo.isWanted()) arg()._cb(plus);
  }

  Part goConfirmBtn_{this, "Anchor/buttons/btn_char"}, anchor_{this, "Anchor"};
};

const Popup<POPUP_character_evolve_confirm> evolve{"POPUP_character_evolve_confirm"};
const Popup<POPUP_character_transcend_confirm> plusForm{"POPUP_character_transcend_confirm"};

}  // namespace

// Works on a popup from outside through its child names, and skips the button or the player if
// absent; the sound plays regardless. It starts the clip and returns at once, so a caller that
// must wait for the end does so itself, as Send_TranscendCharacter does.
void showEvolveDirection(engine::Object& popup) {
  if (const auto close = popup.find("btn_close")) close->setActive(false);
  if (const auto player = util::GetComponent<engine::ClipPlayer>(popup, "Anchor"))
    player->play("eff_evol_start");
  SoundManager::PlayEffect("FX_Character_Evolve");
}
