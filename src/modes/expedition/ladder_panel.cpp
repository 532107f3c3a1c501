#include "modes/expedition/ladder_panel.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/characters/small_character.h"
#include "items/owned/inventory.h"
#include "modes/expedition/expedition_loadout.h"
#include "modes/expedition/expedition_manager.h"
#include "modes/expedition/loadout_popup.h"
#include "net/game/network_manager.h"
#include "net/messages/expedition.h"
#include "net/web/web_network_mgr.h"
#include "platform/front/local_push.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/while_allowed.h"

using State = Define::EXPEDITION_STATE_TYPE;
using Enemy = Expedition_Enemy;
using Ladder = GUIExpeditionSelectMatch;
using Matching = GUIExpeditionMatching;

namespace {

int64_t secondsLeft() { return expedition().endTime() - now(); }

// An expedition fights in the last part of the time that it is away.
int64_t fightTime() {
  const EXPEDITION_INFO_DATA* step = expedition().step();
  return step ? step->matchFightSecond : 0;
}

int64_t secondsToFight() { return secondsLeft() - fightTime(); }
bool hasFightBegun() { return secondsToFight() < 0; }  // also once it is over, and while nobody is away

// The server may be a little behind, and would still take money for it.
Refusal whyNotSkip() { return secondsLeft() < 1 ? Refusal::toast("expedition_almost_back") : Refusal(); }

// False for a character that no table knows.
bool showCharacter(engine::Object& place, const USER_EXPEDITION_VS_INFO& enemy,
                   std::function<void()> tapped) {
  if (!tables()._itemCharacterMap.contains(enemy.iteminfo_char_ID)) {
    engine::logError("an opponent of the expedition plays an unknown character: " +
                     std::to_string(enemy.iteminfo_char_ID));
    return false;
  }
  auto& cell = ITEM_character_small_list::at(place);
  cell.InitializeItem(Character::Create(
      {.seq = -1, .iteminfo_char_ID = enemy.iteminfo_char_ID, .grade = enemy.grade, .exp = enemy.exp}));
  cell.SetClickCb([tapped = std::move(tapped)](auto&) {
    if (tapped) tapped();
  });
  return true;
}

}  // namespace

// --- an opponent

void Enemy::Initialize(const USER_EXPEDITION_VS_INFO& vsInfo, int32_t round) {
  vsInfo_ = vsInfo;
  round_ = round;
  RefreshInfo();
}

void Enemy::RefreshInfo() {
  const bool isHidden = round_ == expedition().round() && expedition().state() == State::DISPATCH;
  draw(vsInfo_.accountSeq != 0 && !isHidden);
}

void Enemy::SetForceCharacter() {
  const bool isThere = vsInfo_.accountSeq >= 1;
  draw(isThere);
  goEffectLoading_->setActive(false);
  goEffectMatching_->setActive(isThere);
}

void Enemy::draw(bool isKnown) {
  const auto tap = [this] {
    if (OnClickItem) OnClickItem(vsInfo_);
  };
  const bool isDrawn = isKnown && showCharacter(*goPICharacter_, vsInfo_, tap);
  goPICharacter_->setActive(isDrawn);
  goNoneCharacter_->setActive(!isDrawn);
  goClear_->setActive(isKnown && vsInfo_.winState == Define::EXPEDITION_WINSTATE_TYPE::WIN);
  goLose_->setActive(isKnown && vsInfo_.winState == Define::EXPEDITION_WINSTATE_TYPE::LOSE);
  lblName_->object().setActive(isKnown);
  lblName_->setText(vsInfo_.nickName.str());
}

// --- the ladder

