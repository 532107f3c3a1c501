// The lessons: the server remembers which are done, and some give the item that they are about.
#include "data/records/lesson_dice.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/story.h"
#include "servers/owned_items.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

constexpr int32_t done = 1;

void give(Player& player, std::string_view lesson, P_GC_USE_TUTORIAL& reply) {
  constexpr int32_t grade = 1, firstGoods = 1, dice = lessonDice, dust = 10;
  auto& owned = player.state<Belongings>();
  const int64_t seq = player.nextSeq();
  if (lesson == "tutorial_character_gacha" || lesson == "tutorial_character_enchant") {
    reply.userItemInfo_character[0] = {.seq = seq, .iteminfo_char_ID = 3, .grade = grade};
    owned.characters.push_back(reply.userItemInfo_character[0]);
    tellItem(player, grantFragments(player, owned.characters.back()));
  }
  if (lesson == "tutorial_skillcard_gacha" || lesson == "tutorial_skillcard_mix" ||
      lesson == "tutorial_skillcard_enchant") {
    reply.userItemInfo_skill = {.seq = seq, .iteminfo_skill_ID = 4, .limittime = -1};
    owned.skillCards.push_back(reply.userItemInfo_skill);
  }
  if (lesson == "tutorial_goods_gacha" || lesson == "tutorial_goods_smelt") {
    reply.userItemInfo_goods = {.seq = seq, .iteminfo_ID = firstGoods, .grade = grade};
    owned.goods.push_back(reply.userItemInfo_goods);
  }
  if (lesson == "tutorial_dice_gacha") {
    grant(player, Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, dust, dice);
    reply.userItemInfo_other = countedItem(player, Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, dice);
  }
  if (lesson == "tutorial_dice_buy" && pay(player, Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, dust, dice)) {
    reply.userItemInfo_dice = {.seq = seq, .iteminfo_dice_ID = dice};
    owned.dice.push_back(reply.userItemInfo_dice);
    reply.userItemInfo_other = countedItem(player, Define::ITEM_TYPE::ITEM_TYPE_DICE_DUST, dice);
  }
}

const Answer skip{[](Player& player, const P_CG_SKIP_TUTORIAL& request) {
  player.privilege.tutorial.at(request.tutorialIndex) = done;
}};

const Answer use{[](Player& player, const P_CG_USE_TUTORIAL& request) {
  const TUTORIAL_INFO* row = tables().GetTutorial(request.tutorialIndex);
  if (!row) return player.refuse(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
  int32_t& state = player.privilege.tutorial.at(request.tutorialIndex);
  P_GC_USE_TUTORIAL reply;
  reply.tutorialIndex = request.tutorialIndex;
  const bool isFirstTime = state != done;
  state = request.state;
  if (isFirstTime) {
    give(player, row->configFileName, reply);
    if (row->configFileName == "tutorial_ingame") {  // its result shows the reward, as those of the story do
      const REWARD_ITEM_INFO& reward = row->rewardItemInfo;
      grant(player, reward.reward_ItemType, reward.reward_iteminfo_value, reward.reward_iteminfoID);
      tellWallet(player);
    }
  }
  reply.state = state;
  player.send(reply);
}};

}  // namespace
}  // namespace servers
