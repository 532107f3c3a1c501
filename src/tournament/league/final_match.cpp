// The league tournament's final, and who has won it.
#include "app/game_global.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "data/records/rows_tournament.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "net/messages/errors.h"
#include "net/messages/lobby.h"
#include "session/account_requests.h"
#include "text/string_manager.h"
#include "tournament/league/league_requests.h"
#include "tournament/observer_helper.h"
#include "tournament/shared/bracket_screen.h"
#include "tournament/shared/finalist.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/tournament_kind.h"
#include "tournament/shared/tournament_texts.h"
#include "tournament/shared/way_back.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Phase = Define::TOURNAMENT_STATE;

void askTable() { NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_INFO(league().stage()); }

engine::Routine askTableAgain() {  // the table was refused
  co_await engine::seconds(BracketScreen::refusalPause);
  if (league().info) askTable();
}

// The player's own bracket. 0, that of the best players, also stands for none.
int32_t firstShownBracket() {
  const auto& own = league()._tournamentPlayInfo;
  return own && own->tournamentGroupNumber >= 1 ? own->tournamentGroupNumber : 0;
}

using enum BracketScreen::TIME_TYPE;

class GUILeagueTournamentFinalMatch : public UIRootEx {
 public:
  void Initialize() override;
  void SetMatchList_Observer();
  bool takeReload() { return reload_.take(GetTimeType(now()), league().hasMatch()); }
  void takeCharacters(const P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO& finalists) {
    characters_ = finalists;
    ShowCharacters();
  }
  void SetInfo(const USER_INFO& user);

 private:
  using TIME_TYPE = BracketScreen::TIME_TYPE;
  static TIME_TYPE GetTimeType(int64_t now);
  engine::Routine CheckRemainTime();
  void SetData();
  std::string resultClip() const;
  engine::Routine showResult(std::string clip);
  void ShowFinalist(size_t place) const;
  void fillPanel(size_t place) const;
  void ShowCharacters();
  void openTab(PopupType::Type popup);
  static int32_t bracketNow();
  static bool showsOwn() { return firstShownBracket() < 1 || bracketNow() != 0; }
  void follow();
  void OnButton_btn_list();
  void OnButton_btn_observe();

  BoundList<engine::Object> goTabButton_{this,
                                         "Anchor/tab/{btn_tab_Information,bnt_tab_Rule,btn_tab_Reward}"};
  Bound<engine::Object> list_{this, "Anchor/tab/btn_tab_Matching"}, btnObserve_{this, "Anchor/btn_observer"},
      winners_{this, "Anchor/btn_winners"};  // of all brackets
  Bound<widget::Label> listName_{this, "Anchor/tab/btn_tab_Matching/label"};
  Bound<widget::Label> title_{this, "AnchorTopLeft/title_title/label"};
  Bound<widget::Label> lblLimitTime_{this, "Anchor/time/max/time"}, lblButton_{this, "Anchor/time/max/label"};
  Bound<widget::Label> mlLadderGrade_{this, "Anchor/title_panel/title/lb_grade"};
  std::array<Finalist, 2> finalUser_{Finalist(this, "Anchor/user1"), Finalist(this, "Anchor/user2")};
  std::array<std::optional<USER_TOURNAMENT_PLAYER_INFO>, 2> players_;
  std::optional<P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO> characters_;
  std::array<int32_t, 2> shownCharacters_{-1, -1};
  BracketScreen::Reload reload_;
  bool haveEntered_ = false;   // the finalists' entrance was shown in this visit
  int32_t charactersOf_ = -1;  // the bracket whose finalists' characters were asked for last
};
const TemplateClass<GUILeagueTournamentFinalMatch> screen{"GUILeagueTournamentFinalMatch",
                                                          "LEAGUE_TOURNAMENT_FINAL_MATCH"};

void GUILeagueTournamentFinalMatch::Initialize() {
  UIRootEx::Initialize();
  InitBack(leaveBracket);
  reload_ = {};
  haveEntered_ = false;
  charactersOf_ = -1;
  characters_.reset();
  constexpr PopupType::Type tabs[] = {PopupType::TOURNAMENT_INFO, PopupType::TOURNAMENT_RULE,
                                      PopupType::LEAGUE_TOURNAMENT_REWARD};
  for (size_t i = 0; i < std::size(tabs); ++i)
    items::onTap(*goTabButton_[i], *this, [this, popup = tabs[i]] { openTab(popup); });
  items::onTap(*list_, *this, [this] { OnButton_btn_list(); });
  items::onTap(*btnObserve_, *this, [this] { OnButton_btn_observe(); });
  items::onTap(*winners_, *this, [] { global().ChangeScene(SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD); });
  items::hide(btnObserve_);
  title_->setText(leagueTitle());
  on<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP>(*this, [this](const auto&) {
    SetMatchList_Observer();
    follow();
  });
  SetMatchList_Observer();
  if (league().info && !players_[1]) askTable();  // the table held is that of an earlier stage
  follow();
}

