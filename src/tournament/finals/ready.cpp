// Where a finalist prepares for the final tournament.
#include "app/game_global.h"
#include "app/late_taps.h"
#include "app/lead_to.h"
#include "app/tournament_state.h"
#include "engine/clip.h"
#include "items/icons/item_parts.h"
#include "net/messages/final_tournament.h"
#include "net/messages/lobby.h"
#include "rules/tournament_rules.h"
#include "text/string_manager.h"
#include "tournament/loadout/equip_arg.h"
#include "tournament/shared/item_ban.h"
#include "tournament/shared/phase_clock.h"
#include "tournament/shared/tournament_kind.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"

namespace {

using Ban = TournamentItemBan;

// Gives a finalist the schedule, rules, rewards and loadouts while a countdown runs, and returns
// to the lobby when it ends. Initialize wires the buttons, plays a clip, starts the countdown and,
// for an account listed in the final, a routine that opens the loadout popup if the loadouts are
// not valid. The scene's message handler steers the open screen from outside: a cancellation makes
// it leave, and a new schedule either restarts the countdown or makes it leave.
class GUIFinalTournamentReady : public UIRootEx {
 public:
  void Initialize() override {
    UIRootEx::Initialize();
    InitBack([this] { leave(); }, "AnchorTopLeft/title/btn_back");
    items::onTap(*schedule_, *this, [this] { open({.popupType = PopupType::FINAL_TOURNAMENT_INFO}); });
    items::onTap(*rule_, *this,
                 [this] { open({.popupType = PopupType::TOURNAMENT_RULE, .arg = TournamentKind::final}); });
    items::onTap(*reward_, *this, [this] { open({.popupType = PopupType::FINAL_TOURNAMENT_REWARD}); });
    items::onTap(*equip_, *this, [this] { openLoadouts(); });

    // std::exchange returns the old value while setting the flag, so the first run picks the clip
    // ending in 1, and later runs on this same object pick the one ending in 2.
    if (const auto clips = object().get<engine::ClipPlayer>())
      clips->replay(std::exchange(wasShown_, true) ? "tournament_lobby_receipt_2"
                                                   : "tournament_lobby_receipt_1");
    if (finals()._info) {
      name_->setText(text::of(finals()._info->sName.str()));
      const int64_t own = global().OwnerInfo.accountSeq;
      // Only an account named in the final is reminded of its loadouts; for others the screen
      // opens without the popup.
      if (std::ranges::count(finals()._info->accountSeq, own) > 0)
        restart(openMissingLoadouts(), "openMissingLoadouts");
    }
    countDown();
  }

  // The limit time is read at the moment of the call and then stays fixed inside the routine, so a
  // changed schedule takes effect only by calling this again.
  void countDown() { restart(CoUpdatePresetTime(util::GetFTLimitTime()), "CoUpdatePresetTime"); }

  // Also called at the end of CoUpdatePresetTime, which is then itself among the routines being
  // stopped.
  void leave() {
    stopAll();
    leadTo(SCENE::SCENE_LOBBY);
  }

 private:
  void openLoadouts() {
    open({.popupType = PopupType::TOURNAMENT_EQUIP, .arg = TournamentEquipArg{Ban::FinalTournament}});
  }

  engine::Routine openMissingLoadouts() {
    // Read before the wait, because afterwards isTold is true in either case and could not tell
    // whether there was a wait.
    const bool wasTold = tournamentItemBan().isTold(Ban::FinalTournament);
    // The loadouts are judged only once the ban list is told, so the check below does not run on a
    // list that has yet to come.
    co_await engine::until([] { return tournamentItemBan().isTold(Ban::FinalTournament); });
    // The player may have opened the loadouts by hand during the wait; a popup already there is
    // not opened a second time.
    if (tournamentItemBan().IsValidEquipItem(Ban::FinalTournament) ||
        PopupManager::GetPopupRoot(PopupType::TOURNAMENT_EQUIP))
      co_return;
    openLoadouts();
    // After a wait the popup appears at a moment the player did not choose, perhaps in the middle
    // of a tap meant for the screen below. When the list was known from the start, this step is
    // skipped.
    if (!wasTold) co_await letTapsPass();
  }

  // Stays one more second after the countdown ends before it leaves for the lobby.
  engine::Routine CoUpdatePresetTime(int64_t changeTime) {
    co_await countPhaseDown(*time_, changeTime);
    co_await engine::seconds(1);
    leave();
  }

  Bound<engine::Object> schedule_{this, "AnchorBottomRight/btn_infomation"},
      rule_{this, "AnchorBottomRight/btn_rule"}, reward_{this, "AnchorBottomRight/btn_reward"};
  Bound<engine::Object> equip_{this, "AnchorBottomRight/pivot/Receipt_Button"};
  Bound<widget::Label> time_{this, "AnchorBottomRight/pivot/Receipt_Button/Receipt_Time/Time_Label"};
  Bound<widget::Label> name_{this, "AnchorBottomRight/Ribon/Label"};
  bool wasShown_ = false;  // its opening clip is played once
};
const TemplateClass<GUIFinalTournamentReady> screen{"GUIFinalTournamentReady",
                                                    "FINAL_TOURNAMENT_LOBBY_RECEIPT"};

class FinalTournamentReadySceneMessage : public SceneMessageEx {
 public:
  void Initialize() override {
    on<P_GC_FINAL_TOURNAMENT_CANCEL>(*this, [this](const P_GC_FINAL_TOURNAMENT_CANCEL&) {
      // The cast gives null when another screen is the current root, and the message then changes
      // nothing.
      if (auto* shown = dynamic_cast<GUIFinalTournamentReady*>(_CurrentRoot.get())) shown->leave();
    });
    // The final may have been moved, and nobody is called to a game here.
    on<P_GC_SCHEDULE_INFO>(*this, [this](const P_GC_SCHEDULE_INFO&) {
      auto* shown = dynamic_cast<GUIFinalTournamentReady*>(_CurrentRoot.get());
      if (!shown) return;
      // With registration still on, countDown takes up the limit time anew, replacing the one the
      // running routine was started with. In any other state there is nothing left to prepare, so
      // the screen closes.
      if (finals().State() == Define::TOURNAMENT_STATE::TST_DOING_REGISTRATION)
        shown->countDown();
      else
        shown->leave();
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<FinalTournamentReadySceneMessage> scene{SCENE::SCENE_FINAL_TOURNAMENT_READY,
                                                    "GUIFinalTournamentReady",
                                                    "Prefab/GUI/Tournament/FINAL_TOURNAMENT_LOBBY_RECEIPT",
                                                    {.tutorials = true}};

}  // namespace
