// The popup of chances. Its argument tells whose chances it shows (ui/probability_args.h).
#include "app/lobby_requests.h"
#include "commerce/odds/odds_lines.h"
#include "data/records/define.h"
#include "engine/log.h"
#include "ui/kit.h"
#include "widgets/label.h"

namespace {

using odds::Family;
using ITEM = Define::ITEM_TYPE;

// One prefab carries three layouts, and a row switches on the one that fits the kind of its line.
// The colour of the text is set on outcome lines alone, so the title row keeps the colours of the
// prefab.
class ITEM_probability : public ListRow<OddsLine> {
  void Show(const OddsLine& line) override {
    outcome_->setActive(line.kind == OddsLine::outcome);
    titles_->setActive(line.kind == OddsLine::titles);
    heading_->setActive(line.kind == OddsLine::heading);
    // The index counts headings and title rows too, so the stripes alternate by place in the whole
    // list and don't start anew under each heading.
    stripe_->setActive(index() % 2 == 0);
    if (line.kind == OddsLine::heading) return headingText_->setText(line.name);
    const Columns& columns = line.kind == OddsLine::titles ? titleColumns_ : columns_;
    columns.name->setText(line.name);
    columns.grade->setText(line.grade);
    // Without a chance the whole third column is hidden, not just emptied, and its label gets an
    // empty text so that nothing from an earlier line stays in it.
    columns.third->setActive(line.chance.has_value());
    columns.chance->setText(line.chance.value_or(""));
    if (line.kind != OddsLine::outcome) return;
    // The usual colour has to be read before the first setColor below, which overwrites it. Read
    // later, it could be the colour of another line, and lines with colour 0 would then take that
    // over.
    if (!ink_) ink_ = columns.name->color();
    const engine::Color color = line.color != 0 ? engine::Color::hex(line.color) : *ink_;
    columns.name->setColor(color);
    columns.grade->setColor(color);
  }

