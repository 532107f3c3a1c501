// A lesson shows what a feature does without the server: the reply is made here and heard as any other.
#pragma once

#include <memory>

#include "net/game/dispatch.h"

template <class Reply>
void deliverLocally(Reply reply) {
  net::deliver(std::make_unique<Reply>(std::move(reply)));
}
