#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/guild_manager.h"
#include "app/rank_requests.h"
#include "app/schedules.h"
#include "core/mlog.h"
#include "data/records/define.h"
#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "items/best_items.h"
#include "items/owned/goods.h"
#include "items/owned/wallet_rules.h"
#include "items/player_display.h"
#include "items/trophies.h"
#include "lobby/match_setting/game_setting_arg.h"
#include "net/messages/decoration.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "rules/ladder_grades.h"
#include "rules/worn_decorations.h"
#include "session/account_requests.h"
#include "session/disconnected.h"
#include "society/profiles/loadout_panels.h"
#include "ui/kit.h"
#include "ui/near_match.h"
#include "ui/popup_types.h"
#include "ui/questions.h"
#include "ui/replies.h"
#include "ui/row_setup.h"
#include "ui/tab_binders.h"
#include "ui/user_info_arg.h"

namespace {

using Grade = Define::RANK_LADDER_GROUP_GRADE;

class POPUP_common_popup_user_info : public PopupWith<UserInfoArg> {
 public:
  void OnInitialized() override;

 private:
  enum class BUTTON_TAB { LADDER, TOURNAMENT };
  using Profile = P_GC_USER_DETAIL_INFO;

  void OnReceive_GC_USER_DETAIL_INFO(const Profile& p);
  void SetInfo();
  engine::Routine showRaidPreset(int32_t season);
  void SetRaidPresetInfo(const GuildRaidRankerUseEquipInfo& preset);
  void showCommon();
  void updatePicture() const;
  int64_t subscribedUntil() const;
  void showCharacter(const USER_ITEM_CHARACTER& one, const USER_NOTE_INFO& notes);
  void showGoods(const USER_EQUIP_ITEM_GOODS& list, const USER_NOTE_INFO& notes);
  void showTab(BUTTON_TAB tab);
  void showLadder();
  void askForLadder();
  void Invite(bool isGuild);
  void openInvitation(bool isGuild);
  void OnButton_btn_close();
  void showInviteButtons();
  bool isRaid() { return arg()._infoType == UserInfoArg::InfoType::RAID; }

  // --- the head
  Bound<widget::Label> lblNick_{this, "title/label_name"}, lblGuild_{this, "title/label_guild"},
      lblLevel_{this, "title/Level/label"}, lblGamblerLevel_{this, "title/Level/lb_season_lv"},
      lblWinCount_{this, "title/number_wins/Label"};
  items::Part goNationalFlag_{this, "title/national_flag"}, goPinButton_{this, "title/pin_button"},
      goWinCountObj_{this, "title/number_wins"}, goChangeSkill_{this, "right/title/Changecard_Info"};
  Bound<widget::Texture> texNationalFlag_{this, "title/national_flag/flag"},
      texPinButton_{this, "title/pin_button/icon_pin_button"}, texUserPic_{this, "left/pic_profile/pic"},
      texUserSex_{this, "left/pic_profile/frame/sex"}, texUserFrame_{this, "left/pic_profile/frame/frame"};
  BoundList<engine::Object> goRankerFrame_{this, "left/pic_profile/frame/Ranker_frame/ranker_{1..4}"};
  Bound<widget::Button> decorate_{this, "title/btn_stat"};

  // --- the loadout
  items::Part character_{this, "left/character"}, dice_{this, "left/dice"}, skills_{this, "right"},
      goods_{this, "left/goods"};

  // --- ladder and tournaments
  Tabs<BUTTON_TAB> dicTab_{this,
                           {{BUTTON_TAB::LADDER, "left/tab/tab_league", "left/league"},
                            {BUTTON_TAB::TOURNAMENT, "left/tab/tab_tournament", "left/tournament"}}};
  Bound<widget::Texture> texIcoRank_{this, "left/league/rank/rank/ico_rank"};
  Bound<widget::Label> lblPoint_{this, "left/league/rank/num_vey"},
      lblRank_{this, "left/league/rank/rank/lb_rank"};
  items::Part goNoScore_{this, "left/league/rank/num_vey_noscore"}, grade_{this, "left/league/rank/grade"},
      ladder_{this, "left/league/rank"}, trophies_{this, "left/tournament"};
  UIDefine::LadderGradeImage ladderGrade_;

