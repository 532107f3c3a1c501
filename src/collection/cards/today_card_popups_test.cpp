#include "app/privileges.h"
#include "collection/cards/test_cards.h"
#include "core/time_manager.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"

namespace {

constexpr int32_t rocket = 32;

struct SubscriptionCard : PlayingCardScreen {
  SubscriptionCard() { account = servers::AccountKind::hoarder; }
};

TEST_F(SubscriptionCard, ASubscriberChoosesTheCardOfTheDay) {
  const auto candidate = [this](int index) {
    return the("skillcard_list").inChildren<UIGridReuse>()->GetRowObjectByIndex(index);
  };
  const auto inForce = [this] { return engine::Ref(the("skillcard_grid/card_1").child(0)); };
  openCards();
  tap("btn_change_todaycard");
  tap(candidate(0));
  picture("cards_change");
  const auto low = [this](const char* part) { return the(part).get<widget::Widget>()->worldCorners()[0].y; };
  EXPECT_GT(low("skillcard_list/well"), low("SKILLCARD_POPUP_TODAY_CHANGE/Anchor/frame")) << "in its window";
  tap(inForce());
  picture("cards_changed");
  EXPECT_EQ(player().privilege.subscribe_skillEquipID, rocket);
  back();
  search("rocket");
  tap(row(0));
  EXPECT_TRUE(shows("@cannot_equip_change_skill"));

  tap("btn_change_todaycard");
  tap("btn_Reset");
  EXPECT_FALSE(sees("btn_Reset"));
  drag(candidate(1), inForce(), 0.4);
  EXPECT_EQ(privilegeInfo().subscribe_skillEquipID, 31);
  tap("skillcard_list/btn_Search");
  type("skillcard_list/search/input", "toll");
  tap(candidate(0));
  EXPECT_TRUE(shows("@cannot_use_because_change"));

  global().ownRecords().privilegeInfo.subscribe_limitTime = now() + 2;
  waitFor("@change_skill_end_alert_desc");
  pass(2);
  EXPECT_TRUE(sees("btn_todaycard"));
  type("search/input", "jackpot");
  tap(row(0));
  tap("btn_ok");
  EXPECT_EQ(player().privilege.subscribe_skillEquipID, -1);
}

TEST_F(SubscriptionCard, ASubscriptionIsExtendedOnlyInItsLastDays) {
  constexpr int32_t ofSubscriptions = 99'999;  // such cards tell how long they last
  edit(*tables()._itemSkillCardMap.find(rocket)).season = ofSubscriptions;
  openCards();
  tap("btn_change_todaycard");
  EXPECT_FALSE(sees("TimeInfo/btn_extend"));
  tap(the("skillcard_list").inChildren<UIGridReuse>()->GetRowObjectByIndex(0));
  picture("cards_subscribed");
  EXPECT_TRUE(shows("@skill_tooltip_desc_subscription"));
  global().ownRecords().privilegeInfo.subscribe_limitTime = now() + 7200;
  pass(1.5);
  picture("cards_last_hours");
  tap("TimeInfo/btn_extend");
  EXPECT_TRUE(shows(text::of("skill_subscribe_extend_req")));
  tap("btn_ok");
  waitFor("@shop_way_packages");
  picture("cards_extend");
}

}  // namespace
