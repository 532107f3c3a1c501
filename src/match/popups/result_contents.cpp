// What a result tells, by the kind of match.
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "data/records/rows_map.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_mode.h"
#include "data/tables/data_manager.h"
#include "items/player_display.h"
#include "match/board/match_stage.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/core/ingame_main.h"
#include "match/core/match_server.h"
#include "match/core/room_rules.h"
#include "match/popups/bankrupt_cause.h"
#include "match/popups/exit_popup.h"
#include "match/popups/result_play_boxes.h"
#include "match/popups/result_popup.h"
#include "match/popups/result_stage.h"
#include "match/team_colors.h"
#include "rules/board/raid_score.h"
#include "rules/board/season_map.h"
#include "rules/play_rules.h"
#include "rules/play_type_helper.h"
#include "text/bitmap_money.h"
#include "text/string_manager.h"
#include "text/text_of.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/membership_balloon.h"
#include "widgets/button.h"
#include "widgets/grid.h"
#include "widgets/label.h"
#include "widgets/texture.h"

using engine::Object;
using engine::Ref;

namespace {

constexpr double countTime = 3;  // seconds

// An amount in words, for labels whose font has letters.
std::string inWords(int64_t amount) { return StringManager::GetStringFromMoney(amount, false); }
std::string changeInWords(int64_t change) { return (change > 0 ? "+" : "") + inWords(change); }

void showReward(const Ref<Object>& place, int32_t type, int32_t id) {
  if (const auto icon = place ? place->inChildren<widget::Texture>(true) : nullptr)
    icon->setPath(StringManager::GetTextureNameFromItemType(type, id));
}

}  // namespace

Ref<Object> popup_result::frame() const {
  const bool isRaid = IsRaidMatch();  // has no losers: its score counts
  const std::string plain = mine()._isWin || isRaid ? "frame_win" : "frame_lose";
  return object().find(PlayTypeHelper::IsPlayNationalWarTeam(playType()) ? plain + "_nationalwar" : plain);
}

void popup_result::Show() {
  for (const char* path : {"frame_win", "frame_lose", "frame_win_nationalwar", "frame_lose_nationalwar",
                           "national_war", "auto_matching", popup_bankrupt_cause::place})
    show(path, false);
  show("reward/BURNING_BALLOON_INFO", mine()._lpBurningRate != 0);
  if (const auto share = show("btn_share", !util::IsReview() && main_->server().isOnline()))
    share->getOrAdd<widget::Button>().clicked.set([this] { Share(); }, this);
  if (!NamesPlayers(*main_) && !PlayTypeHelper::IsPlayTypeFree(playType()))
    object().getOrAdd<popup_result_playbox>().Initialize(mine()._jackpotInfo);
  if (const Ref<Object> own = frame()) own->setActive(true);
  ShowLeaguePoints();
  ShowQuest();
  if (NamesPlayers(*main_)) {
    ShowPlayers();
  } else if (IsRaidMatch()) {
    start(ShowRaidScore());
  } else if (!PlayTypeHelper::IsPlayTypeFree(playType())) {
    ShowOwnResult();
    if (isAutoMatch()) start(CoAutoMatchTimer(), "CoAutoMatchTimer");
  } else {
    // The panels have counted a Vey that was only lent for this match.
    write("text_now", strings().Format("match_vey_untouched", {inWords(global().WalletInfo.vey_value)}));
    show("text_now", main_->server().isOnline() && !IsFreeOfVey());
  }
  if (const auto again = object().findDeep("btn_quick_start")) {
    if (const auto button = again->get<widget::Button>()) button->clicked.set([this] { QuickStart(); }, this);
    again->setActive(!main_->server().isOnline() || util::CanQuickMatch(playType()));
  }
  if (closesByItself()) start(CoStartCloseTimer(), "CoStartCloseTimer");
  UpdateStamp();
  RefreshHardcorePoint();
  if (const Ref<Object> list = object().find("reward/reward_list"))
    if (const auto table = list->get<widget::Table>()) table->reposition();
}

