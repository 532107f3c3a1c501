#include "content/output.h"
namespace content {
void makeSounds(Output&) {}
}  // namespace content
