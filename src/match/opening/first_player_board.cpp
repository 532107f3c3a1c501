/*
 * Plays the opening of a match, which shows who takes part and in which order they take their
 * turns. Show fills the panels and then runs the intro that suits the play type. There is one
 * panel for each seated player, or one for each nation in a national war between teams. Both ways
 * go through addPanel, which records the panel in panels_, and the smaller methods then fill in
 * its parts. MovePortrait and PlayOrderNumSound are registered by name and rely on what Show has
 * set up.
 */
#include "match/opening/first_player_board.h"

#include "app/friend_manager.h"
#include "app/game_global.h"
#include "app/interleague_manager.h"
#include "app/ladder_users.h"
#include "core/sound_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_character.h"
#include "data/records/rows_event.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/icons/user_widgets.h"
#include "items/player_display.h"
#include "match/board/name_plate.h"
#include "match/board/stage_parts.h"
#include "match/core/room_rules.h"
#include "match/pieces/piece_character.h"
#include "match/ranker_honours.h"
#include "match/team_colors.h"
#include "rules/ladder_grades.h"
#include "rules/play_type_helper.h"
#include "text/character_portrait.h"
#include "text/string_manager.h"
#include "ui/awaited_motions.h"
#include "ui/find.h"
#include "ui/tab_binders.h"
#include "ui/template_class.h"
#include "ui/web_pictures.h"
#include "widgets/label.h"
#include "widgets/make.h"
#include "widgets/sprite.h"
#include "widgets/texture.h"

using Type = PlayTypeHelper;
using Team = Define::TEAM_TYPE;
using Place = engine::Ref<engine::Object>;

namespace {

const TemplateClass<popup_choose_first_player> registered{
    "popup_choose_first_player",
    "INGAME_POPUP_CHOOSE_FIRST_PLAYER",
    {{"MovePortrait", &popup_choose_first_player::MovePortrait},
     {"PlayOrderNumSound", &popup_choose_first_player::PlayOrderNumSound}}};

// Null when the root, the named part or its component is absent, so callers can pass on the result
// of a failed search and test once.
template <class T>
engine::Ref<T> partOf(const Place& root, std::string_view name) {
  const Place part = root ? root->findDeep(name) : nullptr;
  return part ? part->get<T>() : nullptr;
}

void setTexture(const Place& root, std::string_view name, const std::string& path) {
  if (const auto texture = partOf<widget::Texture>(root, name)) texture->setPath(path);
}

// The order of the tests matters: the second one accepts every guild match, so the team version
// has to be picked before it.
const char* introOf(int32_t type) {
  if (Type::IsGuildMatch(type) && Type::IsPlayTypeTeam(type)) return "ingame_popup_choose_first_player_guild";
  if (Type::IsGuildMatch(type) || Type::IsPlayGuildRaid(type))
    return "ingame_popup_choose_first_player_guild_individual";
  return Type::IsPlayNationalWar(type) ? "ingame_popup_choose_first_player_national_war"
                                       : "ingame_popup_choose_first_player";
}

}  // namespace

// Divides the play types more finely than introOf: a national war between teams and a raid have
// templates of their own but share their intros with other types.
std::string popup_choose_first_player::templateOf(PlayKind type) {
  const std::string name = "INGAME_POPUP_CHOOSE_FIRST_PLAYER";
  if (Type::IsGuildMatch(type))
    return "Prefab/" + name + (Type::IsPlayTypeTeam(type) ? "_GUILD" : "_GUILD_INDIVIDUAL");
  if (Type::IsPlayNationalWar(type))
    return "Prefab/GUI/NationalWar/" + name +
           (Type::IsPlayNationalWarTeam(type) ? "_NATIONAL_WAR_TEAM" : "_NATIONAL_WAR");
  return "Prefab/" + name + (Type::IsPlayGuildRaid(type) ? "_RAID" : "");
}

engine::Routine popup_choose_first_player::Show(MatchStage& stage) {
  // Has to come first, since seats, name plates and colours are looked up through the stage.
  stage_ = stage;
  if (Type::IsPlayNationalWarTeam(playType()))
    SettingDataNationalWarTeam();
  else
    SettingData();
  // Comes after the panels are filled, so the popup is not activated with unfilled ones.
  object().setActive(true);
  SoundManager::StopBGM();
  SoundManager::PlayEffect("FX_READY");
  co_await util::WaitAnimation(object(), introOf(playType()));
}

// Sends each portrait to the place of the same player's portrait in the HUD. In a national war
// between teams a panel holds the player it was made for, so one portrait flies for each nation. A
// panel without a portrait or a HUD is passed over.
void popup_choose_first_player::MovePortrait() {
  for (const Panel& panel : panels_) {
    const Place portrait = panel.face->findDeep("img_portrait");
    const Place hud = stage_->GetHUD(panel.player->PlayerID());
    if (const Place goal = hud && portrait ? hud->findDeep("img_portrait") : nullptr)
      util::MovePosition(*portrait, goal->worldPosition(), 0.4f).start();
  }
}

