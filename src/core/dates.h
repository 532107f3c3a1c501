// Dates as the tables and the web services write them: "2024-03-01 00:00:00", taken as UTC.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace data {

// Seconds since 1970, or nothing when the text is no date. A time of day may be missing, a fraction is
// dropped.
std::optional<int64_t> utcSeconds(std::string_view text);

// The table store's reading: -1 when the text is no date. Any but "" and "-1" is then logged.
int64_t tableDate(std::string_view text);

// The clock's reading: 0 when the text is no date.
int64_t clockDate(std::string_view text);

// As clockDate, but " -1", with the blank, is -1, because some shop tables write an open end like this.
int64_t shopDate(std::string_view text);

std::string dateText(int64_t seconds);  // "-1" for a negative time
std::string dayText(int64_t seconds);   // the same without the time of day

}  // namespace data
