// Who decides a match. The controller knows it by this class alone: requests go in through `send`, and all
// that follows from them comes back as messages to ingame_main::Receiver.
//
// As it stands this is the game server at the other end of the connection. The rules server on this device
// (local/dummy_server.h) is another side; one that stands in the world when the controller is made is asked
// whether it takes the match.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/component.h"

class ingame_main;
struct PACKET_BASE;

class MatchServer : public engine::Component {
 public:
  // To the server of the running match; without one, to the game server.
  static void post(const PACKET_BASE& request);

  // Whether this server plays the match. If it has to, it also sets the room up.
  virtual bool takeMatch() { return false; }
  virtual void seatPlayers(ingame_main& main);  // the board is built
  virtual void begin(ingame_main& main);        // everybody sits: asks for the first messages
  virtual void send(const PACKET_BASE& request);

  // The notice of a lucky or unlucky block has been read. The game server does not wait for that.
  virtual void crossBlockRead(bool /*enable*/) {}
  // The tutorial goes on at the player's taps. The numbers are those of its phases' end triggers.
  enum class Click { rollPress = 2, roll, card, cardUse, cardTarget, highBet = 14, bet, buyout, advert = 18 };
  virtual void noteClick(Click) {}
  // Begins the same match anew, if this side can do so without the lobby.
  virtual bool playAgain() { return false; }

  // Whether other players wait elsewhere: then decisions have a time limit, the match goes on in the
  // background, and leaving has a price.
  virtual bool isOnline() const { return true; }
  virtual bool hasProfiles() const { return isOnline(); }  // of its players, at the friend service
  // Whether an opening is to come: the match is new, and played here.
  virtual bool hasOpening(const ingame_main& main) const;
  virtual bool isDeviceShared() const { return false; }  // every seat decides here
  // False once the offer with this message id has been answered in another way than by its popup.
  virtual bool awaitsAnswerTo(int32_t /*offer*/) const { return true; }
  virtual std::optional<int64_t> flatBettingFee() const { return {}; }  // none: by the block's toll
};
