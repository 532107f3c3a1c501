/*
 * Shows a player's cash and Vey on their panel, and plays the amounts that leave or join them when
 * either changes. ShowChange takes its figures from the player at once, then hands the pending of
 * the last change to a new routine, so changes are shown one after the other. When a change has
 * been played, the labels are written afresh from the player. Init has to come first, because the
 * amounts are read through the pointer that it stores.
 */
#include "match/hud/hud_purses.h"

#include "data/records/match_player.h"
#include "match/core/player.h"
#include "match/core/room_rules.h"
#include "text/bitmap_money.h"
#include "ui/awaited_motions.h"
#include "ui/template_class.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const TemplateClass<HudPurses> registered{"HudPurses", "HUD_01"};

// What a bankrupt player still owes is nobody's purse.
int64_t inPurse(int64_t vey) { return std::max<int64_t>(vey, 0); }

}  // namespace

void HudPurses::Init(const Player& player, bool isHeard) {
  player_ = &player;
  isHeard_ = isHeard;
  OnReadyForPlay();
}

bool HudPurses::hasEndlessMoney() const { return player_->PlayInfo()._isGuildRaidBoss; }

bool HudPurses::hasEndlessVey() const { return player_->IsInfinityVey(); }

void HudPurses::OnReadyForPlay() {
  showMoney();
  showVey();
}

// Only the labels change here, not the player: with 5,000,000 Vey and a startMoney of 1,000,000
// the panel reads 0 and 6,000,000.
void HudPurses::ShowNoMoney(int64_t startMoney) {
  moneyText_->setText(text::bitmapMoney(0));
  veyText_->setText(text::bitmapMoney(startMoney + player_->VeyMoney));
}

void HudPurses::showMoney() {
  // A boss of a guild raid gets the endless sign with the caption. Another player with infinite
  // money gets neither figure, sign nor caption.
  const bool isTold = !hasEndlessMoney() && !player_->IsInfinityMoney();
  moneyText_->object().setActive(isTold);
  moneyInfinite_->setActive(hasEndlessMoney());
  moneyCaption_->setActive(isTold || hasEndlessMoney());
  moneyText_->setText(text::bitmapMoney(player_->PlayMoney));
}

void HudPurses::showVey() {
  // Free comes before endless, so exactly one of the three is visible: the free mark, the endless
  // sign or the figure.
  const bool isFree = IsFreeOfVey();
  veyFree_->setActive(isFree);
  veyInfinite_->setActive(!isFree && hasEndlessVey());
  veyText_->object().setActive(!isFree && !hasEndlessVey());
  veyText_->setText(text::bitmapMoney(inPurse(player_->VeyMoney)));
}

// --- changes

// The amounts are taken now, because the next change may come while this one is shown.
engine::Pending HudPurses::ShowChange(int64_t money, int64_t vey, bool veyFirst) {
  // The player already holds the new amounts, so the old ones are reckoned backwards: cash of
  // 7,000,000 after a change of -3,000,000 gives {10,000,000, 7,000,000}.
  const int64_t cash = player_->PlayMoney, brought = player_->VeyMoney;
  lastChange_ = start(DirectionOnUpdateMoney(lastChange_, {cash - money, cash},
                                             {inPurse(brought - vey), inPurse(brought)}, veyFirst));
  return lastChange_;
}

Routine HudPurses::DirectionOnUpdateMoney(engine::Pending earlier, Change money, Change vey, bool veyFirst) {
  if (!earlier.done()) co_await earlier;
  if (veyFirst) co_await DirectionOnUpdateVey(vey);
  co_await DirectionOnUpdatePlayMoney(money);
  if (!veyFirst) co_await DirectionOnUpdateVey(vey);
}

Routine HudPurses::DirectionOnUpdatePlayMoney(Change money) {
  co_await DirectionMoneyInOut(money, false, hasEndlessMoney());
  showMoney();
}

Routine HudPurses::DirectionOnUpdateVey(Change vey) {
  // Without Vey at stake nothing is counted, but showVey still has to set the free mark.
  if (!IsFreeOfVey()) co_await DirectionMoneyInOut(vey, true, hasEndlessVey());
  showVey();
}

Ref<Object> HudPurses::changePanel(bool falls, bool isVey, bool isEndless) const {
  // Endless is asked first, so cash and Vey share this pair of panels.
  if (isEndless) return falls ? endlessOut_ : endlessIn_;
  if (isVey) return falls ? veyOut_ : veyIn_;
  return falls ? moneyOut_ : moneyIn_;
}

Routine HudPurses::DirectionMoneyInOut(Change change, bool isVey, bool isEndless) {
  const auto [before, after] = change;
  // Compares the texts, not the numbers: a change that the written amount would not show opens no
  // panel. The same goes for a debt that grows, as both its ends are 0.
  if (text::bitmapMoney(before) == text::bitmapMoney(after)) co_return;
  constexpr double countTime = 1.5;
  const Ref<Object> panel = changePanel(after < before, isVey, isEndless);
  const Ref<Object> group = panel ? panel->find("group") : nullptr;
  if (!group) co_return;
  const Ref<widget::Label> label = isEndless ? nullptr : group->inChildren<widget::Label>(true);
  panel->setActive(true);
  group->setActive(true);  // the clip of its last way out has hidden it
  if (label) label->setText(text::bitmapMoney(before));
  co_await util::WaitAnimation(group, "ingame_hud_money_in");
  // Not awaited, so that the count runs while this clip plays.
  util::WaitAnimation(group, isEndless ? "ingame_hud_money_move_infinity" : "ingame_hud_money_move");
  soundCounting(true);
  if (label)
    co_await util::ChangeNumberLabel(label, before, after, countTime);
  else
    co_await engine::seconds(countTime);
  soundCounting(false);
  // What the count has hidden comes to light again.
  (isVey ? veyText_ : moneyText_)->setText(text::bitmapMoney(after));
  co_await util::WaitAnimation(group, "ingame_hud_money_out");
  panel->setActive(false);
}

Routine HudPurses::CountMoney(int64_t before, int64_t after, float time) {
  soundCounting(true);
  co_await util::ChangeNumberLabel(moneyText_, before, after, time);
  soundCounting(false);
}

void HudPurses::CountMovingVey(int64_t before, int64_t after, float time) {
  start(util::ChangeNumberLabel(moveVeyText_, before, after, time));
  start(util::ChangeNumberLabel(veyText_, before, after, time));
}

void HudPurses::soundCounting(bool on) {
  if (isHeard_) counting_.play(on);
}

// A count may be under way when the component goes, before its routine has turned the sound off.
void HudPurses::destroyed() { soundCounting(false); }
