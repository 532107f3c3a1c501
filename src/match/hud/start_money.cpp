#include "match/hud/start_money.h"

#include <cmath>

#include "app/game_global.h"
#include "core/game_state.h"
#include "data/records/match_player.h"
#include "match/board/match_stage.h"
#include "match/core/match_rules.h"
#include "match/core/room_rules.h"
#include "match/core/story_match.h"
#include "match/hud/hud_purses.h"
#include "match/hud/ingame_hud.h"
#include "match/hud/match_hud.h"
#include "match/hud/raid_points.h"
#include "net/messages/map_raid.h"
#include "net/messages/match_money.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/popup_manager.h"
#include "widgets/grid.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

const engine::ComponentClass<StartMoney> registered{"StartMoney"};

constexpr const char* figure = "Table/txt_num";
constexpr std::string_view storyTitle = "s3381";

const ROOM_INFO& room() { return global().RoomInfo; }

}  // namespace

void StartMoney::Init(MatchStage& stage, MatchHud& hud) {
  stage_ = stage;
  hud_ = hud;
  if (!stage._uiRoot) return;
  stage.main().at<MatchOpens>(*this, [this](const MatchOpens&) { return Play(); });
  goTurnMoneyInfo_ = stage._uiRoot->find("AnchorTop/bg_turn_new/game_money_new");
  goGameMoneyAlert_ = stage._uiRoot->find("Anchor/Panel/game_vey_alert");
  const ingame_main& main = stage.main();
  main.after<P_GC_MODIFY_BREAK_THROUGH_VEY>(*this, [&main, this](const P_GC_MODIFY_BREAK_THROUGH_VEY& p) {
    PopupManager::ShowToastID("alert_breakthrough", {p.breakThroughValue});
    if (main.IsOnMySide(p.playerID) && util::IsOverLimitBetting(room().playType)) TellRaisedGameMoney();
  });
}

// In a tournament no money is paid in: its name stands where the money would.
Routine StartMoney::Play() {
  if (IsTournamentMatch()) co_return showTournament();
  emptyPurses();
  co_await PlayGameMoneyUI();
  co_await PlayHudMoneyAnimation();
}

// Their players' cash is there already, also what start items add, but is counted in later.
void StartMoney::emptyPurses() const {
  for (const auto& player : stage_->main()._players)
    if (const auto hud = hud_->Of(player->PlayerID())) hud->purses().ShowNoMoney(room().roomGameStart);
}

void StartMoney::showTournament() const {
  if (!goTurnMoneyInfo_) return;
  goTurnMoneyInfo_->setActive(true);
  showTitle(PlayTypeHelper::IsPlayTeamTagMode(room().playType) ? "team_tag_match" : "s3392");
  hideFigure();
}

// The figure leaves its place empty, so that the stakes below keep their line.
void StartMoney::hideFigure() const {
  if (const auto amount = goTurnMoneyInfo_->find(figure)) amount->setActive(false);
  if (const auto gap = goTurnMoneyInfo_->find("Table/no_num")) gap->setActive(true);
  closeGaps();
}

void StartMoney::closeGaps() const {
  if (const auto table = util::GetComponent<widget::Table>(*goTurnMoneyInfo_, "Table")) table->reposition();
}

void StartMoney::showTitle(std::string_view key) const {
  if (const auto title = util::GetComponent<widget::Label>(*goTurnMoneyInfo_, "Table/txt_time"))
    title->setText(strings().GetString(key));
}

bool StartMoney::isMoneyAtStake() const {
  return goTurnMoneyInfo_ && !IsRaidMatch() && !PlayTypeHelper::IsPlayTypeFree(room().playType);
}

void StartMoney::fillTurnMoneyInfo() {
  if (!goTurnMoneyInfo_) return;
  const int32_t playType = room().playType;
  if (IsRaidMatch()) {
    if (!object().get<RaidPoints>()) object().add<RaidPoints>().Init(stage_->main(), *goTurnMoneyInfo_);
    return;
  }
  if (PlayTypeHelper::IsPlayTypeFree(playType)) return showFreeMatch();
  const bool isStory = gameState<StoryMatch>().isPlaying;
  if (PlayTypeHelper::IsGuildMatch(playType)) showTitle("b1263");
  if (isStory) showTitle(storyTitle);
  if (const auto amount = util::GetComponent<widget::Label>(*goTurnMoneyInfo_, figure)) {
    amount->object().setActive(!isStory);
    amount->setText(StringManager::GetStringFromMoney(room().roomGameMoney, false));
  }
  closeGaps();
}

// No money is at stake: only the kind of match is shown.
void StartMoney::showFreeMatch() const {
  goTurnMoneyInfo_->setActive(true);
  for (const char* part : {figure, "Table/bettingTitle", "Table/total_betting_money_label"})
    if (const auto hidden = goTurnMoneyInfo_->find(part)) hidden->setActive(false);
  if (gameState<StoryMatch>().isPlaying)
    showTitle(storyTitle);
  else if (room().playType != Define::PLAY_TYPE::PLAY_TYPE_AI_2)
    showTitle("s3164");
  else
    showTitle(util::IsTrial(room().playType) ? "trial_of_ordeal_title" : "s3168");
  closeGaps();
}

