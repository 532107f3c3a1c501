// The match-up arena: its best fighters, the items that it lends, and the way into a match.
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/lead_to.h"
#include "items/loadouts/arena_preset.h"
#include "items/loadouts/loadout_list.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "modes/arena/arena_loadout.h"
#include "modes/arena/arena_rank.h"
#include "modes/war/war_texts.h"
#include "net/messages/arena.h"
#include "net/messages/national_war.h"
#include "rules/match_settings.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/replies.h"
#include "ui/scene_message_ex.h"
#include "widgets/grid.h"

namespace {

using enum Define::ITEM_TYPE::Type;

using war::season;

// --- what the season allows now

Refusal whyNotPlay() {
  // Giving up is looked at first, so it gets its toast in every war state. Whoever is still in
  // gets an empty refusal, which means yes, during start, and a silent one in any other state.
  if (season()._isGiveUp > 0) return Refusal::toast("matchup_giveup_toast");
  return season().GetWarCurrentState() == war_state::start ? Refusal() : Refusal::silent();
}
// Unless the player has given up, the loadout can be changed before the matches begin; otherwise
// the answer is that of playing. In ready with _isGiveUp 0 the refusal is empty, in ready with
// _isGiveUp 1 it is the toast.
Refusal whyNotEquip() {
  const bool isOnlyEarly = season()._isGiveUp < 1 && season().GetWarCurrentState() == war_state::ready;
  return isOnlyEarly ? Refusal() : whyNotPlay();
}
Refusal whyNotGiveUp() {  // who has not lost yet has nothing to give up
  const Refusal refusal = whyNotPlay();
  // The || binds tighter than the ?:, so a refusal to play goes back unchanged, and so does the
  // empty one if _isEnableWar is 1 or more. With 0, a player who could play is refused silently.
  return refusal || season()._isEnableWar >= 1 ? refusal : Refusal::silent();
}

// What it shows of the season comes from season(): RefreshState sets the dims and showRankers the
// ranking, each anew from the current values, so that both can run again after every change.
class GUIMatchUpArenaLobby : public UIRootEx {
 public:
  void Initialize() override;

 private:
  void InitComponent();
  void RefreshState();
  engine::Routine CoInitialize();
  void showRankers();
  engine::Routine OnButton_btn_giveup();
  void OnButton_btn_preset();
  void OnButton_btn_gamestart();

