// The buffs of cards that are no more than their script, in a match at the stand-in's game server.
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "match/board/match_stage.h"
#include "match/core/held_cards.h"
#include "match/core/ingame_main.h"
#include "match/core/match_requests.h"
#include "match/effects/toll_labels.h"
#include "match/entry/match_making.h"
#include "match/local/local_match.h"
#include "match/pieces/alert_control.h"
#include "match/popups/ingame_popup_manager.h"
#include "testing/playing.h"

namespace {

struct PlayedBuffs : Playing {};

TEST_F(PlayedBuffs, OfCardsComeCountDownAndGo) {
  constexpr int32_t tollShield = 7, festival = 21;
  player().equip.skillList.skillList[1].iteminfo_skill_ID = tollShield;
  player().equip.skillList.skillList[0].iteminfo_skill_ID = festival;
  askForPracticeMatch();
  const auto match = [&] { return world().findComponent<ingame_main>(); };
  const auto mayRoll = [&] {
    return match() && match()->IsOwnerTurn() && !match()->_isPausedTurn && match()->isIdle() &&
           match()->CurTurnPhase != ingame_main::TURN_PHASE::DICE_PHASE;
  };
  const auto playOnUntil = [&](const std::function<bool()>& isReached) {
    waitUntil(
        [&] {
          if (isReached()) return true;
          if (const auto offer = ingame_popup_manager::of(*match()).CurPopupObject()) offer->Cancel();
          if (mayRoll()) match()->OnDiceButton(0, false);
          return false;
        },
        300);
  };
  waitUntil(mayRoll, 90);
  const int64_t me = match()->ViewerID();

  NetworkProcess::Send_CG_USE_SKILLCARD(1, tollShield, -1, -1, false, false);
  waitFor(text::of("buff_toll_shield_desc", 50));
  waitFor(text::of("p_skillbuffturn", 2));
  pass(1);
  picture("toll_shield");
  playOnUntil([&] { return shows(text::of("p_skillbuffturn", 1)); });
  playOnUntil([&] { return match()->Viewer()->GetBuffInfo().buffType == BUFF_TYPE::BFT_NONE; });
  EXPECT_FALSE(match()->object().get<MatchStage>()->GetHUD(me)->find("skill_status_infomation")->active());

  const BoardBlock* city = nullptr;
  playOnUntil([&] {
    for (const auto& block : match()->_blocks)
      if (block->BlockType() == BoardBlock::BT_DEAL && block->Owner() == me) city = block.get();
    return city && mayRoll();
  });
  const auto& cards = handOf(*match(), me).cards;
  const auto held = std::ranges::find_if(cards, [](const auto& card) { return card->skillId == festival; });
  ASSERT_NE(held, cards.end());
  NetworkProcess::Send_CG_USE_SKILLCARD(held - cards.begin(), festival, city->Id(), -1, false, false);
  const auto turns = [&] {
    const BUFF_INFO* buff = city->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_INCREASE_BLOCK_TOLL);
    return buff ? buff->remainTurnCount : 0;
  };
  waitUntil([&] { return turns() == 3 && mayRoll(); }, 20);
  pass(2);
  picture("festival");
  const auto counter = match()->object().get<MatchStage>()->GetBlockAlert(city->Id())->CurAlert();
  EXPECT_TRUE(counter && counter->active() && TollLabels::isTurnCount(*counter));
  playOnUntil([&] { return turns() == 0; });
}

}  // namespace
