// Every test fails on an error in the log that it did not expect, on a bound part that its template
// lacks and on a message that nobody heard. A failed test prints the end of its log; PAVLEK_LOG=1 prints all
// of it as it is written.
#pragma once

#include <source_location>
#include <string>
#include <string_view>
#include <vector>

// An error that contains `part` is logged in this test, before or after this call, once or more often.
void expectError(std::string_view part, std::source_location where = std::source_location::current());
void allowError(std::string_view part);  // the error may be logged, but need not be

// The errors so far that nobody expected. They are the caller's now, and fail the test no more.
std::vector<std::string> takeErrors();

// These two are called by the test program's main.
void beginLogWatch();
void endLogWatch();  // reports
