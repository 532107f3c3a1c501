// Logging in takes longer than hearing an input, so one client hears many. What it has heard so far stands in a
// file at home, which is an input itself and repeats all that has led to a fault.
#pragma once

#include <fstream>
#include <string_view>

#include "engine/files.h"

class History {
 public:
  explicit History(const char* name) : path_(engine::files::persistentData() + '/' + name + "_history") {}

  bool isFull() const { return inputs_ >= 100; }
  void begin() {
    std::ofstream(path_, std::ios::trunc);
    inputs_ = 0;
  }
  void add(std::string_view input) {
    std::ofstream(path_, std::ios::app) << input;
    ++inputs_;
  }

 private:
  const std::string path_;
  int inputs_ = 0;
};
