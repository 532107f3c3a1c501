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
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"

namespace {

const MatchPopup<popup_betting> plain{"popup_betting", "INGAME_POPUP_BETTING"};
const MatchPopup<popup_betting_camp> camp{"popup_betting_camp", "INGAME_POPUP_BETTING_CAMP"};
const MatchPopup<popup_betting_stack> stack{"popup_betting_stack", "INGAME_POPUP_BETTING_STACK"};
const MatchPopup<popup_betting_sweety> sweety{"popup_betting_sweety", "INGAME_POPUP_BETTING_SWEETY"};

std::string money(int64_t amount) { return StringManager::GetStringFromMoney(amount, true); }

}  // namespace

// --- confirming --------------------------------------------------------------------------------------------

void popup_bet::Init(ingame_popup_manager& popups) {
  popup_base::Init(popups);
  _on->clicked.set([this] { Ok(); }, this);
  showFree(false);
}

void popup_bet::showFree(bool free) {
  free |= IsFreeOfVey();
  _free->setActive(free);
  _fee->object().setActive(!free);
  _arrow->setActive(!free);
}

void popup_bet::offer(int32_t blockID) {
  _block = &main().ExpectBlock(blockID);
  _bettingType = 0;
  confirmBy(Confirm::nothing);
}

// The player's panel comes along: the fee is paid from the Vey on it.
void popup_bet::open(Hud hud) {
  _takesBackKey = !GameGlobal::Instance().isIngameTutorial;  // there the bet is the lesson
  popup_base::Show();
  _hud = IsFreeOfVey() ? Hud::stays : hud;
  if (_hud != Hud::stays) popups().liftHud(true, _hud == Hud::joins ? _hudPlace.get() : nullptr);
}

engine::Pending popup_bet::OnClosing() {
  const Hud hud = std::exchange(_hud, Hud::stays);
  const engine::Pending back = hud == Hud::stays ? engine::Pending() : popups().liftHud(false, nullptr);
  return hud == Hud::joins ? back : engine::Pending();
}

void popup_bet::confirmBy(Confirm confirm) {
  _off->object().setActive(confirm == Confirm::nothing);
  _on->object().setActive(confirm == Confirm::withFee);
}

void popup_bet::showFee(int64_t fee) { _fee->setText(money(fee)); }

int64_t popup_bet::secondFee(int32_t firstStep) const {
  const int64_t paid =
      _block->GetBuffControl().GetBuffByType(firstStep) ? main().GetBettingFee(*_block, 1) : 0;
  return main().GetBettingFee(*_block, 2) - paid;
}

void popup_bet::OnClosed(bool bOk) { main().OnUseBetting(bOk ? _bettingType : 0, _block->Id()); }

// --- the toll before and after -----------------------------------------------------------------------------

void popup_toll_bet::Init(ingame_popup_manager& popups) {
  popup_bet::Init(popups);
  _noneOn->clicked.set([this] { Ok(); }, this);
}

void popup_toll_bet::offer(int32_t blockID) {
  popup_bet::offer(blockID);
  _blockName->setText(nameOfBlock(blockID));
  _nowToll->setText(money(currentToll()));
  _applyToll->setText(money(currentToll()));
  _goToolTip->setActive(NeedsToolTip());
  _tips[0]->setActive(true);
  _tips[1]->setActive(false);
}

void popup_toll_bet::confirmBy(Confirm confirm) {
  popup_bet::confirmBy(confirm);
  _noneOn->object().setActive(confirm == Confirm::free);
}

void popup_toll_bet::choose(int32_t bettingType, Confirm confirm, int64_t toll) {
  _bettingType = bettingType;
  confirmBy(confirm);
  _applyToll->setText(money(toll));
  _tips[0]->setActive(false);
  _tips[1]->setActive(true);
}

int64_t popup_toll_bet::currentToll() const { return main().GetBlockCurrentToll(_block); }

double popup_toll_bet::factorOf(int32_t buffType) {
  const BUFF_INFO* bet = DataManager::get().GetBuffInfo(buffType);
  return bet ? bet->value : 1;
}

