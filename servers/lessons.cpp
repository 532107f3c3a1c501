// The lessons: the server remembers which are done, and some give the item that they are about.
#include "servers/lessons.h"

#include "data/records/define.h"
#include "data/records/lesson_dice.h"
#include "data/records/rows_attendance.h"
#include "data/tables/data_manager.h"
#include "net/messages/story.h"
#include "servers/mailbox.h"
#include "servers/missions.h"
#include "servers/owned_items.h"
#include "servers/servers.h"
#include "servers/trade.h"

namespace servers {
namespace {

using ITEM = Define::ITEM_TYPE;

constexpr int32_t done = 1;
constexpr int64_t dustOfDice = 10;  // comes with one lesson, and becomes dice in the next

int32_t& stateOf(Player& player, std::string_view lesson) {
  return player.privilege.tutorial.at(tables().GetTutorial(lesson)->tutorialIndex);
}

void give(Player& player, const REWARD_ITEM_INFO& present, P_GC_USE_TUTORIAL& reply) {
  const int32_t id = present.reward_iteminfoID;
  const int64_t amount = present.reward_iteminfo_value;
  if (amount < 1) return;
  auto& owned = player.state<Belongings>();
  switch (present.reward_ItemType) {
    case ITEM::ITEM_TYPE_CHARACTER:
      reply.userItemInfo_character[0] = {
          .seq = player.nextSeq(), .iteminfo_char_ID = id, .grade = static_cast<int32_t>(amount)};
      owned.characters.push_back(reply.userItemInfo_character[0]);
      tellItem(player, grantFragments(player, owned.characters.back()));
      break;
    case ITEM::ITEM_TYPE_SKILLCARD:
      reply.userItemInfo_skill = {.seq = player.nextSeq(), .iteminfo_skill_ID = id, .limittime = -1};
      owned.skillCards.push_back(reply.userItemInfo_skill);
      break;
    case ITEM::ITEM_TYPE_GOODS:
      reply.userItemInfo_goods = newGoods(player, id);
      owned.goods.push_back(reply.userItemInfo_goods);
      break;
    case ITEM::ITEM_TYPE_DICE:
      if (!pay(player, ITEM::ITEM_TYPE_DICE_DUST, dustOfDice, id)) break;
      reply.userItemInfo_dice = {.seq = player.nextSeq(), .iteminfo_dice_ID = id};
      owned.dice.push_back(reply.userItemInfo_dice);
      reply.userItemInfo_other = countedItem(player, ITEM::ITEM_TYPE_DICE_DUST, id);
      break;
    case ITEM::ITEM_TYPE_DICE_DUST:
      grant(player, present.reward_ItemType, amount, id);
      reply.userItemInfo_other = countedItem(player, present.reward_ItemType, id);
      break;
    default:  // its result shows the reward, as those of the story do
      grant(player, present.reward_ItemType, amount, id);
      tellWallet(player);
  }
}

// The card that comes with this lesson can be enchanted at once: these fill its gauge.
void mailInks(Player& player, const TUTORIAL_INFO& lesson) {
  constexpr int32_t red = 3, enough = 5;
  if (lesson.configFileName == "tutorial_skillcard_enchant")
    mail(player, {ITEM::ITEM_TYPE_SKILLENCHANT_MATERIAL, red, enough, "mail_lesson", "mail_lesson_desc"});
}

// The present comes by mail. Dice are made of the dust that the player has then.
const Answer skip{[](Player& player, const P_CG_SKIP_TUTORIAL& request) {
  const TUTORIAL_INFO* row = tables().GetTutorial(request.tutorialIndex);
  if (!row || std::exchange(player.privilege.tutorial.at(request.tutorialIndex), done) == done) return;
  const REWARD_ITEM_INFO& present = row->rewardItemInfo;
  if (present.reward_iteminfo_value > 0 && present.reward_ItemType != ITEM::ITEM_TYPE_DICE)
    mail(player, present);
  mailInks(player, *row);
  tellLessons(player);
}};

const Answer use{[](Player& player, const P_CG_USE_TUTORIAL& request) {
  const TUTORIAL_INFO* row = tables().GetTutorial(request.tutorialIndex);
  if (!row) return player.refuse(PACKET_ERROR_CODE::ERROR_USE_TUTORIAL);
  P_GC_USE_TUTORIAL reply;
  reply.tutorialIndex = request.tutorialIndex;
  reply.state = done;
  if (std::exchange(player.privilege.tutorial.at(request.tutorialIndex), done) != done) {
    give(player, row->rewardItemInfo, reply);
    mailInks(player, *row);
  }
  player.send(reply);
  tellLessons(player);
}};

}  // namespace

bool isLessonOver(Player& player, std::string_view lesson) {
  const bool isDone = stateOf(player, lesson) == done;
  if (lesson == "tutorial_dice_gacha")  // leads on to the one in which its dust becomes dice
    return isDone && (stateOf(player, "tutorial_dice_buy") == done ||
                      amountOf(player, ITEM::ITEM_TYPE_DICE_DUST, lessonDice) < dustOfDice);
  const bool isForWhoWearsNone = lesson == "tutorial_goods_gacha";
  return isDone || (isForWhoWearsNone && std::ranges::any_of(player.equip.goodsList.goodsList,
                                                             [](const auto& worn) { return worn.seq > 0; }));
}

}  // namespace servers
