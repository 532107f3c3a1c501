#include "net/messages/arena.h"

#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "items/owned/inventory.h"
#include "modes/arena/arena_loadout.h"
#include "servers/arena.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_types.h"

namespace {

using enum Define::ITEM_TYPE::Type;
using Kind = TournamentItem;

struct Arena : Playing {
  const arena::Loadout& saved() { return player().state<servers::ArenaLoadout>().info; }
  void openLoadout() { open(PopupType::MATCHUP_ARENA_EQUIP), pass(0.5); }
};

TEST_F(Arena, ALoadoutIsFilledFromBothListsAndSaved) {
  GameGlobal::Instance().EquipInfo.goodsList.goodsList[4].seq = 0;  // opened
  openLoadout(), picture("arena_empty");
  tap("character/off"), pass(0.4), picture("arena_characters");
  tap("list_right/info_name"), tap("btn_equip"), pass(0.4);
  EXPECT_FALSE(sees("character/off"));
  tap("PI_GOODS_05/ITEM_GOODS_SMALL"), pass(0.4);
  tap("list_right/info_name"), tap("btn_equip");
  EXPECT_TRUE(shows(text::of("goods_slot_noti_02")));
  back(), pass(0.4);
  tap("SkillSlot_02/SKILLCARD_SMALL_LIST"), pass(0.4), tap("btn_tab_2"), pass(0.3),
      picture("arena_own_cards");
  tap("list_left/info_name"), tap("btn_equip"), pass(0.4);
  tap("btn_ok"), picture("arena_question");
  EXPECT_FALSE(saved().IsValid());
  tap("OK"), pass(0.5), picture("arena_saved");
  EXPECT_TRUE(saved().IsValid());
  EXPECT_TRUE(InterleagueManager::instance().UserMatchUpEquipInfo->IsValid());
  EXPECT_TRUE(shows(text::of("save_skill_preset_alert_desc")));

  back(), openLoadout();
  EXPECT_FALSE(sees("character/off")) << "it is there again";
  tap("btn_reset"), pass(0.3);
  EXPECT_TRUE(sees("character/off"));
  tap("btn_auto"), pass(0.3), picture("arena_best");
  tap("SkillSlot_01/SKILLCARD_SMALL_LIST"), pass(0.4), tap("btn_equip");
  EXPECT_TRUE(shows(text::of("ERROR_EQUIP_ITEM"))) << "the card is there already";
}

TEST_F(Arena, ARefusalKeepsTheLoadoutAndTellsWhy) {
  openLoadout(), tap("btn_auto"), pass(0.3);
  servers().refuse<P_CG_MATCHUP_ARENA_EQUIP>(PACKET_ERROR_CODE::ERROR_MATCHUP_ARENA_EQUIP);
  tap("btn_ok"), pass(0.5);
  EXPECT_FALSE(saved().IsValid());
  EXPECT_FALSE(sees("character/off"));
  servers().restore();
  tap("btn_ok"), pass(0.5);
  EXPECT_TRUE(saved().IsValid());
}

TEST_F(Arena, OwnItemsThatAreTheMatchOfTheLentOnesGoFirst) {
  const arena::Loadout best = arena::bestLoadout();
  EXPECT_TRUE(best.IsValid());
  std::set<int32_t> types;
  for (const LoadoutItem& card : arena::shown(best).cards) types.insert(card.card()->skillCardInfo()->type);
  EXPECT_EQ(types.size(), 9u);
  EXPECT_FALSE(arena::hasLooseGoods(best));

  // The best lent character at its highest grade, one step short and there.
  const LoadoutItem lent{ITEM_TYPE_CHARACTER, 0, best.characterID ? best.characterID : 10};
  USER_ITEM_CHARACTER own = lent.character()->userItemCharacter;
  own.seq = 987654;
  const int64_t full = own.exp;
  own.exp = Character::LevelToExpMin(own.iteminfo_char_ID, own.grade, Character::MaxLevel(own.grade)) - 1;
  inventory().AddCharacter(own, false);
  EXPECT_NE(arena::bestLoadout().characterSeq, own.seq);
  own.exp = full;
  inventory().UpdateUserItemCharacter(own);
  EXPECT_EQ(arena::bestLoadout().characterSeq, own.seq);
  own.expeditionLock = true;
  inventory().UpdateUserItemCharacter(own);
  EXPECT_NE(arena::bestLoadout().characterSeq, own.seq);
}

}  // namespace
