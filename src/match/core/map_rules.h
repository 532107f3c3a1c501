// A theme's trait: the rules of its map that differ from the plain map's.
#pragma once

struct MapRules {
  bool hasPlainCrossings = false;      // crossings are neither good nor bad
  bool hasStrictCrossings = false;     // only some kinds of block are crossings, whatever else is good or bad
  bool taxesWithoutBuildings = false;  // players without buildings pay the tax too
  bool losesGuardsAtOnce = false;      // guards leave many cities at a time, so nobody waits for each of them
  bool paysBackSafe = false;           // at the end of the match
  bool bankSharesTax = false;          // half of a tax may go to the bank
  bool freeBlocksKeepGrade = false;    // in place of a ghost of what stood there
  bool asksServerTime = false;         // as the match is entered
  bool hasFairyTurns = false;  // the server may give a turn in which one die is thrown for the map's piece
};
