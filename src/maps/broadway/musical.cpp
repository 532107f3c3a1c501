// The musical: the players audition by missions, and then one of them has the lead for some turns.
#include "app/input_hold.h"
#include "core/sound_manager.h"
#include "data/records/effect_types.h"
#include "items/icons/item_parts.h"
#include "maps/shared/over_board.h"
#include "maps/shared/theme_button.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/theme.h"
#include "match/popups/block_card_facts.h"
#include "net/messages/map_music.h"
#include "net/messages/match_turn.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"

using engine::Routine;

namespace {

struct Musical {
  int32_t _brodWayMissionId = -1;
  std::map<int64_t, int32_t> progress;  // by player, once a mission has been told; of who is out the last
  int64_t _mainActorId = -1;
  int32_t _changeMainActorTurn = -1;
  bool isCast = false;  // the lead has taken the place of the missions
};

// The message may name a player more than once; the first count above 0 holds.
int32_t countOf(const P_GC_UPDATE_MUSICAL_MISSION& p, int64_t playerID) {
  for (size_t i = 0; i < p.playerId.size(); ++i)
    if (p.playerId[i] == playerID && p.count[i] > 0) return p.count[i];
  return 0;
}

Routine Deferred_GC_UPDATE_MUSICAL_MISSION(ingame_main& main, P_GC_UPDATE_MUSICAL_MISSION p) {
  Musical& musical = main.state<Musical>();
  if (p.missionId >= 1) musical._brodWayMissionId = p.missionId;
  for (const auto& player : main._players)
    if (!player->Bankruptcy) musical.progress[player->PlayerID()] = countOf(p, player->PlayerID());
  co_return;
}
const MatchHandler mission{Deferred_GC_UPDATE_MUSICAL_MISSION};

bool namesAnActor(const P_GC_UPDATE_MUSICAL_MAINACTOR& p) {
  return p.mainActorId != -1 || p.preActorId != -1;
}

Routine Deferred_GC_UPDATE_MUSICAL_MAINACTOR(ingame_main& main, P_GC_UPDATE_MUSICAL_MAINACTOR p) {
  Musical& musical = main.state<Musical>();
  if (p.mainActorId != -1) musical._mainActorId = main.ExpectPlayer(p.mainActorId).PlayerID();
  musical._changeMainActorTurn = p.mainActorChangeTurn;
  if (namesAnActor(p)) musical.isCast = true;
  co_return;
}
const MatchHandler mainActor{Deferred_GC_UPDATE_MUSICAL_MAINACTOR};

class MusicalView : public MatchTheme {
 public:
  void created() override;
  void fillBlockInfo(const BlockCardOpens& opens) override;

 private:
  const Musical& musical() const { return main().state<Musical>(); }
  std::string GetMissionName() const;
  Routine showMission(P_GC_UPDATE_MUSICAL_MISSION p);
  Routine raiseCurtain() const;
  void showCounters();
  engine::Ref<ThemeButton> addCounter(int64_t playerID) const;
  Routine showMainActor(P_GC_UPDATE_MUSICAL_MAINACTOR p);
  void showTurns() const;
  void ChangeMainActorPortrait() const;
  void fadeActor(float alpha);

