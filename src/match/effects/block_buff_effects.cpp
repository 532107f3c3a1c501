// What is seen when a buff comes onto a block, and of those buffs on pieces that show on the blocks.
#include "core/sound_manager.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "data/tables/data_manager.h"
#include "engine/random.h"
#include "match/board/block_buff_alert.h"
#include "match/board/match_stage.h"
#include "match/board/stage_parts.h"
#include "match/board/toll_markers.h"
#include "match/core/causes.h"
#include "match/core/match_rules.h"
#include "match/core/match_views.h"
#include "match/effects/color_paint.h"
#include "match/pieces/alert_control.h"
#include "match/pieces/buff_effect_control.h"
#include "match/pieces/ingame_character.h"
#include "match/popups/ingame_popup_manager.h"
#include "match/popups/match_toasts.h"
#include "net/messages/match_buffs.h"
#include "text/string_manager.h"

using engine::Ref;
using engine::Routine;

namespace {

class BlockBuffEffects : public engine::Component {
 public:
  void created() override;

 private:
  Routine showBuff(BlockBuffAdded buff);
  void renewKeptEffect(const BlockBuffAdded& buff);
  Routine celebrate(BlockBuffSettled buff);
  Routine showMonopoly(BlockBuffSettled buff);
  void showTodayEffect(int32_t blockId);
  Routine showBubble(BubbleRises bubble);
  void coverWithIce(int64_t playerID);
  void showAsItIs();

