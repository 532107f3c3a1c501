// Brokers for a few who only talk to each other; everybody else uses engine::Broker::common().
#pragma once

#include "engine/broker.h"

struct RUVMessage {
  inline static engine::Broker MorrowvaneGuide;  // the popup with the rules of the game
  inline static engine::Broker Fader;            // what fades in and out
};
