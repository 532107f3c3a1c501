/*
 * Lets the player fill the character places of a minigame from a sliding list and then start the
 * game. GUIminigameSelect owns the places and gives the list three callbacks: placeOf tells which
 * characters are taken, chosen puts one into the current place, and closing ends the selection.
 * Tapping an empty place makes it current and opens the list; tapping a filled one empties it. The
 * start needs a play left and a rested, owned character in each place, whose seq values are stored
 * before the scene changes.
 */
#include "modes/minigames/hub/character_panel.h"

#include "app/content_records.h"
#include "app/game_global.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "session/ads_manager.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/popup_types.h"
#include "ui/presentation.h"

using Cell = ITEM_character_small_list;
using minigames::CharacterPtr;

namespace {

const engine::ComponentClass<MiniGameCharacterList> list{"MiniGameCharacterList"};
const engine::ComponentClass<GUIminigameSelect> panel{"GUIminigameSelect"};
constexpr std::string_view slideIn = "lobby_minigame_character_popup_slide_in";
constexpr std::string_view slideOut = "lobby_minigame_character_popup_slide_out";
// 1 limits the list to owned characters; any other value offers the wider list.
const DeviceSaved<int32_t> showsOnlyOwned{"MINIGAME_OPTION"};
const Saved<int32_t> wasExplained{"MINIGAME_NOTICE"};

// The common base of list rows and places, with the level and lock marks off. Callers add stars,
// frame and click callback afterwards. The character may be null, as an empty place passes it.
Cell& showIn(engine::Object& place, const CharacterPtr& character) {
  Cell& cell = Cell::at(place);
  cell.Initialize(Cell::Type::CHARACTER_SMALL_ALL, character, -1, false);
  cell.SetActiveLevel(false);
  cell.SetActiveLock(false);
  cell.SetExpeditionLock(nullptr, false);
  cell.SetBanLock(nullptr, false);
  cell.SetRaidBanLock(nullptr, false);
  cell.interactable = false;  // it is not dragged
  return cell;
}

// A null character is not fresh, which lets callers pass empty places. A limit equal to now()
// already counts as rested.
bool isFresh(const CharacterPtr& character) {  // owned, and rested since its last game
  return character && character->seq() > 0 && character->userItemCharacter.minigame_limittime <= now();
}

}  // namespace

// --- the list

void MiniGameCharacterList::Row::Show(const CharacterPtr& character) {
  Cell& cell = showIn(*place, character);
  const bool isOwned = character->seq() > 0;
  cell.SetOffHighGradeFrame();
  cell.SetActiveStarInfo(isOwned);
  _goDontHave->setActive(!isOwned);
  cell.StartCheckMinigameTime(*_goRemainTime, *_lblRemainTime);
}

void MiniGameCharacterList::Initialize() {
  object().setActive(true);
  close();
  items::onTap(*background_, *this, [this] { hide(); });
  items::onTap(*onlyOwned_, *this, [this] {
    // Any value other than 1 turns into 1, and 1 into 0. It is stored before fill, which reads it
    // again.
    showsOnlyOwned.set(showsOnlyOwned == 1 ? 0 : 1);
    fill();
  });
  rows_.decorate = [this](Row& row) {
    // Without a callback no character counts as placed. A place of 0 gives the text key
    // minigame_Select01, a place of 2 gives minigame_Select03.
    const int32_t place = placeOf ? placeOf(*row.item()) : -1;
    row._goPlayerNumber->setActive(place >= 0);
    if (place >= 0) row._lblPlayerNumber->setText(text::of("minigame_Select0" + std::to_string(place + 1)));
    Cell::at(*row.place).SetClickCb([this](Cell& cell) {
      const CharacterPtr character = cell._character();
      // A tap on a character that is resting, not owned or already placed does nothing, and the
      // list stays open.
      if (isFresh(character) && placeOf(*character) < 0) {
        // Must come before hide: hide calls closing, which clears the current place, and chosen
        // would then have nowhere to put the character.
        chosen(character);
        hide();
      }
    });
  };
  fill();
}