  // The groups "default" and "table_title" have the same children, so one set of paths serves
  // both, with the group as prefix.
  struct Columns {
    Columns(engine::Component* row, const std::string& group)
        : name(row, group + "/name/label_title"),
          grade(row, group + "/grade/label_grade"),
          chance(row, group + "/probability/label_probability"),
          third(row, group + "/probability") {}
    Bound<widget::Label> name, grade, chance;
    Bound<engine::Object> third;
  };
  Bound<engine::Object> outcome_{this, "default"}, heading_{this, "label"}, titles_{this, "table_title"},
      stripe_{this, "default/stripe"};
  Bound<widget::Label> headingText_{this, "label/label_title"};
  Columns columns_{this, "default"}, titleColumns_{this, "table_title"};
  std::optional<engine::Color> ink_;
};

// Tickets of other types get Family::none; their odds are still asked for, and the reply is read
// without a particular family.
Family familyOfTicket(int32_t itemType) {
  return itemType == ITEM::ITEM_TYPE_CHARACTER_TICKET   ? Family::characters
         : itemType == ITEM::ITEM_TYPE_SKILLCARD_TICKET ? Family::cards
         : itemType == ITEM::ITEM_TYPE_GOODS_TICKET     ? Family::goods
                                                        : Family::none;
}

// The type of the argument decides where the lines come from. Those from the tables fill the list
// at once; those from the web service start a routine that fills it when the reply is there. An
// argument of an unlisted type leaves an empty list.
class POPUP_popup_probability : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack();
    if (const auto* luxury = given<LuxuryGachaProbabilityArg>()) return lines_.set(odds::of(*luxury));
    if (given<PowderMallProbabilityArg>()) return lines_.set(odds::ofPowderMall());
    if (const auto* ability = given<MasteryAbilityProbabilityArg>()) return lines_.set(odds::of(*ability));
    if (const auto* research = given<ResearchProbabilityArg>()) return lines_.set(odds::of(*research));
    if (const auto* mastery = given<MasteryProbabilityArg>()) return lines_.set(odds::of(*mastery));
    if (const auto* enchant = given<SkillEnchantProbabilityArg>())
      return ask(ITEM::ITEM_TYPE_SKILLENCHANT_TICKET, enchant->probId, Family::enchants,
                 enchant->ownAbilityId);
    if (const auto* mix = given<SkillMixProbabilityArg>())
      return ask(ITEM::ITEM_TYPE_SKILLCARD, mix->probId, Family::cards);
    if (const auto* smelt = given<SmeltGoodsProbabilityArg>())
      return ask(ITEM::ITEM_TYPE_GOODS, smelt->probId, Family::goods);
    // Landmarks have no id of their own to send. The request goes out with id 0, which ask() would
    // turn away, so loadOfTicket is started directly.
    if (given<LandMarkGachaProbabilityArg>())
      return void(start(loadOfTicket(ITEM::ITEM_TYPE_LANDMARK, 0, Family::landmarks)));
    if (const auto* box = given<BoxTicketProbabilityArg>()) return showBox(*box);
    if (const auto* smelt = given<SmeltCharProbabilityArg>()) return showSmelt(*smelt);
    if (const auto* draw = given<ProbabilityArg>()) return showDraw(*draw);
    lines_.set({});
  }

 private:
  template <class Arg>
  const Arg* given() const {
    // Given a pointer, any_cast answers null for another type instead of throwing, and it matches
    // the exact type only. The result points into _PopupInfo.arg and holds only as long as that
    // argument stays in place.
    return std::any_cast<Arg>(&_PopupInfo.arg);
  }

  void showBox(const BoxTicketProbabilityArg& box) {
    if (box.boxTicketType == ITEM::ITEM_TYPE_RANDOM_BOX)
      lines_.set(odds::ofRandomBox(box.boxTicketId));
    else
      start(loadOfTicket(box.boxTicketType, box.boxTicketId, familyOfTicket(box.boxTicketType)));
  }

  // A randomProbId of 1 or more is looked up in the tables. Below that the eventProbId is asked of
  // the server, and if this is below 1 too, ask() leaves the list empty.
  void showSmelt(const SmeltCharProbabilityArg& smelt) {
    if (smelt.randomProbId < 1)
      ask(ITEM::ITEM_TYPE_CHARACTER, smelt.eventProbId, Family::characters);
    else
      lines_.set(odds::ofCharacterSmelt(smelt.randomProbId, smelt.randomProbTargetGrade));
  }

  void showDraw(const ProbabilityArg& draw) {
    if (draw.transformValuationProb >= 1)
      lines_.set(odds::ofValuation(draw.transformValuationProb));
    else
      start(loadOfDraw(draw));
  }

  // An id below 1 means that there are no odds to ask for: the list is emptied without a request.
  void ask(int32_t itemType, int32_t probId, Family family, int32_t ownAbilityId = 0) {
    if (probId < 1) return lines_.set({});
    start(loadOfTicket(itemType, probId, family, ownAbilityId));
  }

  engine::Routine loadOfTicket(int32_t itemType, int32_t id, Family family, int32_t ownAbilityId = 0) {
    const auto told = co_await WebNetworkMgr::SendMiscGetTicketItemProbabilityInfo({}, itemType, id, 1, true);
    show(told ? &told->parsed() : nullptr, family, ownAbilityId);
  }

  // Takes the argument by value, because mallIndex is read again after the wait, when a reference
  // handed over by the caller might no longer hold.
  engine::Routine loadOfDraw(ProbabilityArg draw) {
    const auto told = co_await WebNetworkMgr::SendMiscGetItemProbabilityInfo({}, draw.mallIndex, draw.gachaID,
                                                                             draw.itemCount, true);
    // The cast relies on Family starting with the six malls in their order, 0 to 5. Index 5
    // becomes goodsImprints, but 6 would turn into enchants, which is no mall, so everything
    // outside the range becomes none.
    const bool isKnown = draw.mallIndex >= 0 && draw.mallIndex <= int(Family::goodsImprints);
    show(told ? &told->parsed() : nullptr, isKnown ? Family(draw.mallIndex) : Family::none);
  }

  // A missing reply gives an empty list. A reply of the wrong shape throws before lines_.set is
  // reached, so no half-read list appears; the error is logged and ends here instead of leaving
  // the routine that waited for the reply.
  void show(const boost::json::value* reply, Family family, int32_t ownAbilityId = 0) {
    try {
      lines_.set(reply ? odds::ofReply(*reply, family, ownAbilityId) : OddsLines());
    } catch (const data::JsonError& error) {
      engine::logError(std::string("The odds can't be read: ") + error.what());
      lines_.set({});
    }
  }

  Rows<ITEM_probability> lines_{this, "Anchor/ScrollView", "Prefab/GUI/Probability/ITEM_PROBABILITY"};
};

const Popup<POPUP_popup_probability> popup{"POPUP_popup_probability"};
const TemplateClass<ITEM_probability> row{"ITEM_probability", "ITEM_PROBABILITY"};

}  // namespace
