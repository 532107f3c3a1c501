#include "content/output.h"
namespace content {
void makeBoards(Output&) {}
}  // namespace content
