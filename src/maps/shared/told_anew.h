// What lies on the blocks may go while the connection is lost, and nobody tells of that later. If the server tells anew
// what is left, the rest goes with the next turn; if it doesn't, all stays as it was known. Something known must be among
// it, as new things may also come in the turn that is under way.
//
//   dropUntold<P_GC_INSTALL_TOY>(main, main.state<ToyModel>()._installInfos,
//                                [](const P_GC_INSTALL_TOY& p) { return std::array{p.toyInfo._installBlockId}; });
#pragma once

#include <memory>
#include <set>

#include "match/core/ingame_main.h"
#include "match/core/missed_turns.h"
#include "net/messages/match_turn.h"

// `things` is a set of blocks, or a map by them. `gone` hears of each block that has lost its thing.
template <class Message, class Things, class BlocksOf>
void dropUntold(
    ingame_main& main, Things& things, BlocksOf blocksOf,
    std::function<void(int32_t blockId)> gone = [](int32_t) {}) {
  struct Told {
    std::set<int32_t> blocks;
    bool isAnew = false;
  };
  const auto told = std::make_shared<Told>();
  main.before<Message>(main, [&main, &things, told, blocksOf](const Message& p) {
    if (!isToldAnew(main)) return;
    for (const int32_t blockId : blocksOf(p)) {
      told->blocks.insert(blockId);
      told->isAnew |= things.contains(blockId);
    }
  });
  main.before<P_GC_GIVE_TURN>(main, [&main, &things, told, gone](const P_GC_GIVE_TURN&) {
    const Told left = std::exchange(*told, {});
    if (!left.isAnew) return;
    for (const auto& block : main._blocks)
      if (!left.blocks.contains(block->Id()) && things.erase(block->Id())) gone(block->Id());
  });
}