// Competitions go on without waiting for a tap, also for those who watch their own team.
bool popup_result::closesByItself() const {
  if (!main_->IsWatcher())
    return IsTournamentMatch() || PlayTypeHelper::IsPlayNationalWarTeam(playType()) ||
           PlayTypeHelper::IsPlayTypeMatchUpArena(playType());
  return global().isTeamTagObserver && IsTournamentMatch() &&
         !PlayTypeHelper::IsPlayTournamentMode(playType());
}

void popup_result::ShowLeaguePoints() {
  const Ref<Object> panel = show("reward/reward_list/icon_LP", false);
  if (!panel) return;
  if (PlayTypeHelper::IsGuildMatch(playType())) {
    panel->setActive(true);
    return write("reward/reward_list/icon_LP/text", strings().GetString("s3138"));
  }
  if (NamesPlayers(*main_) || PlayTypeHelper::IsPlayTypeFree(playType())) return;
  panel->setActive(true);
  const std::string unit = strings().GetString("s2888");
  if (mine()._isWin) {
    const std::string won = text::format("+{0:N0}{1}", mine()._ladderpoint, unit);
    const bool burns = mine()._lpBurningRate != 0;
    show("reward/reward_list/icon_LP/text", !burns);
    show("reward/reward_list/icon_LP/text_burning", burns);
    write("reward/reward_list/icon_LP/text", won);
    write("reward/reward_list/icon_LP/text_burning/text", won);
    write("reward/reward_list/icon_LP/text_burning/text_bonus",
          text::format("(LP +{0:D2})", mine()._lpBurningRate));
    return;
  }
  const int64_t lost = std::max<int64_t>(main_->LoseRankpointLadder, 0);
  write("reward/reward_list/icon_LP/text", text::format("{0:N0}{1}", -lost, unit));
  if (const auto shield = object().findDeep("btn_lp")) {
    shield->setActive(lost > 0);
    if (lost > 0) popup_rank_shield::ShowMembershipBalloon(object());
    if (const auto button = shield->get<widget::Button>())
      button->clicked.set([this] { RankShield(); }, this);
  }
}

void popup_result::ShowQuest() {
  const Ref<Object> quest = show("reward/reward_list/quest", false);
  if (!quest || !main_->IsLocalPlayer(userIngameQuestInfo_.clearPlayerId)) return;
  quest->setActive(true);
  const USER_MAIL_INFO& reward = userIngameQuestInfo_.rewardMailInfo;
  showReward(quest->find("icon_reward/icon"), reward.itemType, reward.iteminfo_ID);
  write("reward/reward_list/quest/icon_reward/text",
        strings().GetCountStringFromItemType(reward.itemType, reward.itemValue));
}

void popup_result::ShowPlayers() {
  for (const BATTLE_RESULT_PLAYER_INFO& row : resultInfoList_) {
    const Player* player = row._playerId == -1 ? nullptr : main_->GetPlayer(row._playerId);
    const std::string card = row._isWin ? "player_01" : "player_02";
    const Ref<Object> place = object().find(card + "/char/char_pivot");
    if (!player || (place && place->childCount() > 0)) continue;  // a card shows one player of a team
    result::showFigure(place, player->EquipInfo().character.iteminfo_char_ID, row._isWin);
    if (const auto name = util::GetComponent<widget::Label>(object(), card + "/text_player_name", true))
      util::SetPlayerName(*name, player->NickName());
    const std::string guild = guildInBrackets(player->UserInfo());
    show(card + "/guild_name", !guild.empty());
    write(card + "/guild_name", guild);
  }
}

namespace {

Ref<widget::Label> labelIn(const Object& frame, std::string_view name) {
  const Ref<Object> part = frame.findDeep(name);
  return part ? part->get<widget::Label>() : nullptr;
}

void tell(const Object& frame, std::string_view name, bool on, const std::string& text) {
  const Ref<widget::Label> label = labelIn(frame, name);
  if (!label) return;
  label->object().setActive(on);
  label->setText(text);
}

}  // namespace

void popup_result::ShowOwnResult() {
  const Ref<Object> shown = frame();
  if (!shown) return;
  showVeyChange(*shown);
  showWarResult(*shown);
  showVeySums(*shown);
  show("reward/reward_list/icon_EXP");
  write("reward/reward_list/icon_EXP/text", strings().Format("p_EXP", {mine()._exp}));
  RefreshGamble();
  if (mine()._isWin)
    ShowBestDamage();
  else
    ShowLoseCause();
}