  // --- in the guild's headquarters
  items::Part goGuildMatch_{this, "btn_guild_war_on"}, goMatch_{this, "btn_guild_war_off"};
  Bound<widget::Button> inviteGuild_{this, "btn_guild_war_on/btn_guild_invite/box"},
      invite_{this, "btn_guild_war_on/btn_game_invite/box"},
      inviteOnly_{this, "btn_guild_war_off/btn_game_invite/box"};

  std::optional<Profile> p_;
  std::optional<LadderRankInfo> ladderRankInfo_;
};

// --- what was taken into the guild's raid. Its service keeps only the ids of the items, so each is shown with
// the highest values that it can have.

bool isKnown(const auto* row, const char* kind, int32_t id) {
  if (!row && id > 0) MLog::LogError(text::format("[SetRaidPresetInfo] {0} {1}", kind, id));
  return row != nullptr;
}

USER_ITEM_CHARACTER strongestCharacter(int32_t id) {
  if (!isKnown(tables().GetItemInfo<ITEM_CHARACTER>(id), "charid", id)) return {};
  return items::bestCharacter(id);
}

USER_ITEM_DICE strongestDice(int32_t id) {
  if (!isKnown(tables().GetItemInfo<ITEM_DICE>(id), "diceId", id)) return {};
  return items::bestDice(id);
}

USER_EQUIP_ITEM_SKILL_LIST cardsOf(const GuildRaidRankerUseEquipInfo& preset) {
  USER_EQUIP_ITEM_SKILL_LIST cards;
  for (size_t i = 0; i < preset.skillID.size(); ++i) {
    const int32_t id = preset.skillID[i];
    cards.skillList[i].seq = cards.skillList[i].limittime = -1;
    if (isKnown(tables().GetItemInfo<ITEM_SKILLCARD>(id), "skillId", id))
      cards.skillList[i].iteminfo_skill_ID = id;
  }
  return cards;
}

// Empty slots are locked or free like those of `worn`.
USER_EQUIP_ITEM_GOODS strongestGoods(const GuildRaidRankerUseEquipInfo& preset,
                                     const USER_EQUIP_ITEM_GOODS& worn) {
  USER_EQUIP_ITEM_GOODS goods;
  for (size_t i = 0; i < preset.goodsID.size(); ++i) {
    const int32_t id = preset.goodsID[i];
    goods.goodsList[i].seq = worn.goodsList[i].seq;
    if (!isKnown(tables().GetItemInfo<ITEM_GOODS>(id), "goodsId", id)) continue;
    goods.goodsList[i].iteminfo_ID = id;
    goods.goodsList[i].exp = Goods::MaxExp(id);
  }
  return goods;
}

// --- the popup

const Popup<POPUP_common_popup_user_info> registered{"POPUP_common_popup_user_info"};

void POPUP_common_popup_user_info::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack(&POPUP_common_popup_user_info::OnButton_btn_close);
  const int64_t account = arg()._userKey;
  if (account < 1) {
    MLog::LogCritical("Invalid userseq");
    return Close();
  }

