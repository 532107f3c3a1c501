// The handbook: chapters with their topics on the left, the chosen topic's page on the right.
#include "data/records/rows_guide.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "ui/kit.h"
#include "ui/search_box.h"
#include "widgets/scroll_view.h"
#include "widgets/text_input.h"
#include "widgets/texture.h"

namespace {

using Label = Bound<widget::Label>;
using Object = Bound<engine::Object>;

struct LayoutType {
  enum Type : int32_t { Empty, DescriptionWithTexture, Description, Table };
};

// A chapter's heading, or one of its topics.
struct LeftEntry {
  std::string name;
  const GUIDE_LEFTBUTTON_INFO* topic = nullptr;
};

struct MorrowvaneGuidePopupListLeftTable : ListRow<LeftEntry> {
  void Show(const LeftEntry& entry) override {
    chapter_->setActive(!entry.topic);
    topic_->setActive(entry.topic);
    (entry.topic ? topicName_ : chapterName_)->setText(entry.name);
  }
  void select(bool on) { selected_->setActive(on); }

 private:
  Object chapter_{this, "normal"}, topic_{this, "Bg"}, selected_{this, "BgSelect"};
  Label chapterName_{this, "normal/Label"}, topicName_{this, "Bg/Label"};
};
const TemplateClass<MorrowvaneGuidePopupListLeftTable> left{"MorrowvaneGuidePopupListLeftTable",
                                                            "MORROWVANE_GUIDE_POPUP_LIST_LEFT_TABLE"};

struct MorrowvaneGuidePopupListRightTable : ListRow<const GUIDE_RLAYOUT_THREE_INFO*> {
  void Show(const Item& entry) override {
    picture_->setPath(entry->TextruePath.view());
    title_->setText(text::of(entry->TitleStrKey.view()));
    text_->setText(text::of(entry->DescStrKey.view()));
  }

