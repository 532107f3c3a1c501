// What every message of the game, chat and observer protocols begins with, and how messages become bytes and
// bytes become messages.
#pragma once

#include <memory>
#include <typeinfo>
#include <utility>

#include "data/records/codec.h"

// A message is a class of its own: its fields in wire order, and its id, if the protocol gives it one.
//
//   struct P_CG_LOAN : PACKET_BASE {
//     static constexpr int ID = Packet_CG::CG_LOAN;
//     P_CG_LOAN() { type = ID; }
//     bool _useLoan = false;
//     int32_t _subCharEquipIndex = 0;
//     void fields(auto&& f) { PACKET_BASE::fields(f); FIELDS(_useLoan, _subCharEquipIndex); }
//   };
//
// Requests know their id from the start. What a server sends has it from the received header.
struct PACKET_BASE {
  static constexpr int ID = 0;  // none: such a message is never received

  int32_t size = 0;  // of the whole message in bytes, this header included
  int32_t type = 0;

  PACKET_BASE() = default;
  PACKET_BASE(const PACKET_BASE&) = default;
  PACKET_BASE& operator=(const PACKET_BASE&) = default;
  virtual ~PACKET_BASE() = default;

  void fields(auto&& f) { FIELDS(size, type); }

  // The whole message, with its true size in the header.
  std::vector<uint8_t> Encoding() const;
  // Reads the message at `startOffset` into this object and returns the offset after it. Throws
  // data::CodecError, which names the message and the place, when the bytes end before or a value in them
  // can't be.
  size_t Decoding(std::span<const uint8_t> buffer, size_t startOffset = 0);

  // This message as what it is: `message.as<P_GC_GIVE_TURN>()`. Throws std::logic_error when it is something
  // else.
  template <class T>
  const T& as() const {
    const T* message = dynamic_cast<const T*>(this);
    if (!message) isNo(typeid(T));
    return *message;
  }
  template <class T>
  T& as() {
    return const_cast<T&>(std::as_const(*this).as<T>());
  }

 private:
  [[noreturn]] void isNo(const std::type_info& type) const;
};

// The game server's messages about a running match.
struct PACKET_GAME_BASE : PACKET_BASE {
  int64_t playerID = 0;                   // whom the message concerns
  int32_t currentBlockID = 0;             // -1: none
  int32_t recordingSeq = 0;               // its place in the match's recording
  int64_t elapsedTimeSinceGameStart = 0;  // in milliseconds
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(playerID, currentBlockID, recordingSeq, elapsedTimeSinceGameStart);
  }
};

// The message that `bytes` hold, made by the id in its header. Throws data::CodecError when no message has
// that id, when the bytes are too short for it or when a value in them can't be.
std::unique_ptr<PACKET_BASE> decodeMessage(std::span<const uint8_t> bytes);
