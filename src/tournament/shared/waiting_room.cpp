#include "tournament/shared/waiting_room.h"

#include "app/game_global.h"
#include "app/match_entry.h"
#include "app/room_state.h"
#include "core/mlog.h"
#include "core/pauses.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_character.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/owned/inventory.h"
#include "items/player_display.h"
#include "items/trophies.h"
#include "match/entry/match_making.h"
#include "match/entry/match_start.h"
#include "net/messages/errors.h"
#include "rules/worn_decorations.h"
#include "session/account_requests.h"
#include "session/disconnect.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/tournament_watch.h"
#include "ui/board_sounds.h"
#include "ui/chat_window.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"

// --- a player

WaitingRoom::Side::Side(engine::Component* owner, const std::string& place)
    : user{owner, place},
      pivot{owner, place + "/pivot"},
      invited{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited"},
      waiting{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/wait"},
      hidden{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/background/ico_change_hidden"},
      flagPlace{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/national_flag"},
      pinPlace{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/pin_button"},
      waitingText{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/wait/waiting_txt/label"},
      levelLabel{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/lv_name/lv_num"},
      nameLabel{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/lv_name/name"},
      guildLabel{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/lv_name/GuildName"},
      portrait{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/background/char_box/char_00"},
      flag{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/national_flag/flag"},
      pin{owner, place + "/pivot/PI_UserList/ROOM_USER_LIST/invited/pin_button/pin_icon"},
      result{owner, place + "/pivot/WinnerObj"},
      won{owner, place + "/pivot/WinnerObj/Win_Img"},
      lost{owner, place + "/pivot/WinnerObj/Lose_Img"},
      shade{owner, place + "/pivot/blackcover"},
      trophies{owner, place + "/pivot/rank_tournament"} {}

void WaitingRoom::Side::wait(std::string_view text) {
  invited->setActive(false);
  waiting->setActive(true);
  waitingText->setText(text);
}

void WaitingRoom::Side::Show(int64_t accountSeq, const std::string& name, const std::string& guild,
                             int64_t exp, int32_t mcc, int32_t pinButton) {
  invited->setActive(true);
  waiting->setActive(false);
  util::showNameOf(*nameLabel, accountSeq, name);
  guildLabel->setText(guild);
  levelLabel->setText(std::to_string(tables().ExpToUserLevel(exp)));
  util::SetNationalFlagOrPinButton({flagPlace, flag}, {pinPlace, pin}, mcc, pinButton);
}

void WaitingRoom::Side::ShowCharacter(int32_t characterID, bool hasHiddenCard) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(characterID);
  if (!row) row = tables().DefaultItemCharacter();
  if (!row)
    return MLog::LogCritical("SetUserEquipInfo failed invalid iteminfo_char_ID: " +
                             std::to_string(characterID));
  hidden->setActive(hasHiddenCard);
  portrait->setPath(largePortraitOf(*row));
}

void WaitingRoom::Side::Play(std::string_view clip) {
  if (const auto player = user->get<engine::ClipPlayer>()) player->play(clip);
}

// --- every room

void WaitingRoom::Initialize() {
  UIRootEx::Initialize();
  stopAll();
  ChatWindow::hide();  // the match waits for a tap on the button below it
  InitBack([this] { OnButton_btn_back(); });
  items::onTap(*goResultBtn_, *this, [this] { OnButton_btn_back(); });
  items::onTap(*goBtnMatchStart_, *this, [this] { OnButton_btn_matchStart(); });
  for (Side* side : {&own_, &opponent_}) {
    // The last result was perhaps left early, and would be shown to its end.
    if (const auto clips = side->user->get<engine::ClipPlayer>()) clips->stop();
    items::hide(side->won, side->lost, side->hidden);
    side->result->setActive(true);
    side->pivot->setScale({1, 1, 1});  // the last result's clip may have left it smaller
  }
  own_.shade->setActive(false);
  opponent_.shade->setActive(true);
  goWaitLabel_->setActive(true);
  opponent_.wait(text::of("Tournament_47"));
  items::hide(goStartCount_, goWaitOpponent_, goResultBtnObj_);
  goBtnMatchStart_->setActive(true);
  goVSObj_->setActive(true);
  goTimeObj_->setActive(true);
  isMatch_ = isWaitCount_ = isTimeOver_ = false;
  RefreshMatchStartButton();

  const USER_INFO& own = global().OwnerInfo;
  own_.Show(own.accountSeq, own.nickName.str(), own.guildName.str(), own.exp, own.mcc,
            ownDecoration(Define::DECO_TYPE::PIN_BUTTON));
  const USER_ITEM_CHARACTER& worn = global().EquipInfo.character;  // until the loadout is known
  own_.ShowCharacter(worn.iteminfo_char_ID, worn.hidden_card > 0);
}

void WaitingRoom::announce(const std::string& tournament, const std::string& round) {
  lbltournamentName_->setText(tournament);
  lbltournamentInfo_->setText(round);
  SoundManager::SimplePlay("Sound/Voice_Room_Waiting2", false);
}

void WaitingRoom::RefreshMatchStartButton() {
  startLabel_->setActive(!isMatch_);
  stopLabel_->setActive(isMatch_);
}

void WaitingRoom::startWaiting() {
  restart(CoWaitForStart(), "CoWaitForStart");
  restart(CheckRemainTime(), "CheckRemainTime");
  remindToSearch();
}

void WaitingRoom::stopWaiting() {
  for (const std::string_view routine :
       {"CoWaitForStart", "CheckRemainTime", "CoNoMatchCount", "CoCount", "awaitDecision"})
    stop(routine);
}

engine::Routine WaitingRoom::CheckRemainTime() {
  co_await countPhaseDown(*lblRemainTime_, [this] { return joinsEnd(); });
  isTimeOver_ = true;
  joiningIsOver();
  restart(awaitDecision(), "awaitDecision");
}

// The server may not say that the match is decided. One that was found in the last moment still begins.
engine::Routine WaitingRoom::awaitDecision() {
  constexpr double pause = 5;
  co_await engine::seconds(static_cast<double>(Define::MAX_FINAL_TOURNAMENT_WAIT_TIME));
  for (; !isWaitCount_; co_await engine::seconds(pause)) askWhoHasWon();
}

void WaitingRoom::endWithoutMatch() {
  stopWaiting();  // the time to join means nothing any more
  items::hide(goBtnMatchStart_, goWaitOpponent_);
  if (isMatch_) leaveSearch();
  restart(leaveOnceTold(), "leaveOnceTold");
}

void WaitingRoom::remindToSearch() { restart(CoNoMatchCount(), "CoNoMatchCount"); }

// Each half minute but the last, in which the count-down is enough.
engine::Routine WaitingRoom::CoNoMatchCount() {
  constexpr int64_t pause = 30;
  for (int64_t left = (joinsEnd() - now()) / pause - 1; left > 0; --left) {
    co_await engine::seconds(static_cast<float>(pause));
    PopupManager::ShowToastID("_s_tournament_wait_match");
  }
}

void WaitingRoom::OnButton_btn_matchStart() {
  if (!isMatch_ && joinsEnd() <= now()) return PopupManager::ShowToastID("_s_tournament_timeout");
  if (!isMatch_) {
    stop("CoNoMatchCount");
    isMatch_ = static_cast<bool>(search());
    if (isMatch_)
      restart(keepSearching(), "keepSearching");
    else
      remindToSearch();
  }
  RefreshMatchStartButton();
}

// The server may break the search off in a notice that only the match's way in hears, or refuse it with any error. The
// player is still ready.
engine::Routine WaitingRoom::keepSearching() {
  const auto isOver = [] { return !matchEntry().isSearch() || matchEntry().isRefused(); };
  for (Pauses pauses(1, 10);;) {
    co_await engine::until(isOver);
    co_await engine::seconds(pauses.next());
    const bool isLeft = global()._nextScene != SCENE::SCENE_NONE;
    if (!isMatch_ || isWaitCount_ || isLeft || joinsEnd() <= now()) co_return;
    if (!isOver()) continue;
    if (matchEntry().isRefused()) NetworkProcess::Send_CG_LEAVE_MATCH();  // or the servers may still search
    search();
  }
}

void WaitingRoom::endSearch() {
  if (!isMatch_ || isWaitCount_) return;
  isMatch_ = false;
  goWaitOpponent_->setActive(false);
  RefreshMatchStartButton();
  remindToSearch();
}

void WaitingRoom::leaveSearch() {
  isMatch_ = false;
  NetworkProcess::Send_CG_LEAVE_MATCH();
  RefreshMatchStartButton();
}

engine::Routine WaitingRoom::CoWaitForStart() {
  const MatchEntrance entrance;
  co_await engine::until([] { return matchEntry().isInGameReady(); });
  matchFound();
  items::hide(opponent_.shade, goWaitLabel_, goBtnMatchStart_, goWaitOpponent_);
  if (!connection()._showDisconnectPopup) restart(CoCount(startSeconds()), "CoCount");
}

engine::Routine WaitingRoom::CoCount(int seconds) {
  const MatchEntrance entrance;
  isWaitCount_ = true;
  opponent_.Play("tournament_room_user_in");
  stop("CheckRemainTime");
  goStartCount_->setActive(true);
  for (; seconds > 0; --seconds) {
    lblStartCount_->setText(std::to_string(seconds));
    SoundManager::SimplePlay(voiceCalling(std::to_string(seconds)), false);
    co_await engine::seconds(1);
  }
  isWaitCount_ = false;
  enterStartedMatch();
}

// --- rooms with a bracket

void BracketRoom::Initialize() {
  WaitingRoom::Initialize();
  hearServer();
  on<P_GC_USER_DETAIL_INFO>(*this, &BracketRoom::takeDetails);
  on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) { takeError(error.errorCode); });
  if (!placeTold().exists()) placeTold().set(1);
  isSetWinner_ = false;
  own_.trophies->setActive(showsTrophies());
  opponent_.trophies->setActive(false);

  const bool result = isResult();
  goVSObj_->setActive(!result);
  goTimeObj_->setActive(!result);
  goResultBtnObj_->setActive(result);
  goBtnMatchStart_->setActive(!result);
  goWaitLabel_->setActive(!result);
  lblLobbyMoveDelay_->setText("");
  if (const auto clips = object().get<engine::ClipPlayer>())
    clips->play(result ? "tournament_room_ui_result" : "tournament_room_ui_waiting");
  if (result)  // also if the servers don't tell whom the player has met
    restart(CoDelayMoveLobby(), "CoDelayMoveLobby");
  else
    startWaiting();

  NetworkProcess::Send_CG_USER_DETAIL_INFO(global().OwnerInfo.accountSeq);
  hasTable_ = !entry().group.empty();
  if (!hasTable_) return askOwnGroup();
  SetData();
  askOpponent();
}

// Leaves only once, though several tables may be on their way. While the match can be joined the way leads to
// the lobby: the bracket would lead back here.
void BracketRoom::leave() {
  if (global()._nextScene != SCENE::SCENE_NONE) return;
  if (entry().hasMatch && now() <= joinsEnd())
    global().ChangeScene(SCENE::SCENE_LOBBY);
  else
    global().PrevScene();
}

// The result has been seen or can't be shown. It is forgotten, or the next match's room would open on it.
void BracketRoom::leaveToLobby() {
  *entry()._isIngameFinish = false;
  global().ChangeScene(SCENE::SCENE_LOBBY);
}

void BracketRoom::SetData() { announce(tournamentName(), roundTitle()); }

void BracketRoom::joiningIsOver() {
  if (isMatch_) return;
  open({.message = text::of("_s_tournament_timeout"), .okAction = [this] { leaveSearch(); }});
}

void BracketRoom::OnButton_btn_back() {
  const bool isPlayed = std::exchange(*entry()._isIngameFinish, false) || isSetWinner_;
  if (isWaitCount_) return;
  if (!isMatch_) {
    if (!isPlayed) agreeToMissMatch();
    return leave();
  }
  open({.popupType = PopupType::OKCANCEL,
        .message = text::of("match_cancel_popup"),
        .okBtnName = "match_cancel",
        .cancelBtnName = "b1001",
        .okAction = [this] {
          if (isWaitCount_ || !isMatch_) return;  // the match has begun meanwhile
          agreeToMissMatch();
          remindToSearch();
          leaveSearch();
        }});
}

// --- what the server tells

void BracketRoom::takeTable() {
  if (std::exchange(hasTable_, true)) return leave();
  SetData();
  askOpponent();
}

// As the bracket has them, whose account may be closed by now.
void BracketRoom::takeOpponent(int64_t accountSeq, int32_t characterID, int32_t stage) {
  SetUser1EquipInfo(stage);
  if (accountSeq < 1) return;  // that place of the bracket is empty
  const auto group = entry().group;
  const auto found = std::ranges::find(group, accountSeq, &USER_TOURNAMENT_PLAYER_INFO::accountSeq);
  if (found != group.end())
    opponent_.Show(accountSeq, found->nickName.str(), found->guildName.str(), found->exp, found->mcc,
                   found->pin);
  opponent_.ShowCharacter(characterID, false);
  NetworkProcess::Send_CG_USER_DETAIL_INFO(accountSeq);
  if (isResult() && !isSetWinner_) restart(SetWinner(accountSeq), "SetWinner");
}

// The character that the player takes into this stage.
void BracketRoom::SetUser1EquipInfo(int32_t stage) {
  const auto& loadouts = tournamentItemBan().loadouts(content());
  const auto loadout = std::ranges::find(loadouts, std::max(stage, 1), &USER_TOURNAMENT_EQUIP_INFO::stage);
  if (loadout == loadouts.end()) return;
  if (const auto character = inventory().GetCharacter(loadout->characterSeq, true))
    own_.ShowCharacter(character->iteminfo_char_ID(), character->userItemCharacter.hidden_card > 0);
}

void BracketRoom::takeDetails(const P_GC_USER_DETAIL_INFO& details) {
  const USER_INFO& user = details.userInfo;
  const bool isOwn = global().IsOwner(user.accountSeq);
  if (!isOwn) {
    const int32_t pin = wornDecoration(details.equipInfo.decoEquipInfo, Define::DECO_TYPE::PIN_BUTTON);
    opponent_.Show(user.accountSeq, user.nickName.str(), user.guildName.str(), user.exp, user.mcc, pin);
  }
  if (showsTrophies()) {
    const auto& place = (isOwn ? own_ : opponent_).trophies;
    place->setActive(true);
    place->getOrAdd<GUITournamentRankInfo>().Show(user);
  }
}

// Who has searched was not told that the time is over. The servers have perhaps lost the search.
void BracketRoom::takeDefaultLoss() {
  if (isWaitCount_ || !std::exchange(isMatch_, false)) return;
  stop("CheckRemainTime");  // it tells the same, if this clock is a little slow
  joiningIsOver();
}

void BracketRoom::takeError(int32_t code) {
  if (code != PACKET_ERROR_CODE::ERROR_AUTO_MATCH) return;
  leaveSearch();
  askOwnGroup();
}

void BracketRoom::cancelled() {
  stopWaiting();
  if (isMatch_) leaveSearch();
  leaveToLobby();
}

// --- the result

engine::Routine BracketRoom::SetWinner(int64_t opponent) {
  isSetWinner_ = true;
  stopWaiting();
  goBtnMatchStart_->setActive(false);
  restart(CoDelayMoveLobby(), "CoDelayMoveLobby");
  askEntry();
  co_await engine::seconds(0.5);
  using enum Define::TOURNAMENT_MATCH_RESULT::Type;
  const Entry own = entry();
  const auto found = std::ranges::find(own.group, opponent, &USER_TOURNAMENT_PLAYER_INFO::accountSeq);
  if (own.result == TMR_NONE && found == own.group.end()) co_return;
  // The servers may book the match later. Stages count down, so who has won is in the lower one.
  const bool hasLost = own.result == TMR_NONE ? found->stage < own.stage : own.result == TMR_LOSE;
  Side &winner = hasLost ? opponent_ : own_, &loser = hasLost ? own_ : opponent_;
  winner.shade->setActive(false);
  loser.shade->setActive(true);
  winner.Play("tournament_room_user_win");
  loser.Play("tournament_room_user_lose");
  *entry()._isIngameFinish = false;
}

engine::Routine BracketRoom::CoDelayMoveLobby() {
  for (int left = Define::MAX_TOURNAMENT_DELAY_MOVE_LOBBY; left >= 0; --left) {
    lblLobbyMoveDelay_->setText(text::of("Tournament_78", left));
    if (left > 0) co_await engine::seconds(1);
  }
  PopupManager::CloseAllPopup();  // the lobby tells what is unread
  leaveToLobby();
}