int64_t popup_toll_bet::tollWith(double betFactor, int32_t replacedBuff) const {
  double factor = _block->GetMultiplyValue() * betFactor;
  const BUFF_INFO* replaced = _block->GetBuffControl().GetBuffByType(replacedBuff);
  if (replaced && replaced->value > 0) factor /= replaced->value;
  return util::GetMoneyFromDoubleType(factor * static_cast<double>(_block->GetToll(_block->Grade())) *
                                      GameGlobal::Instance().RoomInfo.multiplyValue * 0.01);
}

// --- to bet or not -----------------------------------------------------------------------------------------

void popup_betting::Init(ingame_popup_manager& popups) {
  popup_toll_bet::Init(popups);
  _none->clicked.set([this] { SelectNoneBetting(); }, this);
  _high->clicked.set([this] { SelectHighBetting(); }, this);
}

void popup_betting::Show(int32_t blockID, int64_t curVeyMoney) {
  offer(blockID);
  mark(false, false);
  _highTooDear->setActive(curVeyMoney <
                          main().GetBettingFee(*_block, _step));  // it may be chosen all the same
  const bool addsUp = earlierBet() != nullptr;
  _galaxyTitleGo->setActive(addsUp);
  _galaxyTextGo->setActive(addsUp);
  _defaultTextGo->setActive(!addsUp);
  _titleFrame->setActive(!addsUp);
  _bettingLabel->setText(StringManager::Instance().Format("btn_batting_multiple", {factor()}));
  open(_step == 1 ? Hud::joins : Hud::rises);
}

const BUFF_INFO* popup_betting::earlierBet() const {
  return IsGalaxy(EGalaxy::InfinityBetting) ? _block->GetBuffControl().GetBuffByType(_step) : nullptr;
}

double popup_betting::factor() const {
  const BUFF_INFO* earlier = earlierBet();
  return factorOf(_step) + (earlier && earlier->value > 1 ? earlier->value : 0);
}

int64_t popup_betting::tollAfterBet() const { return tollWith(factor(), earlierBet() ? _step : 0); }

void popup_betting::mark(bool none, bool high) {
  _noneMark->setActive(none);
  _highMark->setActive(high);
}

void popup_betting::SelectNoneBetting() {
  mark(true, false);
  choose(0, Confirm::free, currentToll());
}

void popup_betting::SelectHighBetting() {
  main().server().noteClick(MatchServer::Click::highBet);
  mark(false, true);
  showFree(false);
  showFee(main().GetBettingFee(*_block, _step));
  choose(_step, Confirm::withFee, tollAfterBet());
}

// --- at the camp fire --------------------------------------------------------------------------------------

void popup_betting_camp::Init(ingame_popup_manager& popups) {
  popup_betting::Init(popups);
  _none_cook_button->clicked.set([this] { chooseDish(false); }, this);
  _betting_cook_button->clicked.set([this] { chooseDish(true); }, this);
}

void popup_betting_camp::Show(int32_t blockID, int64_t curVeyMoney, int32_t cook_id) {
  popup_betting::Show(blockID, curVeyMoney);
  const bool cooks = cook_id != -1;
  _none->object().setActive(!cooks);
  _high->object().setActive(!cooks);
  _betting_cook_parents->setActive(cooks);
  _none_select_cook->setActive(false);
  _able_select_cook->setActive(false);

  const DataManager& data = DataManager::get();
  const ROOM_INFO& room = GameGlobal::Instance().RoomInfo;
  const CAMP_COOK_DATA* dish = cooks ? data.GetCampData(data.GetMapSeason(room.mapID), cook_id) : nullptr;
  if (!dish) return;
  const int32_t turns = PlayTypeHelper::IsPlayTypeTeam(room.playType) ? dish->turn_team : dish->turn;
  _cook_sprite->setName(dish->sprite_name.str());
  _turn_cook->setText(StringManager::Instance().Format("betting_cook_turn", {turns}));
}

void popup_betting_camp::chooseDish(bool cook) {
  _none_select_cook->setActive(!cook);
  _able_select_cook->setActive(cook);
  showFree(true);
  showFee(main().GetBettingFee(*_block, _step));
  choose(cook ? _step : 0, Confirm::withFee, tollAfterBet());
}

// --- in two steps ------------------------------------------------------------------------------------------

