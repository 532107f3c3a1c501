/*
 * Checks two limits of the log: the size of its file and the number of errors in a frame.
 */
#include "engine/log.h"

#include <gtest/gtest.h>

#include "engine/log_output.h"
#include "testing/log_watch.h"

namespace engine {

TEST(LogFile, BeginsAnewBeforeItFillsTheDisk) {
  std::FILE* const file = std::tmpfile();
  setLogOutput(file);
  // Each line is cut to 100'000 letters, so 300 of them make about 30 MB and pass the limit of 20
  // MiB once.
  for (int i = 0; i < 300; ++i) log(std::string(1 << 20, 'a'));
  log("the last line");
  setLogOutput(nullptr);
  const long size = std::ftell(file);
  EXPECT_GT(size, 1 << 20);
  EXPECT_LE(size, 21 << 20);
  std::string end(14, ' ');
  std::fseek(file, -14, SEEK_END);
  EXPECT_EQ(std::fread(end.data(), 1, end.size(), file), end.size());
  EXPECT_EQ(end, "the last line\n");
  std::fclose(file);
}

TEST(Log, ALineStandsForTheRestOfTheErrorsOfAFrame) {
  expectError("entry");
  int lines = 0;
  const int listener = addLogListener([&](const LogEntry&) { ++lines; });
  for (int frame = 1; frame <= 2; ++frame) {
    for (int i = 0; i < 10'000; ++i) logError("entry " + std::to_string(i));
    // That is 1000 errors and one warning for the rest; deliverLog starts the count again.
    EXPECT_EQ(lines, frame * 1001);
    deliverLog();
  }
  removeLogListener(listener);
}

}  // namespace engine
