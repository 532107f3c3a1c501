// Everybody who sits in a room, each with the records that a match needs of them.
#pragma once

#include "app/guild_support_items.h"
#include "data/records/account_progress.h"
#include "data/records/guild_records.h"
#include "data/records/league_records.h"
#include "data/records/match_history.h"
#include "data/records/match_player.h"
#include "data/records/mode_records.h"
#include "data/records/research_records.h"
#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"

// One record of a player in a room. The records of the player at this device exist outside the room already;
// their seat shares those in place of a copy.
template <class Record>
class SeatRecord {
 public:
  Record* operator->() { return &**this; }
  const Record* operator->() const { return &**this; }
  Record& operator*() { return shared_ ? *shared_ : own_; }
  const Record& operator*() const { return shared_ ? *shared_ : own_; }
  void share(Record& record) { shared_ = &record; }

 private:
  Record own_;
  Record* shared_ = nullptr;
};

struct GameUser {
  SeatRecord<USER_INFO> _userInfo;
  SeatRecord<USER_EQUIP_INFO> _equipInfo;
  SeatRecord<USER_NOTE_INFO> _noteInfo;
  SeatRecord<USER_TRIAL_INFO> _trialInfo;
  USER_PLAY_INFO _playInfo;
  USER_GAME_RECORD _gameRecordInfo;
  USER_GUILD_INFO _guildInfo;
  USER_GAMBLER_INFO _gamblerInfo;
  USER_BOOST_DATA _boostData;
  int32_t _warGroupId = -1;
  std::optional<war_user_restrict_record> _warUserRestrictInfo;
  GuildRaidSupportSkill _inGameSupportSkill;
  GuildRaidSupportGoods _inGameSupportGoods;
};