void popup_choose_first_player::PlayOrderNumSound() {
  // The voice names the turn of the player at this device, so nothing is heard when there is no
  // such player.
  if (const Player* own = main().Viewer())
    SoundManager::PlayEffect("Voice_Ingame_FirstTurn_" + std::to_string(own->OrderNum));
}

// --- who stands where

// Two guilds face each other, red on the left; elsewhere everybody stands where their panel will be.
std::array<const Player*, 4> popup_choose_first_player::seating() const {
  std::array<const Player*, 4> seats{};
  const bool byGuild = Type::IsGuildMatch(playType()) && IsTeamMatch();
  const auto seatInGuild = [&seats](const Player& player) {
    if (player.TeamType == Team::TEAM_RED) return seats[0] ? 3 : 0;
    return seats[1] ? 2 : 1;
  };
  for (const bool own : {true, false})  // the player at this device gets the first seat of the guild
    for (const auto& player : main()._players) {
      if (main().IsLocalPlayer(player->PlayerID()) != own) continue;
      const int32_t index = byGuild ? seatInGuild(*player) : stage_->GetHUDIndex(player->PlayerID());
      // An index outside the four seats is dropped, so such a player gets no panel.
      if (index >= 0 && index < std::ssize(seats)) seats[index] = player.get();
    }
  return seats;
}

// Numbers start at 1 and become two digits, so 3 looks for "place_03" and "img_card_back_hud_03".
// The panel keeps a plain pointer to the player, who must outlive it. The result is a copy, which
// stays valid when panels_ grows.
popup_choose_first_player::Panel popup_choose_first_player::addPanel(int32_t number, const Player& player) {
  const std::string digits = '0' + std::to_string(number);
  const Place place = util::Find(object(), "place_" + digits);
  // Without a place of its own the panel is attached to the popup itself. A missing panel or card,
  // however, is an error, because all later steps build on both.
  Panel panel{
      number, &player,
      widget::addTemplate(place ? *place : object(), "Prefab/CHOOSE_FIRST_PLAYER/CHOOSE_FIRST_HUD_" + digits),
      util::Find(object(), "img_card_back_hud_" + digits)};
  if (!panel.face || !panel.card) throw std::runtime_error("the opening has no panel " + digits);
  panel.face->setName("HUD_" + digits);
  panel.card->setActive(true);
  return panels_.emplace_back(panel);
}

// Seats that are empty are skipped, but the numbers of the others don't move up: a player in seat
// 2 gets panel 3 even if seat 1 is free.
void popup_choose_first_player::SettingData() {
  showHotTime();
  const auto seats = seating();
  for (int32_t index = 0; index < std::ssize(seats); ++index) {
    if (!seats[index]) continue;
    const Player& player = *seats[index];
    const Panel panel = addPanel(index + 1, player);
    const bool isOwn = main().IsLocalPlayer(player.PlayerID());
    showName(panel, player);
    showCharacter(panel);
    showOrder(panel, player.OrderNum);
    if (isOwn) showTicket(panel);
    // A guild's partners stand below its name, others may stand on different sides.
    const bool isPartner = !isOwn && main().IsOnMySide(player.PlayerID());
    showPart(panel.face, "partner", isPartner && !Type::IsGuildMatch(playType()));
    if (Type::IsPlayNationalWar(playType())) {
      const int32_t ownNation = InterleagueManager::instance()._myNationGroup;
      // Only two nations take part, so whoever is not at this device is shown under the other one.
      const int32_t otherNation = ownNation == war_group::A ? war_group::B : war_group::A;
      showNation(panel, isOwn ? ownNation : otherNation, isOwn);
      // The national war's panels end here, without picture, ranking, guild, grade or the balloon.
      continue;
    }
    if (!isOwn) showPicture(panel);
    showRankersGlow(panel);
    showRanking(panel);
    showGuild(panel);
    showStanding(panel);
    // Tells of the bonus for going late.
    showPart(panel.face, "balloon_item", player.OrderNum >= (Type::IsPlayType1vs1(playType()) ? 2 : 3));
  }
}