  util::SetEmpty(lblNick_, lblGuild_, lblLevel_, lblGamblerLevel_, texNationalFlag_, texUserPic_, texUserSex_,
                 texUserFrame_, texIcoRank_, lblPoint_, lblRank_);
  for (const auto& frame : goRankerFrame_) frame->setActive(false);
  items::hide(goChangeSkill_, goWinCountObj_, goPinButton_, goNoScore_);
  decorate_->clicked.set([this] { open({.popupType = PopupType::POPUP_DECORATE_INVENTORY}); }, this);
  decorate_->object().setActive(global().IsOwner(account));  // it leads to the player's own decorations
  character_->getOrAdd<ProfileCharacter>().Initialize();
  dice_->getOrAdd<ProfileDice>();
  skills_->getOrAdd<ProfileSkills>().Initialize();
  goods_->getOrAdd<ProfileGoods>().Initialize();
  trophies_->getOrAdd<GUITournamentRankInfo>().Initialize(true);
  ladderGrade_.Initialize(*grade_);
  dicTab_.opened = [this](BUTTON_TAB tab) { showTab(tab); };
  dicTab_.open(BUTTON_TAB::LADDER);

  showInviteButtons();

  on<Profile>(*this, [this](const Profile& p) {
    if (p.userInfo.accountSeq == arg()._userKey) OnReceive_GC_USER_DETAIL_INFO(p);
  });
  NetworkProcess::Send_CG_USER_DETAIL_INFO(account);
  if (!global().IsOwner(account)) return;
  const auto askAgain = [account](const auto&) { NetworkProcess::Send_CG_USER_DETAIL_INFO(account); };
  on<P_GC_DECO_EQUIP>(*this, askAgain);
  on<P_GC_UPDATE_USER_MCC>(*this, askAgain);
}

void POPUP_common_popup_user_info::showInviteButtons() {
  const bool mayInvite =
      !isRaid() && global().isIn(GameGlobal::SCENE::SCENE_GUILD_AGIT) && !global().IsOwner(arg()._userKey);
  const bool isMatchTime = guild().IsGuildMatchTime();
  goGuildMatch_->setActive(mayInvite && isMatchTime);
  goMatch_->setActive(mayInvite && !isMatchTime);
  inviteGuild_->clicked.set([this] { Invite(true); }, this);
  for (const auto* button : {&invite_, &inviteOnly_}) (*button)->clicked.set([this] { Invite(false); }, this);
}

void POPUP_common_popup_user_info::OnReceive_GC_USER_DETAIL_INFO(const Profile& p) {
  p_ = p;
  p_->noteInfo.GenerateAbilityList(
      [](int32_t chapter, int32_t idx) { return tables().GetResearchNoteListByChapterId(chapter, idx); });
  const int32_t season = schedules().UserGuildRaidSchedule.season;
  if (!isRaid()) {
    SetInfo();
  } else if (season > 0) {
    start(showRaidPreset(season));
  }
  showTab(dicTab_.current());
  askForLadder();
}

engine::Routine POPUP_common_popup_user_info::showRaidPreset(int32_t season) {
  const auto preset = co_await guild().SendGuildRaidUsePreset(arg()._userKey, season);
  if (util::Disconnected(engine::Ref<engine::Component>(this))) co_return;
  if (preset)
    SetRaidPresetInfo(*preset);
  else
    showCommon();
}

// --- who it is

// The picture below is drawn from what the friend manager holds.
void POPUP_common_popup_user_info::updatePicture() const {
  const USER_INFO& user = p_->userInfo;
  FriendManager& known = FriendManager::instance();
  const UserInfo* held = known.GetUserPic(user.accountSeq);
  if (!held) return;
  UserInfo fresh = *held;
  fresh.picture_reject_flag = user.picture_reject_flag;
  fresh.sex = user.sex;
  known.UpdateUserPic(fresh);
}

int64_t POPUP_common_popup_user_info::subscribedUntil() const {
  const int64_t account = p_->userInfo.accountSeq;
  if (global().IsOwner(account)) return global().privilegeInfo.subscribe_limitTime;
  const UserInfo* held = FriendManager::instance().GetUserPic(account);
  return held ? held->subscribe_limittime : 0;
}

