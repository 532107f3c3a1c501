// Every text of the game:
//
//   StringManager::Instance().GetString("s1525")
//   StringManager::Instance().GetString("i_acquiring", 2)
//   StringManager::Instance().Format("r_tax", {name, money})
//
// Each topic has a header of its own, which this one only collects.
#pragma once

#include "text/string_tables.h"

class StringManager final : public virtual StringTables {
 public:
  static StringManager& Instance();  // made on first use
  static void DoReset();             // the next use makes a new, empty one
  static void OnApplicationQuit() { DoReset(); }

 private:
  StringManager() = default;
};
