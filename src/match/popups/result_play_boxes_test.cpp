#include "match/popups/result_play_boxes.h"

#include "app/lobby_state.h"
#include "app/spot_ads_action.h"
#include "core/time_manager.h"
#include "data/tables/data_manager.h"
#include "match/aiming/test_cards.h"
#include "match/core/match_booking.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/game/dispatch.h"
#include "net/messages/match_turn.h"
#include "net/messages/play_boxes.h"
#include "text/text_of.h"
#include "widgets/label.h"
#include "widgets/progress_bar.h"

namespace {

using testing::ElementsAre;

struct ResultPlayBoxes : ScriptedCards {
  void SetUp() override {
    begin();
    ITEM_PLAYBOX_INFO row;
    row.id = 1;
    DataManager::get().LoadPlayBoxInfo({}, {&row, 1}, {});
  }
  static USER_ITEM_PLAYBOX box(int32_t slot, int32_t gauge, int64_t lasts = 0) {
    return {.seq = slot,
            .id = 1,
            .slot = slot,
            .box_type = slot == 4 ? PLAYBOX_TYPE::EVENT : PLAYBOX_TYPE::NORMAL,
            .gauge = gauge,
            .expire_date = now() + lasts};
  }
  static void tell(std::array<USER_ITEM_PLAYBOX, 4> boxes) {
    auto told = std::make_unique<P_GC_PLAYBOX_USER_DATA>();
    told->userItemPlayBoxArray = boxes;
    net::deliver(std::move(told), net::Line::game);
  }
  void open(const USER_JACKPOT_INFO& jackpot = {._season = 1}) {
    panel = ingame_popup_manager::of(main())
                .AddToPanel("Prefab/INGAME_RESULT_CHAMPIONSHIP_WIN_NEW")
                ->add<popup_result_playbox>();
    panel->Initialize(jackpot);
  }
  std::vector<std::string> gauges() const {
    const auto of = [](const auto& one) { return one ? std::to_string(one->userItemPlayBox.gauge) : "-"; };
    std::vector<std::string> all;
    for (const auto& slot : panel->slots()) all.push_back(of(slot.previous) + ">" + of(slot.current));
    return all;
  }
  // On the screen, before the jackpot's gauge: "b" for a box, "-" for an empty place.
  std::string seen() const {
    const auto grid = panel->object().find("play_box/Grid");
    std::string all;
    for (size_t i = 0; i + 1 < grid->childCount(); ++i)
      all += grid->child(i).find("empty_slot")->active() ? '-' : 'b';
    return all;
  }

  engine::Ref<popup_result_playbox> panel;
};

TEST_F(ResultPlayBoxes, StandBeforeAndAfterTheMatchAndAnEventsWhileItLasts) {
  tell({box(1, 10), box(2, 5)});
  tell({box(3, 0), box(4, 7, 60), box(1, 40)});
  open();
  EXPECT_THAT(gauges(), ElementsAre("10>40", "->-", "->0", "->7"));
  EXPECT_EQ(seen(), "b-bb");
  pass(1);
  picture("result_play_boxes");
  TimeManager::AddTestAddTime(100);
  pass(1);
  TimeManager::ResetestAddTime();
  EXPECT_THAT(gauges(), ElementsAre("10>40", "->-", "->0"));
  EXPECT_EQ(seen(), "b-b");

  playBoxes().OPEN_BOX_INFO.emplace();
  tell({});
  EXPECT_EQ(gauges().front(), "10>40") << "the box that is being opened stays until its reward is seen";
  playBoxes().OPEN_BOX_INFO.reset();
  tell({});
  EXPECT_THAT(gauges(), ElementsAre("->-", "->-", "->-"));
}

TEST_F(ResultPlayBoxes, PromiseNoBoxBeforeTheLastPlacementMatch) {
  const auto hint = [this] {
    return std::string(panel->object().find("playbox_alert/Label")->get<widget::Label>()->text());
  };
  USER_GAME_RECORD& record = global().ownRecords().gameRecordInfo;
  record.ladderType = Define::LADDER_TYPE_NORMAL;
  for (const int32_t played : {4, 5}) {
    record.ladderPlayCount = played;
    open();
    pass(0.5);
    picture("result_box_hint_" + std::to_string(played));
    EXPECT_EQ(hint(), text::of(played < 5 ? "non_playbox_alert_desc" : "playbox_tutorial_start"));
  }
}

TEST_F(ResultPlayBoxes, CanBeOpenedBesideTheResult) {
  tell({box(1, 40), box(2, 5)});
  open();
  playBoxes().OPEN_BOX_INFO = playBoxes()._playBoxList[0].playBoxInfo;
  playBoxes().openingSeq = 1;
  auto opened = std::make_unique<P_GC_PLAYBOX_OPEN>();
  opened->rewardMailInfo[0].seq = 1;
  opened->rewardMailInfo[0].itemType = Define::ITEM_TYPE::ITEM_TYPE_GOLD;
  opened->rewardMailInfo[0].itemValue = 500;
  net::deliver(std::move(opened), net::Line::game);
  tell({box(2, 5)});
  pass(6);
  picture("result_play_box_opened");
  EXPECT_EQ(gauges().front(), "->40") << "until its reward has been seen";
  tap("POPUP_PLAYBOX_RESULT", "Anchor/btn_ok");
  pass(1);
  EXPECT_THAT(gauges(), ElementsAre("->-", "5>5", "->-"));
  EXPECT_FALSE(playBoxes().OPEN_BOX_INFO);
  EXPECT_EQ(lobbyState()._dicCheckIngameSpotAds[SpotAdsAction::OPEN_PLAYBOX], 1);
}

TEST_F(ResultPlayBoxes, TheJackpotsGaugeRisesThoughTheMatchIsBookedAlready) {
  BATTLE_RESULT_PLAYER_INFO result;
  result._jackpotInfo._season = 1;
  result._jackpotInfo._jackpotPoint = 30;
  bookResult(result);
  result._jackpotInfo._jackpotPoint = 90;
  bookResult(result);
  open(result._jackpotInfo);
  const auto bar = panel->object().find("play_box/Grid")->child(3).inChildren<widget::ProgressBar>();
  EXPECT_NEAR(bar->value(), 0.3, 0.05);
  pass(1.2);
  EXPECT_NEAR(bar->value(), 0.9, 0.001);
}

TEST_F(ResultPlayBoxes, AreNotForWhoIsBanned) {
  global().ownRecords().gameRecordInfo.ladderBan = 1;
  open();
  EXPECT_FALSE(shown("play_box") || shown("playbox_alert"));
}

}  // namespace