  engine::Ref<engine::Object> actor_;
  engine::RoutineHandle fading_;
  std::map<int64_t, engine::Ref<ThemeButton>> counters_;
};
const Theme<MusicalView> registered{MAP_ABILITY_TYPE::MAT_BROADWAY};

void MusicalView::created() {
  actor_ = addOverBoardCentre(stage(), "INGAME_PLAYER_BROADWAY");
  actor_->setActive(false);
  main().showState.listen(*this, [this] {
    actor_->setActive(musical().isCast);
    showTurns();
    ChangeMainActorPortrait();
    showCounters();
  });
  main().after<P_GC_UPDATE_MUSICAL_MISSION>(*this, &MusicalView::showMission);
  main().after<P_GC_UPDATE_MUSICAL_MAINACTOR>(*this, &MusicalView::showMainActor);
  // The lead stands where the dice fall, and fades away meanwhile.
  main().before<P_GC_THROW_DICE>(*this, [this](const P_GC_THROW_DICE&) { fadeActor(0); });
  main().played.listen(*this, [this](const PACKET_GAME_BASE& p) {
    if (p.asIf<P_GC_THROW_DICE>()) fadeActor(1);
  });
}

void MusicalView::fillBlockInfo(const BlockCardOpens& opens) {
  opens.facts.mainActorId = musical()._mainActorId;
  opens.facts.brodWayMissionId = std::max(musical()._brodWayMissionId, 0);
}

// --- missions

std::string MusicalView::GetMissionName() const {
  return text::of(text::format("musical_map_mission_{0}", std::max(musical()._brodWayMissionId, 0)));
}

Routine MusicalView::showMission(P_GC_UPDATE_MUSICAL_MISSION p) {
  const bool hasJustBegun = p.missionId >= 1 && std::ranges::max(p.count) <= 0;
  if (hasJustBegun) {
    co_await raiseCurtain();
    const auto banner = overBoard(stage(), "INGAME_ALERT_BROADWAY");
    writePart(banner, "lb_desc", GetMissionName());
    co_await util::DelayDeactive(banner, 2);
  }
  showCounters();
}

Routine MusicalView::raiseCurtain() const {
  const InputHold hold;
  const auto curtain = overBoard(stage(), "INGAME_POPUP_BROADWAY");
  curtain->setActive(true);
  writePart(curtain, "text_sub", GetMissionName());
  SoundManager::PlayEffect("FX_Musical_Fanfare");
  co_await util::WaitAnimation(curtain, "curtain_in");
  co_await engine::realSeconds(2);
  co_await util::WaitAnimation(curtain, "curtain_out");
  curtain->setActive(false);
}

void MusicalView::showCounters() {
  for (const auto& [playerID, count] : musical().progress) {
    engine::Ref<ThemeButton>& counter = counters_[playerID];
    if (!counter) counter = addCounter(playerID);
    if (!counter) continue;
    counter->object().setActive(!musical().isCast);
    counter->setCount(count);
    writePart(counter->object(), "lb_mission", GetMissionName());
  }
}

// The player's own counter unfolds to tell the mission.
engine::Ref<ThemeButton> MusicalView::addCounter(int64_t playerID) const {
  const auto counter = ThemeButton::add(stage(), playerID, "theme/mask", "INGAME_BTN_BROADWAY");
  if (!counter) return {};
  showPart(counter->object(), "arrow_btn", main().IsLocalPlayer(playerID));
  counter->tapped = [detail = counter->object().find("mission_detail")] {
    detail->setActive(!detail->active());
  };
  return counter;
}

// --- the lead

Routine MusicalView::showMainActor(P_GC_UPDATE_MUSICAL_MAINACTOR p) {
  showTurns();
  if (!namesAnActor(p)) co_return;
  items::hide(stage()._uiPopupPanel->find("INGAME_ALERT_BROADWAY"));
  actor_->setActive(true);
  const bool isFirst = p.preActorId == -1, isAnother = !isFirst && p.preActorId != p.mainActorId;
  showPart(actor_, "notice", isAnother);
  if (isAnother) co_await util::WaitAnimation(actor_, "ani_broadway_change_player1");
  ChangeMainActorPortrait();
  SoundManager::PlayEffect("FX_Musical_Fanfare");
  if (!isAnother)
    co_await util::DelayDeactiveByEffectAlive(
        actor_->find(isFirst ? "eff_first_player" : "eff_change_player"));
  if (!isFirst) co_await util::WaitAnimation(actor_, "ani_broadway_change_player2");
  showPart(actor_, "notice", false);
  showCounters();
}

void MusicalView::showTurns() const {
  writePart(actor_, "lb_turn", std::to_string(musical()._changeMainActorTurn));
}

void MusicalView::ChangeMainActorPortrait() const {
  const Player* lead = main().GetPlayer(musical()._mainActorId);
  if (!lead) return;
  showPortrait(*actor_->find("main"), stage(), *lead);
  actor_->find("main/name_bg")->get<widget::Sprite>()->setName(namePlateOf(stage(), lead->PlayerID()));
  writePart(actor_, "name", lead->NickName());
}

void MusicalView::fadeActor(float alpha) {
  if (!actor_->active()) return;
  fading_.end();
  const auto panel = actor_->get<widget::Panel>();
  const auto fade =
      engine::Tween::value(panel->alpha(), alpha, 0.25f, [panel](float now) { panel->setAlpha(now); });
  fading_ = start(fade.run());
}

}  // namespace
