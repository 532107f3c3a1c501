// What players and server show each other during a match.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries status texts, emotions, chat, popups and effects between a player and the server. What a
// client sends derives from net::Request, and what the server tells derives from
// net::MatchMessage, whose longer header the registry checks against the id at compile time. One
// `fields` serves the reader, the writer and the other visitors, so the order of names in FIELDS
// is the order of the bytes, and both ends have to agree on it.
struct P_CG_SHARED_STATUS : net::Request<Packet_CG::CG_SHARED_STATUS> {
  data::Text<513> status;
  void fields(auto&& f) { FIELDS(status); }
};

struct P_CG_EMOTICON : net::Request<Packet_CG::CG_EMOTICON> {
  int32_t _emotionType = 0;
  void fields(auto&& f) { FIELDS(_emotionType); }
};

struct P_CG_INGAME_CHAT : net::Request<Packet_CG::CG_INGAME_CHAT> {
  bool isSameTeam = false;
  data::Text<129> chat;
  void fields(auto&& f) { FIELDS(isSameTeam, chat); }
};

struct P_GC_SHARED_STATUS : net::MatchMessage<Packet_GC::GC_SHARED_STATUS> {
  data::Text<513> status;
  int32_t loopType = 0;
  void fields(auto&& f) { FIELDS(status, loopType); }
};

struct P_GC_EMOTICON : net::MatchMessage<Packet_GC::GC_EMOTICON> {
  int32_t emotionType = 0;
  void fields(auto&& f) { FIELDS(emotionType); }
};

// The body begins like that of P_CG_INGAME_CHAT, the team flag and then the chat, and has loopType
// behind them.
struct P_GC_INGAME_CHAT : net::MatchMessage<Packet_GC::GC_INGAME_CHAT> {
  bool isSameTeam = false;
  data::Text<129> chat;
  int32_t loopType = 0;
  void fields(auto&& f) { FIELDS(isSameTeam, chat, loopType); }
};

struct P_GC_SHOW_STRINGKEY_POPUP : net::MatchMessage<Packet_GC::GC_SHOW_STRINGKEY_POPUP> {
  // The struct only gives the names a scope. The field below is a plain int32_t, so a number
  // outside this list is read and kept, and a switch over it needs a default.
  struct EPopupType {
    enum Type : int32_t {
      Normal = 0,
      OnlyShowMe = 1,
      Delay = 2,
      OnlyShowMeIgnorePopup = 3,
      MatWinter = 4,
      CharAlert = 5,
      MatSurf = 6,
      TeamTagGoodsDecrease = 7
    };
  };
  int32_t _popupType = 0;      // an EPopupType
  data::Text<32> _titleIndex;  // this and the next are keys of the string tables
  data::Text<32> _descIndex;
  void fields(auto&& f) { FIELDS(_popupType, _titleIndex, _descIndex); }
};

struct P_GC_LOG : net::MatchMessage<Packet_GC::GC_LOG> {
  data::Text<128> log;
  void fields(auto&& f) { FIELDS(log); }
};

struct P_GC_EFFECT_SCRIPT : net::MatchMessage<Packet_GC::GC_EFFECT_SCRIPT> {
  int32_t _effectType = 0;
  // Four values go out whatever the effect, so the body is 4 + 4 * 8 = 36 bytes long.
  std::array<int64_t, 4> addValues{};
  void fields(auto&& f) { FIELDS(_effectType, addValues); }
};

struct P_GC_SHOW_POPUP : net::MatchMessage<Packet_GC::GC_SHOW_POPUP> {
  struct EPopup {
    enum Type : int32_t {
      Phase = 0,
      PharaohCurse = 1,
      Map5th = 2,
      BroadWay = 3,
      MagicSchool = 4,
      PotionMap = 5,
      DiceFunk = 6,
      Masquerade = 7,
      MasqueradeRestrictive = 8,
      FairyTale = 9,
      Map8th = 10,
      GuardianYellowDragon = 11,
      GaurdianUseAbility = 12,
      Wedding = 13,
      Toy = 14,
      DrX = 15
    };
  };
  int32_t popupType = 0;  // an EPopup
  // The four arguments are sent with every popup, also those left at 0. The body is thus 5 * 4 =
  // 20 bytes for any popupType.
  int32_t arg1 = 0;
  int32_t arg2 = 0;
  int32_t arg3 = 0;
  int32_t arg4 = 0;
  void fields(auto&& f) { FIELDS(popupType, arg1, arg2, arg3, arg4); }
};
