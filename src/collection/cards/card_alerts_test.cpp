#include "collection/cards/card_alert_args.h"
#include "collection/cards/card_rules.h"
#include "items/owned/inventory.h"
#include "net/messages/lobby_events.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"
#include "ui/ui_grid_reuse.h"

namespace {

using CardAlerts = Playing;

TEST_F(CardAlerts, TheEnchantsReelStopsBeforeItCanBeClosed) {
  const cards::Card card = inventory()._skillCardList.back();
  USER_ITEM_SKILL after = card->UserItemSkill();
  after.enchantAbilityID = 1;
  int refreshed = 0;
  open({.popupType = PopupType::SKILLCARD_ENCHANT_COMPLETE,
        .arg = SkillEnchantResultArg{after, card, "Higher tolls", "Your tolls are 5% higher."},
        .okAction = [&] { ++refreshed; }});
  back();
  picture("cards_reel");
  EXPECT_EQ(popups(), 1);
  waitFor("@skill_new_ability");
  pass(0.3);
  picture("cards_new_ability");
  tap("btn_ok");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(refreshed, 2) << "once for each attempt to close it";
  EXPECT_EQ(card->enchant_ability_id(), 1);
}

TEST_F(CardAlerts, WhoeverShowsAnEditionIsToldWhenItIsClosed) {
  USER_ITEM_SKILL edition = inventory()._skillCardList.back()->UserItemSkill();
  edition.enchantAbilityID = edition.nameTagID = 1;
  bool isClosed = false;
  open({.popupType = PopupType::COMPLETE_POPUP_SKILLCARD_RANKER_NAME,
        .arg = SkillEditionResultArg{edition},
        .okAction = [&] { isClosed = true; }});
  picture("cards_edition");
  EXPECT_FALSE(isClosed);
  tap("btn_close");
  EXPECT_TRUE(isClosed);
}

TEST_F(CardAlerts, TheLastCardTappedIsTransformed) {
  constexpr int32_t made = 32;
  servers().replace([](servers::Player& player, const P_CG_REWARD_TRANSFORM_SKILL& request) {
    P_GC_REWARD_TRANSFORM_SKILL reply;
    reply.userIteminfo = {.seq = request.itemSeq, .iteminfo_skill_ID = made};
    player.send(reply);
  });
  const cards::Cards offered(inventory()._skillCardList.begin(), inventory()._skillCardList.begin() + 6);
  bool isClosed = false;
  open({.popupType = PopupType::COMPLETE_POPUP_SELECT_SKILLCARD,
        .arg = SelectSkillCardArg{7, offered, [&] { isClosed = true; }}});
  tap("btn_ok");
  EXPECT_TRUE(shows("@select_skill_craft_asura_alert_desc"));
  const auto grid = the("COMPLETE_POPUP_SELECT_SKILLCARD").inChildren<UIGridReuse>();
  tap(grid->GetRowObjectByIndex(2));
  tap(grid->GetRowObjectByIndex(0));
  pass(2);
  picture("cards_select");
  tap("btn_ok");
  tap("COMMON_POPUP_RESIZE_YES_NO/btn_ok");
  EXPECT_TRUE(isClosed);
  EXPECT_EQ(servers().heard<P_CG_REWARD_TRANSFORM_SKILL>().at(0).itemSeq, offered[0]->seq());
  EXPECT_EQ(inventory().GetSkillCard(offered[0]->seq())->iteminfo_skill_ID(), made);
}

}  // namespace
