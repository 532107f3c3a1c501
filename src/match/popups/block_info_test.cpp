#include "match/popups/block_info.h"

#include <gmock/gmock.h>

#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "engine/input.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/core/board_hold.h"
#include "match/core/recording_server.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/popups/block_info_popup.h"
#include "match/popups/ingame_popup_manager.h"
#include "net/messages/match_turn.h"
#include "text/string_manager.h"
#include "ui/back_button.h"
#include "ui/find.h"
#include "widgets/label.h"
#include "widgets/sprite.h"

namespace {

using engine::Object;
using engine::Ref;

class BlockCard : public testing::Test {
 protected:
  void SetUp() override {
    beginLocalMatch();
    pass(40);
    main_ = world_.findComponent<ingame_main>();
    RecordingServer::takeOver(*main_);  // from here on it answers nobody
    pass(10);
  }

  void pass(int frames) {
    while (frames-- > 0) {
      world_.frame(0.05);
      engine::Input::get().endFrame();
    }
  }
  void tap(int32_t block) {
    const auto region = main_->object().get<MatchStage>()->GetRegion(block);
    const auto camera = engine::Camera::ofLayer(region->layer());
    tapAt(engine::Vec2(camera->worldToScreen(region->findDeep("touch")->worldPosition())));
  }
  void tapAt(engine::Vec2 place) {
    engine::Input::get().touch(0, place, engine::TouchPhase::began);
    pass(1);
    engine::Input::get().touch(0, place, engine::TouchPhase::ended);
    pass(1);
  }
  Ref<Object> card() const {  // none while it is hidden
    const auto found = world_.findComponent<popup_block_info>();
    return found ? Ref<Object>(found->object()) : nullptr;
  }
  static std::string said(const Object& place, std::string_view path) {
    const auto label = place.find(path);
    return label && label->activeInHierarchy() ? label->get<widget::Label>()->text() : "";
  }

  engine::World world_;
  Ref<ingame_main> main_;
};

TEST_F(BlockCard, LeavesForATapBesideTheBoardAndWhenItIsNoLongerTrue) {
  tap(4);
  pass(10);
  ASSERT_TRUE(card());
  tapAt({engine::Screen::width() / 2.0f, engine::Screen::height() / 2.0f});
  pass(10);
  EXPECT_FALSE(card());

  tap(4);
  pass(10);
  ASSERT_TRUE(card());
  main_->played(P_GC_PAUSE_TURN());
  pass(10);
  EXPECT_TRUE(card()) << "nothing has changed";
  main_->ExpectBlock(4).SetOwnerAndGrade(main_->ViewerID(), 2, false, -1);
  main_->played(P_GC_PAUSE_TURN());
  pass(10);
  EXPECT_FALSE(card());
}

TEST_F(BlockCard, TellsWhatATappedCityIsWorthOrABlockDoesUntilTheBackKey) {
  main_->ExpectBlock(8).SetOwnerAndGrade(main_->ViewerID(), 2, false, -1);
  pass(60);
  tap(8);
  const auto money = [&](int32_t grade) {
    return StringManager::GetStringFromMoney(main_->GetBlockToll(main_->ExpectBlock(8), grade), true);
  };
  ASSERT_TRUE(card());
  const Object& city = *card()->find("main/normal_block");
  EXPECT_EQ(said(city, "text_money"), money(2));
  EXPECT_EQ(said(city, "1x/normal/text_money"), money(1));
  EXPECT_EQ(said(city, "2x/select/text_money"), money(2));
  EXPECT_EQ(said(city, "3x/none/text_money"), money(3));

  tap(0);
  pass(20);
  EXPECT_FALSE(city.active());
  EXPECT_EQ(said(*card(), "main/special_block/text_explanation"), strings().GetString("s1486"));

  engine::Input::get().press(engine::Key::escape);
  pass(20);
  EXPECT_FALSE(card());
}

TEST_F(BlockCard, StaysAwayWhereANoticeLiesOverTheBlock) {
  const auto& popups = ingame_popup_manager::of(*main_);
  const Ref<Object> notice = popups.AddToPanel("Prefab/INGAME_POPUP_EVENT_TOAST");
  const Object& region = *main_->object().get<MatchStage>()->GetRegion(4);
  util::TransToUIWorldPoint(*notice, *region.findDeep("touch"));
  notice->setPosition(notice->position() - notice->find("bg")->position());
  tap(4);
  pass(10);
  EXPECT_FALSE(card());
  notice->setActive(false);
  tap(4);
  pass(10);
  EXPECT_TRUE(card());
}

TEST_F(BlockCard, ShowsFiveBuffsAtMostAndOneIconForAllThatRaiseTheToll) {
  auto& buffs = main_->ExpectBlock(8).GetBuffControl()._attachedBuffInfoList;
  const auto shown = [&](const std::vector<int32_t>& types) {
    buffs.clear();
    for (const int32_t type : types) buffs.emplace_back().buffType = type;
    tap(8);
    pass(20);
    std::vector<std::pair<std::string, float>> all;
    const Object& icons = *card()->find("main/normal_block/icon");
    for (size_t i = 0; i < icons.childCount(); ++i)
      if (icons.child(i).active())
        all.emplace_back(icons.child(i).get<widget::Sprite>()->name(), icons.child(i).position().x);
    return all;
  };
  using testing::ElementsAre;
  using testing::Pair;
  EXPECT_THAT(shown({1, 4, 17}),
              ElementsAre(Pair("ingame_img_block_battingx2", 0), Pair("ingame_img_block_tolls", -57)));
  EXPECT_THAT(shown({7, 2}), ElementsAre(Pair("ingame_img_block_color_monopoly", -28.5f),
                                         Pair("ingame_img_block_battingx4", 28.5f)));
  EXPECT_THAT(shown({1, 2, 3, 5, 6, 4}), testing::SizeIs(5));
}

TEST_F(BlockCard, StaysAwayWhileSomethingIsAskedAndInAMatchOnThisDeviceAlone) {
  main_->useServer(*world_.findComponent<dummy_server>());
  tap(8);
  EXPECT_FALSE(card());
  RecordingServer::takeOver(*main_);
  const BoardHold hold(*main_);
  tap(8);
  EXPECT_FALSE(card());
}

}  // namespace