void Ladder::Initialize(UIRootEx& owner) {
  owner_ = &owner;
  for (const Part* button : {&goBtnStart_, &goBtnContinue_})
    items::onTap(**button, *this, [this] { start(OnButton_Start(), "dispatch"); });
  items::onTap(*goBtnEnd_, *this, [] { NetworkProcess::Send_CG_EXPEDITION_REWARD(); });
  items::onTap(*goBtnSkip_, *this,
               [] { showWhileAllowed(whyNotSkip, {.popupType = PopupType::EXPEDITION_TIME_REDUCE}); });
  stop("countDown");
  NetworkProcess::Send_CG_EXPEDITION_VS_INFO();
}

void Ladder::RefreshEnemyInfo(const std::array<USER_EXPEDITION_VS_INFO, 5>& vsInfo) {
  const int32_t round = expedition().round(), state = expedition().state();
  const bool isFresh = round == 0 && expedition().wins() == 0 && state == State::IDLE;
  const int32_t next = isFresh ? 0 : round + 1;
  for (int32_t i = 0; i < std::ssize(vsInfo); ++i) {
    Enemy& one = enemy(i);
    one.OnClickItem = [this](const USER_EXPEDITION_VS_INFO& tapped) {
      start(showLoadoutOf(tapped.accountSeq), "loadout");
    };
    one.Initialize(vsInfo[i], i);
    one.SetSelect(i == next && state == State::IDLE);
    one.SetEffectLoading(i == round && state == State::DISPATCH);
    if (i == round && secondsLeft() >= 1 && hasFightBegun()) one.SetForceCharacter();
  }
}

void Ladder::RefreshMyInfo() {
  const int32_t state = expedition().state(), wins = expedition().wins();
  const bool isOver = state == State::RESULT;
  lblBestName_->setText(
      text::of(isOver ? "expedition_win_count_recode_result" : "expedition_win_count_recode"));
  lblWinStreak_->setText(text::of(isOver ? "s_expedition_winstreak_result" : "s_expedition_winstreak", wins));
  if (state > State::RESULT)
    return engine::logError("the expedition is in an unknown state: " + std::to_string(state));
  goBtnMatching_->setActive(false);
  goBtnStart_->setActive(state == State::IDLE && wins < 1);
  goBtnContinue_->setActive(state == State::IDLE && wins >= 1);
  goBtnSkip_->setActive(state == State::DISPATCH);
  goBtnEnd_->setActive(isOver);
  if (wins < 1 || state == State::DISPATCH) SetBestEffect(false);
  stop("countDown");
  if (state != State::DISPATCH) return;
  start(countDown(), "countDown");
}

// The end may move nearer at any time.
engine::Routine Ladder::countDown() {
  bool isRevealed = false;
  while (true) {
    const int64_t left = secondsLeft();
    if (!isRevealed && hasFightBegun()) {
      isRevealed = true;
      const int32_t round = expedition().round();
      if (round >= 0 && round < std::ssize(expeditionEnemyHistory_)) enemy(round).SetForceCharacter();
    }
    lblMatchingTime_->setText(Countdown::colouredDaysOrClock(std::max<int64_t>(left, 0)));
    if (left < 1) break;
    co_await engine::seconds(1);
  }
  // The countdown may begin again while the server is being asked.
  if (!asking_.running()) asking_ = start(askForResult(), "result");
}

// The server's clock may be a little behind, so it is asked until the expedition has ended for it too.
engine::Routine Ladder::askForResult() {
  engine::setCause(engine::Cause::program);
  Pauses pauses(3, 24);
  while (expedition().state() == State::DISPATCH && secondsLeft() < 1) {
    if (co_await reply<P_GC_EXPEDITION_COMPLETE>(NetworkProcess::Send_CG_EXPEDITION_COMPLETE())) co_return;
    co_await engine::seconds(pauses.next());
  }
  // The end has moved away again, be it only because the clock was set back.
  if (expedition().state() == State::DISPATCH) restart(countDown(), "countDown");
}

