// The published chances as the lines of a list: from the tables, or from a reply of the web service.
#pragma once

#include <boost/json/fwd.hpp>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "ui/probability_args.h"

struct OddsLine {
  enum Kind { heading, titles, outcome } kind = outcome;
  std::string name, grade = {};
  std::optional<std::string> chance = {};  // none: two columns, and the second tells the chance
  uint32_t color = 0;                      // of name and grade; 0: the usual one
};
using OddsLines = std::vector<OddsLine>;

namespace odds {

OddsLines of(const LuxuryGachaProbabilityArg& luxury);
OddsLines of(const MasteryAbilityProbabilityArg& mastery);
OddsLines of(const MasteryProbabilityArg& mastery);
OddsLines of(const ResearchProbabilityArg& research);
OddsLines ofPowderMall();
OddsLines ofRandomBox(int32_t randomBoxId);
OddsLines ofCharacterSmelt(int32_t probId, int32_t targetGrade);
OddsLines ofValuation(int32_t scheduleId);

// The first six are in the order of the draw malls.
enum class Family { characters, cards, goods, dust, cardImprints, goodsImprints, enchants, landmarks, none };
// Throws data::JsonError for a reply of another shape.
OddsLines ofReply(const boost::json::value& reply, Family family, int32_t ownAbilityId = 0);

}  // namespace odds
