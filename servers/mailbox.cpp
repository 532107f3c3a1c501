#include "servers/mailbox.h"

#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_item.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "net/messages/mail.h"
#include "servers/badges.h"
#include "servers/draws.h"
#include "servers/gambler_season.h"
#include "servers/level_up.h"
#include "servers/missions.h"
#include "servers/owned_items.h"
#include "servers/pages.h"
#include "servers/pets.h"
#include "servers/play_boxes.h"
#include "servers/research.h"
#include "servers/servers.h"
#include "servers/strict.h"
#include "servers/trade.h"
#include "servers/world_run.h"

namespace servers {
namespace {

using enum Define::ITEM_TYPE::Type;
using TextKind = Define::MAIL_STRING_TYPE;
constexpr int32_t refused = PACKET_ERROR_CODE::ERROR_RECEIVE_MAIL;

// --- lists

const Answer gifts{[](Player& player, const P_CG_USER_MAIL_LIST& request) {
  sendPageAfter(player, &P_GC_USER_MAIL_LIST::mailList, player.state<Mailbox>().mails, request.lastSeq);
}};

const Answer letters{[](Player& player, const P_CG_USER_MAIL_ETC_LIST& request) {
  sendPage(player, &P_GC_USER_MAIL_ETC_LIST::info, player.state<Mailbox>().letters, request.reqPageNum);
}};

const Incident gift{[](Player& player) {
  mail(player, {ITEM_TYPE_GOLD, 0, 100});
  player.state<Mailbox>().mails.back().limitTime = player.servers.clock.now() + 60;
}};

// --- what a mail holds

template <class Reply>
Reply about(const USER_MAIL_INFO& mail) {
  Reply reply;
  reply.mailSeq = mail.seq;
  return reply;
}

// With tickets, a prize for each draw that they name. Without one, the mail's item as often as its value says;
// a character's value is its grade.
std::vector<Prize> prizesIn(Player& player, const USER_MAIL_INFO& mail, const auto* drawsOfTicket) {
  if (mail.itemType == ITEM_TYPE_CHARACTER)
    return {{mail.iteminfo_ID, std::max(int32_t(mail.itemValue), 0), 1}};
  constexpr int64_t most = 10;  // a reply has no room for more
  int64_t left = std::max<int64_t>(mail.itemValue, 1);
  std::vector<Prize> possible{{mail.iteminfo_ID, 0, 1}};
  if (drawsOfTicket) {
    left *= std::ranges::count_if(*drawsOfTicket, [](int32_t draw) { return draw > 0; });
    possible = prizesOfTicket(mail.itemType, mail.iteminfo_ID);
  }
  std::vector<Prize> prizes;
  for (left = std::min(left, most); left > 0; --left) prizes.push_back(drawFrom(possible, player.chance));
  return prizes;
}

void giveCharacters(Player& player, const USER_MAIL_INFO& mail) {
  const auto* ticket = mail.itemType == ITEM_TYPE_CHARACTER_TICKET
                           ? tables()._itemCharacterTicketMap.find(mail.iteminfo_ID)
                           : nullptr;
  auto reply = about<P_GC_RECEIVE_MAIL_CHARACTER>(mail);
  if (ticket) reply.itemInfoIDFromTicket = ticket->itemInfoID;
  addDrawn(player, prizesIn(player, mail, ticket ? &ticket->probability_ID : nullptr), reply.userItemInfo);
  player.send(reply);
}

void giveCards(Player& player, const USER_MAIL_INFO& mail) {
  const auto* ticket = mail.itemType == ITEM_TYPE_SKILLCARD_TICKET
                           ? tables()._itemSkillcardTicketMap.find(mail.iteminfo_ID)
                           : nullptr;
  auto reply = about<P_GC_RECEIVE_MAIL_SKILLCARD>(mail);
  if (ticket) reply.itemInfoIDFromTicket = ticket->itemInfoID;
  addDrawn(player, prizesIn(player, mail, ticket ? &ticket->probability_ID : nullptr), reply.userItemInfo,
           reply.rareItemState);
  player.send(reply);
}

void giveGoods(Player& player, const USER_MAIL_INFO& mail) {
  const auto* ticket =
      mail.itemType == ITEM_TYPE_GOODS_TICKET ? tables()._itemGoodsTicketMap.find(mail.iteminfo_ID) : nullptr;
  auto reply = about<P_GC_RECEIVE_MAIL_GOODS>(mail);
  addDrawn(player, prizesIn(player, mail, ticket ? &ticket->probIndex : nullptr), reply.userItemInfo,
           reply.minRateGoodsId, reply.lowestGoodsId);
  player.send(reply);
}

// All tickets of a mail bring dust for the same dice.
void giveDust(Player& player, const USER_MAIL_INFO& mail) {
  const ITEM_DICE_DUST_TICKET& ticket = *tables()._itemDiceDustTicketMap.find(mail.iteminfo_ID);
  const int32_t dice =
      drawFrom(prizesOf(GACHA_MALL_INDEX_DICE_DUST, ticket.probability_dust), player.chance).id;
  for (int64_t left = mail.itemValue; left > 0; --left)
    grant(player, ITEM_TYPE_DICE_DUST, drawFrom(dustAmounts(ticket.probability_value), player.chance).id,
          dice);
  auto reply = about<P_GC_RECEIVE_MAIL_OTHER>(mail);
  reply.userItemInfo = countedItem(player, ITEM_TYPE_DICE_DUST, dice);
  player.send(reply);
}

void giveImprints(Player& player, const USER_MAIL_INFO& mail) {
  const bool isForCards = mail.itemType == ITEM_TYPE_SKILLCARD_IMPRINT_TICKET;
  const int32_t type = isForCards ? ITEM_TYPE_SKILLCARD_IMPRINT : ITEM_TYPE_GOODS_IMPRINT;
  auto reply = about<P_GC_RECEIVE_MAIL_IMPRINT_TICKET>(mail);
  const int32_t mall = isForCards ? GACHA_MALL_INDEX_IMPRINT_SKILLCARD : GACHA_MALL_INDEX_IMPRINT_GOODS;
  const int32_t id = drawFrom(prizesOf(mall, 1), player.chance).id;
  const bool isNew = countedItem(player, type, id).seq == 0;
  grant(player, type, 1, id);
  (isNew ? reply.createItem : reply.updateItem)[0] = countedItem(player, type, id);
  player.send(reply);
}

template <class Reply>
void giveCounted(Player& player, const USER_MAIL_INFO& mail) {
  grant(player, mail.itemType, mail.itemValue, mail.iteminfo_ID);
  auto reply = about<Reply>(mail);
  const USER_ITEM_OTHER item = countedItem(player, mail.itemType, mail.iteminfo_ID);
  if constexpr (requires { reply.userItemInfo[0]; })
    reply.userItemInfo[0] = item;
  else
    reply.userItemInfo = item;
  player.send(reply);
}

// Each ink dries up by itself, so none is put on a stack.
void giveInks(Player& player, const USER_MAIL_INFO& mail) {
  auto reply = about<P_GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL>(mail);
  const int64_t end = player.servers.clock.now() + 30 * day;
  auto& others = player.state<Keepsakes>().others;
  for (USER_ITEM_OTHER& ink : std::span(reply.userItemInfo).first(std::min<size_t>(mail.itemValue, 10)))
    others.push_back(ink = {player.nextSeq(), mail.itemType, mail.iteminfo_ID, 1, end});
  player.send(reply);
}

// The contents of each box come as mails of their own.
void openRandomBoxes(Player& player, const USER_MAIL_INFO& opened) {
  auto reply = about<P_GC_RECEIVE_MAIL_RANDOMBOX>(opened);
  const ITEM_RANDOM_BOX& kind = *tables()._itemRandomBoxtMap.find(opened.iteminfo_ID);
  const int64_t count = std::clamp<int64_t>(opened.itemValue, 1, std::ssize(reply.userMailInfo));
  for (int64_t box = 0; box < count; ++box) {
    size_t place = 0;
    for (const int32_t index : kind.prob_index)
      if (index > 0) reply.userMailInfo[box][place++] = mail(player, drawFromBox(player, index));
  }
  player.send(reply);
}

// The items that were chosen from a selection box. None if they are not as many as the box allows.
std::optional<std::vector<REWARD_ITEM_INFO>> chosenFrom(const USER_MAIL_INFO& mail,
                                                        std::span<const int32_t> indexes) {
  const ITEM_SELECTION_BOX* box = tables()._itemSelectionBoxMap.find(mail.iteminfo_ID);
  if (!box) return std::nullopt;
  std::vector<REWARD_ITEM_INFO> chosen;
  for (const int32_t index : indexes)
    for (const SELECTION_BOX_PROB& row : tables().GetSelectionBoxProbMap(mail.iteminfo_ID))
      if (index > 0 && row.index == index) chosen.push_back(row.rewardItemInfo);
  const bool isWhole = std::ssize(chosen) == std::min<int64_t>(box->max_select_count, std::ssize(indexes));
  return isWhole ? std::optional(chosen) : std::nullopt;
}

bool openSelection(Player& player, const USER_MAIL_INFO& opened, std::span<const int32_t> indexes) {
  const auto chosen = chosenFrom(opened, indexes);
  if (!chosen) return false;
  auto reply = about<P_GC_RECEIVE_MAIL_SELECTBOX>(opened);
  for (size_t i = 0; i < chosen->size(); ++i) reply.userMailInfo[i] = mail(player, chosen->at(i));
  player.send(reply);
  return true;
}

void giveKeys(Player& player, const USER_MAIL_INFO& mail) {
  player.state<PlayBoxes>().keys[mail.itemType == ITEM_TYPE_PLAYBOX_KEY ? 0 : 1].key_count +=
      int32_t(mail.itemValue);
  player.send(about<P_GC_RECEIVE_MAIL_PLAYBOX_KEY>(mail));
  if (hearsUnasked(player)) tellPlayBoxes(player);
}

bool giveDrawTicket(Player& player, const USER_MAIL_INFO& mail) {
  const auto* row = data::firstWhere(tables()._lstGachaTicketInfo, [&](const GACHA_TICKET_INFO& ticket) {
    return ticket.ticketID == mail.iteminfo_ID;
  });
  if (!row) return false;
  auto reply = about<P_GC_RECEIVE_MAIL_GACHA_TICKET>(mail);
  USER_GACHA_TICKET_INFO& held = player.state<DrawRecords>().ticket(row->gachaType, row->gachaID);
  held.ticketCount += int32_t(mail.itemValue);
  reply.gachaInfo = held;
  player.send(reply);
  return true;
}

void giveExperience(Player& player, const USER_MAIL_INFO& mail) {
  gainExperience(player, mail.itemValue);
  auto reply = about<P_GC_RECEIVE_MAIL_USER_EXP>(mail);
  reply.userInfo = player.userInfo;
  player.send(reply);
}

void giveSeasonExperience(Player& player, const USER_MAIL_INFO& mail) {
  gainSeasonExperience(player, mail.itemValue);
  if (hearsUnasked(player)) tellGambler(player);
  player.send(about<P_GC_RECEIVE_MAIL_USER_GAMBLER_EXP>(mail));
}

void giveCapsules(Player& player, const USER_MAIL_INFO& mail) {
  int32_t& held = capsulesOf(player, mail.iteminfo_ID);
  held += static_cast<int32_t>(mail.itemValue);
  auto reply = about<P_GC_RECEIVE_MAIL_CAPSULE>(mail);
  reply.capsule = {player.id, mail.iteminfo_ID, held};
  player.send(reply);
}

void giveBadges(Player& player, const USER_MAIL_INFO& mail) {
  auto reply = about<P_GC_RECEIVE_MAIL_BADGE>(mail);
  reply.updated_badge = player.state<BadgeCollection>().add(mail.iteminfo_ID, int32_t(mail.itemValue));
  player.send(reply);
}

void giveBadgeTickets(Player& player, const USER_MAIL_INFO& mail) {
  int32_t& held = player.state<BadgeCollection>().tickets;
  held += int32_t(mail.itemValue);
  auto reply = about<P_GC_RECEIVE_MAIL_BADGE_TICKET>(mail);
  reply.quantity = held;
  player.send(reply);
}

void givePower(Player& player, const USER_MAIL_INFO& mail) {
  WorldRun& run = player.state<WorldRun>();
  run.addPower(int32_t(mail.itemValue));
  auto reply = about<P_GC_RECEIVE_WORLD_RUN_POWER>(mail);
  reply.changePowerCount = int32_t(mail.itemValue);
  reply.powerCount = run.info.powerCount;
  reply.powerChargeTime = run.info.powerChargeTime;
  player.send(reply);
}

void giveLandmark(Player& player, const USER_MAIL_INFO& mail) {
  auto reply = about<P_GC_RECEIVE_MAIL_LANDMARK>(mail);
  reply.userItemInfo = {player.nextSeq(), mail.iteminfo_ID, 1};
  player.state<Keepsakes>().landmarks.push_back(reply.userItemInfo);
  player.send(reply);
}

void givePet(Player& player, const USER_MAIL_INFO& mail) {
  auto reply = about<P_GC_RECEIVE_MAIL_PET>(mail);
  reply.userPetInfo =
      mail.itemType == ITEM_TYPE_PET ? addPet(player, mail.iteminfo_ID) : addEgg(player, mail.iteminfo_ID);
  player.send(reply);
}

void giveMoney(Player& player, const USER_MAIL_INFO& mail) {
  grant(player, mail.itemType, mail.itemValue);
  auto reply = about<P_GC_RECEIVE_MAIL_WALLET>(mail);
  reply.walletInfo = player.wallet;
  player.send(reply);
}

// Sends the reply, too. False when the player can't have the item. `indexes` are the choices from a selection
// box.
bool give(Player& player, const USER_MAIL_INFO& mail, std::span<const int32_t> indexes) {
  switch (mail.itemType) {
    case ITEM_TYPE_SELECT_BOX:
      return openSelection(player, mail, indexes);
    case ITEM_TYPE_GACHA_TICEKT:
      return giveDrawTicket(player, mail);
    case ITEM_TYPE_CHARACTER:
    case ITEM_TYPE_CHARACTER_TICKET:
      giveCharacters(player, mail);
      break;
    case ITEM_TYPE_SKILLCARD:
    case ITEM_TYPE_SKILLCARD_TICKET:
      giveCards(player, mail);
      break;
    case ITEM_TYPE_GOODS:
    case ITEM_TYPE_GOODS_TICKET:
      giveGoods(player, mail);
      break;
    case ITEM_TYPE_DICE_DUST_TICKET:
      giveDust(player, mail);
      break;
    case ITEM_TYPE_SKILLCARD_IMPRINT_TICKET:
    case ITEM_TYPE_GOODS_IMPRINT_TICKET:
      giveImprints(player, mail);
      break;
    case ITEM_TYPE_RANDOM_BOX:
      openRandomBoxes(player, mail);
      break;
    case ITEM_TYPE_PLAYBOX_KEY:
    case ITEM_TYPE_PLAYBOX_EVENT_KEY:
      giveKeys(player, mail);
      break;
    case ITEM_TYPE_TIMEBOX:
      giveCounted<P_GC_RECEIVE_MAIL_TIMEBOX>(player, mail);
      break;
    case ITEM_TYPE_SKILLENCHANT_MATERIAL:
      giveInks(player, mail);
      break;
    case ITEM_TYPE_USER_EXP:
      giveExperience(player, mail);
      break;
    case ITEM_TYPE_USER_GAMBLER_EXP:
      giveSeasonExperience(player, mail);
      break;
    case ITEM_TYPE_CAPSULE:
      giveCapsules(player, mail);
      break;
    case ITEM_TYPE_BADGE:
      giveBadges(player, mail);
      break;
    case ITEM_TYPE_BADGE_GACHA_TICKET:
      giveBadgeTickets(player, mail);
      break;
    case ITEM_TYPE_WORLDRUN_POWER:
      givePower(player, mail);
      break;
    case ITEM_TYPE_LANDMARK:
      giveLandmark(player, mail);
      break;
    case ITEM_TYPE_PET_EGG:
    case ITEM_TYPE_PET:
      givePet(player, mail);
      break;
    default:
      if (isMoney(mail.itemType))
        giveMoney(player, mail);
      else
        giveCounted<P_GC_RECEIVE_MAIL_OTHER>(player, mail);
  }
  return true;
}

const Answer receive{[](Player& player, const P_CG_RECEIVE_MAIL& request) {
  auto& all = player.state<Mailbox>().mails;
  const auto asked = std::ranges::find(all, request.userMailInfo.seq, &USER_MAIL_INFO::seq);
  if (asked == all.end() || (asked->limitTime != -1 && asked->limitTime < player.servers.clock.now()))
    return player.refuse(refused);
  const USER_MAIL_INFO taken = *asked;
  if ((taken.itemType == ITEM_TYPE_PET_EGG || taken.itemType == ITEM_TYPE_PET) && isPetHouseFull(player))
    return player.refuse(refused, noRoomForPets);
  if (!give(player, taken, request.selectIndex)) return player.refuse(refused);
  std::erase_if(all, [&](const USER_MAIL_INFO& one) { return one.seq == taken.seq; });
}};

// Money in a letter goes to the wallet at once, anything else into a mail.
const Answer receiveOfLetter{[](Player& player, const P_CG_RECEIVE_MAIL_ETC& request) {
  auto& all = player.state<Mailbox>().letters;
  const auto letter = std::ranges::find(all, request.mailSeq, &USER_MAIL_ETC_INFO::seq);
  if (letter == all.end() || letter->isReceive || letter->limitTime < player.servers.clock.now())
    return player.refuse(refused);
  if (letter->itemType == ITEM_TYPE_SELECT_BOX) {
    USER_MAIL_INFO box;
    box.iteminfo_ID = letter->iteminfo_ID;
    const auto chosen = chosenFrom(box, request.selectIndex);
    if (!chosen) return player.refuse(refused);
    for (const REWARD_ITEM_INFO& reward : *chosen) mail(player, reward);
  } else if (isMoney(letter->itemType)) {
    grant(player, letter->itemType, letter->itemValue);
    tellWallet(player);
  } else if (letter->itemType > 0) {
    mail(player,
         {letter->itemType, letter->iteminfo_ID, letter->itemValue, "mail_reward", "mail_reward_desc"});
  }
  letter->isReceive = true;
  P_GC_RECEIVE_MAIL_ETC reply;
  reply.mailSeq = letter->seq;
  reply.userMail = *letter;
  player.send(reply);
}};

}  // namespace

Mailbox::Mailbox(Player& player) {
  const int64_t now = player.servers.clock.now();
  const auto put = [&](int32_t type, int32_t id, int64_t value, int64_t lasts = -1) {
    mails.push_back({player.nextSeq(), "mail_reward", "mail_reward_desc", TextKind::STRING_INDEX, now,
                     lasts == -1 ? -1 : now + lasts, id, type, value});
  };
  const auto write = [&](int32_t look, std::string_view text, int32_t type, int32_t id, int64_t value) {
    letters.push_back({{player.nextSeq(), "mail_from_team", R"({"desc":")" + std::string(text) + R"("})",
                        look, now, now + 30 * day, id, type, value}});
  };
  if (player.kind == AccountKind::sample) {
    put(ITEM_TYPE_GOLD, 0, 3000, 5 * hour);
    put(ITEM_TYPE_CASH, 0, 30, 10 * day);
    put(ITEM_TYPE_CHARACTER, 1, 2);
    put(ITEM_TYPE_SKILLCARD_TICKET, 1, 1, 3 * day);
    put(ITEM_TYPE_GOODS, 1, 1);
    put(ITEM_TYPE_RANDOM_BOX, 1, 2);
    put(ITEM_TYPE_SELECT_BOX, 1, 1);
    put(ITEM_TYPE_CRAFT, 1, 10);
    write(TextKind::STRING_MAIL_THAX, "letter_welcome", ITEM_TYPE_CASH, 0, 50);
    write(TextKind::STRING_MAIL_UPDATE, "letter_news", ITEM_TYPE_GOLD, 0, 5000);
  } else if (player.kind == AccountKind::hoarder) {
    const auto add = [&](int32_t type, int32_t id) {
      const int64_t number = std::ssize(mails);
      put(type, id, 10, number % 7 == 0 ? (number + 1) * hour : -1);
    };
    for (int32_t round = 0; round < 100; ++round) {
      add(ITEM_TYPE_GOLD, 0);
      add(ITEM_TYPE_CASH, 0);
      add(ITEM_TYPE_CRAFT, 1 + round % 2);
      add(ITEM_TYPE_SOCIAL, 0);
      add(ITEM_TYPE_INSTANCE, 1);
    }
  } else if (player.kind == AccountKind::newPlayer) {
    write(TextKind::STRING_MAIL_THAX, "letter_welcome", ITEM_TYPE_CASH, 0, 50);
  }
}

USER_MAIL_INFO mail(Player& player, const REWARD_ITEM_INFO& reward, std::string_view sender) {
  if (reward.reward_ItemType == ITEM_TYPE_PURCHASE_MISSION) {
    beginBoughtMissions(player, static_cast<int32_t>(reward.reward_iteminfo_value));
    return USER_MAIL_INFO();
  }
  if (reward.reward_ItemType == ITEM_TYPE_PACKAGE) {
    USER_MAIL_INFO last;
    if (const ITEM_PACKAGE* package = tables()._itemPackageMap.find(reward.reward_iteminfoID))
      for (const REWARD_ITEM_INFO& content : package->rewardItemInfo)
        if (content.reward_ItemType > 0) last = mail(player, content, sender);
    return last;
  }
  // Before the new mail takes its serial number: a new mailbox gives its first mails theirs.
  auto& all = player.state<Mailbox>().mails;
  const bool isNamed = !reward.nameIndex.view().empty();
  return all.emplace_back(USER_MAIL_INFO{player.nextSeq(), isNamed ? reward.nameIndex.view() : sender,
                                         isNamed ? reward.messageIndex.str() : std::string(sender) + "_desc",
                                         TextKind::STRING_INDEX, player.servers.clock.now(), -1,
                                         reward.reward_iteminfoID, reward.reward_ItemType,
                                         reward.reward_iteminfo_value});
}

}  // namespace servers
