#include "modes/war/operator_messages.h"

#include "text/format.h"

std::string war_schedule::to_string() const {
  return text::format("ready[{0}] start[{1}] wait[{2}] calc[{3}] open[{4}] final[{5}] playMode[{6}]", ready,
                      start, wait, calc, open, final, playMode);
}
