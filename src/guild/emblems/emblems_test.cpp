#include <gmock/gmock.h>

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_rows.h"
#include "items/owned/inventory.h"
#include "net/messages/errors.h"
#include "net/messages/guild_shop.h"
#include "servers/guild.h"
#include "servers/mailbox.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

struct GuildEmblems : Playing {
  GuildEmblems() { startsByItself = false; }
  void enter() {
    servers::grant(player(), Define::ITEM_TYPE::ITEM_TYPE_CRAFT, 40, Define::GUILD_COIN_ITEMINFO_ID);
    start();
    own().emblemCharge = 100;
    open({.popupType = PopupType::GUILD_POPUP_EMBLEM});
    pass(0.3);
  }
  servers::Guild& own() { return *servers::guilds(servers()).of(player()); }
  int64_t tokens() { return inventory().GetGuildCoinCount(); }
};

TEST_F(GuildEmblems, TheMasterWakesOne) {
  enter();
  picture("emblems");
  tap("ArtCam_1/socket_02");
  picture("emblem_described");
  EXPECT_TRUE(shows(text::of("guild_emblem_wave_buff", 5)));
  tap("socket_02/btn_info");
  picture("emblem_levels");
  back();
  tap("socket_03/btn_on");
  EXPECT_TRUE(shows("@s_guild_emblem_lack"));
  tap("socket_02/btn_on");
  EXPECT_TRUE(shows(text::of("s_guild_emblem_active_check", text::of("guild_emblem_wave"), 100,
                             text::of("guild_emblem_wave_buff", 5), text::of("s_time_H", 24))));
  tap("btn_ok");
  pass(0.5);
  picture("emblem_awake");
  EXPECT_EQ(own().emblemCharge, 0);
  EXPECT_TRUE(guild().IsEmblemActive(2));
  waitFor("23:59:5");
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildEmblems, TheEffectIsThatOfTheGuildsLevelWhereverItStandsInTheTable) {
  enter();
  const int32_t level = guild().GetGuildLevel();
  const auto levels = tables()._guildEmblemBuffMap.find(2);
  std::swap(edit(levels[0]).level, edit(levels[level - 1]).level);
  tap("ArtCam_1/socket_02");
  back();
  open({.popupType = PopupType::GUILD_POPUP_EMBLEM});
  pass(0.3);
  tap("ArtCam_1/socket_02");
  EXPECT_TRUE(shows(text::of("guild_emblem_wave_buff", levels[0].abilityValue)));
  tap("socket_02/btn_info");
  picture("emblem_levels_in_another_order");
  EXPECT_FALSE(sees({"black", text::of("guild_emblem_wave_buff", levels[0].abilityValue)}));
  EXPECT_TRUE(sees({"black", text::of("guild_emblem_wave_buff", levels[level - 1].abilityValue)}));
}

TEST_F(GuildEmblems, OthersMayOnlyFillTheStore) {
  own().member(player().id)->grade = servers::GuildMember::Grade::GUILD_USER_ADMIN;
  enter();
  tap("socket_02/btn_on");
  EXPECT_TRUE(shows("@emblem_active_authority"));
  const int64_t before = tokens();
  hold("btn_charge_gauge", 1);
  EXPECT_TRUE(shows("@guild_emblem_charge")) << "the first one is always a question";
  tap("btn_ok");
  waitFor(text::of("result_emblem_charge", 10));
  picture("emblem_charged");
  EXPECT_EQ(tokens(), before - 5);
  EXPECT_TRUE(sees("FX_Charge"));
  hold("btn_charge_gauge", 1);
  pass(0.5);
  const auto charges = servers().heard<P_CG_CHARGE_GUILD_EMBLEM>();
  ASSERT_EQ(charges.size(), 2u);
  EXPECT_GT(charges[1].count, 2);
  EXPECT_EQ(tokens(), before - 5 * (1 + charges[1].count));
  EXPECT_EQ(own().emblemCharge, 110 + 10 * charges[1].count);
  EXPECT_EQ(player().state<servers::Mailbox>().mails.back().itemValue, 100 * charges[1].count);
}

TEST_F(GuildEmblems, ShowWhatOthersHaveGiven) {
  enter();
  back();
  own().emblemCharge = 250;
  open({.popupType = PopupType::GUILD_POPUP_EMBLEM});
  pass(0.3);
  EXPECT_EQ(textOf("gauge_num/label"), "250");
}

TEST_F(GuildEmblems, WhatWasCountedWhileHoldingIsTakenBackWithARefusal) {
  enter();
  tap("btn_charge_gauge");
  tap("btn_ok");
  waitFor("10 more points");
  const int64_t before = tokens();
  servers().refuse<P_CG_CHARGE_GUILD_EMBLEM>(PACKET_ERROR_CODE::ERROR_CHARGE_GUILD_EMBLEM);
  hold("btn_charge_gauge", 1);
  pass(0.5);
  picture("emblem_charge_refused");
  EXPECT_EQ(textOf("gauge_num/label"), "110");
  EXPECT_EQ(tokens(), before);
}

TEST_F(GuildEmblems, WhoIsTooLateSeesWhatAnotherAdminHasWoken) {
  enter();
  tap("socket_02/btn_on");
  own().emblemCharge = 0;
  own().emblemEnds[2] = servers().clock.now() + TimeManager::DAY_SEC;
  tap("btn_ok");
  pass(0.5);
  picture("emblem_woken_by_another");
  EXPECT_TRUE(shows("@ERROR_USE_GUILD_EMBLEM"));
  EXPECT_FALSE(sees("socket_02/btn_on"));
  EXPECT_EQ(textOf("gauge_num/label"), "0");
}

TEST_F(GuildEmblems, FitInKorean) {
  language = "kr";
  enter();
  picture("emblems_kr");
  tap("btn_guide");
  picture("emblems_guide_kr");
  tap("ArtCam_2/Guide");
  tap("socket_02/btn_on");
  picture("emblem_question_kr");
}

}  // namespace
