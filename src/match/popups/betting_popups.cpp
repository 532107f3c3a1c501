#include "match/popups/betting_popups.h"

#include "app/game_global.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "match/core/galaxy_rule.h"
#include "match/core/ingame_main.h"
#include "match/core/room_rules.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/team_colors.h"
#include "rules/board/rounding.h"
#include "rules/play_type_helper.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

namespace {

const MatchPopup<popup_betting> plain{"popup_betting", "INGAME_POPUP_BETTING"};
const MatchPopup<popup_betting_camp> camp{"popup_betting_camp", "INGAME_POPUP_BETTING_CAMP"};
const MatchPopup<popup_betting_stack> stack{"popup_betting_stack", "INGAME_POPUP_BETTING_STACK"};
const MatchPopup<popup_betting_sweety> sweety{"popup_betting_sweety", "INGAME_POPUP_BETTING_SWEETY"};

}  // namespace

// --- confirming

void popup_bet::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  on_->clicked.set([this] { Ok(); }, this);
  if (!IsForOwnVey()) back_->setText(strings().GetString("match_bet_lent"));
  showFree(false);
}

void popup_bet::showFree(bool free) {
  free |= IsFreeOfVey();
  free_->setActive(free);
  fee_->object().setActive(!free);
  arrow_->setActive(!free);
}

void popup_bet::offer(int32_t blockID) {
  block_ = &main().ExpectBlock(blockID);
  bettingType_ = 0;
  confirmBy(Confirm::nothing);
}

// The player's panel comes along: the fee is paid from the Vey on it.
void popup_bet::open(Hud hud) {
  takesBackKey_ = !global().isIngameTutorial;  // the tutorial teaches to bet
  popup_base::Show();
  hud_ = IsFreeOfVey() ? Hud::stays : hud;
  if (hud_ != Hud::stays)
    popups().liftHud(ingame_popup_manager::Lift::upWithVey, hud_ == Hud::joins ? hudPlace_.get() : nullptr);
}

engine::Pending popup_bet::OnClosing() {
  const Hud hud = std::exchange(hud_, Hud::stays);
  if (hud == Hud::stays) return {};
  const engine::Pending back = popups().liftHud(ingame_popup_manager::Lift::back, nullptr);
  return hud == Hud::joins ? back : engine::Pending();  // the popup waits for a panel that stood on it
}

void popup_bet::confirmBy(Confirm confirm) {
  off_->object().setActive(confirm == Confirm::nothing);
  on_->object().setActive(confirm == Confirm::withFee);
}

void popup_bet::showFee(int64_t fee) { fee_->setText(text::bitmapMoney(fee)); }

int64_t popup_bet::secondFee(int32_t firstStep) const {
  const int64_t paid =
      block_->GetBuffControl().GetBuffByType(firstStep) ? main().GetBettingFee(*block_, 1) : 0;
  return main().GetBettingFee(*block_, 2) - paid;
}

void popup_bet::OnClosed(bool bOk) {
  main().OnUseBetting(bOk ? bettingType_ : BUFF_TYPE::BFT_NONE, block_->Id());
}

// --- the toll before and after

void popup_toll_bet::Init(ingame_popup_manager& popups) {
  popup_bet::Init(popups);
  noneOn_->clicked.set([this] { Ok(); }, this);
}

void popup_toll_bet::offer(int32_t blockID) {
  popup_bet::offer(blockID);
  blockName_->setText(nameOfBlock(blockID));
  nowToll_->setText(text::bitmapMoney(currentToll()));
  applyToll_->setText(text::bitmapMoney(currentToll()));
  goToolTip_->setActive(NeedsToolTip());
  tips_[0]->setActive(true);
  tips_[1]->setActive(false);
}

void popup_toll_bet::confirmBy(Confirm confirm) {
  popup_bet::confirmBy(confirm);
  noneOn_->object().setActive(confirm == Confirm::free);
}

void popup_toll_bet::choose(int32_t bettingType, Confirm confirm, int64_t toll) {
  bettingType_ = bettingType;
  confirmBy(confirm);
  applyToll_->setText(text::bitmapMoney(toll));
  tips_[0]->setActive(false);
  tips_[1]->setActive(true);
}

int64_t popup_toll_bet::currentToll() const { return main().GetBlockCurrentToll(block_); }