 private:
  Bound<widget::Texture> picture_{this, "GuideImgLine/GuideImgPos/Texture"};
  Label title_{this, "label_title"}, text_{this, "label_desc"};
};
const TemplateClass<MorrowvaneGuidePopupListRightTable> right{"MorrowvaneGuidePopupListRightTable",
                                                              "MORROWVANE_GUIDE_POPUP_LIST_RIGHT_TABLE"};

// Shows the picture in its own size, or smaller where the page lacks the room.
void showPicture(widget::Texture& picture, std::string_view path) {
  constexpr float widest = 620, highest = 210;
  if (!picture.setPath(path)) return;
  picture.useNativeSize();
  const auto width = static_cast<float>(picture.width()), height = static_cast<float>(picture.height());
  const float fitted = std::min({1.F, widest / width, highest / height});
  picture.setSize(static_cast<int>(width * fitted), static_cast<int>(height * fitted));
}

template <class Row>
const Row* pageOf(const data::TableList<Row>& rows, const GUIDE_LEFTBUTTON_INFO& topic, const char* table) {
  const Row* row = data::firstWhere(rows, [&](const Row& one) { return one.GuideSubId == topic.GuideSubId; });
  if (!row)
    engine::logWarning(std::string(table) + " has no page for the topic " + std::to_string(topic.GuideSubId));
  return row;
}

class POPUP_morrowvane_guide_popup : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); });
    search_->clicked.set([this] { SetActiveInput(true); });
    closeSearch_->clicked.set([this] { SetActiveInput(false); });
    input_->changed.set([this] { showTopics(); }, this);
    topics_.tapped = [this](const LeftEntry& entry) {
      if (entry.topic) choose(*entry.topic);
    };
    topics_.decorate = [this](MorrowvaneGuidePopupListLeftTable& row) {
      const auto* topic = row.item().topic;
      row.select(topic && chosen_ && topic->GuideSubId == chosen_->GuideSubId);
    };
    SetActiveInput(false);
    showLayout(LayoutType::Empty);
  }

 private:
  // --- the topics
  void SetActiveInput(bool on) {
    input_->object().setActive(on);
    search_->object().setActive(!on);
    input_->setValue("");
    input_->setSelected(on);
    showTopics();
  }

  // While something is searched for there are no headings.
  void showTopics() {
    const std::string word = input_->value();
    const auto matches = UISearchController::matcher(word);
    std::vector<LeftEntry> entries;
    for (const GUIDE_TYPE_INFO& chapter : tables()._lstGuide_TypeInfos) {
      if (word.empty()) entries.push_back({text::of(chapter.NameStringKey.view())});
      for (const GUIDE_LEFTBUTTON_INFO& topic : tables()._lstGuide_LeftButtonInfos) {
        const auto* name =
            data::firstWhere(tables()._lstGuide_SubTypeInfos,
                             [&](const GUIDE_SUBTYPE_INFO& one) { return one.Id == topic.GuideSubId; });
        if (topic.GuideId != chapter.Id || !name) continue;
        const std::string shown = text::of(name->NameStringKey.view());
        if (matches(shown)) entries.push_back({shown, &topic});
      }
    }
    topics_.set(std::move(entries));
  }

  // --- the page
  void choose(const GUIDE_LEFTBUTTON_INFO& topic) {
    if (chosen_ == &topic) return;
    chosen_ = &topic;
    topics_.refresh();
    showLayout(fill(topic) ? topic.LayoutType : LayoutType::Empty);
  }

  bool fill(const GUIDE_LEFTBUTTON_INFO& topic) {
    switch (topic.LayoutType) {
      case LayoutType::DescriptionWithTexture: {
        const auto* page = pageOf(tables()._lstGuide_RLayout_OneInfos, topic, "Guide_RLayout_One");
        if (!page || page->DescStrKey.empty()) return false;
        showPicture(*picture_, page->TextruePath.view());
        pictureText_->setText(text::of(page->DescStrKey.view()));
        return true;
      }
      case LayoutType::Description: {
        const auto* page = pageOf(tables()._lstGuide_RLayout_TwoInfos, topic, "Guide_RLayout_Two");
        if (!page || page->DescStrKey.empty()) return false;
        text_->setText(text::of(page->DescStrKey.view()));
        return true;
      }
      case LayoutType::Table: {
        std::vector<const GUIDE_RLAYOUT_THREE_INFO*> entries;
        if (pageOf(tables()._lstGuide_RLayout_ThreeInfos, topic, "Guide_RLayout_Three"))
          entries = data::allWhere(
              tables()._lstGuide_RLayout_ThreeInfos,
              [&](const GUIDE_RLAYOUT_THREE_INFO& one) { return one.GuideSubId == topic.GuideSubId; });
        list_.set(entries);
        return !entries.empty();
      }
    }
    return false;
  }

  void showLayout(int32_t type) {
    for (int32_t i = 0; i < std::ssize(layouts_); ++i) layouts_[i]->setActive(i == type);
    if (type == LayoutType::DescriptionWithTexture) picturePage_->resetPosition();
    if (type == LayoutType::Description) textPage_->resetPosition();
  }

  Rows<MorrowvaneGuidePopupListLeftTable> topics_{
      this, "left/Scroll View", "Prefab/MORROWVANE_GUIDE_POPUP_LIST_LEFT_TABLE", "left/nothing"};
  Bound<widget::Button> search_{this, "left/btn_Search"}, closeSearch_{this, "left/Input/btn_close"};
  Bound<widget::TextInput> input_{this, "left/Input"};

  std::array<Object, 4> layouts_{Object{this, "right/empty"}, Object{this, "right/type_1"},
                                 Object{this, "right/type_2"}, Object{this, "right/type_3"}};
  Bound<widget::ScrollView> picturePage_{this, "right/type_1/ScrollView"},
      textPage_{this, "right/type_2/ScrollView"};
  Bound<widget::Texture> picture_{this, "right/type_1/ScrollView/page/Texture"};
  Label pictureText_{this, "right/type_1/ScrollView/page/Label"},
      text_{this, "right/type_2/ScrollView/page/Label"};
  Rows<MorrowvaneGuidePopupListRightTable> list_{this, "right/type_3/ScrollView",
                                                 "Prefab/MORROWVANE_GUIDE_POPUP_LIST_RIGHT_TABLE"};
  const GUIDE_LEFTBUTTON_INFO* chosen_ = nullptr;
};
const Popup<POPUP_morrowvane_guide_popup> popup{"POPUP_morrowvane_guide_popup"};

}  // namespace
