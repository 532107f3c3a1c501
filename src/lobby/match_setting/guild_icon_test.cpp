#include "lobby/match_setting/guild_icon.h"

#include "app/game_global.h"
#include "testing/playing.h"
#include "widgets/make.h"
#include "widgets/panel.h"

namespace {

using GuildIcon = Playing;

TEST_F(GuildIcon, AHeldGuildItemSaysWhatItIs) {
  global().ownRecords().OwnerInfo.guildSeq = 7;
  const auto lobby = the("Anchor").inParents<widget::Panel>();
  engine::Object& sheet = widget::addChild(lobby->object(), "sheet");
  sheet.add<widget::Panel>().setDepth(lobby->depth() + 9);
  auto& icon = widget::addTemplate(sheet, "Prefab/ITEM_GUILD_INSTANCE_ICON")->add<ITEM_guild_instance_icon>();
  icon.Initialize({.seq = 55, .productID = 2, .count = 3});
  icon.SetClickCb([](ITEM_guild_instance_icon& tapped) { tapped.SetAlertShopIcon(true); });
  tap("ITEM_GUILD_INSTANCE_ICON");
  EXPECT_TRUE(shows("15% more experience from this match."));
  picture("guild_instance_icon");
  tap("ITEM_GUILD_INSTANCE_ICON");
  EXPECT_FALSE(shows("15% more experience from this match."));
  for (const int64_t none : {0, -1}) {  // after leaving a guild, and before the first
    global().ownRecords().OwnerInfo.guildSeq = none;
    icon.SetUI();
    tap("ITEM_GUILD_INSTANCE_ICON");
    EXPECT_FALSE(shows("15% more experience from this match.")) << "without a guild";
  }
}

}  // namespace
