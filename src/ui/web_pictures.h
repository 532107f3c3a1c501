// Pictures that a widget shows by their address. Of several requests for one widget the newest counts.
#pragma once

#include "widgets/texture.h"

namespace UiToolkitUtil {

// An address that is none is logged, and leaves what is shown.
void SetTextureFromURL(widget::Texture& texture, std::string_view url);
// The default picture stands in until it is there, and for an address that gives none.
void SetProfileImageFromURL(widget::Texture& texture, std::string_view url);
// Shows a picture of the store, and drops a download that is on its way: a row may show somebody else by now.
void SetTexture2(widget::Texture& texture, std::string_view path);

}  // namespace UiToolkitUtil