// One panel for each nation, with a row for each of its two players.
void popup_choose_first_player::SettingDataNationalWarTeam() {
  for (const auto& player : main()._players) {
    const int32_t number = player->WarGroupId == InterleagueManager::instance()._myNationGroup ? 1 : 3;
    const auto known = std::ranges::find(panels_, number, &Panel::number);
    const bool isSecond = known != panels_.end();
    const Panel panel = isSecond ? *known : addPanel(number, *player);
    showName(panel, *player, isSecond ? "2" : "");
    showNation(panel, player->WarGroupId, main().IsLocalPlayer(player->PlayerID()));
    if (isSecond) continue;
    showCharacter(panel);
    // Orders 1 and 3 give 1, orders 2 and 4 give 2, so it does not matter which of the two players
    // was met first.
    showOrder(panel, player->OrderNum % 2 == 1 ? 1 : 2);  // the nations take turns
  }
}

// The alert appears only if hot time is active and at least one of its periods covers the present
// moment. Tournaments, watchers and practice never get it.
void popup_choose_first_player::showHotTime() const {
  if (IsTournamentMatch() || main().IsWatcher() || !tables().IsActiveHotTime() ||
      Type::IsPracticeMode(global().currentGradeType))
    return;
  if (std::ranges::none_of(tables()._hottime_Setting_list,
                           [](const HOTTIME_SETTING& hours) { return hours.IsInTime(now()); }))
    return;
  showPart(object(), "hottime_alert", true);
  writePart(object(), "text_titile", strings().GetString("hottime_item_drop"));
}

// --- one panel

void popup_choose_first_player::showName(const Panel& panel, const Player& player,
                                         const std::string& row) const {
  if (const auto name = partOf<widget::Label>(panel.face, "text_player_name" + row))
    util::SetPlayerName(*name, player.NickName());
  if (const auto bar = partOf<widget::Sprite>(panel.face, "img_name_bar" + row)) {
    bar->setName(namePlateOf(*stage_, player.PlayerID()));
    bar->object().setActive(true);
  }
}

// A rejected picture leaves the whole frame untouched. A player without a known profile still gets
// one.
void popup_choose_first_player::showPicture(const Panel& panel) const {
  const int64_t id = panel.player->PlayerID();
  const UserInfo* profile = FriendManager::instance().GetUserPic(id);
  const Place holder = panel.face->findDeep("PI_IMG");
  if (!holder || (profile && profile->picture_reject_flag)) return;
  showPart(panel.face, "user_img", true);
  auto& picture = holder->getOrAdd<ITEM_UserPic>();
  picture.Initialize();
  picture.ShowUserInfoPopupFlag(false);
  // A computer player has no picture to ask for by id, so the widget is emptied and its texture is
  // set from an empty address instead.
  if (!ingame_main::IsComputer(id)) {
    picture.Refresh(id, -1, 0);
  } else {
    picture.SetEmpty();
    if (const auto face = partOf<widget::Texture>(holder, "Texture"))
      UiToolkitUtil::SetProfileImageFromURL(*face, "");
  }
  // The arrow depends on the side on which the panel stands. A negative id counts as having no
  // stated sex, and the user info is not consulted.
  picture.SetArrow(panel.isOnTheRight(),
                   id >= 0 ? panel.player->UserInfo().sex : Define::SEX_TYPE::SEX_TYPE_PRIVATE);
}

// An item id of zero or less means that no ticket is in use, and the part stays as it is. The
// amount is the lower limit of the channel's grade.
void popup_choose_first_player::showTicket(const Panel& panel) const {
  if (panel.player->EquipInfo().channelTicket.iteminfo_ID <= 0) return;
  showPart(panel.face, "use_ticket", true);
  writePart(panel.face, "Label_Vey",
            strings().Format("vey_ticket_use",
                             {strings().GetStringFromMoney(main()._channelGradeInfo->limitVeyMin)}));
  if (const auto* sold = tables().GetChannelTicketShopInfo(global().currentGradeType))
    setTexture(panel.face, "ticket", "Sprite" + sold->displayResource.str());
}

// The effect is added beneath the figure, and only when the player's record earns a row in the
// table.
void popup_choose_first_player::showRankersGlow(const Panel& panel) {
  const auto* row = honourOf(tables()._rankerChoosePlayerEffect, panel.player->GameRecordInfo());
  const Place figure = panel.face->findDeep("char");
  if (row && figure) widget::addTemplate(*figure, row->charEffectName.str());
}