void POPUP_common_popup_user_info::showCommon() {
  const USER_INFO& user = p_->userInfo;
  updatePicture();
  goChangeSkill_->setActive(now() < subscribedUntil());
  lblNick_->setText(user.nickName.str());
  lblGuild_->setText(user.guildName.str());
  lblLevel_->setText(std::to_string(tables().ExpToUserLevel(user.exp)));
  lblGamblerLevel_->setText("(" + std::to_string(util::GetUserGamblerLevel(p_->gamblerInfo.gamblerExp)) +
                            ")");
  const USER_DECO_EQUIP_INFO& deco = p_->equipInfo.decoEquipInfo;
  util::SetNationalFlagOrPinButton({goNationalFlag_, texNationalFlag_}, {goPinButton_, texPinButton_},
                                   user.mcc, wornDecoration(deco, Define::DECO_TYPE::PIN_BUTTON));
  util::SetUserPicFromCache(
      {texUserPic_, texUserSex_, texUserFrame_, {goRankerFrame_.begin(), goRankerFrame_.end()}},
      user.accountSeq);
  goWinCountObj_->setActive(deco.topRankerCnt > 0);
  lblWinCount_->setText(std::to_string(deco.topRankerCnt));
}

// --- what they play with

void POPUP_common_popup_user_info::SetInfo() {
  showCommon();
  const USER_EQUIP_INFO& worn = p_->equipInfo;
  showCharacter(worn.character, p_->noteInfo);
  dice_->getOrAdd<ProfileDice>().Show(worn.dice, worn.secondDice, p_->noteInfo, worn.masteryDice,
                                      worn.masteryDiceSecond);
  std::vector<SkillCard::MasteryData> masteries;
  for (const USER_MASTERY_EQUIP_INFO& one : worn.masterySkill)
    masteries.emplace_back(one.increaseInfo, one.masteryAbilityId);
  skills_->getOrAdd<ProfileSkills>().Show(p_->userInfo, worn.skillList, p_->noteInfo, masteries);
  showGoods(worn.goodsList, p_->noteInfo);
}

void POPUP_common_popup_user_info::showCharacter(const USER_ITEM_CHARACTER& one,
                                                 const USER_NOTE_INFO& notes) {
  const USER_EQUIP_INFO& worn = p_->equipInfo;
  character_->getOrAdd<ProfileCharacter>().Show(
      {one, notes, worn.masteryCharacter, worn.decoEquipInfo, worn.titleID});
}

void POPUP_common_popup_user_info::showGoods(const USER_EQUIP_ITEM_GOODS& list, const USER_NOTE_INFO& notes) {
  goods_->getOrAdd<ProfileGoods>().Show({list, notes, p_->equipInfo.masteryGoods, p_->userInfo.nickName.str(),
                                         global().IsOwner(p_->userInfo.accountSeq)});
}

void POPUP_common_popup_user_info::SetRaidPresetInfo(const GuildRaidRankerUseEquipInfo& preset) {
  showCommon();
  const USER_EQUIP_ITEM_GOODS goods = strongestGoods(preset, p_->equipInfo.goodsList);
  // The masteries are those of what the player wears now.
  USER_EQUIP_INFO& worn = p_->equipInfo;
  if (worn.character.iteminfo_char_ID != preset.characterID) worn.masteryCharacter = {};
  if (worn.dice.iteminfo_dice_ID != preset.diceID) worn.masteryDice = {};
  for (size_t i = 0; i < worn.masteryGoods.size(); ++i)
    if (worn.goodsList.goodsList[i].iteminfo_ID != goods.goodsList[i].iteminfo_ID) worn.masteryGoods[i] = {};
  showCharacter(strongestCharacter(preset.characterID), {});
  dice_->getOrAdd<ProfileDice>().Show(strongestDice(preset.diceID), {}, {}, worn.masteryDice);
  skills_->getOrAdd<ProfileSkills>().Show(p_->userInfo, cardsOf(preset), {}, {});
  showGoods(goods, {});
}

// --- how well they play

