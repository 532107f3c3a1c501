// Replies that change money, counted items or membership points without telling what is left.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/journey.h"
#include "items/owned/item_lists.h"
#include "net/messages/adverts.h"
#include "net/messages/characters.h"
#include "net/messages/decoration.h"
#include "net/messages/dice.h"
#include "net/messages/expedition.h"
#include "net/messages/gacha.h"
#include "net/messages/imprint.h"
#include "net/messages/login.h"
#include "net/messages/mail.h"
#include "net/messages/match_turn.h"
#include "net/messages/membership.h"
#include "net/messages/mission_betting.h"
#include "net/messages/play_boxes.h"
#include "net/messages/season_pass.h"
#include "net/messages/shop.h"
#include "net/messages/story.h"
#include "ui/scene_watch.h"

namespace {

// Registers one handler for each reply type in the list, and each asks the server for the wallet
// afresh, since the reply gives no balance to copy.
template <class... Replies>
struct ChangeMoney {
  net::OnMessage handlers[sizeof...(Replies)] = {
      net::OnMessage([](const Replies&) { NetworkProcess::Send_CG_UPDATE_WALLET_INFO(); })...};
};
// P_GC_BOX_GACHA_RUN, P_GC_DICE_REWARD_LEVEL and P_GC_USE_TUTORIAL are in the list for items too,
// so each of them refreshes both money and items.
const ChangeMoney<P_GC_AD_MISSION_BUY, P_GC_BOX_GACHA_RUN, P_GC_DICE_REWARD_LEVEL, P_GC_EXPEDITION_DISPATCH,
                  P_GC_LEVELUP_DUELIST, P_GC_MISSION_BETTING_RUN, P_GC_PLAYBOX_OPEN, P_GC_RECEIVE_MAIL_ETC,
                  P_GC_UPDATE_USER_MCC, P_GC_USE_TUTORIAL>
    money;

// The same for counted items, which are recounted instead of being worked out from the reply.
template <class... Replies>
struct ChangeItems {
  net::OnMessage handlers[sizeof...(Replies)] = {
      net::OnMessage([](const Replies&) { NetworkProcess::recountOtherItems(); })...};
};
const ChangeItems<P_GC_BOX_GACHA_RUN, P_GC_BUY_GACHA_MALL_CHARACTER, P_GC_BUY_RECOMMEND_MALL,
                  P_GC_DECO_MONTHLY_FREE, P_GC_DICE_REWARD_LEVEL, P_GC_EXPEDITION_REWARD, P_GC_IMPRINT_GOODS,
                  P_GC_IMPRINT_GOODS_ENCHANT, P_GC_IMPRINT_MATERIAL_SELL, P_GC_IMPRINT_SKILLCARD,
                  P_GC_IMPRINT_SKILLCARD_ENCHANT, P_GC_RECEIVE_MAIL_CHARACTER, P_GC_TRANSCEND_CHARACTER_FIX,
                  P_GC_USE_TUTORIAL, P_GC_USE_VIP_PRIVILEGE>
    items;

// This purchase also stands in the list above, so it refreshes items as well as points.
const net::OnMessage points{
    [](const P_GC_BUY_RECOMMEND_MALL&) { NetworkProcess::Send_CG_USER_MEMBERSHIP_INFO(false); }};

// A match takes its start items when it begins, and tickets and points in its course.
const net::OnMessage startItems{[](const P_GC_APPLY_START_ITEM&) {
  // The same message can come on another line, where it tells of someone else's start items and
  // the player's own holdings haven't changed.
  if (net::heardOn() != net::Line::game) return;  // those of a match that is watched
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  NetworkProcess::recountOtherItems();
}};
const SceneWatch afterAMatch{[](SceneMessageEx&) {
  // The watch hears of other scene changes too; only leaving the game scene calls for a refresh.
  // What the match took on its way is then fetched in one go, points, wallet and items, instead of
  // after each turn.
  if (journey().leftScene != GameGlobal::SCENE::SCENE_GAME) return;
  NetworkProcess::Send_CG_USER_MEMBERSHIP_INFO(false);
  NetworkProcess::Send_CG_UPDATE_WALLET_INFO();
  NetworkProcess::recountOtherItems();
}};

}  // namespace
