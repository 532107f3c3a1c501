#include "match/effects/toll_labels.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "engine/input.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/local/local_match.h"
#include "match/pieces/alert_control.h"
#include "text/bitmap_money.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "widgets/label.h"

namespace {

TEST(TollLabels, SayWhatEveryOwnedBlockCostsAndWhom) {
  GameGlobal::DoReset();
  engine::World world;
  beginLocalMatch();
  for (int i = 0; i < 40; ++i) world.frame(0.05);
  ingame_main& main = *world.findComponent<ingame_main>();
  const auto& stage = *main.object().get<MatchStage>();
  const int64_t me = main.ViewerID(), other = main._players.front()->PlayerID();  // the second begins
  ASSERT_NE(me, other);
  main.ExpectBlock(1).SetOwnerAndGrade(me, 1, false, -1);
  main.ExpectBlock(2).SetOwnerAndGrade(other, 3, false, -1);

  TollLabels& labels = *main.object().get<TollLabels>();
  const auto said = [&](int32_t block) {
    const auto alert = stage.GetBlockAlert(block)->CurAlert(1);
    if (!alert || !alert->active()) return std::string();
    return alert->name() + " " + util::GetComponent<widget::Label>(*alert, "text_money")->text();
  };
  labels.ToggleShowBlockTollUI();
  world.frame(0.05);
  EXPECT_EQ(said(1), "INGAME_ALERT_MOVABLE_TOLLS_SAFETY " + text::bitmapMoney(500'000));
  EXPECT_EQ(said(2), "INGAME_ALERT_MOVABLE_TOLLS_DANGER " + text::bitmapMoney(2'000'000));
  EXPECT_EQ(said(4), "");
  labels.ToggleShowBlockTollUI();
  for (int i = 0; i < 10; ++i) world.frame(0.05);
  EXPECT_EQ(said(1) + said(2), "");

  labels.ToggleShowBlockTollUI();
  BackButtonController::instance();
  engine::Input::get().press(engine::Key::escape);
  for (int i = 0; i < 10; ++i) world.frame(0.05);
  EXPECT_FALSE(labels.IsShowBlockTollUI());
  engine::Input::get() = engine::Input();  // the key is not held for the next test
  GameGlobal::DoReset();
}

}  // namespace