void popup_betting_stack::Init(ingame_popup_manager& popups) {
  popup_toll_bet::Init(popups);
  _low->clicked.set([this] { SelectLowBetting(); }, this);
  _high->clicked.set([this] { SelectHighBetting(); }, this);
}

void popup_betting_stack::Show(int32_t blockID, bool isEnableBetting2) {
  offer(blockID);
  mark(false, false);
  _high->setUsable(isEnableBetting2);
  _highLocked->setActive(!isEnableBetting2);
  open(Hud::joins);
}

void popup_betting_stack::mark(bool low, bool high) {
  _lowMark->setActive(low);
  _highMark->setActive(high);
}

void popup_betting_stack::SelectLowBetting() {
  mark(true, false);
  showFee(main().GetBettingFee(*_block, 1));
  choose(1, Confirm::withFee, tollWith(factorOf(BUFF_TYPE::BFT_BETTING_TYPE_1)));
}

void popup_betting_stack::SelectHighBetting() {
  main().server().noteClick(MatchServer::Click::highBet);
  mark(false, true);
  showFee(secondFee(BUFF_TYPE::BFT_BETTING_TYPE_1));
  choose(2, Confirm::withFee,
         tollWith(factorOf(BUFF_TYPE::BFT_BETTING_TYPE_2), BUFF_TYPE::BFT_BETTING_TYPE_1));
}

// --- with sweets -------------------------------------------------------------------------------------------

void popup_betting_sweety::Init(ingame_popup_manager& popups) {
  popup_bet::Init(popups);
  _off->clicked.set([this] { Ok(); }, this);
  _cookie->clicked.set([this] { select(cookie); }, this);
  _choco->clicked.set([this] { select(choco); }, this);
  _candy->clicked.set([this] { select(candy); }, this);
}

void popup_betting_sweety::Show(int64_t playerID, int32_t blockID, int32_t chocoValue, int32_t candyCount,
                                bool isCandyTime) {
  offer(blockID);
  mark({});
  const bool hasChoco = chocoValue != -1, onlyCookie = !hasChoco && isCandyTime;
  _cookie->object().setActive(onlyCookie);
  _choco->object().setActive(!onlyCookie);
  _choco->setUsable(false);
  _candy->setUsable(false);
  _candyDone->setActive(false);
  _candyLocked->setActive(candyCount == -1);
  open(PlayTypeHelper::IsPlayTypeFree(GameGlobal::Instance().RoomInfo.playType) ? Hud::stays : Hud::joins);
  popups().SeeThroughBackdrop(true);
  stop("ActiveButtonSelect");
  start(ActiveButtonSelect(playerID, hasChoco, candyCount), "ActiveButtonSelect");
}

engine::Routine popup_betting_sweety::ActiveButtonSelect(int64_t playerID, bool hasChoco,
                                                         int32_t candyCount) {
  if (candyCount != -1 && _showPopupPlayerListAfterCurtainCall.insert(playerID).second) {
    _candyLocked->setActive(true);
    co_await util::WaitAnimation(_candy->object(), "ani_betting_open_candy");
    _candyLocked->setActive(false);
  }
  if (!IsShow()) co_return;  // answered meanwhile
  const bool hasCandy = candyCount > 0;
  _candy->setUsable(hasCandy);
  _candyDone->setActive(candyCount == 0);
  _choco->setUsable(hasChoco);
  if (hasChoco)
    select(choco);
  else if (hasCandy)
    select(candy);
}

void popup_betting_sweety::mark(std::optional<Sweet> sweet) {
  for (int i = cookie; i <= candy; ++i) {
    _marks[i]->setActive(sweet == i);
    _infos[i]->setActive(sweet == i);
  }
}

void popup_betting_sweety::select(Sweet sweet) {
  mark(sweet);
  _bettingType = sweet;
  confirmBy(sweet == cookie ? Confirm::nothing : Confirm::withFee);
  if (sweet == choco) {
    _chocoText->setText(StringManager::Instance().GetString("apply_choco_betting"));
    showFee(main().GetBettingFee(*_block, 1));
  }
  if (sweet == candy) showFee(secondFee(BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO));
}

void popup_betting_sweety::OnClosed(bool /*bOk*/) { popup_bet::OnClosed(true); }
