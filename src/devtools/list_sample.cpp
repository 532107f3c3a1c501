// Fills the list of the template LIST_SAMPLES, half way down.
#include "ui/ui_grid_reuse.h"
#include "widgets/label.h"

namespace {

struct ListSample : engine::Component {
  int count = 1000;
  engine::Ref<engine::Object> row;

  void fields(engine::FieldVisitor& f) override {
    f("count", count);
    f("row", row);
  }
  void started() override {
    // The object serves as the template for the rows, so it is hidden itself. The scene must have
    // set `row`, which is used here unchecked.
    row->setActive(false);
    auto& list = object().getOrAdd<UIGridReuse>();
    list.RowTemplate = row;
    list.Initialize([this](int index, engine::Object& shown) {
      // Indexes count from 0 and the texts from 1, so index 499 shows "Player 500".
      const std::string number = std::to_string(index + 1);
      shown.find("name")->get<widget::Label>()->setText("Player " + number);
      shown.find("desc")->get<widget::Label>()->setText("Row " + number + " of " + std::to_string(count));
    });
    list.ResetPosition(count);
    list.MoveToLineImmediately(count / 2, UIGridReuse::CENTER);
  }
};
const engine::ComponentClass<ListSample> registered{"ListSample"};

}  // namespace
