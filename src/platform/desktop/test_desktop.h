// For tests of what a desktop does in a phone's place.
#pragma once

#include "platform/sdk/result.h"
#include "testing/playing.h"

struct Desktop : Playing {
  Desktop() { logsIn = false; }

  Tessly::Result answerTo(const std::function<void(Tessly::Callback<>)>& call) {
    std::optional<Tessly::Result> heard;
    call([&](const Tessly::Result& result) { heard = result; });
    waitUntil([&] { return heard; });
    return *heard;
  }
};
