// What the lobby asks at each visit, and what its small popups ask.
#include "net/messages/lobby.h"

#include "net/messages/friends.h"
#include "net/messages/lobby_events.h"
#include "net/messages/login.h"
#include "net/messages/matching.h"
#include "net/messages/skill_cards.h"
#include "servers/match/computer_player.h"
#include "servers/servers.h"

namespace servers {
namespace {

const Answer localLogin{[](Player& player, const P_CG_LOCALLOGIN&) { player.send(P_GC_LOCALLOGIN()); }};

const Answer dayBuff{[](Player& player, const P_CG_DAY_BUFF_EVENT&) {
  P_GC_DAY_BUFF_EVENT reply;
  reply.limitTime = player.servers.clock.tomorrow();
  reply.daySkillSetting = int32_t(player.servers.clock.weekday());
  player.send(reply);
}};

const Answer record{[](Player& player, const P_CG_UPDATE_GAME_RECORD_INFO&) {
  P_GC_UPDATE_GAME_RECORD_INFO reply;
  reply.gameRecord = player.record;
  player.send(reply);
}};

// --- requests without a reply

const Answer autoplay{[](Player& player, const P_CG_AUTOPLAY_OPTION& request) {
  player.state<AutoPlay>().may = request.option;
}};
const OnUserInfo tellAutoplay{[](Player& player, P_GC_LOGIN_USER_INFO& login) {
  login.userAutoplayOption = player.state<AutoPlay>().may;
}};

const Answer resultSeen{
    [](Player& player, const P_CG_CLEAR_LAST_GAME_RECORD&) { player.record.lastType = 0; }};
const Answer friendsCounted{[](Player&, const P_CG_CHECK_FRIENDS_COUNT&) {}};
const Answer cardRated{[](Player&, const P_CG_SCORING_SKILL_CARD&) {}};

// --- the review

const OnNewAccount hasReviewed{
    [](Player& player) { player.privilege.app_review = player.kind != AccountKind::newPlayer; }};

const Answer review{[](Player& player, const P_CG_USE_APP_REVIEW&) {
  player.privilege.app_review = true;
  P_GC_USE_APP_REVIEW reply;
  reply.privilegeInfo = player.privilege;
  player.send(reply);
}};

// --- web services that have nothing to tell: no banners, hints or hot times

WebReply nothing(const WebRequest&) { return success(); }
const WebAnswer lists[] = {{"/misc/MiscDisplayImageInfo", nothing},
                           {"/misc/MiscSkillMixHottime", nothing},
                           {"/misc/MiscItemGetInfo", nothing},
                           {"/misc/SkillcardPopularityInMyCardPack", nothing},
                           {"/billing/GetWebDataPromotionCharacter", nothing}};

// --- other people

const WebAnswer rankers("/friend/GetGeniusLadderRankerList", [](const WebRequest& request) {
  boost::json::array best;
  for (int rank = 1; rank <= 10; ++rank) {
    const Player& ranker = request.servers.person(rank);
    const USER_EQUIP_INFO& worn = ranker.equip;
    boost::json::object row{{"rank", rank},
                            {"account_seq", ranker.id},
                            {"LadderSeason", request.number("season")},
                            {"LadderRound", request.number("round")},
                            {"LadderPoint", 5000 - 150 * rank},
                            {"character", worn.character.iteminfo_char_ID},
                            {"dice1", worn.dice.iteminfo_dice_ID}};
    for (int slot = 0; slot < 9; ++slot)
      row["skill" + std::to_string(slot + 1)] = worn.skillList.skillList[slot].iteminfo_skill_ID;
    for (int slot = 0; slot < 4; ++slot)
      row["goods" + std::to_string(slot + 1)] = worn.goodsList.goodsList[slot].iteminfo_ID;
    best.push_back(row);
  }
  return success({{"lstUserInfo", best}});
});

}  // namespace
}  // namespace servers
