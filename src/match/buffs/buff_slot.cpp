// A slot machine over the board picks who and what gets the map's buff.
#include "data/records/rows_character.h"
#include "data/records/rows_map.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "engine/sprite_renderer.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/core/match_views.h"
#include "match/effects/block_highlight.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/match_toasts.h"
#include "match/team_colors.h"
#include "net/messages/match_buffs.h"
#include "text/character_portrait.h"
#include "text/format.h"
#include "text/string_manager.h"
#include "ui/find.h"

using engine::Object;
using engine::Ref;
using engine::Routine;

namespace {

class BuffSlot : public engine::Component {
 public:
  void created() override {
    stage_ = object().get<MatchStage>();
    stage_->main().after<P_GC_ON_BUFF_SLOT>(*this, &BuffSlot::play);
  }

 private:
  Routine play(P_GC_ON_BUFF_SLOT p);
  void fillPots(const Object& machine, const Player* target) const;
  void fillPot(const Ref<Object>& pot, const Player* player, bool inColor) const;

  Ref<MatchStage> stage_;
};
const MatchView<BuffSlot> view{ViewOrder::buffSlot};

void BuffSlot::fillPot(const Ref<Object>& pot, const Player* player, bool inColor) const {
  if (!pot) return;
  const auto* character =
      player ? tables()._itemCharacterMap.find(player->EquipInfo().character.iteminfo_char_ID) : nullptr;
  if (const auto face = util::GetComponent<engine::SpriteRenderer>(*pot, "portrait"))
    face->setPicture(character ? portraitOf(*character) : "");
  if (inColor)
    ApplyTeamColor(*pot, stage_->GetColorIndex(player->PlayerID()));
  else
    ClearTeamColor(*pot);
}

// Four pots with the players' faces go round; fewer players appear several times. The machine stops at the
// last pot.
void BuffSlot::fillPots(const Object& machine, const Player* target) const {
  std::vector<const Player*> playing;
  for (const auto& player : stage_->main()._players)
    if (!player->Bankruptcy) playing.push_back(player.get());
  for (size_t i = 0; i < 4 && !playing.empty(); ++i)
    fillPot(util::Find(machine, text::format("character/pot_{0:00}", i + 1)), playing[i % playing.size()],
            true);
  fillPot(util::Find(machine, "character/pot_last"), target ? target : stage_->main().Viewer(),
          target != nullptr);
}

Routine BuffSlot::play(P_GC_ON_BUFF_SLOT p) {
  const ingame_main& main = stage_->main();
  if (!main.GetBlock(BoardBlock::BT_BUFF_SLOT)) co_return;
  const auto machine =
      childFrom(*stage_->_particleEffectRoot, "eff_buff_slot", "Effect/Prefab/ingame/eff_HonKong_Hologram");
  if (!machine) co_return;
  machine->setActive(true);
  const auto targets = std::ranges::count_if(p._playerList, [](int64_t id) { return id != -1; });
  fillPots(*machine, targets == 1 ? main.GetPlayer(p._playerList[0]) : nullptr);
  const MAP_BUFF_SLOT_DATA* row = tables().GetBuffSlotData(p._buffSlotDataId);
  if (const auto result =
          util::GetComponent<engine::SpriteRenderer>(*machine, "Holrogram_result/variable_01"))
    result->setPicture(row ? text::format("{0}/hongkong_hologram/{1}", StringManager::SpriteLocal(),
                                          std::string(row->_buffSlotResourceName))
                           : "");
  co_await engine::seconds(1);

  const auto piece = stage_->GetIngameCharacter(p._playerList[0]);
  if (const auto effects = piece ? stage_->GetBlockEffect(piece->CurrentBlock) : nullptr) {
    co_await effects->StartBuffEffect("eff_skill_target_block");
    effects->StartBuffEffect("Effect/Prefab/ingame/eff_Hologram_character_selected", 0,
                             {.useFullPath = true});
  }
  co_await engine::seconds(1.5);

  MatchToasts& toasts = MatchToasts::of(main);
  if (row)
    toasts.start(toasts.ShowCommonToast(text::format("BUFF_SLOT_{0}_TITLE", row->_id),
                                        text::format("BUFF_SLOT_{0}_DESC", row->_id), 3));
  co_await object().get<BlockHighlight>()->ShowBuffSlotTargetBlock(
      {p._blockList.begin(), p._blockList.end()});
  machine->setActive(false);
}

}  // namespace
