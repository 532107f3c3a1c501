#pragma once

namespace util {
// A store is reviewing this build: guides, "new" marks and links that lead outside are hidden.
bool IsAppleReview();
}  // namespace util