void POPUP_common_popup_user_info::askForLadder() {
  const LADDER_SCHEDULE_INFO* round = schedules().GetCurrentGeniusScheduleInfo();
  const int32_t season = round ? round->season : p_->gameRecordInfo.ladderSeason;
  const auto show = [self = engine::Ref<POPUP_common_popup_user_info>(this)](const auto& reply) {
    if (!self || !reply) return;
    self->ladderRankInfo_ = reply->ladderRankInfo;
    if (self->p_->gameRecordInfo.isBeingPlaced())
      self->ladderRankInfo_->curWeekLadderGrade = Grade::RANK_LADDER_GROUP_BATCH;
    self->showTab(self->dicTab_.current());
  };
  web::send(PacketSendGetUserLadderInfoPacket{.userKey = p_->userInfo.accountSeq, .season = season},
            web::unlocked, show);
}

void POPUP_common_popup_user_info::showTab(BUTTON_TAB tab) {
  ladder_->setActive(tab == BUTTON_TAB::LADDER && ladderRankInfo_);
  trophies_->setActive(tab == BUTTON_TAB::TOURNAMENT && p_);
  if (tab == BUTTON_TAB::LADDER && ladderRankInfo_) showLadder();
  if (tab == BUTTON_TAB::TOURNAMENT && p_) trophies_->getOrAdd<GUITournamentRankInfo>().Show(p_->userInfo);
}

void POPUP_common_popup_user_info::showLadder() {
  const LadderRankInfo& info = *ladderRankInfo_;
  const int32_t rank = info.curWeekLadderRank, people = info.curWeekLadderPeopleCount;
  const int64_t point = info.curWeekLadderPoint;
  ladderGrade_.Set(info.curWeekLadderGrade);
  goNoScore_->setActive(point == -1);
  lblPoint_->object().setActive(point != -1);
  lblPoint_->setText(text::format("{0:N0}", point));
  const bool isPlaced = info.curWeekLadderGrade != Grade::RANK_LADDER_GROUP_BATCH &&
                        info.curWeekLadderGrade != Grade::RANK_LADDER_GROUP_NONE;
  texIcoRank_->object().setActive(isPlaced);
  lblRank_->object().setActive(!isPlaced || !util::hasMedal(rank));
  if (!isPlaced) return lblRank_->setText("-");
  util::SetRankIco(texIcoRank_, rank);
  if (rank >= 1 && rank <= ladder::lastNumberedRank(p_->gameRecordInfo.ladderType))
    return lblRank_->setText(std::to_string(rank));
  lblRank_->setText(ladder::shareText(rank, people, point));
}

// --- inviting

void POPUP_common_popup_user_info::Invite(bool isGuild) {
  const int64_t ownMatches = global().gameRecordInfo.ladderPlayCount;
  const int64_t theirMatches = p_ ? p_->gameRecordInfo.ladderPlayCount : 0;
  if (refused(ladder::whyNoGuildMatch(std::min(ownMatches, theirMatches)))) return;
  unlessOwnMatchIsNear(*this, [=, this] { openInvitation(isGuild); });
}

void POPUP_common_popup_user_info::openInvitation(bool isGuild) {
  gameState<AgitData>().guestAcountSeq = arg()._userKey;
  gameState<AgitData>().isGuildMatch = isGuild;
  PopupManager::CloseAndShowPopupEx(
      &object(), {.popupType = PopupType::POPUP_GAME_SETTING,
                  .arg = GameSettingArg{._selectPlayType = isGuild ? SELECT_PLAY_TYPE::GUILD_TEAM
                                                                   : SELECT_PLAY_TYPE::MATCH_TEAM,
                                        ._isHost = true}});
}

void POPUP_common_popup_user_info::OnButton_btn_close() {
  character_->getOrAdd<ProfileCharacter>().EffectOff();
  if (const auto act = _PopupInfo.okAction; act && _PopupInfo.isWanted()) act();
  Close();
}

}  // namespace
