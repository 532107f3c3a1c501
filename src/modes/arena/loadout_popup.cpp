// Sets up the arena's loadout. Nothing is kept until it is saved.
#include "app/event_states.h"
#include "app/interleague_manager.h"
#include "items/loadouts/arena_preset.h"
#include "items/loadouts/loadout_editor.h"
#include "modes/arena/arena_loadout.h"
#include "net/messages/arena.h"
#include "ui/kit.h"
#include "ui/replies.h"

namespace {

class POPUP_match_up_arena_popup_equip : public POPUP_Base {
 public:
  void OnInitialized() override;

 private:
  LoadoutEditor& editor() { return object().getOrAdd<LoadoutEditor>(); }
  void showStored();
  void SetInfo();
  void AutoSettingProcess() {
    cachedEquipInfo_ = arena::bestLoadout();
    SetInfo();
  }
  engine::Routine OnButton_btn_ok();

  Bound<widget::Button> ok_{this, "btn_ok"}, auto_{this, "btn_auto"}, reset_{this, "btn_reset"};
  arena::Loadout cachedEquipInfo_;
};
using Equip = POPUP_match_up_arena_popup_equip;
const Popup<Equip> registered{"POPUP_match_up_arena_popup_equip"};

void Equip::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] {
    if (!editor().closeLists()) Close();
  });
  ok_->clicked.set([this] { start(OnButton_btn_ok(), "save"); }, this);
  auto_->clicked.set([this] { AutoSettingProcess(); }, this);
  reset_->clicked.set(
      [this] {
        cachedEquipInfo_ = {};
        SetInfo();
      },
      this);
  editor().shown = [this] { return arena::shown(cachedEquipInfo_); };
  editor().whyNot = [](LoadoutSlot slot) {
    const bool isLocked =
        slot.kind == TournamentItem::Goods && slot.index >= mainGoodsSlots && !isOwnGoodsSlotOpen(slot.index);
    return isLocked ? Refusal::silent() : Refusal();
  };
  editor().offer = [this](LoadoutSlot slot) { return arena::offer(cachedEquipInfo_, slot); };
  editor().equip = [this](LoadoutSlot slot, const LoadoutItem& item) {
    return arena::put(cachedEquipInfo_, slot, item);
  };
  editor().Refresh();
  listen(InterleagueManager::instance().changed, [this] {
    const InterleagueManager& season = InterleagueManager::instance();
    if (!season.isArena() || season.GetWarCurrentState() <= war_state::start) return;
    PopupManager::ShowToastID("arena_over");
    Close();
  });
  const auto asking = start(
      untilTold<P_GC_MATCHUP_ARENA_EQUIP_INFO>(NetworkProcess::Send_CG_MATCHUP_ARENA_EQUIP_INFO), "asking");
  const auto show = [this, before = editor().shown()]() mutable {
    if (editor().shown() != before) return;
    showStored();
    before = editor().shown();
  };
  start(editor().awaitStored([asking] { return !asking.running(); }, show), "load");
}

void Equip::showStored() {
  cachedEquipInfo_ = InterleagueManager::instance().UserMatchUpEquipInfo.value_or(arena::Loadout());
  dropLost(cachedEquipInfo_);
  for (int32_t slot = 0; slot < std::ssize(cachedEquipInfo_.goodsSeq); ++slot) {
    if (cachedEquipInfo_.goodsSeq[slot] >= 1 || cachedEquipInfo_.goodsID[slot] >= 1) continue;
    cachedEquipInfo_.goodsSeq[slot] = emptyGoodsSlot(slot);
    cachedEquipInfo_.goodsID[slot] = static_cast<int32_t>(emptyGoodsSlot(slot));
  }
  SetInfo();
}

void Equip::SetInfo() {
  editor().Refresh();
  if (arena::hasLooseGoods(cachedEquipInfo_)) PopupManager::ShowToastID("goods_slot_noti_02");
}

engine::Routine Equip::OnButton_btn_ok() {
  if (!isComplete(cachedEquipInfo_)) {
    if (!co_await confirm(text::of("tt_preset_setting_alert_desc"))) co_return;
    AutoSettingProcess();
    if (!isComplete(cachedEquipInfo_)) co_return PopupManager::ShowToastID("s_testMode_Change_Fail");
  }
  if (co_await reply<P_GC_MATCHUP_ARENA_EQUIP>(NetworkProcess::Send_CG_MATCHUP_ARENA_EQUIP(cachedEquipInfo_)))
    PopupManager::ShowToastID("save_skill_preset_alert_desc");
}

}  // namespace