  Ref<ingame_main> _main;
  Ref<MatchStage> _stage;
};
const MatchView<BlockBuffEffects> view{350};

void BlockBuffEffects::created() {
  _main = object().get<ingame_main>();
  _stage = object().get<MatchStage>();
  _main->at<BlockBuffAdded>(*this, &BlockBuffEffects::showBuff);
  _main->at<BlockBuffSettled>(*this, &BlockBuffEffects::celebrate);
  _main->at<BubbleRises>(*this, &BlockBuffEffects::showBubble);
  _main->at<HouseCardLands>(*this, [this](const HouseCardLands& card) {
    return _stage->GetBlockEffect(card.blockId)->StartBuffEffect("eff_skill_StealNumbers_01", 1);
  });
  _main->at<TrainerWorks>(*this, [](const TrainerWorks&) { engine::notBuilt("ingame_main._waitSpartaAni"); });
  _main->at<BetStolen>(*this, [this](const BetStolen& bet) {
    return _stage->GetBlockEffect(bet.blockId)->StartBuffEffect("eff_skill_StealNumbers_02", 1);
  });
  // The buff of the summer comes to the city that the player has chosen.
  const auto endChoice = [this](const auto& p) {
    if (p.buffType != BUFF_TYPE::BFT_INCREASE_TOLL_BY_SUMMER) return;
    ingame_popup_manager::of(*_main)._bEnablePopupBlockInfo = true;
    if (const auto alerts = _stage->GetCharAlert(p.playerID))
      alerts->Off("INGAME_STATUS_ALERT_SKILL_WAITING");
  };
  _main->after<P_GC_ADD_BUFF_TO_BLOCK>(*this, endChoice);
  _main->after<P_GC_MODIFY_BUFF_FROM_BLOCK>(*this, endChoice);

  _main->after<P_GC_ARRIVE_RANDOM_BLOCK_BUFF>(*this, [this](const P_GC_ARRIVE_RANDOM_BLOCK_BUFF& p) {
    const auto region = _stage->GetRegion(BoardBlock::BT_BUFF_BLOCK);
    if (const auto number = region ? region->inChildren<BuffBlockMultiple>(true) : nullptr)
      number->SetMultiplyValue(p.currentBuffValue);
  });

  _main->at<CharmWorks>(*this, [this](const CharmWorks& charm) {
    MatchToasts::of(*_main).ShowCharmActiveToast(charm.charmId);
  });
  _main->at<BlizzardBlows>(*this, [this](const BlizzardBlows& blizzard) {
    engine::notBuilt("ingame_main.ProcessBlizzardEffect");  // waited for
    coverWithIce(blizzard.playerID);
  });
  _main->showState.listen(*this, &BlockBuffEffects::showAsItIs);
}

void BlockBuffEffects::showAsItIs() {
  for (const auto& block : _main->_blocks) {
    const blockBuff_control& buffs = block->GetBuffControl();
    if (buffs._attachedBuffInfoList.empty()) continue;
    const auto region = _stage->GetRegion(block->Id());
    region->get<BlockBuffAlert>()->Refresh();
    if (block->IsEmpty() && buffs.GetBuffByType(BUFF_TYPE::BFT_INCREASE_TOLL_BY_TODAY_EFFECT))
      showTodayEffect(block->Id());
    if (!buffs.GetBuffByType(BUFF_TYPE::BFT_COLOR_MONOPOLY)) continue;
    for (const char* glow : {"eff_block_deal_color_monopoly", "eff_color_monopoly"})
      showPart(region, glow, true);
  }
  if (_main->_blizzardCurPlayerID != -1) coverWithIce(_main->_blizzardCurPlayerID);
}

// --- a buff comes ------------------------------------------------------------------------------------------

Routine BlockBuffEffects::showBuff(BlockBuffAdded buff) {
  const auto effects = _stage->GetBlockEffect(buff.blockId);
  if (buff.buffEffectType == BET_BLOCK_OVERWRITE) effects->ClearBuffEffect(1);
  if (buff.buffType == BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL && isDrawnSkill(*_main, buff.causeType))
    co_await effects->StartBuffEffect("eff_skill_Draw_Tollup");
  else
    engine::notBuilt("ingame_main.AddBuffToBlock: the effects by cause, by map and by type");

  using enum BUFF_TYPE::Type;
  if (buff.buffType == BFT_SUGAR_HIGH_CHOCO || buff.buffType == BFT_SUGAR_HIGH_CANDY)
    engine::notBuilt("ingame_main.AddBuffToBlock: the chocolate and the house of candy");
  const auto alerts = _stage->GetRegion(buff.blockId)->get<BlockBuffAlert>();
  alerts->ShowBuffAlert();
  if (buff.buffType == BFT_STATUES || buff.buffType == BFT_STATUES_FORCE) alerts->Show_ST_STATUES_DiceNum();
  if (buff.buffType == BFT_SPARTA_TRAINOR || buff.buffType == BFT_SPARTA_TRAINOR_FORCE) {
    alerts->Show_ST_SPARTA_TRAINING_DiceNum();
    co_await engine::realSeconds(2);  // to be read also while the match catches up
  }
  if (const auto marker = _stage->GetBlockMultiplyTollAllert(buff.blockId))
    marker->Show(marker->IsEnableActive());
  renewKeptEffect(buff);
}

// What a panda or a sandcastle adds to the toll has taken the slot of the panda or the sandcastle itself.
void BlockBuffEffects::renewKeptEffect(const BlockBuffAdded& buff) {
  const blockBuff_control& buffs = _main->ExpectBlock(buff.blockId).GetBuffControl();
  const auto renew = [&](int32_t buffType, const char* effect) {
    if (buffs.GetBuffByType(buffType))
      _stage->GetBlockEffect(buff.blockId)->StartBuffEffect(effect, 1, {.bAutoClear = false});
  };
  if (buff.causeType == cause::buff(BUFF_TYPE::BFT_GROWTH_PANDA))
    renew(BUFF_TYPE::BFT_GROWTH_PANDA, "eff_skill_GrowthPanda_1");
  if (cause::isAnyOf(buff.causeType, {cause::buff(BUFF_TYPE::BFT_SANDCASTLE), 500102}))
    renew(BUFF_TYPE::BFT_SANDCASTLE, "eff_skill_NeatlySandcastle_1");
}

// The number over the block is shown even where the toll is as it was, or nobody owns it.
bool forcesNumber(const BlockBuffAdded& buff) {
  using enum BUFF_TYPE::Type;
  return cause::isAnyOf(buff.buffType,
                        {BFT_INCRESE_TOLL_BY_TRAVLER, BFT_INCREASE_TOLL_BY_MACT_SPECIFIC_TURN,
                         BFT_INCREASE_TOLL_AQUA_BUBBLE, BFT_INCREASE_TOLL_MAX_SIGN,
                         BFT_INCREASE_TOLL_BY_SUMMER, BFT_LM_MULTIPLY_BLOCK_TOLL, BFT_INCREASE_TOLL_PHANTOM,
                         BFT_CHANGE_TOLL_BY_DIVE_MAP, BFT_LM_INCREASE_BLOCK_TOLL}) ||
         cause::isAnyOf(buff.causeType, {300060, 400066, 400068, 600070, 800071, 800072});
}

Routine BlockBuffEffects::celebrate(BlockBuffSettled buff) {
  switch (buff.buffType) {
    case BUFF_TYPE::BFT_BETTING_TYPE_1:
    case BUFF_TYPE::BFT_BETTING_TYPE_2:
    case BUFF_TYPE::BFT_BETTING_RESORT:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CHOCO:
    case BUFF_TYPE::BFT_SUGAR_HIGH_CANDY:
      if (isBet(buff.buffType, buff.causeType))
        SoundManager::PlayEffect("Voice_Ingame_Batting_ex_" + std::to_string(engine::random::range(1, 6)));
      co_return;
    case BUFF_TYPE::BFT_COLOR_MONOPOLY:
      co_return co_await showMonopoly(buff);
    case BUFF_TYPE::BFT_INCREASE_TOLL_BY_TODAY_EFFECT:
      co_return showTodayEffect(buff.blockId);
    default:
      break;
  }
  if (forcesNumber(buff)) {
    if (const auto marker = _stage->GetBlockMultiplyTollAllert(buff.blockId)) marker->Show(true);
  } else if (buff.buffType == BUFF_TYPE::BFT_MONOPOLY_COLORFUL) {
    if (const auto paint = object().get<ColorPaint>()) co_await paint->Paint(buff.blockId, buff.buffType);
  } else if (buff.buffType == BUFF_TYPE::BFT_SIGN &&
             cause::isAnyOf(buff.causeType, {190049, cause::buff(BUFF_TYPE::BFT_SIGN)})) {
    engine::notBuilt("IngameAlertSignBuffCountSpriteCtrl: eff_skill_target_sign_buff");  // on its number
  }
}

void BlockBuffEffects::showTodayEffect(int32_t blockId) {
  if (const auto place = partOfBlock(*_stage, blockId, "block_ani"))
    childFrom(*place, "today_effect", "Effect/Prefab/ingame/block_loop_ani");
}

Routine BlockBuffEffects::showMonopoly(BlockBuffSettled buff) {
  std::string toll = "x" + std::to_string(static_cast<int32_t>(buff.value));
  const bool isColorful = isMap(*_main, {MAP_ABILITY_TYPE::MAT_COLORFUL});
  if (isColorful) {
    if (const auto paint = object().get<ColorPaint>())
      paint->CountMonopoly(_main->ExpectBlock(buff.blockId), _stage->GetColorIndex(buff.triggerPlayerId));
    constexpr int32_t wholeSide = 5;
    if (const MAP_COLOR_FUL_PROB* row = DataManager::get().GetMapColorfulProb(wholeSide))
      toll = StringManager::Instance().Format("color_chain_alert_desc", {row->buffValue});
    co_await engine::seconds(2);
  }
  const auto region = _stage->GetRegion(buff.blockId);
  writePart(_stage->GetBlockAlert(buff.blockId)->OnShowAlert("INGAME_ALERT_COLOR_MONOPOLY", 2.0f),
            "text_toll", toll);
  if (!isColorful) region->get<BlockBuffAlert>()->ShowBuffAlert(2);
  object().get<ColorPaint>()->TellTollAbility(buff.triggerPlayerId);
  for (const char* glow : {"eff_block_deal_color_monopoly", "eff_color_monopoly"})
    showPart(region, glow, true);
}

Routine BlockBuffEffects::showBubble(BubbleRises bubble) {
  const StringManager& texts = StringManager::Instance();
  co_await MatchToasts::of(*_main).ShowCommonToastString(
      texts.GetString("aqua"), texts.Format("set_bubble", {nameInColor(*_stage, bubble.triggerPlayerId)}), 2);
  engine::notBuilt("ingame_main.PlayAquaBubbleMapBGAnimation");  // waited for
}

// --- a blizzard --------------------------------------------------------------------------------------------

void BlockBuffEffects::coverWithIce(int64_t playerID) {
  if (const auto piece = _stage->GetIngameCharacter(playerID))
    piece->_slideState = ingame_character::SlideState::NONE;
  const std::string name = "eff_icecity_blizzardice";
  for (const auto& block : _main->_blocks)
    if (!block->IsEmpty() && block->Owner() == playerID)
      if (const auto ice = childFrom(*_stage->GetRegion(block->Id()), name, "Effect/Prefab/skill/" + name))
        ice->setActive(true);
}

}  // namespace