// The stakes of a match that has already begun. Before an opening the purses are still empty.
void StartMoney::showState() {
  const ingame_main& main = stage_->main();
  if (!main._isGameStart) {
    if (main.server().hasOpening(main) && !IsTournamentMatch()) emptyPurses();
    return;
  }
  if (IsTournamentMatch()) return showTournament();
  fillTurnMoneyInfo();
  if (!isMoneyAtStake()) return;
  goTurnMoneyInfo_->setActive(true);
  if (!util::IsOverLimitBetting(room().playType)) return hideFigure();
  if (const int32_t percent = raisePercent(); percent >= 1) showRaisedGameMoney(percent);
}

Routine StartMoney::PlayGameMoneyUI() {
  fillTurnMoneyInfo();
  if (!isMoneyAtStake() || !goGameMoneyAlert_) co_return;
  goGameMoneyAlert_->setActive(true);
  if (const auto start = util::GetComponent<widget::Label>(*goGameMoneyAlert_, "start_vey/txt_start_vey_num"))
    start->setText(text::bitmapMoney(room().roomGameStart));
  co_await util::WaitAnimation(goGameMoneyAlert_, "ingame_ui_game_vey_alert_1");
  util::WaitAnimation(goGameMoneyAlert_, "ingame_ui_game_vey_alert_4");
}

Routine StartMoney::PrePlayHUDAnimation(Ref<UIIngameHud> hud) {
  const int64_t money = room().roomGameStart, vey = hud->player().VeyMoney;
  HudPurses& purses = hud->purses();
  if (PlayTypeHelper::IsPlayTypeFree(room().playType)) {
    co_await purses.CountMoney(0, money, 1);
    co_return;
  }
  if (purses.hasEndlessVey()) co_return purses.HideMovingVey();
  constexpr float countTime = 0.5f;
  purses.ShowMovingVey(money + vey);
  co_await hud->PlayAtItsEdge("_move_vey_in");
  purses.CountMovingVey(money + vey, vey, countTime);
  co_await purses.CountMoney(0, money, countTime);
}

Routine StartMoney::PlayHudMoneyAnimation() {
  std::vector<Ref<UIIngameHud>> huds;
  for (const auto& player : stage_->main()._players)
    if (const auto hud = hud_->Of(player->PlayerID())) huds.push_back(hud);
  const auto atOnce = [&](auto animation) {
    std::vector<engine::Pending> running;
    for (const auto& hud : huds) running.push_back(animation(hud));
    return engine::whenAll(std::move(running));
  };
  co_await atOnce([this](const auto& hud) { return start(PrePlayHUDAnimation(hud)); });
  if (PlayTypeHelper::IsPlayTypeFree(room().playType)) co_return;

  // Who has brought the least decides how much can be lost.
  const auto least =
      std::ranges::min_element(huds, {}, [](const auto& hud) { return hud->player().VeyMoney; });
  if (least != huds.end() && !(*least)->purses().hasEndlessVey()) {
    const Ref<UIIngameHud> hud = *least;
    co_await hud->PlayAtItsEdge("_vey_lowest_in");
    co_await hud->PlayAtItsEdge("_vey_lowest_out");
  }
  std::erase_if(huds, [](const auto& hud) { return hud->purses().hasEndlessVey(); });
  co_await atOnce([](const auto& hud) { return hud->PlayAtItsEdge("_move_vey_out"); });
  if (goTurnMoneyInfo_) goTurnMoneyInfo_->setActive(true);
}

int32_t StartMoney::raisePercent() const {
  int32_t percent = 0;  // the same for everybody on a team
  for (const auto& player : stage_->main()._players)
    if (stage_->main().IsOnMySide(player->PlayerID())) percent = player->PlayInfo().BreakThroughVeyValue();
  return percent;
}

void StartMoney::TellRaisedGameMoney() const {
  showRaisedGameMoney(raisePercent());
  if (const auto flash = goTurnMoneyInfo_ ? goTurnMoneyInfo_->find("eff_lowest_vey") : nullptr) {
    flash->setActive(false);
    flash->setActive(true);
  }
}

void StartMoney::showRaisedGameMoney(int32_t percent) const {
  const auto amount =
      goTurnMoneyInfo_ ? util::GetComponent<widget::Label>(*goTurnMoneyInfo_, figure) : nullptr;
  if (!amount) return;
  const double more = std::nearbyint(static_cast<double>(room().roomGameMoney * percent) * 0.01);
  amount->setText(StringManager::GetStringFromMoney(room().roomGameMoney + std::llround(more), false));
  amount->setColor(engine::Color::hex(0xfe8f55ff));
  closeGaps();
}