// Someone who is not in the list of the best keeps the panel as the template has it, including the
// number of wins. For the others the ranking is hidden when the rank lies beyond RANK_TOP_COUNT,
// but the wins are still filled in.
void popup_choose_first_player::showRanking(const Panel& panel) const {
  const auto& best = gameState<LadderUsers>()._listLadderUser;
  const auto entry = std::ranges::find(best, panel.player->PlayerID(), &UserInfo::_userkey64);
  const Place ranking = panel.face->findDeep("ranking_info");
  if (entry == best.end() || !ranking) return;
  ranking->setActive(entry->rank <= Define::RANK_TOP_COUNT);
  const bool hasMedal = util::hasMedal(entry->rank);
  showPart(ranking, "Texture", hasMedal);
  // The medal takes the place of the plain background and number, so exactly one of the two looks
  // is switched on.
  for (const char* plain : {"bg", "label"}) showPart(ranking, plain, !hasMedal);
  if (hasMedal) util::SetRankIco(partOf<widget::Texture>(ranking, "Texture"), entry->rank);
  writePart(ranking, "label", std::to_string(entry->rank));
  const int32_t wins = panel.player->EquipInfo().decoEquipInfo.topRankerCnt;
  showPart(panel.face, "number_wins", wins > 0);
  writePart(panel.face->findDeep("number_wins"), "Label", std::to_string(wins));
}

// Outside guild matches and raids the name belongs to the panel, and an empty one hides its part.
// Otherwise it goes to a label on the popup itself.
void popup_choose_first_player::showGuild(const Panel& panel) const {
  const Player& player = *panel.player;
  const std::string guild = player.UserInfo().guildName.str();
  if (!Type::IsGuildMatch(playType()) && !IsRaidMatch()) {
    showPart(panel.face, "guild_name", !guild.empty());
    return writePart(panel.face->findDeep("guild_name"), "label", guild);
  }
  // Panel 3 writes to "hud_03_team_text". In a team match the label depends on the colour instead,
  // so partners write to the same one.
  std::string label = text::format("hud_0{0}_team_text", panel.number);
  if (IsTeamMatch()) label = player.TeamType == Team::TEAM_RED ? "red_team_text" : "blue_team_text";
  showPart(object(), label, true);
  writePart(object(), label, player.PlayInfo()._isGuildRaidBoss ? strings().GetString("boss_guild") : guild);
}

// Without a row for the character the panel keeps what the template shows.
void popup_choose_first_player::showCharacter(const Panel& panel) const {
  const Player& player = *panel.player;
  const ITEM_CHARACTER* row = shownCharacter(player);
  if (!row) return;
  if (const auto frame = partOf<widget::Sprite>(panel.face, "bg_character"))
    frame->setName(portraitFrame(colorNameOf(*stage_, player.PlayerID())));
  setTexture(panel.face, "img_portrait", portraitOf(*row));
  setTexture(panel.face, "char_portrait", largePortraitOf(*row));
  // Portraits on the right are mirrored by a negative width, but only for characters that the
  // table marks for it.
  if (panel.isOnTheRight() && tables().IsCharPortraitRevere(row->itemInfoID))
    for (const char* name : {"char_portrait", "img_portrait"})
      if (const Place portrait = panel.face->findDeep(name)) portrait->setScale({-1, 1, 1});
}

// The ladder's grade, the flag, and the mark of the hardcore mode. A raid's boss has none of them.
void popup_choose_first_player::showStanding(const Panel& panel) const {
  const Player& player = *panel.player;
  if (player.PlayInfo()._isGuildRaidBoss) return;
  // The emblem is switched on after its image is set, so it doesn't appear with the template's
  // grade.
  if (const Place emblem = panel.face->findDeep("grade")) {
    UIDefine::LadderGradeImage image;
    image.Initialize(*emblem);
    image.Set(ladder::shownGrade(player.GameRecordInfo()));
    emblem->setActive(true);
  }
  // Either holder may be absent from a template. partOf accepts the null and passes null on.
  util::SetNationalFlagOrPinButton(
      {panel.face->findDeep("national"), partOf<widget::Texture>(panel.face->findDeep("national"), "flag")},
      {panel.face->findDeep("pin_button"),
       partOf<widget::Texture>(panel.face->findDeep("pin_button"), "icon_pin_button")},
      player.CountryCode(), player.EquippedDecoration(Define::DECO_TYPE::PIN_BUTTON));
  showPart(panel.face, "hardcore_icon", player.IsHardcorePlayer());
}

// The balloon is only ever switched on here. In a nation's shared panel this runs once for each
// player, and switching it off for the partner could undo the mark of the own player.
void popup_choose_first_player::showNation(const Panel& panel, int32_t warGroup, bool isOwn) const {
  showPart(panel.face, "img_flag", true);
  if (const auto flag = partOf<widget::Sprite>(panel.face, "flag_red"))
    flag->setName(warGroup == war_group::A ? "war_ui_red" : "war_ui_blue");
  if (isOwn) showPart(panel.face, "balloon_me", true);
}

// The first to move gets a special card, all others one with their number. Both parts are set each
// time, so that exactly one of them shows.
void popup_choose_first_player::showOrder(const Panel& panel, int32_t order) {
  showPart(panel.card, "img_card", order == 1);
  showPart(panel.card, "img_card_num", order != 1);
  writePart(panel.card, "text_num", std::to_string(order));
}