void MiniGameCharacterList::close() {
  isOpen_ = false;
  // Sets the pose of the slide-out directly, so the list starts closed without a visible motion.
  if (const auto player = object().get<engine::ClipPlayer>()) player->sample(slideOut, 1);
  items::hide(background_, notice_);
}

void MiniGameCharacterList::fill() {
  checker_->setActive(showsOnlyOwned == 1);
  rows_.set(minigames::offered(showsOnlyOwned == 1));
}

void MiniGameCharacterList::show() {
  if (isOpen_) return;
  // Set before the motion starts, so a second call during it does not start another.
  isOpen_ = true;
  start(slide(true));
}

void MiniGameCharacterList::hide() {
  if (!isOpen_) return;
  isOpen_ = false;
  if (closing) closing();
  start(slide(false));
}

engine::Routine MiniGameCharacterList::slide(bool isIn) {
  // Lives until the routine ends, so it covers the whole wait for the motion.
  const InputHold hold;
  background_->setActive(isIn);
  const auto notice = notice_->get<engine::ClipPlayer>();
  if (!isIn && notice && notice_->active()) notice->play("common_popup_out");
  co_await util::WaitAnimation(engine::Ref<engine::Object>(object()), isIn ? slideIn : slideOut);
  if (!isIn) notice_->setActive(false);
  // The notice appears only after a slide in, and only while the saved value is 0; it is set to 1
  // first, so later openings skip this.
  if (!isIn || wasExplained != 0) co_return;
  wasExplained.set(1);
  notice_->setActive(true);
  if (notice) notice->play("common_popup_in");
}

// --- the places

void GUIminigameSelect::Initialize(int32_t game, MiniGameCharacterList& list) {
  game_ = game;
  list_ = list;
  items::onTap(*start_, *this, [this] { OnButton_btn_start(); });
  items::onTap(*rewards_, *this, [game] {
    PopupManager::ShowPopupEx({.popupType = PopupType::MINIGAME_SCORE_REWARD, .arg = game});
  });
  items::onTap(*allSelect_, *this, [this] { OnButton_btn_all_select(); });
  // The callbacks are set before list.Initialize(), because its first fill already marks rows
  // through placeOf.
  list.placeOf = [this](const Character& one) { return placeOf(one); };
  list.chosen = [this](const CharacterPtr& one) { take(one); };
  list.closing = [this] {
    currentSelect_ = nullptr;
    UpdateIcon();
  };
  ClearSelectCharacter();
  list.Initialize();
  RefreshBestScore();
}

void GUIminigameSelect::ClearSelectCharacter() {
  currentSelect_ = nullptr;
  for (Place& place : places_) SetData(place, nullptr);
  // The list is not known before Initialize, so it is tested here.
  if (list_) list_->refresh();
  UpdateIcon();
}

void GUIminigameSelect::RefreshBestScore() {
  const int32_t best = miniGames().MinigameScore(game_);
  lblBest_->setText(std::to_string(best));
  // A best score of 0 is treated as no score: the number is hidden and the other object takes its
  // place.
  lblBest_->object().setActive(best != 0);
  goNoneScore_->setActive(best == 0);
}

void GUIminigameSelect::SetData(Place& place, CharacterPtr character) {
  place.character = character;
  // Hit points appear for the tabtab game alone, and only in a filled place.
  place._goHp->setActive(game_ == Define::MINIGAME_TYPE::tabtab && character);
  place._lblHp->setText(character ? std::to_string(minigames::hitPoints(*character)) : "");
  place._goNoneCharacter->setActive(!character);
  Cell& cell = showIn(*place.cell, character);
  constexpr int32_t framedStars = 6;
  // Below six stars the frame is taken off: five stars lose it, six keep it.
  if (character && character->_star() < framedStars) cell.SetOffHighGradeFrame();
  // The callback keeps a reference to the place, so the elements of places_ must not move while
  // the cells can be tapped.
  cell.SetClickCb([this, &place](Cell&) { OnTouchSelect(place); });
}