void GUILeagueTournamentFinalMatch::openTab(PopupType::Type popup) {
  if (popup == PopupType::LEAGUE_TOURNAMENT_REWARD)
    open({.popupType = popup});
  else
    open({.popupType = popup, .arg = TournamentKind::league});
}

// --- the time

BracketScreen::TIME_TYPE GUILeagueTournamentFinalMatch::GetTimeType(int64_t now) {
  const auto times = league().stageTimes();
  const TIME_TYPE phase = BracketScreen::timeTypeOf(times, league().IsFinalStage(), now);
  const bool isResultOn = times && times->resultBegin < now && now < league().timeInfo->resultGuideEndTime;
  return isResultOn && (phase == COMPLETE || phase == NEXT) ? GUIDE : phase;
}

engine::Routine GUILeagueTournamentFinalMatch::CheckRemainTime() {
  const auto times = league().stageTimes();
  const TIME_TYPE phase = GetTimeType(now());
  if (!times) co_return;
  const int64_t end =
      phase == GUIDE ? league().timeInfo->resultGuideEndTime : BracketScreen::endOf(phase, *times);
  reload_.expectAfter(phase);
  co_await countPhaseDown(*lblLimitTime_, end);
  if (phase == COMPLETE) {
    PopupManager::CloseAllPopup();
    co_return global().ChangeScene(SCENE::SCENE_LOBBY);
  }
  co_await BracketScreen::askWhatFollows(phase, *lblLimitTime_, *lblButton_, askTable,
                                         NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_PLAYER_INFO);
}

// --- drawing

void GUILeagueTournamentFinalMatch::SetMatchList_Observer() {
  const TIME_TYPE phase = GetTimeType(now());
  if (phase == AFTER_START && league().hasMatch()) {
    PopupManager::CloseAllPopup();
    return global().ChangeScene(SCENE::SCENE_LEAGUE_TOURNAMENT_ROOM);
  }
  winners_->setActive(phase == GUIDE);
  const auto& table = league().matchTableInGroup;
  mlLadderGrade_->setText(
      text::of("league_tournament_bracket", (table ? table->tournamentGroupNumber : 0) + 1));
  const int32_t stage = league().stage();
  lblButton_->setText(
      BracketScreen::phaseText(phase, stage, text::of("league_tournament_round_format_7"),
                               text::of("Tournament_33", league().GetMaxStage() - stage + 2)));
  SetData();
  restart(CheckRemainTime(), "CheckRemainTime");
}

void GUILeagueTournamentFinalMatch::SetData() {
  players_ = {};
  if (league().matchTableInGroup)
    for (const USER_TOURNAMENT_PLAYER_INFO& player : league().matchTableInGroup->players)
      if (player.accountSeq > 0 && player.stage <= 1) players_[players_[0] ? 1 : 0] = player;
  for (size_t place = 0; place < players_.size(); ++place) ShowFinalist(place);
  ShowCharacters();
  btnObserve_->setActive(players_[0] && players_[1] && players_[0]->playingGame);
  if (!players_[0] || !players_[1]) return;
  for (const auto& player : players_) NetworkProcess::Send_CG_USER_DETAIL_INFO(player->accountSeq);
  restart(showResult(resultClip()), "showResult");
}

// Empty until the final is decided. Stages count down, so the winner's is the lower one.
std::string GUILeagueTournamentFinalMatch::resultClip() const {
  const int32_t one = players_[0]->stage, other = players_[1]->stage;
  if (one >= 1 && other >= 1) return "";
  return std::string(winnersClip(one < other ? 0 : 1));
}

engine::Routine GUILeagueTournamentFinalMatch::showResult(std::string clip) {
  const auto clips = object().get<engine::ClipPlayer>();
  if (!clips) co_return;
  clips->stop();
  if (!haveEntered_) co_await clips->run("LEAGUE_TOURNAMENT_FINAL_MATCH_1");
  haveEntered_ = true;
  if (!clip.empty()) clips->play(clip);
}

void GUILeagueTournamentFinalMatch::ShowFinalist(size_t place) const {
  finalUser_[place].forgetResult();
  if (players_[place])
    fillPanel(place);
  else
    finalUser_[place].ShowNobody();
}

