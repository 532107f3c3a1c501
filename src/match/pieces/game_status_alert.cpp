#include "match/pieces/game_status_alert.h"

#include "app/game_global.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/map_music.h"
#include "match/board/match_stage.h"
#include "match/core/leaving.h"
#include "match/core/match_pots.h"
#include "match/core/room_rules.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/pieces/music_turns.h"
#include "net/messages/match_turn.h"
#include "rules/match_settings.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/map_guide_arg.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "widgets/grid.h"
#include "widgets/label.h"

using engine::Routine;

namespace {

const engine::ComponentClass<GameStatusAlert> registered{
    "GameStatusAlert", {{"ShowBettingHelp", &GameStatusAlert::ShowBettingHelp}}};

constexpr std::string_view bettingTotal = "game_money_new/Table/total_betting_money_label";

}  // namespace

void GameStatusAlert::Init(MatchStage& stage) {
  stage_ = stage;
  impendPlayEnd_ = stage._uiRoot->findDeep("INGAME_UI_EFFECT_DANGER_TURN_END");
  stage.main().state<MatchPots>().TotalBettingMoney.listen(*this, [this](int64_t total) {
    showLabel(bettingTotal, total > 0 ? StringManager::GetStringFromMoney(total, false) : "-");
  });
  if (const auto next = object().find("txt_type/txt_type_skillcard_next_drow")) next->setActive(false);

  const MAP_LOGIC_INFO& map = stage.main().MapLogicInfo();
  skillDrawCycleList_.clear();
  if (map.skillDrawInterval > 0)
    for (int32_t cycle = map.battleTotalCycle - map.skillDrawInterval; cycle > 0;
         cycle -= map.skillDrawInterval)
      skillDrawCycleList_.push_back(cycle);
  SetRemainedCycle(map.battleTotalCycle);
  if (const char* title = themeTrait<HudLook>(stage.main()).stakesTitle)
    showLabel("game_money_new/Table/bettingTitle", strings().GetString(title));
  stage.main().showState.listen(*this, [this] {
    if (stage_->main()._remainedCycle >= 0) SetRemainedCycle(stage_->main()._remainedCycle);
  });
  // Who was reading needs the board now, unless the computer plays for them.
  stage.main().before<P_GC_GIVE_TURN>(*this, [this](const P_GC_GIVE_TURN& p) {
    if (stage_->main().IsLocalPlayer(p.toId) && !stage_->main().IsAutoPlay) closeGuide();
  });
  stage.main().at<OverForPlayer>(*this, [this](OverForPlayer) { closeGuide(); });
}

void GameStatusAlert::closeGuide() const {
  if (guide_) PopupManager::ClosePopupEx(guide_.get());
}

void GameStatusAlert::showLabel(std::string_view path, const std::string& text) {
  const auto label = util::GetComponent<widget::Label>(object(), path, true);
  if (!label) return;
  label->setText(text);
  if (const auto table = label->object().inParents<widget::Table>()) table->reposition();
}

void GameStatusAlert::showCount(int32_t count) {
  showLabel("remain_cycle_count_label", std::to_string(count));
}

void GameStatusAlert::playThirdTrack() { fadeToMapTrack(stage_->MapSkin(), "_3"); }

void GameStatusAlert::SetRemainedCycle(int32_t value) {
  remainedCycle_ = value;
  while (!skillDrawCycleList_.empty() && skillDrawCycleList_.front() >= value)
    skillDrawCycleList_.pop_front();
  if (value <= MusicTurns::lateCycles && stage_->MapSkin().useThirdSound &&
      themeTrait<MusicTurns>(stage_->main()).resumesThirdTrack)
    playThirdTrack();
  showCount(value);
}

Routine GameStatusAlert::ChangeTurn(int32_t remainedCycle) {
  if (remainedCycle_ == remainedCycle) co_return showCount(remainedCycle);
  remainedCycle_ = remainedCycle;
  if (stage_->MapSkin().useThirdSound &&
      std::ranges::count(themeTrait<MusicTurns>(stage_->main()).thirdTrackAt, remainedCycle) != 0)
    playThirdTrack();

  if (remainedCycle == 0) SoundManager::PlayEffect("Voice_Ingame_Gameover");
  if (remainedCycle >= 1 && remainedCycle <= 3)
    SoundManager::PlayEffect("Voice_Ingame_Last" + std::to_string(remainedCycle) + "Turn");
  showCount(remainedCycle);
  if (remainedCycle == 5) co_await util::DelayDeactiveByAnimation(impendPlayEnd_, "ingame_ui_effect_danger");
  co_await announceDraw();
}

// Says in the round before new cards, and when they come, that they do.
Routine GameStatusAlert::announceDraw() {
  if (skillDrawCycleList_.empty()) co_return;
  const bool isShown = !stage_->main().IsWatcher() && !IsTournamentMatch();
  const int32_t untilDraw = remainedCycle_ - skillDrawCycleList_.front();
  if (untilDraw == 1) SoundManager::PlayEffect("Voice_Ingame_SkillCard_Getturn1");
  if (untilDraw == 0) skillDrawCycleList_.pop_front();
  if (isShown && (untilDraw == 0 || untilDraw == 1))
    co_await util::WaitAnimation(
        object(), untilDraw == 0 ? "ingame_uiobject_skillcard_drow" : "ingame_uiobject_skillcard_next_drow");
}

void GameStatusAlert::ShowBettingHelp() {
  const ROOM_INFO& room = global().RoomInfo;
  MapGuideArg guide{._mapID = room.mapID};
  if (PlayTypeHelper::IsPlayGuildRaid(room.playType)) {
    guide._guideType = MapGuideArg::GUILD_RAID;
    guide._guidRaidBossId = room.guildRaidBossId;
  } else {
    guide._nationalWarType = guidedWar(util::selectionOf(room.playType));
    guide._isOverLimitBetting = util::IsOverLimitBetting(room.playType);
  }
  guide_ = PopupManager::ShowPopupEx({.popupType = PopupType::MAP_POPUP_GUIDE, .arg = guide});
}