double popup_toll_bet::factorOf(int32_t buffType) {
  const BUFF_INFO* bet = tables().GetBuffInfo(buffType);
  return bet ? bet->value : 1;
}

int64_t popup_toll_bet::tollWith(double betFactor, int32_t replacedBuff) const {
  const BUFF_INFO* replaced = block_->GetBuffControl().GetBuffByType(replacedBuff);
  if (replaced && replaced->value > 0) betFactor /= replaced->value;
  return util::GetMoneyFromDoubleType(betFactor * static_cast<double>(currentToll()));
}

// --- to bet or not

void popup_betting::Init(ingame_popup_manager& popups) {
  popup_toll_bet::Init(popups);
  none_->clicked.set([this] { SelectNoneBetting(); }, this);
  high_->clicked.set([this] { SelectHighBetting(); }, this);
}

void popup_betting::Show(int32_t blockID, int64_t curVeyMoney) {
  offer(blockID);
  mark(nullptr);
  // A bet that is too dear is marked, but may be chosen all the same.
  highTooDear_->setActive(curVeyMoney < main().GetBettingFee(*block_, step_));
  const bool addsUp = earlierBet() != nullptr;
  galaxyTitleGo_->setActive(addsUp);
  galaxyTextGo_->setActive(addsUp);
  defaultTextGo_->setActive(!addsUp);
  titleFrame_->setActive(!addsUp);
  bettingLabel_->setText(strings().Format("btn_batting_multiple", {factor()}));
  open(step_ == 1 ? Hud::joins : Hud::rises);
}

const BUFF_INFO* popup_betting::earlierBet() const {
  return IsGalaxy(EGalaxy::InfinityBetting) ? block_->GetBuffControl().GetBuffByType(step_) : nullptr;
}

double popup_betting::factor() const {
  const BUFF_INFO* earlier = earlierBet();
  return factorOf(step_) + (earlier && earlier->value > 1 ? earlier->value : 0);
}

int64_t popup_betting::tollAfterBet() const { return tollWith(factor(), earlierBet() ? step_ : 0); }

void popup_betting::mark(const Bound<engine::Object>* chosen) {
  for (const auto* one : {&noneMark_, &highMark_}) (*one)->setActive(one == chosen);
}

void popup_betting::SelectNoneBetting() {
  mark(&noneMark_);
  choose(BUFF_TYPE::BFT_NONE, Confirm::free, currentToll());
}

void popup_betting::SelectHighBetting() {
  main().server().noteClick(MatchServer::Click::highBet);
  mark(&highMark_);
  showFree(false);
  showFee(main().GetBettingFee(*block_, step_));
  choose(step_, Confirm::withFee, tollAfterBet());
}

// --- at the camp fire

int32_t cookingTurns(const CAMP_COOK_DATA& dish) { return IsTeamMatch() ? dish.turn_team : dish.turn; }

void popup_betting_camp::Init(ingame_popup_manager& popups) {
  popup_betting::Init(popups);
  none_cook_button_->clicked.set([this] { chooseDish(false); }, this);
  betting_cook_button_->clicked.set([this] { chooseDish(true); }, this);
}

void popup_betting_camp::Show(int32_t blockID, int64_t curVeyMoney, int32_t cook_id) {
  popup_betting::Show(blockID, curVeyMoney);
  const bool cooks = cook_id != -1;
  none_->object().setActive(!cooks);
  high_->object().setActive(!cooks);
  betting_cook_parents_->setActive(cooks);
  none_select_cook_->setActive(false);
  able_select_cook_->setActive(false);

  const int32_t season = tables().GetMapSeason(global().RoomInfo.mapID);
  const CAMP_COOK_DATA* dish = cooks ? tables().GetCampData(season, cook_id) : nullptr;
  if (!dish) return;
  cook_sprite_->setName(dish->sprite_name.str());
  turn_cook_->setText(strings().Format("betting_cook_turn", {cookingTurns(*dish)}));
}

void popup_betting_camp::chooseDish(bool cook) {
  none_select_cook_->setActive(!cook);
  able_select_cook_->setActive(cook);
  showFree(true);
  choose(cook ? step_ : BUFF_TYPE::BFT_NONE, Confirm::withFee, tollAfterBet());
}

// --- in two steps