engine::Pending popup_result::count(Ref<widget::Label> amount, int64_t after) {
  counted_.emplace_back(amount, after);
  return start(IsRaidMatch() ? util::ChangeGuildRaidPointLabel(amount, 0, after, countTime)
                             : util::ChangeNumberLabel(amount, 0, after, countTime),
               "count");
}

void popup_result::finishCounting() {
  stop("count");
  for (const auto& [amount, after] : counted_)
    amount->setText(IsRaidMatch() ? StringManager::GetStringFromRaidPoint(after, true)
                                  : text::bitmapMoney(after));
}

void popup_result::showVeyChange(const Object& frame) {
  const int64_t change = mine()._currentVey - mine()._originalVey;
  const bool isWarTeam = PlayTypeHelper::IsPlayNationalWarTeam(playType());
  const auto amount = labelIn(frame, isWarTeam ? "text_money_nationalwar" : "text_money");
  if (!amount) return;
  if (mine()._isWin)
    count(amount, change);
  else
    amount->setText(text::bitmapMoney(change));
}

void popup_result::showWarResult(const Object& frame) const {
  const bool isWin = mine()._isWin;
  const int64_t points = mine()._nationalWarPoint;
  const bool isWar = PlayTypeHelper::IsPlayNationalWar(playType());
  const bool isWarTeam = PlayTypeHelper::IsPlayNationalWarTeam(playType());
  const bool isArena = PlayTypeHelper::IsPlayTypeMatchUpArena(playType());
  tell(frame, "text_war", isWar && !isWarTeam && isWin, strings().Format("war_win_gain", {points}));
  if (isWarTeam) {
    tell(frame, "label_point", true, text::format("{0:N0}", points));
    tell(frame, "text_next", true, strings().GetString("war_fb_result_desc_1"));
    if (!isWin)
      tell(frame, "label_info", true,
           strings().GetString(points > 0 ? "War_fb_result_lose_1" : "war_fb_result_lose_0"));
  } else if (!isWin && (isWar || isArena)) {
    show("national_war");
    if (isArena) write("national_war/lb_national_war_rule", strings().GetString("matchup_arena_result"));
  }
}

void popup_result::showVeySums(const Object& frame) const {
  const BATTLE_RESULT_PLAYER_INFO& own = mine();
  const bool isRaised = own._isBreakThroughVey && labelIn(frame, "text_vey") &&
                        (own._isWin || !PlayTypeHelper::IsPlayTypeMatchUpArena(playType()));
  tell(frame, "text_vey", isRaised,
       strings().Format(own._isWin ? "breakthrough_result_win" : "breakthrough_result_lose",
                        {inWords(own._breakThroughVey)}));
  tell(object(), "text_now", true,
       strings().Format(own._isWin && own._bettingVey > 0 ? "match_vey_now_with_bets" : "match_vey_now",
                        {inWords(own._currentVey)}));

  const bool hasPartner = own._isWin && IsTeamMatch() && !PlayTypeHelper::IsPlayNationalWarTeam(playType());
  const auto partner = std::ranges::find_if(resultInfoList_, [&](const BATTLE_RESULT_PLAYER_INFO& row) {
    return row._playerId != -1 && row._playerId != own._playerId &&
           main_->IsSameTeam(row._playerId, own._playerId);
  });
  tell(frame, "text_loan_player", hasPartner,
       strings().Format("s1437", {inWords(partner == resultInfoList_.end() ? 0 : partner->_bettingVey)}));
}

bool popup_result::isAutoMatch() const {
  return global().IsAutoMatch() && ingame_main::IsAutoMatchGame(playType());
}

// A best blow counts on the map of the season only.
void popup_result::ShowBestDamage() {
  if (mine()._damageVey <= 0 || !util::IsSeasonMap(global().RoomInfo.mapID)) return;
  int64_t& best = eventStates().UserDamageLadderInfo.maxDamage;
  if (mine()._damageVey <= best) return;
  best = mine()._damageVey;
  for (const char* mark :
       {"reward/reward_list/bestblow", "reward/ICON_STAMP_BESTBLOW", "stamp/eff_PunchStamp"})
    show(mark);
}

