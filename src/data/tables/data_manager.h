// The store of all static game data: the tables that designers write.
//
//   DataManager::get().GetDiceEffect(diceItemID, false)
//   DataManager::get()._itemDiceMap.find(itemInfoID)
//
// Look-ups and tables keep their names; each topic has a header of its own, which this one only collects.
// Rows are named here and defined in data/records/rows_*.h: who reads a row includes that. table.h tells how
// tables behave.
#pragma once

#include "data/tables/dice_tables.h"
#include "data/tables/map_tables.h"

class DataManager : public DiceTables, public MapTables {
 public:
  static DataManager& get();  // made on first use
  static void Clear();        // the next use makes a new one
  static void DoReset() { Clear(); }

  // Makes every table be read from its present file. Does nothing when that was done already.
  void LoadData();
  bool isLoad = false;

 private:
  DataManager() = default;
};
