// What a mail brings: the mail goes, its item is the player's, and unless all mails are taken in one go a
// result is shown.
#include "app/game_global.h"
#include "app/lobby_state.h"
#include "collection/characters/character_popups.h"
#include "collection/goods/goods_args.h"
#include "commerce/reveals/reveal_args.h"
#include "commerce/shared/draw_state.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_gacha.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/currencies.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/account_updates.h"
#include "items/owned/badges.h"
#include "items/owned/boosts.h"
#include "items/owned/character_titles.h"
#include "items/owned/equipping.h"
#include "items/owned/inventory.h"
#include "items/owned/mailbox.h"
#include "items/owned/research_holdings.h"
#include "items/owned/temp_save_model.h"
#include "missions/mail/receive_all.h"
#include "missions/matching_cards/matching_cards.h"
#include "net/game/handler_order.h"
#include "net/messages/mail.h"
#include "pets/shared/pet_manager.h"
#include "rules/alert_marks.h"
#include "ui/news.h"
#include "ui/popup_types.h"
#include "ui/ui_events.h"

using namespace NetworkProcess;

namespace {

using enum Define::ITEM_TYPE::Type;
using Kind = AllReceiveInfo::Kind;

void collect(Kind kind, const AllReceiveInfo::Data& gain) {
  if (mailbox().isTakingAll()) allReceiveInfo().add(kind, gain);
}

// The mail as it was. An empty record when it is not held any more.
USER_MAIL_INFO takeMail(int64_t mailSeq) {
  const USER_MAIL_INFO* held = mailbox().GetMailAll(mailSeq);
  const USER_MAIL_INFO mail = held ? *held : USER_MAIL_INFO();
  mailbox().DelMail(mailSeq);
  return mail;
}

// `isTold`: equipment and imprints have no toast besides their popup. Characters and cards have both.
void finish(bool isTold = false) {
  ReceiveMail();
  if (isTold)
    mailbox().changed();
  else
    mailbox().taken();
}

// --- what is counted

void takeItems(std::span<const USER_ITEM_OTHER> items) {
  for (const USER_ITEM_OTHER& item : items) {
    if (item.seq < 1) continue;
    collect(Kind::other, {item.itemtype, gainedWith(item), item.iteminfo_ID});
    ReceiveOtherItem(item);
  }
}

const net::OnMessage other{[](const P_GC_RECEIVE_MAIL_OTHER& reply) {
  takeMail(reply.mailSeq);
  takeItems({&reply.userItemInfo, 1});
  finish();
  publish(EVENT_BASE_HUD_UPDATE{global().WalletInfo});
}};
template <class Reply>
void takeCounted(const Reply& reply) {
  takeMail(reply.mailSeq);
  takeItems(reply.userItemInfo);
  finish();
}
const net::OnMessage timeBox{takeCounted<P_GC_RECEIVE_MAIL_TIMEBOX>},
    material{takeCounted<P_GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL>};

const net::OnMessage imprints{[](const P_GC_RECEIVE_MAIL_IMPRINT_TICKET& reply) {
  takeMail(reply.mailSeq);
  std::vector<USER_ITEM_OTHER> gained;
  for (const auto* items : {&reply.createItem, &reply.updateItem})
    for (USER_ITEM_OTHER item : *items) {
      item.value = gainedWith(item);
      if (item.value > 0) gained.push_back(item);
    }
  takeItems(reply.createItem);
  takeItems(reply.updateItem);
  if (!mailbox().isTakingAll()) lobbyState()._newImprints = std::move(gained);
}};
const net::OnMessage imprintsShown{[](const P_GC_RECEIVE_MAIL_IMPRINT_TICKET&) {
                                     const bool isShown =
                                         !mailbox().isTakingAll() && !lobbyState()._newImprints.empty();
                                     if (isShown) showResult({.popupType = PopupType::IMPRINT_GACHA_RESULT});
                                     finish(isShown);
                                   },
                                   net::afterOthers};

// --- money and points

void collectMoney(const WALLET_INFO& now) {
  const WALLET_INFO& old = holdings().PrevWalletInfo;
  for (const Currency& currency : currencies())
    if (currency.itemType != ITEM_TYPE_CASH_P)  // counted with the other diamonds
      collect(Kind::wallet, {currency.itemType, currency.heldIn(now) - currency.heldIn(old)});
}

template <class Reply>
void takeMoney(const Reply& reply) {
  takeMail(reply.mailSeq);
  collectMoney(reply.walletInfo);
  finish();
}
const net::OnMessage wallet{takeMoney<P_GC_RECEIVE_MAIL_WALLET>},
    socialPoints{takeMoney<P_GC_RECEIVE_MAIL_SPOINT>};

const net::OnMessage keys{[](const P_GC_RECEIVE_MAIL_PLAYBOX_KEY& reply) {
  const USER_MAIL_INFO mail = takeMail(reply.mailSeq);
  if (mail.seq > 0) collect(Kind::playBoxKey, {mail.itemType, mail.itemValue});
  finish();
}};

const net::OnMessage experience{[](const P_GC_RECEIVE_MAIL_USER_EXP& reply) {
  if (global().IsOwner(reply.userInfo.accountSeq)) global().ownRecords().OwnerInfo.exp = reply.userInfo.exp;
  takeMail(reply.mailSeq);
  finish();
}};
const net::OnMessage gamblerExperience{[](const P_GC_RECEIVE_MAIL_USER_GAMBLER_EXP& reply) {
  takeMail(reply.mailSeq);
  finish();
}};

const net::OnMessage membershipPoints{[](const P_GC_RECEIVE_MAIL_MEMBERSHIP_POINT& reply) {
  global().ownRecords().UserMembershipInfo = reply.membershipInfo;
  takeMail(reply.mailSeq);
  finish();
}};

const net::OnMessage matchingCardTurns{[](const P_GC_RECEIVE_MAIL_MATCHING_CARD_POINT& reply) {
  USER_MATCHING_CARD_INFO& board = matchingCards().UserMatchingCardInfo;
  collect(Kind::matchingCardPoint,
          {ITEM_TYPE_MATCHING_CARD_POINT, reply.matchingCardInfo.remainCount - board.remainCount});
  board = reply.matchingCardInfo;
  takeMail(reply.mailSeq);
  finish();
}};

// --- tickets, research, badges, landmarks, pets

const net::OnMessage drawTicket{[](const P_GC_RECEIVE_MAIL_GACHA_TICKET& reply) {
  const USER_GACHA_TICKET_INFO& ticket = reply.gachaInfo;
  takeMail(reply.mailSeq);
  if (const GACHA_TICKET_INFO* row = ticketForDraw(ticket.gachaType, ticket.gachaID))
    collect(
        Kind::gachaTicket,
        {ITEM_TYPE_GACHA_TICEKT,
         ticket.ticketCount - tickets().GachaTicketCount(ticket.gachaType, ticket.gachaID), row->ticketID});
  DrawState::AddOrUpdateGachaTicket(ticket);
  finish();
}};

const net::OnMessage capsule{[](const P_GC_RECEIVE_MAIL_CAPSULE& reply) {
  takeMail(reply.mailSeq);
  const int32_t chapter = reply.capsule.m_chapter_id;
  collect(Kind::researchCapsule,
          {ITEM_TYPE_CAPSULE, reply.capsule.m_quantity - researchHoldings().GetResearchCapsuleCount(chapter),
           chapter});
  researchHoldings().AddResearchCapsule(reply.capsule);
  finish();
}};

const net::OnMessage badgeTickets{[](const P_GC_RECEIVE_MAIL_BADGE_TICKET& reply) {
  takeMail(reply.mailSeq);
  collect(Kind::badgeTicket, {ITEM_TYPE_BADGE_GACHA_TICKET, reply.quantity - badges().ticketCount()});
  badges().SetUserBadgeTicket(reply.quantity);
  finish();
}};
const net::OnMessage badge{[](const P_GC_RECEIVE_MAIL_BADGE& reply) {
  takeMail(reply.mailSeq);
  if (const BADGE::USER_BADGE& told = reply.updated_badge; told.id > 0) {
    collect(Kind::badge, {ITEM_TYPE_BADGE, told.quantity - badges().quantityOf(told.id), told.id});
    badges().SetUserBadge(told);
  }
  finish();
}};

const net::OnMessage landmark{[](const P_GC_RECEIVE_MAIL_LANDMARK& reply) {
  takeMail(reply.mailSeq);
  if (reply.userItemInfo.seq > 0) {
    collect(Kind::landmark, {ITEM_TYPE_LANDMARK, 1, reply.userItemInfo.iteminfo_ID});
    inventory().AddOrUpdateLandMarkItem(reply.userItemInfo);
  }
  finish();
}};

const net::OnMessage pet{[](const P_GC_RECEIVE_MAIL_PET& reply) {
  takeMail(reply.mailSeq);
  if (reply.userPetInfo.seq > 0) {
    collect(Kind::pet, {ITEM_TYPE_PET_EGG, 1, reply.userPetInfo.id});
    pets().AddOrUpdate(reply.userPetInfo);
    marksChanged()();
  }
  finish();
}};

const net::OnMessage worldRunPower{[](const P_GC_RECEIVE_WORLD_RUN_POWER& reply) {
  takeMail(reply.mailSeq);
  collect(Kind::worldRunPower, {ITEM_TYPE_WORLDRUN_POWER, reply.changePowerCount});
  finish();
}};

// --- boxes

const net::OnMessage randomBox{[](const P_GC_RECEIVE_MAIL_RANDOMBOX& reply) {
  const USER_MAIL_INFO mail = takeMail(reply.mailSeq);
  if (mailbox().isTakingAll())
    ++allReceiveInfo().openedRandomBoxes;
  else if (mail.itemType == ITEM_TYPE_RANDOM_BOX)
    showResult({.popupType = PopupType::RANDOM_BOX, .arg = RandomBoxArg{reply, mail}});
  else
    engine::logError("Invalid mailInfo.itemtype : " + std::to_string(mail.itemType));
  finish();
}};
const net::OnMessage selectBox{[](const P_GC_RECEIVE_MAIL_SELECTBOX& reply) {
  takeMail(reply.mailSeq);
  Send_CG_USER_MAIL_LIST();
  finish();
}};

const net::OnMessage letter{[](const P_GC_RECEIVE_MAIL_ETC& reply) {
  mailbox().AddMail(reply.userMail);
  Send_CG_USER_MAIL_LIST();  // the letter may have brought gifts
  finish();
}};

// --- characters, cards and equipment are shown as a draw's are

const net::OnMessage characters{[](const P_GC_RECEIVE_MAIL_CHARACTER& reply) {
  for (const USER_ITEM_CHARACTER& character : reply.userItemInfo) {
    if (character.seq < 1) continue;
    util::takeNew(character);
    unlockHiddenCardOf(character);
    if (!inventory().GetCharacter(character.seq, false)) continue;
    collect(Kind::character, {ITEM_TYPE_CHARACTER, 1, character.iteminfo_char_ID, character.grade});
    allReceiveInfo().lastCharacterSeq = character.seq;
  }
  titles::RefreshNewCharacterTitle();
  inventory().AddOrUpdateOtherItem(reply.userItemMasteryInfo);
}};

const net::OnMessage cards{[](const P_GC_RECEIVE_MAIL_SKILLCARD& reply) {
  for (const USER_ITEM_SKILL& card : reply.userItemInfo) {
    if (card.seq < 1) continue;
    util::takeNew(card);
    if (!inventory().GetSkillCard(card.seq)) continue;
    collect(Kind::skillCard, {ITEM_TYPE_SKILLCARD, 1, card.iteminfo_skill_ID});
    allReceiveInfo().lastSkillSeq = card.seq;
  }
}};

const net::OnMessage goods{[](const P_GC_RECEIVE_MAIL_GOODS& reply) {
  for (const USER_ITEM_GOODS& piece : reply.userItemInfo) {
    if (piece.seq < 1) continue;
    util::takeNew(piece);
    if (!inventory().GetGoods(piece.seq)) continue;
    collect(Kind::goods, {ITEM_TYPE_GOODS, 1, piece.iteminfo_ID});
    allReceiveInfo().lastGoodsSeq = piece.seq;
  }
}};

// The ticket that was used: the mail's item if that was a ticket, else the one that the reply names.
int32_t ticketOf(const auto& reply, int32_t ticketType) {
  const USER_MAIL_INFO* mail = mailbox().GetMailDefault(reply.mailSeq);
  return mail && mail->itemType == ticketType ? mail->iteminfo_ID : reply.itemInfoIDFromTicket;
}

const net::OnMessage charactersShown{
    [](const P_GC_RECEIVE_MAIL_CHARACTER& reply) {
      CharacterDrawResultArg result{._MovieName = "char_gacha_1_1.mp4"};
      for (const USER_ITEM_CHARACTER& told : reply.userItemInfo)
        if (const auto character = told.seq > 0 ? inventory().GetCharacter(told.seq, false) : nullptr)
          result._lstCharacter.push_back(character);
      const auto* ticket = tables()._itemCharacterTicketMap.find(ticketOf(reply, ITEM_TYPE_CHARACTER_TICKET));
      if (ticket && ticket->grade != 0) result._MovieName = "char_gacha_1_2.mp4";
      if (result._lstCharacter.size() > 1) result._Type = CharacterDrawResultArg::CHARACTER_SEVERAL;
      if (!mailbox().isTakingAll() && !result._lstCharacter.empty())
        showResult({.popupType = PopupType::COMMON_GACHA_RESULT, .arg = std::move(result)});
      takeMail(reply.mailSeq);
      finish();
    },
    net::afterOthers};

const net::OnMessage cardsShown{
    [](const P_GC_RECEIVE_MAIL_SKILLCARD& reply) {
      CardDrawResultArg result{._productID = 0};
      for (const USER_ITEM_SKILL& told : reply.userItemInfo)
        if (const auto card = told.seq > 0 ? inventory().GetSkillCard(told.seq) : nullptr)
          result._LstSkillCard.push_back(card);
      const int32_t ticketId = ticketOf(reply, ITEM_TYPE_SKILLCARD_TICKET);
      takeMail(reply.mailSeq);
      if (mailbox().isTakingAll() || result._LstSkillCard.empty()) return finish();

      if (ticketId < 1) {
        const ITEM_SKILLCARD& row = *result._LstSkillCard[0]->skillCardInfo();
        result.Grade = row.display_grade;
        result._GachaDisplayResource = row.gachabox_displayResource.str();
      } else if (const auto* ticket = tables()._itemSkillcardTicketMap.find(ticketId)) {
        result.Grade = ticket->grade;
        result._GachaDisplayResource = ticket->gachabox_displayResource.str();
      }
      if (result.Grade == 0) {
        result._isAniSkipEnable = true;
        showResult({.popupType = PopupType::SKILLCARD_GACHA_RESULT, .arg = std::move(result)});
        return finish();
      }
      // The ring of cards tells the mailbox itself once it was seen.
      result._lstSkillRareState.assign(reply.rareItemState.begin(), reply.rareItemState.end());
      result._packet = reply;
      ReceiveMail();
      showResult({.popupType = PopupType::SKILLCARD_GACHA_RESULT_UI,
                  .arg = std::move(result),
                  .isLockBlack = false});
    },
    net::afterOthers};

const net::OnMessage goodsShown{
    [](const P_GC_RECEIVE_MAIL_GOODS& reply) {
      GoodsDrawResultArg result{
          ._isAniSkipEnable = true, ._minRateId = reply.minRateGoodsId, ._lowestRateId = reply.lowestGoodsId};
      for (const USER_ITEM_GOODS& told : reply.userItemInfo)
        if (const auto piece = told.seq > 0 ? inventory().GetGoods(told.seq) : nullptr)
          if (piece->_equipFlag() != Define::GOODS_EQUIP_FLAG::EDITION_NAME_KIT)
            result._goodsList.push_back(piece);
      const bool isShown = !mailbox().isTakingAll() && !result._goodsList.empty();
      if (isShown) showResult({.popupType = PopupType::GOODS_GACHA_RESULT, .arg = std::move(result)});
      takeMail(reply.mailSeq);
      finish(isShown);
    },
    net::afterOthers};

}  // namespace
