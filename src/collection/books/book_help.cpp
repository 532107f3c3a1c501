// A popup that explains a book by a picture.
#include "ui/popup_base.h"
#include "ui/template_class.h"
#include "ui/texture_manager.h"
#include "ui/web_pictures.h"

namespace {

// Its argument is the name of a picture on the image host.
class POPUP_book_popup_help : public PopupWith<std::string> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "Anchor/btn_close");
    UiToolkitUtil::SetTextureFromURL(*tex_, TextureManager::GetImageUrl(arg()));
  }

 private:
  Bound<widget::Texture> tex_{this, "Anchor/img"};
};
const Popup<POPUP_book_popup_help> help{"POPUP_book_popup_help"};

}  // namespace