void GUILeagueTournamentFinalMatch::fillPanel(size_t place) const {
  const USER_TOURNAMENT_PLAYER_INFO& player = *players_[place];
  finalUser_[place].Show({player.nickName.str(), player.guildName.str(), player.exp, player.mcc, player.pin});
}

void GUILeagueTournamentFinalMatch::SetInfo(const USER_INFO& user) {
  for (size_t place = 0; place < players_.size(); ++place) {
    auto& player = players_[place];
    if (!player || player->accountSeq != user.accountSeq) continue;
    player->exp = user.exp;
    player->nickName = user.nickName;
    player->guildName = user.guildName;
    fillPanel(place);
  }
}

// The message names the players, whose order in the table may be another. The table may also come after it.
void GUILeagueTournamentFinalMatch::ShowCharacters() {
  if (!characters_) return;
  const bool isSwapped = players_[0] && players_[0]->accountSeq == characters_->rightAccountSeq;
  std::array characters{characters_->leftCharacterID, characters_->rightCharacterID};
  if (isSwapped) std::swap(characters[0], characters[1]);
  for (size_t place = 0; place < characters.size(); ++place)
    if (std::exchange(shownCharacters_[place], characters[place]) != characters[place])
      finalUser_[place].SetCharacter(characters[place]);
}

// --- what the player does

// Before there is a table, the one that will come first.
int32_t GUILeagueTournamentFinalMatch::bracketNow() {
  return league().matchTableInGroup ? shownBracket() : firstShownBracket();
}

// The other bracket's name and the characters go by the table, which may be refused or come from another screen.
void GUILeagueTournamentFinalMatch::follow() {
  listName_->setText(text::of(showsOwn() ? "btn_view_league_tour_2" : "btn_view_league_tour_1"));
  if (const int32_t bracket = bracketNow(); std::exchange(charactersOf_, bracket) != bracket)
    NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO(bracket);
}

void GUILeagueTournamentFinalMatch::OnButton_btn_list() {
  if (firstShownBracket() < 1) return PopupManager::ShowToastID("league_no_own_bracket");
  NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(league().stage(), 1,
                                                                showsOwn() ? 0 : firstShownBracket());
}

void GUILeagueTournamentFinalMatch::OnButton_btn_observe() {
  if (!players_[0]) return;
  if (!players_[0]->playingGame) return PopupManager::ShowToastID("Tournament_35");
  observerHelper().JoinForObserver(*players_[0]);
}

// --- the scene

class LeagueTournamentFinalMatchSceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_ERROR>(*this, [this](const P_GC_ERROR& error) {
      if (isTableRefused(error.errorCode) && shown()) shown()->restart(askTableAgain(), "askTableAgain");
    });
    on<P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO>(*this, [this](const P_GC_LEAGUE_TOURNAMENT_PLAYER_INFO&) {
      if (!shown()) return;
      if (shown()->takeReload()) askTable();
      if (league().stageIndex() >= 0) shown()->SetMatchList_Observer();
    });
    on<P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO>(*this, [this](const P_GC_LEAGUE_TOURNAMENT_MATCHTABLE_INFO&) {
      if (!shown()) return;
      if (league().matchTableInGroup)
        NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP();
      else  // the league was announced anew
        NetworkProcess::Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP(league().stage(), 1,
                                                                      firstShownBracket());
    });
    on<P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO>(
        *this, [this](const P_GC_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO& finalists) {
          if (shown()) shown()->takeCharacters(finalists);
        });
    on<P_GC_USER_DETAIL_INFO>(*this, [this](const P_GC_USER_DETAIL_INFO& details) {
      if (shown()) shown()->SetInfo(details.userInfo);
    });
    leaveWhenCancelled<P_GC_LEAGUE_TOURNAMENT_CANCEL>(*this);
    SceneMessageEx::Initialize();
    league()._tournamentResult = Define::TOURNAMENT_MATCH_RESULT::TMR_NONE;  // shown once
  }

 private:
  GUILeagueTournamentFinalMatch* shown() const {
    return dynamic_cast<GUILeagueTournamentFinalMatch*>(_CurrentRoot.get());
  }
};
const Scene<LeagueTournamentFinalMatchSceneMessage> scene{
    SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH,
    "GUILeagueTournamentFinalMatch",
    "Prefab/GUI/Tournament/LEAGUE_TOURNAMENT_FINAL_MATCH",
    {.asksTime = true,
     .backTo = backDuring(league, SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, Phase::TST_DOING_TOURNAMENT,
                          Phase::TST_RESULTING)}};

}  // namespace