  using Part = items::Part;
  Tabs<int32_t> btnTab_{this,
                        {{ITEM_TYPE_CHARACTER, "Anchor/item_list/tab/btn_tab_1"},
                         {ITEM_TYPE_DICE, "Anchor/item_list/tab/btn_tab_2"},
                         {ITEM_TYPE_SKILLCARD, "Anchor/item_list/tab/btn_tab_3"},
                         {ITEM_TYPE_GOODS, "Anchor/item_list/tab/btn_tab_4"}}};
  Rows<LoadoutItemRow> grdReuse_{this, "Anchor/item_list/ScrollView", LoadoutItemRow::templatePath};
  Part nobody_{this, "Anchor/ranking_list/bg/icon_preparing"};
  Bound<widget::Grid> ranking_{this, "Anchor/ranking_list/bg_list/ranking"};
  BoundList<engine::Object> rankers_{this,
                                     "Anchor/ranking_list/bg_list/ranking/ITEM_MATCH_UP_ARENA_RANK_{1..3}"};
  Part own_{this, "Anchor/ranking_list/my_ranking/ITEM_MATCH_UP_ARENA_RANK"};
  // The parts named no... are the dims over their buttons. Only RefreshState switches them; they
  // don't block a tap by themselves, so each handler asks the season again.
  Part rules_{this, "btn_left/grid/btn_rule"}, rewards_{this, "btn_left/grid/btn_reward"},
      giveUp_{this, "btn_left/grid/btn_giveup"}, noGiveUp_{this, "btn_left/grid/btn_giveup/background/dim"};
  Part preset_{this, "btn_right/grid/btn_preset"}, noPreset_{this, "btn_right/grid/btn_preset/bg/dim"},
      start_{this, "btn_right/grid/btn_gamestart"}, noStart_{this, "btn_right/grid/btn_gamestart/bg/dim"};
};
const TemplateClass<GUIMatchUpArenaLobby> registered{"GUIMatchUpArenaLobby", "MATCH_UP_ARENA_ROOM_UI"};

void GUIMatchUpArenaLobby::Initialize() {
  UIRootEx::Initialize();
  InitBack();
  // This has to come before the tab is opened below, as it sets the handler that fills the list
  // with the tab's kind of items.
  InitComponent();
  listen(InterleagueManager::instance().changed, [this] { RefreshState(); });
  // A new war state loads the season's data again, under the same name as the first load.
  on<P_GC_NTF_WAR_STATE>(*this,
                         [this](const P_GC_NTF_WAR_STATE&) { restart(CoInitialize(), "CoInitialize"); });
  RefreshState();
  btnTab_.open(ITEM_TYPE_CHARACTER);
  start(CoInitialize(), "CoInitialize");
}

void GUIMatchUpArenaLobby::InitComponent() {
  btnTab_.opened = [this](int32_t itemType) { grdReuse_.set(arena::lentItems(itemType)); };
  grdReuse_.tapped = [](const LoadoutItem& item) { item.asOthersOwn().tellAbout(); };
  // Until the data is there, the room shows the icon and no rows; showRankers then decides on all
  // of them.
  nobody_->setActive(true);
  own_->setActive(false);
  for (const auto& row : rankers_) row->setActive(false);
  const auto opens = [this](PopupType::Type popupType) {
    return [this, popupType] { open({.popupType = popupType}); };
  };
  items::onTap(*rules_, *this, opens(PopupType::MATCHUP_ARENA_GUIDE));
  items::onTap(*rewards_, *this, opens(PopupType::MATCHUP_ARENA_REWARD));
  items::onTap(*giveUp_, *this, [this] { start(OnButton_btn_giveup(), "giveUp"); });
  items::onTap(*preset_, *this, [this] { OnButton_btn_preset(); });
  items::onTap(*start_, *this, [this] { OnButton_btn_gamestart(); });
}

engine::Routine GUIMatchUpArenaLobby::CoInitialize() {
  const bool hasAll = co_await InterleagueManager::SendWarWaitAll(web::locked);
  // The ranking is drawn even if a part of the data is missing, so that the room shows what it has
  // before the error is told.
  showRankers();
  if (!hasAll) co_await war::tellAfterError("do_not_recieve_nw_data");
}

// Giving up dims neither the start nor the loadout: a tap on them then says why they don't open.
void GUIMatchUpArenaLobby::RefreshState() {
  // In ready the start is dimmed and the preset is not; in start neither is; in any other state
  // both are. The dim for giving up follows the whole check, so it also depends on the player's
  // own record.
  const int32_t state = season().GetWarCurrentState();
  noStart_->setActive(state != war_state::start);
  noPreset_->setActive(state != war_state::ready && state != war_state::start);
  noGiveUp_->setActive(static_cast<bool>(whyNotGiveUp()));
}

void GUIMatchUpArenaLobby::showRankers() {
  const auto rankers = season().GetWarMyGroupRankerList();
  const USER_INFO& owner = global().OwnerInfo;
  nobody_->setActive(rankers.empty());
  for (int32_t rank = 1; rank <= int32_t(rankers_.size()); ++rank) {
    // Rows are found by rank and not by their place in the list: rank 2 goes to rankers_[1]. A
    // rank that nobody holds hides its row, and of two fighters with the same rank the first is
    // shown.
    const auto found = std::ranges::find(rankers, rank, &war_user_detail::ranking);
    engine::Object& row = *rankers_[rank - 1];
    row.setActive(found != rankers.end());
    if (found != rankers.end())
      row.getOrAdd<ITEM_match_up_arena_rank>().Initialize(*found, found->userkey == owner.accountSeq);
  }
  // The grid is laid out only after the loop, when it is settled which rows are active.
  ranking_->reposition();
  own_->setActive(true);
  auto& own = own_->getOrAdd<ITEM_match_up_arena_rank>();
  // The player's own row comes from the ranking if they are in it, with their rank; if not, it is
  // put together from the account and the wins in _warMyRanking.
  const auto mine = std::ranges::find(rankers, owner.accountSeq, &war_user_detail::userkey);
  if (mine != rankers.end())
    own.Initialize(*mine, true);
  else
    own.Initialize(owner, season()._warMyRanking.win);
}

engine::Routine GUIMatchUpArenaLobby::OnButton_btn_giveup() {
  // The question is asked only if nothing refuses. Sending doesn't leave the room: the scene does
  // that when the servers' answer arrives, so a refused request keeps the player here.
  if (!refused(whyNotGiveUp()) && co_await confirm(text::of("matchup_giveup_popup")))
    NetworkProcess::Send_CG_MATCHUP_ARENA_GIVEUP();
}

void GUIMatchUpArenaLobby::OnButton_btn_preset() {
  if (!refused(whyNotEquip())) open({.popupType = PopupType::MATCHUP_ARENA_EQUIP});
}

void GUIMatchUpArenaLobby::OnButton_btn_gamestart() {
  // The order decides what the player is told: first the season, then a missing or incomplete
  // loadout, and only then a match of their own that is near.
  if (refused(whyNotPlay())) return;
  const auto& loadout = season().UserMatchUpEquipInfo;
  // The loadout may not be known yet, so it is tested before it is read; both cases end in the
  // message whose OK leads to the preset.
  if (loadout && isComplete(*loadout))
    unlessOwnMatchIsNear(*this, [this] {
      open({.popupType = PopupType::POPUP_GAME_SETTING,
            .arg = GameSettingArg{._selectPlayType = util::warPlayType(), ._isHost = true}});
    });
  else
    open({.message = text::of("do_not_apply_matchup_preset"), .okAction = [this] { OnButton_btn_preset(); }});
}

// --- its scene

void leave() { leadTo(SCENE::SCENE_LOBBY); }

struct MatchUpArenaSceneMessage : SceneMessageEx {
  void Initialize() override {
    on<P_GC_NTF_WAR_STATE>(*this, [](const P_GC_NTF_WAR_STATE&) {
      const int32_t state = season().GetWarCurrentState();
      // Only these two states lead out. In the others the player stays, and the room refreshes
      // itself.
      if (state == war_state::final || state == war_state::na) leave();
    });
    on<P_GC_MATCHUP_ARENA_GIVEUP>(*this, [](const P_GC_MATCHUP_ARENA_GIVEUP&) {
      PopupManager::ShowToastID("matchup_giveup_lobby");
      leave();
    });
    SceneMessageEx::Initialize();
  }
};
const Scene<MatchUpArenaSceneMessage> scene{SCENE::SCENE_MATCHUP_ARENA,
                                            "GUIMatchUpArenaLobby",
                                            "Prefab/GUI/MatchUpArena/MATCH_UP_ARENA_ROOM_UI",
                                            {.asksTime = true, .entry = true}};

}  // namespace