void popup_result::ShowLoseCause() {
  const Ref<Object> place = object().find(popup_bankrupt_cause::place);
  const Player* player = main_->GetPlayer(mine()._playerId);
  if (!place || !player || isAutoMatch()) return;
  const auto stage = main_->object().get<MatchStage>();
  if (const auto behind =
          stage && stage->_uiRoot ? stage->_uiRoot->find(popup_bankrupt_cause::place) : nullptr)
    behind->setActive(false);
  place->getOrAdd<popup_bankrupt_cause>().Show(player->BankruptCause, player->BankruptCauseID);
}

engine::Routine popup_result::ShowRaidScore() {
  const int64_t before = util::GuildRaidCalcScore(mine()._guildRaidPointBefore);
  const int64_t after = util::GuildRaidCalcScore(mine()._guildRaidPoint);
  const int64_t vey = mine()._currentVey;
  write("text_now",
        strings().Format("match_vey_raid", {inWords(vey), changeInWords(vey - mine()._originalVey)}));
  const Ref<Object> update = show("reward/mask/lb_update", before < after);
  show("reward/mask/lb_none", false);
  const Ref<Object> now = object().find("frame_win/text_money"), best = object().findDeep("lb_best_point");
  if (now) count(now->get<widget::Label>(), after);
  if (best) co_await count(best->get<widget::Label>(), std::max(before, after));
  if (update && before < after)
    co_await engine::Tween::move(*update, {update->position().x, 5, 0}, 1.5F).ease(engine::Ease::outElastic);
}

void popup_result::RefreshGamble() {
  show("reward/reward_list/icon_DUELIST", mine()._duelistPoint > 0);
  write("reward/reward_list/icon_DUELIST/lb_season_exp",
        strings().Format("ingame_result_duelist_pass_pt", {mine()._duelistPoint}));
  const auto place = object().find("reward/MEMBERSHIP_BALLOON_INFO");
  if (!place) return;
  const MEMBERSHIP_BENEFITS* benefit =
      global().UserMembershipInfo.GetBenefits(Define::MEMBERSHIP_BENEFITS_TYPE::GAMBLER);
  util::showMembershipBalloon(*place, mine()._duelistPoint > 0 && benefit);
  if (benefit) writePart(place, "text", text::of("match_member_points", benefit->classValue));
}

void popup_result::RefreshHardcorePoint() {
  const auto& slots = global().RoomInfo.userHardcore;
  const int64_t rate = tables().HardcoreConfig->convertLP;
  const bool isHardcore = static_cast<size_t>(myIdx_) < slots.size() && slots[myIdx_] == 1;
  if (isHardcore) show("stronger", false);  // what the player owns doesn't count there
  const int64_t points = isHardcore && rate != 0 ? std::max<int64_t>(mine()._ladderpoint, 0) / rate : 0;
  show("reward/HARDCORE_BALLOON_INFO", points > 0);
  write("reward/HARDCORE_BALLOON_INFO/Balloon/lb_membership", text::format("+{0} HT", points));
}

void popup_result::UpdateStamp() {
  using Merit = Define::MERIT_TYPE;
  const int32_t merit = mine()._merit;
  show("stamp/stamp_green", mine()._isWin && merit == Merit::MERIT_VERY_GOOD);
  show("stamp/stamp_red", mine()._isWin && merit == Merit::MERIT_EASY);
  show("stamp/stamp_yellow", !mine()._isWin && merit == Merit::MERIT_BAD);
}

void popup_result::ShowTrialMode() {
  write("trial_grade", strings().Format("match_trial_grade", {playStageLevel_}));
  if (!mine()._isWin) return;
  const auto& levels = tables().TrialLevelInfos;
  const auto row = std::ranges::find(levels, playStageLevel_, &TRIAL_INFO::level);
  const bool isNew = row != levels.end() && global().UserTrialInfo._rewardStage < playStageLevel_;
  show("reward", isNew);
  show("Label", !isNew);
  if (!isNew) return;
  const REWARD_ITEM_INFO& reward = row->rewardItemInfo;
  showReward(object().find("reward/PI_item"), reward.reward_ItemType, reward.reward_iteminfoID);
  write("reward/lb_reward", strings().GetItemCountString(reward, false));
}