engine::Routine Ladder::OnButton_Start() {
  const auto& info = expedition().UsrExpeditionInfo();
  if (!owner_) co_return;
  if (!info || !expeditions::isComplete(info->equipInfo)) {
    if (co_await owner_->confirm(text::of("s_expedition_dispatch_equip_error")) && owner_)
      openExpeditionLoadout(*owner_);
    co_return;
  }
  if (!co_await owner_->confirm(text::of("s_expedition_startCheck"))) co_return;
  LocalPushController::CancelLocalPush(LocalPushController::CANGOBUTWAIT_EXPEDITION_PUSH_INDEX);
  NetworkProcess::Send_CG_EXPEDITION_DISPATCH();
}

engine::Routine Ladder::showLoadoutOf(int64_t accountSeq) {
  const auto told = co_await web::send(PacketSendExpeditionItemInfo(accountSeq), web::locked);
  if (!told || !owner_) co_return;
  if (!told->rep.isComplete()) co_return PopupManager::ShowToastID("l_expedition_not_equip_enemy");
  owner_->open({.popupType = PopupType::EXPEDITION_EQUIP,
                .arg = ExpeditionEquipArg{._isMyItem = false, ._enemyEquipInfo = told->rep}});
}

void openExpeditionLoadout(UIRootEx& owner) {
  const auto& info = expedition().UsrExpeditionInfo();
  if (!info)
    return PopupManager::ShowToastID("ERROR_EXPEDITION_INFO");  // an empty kit would replace the packed one
  owner.open(
      {.popupType = PopupType::EXPEDITION_EQUIP, .arg = ExpeditionEquipArg{._myEquipInfo = info->equipInfo}});
}

// --- face to face

void Matching::Initialize() {
  Refresh();
  EnemyInfoSet();  // until the answer comes, instead of the last match's opponent
  NetworkProcess::Send_CG_EXPEDITION_VS_INFO();
}

void Matching::Refresh() {
  lblMyName_->setText(global().OwnerInfo.nickName.str());
  const auto& info = expedition().UsrExpeditionInfo();
  const auto own = info ? inventory().GetCharacter(info->equipInfo.characterSeq, false) : nullptr;
  goMyCharacter_->setActive(own && own->characterInfo);
  if (!goMyCharacter_->active()) return;
  auto& cell = ITEM_character_small_list::at(*goMyCharacter_);
  cell.InitializeItem(own);
  cell.SetExpeditionLock(nullptr, false);
  cell.SetBanLock(own.get(), true);
  cell.SetRaidBanLock(own.get(), true);
}

void Matching::EnemyInfoSet() {
  const int32_t round = expedition().round();
  if (round < 0 || round >= std::ssize(expedition()._vsInfo)) return;
  const USER_EXPEDITION_VS_INFO& enemy = expedition()._vsInfo[round];
  if (enemy.accountSeq == 0) return;
  lblEnemyName_->setText(enemy.nickName.str());
  isEnemyDrawn_ = showCharacter(*goEnemyCharacter_, enemy, {});
  restart(WaitTime(), "WaitTime");
  restart(RemainTime(), "RemainTime");
}

engine::Routine Matching::WaitTime() {
  while (secondsToFight() > 0) {
    lblMatchWait_->setText(Countdown::colouredDaysOrClock(secondsToFight()));
    co_await engine::seconds(1);
  }
  lblMatchWait_->setText("");
}

// The ladder behind this panel asks for the result.
engine::Routine Matching::RemainTime() {
  while (true) {
    const int64_t left = secondsLeft();
    const bool hasBegun = hasFightBegun();
    const bool isShown = hasBegun && isEnemyDrawn_;
    goEnemyCharacter_->setActive(isShown);
    goEnemyNoneCharacter_->setActive(!isShown);
    lblEnemyName_->object().setActive(hasBegun);
    goTime_->setActive(hasBegun);
    goVs_->setActive(!hasBegun);
    if (left <= 0) break;
    lblTime_->setText(Countdown::colouredDaysOrClock(left));
    co_await engine::seconds(1);
  }
}
