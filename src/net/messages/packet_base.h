// What every message of the game, chat and observer protocols begins with, and how messages become bytes and
// bytes become messages.
#pragma once

#include <memory>
#include <stdexcept>

#include "data/records/codec.h"
#include "net/messages/packet_ids.h"
#include "net/messages/request_kind.h"

struct MessageHeader {
  int32_t size = 0;  // of the whole message in bytes, this header included
  int32_t type = 0;  // tells the class
  void fields(auto&& f) { FIELDS(size, type); }
};

// A message is a class of its own, with its fields in wire order. Its base knows the id, and what a request means:
//
//   struct P_CG_PET_ITEM_SELL : net::Request<Packet_CG::CG_PET_ITEM_SELL> {
//     int64_t itemSeq = 0;
//     int32_t cnt = 0;
//     void fields(auto&& f) { FIELDS(itemSeq, cnt); }
//   };
//   net::send(P_CG_PET_ITEM_SELL{.itemSeq = item.seq, .cnt = 1});
struct PACKET_BASE : MessageHeader {
  static constexpr int ID = 0;  // none: such a message is never received

  void header(auto&& f) { MessageHeader::fields(f); }
  void fields(auto&&) {}

  // The whole message, with its true size in the header.
  std::vector<uint8_t> Encoding() const;
  // Reads the message at `startOffset` into this object and returns the offset after it. Throws
  // data::CodecError, which names the message and the place, when the bytes end before or a value in them
  // can't be.
  size_t Decoding(std::span<const uint8_t> buffer, size_t startOffset = 0);

  // This message as what it is: `message.as<P_GC_GIVE_TURN>()`. Throws std::logic_error when it is something else;
  // `asIf` answers null then.
  template <class T>
  const T* asIf() const {
    return isOf<T>() ? static_cast<const T*>(this) : nullptr;
  }
  template <class T>
  T* asIf() {
    return isOf<T>() ? static_cast<T*>(this) : nullptr;
  }
  template <class T>
  const T& as() const {
    if (!isOf<T>()) isNo(T::ID);
    return static_cast<const T&>(*this);
  }
  template <class T>
  T& as() {
    return const_cast<T&>(std::as_const(*this).as<T>());
  }

 protected:
  ~PACKET_BASE() = default;  // only the class knows how much there is to free: keep a MessagePtr

 private:
  template <class T>
  bool isOf() const;
  [[noreturn]] void isNo(int id) const;
};

// What the game server tells of a running match; these begin with a PACKET_GAME_BASE.
constexpr bool isMatchMessage(int id) {
  return id > Packet_GC::GC_GAME_PACKET_TYPE_BEGIN && id < Packet_GC::GC_GAME_PACKET_TYPE_END;
}

struct PACKET_GAME_BASE : PACKET_BASE {
  int64_t playerID = 0;                   // whom the message concerns
  int32_t currentBlockID = 0;             // -1: none
  int32_t recordingSeq = 0;               // its place in the match's recording
  int64_t elapsedTimeSinceGameStart = 0;  // in milliseconds
  void header(auto&& f) {
    PACKET_BASE::header(f);
    FIELDS(playerID, currentBlockID, recordingSeq, elapsedTimeSinceGameStart);
  }

 protected:
  ~PACKET_GAME_BASE() = default;
};

template <class T>
bool PACKET_BASE::isOf() const {
  if constexpr (std::is_same_v<T, PACKET_GAME_BASE>)
    return isMatchMessage(type);
  else
    return type == T::ID;
}

using MessagePtr = std::shared_ptr<PACKET_BASE>;

namespace net {

// A message that shares its fields with others has them in a `Base` of their own.
template <int Id, class Base = PACKET_BASE>
struct Message : Base {
  static constexpr int ID = Id;
  Message() { this->type = Id; }
};
template <int Id>
using MatchMessage = Message<Id, PACKET_GAME_BASE>;

// What the client sends to the game server.
template <int Id, class Base = PACKET_BASE, RequestKind kind = RequestKind::request>
struct Request : Message<Id, Base> {
  static constexpr RequestKind KIND = kind;
  // Whether the waiting overlay shows, and all later requests wait for the answer. The numbers tell it of former
  // requests; a later one is locked unless it says otherwise: `static constexpr bool LOCKED = false;`.
  static constexpr bool LOCKED = Id > Packet_CG::CG_LOG_OTHER_LOGIN ||
                                 (Id >= Packet_CG::CG_PACKET_LOCK_TYPE_BEGIN &&
                                  Id <= Packet_CG::CG_PACKET_LOCK_TYPE_END);
};
template <int Id, class Base = PACKET_BASE>
using Question = Request<Id, Base, RequestKind::question>;
template <int Id, class Base = PACKET_BASE>
using Claim = Request<Id, Base, RequestKind::claim>;
template <int Id, class Base = PACKET_BASE>
using Report = Request<Id, Base, RequestKind::report>;
template <int Id, class Base = PACKET_BASE>
using Note = Request<Id, Base, RequestKind::note>;
template <int Id, class Base = PACKET_BASE>
using Setting = Request<Id, Base, RequestKind::setting>;

}  // namespace net

// The message that `bytes` hold, made by the id in its header. Throws data::CodecError when no message has
// that id, when the bytes are too short for it or when a value in them can't be.
MessagePtr decodeMessage(std::span<const uint8_t> bytes);