void popup_betting_stack::Init(ingame_popup_manager& popups) {
  popup_toll_bet::Init(popups);
  low_->clicked.set([this] { SelectLowBetting(); }, this);
  high_->clicked.set([this] { SelectHighBetting(); }, this);
}

void popup_betting_stack::Show(int32_t blockID, bool isEnableBetting2) {
  offer(blockID);
  mark(nullptr);
  high_->setUsable(isEnableBetting2);
  highLocked_->setActive(!isEnableBetting2);
  open(Hud::joins);
}

void popup_betting_stack::mark(const Bound<engine::Object>* chosen) {
  for (const auto* one : {&lowMark_, &highMark_}) (*one)->setActive(one == chosen);
}

void popup_betting_stack::SelectLowBetting() {
  mark(&lowMark_);
  showFee(main().GetBettingFee(*block_, 1));
  choose(BUFF_TYPE::BFT_BETTING_TYPE_1, Confirm::withFee, tollWith(factorOf(BUFF_TYPE::BFT_BETTING_TYPE_1)));
}

void popup_betting_stack::SelectHighBetting() {
  main().server().noteClick(MatchServer::Click::highBet);
  mark(&highMark_);
  showFee(secondFee(BUFF_TYPE::BFT_BETTING_TYPE_1));
  choose(BUFF_TYPE::BFT_BETTING_TYPE_2, Confirm::withFee,
         tollWith(factorOf(BUFF_TYPE::BFT_BETTING_TYPE_2), BUFF_TYPE::BFT_BETTING_TYPE_1));
}

// --- with sweets

void popup_betting_sweety::Init(ingame_popup_manager& popups) {
  popup_bet::Init(popups);
  off_->clicked.set([this] { Ok(); }, this);
  cookie_->clicked.set([this] { select(cookie); }, this);
  choco_->clicked.set([this] { select(choco); }, this);
  candy_->clicked.set([this] { select(candy); }, this);
}

void popup_betting_sweety::Show(int64_t playerID, int32_t blockID, int32_t chocoValue, int32_t candyCount) {
  offer(blockID);
  mark({});
  const bool hasChoco = chocoValue != -1, isCookie = !hasChoco && candyCount != -1;
  cookie_->object().setActive(isCookie);
  choco_->object().setActive(!isCookie);
  choco_->setUsable(false);
  candy_->setUsable(false);
  candyDone_->setActive(false);
  candyLocked_->setActive(candyCount == -1);
  candyLocked_->setScale({1, 1, 1});  // it has shrunk if it was opened before
  open(PlayTypeHelper::IsPlayTypeFree(global().RoomInfo.playType) ? Hud::stays : Hud::joins);
  popups().SeeThroughBackdrop(true);
  restart(ActiveButtonSelect(playerID, hasChoco, candyCount), "ActiveButtonSelect");
}

engine::Routine popup_betting_sweety::ActiveButtonSelect(int64_t playerID, bool hasChoco,
                                                         int32_t candyCount) {
  if (candyCount != -1 && showPopupPlayerListAfterCurtainCall_.insert(playerID).second) {
    candyLocked_->setActive(true);
    co_await util::WaitAnimation(candy_->object(), "ani_betting_open_candy");
    candyLocked_->setActive(false);
  }
  if (!IsShow()) co_return;  // answered meanwhile
  const bool hasCandy = candyCount > 0;
  candy_->setUsable(hasCandy);
  candyDone_->setActive(candyCount == 0);
  choco_->setUsable(hasChoco);
  if (hasChoco)
    select(choco);
  else if (hasCandy)
    select(candy);
}

void popup_betting_sweety::mark(std::optional<Sweet> sweet) {
  for (int i = cookie; i <= candy; ++i) {
    marks_[i]->setActive(sweet == i);
    infos_[i]->setActive(sweet == i);
  }
}

void popup_betting_sweety::select(Sweet sweet) {
  mark(sweet);
  bettingType_ = sweet;
  confirmBy(sweet == cookie ? Confirm::nothing : Confirm::withFee);
  if (sweet == choco) {
    chocoText_->setText(strings().GetString("apply_choco_betting"));
    showFee(main().GetBettingFee(*block_, 1));
  }
  if (sweet == candy) showFee(secondFee(BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO));
}

void popup_betting_sweety::OnClosed(bool /*bOk*/) { popup_bet::OnClosed(true); }