void GUIminigameSelect::OnTouchSelect(Place& place) {
  if (place.character) {
    SetData(place, nullptr);
    list_->refresh();
    return UpdateIcon();
  }
  // Set before the list opens, as take needs to know which place the choice is for.
  currentSelect_ = &place;
  UpdateIcon();
  list_->show();
}

void GUIminigameSelect::take(const CharacterPtr& character) {
  if (!currentSelect_) return;
  SetData(*currentSelect_, character);
  if (const auto player = currentSelect_->cell->get<engine::ClipPlayer>()) player->replay("common_stamp_in");
  list_->refresh();
}

int32_t GUIminigameSelect::placeOf(const Character& character) const {
  // Compared by character id, not by pointer or seq, so another copy of a placed character counts
  // as placed too.
  for (int32_t i = 0; i < std::ssize(places_); ++i)
    if (places_[i].character && places_[i].character->iteminfo_char_ID() == character.iteminfo_char_ID())
      return i;
  return -1;
}

void GUIminigameSelect::UpdateIcon() {
  const Place* empty = nullptr;
  for (const Place& place : places_) {
    // Keeps the first empty place. The lead icon points to it unless a place is being selected,
    // and the button effect needs all places filled.
    if (!place.character && !empty) empty = &place;
    place._goSelectingEffect->setActive(&place == currentSelect_);
  }
  goButtonEffect_->setActive(!empty);
  goLeadIcon_->setActive(empty && !currentSelect_);
  if (empty) goLeadIcon_->setWorldPosition(empty->_goSelectingEffect->worldPosition());
}

void GUIminigameSelect::CheckPlayCount() {
  const minigames::Plays plays = minigames::plays(now());
  goRemainTime_->setActive(plays.isCharging);
  if (plays.isCharging) lblRemainTime_->setText(strings().TimeToStrHMS(plays.untilNext));
  lblPlayCount_->setText(text::format("{0}/{1}", plays.left, plays.most));
}

void GUIminigameSelect::OnButton_btn_all_select() {
  // Asks placeOf anew for each place, after the previous one was filled, so a character is not put
  // into two places.
  const auto isFree = [this](const CharacterPtr& one) { return isFresh(one) && placeOf(*one) < 0; };
  bool isShort = false;
  for (Place& place : places_) {
    if (place.character) continue;
    const auto next = std::ranges::find_if(list_->all(), isFree);
    if (next == list_->all().end())
      isShort = true;
    else
      SetData(place, *next);
  }
  // One toast at the end, however many places stayed empty; those that could be filled keep their
  // character.
  if (isShort) PopupManager::ShowToastID("minigame_AutoSelectAlert");
  list_->refresh();
  UpdateIcon();
}

void GUIminigameSelect::OnButton_btn_start() {
  // Checked before the places: with no play left the advert is offered even if nobody is selected.
  if (minigames::plays(now()).left < 1) return offerAdvert();
  // An empty place fails here as well, since isFresh is false for null; that makes the dereference
  // below valid.
  if (!std::ranges::all_of(places_, isFresh, &Place::character))
    return PopupManager::ShowToastID("minigame_NoCharacterSelect");
  MiniGameInfo& chosen = miniGames().miniGameInfo;
  // Cleared first, so that seq values from an earlier start are not kept. The new ones follow the
  // order of the places.
  chosen.Clear();
  for (const Place& place : places_) chosen.selectedSeq.push_back(place.character->seq());
  global().ChangeScene(game_ == Define::MINIGAME_TYPE::tabtab ? SCENE::SCENE_MINIGAME_TAPTAP
                                                              : SCENE::SCENE_MINIGAME_PENALTY);
}

void GUIminigameSelect::offerAdvert() {
  if (AdsManager::canWatch(ADVERTISING_TYPE::AD_MINIGAME))
    PopupManager::ShowPopupEx({.popupType = PopupType::MINIGAME_POPUP_AD});
  else
    PopupManager::ShowToastID("ad_minigame_wing_charge");
}
